import { EntryChangedError } from "#/bridge/entryChanged";
import { readEntry } from "#/bridge/readEntry";
import type { JournalEntry } from "#/journal/entry";
import { ENTRIES, readClosedRecord } from "./container";
import { type Cycle, saveState, writeClosedRecord } from "./cycle";
import { mediaName, noteMissingMedia, pushEntryMedia, remapCoverImage, restoreEntryMedia } from "./media";
import { CycleEnded, isJournalClosed } from "./turn";

/**
 * For each entry the text with the greater `updatedAt` wins, on every device. A text that loses without ever
 * having been exchanged goes into the trash as an entry of its own, so nothing that somebody wrote is lost.
 */

const fileOf = (id: string) => ENTRIES + id;

/** Null when nothing can be read now; "spoilt" when what lies there is no entry of this journal. */
async function readEntryFile({ icloud, key }: Cycle, id: string): Promise<JournalEntry | "spoilt" | null> {
  const file = await readClosedRecord(icloud, key, fileOf(id));
  if (file === null) return null;
  if (file === undefined) console.warn("[ICloudSync] cannot decrypt", fileOf(id), "— wrong key?");
  const record = file?.entry as Partial<JournalEntry> | null | undefined;
  if (!record || record.id !== id || typeof record.updatedAt !== "string") return "spoilt";
  const entry = readEntry(record);
  if (!entry) return "spoilt";
  const { deletedAt = null, coverImage = null, kestruneSnapshot = null } = entry;
  return { ...entry, deletedAt, coverImage, kestruneSnapshot };
}

const written = ({ title, content, media }: JournalEntry) =>
  JSON.stringify([title ?? "", content ?? "", (media ?? []).map(mediaName)]);

/** Both say the same to a reader. */
const isSameText = (a: JournalEntry, b: JournalEntry) => written(a) === written(b);

/** Several devices may save the same text: they make one copy of it. */
const copyId = ({ id, updatedAt }: JournalEntry) => `${id}-${updatedAt.replace(/\D/g, "")}`;

async function keepInTrash({ db, turn }: Cycle, loser: JournalEntry): Promise<void> {
  const id = copyId(loser);
  if (await db.getEntry(id)) return;
  turn.goOn();
  await db.createEntry({ ...loser, id, deletedAt: loser.updatedAt });
}

function noteExchanged({ state }: Cycle, { id, updatedAt, tags }: JournalEntry): void {
  state.entries[id] = updatedAt;
  if (tags?.length) state.tags[id] = tags;
  else delete state.tags[id];
}

/**
 * Brings the container's copy and the one here together, as far as this device is concerned; answers whether
 * anything changed here. Where this device's text wins, the entry is due afterwards.
 */
async function takeIn(cycle: Cycle, remote: JournalEntry): Promise<boolean> {
  const { db, state, turn } = cycle;
  const { id } = remote;
  let restored: { media: JournalEntry["media"] } | undefined;
  for (;;) {
    const local = await db.getEntry(id);
    if (local && local.updatedAt === remote.updatedAt) {
      if (state.entries[id] === undefined && !local.deletedAt) await noteMissingMedia(cycle, local);
      noteExchanged(cycle, remote);
      return false;
    }
    if (local && local.updatedAt > remote.updatedAt) {
      const isNew = remote.updatedAt !== state.entries[id] && !isSameText(local, remote);
      if (isNew) await keepInTrash(cycle, remote);
      state.entries[id] = remote.updatedAt;
      return isNew;
    }

    if (!restored) {
      restored = { media: remote.deletedAt ? remote.media : await restoreEntryMedia(cycle, remote) };
      // That may have taken minutes.
      continue;
    }
    const { media } = restored;
    const incoming = {
      ...remote,
      media,
      coverImage: remapCoverImage(remote.coverImage, remote.media, media),
    };
    if (!local) {
      turn.goOn();
      await db.createEntry(incoming);
    } else {
      if (local.updatedAt !== state.entries[id] && !isSameText(local, remote))
        await keepInTrash(cycle, local);
      turn.goOn();
      if (!(await replace(cycle, local, incoming))) continue;
    }
    noteExchanged(cycle, remote);
    return true;
  }
}

