// Levelling a building site, and the slopes that join it to the land: plain banks in the lowland, uneven overgrown
// ones around a shelf in the hills. All three tell the smooth ground of the columns that they reshape.

import { blockIds } from "../../core/blocks/registry";
import { blockSet, blockSolid } from "../../core/blocks/tables";
import { grownRect, inRect, type Point, projectOnSegment, type Rect, rectDistance } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { clamp } from "../../core/math";
import { smoothCellNoise } from "../../core/noise";
import { finish } from "../../core/steps";
import { fixedBuildings } from "../../core/valley/buildings";
import { worldDims } from "../../core/valley/dimensions";
import { areaRoads, roadEdges, roadNodePoint } from "../../core/valley/roads";
import { roofCellAt } from "../../core/world/roof-cells";
import { logSurfaceEdits, setGeneratedSurfaceColumn } from "../../core/world/surface-build";
import type { World } from "../../core/world/world";
import type { WorldWriter } from "../../core/world/writer";
import { fellTreeOn } from "../terrain/felling";
import { groundLevelAt, groundProbe, isPostInWater, pavedBlocks, plantFlags } from "../terrain/ground";
import { clearAbove, clearColumn, forEachWorldColumn, regrade } from "./earthworks";
import { fillColumn } from "./kit";

const { air, dirt, grass, gravel } = blockIds;
const tallGrass = blockSet("tall_grass");
const buriedOnShelf = blockSet("stone", "grass");
const roadHalfWidth = 3.5;
const columnsAStep = 50;
let roadLines: Point[][] | undefined;

/** A column of a shelf's slope: where its ground is, and the height, with a fraction, where it should be. */
interface SlopeColumn {
  x: number;
  z: number;
  ground: number;
  target: number;
}

export function siteCentre(rect: Rect): Point {
  return [(rect.x0 + rect.x1) / 2, (rect.z0 + rect.z1) / 2];
}

/**
 * Clears and fills a site to `level`: gravel inside the rectangle, grass on the margin, unless `keepTop`.
 * Where the margin meets paving, water or a fixed building, it gives way.
 */
export function sitePad(
  world: World,
  writer: WorldWriter,
  rect: Rect,
  level: number,
  margin = 2,
  keepTop = false,
): void {
  const shaper = logSurfaceEdits(world, writer);
  forEachWorldColumn(world, grownRect(rect, margin), 0, (x, z) => padColumn(world, shaper, rect, level, x, z, keepTop));
}

/** One column of a pad. */
export function padColumn(
  world: World,
  shaper: WorldWriter,
  rect: Rect,
  level: number,
  x: number,
  z: number,
  keepTop = false,
): void {
  const ground = groundLevelAt(world, x, z);
  if (!inRect(rect, x, z) && isSpared(world, x, ground, z)) {
    // Only what an earlier build left there goes: its fence, its canopy.
    for (let y = world.height[x + world.W * z]; y > Math.max(level, ground); y--) {
      if (world.edits.has(world.idx(x, y, z)) && world.get(x, y, z) !== air) shaper.set(x, y, z, air);
    }
    return;
  }
  const bottom = Math.min(ground, level - 3);
  clearAbove(shaper, x, level, z);
  for (let y = bottom; y < level; y++) {
    // A tree is solid, but a buried crown would leave a hollow once its leaves are cleared.
    const block = world.get(x, y, z);
    if (!blockSolid[block] || plantFlags[block]) shaper.set(x, y, z, dirt);
  }
  if (!keepTop) shaper.set(x, level, z, inRect(rect, x, z) ? gravel : grass);
  setGeneratedSurfaceColumn(world, x, z, level);
}

/** Whether a pad lies on a site, from this run of the game or an earlier one. A road or a bank across it is none. */
export function wasLevelled(world: World, { x0, z0, x1, z1 }: Rect): boolean {
  const corners = [x0, x1 - 1].flatMap((x) => [z0, z1 - 1].map((z) => x + world.W * z));
  const level = world.naturalSurface?.base[corners[0]];
  return corners.every(
    (column) => world.generatedSurfaceColumns.has(column) && world.naturalSurface?.base[column] === level,
  );
}

/** Farther out than this, a bank fills no hollow: it may be the player's. */
const fillReach = 12;

/** A bank of one in one around a pad, wherever open land is steeper than that. */
export function lotSlopes(world: World, writer: WorldWriter, rect: Rect, level: number, margin = 2, reach = 12): void {
  const shaper = logSurfaceEdits(world, writer);
  const pad = grownRect(rect, margin);
  forEachWorldColumn(world, grownRect(pad, reach), 0, (x, z) => slopeColumn(world, shaper, pad, level, x, z));
}

/** One column of the bank around a pad. */
export function slopeColumn(world: World, shaper: WorldWriter, pad: Rect, level: number, x: number, z: number): void {
  const away = Math.max(pad.x0 - x, x - pad.x1 + 1, pad.z0 - z, z - pad.z1 + 1);
  if (away >= 1) bankColumn(world, shaper, x, z, away > fillReach ? 0 : level - away, level + away);
}

