// The open copper and rare-earth pit in the south-west hills, with its tailings pond, conveyor and waste heaps.
// It is too large to save, so every load cuts it again. A new stage is cut around what the player has built or dug.

import { blockIds } from "../../core/blocks/registry";
import { blockSet } from "../../core/blocks/tables";
import { planeLength } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { clamp, lerp, twoPi } from "../../core/math";
import { makeRng } from "../../core/rng";
import { valleyPoint } from "../../core/valley/dimensions";
import { mineralPit } from "../../core/valley/layout";
import type { World } from "../../core/world/world";
import { unsavedWriter, type WorldWriter } from "../../core/world/writer";
import { clearAbove } from "../parts/earthworks";
import { fillColumn } from "../parts/kit";
import { townFloorY } from "../parts/outline";
import { groundLevelAt } from "../terrain/ground";
import { digPit, forEachColumnAround, pileSpoil, pitStretch, stageRadius } from "./pit-kit";

const { gravel, stone } = blockIds;
const overburden = blockSet("dirt", "grass", "stone");
const rimSamples = 24;
const beltSteps = 90;
/** Where the conveyor delivers, beside the works. */
const beltEnd = valleyPoint(90, 432);
/** From the third stage on the belt shuts this nook beside a tank of the works. */
const nook = valleyPoint(91, 435);

export function cutOpenPit(world: World, stage: number, seed = 1): void {
  if (stage < 1) return;
  const writer = unsavedWriter(world);
  const rng = makeRng(seed * 131 + stage);
  const radius = stageRadius(mineralPit, stage);
  const rimY = medianRimLevel(world, radius + 3);
  digPit(writer, mineralPit, {
    radius,
    rimY,
    terraceWidth: 3.2,
    lowestFloor: 8,
    layFloor: (x, y, z) => layOreFloor(writer, x, y, z),
  });
  fillTailingsPond(writer, mineralPit.tailings.r + 2 * stage, rimY);
  layConveyor(writer, radius);
  // Or whoever fell in could not climb out.
  if (stage > 2) writer.set(nook[0], townFloorY, nook[1], gravel);
  pileSpoil(writer, mineralPit, {
    count: stage + 1,
    firstAngle: 0.3,
    angleStep: 1.1,
    distance: radius + 13,
    height: 6,
    nextBlock() {
      if (rng.chance(0.55)) return gravel;
      return rng.chance(0.7) ? stone : blockIds.terra_brown;
    },
  });
}

function medianRimLevel(world: World, radius: number): number {
  const levels = Array.from({ length: rimSamples }, (_, sample) => {
    const angle = (twoPi * sample) / rimSamples;
    const [dx, dz] = [Math.cos(angle) * radius, (Math.sin(angle) * radius) / pitStretch];
    return groundLevelAt(world, mineralPit.cx + dx, mineralPit.cz + dz);
  });
  return levels.sort((a, b) => a - b)[rimSamples / 2];
}

function oreAt(x: number, y: number, z: number): number {
  const roll = cellHash(3 * x + y, 5 * z - y, 71);
  if (roll < 0.07) return blockIds.rare_earth_ore;
  if (roll < 0.2) return blockIds.copper_ore;
  return roll < 0.5 ? gravel : stone;
}

function layOreFloor(writer: WorldWriter, x: number, floor: number, z: number): void {
  writer.set(x, floor, z, oreAt(x, floor, z));
  for (let y = floor - 3; y < floor; y++) {
    if (overburden[writer.get(x, y, z)]) writer.set(x, y, z, cellHash(x, 7 * y, z) < 0.25 ? oreAt(x, y, z) : stone);
  }
}

function fillTailingsPond(writer: WorldWriter, radius: number, rimY: number): void {
  const { tailings } = mineralPit;
  const bankWidth = 2;
  const bankY = Math.min(groundLevelAt(writer, tailings.cx, tailings.cz), rimY) + 1;
  forEachColumnAround(writer, tailings, radius + bankWidth, (x, z) => {
    const distance = planeLength(x - tailings.cx, z - tailings.cz);
    if (distance > radius + bankWidth) return;
    const ground = groundLevelAt(writer, x, z);
    clearAbove(writer, x, Math.min(ground, bankY - 1), z);
    if (distance > radius) {
      fillColumn(writer, x, Math.min(ground, bankY - 1), bankY - 1, z, blockIds.coarse_dirt);
      writer.set(x, bankY, z, gravel);
    } else {
      fillColumn(writer, x, Math.min(ground, bankY - 3), bankY - 1, z, blockIds.sludge);
    }
  });
}

/** A belt two cells above the ground, on trestles, that climbs out of the pit no more than a cell a step. */
function layConveyor(writer: WorldWriter, radius: number): void {
  const startX = Math.round(mineralPit.cx - 0.75 * radius);
  const startZ = Math.round(mineralPit.cz - (0.45 * radius) / pitStretch);
  let y = groundLevelAt(writer, startX, startZ) + 2;
  for (let step = 0; step <= beltSteps; step++) {
    const x = Math.round(lerp(startX, beltEnd[0], step / beltSteps));
    const z = Math.round(lerp(startZ, beltEnd[1], step / beltSteps));
    const ground = groundLevelAt(writer, x, z);
    y = clamp(ground + 2, y - 1, y + 1);
    writer.set(x, y, z, blockIds.metal_rust);
    if ((x + z) % 5 === 0) fillColumn(writer, x, ground + 1, y - 1, z, blockIds.metal_dark);
    fillColumn(writer, x, y + 1, y + 2, z, blockIds.air);
  }
}
