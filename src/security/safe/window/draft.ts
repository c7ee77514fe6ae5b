import type { SafeNote } from "#/bridge/contract/safe";
import type { ShownAttachment } from "../attachments/shown";

/** What is being typed. */
export interface Draft {
  title: string;
  text: string;
  /** What the note will hold, stored or new. */
  attachments: readonly ShownAttachment[];
  /** A new password for this note; null takes it off, and without any it stays as it is. */
  notePassword?: string | null;
}

export const EMPTY_DRAFT: Draft = { title: "", text: "", attachments: [] };

/** The note that is shown. */
export interface OpenedNote {
  note: SafeNote;
  /** Missing when no key opens it: then it can't be edited. */
  text?: string;
  attachments: readonly ShownAttachment[];
  /** While it is being edited. */
  draft?: Draft;
}

const isSameList = (a: readonly unknown[], b: readonly unknown[]) =>
  a.length === b.length && a.every((item, i) => item === b[i]);

/** Whether something would be lost without the draft. */
export const isChanged = (draft: Draft, before: Draft): boolean =>
  draft.title !== before.title ||
  draft.text !== before.text ||
  draft.notePassword !== undefined ||
  !isSameList(draft.attachments, before.attachments);

export const draftOf = ({ note, text = "", attachments }: OpenedNote): Draft => ({
  title: note.title,
  text,
  attachments,
});

export const isBlank = ({ title, text }: Draft): boolean => !title.trim() || !text.trim();
