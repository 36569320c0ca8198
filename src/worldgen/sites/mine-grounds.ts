// What the two uses of the old mine's hollow have in common: the levelled floor, the fence with its gate, the parked
// dozer, and the ring around the floor in which each clears away what the other left.

import { blockIds } from "../../core/blocks/registry";
import { trunkBlocks } from "../../core/blocks/sets";
import { blockSet } from "../../core/blocks/tables";
import { forEachColumn, grownRect, inRect, type Rect } from "../../core/geometry";
import { oldMine } from "../../core/valley/layout";
import type { WorldWriter } from "../../core/world/writer";
import { vehicleFootprints } from "../builder/builder-parking";
import { clearColumn } from "../parts/earthworks";
import { fillColumn } from "../parts/kit";
import { groundBlocks, groundTop } from "../terrain/ground";

/** The floor that is levelled for the lot. Like every `Rect` it is half-open. */
export const mineFenceRect = grownRect(oldMine.hollow, 2);

/** The fence stands on the edge cells of this rectangle. */
export const mineFenceLine = grownRect(mineFenceRect, 8);

/** The gap in the east side of the fence, where the haul track comes in. */
const mineGateSpan = { from: 688, to: 698 };

/** The reopened mine's pipe from its settling pond toward the east rim. */
export const pondOutflow: Rect = { x0: 198, z0: 701, x1: 203, z1: 702 };

/** Leftovers are looked for up to this level. */
export const leftoversTop = oldMine.floor + 14;

// biome-ignore format: table
const junkBlocks = blockSet(
  "wool_white", "wool_blue", "wool_green", "wool_yellow", "wool_red", "coal", "metal_rust", "metal", "crate", "planks",
  "fridge", "sofa", "bed", "stove",
);

/** What a mound and its gas vents leave behind, beside junk. */
const moundRemains = blockSet("coarse_dirt", "mud", "dirt", "gravel", "metal_dark");

/** Tops of the land that no mound is made of. */
const landSurfaces = blockSet("grass", "podzol", "mossy_stone", "cobble");

const fenceBlocks = blockSet("fence", "metal", "metal_dark");

const { fence, metal, metal_dark } = blockIds;

/** Takes the junk off the slopes around the floor, which levelling does not reach; then calls `more` for the column. */
export function clearLeftovers(world: WorldWriter, more: (x: number, z: number) => void): void {
  forEachColumn({ x0: 148, z0: 662, x1: 202, z1: 714 }, (x, z) => {
    if (inRect(mineFenceRect, x, z)) return;
    scrapeOffMound(world, x, z);
    clearColumn(world, x, oldMine.floor + 1, leftoversTop, z, junkBlocks);
    more(x, z);
  });
}

/** Soil on the land or on the liner was dumped there. Left lying, it would hang where the junk under it is gone. */
function scrapeOffMound(world: WorldWriter, x: number, z: number): void {
  // Bare soil or gravel looks like the mound on it; there only the record of the smooth ground tells them apart.
  const recordedGround = world.roofWorld.surfaceBlueprint?.base[x + world.W * z];
  for (let y = leftoversTop; y >= oldMine.floor; y--) {
    const block = world.get(x, y, z);
    const isLiner = block === metal_dark && groundBlocks[world.get(x, y - 1, z)];
    if (y !== recordedGround && !landSurfaces[block] && !isLiner) continue;
    clearColumn(world, x, y + 1, leftoversTop, z, moundRemains);
    return;
  }
}

/** The level of a column's ground, or of the liner on it. */
export function linedGroundTop(world: WorldWriter, x: number, z: number): number {
  const ground = groundTop(world, x, z);
  return world.get(x, ground + 1, z) === metal_dark ? ground + 1 : ground;
}

/** Removes the fence and the gate posts, so that the ground under them can be dug. */
export function takeDownMineFence(world: WorldWriter): void {
  forEachFenceColumn((x, z) => {
    const ground = groundTop(world, x, z);
    clearColumn(world, x, ground + 1, ground + 4, z, fenceBlocks);
  });
}

export function fenceMineHollow(world: WorldWriter, sign: number): void {
  const east = mineFenceLine.x1 - 1;
  forEachFenceColumn((x, z) => {
    const ground = groundTop(world, x, z);
    if (trunkBlocks[world.get(x, ground + 1, z)] || trunkBlocks[world.get(x, ground + 2, z)]) return;
    fillColumn(world, x, ground + 1, ground + 2, z, fence);
  });
  for (const z of [mineGateSpan.from - 1, mineGateSpan.to + 1]) {
    const ground = groundTop(world, east, z);
    fillColumn(world, east, ground + 1, ground + 3, z, metal);
    world.gset(east, ground + 4, z, metal_dark);
  }
  const signGround = groundTop(world, east + 2, 685);
  for (const z of [684, 685]) {
    world.gset(east + 2, signGround + 1, z, fence);
    world.gset(east + 2, signGround + 2, z, sign);
  }
}

function forEachFenceColumn(visit: (x: number, z: number) => void): void {
  const enclosure = grownRect(mineFenceLine, -1);
  forEachColumn(mineFenceLine, (x, z) => {
    const inGate = x === mineFenceLine.x1 - 1 && z >= mineGateSpan.from && z <= mineGateSpan.to;
    if (!inRect(enclosure, x, z) && !inGate) visit(x, z);
  });
}

/** Parks the dozer facing west, its tracks on the level `base`. With `clear` it first makes room for itself. */
export function parkMineDozer(world: WorldWriter, x: number, z: number, base: number, clear = false): void {
  if (clear) {
    const room = { x0: x - 2, z0: z - 1, x1: x + 4, z1: z + 2 };
    forEachColumn(room, (roomX, roomZ) => clearColumn(world, roomX, base, base + 12, roomZ));
  }
  // Hidden in the model, this block keeps people from walking through it.
  world.gset(x + 1, base + 1, z, metal_dark);
  const foot = vehicleFootprints.get("dozer");
  world.park?.({ kind: "dozer", x: x + 1, y: base, z: z + 0.5, yaw: -Math.PI / 2, foot });
}
