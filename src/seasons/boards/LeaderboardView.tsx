import { Globe, RefreshCw, Settings, Sparkles, TriangleAlert } from "lucide-react";
import { AnimatePresence } from "motion/react";
import { type ReactNode, useState } from "react";
import { countryFlagEmoji } from "#/account/leaderboardCountries";
import { MaintenanceNotice } from "#/account/maintenance/MaintenanceNotice";
import { useLanguage } from "#/i18n/context";
import { fill, localeOf, pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { classNames } from "#/ui/classNames";
import { Spinner } from "#/ui/Spinner";
import { Tabs } from "#/ui/Tabs";
import { getLocalizedSeasonName } from "../podiums";
import { type BoardTexts, LEADERBOARD_VIEW_TEXTS } from "./boardTexts";
import { countryName } from "./countries";
import { LeaveDialog } from "./LeaveDialog";
import type { BoardPoints } from "./ownPlace";
import { LeaderboardRankBadge, Row } from "./Row";
import { type LeaderboardEntry, type LeaderboardRanks, placeOn, useRankings } from "./useRankings";
import { useSeasonBoard } from "./useSeasonBoard";

type Board = "global" | "country" | "season";

interface LeaderboardViewProps {
  /** Nothing until they have been read. */
  points: BoardPoints | undefined;
  onAccountDeleted: () => void;
}

/** How somebody stands among others: everywhere, in their country, and in the running season. */
export function LeaderboardView({ points, onAccountDeleted }: LeaderboardViewProps) {
  const { lang, t } = useLanguage();
  const texts = pick(lang, LEADERBOARD_VIEW_TEXTS);
  const [board, setBoard] = useState<Board>("global");
  const [isRefreshing, setRefreshing] = useState(false);
  const [isLeaving, setLeaving] = useState(false);
  const rankings = useRankings(points);
  const seasonBoard = useSeasonBoard();

  if (rankings.isLoading) return <Loading text={texts.loading} />;
  if (rankings.isMaintained) return <MaintenanceNotice lang={lang} />;

  const refresh = async () => {
    setRefreshing(true);
    await (board === "season" ? seasonBoard.load() : rankings.load());
    setRefreshing(false);
  };
  const { standing, countryCode } = rankings;
  return (
    <div className="flex flex-col gap-4">
      {standing?.user?.banned && <BanNotice user={standing.user} texts={texts} />}
      <div className="flex items-end gap-1 border-b border-line">
        <div className="-mb-px min-w-0 grow">
          <Tabs
            look="line"
            label={texts.global}
            selected={board}
            onSelect={(id) => {
              setBoard(id);
              if (id === "season") seasonBoard.loadOnce();
            }}
            tabs={[
              { id: "global", name: <TabName icon={<Globe className="size-4" />}>{texts.global}</TabName> },
              {
                id: "country",
                name: (
                  <TabName icon={<span className="font-emoji">{countryFlagEmoji(countryCode)}</span>}>
                    {countryName(countryCode, lang)}
                  </TabName>
                ),
              },
              {
                id: "season",
                name: <TabName icon={<Sparkles className="size-4" />}>{t("leaderboard.seasonTab")}</TabName>,
              },
            ]}
          />
        </div>
        <Button
          look="plain"
          shape="round"
          className="mb-1"
          title={texts.refresh}
          aria-label={texts.refresh}
          disabled={isRefreshing}
          onClick={() => void refresh()}
        >
          <RefreshCw className={classNames("size-5", isRefreshing && "animate-spin")} />
        </Button>
        <Button
          look="plain"
          shape="round"
          className="mb-1"
          title={texts.settings}
          aria-label={texts.settings}
          onClick={() => setLeaving(true)}
        >
          <Settings className="size-5" />
        </Button>
      </div>
      {board === "season" ? (
        <SeasonList board={seasonBoard} texts={texts} />
      ) : (
        <>
          <OwnPlace board={board} standing={standing} texts={texts} />
          <Places entries={rankings[board]} ownName={standing?.user?.username} texts={texts} />
        </>
      )}
      {isLeaving && <LeaveDialog texts={texts} onClose={() => setLeaving(false)} onLeft={onAccountDeleted} />}
    </div>
  );
}

const TabName = ({ icon, children }: { icon: ReactNode; children: string }) => (
  <span className="flex flex-col items-center justify-center gap-x-2 sm:flex-row">
    <span aria-hidden="true">{icon}</span>
    <span className="max-w-full text-small max-[359px]:text-tiny sm:text-label">{children}</span>
  </span>
);

export const Loading = ({ text }: { text: string }) => (
  <p role="status" className="flex flex-col items-center gap-4 py-16 text-text-secondary">
    <Spinner className="size-8 border-2 border-line border-t-accent-text" />
    {text}
  </p>
);

const Nothing = ({ children }: { children: string }) => (
  <p className="py-12 text-center text-text-secondary">{children}</p>
);

interface BanNoticeProps {
  user: NonNullable<LeaderboardRanks["user"]>;
  texts: BoardTexts;
}

const BanNotice = ({ user, texts }: BanNoticeProps) => (
  <div role="alert" className="flex gap-3 rounded-control border border-danger p-4">
    <TriangleAlert aria-hidden="true" className="size-5 shrink-0 text-danger" />
    <div className="min-w-0 wrap-anywhere">
      <p className="font-semibold">{texts.banned}</p>
      <p className="text-label text-text-secondary">{texts.bannedDesc}</p>
      {user.ban_reason && (
        <p className="mt-1 text-label">
          {texts.bannedReason} {user.ban_reason}
        </p>
      )}
    </div>
  </div>
);

interface OwnPlaceProps {
  board: "global" | "country";
  standing: LeaderboardRanks | null;
  texts: BoardTexts;
}

function OwnPlace({ board, standing, texts }: OwnPlaceProps) {
  const place = placeOn(board, standing);
  const user = standing?.user;
  if (!user || !place) return null;
  return (
    <section className="card flex items-center gap-3 p-4">
      <LeaderboardRankBadge rank={place.rank} />
      <div className="min-w-0 grow">
        <p className="font-semibold wrap-anywhere">
          {user.username} <span className="font-normal text-accent-text">{texts.you}</span>
        </p>
        <p className="text-label text-text-secondary tabular-nums">
          #{place.rank} {texts.of} {place.total}
        </p>
      </div>
      <p className="shrink-0 text-right">
        <strong className="block text-title font-bold tabular-nums">
          {user.total_score.toLocaleString()}
        </strong>
        <span className="block text-small text-text-secondary">{texts.points}</span>
      </p>
    </section>
  );
}

interface PlacesProps {
  entries: readonly LeaderboardEntry[];
  ownName: string | undefined;
  texts: BoardTexts;
}

function Places({ entries, ownName, texts }: PlacesProps) {
  if (entries.length === 0) return <Nothing>{texts.noData}</Nothing>;
  return (
    <ol className="flex flex-col gap-1">
      <AnimatePresence initial mode="popLayout">
        {entries.map((entry, index) => (
          <Row
            key={`${entry.rank}-${entry.username}`}
            rank={entry.rank}
            index={index}
            name={entry.username}
            country={entry.country ?? ""}
            you={entry.username === ownName ? texts.you : undefined}
            details={
              <>
                {entry.xp.toLocaleString()} {texts.xp} • {entry.achievement_points.toLocaleString()}{" "}
                {texts.achievements}
              </>
            }
            figure={entry.total_score}
            unit={texts.points}
          />
        ))}
      </AnimatePresence>
    </ol>
  );
}

interface SeasonListProps {
  board: ReturnType<typeof useSeasonBoard>;
  texts: BoardTexts;
}

function SeasonList({ board, texts }: SeasonListProps) {
  const { lang, t } = useLanguage();
  const { season, entries, me, identity, isLoading } = board;
  if (isLoading) return <Loading text={texts.loading} />;
  if (season === undefined) return <Nothing>{texts.noData}</Nothing>;
  if (season === null) return <Nothing>{t("leaderboard.noSeason")}</Nothing>;
  const isOwn = (id?: string | number) => identity !== null && String(id ?? "") === identity;
  const ends = season.end_date && new Date(season.end_date);
  return (
    <>
      <header className="card flex items-center gap-3 p-4">
        <Sparkles aria-hidden="true" className="size-6 shrink-0 text-warm" />
        <div className="min-w-0">
          <h2 className="wrap-anywhere">{getLocalizedSeasonName(season, lang)}</h2>
          {ends && (
            <p className="text-label text-text-secondary">
              {fill(t("leaderboard.seasonEnds"), {
                date: ends.toLocaleDateString(localeOf(lang), {
                  day: "numeric",
                  month: "long",
                  year: "numeric",
                }),
              })}
            </p>
          )}
        </div>
      </header>
      {entries.length === 0 ? (
        <Nothing>{texts.noData}</Nothing>
      ) : (
        <ol className="flex flex-col gap-1">
          <AnimatePresence initial mode="popLayout">
            {entries.map((entry, index) => (
              <Row
                key={`${entry.rank}-${entry.user_id}`}
                rank={entry.rank}
                index={index}
                name={entry.username || t("leaderboard.anonymous")}
                country={entry.country || undefined}
                you={isOwn(entry.user_id) ? texts.you : undefined}
                figure={entry.xp}
                unit={texts.xp}
              />
            ))}
          </AnimatePresence>
        </ol>
      )}
      {me && !entries.some(({ user_id }) => isOwn(user_id)) && (
        <p className="rounded-control bg-accent-muted px-4 py-3 text-center font-semibold">
          {fill(t("leaderboard.seasonYou"), { rank: me.rank, xp: me.xp.toLocaleString() })}
        </p>
      )}
    </>
  );
}
