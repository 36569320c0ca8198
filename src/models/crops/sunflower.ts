// The sunflower: one stalk with big leaves, a bud at stage 2, the open head at stage 3, and a dry, hanging one when ripe.
import { sineArch, twoPi } from "../../core/math";
import { type Vec3, vecAdd, vecSub } from "../../core/vec";
import { matApply3, rotationZ } from "../kit/frames";
import { modelParts } from "../kit/parts";
import type { Colour } from "../kit/shading";
import { addLeaf, type LeafStyle, leafMaturity } from "./leaves";
import {
  addCurveTube,
  addPlantEllipsoid,
  addPlantLathe,
  around,
  checkered,
  type Paint,
  type PlantMesh,
  type StageBuilder,
} from "./plant-mesh";

const part = modelParts.tintedSheet;
/** By stage. */
const leafCounts = [2, 4, 7, 9, 9];
/**
 * By stage; the ripe stalk stands slightly lower than the flowering one, 2.1 against 2.15.
 */
const heights = [0.3, 0.8, 1.5, 2.15, 2.1];
const headRadius = 0.27;

// biome-ignore format: table
const looks = {
  fresh: {
    stalk: "#6d9a3e", back: "#6f8f3a", leaf: { colour: "#4f8a36", light: "#6fa84c" },
    headOut: 0.05, headLift: 0.05, headTilt: 1, petal: { colour: "#f2c230", light: "#f8d85a", droop: 0.15 }, petalLength: 0.17, petalDrop: 0.02,
  },
  dry: {
    stalk: "#8f8a4a", back: "#a8943e", leaf: { colour: "#7f8a3e", light: "#9aa052" },
    headOut: 0.2, headLift: -0.02, headTilt: 2.3, petal: { colour: "#b08a2a", light: "#c09a3a", droop: 0.8 }, petalLength: 0.1, petalDrop: 0.2,
  },
};

/**
 * The lean takes the first random number and each leaf one more, so a draw added in between would
 * turn the later leaves of a given seed.
 */
export const buildSunflower: StageBuilder = (mesh, rng, stage) => {
  const look = stage === 4 ? looks.dry : looks.fresh;
  const lean = 0.08 * (rng() - 0.5);
  // The sideways offset grows with t squared, so the stalk leaves the ground upright and ends at
  // most 0.04 off centre. Leaves, bud and neck are all placed from this curve.
  const stalk = (t: number): Vec3 => [lean * t * t, heights[stage] * t, 0];
  addCurveTube(mesh, stalk, (t) => 0.04 - 0.018 * t, [5, 4], look.stalk, part);

  const style: LeafStyle = { shape: "heart", ...look.leaf, part, pitch: 0.35, droop: 0.55, cup: 0.15, segments: 5 };
  for (let leaf = 0; leaf < leafCounts[stage]; leaf++) {
    // Leaves start at 0.12 of the height and stay below 0.92: with nine, the last sits at 0.83.
    const up = 0.12 + (0.8 * leaf) / leafCounts[stage];
    const size = (0.18 + 0.1 * leafMaturity(stage)) * (1 - 0.4 * up);
    addLeaf(mesh, stalk(up), 2.4 * leaf + 0.5 * rng(), [1.5 * size, 0.8 * size], style);
  }
  if (stage === 2) addPlantEllipsoid(mesh, vecAdd(stalk(1), [0, 0.04, 0]), [0.06, 0.05, 0.06], [8, 5], "#5d8c34", part);
  if (stage < 3) return;
  // The hanging head is carried out on a bent neck, or the stalk would run through its face.
  const neck = (t: number) =>
    vecAdd(stalk(1), [look.headOut * t * t, look.headLift * t + 0.4 * look.headOut * sineArch(t), 0]);
  // The stalk ends with the radius 0.022, so the neck joins it without a step. At stage 3 no neck
  // is drawn and its end just places the head.
  if (stage === 4) addCurveTube(mesh, neck, 0.022, [5, 4], look.stalk, part);
  addHead(mesh, neck(1), look);
};

/** The closed disc of a head that faces +y: a shallow cup behind, and from `faceStart` on the domed face. */
export function seedHeadProfile(radius: number, thickness: number): (v: number) => [number, number] {
  // The rim is at v = 0.5. The power 0.7 makes the outline fuller: at v = 0.25 the radius is 0.78
  // of the full one, where a plain sine gives 0.71.
  return (v) => [radius * Math.sin(Math.PI * v) ** 0.7, -0.5 * thickness * Math.cos(Math.PI * v)];
}

/**
 * A little before the rim at 0.5, so the seeds reach slightly round onto the back.
 */
const faceStart = 0.45;

export function seedHeadPaint(back: Colour, seedsAround: number): Paint {
  const seeds = checkered("#4a2e18", seedsAround, 12);
  return (u, v) => (v > faceStart ? seeds(u, v) : back);
}

function addHead(mesh: PlantMesh, centre: Vec3, look: typeof looks.fresh): void {
  const tilt = rotationZ(-look.headTilt);
  const transform = (point: Vec3) => vecAdd(centre, matApply3(tilt, point));
  addPlantLathe(mesh, seedHeadProfile(headRadius, 0.1), [12, 4], seedHeadPaint(look.back, 40), part, { transform });

  const petals = mesh.detailCount(28);
  for (let petal = 0; petal < petals; petal++) {
    const angle = (twoPi * petal) / petals + (petal % 2 ? 0.08 : 0);
    const base = transform(around(angle, 0.95 * headRadius, 0));
    // A leaf is aimed by yaw and pitch, so the petal's direction is measured between two points
    // after the head's tilt. Before the tilt, a fresh petal falls 0.02 over 0.2835, about 0.07
    // rad, and a dry one 0.2, about 0.62 rad.
    const [dx, dy, dz] = vecSub(transform(around(angle, 2 * headRadius, -look.petalDrop)), base);
    const pitch = Math.atan2(dy, Math.hypot(dx, dz));
    const style: LeafStyle = { shape: "lance", ...look.petal, part, pitch, cup: 0.2, segments: 3 };
    addLeaf(mesh, base, Math.atan2(dz, dx), [look.petalLength, 0.045], style);
  }
}
