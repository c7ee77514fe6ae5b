/*
 * Draws the start page: name and motto above a card with two groups of buttons, one for the
 * language and one for the theme. The page itself keeps no state. Both choices read the current
 * value from a hook and hand a press to the setter beside it, and the pressed look follows from
 * the value that comes back. Words come from two places, the general translations through `t` and
 * the small table here through `pick`.
 */
import { useLanguage } from "#/i18n/context";
import { SUPPORTED_LANGUAGES } from "#/i18n/translate";
import { pick } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import { CheckIcon } from "#/ui/icons";
import { useTheme } from "../theme/context";
import { THEMES } from "../theme/themes";
import { Glow } from "../Glow";
import { QuillabyMark } from "../QuillabyMark";

/**
 * Holds what `t` isn't asked for here: the motto and the heading of the themes, by language code.
 */
const TEXTS = {
  de: { motto: "Ein sicherer Ort für deine Gedanken", theme: "Farben" },
  en: { motto: "A safe place for your thoughts", theme: "Colours" },
  es: { motto: "Un lugar seguro para tus pensamientos", theme: "Colores" },
  fr: { motto: "Un lieu sûr pour tes pensées", theme: "Couleurs" },
  it: { motto: "Un posto sicuro per i tuoi pensieri", theme: "Colori" },
};

/** The journal's first page: how it looks and which language it speaks. */
export function HomePage() {
  const { lang, t } = useLanguage();
  const texts = pick(lang, TEXTS);
  return (
    <main className="mx-auto flex min-h-full max-w-md flex-col justify-center gap-8 px-5 py-12">
      <Glow />
      <header className="text-center">
        <QuillabyMark className="mx-auto size-28" />
        <h1 className="mt-3">{t("home.appName")}</h1>
        <p className="mt-2 text-text-secondary">{texts.motto}</p>
      </header>
      <div className="card flex flex-col gap-6 p-5">
        <LanguageChoice name={t("general.languageLabel")} />
        <ThemeChoice name={texts.theme} />
      </div>
    </main>
  );
}

function LanguageChoice({ name }: { name: string }) {
  const { lang, setLang, t } = useLanguage();
  // Each supported code needs a text under `general.languageOptions`, as `de` looks up
  // `general.languageOptions.de`. The `lang` attribute tells screen readers which language to
  // pronounce the label in, whatever the page speaks.
  return (
    <fieldset>
      <legend className="eyebrow mb-3">{name}</legend>
      <div className="flex flex-wrap gap-2">
        {SUPPORTED_LANGUAGES.map((code) => (
          <button
            key={code}
            type="button"
            lang={code}
            aria-pressed={code === lang}
            onClick={() => void setLang(code)}
            className={classNames(
              "min-h-11 rounded-full border px-4 text-label font-semibold transition duration-150",
              code === lang
                ? "border-transparent bg-accent text-on-accent"
                : "border-line text-text-secondary hover:text-text-primary",
            )}
          >
            {t(`general.languageOptions.${code}`)}
          </button>
        ))}
      </div>
    </fieldset>
  );
}

function ThemeChoice({ name }: { name: string }) {
  const { lang } = useLanguage();
  const { themeId, setTheme } = useTheme();
  // `aria-pressed` does two jobs: it tells screen readers which theme is on, and the classes with
  // that prefix draw the ring and the bold name from it, so taking it away would lose both. The
  // preview colours are inline because each button shows its own theme's, not those of the theme
  // in use. The tick takes the preview's background colour to stand out on its accent.
  return (
    <fieldset>
      <legend className="eyebrow mb-3">{name}</legend>
      <div className="grid grid-cols-3 gap-3">
        {Object.values(THEMES).map((theme) => (
          <button
            key={theme.id}
            type="button"
            aria-pressed={theme.id === themeId}
            onClick={() => void setTheme(theme.id)}
            className="group flex flex-col items-center gap-2 rounded-control text-label text-text-secondary aria-pressed:font-semibold aria-pressed:text-text-primary"
          >
            <span
              className="grid h-14 w-full place-items-center rounded-control border border-line transition duration-150 group-active:scale-95 group-aria-pressed:border-transparent group-aria-pressed:ring-2 group-aria-pressed:ring-accent-text"
              style={{ background: theme.preview.bg }}
            >
              <span
                className="grid size-6 place-items-center rounded-full"
                style={{ background: theme.preview.accent, color: theme.preview.bg }}
              >
                {theme.id === themeId && <CheckIcon className="size-4" strokeWidth={3} />}
              </span>
            </span>
            {pick(lang, theme.name)}
          </button>
        ))}
      </div>
    </fieldset>
  );
}
