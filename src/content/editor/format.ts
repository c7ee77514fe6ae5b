import { quietly } from "./embeds";

export type Block = "p" | "h1" | "h2" | "h3" | "pre" | "blockquote";

/** The browser's own editing commands: what they write is what entries are made of. */
const command = (name: string, value?: string) => document.execCommand(name, false, value);

export const formatBlock = (block: Block) => command("formatBlock", `<${block}>`);
export const insertList = (isNumbered: boolean) =>
  command(isNumbered ? "insertOrderedList" : "insertUnorderedList");
export const insertRule = () => command("insertHorizontalRule");
export const toggleBold = () => command("bold");
export const toggleItalic = () => command("italic");

function selectedRange(surface: HTMLElement): Range | null {
  const selection = getSelection();
  if (!selection?.rangeCount || selection.isCollapsed) return null;
  const range = selection.getRangeAt(0);
  return surface.contains(range.commonAncestorContainer) ? range : null;
}

const escape = (text: string) =>
  text.replace(/[&<>]/g, (letter) => ({ "&": "&amp;", "<": "&lt;", ">": "&gt;" })[letter] ?? letter);

/** The words of the selection, each line on its own. */
const selectedText = () => escape(String(getSelection()).replaceAll("\r", ""));

export function highlight(surface: HTMLElement): void {
  if (!selectedRange(surface)) return;
  const text = selectedText().replace(/\n+/g, "<br>");
  command("insertHTML", `<mark class="editor-mark">${text}</mark>`);
}

export function insertCodeBlock(surface: HTMLElement): void {
  if (!selectedRange(surface)) return;
  // A block that can't be edited isn't melted into the line around it; a moment later it can be.
  quietly(surface, () =>
    command("insertHTML", `<pre contenteditable="false"><code>${selectedText()}</code></pre>`),
  );
  surface.querySelector('pre[contenteditable="false"]')?.removeAttribute("contenteditable");
}

/** Bold, italic, highlights and the like go; paragraphs and headings stay. */
export function removeFormat(surface: HTMLElement): void {
  command("removeFormat");
  const range = selectedRange(surface);
  for (const mark of surface.querySelectorAll("mark"))
    if (range?.intersectsNode(mark)) mark.replaceWith(...mark.childNodes);
}
