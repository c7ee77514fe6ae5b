import { Clock3, Wrench } from "lucide-react";
import { pick } from "#/lib/text";
import "./maintenance.css";

export const MAINTENANCE_TEXTS = {
  de: {
    title: "Wartungsarbeiten",
    message: "Der Server wird gerade gewartet.",
    comeback: "Bitte versuche es später erneut.",
  },
  en: {
    title: "Maintenance",
    message: "The server is currently undergoing maintenance.",
    comeback: "Please try again later.",
  },
  es: {
    title: "Mantenimiento",
    message: "El servidor está en mantenimiento.",
    comeback: "Por favor, inténtalo más tarde.",
  },
  fr: {
    title: "Maintenance",
    message: "Le serveur est en cours de maintenance.",
    comeback: "Veuillez réessayer plus tard.",
  },
  it: {
    title: "Manutenzione",
    message: "Il server è in manutenzione.",
    comeback: "Riprova più tardi.",
  },
};

interface MaintenanceNoticeProps {
  lang?: string;
  /** One row in place of a whole view. */
  compact?: boolean;
}

/** Stands where data of the online service would, while it is being worked on. */
export function MaintenanceNotice({ lang = "de", compact = false }: MaintenanceNoticeProps) {
  const known = Object.hasOwn(MAINTENANCE_TEXTS, lang) ? lang : "de";
  const texts = pick(known, MAINTENANCE_TEXTS);
  if (compact) {
    return (
      <div
        role="status"
        className="flex items-center gap-3 rounded-control border border-warning/40 bg-warning/10 px-4 py-3 text-label transition duration-200 starting:-translate-y-2.5 starting:opacity-0"
      >
        <Wrench aria-hidden="true" className="size-5 shrink-0 text-warning" />
        <p>
          <strong className="block font-semibold">{texts.title}</strong>
          {texts.comeback}
        </p>
      </div>
    );
  }
  return (
    <div
      role="status"
      className="flex flex-col items-center px-4 py-10 text-center transition duration-250 starting:scale-95 starting:opacity-0"
    >
      <span className="mb-4 grid size-16 place-items-center rounded-full bg-accent-muted text-accent-text">
        <Wrench aria-hidden="true" className="maintenance-wrench size-7" />
      </span>
      <h3 className="text-title font-semibold">{texts.title}</h3>
      <p className="mt-1 text-text-secondary">{texts.message}</p>
      <p className="mt-4 flex items-center gap-2 text-label text-text-tertiary">
        <Clock3 aria-hidden="true" className="size-4" />
        {texts.comeback}
      </p>
    </div>
  );
}
