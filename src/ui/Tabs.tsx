import type { ReactNode } from "react";
import { classNames } from "./classNames";

interface TabsProps<Id extends string> {
  label: string;
  tabs: readonly { id: Id; name: ReactNode }[];
  selected: Id;
  onSelect: (id: Id) => void;
}

/** A few choices side by side, one of them taken. Arrow keys move through them. */
export function Tabs<Id extends string>({ label, tabs, selected, onSelect }: TabsProps<Id>) {
  const move = (step: number, from: HTMLElement) => {
    const at = tabs.findIndex((tab) => tab.id === selected);
    const next = (at + step + tabs.length) % tabs.length;
    const tab = tabs[next];
    if (!tab) return;
    onSelect(tab.id);
    (from.parentElement?.children[next] as HTMLElement | undefined)?.focus();
  };
  return (
    <div
      role="tablist"
      aria-label={label}
      className="inline-flex rounded-full border border-line bg-field p-1"
    >
      {tabs.map(({ id, name }) => (
        <button
          key={id}
          type="button"
          role="tab"
          aria-selected={id === selected}
          tabIndex={id === selected ? 0 : -1}
          onClick={() => onSelect(id)}
          onKeyDown={(event) => {
            const step = { ArrowRight: 1, ArrowLeft: -1 }[event.key];
            if (step) move(step, event.currentTarget);
          }}
          className={classNames(
            "min-h-9 rounded-full px-4 text-label font-semibold transition duration-150",
            id === selected ? "bg-bg-700 text-text-primary shadow-card" : "text-text-tertiary",
          )}
        >
          {name}
        </button>
      ))}
    </div>
  );
}
