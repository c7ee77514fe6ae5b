import { readStoredText } from "#/lib/storage";
import { isRecord, noteGame } from "../frame/stored";
import { DEFAULT_GOTCHI_STATE, GOTCHI_STAGES, type GotchiState } from "./pet";

const KEY = "quillaby_gotchi_state";

/** The stored pet. Fields that it lacks are those of a new one; nothing is there if others make no sense. */
export function loadGotchiState(): GotchiState | undefined {
  const text = readStoredText(KEY);
  if (!text) return undefined;
  try {
    const stored: unknown = JSON.parse(text);
    if (!isRecord(stored)) return undefined;
    const pet = { ...DEFAULT_GOTCHI_STATE, ...stored };
    return isPet(pet) ? pet : undefined;
  } catch (error) {
    console.error("Failed to load Gotchi state:", error);
    return undefined;
  }
}

/** A moment that the calendar knows; the way there is walked hour by hour. */
const isMoment = (value: number) => value >= 0 && !Number.isNaN(new Date(value).getTime());

const isPet = (pet: GotchiState): boolean =>
  Object.entries(DEFAULT_GOTCHI_STATE).every(([field, example]) => {
    const value = pet[field as keyof GotchiState];
    return typeof value === typeof example && (typeof value !== "number" || Number.isFinite(value));
  }) &&
  GOTCHI_STAGES.includes(pet.stage) &&
  isMoment(pet.lastUpdate);

/** A refused write is logged; the pet on the screen goes on. */
export const saveGotchiState = (pet: GotchiState): void => noteGame(KEY, pet);
