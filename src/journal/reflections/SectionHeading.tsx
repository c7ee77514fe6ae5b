import type { LucideIcon } from "lucide-react";
import type { ReactNode } from "react";
import { isPhone } from "#/lib/isPhone";
import { classNames } from "#/ui/classNames";
import { type Tone, TONES } from "./tones";

interface SectionHeadingProps {
  icon: LucideIcon;
  tone: Tone;
  id?: string;
  children: ReactNode;
}

/** Names one part of the week: a small label on the phone, a heading on the desktop. */
export function SectionHeading({ icon: Icon, tone, id, children }: SectionHeadingProps) {
  return (
    <h2 className="flex items-center gap-3">
      <span className={classNames("grid size-8 shrink-0 place-items-center rounded-small", TONES[tone].chip)}>
        <Icon aria-hidden="true" className="size-4" />
      </span>
      <span id={id} className={isPhone() ? "eyebrow tracking-wider text-text-secondary" : undefined}>
        {children}
      </span>
    </h2>
  );
}
