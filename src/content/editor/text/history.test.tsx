import fc from "../../../../tests/random";
import { useState } from "react";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { sendMediaInsert } from "../embeds/mediaInsert";
import { RichTextEditor } from "../RichTextEditor";

const PIXEL = "data:image/gif;base64,R0lGODlhAQABAIAAAP///wAAACH5BAEAAAAALAAAAAABAAEAAAICRAEAOw==";
const photo = `<div class="editor-image-wrapper" contenteditable="false"><img src="${PIXEL}" class="editor-image" data-resizable="true" style="width: 300px; max-width: 100%; height: auto;"></div>`;
const clip = (name: string) =>
  `<div class="editor-audio-wrapper" contenteditable="false" data-audio-src="${name}" data-audio-name="${name}"><div></div><div>${name}</div><div class="audio-play-btn"></div></div>`;
const TEXTS = [
  "",
  "First line<div>Second <b>bold</b> line</div><div><br></div>",
  `<h2>Title</h2><p>A <mark class="editor-mark">bright</mark> day</p>${photo}<p><br></p><p>Evening</p>`,
  `<p>Before</p>${clip("one")}<p><br></p><ul><li>Milk</li><li>Bread <i>soft</i></li></ul>${clip("two")}<p>End</p>`,
  "<pre><code>let a = 1\nlet b</code></pre><blockquote>Said</blockquote><table><tbody><tr><td>1</td><td>2</td></tr></tbody></table><p>x</p>",
];
const PASTED = [
  "<b>words</b> and more",
  "<p>One line</p>",
  "<p>First</p><p>Last</p>",
  "<h2>Pasted title</h2><p>and text</p>",
  "<table><tbody><tr><td>a</td><td>b</td></tr></tbody></table>",
  "<ul><li>point</li></ul>",
  `<p style="color: red">Red <span style="font-size: 9px">small</span></p>${photo}`,
];
const TOOLS =
  "Schriftarten... Leeren Code-Feld Zitat-Block Code-Block Regelzeile Liste Nummerierte+Liste Kopfzeile+1 Kopfzeile+2 Fett Kursiv Highlight"
    .split(" ")
    .map((title) => title.replace("+", " "));

let html: string;
/** All that the surface ever held. */
const seen = new Set<string>();
let setValue: (html: string) => void;
function Owner() {
  const [text, setText] = useState("");
  html = text;
  seen.add(text);
  setValue = setText;
  return (
    <RichTextEditor value={text} onChange={setText} placeholder="Write" disabled={false} alwaysShowToolbar />
  );
}
const surface = () => page.getByRole("textbox", { name: "Write" }).element() as HTMLElement;
const undo = () => userEvent.keyboard("{Control>}z{/Control}");
const redo = () => userEvent.keyboard("{Control>}y{/Control}");

/** A number from 0 to 1 picks one of a list. */
const at = <T,>(list: ArrayLike<T>, share: number): T | undefined =>
  list[Math.min(list.length - 1, Math.floor(share * list.length))];

function select(from: number, to: number): void {
  const places: [Node, number][] = [[surface(), surface().childNodes.length]];
  const walker = document.createTreeWalker(surface(), NodeFilter.SHOW_TEXT | NodeFilter.SHOW_ELEMENT);
  for (let node: Node | null = surface(); node; node = walker.nextNode()) {
    if ((node instanceof Element ? node : node.parentElement!).closest("[contenteditable=false]")) continue;
    if (node instanceof Text) for (let i = 0; i <= node.length; i++) places.push([node, i]);
    else if (node.childNodes.length === 0 || node.firstChild instanceof HTMLBRElement) places.push([node, 0]);
  }
  const editable = places.filter(([node]) => !(node as Element).matches?.("br, hr, img"));
  const [start, end] = [at(editable, from)!, at(editable, to)!];
  surface().focus();
  getSelection()!.setBaseAndExtent(...start, ...end);
}

const middle = (element: Element) => {
  const { left, top, width, height } = element.getBoundingClientRect();
  return { clientX: left + width / 3, clientY: top + height / 2, bubbles: true, cancelable: true };
};

function carryClip(a: number, b: number): void {
  const held = at(surface().querySelectorAll(".editor-audio-wrapper"), a);
  const target = at(surface().querySelectorAll("*"), b);
  if (!held || !target) return;
  document.body.className = "mobile-web";
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  held.dispatchEvent(new PointerEvent("pointerdown", middle(held)));
  vi.advanceTimersByTime(550);
  held.dispatchEvent(new PointerEvent("pointermove", middle(target)));
  held.dispatchEvent(new PointerEvent("pointerup", middle(target)));
  vi.runAllTimers();
  vi.useRealTimers();
  document.body.className = "";
}

