/*
 * Plays the ant world without any view: some tests call single steps on a hand-made world, others
 * drive a whole sandbox through its frames, strokes and saves. Chance is handed in as a function,
 * so a test can fix the rolls and expect exact numbers. Local storage is the one thing that two
 * sandboxes share, which is how a later visit is played, and it is emptied before each test.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { createSandbox } from "./game";
import { step } from "./step";
import { stepAnt } from "./stepAnt";
import { stepEnemy } from "./stepEnemy";
import { antXpForLevel, ENEMY_TYPES, type EnemySize } from "./tables";
import {
  type AntSimEnemy,
  type AntVivEra,
  applyTool,
  buyAnts,
  indexOf,
  letEnemyArrive,
  newAnt,
  newWorld,
  type World,
} from "./world";

/**
 * The middle roll cancels every `random() - 0.5`, so ants go straight on. It is also too high for
 * a birth (below 0.02) or for a level 1 ant to chase (below 0.35).
 */
const half = () => 0.5;
/**
 * Above every chance in the rules: nobody is born, caught or sent chasing.
 */
const never = () => 0.999;
const begin = () => newWorld(half, { wasAdventureUsed: false, wasColonyKilled: false });
/**
 * The patch is spread last, so it wins over what a new ant gets.
 */
const antAt = (x: number, y: number, patch: Partial<AntVivEra> = {}) => ({
  ...newAnt({ x, y }, 1, half),
  ...patch,
});
const enemyAt = (x: number, y: number, size: EnemySize): AntSimEnemy => {
  const { hp } = ENEMY_TYPES[size];
  return { x, y, dx: 1, dy: 0, size, killCount: 0, id: 1, hp, maxHp: hp };
};
const count = (world: World, kind: string) => world.cells.filter((cell) => cell === kind).length;

beforeEach(() => localStorage.clear());

test("a new world has a nest, four patches of food and fifty ants", () => {
  const world = begin();
  expect([count(world, "nest"), count(world, "food"), world.ants.length]).toEqual([9, 100, 50]);
  expect(world.foodSources.reduce((sum, { amount }) => sum + amount, 0)).toBe(5000);
});

test("ants find the food and carry it home, and never leave the world", () => {
  // Good enough for a colony, and the same every time.
  let seed = 1;
  // Products stay below 2 ** 53, so the remainder is exact and the run is the same on every
  // machine.
  const random = () => (seed = (seed * 48271) % 2147483647) / 2147483647;
  const world = newWorld(random, { wasAdventureUsed: false, wasColonyKilled: false });
  let delivered = 0;
  for (let i = 0; i < 3000; i++) delivered += step(world, random).delivered;
  expect(delivered).toBeGreaterThan(50);
  // The steps report units one by one and the world keeps its own sum; both have to agree.
  expect(world.foodCollected).toBe(delivered);
  expect(
    world.ants.every(
      ({ x, y, dx, dy }) => x >= 2 && x <= 77 && y >= 2 && y <= 57 && dx ** 2 + dy ** 2 < 1.01,
    ),
  ).toBe(true);
  // Each food cell has exactly one source, also after some were eaten up.
  expect(world.foodSources).toHaveLength(count(world, "food"));
});

test("the last unit empties its cell, and what comes home makes an ant wiser", () => {
  const world = begin();
  // With one unit left, taking it brings the amount to 0, and the source and its cell go together.
  world.foodSources = [{ x: 15, y: 15, amount: 1 }];
  const ant = antAt(15.5, 15.5);
  expect(stepAnt(world, ant, never)).toBe("stays");
  expect([ant.hasFood, world.cells[indexOf(15, 15)], world.foodSources]).toEqual([true, "empty", []]);
  // Level 2 costs floor(10 * 1.5) = 15, so the one point for this delivery lifts 14 to the next
  // level and starts again at 0.
  const homecomer = antAt(40.5, 30.5, { hasFood: true, xp: 14 });
  expect(stepAnt(world, homecomer, never)).toBe("delivers");
  expect(homecomer).toMatchObject({ hasFood: false, level: 2, xp: 0 });
  world.cells[indexOf(20, 20)] = "danger";
  expect(stepAnt(world, antAt(20.5, 20.5), never)).toBe("dies");
});

