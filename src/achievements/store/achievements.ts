/*
 * Runs the achievements of an open journal: it takes unlock requests from callers, window events
 * and repeated checks, and lets each id through once. Opening starts the listeners first, then
 * loads the list, then works off what has waited meanwhile, and only then begins the checks. Each
 * change of the list leads to further checks, rewards and an account sync. Closing stops listeners
 * and timers, and later requests wait for the next opening.
 */
import { api } from "#/bridge/api";
import { LEVEL_SYSTEM } from "#/lib/config";
import { onWindowEvent, sendNamedEvent, sendWindowEvent } from "#/lib/events";
import { noteText, readStoredJson, removeStored } from "#/lib/storage";
import { settingOf } from "#/settings/defaults";
import { updateSettings } from "#/settings/updateSettings";
import { AchievementAccountSync } from "../accountSync";
import { findAchievement, sumPoints } from "../catalogue/catalogue";
import { checkCalendar } from "../rules/calendar";
import { checkEntries, checkWholeJournal } from "../rules/checkEntries";
import { createFlagPoll, isBetaTester } from "../rules/flagPoll";
import { createAchievementList, LIST_KEY } from "./achievementList";
import type { AchievementsValue } from "./context";
import { createRewards } from "./rewards";

/** Those that somebody else celebrates, too: "<id>:unlocked" tells of them. */
const CELEBRATED = new Set([
  "beta_legend",
  "dino_superfan",
  "dino_master_brix",
  "christmas_spirit",
  "new_years_eve",
  "you_are_special",
  "reached_2048",
  "snake_1000",
  "sudoku_legend",
]);

const TRAVEL_XP: Partial<Record<string, number>> = LEVEL_SYSTEM.XP_REWARDS.TRAVEL_ACHIEVEMENTS;

/** Achievements whose points couldn't be booked: the next look at the calendar tries again, after a restart too. */
const DUE_KEY = "travel_xp_due";
/**
 * A damaged value counts as an empty list, and entries that aren't text are dropped.
 */
const readDue = () => {
  const due = readStoredJson<unknown>(DUE_KEY, []);
  return Array.isArray(due) ? due.filter((id): id is string => typeof id === "string") : [];
};

async function bookTravelXP(id: string): Promise<void> {
  // The id can be any text, and hasOwn keeps inherited names such as "toString" from being taken
  // for an amount.
  const amount = Object.hasOwn(TRAVEL_XP, id) ? TRAVEL_XP[id] : undefined;
  if (!amount) return;
  console.info(`🌍 Travel achievement ${id} unlocked! Awarding ${amount} XP`);
  try {
    await api().level.addXP(amount, 0);
    sendWindowEvent("level-xp-external-update");
  } catch (error) {
    console.error("Could not award travel achievement XP:", error);
    // Read again at this moment, so that ids noted by other failed bookings are kept.
    noteText(DUE_KEY, JSON.stringify([...readDue(), id]));
  }
}

function bookDueXP(): void {
  const due = readDue();
  if (due.length === 0) return;
  // Emptied before the bookings start. While they run, another look finds nothing to book twice,
  // and each that fails notes itself again: of two due ids, one failure leaves one.
  removeStored(DUE_KEY);
  for (const id of due) void bookTravelXP(id);
}

/**
 * An empty change leaves the stored picture alone; the event is sent in that case, too.
 */
function wearDetectiveHat(): void {
  // A picture of one's own is kept nowhere else.
  updateSettings((stored) =>
    settingOf(stored, "avatarUrl").startsWith("data:") ? {} : { avatarUrl: "avatar-detective" },
  ).then(
    () => sendWindowEvent("avatar:updated"),
    (error: unknown) => console.error("Could not change the avatar:", error),
  );
}

