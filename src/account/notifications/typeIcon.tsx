import { Bell, Gift, Info, type LucideIcon, Megaphone, Sparkles, TriangleAlert } from "lucide-react";
import type { ReactNode } from "react";

const ICONS = new Map<string, [LucideIcon, string]>([
  ["riddle_complete", [Gift, "text-emerald-400"]],
  ["achievement", [Sparkles, "text-amber-400"]],
  ["update", [Bell, "text-blue-400"]],
  ["wishlist_reward", [Gift, "text-purple-400"]],
  ["gift", [Gift, "text-purple-400"]],
  ["warning", [TriangleAlert, "text-orange-400"]],
  ["announcement", [Megaphone, "text-emerald-400"]],
]);

/** What a notice is about, at a glance. The light theme draws them all in one grey. */
export function notificationTypeIcon(type: string, isLight: boolean): ReactNode {
  const [Icon, color] = ICONS.get(type) ?? [Info, "text-slate-400"];
  return (
    <Icon
      aria-hidden="true"
      className={`mt-0.5 size-5 shrink-0 ${isLight ? "text-text-secondary" : color}`}
    />
  );
}
