import { ChartNoAxesColumn } from "lucide-react";
import { Button } from "#/ui/Button";
import { SwitchRow } from "#/ui/SwitchRow";
import { linkLeaderboard, setLeaderboardVisibility } from "./boardLink";
import { useAccountDialog } from "./context";
import { ENDING, WorkButton } from "./controls";
import { LinkDialog } from "./LinkDialog";
import { UnlinkDialog } from "./UnlinkDialog";
import { useHeir } from "./useHeir";

interface LeaderboardBoxProps {
  achievementPoints: number;
  onShow: () => void;
}

/** The account's place on the public board, or the way to one. */
export function LeaderboardBox({ achievementPoints, onShow }: LeaderboardBoxProps) {
  const { store, state, texts } = useAccountDialog();
  const { leaderboard } = texts;
  const {
    show_in_leaderboard,
    linked_leaderboard: linked,
    unlinked_leaderboard: unlinked,
  } = state.leaderboardStatus ?? {};
  const mainButton = useHeir<HTMLButtonElement>(linked?.username ?? unlinked?.id);
  const openLinkDialog = () =>
    store.set({
      linkCustomName: state.dialogSession?.user?.username ?? "",
      linkDialogOpen: true,
      dialogError: null,
    });

  return (
    <section className="flex flex-col gap-3 rounded-control border border-line p-4">
      <header className="flex flex-wrap items-center gap-3">
        <ChartNoAxesColumn className="size-5 shrink-0 text-accent-text" aria-hidden="true" />
        <h3 className="grow font-semibold">{leaderboard.title}</h3>
        {linked && (
          <Button
            look="plain"
            className={`-my-2 px-0! ${ENDING}`}
            onClick={() => store.set({ unlinkConfirmOpen: true, dialogError: null })}
          >
            {leaderboard.unlinkLeaderboard}
          </Button>
        )}
      </header>
      {linked && (
        <>
          <div className="min-w-0">
            <p className="text-small text-success">{leaderboard.linked}</p>
            <p className="truncate font-semibold">{linked.username}</p>
          </div>
          <SwitchRow
            name={<span className="text-label font-normal">{leaderboard.showInLeaderboard}</span>}
            checked={show_in_leaderboard === true}
            onChange={(isShown) => void setLeaderboardVisibility(store, isShown)}
          />
          <p className="flex items-center justify-between gap-3 text-label text-text-secondary tabular-nums">
            <span>
              {linked.xp.toLocaleString()} XP • {linked.achievement_points.toLocaleString()} {texts.points}
            </span>
            <button
              ref={mainButton}
              type="button"
              className="min-h-11 font-semibold text-accent-text"
              onClick={onShow}
            >
              {texts.view} →
            </button>
          </p>
        </>
      )}
      {!linked && unlinked && (
        <div className="flex items-center gap-3">
          <p className="min-w-0 grow wrap-anywhere">
            <span className="font-semibold">{unlinked.username}</span>{" "}
            <span className="text-text-secondary tabular-nums">({unlinked.xp.toLocaleString()} XP)</span>
          </p>
          <WorkButton
            isBusy={state.isLinking}
            onClick={() => void linkLeaderboard(store, achievementPoints, unlinked.id)}
          >
            {texts.claim}
          </WorkButton>
        </div>
      )}
      {!linked && !unlinked && (
        <Button ref={mainButton} look="quiet" onClick={openLinkDialog}>
          {leaderboard.linkNow}
        </Button>
      )}
      {state.unlinkConfirmOpen && <UnlinkDialog />}
      {state.linkDialogOpen && <LinkDialog achievementPoints={achievementPoints} />}
    </section>
  );
}
