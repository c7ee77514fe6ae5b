import { expect, test, vi } from "vitest";
import { createKeyboardAvoidance } from "./keyboard";

function writeIn(html: string) {
  document.body.innerHTML = `<div id="page" style="overflow-y:auto;padding-bottom:8px">${html}</div>`;
  const field = document.querySelector<HTMLElement>("textarea, input");
  if (!field) throw new Error("No field");
  field.focus();
  const scrolled = vi.spyOn(field, "scrollIntoView").mockImplementation(() => undefined);
  return { field, scrolled, page: document.querySelector<HTMLElement>("#page")! };
}

test("on an iPhone the page makes room for the keyboard once, and takes it back", async () => {
  const { page, scrolled } = writeIn("<input>");
  const avoidance = createKeyboardAvoidance(false);
  avoidance.onShow(300);
  await expect.poll(() => page.style.paddingBottom).toBe("324px");
  expect(scrolled).toHaveBeenCalledOnce();
  avoidance.onShow(300);
  await expect.poll(() => scrolled.mock.calls.length).toBe(2);
  avoidance.onHide();
  expect(page.style.paddingBottom).toBe("8px");
});

test("in a field taller than half the page, the line that was pressed comes up from under an iPhone's keyboard", async () => {
  const { page } = writeIn('<textarea style="height:90vh"></textarea>');
  page.style.height = "100vh";
  const scrolled = vi.spyOn(page, "scrollBy").mockImplementation(() => undefined);
  const avoidance = createKeyboardAvoidance(false);
  avoidance.onPress(innerHeight - 310);
  avoidance.onShow(300);
  await expect.poll(() => scrolled.mock.calls.length).toBe(1);
  // The next change of the keyboard finds it where it belongs.
  avoidance.onShow(320);
  await expect.poll(() => page.style.paddingBottom).toBe("344px");
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(scrolled).toHaveBeenCalledOnce();
  avoidance.onHide();
});

test("on Android only the class changes, and a very tall field stays where it is", async () => {
  const { page, field, scrolled } = writeIn('<textarea style="height:90vh"></textarea>');
  const avoidance = createKeyboardAvoidance(true);
  avoidance.onShow(300);
  avoidance.onFocus(field);
  expect(document.body.classList.contains("kb-open")).toBe(true);
  await new Promise((resolve) => setTimeout(resolve, 500));
  expect(page.style.paddingBottom).toBe("8px");
  expect(scrolled).not.toHaveBeenCalled();
  avoidance.onHide();
  expect(document.body.classList.contains("kb-open")).toBe(false);
});

test("a field that is focused twice in a row is scrolled once", async () => {
  const { field, scrolled } = writeIn("<input>");
  const avoidance = createKeyboardAvoidance(false);
  avoidance.onFocus(field);
  avoidance.onFocus(field);
  await new Promise((resolve) => setTimeout(resolve, 500));
  expect(scrolled).toHaveBeenCalledOnce();
});
