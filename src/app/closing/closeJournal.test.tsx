import { beforeEach, expect, test, vi } from "vitest";
import { onWindowEvent } from "#/lib/events";
import { createJournalState } from "../journalState";
import { createClosing } from "./closeJournal";
import { registerCover } from "./cover";

const cover = document.createElement("dialog");

beforeEach(() => {
  location.hash = "#/journal";
  document.body.append(cover);
  registerCover(cover);
});

function openJournal() {
  const journal = createJournalState();
  journal.set({ isAuthenticated: true, hasPassword: true });
  let finishSaving: () => void = () => undefined;
  const stop = onWindowEvent("beforeAutoLogout", ({ resolve }) => {
    finishSaving = resolve;
    stop();
  });
  return { journal, ...createClosing(journal), finishSaving: () => finishSaving() };
}

test("a further reason only adds its step; steps come after the save, and a failed one stops nothing", async () => {
  const { journal, closeJournal, finishSaving } = openJournal();
  const done: string[] = [];
  const closed = closeJournal({
    step: () => {
      done.push("logout");
      throw new Error("refused");
    },
  });
  await closeJournal({ step: () => done.push("host") });
  expect([cover.open, journal.get().isAuthenticated, done]).toEqual([true, true, []]);
  finishSaving();
  await closed;
  expect([cover.open, journal.get().isAuthenticated, done]).toEqual([false, false, ["logout", "host"]]);
});

test("on a locked journal a reason does its step at once, and never locks later", async () => {
  const { journal, closeJournal } = openJournal();
  journal.set({ isAuthenticated: false });
  const step = vi.fn();
  const closing = closeJournal({ step, alwaysWait: true });
  expect([cover.open, step.mock.calls.length]).toEqual([false, 1]);
  journal.set({ isAuthenticated: true });
  await closing;
  expect(journal.get().isAuthenticated).toBe(true);
});

test("deleted data end a closing that is under way: the journal opened since stays open", async () => {
  const { journal, closeJournal, reset, finishSaving } = openJournal();
  const closing = closeJournal();
  reset();
  expect(journal.get()).toMatchObject({ isAuthenticated: false, hasPassword: false, settings: undefined });
  journal.set({ isAuthenticated: true });
  finishSaving();
  await closing;
  expect([cover.open, journal.get().isAuthenticated]).toEqual([false, true]);
});
