import { entryPlaceDistance, type PlaceFigures } from "#/content/places/entryPlaceDistance";
import { EntryChangedError } from "#/bridge/entryChanged";
import { calendarDaysBetween } from "#/lib/dates";
import { createQueue } from "#/lib/queue";
import type { SettingsRecord } from "#/settings/record";
import type { EntriesList } from "../../entries/entriesList";
import type { JournalEntry } from "../../entry";
import { generateAutoTitle } from "../autoTitle/autoTitle";
import type { EntryForm, PageFields } from "../types";
import { blankFields, entryToStore, fieldsOfEntry, isBlankEntry, isSameEntry } from "./fields";
import { createSheet, hasUnsavedWork, type Sheet } from "./sheet";
import type { createUnsavedFile, PutDownSheet } from "./unsavedFile";

interface SavesWorld {
  entries: EntriesList;
  readSettings: () => Promise<SettingsRecord>;
  /** A save without anybody waiting for it has failed. */
  reportFailure: () => void;
  /** Nothing where the host keeps the data: it has its own ways. */
  openUnsavedFile?: (sheets: () => Iterable<Sheet>) => ReturnType<typeof createUnsavedFile>;
}

type StoredText = ReturnType<typeof entryToStore>;

/**
 * Stores what is written on sheets, one after another. It lives outside the views: a save goes on when its
 * page has closed, and when the journal was locked.
 */
