/*
 * Builds the whole table of crop models once and checks the geometry itself, with no stored
 * snapshots. Some tests walk that shared map, while others build a model anew or look up anchors
 * by plant name. Low-detail models are told apart only by the ending of their names.
 */
import { describe, expect, it } from "vitest";
import type { MeshData } from "../../core/model-mesh";
import { type Vec3, vecAdd, vecCross, vecDot, vecLength, vecSub } from "../../core/vec";
import { cropFruitLooks, produceLooks } from "./crop-looks";
import { cropModels, fruitAnchors, ripeFruitAnchors } from "./crop-models";

const meshes = new Map(Object.entries(cropModels).map(([name, build]) => [name, build()]));

function vectors(list: ArrayLike<number>): Vec3[] {
  return Array.from({ length: list.length / 3 }, (_, at) => [list[3 * at], list[3 * at + 1], list[3 * at + 2]]);
}

/** The share of its triangles whose winding agrees with their normals. */
function woundShare({ p, n }: MeshData): number {
  const [points, normals] = [vectors(p), vectors(n)];
  let agreeing = 0;
  for (let at = 0; at < points.length; at += 3) {
    // Each three points form a triangle. One without area has a zero cross product, so it counts
    // as not agreeing.
    const facing = vecCross(vecSub(points[at + 1], points[at]), vecSub(points[at + 2], points[at]));
    if (vecDot(facing, vecAdd(normals[at], vecAdd(normals[at + 1], normals[at + 2]))) > 0) agreeing++;
  }
  return (3 * agreeing) / points.length;
}

describe("crop models", () => {
  it("are all sound: finite, not empty, and wound the way their normals point", () => {
    for (const [name, mesh] of meshes) {
      expect(mesh.p.length, name).toBeGreaterThan(0);
      for (const list of [mesh.p, mesh.n, mesh.c]) expect(Array.from(list).every(Number.isFinite), name).toBe(true);
      expect(woundShare(mesh), name).toBeGreaterThan(0.85);
    }
  });

  it("include everything that the looks name", () => {
    for (const { model } of [...Object.values(cropFruitLooks), ...Object.values(produceLooks)]) {
      expect(meshes.has(model), model).toBe(true);
    }
  });

  it("come out the same every time, and differ between variants", () => {
    expect(cropModels.pl_potato_3_1().p).toEqual(meshes.get("pl_potato_3_1")?.p);
    expect(cropModels.pl_potato_3_0().p).not.toEqual(meshes.get("pl_potato_3_1")?.p);
  });

  it("are cheaper and shadowless in low detail", () => {
    for (const [name, mesh] of meshes) {
      expect(mesh.noShadow, name).toBe(name.endsWith("_lo"));
      // Where no such model exists, as for fruit or for names that already end in _lo, the count
      // falls back to 0 and the check holds.
      expect(meshes.get(`${name}_lo`)?.p.length ?? 0, name).toBeLessThan(mesh.p.length);
    }
  });

  it.each([
    ["pl_corn_2_0", 0],
    ["pl_tomato_2_1", 0],
    ["pl_strawberry_3_0", 7],
    ["pl_bean_3_1", 9],
    ["pl_flower_1_0", 0],
    ["pl_flower_2_0", 5],
    ["pl_wheat_4_0", undefined],
  ])("%s has %s fruit anchors", (name, count) => {
    // An empty list and a missing one differ: corn at stage 2 has a list with nothing on it yet,
    // while wheat has no list at all.
    expect(fruitAnchors.get(name)?.length).toBe(count);
  });

  it.each([
    ["pl_flower_2_0", 0, 5],
    ["pl_flower_3_1", 1, 5],
    ["pl_flower_3_1_lo", 1, 3],
  ])("%s has a stem under each bloom", (name, variant, blooms) => {
    const points = vectors(cropModels[name]().p);
    // In low detail only the first three anchors are checked, so the stems that remain must belong
    // to the start of the list.
    for (const [x, y, z] of ripeFruitAnchors("flower", variant).slice(0, blooms)) {
      expect(Math.min(...points.map((point) => vecLength(vecSub(point, [x, y, z]))))).toBeLessThan(0.01);
    }
  });
});
