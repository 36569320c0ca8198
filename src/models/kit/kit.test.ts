/*
 * Builds small meshes with the kit and checks the vertex data that comes out: positions, normals,
 * colours, part ids and counts. Most tests go through `built`, which fills a fresh `ModelMesh`,
 * and read its flat arrays back as vectors with `triples`. Shapes share one property test, while
 * outlines, mesh edits, detail counts, profiles and arm poses are held to numbers that can be
 * worked out by hand. The last test pins exact outputs of the hash and the random generator.
 */
import { describe, expect, it } from "vitest";
import { latticeHash3 } from "../../core/hash";
import { ModelMesh } from "../../core/model-mesh";
import { type Vec3, vecDot, vecLength, vecSub } from "../../core/vec";
import { cratePose, elbowFor } from "./arms";
import { addBeard, addPathTube, loftAnimalBody } from "./body-shapes";
import { addFacetCapsule, addFacetGrid } from "./facets";
import { rotationY } from "./frames";
import { lastCap, loftRings } from "./loft";
import {
  addAxisLathe,
  addAxisPrism,
  addBoard,
  addConeBetween,
  addLoftEllipsoid,
  addRoundedBox,
  addSmoothLathe,
  addStrap,
  addTube,
} from "./lofted";
import { appendMesh, raiseBase } from "./mesh-edits";
import { horizontalRing, listOf, offsetOutline, resampleOutline, roundedRectOutline } from "./outlines";
import { addAxisCylinder, addLathe, addOutlineExtrusion, addPrism, addRibbon, addUvEllipsoid } from "./primitives";
import { grey, white } from "./shading";
import { addSideStrip, ell, kitDetailCount, limb, loft, profileAt, withFacets, withKitDetail } from "./surfaces";
import { parkMillerRng } from "./variety";

const origin: Vec3 = [0, 0, 0];
const below: Vec3 = [0, -1, 0];
const above: Vec3 = [0, 1, 0];
/**
 * Runs counter-clockwise in (u, v), so `toReversed()` gives the clockwise case.
 */
const square = roundedRectOutline(-1, -1, 1, 1, 0);
const style = { col: white };

function built(build: (mesh: ModelMesh) => unknown): ModelMesh {
  const mesh = new ModelMesh();
  build(mesh);
  return mesh;
}

/**
 * Mesh arrays are 32-bit floats, so values read back this way need rounding or a tolerance before
 * they are compared with decimals.
 */
function triples(list: Float32Array): Vec3[] {
  return listOf(list.length / 3, (k) => [list[3 * k], list[3 * k + 1], list[3 * k + 2]]);
}

