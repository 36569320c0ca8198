// Lists the feet, hooves and wheels that part the grass: the player's first, then everybody else's by distance.
import { planeLength } from "../../core/geometry";
import type { GrassPusher } from "./grass-carpet";
import type { UnderfootGame } from "./underfoot-game";

/** Where the player has stepped, and how many seconds ago. The grass there rises again slowly. */
export interface TrailPoint {
  x: number;
  z: number;
  age: number;
}

/** The wild animals that are heavy enough, each with the radius that it parts. */
// biome-ignore format: table
const grassPusherAnimals: ReadonlyMap<string, number> = new Map([
  ["deer", 0.8], ["bear", 0.8], ["turkey", 0.4], ["rabbit", 0.4], ["goat", 0.4],
  ["cougar", 0.4], ["gator", 0.4], ["beaver", 0.4], ["turtle", 0.4],
]);

const mostOwnPushers = 4;
const othersRange = 18;

/** `trail` runs from the newest step to the oldest. */
export function listPushers(game: UnderfootGame, trail: readonly TrailPoint[]): GrassPusher[] {
  return [...ownPushers(game, trail), ...otherPushers(game)];
}

function ownPushers(game: UnderfootGame, trail: readonly TrailPoint[]): GrassPusher[] {
  const { ride, player } = game;
  if (game.driving) return ride === game.boat ? [] : [[ride.x, ride.z, 2.2, 1]];
  const [x, y, z] = player.pos;
  if (y - game.world.surfaceY(x, z) >= 2.2) return [];
  const pushers: GrassPusher[] = [[x, z, player.crouching ? 0.6 : 0.75, 1]];
  for (const step of trail) {
    const strength = 0.9 * Math.exp(-step.age / 2.2);
    if (strength > 0.05 && pushers.length < mostOwnPushers) pushers.push([step.x, step.z, 0.55, strength]);
  }
  return pushers;
}

function otherPushers({ player, farm, peopleDrawn, wildlife }: UnderfootGame): GrassPusher[] {
  const pushers: GrassPusher[] = [];
  const [playerX, , playerZ] = player.pos;
  const add = (body: { x: number; z: number }, radius: number) => {
    const dx = body.x - playerX;
    const dz = body.z - playerZ;
    if (dx * dx + dz * dz < othersRange ** 2) pushers.push([body.x, body.z, radius, 1]);
  };
  for (const cow of farm.cows) add(cow, 0.9);
  for (const person of peopleDrawn) add(person, 0.45);
  for (const animal of wildlife.list) {
    const radius = grassPusherAnimals.get(animal.type);
    if (radius !== undefined && !animal.dead) add(animal, radius);
  }
  const distanceTo = ([x, z]: GrassPusher) => planeLength(x - playerX, z - playerZ);
  return pushers.sort((a, b) => distanceTo(a) - distanceTo(b));
}
