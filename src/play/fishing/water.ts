// Reading the water at a point: how deep it is, what it is called, what cover it has and which hot spots are near.

import type { HotSpots, WaterColumn } from "../../api/fishing-conditions";
import { blockIds } from "../../core/blocks/registry";
import type { NamedWater } from "../../core/fish/classify-water";
import { outfallSpots } from "../../core/fish/outfall-spots";
import type { HotSpot } from "../../core/fish/species-types";
import type { WaterKind } from "../../core/fish/waters";
import { isFreshWater, waterLabels } from "../../core/fish/waters";
import { ellipseRadius, nearestOnPolyline, planeLength } from "../../core/geometry";
import { clamp01 } from "../../core/math";
import { worldDims } from "../../core/valley/dimensions";
import { farmPond, inflowRiver, townLake } from "../../core/valley/layout";
import type { Vec3 } from "../../core/vec";
import type { World } from "../../core/world/world";

/**
 * Answers questions about water from the block grid and the valley's plan. waterColumn scans one
 * column from the top down, and standsOnIce builds on it. Names for unplanned water come from
 * distances to the pond, the lake and the river, while cover and lamps are counted block by block
 * around the point. Nothing is cached or changed, so each answer reflects the grid at the time of
 * the call. The grid is narrowed to its size and get, so a test can supply a simple function.
 */
export type BlockGrid = Pick<World, "W" | "D" | "H" | "get">;

const dockHotSpot = { x: 816, z: 956, r: 34 };

/** A lamp draws fish from this far, and is looked for in the columns up to one less away. */
const lampRadius = 9;

const { air, water, ice, lily_pad: lilyPad, lamp, lamp_post: lampPost } = blockIds;

export function waterColumn(world: BlockGrid, pointX: number, pointZ: number): WaterColumn | null {
  const x = Math.floor(pointX);
  const z = Math.floor(pointZ);
  // Written as a negated test so that NaN, which fails every comparison, also gives null.
  if (!(x >= 0 && x < world.W && z >= 0 && z < world.D)) return null;
  let top = world.H - 2;
  let block = world.get(x, top, z);
  // Lily pads are passed over like air, so the water beneath them still counts as open.
  while (top > 1 && (block === air || block === lilyPad)) block = world.get(x, --top, z);

  // Ice counts as frozen water only with water directly below it; ice on solid ground is land.
  const frozen = block === ice && world.get(x, top - 1, z) === water;
  if (block !== water && !frozen) return { land: true, y: top + 1, block };
  let depth = 0;
  for (let y = frozen ? top - 1 : top; y > 1 && world.get(x, y, z) === water; y--) depth++;
  // The y is the top face of the highest block, ice included, but depth counts water alone. Water
  // in blocks 43 to 45 gives y 46 and depth 3.
  return { land: false, y: top + 1, depth, ice: frozen };
}

export function standsOnIce({ world, player: { pos } }: { world: BlockGrid; player: { pos: Vec3 } }): boolean {
  const under = waterColumn(world, pos[0], pos[2]);
  return under !== null && !under.land && under.ice;
}

/** For water that the valley's plan does not name, such as a pool that the player has dug. */
export function nameUnplannedWater(x: number, z: number, y?: number): NamedWater {
  // The plan comes first; height matters only where nothing planned is near, and then low water
  // counts as surf.
  const type = nearestPlannedWater(x, z) ?? (y !== undefined && y <= worldDims.SEA + 2 ? "surf" : null);
  return type ? { type, label: waterLabels[type] } : { type: "lake", label: "Open water" };
}

/**
 * The order settles overlaps: pond before lake, lake before river. Margins around each shape take
 * in water dug close to its banks.
 */
function nearestPlannedWater(x: number, z: number): WaterKind | null {
  if (planeLength(x - farmPond.cx, z - farmPond.cz) < farmPond.r + 4) return "pond";
  if (ellipseRadius(townLake, x, z, 8) < 1) return "lake";
  const { d, at } = nearestOnPolyline(inflowRiver, x, z);
  if (d < inflowRiver.width + 6) return at < 2 ? "creek" : "river";
  return null;
}

/** Six of the 25 columns around the point with weeds, rock, wood or a bank at the surface give full cover. */
export function coverAround(world: BlockGrid, pointX: number, pointZ: number, surface: number): number {
  const isCover = (block: number) => block !== air && block !== water;
  const y = Math.floor(surface);
  let columns = 0;
  for (let z = Math.floor(pointZ) - 2; z <= pointZ + 2; z++) {
    for (let x = Math.floor(pointX) - 2; x <= pointX + 2; x++) {
      // Two layers are checked, the one at the surface's whole height and the one below, and a
      // column counts once even if both hold cover. Three columns give 0.5.
      if (isCover(world.get(x, y - 1, z)) || isCover(world.get(x, y, z))) columns++;
    }
  }
  return clamp01(columns / 6);
}

export function hotSpotsAt(world: BlockGrid, x: number, z: number, y: number, type: WaterKind): HotSpots {
  const hot: HotSpots = {};
  const add = (name: HotSpot, distance: number, radius: number) => {
    // The factor 1.25 gives full strength within the inner fifth of the radius, then a straight
    // fall to 0 at the edge. For the dock's 34, that is 1 up to 6.8 away and 0.625 at 17.
    if (distance < radius) hot[name] = Math.min(1, 1.25 * (1 - distance / radius));
  };
  const addPipe = (name: "drain" | "outfall") => {
    const { mx, mz, r } = outfallSpots[name];
    if (mx !== undefined && mz !== undefined) add(name, planeLength(x - mx, z - mz), r);
  };
  if (type === "river") addPipe("drain");
  if (type === "lake") addPipe("outfall");
  if (type === "harbor") add("dock", planeLength(x - dockHotSpot.x, z - dockHotSpot.z), dockHotSpot.r);
  // Lamps are sought only in salt water, which spares fresh water the scan of 17 by 17 columns.
  if (!isFreshWater(type)) add("lights", lampDistance(world, Math.floor(x), Math.floor(z), Math.floor(y)), lampRadius);
  return hot;
}

/**
 * Returns lampRadius itself when no lamp is found, and the strict comparison in add then leaves
 * the lights out.
 */
function lampDistance(world: BlockGrid, x: number, z: number, surface: number): number {
  let nearest = lampRadius;
  for (let dz = 1 - lampRadius; dz < lampRadius; dz++) {
    for (let dx = 1 - lampRadius; dx < lampRadius; dx++) {
      const distance = planeLength(dx, dz);
      // Testing the distance here skips columns no nearer than the best lamp so far, and ends a
      // column at its first lamp.
      for (let y = surface - 1; y <= surface + 9 && distance < nearest; y++) {
        const block = world.get(x + dx, y, z + dz);
        if (block === lamp || block === lampPost) nearest = distance;
      }
    }
  }
  return nearest;
}
