import { watchBrowserStyles } from "./browserStyles";
import { putCaretAt } from "./caret";
import { caretInCode, closedEnd, isArrowLeaving, isLeavingCode, leaveCode } from "./codeField";
import { selectionIn } from "./embeds";
import { watchHighlightEnd } from "./highlightEnd";
import { addLineAfter, hasContent } from "./parting";

/** The caret's quote without a word in it: each Enter begins another, and an Enter there ends the quoting. */
function emptyQuote(surface: HTMLElement): HTMLElement | null {
  const caret = selectionIn(surface);
  if (!caret?.collapsed) return null;
  const { startContainer: node } = caret;
  const quote = (node instanceof Element ? node : node.parentElement)?.closest<HTMLElement>("blockquote");
  return quote && surface.contains(quote) && !hasContent(quote) ? quote : null;
}

/**
 * Mends what browsers get wrong while somebody types, before anybody else hears of it, so that it belongs to
 * the same step. Answers how to stop.
 */
export function watchTyping(surface: HTMLElement, change: (run: () => void) => void): () => void {
  const watch = new AbortController();
  const options = { signal: watch.signal, capture: true };
  let mends: (() => void)[] = [];
  const mend = () => {
    for (const run of mends) run();
    mends = [];
  };
  const goOnBelow = (block: HTMLElement) => change(() => putCaretAt(addLineAfter(block), 0));

  surface.addEventListener(
    "beforeinput",
    (event) => {
      if (event.isComposing) return;
      const isEnter = event.inputType === "insertParagraph";
      const code = isEnter ? caretInCode(surface) : null;
      if (code && isLeavingCode(code)) {
        event.preventDefault();
        return change(() => leaveCode(code));
      }
      const quote = isEnter ? emptyQuote(surface) : null;
      if (quote) {
        event.preventDefault();
        return change(() => {
          putCaretAt(addLineAfter(quote), 0);
          quote.remove();
        });
      }
      mends = [watchHighlightEnd(surface)];
      const joinsLines = event.inputType.startsWith("delete") || !getSelection()?.isCollapsed;
      if (joinsLines) mends.push(watchBrowserStyles(surface));
    },
    options,
  );
  surface.addEventListener("input", (event) => (event as InputEvent).isComposing || mend(), options);
  surface.addEventListener("compositionstart", () => (mends = [watchHighlightEnd(surface)]), options);
  surface.addEventListener("compositionend", mend, options);

  surface.addEventListener(
    "keydown",
    (event) => {
      const { key, shiftKey, ctrlKey, metaKey, altKey } = event;
      if (!/^Arrow(Down|Right)$/.test(key) || shiftKey || ctrlKey || metaKey || altKey) return;
      const code = caretInCode(surface);
      if (!code || closedEnd(surface) !== code.block || !isArrowLeaving(code, key)) return;
      event.preventDefault();
      goOnBelow(code.block);
    },
    options,
  );
  surface.addEventListener(
    "click",
    ({ target, clientY }) => {
      const end = target === surface && surface.isContentEditable && closedEnd(surface);
      if (end && clientY > end.getBoundingClientRect().bottom) goOnBelow(end);
    },
    options,
  );
  return () => watch.abort();
}