test("an ant goes around a wall", () => {
  const world = begin();
  for (let y = 18; y < 23; y++) world.cells[indexOf(30, y)] = "wall";
  // The next stride would end at x = 30.3, inside the wall. The first detour is a quarter turn,
  // which leaves the heading almost purely along y.
  const ant = antAt(29.8, 20.5, { dx: 1, dy: 0 });
  stepAnt(world, ant, half);
  expect(world.cells[indexOf(ant.x, ant.y)]).toBe("empty");
  expect(Math.abs(ant.dy)).toBeCloseTo(1);
});

test("those who kill an enemy together share what it is worth", () => {
  const fight = (ants: AntVivEra[]) => {
    const world = { ...begin(), ants };
    const enemy = enemyAt(20, 20, "large");
    // Starts at 1, because the call that ends the loop is a step too.
    let steps = 1;
    while (stepEnemy(world, enemy, never)) steps++;
    return { steps, ants };
  };
  const alone = fight([antAt(20.5, 20)]);
  // One ant of strength 1 takes 0.1 of 20 hit points a step.
  expect(alone.steps).toBe(200);
  // 40 points pay 15 for level 2 and 22 for level 3, and 3 are left.
  expect(alone.ants[0]).toMatchObject({ level: 3, xp: 3, kills: 1 });
  expect(fight([0, 1, 2].map(() => antAt(20.5, 20))).ants.map(({ xp }) => xp)).toEqual([13, 13, 13]);
  // The experience for level 21 is there, but kills don't lift an ant beyond level 20.
  const [legend] = fight([antAt(20.5, 20, { level: 20, xp: antXpForLevel(21) })]).ants;
  expect(legend!.level).toBe(20);
});

test("the last ant's death is told once in a game", () => {
  const world = { ...begin(), ants: [antAt(20.5, 20)], enemies: [enemyAt(20, 20, "large")] };
  // It doesn't chase, and it is caught.
  const unlucky = vi.fn(half).mockReturnValueOnce(0.99).mockReturnValueOnce(0.5).mockReturnValue(0.01);
  // The rolls are used in this order: 0.99 refuses the chase, 0.5 keeps the ant straight, and 0.01
  // is below the 0.06 with which a large enemy kills a level 1 ant. Another roll added in between
  // would break the test.
  expect(step(world, unlucky).isColonyKilled).toBe(true);
  world.ants.push(antAt(20.5, 20));
  expect(step(world, unlucky).isColonyKilled).toBe(false);
});

test("ants cost food, and there are never more than 500", () => {
  const world = begin();
  // Without food nothing is bought.
  buyAnts(world, half);
  expect(world.ants).toHaveLength(50);
  world.foodCollected = 2500;
  buyAnts(world, half);
  // Twenty ants cost 1000 units.
  expect([world.ants.length, world.foodCollected]).toEqual([70, 1500]);
  world.ants = Array.from({ length: 490 }, () => antAt(40, 30));
  buyAnts(world, half);
  // Only ten more fit, yet the price is the full 1000.
  expect([world.ants.length, world.foodCollected]).toEqual([500, 500]);
});

test("eight enemies are enough to come by themselves, and none comes for nobody", () => {
  const world = begin();
  for (let i = 0; i < 10; i++) letEnemyArrive(world, half);
  expect(world.enemies).toHaveLength(8);
  const empty = { ...begin(), ants: [] };
  letEnemyArrive(empty, half);
  expect(empty.enemies).toEqual([]);
});

test("tools change cells and their food together; the nest stays", () => {
  const world = begin();
  applyTool(world, "wall", { x: 15, y: 15 }, half);
  applyTool(world, "food", { x: 1, y: 1 }, half);
  applyTool(world, "danger", { x: 40, y: 30 }, half);
  // The wall removes a food cell with its source, the new food makes up for it, and the danger on
  // the nest is ignored.
  expect([count(world, "food"), world.foodSources.length, count(world, "danger")]).toEqual([100, 100, 0]);
  applyTool(world, "enemy_small", { x: 1, y: 1 }, half);
  // The eraser takes the food and the enemy standing on it in one go.
  applyTool(world, "eraser", { x: 1, y: 1 }, half);
  expect([world.foodSources.length, world.enemies]).toEqual([99, []]);
});

const quiet = { onFood: vi.fn(), onColonyKilled: vi.fn() };

