import { Lightbulb, Star } from "lucide-react";

export function BetaLegendBadge() {
  return (
    <p className="beta-badge flex items-center gap-2 rounded-full px-4 py-1.5 text-label font-bold">
      <Star aria-hidden="true" className="size-4" />
      Beta Legend
      <Lightbulb aria-hidden="true" className="size-4" />
    </p>
  );
}
