/*
 * Builds people from the text of their keys and measures the finished meshes, mostly by the
 * positions of their vertices and the moving parts that these belong to. A broad sweep mixes
 * builds, hair, faces, garments and poses and asks only for finite numbers and feet near the
 * ground. Narrower tests then compare separately computed things that have to agree: the spoon
 * with bowl and mouth, the hands with the crate and the lead, the letters of a key with what is
 * held. Tolerances are in metres. No mesh is compared with a stored copy, so shapes may change as
 * long as these relations hold.
 */
import { describe, expect, test } from "vitest";
import { pickWrapped } from "../../core/math";
import type { ModelMesh } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import { rotateX, vecAdd, vecLength, vecSub } from "../../core/vec";
import { listOf } from "../kit/outlines";
import { modelParts } from "../kit/parts";
import { bodyFrame } from "./body/frame";
import { facePresets } from "./head/face-presets";
import { hairStyles } from "./head/hair-styles";
import { leadHandPoint } from "./lead-hand";
import { buildPersonFaceted } from "./person";
import { carriedCrate } from "./placement";
import type { Holdings } from "./poses/arm-roles";
import { holdingsOf } from "./poses/arm-roles";
import { workPoses } from "./poses/stance";
import { slots } from "./styles";

const poses = ["stand", "sit", "eat", "swing", "carry", "rod", "wave", "jog", "lie", ...Object.keys(workPoses)];
/**
 * `more` is added to the end of the key, so it must bring its own underscore, as in `_xlu`.
 */
const person = (build: string, pose: string, more = "") =>
  buildPersonFaceted(`f_${build}_short_0_long_calm_${pose}${more}`);

/**
 * Each vertex has three numbers in `p` and four in `part`, of which the first is the part's
 * number. A mesh without slots counts as slot 0 throughout.
 */
function pointsOf(
  mesh: ModelMesh,
  wanted: (part: number, slot: number, vertex: number) => boolean = () => true,
): Vec3[] {
  const { p, part, s } = mesh;
  return listOf(mesh.count, (vertex) => vertex)
    .filter((vertex) => wanted(part[4 * vertex], s?.[vertex] ?? 0, vertex))
    .map((vertex) => [p[3 * vertex], p[3 * vertex + 1], p[3 * vertex + 2]]);
}

/**
 * The comparison is needed because a plain sort goes by text and would put 14 before 2.
 */
const partsOf = (mesh: ModelMesh) => [...new Set(mesh.part.filter((_, at) => at % 4 === 0))].sort((a, b) => a - b);
/**
 * Gives Infinity for an empty list, so a filter that finds no vertex fails the test instead of
 * passing it.
 */
const nearest = (points: Vec3[], to: Vec3) => Math.min(...points.map((point) => vecLength(vecSub(point, to))));

test("every pose, hair style, face and garment gives a sound mesh that stands on the ground", () => {
  const builds = ["broadV", "fheavy6wP", "fkid", "wren", "cane"];
  const sleeves = ["short", "long", "coat", "frock", "vest", "long", "long"];
  const letters = ["hu3", "jfg", "vbl", "orsp", "wac", "lu"];
  const hairs = Object.keys(hairStyles);
  const faces = [...Object.keys(facePresets), "wren"];
  // Each list is walked in a circle by the same index, so lists of different lengths keep meeting
  // in new pairs. Five rounds of the poses show each pose with several hair styles and faces. The
  // sleeve moves on only at every second step.
  for (let index = 0; index < 5 * poses.length; index++) {
    const pick = (list: string[]) => pickWrapped(list, index);
    const fields = [
      pick(builds),
      pick(hairs),
      pick(["0", "1", "m"]),
      pickWrapped(sleeves, index >> 1),
      pick(faces),
      pick(poses),
    ];
    // Every fourth key lacks `lo`, so both the near and the far form are built.
    const key = `f_${fields.join("_")}_x${pick(letters)}${index % 4 ? "_lo" : ""}`;
    const { p, n, c, part } = buildPersonFaceted(key);
    expect(
      [p, n, c, part].every((list) => list.every(Number.isFinite)),
      key,
    ).toBe(true);
    // Heights are every third number, starting from the second. The lowest may be 0.07 above or
    // below the ground; someone lying down is left out of this check.
    const lowest = p.reduce((least, value, at) => (at % 3 === 1 ? Math.min(least, value) : least), Infinity);
    if (pick(poses) !== "lie") expect(Math.abs(lowest), key).toBeLessThan(0.07);
  }
});

test.each([
  ["stand", "", [0, 1, 2, 3, 4, 14]],
  ["stand", "_xlu", [0, 1, 2, 14]],
  ["wave", "", [0, 14, 17]],
  ["eat", "", [0, 4, 14]],
  ["rake", "", [0, 3, 14]],
  ["lie", "", [0]],
])("in the pose %s%s the parts %j move", (pose, letters, parts) => {
  // The far form is built here, and the list must match in full, so a part that starts to move
  // fails as surely as one that stops.
  expect(partsOf(person("avg", pose, `${letters}_lo`))).toEqual(parts);
});

test.each(["favg", "wren"])("no leg swings through the gown of a bride of the build %s", (build) => {
  const { firstLimb, secondLimb } = modelParts;
  // Keeps only the two leg parts. The same build is then tried without and with the letter `w`:
  // both legs must be there first, and neither after.
  const legs = (more: string) =>
    partsOf(person(build, "stand", more)).filter((p) => p === firstLimb || p === secondLimb);
  expect([legs(""), legs("_xw")]).toEqual([[firstLimb, secondLimb], []]);
});

