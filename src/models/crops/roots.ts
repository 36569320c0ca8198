// The crops that grow under the ground, of which only the tops are seen: carrots and potatoes.
import { positivePart, twoPi } from "../../core/math";
import type { Rng } from "../../core/rng";
import { vecAdd, vecScale } from "../../core/vec";
import { modelParts } from "../kit/parts";
import { shadeColour } from "../kit/shading";
import { addLeaf, addRosette, type LeafStyle, leafMaturity } from "./leaves";
import {
  addCurveTube,
  addPlantEllipsoid,
  addPlantLathe,
  around,
  type PlantMesh,
  randomAngle,
  type StageBuilder,
} from "./plant-mesh";

/**
 * Grows carrot and potato tops from tables indexed by stage. Each builder spaces its fronds or
 * stems evenly around the origin, adds a random turn, and leaves the curve and its leaves to a
 * helper. Builder and helper share one generator, so a changed count or draw alters all that is
 * drawn later. Low detail keeps fewer pieces, and spacing uses the reduced count, so the ring
 * stays whole.
 */
const { sheet, tintedSheet } = modelParts;

/** At its full brightness, sunlight bleaches a carrot's orange to yellow. */
export const carrotShade = 0.42;

/** By stage. */
const carrot = { fronds: [3, 5, 7, 8], heights: [0.12, 0.24, 0.36, 0.42], leafletPairs: [2, 4, 5, 6] };
/**
 * The last entry is for stage 4, where the bush sinks from 0.38 to 0.3. A stage beyond the table
 * reads undefined, and the stem loop then adds nothing.
 */
const potato = { stems: [3, 6, 9, 10, 10], heights: [0.1, 0.22, 0.34, 0.38, 0.3] };

// biome-ignore format: table
const styles = {
  carrotLeaflet: { shape: "lance", colour: "#4f9a34", light: "#7cc454", part: tintedSheet, pitch: 0.35, droop: 0.3, cup: 0.1, lobes: 0.4, segments: 2 },
  carrotTip:     { shape: "lance", colour: "#4f9a34", light: "#7cc454", part: tintedSheet, pitch: 0.3, droop: 0.3, cup: 0.1, segments: 3 },
  potatoLeaflet: { shape: "oval", colour: "#4d8a3a", light: "#6aa84e", part: tintedSheet, pitch: 0.25, droop: 0.35, cup: 0.35, segments: 4 },
  potatoPetal:   { shape: "round", colour: "#d8c8ec", part: sheet, pitch: 0.15, droop: 0, cup: 0.2, segments: 2 },
} satisfies Record<string, LeafStyle>;

/** Feathery fronds, and from stage 2 on the root's orange shoulder. */
export const buildCarrot: StageBuilder = (mesh, rng, stage) => {
  const fronds = mesh.detailCount(carrot.fronds[stage]);
  for (let frond = 0; frond < fronds; frond++) addFrond(mesh, rng, stage, (twoPi * frond) / fronds + 0.5 * rng());
  if (stage < 2) return;
  const radius = stage === 2 ? 0.03 : 0.04;
  // Full width up to v = 0.3, then a quarter ellipse that closes at v = 1. The outer positivePart
  // keeps a rounding error there from giving the root of a negative number.
  const dome = (v: number) => Math.sqrt(positivePart(1 - (positivePart(v - 0.3) / 0.7) ** 2));
  // The shoulder runs from -0.03 to 0.012, so most of it is buried and only the rounded top shows.
  addPlantLathe(mesh, (v) => [radius * dome(v), -0.03 + 0.042 * v], [9, 3], shadeColour("#ee8633", carrotShade), sheet);
};