/** Replaces only the record that was compared, and whole: what the other device removed goes here, too. */
async function replace({ db }: Cycle, local: JournalEntry, incoming: JournalEntry): Promise<boolean> {
  const removed = Object.fromEntries(Object.keys(local).map((field) => [field, undefined]));
  const { id, ...fields } = incoming;
  const { id: _same, ...patch } = { ...removed, ...fields } as Partial<JournalEntry>;
  try {
    return (await db.updateEntry(id, patch, local.updatedAt)) !== null;
  } catch (error) {
    if (error instanceof EntryChangedError) return false;
    throw error;
  }
}

/** Brings in what other devices have written; answers whether anything changed here. */
export async function pullEntries(cycle: Cycle): Promise<boolean> {
  const { listing, state } = cycle;
  let changed = false;
  for (const [name, modifiedTime] of listing) {
    if (!name.startsWith(ENTRIES) || state.remote[name] === modifiedTime) continue;
    const id = name.slice(ENTRIES.length);
    try {
      const remote = await readEntryFile(cycle, id);
      if (remote === null) continue;
      // What can't be opened helps nobody: if the entry is here, it goes out again.
      if (remote === "spoilt") state.entries[id] = "";
      else if (await takeIn(cycle, remote)) changed = true;
      state.remote[name] = modifiedTime;
    } catch (error) {
      if (error instanceof CycleEnded || isJournalClosed(error)) throw error;
      console.warn("[ICloudSync] pull failed for", name, "— retrying next cycle:", error);
    }
    saveState(cycle);
  }
  return changed;
}

const MOST_STEP_MS = 999;

/** Renaming a tag leaves the entry's stamp as it is. A slightly later one makes the new tags travel. */
async function stampNewTags({ db, state, turn }: Cycle, entry: JournalEntry): Promise<JournalEntry> {
  const { id, tags = [], updatedAt } = entry;
  if (updatedAt !== state.entries[id]) return entry;
  if (JSON.stringify(tags) === JSON.stringify(state.tags[id] ?? [])) return entry;
  const later = new Date(Date.parse(updatedAt) + 1 + Math.floor(Math.random() * MOST_STEP_MS));
  turn.goOn();
  return (await db.updateEntry(id, { updatedAt: later.toISOString() }, updatedAt)) ?? entry;
}

/** Sends what changed here, with its photos; answers whether something newer came in instead. */
export async function pushEntries(cycle: Cycle): Promise<boolean> {
  const { db, state } = cycle;
  let changed = false;
  for (const listed of await db.getAllEntries(true)) {
    try {
      const entry = await stampNewTags(cycle, listed);
      const isDue = entry.updatedAt !== state.entries[entry.id];
      if (!entry.deletedAt) await pushEntryMedia(cycle, entry, isDue);
      if (!isDue) continue;
      if (await pushEntry(cycle, entry.id)) changed = true;
      saveState(cycle);
    } catch (error) {
      // Somebody is writing it: it goes out next time.
      if (!(error instanceof EntryChangedError)) throw error;
    }
  }
  return changed;
}

/** The file is read directly before it is written: another device may just have been here. */
async function pushEntry(cycle: Cycle, id: string): Promise<boolean> {
  const { db, listing, state } = cycle;
  const name = fileOf(id);
  for (;;) {
    const remote = await readEntryFile(cycle, id);
    if (remote === null && listing.has(name)) return false;
    const local = await db.getEntry(id);
    if (!local) return false;
    if (remote && remote !== "spoilt") {
      if (remote.updatedAt >= local.updatedAt) return takeIn(cycle, remote);
      if (!isSameText(local, remote)) {
        if (remote.updatedAt !== state.entries[id]) await keepInTrash(cycle, remote);
        const copy = await db.getEntry(copyId(remote));
        // The container holds the only other copy of that text: first there, too, it gets a place of its own.
        if (copy && state.entries[copy.id] === undefined) {
          await pushEntry(cycle, copy.id);
          if (state.entries[copy.id] === undefined) return true;
          continue;
        }
      }
    }
    if (await writeClosedRecord(cycle, name, { v: 1, entry: local })) {
      noteExchanged(cycle, local);
      delete state.remote[name];
    }
    return false;
  }
}
