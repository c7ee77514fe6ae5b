import { BETA_TESTER_PROGRAM } from "#/lib/config";
import { onWindowEvent } from "#/lib/events";
import { noteFlag, noteText, readFlag, readStoredText, removeStored, setFlag } from "#/lib/storage";
import { createStore } from "#/lib/store";
import { createKeptRecord } from "#/lib/keptRecord";

const STATE_KEY = "beta_tester_state";
const FIRST_TIME_KEY = "beta_tester_first_time";
const OPTED_OUT_KEY = "beta_tester_opted_out";
const PRERELEASE_KEY = "allow_prerelease_updates";

/** The start of the journal comes first. */
const INVITE_FROM_MS = 2500;
const INVITE_AFTER_MS = 90_000;

interface BetaTesterState {
  /** In the order in which they were completed. */
  completedTasks: string[];
  hasClaimedReward: boolean;
}

function readBetaState(stored: unknown): BetaTesterState {
  const { completedTasks, hasClaimedReward } = (stored ?? {}) as Partial<Record<string, unknown>>;
  const ids: unknown[] = Array.isArray(completedTasks) ? completedTasks : [];
  return {
    completedTasks: [...new Set(ids.filter((id) => typeof id === "string"))],
    hasClaimedReward: hasClaimedReward === true,
  };
}

const isFirstTime = () => readStoredText(FIRST_TIME_KEY) === null;

function isEligible(): boolean {
  const { ENABLED, REQUIRES_PRERELEASE_UPDATES } = BETA_TESTER_PROGRAM;
  if (!ENABLED) console.info("[Beta] Beta program is disabled in appConfig");
  return ENABLED && (!REQUIRES_PRERELEASE_UPDATES || readFlag(PRERELEASE_KEY));
}

/** Who takes part in the beta test, how far they have come, and whether its dialog is open. */
export function createBetaProgram() {
  const progress = createKeptRecord<BetaTesterState>(
    STATE_KEY,
    readBetaState,
    "Failed to load beta tester state:",
  );
  const view = createStore({
    isBetaTester: false,
    hasOptedOut: readFlag(OPTED_OUT_KEY),
    /** Its dialog hasn't been closed yet. */
    isFirstTimeModal: isFirstTime(),
    showBetaModal: false,
  });
  let invitation: ReturnType<typeof setTimeout> | undefined;

  function setShowBetaModal(open: boolean): void {
    if (open && (view.get().hasOptedOut || readFlag(OPTED_OUT_KEY))) {
      console.info("[Beta] Modal show blocked - user has opted out");
      return;
    }
    if (!open && view.get().isFirstTimeModal) noteText(FIRST_TIME_KEY, "shown");
    view.set({ showBetaModal: open, ...(!open && { isFirstTimeModal: false }) });
  }

  /** Opens the dialog by itself after a while, for those who have never seen it. */
  function inviteLater(): void {
    if (invitation !== undefined || !view.get().isBetaTester) return;
    if (!isFirstTime() || view.get().hasOptedOut) return;
    console.info("[Beta] Showing modal for first time (delayed by 90 seconds)");
    invitation = setTimeout(() => {
      invitation = undefined;
      setShowBetaModal(true);
    }, INVITE_AFTER_MS);
  }

  const look = () => view.set({ isBetaTester: isEligible() });

  return {
    progress,
    view,

    open(): () => void {
      look();
      const start = setTimeout(inviteLater, INVITE_FROM_MS);
      const lookAgain = () => {
        look();
        inviteLater();
      };
      const stopHearing = onWindowEvent("prerelease-setting-changed", lookAgain);
      // Another window has joined, left, or read the invitation.
      const onStorage = ({ key }: StorageEvent) => {
        if (key === FIRST_TIME_KEY && !isFirstTime()) {
          clearTimeout(invitation);
          invitation = undefined;
          view.set({ isFirstTimeModal: false });
        }
        if (key === OPTED_OUT_KEY) view.set({ hasOptedOut: readFlag(OPTED_OUT_KEY) });
        if (key === PRERELEASE_KEY) lookAgain();
      };
      window.addEventListener("storage", onStorage);
      const stopFollowing = progress.follow();
      return () => {
        clearTimeout(start);
        clearTimeout(invitation);
        invitation = undefined;
        stopHearing();
        window.removeEventListener("storage", onStorage);
        stopFollowing();
      };
    },

    setShowBetaModal,

    /** Answers those that weren't completed yet, here or in another window. None is ever taken back. */
    complete(ids: readonly string[]): string[] {
      let fresh: string[] = [];
      progress.change(({ completedTasks }) => {
        fresh = ids.filter((id) => !completedTasks.includes(id));
        return fresh.length > 0 ? { completedTasks: [...completedTasks, ...fresh] } : undefined;
      });
      return fresh;
    },

    finalizeReward: (): void => progress.change(() => ({ hasClaimedReward: true })),

    /** For good: only the developers' tools lead back. */
    optOut(): void {
      try {
        setFlag(OPTED_OUT_KEY);
      } catch {
        // On a full device it takes the room of what isn't needed any more.
        removeStored(STATE_KEY);
        noteFlag(OPTED_OUT_KEY);
      }
      noteText(FIRST_TIME_KEY, "shown");
      view.set({ hasOptedOut: true, showBetaModal: false });
    },

    resetBetaState(): void {
      console.info("[BetaTester] Resetting beta state...");
      removeStored(FIRST_TIME_KEY);
      removeStored(OPTED_OUT_KEY);
      progress.change(() => ({ completedTasks: [], hasClaimedReward: false }));
      view.set({ hasOptedOut: false, isFirstTimeModal: true });
      console.info("[BetaTester] Beta state reset complete - task tracking remains active");
    },
  };
}
