import { Pencil } from "lucide-react";
import { AnimatePresence, motion, MotionConfig } from "motion/react";
import { useEffect, useState } from "react";
import { useAchievements } from "#/achievements/store/context";
import { lateView } from "#/frame/lateView";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import { withMoodFace } from "../catalogue";
import { AvatarRenderer } from "../drawing/AvatarRenderer";
import { AT_REST, BOB, DANCE, ENTRANCE_MS, ENTRANCES, HOVERED, PRESSED } from "./movements";
import { saveAvatar, useStoredAvatar } from "./storedAvatar";
import { useDance } from "./useDance";

const AvatarBuilder = lateView(async () => (await import("../builder/AvatarBuilder")).AvatarBuilder, {
  waiting: null,
});

const TEXTS = {
  de: "Avatar bearbeiten",
  en: "Edit avatar",
  es: "Editar avatar",
  fr: "Modifier l'avatar",
  it: "Modifica avatar",
};

interface AvatarWidgetProps {
  /** Width and height in pixels. */
  size?: number;
  /** A press opens the builder. */
  showEditButton?: boolean;
  className?: string;
  onClick?: () => void;
  /** Names what a press does, where that isn't editing. */
  label?: string;
  /** Comes in with a flourish, then bobs. */
  animate?: boolean;
  enableDance?: boolean;
  /** Lends its face to an avatar that follows the moods. */
  moodOverride?: string | null | undefined;
}

/** The stored avatar as a living figure. */
export function AvatarWidget({
  size = 48,
  showEditButton = false,
  className,
  onClick,
  label,
  animate = false,
  enableDance = false,
  moodOverride,
}: AvatarWidgetProps) {
  const editLabel = pick(useLanguage().lang, TEXTS);
  const hasSnakeGod = useAchievements().hasAchievement("snake_1000");
  const config = useStoredAvatar();
  const [isEditing, setEditing] = useState(false);
  const [entrance] = useState(() => ENTRANCES[Math.floor(Math.random() * ENTRANCES.length)]);
  const [isEntering, setEntering] = useState(animate);
  const isDancing = useDance(enableDance);
  useEffect(() => {
    const timer = setTimeout(() => setEntering(false), ENTRANCE_MS);
    return () => clearTimeout(timer);
  }, []);
  useEffect(() => {
    // Fetched ahead: the builder opens at once. A failure shows when it is wanted.
    if (showEditButton) AvatarBuilder.load().catch(() => undefined);
  }, [showEditButton]);

  if (!config) {
    return (
      <div
        aria-hidden="true"
        className={classNames("animate-pulse rounded-full bg-bg-200", className)}
        style={{ width: size, height: size }}
      />
    );
  }

  const edit = () => setEditing(true);
  const movement = () => {
    if (isDancing) return DANCE;
    if (!animate) return AT_REST;
    return isEntering && entrance ? entrance.to : BOB;
  };
  const isPressable = showEditButton || onClick !== undefined;
  const Figure = isPressable ? motion.button : motion.div;
  return (
    <MotionConfig reducedMotion="user">
      <div className={classNames("group/avatar relative", className)} style={{ width: size, height: size }}>
        <Figure
          {...(isPressable && { type: "button", "aria-label": label ?? editLabel })}
          className="block size-full rounded-card"
          initial={isEntering && entrance ? entrance.from : false}
          animate={movement()}
          whileHover={HOVERED}
          whileTap={PRESSED}
          onClick={() => {
            if (showEditButton) edit();
            onClick?.();
          }}
        >
          <AvatarRenderer
            config={withMoodFace(config, moodOverride)}
            size={size}
            animate
            hasSnakeGod={hasSnakeGod}
          />
        </Figure>
        {showEditButton && (
          // The figure does the same for keys and readers.
          <button
            type="button"
            tabIndex={-1}
            aria-hidden="true"
            onClick={edit}
            className="absolute -right-2 -bottom-2 hidden size-9 animate-rise place-items-center rounded-full bg-purple-600 text-white shadow-float group-hover/avatar:grid hover:bg-purple-500"
          >
            <Pencil className="size-4" />
          </button>
        )}
      </div>
      <AnimatePresence>
        {isEditing && (
          <AvatarBuilder
            initialConfig={config}
            onSave={async (edited) => {
              const isSaved = await saveAvatar(edited);
              if (isSaved) setEditing(false);
              return isSaved;
            }}
            onClose={() => setEditing(false)}
          />
        )}
      </AnimatePresence>
    </MotionConfig>
  );
}
