// The garbage that a blowout of the mine landfill sends down the mountainside and into the creek.
// It is not saved: every load lays it again, after the saved edits. So it is laid as if it had come before them,
// looking through every edited cell and writing none.

import { blockIds } from "../../core/blocks/registry";
import { leafBlocks, trunkBlocks } from "../../core/blocks/sets";
import { blockSolid } from "../../core/blocks/tables";
import { cardinalSteps, type Point, pathLength, planeLength, projectOnSegment } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { smoothCellNoise } from "../../core/noise";
import { makeRng, type Rng } from "../../core/rng";
import type { World } from "../../core/world/world";
import { unsavedWriter } from "../../core/world/writer";
import { clearTreeAbove } from "../parts/greenery";
import { type GroundReader, smallPlantBlocks, solidTopBelow } from "../terrain/ground";
import type { BlockWrite } from "../terrain/trees";
import { breachCeiling, cutRimBreach } from "./mine-breach";
import { trashBlock } from "./trash";

/** The world without its edits. */
interface UneditedWorld {
  /** An edited cell reads as air. */
  get: GroundReader["get"];
  /** Leaves an edited cell alone. */
  set: BlockWrite;
  /** The block that an edit put into a cell. */
  editAt(x: number, y: number, z: number): number | undefined;
}

/** From the saddle in the rim down to the creek and across it. */
const trashSlideLine: readonly Point[] = [
  [205, 697],
  [229, 700],
  [252, 703],
  [262, 705.5],
];

const litterPieces = 8;
const litterTries = 200;

const { air, water, mud, wool_white, wool_blue, metal_rust } = blockIds;

/** Lays one blowout. A further call lays another layer on top, and digs the breach again. */
export function growMineTrash(world: World, seed = 1): void {
  const ground = withoutEdits(world);
  const digUnlessBuiltOn: BlockWrite = (x, y, z, block) => {
    if (!carriesEdit(ground, x, y, z)) ground.set(x, y, z, block);
  };
  cutRimBreach(ground.get, digUnlessBuiltOn, seed);
  for (let z = 684; z <= 722; z++) {
    for (let x = 196; x <= 268; x++) laySlideColumn(ground, x, z, seed);
  }
  strewLitter(ground, makeRng(seed * 7919 + 17));
}

function withoutEdits(world: World): UneditedWorld {
  const editAt = (x: number, y: number, z: number) => world.edits.get(world.idx(x, y, z));
  return {
    editAt,
    get: (x, y, z) => (editAt(x, y, z) === undefined ? world.get(x, y, z) : air),
    set: unsavedWriter(world).set,
  };
}

/** Whether something was built above a cell, which would hang in the air if the cell were dug away. */
function carriesEdit(ground: UneditedWorld, x: number, y: number, z: number): boolean {
  for (let above = y + 1; above <= breachCeiling; above++) if ((ground.editAt(x, above, z) ?? air) !== air) return true;
  return false;
}

function laySlideColumn(ground: UneditedWorld, x: number, z: number, seed: number): void {
  const { distance, along } = placeOnSlide(x, z);
  // The slide narrows on its way down, and fans out over its last fifth.
  const halfWidth = 3.4 + 2.4 * smoothCellNoise(x, z, 5, seed + 1) - 1.2 * along + 14 * Math.max(0, along - 0.78);
  if (distance > halfWidth) return;

  const base = solidTopBelow(ground.get, x, z, 93, 47);
  if (ground.get(x, base + 1, z) === water) {
    sinkInCreek(ground, x, base + 1, z, seed);
    return;
  }
  const profile = Math.sqrt(Math.max(0, 1 - (distance / halfWidth) ** 2));
  let thickness = Math.round((2.9 - 1.9 * along) * profile + 1.6 * (smoothCellNoise(x, z, 3, seed + 2) - 0.5));
  if (along > 0.85 && ground.get(x + 1, base, z) === water) thickness = Math.min(thickness, 1);
  if (thickness <= 0 && distance < halfWidth && cellHash(x, z, seed + 5) < 0.25) thickness = 1;
  if (thickness <= 0) return;

  sweepPlants(ground, x, base, z);
  for (let y = base + 1; y <= base + thickness; y++) {
    const edit = ground.editAt(x, y, z);
    // Garbage above a cell that was dug out would rest on nothing.
    if (edit !== undefined && !blockSolid[edit]) return;
    if (y === base + thickness) ground.set(x, y, z, trashBlock(x, y, z, "face"));
    else ground.set(x, y, z, cellHash(x, 5 * y + z, seed + 6) < 0.5 ? mud : trashBlock(x, y, z, "body"));
  }
}

/** How far a column lies from the slide's line, and how far along it: 0 at the saddle, 1 beyond the creek. */
function placeOnSlide(x: number, z: number): { distance: number; along: number } {
  let least = Infinity;
  let metres = 0;
  let walked = 0;
  for (let i = 1; i < trashSlideLine.length; i++) {
    const [from, to] = [trashSlideLine[i - 1], trashSlideLine[i]];
    const length = planeLength(to[0] - from[0], to[1] - from[1]);
    const { t, d2 } = projectOnSegment(x, z, ...from, ...to);
    if (d2 < least) [least, metres] = [d2, walked + t * length];
    walked += length;
  }
  return { distance: Math.sqrt(least), along: metres / pathLength(trashSlideLine) };
}

/** The creek's last three columns stay clear, so that it is never dammed. */
function sinkInCreek(ground: UneditedWorld, x: number, y: number, z: number, seed: number): void {
  if (cellHash(x, z, seed + 3) >= 0.4 || ground.get(x + 3, y, z) !== water) return;
  ground.set(x, y, z, trashBlock(x, y, z, cellHash(x, z, seed + 4) < 0.5 ? "face" : "body"));
}

function sweepPlants({ get, set }: UneditedWorld, x: number, base: number, z: number): void {
  if (trunkBlocks[get(x, base + 1, z)]) clearTreeAbove(get, set, x, base, z);
  for (let y = base + 1; y <= base + 3; y++) {
    const block = get(x, y, z);
    if (smallPlantBlocks[block] || leafBlocks[block]) set(x, y, z, air);
  }
}

/** Bags and scrap that have washed up on the banks downstream. */
function strewLitter({ get, set }: UneditedWorld, rng: Rng): void {
  let lying = 0;
  for (let tries = 0; tries < litterTries && lying < litterPieces; tries++) {
    const z = 707 + rng.int(0, 30);
    const x = 250 + rng.int(0, 34);
    const bank = solidTopBelow(get, x, z, 81, 37);
    if (get(x, bank + 1, z) !== air || get(x, bank, z) === water) continue;
    if (!cardinalSteps.some(([dx, dz]) => get(x + dx, bank, z + dz) === water)) continue;
    set(x, bank + 1, z, rng() < 0.6 ? wool_white : rng() < 0.5 ? wool_blue : metal_rust);
    lying++;
  }
}
