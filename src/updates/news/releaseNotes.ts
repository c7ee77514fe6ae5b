import { type LanguageCode, pick } from "#/lib/text";
import { compareVersions } from "./compareVersions";
import { RELEASE_HIGHLIGHTS, type ReleaseHighlight } from "./highlights";
import { BETA_1 } from "./notes/beta1";
import { BETA_2 } from "./notes/beta2";
import { BETA_3 } from "./notes/beta3";
import { BETA_4 } from "./notes/beta4";
import { BETA_5 } from "./notes/beta5";
import { BETA_6 } from "./notes/beta6";
import { BETA_8 } from "./notes/beta8";
import type { SectionKey, VersionItems } from "./notes/item";

export interface ReleaseNoteSection {
  title: string;
  items: readonly string[];
}

type SectionTable = Record<LanguageCode, readonly ReleaseNoteSection[]>;

interface ReleaseRegistryEntry {
  /** YYYY-MM-DD, shown as it stands. */
  date: string;
  sections: SectionTable;
  highlight?: Record<LanguageCode, ReleaseHighlight>;
}

export interface ReleaseNote {
  version: string;
  date: string;
  sections: readonly ReleaseNoteSection[];
  highlight?: ReleaseHighlight;
}

export const RELEASE_NOTE_SECTION_TITLES: Record<SectionKey, Record<LanguageCode, string>> = {
  new: { de: "✨ Neu", en: "✨ New", es: "✨ Nuevo", fr: "✨ Nouveau", it: "✨ Nuovo" },
  changed: {
    de: "🔄 Geändert",
    en: "🔄 Changed",
    es: "🔄 Cambiado",
    fr: "🔄 Modifié",
    it: "🔄 Modificato",
  },
  fixed: { de: "🐛 Behoben", en: "🐛 Fixed", es: "🐛 Corregido", fr: "🐛 Corrigé", it: "🐛 Corretto" },
  fixes: {
    de: "🐛 Fehlerbehebungen",
    en: "🐛 Bug Fixes",
    es: "🐛 Correcciones",
    fr: "🐛 Corrections",
    it: "🐛 Correzioni",
  },
  improved: {
    de: "🎨 Verbessert",
    en: "🎨 Improved",
    es: "🎨 Mejorado",
    fr: "🎨 Amélioré",
    it: "🎨 Migliorato",
  },
};

export const WHATS_NEW_TEXTS = {
  de: { title: "Was ist neu", current: "Aktuell", button: "Los geht's!" },
  en: { title: "What's New", current: "Current", button: "Let's go!" },
  es: { title: "Novedades", current: "Actual", button: "¡Vamos!" },
  fr: { title: "Nouveautés", current: "Actuel", button: "C'est parti!" },
  it: { title: "Novità", current: "Attuale", button: "Andiamo!" },
};

function inEachLanguage(version: VersionItems): SectionTable {
  const sectionsIn = (lang: LanguageCode) =>
    (Object.keys(version) as SectionKey[]).map((key) => ({
      title: RELEASE_NOTE_SECTION_TITLES[key][lang],
      items: (version[key] ?? []).map((item) => item[lang]),
    }));
  return {
    de: sectionsIn("de"),
    en: sectionsIn("en"),
    es: sectionsIn("es"),
    fr: sectionsIn("fr"),
    it: sectionsIn("it"),
  };
}

/** Both newest versions brought the same: the second only went out again. */
const newest = inEachLanguage(BETA_8);

/** Every version with its notes, the newest first; `APP_VERSION` names that one. */
export const RELEASE_NOTES_REGISTRY: Record<string, ReleaseRegistryEntry> = {
  "0.4.8-beta.8": { date: "2026-01-23", sections: newest, highlight: RELEASE_HIGHLIGHTS.lightTheme },
  "0.4.8-beta.7": { date: "2026-01-20", sections: newest },
  "0.4.8-beta.6": {
    date: "2026-01-19",
    sections: inEachLanguage(BETA_6),
    highlight: RELEASE_HIGHLIGHTS.version,
  },
  "0.4.8-beta.5": {
    date: "2026-01-15",
    sections: inEachLanguage(BETA_5),
    highlight: RELEASE_HIGHLIGHTS.moods,
  },
  "0.4.8-beta.4": {
    date: "2026-01-12",
    sections: inEachLanguage(BETA_4),
    highlight: RELEASE_HIGHLIGHTS.ants,
  },
  "0.4.8-beta.3": {
    date: "2026-01-08",
    sections: inEachLanguage(BETA_3),
    highlight: RELEASE_HIGHLIGHTS.navigation,
  },
  "0.4.8-beta.2": { date: "2026-01-02", sections: inEachLanguage(BETA_2) },
  "0.4.8-beta.1": { date: "2025-12-31", sections: inEachLanguage(BETA_1) },
};

export const buildReleaseNotesList = (lang: string): ReleaseNote[] =>
  Object.entries(RELEASE_NOTES_REGISTRY)
    .map(([version, { date, sections, highlight }]) => ({
      version,
      date,
      sections: pick(lang, sections),
      ...(highlight ? { highlight: pick(lang, highlight) } : {}),
    }))
    .toSorted((a, b) => compareVersions(b.version, a.version));
