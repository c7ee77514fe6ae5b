import { expect, test, vi } from "vitest";
import type { Bridge } from "#/bridge/contract";
import type { NotificationAction } from "#/bridge/contract/services";
import { createApiStub } from "#/bridge/stub";
import { onNamedEvent } from "#/lib/events";
import { createJournalState } from "../journalState";
import { followHost } from "./hostNavigation";

test("a host's notice leads to a view, and never locks, resets or opens the journal", async () => {
  let click: (action: NotificationAction) => void = () => undefined;
  const events = {
    onNotificationAction: (listener: typeof click) => {
      click = listener;
      return () => undefined;
    },
  };
  window.api = new Proxy(
    { events },
    {
      get: (given, name) => (Reflect.get(given, name) ?? createApiStub()) as unknown,
    },
  ) as unknown as Bridge;
  followHost(createJournalState());
  const heard: string[] = [];
  const named = ["hardReset", "logout", "database-unlocked", "quillaby-user-login", "open-boredom-modal"];
  for (const name of named) onNamedEvent(name, () => void heard.push(name));
  for (const event of named) click({ event });
  await Promise.resolve();
  expect(heard).toEqual(["open-boredom-modal"]);

  const visited: string[] = [];
  vi.stubGlobal("location", {
    set hash(route: string) {
      visited.push(route);
    },
  });
  for (const route of ["//elsewhere.example", "https://elsewhere.example", "/about"]) click({ route });
  expect(visited).toEqual(["/about"]);
  vi.unstubAllGlobals();
});
