// What lets a four-legged model walk and graze: the part ids and pivots that the model shader moves it by.
// An animal faces +z, is centred on x = 0 and stands on y = 0.
import { type Vec3, vecAdd, vecSub } from "../../core/vec";
import { type Axis, matApply3, rotationX, rotationY, rotationZ } from "../kit/frames";
import { modelParts } from "../kit/parts";
import { white } from "../kit/shading";
import type { SurfaceStyle } from "../kit/surfaces";

type Joint = readonly [y: number, z: number];

export interface GrazingNeck {
  neck: Joint;
  /** Radians by which the head goes down when the instance's tint mix is 0. */
  dip: number;
}

export const bodyStyle: SurfaceStyle = { col: white };

/** For the neck, the head and all that is on it. */
export function neckStyle({ neck, dip }: GrazingNeck): SurfaceStyle {
  return { col: white, part: modelParts.grazingNeck, piv: [...neck, dip] };
}

/** `side` is the sign of the leg's x. Diagonal pairs swing together. */
export function legStyle(end: "front" | "hind", side: number, joint: Joint): SurfaceStyle {
  const firstOfPair = end === "front" ? modelParts.firstLimb : modelParts.thirdLimb;
  return { col: white, part: firstOfPair + (side < 0 ? 0 : 1), piv: [...joint, end === "front" ? -side : side] };
}

const rotations = { x: rotationX, y: rotationY, z: rotationZ };

/** A point map for a style's `X`: it tilts a piece, such as an ear, about an axis through `centre`. */
export function turnAboutAxis(centre: Vec3, axis: Axis, angle: number): (point: Vec3) => Vec3 {
  const rotation = rotations[axis](angle);
  return (point) => vecAdd(centre, matApply3(rotation, vecSub(point, centre)));
}

export type PointMap = (point: Vec3) => Vec3;

/** The map that applies `first` and then, if there is one, `second`. */
export function inTurn(first: PointMap, second?: PointMap): PointMap {
  return second ? (point) => second(first(point)) : first;
}

/** A path that is given for the +x side, on either side. */
export function onSide(path: readonly Vec3[], side: number): Vec3[] {
  return path.map(([x, y, z]) => [side * x, y, z]);
}
