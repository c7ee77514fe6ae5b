import fc from "../../../tests/random";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createContainer, createSyncedDevice } from "../../../tests/syncDevices";
import { createDevice, createWritingWindow } from "../../../tests/writingWindow";

beforeEach(() => {
  vi.useFakeTimers({
    toFake: ["setTimeout", "clearTimeout", "setInterval", "clearInterval", "Date", "performance"],
    now: Date.UTC(2026, 5, 1),
  });
  for (const level of ["error", "warn", "info"] as const) vi.spyOn(console, level).mockReturnValue();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const step = fc.record({
  who: fc.nat(1),
  what: fc.oneof(
    { weight: 4, arbitrary: fc.constant("type") },
    { weight: 2, arbitrary: fc.constantFrom("sync", "begin", "meet", "save", "pause", "open") },
    { weight: 1, arbitrary: fc.constantFrom("new", "lock", "unlock") },
  ),
  which: fc.nat(2),
  ms: fc.constantFrom(1, 300, 1500, 70_000),
});
const steps = fc.array(step, { minLength: 5, maxLength: 30, size: "max" });

function createDesk(container: ReturnType<typeof createContainer>, name: string) {
  const writing = createWritingWindow(createDevice());
  const device = createSyncedDevice(container, name, {
    db: writing.db,
    hear: (event) => {
      if (event === "quillaby:entries-synced") void writing.entries.reload().catch(() => undefined);
    },
  });
  /** Its timers go on meanwhile. */
  const sync = async () => {
    // One that is running already would answer at once, and end only with time.
    while (device.engine().getICloudSyncStatus().syncing) await writing.pass(1);
    let isDone = false;
    const cycle = device.sync();
    void cycle.then(() => (isDone = true));
    while (!isDone) await writing.pass(1);
  };
  const meetAndSync = async () => {
    device.meet();
    await sync();
    device.meet();
  };
  return { writing, device, sync, meetAndSync };
}

test("who types while other devices write the same entry loses no word", { retry: 0 }, async () => {
  await fc.assert(
    fc.asyncProperty(fc.boolean(), steps, async (isLate, taken) => {
      const container = createContainer(undefined, isLate);
      const desks = [createDesk(container, "phone"), createDesk(container, "desktop")];
      for (const { device, meetAndSync, writing } of desks) {
        await writing.unlock();
        await device.engine().enableICloudSync("secret");
        await meetAndSync();
      }
      const words: string[] = [];
      const missingOn = async ({ writing }: ReturnType<typeof createDesk>, sought: string[]) => {
        const all = (await writing.db.getAllEntries(true)).map(({ content }) => content).join();
        return sought.filter((word) => !all.includes(word));
      };
      const typed = desks.map((): string[] => []);
      for (const { who, what, which, ms } of taken) {
        const { device, sync, writing } = desks[who]!;
        if (what === "meet") device.meet();
        else if (what === "type" && writing.textOnScreen() !== undefined) {
          words.push(`word${words.length};`);
          typed[who]!.push(words.at(-1)!);
          writing.type(words.at(-1)!);
        } else if (what === "sync") await sync();
        else if (what === "begin") void sync();
        else if (what === "save") void writing.save();
        else if (what === "open") await writing.open(which);
        else if (what === "new") await writing.new();
        else if (what === "lock") await writing.lock();
        else if (what === "unlock") await writing.unlock();
        await writing.pass(what === "pause" ? ms : 1);
      }
      for (const [who, desk] of desks.entries()) {
        for (let twice = 0; twice < 2; twice++) {
          await desk.writing.lock();
          await desk.writing.pass(60_000);
          await desk.writing.unlock();
          await desk.writing.pass(60_000);
        }
        expect(await missingOn(desk, typed[who]!), "before they meet").toEqual([]);
        await desk.writing.lock();
      }
      for (let round = 0; round < 4; round++) for (const { meetAndSync } of desks) await meetAndSync();
      for (const desk of desks) expect(await missingOn(desk, words)).toEqual([]);
    }),
    { numRuns: Number(process.env.SYNC_RUNS ?? 15) },
  );
});
