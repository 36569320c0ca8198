import { expect, test } from "vitest";
import type { SaveRecord } from "../../api/save";
import { blockIds } from "../../core/blocks/registry";
import { forEachColumn, grownRect } from "../../core/geometry";
import { jsonCopy } from "../../core/json";
import { townProjects } from "../../core/valley/buildings";
import type { World } from "../../core/world/world";
import { restoreBlocks, restoreTrees, serializeWorld } from "../../core/world/world-save";
import { buildProject } from "../../worldgen/buildings/projects";
import { townFloorY as floor } from "../../worldgen/parts/outline";
import { flatWorld } from "../../worldgen/parts/test-ground";
import { restampProjects } from "./restamp-projects";

const seed = 7;
const site = townProjects.reforestation;

/** The west ridge as it is generated, with its flowers in bloom. */
function generate(): World {
  const world = flatWorld(site.z1 + 20);
  forEachColumn(site, (x, z) => {
    if ((x + 2 * z) % 5 === 0) world.gset(x, floor, z, blockIds.flower_red);
  });
  world.recomputeHeights();
  return world;
}

function pickFlowers(world: World): void {
  forEachColumn(site, (x, z) => {
    if (world.get(x, floor, z) === blockIds.flower_red) world.setOwnBlock(x, floor, z, blockIds.air);
  });
}

function plantWood(world: World): void {
  for (const status of ["building", "built"] as const) buildProject(world, "reforestation", status, seed);
}

/** `restamp` puts the public works into the generated valley. */
function load(saved: SaveRecord, restamp: (world: World) => void): World {
  const world = generate();
  restamp(world);
  restoreBlocks(world, saved);
  restoreTrees(world, saved, { orchard: new Map() });
  world.recordEdits = true;
  pickFlowers(world);
  return world;
}

function loadNow(saved: SaveRecord): World {
  const projects = { reforestation: { id: "reforestation", status: "built" } };
  return load(saved, (world) => restampProjects({ world, seed, hubs: [], sim: { projects } } as never, saved));
}

const save = (world: World) => jsonCopy(serializeWorld(world)) as unknown as SaveRecord;

/** Every block of the wood, and the roots of its trees. */
function woodOf(world: World): { blocks: string; trees: string[] } {
  const blocks: number[] = [];
  forEachColumn(grownRect(site, 6), (x, z) => {
    for (let y = floor - 3; y < floor + 20; y++) blocks.push(world.get(x, y, z));
  });
  return { blocks: blocks.join(), trees: [...(world.naturalTrees?.trees.keys() ?? [])].sort() };
}

test("a load gives back the wood that was planted in winter, and the second one only to whoever has both", () => {
  const winter = generate();
  winter.recordEdits = true;
  pickFlowers(winter);
  plantWood(winter);
  const [felled] = winter.naturalTrees?.trees.values() ?? [];
  for (const { x, y, z } of felled.cells) winter.set(x, y, z, blockIds.air);
  winter.set(felled.x, felled.y - 1, felled.z, blockIds.brick);
  winter.naturalTrees?.trees.delete(felled.id);
  const first = save(winter);
  const loaded = loadNow(first);
  expect(woodOf(loaded)).toEqual(woodOf(winter));
  expect(woodOf(loadNow(save(loaded)))).toEqual(woodOf(winter));

  const both = load(first, plantWood);
  expect(woodOf(both).trees.length).toBeGreaterThan(woodOf(winter).trees.length + 10);
  const reloaded = loadNow(save(both));
  expect(woodOf(reloaded)).toEqual(woodOf(both));
  expect(woodOf(loadNow(save(reloaded)))).toEqual(woodOf(both));
});
