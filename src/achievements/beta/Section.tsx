import { ChevronDown } from "lucide-react";
import { type ReactNode, useId } from "react";

interface SectionProps {
  icon: ReactNode;
  title: string;
  isOpen: boolean;
  onToggle: () => void;
  children: ReactNode;
}

/** A bar that unfolds what belongs to it. */
export function Section({ icon, title, isOpen, onToggle, children }: SectionProps) {
  const id = useId();
  return (
    <section className="mt-4">
      <button
        type="button"
        aria-expanded={isOpen}
        aria-controls={id}
        onClick={onToggle}
        className="flex min-h-11 w-full items-center gap-2.5 rounded-control border border-line bg-field px-3.5 py-2 text-left font-semibold"
      >
        {icon}
        <span className="min-w-0 grow">{title}</span>
        <ChevronDown className="beta-chevron" aria-hidden="true" />
      </button>
      <div id={id} className="beta-fold" inert={!isOpen}>
        <div>
          <div className="pt-3">{children}</div>
        </div>
      </div>
    </section>
  );
}
