/*
 * Checks the fish builder from its profile curves and distance field to the finished triangles.
 * Some cases ask the curve, the field or the colours directly; others build a mesh and read its
 * arrays back as points, three to a triangle. The geometric checks rest on that corner order,
 * since edges, volume and winding are all worked out from it. Fish come from small factories, so
 * each call starts with a fresh builder and no case inherits another's shapes.
 */
import { expect, test } from "vitest";
import type { FishMesh } from "../../api/fish-models";
import { span, totalOf } from "../../core/math";
import { makeRng } from "../../core/rng";
import type { Vec3 } from "../../core/vec";
import { vecCross, vecDot, vecLength, vecSub } from "../../core/vec";
import { sampleAlong } from "../kit/outlines";
import { FishBuilder } from "./builder";
import { fishVariants } from "./kit/colours";
import type { ControlPoints } from "./kit/curves";
import { profileCurve } from "./kit/curves";
import { FishField } from "./kit/field";
import type { FishBuildOptions } from "./kit/look";
import type { FishOutline } from "./kit/profile";
import type { FinPainter } from "./parts/fin";
import { addSideFin } from "./placing";
import { buildBarnabas } from "./recipes/showcase/barnabas";
import { buildLargemouth } from "./recipes/showcase/largemouth";

// biome-ignore format: table
const trunk: FishOutline = {
  z0: -0.3, z1: 0.4,
  w: [[-0.3, 0.02], [0, 0.08], [0.4, 0.04]],
  top: [[-0.3, 0.03], [0, 0.12], [0.4, 0.04]],
  bot: [[-0.3, 0.03], [0, 0.1], [0.4, 0.04]],
};
const plainFish = (options: FishBuildOptions = {}) => new FishBuilder(options).body(trunk);
const largemouth = () => buildLargemouth({ q: 0.5 });

/**
 * The positions are one flat array without an index, so corners that meet in space appear once for
 * each triangle that uses them.
 */
function cornersOf({ p }: FishMesh): Vec3[] {
  return span(0, p.length / 3 - 1).map((vertex) => [p[3 * vertex], p[3 * vertex + 1], p[3 * vertex + 2]]);
}

// Between 0.3 and 0.32 the value leaps from 0.005 to 0.2, where an ordinary cubic spline would
// swing past its points on both sides. The lowest and highest samples show that this one does not.
test("a profile passes through its points, never overshoots beside a steep step, and holds its ends", () => {
  // biome-ignore format: table
  const points: ControlPoints = [[0, 0.004], [0.3, 0.005], [0.32, 0.2], [0.6, 0.21], [1, 0.01]];
  const curve = profileCurve(points);
  for (const [z, value] of points) expect(curve(z)).toBeCloseTo(value, 12);
  const values = sampleAlong(500, curve);
  expect(Math.min(...values)).toBe(0.004);
  expect(Math.max(...values)).toBeLessThanOrEqual(0.21);
  // Outside its range the curve keeps the value of the nearer end.
  expect([curve(-5), curve(5)]).toEqual([0.004, 0.01]);
});

test("passing over far ellipsoids never changes the field", () => {
  const { field } = buildBarnabas({}).cut([0, 0, 0.45], [0.03, 0.005, 0.06], { pitch: 0.3 });
  const plain = new FishField();
  // Copies without bounds force every shape to be evaluated, which gives the reference for the
  // field that may skip some.
  plain.prims.push(...field.prims.map((shape) => ({ ...shape, bounds: null })));
  plain.cuts.push(...field.cuts.map((shape) => ({ ...shape, bounds: null })));
  const rng = makeRng(1);
  const points = span(1, 20_000).map((): Vec3 => [0.3 * rng() - 0.15, 0.3 * rng() - 0.15, 1.2 * rng() - 0.6]);
  // Compared exactly, without a tolerance: skipping a shape must not alter even the last digit.
  // The fixed seed makes a failure repeatable.
  expect(points.filter((point) => field.at(...point) !== plain.at(...point))).toEqual([]);
});

