import { api } from "#/bridge/api";
import { removeStored } from "#/lib/storage";
import { doubtFiles, pathsOf, sweepFiles } from "./attachmentFiles";
import { noteBiometrics } from "./biometrics";
import { readAttachments } from "./records";

const KEYS = [
  "qb_safe_code_passwords",
  "qb_safe_damage",
  "qb_safe_key_change",
  "safe_note_lockouts",
] as const;

/** The bridge erases what it keeps itself; this also takes away what the Safe's window has stored around it. */
export async function resetSafe(): Promise<void> {
  const notes = await api().safe.getAllNotes();
  doubtFiles(notes.flatMap((note) => pathsOf(readAttachments(note) ?? [])));
  await api().safe.resetSafe();
  await sweepFiles();
  KEYS.forEach(removeStored);
  await Promise.all(notes.map(({ id }) => noteBiometrics(id).forget()));
}
