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

/** The note that is shown. */
export interface OpenedNote {
  note: SafeNote;
  /** Missing when no key opens it: then it can't be edited. */
  text?: string;
  attachments: readonly ShownAttachment[];
}

/** What typing begins with: the opened note, or nothing for a new one. */
export const draftOf = (opened: OpenedNote | null): Draft => ({
  title: opened?.note.title ?? "",
  text: opened?.text ?? "",
  attachments: opened?.attachments ?? [],
});

const isSameList = (a: readonly unknown[], b: readonly unknown[]) =>
  a.length === b.length && a.every((item, i) => item === b[i]);

/** Whether something would be lost without the draft. */
export const isChanged = (draft: Draft, before: Draft): boolean =>
  draft.title !== before.title ||
  draft.text !== before.text ||
  draft.notePassword !== undefined ||
  !isSameList(draft.attachments, before.attachments);

export const isBlank = ({ title, text }: Draft): boolean => !title.trim() || !text.trim();

/** For a save that nobody has asked for: what was emptied stays as it is stored. */
export const withoutGaps = (draft: Draft, before: Draft): Draft => ({
  ...draft,
  title: draft.title.trim() ? draft.title : before.title,
  text: draft.text.trim() ? draft.text : before.text,
});
