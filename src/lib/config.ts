import { buildSetting } from "./env";

/** The fixed values of this build, by group. Secrets and addresses come from the build's settings. */

export const FEATURES = {
  AUTO_UPDATER_ENABLED: true,
  FEEDBACK_ENABLED: true,
  DEV_VERSION_ENABLED: true,
  LOCATION_FEATURE_ENABLED: true,
  SIMULATE_UPDATE: false,
} as const;

export const BOREDOM_MODAL = {
  ENABLED: true,
  INACTIVITY_TIMEOUT_MINUTES: 5,
  get INACTIVITY_TIMEOUT_MS() {
    return this.INACTIVITY_TIMEOUT_MINUTES * 60 * 1000;
  },
};

export const BETA_TESTER_PROGRAM = {
  ENABLED: true,
  REQUIRES_PRERELEASE_UPDATES: true,
  REQUIRES_BETA_CODE: false,
} as const;

export const AUTO_UPDATER = {
  MODE: "always" as "always" | "release" | "dev" | "never",
  PROVIDER: "github",
  GITHUB: {
    owner: buildSetting("RELEASES_OWNER"),
    repo: buildSetting("RELEASES_REPO"),
    /** Always empty: a token inside the pages would be everybody's. */
    privateToken: "",
    channel: "latest",
    allowPrerelease: false,
  },
  BEHAVIOR: {
    checkOnStartup: true,
    checkIntervalMinutes: 60,
    checkIntervalMinutesPrerelease: 10,
    autoDownload: false,
    autoInstallOnQuit: false,
    useDifferentialDownload: true,
  },
  UI: {
    showCheckingNotification: false,
    showUpdateAvailable: true,
    showDownloadProgress: true,
    showRestartPrompt: true,
    showNoUpdatesMessage: true,
  },
  SIMULATION: {
    delayBeforeAvailable: 2000,
    fakeVersion: "0.1.9",
    downloadDuration: 4000,
    autoStartDownload: false,
  },
};

export const DEV_VERSION = {
  EXPIRY_DATE: "2025-12-31",
  DAYS_LIMIT: 305,
  /** The UTC day on which the page was loaded. */
  BUILD_DATE: new Date().toISOString().slice(0, 10),
};

export const VERSION_REGISTRY_TEST = {
  USE_TEST_REGISTRY: false,
  TEST_REGISTRY_FILE: "test-versions.json",
  SIMULATE_VERSION: null,
  FORCE_VERSION_CHECK: false,
  SCENARIOS: { NORMAL: "0.4.5", EXPIRING_SOON: "0.4.3", IMMEDIATE_BLOCK: "0.4.2", NON_CRITICAL: "0.4.1" },
};

export const FEEDBACK = {
  DISCORD_WEBHOOK_URL: buildSetting("FEEDBACK_WEBHOOK"),
  TYPES: {
    bug: { emoji: "🐛", de: "Fehler", en: "Bug", es: "Error", fr: "Bug", it: "Errore" },
    feature: {
      emoji: "✨",
      de: "Wunsch",
      en: "Feature Request",
      es: "Solicitud",
      fr: "Souhait",
      it: "Desiderio",
    },
    feedback: { emoji: "💬", de: "Feedback", en: "Feedback", es: "Comentario", fr: "Avis", it: "Feedback" },
  },
};

/** Milliseconds, unless the name says otherwise. */
export const TIMINGS = {
  TOUR_DELAY: 1000,
  REFLECTION_PROMPT_DELAY: 120_000,
  WEEKLY_REFLECTION_DELAY: 300_000,
  MONTHLY_REFLECTION_DELAY: 420_000,
  SPLASH_DURATION: 2500,
  EASTER_EGG_CHANCE: 0.001,
  ANIMATION: { fade: 300, slide: 400, bounce: 500 },
  AUTO_LOGOUT_DEFAULT_MINUTES: 15,
  SAFE_AUTO_CLOSE_DEFAULT_MINUTES: 5,
  AUTOSAVE_DEFAULT_MINUTES: 5,
  ACHIEVEMENT_TOAST_AUTO_CLOSE_SECONDS: 7,
} as const;

const mapboxUrl = buildSetting("MAPBOX_URL");

