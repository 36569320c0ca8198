// The wren: one character with a body of her own, in a sleeveless top, shorts and laced boots.

import { lerp, twoPi } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { vecAdd, vecAddScaled, vecLerp, vecNormalize, vecSub } from "../../../core/vec";
import { addPathTube } from "../../kit/body-shapes";
import type { SurfacePoint } from "../../kit/facets";
import { bothSides } from "../../kit/frames";
import { sampleAlong } from "../../kit/outlines";
import { grey, white } from "../../kit/shading";
import type { Station, SurfaceStyle } from "../../kit/surfaces";
import { ell, limb, profileAt, squarish, surf } from "../../kit/surfaces";
import type { StyleMaker } from "../styles";
import { slots, smooth } from "../styles";
import { sidesOverLimb } from "./arm";
import type { BodyFrame } from "./frame-tables";
import type { LegJoints } from "./leg";
import { shoeCentre, shoeRadii } from "./leg";

/**
 * The `body` table stays empty for her, so helpers that read `frame.body[0]` cannot be used on
 * this frame. `pelvis` and `torso` take its place, each with stations of height, half width and
 * half depth in rising order.
 */
export interface WrenFrame extends BodyFrame {
  pelvis: Station[];
  torso: Station[];
}

// biome-ignore format: table
export function wrenFrame(): WrenFrame {
  // The two tables overlap between 0.97 and 1, and the belt at 0.98 lies inside both. Keep it
  // within the pelvis heights, since the belt's ring is measured there.
  return {
    legTop: 0.93, knee: 0.52, ankle: 0.1, hipX: 0.0972, legR: [0.112, 0.071, 0.046], shoe: [0.066, 0.055, 0.128],
    shoulder: [0.1926, 1.35], elbow: [0.22506, 1.09, -0.01], wrist: [0.2325, 0.86, 0.045], armR: [0.052, 0.042, 0.034],
    handK: 1, neck: [1.4, 1.52, 0.052], head: [0, 1.66, 0.008], headR: [0.1364, 0.1634, 0.1472],
    belt: 0.98, body: [], bust: null, pecs: 0, seat: 0, belly: 0, stoop: 0, fem: true, kid: false, old: false, name: "wren",
    pelvis: [[0.8, 0.0216, 0.0206], [0.84, 0.162, 0.103], [0.92, 0.20768, 0.1232], [1, 0.19824, 0.1166]],
    torso: [
      [0.97, 0.19352, 0.11016], [1.08, 0.12432, 0.09116], [1.22, 0.1672, 0.12], [1.33, 0.19475, 0.116],
      [1.4, 0.17298, 0.0931], [1.455, 0.07, 0.055], [1.47, 0.01, 0.01],
    ],
  };
}

/**
 * The top and the skin above it are two bands that share the `neckline` function and the column
 * count, so their corners meet along the edge.
 */
export function addWrenTorso(mesh: ModelMesh, frame: WrenFrame, style: StyleMaker, hideBelt: boolean): void {
  const { torso, shoulder } = frame;
  const dress = style(white, slots.shirt);
  const skin = style(white, slots.skin);
  // Each column runs between its own bottom and top height, which lets a level row at the waist
  // bend gradually into the curved neckline. In the lower band the front column goes from 0.97 to
  // 1.343, so its middle is at 1.1565.
  const addBand = (bottom: (angle: number) => number, top: typeof bottom, rows: number, covering: SurfaceStyle) => {
    const pointAt: SurfacePoint = (u, v) =>
      wrenTorsoPoint(frame, lerp(bottom(twoPi * u), top(twoPi * u), v), twoPi * u);
    surf(mesh, 20, rows, pointAt, (_, v) => [0, lerp(bottom(0), top(0), v), 0], { ...covering, wrap: true });
  };
  addBand(() => torso[0][0], neckline, 14, dress);
  addBand(neckline, () => torso[torso.length - 1][0], 3, skin);
  const onNeckline = (angle: number) => wrenTorsoPoint(frame, neckline(angle), angle);
  for (const side of bothSides) {
    // The strap starts and ends on the neckline itself, so it follows when that curve is changed.
    // The sine of `Math.PI - 0.6 * side` has the sign of `side`, which keeps the back end on the
    // same shoulder as the front.
    const strap: Vec3[] = [
      onNeckline(0.62 * side),
      [0.085 * side, 1.452, 0.03],
      [0.085 * side, 1.455, -0.03],
      onNeckline(Math.PI - 0.6 * side),
    ];
    addPathTube(mesh, strap, 0.0075, dress, 5);
    ell(mesh, [side * (shoulder[0] - 0.024), shoulder[1] + 0.002, 0], [0.047, 0.04, 0.047], skin);
  }
  if (!hideBelt) addWrenBelt(mesh, frame, style);
}

