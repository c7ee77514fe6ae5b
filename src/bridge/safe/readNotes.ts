import { isRecord } from "#/lib/isRecord";
import type { SafeNote } from "../contract/safe";

const textOr = (value: unknown, otherwise: string) =>
  typeof value === "string" || typeof value === "number" ? String(value) : otherwise;
const LONG_AGO = new Date(0).toISOString();

/** One record of the wrong kind mustn't close the whole Safe: what it lacks is filled in. */
function readNote(stored: unknown, i: number): SafeNote[] {
  if (!isRecord(stored)) return [];
  const { attachments, ...fields } = stored;
  return [
    {
      ...fields,
      id: textOr(stored.id, `note-${i}`),
      title: textOr(stored.title, ""),
      content: textOr(stored.content, ""),
      iv: textOr(stored.iv, ""),
      salt: textOr(stored.salt, ""),
      tag: textOr(stored.tag, ""),
      encryptionMethod: textOr(stored.encryptionMethod, ""),
      createdAt: textOr(stored.createdAt, LONG_AGO),
      updatedAt: textOr(stored.updatedAt, LONG_AGO),
      pinned: stored.pinned ? 1 : 0,
      ...(attachments ? { attachments: textOr(attachments, JSON.stringify(attachments)) } : {}),
    },
  ];
}

/** The notes of the Safe's file; nothing when it holds no list. */
export function readNotes(text: string | undefined): SafeNote[] | undefined {
  const stored: unknown = text === undefined ? undefined : JSON.parse(text);
  if (!isRecord(stored)) return undefined;
  const { notes = [] } = stored;
  return Array.isArray(notes) ? notes.flatMap(readNote) : undefined;
}
