// The World of a generated valley: its memory, every pass over all of it, and the building of its overlays' meshes.
import { setFlagsFromString } from "node:v8";
import { runInNewContext } from "node:vm";
import { jsonCopy } from "../../src/core/json";
import { Doors } from "../../src/core/world/doors";
import { surfaceCornerHeight } from "../../src/core/world/surface";
import { rebuildNaturalSurface } from "../../src/core/world/surface-build";
import { World } from "../../src/core/world/world";
import { restoreBlocks, serializeWorld } from "../../src/core/world/world-save";
import { ChunkModel } from "../../src/engine/overlays/chunk-model";
import { buildIndustrialMesh } from "../../src/engine/overlays/industrial-mesh";
import { buildRoofMeshes } from "../../src/engine/overlays/roof-mesh";
import { naturalTreeBudget } from "../../src/engine/overlays/tree-drawing";
import { emitTreeCell } from "../../src/engine/overlays/tree-mesh";
import { generateWorld } from "../../src/worldgen/generate";
import { type Figure, median, timed } from "./figures";

export function measure(): Figure[] {
  const before = settledMemory();
  const world = new World();
  generateWorld(world, 1);
  const after = settledMemory();
  const saved = jsonCopy(serializeWorld(world));
  const pass = (name: string, work: () => unknown): Figure => {
    return { name, value: median([timed(work), timed(work), timed(work)]), unit: "ms", budget: 1000 };
  };
  return [
    { name: "memory of the grid and its arrays", value: (after.arrayBuffers - before.arrayBuffers) / 1e6, unit: "MB" },
    { name: "memory of trees, roofs, shapes and records", value: (after.heapUsed - before.heapUsed) / 1e6, unit: "MB" },
    pass("column heights", () => world.recomputeHeights()),
    pass("smooth ground", () => rebuildNaturalSurface(world)),
    pass("all its corner heights", () => computeCorners(world)),
    pass("finding the town's doors", () => new Doors({ world }).dispose()),
    pass("all roof meshes", () => world.smoothRoofs?.chunks.forEach((_, chunk) => void buildRoofMeshes(world, chunk))),
    pass("all industrial meshes", () =>
      world.industrialShapes?.chunks.forEach((_, chunk) => void buildIndustrialMesh(world, chunk)),
    ),
    pass("restoring edits, roofs and shapes", () => restoreBlocks(world, saved)),
    { name: "a frame's budget of tree cells, at full detail", value: treeBuildTime(world), unit: "ms" },
  ];
}

function settledMemory(): NodeJS.MemoryUsage {
  setFlagsFromString("--expose-gc");
  // Twice, because dead typed arrays are only swept after the first.
  runInNewContext("gc(); gc()");
  return process.memoryUsage();
}

function computeCorners(world: World): void {
  world.naturalSurface?.corners.fill(Number.NaN);
  for (let z = 0; z <= world.D; z++) for (let x = 0; x <= world.W; x++) surfaceCornerHeight(world, x, z);
}

function treeBuildTime(world: World): number {
  const cells = [...(world.naturalTrees?.cells.values() ?? [])];
  const frames = Array.from({ length: 50 }, () => cells.splice(0, naturalTreeBudget.cells));
  const build = (frame: typeof cells): void => {
    const model = new ChunkModel(world, 0);
    for (const cell of frame) emitTreeCell(model, world, cell, 10);
  };
  return median(frames.map((frame) => timed(() => build(frame))));
}
