import { classNames } from "#/ui/classNames";
import type { SettingsCategory } from "./categories";
import { useSettingsPage } from "./context";

/** A tile for each category; it opens the category in a window. */
export function TileGrid({ categories }: { categories: readonly SettingsCategory[] }) {
  return (
    <ul className="grid gap-4 sm:grid-cols-2 xl:grid-cols-3">
      {categories.map((category) => (
        <li key={category.id} className="flex">
          <Tile {...category} />
        </li>
      ))}
    </ul>
  );
}

function Tile({ id, Icon, ink, title, desc, isComingSoon, tourTarget }: SettingsCategory) {
  const { lang, texts, pageTexts, openCategory } = useSettingsPage();
  return (
    <button
      type="button"
      disabled={isComingSoon}
      data-tour={tourTarget}
      onClick={() => openCategory(id)}
      className={classNames(
        "card group relative flex w-full flex-col items-start p-5 text-left transition duration-200",
        isComingSoon ? "text-text-tertiary" : "hover:scale-105 active:scale-[0.98]",
      )}
    >
      <span
        aria-hidden="true"
        className={classNames(
          "grid size-12 place-items-center rounded-control bg-field transition duration-200",
          isComingSoon ? "opacity-60" : `${ink} group-hover:scale-110`,
        )}
      >
        <Icon className="size-8" />
      </span>
      <span className="mt-3 font-semibold hyphens-auto wrap-anywhere">{title(texts, pageTexts)}</span>
      <span className="mt-1 line-clamp-2 wrap-anywhere text-label text-text-secondary">
        {desc(texts, pageTexts, lang)}
      </span>
      {isComingSoon && (
        <span className="absolute top-4 right-4 rounded-full bg-accent-muted px-2 py-0.5 text-small font-semibold text-text-secondary">
          {pageTexts.soon}
        </span>
      )}
    </button>
  );
}
