import { type RefObject, useLayoutEffect, useState } from "react";
import { lateView } from "#/frame/lateView";
import { useTurn } from "#/frame/turns/useTurn";
import { SeasonProgressBar } from "#/seasons/bar/SeasonProgressBar";
import { useSeasons } from "#/seasons/context";
import { SeasonHomeCard } from "#/seasons/offer/SeasonHomeCard";
import { SeasonJoinBanner } from "#/seasons/offer/SeasonJoinBanner";

const SeasonRewardsModal = lateView(
  async () => (await import("#/seasons/offer/SeasonRewardsModal")).SeasonRewardsModal,
  { waiting: null },
);
// It comes up by itself: nobody waits for it.
const SeasonOptInModal = lateView(
  async () => (await import("#/seasons/offer/SeasonOptInModal")).SeasonOptInModal,
  { waiting: null, failed: null },
);

/** What comes late and pushes `below` down waits until the pointer has left it. */
function useCalmArrival(isHere: boolean, below: RefObject<HTMLElement | null>): boolean {
  const [isIn, setIsIn] = useState(isHere);
  useLayoutEffect(() => {
    if (!isHere || isIn) return;
    const area = below.current;
    const enter = () => setIsIn(true);
    if (!area?.matches(":hover")) return enter();
    area.addEventListener("pointerleave", enter);
    return () => area.removeEventListener("pointerleave", enter);
  }, [isHere, isIn, below]);
  return isHere && isIn;
}

/** The running season's places on the home page; none of them shows without a season. */
export function useHomeSeason(below: RefObject<HTMLElement | null>) {
  const seasons = useSeasons();
  const { activeSeason: season, participation, optIn } = seasons;
  const [isJoinOpen, setJoinOpen] = useState(false);
  const isIn = useCalmArrival(season !== null, below);
  const isOfferOpen = useTurn("seasonOffer", isIn && seasons.showOptInModal);
  if (!season || !isIn) return { strip: null, card: null, dialogs: null };

  const takesPart = Boolean(participation?.opted_in);
  const openJoin = () => setJoinOpen(true);
  return {
    /** Below the ways into the journal. */
    strip:
      participation && takesPart ? (
        <SeasonProgressBar
          season={season}
          participation={participation}
          onClaimReward={seasons.claimReward}
          onRefresh={seasons.refreshParticipation}
        />
      ) : (
        <SeasonJoinBanner season={season} onClick={openJoin} />
      ),
    /** In place of the daily fact. */
    card: <SeasonHomeCard season={season} onJoin={takesPart ? undefined : openJoin} />,
    dialogs: (
      <>
        {isOfferOpen && (
          <SeasonOptInModal
            isOpen
            season={season}
            onOptIn={optIn}
            onDecline={seasons.declineOptIn}
            onClose={seasons.dismissOptInModal}
          />
        )}
        {isJoinOpen && !takesPart && (
          <SeasonRewardsModal
            isOpen
            season={season}
            onClose={() => setJoinOpen(false)}
            onJoin={() => {
              setJoinOpen(false);
              void optIn();
            }}
          />
        )}
      </>
    ),
  };
}
