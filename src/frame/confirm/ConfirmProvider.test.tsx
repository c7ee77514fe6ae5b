/*
 * Asks questions through the provider in a browser and checks which answer each one settles with.
 * `Watch` hands the hook's function out to the module variable `confirm`, `ask` calls it and waits
 * for the dialog, and `settled` records title and answer in the order they come. The provider is
 * rendered anew before each test, so each begins with no question waiting.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { ConfirmProvider } from "./ConfirmProvider";
import { type Confirm, useConfirm } from "./context";

let confirm: Confirm;
/**
 * Its button is a place for the focus to be before a dialog opens, and to come back to.
 */
function Watch() {
  confirm = useConfirm();
  return <button type="button">behind</button>;
}
const button = (name: string) => page.getByRole("button", { name, exact: true });
const settled = vi.fn();
/** Asks and notes the answer. */
const ask = (title: string) => {
  void confirm({ title }).then((yes) => settled(title, yes));
  return expect.element(page.getByRole("dialog", { name: title })).toBeVisible();
};

beforeEach(async () => {
  settled.mockReset();
  await render(<ConfirmProvider children={<Watch />} />);
});

test("keys and presses answer, and the focus comes back", async () => {
  await button("behind").click();
  const behind = document.activeElement;
  const onWindow = vi.fn();
  window.addEventListener("keydown", onWindow);

  await ask("Escape");
  await expect.element(button("Ja")).toHaveFocus();
  await userEvent.keyboard("{Escape}");
  await vi.waitFor(() => expect(settled).toHaveBeenLastCalledWith("Escape", false));
  // The dialog keeps Escape to itself: a listener on the window hears nothing of it.
  expect(onWindow).not.toHaveBeenCalled();
  expect(document.activeElement).toBe(behind);

  await ask("Enter");
  await expect.element(button("Ja")).toHaveFocus();
  await userEvent.keyboard("{Enter}");
  await vi.waitFor(() => expect(settled).toHaveBeenLastCalledWith("Enter", true));

  await ask("Enter on cancel");
  await expect.element(button("Ja")).toHaveFocus();
  // Cancel stands before yes in the document, so one step back from the yes button reaches it.
  await userEvent.keyboard("{Shift>}{Tab}{/Shift}{Enter}");
  await vi.waitFor(() => expect(settled).toHaveBeenLastCalledWith("Enter on cancel", false));

  await ask("Beside");
  await page.getByRole("heading", { name: "Beside" }).click();
  // Three answers came before: Escape, Enter and Enter on cancel. A press inside the dialog adds
  // none.
  expect(settled).toHaveBeenCalledTimes(3);
  await page.getByRole("presentation").click({ position: { x: 5, y: 5 } });
  await vi.waitFor(() => expect(settled).toHaveBeenLastCalledWith("Beside", false));
  window.removeEventListener("keydown", onWindow);
});

test("a second question shows at once, then the first is back; one press answers one question", async () => {
  await ask("First");
  await ask("Second");
  await expect.element(button("Ja")).toHaveFocus();
  // `>` presses the key without letting it go, so First appears while Enter is still down.
  await userEvent.keyboard("{Enter>}");
  await expect.element(page.getByRole("dialog", { name: "First" })).toBeVisible();
  await expect.element(button("Ja")).toHaveFocus();
  // The key is still held: its repeats answer nothing.
  for (let i = 0; i < 3; i++) {
    const held = new KeyboardEvent("keydown", {
      key: "Enter",
      repeat: true,
      bubbles: true,
      cancelable: true,
    });
    document.activeElement?.dispatchEvent(held);
    expect(held.defaultPrevented).toBe(true);
  }
  await userEvent.keyboard("{/Enter}");
  expect(settled.mock.calls).toEqual([["Second", true]]);
  await button("Abbrechen").click();
  await vi.waitFor(() => expect(settled).toHaveBeenLastCalledWith("First", false));
});
