// The trunk of a fish: at every station z a rounded cross-section, given by five curves.
import { clamp, smoothstep } from "../../../core/math";
import { type ControlPoints, type FishCurve, profileCurve } from "./curves";
import type { DistanceFunction } from "./field";
import type { FishLook } from "./look";
import { fadeOut } from "./paint";

export interface FishOutline {
  /** The tail's root and the snout. */
  z0: number;
  z1: number;
  /** The half-width, the back's height above the centre line and the belly's depth below it. */
  w: ControlPoints;
  top: ControlPoints;
  bot: ControlPoints;
  /** The centre line's height; 0 unless given. */
  yc?: ControlPoints;
  /** The cross-section's exponent: 2 is an ellipse and more is squarer. 2.1 unless given. */
  n?: number | ControlPoints;
  mat?: string;
}

/** An outline with its curves: those of `w`, `top`, `bot`, `yc` and `n`, in this fish's state of health. */
export interface FishProfile extends FishOutline {
  W: FishCurve;
  T: FishCurve;
  B: FishCurve;
  Y: FishCurve;
  N: FishCurve;
}

export function makeFishProfile(outline: FishOutline, { sick, plump }: FishLook): FishProfile {
  const { z0, z1, yc, n = 2.1 } = outline;
  const length = z1 - z0;
  const midBody = (z: number) =>
    smoothstep(z0 + 0.1 * length, z0 + 0.3 * length, z) * fadeOut(z1 - 0.34 * length, z1 - 0.18 * length, z);
  const reshaped = (points: ControlPoints, wasting: number) =>
    profileCurve(points.map(([z, value]) => [z, value * (1 + (0.05 * plump - wasting * sick) * midBody(z))]));
  return {
    ...outline,
    W: reshaped(outline.w, 0.2),
    T: reshaped(outline.top, 0.14),
    B: reshaped(outline.bot, 0.26),
    Y: yc ? profileCurve(yc) : () => 0,
    N: typeof n === "number" ? () => n : profileCurve(n),
  };
}

/** The distance to the trunk, which ends flat at both ends. */
export function trunkDistance({ z0, z1, W, T, B, Y, N }: FishProfile): DistanceFunction {
  // The mesher samples slice by slice, so the last cross-section is kept.
  const section = { z: Number.NaN, width: 1, above: 1, below: 1, centre: 0, exponent: 2 };
  return (x, y, z) => {
    const station = clamp(z, z0, z1);
    if (station !== section.z) {
      section.z = station;
      section.width = Math.max(0.001, W(station));
      section.above = Math.max(0.001, T(station));
      section.below = Math.max(0.001, B(station));
      section.centre = Y(station);
      section.exponent = N(station);
    }
    const { width, exponent } = section;
    const rise = y - section.centre;
    const height = rise >= 0 ? section.above : section.below;
    const reach = ((Math.abs(x) / width) ** exponent + (Math.abs(rise) / height) ** exponent) ** (1 / exponent);
    const across = (reach - 1) * Math.min(width, height);
    const beyond = Math.abs(z - station);
    if (beyond === 0) return across;
    return across > 0 ? Math.sqrt(across * across + beyond * beyond) : beyond;
  };
}