// Every entry must enclose the origin, with its whole surface facing away from it. Only then does
// a positive dot product of position and normal mean that the normal faces out.
describe("solids around the origin", () => {
  // biome-ignore format: table
  const solids: Record<string, (mesh: ModelMesh) => void> = {
    "prism along x": (mesh) => addAxisPrism(mesh, square, "x", -1, 1, white),
    "prism drawn backward": (mesh) => addAxisPrism(mesh, square, "z", 1, -1, white),
    "prism of a clockwise outline": (mesh) => addPrism(mesh, square.toReversed(), -1, 1, white),
    "upright cone": (mesh) => addConeBetween(mesh, below, above, 1, 0.2, 8, white),
    "lofted ellipsoid": (mesh) => addLoftEllipsoid(mesh, origin, 1, 2, 3, 8, white),
    "true ellipsoid": (mesh) => addUvEllipsoid(mesh, origin, 1, 2, 3, 8, 5, white),
    "smooth lathe walked downward": (mesh) => addSmoothLathe(mesh, 0, 0, [[0, 1], [1, 0], [0, -1]], 8, white),
    "sharp lathe": (mesh) => addLathe(mesh, 0, 0, [[0, -1], [1, 0], [0, 1]], 8, white),
    "slanted lathe": (mesh) => addAxisLathe(mesh, origin, [1, 1, 0], [[1, -1], [1, 1]], 8, white),
    "cylinder drawn backward": (mesh) => addAxisCylinder(mesh, "x", [0, 0], 1, -1, 1, 8, white),
    // An upright path is parallel to the usual y guide of `axisFrame`, whose cross product would
    // be zero, so this also exercises the x guide.
    tube: (mesh) => addTube(mesh, [below, origin, above], 1, 6, white),
    // The points lie at y = -0.5 and the thickness is 1, so the band reaches y = 0.5 and has the
    // origin inside.
    strap: (mesh) => addStrap(mesh, [[0, -0.5, -1], [0, -0.5, 1]], [above, above], [1, 0, 0], 1, 1, white),
    // Walking toward +x puts the thickness on the +y side, from y = -0.5 to 0.5. Swapping the two
    // points would leave the origin outside.
    board: (mesh) => addBoard(mesh, [-1, -0.5], [1, -0.5], 1, -1, 1, white),
    "rounded box": (mesh) => addRoundedBox(mesh, -1, -2, -3, 1, 2, 3, white, 0.5),
    ribbon: (mesh) => addRibbon(mesh, [below, above], () => [1, 0, 0], 1, 0.2, white),
    extrusion: (mesh) => addOutlineExtrusion(mesh, square, 1, -1, () => white, () => white, 0, () => true),
    "faceted capsule": (mesh) => addFacetCapsule(mesh, below, above, 0.5, 0.3, style),
    "surface ellipsoid": (mesh) => ell(mesh, origin, [1, 2, 3], style),
    "mirrored limb": (mesh) => limb(mesh, below, above, 0.5, 0.3, { ...style, X: ([x, y, z]) => [-x, y, z] }),
    "faceted body": (mesh) => withFacets(() => loft(mesh, [[-1, 1, 1], [1, 0.8, 0.8]], style)),
    "panel on a chest": (mesh) => addSideStrip(mesh, (_y, x) => 1 - x * x, -1, 1, () => 0.5, () => -0.5, 0.01, style),
    "path tube": (mesh) => addPathTube(mesh, [below, origin, above], 0.5, style),
    beard: (mesh) => addBeard(mesh, { c: origin, r: [0.1, 0.12, 0.1] }, style),
    trunk: (mesh) => loftAnimalBody(mesh, [[-1, 0.1, -0.1, 0.1], [0, 1, -1, 1], [1, 0.1, -0.1, 0.1]], style),
  };

  it.each(Object.keys(solids))("%s has unit normals that face out", (name) => {
    const mesh = built(solids[name]);
    const points = triples(mesh.p);
    // An empty mesh has no wrong normals and would pass the check below.
    expect(points.length).toBeGreaterThan(0);
    // The condition is negated as a whole so that a NaN, which fails both comparisons, counts as
    // wrong.
    const wrong = triples(mesh.n).filter((n, k) => !(Math.abs(vecLength(n) - 1) < 1e-4 && vecDot(n, points[k]) > 0));
    expect(wrong).toEqual([]);
  });
});

describe("lofts", () => {
  it("colours by band, and the last cap like the last band", () => {
    const rings = listOf(4, (k) => horizontalRing(0, 0, 1, k, 4));
    // Four rings make bands 0 to 2. The cap must reuse band 2, since a call with 3 would find no
    // grey in the list.
    const mesh = built((m) => loftRings(m, rings, (band) => grey([0.1, 0.2, 0.3][band]), 0, lastCap));
    const reds = triples(mesh.c).map(([red]) => red.toFixed(3));
    // Upright walls are shaded by 0.84, which turns 0.1 into 0.084, and the cap facing up keeps
    // its full 0.3.
    expect([...new Set(reds)]).toEqual(["0.084", "0.168", "0.252", "0.300"]);
  });

  it("lights the bottom of a bowl from above", () => {
    // biome-ignore format: table
    const mesh = built((m) => addSmoothLathe(m, 0, 0, [[1, 0], [1, 1], [0.8, 1], [0.5, 0.4]], 8, white, 0, lastCap));
    // The cap is written last, so the second number from the end is the y of its normal.
    expect(mesh.n.at(-2)).toBeCloseTo(1);
  });
});

