import { expect, test, vi } from "vitest";
import { api } from "./api";
import type { Bridge } from "./contract";

test("what an older desktop host lacks answers as on a phone", async () => {
  const onLocked = vi.fn();
  const db = {};
  // As a host hands it over: nobody can add to it.
  window.api = Object.freeze({ db, events: Object.freeze({ onLocked }) }) as unknown as Bridge;
  const { events, version, updater, resetJournal } = api();
  events.onLocked(() => undefined);
  expect(onLocked).toHaveBeenCalledOnce();
  events.onTriggerSave(() => undefined)();
  version.onExpiring(() => undefined)();
  expect(await updater.check()).toEqual({});
  expect(resetJournal).toBeUndefined();
  expect(api().db).toBe(db);
});
