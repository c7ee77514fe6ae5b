import { type CSSProperties, Fragment, useState } from "react";
import { useAchievements } from "#/achievements/store/context";
import { useLanguage } from "#/i18n/context";
import type { TextKey } from "#/i18n/texts";
import { useWindowEvent } from "#/lib/events";
import { fill } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import { useSeasons } from "#/seasons/context";
import { getLocalizedSeasonName, readSeasonPodiums } from "#/seasons/podiums";

interface Title {
  /** Stands before the text in its own colours. */
  sign?: string;
  text: string;
  /** The colours that it runs through, from left to right. */
  tones: readonly string[];
  isPulsing?: boolean;
  /** Its colour on a light page, where the others are grey. */
  onLight?: string;
}

const GOLD = ["#facc15", "#f59e0b", "#f97316"];
const PLACES: readonly { medal: string; text: TextKey; tones: readonly string[] }[] = [
  { medal: "🥇", text: "profile.titleSeasonFirst", tones: GOLD },
  { medal: "🥈", text: "profile.titleSeasonSecond", tones: ["#e5e7eb", "#9ca3af", "#d1d5db"] },
  { medal: "🥉", text: "profile.titleSeasonThird", tones: ["#f59e0b", "#d97706", "#fb923c"] },
];

interface EarnedTitle extends Omit<Title, "text"> {
  achievement: string;
  text: TextKey;
}

/** In the order in which they stand. Of each row only the first that is held. */
const EARNED: readonly (readonly EarnedTitle[])[] = [
  [{ achievement: "avatar_clicker", text: "profile.titleSnoop", tones: ["#fbbf24"] }],
  [{ achievement: "beta_legend", text: "profile.titleBeta", tones: ["#c084fc", "#f472b6"] }],
  [{ achievement: "streak_100", text: "profile.titleStreak", tones: ["#4ade80"] }],
  [
    {
      achievement: "snake_1000",
      text: "profile.titleSnakeGod",
      tones: ["#facc15", "#f97316", "#ef4444"],
      isPulsing: true,
    },
    { achievement: "snake_100", text: "profile.titleSnake", tones: ["#34d399"] },
    { achievement: "first_snake", text: "profile.titleSnakeBaby", tones: ["#a3e635"] },
  ],
  [
    {
      achievement: "sudoku_legend",
      text: "profile.titleSudokuLegend",
      tones: ["var(--accent-text)", "#c084fc", "#f472b6"],
    },
  ],
  [{ achievement: "first_feedback", text: "profile.titleContributor", tones: ["#22d3ee"] }],
  [{ achievement: "styler", text: "profile.titleStyler", tones: ["#fb923c", "#f472b6", "#c084fc"] }],
  [
    {
      achievement: "riddle_master",
      text: "profile.titleRiddleMaster",
      tones: ["#22d3ee", "#60a5fa", "#c084fc"],
    },
  ],
  [
    {
      achievement: "antsim_food_15000",
      text: "profile.titleAntKing",
      tones: ["#fbbf24", "#f97316", "#ef4444"],
    },
  ],
  [
    {
      achievement: "clock_cheat",
      text: "profile.titleClockCheat",
      tones: ["#ef4444"],
      isPulsing: true,
      onLight: "#dc2626",
    },
  ],
];

/** What somebody may call themselves, by seasons and achievements. */
export function ProfileTitleLine() {
  const { lang, t } = useLanguage();
  const { hasAchievement } = useAchievements();
  const seasonTitle = useSeasons().getBestSeasonTitle(lang);
  const [podiums, setPodiums] = useState(readSeasonPodiums);
  useWindowEvent("quillaby:season-podiums", () => setPodiums(readSeasonPodiums()));

  const titles: Title[] = [
    ...(seasonTitle ? [{ sign: "🏆", text: seasonTitle, tones: GOLD, isPulsing: true }] : []),
    ...podiums.flatMap((podium) => {
      const place = PLACES[podium.rank - 1] ?? PLACES[2];
      const name = getLocalizedSeasonName(podium, lang);
      return place ? { sign: place.medal, text: fill(t(place.text), { name }), tones: place.tones } : [];
    }),
    ...EARNED.flatMap((row) => {
      const title = row.find(({ achievement }) => hasAchievement(achievement));
      return title ? { ...title, text: t(title.text) } : [];
    }),
  ];
  if (titles.length === 0) return null;
  return (
    <p className="text-center text-label text-balance">
      {titles.map(({ sign, text, tones, isPulsing, onLight }, i) => (
        <Fragment key={`${i} ${text}`}>
          {i > 0 && (
            <span aria-hidden="true" className="text-gray-500">
              {" · "}
            </span>
          )}
          <span className={classNames(isPulsing && "profile-title--pulsing")}>
            {sign && `${sign} `}
            <span
              className={classNames("profile-title", tones.length > 1 && "profile-title--shaded")}
              style={{ "--tones": tones.join(), ...(onLight && { "--on-light": onLight }) } as CSSProperties}
            >
              {text}
            </span>
          </span>
        </Fragment>
      ))}
    </p>
  );
}
