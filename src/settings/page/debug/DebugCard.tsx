import type { ReactNode } from "react";

export function DebugCard({ title, note, children }: { title: string; note?: string; children: ReactNode }) {
  return (
    <section aria-label={title} className="flex flex-col gap-3 rounded-control border border-line p-4">
      <h3 className="text-label font-semibold">{title}</h3>
      {note && <p className="text-small text-text-secondary">{note}</p>}
      {children}
    </section>
  );
}
