/*
 * Checks a box's winding, shades and turning, and that the mesh's data outlives its storage being
 * replaced by a larger one.
 */
import { describe, expect, it } from "vitest";
import { ModelMesh } from "./model-mesh";
import { type Vec3, vecCross, vecDot, vecSub } from "./vec";

const triple = (list: Float32Array, vertex: number): Vec3 => [
  list[vertex * 3],
  list[vertex * 3 + 1],
  list[vertex * 3 + 2],
];

describe("ModelMesh", () => {
  it("makes a box of outward triangles, shaded by face", () => {
    const mesh = new ModelMesh();
    mesh.box(0, 0, 0, 1, 2, 3, "#ffffff", 1, 0.5, 0.25, -1);
    expect(mesh.count).toBe(36);
    expect(mesh.s).toBeNull();
    expect([...mesh.part.subarray(-4)]).toEqual([1, 0.5, 0.25, -1]);
    for (let vertex = 0; vertex < 36; vertex += 3) {
      const [a, b, c] = [0, 1, 2].map((corner) => triple(mesh.p, vertex + corner));
      const normal = triple(mesh.n, vertex);
      // Counter-clockwise corners make this cross product follow the stored normal; the next
      // check, from the box's centre, shows that it points outward.
      expect(vecDot(vecCross(vecSub(b, a), vecSub(c, a)), normal)).toBeGreaterThan(0);
      expect(vecDot(vecSub(a, [0.5, 1, 1.5]), normal)).toBeGreaterThan(0);
      // White leaves the bare shade, picked by the normal's y: -1 gives 0.55, 0 gives 0.82, 1
      // gives 1.
      expect(mesh.c[vertex * 3]).toBeCloseTo([0.55, 0.82, 1][normal[1] + 1]);
    }
  });

  it("turns a box without changing its shades", () => {
    const mesh = new ModelMesh();
    mesh.box(0, 0, 0, 2, 1, 1, [1, 1, 1], 0, 0, 0, 1, Math.PI / 2);
    // The first face, +x, now looks up, and its corner (2, 0) lands on (0, 2), yet it keeps the
    // side's shade.
    expect(mesh.n[1]).toBeCloseTo(1);
    expect(mesh.p[1]).toBeCloseTo(2);
    expect(mesh.c[0]).toBeCloseTo(0.82);
  });

  it("keeps vertices, slots and changes made through its views as it grows", () => {
    const mesh = new ModelMesh();
    mesh.box(0, 0, 0, 1, 1, 1, [1, 1, 1]);
    mesh.setSlot(2, 30);
    mesh.c[0] = 0.25;
    // Growing from 36 to 3036 vertices passes the capacities 384, 768 and 1536, so earlier writes
    // must survive three copies.
    for (let vertex = 0; vertex < 3000; vertex++) mesh.vert(vertex, 0, 0, 0, 1, 0, [1, 0, 0], 7);
    mesh.setSlot(4);
    expect([mesh.p.length, mesh.part.length, mesh.s?.length]).toEqual([3036 * 3, 3036 * 4, 3036]);
    expect([mesh.c[0], mesh.p[3035 * 3]]).toEqual([0.25, 2999]);
    expect([29, 30, 35, 36, 3034, 3035].map((vertex) => mesh.s?.[vertex])).toEqual([0, 2, 2, 0, 0, 4]);
  });
});