test("a quick stroke leaves no gap, and places one enemy in each cell", () => {
  const game = createSandbox(half, quiet);
  game.paint({ x: 2, y: 2 });
  game.paint({ x: 6, y: 4 });
  game.paint({ x: 6, y: 4 });
  // The first cell, then four steps across and two down make 7. Painting the last cell again adds
  // nothing.
  expect(count(game.world(), "wall")).toBe(7);
  // Without this the next paint would continue from (6, 4) and leave an enemy in each cell down to
  // (6, 9).
  game.endStroke();
  game.controls.set({ tool: "enemy_large" });
  game.paint({ x: 6, y: 9 });
  game.paint({ x: 6, y: 9 });
  expect(game.world().enemies).toHaveLength(1);
});

test("leaving keeps the world, without its trails; R forgets it, the button doesn't", () => {
  const game = createSandbox(half, quiet);
  game.toggleAdventure();
  game.paint({ x: 2, y: 2 });
  // About two seconds of play, so that there are trails to lose.
  for (let now = 1000; now < 3000; now += 1000 / 30) game.frame(now);
  game.save();
  const { ants, cells, homeTrail } = game.world();
  expect(homeTrail.some(Boolean)).toBe(true);
  const later = createSandbox(half, quiet);
  expect(later.world()).toMatchObject({ ants, cells, wasAdventureUsed: true });
  expect([later.world().homeTrail.some(Boolean), later.controls.get().isAdventure]).toEqual([false, true]);
  later.restart();
  // A third sandbox reads what is stored, so the old ants show that restarting touched only the
  // world in memory.
  expect(createSandbox(half, quiet).world().ants).toEqual(ants);
  later.startOver();
  expect(localStorage.getItem("antsim_game_state")).toBeNull();
});

test("a display of 60 Hz shows 30 steps a second, though its frames jitter", () => {
  const game = createSandbox(half, quiet);
  let steps = 0;
  // The shift of -1, 0 or 1 ms makes two frames last 32.3 or 35.3 ms. Even the shorter gap has to
  // count as a full step of 33.3 ms, and a single frame must not.
  for (let i = 0; i < 60; i++) steps += Number(game.frame(1000 + (i * 1000) / 60 + (i % 3) - 1));
  expect(steps).toBe(30);
});

test("food is counted over all games, and the great sum is told once adventure was used", () => {
  // One unit short of the great sum and far beyond 5000, which therefore isn't told again.
  localStorage.setItem("antsim_total_food", "14999");
  const onFood = vi.fn();
  const game = createSandbox(never, { ...quiet, onFood });
  const deliver = (now: number) => {
    game.world().ants = [antAt(40.5, 30.5, { hasFood: true })];
    game.frame(now);
  };
  deliver(1000);
  // The sum is reached, but without adventure the notice waits.
  expect([localStorage.getItem("antsim_total_food"), onFood.mock.calls]).toEqual(["15000", []]);
  game.toggleAdventure();
  deliver(2000);
  deliver(3000);
  // Told with the delivery at 15001, and not again at 15002.
  expect(onFood.mock.calls).toEqual([[15000]]);
});

test("a world that makes no sense isn't played, and stays stored until the next one is saved", () => {
  // Text that can't be parsed is logged on purpose; this keeps the test output quiet.
  vi.spyOn(console, "error").mockImplementation(() => undefined);
  createSandbox(half, quiet).save();
  const saved = JSON.parse(localStorage.getItem("antsim_game_state")!);
  // Each one spoils a single thing in a world that could otherwise be played.
  const wrong = [
    { ...saved, ants: [] },
    { ...saved, ants: [{ ...saved.ants[0], x: null }] },
    { ...saved, grid: saved.grid.slice(1) },
    { ...saved, grid: saved.grid.with(0, saved.grid[0].with(0, "lava")) },
    { ...saved, enemies: [{ ...enemyAt(1, 1, "small"), size: "huge" }] },
    { ...saved, nestPos: { x: 400, y: 1 } },
  ];
  // The 7 marks the stored world: a 0 below proves that a new one was made instead.
  for (const text of ["{", ...wrong.map((world) => JSON.stringify({ ...world, foodCollected: 7 }))]) {
    localStorage.setItem("antsim_game_state", text);
    expect(createSandbox(half, quiet).world()).toMatchObject({ foodCollected: 0, nest: { x: 40, y: 30 } });
    expect(localStorage.getItem("antsim_game_state")).toBe(text);
  }
  const { ants, grid } = saved;
  // Ants and grid are enough, the rest has defaults.
  localStorage.setItem("antsim_game_state", JSON.stringify({ ants, grid }));
  expect(createSandbox(half, quiet).world()).toMatchObject({ ants, enemies: [], foodSources: [] });
});
