import { Check, Footprints, Plus, Timer } from "lucide-react";
import { useEffect, useState } from "react";
import { fetchKestruneToday, type KestruneDay } from "#/account/kestrune";
import { useLanguage } from "#/i18n/context";
import { localDayKey } from "#/lib/dates";
import { pick } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import { useJournalPage } from "../context";

const ADD = { de: "Hinzufügen", en: "Add", es: "Añadir", fr: "Ajouter", it: "Aggiungi" };
const REMOVE = { de: "Entfernen", en: "Remove", es: "Quitar", fr: "Retirer", it: "Rimuovi" };

const isToday = (date: Date) => localDayKey(date) === localDayKey(new Date());

/** The day's hours without food and its steps, from the linked fasting app: kept with the entry, or offered to it. */
export function KestruneDayBadge() {
  const { lang } = useLanguage();
  const { kestruneSnapshot, freeTextLocked, entryDate, change } = useJournalPage();
  const [today, setToday] = useState<KestruneDay | null>(null);
  useEffect(() => {
    void fetchKestruneToday().then(setToday);
  }, []);

  const offered = !freeTextLocked && isToday(entryDate) ? today : null;
  const figures = kestruneSnapshot ?? offered;
  if (!figures) return null;

  const isAttached = kestruneSnapshot !== null;
  const { fastedHours, steps } = figures;
  const Icon = isAttached ? Check : Plus;
  return (
    <div
      className={classNames(
        "inline-flex h-11 items-center gap-3 self-start rounded-full border px-4 text-label font-semibold text-warning tabular-nums",
        isAttached ? "border-amber-500/50 bg-amber-500/20" : "border-amber-500/20 bg-amber-500/5",
      )}
    >
      <Timer aria-hidden="true" className="size-4" />
      {fastedHours.toLocaleString(undefined, { maximumFractionDigits: 1 })} h
      <span aria-hidden="true" className="h-4 w-px bg-current opacity-25" />
      <Footprints aria-hidden="true" className="size-4" />
      {steps.toLocaleString()}
      {!freeTextLocked && (
        <button
          type="button"
          aria-label={pick(lang, isAttached ? REMOVE : ADD)}
          onClick={() => change({ kestruneSnapshot: isAttached ? null : { fastedHours, steps } })}
          className="-mr-4 grid size-11 place-items-center"
        >
          <span
            className={classNames(
              "grid size-7 place-items-center rounded-full",
              isAttached ? "bg-amber-500 text-slate-900" : "bg-amber-500/15",
            )}
          >
            <Icon key={String(isAttached)} aria-hidden="true" className="save-label size-4" strokeWidth={3} />
          </span>
        </button>
      )}
    </div>
  );
}
