/*
 * Shows one figure as a card with icon, name, value and an optional line below. The chosen colour
 * becomes the CSS variable --tone on the outer element, and the hover border, the icon and its
 * background read it from there.
 */
import type { LucideIcon } from "lucide-react";
import { useLanguage } from "#/i18n/context";
import { localeOf } from "#/lib/text";
import { classNames } from "#/ui/classNames";

/**
 * Written out as whole class names, since Tailwind finds classes by scanning the source and would
 * miss names put together at run time.
 */
const TONES = {
  indigo: "[--tone:var(--color-indigo-500)]",
  emerald: "[--tone:var(--color-emerald-500)]",
  amber: "[--tone:var(--color-amber-500)]",
  rose: "[--tone:var(--color-rose-500)]",
  blue: "[--tone:var(--color-blue-500)]",
  purple: "[--tone:var(--color-purple-500)]",
};

export interface StatCardProps {
  icon: LucideIcon;
  title: string;
  /**
   * Numbers are formatted for the current language, 1234 as 1,234 in English; strings appear as
   * given.
   */
  value: number | string;
  subtitle?: string;
  color?: keyof typeof TONES;
}

/** One figure with its name. */
export function StatCard({ icon: Icon, title, value, subtitle, color = "indigo" }: StatCardProps) {
  const { lang } = useLanguage();
  return (
    <div
      className={classNames(
        "card flex items-center gap-4 p-4 transition-colors hover:border-(--tone)/40",
        TONES[color],
      )}
    >
      <span
        aria-hidden="true"
        className="grid size-11 shrink-0 place-items-center rounded-control bg-(--tone)/15 text-[color-mix(in_oklab,var(--tone)_70%,var(--text-primary))]"
      >
        <Icon className="size-5" />
      </span>
      <dl className="min-w-0">
        <dt className="text-small font-semibold tracking-wide text-text-secondary uppercase">{title}</dt>
        <dd className="text-title font-bold break-words tabular-nums">
          {typeof value === "number" ? value.toLocaleString(localeOf(lang)) : value}
        </dd>
        {subtitle && <dd className="text-small text-text-secondary">{subtitle}</dd>}
      </dl>
    </div>
  );
}
