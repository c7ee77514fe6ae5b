import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { bookEntryPoints } from "#/achievements/level/EntryPoints";
import type { EntriesBridge } from "#/bridge/contract/journal";
import { createEntriesBridge } from "#/bridge/entries";
import { createEntriesStore } from "#/bridge/entriesStore";
import { createMemoryFiles } from "../../../tests/memoryFiles";
import { createEntriesList } from "../entries/entriesList";
import type { NewEntry } from "../entries/context";
import { createSaveQueue } from "../writing/saveQueue";
import { averageOf } from "./areas";
import { readAddress, withId } from "./reflectionAddress";
import { createReflectionPage, type ReflectionPageWorld } from "./createReflectionPage";
import { REFLECTION_KIND } from "./reflectionKind";

const settle = async () => {
  for (let i = 0; i < 30; i++) await new Promise((resolve) => setImmediate(resolve));
};

/** The page with the real list and store, and a plain history. */
async function openPage(path: string, stored: NewEntry[] = [], memory = createMemoryFiles()) {
  const { files, state: device } = memory;
  const db: EntriesBridge = createEntriesBridge(createEntriesStore(files));
  for (const entry of stored) await db.createEntry(entry);
  const entries = createEntriesList(() => db);
  const xp = { countWords: () => 0, trackEntryXP: vi.fn(), trackQuillabyFieldsXP: vi.fn() };
  entries.hearWritten("points", (written) => bookEntryPoints(xp, written));
  const reportFailure = vi.fn();
  const locks = { hold: () => undefined, ifFree: (_: string, task: () => Promise<void>) => task() };
  const saves = createSaveQueue(REFLECTION_KIND, {
    entries,
    reportFailure,
    unsavedFiles: { files, locks },
  });

  let history = ["/", path];
  const arrive = () => {
    const [pathname = "", search = ""] = history.at(-1)!.split("?");
    if (pathname.startsWith("/reflection")) page.turnTo(readAddress({ pathname, search }));
    else page.close();
  };
  const world = {
    entries,
    saves,
    reportFailure,
    language: () => "en",
    replaceId: (id: string | undefined) => {
      const [pathname = "", search = ""] = history.pop()!.split("?");
      history.push(withId({ pathname, search }, id));
      queueMicrotask(arrive);
      return true;
    },
    isStillAsked: () => history.at(-1)!.startsWith("/reflection"),
    interrupted: {},
    go: (to: string) => {
      history.push(to);
      arrive();
    },
    back: () => {
      history.pop();
      arrive();
    },
    confirmSave: vi.fn<ReflectionPageWorld["confirmSave"]>(async () => "save"),
  };
  const page = createReflectionPage(world);
  const close = entries.open();
  arrive();
  await settle();
  return {
    ...world,
    page,
    memory,
    db,
    device,
    close,
    xp,
    state: () => page.getState(),
    address: () => history.at(-1),
    stored: async () =>
      (await db.getAllEntries()).map(({ content, ...entry }) => ({
        ...entry,
        content: JSON.parse(content) as Record<string, unknown>,
      })),
  };
}

const weekly = (week: string, weekStart: string, more = {}) =>
  JSON.stringify({ __mode: "weekly", week, weekStart, ...more });
const monthly = (month: string, more = {}) => JSON.stringify({ __mode: "monthly", month, ...more });

