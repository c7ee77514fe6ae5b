import type { JournalEntry } from "#/journal/entry";
import { settingOf } from "#/settings/defaults";
import type { SettingsRecord } from "#/settings/record";
import { isLocated } from "./distance";

/** Offered once: after the first entry with a place, while no home is set. */
export const shouldOfferHome = (settings: SettingsRecord, entriesBefore: JournalEntry[]): boolean =>
  !settings.homeLocation &&
  !settingOf(settings, "homeLocationPromptDismissed") &&
  !entriesBefore.some(isLocated);