/** The achievements of one open journal: unlocks them once, and keeps looking for what else has been earned. */
export function createAchievements(isMinimalMode: () => boolean) {
  const list = createAchievementList();
  const rewards = createRewards();
  const waiting: (() => void)[] = [];
  let isOpen = false;

  /** What comes before the stored list is there is compared with it afterwards. */
  function whenReady(task: () => void): void {
    // Both conditions count: after closing the list is still loaded, but tasks wait for the next
    // opening.
    if (isOpen && list.get().isLoaded) task();
    else waiting.push(task);
  }

  const unlockAchievement = (id: string) =>
    whenReady(() => {
      const definition = findAchievement(id);
      // Asked when the task runs, not when the unlock was requested. So two waiting requests for
      // one id unlock it once, and the mode at that time decides.
      if (!definition || isMinimalMode() || list.has(id)) return;
      // Comes before the rewards and events, so that a request for the same id which they set off
      // finds it already there.
      list.unlock(definition);
      void bookTravelXP(id);
      void rewards.claim(id);
      if (id === "avatar_clicker") wearDetectiveHat();
      if (CELEBRATED.has(id)) sendNamedEvent(`${id}:unlocked`);
      // Each unlock may bring the sum to 1000, so it is counted shortly afterwards. The
      // collector's own unlock is left out, as there is nothing more to find.
      if (id !== "collector_1000") setTimeout(countPoints, 100);
    });

  function countPoints(): void {
    if (sumPoints(list.get().unlocked.map(({ achievementId }) => achievementId)) >= 1000) {
      unlockAchievement("collector_1000");
    }
  }

  const triggerAchievementCheck = async () => {
    // Before the list is there this does nothing and isn't made up for; follow starts a check
    // after loading anyway.
    if (list.get().isLoaded) await checkWholeJournal(unlockAchievement);
  };

  /** Looks for what has been earned: now and then, and after every change of the list. */
  function keepChecking(): () => void {
    const pollFlags = createFlagPoll(unlockAchievement);
    const lookAtCalendar = () => {
      void checkCalendar(unlockAchievement, list.has);
      bookDueXP();
    };
    const repeated = [setInterval(pollFlags, 1000), setInterval(lookAtCalendar, 60_000)];
    let timers: ReturnType<typeof setTimeout>[] = [];
    let seen: unknown;
    let count = 0;
    const follow = () => {
      const { unlocked } = list.get();
      // The store also reports changes of the fresh ones. Only a replaced list goes on, and noting
      // it before the calls below keeps a nested report of the same list from starting over.
      if (unlocked === seen) return;
      seen = unlocked;
      // Restarting gathers a burst: with changes at 0 and 0.5 seconds, the check runs at 1.5 and
      // the sync at 5.5.
      timers.forEach(clearTimeout);
      timers = [
        setTimeout(() => void triggerAchievementCheck(), 1000),
        setTimeout(() => void AchievementAccountSync(), 5000),
      ];
      lookAtCalendar();
      // Marking a record as seen replaces the list but not its length, so rewards aren't claimed
      // again for that.
      if (unlocked.length !== count) {
        count = unlocked.length;
        void rewards.claimAll(unlocked.map(({ achievementId }) => achievementId));
      }
    };
    // Treats the loaded list as a first change. Even an empty one starts the checks, but with a
    // length of 0 it claims nothing.
    follow();
    const stopFollowing = list.subscribe(follow);
    return () => {
      stopFollowing();
      repeated.forEach(clearInterval);
      timers.forEach(clearTimeout);
    };
  }

  function hearWindow(): () => void {
    let afterTour: ReturnType<typeof setTimeout> | undefined;
    const onStorage = ({ key, newValue }: StorageEvent) => {
      // A removed key comes with null and is ignored, so clearing storage elsewhere takes nothing
      // away here.
      if (key === LIST_KEY && newValue) whenReady(() => list.add(parse(newValue)));
    };
    // Another window of the journal has unlocked something: here it isn't unlocked a second time.
    window.addEventListener("storage", onStorage);
    const stops = [
      () => window.removeEventListener("storage", onStorage),
      () => clearTimeout(afterTour),
      onWindowEvent("achievement:unlock", (detail) => {
        if (!detail?.achievementId) return;
        console.info("Custom achievement unlock triggered:", detail.achievementId);
        unlockAchievement(detail.achievementId);
      }),
      onWindowEvent("quillaby:achievements-pull", (records) => whenReady(() => list.add(records))),
      onWindowEvent("tour:finished", () => {
        console.info("Tour finished - checking all achievements");
        if (isBetaTester()) unlockAchievement("beta_legend");
        afterTour = setTimeout(() => void triggerAchievementCheck(), 1000);
      }),
    ];
    return () => stops.forEach((stop) => stop());
  }

  return {
    get: list.get,
    subscribe: list.subscribe,

    /** From the unlocked journal on; the answer ends it with the next lock. */
    open(): () => void {
      isOpen = true;
      window.unlockAchievement = unlockAchievement;
      // Listening starts before loading, so events that arrive in between wait instead of getting
      // lost.
      const stops = [hearWindow()];
      let isOver = false;
      void list.load().then(() => {
        // Closed before the list was there: no timers may start now, and the waiting tasks stay
        // for the next opening.
        if (isOver) return;
        // The queue is emptied before its tasks run. Whatever they request in turn runs directly,
        // since the list is loaded.
        for (const task of waiting.splice(0)) task();
        stops.push(keepChecking());
      });
      return () => {
        isOver = true;
        isOpen = false;
        stops.forEach((stop) => stop());
        delete window.unlockAchievement;
      };
    },

    operations: {
      checkAndUnlockAchievements: (entries, stats) => checkEntries(unlockAchievement, entries, stats),
      triggerAchievementCheck,
      unlockAchievement,
      markAchievementAsSeen: list.markSeen,
      // Wrapped so that no argument gets through: dropFresh with an id would remove that one only,
      // instead of all.
      clearNewlyUnlocked: () => list.dropFresh(),
      removeNewlyUnlocked: list.dropFresh,
    } satisfies Partial<AchievementsValue>,
  };
}

/**
 * Text that isn't valid JSON becomes an empty list, which adds nothing.
 */
function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return [];
  }
}

declare global {
  // Optional because closing deletes it; callers have to expect its absence.
  interface Window {
    /** While the journal is open. */
    unlockAchievement?: (id: string) => void;
  }
}
