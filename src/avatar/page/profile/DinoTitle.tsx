import type { CSSProperties } from "react";
import { useAchievements } from "#/achievements/store/context";
import { PixelDino } from "#/frame/dino/PixelDino";
import type { ProfileTexts } from "./texts";

const RAINBOW = { "--tones": "#f87171, #fb923c, #facc15, #4ade80, #60a5fa, #c084fc" } as CSSProperties;

/** For those who have petted the dino long enough. */
export function DinoTitle({ texts }: { texts: ProfileTexts }) {
  const { hasAchievement } = useAchievements();
  const isMaster = hasAchievement("dino_master_brix");
  if (!isMaster && !hasAchievement("dino_whisperer")) return null;
  const [name = "", sign] = (isMaster ? texts.dinoMaster : texts.dinoFriend).split(" 🦖");
  return (
    <p className="profile-title--pulsing text-label">
      <span className="profile-title profile-title--shaded" style={RAINBOW}>
        {name}
      </span>
      {sign !== undefined && " 🦖"}
    </p>
  );
}

const PLACES = ["-top-3 -right-5", "top-17 -right-11", "-right-5 -bottom-3", "top-17 -left-11"];

/** They stand around the avatar. */
export function Dinos() {
  const { hasAchievement } = useAchievements();
  const places = hasAchievement("dino_master_brix")
    ? PLACES
    : PLACES.slice(1, hasAchievement("dino_whisperer") ? 2 : 1);
  return places.map((place) => (
    <span key={place} aria-hidden="true" className={`pointer-events-none absolute ${place}`}>
      <PixelDino size="md" />
    </span>
  ));
}
