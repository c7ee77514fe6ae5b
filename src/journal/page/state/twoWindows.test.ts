import fc from "../../../../tests/random";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createDevice, createWritingWindow } from "../../../../tests/writingWindow";

const step = fc.record({
  who: fc.nat(1),
  what: fc.oneof(
    { weight: 4, arbitrary: fc.constant("type") },
    { weight: 2, arbitrary: fc.constantFrom("writeTheSame", "save", "open", "pause") },
    { weight: 1, arbitrary: fc.constantFrom("new", "lock", "unlock", "reload") },
    { weight: 1, arbitrary: fc.constantFrom("refuse", "slow", "heal", "die") },
  ),
  which: fc.nat(3),
  ms: fc.constantFrom(0, 5, 300, 1500, 70_000),
});

beforeEach(() => {
  vi.useFakeTimers({
    toFake: ["setTimeout", "clearTimeout", "setInterval", "clearInterval", "Date", "performance"],
  });
  vi.spyOn(console, "error").mockReturnValue();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test("no word is lost when two windows write the same journal", async () => {
  await fc.assert(
    fc.asyncProperty(fc.array(step, { minLength: 5, maxLength: 50 }), async (steps) => {
      const device = createDevice();
      const windows = [createWritingWindow(device), createWritingWindow(device)];
      for (const window of windows) await window.unlock();
      const words: { name: string; who: number; time: number }[] = [];
      const excused = new Set<string>();
      const type = (who: number) => {
        if (windows[who]?.textOnScreen() === undefined) return;
        const name = `word${words.length + 1};`;
        words.push({ name, who, time: Date.now() });
        windows[who].type(name);
      };

      for (const { who, what, which, ms } of steps) {
        const window = windows[who]!;
        if (what === "type") type(who);
        else if (what === "pause") await window.pass(ms);
        else if (what === "refuse") device.refusesEntries = true;
        else if (what === "slow") device.delay = 3000;
        else if (what === "heal") Object.assign(device, { delay: 0, refusesEntries: false });
        else if (what === "writeTheSame") {
          for (const [at, each] of windows.entries()) {
            await each.reload();
            await each.open(0);
            await each.settle();
            type(at);
          }
          for (const each of windows) void each.save();
          await window.pass(ms);
        } else if (what === "die") {
          const lastSecond = Date.now() - 1000 - device.delay;
          for (const word of words) {
            if (word.who === who && word.time >= lastSecond) excused.add(word.name);
          }
          await window.die();
          windows[who] = createWritingWindow(device);
          await windows[who].unlock();
        } else await window[what as "open"](which);
      }

      Object.assign(device, { delay: 0, refusesEntries: false });
      for (const window of windows) {
        await window.lock();
        await window.pass(60_000);
        await window.unlock();
        await window.pass(60_000);
      }
      const stored = (await windows[0]!.storedTexts()).join(" ");
      const lost = words.filter(({ name }) => !excused.has(name) && !stored.includes(name));
      expect(lost).toEqual([]);
    }),
    { numRuns: 25 },
  );
});