it("shapes outlines", () => {
  // biome-ignore format: table
  expect(square).toEqual([[1, -1], [1, 1], [-1, 1], [-1, -1]]);
  expect(roundedRectOutline(0, 0, 1, 1, 0.2)).toHaveLength(20);
  // The perimeter is 8 and 8 / 0.7 is about 11.4, so twelve steps keep the spacing under 0.7.
  expect(resampleOutline(square, 0.7)).toHaveLength(12);
  // The first corner is (-1, -1). It must move away from the centre although the outline runs
  // clockwise.
  expect(offsetOutline(square.toReversed(), Math.SQRT2)[0].map(Math.round)).toEqual([-2, -2]);
});

it("appends a mesh turned about a pivot, with its part ids but not their pivots", () => {
  const source = built((mesh) => mesh.vert(0, 0, 2, 0, 0, 1, white, 7, 0.5, 0.5, -1));
  const mesh = appendMesh(new ModelMesh(), source, rotationY(Math.PI / 2), [0, 5, 0], [0, 0, 1]);
  // Relative to the pivot the vertex is (0, 0, 1). The quarter turn makes that (1, 0, 0), and
  // adding pivot and offset gives (1, 5, 1). The normal is only turned.
  expect([...mesh.p, ...mesh.n].map(Math.round)).toEqual([1, 5, 1, 1, 0, 0]);
  expect([...mesh.part]).toEqual([7, 0, 0, 1]);
});

it("stretches a base and lifts the rest", () => {
  const mesh = built((m) => [0.1, 0.21].map((y) => m.vert(0, y, 0, 0, 1, 0, white)));
  // 0.1 is stretched by 1.5, and 0.21 is lifted by 0.1. Both rules give 0.3 at the 0.2 boundary,
  // so no gap opens.
  expect(triples(raiseBase(mesh).p).map(([, y]) => y.toFixed(2))).toEqual(["0.15", "0.31"]);
});

it("drops a facet without area", () => {
  // The point depends only on u + v, so all four corners of the facet fall on one line.
  const onALine = (u: number, v: number): Vec3 => [0, u + v, 0];
  expect(built((mesh) => addFacetGrid(mesh, 1, 1, onALine, () => [1, 0, 0], style)).count).toBe(0);
});

it("coarsens grids inside a build, and restores them even when it throws", () => {
  expect(withFacets(() => kitDetailCount(12))).toBe(7);
  expect(withFacets(() => withKitDetail({ lowDetail: true }, () => [12, 3].map(kitDetailCount)))).toEqual([5, 4]);
  // The bones add up to 0.6, so a reach of 0.599 is refused just short of full stretch.
  expect(() => withFacets(() => elbowFor(origin, [0.599, 0, 0], 0.3, 0.3, below))).toThrow("beyond the real arm");
  // Must come after the throw: a setting left behind by the failed build would change this count.
  expect(kitDetailCount(12)).toBe(10);
});

it("eases a profile between its stations and holds it beyond them", () => {
  // biome-ignore format: table
  const stations = [[0, 1, 2], [1, 3, 2, 4]] as const;
  // A quarter of the way eases to 0.25² × (3 - 0.5) = 0.15625, so 1 to 3 gives 1.3125. The fourth
  // number, absent at the first station, counts as 0 there and gives 0.625.
  expect(profileAt(stations, 0.25)).toEqual([0.25, 1.3125, 2, 0.625]);
  expect(profileAt(stations, 9)).toEqual([9, 3, 2, 4]);
});

it("bends an elbow toward its pole, and sizes a child's crate", () => {
  const elbow = elbowFor(origin, [0.4, 0, 0], 0.3, 0.3, [1, -1, 0]);
  // Half the reach is 0.2, so the elbow stands off by √(0.3² - 0.2²) = √0.05. The pole's part
  // along the arm has no effect, which leaves straight down.
  expect(vecLength(vecSub(elbow, [0.2, -Math.sqrt(0.05), 0]))).toBeLessThan(1e-9);
  expect(cratePose(true).grips[0][0]).toBeCloseTo(-0.19 * 0.72);
});

// Compared exactly, because a small change in either sequence would alter whatever is generated
// from it. The second value is 16807 / 2147483647, the first draw from seed 1.
it("keeps the numbers that every model's looks rest on", () => {
  expect(latticeHash3(1, 2, 3)).toBe(0.9527685320936143);
  expect(parkMillerRng(1)()).toBe(0.000007826369259425611);
});
