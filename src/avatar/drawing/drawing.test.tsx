/*
 * Checks the finished pictures in a browser by reading the SVG that the renderer produces, and
 * drives the idle movement hook by itself with a fake clock. `show` draws one picture per set of
 * looks, each laid over the default ones, so that several can be compared within one document.
 * Local storage and the timers are shared by all tests and are therefore reset around each.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { render, renderHook } from "vitest-browser-react";
import { type AchievementsValue, AchievementContext } from "#/achievements/store/context";
import { ACCESSORY_IDS } from "../accessories";
import { type AvatarConfig, DEFAULT_AVATAR_CONFIG } from "../catalogue";
import { OUTFITS } from "../outfits";
import { AvatarRenderer } from "./AvatarRenderer";
import { STILL_SECOND } from "./pictureClock";
import { useIdleMovement } from "./useIdleMovement";

// The pet's state is read from here, so one left behind would add a pet to later pictures.
beforeEach(() => localStorage.clear());
// Runs after a failed test too; otherwise the following ones would wait for timeouts that never
// fire.
afterEach(() => vi.useRealTimers());

/**
 * The context holds nothing but `hasAchievement`, hence the casts: a drawing that reads another
 * member of it gets undefined here.
 */
const show = (looks: Partial<AvatarConfig>[], achievements: string[] = [], size = 60) =>
  render(
    <AchievementContext
      value={{ hasAchievement: (id) => achievements.includes(id) } as Partial<AchievementsValue> as never}
    >
      {looks.map((look, i) => (
        <AvatarRenderer key={i} config={{ ...DEFAULT_AVATAR_CONFIG, ...look }} size={size} animate />
      ))}
    </AchievementContext>,
  );

test("every picture paints with its own definitions", async () => {
  const outfits = OUTFITS.map(({ value }) => ({ outfit: value }));
  const items = ACCESSORY_IDS.map((id) => ({ accessories: { [id]: true } }));
  // The outfits come twice, so that ids fixed per outfit, and not per picture, would collide.
  const { container } = await show([...outfits, ...items, ...outfits]);
  const ids = [...container.querySelectorAll("[id]")].map(({ id }) => id);
  // Without any ids the next check would compare 0 with 0 and prove nothing.
  expect(ids.length).toBeGreaterThan(0);
  expect(ids.length).toBe(new Set(ids).size);
  for (const svg of container.querySelectorAll("svg")) {
    for (const [, id] of svg.outerHTML.matchAll(/url\(["']?#([^"')]+)/g)) {
      // The search stays within the same svg, as a definition in a neighbouring picture would also
      // satisfy the browser. The id is passed as the message, so a failure names it.
      expect(svg.querySelector(`[id="${id}"]`), id).not.toBeNull();
    }
  }
});

test("unknown parts are drawn as the usual ones, also when they are named like an object's own", async () => {
  const { container } = await show([
    {},
    { eyes: "constructor", mouth: "toString", outfit: "valueOf" },
    { hairStyle: "constructor" },
  ]);
  const [usual, unknown, otherHair] = [...container.querySelectorAll("svg")].map((svg) => svg.innerHTML);
  expect(unknown).toBe(usual);
  // The beginning of the path that "long-wavy" draws over the forehead, which is also the front
  // for unknown hair styles. Back hair has no such fallback, so with an unknown style only the
  // fringe is compared and not the whole picture.
  const fringe = "M25 28Q28 24 30 28";
  expect(usual).toContain(fringe);
  expect(otherHair).toContain(fringe);
});

test("for people who ask for less motion every picture stands still", async () => {
  // The preference for less motion isn't set here; it has to come from the surroundings the test
  // runs in.
  const { container } = await show([{}, {}], [], 300);
  for (const svg of container.querySelectorAll("svg")) {
    expect(svg.animationsPaused()).toBe(true);
    expect(svg.getCurrentTime()).toBeCloseTo(STILL_SECOND);
  }
});

test("the virtual pet stands beside those who have won it, while it lives", async () => {
  const petsOf = async (pet: object, achievements: string[]) => {
    // Has to be written before rendering, since the picture is counted right after it.
    localStorage.setItem("quillaby_gotchi_state", JSON.stringify(pet));
    const { container, unmount } = await show([{}], achievements);
    // The pet is recognised by the start of its group's transform: whoever moves it in the layer
    // must change this selector too.
    const count = container.querySelectorAll('[transform^="translate(5 75)"]').length;
    await unmount();
    return count;
  };
  expect(await petsOf({ stage: "teen" }, ["binary_master"])).toBe(1);
  expect(await petsOf({ stage: "teen" }, [])).toBe(0);
  expect(await petsOf({ stage: "teen", isDead: true }, ["binary_master"])).toBe(0);
  expect(await petsOf({ stage: "egg" }, ["binary_master"])).toBe(0);
  expect(await petsOf({ stage: "constructor" }, ["binary_master"])).toBe(0);
});

test("eyes close for a moment now and then, and open again when the movement is stopped meanwhile", async () => {
  // Only timeouts are faked, so whatever else the render helpers wait for goes on as usual.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  // Fixes the random pauses, so that the steps below can name exact times: a blink begins after
  // 2000 ms and lasts 150.
  vi.spyOn(Math, "random").mockReturnValue(0);
  const { result, act, rerender } = await renderHook((props?: { isMoving: boolean }) =>
    useIdleMovement(props?.isMoving ?? true),
  );
  const after = async (ms: number) => {
    await act(() => void vi.advanceTimersByTime(ms));
    return result.current.isBlinking;
  };
  expect(await after(1999)).toBe(false);
  expect(await after(1)).toBe(true);
  expect(await after(150)).toBe(false);
  expect(await after(2000)).toBe(true);
  // The stop falls into the middle of a blink. The eyes must still open after their 150 ms, and
  // then no further blink may come for a minute.
  await rerender({ isMoving: false });
  expect(await after(150)).toBe(false);
  expect(await after(60_000)).toBe(false);
  expect(result.current).toMatchObject({ headTilt: 0, arms: { left: 0, right: 0 } });
});
