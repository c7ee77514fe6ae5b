import type { ReactNode } from "react";
import { classNames } from "./classNames";

interface TabsProps<Id extends string> {
  label: string;
  tabs: readonly { id: Id; name: ReactNode }[];
  selected: Id;
  onSelect: (id: Id) => void;
  /** A pill for a choice within a page; a line for the parts of a dialog, equally wide. */
  look?: keyof typeof LOOKS;
}

const LOOKS = {
  pill: {
    list: "inline-flex max-w-full overflow-x-auto rounded-full [scrollbar-width:none] border border-line bg-field p-1",
    tab: "relative min-h-9 rounded-full px-[min(1rem,4vw)] text-[min(var(--text-label),4.8vw)] font-semibold transition duration-150 after:absolute after:inset-x-0 after:-inset-y-1",
    selected: "bg-bg-700 text-text-primary shadow-card",
    other: "text-text-tertiary",
  },
  line: {
    list: "relative grid auto-cols-fr grid-flow-col border-b border-line",
    tab: "min-h-14 text-[min(var(--text-small),5vw)] font-semibold md:text-label wrap-anywhere hyphens-auto",
    selected: "text-accent-text",
    other: "text-text-secondary hover:text-text-primary",
  },
};

/** A few choices side by side, one of them taken. Arrow keys move through them. */
export function Tabs<Id extends string>({ label, tabs, selected, onSelect, look = "pill" }: TabsProps<Id>) {
  const classes = LOOKS[look];
  const at = tabs.findIndex((tab) => tab.id === selected);
  const move = (step: number, from: HTMLElement) => {
    const next = (at + step + tabs.length) % tabs.length;
    const tab = tabs[next];
    if (!tab) return;
    onSelect(tab.id);
    (from.parentElement?.children[next] as HTMLElement | undefined)?.focus();
  };
  return (
    <div role="tablist" aria-label={label} className={classes.list}>
      {tabs.map(({ id, name }, i) => (
        <button
          key={id}
          type="button"
          role="tab"
          aria-selected={id === selected}
          tabIndex={i === Math.max(at, 0) ? 0 : -1}
          onClick={() => onSelect(id)}
          onKeyDown={(event) => {
            const step = { ArrowRight: 1, ArrowLeft: -1 }[event.key];
            if (step) move(step, event.currentTarget);
          }}
          className={classNames(classes.tab, id === selected ? classes.selected : classes.other)}
        >
          {name}
        </button>
      ))}
      {look === "line" && at >= 0 && (
        <span
          aria-hidden="true"
          className="absolute -bottom-px left-0 h-0.5 rounded-full bg-accent-text transition-transform duration-250 ease-calm"
          style={{ width: `${100 / tabs.length}%`, transform: `translateX(${at * 100}%)` }}
        />
      )}
    </div>
  );
}
