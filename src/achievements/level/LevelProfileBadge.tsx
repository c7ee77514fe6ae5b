import { settingOf } from "#/settings/defaults";
import "./level.css";
import { useEffect, useRef, useState } from "react";
import { api } from "#/bridge/api";
import { AvatarFace } from "#/avatar/AvatarFace";
import { initialsOf } from "#/avatar/faces";
import { DrawnFace } from "#/avatar/widget/DrawnFace";
import { hasDrawnAvatar, useAvatarNews } from "#/avatar/widget/storedAvatar";
import { leaveFor } from "#/frame/leaveFor";
import { useTheme } from "#/frame/theme/context";
import { useLanguage } from "#/i18n/context";
import { fill, pick } from "#/lib/text";
import { useInterval } from "#/lib/useInterval";
import { useOutsidePress } from "#/lib/useOutsidePress";
import { classNames } from "#/ui/classNames";
import { countClick, restoreClicks } from "./badgeClicks";
import { useLevel } from "./context";
import { LevelNumber } from "./LevelNumber";
import { getRankAccentColor, getRankBadgeBackground } from "./rankColors";
import { RankIcon } from "./RankIcon";

const SWAP_MS = 30_000;
const COLLAPSE_MS = 5000;

const TEXTS = {
  de: { hello: "Hallo! 👋", level: "Level" },
  en: { hello: "Hello! 👋", level: "Level" },
  es: { hello: "¡Hola! 👋", level: "Nivel" },
  fr: { hello: "Coucou ! 👋", level: "Niveau" },
  it: { hello: "Ciao! 👋", level: "Livello" },
};

interface LevelProfileBadgeProps {
  className?: string;
  /** The first tap only shows the points; the second one leads to the profile. */
  mobileTwoTap?: boolean;
}

/** Who you are here: your face and your rank by turns, your level, and the way to the next one. */
export function LevelProfileBadge({ className, mobileTwoTap = false }: LevelProfileBadgeProps) {
  const { lang, t } = useLanguage();
  const isLight = useTheme().themeId === "light";
  const { currentLevel, currentXP, xpNeededForNextLevel, xpProgressPercent, currentRank } = useLevel();
  const { id, color } = currentRank;
  const { avatarUrl, userName, isDrawn } = useIdentity();
  const [showsFace, setShowsFace] = useState(false);
  const [isExpanded, setExpanded] = useState(false);
  const clicks = useRef<number | null>(null);
  const badge = useRef<HTMLDivElement>(null);
  useInterval(() => setShowsFace((shown) => !shown), SWAP_MS);
  useOutsidePress(badge, () => setExpanded(false), isExpanded);
  useEffect(() => {
    clicks.current = restoreClicks();
  }, []);
  useEffect(() => {
    if (!isExpanded) return;
    const timer = setTimeout(() => setExpanded(false), COLLAPSE_MS);
    return () => clearTimeout(timer);
  }, [isExpanded]);

  const { hello, level } = pick(lang, TEXTS);
  const greeting = userName ? fill(t("profile.greeting"), { name: userName }) : hello;
  const press = () => {
    if (mobileTwoTap && !isExpanded) {
      setExpanded(true);
      return;
    }
    clicks.current = countClick(clicks.current ?? 0);
    void leaveFor("/profile");
  };

  return (
    <div ref={badge} className={classNames("group relative inline-flex items-center", className)}>
      <button
        type="button"
        aria-label={`${greeting} ${level} ${currentLevel}`}
        aria-expanded={mobileTwoTap ? isExpanded : undefined}
        onClick={press}
        className="relative size-12 shrink-0 rounded-full transition-transform duration-200 hover:scale-105"
      >
        <span
          aria-hidden="true"
          className="level-badge__ring absolute -inset-0.5 rounded-full"
          style={{ background: `conic-gradient(${color}, #FFD700, #FF69B4, ${color})` }}
        />
        <span className="absolute inset-0 overflow-hidden rounded-full bg-bg-900">
          <span
            key={String(showsFace)}
            className="grid size-full animate-rise place-items-center"
            style={{ background: getRankBadgeBackground(id, color, isLight) }}
          >
            {showsFace && isDrawn ? (
              <DrawnFace />
            ) : showsFace ? (
              <AvatarFace avatarUrl={avatarUrl} className="text-title">
                <span className="font-bold" style={{ color }}>
                  {initialsOf(userName)}
                </span>
              </AvatarFace>
            ) : (
              <RankIcon rankId={id} color={color} size="small" />
            )}
          </span>
        </span>
        <LevelNumber level={currentLevel} rank={currentRank} />
      </button>
      {!mobileTwoTap && (
        <span
          aria-hidden="true"
          className="pointer-events-none absolute bottom-full left-0 mb-1 text-label font-semibold whitespace-nowrap opacity-0 transition-opacity group-focus-within:opacity-100 group-hover:opacity-100"
          style={{ textShadow: `0 0 12px ${color}40` }}
        >
          {greeting}
        </span>
      )}
      <span
        aria-hidden="true"
        className={classNames(
          "overflow-hidden text-[min(var(--text-least),12px)] transition-[width] duration-300",
          mobileTwoTap
            ? classNames("rounded-control bg-slate-900/90 text-slate-100", isExpanded ? "w-[126px]" : "w-0")
            : "w-0 text-text-secondary group-focus-within:w-[118px] group-hover:w-[118px]",
        )}
      >
        <span className={classNames("block w-[110px]", mobileTwoTap ? "m-2" : "ml-2")}>
          <span className="flex justify-between tabular-nums">
            <span>{currentXP} XP</span>
            <span>{xpNeededForNextLevel} XP</span>
          </span>
          <ProgressStrip
            percent={xpProgressPercent}
            color={getRankAccentColor(id, color, isLight && !mobileTwoTap)}
          />
        </span>
      </span>
    </div>
  );
}

function ProgressStrip({ percent, color }: { percent: number; color: string }) {
  return (
    <span className="mt-0.5 block h-2 overflow-hidden rounded-full bg-bg-200">
      <span
        className="block h-full rounded-full"
        style={{ width: `${percent}%`, background: `linear-gradient(90deg, ${color}, ${color}CC)` }}
      />
    </span>
  );
}

/** Name and face, read again whenever the user changes them. */
function useIdentity() {
  const [identity, setIdentity] = useState({ avatarUrl: "", userName: "", isDrawn: false });
  useAvatarNews(() => {
    Promise.all([api().settings.get(), hasDrawnAvatar()])
      .then(([settings, isDrawn]) =>
        setIdentity({
          avatarUrl: settingOf(settings, "avatarUrl"),
          userName: settingOf(settings, "userName"),
          isDrawn,
        }),
      )
      .catch((error: unknown) => console.error("LevelProfileBadge: Failed to load settings:", error));
  });
  return identity;
}
