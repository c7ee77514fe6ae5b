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
import { loadGotchiState, saveGotchiState } from "./savedPet";

export const LIVE_SECONDS = 10;

interface PetGame {
  pet: GotchiState;
  /** Seconds until each kind of care is welcome again. */
  cooldowns: Record<Care, number>;
}

/** The pet with the time that has passed since the last visit. Every change is stored at once. */
export function createGame() {
  const stored = loadGotchiState();
  const now = Date.now();
  const state = createStore<PetGame>({
    pet: stored ? grow(welcomeBack(stored, now)) : newPet(now),
    cooldowns: { feed: 0, play: 0, wash: 0 },
  });
  saveGotchiState(state.get().pet);

  const change = (to: (pet: GotchiState, now: number) => GotchiState) => () => {
    const { pet } = state.get();
    const next = to(pet, Date.now());
    if (next === pet) return;
    state.set({ pet: next });
    saveGotchiState(next);
  };

  return {
    state,
    hatch: change(hatch),
    toggleSleep: change(toggleSleep),
    restart: change((_, at) => newPet(at)),
    /** Every 10 s while the pet is awake, and every 2 s while it sleeps. */
    liveOn: change((pet, at) => liveOn(pet, LIVE_SECONDS / 60, at)),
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