export const MAPS = {
  PROVIDER: "osm" as "osm" | "mapbox",
  MAPBOX: {
    ACCESS_TOKEN: buildSetting("MAPBOX_TOKEN"),
    RASTER_TILE_URL: `${mapboxUrl}/styles/v1/mapbox/dark-v11/tiles/{z}/{x}/{y}?access_token={accessToken}`,
    STYLES: {
      DARK: "mapbox://styles/mapbox/dark-v11",
      LIGHT: "mapbox://styles/mapbox/light-v11",
      STREETS: "mapbox://styles/mapbox/streets-v12",
      SATELLITE: "mapbox://styles/mapbox/satellite-streets-v12",
    },
    DEFAULT_STYLE: "dark-v11",
  },
  OSM: {
    TILE_URL: buildSetting("MAP_TILES_DARK"),
    ATTRIBUTION:
      '© <a href="https://www.openstreetmap.org/copyright" target="_blank" rel="noreferrer">OpenStreetMap</a>',
    ALTERNATIVES: {
      CARTO_LIGHT: buildSetting("MAP_TILES_LIGHT"),
      CARTO_DARK: buildSetting("MAP_TILES_DARK"),
      OSM_DEFAULT: buildSetting("MAP_TILES_PLAIN"),
    },
  },
  GEOCODING: {
    PROVIDER: "nominatim",
    NOMINATIM_URL: buildSetting("PLACE_SEARCH_URL"),
    MAPBOX_GEOCODING_URL: `${mapboxUrl}/geocoding/v5/mapbox.places`,
  },
  DISPLAY: {
    DEFAULT_ZOOM: 13,
    MAX_ZOOM: 18,
    MIN_ZOOM: 2,
    WORLD_MAP_ZOOM: 6,
    ENTRY_MAP_HEIGHT: 150,
    WORLD_MAP_HEIGHT: 500,
    MINI_MAP_HEIGHT: 128,
  },
};

export interface RankDefinition {
  id: "newbie" | "advanced" | "professional" | "expert" | "platinum" | "legend";
  de: string;
  en: string;
  es: string;
  fr: string;
  it: string;
  minLevel: number;
  maxLevel: number;
  color: string;
  icon: string;
}

const NEWBIE: RankDefinition = {
  id: "newbie",
  de: "Anfänger",
  en: "Newbie",
  es: "Principiante",
  fr: "Débutant",
  it: "Principiante",
  minLevel: 0,
  maxLevel: 10,
  color: "#CD7F32",
  icon: "shield",
};

const RANKS: RankDefinition[] = [
  NEWBIE,
  {
    id: "advanced",
    de: "Fortgeschritten",
    en: "Advanced",
    es: "Avanzado",
    fr: "Avancé",
    it: "Avanzato",
    minLevel: 11,
    maxLevel: 20,
    color: "#C0C0C0",
    icon: "shield-star",
  },
  {
    id: "professional",
    de: "Profi",
    en: "Professional",
    es: "Profesional",
    fr: "Professionnel",
    it: "Professionista",
    minLevel: 21,
    maxLevel: 30,
    color: "#FFD700",
    icon: "sword",
  },
  {
    id: "expert",
    de: "Experte",
    en: "Expert",
    es: "Experto",
    fr: "Expert",
    it: "Esperto",
    minLevel: 31,
    maxLevel: 40,
    color: "#9333EA",
    icon: "crown-diamond",
  },
  {
    id: "platinum",
    de: "Platinschreiber",
    en: "Platinum Writer",
    es: "Escritor Platino",
    fr: "Écrivain Platine",
    it: "Scrittore Platino",
    minLevel: 41,
    maxLevel: 50,
    color: "#E5E4E2",
    icon: "feather",
  },
  {
    id: "legend",
    de: "Legende",
    en: "Legend",
    es: "Leyenda",
    fr: "Légende",
    it: "Leggenda",
    minLevel: 51,
    maxLevel: Infinity,
    color: "#FF6B35",
    icon: "flame-crown",
  },
];

export const LEVEL_SYSTEM = {
  ENABLED: true,
  XP_REWARDS: {
    PER_WORD: 1,
    PER_ENTRY: { normal: 50, quillaby: 75, weeklyReflection: 150, monthlyReflection: 300 },
    MAX_XP_PER_ENTRY: { words: 500, total: 800 },
    TRAVEL_ACHIEVEMENTS: {
      travel_50km: 100,
      travel_100km: 150,
      travel_500km: 250,
      travel_1000km: 350,
      travel_50000km: 750,
      travel_100000km: 1500,
      travel_500000km: 3000,
    },
  },
  RANKS,
  XP_CURVE: { baseXP: 100, exponent: 1.5, multiplier: 50 },
  ANIMATION: { duration: 3000, splashDuration: 2000, symbolRotation: 720 },
};

