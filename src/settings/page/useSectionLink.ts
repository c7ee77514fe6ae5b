import { useEffect } from "react";
import { useLocation, useNavigate } from "react-router";
import { useLatest } from "#/lib/useLatest";
import type { CategoryId } from "./context";

const START_MS = 100;
const SCROLL_MS = 500;
const FORGET_MS = 600;
const RING_MS = 3000;

/** A line around the part, clear of its texts. */
const RING = ["scroll-mt-16", "rounded-card", "outline-3", "outline-offset-8", "outline-accent"];

/** Where "?section=…" leads: the category whose window opens, and the part of the list that is shown. */
const TARGETS: Partial<Record<string, { category: CategoryId; block: ScrollLogicalPosition }>> = {
  tags: { category: "tags", block: "start" },
  journalmode: { category: "typography", block: "center" },
};

function showInList(section: string, block: ScrollLogicalPosition): void {
  const target = document.querySelector(`main [data-section="${section}"]`);
  if (!target) return;
  const isCalm = matchMedia("(prefers-reduced-motion: reduce)").matches;
  target.classList.add(...RING);
  target.scrollIntoView({ behavior: isCalm ? "auto" : "smooth", block });
  setTimeout(() => target.classList.remove(...RING), RING_MS);
}

/** Follows links to one part of the settings. Afterwards the address says only where the page is. */
export function useSectionLink(isCompact: boolean, openCategory: (id: CategoryId) => void): void {
  const section = new URLSearchParams(useLocation().search).get("section") ?? "";
  const latest = useLatest({ navigate: useNavigate(), openCategory });
  useEffect(() => {
    const target = Object.hasOwn(TARGETS, section) ? TARGETS[section] : undefined;
    if (!target) return;
    const timers = [
      setTimeout(
        () => {
          if (isCompact) latest.current.openCategory(target.category);
          else showInList(section, target.block);
        },
        isCompact ? START_MS : START_MS + SCROLL_MS,
      ),
      setTimeout(() => void latest.current.navigate("/settings", { replace: true }), START_MS + FORGET_MS),
    ];
    return () => timers.forEach(clearTimeout);
  }, [section, isCompact, latest]);
}
