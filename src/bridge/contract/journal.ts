import type { JournalEntry } from "#/journal/entry";
import type { SettingsRecord } from "#/settings/record";
import type { FileCondition, OkResult, SuccessResult } from "./results";

export interface TagUsage {
  tag: string;
  count: number;
}

/** A whole record, and the `updatedAt` of the one it replaces. Without that, there must be none yet. */
export interface EntryReplacement {
  entry: JournalEntry;
  knownStamp: string | undefined;
}

/** Journal entries. Lists hold the stored records themselves: replace a record, never change it in place. */
export interface EntriesBridge {
  /** Newest `createdAt` first; the trash only when asked for. */
  getAllEntries(includeDeleted?: boolean): Promise<JournalEntry[]>;
  getEntry(id: string): Promise<JournalEntry | null>;
  createEntry(entry: Partial<JournalEntry>): Promise<JournalEntry>;
  /**
   * A field given as `undefined` is removed. Null when there is no such entry.
   *
   * `knownStamp` is the `updatedAt` that the writer has read. When the stored record has another one, the
   * record stays as it is and the call rejects with an `EntryChangedError`. After any failed change, read
   * the entry again. A host's bridge may not compare: there, `entriesList` reads the entry directly before.
   */
  updateEntry(id: string, patch: Partial<JournalEntry>, knownStamp?: string): Promise<JournalEntry | null>;
  /**
   * Stores many records with one write; answers for each whether it was taken. Where another record stands
   * than the writer knows, that one stays as it is. A host may not have this.
   */
  replaceEntries?(replacements: EntryReplacement[]): Promise<boolean[]>;
  /**
   * A change whose write failed rejects, and yet `getEntry` shows it until the page goes. This writes it
   * again, and rejects when that fails, too. A host stores a change or doesn't have it.
   */
  finishWriting?(): Promise<void>;
  /** Moves the entry into the trash. `knownStamp` as for `updateEntry`. */
  deleteEntry(id: string, knownStamp?: string): Promise<boolean>;
  /**
   * Removes all entries, the trash included, and counts them. With a time, those whose `updatedAt` is later
   * stay; a host may not know it and remove them, too.
   */
  wipeAllEntries(until?: string): Promise<number>;
  /** A desktop host doesn't tell. */
  getCondition?(): Promise<FileCondition>;
  searchEntries(text: string): Promise<JournalEntry[]>;
  getAllTags(): Promise<TagUsage[]>;
  deleteTag(tag: string): Promise<{ deleted: number }>;
  renameTag(oldTag: string, newTag: string): Promise<{ updated: number }>;
  deleteAllTags(): Promise<{ deleted: number }>;
  /** The avatar's look as JSON text. */
  getAvatarConfig(): Promise<string | null>;
  setAvatarConfig(config: string): Promise<void>;
  populateTestEntries(): Promise<SuccessResult<{ count: number }>>;
  deleteTestEntries(): Promise<SuccessResult<{ count: number }>>;
}

/** Written only by `updateSettings`. */
export interface SettingsBridge {
  get(): Promise<SettingsRecord>;
  set(record: SettingsRecord): Promise<boolean>;
}

export interface SecureSettingsBridge {
  get(name: string): Promise<unknown>;
  set(name: string, value: unknown): Promise<boolean>;
}

export interface FilesBridge {
  save(
    name: string,
    data: Uint8Array | ArrayBuffer,
    mime: string,
  ): Promise<{ path: string; mime: string; gps: { latitude: number; longitude: number } | null }>;
  /** Keeps the name, so that an entry's stored path fits again. */
  saveExact(name: string, data: Uint8Array | ArrayBuffer, mime: string): Promise<{ path: string }>;
  /** Base64 of the file; rejects when it can't be read. */
  read(path: string): Promise<string>;
  delete(path: string): Promise<boolean>;
  /** Desktop host only. */
  stats?(): Promise<OkResult<{ dbSizeBytes: number; mediaFileCount: number; mediaSizeBytes: number }>>;
  /** Desktop host only. */
  openMediaFolder?(): Promise<OkResult>;
}
