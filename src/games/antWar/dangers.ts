/*
 * Moves the predators and hazards of the ant war and lets them hurt ants. A predator's turn hunts,
 * moves and then takes the soldiers' answer; hazards act on whatever is within their reach until
 * their time runs out. Both are also brought in here by chance. Everything changes the war in
 * place, and most amounts are scaled by war.speed so that a faster war is not a milder one.
 */
import { resolvePredatorFight } from "./fights";
import { distance, limitHeading, turnTo, within } from "./grid";
import { wander } from "./moves";
import {
  ANT_WAR_SURFACE_HEIGHT as HEIGHT,
  ANT_WAR_WORLD_WIDTH as WIDTH,
  type PredatorKind,
  PREDATORS,
} from "./tables";
import type { AntWar, AntWarAnt, AntWarHazard, AntWarPredator, Place } from "./war";
import { anyHeading } from "./world";

/**
 * A new list of the same ants: changes to an ant reach the war, changes to the list do not.
 */
export const antsOutside = (war: AntWar): AntWarAnt[] =>
  [...war.ants.black, ...war.ants.red].filter((ant) => !ant.underground);

const anyPlace = (war: AntWar): Place => ({ x: war.random() * WIDTH, y: war.random() * HEIGHT });

/** A predator's turn among the ants on the surface. */
export function updateAntWarPredator(war: AntWar, predator: AntWarPredator, ants: AntWarAnt[]): void {
  // An antlion stays where it is and is not struck back here.
  if (predator.type === "antlion") return pullIn(war, predator, ants);
  // Hunting comes first because it sets the heading that is limited and walked below, and names
  // the ant that was bitten. The soldiers' reach is then measured from the new position.
  const bitten = hunt(war, predator, ants);
  const { speed } = PREDATORS[predator.type];
  limitHeading(predator);
  predator.x = within(5, WIDTH - 5, predator.x + speed * war.speed * predator.dx);
  predator.y = within(5, HEIGHT - 5, predator.y + speed * war.speed * predator.dy);
  for (const ant of ants) {
    // A soldier that has just been killed still strikes back.
    if (ant.type !== "soldier" || (ant.health <= 0 && ant !== bitten)) continue;
    if (distance(ant, predator) <= 2) resolvePredatorFight(war, ant, predator);
  }
}

function pullIn(war: AntWar, antlion: AntWarPredator, ants: AntWarAnt[]): void {
  const { range, damage } = PREDATORS.antlion;
  for (const ant of ants) {
    if (ant.health <= 0 || distance(ant, antlion) > range) continue;
    ant.health -= damage * 0.1 * war.speed;
    // The pull grows with the distance: an ant 4 to the left of the antlion gains 0.2 in dx. It
    // changes the heading only, so the ant may still walk out.
    ant.dx += (antlion.x - ant.x) * 0.05;
    ant.dy += (antlion.y - ant.y) * 0.05;
  }
}

/** Goes after the nearest ant, and answers it if it was near enough to bite. */
function hunt(war: AntWar, predator: AntWarPredator, ants: AntWarAnt[]): AntWarAnt | undefined {
  // Also the limit of sight: an ant 25 or more away is not noticed. Each nearer one lowers the
  // limit, so the last one kept is the nearest.
  let nearest = 25;
  let prey: AntWarAnt | undefined;
  for (const ant of ants) {
    if (ant.health <= 0) continue;
    const away = distance(predator, ant);
    if (away >= nearest) continue;
    nearest = away;
    prey = ant;
  }
  if (!prey) {
    wander(war, predator, 0.1);
    return undefined;
  }
  turnTo(predator, prey, 0.8);
  const { range, damage } = PREDATORS[predator.type];
  // Prey in sight but out of range has already turned the predator towards it; it just is not
  // bitten yet.
  if (nearest >= range) return undefined;
  prey.health -= damage * 0.1 * war.speed;
  if (prey.health <= 0) predator.killCount += 1;
  return prey;
}

/** A new predator comes when few are left. */
export function mayBringPredator(war: AntWar): void {
  if (war.predators.length >= 5 || war.random() >= 0.002 * war.speed) return;
  // The second draw happens only if the first fails, which makes 50% spiders, 35% caterpillars and
  // 15% antlions.
  const type: PredatorKind = war.random() < 0.5 ? "spider" : war.random() < 0.7 ? "caterpillar" : "antlion";
  const { health } = PREDATORS[type];
  war.predators.push({
    id: Date.now(),
    type,
    ...anyPlace(war),
    dx: anyHeading(war.random),
    dy: anyHeading(war.random),
    health,
    maxHealth: health,
    killCount: 0,
  });
}

/** A step, a cloud or a mower out of the gardener's world. */
export function mayBringHazard(war: AntWar): void {
  if (war.random() >= 0.001 * war.speed) return;
  // One draw for the type: 60% footsteps, 30% pesticide, 10% lawnmowers.
  const draw = war.random();
  const place = anyPlace(war);
  // The extra fields are spread last, so an edge replaces one coordinate and one direction. With {
  // x: 0, dx: 1 } the mower keeps its random y and crosses from the left.
  const bring = (type: AntWarHazard["type"], duration: number, more?: Partial<AntWarHazard>) =>
    war.hazards.push({
      id: Date.now(),
      type,
      ...place,
      dx: 0,
      dy: 0,
      duration,
      maxDuration: duration,
      ...more,
    });
  if (draw < 0.6) bring("footstep", 30);
  else if (draw < 0.9) bring("pesticide", 200);
  else {
    const edges = [
      { x: 0, dx: 1 },
      { x: WIDTH, dx: -1 },
      { y: 0, dy: 1 },
      { y: HEIGHT, dy: -1 },
    ];
    bring("lawnmower", 300, edges[Math.floor(war.random() * edges.length)]);
  }
}

/** A foot crushes only while it comes down. */
const FOOT_DOWN = 25;

export function updateHazards(war: AntWar): void {
  const { speed, predators } = war;
  const ants = antsOutside(war);
  for (const hazard of war.hazards) {
    // Time is taken off before the hazard acts. At speed 1 a footstep goes from 30 to 29 and
    // crushes at 29, 28, 27 and 26, then only lingers.
    hazard.duration -= speed;
    const near = <Thing extends Place>(things: readonly Thing[], reach: number) =>
      things.filter((thing) => distance(thing, hazard) <= reach);
    if (hazard.type === "lawnmower") {
      // Way and time both scale with speed, so a mower covers 150 in its 300 whatever the speed.
      hazard.x += hazard.dx * 0.5 * speed;
      hazard.y += hazard.dy * 0.5 * speed;
      for (const victim of [...near(ants, 8), ...near(predators, 8)]) victim.health = 0;
    } else if (hazard.type === "pesticide") {
      // An ant that stays in the cloud throughout loses about 100 health, 0.5 for each of its 200.
      for (const ant of near(ants, 6)) ant.health -= 0.5 * speed;
    } else if (hazard.duration > FOOT_DOWN) {
      for (const ant of near(ants, 4)) ant.health = 0;
      for (const predator of near(predators, 4)) predator.health -= 10;
    }
  }
  // Filtered after the loop, so a hazard still acts in the update in which its time runs out.
  war.hazards = war.hazards.filter(({ duration }) => duration > 0);
}
