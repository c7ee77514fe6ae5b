/** While this class is on the document element, the style sheet masks what is written. */
const CLASS = "psst-mode";

export const isMasked = (): boolean => document.documentElement.classList.contains(CLASS);

export const mask = (on: boolean): boolean => document.documentElement.classList.toggle(CLASS, on);
