import type { LanguageCode } from "#/lib/text";

export interface ThemeColors {
  bgPrimary: string;
  bgSecondary: string;
  bgTertiary: string;
  bgElevated: string;
  textPrimary: string;
  textSecondary: string;
  textTertiary: string;
  textInverse: string;
  borderPrimary: string;
  borderSecondary: string;
  accent: string;
  accentHover: string;
  accentMuted: string;
  success: string;
  warning: string;
  danger: string;
  info: string;
  scrollbarThumb: string;
  scrollbarThumbHover: string;
  sliderThumb: string;
  sliderThumbHover: string;
  overlay: string;
  shadow: string;
}

export type ThemeId = "classic" | "sunset" | "light" | "midnight" | "forest" | "rose";

type ThemeTexts = Record<LanguageCode, string>;

export interface ThemeDefinition {
  id: ThemeId;
  name: ThemeTexts;
  description: ThemeTexts;
  colors: ThemeColors;
  /** The logo that stands out on this theme. */
  logoVariant: "light" | "dark";
  preview: { bg: string; accent: string; text: string };
}

function defineTheme(
  id: ThemeId,
  name: ThemeTexts,
  description: ThemeTexts,
  logoVariant: "light" | "dark",
  colors: ThemeColors,
): ThemeDefinition {
  const preview = { bg: colors.bgPrimary, accent: colors.accent, text: colors.textPrimary };
  return { id, name, description, colors, logoVariant, preview };
}

