import { api } from "#/bridge/api";
import type { SafeNote } from "#/bridge/contract/safe";
import { attachmentBlob, doubtFiles, pathsOf, storeAttachment, sweepFiles } from "./attachmentFiles";
import { openBlob } from "./openBlob";
import { notePasswordBlob, readAttachments, type SafeAttachment, textBlob } from "./records";

/** Counts texts and attachments: one note may hold thousands of them. */
export interface KeyChangeProgress {
  done: number;
  total: number;
}

/** The attachment under the new key; itself when it is closed with that already, nothing when no key opens it. */
async function moveAttachment(
  attachment: SafeAttachment,
  key: string,
  keys: readonly string[],
): Promise<SafeAttachment | undefined> {
  const blob = await attachmentBlob(attachment).catch(() => undefined);
  const opened = blob && (await openBlob("decryptAttachment", blob, keys));
  if (!opened) return undefined;
  if (opened.key === key) return attachment;
  const moved = await api().safe.encryptAttachment(opened.text, key, blob.encryptionMethod);
  return storeAttachment(attachment, moved, Boolean(attachment.encryptedFilePath));
}

const COUNT_AT_ONCE = 6;
const BYTES_AT_ONCE = 20_000_000;

/** Small attachments go together: nearly all of their time is spent on deriving keys. */
function groupSmall(attachments: readonly SafeAttachment[]): SafeAttachment[][] {
  const groups: SafeAttachment[][] = [];
  let bytes = 0;
  for (const attachment of attachments) {
    const group = groups.at(-1);
    bytes += attachment.size || 0;
    if (group && group.length < COUNT_AT_ONCE && bytes <= BYTES_AT_ONCE) group.push(attachment);
    else {
      groups.push([attachment]);
      bytes = attachment.size || 0;
    }
  }
  return groups;
}

/** Answers whether everything in the note is now closed with the key. What no key opens stays as it is. */
async function moveNote(
  note: SafeNote,
  key: string,
  keys: readonly string[],
  onAttachment: () => void,
): Promise<boolean> {
  const text = await openBlob("decryptNote", textBlob(note), keys);
  const ownBlob = notePasswordBlob(note);
  const own = ownBlob && (await openBlob("decryptNotePassword", ownBlob, keys));
  if (!text || (ownBlob && !own)) return false;

  const stored = readAttachments(note);
  const attachments: SafeAttachment[] = [];
  let isWhole = stored !== undefined;
  for (const group of groupSmall(stored ?? [])) {
    const moves = await Promise.allSettled(
      group.map((attachment) => moveAttachment(attachment, key, keys).finally(onAttachment)),
    );
    for (const [i, move] of moves.entries()) {
      if (move.status === "rejected") throw move.reason;
      attachments.push(move.value ?? group[i]!);
      isWhole &&= move.value !== undefined;
    }
  }

  const isChanged =
    text.key !== key || (own && own.key !== key) || attachments.some((moved, i) => moved !== stored?.[i]);
  if (!isChanged) return isWhole;
  doubtFiles(pathsOf((stored ?? []).filter((attachment) => !attachments.includes(attachment))));
  await api().safe.updateNote(
    note.id,
    note.title,
    text.text,
    key,
    stored?.length ? JSON.stringify(attachments) : note.attachments,
    note.encryptionMethod,
    own?.text,
  );
  return isWhole;
}

/**
 * Closes every note with the key, each in one write, so that it can stop anywhere. A note that none of the
 * keys opens is left alone; answers how many of those there are. Fails when a note can't be written.
 */
export async function closeNotesWith(
  key: string,
  keys: readonly string[],
  onProgress: (progress: KeyChangeProgress) => void,
): Promise<number> {
  const notes = await api().safe.getAllNotes();
  const sizes = notes.map((note) => 1 + (readAttachments(note)?.length ?? 0));
  const total = sizes.reduce((sum, size) => sum + size, 0);
  let before = 0;
  let stayed = 0;
  try {
    for (const [i, note] of notes.entries()) {
      let done = before;
      onProgress({ done, total });
      if (!(await moveNote(note, key, keys, () => onProgress({ done: ++done, total })))) stayed++;
      before += sizes[i] ?? 0;
    }
  } finally {
    await sweepFiles();
  }
  return stayed;
}
