import { useState } from "react";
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

/** The running season's places on the home page; none of them shows without a season. */
export function useHomeSeason() {
  const seasons = useSeasons();
  const { activeSeason: season, participation, optIn } = seasons;
  const [isJoinOpen, setJoinOpen] = useState(false);
  const isOfferOpen = useTurn("seasonOffer", season !== null && seasons.showOptInModal);
  if (!season) return { strip: null, card: null, dialogs: null };

  const isIn = Boolean(participation?.opted_in);
  const openJoin = () => setJoinOpen(true);
  return {
    /** Above the ways into the journal. */
    strip:
      participation && isIn ? (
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
    card: <SeasonHomeCard season={season} onJoin={isIn ? undefined : openJoin} />,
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
        {isJoinOpen && !isIn && (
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