/** In the order in which lists show them. */
export const THEMES: Record<ThemeId, ThemeDefinition> = {
  classic: defineTheme(
    "classic",
    { de: "Klassisch", en: "Classic", es: "Clásico", fr: "Classique", it: "Classico" },
    {
      de: "Das originale Theme mit Discord-Blau",
      en: "The original theme with Discord blue",
      es: "El tema original con azul Discord",
      fr: "Le thème original au bleu Discord",
      it: "Il tema originale con il blu Discord",
    },
    "light",
    {
      bgPrimary: "#0f172a",
      bgSecondary: "#1e293b",
      bgTertiary: "#334155",
      bgElevated: "#1e293b",
      textPrimary: "#f8fafc",
      textSecondary: "#cbd5e1",
      textTertiary: "#94a3b8",
      textInverse: "#0f172a",
      borderPrimary: "#334155",
      borderSecondary: "#1e293b",
      accent: "#5865F2",
      accentHover: "#818cf8",
      accentMuted: "rgba(88, 101, 242, 0.1)",
      success: "#22c55e",
      warning: "#eab308",
      danger: "#ef4444",
      info: "#3b82f6",
      scrollbarThumb: "#475569",
      scrollbarThumbHover: "#64748b",
      sliderThumb: "#5865F2",
      sliderThumbHover: "#818cf8",
      overlay: "rgba(0, 0, 0, 0.5)",
      shadow: "rgba(0, 0, 0, 0.3)",
    },
  ),
  sunset: defineTheme(
    "sunset",
    { de: "Sonnenuntergang", en: "Sunset", es: "Atardecer", fr: "Coucher de soleil", it: "Tramonto" },
    {
      de: "Warme Orange-Akzente",
      en: "Warm orange accents",
      es: "Acentos naranjas cálidos",
      fr: "Des accents orange chaleureux",
      it: "Caldi accenti arancioni",
    },
    "light",
    {
      bgPrimary: "#0f172a",
      bgSecondary: "#1e293b",
      bgTertiary: "#334155",
      bgElevated: "#1e293b",
      textPrimary: "#f8fafc",
      textSecondary: "#cbd5e1",
      textTertiary: "#94a3b8",
      textInverse: "#0f172a",
      borderPrimary: "#334155",
      borderSecondary: "#1e293b",
      accent: "#f97316",
      accentHover: "#fb923c",
      accentMuted: "rgba(249, 115, 22, 0.1)",
      success: "#22c55e",
      warning: "#eab308",
      danger: "#ef4444",
      info: "#3b82f6",
      scrollbarThumb: "#475569",
      scrollbarThumbHover: "#64748b",
      sliderThumb: "#f97316",
      sliderThumbHover: "#fb923c",
      overlay: "rgba(0, 0, 0, 0.5)",
      shadow: "rgba(0, 0, 0, 0.3)",
    },
  ),
  light: defineTheme(
    "light",
    { de: "Hell", en: "Light", es: "Claro", fr: "Clair", it: "Chiaro" },
    {
      de: "Ein helles, augenfreundliches Theme",
      en: "A bright, eye-friendly theme",
      es: "Un tema claro y agradable",
      fr: "Un thème clair, doux pour les yeux",
      it: "Un tema chiaro e riposante per gli occhi",
    },
    "dark",
    {
      bgPrimary: "#f8fafc",
      bgSecondary: "#f1f5f9",
      bgTertiary: "#e2e8f0",
      bgElevated: "#ffffff",
      textPrimary: "#0f172a",
      textSecondary: "#475569",
      textTertiary: "#64748b",
      textInverse: "#f8fafc",
      borderPrimary: "#cbd5e1",
      borderSecondary: "#e2e8f0",
      accent: "#1e293b",
      accentHover: "#334155",
      accentMuted: "rgba(30, 41, 59, 0.1)",
      success: "#16a34a",
      warning: "#ca8a04",
      danger: "#dc2626",
      info: "#2563eb",
      scrollbarThumb: "#94a3b8",
      scrollbarThumbHover: "#64748b",
      sliderThumb: "#1e293b",
      sliderThumbHover: "#0f172a",
      overlay: "rgba(0, 0, 0, 0.3)",
      shadow: "rgba(0, 0, 0, 0.08)",
    },
  ),
  midnight: defineTheme(
    "midnight",
    { de: "Mitternacht", en: "Midnight", es: "Medianoche", fr: "Minuit", it: "Mezzanotte" },
    {
      de: "Tiefes Blau für die Nacht",
      en: "Deep blue for the night",
      es: "Azul profundo para la noche",
      fr: "Un bleu profond pour la nuit",
      it: "Un blu profondo per la notte",
    },
    "light",
    {
      bgPrimary: "#0c1222",
      bgSecondary: "#131c31",
      bgTertiary: "#1a2744",
      bgElevated: "#131c31",
      textPrimary: "#e2e8f0",
      textSecondary: "#cbd5e1",
      textTertiary: "#94a3b8",
      textInverse: "#0c1222",
      borderPrimary: "#1e3a5f",
      borderSecondary: "#162d50",
      accent: "#06b6d4",
      accentHover: "#22d3ee",
      accentMuted: "rgba(6, 182, 212, 0.1)",
      success: "#22c55e",
      warning: "#eab308",
      danger: "#ef4444",
      info: "#3b82f6",
      scrollbarThumb: "#1e3a5f",
      scrollbarThumbHover: "#2d4a6f",
      sliderThumb: "#06b6d4",
      sliderThumbHover: "#22d3ee",
      overlay: "rgba(0, 0, 0, 0.6)",
      shadow: "rgba(0, 0, 0, 0.4)",
    },
  ),
  forest: defineTheme(
    "forest",
    { de: "Wald", en: "Forest", es: "Bosque", fr: "Forêt", it: "Foresta" },
    {
      de: "Naturverbundenes Grün",
      en: "Nature-inspired green",
      es: "Verde inspirado en la naturaleza",
      fr: "Un vert inspiré de la nature",
      it: "Un verde ispirato alla natura",
    },
    "light",
    {
      bgPrimary: "#0a1410",
      bgSecondary: "#0f1f18",
      bgTertiary: "#162d22",
      bgElevated: "#0f1f18",
      textPrimary: "#ecfdf5",
      textSecondary: "#a7f3d0",
      textTertiary: "#6ee7b7",
      textInverse: "#0a1410",
      borderPrimary: "#166534",
      borderSecondary: "#14532d",
      accent: "#10b981",
      accentHover: "#34d399",
      accentMuted: "rgba(16, 185, 129, 0.1)",
      success: "#22c55e",
      warning: "#eab308",
      danger: "#ef4444",
      info: "#3b82f6",
      scrollbarThumb: "#166534",
      scrollbarThumbHover: "#22863a",
      sliderThumb: "#10b981",
      sliderThumbHover: "#34d399",
      overlay: "rgba(0, 0, 0, 0.6)",
      shadow: "rgba(0, 0, 0, 0.4)",
    },
  ),
  rose: defineTheme(
    "rose",
    { de: "Rose", en: "Rose", es: "Rosa", fr: "Rose", it: "Rosa" },
    {
      de: "Warme, rosige Töne",
      en: "Warm, rosy tones",
      es: "Tonos cálidos y rosados",
      fr: "Des tons rosés et chaleureux",
      it: "Toni rosati e caldi",
    },
    "light",
    {
      bgPrimary: "#1a0a10",
      bgSecondary: "#2d1219",
      bgTertiary: "#4c1d2b",
      bgElevated: "#2d1219",
      textPrimary: "#fdf2f8",
      textSecondary: "#f9a8d4",
      textTertiary: "#f472b6",
      textInverse: "#1a0a10",
      borderPrimary: "#831843",
      borderSecondary: "#500724",
      accent: "#ec4899",
      accentHover: "#f472b6",
      accentMuted: "rgba(236, 72, 153, 0.1)",
      success: "#22c55e",
      warning: "#eab308",
      danger: "#ef4444",
      info: "#3b82f6",
      scrollbarThumb: "#831843",
      scrollbarThumbHover: "#9d1d52",
      sliderThumb: "#ec4899",
      sliderThumbHover: "#f472b6",
      overlay: "rgba(0, 0, 0, 0.6)",
      shadow: "rgba(0, 0, 0, 0.4)",
    },
  ),
};

