// What keeps the weather off the player.

import type { RinkProps } from "../../api/fishing";
import { blockIds } from "../../core/blocks/registry";
import { blockSolid } from "../../core/blocks/tables";
import { planeLength } from "../../core/geometry";
import type { Vec3 } from "../../core/vec";
import { raycastRoofCell, roofCellAt } from "../../core/world/roof-cells";
import type { World } from "../../core/world/world";
import { placeAt } from "../../worldgen/places/places";
import { inShanty } from "./shanty";
import type { WinterState } from "./winter-state";

export type Shelter = "cab" | "shanty" | "indoors" | "fire";

const barrelMetres = 3.2;
const framesBetweenLooks = 20;
const highestRoof = 12;
const straightUp: Vec3 = [0, 1, 0];

export function shelter(winter: WinterState, { barrel }: RinkProps): Shelter | null {
  const { game } = winter;
  const { pos } = game.player;
  if (game.driving && game.ride === game.truck) return "cab";
  if (inShanty(winter.shanty, pos[0], pos[2])) return "shanty";
  if (game.indoors) return "indoors";
  if (winter.rinkOn && planeLength(pos[0] - barrel[0], pos[2] - barrel[1]) < barrelMetres) return "fire";
  if (--winter.shelterT <= 0) {
    winter.shelterT = framesBetweenLooks;
    winter.sheltered = roofAbove(game.world, pos) && placeAt(pos[0], pos[2], 0, game) !== null;
  }
  return winter.sheltered ? "indoors" : null;
}

function roofAbove(world: World, feet: Vec3): boolean {
  const head: Vec3 = [feet[0], feet[1] + 2, feet[2]];
  const [x, lowest, z] = head.map(Math.floor);
  for (let y = lowest; y < lowest + highestRoof; y++) {
    const id = world.get(x, y, z);
    if (!blockSolid[id] || id === blockIds.leaves || id === blockIds.ice) continue;
    // At the eaves a smooth roof fills only a part of its cell.
    const smooth = roofCellAt(world, x, y, z);
    if (!smooth || raycastRoofCell(smooth, head, straightUp, 0, highestRoof)) return true;
  }
  return false;
}
