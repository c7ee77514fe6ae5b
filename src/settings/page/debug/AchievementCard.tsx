import { useState } from "react";
import { ACHIEVEMENT_DEFINITIONS } from "#/achievements/catalogue/catalogue";
import { useAchievements } from "#/achievements/store/context";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { useSettingsPage } from "../context";
import { DebugCard } from "./DebugCard";
import type { DebugTexts } from "./debugTexts";

export function AchievementCard({ texts }: { texts: DebugTexts }) {
  const { lang, showPageMessage } = useSettingsPage();
  const { unlockAchievement } = useAchievements();
  const [id, setId] = useState("christmas_spirit");
  const trigger = () => {
    const trimmed = id.trim();
    if (!trimmed) return;
    try {
      unlockAchievement(trimmed);
      showPageMessage(`${trimmed} triggered`, "info");
    } catch (error) {
      console.error("unlockAchievement failed", error);
      showPageMessage("Trigger failed", "error");
    }
  };
  return (
    <DebugCard title={texts.trigger}>
      <div className="flex gap-3">
        <input
          className="field min-h-11"
          aria-label="achievement_id"
          placeholder="achievement_id"
          value={id}
          onChange={(event) => setId(event.target.value)}
        />
        <Button onClick={trigger}>Trigger</Button>
      </div>
      <p className="text-small text-text-secondary">z.B. christmas_spirit, dino_master_brix, dino_superfan</p>
      <ul className="max-h-48 overflow-y-auto text-small select-text">
        {ACHIEVEMENT_DEFINITIONS.map((achievement) => (
          <li key={achievement.id} className="flex flex-wrap gap-x-3 py-1">
            <code>{achievement.id}</code>
            <span className="text-text-secondary">{pick(lang, achievement.title)}</span>
          </li>
        ))}
      </ul>
    </DebugCard>
  );
}
