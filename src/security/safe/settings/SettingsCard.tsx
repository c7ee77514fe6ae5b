import type { LucideIcon } from "lucide-react";
import type { ReactNode } from "react";

interface SettingsCardProps {
  icon: LucideIcon;
  title: string;
  line: string;
  /** A switch or a badge beside the heading. */
  control?: ReactNode;
  children?: ReactNode;
}

export function SettingsCard({ icon: Icon, title, line, control, children }: SettingsCardProps) {
  return (
    <section className="rounded-card border border-line p-4">
      <div className="flex items-center gap-3">
        <div className="grid size-10 shrink-0 max-sm:hidden place-items-center rounded-control bg-accent-muted text-accent-text">
          <Icon className="size-5" aria-hidden="true" />
        </div>
        <div className="min-w-0 grow">
          <h3 className="font-semibold wrap-anywhere">{title}</h3>
          <p className="text-label text-text-secondary">{line}</p>
        </div>
        {control}
      </div>
      {children && <div className="mt-4 flex flex-col gap-4">{children}</div>}
    </section>
  );
}