test("a cut carves later shapes too, a turned twin is a mirror image, and the foremost mouth holds the line", () => {
  const fish = plainFish()
    .cut([0, 0, 0.45], [0.02, 0.01, 0.04])
    .cut([0, 0.02, 0.3], [0.02, 0.01, 0.04])
    .cut([0, 0.05, 0.5], [0.01, 0.01, 0.01], { mat: "nostril" })
    .blob([0, 0, 0.45], [0.04, 0.04, 0.04])
    .blob([0.08, 0, 0], [0.02, 0.02, 0.1], { yaw: 0.7, mirror: true });
  // Positive means outside. The blob was added after the cut at the same place and is larger, yet
  // the point stays open.
  expect(fish.sdf([0, 0, 0.45])).toBeGreaterThan(0);
  expect(fish.sdf([0.13, 0, 0.06])).toBeLessThan(0);
  // The yaw must be mirrored along with the position. A twin that kept the yaw of 0.7 would point
  // the other way, and the two distances would differ.
  expect(fish.sdf([-0.13, 0, 0.06])).toBeCloseTo(fish.sdf([0.13, 0, 0.06]), 12);
  // The cut at 0.45 beats the one at 0.3, and the nostril at 0.5 does not count as a mouth. The
  // height is the cut's centre less its half height, 0 - 0.01.
  expect(fish.mouth).toEqual([0, -0.01, 0.45]);
});

test("a look recolours the skin but not the mouth, and an unknown variant nothing", () => {
  const coloursOf = (options: FishBuildOptions) => {
    const fish = buildLargemouth(options);
    return { skin: fish.colorAt([0.08, 0.04, 0.1], [1, 0, 0]), mouth: fish.colorAt([0, -0.024, 0.415], [0, 0, 1]) };
  };
  const plain = coloursOf({});
  for (const options of [{ sick: 0.45 }, { plump: 0.8 }, ...[...fishVariants.keys()].map((variant) => ({ variant }))]) {
    expect(coloursOf(options).skin).not.toEqual(plain.skin);
    expect(coloursOf(options).mouth).toEqual(plain.mouth);
  }
  // Plain objects inherit a property of this name, so a careless lookup would find something where
  // no variant exists.
  expect(coloursOf({ variant: "constructor" })).toEqual(plain);
});

test("a sick fish's belly is hollow, and its pelvic fins stay rooted in it", () => {
  const fish = plainFish({ sick: 0.9 });
  // The outline puts the healthy belly 0.1 below the axis at this station; sickness draws it up to
  // 0.0766.
  expect(fish.botAt(0)).toBeCloseTo(-0.0766, 6);
  const roots: Vec3[] = [];
  const spot: FinPainter = (point, r, _s, colour) => {
    // Zero is the fin's root edge, so the painter doubles as a probe that records where the fin
    // starts.
    if (r === 0) roots.push(point);
    return colour;
  };
  addSideFin(fish, [-0.09, 0.02], [-0.095, -0.02], 3, () => [0.02, -0.05, -0.04], { spot });
  fish.build({ res: 16 });
  // The count guards the next check: the maximum of an empty list is -Infinity, which would pass
  // as inside.
  expect(roots).toHaveLength(11);
  expect(Math.max(...roots.map((root) => fish.sdf(root)))).toBeLessThan(0);
});

