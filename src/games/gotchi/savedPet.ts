import { isRecord } from "#/lib/isRecord";
import { createKeptRecord } from "#/lib/keptRecord";
import { DEFAULT_GOTCHI_STATE, GOTCHI_STAGES, type GotchiState, newPet } from "./pet";

/** The stored pet. Fields that it lacks are those of a new one, and so is the whole pet if others make no sense. */
function readPet(stored: unknown): GotchiState {
  const pet = { ...DEFAULT_GOTCHI_STATE, ...(isRecord(stored) ? stored : undefined) };
  return isRecord(stored) && isPet(pet) ? pet : newPet(Date.now());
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

/** All windows keep the same pet: in one that was forgotten it would starve, whoever feeds it elsewhere. */
export const openPet = () =>
  createKeptRecord<GotchiState>("quillaby_gotchi_state", readPet, "Failed to load Gotchi state:");
