import "./page.css";
import { ArrowDownWideNarrow, Eye, EyeOff, Sparkles, Trophy } from "lucide-react";
import { useEffect, useMemo, useRef, useState } from "react";
import { useLocation } from "react-router";
import { lateView } from "#/frame/lateView";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { betaTracking } from "#/lib/usageFlags";
import { Button } from "#/ui/Button";
import { classNames } from "#/ui/classNames";
import { Tabs } from "#/ui/Tabs";
import { toneStyle } from "../catalogue/rarity";
import { BinaryRiddleModal } from "../codePuzzle/BinaryRiddleModal";
import { type AchievementStats, useAchievements } from "../store/context";
import { AchievementCard } from "./AchievementCard";
import { CHIPS, type ChipId, type GridView, listAchievements } from "./grid";
import { ACHIEVEMENTS_PAGE_TEXTS, ACHIEVEMENTS_TAB_LABELS, type AchievementsPageTexts } from "./texts";

const LeaderboardTab = lateView(async () => (await import("#/seasons/boards/LeaderboardTab")).LeaderboardTab);

/** What somebody has reached, and how that stands among others. */
export function AchievementsPage() {
  const { lang } = useLanguage();
  const texts = pick(lang, ACHIEVEMENTS_PAGE_TEXTS);
  const tabLabels = pick(lang, ACHIEVEMENTS_TAB_LABELS);
  const { hasAchievement } = useAchievements();
  const { state: wish } = useLocation() as { state: { tab?: string } | null };
  const [tab, setTab] = useState<"achievements" | "leaderboard">(
    wish?.tab === "leaderboard" ? "leaderboard" : "achievements",
  );
  useEffect(() => betaTracking.visitedAchievements(), []);

  return (
    <main className="mx-auto flex w-full max-w-5xl flex-col gap-5 px-4 pt-3.5 pb-10 md:px-8 md:pt-2 md:pb-12">
      <header className="flex flex-wrap items-center justify-between gap-x-6 gap-y-4">
        <div>
          <h1>{texts.title}</h1>
          <p className="mt-1 text-text-secondary">{texts.subtitle}</p>
        </div>
        <Tabs
          label={texts.title}
          selected={tab}
          onSelect={setTab}
          tabs={[
            { id: "achievements", name: tabLabels.achievements },
            { id: "leaderboard", name: tabLabels.leaderboard },
          ]}
        />
      </header>
      {tab === "achievements" ? <AllAchievements texts={texts} lang={lang} /> : <LeaderboardTab />}
      <HiddenRiddle isSolved={hasAchievement("binary_master")} />
    </main>
  );
}

/** Every achievement there is: those that were unlocked, those to come, and the secret ones if asked for. */
function AllAchievements({ texts, lang }: { texts: AchievementsPageTexts; lang: string }) {
  const { unlockedAchievements, stats } = useAchievements();
  const [view, setView] = useState<GridView>({
    chip: "all",
    showsLocked: true,
    showsSecrets: false,
    isByDate: false,
  });
  const change = (patch: Partial<GridView>) => setView((before) => ({ ...before, ...patch }));
  const { isSorting, sort } = useSorting(() => change({ isByDate: !view.isByDate }));
  const shown = useMemo(() => listAchievements(view, unlockedAchievements), [view, unlockedAchievements]);
  const unlockTimes = useMemo(
    () => new Map(unlockedAchievements.map(({ achievementId, unlockedAt }) => [achievementId, unlockedAt])),
    [unlockedAchievements],
  );

  return (
    <>
      <Figures stats={stats} texts={texts} />
      <Chips selected={view.chip} texts={texts} onSelect={(chip) => change({ chip })} />
      {view.chip !== "recent" && (
        <div className="achievement-choices">
          <Button
            look="quiet"
            className="px-4 text-label"
            onClick={() => change({ showsLocked: !view.showsLocked })}
          >
            {view.showsLocked ? <EyeOff className="size-4" /> : <Eye className="size-4" />}
            {view.showsLocked ? texts.hideLocked : texts.showLocked}
          </Button>
          <Button
            look="quiet"
            className="px-4 text-label"
            onClick={() => change({ showsSecrets: !view.showsSecrets })}
          >
            <Sparkles className="size-4" />
            {view.showsSecrets ? texts.hideSecrets : texts.showSecrets}
          </Button>
          <Button look="quiet" className="px-4 text-label" onClick={sort}>
            <ArrowDownWideNarrow className="size-4" />
            {view.isByDate ? texts.sortByDate : texts.sortByRarity}
          </Button>
        </div>
      )}
      {shown.length > 0 ? (
        <ul
          key={`${view.chip} ${view.isByDate}`}
          className={classNames("achievement-grid", isSorting && "opacity-30")}
        >
          {shown.map((achievement, index) => (
            <AchievementCard
              key={achievement.id}
              achievement={achievement}
              unlockedAt={unlockTimes.get(achievement.id)}
              texts={texts}
              lang={lang}
              index={index}
            />
          ))}
        </ul>
      ) : (
        <div className="grid justify-items-center gap-2 py-16 text-center">
          <Trophy className="size-12 text-text-tertiary" />
          <p className="mt-2 text-title font-semibold">{texts.noAchievements}</p>
          <p className="text-text-secondary">{texts.keepWriting}</p>
        </div>
      )}
    </>
  );
}