function resize(a: number, b: number): void {
  const image = at(surface().querySelectorAll("img[data-resizable]"), a);
  if (!image) return;
  const { right, bottom } = image.getBoundingClientRect();
  const pull = (type: string, by: number, target: EventTarget = document) => {
    const place = { clientX: right - 5 + by, clientY: bottom - 5 + by, bubbles: true, cancelable: true };
    target.dispatchEvent(new MouseEvent(type, place));
  };
  pull("mousedown", 0, image);
  for (const part of [0.3, 0.6, 1]) pull("mousemove", (b - 0.5) * 300 * part);
  pull("mouseup", 0);
}

/** Pictures are made small before they come into the text. */
const untilChanged = (before: string) => vi.waitFor(() => expect(surface().innerHTML).not.toBe(before));

async function paste(a: number): Promise<void> {
  const before = surface().innerHTML;
  const clipboardData = new DataTransfer();
  clipboardData.setData("text/html", at(PASTED, a)!);
  surface().dispatchEvent(new ClipboardEvent("paste", { clipboardData, bubbles: true, cancelable: true }));
  await untilChanged(before);
}

async function insert(a: number, b: number): Promise<void> {
  const target = at([surface(), ...surface().querySelectorAll("*")], b)!;
  const detail =
    a < 0.5 ? { kind: "audio" as const, src: "new.webm" } : { kind: "image" as const, src: PIXEL };
  const before = surface().innerHTML;
  sendMediaInsert(surface(), { ...detail, name: "new", ...middle(target) });
  await untilChanged(before);
}

/** Each is one change, however much it does. */
const CHANGES: Record<string, (a: number, b: number) => unknown> = {
  format: (a) =>
    page
      .getByRole("button", { name: at(TOOLS, a)!, exact: true })
      .element()
      .dispatchEvent(new MouseEvent("click", { bubbles: true })),
  paste,
  insert,
  carryClip,
  resize,
};
const KEYS = ["a", "{Enter}", "{Backspace}", "{Delete}", "so ", "/x", "{Shift>}{Enter}{/Shift}", "word"];

const share = fc.noBias(fc.nat(99)).map((percent) => percent / 100);
const step = fc.record({
  does: fc.constantFrom("type", "type", "type", "undo", "format", "format", ...Object.keys(CHANGES)),
  from: share,
  to: fc.option(share),
  a: share,
  b: share,
});

test("redo brings back words for which the browser has made a new element", async () => {
  await render(<Owner />);
  const text = `<p>Before</p><ul><li><p style="color: red">Red <span style="font-size: 9px">small words</span></p>Milk</li></ul>`;
  setValue(text);
  await expect.poll(() => surface().innerHTML).toBe(text);
  const [before, red] = surface().querySelectorAll("p");
  surface().focus();
  getSelection()!.setBaseAndExtent(before!.firstChild!, 0, red!.firstChild!, 3);
  await userEvent.keyboard("x");
  const typed = surface().innerHTML;
  await undo();
  expect(surface().innerHTML).toBe(text);
  await redo();
  expect(surface().innerHTML).toBe(typed);
});

const expectStored = () => expect(html === surface().innerHTML || [html, surface().innerHTML]).toBe(true);

// Last: where a busy machine ends it early, its last keys are still on their way.
test("undo brings back exactly what was there, redo what came after, and all that shows is stored", async () => {
  await render(<Owner />);
  const runs = Number(import.meta.env.QUILLABY_EDITOR_RUNS ?? 5);
  await fc.assert(
    fc.asyncProperty(
      fc.nat(TEXTS.length - 1),
      fc.array(step, { minLength: 4, maxLength: 10 }),
      async (n, steps) => {
        setValue("<p>Other</p>");
        await expect.poll(() => surface().innerHTML).toBe("<p>Other</p>");
        setValue(TEXTS[n]!);
        await expect.poll(() => surface().innerHTML).toBe(TEXTS[n]);
        seen.clear();
        seen.add(TEXTS[n]!);
        for (const { does, from, to, a, b } of steps) {
          select(from, to ?? from);
          const before = surface().innerHTML;
          if (does === "undo") {
            await undo();
            const undone = surface().innerHTML;
            expect(seen).toContain(undone);
            if (undone !== before) {
              await redo();
              expect(surface().innerHTML).toBe(before);
              await undo();
              expect(surface().innerHTML).toBe(undone);
            }
          } else if (does === "type") {
            await userEvent.keyboard(at(KEYS, a)!);
            await userEvent.keyboard(at(KEYS, b)!);
          } else {
            await CHANGES[does]!(a, b);
            const after = surface().innerHTML;
            if (after !== before) {
              await undo();
              expect(surface().innerHTML).toBe(before);
              await redo();
              expect(surface().innerHTML).toBe(after);
            }
          }
          await vi.waitFor(expectStored);
        }
        const last = surface().innerHTML;
        const goTo = async (press: () => Promise<void>, end: string) => {
          for (let i = 0; i < 60 && surface().innerHTML !== end; i++) await press();
          expect(surface().innerHTML).toBe(end);
        };
        await goTo(undo, TEXTS[n]!);
        await goTo(redo, last);
        await vi.waitFor(expectStored);
      },
    ),
    { numRuns: runs, endOnFailure: true },
  );
}, 600_000);
