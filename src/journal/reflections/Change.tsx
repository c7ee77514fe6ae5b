import { useLanguage } from "#/i18n/context";
import { localeOf } from "#/lib/text";
import { classNames } from "#/ui/classNames";

/** How a score moved: green up, red down, nothing when it stayed. */
export function Change({ by, isSpaced = false }: { by: number; isSpaced?: boolean }) {
  const { lang } = useLanguage();
  if (by === 0) return null;
  return (
    <span
      className={classNames(
        "font-semibold tabular-nums",
        by > 0
          ? "text-green-400 in-data-[theme=light]:text-green-700"
          : "text-red-400 in-data-[theme=light]:text-red-700",
      )}
    >
      {by > 0 ? "↑" : "↓"}
      {isSpaced && " "}
      {Math.abs(by).toLocaleString(localeOf(lang))}
    </span>
  );
}
