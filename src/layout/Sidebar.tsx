import { LevelProfileBadge } from "#/achievements/level/LevelProfileBadge";
import { useAppMode } from "#/frame/appMode/context";
import { isPhone } from "#/lib/isPhone";
import { useSetting } from "#/settings/useSetting";
import { RecentEntries } from "./RecentEntries";
import { SidebarFooter } from "./SidebarFooter";
import { SidebarHeader } from "./SidebarHeader";
import { SidebarTabs } from "./SidebarTabs";
import { useClickGlow } from "./useClickGlow";

/** The way around the journal on wide windows. */
export function Sidebar() {
  const { isMinimalMode } = useAppMode();
  const glow = useClickGlow();
  const hasPsst = useSetting("psstMode");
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
