// The ground that roads and lots reshaped after generation, in a save. Without it their writes would load as the
// player's digging and leave the ground blocky.

import { naturalGroundBlocks, surfaceRoadBlocks } from "../blocks/sets";
import { isRecord } from "../json";
import { type PutRow, readInSteps } from "../rows-text";
import { finish } from "../steps";
import { isBetween, isCellIndex, isWholeIn } from "./cell-overlay";
import type { SurfaceBlueprint } from "./overlay-types";
import type { GeneratedRoads } from "./records";
import { disturbsGround } from "./surface-build";
import type { World } from "./world";

export interface SavedSurface {
  version: 1;
  columns: [column: number, base: number, source: number, road: number, material: number][];
  edits: [cell: number, block: number][];
  roads: [column: number, distance: number, grade: number, base: number, cells: number][];
}

/** How far a column's real height may lie from its base cell. */
const sourceSlack = 1.01;
const farthestRoad = 1000000;

export function serializeGeneratedSurface(world: World): SavedSurface {
  const section: SavedSurface = { version: 1, columns: [], edits: [], roads: [] };
  const into =
    (rows: SavedSurface["roads"]): PutRow =>
    (a, b, c = 0, d = 0, e = 0) =>
      void rows.push([a, shortFloat(b), shortFloat(c), d, e]);
  finish(putSurfaceColumns(world, into(section.columns)));
  finish(putSurfaceEdits(world, (cell, block) => void section.edits.push([cell, block])));
  finish(putSurfaceRoads(world, into(section.roads)));
  return section;
}

/** Every reshaped column, also one that looks as it did: the builders ask whether a column was levelled. */
export function putSurfaceColumns({ surfaceBlueprint: ground, generatedSurfaceColumns }: World, put: PutRow) {
  return readInSteps(generatedSurfaceColumns, (i) => {
    if (ground) put(i, ground.base[i], ground.source[i], ground.road[i], ground.material[i]);
  });
}

/** Only the standing writes that a load would else take for digging. Most of a building is clear of its ground. */
export function putSurfaceEdits(world: World, put: PutRow) {
  const { surfaceBlueprint: ground, generatedSurfaceEdits, data, W, D } = world;
  const layer = W * D;
  return readInSteps(generatedSurfaceEdits, ([index, id]) => {
    if (!ground || data[index] !== id) return;
    if (disturbsGround(ground.base[index % layer], Math.floor(index / layer), id)) put(index, id);
  });
}

/** Only the columns of roads that were graded in play; the generator makes the others again. */
export function putSurfaceRoads({ generatedRoads: roads, generatedSurfaceColumns, regradedRoads }: World, put: PutRow) {
  return readInSteps(regradedRoads, (i) => {
    if (!roads || !generatedSurfaceColumns.has(i)) return;
    put(i, roads.distance[i], roads.grade[i], roads.base[i], roads.cells[i]);
  });
}

/** Writes a saved section into the blueprint, once the edits are restored. Rebuild the live surface afterwards. */
export function restoreGeneratedSurface(world: World, section: unknown): boolean {
  const blueprint = world.surfaceBlueprint;
  if (!blueprint || !isRecord(section) || section.version !== 1) return false;
  if (!Array.isArray(section.columns) || !Array.isArray(section.edits)) return false;
  const columns = world.W * world.D;
  world.generatedSurfaceColumns.clear();
  world.generatedSurfaceEdits.clear();
  for (const row of rowsOf(section.columns, columns, 5)) restoreColumn(world, blueprint, row);
  for (const [index, id] of rowsOf(section.edits, world.data.length, 2)) {
    if (isCellIndex(world, index) && world.data[index] === id)
      world.generatedSurfaceEdits.set(index, world.data[index]);
  }
  if (world.generatedRoads && Array.isArray(section.roads)) {
    for (const row of rowsOf(section.roads, columns, 5)) restoreRoad(world, world.generatedRoads, row);
  }
  return true;
}

function restoreColumn(world: World, blueprint: SurfaceBlueprint, row: unknown[]): void {
  const [column, base, source, road, material] = row;
  if (!isWholeIn(column, 0, world.W * world.D) || !isWholeIn(base, 1, world.H - 1)) return;
  if (!isBetween(source, base - sourceSlack, base + sourceSlack) || !isWholeIn(road, 0, 3)) return;
  if (!isWholeIn(material, 0, 256) || !(naturalGroundBlocks[material] || surfaceRoadBlocks[material])) return;
  blueprint.base[column] = base;
  blueprint.source[column] = source;
  blueprint.road[column] = road;
  blueprint.material[column] = material;
  if (world.naturalSurface)
    world.naturalSurface.stale[world.chunkOf(column % world.W, Math.floor(column / world.W))] = 1;
  world.generatedSurfaceColumns.add(column);
}

function restoreRoad(world: World, roads: GeneratedRoads, [column, distance, grade, base, cells]: unknown[]): void {
  if (typeof column !== "number" || !world.generatedSurfaceColumns.has(column)) return;
  if (!isBetween(distance, 0, farthestRoad) || !isBetween(grade, 0, world.H)) return;
  if (!isWholeIn(base, 0, world.H) || !isWholeIn(cells, 0, 3)) return;
  // Older saves list every reshaped column.
  const sameLine = roads.distance[column] === Math.fround(distance) && roads.grade[column] === Math.fround(grade);
  if (sameLine && roads.base[column] === base && roads.cells[column] === cells) return;
  world.regradedRoads.add(column);
  roads.distance[column] = distance;
  roads.grade[column] = grade;
  roads.base[column] = base;
  roads.cells[column] = cells;
}

/** Those of a list's first entries that are lists of a given length. */
function rowsOf(list: unknown[], most: number, length: number): unknown[][] {
  return list.slice(0, most).filter((row): row is unknown[] => Array.isArray(row) && row.length === length);
}

/** Nine digits bring any 32-bit float back exactly, in half the text of a double. */
export function shortFloat(value: number): number {
  return Number.isInteger(value) ? value : Number(value.toPrecision(9));
}
