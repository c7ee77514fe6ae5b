import { isPhone } from "#/lib/isPhone";
import { COVER_GAME_IDS, type CoverGame, coverGameField } from "../../coverGames";
import type { SettingsRecord } from "../../record";

/** What can happen when the window loses the focus: one of these at most. Warnings keep this order. */
export const FOCUS_LOSS_FIELDS = [
  "logoutOnBlur",
  "psstOnBlur",
  ...COVER_GAME_IDS.map(coverGameField),
] as const;

export type FocusLossField = (typeof FOCUS_LOSS_FIELDS)[number];

export const gameOfField = (field: FocusLossField): CoverGame | undefined =>
  COVER_GAME_IDS.find((game) => coverGameField(game) === field);

/** An option that this device doesn't offer can't be switched off here either, so it stands in nobody's way. */
const isOffered = (field: FocusLossField): boolean => field !== "psstOnBlur" || !isPhone();

/** The other options that are on. */
export const blockersOf = (field: FocusLossField, settings: SettingsRecord): FocusLossField[] =>
  FOCUS_LOSS_FIELDS.filter((other) => other !== field && settings[other] === true && isOffered(other));

/** A cover game takes the place of another one. */
export const focusLossPatch = (field: FocusLossField, isOn: boolean): SettingsRecord => ({
  ...(gameOfField(field) && Object.fromEntries(COVER_GAME_IDS.map((game) => [coverGameField(game), false]))),
  [field]: isOn,
});
