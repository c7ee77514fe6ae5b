import { useEffect, useState } from "react";
import { api } from "#/bridge/api";
import { useWindowEvent } from "#/lib/events";
import { SETTINGS_DEFAULTS, type SettingName, type SettingValue, settingOf } from "./defaults";

/** A setting as it holds at the moment: read once, then followed. Settings that can't be read leave the default. */
export function useSetting<Name extends SettingName>(name: Name): SettingValue<Name> {
  const [value, setValue] = useState(() => SETTINGS_DEFAULTS[name] as SettingValue<Name>);
  useEffect(() => {
    let isHere = true;
    const read = async () => {
      const record = await api().settings.get();
      if (isHere) setValue(settingOf(record, name));
    };
    read().catch(() => undefined);
    return () => {
      isHere = false;
    };
  }, [name]);
  useWindowEvent("settings:updated", (record) => setValue(settingOf(record, name)));
  return value;
}
