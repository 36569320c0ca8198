// The harvests that are never seen on their plant in this form: they exist only to fly up when they are picked.
import { sineArch, twoPi } from "../../core/math";
import { makeRng } from "../../core/rng";
import { modelParts } from "../kit/parts";
import { shadeColour } from "../kit/shading";
import { addLeaf, addRosette, type LeafStyle } from "./leaves";
import {
  addCurveTube,
  addPlantEllipsoid,
  addPlantLathe,
  around,
  checkered,
  type PlantMesh,
  randomAngle,
} from "./plant-mesh";
import { carrotShade } from "./roots";
import { seedHeadPaint, seedHeadProfile } from "./sunflower";

/**
 * Builds picked crops as single shapes, without stages. The helpers all write to the caller's mesh
 * with this one part id, leaves included, so that a whole piece moves alike. Only the sheaf draws
 * random numbers, from a generator with a fixed start.
 */
const part = modelParts.tintedPitching;

// biome-ignore format: table
const styles = {
  carrotTop: { shape: "oval", colour: "#4f9a34", part, pitch: 1.1, droop: 0.6, cup: 0.1, lobes: 0.5, segments: 4 },
  rayPetal:  { shape: "lance", colour: "#e6b02a", part, pitch: -0.1, droop: 0.2, cup: 0.2, segments: 2 },
} satisfies Record<string, LeafStyle>;

/** It stands on its tip. */
export function addCarrot(mesh: PlantMesh): void {
  // The factor is shared with buildCarrot's shoulder, so the root in the ground and the picked one
  // are darkened alike.
  const orange = shadeColour("#ef8a34", carrotShade);
  const length = 0.62;
  // The arch stops changing once 6v + 0.2 reaches 1, at v = 0.13; above that only the fourth root
  // widens the body. The added 0.004 keeps the tip blunt.
  const radiusAt = (v: number) => 0.09 * v ** 0.25 * sineArch(0.5 * Math.min(1, 6 * v + 0.2), 0.5) + 0.004;
  const rings = (_u: number, v: number) => shadeColour(orange, Math.floor(9 * v) % 2 ? 0.85 : 1);
  addPlantLathe(mesh, (v) => [radiusAt(v), length * v], [8, 6], rings, part);
  // The lathe is open at the top, where its radius is not zero. This cap takes radiusAt(1) so that
  // it still meets the rim when the taper changes.
  addPlantEllipsoid(mesh, [0, length, 0], [radiusAt(1), 0.03, radiusAt(1)], [8, 4], orange, part);
  addRosette(mesh, [0, length, 0], 5, [0.32, 0.035], styles.carrotTop);
}

export function addPotato(mesh: PlantMesh): void {
  const skin = (u: number, v: number) => {
    // A scattered pattern without random draws: column 3 and row 4 give 21 + 12 = 33, a multiple
    // of 11 and so an eye, while row 3 gives 30 and plain skin.
    const isEye = (7 * Math.floor(9 * u) + 3 * Math.floor(5 * v)) % 11 === 0;
    return shadeColour("#c8a15a", 0.85 + 0.15 * Math.sin(17 * u + 11 * v) - (isEye ? 0.3 : 0));
  };
  addPlantEllipsoid(mesh, [0, 0.1, 0], [0.13, 0.095, 0.1], [9, 6], skin, part, 0.12);
}

/** Nine stalks, pinched where a band ties them. */
export function addSheaf(mesh: PlantMesh): void {
  const rng = makeRng(77);
  for (let count = 0; count < 9; count++) {
    const angle = randomAngle(rng);
    const foot = 0.05 * rng();
    const spread = 0.05 + 0.04 * rng();
    // The curve comes closest to the axis at t = 0.45, a height of 0.315, which lies within the
    // band's 0.3 to 0.35. Move one and the other must follow.
    const stalk = (t: number) => around(angle, foot + 2 * spread * Math.abs(t - 0.45), 0.7 * t);
    addCurveTube(mesh, stalk, 0.01, [3, 3], "#c7a24e", part);
    // At t = 0 this equals the stalk's end, foot + 1.1 * spread at height 0.7, so ear and stalk
    // join.
    const ear = (t: number) => around(angle, foot * (1 + 0.6 * t) + 1.1 * spread, 0.7 + 0.13 * t);
    addCurveTube(mesh, ear, (t) => 0.025 * sineArch(0.1 + 0.85 * t), [5, 3], checkered("#e0c060", 5, 7), part);
  }
  addPlantLathe(mesh, (v) => [0.075, 0.3 + 0.05 * v], [8, 1], "#b8923a", part);
}

export function addSunflowerHead(mesh: PlantMesh): void {
  addPlantLathe(mesh, seedHeadProfile(0.5, 0.2), [14, 4], seedHeadPaint("#6f8f3a", 44), part);
  for (let petal = 0; petal < 20; petal++) {
    const angle = (twoPi * petal) / 20;
    addLeaf(mesh, around(angle, 0.47, 0.02), angle, [0.26, 0.06], styles.rayPetal);
  }
}
