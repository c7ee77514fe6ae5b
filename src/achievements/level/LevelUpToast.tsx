import { LAYERS } from "#/ui/layers";
import "./level.css";
import { createPortal } from "react-dom";
import { useLanguage } from "#/i18n/context";
import { getRankForLevel } from "#/lib/config";
import { isPhone } from "#/lib/isPhone";
import { rankName } from "./levels";
import { RankIcon } from "./RankIcon";

interface LevelUpToastProps {
  isVisible: boolean;
  newLevel: number;
  /** When it has left. */
  onComplete?: () => void;
}

export function LevelUpToast({ isVisible, newLevel, onComplete }: LevelUpToastProps) {
  const { lang, t } = useLanguage();
  const rank = getRankForLevel(newLevel);
  const { color } = rank;
  return createPortal(
    <div
      style={{ zIndex: LAYERS.levelToast }}
      className={`pointer-events-none fixed inset-x-4 flex justify-center ${
        isPhone() ? "top-[calc(env(safe-area-inset-top)+72px)]" : "top-4"
      }`}
    >
      <div
        role="status"
        onTransitionEnd={() => {
          if (!isVisible) onComplete?.();
        }}
        className={`level-toast pointer-events-auto flex items-center gap-4 rounded-card border-2 bg-slate-900 p-4 pr-6 text-white shadow-float ${
          isVisible ? "" : "level-toast--leaving"
        }`}
        style={{
          borderColor: color,
          backgroundImage: `linear-gradient(135deg, ${color}20, ${color}10)`,
          boxShadow: `0 0 32px ${color}60`,
        }}
      >
        <span
          className="size-16 shrink-0 rounded-control border-2"
          style={{ borderColor: color, backgroundImage: `linear-gradient(135deg, ${color}40, ${color}20)` }}
        >
          <RankIcon rankId={rank.id} color={color} animated />
        </span>
        <p className="leading-tight">
          <span className="block text-label">{t("level.levelUp")}</span>
          <strong className="block text-title" style={{ color }}>
            {t("level.level")} {newLevel}
          </strong>
          <span className="block text-small text-slate-300">{rankName(rank, lang)}</span>
        </p>
      </div>
    </div>,
    document.body,
  );
}
