import { motion } from "motion/react";
import { useAchievements } from "#/achievements/store/context";
import type { AvatarConfig } from "../catalogue";
import { AvatarRenderer } from "../drawing/AvatarRenderer";

interface AvatarPreviewProps {
  config: AvatarConfig;
  size: number;
  /** Another number draws the picture anew. */
  take: number;
}

/** The look as it is now. Each change makes a new picture, which swings into place. */
export function AvatarPreview({ config, size, take }: AvatarPreviewProps) {
  const hasSnakeGod = useAchievements().hasAchievement("snake_1000");
  return (
    <div className="avatar-preview grid place-items-center overflow-clip rounded-card border border-line bg-field pt-4 pb-3 md:pt-7 md:pb-5">
      <motion.div
        key={`${take} ${JSON.stringify(config)}`}
        initial={{ scale: 0.8, rotate: -5 }}
        animate={{ scale: 1, rotate: 0 }}
        transition={{ type: "spring", stiffness: 200 }}
      >
        <AvatarRenderer config={config} size={size} animate hasSnakeGod={hasSnakeGod} />
      </motion.div>
    </div>
  );
}
