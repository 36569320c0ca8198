/*
 * Checks the cutting of unit cells by planes, and how bodies and rays meet what is left. Seeded
 * random planes go through `cutCell`, whose faces are measured by `volume` or compared with the
 * answer of `cutsIntoCell`. The collision and ray tests share one wedge, `ramp`, whose expected
 * numbers can be worked out by hand.
 */
import { describe, expect, it } from "vitest";
import { makeRng } from "../rng";
import { type Vec3, vecCross, vecDot } from "../vec";
import { makePlane } from "./convex";
import { cutCell, cutsIntoCell } from "./convex-cut";
import { partsCollide, raycastParts } from "./convex-queries";
import type { CellPart, Face, Plane } from "./convex-types";

/** Right only for a closed solid whose faces all look outward. */
function volume(faces: Face[] | null): number {
  // Fans the polygon from its first corner; `i` starts at 0 for the third point, so `p[i + 1]` is
  // the corner before `point`. Each term is six times a signed tetrahedron volume from the origin.
  const cone = (p: Vec3[]) => p.slice(2).reduce((sum, point, i) => sum + vecDot(p[0], vecCross(p[i + 1], point)), 0);
  return (faces ?? []).reduce((sum, face) => sum + cone(face.p) / 6, 0);
}

function partOf(cuts: Plane[]): CellPart[] {
  return [{ id: 7, x: 0, y: 0, z: 0, cuts, planes: null, projections: null }];
}

/** The half of the first cell under y = x. */
const ramp = partOf([makePlane(-1, 1, 0, 0)]);

describe("convex cell parts", () => {
  it("splits a cell by any plane into two closed solids that fill it", () => {
    const rng = makeRng(3);
    for (let i = 0; i < 200; i++) {
      // Small whole normals send many of the planes through corners and along edges.
      const [nx, ny, nz] = [rng.int(-2, 2), rng.int(-2, 2), rng.int(1, 2)];
      const d = nx * 3 + ny * 4 + nz * 5 + rng.int(-4, 6) / 2;
      // Negating all four numbers keeps the plane but swaps the side that is kept.
      const halves = [1, -1].map((side) => cutCell(3, 4, 5, [makePlane(side * nx, side * ny, side * nz, side * d)]));
      expect(volume(halves[0]) + volume(halves[1])).toBeCloseTo(1, 9);
    }
  });

  it("leaves nothing of a cell that a solid only touches, and tags only real caps", () => {
    expect(cutCell(0, 0, 0, [makePlane(0, 1, 0, 0)])).toBeNull();
    // y <= 1 runs along the cell's own top face and makes no cap, while 2y <= 1 cuts at y = 0.5
    // and makes one.
    expect(cutCell(0, 0, 0, [makePlane(0, 1, 0, 1, "outer")])?.filter((face) => face.surface)).toEqual([]);
    expect(cutCell(0, 0, 0, [makePlane(0, 2, 0, 1, "outer")])?.filter((face) => face.surface)).toHaveLength(1);
  });

  it("tells without clipping whether anything is left of a cell", () => {
    const rng = makeRng(5);
    const near = () => rng.range(-0.2, 1.2);
    for (let i = 0; i < 1000; i++) {
      const planes = Array.from({ length: rng.int(1, 5) }, () => {
        const [nx, ny, nz] = [rng.range(-1, 1), rng.int(0, 1) * rng.range(-1, 1), rng.range(-1, 1)];
        return makePlane(nx, ny, nz, nx * (3 + near()) + ny * (4 + near()) + nz * (5 + near()));
      });
      expect(cutsIntoCell(3, 4, 5, planes)).toBe(cutCell(3, 4, 5, planes) !== null);
    }
  });

  // The body is 0.2 wide, so at x = 0.3 its right side is at 0.4, where the slope is 0.4 high:
  // feet at 0.4 touch, feet at 0.39 overlap.
  it.each([
    ["resting on the slope", 0.3, 0.4, false],
    ["sunk into it", 0.3, 0.39, true],
    ["on its top edge", 1, 1, false],
    ["against its high side", 1.1, 0, false],
  ])("a body %s", (_, x, y, overlaps) => {
    expect(partsCollide(ramp, x, y, 0.5, 0.1, 1.8)).toBe(overlaps);
  });

  it("meets rays on the slope, from inside, and not beside it", () => {
    const hit = raycastParts(ramp, [0.25, 2, 0.5], [0, -1, 0]);
    expect(hit).toMatchObject({
      dist: 1.75,
      id: 7,
      nx: expect.closeTo(-Math.SQRT1_2),
      ny: expect.closeTo(Math.SQRT1_2),
    });
    expect(raycastParts(ramp, [0.25, 2, 0.5], [0, -1, 0], 0, 1.7)).toBeNull();
    // A ray that starts inside hits at its least distance, here 0.1, with a zero normal.
    expect(raycastParts(ramp, [0.9, 0.2, 0.5], [0, 0, 1], 0.1)).toMatchObject({ dist: 0.1, nx: 0, ny: 0, nz: 0 });
    expect(raycastParts(ramp, [0.2, 0.5, -1], [0, 0, 1])).toBeNull();
  });
});
