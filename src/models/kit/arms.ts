// Where hands and elbows go: the pose of a carried crate, and the elbow of an arm that reaches for a point.
import { type Vec3, vecAddScaled, vecLength, vecScale, vecSub } from "../../core/vec";
import { perpendicularTo } from "./frames";

/** A crate in a person's own frame. */
export interface CratePose {
  readonly model: "crate";
  readonly scale: number;
  readonly origin: Vec3;
  /** Where the hands hold it, -x first. */
  readonly grips: readonly [Vec3, Vec3];
}

const adultCrate = crateOfSize(1);
const childCrate = crateOfSize(0.72);

export function cratePose(child = false): CratePose {
  return child ? childCrate : adultCrate;
}

/** The elbow between a shoulder and a wrist, bent toward `pole`. Throws when the arm cannot reach. */
export function elbowFor(shoulder: Vec3, wrist: Vec3, upperLength: number, lowerLength: number, pole: Vec3): Vec3 {
  const reach = vecLength(vecSub(wrist, shoulder));
  if (reach < 1e-6 || reach > upperLength + lowerLength - 0.002) throw new Error("Eating wrist is beyond the real arm");
  const direction = vecScale(vecSub(wrist, shoulder), 1 / reach);
  const along = (upperLength ** 2 - lowerLength ** 2 + reach ** 2) / (2 * reach);
  const aside = Math.sqrt(Math.max(0, upperLength ** 2 - along ** 2));
  return vecAddScaled(vecAddScaled(shoulder, direction, along), perpendicularTo(pole, direction), aside);
}

function crateOfSize(size: number): CratePose {
  return {
    model: "crate",
    scale: 0.38 * size,
    origin: vecScale([0, 0.76, 0.43], size),
    grips: [vecScale([-0.19, 1.1115, 0.43], size), vecScale([0.19, 1.1115, 0.43], size)],
  };
}
