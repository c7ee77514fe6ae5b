import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { classNames } from "#/ui/classNames";

const CREDIT = {
  de: ["Gemacht mit", "für ruhige Abende"],
  en: ["Made with", "for quiet evenings"],
  es: ["Hecho con", "para noches tranquilas"],
  fr: ["Fait avec", "pour les soirées calmes"],
  it: ["Fatto con", "per le serate tranquille"],
};

interface CreditLineProps {
  version: string;
  /** Shows the version also while no pointer rests on the line. */
  isTurned?: boolean;
}

/** What Quillaby is made with, and under the pointer its version. */
export function CreditLine({ version, isTurned = false }: CreditLineProps) {
  const [before, after] = pick(useLanguage().lang, CREDIT);
  return (
    <div className="group grid text-center text-small text-text-tertiary *:transition-opacity *:duration-300 *:[grid-area:1/1]">
      <p className={classNames("group-hover:opacity-0", isTurned && "opacity-0")}>
        {before} <span className="text-danger">♥</span> {after}
      </p>
      <p className={classNames("group-hover:opacity-100", !isTurned && "opacity-0")}>v{version}</p>
    </div>
  );
}
