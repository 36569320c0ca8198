/*
 * Builds shapes in small worlds and checks their surfaces, refusals, overrides and saving.
 * Surfaces are measured by casting rays at the parts of the live cells and keeping the nearest
 * hit, so the expected numbers come from distances to a ray's origin. The later cases write over
 * cells, add a shape again and pass one through a save.
 */
import { describe, expect, it } from "vitest";
import { blockIds } from "../blocks/registry";
import type { Vec3 } from "../vec";
import { addIndustrialCylinder, addIndustrialMound } from "./industrial";
import {
  industrialCellAt,
  industrialCellCollides,
  industrialShapeState,
  raycastIndustrialCell,
} from "./industrial-cells";
import { restoreIndustrialShapes, serializeIndustrialShapes } from "./industrial-save";
import { fillRing } from "./test-worlds";
import { World } from "./world";

const { brick, planks } = blockIds;

function addChimney(world: World) {
  return addIndustrialCylinder(world, 16, 16, 2, 5, () => 3, brick);
}

function chimneyWorld(): World {
  const world = new World(32, 32, 16);
  // The ring goes first, since a block is claimed only where the grid already holds it; without
  // it, the shape would claim empty cells as air.
  fillRing(world, 16, 16, 2, 5, 3, brick);
  addChimney(world);
  return world;
}

function liveCells(world: World) {
  return [...industrialShapeState(world).cells.values()].filter(({ x, y, z }) => industrialCellAt(world, x, y, z));
}

function distanceAlong(world: World, origin: Vec3, dir: Vec3): number {
  return Math.min(...liveCells(world).map((cell) => raycastIndustrialCell(cell, origin, dir)?.dist ?? Infinity));
}

describe("industrial shapes", () => {
  it("makes a chimney round inside and out, in every direction", () => {
    const world = chimneyWorld();
    for (let angle = 0; angle < 6.3; angle += 0.37) {
      const [dx, dz] = [Math.cos(angle), Math.sin(angle)];
      // Radius 3 plus the margin 0.25 is 3.25 outside; less the wall's 0.9 it is 2.35 inside. One
      // decimal allows for the flat wedges, which cut inside the circle.
      expect(distanceAlong(world, [16.5, 3.5, 16.5], [dx, 0, dz])).toBeCloseTo(2.35, 1);
      expect(distanceAlong(world, [16.5 + 8 * dx, 3.5, 16.5 + 8 * dz], [-dx, 0, -dz])).toBeCloseTo(8 - 3.25, 1);
    }
    const collides = (x: number) => liveCells(world).some((cell) => industrialCellCollides(cell, x, 2, 16.5, 0.3, 1.8));
    // The box reaches 0.3 to each side: from 20 it starts at 19.7, inside the surface at 19.75;
    // from 20.1 at 19.8, clear of it.
    expect([collides(16.5), collides(20), collides(20.1)]).toEqual([false, true, false]);
  });

  it("tapers from the middle of one layer to the next", () => {
    const world = new World(32, 32, 16);
    addIndustrialCylinder(world, 16, 16, 0, 4, (y) => 6 - y, brick, false);
    // Radius 4.5 at height 2 and 3.5 at height 3 give 4.25 at 2.25, and the margin makes 4.5.
    expect(distanceAlong(world, [26.5, 2.25, 16.5], [-1, 0, 0])).toBeCloseTo(10 - 4.5, 5);
  });

  it("makes a mound an elliptic cone, around others' blocks", () => {
    const world = new World(32, 32, 16);
    world.gset(12, 2, 14, planks);
    addIndustrialMound(world, 4, 10, 20, 18, 2, 3.75, brick);
    const heightAt = (x: number, z: number) => 16 - distanceAlong(world, [x, 16, z], [0, -1, 0]);
    // The cone rises 3.75 + 0.25 = 4 above base 2 at its centre (12.5, 14.5). Halfway out along x
    // leaves 2 + 2, three quarters out along z 2 + 1.
    expect([heightAt(12.5, 14.5), heightAt(16.5, 14.5), heightAt(12.5, 17.5)]).toEqual(
      [6, 4, 3].map((y) => expect.closeTo(y)),
    );
    expect(industrialCellAt(world, 12, 2, 14)).toBeNull();
  });

  it("refuses a bad shape whole", () => {
    const world = new World(32, 32, 16);
    expect(addIndustrialCylinder(world, 16, 16, 2, 5, (y) => 5 - y, brick)).toBeNull();
    expect(addIndustrialMound(world, 4, 4, 4, 9, 2, 3, brick)).toBeNull();
    expect(world.industrialShapes).toBeNull();
  });

  it("records breaking a smooth air cell, and revives only blocks when added again", () => {
    const world = chimneyWorld();
    const before = liveCells(world);
    const air = before.filter((cell) => cell.originalId === 0)[0];
    const otherParts = before.flatMap((cell) => cell.parts).length - air.parts.length;
    world.recordEdits = true;
    world.set(air.x, air.y, air.z, 0);
    world.gset(19, 3, 16, brick);
    expect([liveCells(world).length, world.edits.get(world.idx(air.x, air.y, air.z))]).toEqual([before.length - 2, 0]);
    // The same measures give the same key, so this replaces the old plan. The brick at (19, 3, 16)
    // is claimed afresh, while the air cell keeps its override.
    addChimney(world);
    expect(industrialCellAt(world, air.x, air.y, air.z)).toBeNull();
    expect(liveCells(world).flatMap((cell) => cell.parts)).toHaveLength(otherParts);
  });

  it("restores only sound plans of its own version", () => {
    const saved = serializeIndustrialShapes(chimneyWorld());
    const [plan] = saved.plans;
    // In turn: not a record, one radius for four layers, air as material, a centre that is not
    // whole.
    const damaged = [7, { ...plan, radii: [3] }, { ...plan, materials: [0, 0, 0, 0] }, { ...plan, cx: 1.5 }];
    const world = new World(32, 32, 16);
    expect(restoreIndustrialShapes(world, { ...saved, version: 2 })).toBe(0);
    expect(restoreIndustrialShapes(world, { ...saved, plans: [...damaged, plan], overrides: [-1] })).toBe(1);
    expect(serializeIndustrialShapes(world)).toEqual(saved);
  });
});
