// The smooth shapes that plants are made of. Each is a parametric surface, sampled on a grid; a low-detail mesh samples
// the same surfaces half as finely, so one builder makes both models of a plant.
import type { Rgb } from "../../core/colour";
import { clamp, clamp01, twoPi } from "../../core/math";
import { ModelMesh } from "../../core/model-mesh";
import type { Rng } from "../../core/rng";
import { type Vec3, vecCross, vecLength, vecNormalize, vecScale, vecSub } from "../../core/vec";
import { axisFrame, pointAround } from "../kit/frames";
import { addVertex, asColour, type Colour, shadeColour } from "../kit/shading";

export class PlantMesh extends ModelMesh {
  /** A low-detail plant is seen from afar, and casts no shadow. */
  constructor(readonly lowDetail = false) {
    super();
    this.noShadow = lowDetail;
  }

  /** How many of so many pieces this level of detail keeps. */
  detailCount(pieces: number): number {
    return this.lowDetail ? Math.max(1, Math.ceil(0.55 * pieces)) : pieces;
  }
}

/** In the plant model's frame; `scale` is relative to the fruit's usual size, and `yaw` adds to the plant's. */
export type FruitAnchor = readonly [x: number, y: number, z: number, scale: number, yaw: number];

/**
 * Adds one crop at one stage, standing on the origin. The order of its draws decides its shape. `fruit` is where the
 * ripe plant carries its fruit.
 */
export type StageBuilder = (mesh: PlantMesh, rng: Rng, stage: number, fruit: readonly FruitAnchor[]) => void;

/** Segments along u and along v. On a closed shape u runs around and v along. */
export type Grid = readonly [nu: number, nv: number];

/** One colour, or a colour for each (u, v). */
export type Paint = Colour | ((u: number, v: number) => Colour);

interface SurfaceOptions {
  /** u = 1 meets u = 0. */
  wrapU?: boolean;
  /** The outside is where v x u points, instead of u x v. */
  flip?: boolean;
}

interface Sample {
  point: Vec3;
  normal: Vec3;
  colour: Rgb;
}

/** The step of the differences that give normals and tangents. */
const epsilon = 0.001;

export function addParamSurface(
  mesh: PlantMesh,
  [fullU, fullV]: Grid,
  pointAt: (u: number, v: number) => Vec3,
  paint: Paint,
  part: number,
  options: SurfaceOptions = {},
): void {
  const nu = mesh.lowDetail ? Math.max(options.wrapU ? 3 : 1, Math.ceil(fullU / 2)) : fullU;
  const nv = mesh.lowDetail ? Math.ceil(fullV / 2) : fullV;
  const samples: Sample[] = [];
  for (let i = 0; i <= nu; i++) {
    for (let j = 0; j <= nv; j++) {
      const [u, v] = [i / nu, j / nv];
      const colour = asColour(typeof paint === "function" ? paint(u, v) : paint);
      samples.push({ point: pointAt(u, v), normal: normalAt(pointAt, u, v, options), colour });
    }
  }
  // The shader turns a leaf's normal around when it is seen from behind, so the winding must follow the flip too.
  const [stepA, stepB] = options.flip ? [1, nv + 1] : [nv + 1, 1];
  for (let i = 0; i < nu; i++) {
    for (let j = 0; j < nv; j++) {
      const first = i * (nv + 1) + j;
      const opposite = samples[first + stepA + stepB];
      addTriangle(mesh, [samples[first], samples[first + stepA], opposite], part);
      addTriangle(mesh, [samples[first], opposite, samples[first + stepB]], part);
    }
  }
}

interface LatheOptions {
  transform?: (point: Vec3) => Vec3;
  /** Grooves from pole to pole, and how deep they cut, as a share of the radius. */
  ribs?: number;
  ribDepth?: number;
}

/** Turns a profile, given from the bottom up, about the y axis. */
export function addPlantLathe(
  mesh: PlantMesh,
  profile: (v: number) => readonly [radius: number, height: number],
  grid: Grid,
  paint: Paint,
  part: number,
  { transform, ribs = 0, ribDepth = 0.12 }: LatheOptions = {},
): void {
  const pointAt = (u: number, v: number): Vec3 => {
    const angle = twoPi * u;
    const [radius, height] = profile(v);
    const groove = ribDepth * Math.abs(Math.sin((angle * ribs) / 2)) ** 1.6 * Math.sin(Math.PI * clamp01(v));
    const point = around(angle, radius * (1 - groove), height);
    return transform ? transform(point) : point;
  };
  addParamSurface(mesh, grid, pointAt, paint, part, { wrapU: true, flip: true });
}