export const DEFAULT_THEME_ID: ThemeId = "classic";

export const isThemeId = (id: unknown): id is ThemeId => typeof id === "string" && Object.hasOwn(THEMES, id);

export const getThemeById = (id: string): ThemeDefinition => THEMES[isThemeId(id) ? id : DEFAULT_THEME_ID];

/** The style sheet's variables, by the colour they take. */
export const THEME_VARIABLES: Record<keyof ThemeColors, string[]> = {
  bgPrimary: ["--bg-primary", "--color-bg-900", "--color-bg-950"],
  bgSecondary: ["--bg-secondary", "--color-bg-800"],
  bgTertiary: ["--bg-tertiary", "--color-bg-200", "--color-bg-600", "--color-bg-700"],
  bgElevated: ["--bg-elevated", "--color-bg-50", "--color-bg-100"],
  textPrimary: ["--text-primary", "--color-text-primary"],
  textSecondary: ["--text-secondary", "--color-text-secondary"],
  textTertiary: ["--text-tertiary", "--color-text-tertiary"],
  textInverse: ["--text-inverse", "--color-text-inverse"],
  borderPrimary: ["--border-primary"],
  borderSecondary: ["--border-secondary"],
  accent: ["--accent", "--color-primary-500", "--color-primary-600"],
  accentHover: ["--accent-hover", "--color-primary-400"],
  accentMuted: ["--accent-muted"],
  success: ["--success"],
  warning: ["--warning"],
  danger: ["--danger"],
  info: ["--info"],
  scrollbarThumb: ["--scrollbar-thumb"],
  scrollbarThumbHover: ["--scrollbar-thumb-hover"],
  sliderThumb: ["--slider-thumb"],
  sliderThumbHover: ["--slider-thumb-hover"],
  overlay: ["--overlay"],
  shadow: ["--shadow"],
};
