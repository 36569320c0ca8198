/*
 * Builds the models of all registered tables once, when the module loads, and keeps the meshes by
 * name for the tests to share. A builder that throws therefore stops the whole file before a test
 * runs. The tests look at the raw lists: whole triangles, counts for each table, animated parts,
 * heights, winding and swing. Only the last test builds anything again, to compare a second build
 * with the stored one.
 */
import { expect, it } from "vitest";
import type { MeshData, ModelTable } from "../core/model-mesh";
import { type Vec3, vecDot } from "../core/vec";
import { bigGameModels } from "./animals/big-game";
import { birdModels } from "./animals/birds";
import { smallAnimalModels } from "./animals/small-animals";
import { heldItemModels } from "./held/held-items";
import { triangleNormal } from "./kit/frames";
import { listOf } from "./kit/outlines";
import { modelParts } from "./kit/parts";
import { kitchenModels } from "./kitchen/kitchen-models";
import { blockPropModels } from "./props/block-props";
import { fairPropModels } from "./props/fair-props";
import { huntingPropModels } from "./props/hunting-props";
import { lampAndFurnitureModels } from "./props/lamps-and-furniture";
import { outdoorPropModels } from "./props/outdoor-props";
import { seasonalPropModels } from "./props/seasonal-props";
import { modelRegistries } from "./registries";

/**
 * A Map keeps the last value given for a name, so a later table's model wins here just as it does
 * in the game, though the replaced one is still built.
 */
const meshes = new Map(
  modelRegistries.flatMap((table) => Object.entries(table).map(([name, build]) => [name, build()])),
);

/**
 * Throws on an unknown name, so that a renamed model fails with its name and not with an undefined
 * mesh.
 */
function meshOf(name: string): MeshData {
  const mesh = meshes.get(name);
  if (!mesh) throw new Error(`${name} is not registered`);
  return mesh;
}

const triple = (list: ArrayLike<number>, vertex: number): Vec3 => [
  list[3 * vertex],
  list[3 * vertex + 1],
  list[3 * vertex + 2],
];

/**
 * A vertex takes three numbers in `p` but four in `part`: the part's id comes first and the swing
 * last.
 */
function verticesOf(name: string) {
  const { p, part } = meshOf(name);
  return listOf(p.length / 3, (k) => ({ y: p[3 * k + 1], part: part[4 * k], swing: part[4 * k + 3] }));
}

it("builds every model of whole triangles and finite numbers", () => {
  // The copy also gives a plain list single precision, so a number too large for that becomes
  // infinite and is caught.
  const allFinite = (list: ArrayLike<number>) => Float32Array.from(list).every(Number.isFinite);
  // Nine numbers make a triangle: three corners of three coordinates. An empty list would pass the
  // remainder test, so it is checked apart.
  const broken = [...meshes].filter(
    ([, { p, n, c }]) => p.length === 0 || p.length % 9 !== 0 || ![p, n, c].every(allFinite),
  );
  expect(broken.map(([name]) => name)).toEqual([]);
});

// These counts must be changed along with the tables.
it.each<[number, ModelTable]>([
  [49, blockPropModels],
  [31, lampAndFurnitureModels],
  [90, outdoorPropModels],
  [12, birdModels],
  [46, heldItemModels],
  [39, bigGameModels],
  [20, smallAnimalModels],
  [39, kitchenModels],
  [7, huntingPropModels],
  [11, seasonalPropModels],
  [23, fairPropModels],
])("registers the table of %i models", (count, table) => {
  // Names missing from the registries are left out, so a table that was never registered falls
  // short of its count.
  expect(Object.keys(table).filter((name) => meshes.has(name))).toHaveLength(count);
});

