import { useEffect, useState } from "react";
import { api } from "#/bridge/api";
import type { SettingsRecord } from "#/settings/record";

/** Which music services the settings allow, as it was when the page opened. */
export function useSongSettings(): SettingsRecord {
  const [settings, setSettings] = useState<SettingsRecord>({});
  useEffect(() => {
    api()
      .settings.get()
      .then(setSettings, (error: unknown) =>
        console.error("The journal page couldn't read the music settings:", error),
      );
  }, []);
  return settings;
}
