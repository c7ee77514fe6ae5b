import { createStore } from "#/lib/store";
import {
  CARE,
  type Care,
  careFor,
  type GotchiState,
  grow,
  hatch,
  liveOn,
  newPet,
  rest,
  toggleSleep,
  wants,
  welcomeBack,
} from "./pet";
import { openPet } from "./savedPet";

export const LIVE_SECONDS = 10;

interface PetGame {
  pet: GotchiState;
  /** Seconds until each kind of care is welcome again. */
  cooldowns: Record<Care, number>;
}

/** The pet with the time that has passed since the last visit. Every change is stored at once. */
export function createGame() {
  const kept = openPet();
  kept.change((pet) => grow(welcomeBack(pet, Date.now())));
  const state = createStore<PetGame>({ pet: kept.get(), cooldowns: { feed: 0, play: 0, wash: 0 } });
  kept.subscribe(() => state.set({ pet: kept.get() }));

  const change = (to: (pet: GotchiState, now: number) => GotchiState) => () =>
    kept.change((pet) => {
      const next = to(pet, Date.now());
      return next === pet ? undefined : next;
    });

  return {
    state,
    /** Shows what other windows do. Answers how to stop. */
    follow: kept.follow,
    hatch: change(hatch),
    toggleSleep: change(toggleSleep),
    restart: change((_, at) => newPet(at)),
    /** Every 10 s while the pet is awake, and every 2 s while it sleeps. */
    liveOn: change((pet, at) => {
      // Another open window may have counted a part of the time.
      const seconds = Math.min(LIVE_SECONDS, Math.max(0, at - pet.lastUpdate) / 1000);
      return liveOn(pet, seconds / 60, at);
    }),
    rest: change(rest),

    /** Answers whether the pet took it. */
    care: (care: Care): boolean => {
      const { pet, cooldowns } = state.get();
      if (cooldowns[care] > 0 || !wants(pet, care)) return false;
      change((current, at) => careFor(current, care, at))();
      state.set({ cooldowns: { ...cooldowns, [care]: CARE[care].cooldown } });
      return true;
    },
    countDown: () => {
      const { cooldowns } = state.get();
      const { feed, play, wash } = cooldowns;
      if (feed + play + wash === 0) return;
      const less = (seconds: number) => Math.max(0, seconds - 1);
      state.set({ cooldowns: { feed: less(feed), play: less(play), wash: less(wash) } });
    },
  };
}