export const LIMITS = {
  MAX_QUILLABY_FIELDS: 9,
  MIN_QUILLABY_FIELDS: 3,
  DEFAULT_QUILLABY_FIELDS: 3,
  MIN_PASSWORD_LENGTH: 4,
  MAX_AVATAR_SIZE_KB: 2048,
  AVATAR_SIZE_PX: 256,
  MAX_FEEDBACK_LENGTH: 2000,
  MAX_ENTRY_TITLE_LENGTH: 200,
  MAX_ATTACHMENT_SIZE_MB: 10,
} as const;

/** Nothing goes by these: what holds for an absent setting stands in settings/defaults.ts. */
export const DEFAULTS = {
  LANGUAGE: "de",
  FONT_SIZE: 12,
  THEME: "classic",
  JOURNAL_MODE: "normal",
  APP_MODE: "quillaby",
  SPLASH_SCREEN_ENABLED: true,
  AUTOSAVE_ENABLED: true,
  CUSTOM_QUOTES_ENABLED: false,
  ALWAYS_SHOW_TOOLBAR: false,
  PSST_ON_BLUR: false,
  SNAKE_ON_BLUR: false,
} as const;

export const SECURITY = {
  SCRYPT: { N: 2 ** 17, r: 8, p: 1, keyLen: 32 },
  AES: { algorithm: "aes-256-cbc", ivLength: 16, saltLength: 32 },
  SAFE: { algorithm: "aes-256-gcm", ivLength: 12, tagLength: 16 },
  TOTP: { algorithm: "sha1", digits: 6, period: 30, issuer: "Quillaby" },
  BACKUP_CODES_COUNT: 10,
} as const;

export const ACHIEVEMENTS = {
  STREAKS: { week: 7, twoWeeks: 14, month: 30, quarter: 90, year: 365 },
  ENTRY_COUNTS: { first: 1, ten: 10, fifty: 50, hundred: 100, fiveHundred: 500, thousand: 1000 },
  SNAKE_SCORES: { beginner: 50, intermediate: 200, expert: 500, god: 1000 },
  REFLECTIONS: { first: 1, five: 5, ten: 10, twenty: 20 },
} as const;

export const STATISTICS = {
  MIN_ENTRIES_FOR_STATS: 5,
  MOOD_TREND_DAYS: 30,
  CHART_COLORS: {
    primary: "#5865F2",
    success: "#10b981",
    warning: "#f59e0b",
    danger: "#ef4444",
    info: "#3b82f6",
  },
} as const;

const GROUPS = {
  FEATURES,
  BOREDOM_MODAL,
  BETA_TESTER_PROGRAM,
  AUTO_UPDATER,
  DEV_VERSION,
  FEEDBACK,
  TIMINGS,
  MAPS,
  LEVEL_SYSTEM,
  LIMITS,
  DEFAULTS,
  SECURITY,
  ACHIEVEMENTS,
  STATISTICS,
};

export function isFeatureEnabled(name: string): boolean {
  return Object.hasOwn(FEATURES, name) && FEATURES[name as keyof typeof FEATURES];
}

export function getActiveFeatures(): string[] {
  return Object.keys(FEATURES).filter(isFeatureEnabled);
}

/** Every group, without the secrets: this is what may be shown or written down. */
export function getAllConfig() {
  return {
    ...GROUPS,
    FEEDBACK: { ...FEEDBACK, DISCORD_WEBHOOK_URL: "" },
    MAPS: { ...MAPS, MAPBOX: { ...MAPS.MAPBOX, ACCESS_TOKEN: "" } },
  };
}

export function exportConfig(): string {
  return JSON.stringify(getAllConfig(), null, 2);
}

/** Points needed to rise from the level before to this one. */
export function calculateXPForLevel(level: number): number {
  if (level <= 1) return 0;
  const { baseXP, exponent, multiplier } = LEVEL_SYSTEM.XP_CURVE;
  return Math.floor(baseXP * level ** exponent + level * multiplier);
}

export function getRankForLevel(level: number): RankDefinition {
  return RANKS.find((rank) => rank.minLevel <= level && level <= rank.maxLevel) ?? NEWBIE;
}

export const configModule = {
  ...GROUPS,
  isFeatureEnabled,
  getActiveFeatures,
  getAllConfig,
  exportConfig,
  calculateXPForLevel,
  getRankForLevel,
};
