// Two small signs of how things stand: fertiliser on a tile, and blossom on an apple tree.
import { twoPi } from "../../core/math";
import { makeRng } from "../../core/rng";
import { type Vec3, vecAdd } from "../../core/vec";
import { modelParts } from "../kit/parts";
import { addLeaf, type LeafStyle } from "./leaves";
import { addPlantEllipsoid, around, type PlantMesh, randomAngle } from "./plant-mesh";

/**
 * Scatters small ellipsoids and leaves around the origin of the mesh it is given. Both functions
 * start a generator of their own from a fixed number, so a layout repeats from call to call, and
 * the order of the draws is part of the design.
 */
const { still, sheet } = modelParts;

// biome-ignore format: table
const styles = {
  petal: { shape: "round", colour: "#fffafb", light: "#ffffff", tip: "#f3bfd0", part: sheet, pitch: 0.45, droop: 0.1, cup: 0.45, segments: 3 },
  leaf:  { shape: "oval", colour: "#5f9a3c", part: sheet, pitch: 0.1, droop: 0.3, cup: 0.25, segments: 3 },
} satisfies Record<string, LeafStyle>;

export function addFertiliser(mesh: PlantMesh): void {
  const rng = makeRng(91);
  for (let granule = 0; granule < 26; granule++) {
    // Granules spread from -0.45 to 0.45 both ways. With a half-height of 0.007 around 0.004 they
    // dip to -0.003, so they look bedded in the ground.
    const centre: Vec3 = [0.9 * (rng() - 0.5), 0.004, 0.9 * (rng() - 0.5)];
    addPlantEllipsoid(mesh, centre, [0.01, 0.007, 0.01], [4, 2], rng() < 0.5 ? "#b8ae96" : "#98a2a4", still);
  }
}

/** Five flowers, three buds and three leaves. */
export function addBlossom(mesh: PlantMesh): void {
  const rng = makeRng(5);
  for (let flower = 0; flower < 5; flower++) {
    // The jitter of at most 0.6 is less than the 1.26 radians between flowers, so they keep their
    // order around the centre.
    const centre = around((twoPi * flower) / 5 + 0.6 * rng(), 0.05 + 0.16 * rng(), 0.12 * (rng() - 0.5));
    const turn = randomAngle(rng);
    for (let petal = 0; petal < 5; petal++) {
      const angle = turn + (twoPi * petal) / 5;
      // One angle sets both the petal's start and its direction. addRosette would start them all
      // in one point, while these leave a gap of 0.006.
      addLeaf(mesh, vecAdd(centre, around(angle, 0.006, 0)), angle, [0.042, 0.03], styles.petal);
    }
    addPlantEllipsoid(mesh, vecAdd(centre, [0, 0.008, 0]), [0.009, 0.007, 0.009], [5, 3], "#e8c84a", sheet);
  }
  for (let bud = 0; bud < 3; bud++) {
    const centre = around(randomAngle(rng), 0.08 + 0.14 * rng(), 0.1 * (rng() - 0.5));
    addPlantEllipsoid(mesh, centre, [0.014, 0.018, 0.014], [6, 4], "#e88aa6", sheet);
  }
  for (let leaf = 0; leaf < 3; leaf++) {
    const angle = randomAngle(rng);
    addLeaf(mesh, around(angle, 0.05, -0.02), angle, [0.1, 0.035], styles.leaf);
  }
}
