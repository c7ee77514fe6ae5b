import { removeStored } from "#/lib/storage";
import { createStore } from "#/lib/store";
import type { Random } from "../frame/random";
import { isStepDue } from "../frame/steps";
import { addToCount, readCount } from "../frame/stored";
import { figuresOf, readSavedWorld, saveWorld } from "./savedWorld";
import { step } from "./step";
import { applyTool, buyAnts, letEnemyArrive, newWorld, type Place, type Tool, type World } from "./world";

const STEPS_A_SECOND = 30;

export interface Counters {
  ants: number;
  food: number;
  enemies: number;
  kills: number;
  level: number;
}

interface Controls {
  tool: Tool;
  showsTrails: boolean;
  speed: number;
  isPaused: boolean;
  isAdventure: boolean;
}

interface Listeners {
  /** More food than this was brought home in all games together, and it wasn't told yet. */
  onFood: (total: 5000 | 15000) => void;
  onColonyKilled: () => void;
}

/** The world lives outside the views, which see its counters and the controls. */
export function createSandbox(random: Random, listeners: Listeners) {
  let world: World =
    readSavedWorld() ?? newWorld(random, { wasAdventureUsed: false, wasColonyKilled: false });
  const controls = createStore<Controls>({
    tool: "wall",
    showsTrails: true,
    speed: 1,
    isPaused: false,
    isAdventure: world.wasAdventureUsed,
  });
  const counters = createStore<Counters>(count());
  let totalFood = readCount("antsim_total_food");
  const told = { 5000: false, 15000: false };
  let lastStep = 0;
  /** Where the stroke that is being painted has come to. */
  let stroke: Place | undefined;

  function count(): Counters {
    const { ants, enemies, foodCollected } = world;
    return { ants: ants.length, food: foodCollected, enemies: enemies.length, ...figuresOf(ants) };
  }
  const refresh = () => {
    const now = count();
    const before = counters.get();
    const names = Object.keys(now) as (keyof Counters)[];
    if (names.some((name) => now[name] !== before[name])) counters.set(now);
  };

  const noteFood = (delivered: number) => {
    totalFood = addToCount("antsim_total_food", totalFood, delivered);
    if (!told[5000] && totalFood >= 5000) {
      told[5000] = true;
      listeners.onFood(5000);
    }
    if (!told[15000] && totalFood >= 15000 && world.wasAdventureUsed) {
      told[15000] = true;
      listeners.onFood(15000);
    }
  };
  /** What the total had reached before isn't told again. */
  const recallFood = () => {
    told[5000] = totalFood >= 5000;
    told[15000] = totalFood >= 15000;
  };
  recallFood();

  return {
    controls,
    counters,
    recallFood,
    world: (): World => world,

    /** Takes the next step if it is due, and answers whether there is something to draw. */
    frame: (now: number): boolean => {
      const { speed, isPaused } = controls.get();
      if (!isStepDue(now, lastStep, 1000 / (STEPS_A_SECOND * speed))) return false;
      lastStep = now;
      if (isPaused) return true;
      const { delivered, isColonyKilled } = step(world, random);
      if (delivered > 0) noteFood(delivered);
      if (isColonyKilled) listeners.onColonyKilled();
      refresh();
      return true;
    },

    pause: () => controls.set({ isPaused: !controls.get().isPaused }),
    toggleAdventure: () => {
      const isAdventure = !controls.get().isAdventure;
      controls.set({ isAdventure });
      if (isAdventure) world.wasAdventureUsed = true;
    },
    letEnemyArrive: () => letEnemyArrive(world, random),
    buyAnts: () => {
      buyAnts(world, random);
      refresh();
    },

    /** The saved world stays until it is saved over. */
    restart: () => {
      world = newWorld(random, world);
      refresh();
    },
    startOver: () => {
      removeStored("antsim_game_state");
      world = newWorld(random, world);
      refresh();
    },
    save: () => saveWorld(world),

    /** Uses the tool on the cell, and on those between it and the last one of this stroke. */
    paint: (cell: Place) => {
      const from = stroke;
      stroke = cell;
      for (const place of from ? cellsBetween(from, cell) : [cell]) {
        applyTool(world, controls.get().tool, place, random);
      }
    },
    endStroke: () => (stroke = undefined),
  };
}

/** The way from one cell to another, without the first, over no corner: a quick hand leaves no gaps in a wall. */
function cellsBetween(from: Place, to: Place): Place[] {
  const wide = Math.abs(to.x - from.x);
  const high = Math.abs(to.y - from.y);
  const way: Place[] = [];
  let { x, y } = from;
  while (x !== to.x || y !== to.y) {
    const isSideways = (Math.abs(x - from.x) + 0.5) / wide < (Math.abs(y - from.y) + 0.5) / high;
    if (isSideways) x += Math.sign(to.x - from.x);
    else y += Math.sign(to.y - from.y);
    way.push({ x, y });
  }
  return way;
}