function Figures({ stats, texts }: { stats: AchievementStats; texts: AchievementsPageTexts }) {
  const { totalPoints, unlockedCount, totalCount } = stats;
  const figures = [
    [texts.points, totalPoints],
    [texts.unlocked, `${unlockedCount}/${totalCount}`],
    [texts.progress, `${Math.round((unlockedCount / totalCount) * 100)}%`],
  ] as const;
  return (
    <dl className="card grid grid-cols-3 divide-x divide-line py-4">
      {figures.map(([name, value]) => (
        <div key={name} className="flex flex-col-reverse items-center px-1 text-center">
          <dt className="max-w-full text-[min(var(--text-small),3.5vw)] wrap-anywhere hyphens-auto text-text-secondary">
            {name}
          </dt>
          <dd className="text-[min(var(--text-page),7.2vw)] leading-tight font-bold tabular-nums">{value}</dd>
        </div>
      ))}
    </dl>
  );
}

interface ChipsProps {
  selected: ChipId;
  texts: AchievementsPageTexts;
  onSelect: (chip: ChipId) => void;
}

function Chips({ selected, texts, onSelect }: ChipsProps) {
  return (
    <div role="group" aria-label={texts.title} className="achievement-choices achievement-chips">
      {CHIPS.map((chip) => (
        <button
          key={chip.id}
          type="button"
          aria-pressed={chip.id === selected}
          style={toneStyle(chip.color)}
          onClick={() => onSelect(chip.id)}
        >
          {"icon" in chip && (
            <span aria-hidden="true" className="font-emoji">
              {chip.icon}
            </span>
          )}
          {texts[chip.id]}
        </button>
      ))}
    </div>
  );
}

/** The grid fades, changes its order unseen, and comes back. */
function useSorting(changeOrder: () => void) {
  const [isSorting, setIsSorting] = useState(false);
  const timers = useRef<ReturnType<typeof setTimeout>[]>([]);
  useEffect(() => () => timers.current.forEach(clearTimeout), []);
  const sort = () => {
    if (isSorting) return;
    setIsSorting(true);
    timers.current = [setTimeout(changeOrder, 150), setTimeout(() => setIsSorting(false), 200)];
  };
  return { isSorting, sort };
}

/** Something faint below everything else, until its riddle is solved. */
function HiddenRiddle({ isSolved }: { isSolved: boolean }) {
  const { t } = useLanguage();
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      {!isSolved && (
        <button
          type="button"
          title={t("binaryEasterEgg.yinYangTooltip")}
          aria-label={t("binaryEasterEgg.yinYangTooltip")}
          onClick={() => setIsOpen(true)}
          className="riddle-button font-emoji"
        >
          <span aria-hidden="true">☯️</span>
        </button>
      )}
      <BinaryRiddleModal isOpen={isOpen} onClose={() => setIsOpen(false)} />
    </>
  );
}
