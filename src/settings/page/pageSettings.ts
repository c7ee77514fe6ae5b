import { api } from "#/bridge/api";
import { sendWindowEvent } from "#/lib/events";
import { createStore } from "#/lib/store";
import { DEFAULT_QUOTES } from "#/journal/quotes/defaultQuotes";
import { SETTINGS_DEFAULTS, type SettingName, settingOf } from "../defaults";
import type { SettingsRecord } from "../record";
import { updateSettings } from "../updateSettings";

/** What people type stays in its field when it can't be stored; every other control goes back. */
const TYPED_FIELDS = ["autoTitleCustom", "quillabyOptional1Text", "quillabyOptional2Text"] as const;

/** The stored record as the page's controls show it. Without a language of its own it takes the one on the screen. */
export function applySettingsDefaults(
  stored: SettingsRecord | null | undefined,
  shownLanguage: string,
): SettingsRecord {
  const names = Object.keys(SETTINGS_DEFAULTS) as SettingName[];
  const values = Object.fromEntries(names.map((name) => [name, settingOf(stored, name)]));
  const { quotes, ...rest } = stored ?? {};
  return {
    ...rest,
    ...values,
    ...(Array.isArray(quotes) && { quotes: quotes.filter((quote) => typeof quote === "string") }),
    language: stored?.language ? settingOf(stored, "language") : shownLanguage,
  };
}

export const quotesToText = (quotes: readonly string[] | undefined): string =>
  (quotes?.length ? quotes : DEFAULT_QUOTES).join("\n");

export const textToQuotes = (text: string): string[] =>
  text
    .split(/\r?\n/)
    .map((line) => line.trim())
    .filter(Boolean);

interface Surroundings {
  shownLanguage: () => string;
  /** Shows a language that is stored. */
  showLanguage: (language: string) => Promise<void>;
  onNotSaved: () => void;
}

interface PageState {
  /** What is stored, as far as the page knows. */
  stored: SettingsRecord;
  /** Changes on their way, oldest first. The page shows them already. */
  waiting: readonly SettingsRecord[];
  /** The quotes as they are being edited; null while they are as stored. */
  quotesDraft: string | null;
}

/** The settings as the open page shows and changes them. */
export function createPageSettings({ shownLanguage, showLanguage, onNotSaved }: Surroundings) {
  const state = createStore<PageState>({ stored: {}, waiting: [], quotesDraft: null });
  const underWay = new Set<Promise<unknown>>();
  let isLeft = false;

  const store = async (patch: SettingsRecord): Promise<boolean> => {
    state.set({ waiting: [...state.get().waiting, patch] });
    const finish = (kept: SettingsRecord) => {
      const { stored, waiting } = state.get();
      state.set({ stored: { ...stored, ...kept }, waiting: waiting.filter((change) => change !== patch) });
    };
    try {
      const record = await updateSettings(patch);
      finish(patch);
      if (patch.language) await showLanguage(patch.language);
      sendWindowEvent("settings:updated", record);
      return true;
    } catch (error) {
      console.error("Failed to save settings", error);
      finish(
        Object.fromEntries(TYPED_FIELDS.flatMap((name) => (name in patch ? [[name, patch[name]]] : []))),
      );
      onNotSaved();
      return false;
    }
  };

  /** The page's only way to change a setting. Answers whether it was stored. */
  const saveSettingsPatch = (patch: SettingsRecord): Promise<boolean> => {
    const saving = store(patch);
    underWay.add(saving);
    void saving.finally(() => underWay.delete(saving));
    return saving;
  };

  const saveQuotes = async (): Promise<boolean> => {
    const { quotesDraft } = state.get();
    if (quotesDraft === null) return true;
    const isStored = await saveSettingsPatch({ quotes: textToQuotes(quotesDraft) });
    if (isStored && state.get().quotesDraft === quotesDraft) state.set({ quotesDraft: null });
    return isStored;
  };

  return {
    state,
    saveSettingsPatch,
    saveQuotes,

    load: async (): Promise<void> => {
      isLeft = false;
      try {
        const stored = await api().settings.get();
        if (isLeft) return;
        const record = applySettingsDefaults(stored, shownLanguage());
        // Changes that were stored meanwhile are newer than what was read.
        state.set({ stored: { ...record, ...state.get().stored } });
        const isChosen = state.get().waiting.some(({ language }) => language);
        const language = state.get().stored.language!;
        if (!isChosen && (language !== stored?.language || language !== shownLanguage())) {
          await showLanguage(language);
        }
      } catch (error) {
        console.error("Failed to load settings", error);
      }
    },

    editQuotes: (quotesDraft: string) => state.set({ quotesDraft }),

    /** Stores what is still being edited, and answers once every change has ended. */
    finishSaving: async (): Promise<void> => {
      void saveQuotes();
      while (underWay.size > 0) await Promise.all(underWay);
    },

    leave: () => {
      isLeft = true;
    },

    /** Other data take the place of the journal's: what is being edited here isn't written over them. */
    forgetEdits: () => state.set({ quotesDraft: null }),
  };
}

export type PageSettings = ReturnType<typeof createPageSettings>;

/** The record that the controls show: what is stored under what is on its way. */
export const shownSettings = ({ stored, waiting }: PageState): SettingsRecord =>
  Object.assign({}, stored, ...waiting) as SettingsRecord;
