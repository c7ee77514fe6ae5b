/** From the egg to the last stage, with the evolution points that each takes. */
export const GOTCHI_STAGE_THRESHOLDS = { baby: 10, child: 50, teen: 150, adult: 400, elder: 1000 };
export type HatchedStage = keyof typeof GOTCHI_STAGE_THRESHOLDS;
export type GotchiStage = "egg" | HatchedStage;
export const GOTCHI_STAGES = ["egg", "baby", "child", "teen", "adult", "elder"] as const;

/** 100 is best. */
export const NEEDS = ["hunger", "happiness", "energy", "hygiene"] as const;
export type Need = (typeof NEEDS)[number];

/** The pet as it is stored. Times are milliseconds. */
export interface GotchiState extends Record<Need, number> {
  name: string;
  stage: GotchiStage;
  /** Minutes lived. */
  age: number;
  birthTime: number;
  /** Up to here the pet has grown hungry. */
  lastUpdate: number;
  lastFed: number;
  lastPlayed: number;
  lastSlept: number;
  lastCleaned: number;
  evolutionPoints: number;
  isDead: boolean;
  isSleeping: boolean;
}

const loadedAt = Date.now();

export const DEFAULT_GOTCHI_STATE: Readonly<GotchiState> = {
  name: "Quillaby",
  stage: "egg",
  hunger: 100,
  happiness: 100,
  energy: 100,
  hygiene: 100,
  age: 0,
  birthTime: loadedAt,
  lastUpdate: loadedAt,
  lastFed: loadedAt,
  lastPlayed: loadedAt,
  lastSlept: loadedAt,
  lastCleaned: loadedAt,
  evolutionPoints: 0,
  isDead: false,
  isSleeping: false,
};

const GOTCHI_DECAY_PER_MINUTE: Record<Need, number> = {
  hunger: 0.5,
  happiness: 0.3,
  energy: 0.4,
  hygiene: 0.2,
};

/** While nobody looks, a pet needs less, and least at night. */
const DAY_WEIGHT = 0.1;
const NIGHT_WEIGHT = 0.05;
const isDay = (hour: number) => hour >= 8 && hour < 22;

const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;

export const newPet = (now: number): GotchiState => ({
  ...DEFAULT_GOTCHI_STATE,
  birthTime: now,
  lastUpdate: now,
});

/** The minutes between two moments, by the clock on the wall. */
export function splitDayNightMinutes(
  start: number,
  end: number,
): { dayMinutes: number; nightMinutes: number } {
  let dayMinutes = 0;
  let nightMinutes = 0;
  for (let from = start; from < end;) {
    const clock = new Date(from);
    const sinceFullHour =
      clock.getMinutes() * MINUTE_MS + clock.getSeconds() * 1000 + clock.getMilliseconds();
    const to = Math.min(end, from + HOUR_MS - sinceFullHour);
    const minutes = (to - from) / MINUTE_MS;
    if (isDay(clock.getHours())) dayMinutes += minutes;
    else nightMinutes += minutes;
    from = to;
  }
  return { dayMinutes, nightMinutes };
}

/** What the time since the last visit has done, also to eggs and sleepers. */
export function welcomeBack(pet: GotchiState, now: number): GotchiState {
  if (pet.isDead) return pet;
  const { dayMinutes, nightMinutes } = splitDayNightMinutes(pet.lastUpdate, now);
  const weighted = dayMinutes * DAY_WEIGHT + nightMinutes * NIGHT_WEIGHT;
  return live(pet, { needing: weighted, living: dayMinutes + nightMinutes, now });
}

/** What `minutes` with an open screen do. Sleep stops them. */
export const liveOn = (pet: GotchiState, minutes: number, now: number): GotchiState =>
  pet.isDead || pet.isSleeping || pet.stage === "egg"
    ? pet
    : live(pet, { needing: minutes, living: minutes, now });

function live(
  pet: GotchiState,
  { needing, living, now }: { needing: number; living: number; now: number },
): GotchiState {
  const older = { ...pet, age: pet.age + living, lastUpdate: now };
  for (const need of NEEDS) older[need] = Math.max(0, pet[need] - GOTCHI_DECAY_PER_MINUTE[need] * needing);
  older.isDead = older.hunger <= 0 || older.happiness <= 0;
  return older;
}

export const CARE = {
  feed: { gives: { hunger: 25, hygiene: -5 }, at: "lastFed", cooldown: 10 },
  play: { gives: { happiness: 20, energy: -10, hunger: -5 }, at: "lastPlayed", cooldown: 15 },
  wash: { gives: { hygiene: 30, happiness: 5 }, at: "lastCleaned", cooldown: 20 },
} as const satisfies Record<
  string,
  { gives: Partial<Record<Need, number>>; at: keyof GotchiState; cooldown: number }
>;
export type Care = keyof typeof CARE;

const isCaredFor = (pet: GotchiState) => !pet.isDead && pet.stage !== "egg";

/** Whether the pet is in the mood for it, cooldowns aside. */
export const wants = (pet: GotchiState, care: Care): boolean =>
  isCaredFor(pet) && !pet.isSleeping && (care !== "play" || pet.energy >= 10);

export function careFor(pet: GotchiState, care: Care, now: number): GotchiState {
  if (!wants(pet, care)) return pet;
  const { gives, at } = CARE[care];
  const better = { ...pet, [at]: now, evolutionPoints: pet.evolutionPoints + 1 };
  for (const [need, change] of Object.entries(gives) as [Need, number][]) {
    better[need] = Math.min(100, Math.max(0, pet[need] + change));
  }
  return grow(better);
}

export const hatch = (pet: GotchiState): GotchiState =>
  pet.stage === "egg" && !pet.isDead
    ? { ...pet, stage: "baby", evolutionPoints: GOTCHI_STAGE_THRESHOLDS.baby }
    : pet;

export const toggleSleep = (pet: GotchiState, now: number): GotchiState =>
  isCaredFor(pet) ? { ...pet, isSleeping: !pet.isSleeping, lastSlept: now } : pet;

/** A little of a night's rest; who has slept enough wakes up. */
export function rest(pet: GotchiState): GotchiState {
  if (!pet.isSleeping || pet.isDead) return pet;
  const energy = pet.energy + 2;
  if (energy < 100) return { ...pet, energy };
  return grow({ ...pet, energy: 100, isSleeping: false, evolutionPoints: pet.evolutionPoints + 0.5 });
}

/** The next stage; an egg only hatches, and an elder stays one. */
export function stageAfter(stage: GotchiStage): HatchedStage | undefined {
  return stage === "egg" ? undefined : (GOTCHI_STAGES[GOTCHI_STAGES.indexOf(stage) + 1] as HatchedStage);
}

export function grow(pet: GotchiState): GotchiState {
  const next = stageAfter(pet.stage);
  if (pet.isDead || !next || pet.evolutionPoints < GOTCHI_STAGE_THRESHOLDS[next]) return pet;
  return grow({ ...pet, stage: next });
}

export type Mood = "dead" | "sleeping" | "sick" | "sad" | "neutral" | "content" | "happy";

export function moodOf(pet: GotchiState): Mood {
  if (pet.isDead) return "dead";
  if (pet.isSleeping) return "sleeping";
  if (pet.hygiene < 20 || pet.hunger < 20) return "sick";
  const mean = NEEDS.reduce((sum, need) => sum + pet[need], 0) / NEEDS.length;
  if (mean < 30) return "sad";
  if (mean < 50) return "neutral";
  return mean < 70 ? "content" : "happy";
}