/** A low bush that flowers at stage 3, and yellows and sinks when the tubers are ready. */
export const buildPotato: StageBuilder = (mesh, rng, stage) => {
  const stems = mesh.detailCount(potato.stems[stage]);
  for (let stem = 0; stem < stems; stem++) addPotatoStem(mesh, rng, stage, (twoPi * stem) / stems + 0.6 * rng());
  if (stage !== 3) return;
  for (let flower = 0; flower < mesh.detailCount(5); flower++) {
    // Blooms float 0.03 to 0.06 above the stage's nominal height, at 0.41 to 0.44, to clear the
    // leaves.
    const centre = around(randomAngle(rng), 0.05 + 0.14 * rng(), potato.heights[stage] + 0.03 + 0.03 * rng());
    addCurveTube(mesh, (t) => vecScale(centre, t), 0.004, [3, 1], "#5d8f3a", tintedSheet);
    // Odd flowers get a paler copy; the shared style itself must stay unchanged.
    const petal = flower % 2 ? { ...styles.potatoPetal, colour: "#efe8f4" } : styles.potatoPetal;
    addRosette(mesh, centre, 5, [0.04, 0.022], petal);
    addPlantEllipsoid(mesh, vecAdd(centre, [0, 0.008, 0]), [0.01, 0.013, 0.01], [5, 3], "#e8c030", sheet);
  }
};

function addFrond(mesh: PlantMesh, rng: Rng, stage: number, angle: number): void {
  const height = carrot.heights[stage] * (0.75 + 0.35 * rng());
  const reach = height / Math.tan(0.95 + 0.4 * rng());
  // Outward travel speeds up while the climb slows, so the frond bows over. At t = 1 it has
  // reached 1.2 times `reach` and 0.72 of `height`: 0.42 ends at about 0.30.
  const midline = (t: number) => around(angle, reach * t * (0.8 + 0.4 * t), height * t * (1 - 0.28 * t));
  addCurveTube(mesh, midline, 0.006, [3, 3], "#5f9c3a", tintedSheet);

  const pairs = mesh.detailCount(carrot.leafletPairs[stage]);
  for (let pair = 0; pair < pairs; pair++) {
    // The bare stalk ends at 0.3, and t stays below 1, where the tip leaflet goes: six pairs run
    // from 0.3 to 0.88.
    const t = 0.3 + (0.7 * pair) / pairs;
    const length = (0.035 + 0.025 * leafMaturity(stage)) * (1 - 0.4 * t);
    for (const side of [-1, 1]) {
      addLeaf(mesh, midline(t), angle + side * (1 + 0.3 * rng()), [length, 0.28 * length], styles.carrotLeaflet);
    }
  }
  addLeaf(mesh, midline(1), angle, [0.05, 0.014], styles.carrotTip);
}

function addPotatoStem(mesh: PlantMesh, rng: Rng, stage: number, angle: number): void {
  const elevation = 0.7 + 0.6 * rng();
  // Dividing by the sine makes the rise before sagging independent of the slant: a height of 0.38
  // at 0.7 radians needs a length of 0.59.
  const length = (potato.heights[stage] * (0.9 + 0.3 * rng())) / Math.sin(elevation);
  // The sag takes 0.3 of the length at the tip. The climb there is sin(elevation) - 0.6, still
  // positive at the lowest elevation, 0.7, so stems flatten without turning down.
  const midline = (t: number) =>
    around(angle, length * Math.cos(elevation) * t, length * t * (Math.sin(elevation) - 0.3 * t));
  addCurveTube(mesh, midline, (t) => 0.012 * (1 - 0.5 * t), [3, 3], "#5d8f3a", tintedSheet);

  const style = stage === 4 ? { ...styles.potatoLeaflet, colour: "#9a9a45", light: "#b8b25a" } : styles.potatoLeaflet;
  const nodes = mesh.detailCount(3);
  for (let node = 1; node <= nodes; node++) {
    // The extra 0.2 keeps the last node short of the tip: three nodes sit at 0.31, 0.63 and 0.94.
    const base = midline(node / (nodes + 0.2));
    const size = (0.07 + 0.035 * leafMaturity(stage)) * (0.85 + 0.3 * rng());
    // The last node ends the stem with one larger, flatter leaf; the others carry a pair that
    // shares one drawn size.
    if (node === nodes) addLeaf(mesh, base, angle, [1.2 * size, 0.62 * size], { ...style, pitch: 0.15, droop: 0.45 });
    else for (const side of [-1, 1]) addLeaf(mesh, base, angle + 1.25 * side, [size, 0.55 * size], style);
  }
}
