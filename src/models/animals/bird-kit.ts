// The faceted shapes that birds are made of. Plumage is painted facet by facet, by rules on the facet's place.
import { clamp, lerp, twoPi } from "../../core/math";
import type { ModelMesh } from "../../core/model-mesh";
import { rotateX, type Vec3, vecAdd } from "../../core/vec";
import { animalBodySurface, type BodyStation, curvePoint } from "../kit/body-shapes";
import { addFacetGrid, type FacetOptions, type SurfacePoint } from "../kit/facets";
import { bothSides, pointAround, transportedFrames } from "../kit/frames";
import { listOf } from "../kit/outlines";
import { modelParts } from "../kit/parts";
import type { Colour } from "../kit/shading";
import { ellipsoidPoint } from "../kit/surfaces";
import { hashPoint3 } from "../kit/variety";

/** How far a walking bird's body stands above its feet, in metres. */
export const birdLegLengths = { duckLeg: 0.11, ducklingLeg: 0.036, heronHip: 0.56 };

export const eyeBlack = "#140e0a";

/** What all the pieces of a pose share; each adds its colour. */
export type Pose = Omit<FacetOptions, "col">;

/** A body along z through its stations, tail first. Its ends stay open: the end stations are narrow enough. */
export function addBodyLoft(
  mesh: ModelMesh,
  profile: readonly BodyStation[],
  options: FacetOptions,
  around = 10,
  exponent = 2.4,
  rowsPerSpan = 3,
): void {
  const { pointAt, centreAt } = animalBodySurface(profile, exponent);
  addFacetGrid(mesh, around, (profile.length - 1) * rowsPerSpan, pointAt, centreAt, options);
}

/** A positive pitch lowers its +z end. */
export function addFacetEllipsoid(
  mesh: ModelMesh,
  centre: Vec3,
  radii: Vec3,
  options: FacetOptions,
  around: number,
  poleToPole: number,
  { pitch = 0 } = {},
): void {
  const pointAt: SurfacePoint = (u, v) =>
    rotateX(ellipsoidPoint(centre, radii, twoPi * u, Math.PI * v, 0), centre, pitch);
  addFacetGrid(mesh, around, poleToPole, pointAt, () => centre, options);
}

/** An open tube along a smooth curve through the points; `up` says where the first ring's first side lies. */
export function addFacetTube(
  mesh: ModelMesh,
  points: readonly Vec3[],
  radiusAt: (t: number) => number,
  options: FacetOptions,
  sides: number,
  ringsPerSpan: number,
  up?: Vec3,
): void {
  const spans = points.length - 1;
  const steps = spans * ringsPerSpan;
  const path = listOf(steps + 1, (step) => curvePoint(points, step / ringsPerSpan));
  const frames = transportedFrames(path, up);
  const pointAt: SurfacePoint = (u, v) => {
    const step = Math.round(v * steps);
    return pointAround(path[step], frames[step], radiusAt(v), twoPi * u);
  };
  addFacetGrid(mesh, sides, steps, pointAt, (_, v) => curvePoint(points, v * spans), options);
}

/** The functions take the fraction of the span, from the root. */
export interface WingShape {
  /** Distances from the body's axis. */
  spanFrom: number;
  spanTo: number;
  /** The z of the leading edge. */
  leadZ(u: number): number;
  chord(u: number): number;
  thickness(u: number): number;
  height(u: number): number;
}

/** Both wings, which flap as mirror images about the height of their roots. */
export function addWings(
  mesh: ModelMesh,
  shape: WingShape,
  col: FacetOptions["col"],
  around: number,
  along: number,
): void {
  for (const side of bothSides) {
    addWingStrip(mesh, side, shape, { col, part: modelParts.wing, piv: [shape.height(0), 0, side] }, around, along);
  }
}

/** One wing, thickest at its leading edge. */
function addWingStrip(
  mesh: ModelMesh,
  side: number,
  shape: WingShape,
  options: FacetOptions,
  around = 7,
  along = 6,
): void {
  const centreAt: SurfacePoint = (_, u) => [
    side * lerp(shape.spanFrom, shape.spanTo, u),
    shape.height(u),
    shape.leadZ(u) - Math.max(0.004, shape.chord(u)) / 2,
  ];
  const pointAt: SurfacePoint = (turn, u) => {
    const forward = Math.cos(twoPi * turn);
    const rise = Math.sin(twoPi * turn) * Math.max(0.0015, shape.thickness(u)) * (0.55 + 0.225 * (forward + 1));
    return vecAdd(centreAt(turn, u), [0, rise, (forward * Math.max(0.004, shape.chord(u))) / 2]);
  };
  addFacetGrid(mesh, around, along, pointAt, centreAt, options);
}

/** The share of a wing's chord that is left at `u`, when its tip is rounded off from `start` on. */
export function roundedTip(u: number, start: number): number {
  return 0.15 + 0.85 * Math.sqrt(clamp(1 - (u - start) / (1 - start), 0, 1));
}

/** The pose of a leg that swings about its hip, against the other one. */
export function legPose(side: number, hipY: number, hipZ: number): Pose {
  return { part: side < 0 ? modelParts.firstLimb : modelParts.secondLimb, piv: [hipY, hipZ, -side] };
}

/** A pose's transform that moves the whole bird up. */
export function raisedBy(height: number): (point: Vec3) => Vec3 {
  return (point) => vecAdd(point, [0, height, 0]);
}

/** Dark and light flecks, in cells of about 3 cm. */
export function mottledColour(point: Vec3, { base, dark, light }: Record<"base" | "dark" | "light", Colour>): Colour {
  const fleck = hashPoint3([Math.floor(34 * point[0]), Math.floor(34 * point[1]), Math.floor(34 * point[2])]);
  return fleck < 0.3 ? dark : fleck > 0.78 ? light : base;
}
