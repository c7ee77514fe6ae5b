import { CalendarDays, ChartColumn } from "lucide-react";
import { GratitudeIcon } from "#/settings/icons";
import type { EntryContent } from "../entryContent";

const ICONS = { monthly: ChartColumn, weekly: CalendarDays, quillaby: GratitudeIcon };

/** The sign of a structured entry, in its colour; a free text has none. */
export function FormIcon({ form, className = "" }: { form: EntryContent["form"]; className?: string }) {
  if (form === "free") return null;
  const Icon = ICONS[form];
  return <Icon aria-hidden="true" data-tone={form} className={`tone-icon shrink-0 ${className}`} />;
}
