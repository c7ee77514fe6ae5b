import { Monitor } from "lucide-react";
import type { TraySettings } from "#/bridge/contract/host";
import { AmberToggleSwitch } from "#/ui/Switch";
import { SwitchRow } from "#/ui/SwitchRow";
import type { NotificationTexts } from "./notificationTexts";

interface TraySwitchesProps {
  texts: NotificationTexts;
  isWindows: boolean;
  settings: TraySettings;
  onChange: (name: "enabled" | "minimizeToTray", isOn: boolean) => void;
}

/** Whether the application lives in the menu bar, or in the tray of Windows. */
export function TraySwitches({ texts, isWindows, settings, onChange }: TraySwitchesProps) {
  const textOf = (
    key: "traySection" | "enableTray" | "enableTrayDesc" | "minimizeToTray" | "minimizeToTrayDesc",
  ) => (isWindows && texts[`${key}Win`]) || texts[key];
  return (
    <section className="flex flex-col gap-4 rounded-control border border-line p-4">
      <h3 className="flex items-center gap-2 font-semibold">
        <Monitor aria-hidden="true" className="size-5 text-text-tertiary" />
        {textOf("traySection")}
      </h3>
      <SwitchRow
        control={AmberToggleSwitch}
        name={textOf("enableTray")}
        hint={textOf("enableTrayDesc")}
        checked={settings.enabled}
        onChange={(isOn) => onChange("enabled", isOn)}
      />
      {settings.enabled && (
        <SwitchRow
          control={AmberToggleSwitch}
          name={textOf("minimizeToTray")}
          hint={textOf("minimizeToTrayDesc")}
          checked={settings.minimizeToTray}
          onChange={(isOn) => onChange("minimizeToTray", isOn)}
        />
      )}
    </section>
  );
}
