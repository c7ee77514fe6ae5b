import { useEffect, useState } from "react";
import { api } from "#/bridge/api";
import { useWindowEvent } from "#/lib/events";
import type { SettingsRecord } from "#/settings/record";

const isOn = (settings: SettingsRecord | undefined) => settings?.locationFeatureEnabled !== false;

/** Whether places are offered: the user can switch them off. Settings that can't be read leave them on. */
export function useLocationFeature(): boolean {
  const [enabled, setEnabled] = useState(true);
  useEffect(() => {
    api()
      .settings.get()
      .then(
        (settings) => setEnabled(isOn(settings)),
        () => undefined,
      );
  }, []);
  useWindowEvent("settings:updated", (settings) => setEnabled(isOn(settings)));
  return enabled;
}