// One stray animated vertex would have a prop drawn everywhere, and one stray tinted piece would take the wrong colour.
it.each([
  ["lamp_street", "still lamp"],
  ["lamp_iron", "still glow"],
  ["furnace", "still"],
  ["furnace_lit", "still glow"],
  ["sofa2", "still tinted"],
  ["desk2", "still tinted glow"],
  ["potted_plant", "still tinted sheet"],
  ["rotor", "rotor"],
  ["tbar", "pitching"],
  ["buoy_can", "still lamp"],
  ["buoy_mooring", "still"],
  ["awning_2_3", "still tintedSheet"],
  ["surf_sign", "still"],
  ["mallard_hen", "pitching"],
  ["duckling_walk", "still firstLimb secondLimb"],
  ["heron", "firstLimb secondLimb strikingNeck"],
  ["bat", "still wing"],
  ["fk_blank3", "tintedPitching"],
  ["fk_line", "line"],
  ["rack9", "grazingNeck"],
  ["rack9_down", "still"],
  ["stag_down", "still"],
  ["gator_down", "still"],
  ["fish", "pitching"],
  ["knife", "pitching"],
  ["pan_fillet", "tintedPitching"],
  ["ice_hole", "still tinted"],
  ["ice_shanty", "still glow"],
  ["barrel_fire", "glow"],
  ["cake_13_1", "still glow"],
  ["vcar_vance", "still lamp wheel steeredWheel"],
])("makes %s of the parts %s", (name, parts) => {
  const used = new Set(verticesOf(name).map(({ part }) => part));
  // Names come in the order of `modelParts`, not in that of the mesh, and the expected strings
  // must follow it. An extra part fails as surely as a missing one.
  const names = Object.entries(modelParts).flatMap(([partName, id]) => (used.has(id) ? [partName] : []));
  expect(names.join(" ")).toBe(parts);
});

it.each([
  ["parasol_table", -0.25, 1.55],
  ["lamp_street", 0, 0.85],
  ["surf_sign", 0, 6.64],
  ["fk_guide", -0.034, 0],
  ["fk_guide_up", 0, 0.034],
  ["mallard_drake_walk", 0, 0.39],
  ["bird_perch", -0.11, 0.13],
  ["gull_stand", -0.28, 0.164],
  ["ice_shanty", 0, 2.95],
])("%s reaches from %f to %f", (name, low, high) => {
  const heights = verticesOf(name).map(({ y }) => y);
  // Two digits allow a difference of just under 0.005, so 0.134 would still pass for 0.13.
  expect(Math.min(...heights)).toBeCloseTo(low, 2);
  expect(Math.max(...heights)).toBeCloseTo(high, 2);
});

it.each(["awning_1_3", "parasol_beach", "tent_ridge", "tent_dome", "towel_0", "flag", "potted_plant"])(
  "winds the cloth of %s toward its normals, or it would be lit from behind",
  (name) => {
    const { p, n, part } = meshOf(name);
    // Goes through the triangles by their first vertex: triangle 2 starts at vertex 6.
    const backward = listOf(p.length / 9, (k) => 3 * k).filter((first) => {
      const isSheet = part[4 * first] === modelParts.sheet || part[4 * first] === modelParts.tintedSheet;
      const front = triangleNormal(triple(p, first), triple(p, first + 1), triple(p, first + 2));
      // The margin of -0.1 lets pass a smoothed normal that leans slightly past the edge of its
      // triangle's plane.
      return isSheet && vecDot(front, triple(n, first)) < -0.1;
    });
    expect(backward).toEqual([]);
  },
);

it("moves a striking heron's head fully and its body not at all", () => {
  const upper = verticesOf("heron").filter(({ part }) => part === modelParts.strikingNeck);
  // The set must equal {0}, so this also fails when no neck vertex lies so low. Heights from 0.66
  // to 1.07, where the swing may blend, are left unchecked.
  expect(new Set(upper.filter(({ y }) => y < 0.66).map(({ swing }) => swing))).toEqual(new Set([0]));
  expect(new Set(upper.filter(({ y }) => y > 1.07).map(({ swing }) => swing))).toEqual(new Set([1]));
});

it("builds seeded models the same every time", () => {
  // Compares with the mesh built at load, which holds only if the builder starts its random
  // numbers afresh on each call.
  expect(outdoorPropModels.fire_ring().p).toEqual(meshOf("fire_ring").p);
  expect(blockPropModels.logpile_1().c).toEqual(meshOf("logpile_1").c);
});
