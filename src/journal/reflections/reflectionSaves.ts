import { EntryChangedError } from "#/bridge/entryChanged";
import { createQueue } from "#/lib/queue";
import type { EntriesList } from "../entries/entriesList";
import type { JournalEntry } from "../entry";
import type { createPutDownFile } from "../putDownFile";
import {
  isFilled,
  newEntryFields,
  readReflection,
  type ReflectionContent,
  reflectionText,
  reflectionTitle,
} from "./reflectionContent";

/** One reflection while somebody writes on it. It outlives its page until everything on it is stored. */
export interface ReflectionSheet {
  /** Given before the first try to store it; every later try keeps it. */
  id: string;
  /** Its next id, should its entry be gone or changed by somebody else. */
  spareId: string;
  /** The journal holds the entry. */
  isStored: boolean;
  /** As it stands. Replaced whole by every change. */
  content: ReflectionContent;
  /** As it was filled in or last stored; null for a new one. */
  saved: ReflectionContent | null;
  /** What the last save tried to store: one that failed may still have come through. */
  tried: ReflectionContent | null;
  /** The title's language. */
  lang: string;
  isOpen: boolean;
  /** Thrown away on purpose. */
  isDropped: boolean;
  hasFailed: boolean;
  /** Saves that haven't ended. */
  running: number;
}

export const createSheet = (
  given: Pick<ReflectionSheet, "content" | "lang"> & Partial<ReflectionSheet>,
): ReflectionSheet => ({
  id: crypto.randomUUID(),
  spareId: crypto.randomUUID(),
  isStored: false,
  saved: null,
  tried: null,
  isOpen: false,
  isDropped: false,
  hasFailed: false,
  running: 0,
  ...given,
});

export const isSameReflection = (a: ReflectionContent | null, b: ReflectionContent | null): boolean =>
  a === b || (a !== null && b !== null && reflectionText(a) === reflectionText(b));

const isOneOf = (own: (ReflectionContent | null)[], { content }: JournalEntry): boolean => {
  const stored = readReflection(content) ?? null;
  return stored !== null && own.some((text) => isSameReflection(text, stored));
};

/** Something would be lost with the sheet. A running save hasn't stored it yet. */
export const hasUnsavedInput = ({ isDropped, content, saved }: ReflectionSheet): boolean =>
  !isDropped && (saved ? !isSameReflection(content, saved) : isFilled(content));

interface SavesWorld {
  entries: EntriesList;
  /** Tells the user that something couldn't be saved. */
  reportFailure: () => void;
  /** Nothing where the host keeps the data: it has its own ways. */
  openUnsavedFile?: (unsaved: () => ReflectionSheet[]) => ReturnType<typeof createPutDownFile>;
}

/** How a reflection is kept for the case that the app dies. */
export const putDown = ({ id, spareId, isStored, content, saved, tried, lang }: ReflectionSheet) => ({
  id,
  spareId,
  isStored,
  content,
  saved,
  tried,
  lang,
});

