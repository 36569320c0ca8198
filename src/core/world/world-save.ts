// A World in a save. The valley is generated again from its seed, so a save holds only what differs from that.
// `serializeWorld` gives all sections at once; a load restores them in steps, with the town's own steps between:
// `restoreParked`, `restoreBlocks`, `World.restoreInside`, `restoreSurface`, and after the farm `restoreTrees`.

import { isFiniteNumber, isRecord } from "../json";
import { lotById } from "../valley/lots";
import { isBlockId, isCellIndex } from "./cell-overlay";
import { restoreDecay, serializeDecay } from "./decay-save";
import { restoreLotDoorways, serializeLotDoorways } from "./door-save";
import { industrialCellAt, overrideIndustrialCell } from "./industrial-cells";
import {
  restoreIndustrialOverrides,
  restoreIndustrialShapes,
  serializeIndustrialOverrides,
  serializeIndustrialShapes,
} from "./industrial-save";
import { type ParkedRecord, yardKeyPrefix } from "./records";
import { restoreRoofs, serializeRoofs } from "./roof-save";
import { followHollow, rebuildNaturalSurface } from "./surface-build";
import { restoreGeneratedSurface, serializeGeneratedSurface } from "./surface-save";
import { migrateNaturalTrees, type OrchardHolder } from "./tree-migration";
import {
  restoreNaturalTreeOverrides,
  restoreNaturalTrees,
  serializeNaturalTreeOverrides,
  serializeNaturalTrees,
} from "./tree-save";
import type { World } from "./world";

/** The World's sections as a load finds them: each may be missing, or anything at all. */
export type WorldSections = { [Section in keyof ReturnType<typeof serializeWorld>]?: unknown };

/** The World's sections of the save record. They share lists with the World: turn them into text at once. */
export function serializeWorld(world: World) {
  return { ...serializeSmallSections(world), ...serializeLargeSections(world) };
}

/** Those that `world-text.ts` also keeps as text. */
export type LargeSection = keyof ReturnType<typeof serializeLargeSections>;

export function serializeLargeSections(world: World) {
  return {
    generatedSurface: serializeGeneratedSurface(world),
    edits: serializeEdits(world),
    inside: Object.fromEntries(world.insideLog),
  };
}

export function serializeSmallSections(world: World) {
  return {
    homeLayout: world.farmhouseLayout,
    farmStart: world.farmStart,
    ...serializeRoofs(world),
    naturalTrees: serializeNaturalTrees(world),
    naturalTreeOverrides: serializeNaturalTreeOverrides(world),
    industrialOverrides: serializeIndustrialOverrides(world),
    industrialShapes: serializeIndustrialShapes(world),
    interiors: 1 as const,
    parked: serializeParked(world),
    decayed: serializeDecay(world),
    lotDoorways: serializeLotDoorways(world),
  };
}

/** Puts the saved parked things in place of the generator's, but keeps its yards that the save lacks. */
export function restoreParked(world: World, { parked }: WorldSections): void {
  if (!Array.isArray(parked)) return;
  const generated = world.parked;
  world.parked = new Map();
  for (const entry of parked) {
    if (!Array.isArray(entry) || typeof entry[0] !== "string" || !Array.isArray(entry[1])) continue;
    world.parked.set(entry[0], entry[1].filter(isParkedRecord));
  }
  for (const [key, records] of generated) {
    if (key.startsWith(yardKeyPrefix) && !world.parked.has(key)) world.parked.set(key, records);
  }
}

/** Restores the block edits over a freshly generated World, then the roofs, shapes and doorways among them. */
export function restoreBlocks(world: World, sections: WorldSections): void {
  restoreEdits(world, sections);
  restoreRoofs(world, sections.roofs, sections.roofOverrides);
  restoreIndustrialShapes(world, sections.industrialShapes);
  restoreIndustrialOverrides(world, sections.industrialOverrides);
  restoreDecay(world, sections.decayed);
  restoreLotDoorways(world, sections.lotDoorways);
}

/** Restores the reshaped ground and rebuilds the smooth surface. The blocks and the interiors come first. */
export function restoreSurface(world: World, { generatedSurface }: WorldSections): void {
  restoreGeneratedSurface(world, generatedSurface);
  rebuildNaturalSurface(world);
}

/** Restores the trees that grew in play and the felled logs; in an older save it looks for such trees instead. */
export function restoreTrees(world: World, sections: WorldSections, farm: OrchardHolder): void {
  restoreNaturalTrees(world, sections.naturalTrees);
  restoreNaturalTreeOverrides(world, sections.naturalTreeOverrides);
  migrateNaturalTrees(world, farm, sections);
}

/** Cell index, block, cell index, block ... in the order in which the cells were first edited. */
function serializeEdits(world: World): number[] {
  const pairs: number[] = [];
  for (const [index, id] of world.edits) pairs.push(index, id);
  return pairs;
}

/** Writes the edits straight into the grid, past all hooks but the trees'. */
function restoreEdits(world: World, { edits, industrialOverrides }: WorldSections): void {
  const pairs: unknown[] = Array.isArray(edits) ? edits : [];
  for (let i = 0; i + 1 < pairs.length; i += 2) {
    const index = pairs[i];
    const id = pairs[i + 1];
    if (!isCellIndex(world, index) || !isBlockId(id)) continue;
    const [x, y, z] = world.cellOf(index);
    if (!Array.isArray(industrialOverrides)) {
      const shaped = industrialCellAt(world, x, y, z);
      if (shaped && shaped.originalId !== id) overrideIndustrialCell(world, x, y, z, id);
    }
    const old = world.put(x, y, z, id);
    followHollow(world, x, y, z, id);
    world.edits.set(index, id);
    world.onNaturalTreeChange?.(x, y, z, old, id);
  }
  world.recomputeHeights();
}

/** The yards of fixed buildings are left out: the generator plans them again. */
function serializeParked(world: World): [string, ParkedRecord[]][] {
  return [...world.parked].filter(
    ([key]) => !key.startsWith(yardKeyPrefix) || lotById.has(key.slice(yardKeyPrefix.length)),
  );
}

function isParkedRecord(value: unknown): value is ParkedRecord {
  return isRecord(value) && typeof value.kind === "string" && [value.x, value.y, value.z].every(isFiniteNumber);
}
