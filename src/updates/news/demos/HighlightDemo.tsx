import type { ReactNode } from "react";
import type { DemoId } from "../highlights";
import { AntRpgDemo } from "./AntRpgDemo";
import { MoodButtonsDemo } from "./MoodButtonsDemo";
import { NavGlowDemo } from "./NavGlowDemo";
import { NotificationBellDemo } from "./NotificationBellDemo";
import { ThemeSwitchDemo } from "./ThemeSwitchDemo";
import { VersionHoverDemo } from "./VersionHoverDemo";

const DEMOS: Record<DemoId, (props: { onClose: () => void }) => ReactNode> = {
  "mood-buttons": MoodButtonsDemo,
  "ant-rpg": AntRpgDemo,
  "nav-glow": NavGlowDemo,
  "notification-badge": NotificationBellDemo,
  "version-check": VersionHoverDemo,
  "theme-switch": ThemeSwitchDemo,
};

/** What a highlight lets one try. `onClose` closes the notes for what leads elsewhere. */
export function HighlightDemo({ id, onClose }: { id: DemoId; onClose: () => void }) {
  const Demo = DEMOS[id];
  return <Demo onClose={onClose} />;
}
