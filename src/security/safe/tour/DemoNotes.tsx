import { CalendarDays, Pencil, Pin, Trash2 } from "lucide-react";
import { useSafeTour } from "./context";
import { DEMO_NAME, useTourTexts } from "./tourTexts";

/** Made-up notes for the tour: a new Safe has none to show. */
export function DemoNotes() {
  const { isActive, currentStep } = useSafeTour();
  const texts = useTourTexts();
  if (!isActive) return null;
  return (
    <div className="grid gap-2 px-4 pb-2">
      <div
        data-safe-tour="note-card"
        className="flex items-center gap-2 rounded-control border border-dashed border-line p-3"
      >
        <DemoTitle title={`💬 WhatsApp Chat - ${DEMO_NAME}`} date="12.12.2025" />
        <span data-safe-tour="note-actions" className="flex text-text-tertiary">
          {[Pin, Pencil, Trash2].map((Icon, i) => (
            <span key={i} className="grid size-8 place-items-center">
              <Icon aria-hidden="true" className="size-4" />
            </span>
          ))}
        </span>
      </div>
      <div className="rounded-control border border-dashed border-line p-3">
        <DemoTitle title={texts.demoPasswords} date="10.12.2025" />
      </div>
      {currentStep?.id === "safe-whatsapp" && (
        <div data-safe-tour="whatsapp-preview" className="card grid gap-1 p-3 text-label">
          <p className="font-semibold">💬 WhatsApp Chat</p>
          <p>
            {DEMO_NAME}: {texts.howAreYou} <small className="text-text-tertiary">14:23</small>
          </p>
          <p>
            {texts.you}: {texts.great} <small className="text-text-tertiary">14:25</small>
          </p>
        </div>
      )}
    </div>
  );
}

function DemoTitle({ title, date }: { title: string; date: string }) {
  return (
    <div className="min-w-0 grow">
      <p className="truncate font-semibold">{title}</p>
      <p className="flex items-center gap-1 text-small text-text-tertiary">
        <CalendarDays aria-hidden="true" className="size-3.5" />
        {date}
      </p>
    </div>
  );
}
