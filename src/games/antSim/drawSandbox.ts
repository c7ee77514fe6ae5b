import { antPicture } from "../ants/antPicture";
import { type CellPicture, createCellPicture, openScene, pixel, type Scene, stamp } from "../ants/scene";
import { antLevelInfo, ENEMY_TYPES } from "./tables";
import { type AntSimEnemy, type AntVivEra, type CellKind, COLUMNS, ROWS, type World } from "./world";

export const CELL_PX = 8;
export const WIDTH = COLUMNS * CELL_PX;
export const HEIGHT = ROWS * CELL_PX;

/** The legend shows the same. */
export const COLORS = {
  nest: "#f59e0b",
  food: "#22c55e",
  searching: "#e2e8f0",
  carrying: "#fbbf24",
  foodTrail: "rgb(34, 197, 94)",
  homeTrail: "rgb(59, 130, 246)",
};
const GROUND = [15, 15, 20] as const;
const FOOD_TRAIL = [34, 197, 94] as const;
const HOME_TRAIL = [59, 130, 246] as const;
const SQUARES: Partial<Record<CellKind, number>> = {
  wall: pixel(55, 65, 81),
  nest: pixel(245, 158, 11),
  danger: pixel(239, 68, 68),
};

/** Draws the world into a canvas, as often as it is asked to. */
export function createSandboxView(canvas: HTMLCanvasElement): (world: World, showsTrails: boolean) => void {
  const scene = openScene(canvas, WIDTH, HEIGHT);
  const ground = createCellPicture(COLUMNS, ROWS);
  const marksOn = createMarks(scene);
  const looks = new Map<number, HTMLCanvasElement>();
  const lookOf = ({ level, hasFood }: AntVivEra) => {
    // From level 10 on they grow no more, but their colours change until level 20.
    const key = Math.min(level, 20) * 2 + Number(hasFood);
    const ready = looks.get(key) ?? drawAnt(level, hasFood, scene);
    looks.set(key, ready);
    return ready;
  };
  return (world, showsTrails) => {
    paintGround(ground, world, showsTrails);
    ground.draw(scene, { x: 0, y: 0, cellPx: CELL_PX });
    scene.context.drawImage(marksOn(world.cells), 0, 0, WIDTH, HEIGHT);
    for (const ant of world.ants) {
      stamp(scene, lookOf(ant), { x: middle(ant.x), y: middle(ant.y), dx: ant.dx, dy: ant.dy });
    }
    for (const enemy of world.enemies) drawEnemy(scene, enemy);
  };
}

const middle = (at: number): number => at * CELL_PX + CELL_PX / 2;

function paintGround(
  { pixels }: CellPicture,
  { cells, foodTrail, homeTrail }: World,
  showsTrails: boolean,
): void {
  for (let i = 0; i < pixels.length; i++) {
    const square = SQUARES[cells[i]!];
    if (square !== undefined) {
      pixels[i] = square;
      continue;
    }
    const food = showsTrails ? strength(foodTrail[i]!, 0.6) : 0;
    const home = showsTrails ? strength(homeTrail[i]!, 0.4) : 0;
    const mix = (part: 0 | 1 | 2) => {
      const below = GROUND[part] * (1 - food) + FOOD_TRAIL[part] * food;
      return below * (1 - home) + HOME_TRAIL[part] * home;
    };
    pixels[i] = pixel(mix(0), mix(1), mix(2));
  }
}

const strength = (trail: number, most: number): number => (trail > 1 ? Math.min(most, trail / 100) : 0);

/** What is finer than a cell: drawn anew only when a cell has changed. */
function createMarks({ ratio }: Scene): (cells: readonly CellKind[]) => HTMLCanvasElement {
  const canvas = document.createElement("canvas");
  canvas.width = WIDTH * ratio;
  canvas.height = HEIGHT * ratio;
  const context = canvas.getContext("2d")!;
  context.scale(ratio, ratio);
  context.strokeStyle = "white";
  let drawn: readonly CellKind[] = [];
  return (cells) => {
    if (isSame(cells, drawn)) return canvas;
    drawn = [...cells];
    context.clearRect(0, 0, WIDTH, HEIGHT);
    cells.forEach((kind, i) => {
      const x = (i % COLUMNS) * CELL_PX;
      const y = Math.floor(i / COLUMNS) * CELL_PX;
      if (kind === "food") disc(context, COLORS.food, { x: x + 4, y: y + 4, radius: 3 });
      if (kind === "danger") cross(context, x, y);
    });
    return canvas;
  };
}

/** A plain loop, for it runs with every picture. */
function isSame(cells: readonly CellKind[], before: readonly CellKind[]): boolean {
  for (let i = 0; i < cells.length; i++) if (cells[i] !== before[i]) return false;
  return true;
}

function cross(context: CanvasRenderingContext2D, x: number, y: number): void {
  context.beginPath();
  context.moveTo(x + 1.5, y + 1.5);
  context.lineTo(x + 6.5, y + 6.5);
  context.moveTo(x + 6.5, y + 1.5);
  context.lineTo(x + 1.5, y + 6.5);
  context.stroke();
}

function drawAnt(level: number, hasFood: boolean, scene: Scene): HTMLCanvasElement {
  const { color } = antLevelInfo(level);
  return antPicture(
    {
      body: hasFood ? COLORS.carrying : color,
      scale: 0.6 * (1 + Math.min(0.05 * level, 0.5)),
      crumb: hasFood ? COLORS.food : undefined,
      ring: level >= 5 ? color : undefined,
    },
    scene,
  );
}

function drawEnemy({ context }: Scene, enemy: AntSimEnemy): void {
  const { radius } = ENEMY_TYPES[enemy.size];
  const x = middle(enemy.x);
  const y = middle(enemy.y);
  disc(context, "#dc2626", { x, y, radius });
  for (const side of [-1, 1]) {
    disc(context, "white", { x: x + side * radius * 0.4, y: y - radius * 0.2, radius: radius * 0.25 });
  }
  const left = enemy.hp / enemy.maxHp;
  const width = 2 * radius + 4;
  const top = enemy.y * CELL_PX - radius - 4;
  context.fillStyle = "#1f2937";
  context.fillRect(x - width / 2, top, width, 3);
  context.fillStyle = left > 0.5 ? "#22c55e" : left > 0.25 ? "#eab308" : "#ef4444";
  context.fillRect(x - width / 2, top, width * Math.max(0, left), 3);
}

function disc(
  context: CanvasRenderingContext2D,
  color: string,
  { x, y, radius }: { x: number; y: number; radius: number },
): void {
  context.fillStyle = color;
  context.beginPath();
  context.arc(x, y, radius, 0, 2 * Math.PI);
  context.fill();
}
