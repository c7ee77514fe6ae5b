import { api } from "#/bridge/api";
import type { SafeNote } from "#/bridge/contract/safe";
import { createStore } from "#/lib/store";
import { noteBiometrics } from "../vault/biometrics";
import { openBlob } from "../vault/openBlob";
import { notePasswordBlob } from "../vault/records";
import { clearNoteFailures, isNoteLocked, recordNoteFailure } from "./noteLockout";

/** "set" chooses a password, "change" asks for the old one first, "verify" opens the note. */
export type NotePasswordMode = "set" | "change" | "verify";

export interface NotePasswordRequest {
  mode: NotePasswordMode;
  noteTitle: string;
  /** Missing while the note is still being written. */
  note?: SafeNote;
  /** Ends the question: with the password, or with nothing when it was called off. */
  answer(password?: string): void;
}

interface SafeKeys {
  /** Every key that may open a note. */
  keys(): string[];
  /** Runs a change in turn with the saves, with the key that holds now. */
  withKey<T>(change: (key: string) => Promise<T>): Promise<T>;
}

/**
 * The passwords that single notes carry on top of the Safe's protection. Each method that asks shows the
 * dialog through `NotePasswordRequests` and answers once it is closed.
 */
export function createNotePasswords({ keys, withKey }: SafeKeys) {
  const state = createStore<{ request: NotePasswordRequest | null }>({ request: null });
  /**
   * What has opened each note since the Safe was unlocked; "" for one that has no complete password. `iv` tells
   * whether another one may have been stored since.
   */
  const unlockedNotePasswords = new Map<string, { password: string; iv: string | undefined }>();
  const remember = ({ id, notePasswordIv }: SafeNote, password: string) =>
    unlockedNotePasswords.set(id, { password, iv: notePasswordIv });

  const ask = (request: Omit<NotePasswordRequest, "answer">) =>
    new Promise<string | undefined>((resolve) => {
      state.get().request?.answer();
      const answer = (password?: string) => {
        if (state.get().request?.answer === answer) state.set({ request: null });
        resolve(password);
      };
      state.set({ request: { ...request, answer } });
    });

  /** Another window may have given the note a password since it was listed, or another one. */
  const asStored = async (note: SafeNote) => (await api().safe.getNote(note.id)) ?? note;

  /** Whether the password is the note's. One that is missing or incomplete fits any. */
  async function fits(note: SafeNote, password: string): Promise<boolean> {
    const blob = notePasswordBlob(note);
    return !blob || (await openBlob("decryptNotePassword", blob, keys()))?.text === password;
  }

  /** Checks a typed password and counts a wrong one; while the note is locked, none is right. */
  async function check(note: SafeNote, password: string, fromBiometrics = false): Promise<boolean> {
    if (!fromBiometrics && isNoteLocked(note.id)) return false;
    if (!(await fits(note, password))) {
      // With a key that no longer holds, even the right one doesn't fit.
      await withKey(async () => recordNoteFailure(note.id));
      return false;
    }
    clearNoteFailures(note.id);
    return true;
  }

  return {
    state,

    /** Whether the note can be shown without a question. */
    isUnlocked({ id, hasNotePassword, notePasswordIv }: SafeNote): boolean {
      const given = unlockedNotePasswords.get(id);
      return !hasNotePassword || (given !== undefined && given.iv === notePasswordIv);
    },

    /** Asks for the note's password unless it was given before. True: it may be opened, edited or deleted. */
    async mayOpen(listed: SafeNote): Promise<boolean> {
      const note = await asStored(listed);
      if (!note.hasNotePassword) return true;
      const given = unlockedNotePasswords.get(note.id);
      if (given && (await fits(note, given.password))) {
        remember(note, given.password);
        return true;
      }
      return (await ask({ mode: "verify", noteTitle: note.title, note })) !== undefined;
    },

    /** Asks for a first or another password and stores it. True: the note has to be unlocked anew. */
    async change(listed: SafeNote): Promise<boolean> {
      const note = await asStored(listed);
      const mode = notePasswordBlob(note) ? "change" : "set";
      return (await ask({ mode, noteTitle: note.title, note })) !== undefined;
    },

    /** Asks for the password of a note that is still being written; it goes into the draft. */
    choose: (noteTitle: string): Promise<string | undefined> => ask({ mode: "set", noteTitle }),

    /** For the dialog: false when the password is wrong. Throws when a new one couldn't be stored. */
    async submitNotePassword(password: string, fromBiometrics = false): Promise<boolean> {
      const { request } = state.get();
      if (!request) return false;
      const { mode, note } = request;
      if (note && mode === "verify") {
        if (!(await check(note, password, fromBiometrics))) return false;
        const isComplete = Boolean(notePasswordBlob(note));
        remember(note, isComplete ? password : "");
        if (isComplete && !fromBiometrics) void noteBiometrics(note.id).keep(password);
      } else if (note) {
        await withKey(async (key) => {
          const blob = await api().safe.encryptNotePassword(password, key);
          await api().safe.updateSafeNote(note.id, {
            hasNotePassword: true,
            notePasswordCiphertext: blob.ciphertext,
            notePasswordIv: blob.iv,
            notePasswordSalt: blob.salt,
            notePasswordTag: blob.tag,
          });
        });
        unlockedNotePasswords.delete(note.id);
        void noteBiometrics(note.id).keep(password);
      }
      request.answer(password);
      return true;
    },

    /** For the dialog: the current password, asked for before a change, counts as any other. */
    async verifyOldNotePassword(password: string): Promise<boolean> {
      const note = state.get().request?.note;
      return Boolean(note) && check(note!, password);
    },

    /** After a save: a new password holds at once, and the old one is forgotten. */
    noteSaved(id: string, notePassword: string | null | undefined): void {
      if (notePassword === undefined) return;
      unlockedNotePasswords.delete(id);
      const kept = noteBiometrics(id);
      void (notePassword ? kept.keep(notePassword) : kept.forget());
    },

    noteDeleted(id: string): void {
      unlockedNotePasswords.delete(id);
      clearNoteFailures(id);
      void noteBiometrics(id).forget();
    },

    /** The Safe is locked: everything opened is forgotten. */
    forget(): void {
      state.get().request?.answer();
      unlockedNotePasswords.clear();
    },
  };
}
