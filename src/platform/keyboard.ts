import { Capacitor } from "@capacitor/core";
import { Keyboard } from "@capacitor/keyboard";

/** Air between the field and the keyboard. */
const GAP = 24;
const AFTER_KEYBOARD_MS = 50;
const AFTER_FOCUS_MS = 350;
/** Web views focus a field twice when its keyboard opens. */
const SAME_FOCUS_MS = 1000;

const isEditable = (element: unknown): element is HTMLElement =>
  element instanceof HTMLElement &&
  (element.isContentEditable ||
    element instanceof HTMLInputElement ||
    element instanceof HTMLTextAreaElement);

export function scrollContainerOf(element: HTMLElement): HTMLElement | null {
  for (let parent = element.parentElement; parent; parent = parent.parentElement)
    if (/^(auto|scroll)$/.test(getComputedStyle(parent).overflowY)) return parent;
  return null;
}

/** Keeps the field that is being written in above the soft keyboard. */
export function createKeyboardAvoidance(isAndroid: boolean) {
  let keyboardHeight = 0;
  const paddings = new Map<HTMLElement, string>();
  let lastFocus: { element: HTMLElement; at: number } | null = null;

  const keepVisible = () => {
    const element = document.activeElement;
    if (!isEditable(element)) return;
    const container = scrollContainerOf(element);
    if (keyboardHeight > 0 && container && !paddings.has(container)) {
      paddings.set(container, container.style.paddingBottom);
      container.style.paddingBottom = `${keyboardHeight + GAP}px`;
    }
    // A field taller than that would be moved away from its caret.
    if (element.offsetHeight <= window.innerHeight / 2)
      element.scrollIntoView({ block: "center", behavior: "smooth" });
  };

  return {
    onShow: (height: number) => {
      // Android makes the page smaller by itself.
      if (isAndroid) document.body.classList.add("kb-open");
      else keyboardHeight = height;
      setTimeout(keepVisible, AFTER_KEYBOARD_MS);
    },
    onHide: () => {
      document.body.classList.remove("kb-open");
      keyboardHeight = 0;
      for (const [container, padding] of paddings) container.style.paddingBottom = padding;
      paddings.clear();
    },
    onFocus: (element: EventTarget | null) => {
      if (!isEditable(element)) return;
      const at = Date.now();
      if (lastFocus?.element === element && at - lastFocus.at < SAME_FOCUS_MS) return;
      lastFocus = { element, at };
      setTimeout(keepVisible, AFTER_FOCUS_MS);
    },
  };
}

/** Only the phone shell tells of its keyboard; a browser moves the page itself. */
export function installKeyboardAvoidance(): void {
  if (!Capacitor.isNativePlatform()) return;
  const avoidance = createKeyboardAvoidance(Capacitor.getPlatform() === "android");
  const failed = (error: unknown) => console.error("The phone shell doesn't tell of its keyboard:", error);
  Keyboard.addListener("keyboardWillShow", (info) => avoidance.onShow(info.keyboardHeight)).catch(failed);
  Keyboard.addListener("keyboardWillHide", avoidance.onHide).catch(failed);
  document.addEventListener("focusin", ({ target }) => avoidance.onFocus(target));
}

/** Tells how much of the page an iPhone's keyboard covers; Android makes the page smaller by itself. */
export function onKeyboardHeight(listener: (height: number) => void): () => void {
  if (!Capacitor.isNativePlatform()) return () => undefined;
  const isCovered = Capacitor.getPlatform() === "ios";
  const listening = Promise.all([
    Keyboard.addListener("keyboardWillShow", (info) => listener(isCovered ? info.keyboardHeight : 0)),
    Keyboard.addListener("keyboardWillHide", () => listener(0)),
  ]);
  listening.catch((error: unknown) => console.error("The phone shell doesn't tell of its keyboard:", error));
  return () => {
    listening.then(
      (handles) => handles.forEach((handle) => void handle.remove()),
      () => undefined,
    );
  };
}