// Build, hair, face and pose each fall back to a default. The second key's sleeve, `other`, is
// itself an unknown name, so the test shows that two unknown sleeves look alike without saying
// which they become.
test("what is unknown is drawn plain", () => {
  expect(buildPersonFaceted("f_giant_mane_0_cape_odd_fly").p).toEqual(
    buildPersonFaceted("f_avg_bald_0_other_calm_stand").p,
  );
});

// biome-ignore format: table
test.each<[string, string, string, Partial<Holdings>]>([
  ["lu", "avg", "wave", { lead: true, umbrellaSide: 1, wavingSide: 0 }],
  ["lcu", "avg", "stand", { cane: true, umbrellaSide: 0 }],
  ["u3", "cane", "wave", { cane: true, wavingSide: -1, umbrellaSide: 0 }],
  ["u3", "cane", "stand", { umbrellaSide: -1 }],
  ["u", "avg", "wave", { umbrellaSide: -1, wavingSide: 1 }],
  ["pu", "cane", "sit", { phone: false, umbrellaSide: 0, cane: false }],
  ["pc", "avg", "stand", { phone: true, cane: false }],
])("with the letters %s, the build %s in the pose %s holds %j", (letters, build, pose, expected) => {
  // Compares only the fields that a row names; other holdings may have any value.
  expect(holdingsOf(letters, build, pose)).toMatchObject(expected);
});

// The last check shows that neither the sex nor a figure letter alters a child's body.
test("build and figure both shape a frame", () => {
  expect(bodyFrame("fslim3pH").bust?.size).toBeCloseTo(0.084 * 0.94 * 1.05);
  expect(bodyFrame("oldK").belly).toBeCloseTo(0.055);
  expect(bodyFrame("fkidH").body).toEqual(bodyFrame("kid").body);
});

describe("the hands", () => {
  // Five builds with four figures each, the empty one included, make 20; the women below add 16.
  const men = ["slim", "avg", "broad", "heavy", "old"].flatMap((build) =>
    ["", "V", "K", "N"].map((figure) => build + figure),
  );
  const women = ["fslim", "favg", "fheavy", "fold"].flatMap((build) =>
    ["", "H", "P", "A"].map((figure) => build + figure),
  );

  test("of every build take the spoon from the bowl to the mouth", () => {
    for (const build of [...men, ...women, "kid", "fkid", "wren"]) {
      const mesh = person(build, "eat", "_lo");
      // Fails with a clear message, and tells the type checker that the record exists from here
      // on.
      if (!mesh.eating) throw new Error("No eating record");
      // The range is half open: `end` is the first vertex after the spoon.
      const [first, end] = mesh.eating.spoonRange;
      // The vertex's four numbers are its part, the height and depth of the pivot, and the swing.
      // The spoon's first vertex speaks for all of it, as the spoon moves as one piece.
      const [, y, z, swing] = mesh.part.subarray(4 * first);
      const spoon = pointsOf(mesh, (_part, _slot, vertex) => vertex >= first && vertex < end);
      // Repeats the eating motion at its two ends, strides of -1 and 1, by turning the points
      // about the pivot's x axis. The pivot's own x is left at 0, since a turn about that axis
      // does not change x.
      const swung = (stride: number) => spoon.map((point) => rotateX(point, [0, y, z], stride * 0.55 * swing));
      // The soup's surface is 0.075 above the bowl's origin at scale 1, so a child's smaller bowl
      // lowers it in proportion.
      const soup = vecAdd(mesh.eating.bowlOrigin, [0, 0.075 * mesh.eating.bowlScale, 0]);
      // Some point of the spoon must come within 6 millimetres of the mouth at one end of the
      // swing, and of the soup at the other.
      expect(nearest(swung(-1), mesh.eating.mouth), build).toBeLessThan(0.006);
      expect(nearest(swung(1), soup), build).toBeLessThan(0.006);
    }
  });

  test.each(["avg", "fkid"])("of %s are on the crate and on the lead", (build) => {
    const skinOf = (mesh: ModelMesh) => pointsOf(mesh, (_, slot) => slot === slots.skin);
    // Placed at the origin, unturned and at scale 1, so the crate's grips are in the same
    // coordinates as the vertices of the mesh.
    const crate = carriedCrate({ key: `f_${build}_short_0_long_calm_carry`, x: 0, y: 0, z: 0, yaw: 0, scale: 1 });
    // Comparing with a list of two also checks that there are exactly two grips.
    expect(crate?.grips.map((grip) => nearest(skinOf(person(build, "carry")), grip) < 0.06)).toEqual([true, true]);
    // The letter `h` in the key and the `true` passed to `leadHandPoint` must go together, as both
    // ask for the hunched stance.
    expect(nearest(skinOf(person(build, "stand", "_xlh")), leadHandPoint(build, true))).toBeLessThan(0.03);
  });
});

test("a crate turns with its carrier, and only a carrier has one", () => {
  // A quarter turn makes ahead point along +x, so the crate's 0.43 is added to x alone and z stays
  // at 20.
  const carrier = { key: "f_avg_short_0_long_calm_carry", x: 10, y: 1, z: 20, yaw: Math.PI / 2, scale: 1 };
  expect(carriedCrate(carrier)).toMatchObject({ x: 10.43, y: 1.76, z: 20, scale: 0.38 });
  // Each change spoils one condition by itself: a pose that carries nothing, a scale of zero, and
  // a yaw that is not a number.
  for (const change of [{ key: "f_avg_short_0_long_calm_sit" }, { scale: 0 }, { yaw: Number.NaN }]) {
    expect(carriedCrate({ ...carrier, ...change })).toBeNull();
  }
});