/** Stores reflections, one after another, also when their page has closed or the journal was locked. */
export function createReflectionSaves({ entries, reportFailure, openUnsavedFile }: SavesWorld) {
  /** Those on a page, and those whose text isn't stored yet. */
  const sheets = new Set<ReflectionSheet>();
  const unsaved = openUnsavedFile?.(() => [...sheets].filter(hasUnsavedInput));
  const inTurn = createQueue();
  let pickingUp: Promise<void> | undefined;
  let hasPickedUp = unsaved === undefined;
  const listeners = new Set<(sheet: ReflectionSheet) => void>();

  const announce = (sheet: ReflectionSheet) => {
    for (const listener of listeners) listener(sheet);
  };

  /** Over one of `own` texts only: when the entry is gone or somebody else's by now, this one stands beside. */
  async function store(
    sheet: ReflectionSheet,
    content: ReflectionContent,
    own: (ReflectionContent | null)[],
  ): Promise<JournalEntry> {
    const text = { title: reflectionTitle(content, sheet.lang), content: reflectionText(content) };
    for (let attempt = 1; sheet.isStored; attempt++) {
      if (attempt > 3) throw new Error("The journal didn't take the reflection");
      const stored = (await entries.reload()).find(({ id }) => id === sheet.id);
      if (stored && isOneOf(own, stored)) {
        const updated = await entries
          .updateEntry(sheet.id, text, stored.updatedAt)
          .catch((error: unknown) => {
            if (error instanceof EntryChangedError) return null;
            throw error;
          });
        if (updated && !updated.deletedAt) return updated;
      } else Object.assign(sheet, { id: sheet.spareId, spareId: crypto.randomUUID(), isStored: false });
    }
    return entries.createEntry({ ...text, ...newEntryFields(content), id: sheet.id });
  }

  async function reward({ __mode }: ReflectionContent, isNew: boolean, text: string): Promise<void> {
    const { xp, achievements } = entries.rewards;
    await xp?.trackEntryXP(text, `${__mode}Reflection`, isNew);
    await achievements?.triggerAchievementCheck();
  }

  async function write(sheet: ReflectionSheet, even: boolean): Promise<boolean> {
    if (sheet.isDropped || (!even && !hasUnsavedInput(sheet))) return true;
    const { content } = sheet;
    const own = [content, sheet.saved, sheet.tried];
    try {
      sheet.tried = content;
      await unsaved?.bringUpToDate(sheet);
      const { id } = await store(sheet, content, own);
      const isNew = !sheet.isStored;
      Object.assign(sheet, { id, isStored: true, saved: content, hasFailed: false });
      reward(content, isNew, reflectionText(content)).catch((error: unknown) =>
        console.error("Achievement check failed:", error),
      );
      return true;
    } catch (error) {
      console.error("Save error:", error);
      sheet.hasFailed = true;
      return false;
    }
  }

  /**
   * A save that failed may come through later, with the device's next write: it must not win. What somebody
   * else has written meanwhile stays.
   */
  async function undo({ id, isStored, saved, tried, lang }: ReflectionSheet): Promise<void> {
    try {
      const entry = (await entries.reload()).find((listed) => listed.id === id);
      if (!entry || !isOneOf([tried], entry)) return;
      if (isStored && saved) {
        const text = { title: reflectionTitle(saved, lang), content: reflectionText(saved) };
        await entries.updateEntry(id, text, entry.updatedAt);
      } else await entries.deleteEntry(id, entry.updatedAt);
    } catch (error) {
      if (error instanceof EntryChangedError) return;
      console.error("A discarded reflection couldn't be taken back:", error);
    }
  }

  /** Takes over what a dead window hadn't saved: for its entry, or beside it if that was changed since. */
  async function takeLeftBehind(text: string): Promise<void> {
    const listed = await entries.reload();
    for (const left of JSON.parse(text) as ReturnType<typeof putDown>[]) {
      const stored = readReflection(listed.find(({ id }) => id === left.id)?.content) ?? null;
      const isSpareUsed = listed.some(({ id }) => id === left.spareId);
      // A window that died while it took over a text has left it in two files.
      const isTakenOver = [...sheets].some(
        ({ id, content }) =>
          (id === left.id || id === left.spareId) && isSameReflection(content, left.content),
      );
      if (isSpareUsed || isTakenOver || isSameReflection(stored, left.content)) continue;
      const isOurs = stored
        ? isSameReflection(stored, left.saved) || isSameReflection(stored, left.tried)
        : !left.isStored;
      const own = { id: left.spareId, spareId: crypto.randomUUID(), isStored: false, saved: null };
      const place = isOurs ? { isStored: stored !== null, saved: stored } : own;
      sheets.add(createSheet({ ...left, ...place, hasFailed: true }));
    }
    if (!(await unsaved?.write())) throw new Error("The device is full");
  }

  function forgetIfDone(sheet: ReflectionSheet): void {
    if (!sheet.isOpen && !hasUnsavedInput(sheet)) sheets.delete(sheet);
  }

  const saves = {
    subscribe(listener: (sheet: ReflectionSheet) => void): () => void {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },

    /** The sheet that still waits to be stored, if there is one like that. */
    findWaiting: (isSought: (sheet: ReflectionSheet) => boolean): ReflectionSheet | undefined =>
      [...sheets].find((sheet) => !sheet.isOpen && !sheet.isDropped && isSought(sheet)),

    /** Puts a sheet onto a page. */
    open(sheet: ReflectionSheet): ReflectionSheet {
      sheet.isOpen = true;
      sheets.add(sheet);
      return sheet;
    },

    change(sheet: ReflectionSheet, changed: Partial<Pick<ReflectionSheet, "content" | "saved">>): void {
      Object.assign(sheet, changed);
      unsaved?.writeSoon();
      announce(sheet);
    },

    /** True when it is stored. Without `even`, what isn't changed isn't touched. */
    async save(sheet: ReflectionSheet, even = false): Promise<boolean> {
      sheet.running++;
      const isSaved = await inTurn(() => write(sheet, even));
      sheet.running--;
      if (isSaved) void saves.resume();
      else reportFailure();
      forgetIfDone(sheet);
      void unsaved?.write();
      announce(sheet);
      return isSaved;
    },

    /** The page turns away or closes: what is written is saved. */
    leave(sheet: ReflectionSheet): void {
      sheet.isOpen = false;
      if (hasUnsavedInput(sheet)) void saves.save(sheet);
      else sheets.delete(sheet);
    },

    /** Throws away what isn't stored. */
    discard(sheet: ReflectionSheet): void {
      sheet.isDropped = true;
      sheets.delete(sheet);
      void unsaved?.write();
      if (sheet.hasFailed) void inTurn(() => undo(sheet));
    },

    /** Deletes the stored entry, with all that was written since. */
    async delete(sheet: ReflectionSheet): Promise<boolean> {
      sheet.isDropped = true;
      try {
        await inTurn(() => entries.deleteEntry(sheet.id));
        sheets.delete(sheet);
        void unsaved?.write();
        return true;
      } catch {
        sheet.isDropped = false;
        reportFailure();
        return false;
      } finally {
        announce(sheet);
      }
    },

    hasPickedUp: () => hasPickedUp,
    /** What a dead window left behind waits from then on like any other sheet. */
    pickUp(): Promise<void> {
      pickingUp ??= Promise.resolve(unsaved?.collect(takeLeftBehind))
        .catch((error: unknown) => console.error("Unsaved reflections couldn't be picked up:", error))
        .finally(() => {
          hasPickedUp = true;
        });
      return pickingUp;
    },

    /** The page is hidden and may not come back. */
    putDown: () => void unsaved?.write(),

    /** After each unlock, and after a save that worked: what couldn't be saved before. */
    async resume(): Promise<void> {
      await saves.pickUp();
      const failed = [...sheets].filter(({ isOpen, hasFailed }) => !isOpen && hasFailed);
      await Promise.all(failed.map((sheet) => saves.save(sheet)));
    },

    /** The whole journal was deleted: nothing of it may come back. */
    forgetAll(): void {
      for (const sheet of sheets) sheet.isDropped = true;
      sheets.clear();
    },
  };
  return saves;
}

export type ReflectionSaves = ReturnType<typeof createReflectionSaves>;
