import { useEffect, useState } from "react";
import { LevelProfileBadge } from "#/achievements/level/LevelProfileBadge";
import { useAppMode } from "#/frame/appMode/context";
import { api } from "#/bridge/api";
import { useWindowEvent } from "#/lib/events";
import { isPhone } from "#/lib/isPhone";
import type { SettingsRecord } from "#/settings/record";
import { isPsstOn } from "../frame/psst/psstMode";
import { RecentEntries } from "./RecentEntries";
import { SidebarFooter } from "./SidebarFooter";
import { SidebarHeader } from "./SidebarHeader";
import { SidebarTabs } from "./SidebarTabs";
import { useClickGlow } from "./useClickGlow";

/** The way around the journal on wide windows. */
export function Sidebar() {
  const { isMinimalMode } = useAppMode();
  const glow = useClickGlow();
  const hasPsst = usePsstSetting();
  return (
    <div className="flex h-full w-72 flex-col gap-3 border-r border-line bg-bg-900 select-none in-data-[theme=light]:bg-white">
      <SidebarHeader glow={glow} isMinimalMode={isMinimalMode} />
      {!isMinimalMode && <LevelProfileBadge className="mx-5" mobileTwoTap={isPhone()} />}
      <SidebarTabs glow={glow} isMinimalMode={isMinimalMode} />
      <RecentEntries glow={glow} />
      <SidebarFooter glow={glow} isMinimalMode={isMinimalMode} hasPsst={hasPsst} />
    </div>
  );
}

function usePsstSetting(): boolean {
  const [isOn, setIsOn] = useState(false);
  useEffect(() => {
    let isHere = true;
    const read = async () => {
      const settings = await api().settings.get();
      if (isHere) setIsOn(isPsstOn(settings));
    };
    read().catch(() => undefined);
    return () => {
      isHere = false;
    };
  }, []);
  useWindowEvent("settings:updated", (settings: SettingsRecord | undefined) => setIsOn(isPsstOn(settings)));
  return isOn;
}