/** A tube with open ends along a curve over 0 to 1. The grid is its sides and its segments. */
export function addCurveTube(
  mesh: PlantMesh,
  curve: (t: number) => Vec3,
  radius: number | ((t: number) => number),
  grid: Grid,
  paint: Paint,
  part: number,
): void {
  const pointAt = (u: number, t: number): Vec3 => {
    const inner = clamp(t, epsilon, 1 - epsilon);
    const tangent = vecNormalize(vecSub(curve(inner + epsilon), curve(inner - epsilon)));
    return pointAround(curve(t), axisFrame(tangent), typeof radius === "number" ? radius : radius(t), twoPi * u);
  };
  addParamSurface(mesh, grid, pointAt, paint, part, { wrapU: true });
}

/** `dent` draws both poles in. */
export function addPlantEllipsoid(
  mesh: PlantMesh,
  [x, y, z]: Vec3,
  [rx, ry, rz]: Vec3,
  grid: Grid,
  paint: Paint,
  part: number,
  dent = 0,
): void {
  const pointAt = (u: number, v: number): Vec3 => {
    const latitude = (v - 0.5) * Math.PI;
    const ring = Math.cos(latitude) * (1 - dent * (bell(7 * (v - 1)) + bell(7 * v)));
    return [x + Math.cos(twoPi * u) * ring * rx, y + Math.sin(latitude) * ry, z + Math.sin(twoPi * u) * ring * rz];
  };
  addParamSurface(mesh, grid, pointAt, paint, part, { wrapU: true, flip: true });
}

/** The point at a height and a distance from the y axis. Angle 0 is +x, and a quarter turn +z. */
export function around(angle: number, distance: number, height: number): Vec3 {
  return [Math.cos(angle) * distance, height, Math.sin(angle) * distance];
}

export function randomAngle(rng: Rng): number {
  return twoPi * rng();
}

/** 1 at 0, falling off to both sides. */
export function bell(x: number): number {
  return Math.exp(-x * x);
}

/** Whether (u, v) lies on an odd square of a board of so many squares each way. */
export function isOddSquare(u: number, v: number, squaresU: number, squaresV: number): boolean {
  return (Math.floor(u * squaresU) + Math.floor(v * squaresV)) % 2 === 1;
}

/** Darker and lighter squares in turn, for grains and seeds. */
export function checkered(colour: Colour, squaresU: number, squaresV: number): (u: number, v: number) => Rgb {
  return (u, v) => shadeColour(colour, isOddSquare(u, v, squaresU, squaresV) ? 0.85 : 1.15);
}

function normalAt(pointAt: (u: number, v: number) => Vec3, atU: number, atV: number, options: SurfaceOptions): Vec3 {
  const u = options.wrapU ? atU : clamp(atU, epsilon, 1 - epsilon);
  const v = clamp(atV, epsilon, 1 - epsilon);
  const alongU = vecSub(pointAt(u + epsilon, v), pointAt(u - epsilon, v));
  const alongV = vecSub(pointAt(u, v + epsilon), pointAt(u, v - epsilon));
  const cross = vecCross(alongU, alongV);
  const length = vecLength(cross);
  return length > 1e-18 ? vecScale(cross, (options.flip ? -1 : 1) / length) : [0, 1, 0];
}

/** At a pole or a leaf's tip two corners coincide; leaving those triangles out spares a field a quarter of its work. */
function addTriangle(mesh: PlantMesh, corners: readonly [Sample, Sample, Sample], part: number): void {
  const [a, b, c] = corners;
  if (coincide(a, b) || coincide(b, c) || coincide(c, a)) return;
  for (const { point, normal, colour } of corners) addVertex(mesh, point, normal, colour, part, 1);
}

function coincide(a: Sample, b: Sample): boolean {
  return vecLength(vecSub(a.point, b.point)) < 1e-6;
}
