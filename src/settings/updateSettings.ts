import { api } from "#/bridge/api";
import { inTurnAcrossWindows } from "#/lib/queue";
import type { SettingsRecord } from "./record";

export type SettingsPatch = SettingsRecord | ((stored: SettingsRecord) => SettingsRecord);

/**
 * The only writer of the settings record. Changes wait for each other, so none is lost; a field given as
 * `undefined` is removed. A function gets the stored record, for lists that grow. Answers the record as
 * stored; after a read that failed nothing is written.
 */
export function updateSettings(patch: SettingsPatch): Promise<SettingsRecord> {
  return inTurnAcrossWindows("settings", async () => {
    const stored = (await api().settings.get()) ?? {};
    const changed = { ...stored, ...(typeof patch === "function" ? patch(stored) : patch) };
    // Removed fields are handed on as undefined: some hosts lay the record over theirs, some replace it.
    await api().settings.set(changed);
    return Object.fromEntries(Object.entries(changed).filter(([, value]) => value !== undefined));
  });
}