beforeEach(() => {
  vi.useFakeTimers({
    toFake: ["setTimeout", "clearTimeout", "Date"],
    now: new Date(2025, 0, 11, 23, 50),
  });
  vi.spyOn(console, "error").mockReturnValue();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test("a new reflection becomes one entry, however often and quickly it is saved", async () => {
  const { page, state, stored, address, xp } = await openPage("/reflection?mode=weekly&period=2025-W01");
  expect(state()).toMatchObject({ loadState: "ready", isLocked: false, isExisting: false });
  page.change({ highlights: "Snow" });
  void page.save();
  page.change({ highlights: "Snow on the bridge" });
  void page.save();
  await settle();
  expect(await stored()).toMatchObject([
    {
      title: "Weekly Reflection 2025-W01",
      tags: ["weekly-reflection"],
      createdAt: "2024-12-29T00:00:00.000Z",
      content: { weekStart: "2024-12-29", highlights: "Snow on the bridge" },
    },
  ]);
  const [{ id } = { id: "" }] = await stored();
  expect(address()).toBe(`/reflection?mode=weekly&period=2025-W01&id=${id}`);
  expect(state()).toMatchObject({ isLocked: true, isExisting: true });
  expect(xp.trackEntryXP.mock.calls.map(([, kind, isNew]) => [kind, isNew])).toEqual([
    ["weeklyReflection", true],
    ["weeklyReflection", false],
  ]);
});

test("New Year's week is one week, though its days have two names for it", async () => {
  const { state, go } = await openPage("/reflection?mode=weekly&period=2025-W01", [
    { id: "week", content: weekly("2024-W53", "2024-12-29", { highlights: "Rockets" }) },
  ]);
  expect(state()).toMatchObject({ isExisting: true, content: { highlights: "Rockets" } });
  go("/reflection?mode=weekly&period=2025-W02");
  expect(state()).toMatchObject({ isExisting: false, content: { weekStart: "2025-01-05" } });
});

test("a monthly check is dated at its month's end and compared with the latest earlier one", async () => {
  const { page, state, stored } = await openPage("/reflection/monthly?period=2025-05", [
    { id: "feb", content: monthly("2025-02", { ratings: { fun: 6 } }) },
    { id: "dec", content: monthly("2024-12") },
    { id: "jun", content: monthly("2025-06") },
  ]);
  expect(state().previous).toMatchObject({ month: "2025-02", ratings: { fun: 6 } });
  await page.save();
  const created = (await stored()).find(({ id }) => id.length > 3);
  expect(created).toMatchObject({ title: "Monthly Reflection May 2025", tags: ["monthly-reflection"] });
  expect(new Date(created!.createdAt)).toEqual(new Date(2025, 4, 31));
});

test.each([
  [
    { fun: 7, family: 8, work: 0 },
    { fun: 6, work: 7, health: 8 },
    { average: 7.5, change: 0.5, rated: 2 },
  ],
  [{ fun: 7 }, { fun: 0 }, { average: 7, change: 0, rated: 1 }],
  [{ fun: 0 }, { fun: 5 }, undefined],
])("the average of %j after %j", (ratings, before, figures) => {
  expect(averageOf(ratings, before)).toEqual(figures);
});

test("only the week just before is compared, and an entry decides which form it has", async () => {
  const { state, go } = await openPage("/reflection/monthly?id=now", [
    { id: "now", content: weekly("2025-W02", "2025-01-05") },
    { id: "before", content: weekly("2025-W01", "2024-12-29", { happinessRating: 6 }) },
    { id: "later", content: weekly("2025-W04", "2025-01-19") },
    { id: "free", content: "<p>Text</p>" },
  ]);
  expect(state()).toMatchObject({
    isLocked: true,
    content: { __mode: "weekly", week: "2025-W02" },
    previous: { happinessRating: 6 },
  });
  go("/reflection/weekly?id=later&edit=1");
  expect(state()).toMatchObject({ isLocked: false, content: { week: "2025-W04" } });
  expect(state().previous).toBeUndefined();
  go("/reflection/weekly?id=free");
  expect(state()).toMatchObject({ isLocked: false, isExisting: false, content: { week: "2025-W02" } });
});

test("a save that fails leaves the form open and unsaved; the next one stores it once", async () => {
  const { page, state, stored, device, reportFailure } = await openPage("/reflection/monthly");
  page.change({ notes: "A slow month" });
  device.refuseWrites = true;
  void page.handleSaveClick();
  await vi.advanceTimersByTimeAsync(200);
  await settle();
  expect(reportFailure).toHaveBeenCalledOnce();
  expect(state()).toMatchObject({ isLocked: false, saveState: "idle", content: { notes: "A slow month" } });
  expect(page.hasUnsavedInput()).toBe(true);

  device.refuseWrites = false;
  void page.handleSaveClick();
  void page.handleSaveClick();
  await vi.advanceTimersByTimeAsync(200);
  await settle();
  expect(state()).toMatchObject({ isLocked: true, saveState: "success" });
  await vi.advanceTimersByTimeAsync(1000);
  expect(state().saveState).toBe("idle");
  expect(await stored()).toMatchObject([{ content: { notes: "A slow month" } }]);
});

test("neither the list nor midnight takes unsaved input away", async () => {
  const { page, state, stored, entries } = await openPage("/reflection/weekly");
  page.change({ highlights: "Half a" });
  await entries.createEntry({ id: "other", content: weekly("2025-W02", "2025-01-05") });
  vi.setSystemTime(new Date(2025, 0, 12, 0, 5));
  page.followClock();
  await entries.reload();
  page.change({ highlights: "Half a sentence" });
  await page.save();
  expect(state().content).toMatchObject({ week: "2025-W02", highlights: "Half a sentence" });
  expect(await stored()).toHaveLength(2);
});

test("an untouched form follows midnight", async () => {
  const { page, state } = await openPage("/reflection/weekly");
  vi.setSystemTime(new Date(2025, 0, 12, 0, 5));
  page.followClock();
  expect(state().content).toMatchObject({ week: "2025-W03", weekStart: "2025-01-12" });
});

test.each([
  ["a step back", async ({ back }: Awaited<ReturnType<typeof openPage>>) => back()],
  ["another address of the page", async ({ go }) => go("/reflection/weekly")],
  ["a lock", async ({ page, close }) => page.keepAll().then(close)],
])("%s saves silently", async (_, leave) => {
  const opened = await openPage("/reflection/monthly?period=2024-12");
  opened.page.change({ ratings: { fun: 7 } });
  await leave(opened);
  await settle();
  expect(await opened.stored()).toMatchObject([{ content: { month: "2024-12", ratings: { fun: 7 } } }]);
});

test("only who was writing when the journal locked finds the form open", async () => {
  const { page, state, go } = await openPage("/reflection/monthly?period=2024-12");
  const lockAndUnlock = async () => {
    await page.keepAll();
    page.close();
    go("/reflection/monthly?period=2024-12");
    await settle();
  };
  page.change({ ratings: { fun: 7 } });
  await lockAndUnlock();
  expect(state()).toMatchObject({ isExisting: true, isLocked: false });
  // So does whoever is led to the same form, as a prompt does.
  await page.keepAll();
  go("/reflection?mode=monthly&period=2024-12");
  expect(state()).toMatchObject({ isExisting: true, isLocked: false });
  await page.save();
  await lockAndUnlock();
  expect(state().isLocked).toBe(true);
});

test("what couldn't be saved on the way out is on the page again", async () => {
  const { page, state, stored, device, back, go, saves } = await openPage("/reflection/weekly");
  page.change({ planWork: "Less" });
  device.refuseWrites = true;
  back();
  await settle();
  go("/reflection/weekly");
  expect(state()).toMatchObject({ isLocked: false, content: { planWork: "Less" } });
  back();
  await settle();
  device.refuseWrites = false;
  await saves.resume();
  expect(await stored()).toMatchObject([{ content: { planWork: "Less" } }]);
});

test("what a dead window left behind is on the page again, and never over somebody else's text", async () => {
  const { page, memory } = await openPage("/reflection/weekly");
  page.change({ highlights: "Half a sentence" });
  await vi.advanceTimersByTimeAsync(1000);
  await settle();
  const next = await openPage("/reflection/weekly", [], memory);
  expect(next.state()).toMatchObject({ isLocked: false, content: { highlights: "Half a sentence" } });
  await next.page.save();
  next.page.unlock();
  next.page.change({ highlights: "Half a sentence, and" });
  await vi.advanceTimersByTimeAsync(1000);
  await settle();

  const [{ id } = { id: "" }] = await next.stored();
  await next.db.updateEntry(id, { content: weekly("2025-W02", "2025-01-05", { highlights: "Theirs" }) });
  const last = await openPage("/reflection/weekly", [], memory);
  await last.saves.resume();
  const texts = (await last.stored()).map(({ content }) => content.highlights);
  expect(new Set(texts)).toEqual(new Set(["Half a sentence, and", "Theirs"]));
});

test("two windows write one reflection: both texts stay, also after a discarded failure", async () => {
  const week = "/reflection?mode=weekly&period=2025-W01";
  const highlights = async ({ stored }: Awaited<ReturnType<typeof openPage>>) =>
    (await stored()).map(({ content }) => String(content.highlights)).sort();
  const one = await openPage(week, [
    { id: "w", content: weekly("2025-W01", "2024-12-29", { highlights: "Snow" }) },
  ]);
  const two = await openPage(week, [], one.memory);
  const three = await openPage(week, [], one.memory);
  for (const { page } of [one, two, three]) page.unlock();

  one.page.change({ highlights: "Snow and ice" });
  two.page.change({ highlights: "Snow and sun" });
  await Promise.all([one.page.save(), two.page.save()]);
  await settle();
  expect(await highlights(one)).toEqual(["Snow and ice", "Snow and sun"]);

  three.page.change({ highlights: "Unwanted" });
  one.device.refuseWrites = true;
  await three.page.save();
  one.device.refuseWrites = false;
  void three.page.leave("/feed");
  three.page.discardAndLeave();
  await settle();
  expect(await highlights(one)).toEqual(["Snow and ice", "Snow and sun"]);
});

test("whoever saves a reflection as it was finds what another window has written", async () => {
  const week = "/reflection?mode=weekly&period=2025-W01";
  const here = await openPage(week, [
    { id: "w", content: weekly("2025-W01", "2024-12-29", { highlights: "Snow" }) },
  ]);
  const there = await openPage(week, [], here.memory);
  for (const { page } of [here, there]) page.unlock();
  there.page.change({ highlights: "Snow and sun" });
  await there.page.save();

  await here.page.save();
  expect(await here.stored()).toMatchObject([{ id: "w", content: { highlights: "Snow and sun" } }]);
  expect(here.state()).toMatchObject({ isLocked: true, content: { highlights: "Snow and sun" } });
});

test("the weekly reflection asks, and goes where the click led once the save worked", async () => {
  const { page, state, stored, device, address } = await openPage("/reflection/weekly");
  page.change({ planPrivate: "The lake" });
  void page.leave("/feed");
  expect(state().isAskingToLeave).toBe(true);
  page.cancelLeaving();
  expect([address(), state().content]).toMatchObject(["/reflection/weekly", { planPrivate: "The lake" }]);

  void page.leave("/feed");
  device.refuseWrites = true;
  await page.saveAndLeave();
  expect(address()).toBe("/reflection/weekly");
  device.refuseWrites = false;
  void page.leave("/feed");
  await page.saveAndLeave();
  expect(address()).toBe("/feed");
  expect(await stored()).toHaveLength(1);
});

test("the monthly check asks: only Discard goes back without the input", async () => {
  const { page, state, address, stored, confirmSave } = await openPage("/reflection/monthly");
  page.change({ notes: "One" });
  await page.leave("/feed");
  await settle();
  expect(address()).toMatch(/^\/reflection\/monthly\?id=/);
  page.unlock();
  page.change({ notes: "Two" });
  confirmSave.mockResolvedValue("stay");
  await page.leave("/feed");
  expect([address(), state().content]).toMatchObject([
    expect.stringMatching("^/reflection/monthly"),
    { notes: "Two" },
  ]);
  confirmSave.mockResolvedValue("discard");
  await page.leave("/feed");
  await settle();
  expect(address()).toBe("/");
  expect(await stored()).toMatchObject([{ content: { notes: "One" } }]);
});

test("an entry deleted elsewhere is written anew; the form's own Delete takes its input along", async () => {
  const { page, state, stored, db, entries, address } = await openPage("/reflection/monthly?id=old", [
    { id: "old", content: monthly("2024-03", { notes: "Spring" }) },
  ]);
  page.unlock();
  page.change({ notes: "Spring, late" });
  await db.deleteEntry("old");
  await entries.reload();
  expect(state()).toMatchObject({ isExisting: false, content: { notes: "Spring, late" } });
  await page.save();
  await settle();
  expect(await stored()).toMatchObject([{ content: { month: "2024-03", notes: "Spring, late" } }]);
  expect(address()).not.toContain("old");

  page.unlock();
  page.change({ notes: "Gone" });
  await page.deleteReflection();
  await settle();
  expect(state()).toMatchObject({ isExisting: false, isLocked: false, content: { month: "2025-01" } });
  expect(await stored()).toEqual([]);
  expect(address()).toBe("/reflection/monthly");
});
