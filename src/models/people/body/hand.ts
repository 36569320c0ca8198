// A hand: a mitten of fingers that curl a little, and a thumb.

import { clamp01, lerp, twoPi } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { vecAddScaled, vecCross, vecScale } from "../../../core/vec";
import type { SurfacePoint } from "../../kit/facets";
import { perpendicularTo } from "../../kit/frames";
import type { SurfaceStyle } from "../../kit/surfaces";
import { kitDetail, limb, squarish, surf } from "../../kit/surfaces";

/** The way that the palm faces, and the way that the thumb points. */
export interface HandOrientation {
  /**
   * Both should be unit vectors at right angles to the hand's direction; `stepOnHand` multiplies
   * them by distances, so other lengths or angles would stretch or skew the hand.
   */
  inw: Vec3;
  fw: Vec3;
}

export function addHand(
  mesh: ModelMesh,
  wrist: Vec3,
  direction: Vec3,
  side: number,
  style: SurfaceStyle,
  size: number,
  orientation = hangingHand(direction, side),
): void {
  const hand = { wrist, direction, size, ...orientation };
  // Low detail saves facets on the fingers and makes the thumb one piece instead of two.
  const low = kitDetail().lowDetail;
  addFingers(mesh, hand, style, low ? 6 : 10, low ? 5 : 9);
  addThumb(mesh, hand, style, !low);
}

/**
 * Has a fixed size and ignores the kit's detail setting.
 */
export function addWrenHand(
  mesh: ModelMesh,
  wrist: Vec3,
  direction: Vec3,
  side: number,
  style: SurfaceStyle,
  orientation = hangingHand(direction, side),
): void {
  const hand = { wrist, direction, size: 1, ...orientation };
  addFingers(mesh, hand, style, 10, 10);
  addThumb(mesh, hand, style, true);
}

interface Hand extends HandOrientation {
  wrist: Vec3;
  direction: Vec3;
  size: number;
}

/**
 * The palm faces the body. The cross product changes sign with the side, so it is flipped where
 * needed to keep the thumb forward: for an arm straight down at side 1 it comes out as -z and is
 * turned to +z.
 */
function hangingHand(direction: Vec3, side: number): HandOrientation {
  const inw = perpendicularTo([-side, 0, 0], direction);
  const across = vecCross(direction, inw);
  return { inw, fw: across[2] < 0 ? vecScale(across, -1) : across };
}

/** A step from a point along the hand's own axes, in the measures of a hand of size 1. */
function stepOnHand(
  { direction, fw, inw, size }: Hand,
  from: Vec3,
  along: number,
  forward: number,
  inward: number,
): Vec3 {
  return vecAddScaled(
    vecAddScaled(vecAddScaled(from, direction, along * size), fw, forward * size),
    inw,
    inward * size,
  );
}

/**
 * The middle line of the mitten, from 0.018 behind the given wrist to 0.127 beyond it at size 1.
 * Starting behind covers the gap that the arm leaves before the hand. The curl toward the palm
 * begins halfway: 0.005 at t = 0.75 and 0.02 at the tip.
 */
function spinePoint(hand: Hand, t: number): Vec3 {
  return stepOnHand(hand, hand.wrist, 0.145 * t - 0.018, 0, 0.02 * clamp01(2 * t - 1) ** 2);
}

function addFingers(mesh: ModelMesh, hand: Hand, style: SurfaceStyle, around: number, along: number): void {
  const pointAt: SurfacePoint = (u, t) => {
    // Closes the fingertips in a quarter ellipse: 1 up to t = 0.92, 0.87 at 0.96 and 0 at the end.
    // The inner maximum keeps rounding errors from reaching the root as a negative.
    const rounding = t > 0.92 ? Math.sqrt(Math.max(0, 1 - ((t - 0.92) / 0.08) ** 2)) : 1;
    // The mitten is widest halfway along, while its thickness shrinks all the way to the tip.
    const halfWidth = t < 0.5 ? lerp(0.029, 0.033, 2 * t) : lerp(0.033, 0.027, 2 * t - 1);
    const halfThickness = t < 0.5 ? lerp(0.021, 0.0165, 2 * t) : lerp(0.0165, 0.0115, 2 * t - 1);
    const forward = rounding * halfWidth * squarish(Math.sin(twoPi * u), 2.5);
    const inward = rounding * halfThickness * squarish(Math.cos(twoPi * u), 2.5);
    return stepOnHand(hand, spinePoint(hand, t), 0, forward, inward);
  };
  surf(mesh, around, along, pointAt, (_, t) => spinePoint(hand, t), { ...style, wrap: true });
}

function addThumb(mesh: ModelMesh, hand: Hand, style: SurfaceStyle, jointed: boolean): void {
  const { size } = hand;
  // Rooted on the middle line near the wrist, then moved toward the thumb's side. `stepOnHand`
  // scales the offsets by the hand's size, but the radii below must be multiplied by it
  // themselves.
  const base = stepOnHand(hand, spinePoint(hand, 0.16), 0, 0.019, 0.006);
  const middle = stepOnHand(hand, base, 0.026, 0.004, 0.009);
  const tip = stepOnHand(hand, middle, 0.019, -0.003, 0.005);
  if (!jointed) return limb(mesh, base, tip, 0.012 * size, 0.009 * size, style, 4);
  limb(mesh, base, middle, 0.0125 * size, 0.0105 * size, style, 6);
  limb(mesh, middle, tip, 0.0105 * size, 0.0088 * size, style, 6);
}
