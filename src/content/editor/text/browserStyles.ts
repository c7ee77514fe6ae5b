import { caretIn, putCaret } from "./caret";

/** Colours are kept where the text has colours of its own: the browser may have written one in another way. */
const isOwnColour = (name: string, known: Set<string>) =>
  name.endsWith("color") && name !== "caret-color" && known.has(name);

function stylesIn(surface: HTMLElement): Set<string> {
  const found = new Set<string>();
  for (const { style } of surface.querySelectorAll<HTMLElement>("[style]"))
    for (const name of style) found.add(name).add(`${name}:${style.getPropertyValue(name)}`);
  return found;
}

/**
 * Where browsers join lines or take them out of a list, they nail down the size and colours that the words
 * just had ("font-size: 17.0004px"). Answers how to take out what wasn't there before.
 */
export function watchBrowserStyles(surface: HTMLElement): () => void {
  const known = stylesIn(surface);
  return () => {
    for (const element of surface.querySelectorAll<HTMLElement>("[style]")) {
      const { style } = element;
      for (const name of Array.from(style))
        if (!known.has(`${name}:${style.getPropertyValue(name)}`) && !isOwnColour(name, known))
          style.removeProperty(name);
      if (style.length > 0) continue;
      element.removeAttribute("style");
      if (element.matches("span, font") && element.attributes.length === 0) unwrap(surface, element);
    }
  };
}

/** Takes the element away and leaves what it holds; the caret stays. */
export function unwrap(surface: HTMLElement, element: Element): void {
  const caret = caretIn(surface);
  element.replaceWith(...element.childNodes);
  putCaret(surface, caret);
}