export function createSaves(world: SavesWorld) {
  const { entries } = world;
  /** By entry: the sheet on the page, and those whose text isn't stored yet. */
  const sheets = new Map<string, Sheet>();
  const unsaved = world.openUnsavedFile?.(() => sheets.values());
  const inTurn = createQueue();
  const listeners = new Set<(sheet: Sheet) => void>();

  const pickUpListeners = new Set<() => void>();
  let pickingUp: Promise<void> | undefined;

  const announce = (sheet: Sheet) => {
    for (const listener of listeners) listener(sheet);
  };

  function keep(sheet: Sheet): Sheet {
    sheets.set(sheet.id, sheet);
    return sheet;
  }

  function forget(sheet: Sheet): void {
    if (sheets.get(sheet.id) === sheet) sheets.delete(sheet.id);
  }

  /** The sheet's entry is gone: what is written on it becomes an entry of its own. */
  function becomeNewEntry(sheet: Sheet): void {
    forget(sheet);
    Object.assign(sheet, {
      id: sheet.spareId,
      spareId: crypto.randomUUID(),
      isStored: false,
      saved: blankFields(0),
    });
    keep(sheet);
    announce(sheet);
  }

  /** For an entry without a title: its stored one, else the automatic one of the settings, else date and type. */
  async function titleFor({ saved, isStored, fields, form }: Sheet): Promise<string> {
    if (isStored && saved.title.trim()) return saved.title;
    const {
      autoTitleMode,
      autoTitleCustom = "",
      language = "de",
    } = await world.readSettings().catch((): SettingsRecord => ({}));
    const generate = (mode: string | undefined) =>
      generateAutoTitle(
        mode,
        fields.content,
        form === "quillaby" ? "quillaby" : "journal",
        autoTitleCustom,
        language,
      );
    return generate(autoTitleMode) || generate("date_type");
  }

  async function readHome({ fields }: Sheet): Promise<SettingsRecord["homeLocation"]> {
    if (!fields.place) return undefined;
    // Without settings a new place is stored without its distance.
    return (await world.readSettings().catch((): SettingsRecord => ({}))).homeLocation;
  }

  /** Another window has written the entry since it was read here: then this text must not replace that one. */
  function isChangedElsewhere(sheet: Sheet, listed: JournalEntry[]): boolean {
    const entry = sheet.isStored && listed.find(({ id }) => id === sheet.id);
    if (!entry || entry.updatedAt === sheet.savedStamp || sheet.tried.includes(entry.content)) return false;
    return !isSameEntry(fieldsOfEntry(entry, sheet.saved.gratitudeItems.length), sheet.saved, ["coverImage"]);
  }

  /** Country and distance of the place; both go with it. */
  function measurePlace(
    id: string,
    { place }: PageFields,
    home: SettingsRecord["homeLocation"],
    listed: JournalEntry[],
  ): PlaceFigures {
    const stored = listed.find((entry) => entry.id === id) ?? { id };
    return {
      country: undefined,
      distanceFromHome: undefined,
      ...entryPlaceDistance(place, home, listed, stored),
    };
  }

  /** `listed` was looked through for the changes of others: what came later than that is never replaced. */
  async function store(sheet: Sheet, text: StoredText, listed: JournalEntry[]): Promise<JournalEntry> {
    for (let attempt = 1; attempt <= 3; attempt++) {
      const entry = await (
        sheet.isStored
          ? entries.updateEntry(sheet.id, text, listed.find(({ id }) => id === sheet.id)?.updatedAt)
          : entries.createEntry({ ...text, id: sheet.id })
      ).catch((error: unknown) => {
        if (error instanceof EntryChangedError) return null;
        throw error;
      });
      if (entry && !entry.deletedAt) return entry;
      listed = await entries.reload();
      const isGone = !listed.some(({ id }) => id === sheet.id);
      if (isGone || isChangedElsewhere(sheet, listed)) becomeNewEntry(sheet);
    }
    throw new Error("The journal didn't take the entry");
  }

  function rewardNewEntry(fields: PageFields, form: EntryForm): void {
    const { xp } = entries.rewards;
    if (!xp || calendarDaysBetween(fields.entryDate, new Date()) > 1) return;
    void (form === "quillaby"
      ? xp.trackQuillabyFieldsXP(fields.gratitudeItems.filter((item) => item.trim()))
      : xp.trackEntryXP(fields.content));
  }

  function checkAchievements(): void {
    entries.rewards.achievements
      ?.triggerAchievementCheck()
      .catch((error: unknown) => console.error("Achievement check failed:", error));
  }

  /** What is on the sheet when its turn has come. Typing may go on meanwhile. */
  async function write(sheet: Sheet, even: boolean): Promise<boolean> {
    // Once its page has turned, the entry may be open on a newer sheet.
    const isAsked = even && sheet.isOpen;
    if (sheet.isDropped || (!isAsked && !hasUnsavedWork(sheet))) return true;
    sheet.isSaving = true;
    announce(sheet);
    try {
      const spareTitle = sheet.fields.title.trim() ? "" : await titleFor(sheet);
      const home = await readHome(sheet);
      const listed = await entries.reload();
      if (isChangedElsewhere(sheet, listed)) becomeNewEntry(sheet);
      const { fields } = sheet;
      const text = {
        ...entryToStore({ ...fields, title: fields.title.trim() ? fields.title : spareTitle }, sheet.form),
        ...measurePlace(sheet.id, fields, home, listed),
      };
      if (!sheet.tried.includes(text.content)) sheet.tried = [...sheet.tried, text.content].slice(-3);
      await unsaved?.bringUpToDate(sheet);

      const wasNew = !sheet.isStored;
      const entry = await store(sheet, text, listed);
      const written: PageFields = { ...fields, title: text.title };
      if (sheet.fields === fields) sheet.fields = written;
      Object.assign(sheet, {
        saved: written,
        savedStamp: entry.updatedAt,
        tried: [],
        isStored: true,
        hasFailed: false,
        savedAt: new Date(),
      });
      if (wasNew) rewardNewEntry(written, sheet.form);
      checkAchievements();
      return true;
    } catch (error) {
      console.error("Save error:", error);
      sheet.hasFailed = true;
      return false;
    } finally {
      sheet.isSaving = false;
    }
  }

  async function run(sheet: Sheet, even = false): Promise<boolean> {
    while (sheet.making.size > 0) await Promise.allSettled(sheet.making);
    const isSaved = await inTurn(() => write(sheet, even));
    if (isSaved && !sheet.isOpen && !hasUnsavedWork(sheet)) forget(sheet);
    announce(sheet);
    void unsaved?.write();
    return isSaved;
  }

  /** Tries those again whose page has closed. */
  async function retry(except?: Sheet): Promise<void> {
    const failed = [...sheets.values()].filter(
      (sheet) => !sheet.isOpen && sheet.hasFailed && sheet !== except,
    );
    const outcomes = await Promise.all(failed.map((sheet) => run(sheet)));
    if (outcomes.includes(false)) world.reportFailure();
  }

  const saves = {
    /** Hears of every change of a sheet, and when all that was left behind has been picked up. */
    subscribe(listener: (sheet: Sheet) => void, onPickedUp: () => void): () => void {
      listeners.add(listener);
      pickUpListeners.add(onPickedUp);
      return () => {
        listeners.delete(listener);
        pickUpListeners.delete(onPickedUp);
      };
    },

    /** The sheet of an entry that still waits to be stored. */
    findWaiting(id: string): Sheet | undefined {
      return sheets.get(id);
    },

    /** Puts a sheet onto a page. */
    open(sheet: Sheet): Sheet {
      sheet.isOpen = true;
      return keep(sheet);
    },

    change(sheet: Sheet, patch: Partial<PageFields>): void {
      // Once its page has closed and all is stored, the entry may have changed elsewhere.
      if (sheet.isDropped || sheets.get(sheet.id) !== sheet) return;
      const wasBlank = !sheet.isStored && !sheet.hasChosenDate && isBlankEntry(sheet.fields);
      sheet.fields = { ...sheet.fields, ...patch };
      if (wasBlank && !isBlankEntry(sheet.fields)) sheet.fields.entryDate = new Date();
      unsaved?.writeSoon();
      announce(sheet);
      if (!sheet.isOpen) void saves.save(sheet);
    },

    /** Changes what the sheet was filled with: the user hasn't written it. */
    refill(sheet: Sheet, filled: Partial<Sheet>): void {
      Object.assign(sheet, filled);
      announce(sheet);
    },

    /** A picture or recording is on its way: saves of its entry wait for it. */
    async make<T>(sheet: Sheet, making: Promise<T>): Promise<T> {
      sheet.making.add(making);
      announce(sheet);
      try {
        return await making;
      } finally {
        sheet.making.delete(making);
        announce(sheet);
      }
    },

    /** True when the entry is stored. Without `even`, an unchanged one isn't touched. */
    async save(sheet: Sheet, { even = false, isWaitedFor = false } = {}): Promise<boolean> {
      const saving = run(sheet, even);
      const retrying = retry(sheet);
      const isSaved = await saving;
      if (!isSaved && !isWaitedFor) world.reportFailure();
      void retrying;
      return isSaved;
    },

    /** The page turns away or closes: what was changed is saved, whatever form it is in. */
    leave(sheet: Sheet): void {
      sheet.isOpen = false;
      if (hasUnsavedWork(sheet)) void saves.save(sheet);
      else forget(sheet);
      void unsaved?.write();
    },

    /** Throws away what isn't stored. */
    discard(sheet: Sheet): void {
      sheet.isDropped = true;
      forget(sheet);
      void unsaved?.write();
      if (sheet.hasFailed) void undo(sheet);
    },

    becomeNewEntry,

    /** Takes over what dead windows left behind. Until that is done, an entry may lack its last text. */
    pickUp(): Promise<void> {
      pickingUp ??= Promise.resolve(unsaved?.collect(takeLeftBehind))
        .catch((error: unknown) => console.error("Unsaved texts couldn't be picked up:", error))
        .finally(() => {
          pickingUp = undefined;
          for (const listener of pickUpListeners) listener();
        });
      return pickingUp;
    },
    isPickingUp: () => pickingUp !== undefined,

    /** After each unlock: tries again what failed, and looks for what was left behind. */
    async resume(): Promise<void> {
      await Promise.all([retry(), saves.pickUp()]);
    },

    /** The whole journal was deleted: nothing of it may come back. */
    forgetAll(): void {
      for (const sheet of sheets.values()) sheet.isDropped = true;
      sheets.clear();
    },

    /** The page is hidden and may not come back. */
    putDown: () => void unsaved?.write(),
  };

  /**
   * A save that failed may come through later, with the device's next write: it must not win. What somebody
   * else has written meanwhile stays.
   */
  async function undo({ id, saved, form, isStored, tried }: Sheet): Promise<void> {
    try {
      const entry = (await entries.reload()).find((listed) => listed.id === id);
      if (!entry || !tried.includes(entry.content)) return;
      if (isStored) await inTurn(() => entries.updateEntry(id, entryToStore(saved, form), entry.updatedAt));
      else await entries.deleteEntry(id, entry.updatedAt);
    } catch (error) {
      if (error instanceof EntryChangedError) return;
      console.error("Discarded text couldn't be taken back:", error);
    }
  }

  /** A window that died while it took over a text has left it in two files. */
  const isTakenOver = ({ id, spareId, fields }: PutDownSheet): boolean =>
    [id, spareId].some((own) => {
      const other = sheets.get(own)?.fields;
      return other && isSameEntry({ ...fields, title: fields.title || other.title }, other, ["coverImage"]);
    });

  /** What is to become of a text that a dead window left behind; nothing when it was stored after all. */
  function restore(left: PutDownSheet, listed: JournalEntry[]): Sheet | undefined {
    const isTaken = (id: string) => listed.some((entry) => entry.id === id) || sheets.has(id);
    const entry = listed.find(({ id }) => id === left.id);
    if (isTaken(left.spareId) || isTakenOver(left)) return undefined;
    if (entry) {
      const saved = fieldsOfEntry(entry, left.fields.gratitudeItems.length);
      const fields = { ...left.fields, title: left.fields.title || saved.title };
      if (isSameEntry(fields, saved, ["coverImage"])) return undefined;
      const isOurs = entry.updatedAt === left.savedStamp || left.tried.includes(entry.content);
      if (isOurs && !sheets.has(left.id)) {
        return createSheet({ ...left, isStored: true, isOpen: false, saved, savedStamp: entry.updatedAt });
      }
    }
    if (isBlankEntry(left.fields)) return undefined;
    // Its entry is gone, or somebody else has changed it: then the text stands beside it.
    const id = left.isStored || isTaken(left.id) ? left.spareId : left.id;
    const spareId = crypto.randomUUID();
    return createSheet({ ...left, id, spareId, isStored: false, isOpen: false, saved: blankFields(0) });
  }

  async function takeLeftBehind(leftBehind: PutDownSheet[]): Promise<void> {
    const listed = await entries.reload();
    const restored = leftBehind.flatMap((left) => {
      const sheet = restore(left, listed);
      return sheet ? [keep(sheet)] : [];
    });
    if (restored.length > 0 && !(await unsaved?.write())) throw new Error("The device is full");
    // A page may have opened them meanwhile: then it goes on with them.
    for (const sheet of restored) void saves.save(sheet);
  }

  entries.guardDeletion(async (id, deleteIt) => {
    const sheet = sheets.get(id);
    if (!sheet) return inTurn(deleteIt);
    sheet.isDropped = true;
    announce(sheet);
    await unsaved?.write();
    try {
      await inTurn(deleteIt);
      forget(sheet);
    } catch (error) {
      sheet.isDropped = false;
      if (!sheet.isOpen) void saves.save(sheet);
      throw error;
    } finally {
      announce(sheet);
    }
  });

  return saves;
}

export type Saves = ReturnType<typeof createSaves>;
