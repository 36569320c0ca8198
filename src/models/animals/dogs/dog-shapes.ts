// The breeds. Every dog is drawn as a standing retriever, nose toward +z, and then reshaped to its breed and its pose.

import type { Dog } from "../../../api/people";
import type { Vec3 } from "../../../core/vec";
import { rotateX, vecAdd, vecLerp } from "../../../core/vec";

export interface DogShape {
  /** Factors on the legs' length, the body's length and its width. */
  legK: number;
  lenK: number;
  wid: number;
  snout: readonly [length: number, rootRadius: number, tipRadius: number];
  ear: "flop" | "tip" | "fold";
  tail: "otter" | "plume" | "up";
  ruff?: boolean;
  socks?: boolean;
  blaze?: boolean;
  beard?: boolean;
  /** Of the instance. */
  scale: number;
}

// biome-ignore format: table
export const dogShapes: Readonly<Record<Dog["breed"], DogShape>> = {
  retriever: { legK: 1, lenK: 1, wid: 1, snout: [0.12, 0.056, 0.046], ear: "flop", tail: "otter", scale: 1 },
  collie: { legK: 1.02, lenK: 1.06, wid: 0.94, snout: [0.15, 0.05, 0.03], ear: "tip", tail: "plume", ruff: true, socks: true, blaze: true, scale: 0.94 },
  terrier: { legK: 0.74, lenK: 0.92, wid: 1.06, snout: [0.125, 0.052, 0.049], ear: "fold", tail: "up", beard: true, socks: true, scale: 0.7 },
};

export const neckRoot: Vec3 = [0, 0.53, 0.27];
export const headBase: Vec3 = [0, 0.68, 0.41];
export const collarCentre = vecLerp(neckRoot, headBase, 0.3);
const legTop = 0.47;

/** Only the legs get longer or shorter; what is above them rides on top. */
export function dogBreedShape({ legK, lenK, wid }: DogShape, [x, y, z]: Vec3): Vec3 {
  return [x * wid, y <= legTop ? y * legK : y - legTop * (1 - legK), z * lenK];
}

/** The front rises about the hip. */
export function dogSitTilt(point: Vec3): Vec3 {
  return vecAdd(rotateX(point, [0, 0.33, -0.3], -0.78), [0, -0.21, 0]);
}

/** The head dips against that, to stay level. */
export function dogSitHeadTilt(point: Vec3): Vec3 {
  return dogSitTilt(rotateX(point, neckRoot, 0.62));
}

/** Where the lead clips on, before the instance's scale. */
export function dogCollarPoint(breed: Dog["breed"], seated: boolean): Vec3 {
  const clip = dogBreedShape(dogShapes[breed], vecAdd(collarCentre, [0, -0.1, 0.02]));
  return seated ? dogSitHeadTilt(clip) : clip;
}
