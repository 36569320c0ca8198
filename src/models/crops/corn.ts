// Sweet corn: a jointed stalk on brace roots, long arching leaves on alternating sides, and a tassel on top. Its ears
// are a model of their own.
import { lerp, sineArch, twoPi } from "../../core/math";
import type { Rng } from "../../core/rng";
import { type Vec3, vecAdd } from "../../core/vec";
import { modelParts } from "../kit/parts";
import { mixColours, shadeColour } from "../kit/shading";
import { acrossBlade, addLeaf, bladePoint, type LeafStyle } from "./leaves";
import { addCurveTube, addParamSurface, around, type PlantMesh, type StageBuilder } from "./plant-mesh";

const part = modelParts.tintedSheet;

// biome-ignore format: table
const palettes = {
  green: { stalk: "#86ad55", blade: "#4f943a", midrib: "#9cc86a", tip: "#5a9e40", tassel: "#d8c27a", florets: "#e8d890" },
  dry:   { stalk: "#9aae5c", blade: "#6f9a46", midrib: "#b8c47a", tip: "#c2a860", tassel: "#a8844a", florets: "#8a6a3a" },
};
type Palette = typeof palettes.green;

// biome-ignore format: table
const stages = [
  { leaves: 3,  height: 0.14, radius: 0.018, nodes: 2, leafWidth: 0.06,  curl: 1.9, palette: palettes.green },
  { leaves: 6,  height: 0.7,  radius: 0.028, nodes: 4, leafWidth: 0.085, curl: 1.9, palette: palettes.green },
  { leaves: 10, height: 1.45, radius: 0.036, nodes: 6, leafWidth: 0.085, curl: 1.9, palette: palettes.green },
  { leaves: 16, height: 2.15, radius: 0.044, nodes: 9, leafWidth: 0.085, curl: 1.9, palette: palettes.green },
  { leaves: 16, height: 2.1,  radius: 0.044, nodes: 9, leafWidth: 0.085, curl: 2.3, palette: palettes.dry },
];

/** One plant's stage, with its stalk's midline and radius from the foot at 0 to the top at 1. */
type Stalk = (typeof stages)[number] & { pointAt(t: number): Vec3; radiusAt(t: number): number };

interface CornLeaf {
  length: number;
  /** From the midrib to the edge. */
  width: number;
  /** The angle above the horizontal at the base, and how many radians it has bent down by the tip. */
  start: number;
  curl: number;
  twist: number;
}

export const buildCorn: StageBuilder = (mesh, rng, stage) => {
  const { height, radius, nodes, leaves, palette } = stages[stage];
  const lean = 0.05 * (rng() - 0.5);
  const stalk: Stalk = {
    ...stages[stage],
    pointAt: (t) => [lean * t * t, height * t, 0],
    radiusAt: (t) => radius * (1 - 0.45 * t),
  };
  const jointed = (t: number) => stalk.radiusAt(t) * (1 + 0.14 * nodeBump(t * nodes));
  const paint = (_around: number, t: number) => shadeColour(palette.stalk, 0.92 + 0.12 * nodeBump(t * nodes));
  addCurveTube(mesh, stalk.pointAt, jointed, [6, mesh.detailCount(3 * nodes)], paint, part);
  if (stage >= 2) addBraceRoots(mesh, rng, radius);

  const leafCount = mesh.detailCount(leaves);
  for (let leaf = 0; leaf < leafCount; leaf++) {
    const up = 0.05 + (0.82 * leaf) / Math.max(1, leafCount - 1);
    addStalkLeaf(mesh, rng, stalk, up, Math.PI * leaf + 1.1 * (rng() - 0.5));
    if (stage >= 2 && !mesh.lowDetail) addSheath(mesh, stalk, up);
  }
  if (stage >= 3) addTassel(mesh, rng, stalk.pointAt(1), palette);
};

/** 1 at each whole number, and next to nothing between them. */
function nodeBump(position: number): number {
  return Math.cos(Math.PI * position) ** 8;
}

function addBraceRoots(mesh: PlantMesh, rng: Rng, stalkRadius: number): void {
  for (let root = 0; root < mesh.detailCount(6); root++) {
    const angle = (twoPi * root) / 6 + 0.4 * rng();
    const height = 0.05 + 0.1 * rng();
    const reach = 0.09 + 0.05 * rng();
    const curve = (t: number) => around(angle, reach * t, lerp(height, -0.02, t * t));
    addCurveTube(mesh, curve, (t) => 0.28 * stalkRadius * (1 - 0.4 * t), [3, 3], "#9aa860", part);
  }
}