/** Cuts or fills open land that lies outside two levels. Paving, water and whatever is built stay as they are. */
export function bankColumn(
  world: World,
  shaper: WorldWriter,
  x: number,
  z: number,
  lowest: number,
  highest: number,
): void {
  const ground = groundLevelAt(world, x, z);
  const bank = clamp(ground, lowest, highest);
  if (bank === ground || isSpared(world, x, ground, z) || !isOpenLand(world, x, z)) return;
  if (bank > ground) {
    fillColumn(shaper, x, ground + 1, bank - 1, z, dirt);
    clearColumn(shaper, x, bank + 1, bank + 3, z, tallGrass);
  } else {
    clearAbove(shaper, x, bank, z);
  }
  shaper.set(x, bank, z, grass);
  setGeneratedSurfaceColumn(world, x, z, bank);
}

/** Natural-looking slopes around a shelf. Water, paving and anything built are left as they are. */
export function shelfSlopes(
  world: World,
  writer: WorldWriter,
  rect: Rect,
  level: number,
  margin = 2,
  reach = 22,
): void {
  finish(gradeShelf(world, writer, grownRect(rect, margin), level, reach));
}

/** The same in steps, given the shelf with its margin. */
export function* gradeShelf(
  world: World,
  writer: WorldWriter,
  pad: Rect,
  level: number,
  reach: number,
): Generator<void, void> {
  const shaper = logSurfaceEdits(world, writer);
  const columns: SlopeColumn[] = [];
  const { z0, z1 } = grownRect(pad, reach);
  for (let z = z0; z < z1; z++) {
    planShelfRow(world, pad, level, reach, z, columns);
    yield;
  }
  const moved = columns.filter(({ ground, target }) => Math.round(target) !== ground);
  // All trees first: felling judges a crown by the trunks around it, and grading would cut some of those.
  for (const [index, { x, z, ground }] of moved.entries()) {
    if (index % columnsAStep === 0) yield;
    fellTreeOn(shaper, x, ground, z);
  }
  for (const [index, column] of moved.entries()) {
    if (index % columnsAStep === 0) yield;
    gradeShelfColumn(shaper, column);
  }
  for (const { x, z, target } of columns) setGeneratedSurfaceColumn(world, x, z, Math.round(target), target);
}

/** Paving, a track or a verge, water, a deck that the valley came with, or a column of a fixed building. */
function isSpared(world: World, x: number, ground: number, z: number): boolean {
  const top = world.get(x, ground, z);
  const isRoad = (top === gravel || top === blockIds.coarse_dirt) && liesOnRoad(x, z);
  if (isRoad || pavedBlocks[top] || top === blockIds.cobble || groundProbe(world, x, z).water >= 0) return true;
  const isOldDeck =
    world.get(x, worldDims.GROUND, z) === blockIds.planks && !world.edits.has(world.idx(x, worldDims.GROUND, z));
  return isOldDeck || fixedBuildings.some((building) => inRect(building, x, z));
}

function liesOnRoad(x: number, z: number): boolean {
  roadLines ??= [...roadEdges, ...[...areaRoads.values()].flat()].map((edge) => edge.map(roadNodePoint));
  return roadLines.some(([[ax, az], [bx, bz]]) => projectOnSegment(x, z, ax, az, bx, bz).d2 < roadHalfWidth ** 2);
}

/** Nothing but plants stands on it, and it is no terracotta roof whose eaves reach over the column. */
function isOpenLand(world: World, x: number, z: number): boolean {
  const { y, blocked, paved } = groundProbe(world, x, z);
  return !blocked && !paved && !isPostInWater(world, x, y + 1, z) && !roofCellAt(world, x, y, z);
}

function planShelfRow(
  world: World,
  pad: Rect,
  level: number,
  reach: number,
  row: number,
  columns: SlopeColumn[],
): void {
  forEachWorldColumn(world, { ...grownRect(pad, reach), z0: row, z1: row + 1 }, 1, (x, z) => {
    if (inRect(pad, x, z)) return;
    const straight = rectDistance(pad, x, z);
    const distance = straight + (smoothCellNoise(x, z, 4, 91) - 0.5) * 2.2 * Math.min(1, straight / 3);
    if (distance > reach) return;
    const ground = groundProbe(world, x, z).y;
    const run = Math.max(0, distance - 0.6);
    const rise = 0.75 + 0.5 * smoothCellNoise(x, z, 7, 92);
    const drop = 0.55 + 0.35 * smoothCellNoise(x, z, 8, 93);
    const target = clamp(ground, level - run * drop, level + run * rise);
    if (target !== ground && !isSpared(world, x, ground, z) && isOpenLand(world, x, z))
      columns.push({ x, z, ground, target });
  });
}

function gradeShelfColumn(shaper: WorldWriter, { x, z, ground, target }: SlopeColumn): void {
  const top = Math.round(target);
  regrade(shaper, x, z, ground, top, buriedOnShelf);
  shaper.set(x, top, z, shelfTopBlock(cellHash(x, z, 94), Math.abs(top - ground)));
  const plant = shelfPlant(cellHash(x, z, 95));
  if (plant !== air && shaper.get(x, top + 1, z) === air) shaper.set(x, top + 1, z, plant);
}

function shelfTopBlock(roll: number, depth: number): number {
  if (depth >= 3 && roll < 0.15) return blockIds.coarse_dirt;
  return roll > 0.985 ? blockIds.mossy_stone : grass;
}

function shelfPlant(roll: number): number {
  if (roll < 0.2) return blockIds.tall_grass;
  if (roll < 0.225) return blockIds.bush;
  return roll < 0.232 ? blockIds.young_tree : air;
}
