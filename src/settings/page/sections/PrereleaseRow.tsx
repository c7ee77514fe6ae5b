import { useState } from "react";
import { useAchievements } from "#/achievements/store/context";
import { SwitchRow } from "#/ui/SwitchRow";
import { useSettingsPage } from "../context";
import { handlePrereleaseToggle, wantsPrereleases } from "../prereleaseUpdates";
import { Badge } from "./Badge";

export function PrereleaseRow() {
  const { texts, sayNotSaved } = useSettingsPage();
  const { experiments } = texts;
  const { unlockAchievement } = useAchievements();
  const [isOn, setIsOn] = useState(wantsPrereleases);
  const change = (next: boolean) => {
    handlePrereleaseToggle(next).catch((error) => console.error("Looking for updates failed:", error));
    setIsOn(wantsPrereleases());
    if (wantsPrereleases() !== next) sayNotSaved();
    else if (next) unlockAchievement("beta_masochist");
  };
  return (
    <SwitchRow
      name={
        <>
          🚀 {experiments.allowPrereleaseUpdatesTitle}
          <Badge>Beta</Badge>
        </>
      }
      hint={experiments.allowPrereleaseUpdatesDesc}
      checked={isOn}
      onChange={change}
    />
  );
}