/** How far up the stalk a leaf's sheath reaches before its blade begins. */
const sheathLength = 0.07;

/** The longest leaves grow a little below the middle; the upper ones stand steeper and bend less. */
function addStalkLeaf(mesh: PlantMesh, rng: Rng, stalk: Stalk, up: number, yaw: number): void {
  const base = vecAdd(stalk.pointAt(up), around(yaw, stalk.radiusAt(up), sheathLength * stalk.height));
  const longest = Math.min(1.15, 0.34 + 0.44 * stalk.height);
  addCornLeaf(mesh, base, yaw, stalk.palette, {
    length: longest * (0.5 + 0.5 * sineArch(0.18 + 0.8 * up)) * (0.88 + 0.24 * rng()),
    width: stalk.leafWidth * (0.8 + 0.4 * sineArch(0.15 + 0.8 * up)),
    start: 0.75 + 0.55 * up + 0.15 * rng(),
    curl: stalk.curl - 0.9 * up + 0.3 * rng(),
    twist: 1.4 * (rng() - 0.5),
  });
}

function addSheath(mesh: PlantMesh, { pointAt, radiusAt, palette }: Stalk, up: number): void {
  const radius = (t: number) => radiusAt(up + sheathLength * t) * lerp(1.28, 1.18, t);
  const colour = mixColours(palette.blade, palette.stalk, 0.4);
  addCurveTube(mesh, (t) => pointAt(up + sheathLength * t), radius, [6, 1], colour, part);
}

/** The midrib is an arc of a circle; the blade is folded along it, twisted, and rippled at its edges. */
function addCornLeaf(mesh: PlantMesh, base: Vec3, yaw: number, palette: Palette, leaf: CornLeaf): void {
  const { length, width, start, curl, twist } = leaf;
  const pointAt = (along: number, v: number): Vec3 => {
    const across = acrossBlade(v);
    const slope = start - curl * along;
    const run = (length * (Math.sin(start) - Math.sin(slope))) / curl;
    const rise = (length * (Math.cos(slope) - Math.cos(start))) / curl;
    const outline = along < 0.1 ? 0.45 + 5.5 * along : (Math.max(0, 1 - along) / 0.9) ** 0.6;
    const halfWidth = width * outline * (1 + 0.05 * Math.sin(23 * along));
    const ripple = 0.07 * across ** 4 * Math.sin(55 * length * along);
    const offset = halfWidth * (0.28 * Math.abs(across) + across * Math.sin(twist * along) + ripple);
    const side = across * halfWidth * Math.cos(twist * along);
    return bladePoint(base, yaw, run - offset * Math.sin(slope), rise + offset * Math.cos(slope), side);
  };
  const paint = (along: number, v: number) => {
    const colour = mixColours(palette.midrib, palette.blade, Math.min(1, 4 * Math.abs(acrossBlade(v))));
    return mixColours(colour, palette.tip, 0.8 * along ** 3);
  };
  addParamSurface(mesh, [mesh.detailCount(8), mesh.detailCount(3)], pointAt, paint, part);
}

function addTassel(mesh: PlantMesh, rng: Rng, top: Vec3, { tassel, florets }: Palette): void {
  addCurveTube(
    mesh,
    (t) => vecAdd(top, [0, 0.34 * t, 0]),
    (t) => 0.011 * (1 - 0.7 * t),
    [4, 3],
    tassel,
    part,
  );
  const floret: LeafStyle = { shape: "grass", colour: florets, part, pitch: -1.2, droop: 0, cup: 0, segments: 2 };
  for (let branch = 0; branch < mesh.detailCount(10); branch++) {
    const angle = 2.4 * branch + 0.3 * rng();
    const length = 0.3 + 0.14 * rng();
    const elevation = 0.95 - 0.035 * branch;
    const curve = (t: number) => {
      const height = 0.02 + 0.014 * branch + length * t * (Math.sin(elevation) - 0.9 * t);
      return vecAdd(top, around(angle, length * Math.cos(elevation) * t, height));
    };
    addCurveTube(mesh, curve, (t) => 0.006 * (1 - 0.5 * t), [3, 4], tassel, part);
    if (mesh.lowDetail) continue;
    for (let place = 1; place <= 5; place++) {
      addLeaf(mesh, curve(place / 5.5), angle + (place % 2 ? 1.2 : -1.2), [0.06, 0.009], floret);
    }
  }
}
