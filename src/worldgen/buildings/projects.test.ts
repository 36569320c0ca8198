/*
 * Runs the passes of the town's projects on a fresh flat world in each case and checks the blocks
 * they leave. Most cases run the "building" pass and then the "built" pass over the same world, as
 * the second has to remove what the first put up. Results are read as block counts in a range of
 * layers, as single named cells, or as a text snapshot of a whole area when nothing may change.
 */
import { describe, expect, it } from "vitest";
import { type BlockName, blockIds } from "../../core/blocks/registry";
import { grownRect, type Rect } from "../../core/geometry";
import { makeRng } from "../../core/rng";
import { fixedBuilding, type TownProjectKey, townProjects } from "../../core/valley/buildings";
import { doorwayValid } from "../../core/world/doorways";
import { roofCellAt } from "../../core/world/roof-cells";
import type { World } from "../../core/world/world";
import { playWorldAdapter } from "../../core/world/writer";
import { fillBox, fillColumn } from "../parts/kit";
import { townFloorY as floor } from "../parts/outline";
import { countBlocks, flatWorld, nameAt } from "../parts/test-ground";
import { growVoxelTree } from "../terrain/trees";
import { buildFactory } from "./halls";
import { buildProject } from "./projects";

/** The blocks above a rectangle as one text, with the live cells of smooth roofs marked. */
function snapshot(world: World, { x0, z0, x1, z1 }: Rect): string {
  // Cells are read in a fixed order, so equal texts mean equal areas. A live roof cell is written
  // as -1 in place of its block id, so a roof that is lost or added shows up even where the block
  // stays the same.
  const cells: number[] = [];
  for (let y = floor - 1; y < floor + 40; y++) {
    for (let z = z0; z < z1; z++) {
      for (let x = x0; x < x1; x++) cells.push(roofCellAt(world, x, y, z) ? -1 : world.get(x, y, z));
    }
  }
  return cells.join();
}

describe("town projects", () => {
  it.each<[TownProjectKey, BlockName, number]>([
    ["coal_expansion", "red_concrete", 1],
    ["datacenter_expansion", "server", 1],
    ["factory_expansion", "red_concrete", 1],
    ["solar_farm", "solar", 0],
    ["wind_farm", "turbine", 0],
    ["water_treatment", "tank", 0],
  ])("%s replaces its site with the finished thing, and a second pass changes nothing", (key, block, doors) => {
    const world = flatWorld();
    const site = townProjects[key];
    const standing = (name: BlockName): number => countBlocks(world, site, floor, 110, name);
    // Switched on before the first pass, so that the check of the edits below can find the
    // finished block among the recorded writes.
    world.recordEdits = true;
    buildProject(world, key, "building");
    // The zero count shows that the block comes from the second pass and was not there before.
    expect([standing("scaffold") > 0, standing(block)]).toEqual([true, 0]);

    buildProject(world, key, "built");
    // The site crane's jib is of rusted metal, so this count proves that the crane has gone along
    // with the posts.
    expect([standing("scaffold"), standing("metal_rust"), standing(block) > 0]).toEqual([0, 0, true]);
    expect([...world.edits.values()]).toContain(blockIds[block]);
    const openings = [...world.doorOpenings.values()].map((door) => [door.building, doorwayValid(world, door)]);
    // With a door count of 0 the expected list is empty, so a stray door fails the case as well.
    expect(openings).toEqual(new Array(doors).fill([key, true]));

    // Four cells are added on each side to catch changes just outside the site. The texts are
    // compared to a boolean, which keeps a failure from printing both.
    const finished = snapshot(world, grownRect(site, 4));
    buildProject(world, key, "built");
    expect(snapshot(world, grownRect(site, 4)) === finished).toBe(true);
  });

  it("raises a turbine from the ground, however high its scaffold stood", () => {
    const world = flatWorld();
    const [x, z] = townProjects.wind_farm.turbines[0];
    // The ground under the first turbine is raised to a grass block at 81. The mast must then
    // start at 82 and the hub lie at 81 + 35 = 116. Measured from the top of the 11-block
    // scaffold, at 92, the hub would end up at 127.
    fillColumn(world, x, floor, 80, z, blockIds.stone);
    world.set(x, 81, z, blockIds.grass);
    buildProject(world, "wind_farm", "building");
    buildProject(world, "wind_farm", "built");
    expect([nameAt(world, x, 82, z), world.surfaceY(x, z)]).toEqual(["turbine", 81 + 35]);
  });

  it("follows the shore down with fence and scaffold, and takes them away there too", () => {
    const world = flatWorld();
    const site = townProjects.water_treatment;
    // Digs a strip four columns wide down to layer 42, so the ground there lies at 41. The strip
    // includes x0 + 3, where the first row of scaffold posts stands.
    fillBox(world, site.x0, 42, site.z0, site.x0 + 3, floor, site.z1 - 1, blockIds.air);
    buildProject(world, "water_treatment", "building");
    expect(nameAt(world, site.x0, 42, site.z0)).toBe("fence");
    expect(nameAt(world, site.x0 + 3, 42, site.z0 + 3)).toBe("scaffold");
    buildProject(world, "water_treatment", "built");
    // The range starts at 30 to include the dug strip, where a clearing that stopped at the town's
    // floor would leave remains.
    expect([countBlocks(world, site, 30, 60, "fence"), countBlocks(world, site, 30, 60, "scaffold")]).toEqual([0, 0]);
  });

  it.each<TownProjectKey>(["coal_expansion", "datacenter_expansion", "factory_expansion", "solar_farm"])(
    "%s leaves nothing of a tree that stood in its way",
    (key) => {
      const world = flatWorld();
      const site = townProjects[key];
      // The fixed seed gives the same tree on each run, well inside the site. Its leaves are
      // counted up to layer 80, so a crown left hanging without its trunk is found too.
      growVoxelTree(playWorldAdapter(world), site.x0 + 12, floor, site.z0 + 10, "oak", makeRng(3));
      buildProject(world, key, "building");
      buildProject(world, key, "built");
      expect([countBlocks(world, site, floor, 80, "leaves"), countBlocks(world, site, floor, 80, "log")]).toEqual([
        0, 0,
      ]);
    },
  );

  it("builds the second factory line without cutting into the first", () => {
    const world = flatWorld();
    const factory = fixedBuilding("factory");
    buildFactory(world, factory);
    // Taken over the first factory's own rectangle, to show that levelling and clearing for its
    // neighbour do not reach into it.
    const before = snapshot(world, factory);
    buildProject(world, "factory_expansion", "built");
    expect(snapshot(world, factory) === before).toBe(true);
  });

  it("plants saplings and then trees on the west ridge, and ignores an unknown key", () => {
    const world = flatWorld();
    // Every plain object inherits "toString", so a lookup that did not ask for own keys would
    // accept it as a project.
    buildProject(world, "toString", "built");
    expect(world.editRev).toBe(0);
    buildProject(world, "reforestation", "building", 7);
    // One layer is enough, because saplings on flat ground all stand at floor level.
    const saplings = () => countBlocks(world, townProjects.reforestation, floor, floor, "sapling");
    const planted = saplings();
    buildProject(world, "reforestation", "built", 7);
    // The pass makes 60 attempts with at most one sapling each, so fewer than ten may fail.
    // Clearing the site does not touch saplings; their number drops afterwards because trees grow
    // in their place.
    expect(planted).toBeGreaterThan(50);
    expect(saplings()).toBeLessThan(planted);
    expect(world.naturalTrees?.trees.size).toBeGreaterThan(30);
  });
});