test("the body's mesh is closed, lies on the field's surface and faces outward", () => {
  const fish = plainFish();
  const mesh = fish.build({ res: 64, part: 11 });
  const corners = cornersOf(mesh);
  // Pairs each corner with the next one of its triangle; the third wraps round, so corner 5 leads
  // back to 3.
  const edges = corners.map((corner, at) => [corner, corners[at % 3 === 2 ? at - 2 : at + 1]]);
  // Edges are compared as strings because arrays are equal only by identity. In a closed surface
  // each edge is also walked in the opposite direction by a neighbour, so a missing reverse means
  // a hole or a flipped triangle.
  const forward = new Set(edges.map(String));
  expect(edges.filter(([from, to]) => !forward.has(String([to, from])))).toEqual([]);
  // The flat ends of the trunk have no true distance inside.
  const flanks = corners.filter(([, , z]) => z > -0.28 && z < 0.38);
  expect(Math.max(...flanks.map((corner) => Math.abs(fish.sdf(corner))))).toBeLessThan(0.0005);
  // Adds up the signed volumes of the tetrahedra between the origin and each triangle. Outward
  // winding gives a positive sum; a mesh turned inside out would give a negative one.
  const volume = totalOf(
    span(0, mesh.tris - 1).map((at) => vecDot(corners[3 * at], vecCross(corners[3 * at + 1], corners[3 * at + 2])) / 6),
  );
  expect(volume).toBeGreaterThan(0.01);
  expect([...mesh.part.subarray(-4)]).toEqual([11, 0, 0, 1]);
  // Without a mouth cut the line is tied at the front end of the trunk, z1 = 0.4.
  expect(mesh.mouth).toEqual([0, -0.015, 0.4]);
});

test("a build in many small steps gives the mesh of a build in one go", () => {
  const steps = largemouth().buildGen({ res: 34, chunk: 50 });
  // Starts at one for the call just made. The bound below proves that the work really was split,
  // or the comparison would say nothing about small steps.
  let count = 1;
  let step = steps.next();
  for (; !step.done; count++) step = steps.next();
  const whole = largemouth().build({ res: 34, chunk: Infinity });
  expect(count).toBeGreaterThan(300);
  expect([step.value.p, step.value.n, step.value.c].map(String)).toEqual([whole.p, whole.n, whole.c].map(String));
});

// biome-ignore format: table
test.each<[string, FishBuildOptions, (fish: FishBuilder) => void, number]>([
  ["a fin: two faces of 5 by 6 quads", {}, (fish) => fish.fin([[0, 0, 0], [0, 0, 1]], [[0, 1, 0], [0, 1, 1]]), 120],
  ["a far fan on both flanks", { q: 0.4 },
    (fish) => fish.fin([[1, 0, 0], [1, 0, 0]], [[1, 1, 0], [1, 1, 1]], { mirror: true }), 48],
  ["an eye with both glints", {}, (fish) => fish.eye([0, 0, 0], 1, { single: true }), 864 + 224 + 160 + 48 + 12],
  ["an eye with only a cataract", { sick: 0.9 }, (fish) => fish.eye([0, 0, 0], 1, { single: true }), 864 + 120 + 48 + 12],
  ["a cylinder with its ends", {}, (fish) => fish.cylinder([0, 0, 0], [1, 0, 0], 1, 1, "#ffffff"), 56 + 28],
  ["a pair of teeth", {}, (fish) => fish.cone([1, 0, 0], [0, -1, 0], 1, 1, "#ffffff", { mirror: true }), 12],
])("%s is wound as its normals point", (_, options, add, tris) => {
  const fish = new FishBuilder(options);
  add(fish);
  const mesh = fish.build({ res: 16 });
  const corners = cornersOf(mesh);
  // These builders have no body, so the count belongs to the added part alone. The plain fin has 2
  // faces of 30 quads with 2 triangles each, 120 in all.
  expect(mesh.tris).toBe(tris);
  for (let at = 0; at < corners.length; at += 3) {
    const face = vecCross(vecSub(corners[at + 1], corners[at]), vecSub(corners[at + 2], corners[at]));
    const normal: Vec3 = [mesh.n[3 * at], mesh.n[3 * at + 1], mesh.n[3 * at + 2]];
    expect(vecLength(normal)).toBeCloseTo(1, 5);
    // A fan whose roots coincide has triangles without area, whose cross product is zero, so zero
    // must pass; the small margin absorbs rounding.
    expect(vecDot(face, normal)).toBeGreaterThan(-1e-9);
  }
});