export function addWrenLeg(
  mesh: ModelMesh,
  frame: WrenFrame,
  joints: LegJoints,
  side: number,
  style: StyleMaker,
): void {
  // Everything on the leg is placed from the joints passed in, so it follows a bent leg; only the
  // radii come from the frame.
  const { hip, knee, ankle } = joints;
  const [thighRadius, kneeRadius, ankleRadius] = frame.legR;
  const skin = style(white, slots.skin);
  limb(mesh, hip, knee, thighRadius, kneeRadius, skin, 9);
  limb(mesh, knee, ankle, 1.02 * kneeRadius, ankleRadius, skin, 9);
  // With the knee at 0.52 and the ankle at 0.1 this gives 0.1008. A level shin gives zero, and
  // 0.06 then keeps the calf from being flat.
  const calfLength = 0.24 * Math.abs(knee[1] - ankle[1]) || 0.06;
  ell(mesh, vecLerp(knee, ankle, 0.24), [1.1 * kneeRadius, calfLength, 1.2 * kneeRadius], skin);

  const shorts = (shade: number) => style(grey(shade), slots.trousers);
  const top = vecAdd(hip, [0, 0.02, 0]);
  const hem = vecLerp(hip, knee, 0.3);
  limb(mesh, top, hem, 1.1 * thighRadius, 1.06 * thighRadius, shorts(1), sidesOverLimb);
  // The turn-up covers the last 0.02 of the shorts, measured back along the thigh and not straight
  // up. Its radius must stay above the shorts' 1.06 at the hem, or it would sink into them.
  const turnUp = vecAddScaled(hem, vecNormalize(vecSub(hip, knee)), 0.02);
  limb(mesh, turnUp, hem, 1.1 * thighRadius, 1.09 * thighRadius, shorts(0.82), sidesOverLimb);
  ell(mesh, vecAdd(vecLerp(top, hem, 0.62), [1.04 * thighRadius * side, 0, 0]), [0.014, 0.05, 0.045], shorts(0.9));
  addWrenBoot(mesh, frame, joints, style);
}

/**
 * The height is 1.343 in front, 1.405 at the sides and 1.393 behind. Both depths are multiplied by
 * a squared cosine that is zero at the sides, so the two halves join without a step.
 */
function neckline(angle: number): number {
  const cos = Math.cos(angle);
  return 1.405 - (cos > 0 ? 0.062 : 0.012) * cos * cos;
}

function wrenTorsoPoint({ torso }: WrenFrame, y: number, angle: number): Vec3 {
  const [, halfWidth, halfDepth] = profileAt(torso, y);
  const cos = Math.cos(angle);
  const x = halfWidth * squarish(Math.sin(angle), 2.4);
  // The distance is zero at height 1.262 and 0.066 to either side, and grows faster below than
  // above. At height 1.32 with the same x it is 1, which leaves about 0.37 of the full bulge.
  const fromApex = Math.abs(y - 1.262) / (y < 1.262 ? 0.042 : 0.058) + Math.abs(Math.abs(x) - 0.066) / 0.044;
  // The test on `cos` keeps the back flat, and also keeps a negative number from being raised to a
  // fractional power, which would give NaN.
  const bust = cos > 0 ? 0.088 * Math.exp(-fromApex) * cos ** 1.2 : 0;
  return [x, y, halfDepth * squarish(cos, 2.4) + bust];
}

function addWrenBelt(mesh: ModelMesh, { pelvis, belt }: WrenFrame, style: StyleMaker): void {
  const [, halfWidth, halfDepth] = profileAt(pelvis, belt);
  const leather = style("#4a3222");
  // A `t` of 0 and of 1 give the same point, so the ring closes. It stands 0.01 off the pelvis
  // section.
  const ring = sampleAlong(
    25,
    (t): Vec3 => [
      (halfWidth + 0.01) * squarish(Math.sin(twoPi * t), 2.8),
      belt,
      (halfDepth + 0.01) * squarish(Math.cos(twoPi * t), 2.8),
    ],
  );
  addPathTube(mesh, ring, 0.014, leather, 5, 1);
  // The tube's outer side is 0.024 in front of the pelvis and the buckle reaches 0.029, so it
  // stands just proud of the leather.
  ell(mesh, [0, belt, halfDepth + 0.022], [0.022, 0.016, 0.007], style("#b9b3a4"));
  ell(mesh, [0.72 * halfWidth, belt - 0.045, -0.35 * halfDepth], [0.03, 0.042, 0.024], leather);
}

function addWrenBoot(mesh: ModelMesh, frame: WrenFrame, { knee, ankle }: LegJoints, style: StyleMaker): void {
  const radius = frame.legR[2];
  // Distances run from the ankle towards the knee, so a negative one lies below the ankle: the
  // shaft starts 0.02 under it and overlaps the shoe.
  const upShin = (metres: number) => vecAddScaled(ankle, vecNormalize(vecSub(knee, ankle)), metres);
  const black = style("#1f1d22");
  limb(mesh, upShin(0.2), upShin(-0.02), 1.32 * radius, 1.38 * radius, black);
  limb(mesh, upShin(0.2), upShin(0.17), 1.42 * radius, 1.36 * radius, style("#ecebe4"), 12);
  const centre = shoeCentre(frame, ankle, 0.35);
  ell(mesh, centre, shoeRadii(frame, 1.05, 1.15, 1), black);
  ell(mesh, vecAdd(centre, [0, -0.62 * frame.shoe[1], 0]), shoeRadii(frame, 1.1, 0.38, 1.03), style("#121114"));
  for (const height of [0.035, 0.07, 0.105, 0.14]) {
    // The root sets the three points on a circle round the shin. With a radius of 0.0626 the
    // middle is that far forward and the ends 0.0599, so the lace bends with the boot.
    const lace = [-0.018, 0, 0.018].map((x) => vecAdd(upShin(height), [x, 0, Math.sqrt((1.36 * radius) ** 2 - x * x)]));
    addPathTube(mesh, lace, 0.0022, smooth(style("#4a4750")), 4, 1);
  }
}
