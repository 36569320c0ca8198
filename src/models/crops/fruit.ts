// Fruit, about a metre across and grey where the instance's tint colours it. Each shape is built twice: once to hang
// on a plant and once to tumble through the air at a harvest, which differ only in their part ids.
import { positivePart, sineArch, twoPi } from "../../core/math";
import type { Vec3 } from "../../core/vec";
import { modelParts } from "../kit/parts";
import { grey, white } from "../kit/shading";
import { addLeaf, addRosette, type LeafStyle } from "./leaves";
import { addCurveTube, addPlantEllipsoid, addPlantLathe, bell, type PlantMesh } from "./plant-mesh";

/** The part ids of what takes the fruit's colour, and of stalks and calyxes. */
export interface FruitParts {
  body: number;
  trim: number;
}

export type FruitBuilder = (mesh: PlantMesh, parts: FruitParts) => void;

export const fruitParts = {
  /** Too heavy for the wind. */
  resting: { body: modelParts.tinted, trim: modelParts.still },
  swaying: { body: modelParts.tintedSheet, trim: modelParts.sheet },
  /** The trim is untinted here too: green under a red tint would be black. */
  tumbling: { body: modelParts.tintedPitching, trim: modelParts.pitching },
} satisfies Record<string, FruitParts>;

/** The base of a body whose tints are light: on full white, sunlight bleaches a green pod or a blue bloom to white. */
const paleFruitShade = 0.5;

const sepal = { shape: "lance", droop: 0.1, cup: 0.2, segments: 2 } as const;

export const addPumpkin: FruitBuilder = (mesh, { body, trim }) => {
  const profile = (v: number) => {
    const radius = 0.5 * sineArch(v);
    const dimple = bell(radius / 0.17) * (v > 0.5 ? -0.1 : 0.05);
    return [radius, 0.3 * (1 - Math.cos(Math.PI * v)) + dimple] as const;
  };
  const paint = (u: number, v: number) =>
    grey(paleFruitShade * (0.64 + 0.36 * Math.sqrt(Math.abs(Math.cos(8 * Math.PI * u))) * (0.92 + 0.08 * v)));
  addPlantLathe(mesh, profile, [24, 10], paint, body, { ribs: 8, ribDepth: 0.15 });
  const stem = (t: number): Vec3 => [0.02 * Math.sin(3 * t), 0.49 + 0.14 * t, 0.035 * t * t];
  addCurveTube(mesh, stem, (t) => 0.05 - 0.018 * t, [6, 3], "#6b6a3a", trim);
};

export const addTomato: FruitBuilder = (mesh, { body, trim }) => {
  const paint = (u: number, v: number) => grey(0.8 + 0.2 * Math.cos(5 * Math.PI * u) ** 2 + (v > 0.7 ? 0.1 : 0));
  addPlantLathe(mesh, (v) => [0.5 * sineArch(v, 0.65), 0.82 * v], [12, 6], paint, body, { ribs: 5, ribDepth: 0.05 });
  addRosette(mesh, [0, 0.8, 0], 5, [0.24, 0.07], { ...sepal, colour: "#3f7a2e", part: trim, pitch: -0.25 });
};

/** It stands on its point. */
export const addStrawberry: FruitBuilder = (mesh, { body, trim }) => {
  const profile = (v: number) => [0.5 * v ** 0.55 * Math.sqrt(positivePart(1 - v ** 5)), 1.05 * v] as const;
  const isSeed = (u: number, v: number) => (Math.floor(10 * u + 3 * v) + Math.floor(6 * v)) % 3 === 0;
  addPlantLathe(mesh, profile, [10, 7], (u, v) => (v > 0.12 && v < 0.9 && isSeed(u, v) ? "#f4e27a" : white), body);
  addRosette(mesh, [0, 1, 0], 5, [0.32, 0.1], { ...sepal, colour: "#3f8034", part: trim, pitch: 0.1 });
};

/** It hangs from the origin, and swells around five beans. */
export const addPod: FruitBuilder = (mesh, { body }) => {
  const radius = (t: number) =>
    0.07 * sineArch(Math.min(1, 1.05 * t), 0.4) * (0.85 + 0.15 * Math.abs(Math.sin(5 * Math.PI * t)));
  addCurveTube(mesh, (t) => [0.08 * Math.sin(1.4 * t), -t, 0], radius, [6, 8], grey(paleFruitShade), body);
};

export const addApple: FruitBuilder = (mesh, { body, trim }) => {
  const equator = 0.44;
  const profile = (v: number) => {
    const radius = 0.5 * sineArch(v, 0.62) * (1 - 0.07 * Math.cos(Math.PI * v));
    const height = equator * (1 - Math.cos(Math.PI * v));
    const hollow = height > equator ? -0.13 * bell(radius / 0.16) : 0.05 * bell(radius / 0.1);
    return [radius, height + hollow] as const;
  };
  const streaks = (u: number, v: number) =>
    grey(0.86 + 0.14 * Math.sin(7 * twoPi * u + 3 * v) * sineArch(v) + (v > 0.6 ? 0.05 : 0));
  addPlantLathe(mesh, profile, [18, 12], streaks, body);
  addCurveTube(
    mesh,
    (t) => [0.03 * t * t, 0.76 + 0.24 * t, 0],
    (t) => 0.024 - 0.006 * t,
    [5, 3],
    "#5a4028",
    trim,
  );
  const leaf: LeafStyle = {
    shape: "oval",
    colour: "#4f8a36",
    part: trim,
    pitch: 0.35,
    droop: 0.35,
    cup: 0.25,
    segments: 4,
  };
  addLeaf(mesh, [0.03, 0.96, 0], 0.4, [0.42, 0.15], leaf);
};

/** Unlike the others it is built at its true size, a tenth of a metre across. */
export const addBloom: FruitBuilder = (mesh, { body, trim }) => {
  const colours = { colour: grey(paleFruitShade), light: grey(paleFruitShade), tip: grey(0.8 * paleFruitShade) };
  const petal: LeafStyle = { shape: "oval", ...colours, part: body, pitch: 0.25, droop: 0.2, cup: 0.35, segments: 3 };
  addRosette(mesh, [0, 0, 0], 8, [0.055, 0.026], petal);
  addRosette(mesh, [0, 0.012, 0], 8, [0.043, 0.026], { ...petal, pitch: 0.55 }, 0.39);
  addPlantEllipsoid(mesh, [0, 0.018, 0], [0.016, 0.012, 0.016], [7, 4], "#e6b82e", trim);
};
