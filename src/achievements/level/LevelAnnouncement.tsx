import type { LevelUp } from "./levels";
import { LevelUpToast } from "./LevelUpToast";
import { RankUpOverlay } from "./RankUpOverlay";

interface LevelAnnouncementProps {
  levelUp: LevelUp;
  isVisible: boolean;
  onComplete: () => void;
}

export function LevelAnnouncement({ levelUp, isVisible, onComplete }: LevelAnnouncementProps) {
  return levelUp.isRankUp ? (
    <RankUpOverlay
      key={levelUp.level}
      isVisible={isVisible}
      newLevel={levelUp.level}
      onComplete={onComplete}
    />
  ) : (
    <LevelUpToast key={levelUp.level} isVisible={isVisible} newLevel={levelUp.level} />
  );
}
