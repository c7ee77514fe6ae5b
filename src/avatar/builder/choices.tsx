/*
 * Draws the parts of a chooser: a labelled group, and two lists of buttons to put into it, one
 * with words and one with colours. Nothing here stores the choice. The caller passes the chosen
 * value in, each button compares its own value with it, and a click hands the new value back
 * through `onChoose`. Names are translated for display, while values go through untouched.
 */
import { type ReactNode, useId } from "react";
import { useLanguage } from "#/i18n/context";
import { classNames } from "#/ui/classNames";
import type { Option } from "../catalogue";
import { optionName } from "../optionNames";

interface ChoicesProps {
  label: ReactNode;
  /** Faded, and not to be changed. */
  isOff?: boolean;
  /** How the buttons lie. */
  className: string;
  /**
   * Inert along with the heading when `isOff` is set, so the buttons take neither clicks nor
   * keyboard focus.
   */
  children: ReactNode;
}

/** A heading and the buttons below it. */
export function Choices({ label, isOff = false, className, children }: ChoicesProps) {
  // Differs for each group on the page, so that every section is labelled by its own heading.
  const id = useId();
  return (
    <section role="group" aria-labelledby={id} inert={isOff} className={classNames(isOff && "opacity-50")}>
      <h3 id={id} className="mb-2.5 text-label font-semibold text-text-secondary">
        {label}
      </h3>
      <div className={className}>{children}</div>
    </section>
  );
}

interface OptionButtonProps {
  isChosen: boolean;
  onClick: () => void;
  className?: string;
  children: ReactNode;
}

/**
 * `className` and `isChosen` are taken out before the rest is spread; otherwise the caller's class
 * would replace the merged one.
 */
export const OptionButton = ({ isChosen, className, ...props }: OptionButtonProps) => (
  <button
    type="button"
    aria-pressed={isChosen}
    className={classNames(
      "min-h-11 rounded-control border-2 bg-field px-1.5 py-2 text-label font-semibold wrap-anywhere hyphens-auto transition duration-150 hover:scale-105 active:scale-95",
      isChosen ? "border-accent text-text-primary" : "border-transparent text-text-secondary",
      className,
    )}
    {...props}
  />
);

interface OptionsProps {
  options: readonly Option[];
  /**
   * Compared with an option's `value`, not its name. If none matches, no button is pressed.
   */
  chosen: string;
  onChoose: (value: string) => void;
}

/**
 * Returns the bare buttons without a wrapper, so the layout class of the surrounding element
 * applies to them directly. Values serve as keys and must differ within a list.
 */
export function OptionButtons({ options, chosen, onChoose }: OptionsProps) {
  const { lang } = useLanguage();
  return options.map(({ name, value }) => (
    <OptionButton key={value} isChosen={value === chosen} onClick={() => onChoose(value)}>
      {optionName(lang, name)}
    </OptionButton>
  ));
}

/**
 * Needs options whose values are CSS colours, such as "#f4d291", because the value becomes the
 * background. The button has no text, so the translated name goes into its label and tooltip.
 */
export function Swatches({ options, chosen, onChoose }: OptionsProps) {
  const { lang } = useLanguage();
  return options.map(({ name, value }) => (
    <button
      key={value}
      type="button"
      aria-pressed={value === chosen}
      aria-label={optionName(lang, name)}
      title={optionName(lang, name)}
      onClick={() => onChoose(value)}
      className={classNames(
        "grid size-11 place-items-center rounded-full border-3 transition duration-150 hover:scale-110 active:scale-90",
        value === chosen ? "scale-110 border-accent" : "border-transparent",
      )}
    >
      <span className="size-8 rounded-full border border-line" style={{ background: value }} />
    </button>
  ));
}
