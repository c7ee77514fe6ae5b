import { expect, test } from "vitest";
import { runAlone } from "./windowLocks";

test("one task of a name runs, until another takes over; both come to their end", async () => {
  const ended: string[] = [];
  const task = (name: string) => {
    let end = () => undefined as void;
    const gate = new Promise<void>((resolve) => (end = resolve));
    return { run: () => gate.then(() => void ended.push(name)), end };
  };
  const [first, second, third] = [task("first"), task("second"), task("third")];
  const running = runAlone("test", first.run);
  expect(await runAlone("test", second.run)).toBe(false);
  const takingOver = runAlone("test", third.run, true);
  first.end();
  expect(await running).toBe(true);
  // The name is still taken.
  expect(await runAlone("test", second.run)).toBe(false);
  third.end();
  expect(await takingOver).toBe(true);
  second.end();
  expect(await runAlone("test", second.run)).toBe(true);
  expect(ended).toEqual(["first", "third", "second"]);
  await expect(runAlone("test", () => Promise.reject(new Error("failed")))).rejects.toThrow("failed");
});
