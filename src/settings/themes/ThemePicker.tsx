import { useTheme } from "#/frame/theme/context";
import { THEMES, type ThemeDefinition } from "#/frame/theme/themes";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { betaTracking } from "#/lib/usageFlags";
import { classNames } from "#/ui/classNames";
import { ThemeSelectedIcon } from "../icons";

/** Every colour theme as a small picture of itself. */
export function ThemePicker({ className }: { className?: string }) {
  const { themeId, setTheme, isLoading } = useTheme();
  const choose = async (id: string) => {
    await setTheme(id);
    betaTracking.changedTheme();
  };
  return (
    <div className={classNames("grid grid-cols-2 gap-3 sm:grid-cols-3", className)}>
      {isLoading
        ? Array.from({ length: 5 }, (_, i) => (
            <div key={i} data-placeholder className="h-24 animate-pulse rounded-control bg-field" />
          ))
        : Object.values(THEMES).map((theme) => (
            <ThemeTile
              key={theme.id}
              theme={theme}
              isCurrent={theme.id === themeId}
              onChoose={() => void choose(theme.id)}
            />
          ))}
    </div>
  );
}

interface ThemeTileProps {
  theme: ThemeDefinition;
  isCurrent: boolean;
  onChoose: () => void;
}

function ThemeTile({ theme: { name, preview, colors }, isCurrent, onChoose }: ThemeTileProps) {
  const { lang } = useLanguage();
  return (
    <button
      type="button"
      aria-pressed={isCurrent}
      onClick={onChoose}
      className={classNames(
        "relative rounded-control text-left transition duration-150 active:scale-[0.98]",
        isCurrent ? "ring-2 ring-accent ring-offset-2 ring-offset-bg-900" : "ring-line hover:ring-1",
      )}
    >
      <span
        aria-hidden="true"
        className="flex h-20 flex-col rounded-t-control border border-b-0 border-line p-3"
        style={{ background: preview.bg }}
      >
        <span className="h-2 w-2/3 rounded-full" style={{ background: preview.accent }} />
        <span className="mt-auto h-1.5 w-3/4 rounded-full opacity-90" style={{ background: preview.text }} />
        <span className="mt-1.5 h-1.5 w-1/2 rounded-full opacity-50" style={{ background: preview.text }} />
      </span>
      <span
        className={classNames(
          "block rounded-b-control border border-t-0 border-line py-2 pl-3 text-[min(var(--text-label),4.1vw)] leading-normal font-semibold wrap-anywhere hyphens-auto",
          isCurrent ? "pr-9" : "pr-2",
        )}
        style={{ background: colors.bgSecondary, color: colors.textPrimary }}
      >
        {pick(lang, name)}
      </span>
      {isCurrent && (
        <span
          aria-hidden="true"
          className="absolute right-2 bottom-2 grid size-6 place-items-center rounded-full"
          style={{ background: colors.accent, color: colors.textInverse }}
        >
          <ThemeSelectedIcon className="size-4" />
        </span>
      )}
    </button>
  );
}
