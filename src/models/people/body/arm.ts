// An arm from the sleeve's cap to the hand. One that hangs free is a single smooth tube; a bent one is jointed.

import { lerp } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { vecAddScaled, vecLerp, vecNormalize, vecSub } from "../../../core/vec";
import { addPathTube } from "../../kit/body-shapes";
import type { SurfaceStyle } from "../../kit/surfaces";
import { ell, limb } from "../../kit/surfaces";
import type { Motion, Transform } from "../styles";
import { still } from "../styles";
import type { ArmJoints } from "./frame";
import type { BodyFrame } from "./frame-tables";
import type { HandOrientation } from "./hand";
import { addHand } from "./hand";

/** What an arm is covered with. */
export interface ArmStyles {
  /** The sleeve ends above the elbow. */
  bare: boolean;
  cloth: SurfaceStyle;
  skin: SurfaceStyle;
  cuff: SurfaceStyle;
}

export interface ArmOptions {
  hanging?: boolean;
  /** Replaces the motion of forearm, cuff and hand. */
  forearm?: Motion;
  hand?: HandOrientation;
}

/** The nominal sides of a cuff or a hem: with fewer, the limb inside shows between its corners. */
export const sidesOverLimb = 18;

/** The hand begins this far beyond the wrist. */
export const wristGap = 0.012;

/** The joints are in the upright frame; the styles carry the pose's transform. */
export function addSleevedArm(
  mesh: ModelMesh,
  frame: BodyFrame,
  side: number,
  joints: ArmJoints,
  styles: ArmStyles,
  { hanging = false, forearm, hand }: ArmOptions = {},
): void {
  const lower = restyled(styles, forearm);
  const neckward = capStart(frame, side);
  if (hanging) addHangingArm(mesh, frame, neckward, joints, styles);
  else addBentArm(mesh, frame, neckward, joints, styles, lower);
  addCuff(mesh, frame, joints, lower);
  const direction = forearmDirection(joints);
  addHand(mesh, vecAddScaled(joints.wrist, direction, wristGap), direction, side, lower.skin, frame.handK, hand);
}

export interface PosedArmOptions {
  upper?: Motion;
  forearm?: Motion;
  /** Where the fingers point; along the forearm when missing. */
  direction?: Vec3;
}

/** The joints are where the pose has them already, and the styles carry no transform. */
export function addArm(
  mesh: ModelMesh,
  frame: BodyFrame,
  X: Transform,
  styles: ArmStyles,
  side: number,
  joints: ArmJoints,
  { upper = still, forearm = still, direction = forearmDirection(joints) }: PosedArmOptions = {},
): void {
  const above = restyled(styles, upper);
  const below = restyled(styles, forearm);
  const elbowRadius = frame.armR[1];
  addBentArm(mesh, frame, X(capStart(frame, side)), joints, above, below);
  if (!styles.bare) ell(mesh, joints.elbow, [elbowRadius, elbowRadius, elbowRadius], above.cloth);
  addCuff(mesh, frame, joints, below);
  addHand(mesh, vecAddScaled(joints.wrist, direction, wristGap), direction, side, below.skin, frame.handK);
}

export function restyled({ bare, cloth, skin, cuff }: ArmStyles, changes?: Partial<SurfaceStyle>): ArmStyles {
  return { bare, cloth: { ...cloth, ...changes }, skin: { ...skin, ...changes }, cuff: { ...cuff, ...changes } };
}

export function forearmDirection({ elbow, wrist }: Omit<ArmJoints, "shoulder">): Vec3 {
  return vecNormalize(vecSub(wrist, elbow));
}

/** Where the hand closes on what it holds. */
export function gripPoint(frame: BodyFrame, joints: Omit<ArmJoints, "shoulder">, reach = 0.06): Vec3 {
  return vecAddScaled(joints.wrist, forearmDirection(joints), reach * frame.handK);
}

/** The radius along one stretch of a tube, from 0 to 1. */
export type Taper = (t: number) => number;

/** A smooth arm or leg through the points, with one taper for each stretch between two. */
export function addLimbTube(
  mesh: ModelMesh,
  points: readonly Vec3[],
  tapers: readonly Taper[],
  style: SurfaceStyle,
  up?: Vec3,
): void {
  const radiusAt = (t: number) => {
    const stretch = Math.min(tapers.length - 1, Math.floor(t * tapers.length));
    return tapers[stretch](t * tapers.length - stretch);
  };
  addPathTube(mesh, points, radiusAt, style, 10, 3, up);
}

const ahead: Vec3 = [0, 0, 1];

/** Inside the torso, from where the sleeve rounds over the shoulder. */
function capStart({ shoulder }: BodyFrame, side: number): Vec3 {
  return [0.42 * side * shoulder[0], shoulder[1] + 0.03, 0];
}

function armTapers({ armR: [shoulder, elbow, wrist] }: BodyFrame) {
  return {
    cap: (t: number) => lerp(0.35 * shoulder, 1.04 * shoulder, Math.sin((t * Math.PI) / 2) ** 0.7),
    sleeve: (t: number) => lerp(1.04 * shoulder, elbow, t),
    bareUpper: (t: number) => lerp(0.97 * shoulder, elbow, t),
    forearm: (t: number) => lerp(elbow, wrist, t) * (1 + 0.1 * Math.sin(Math.PI * t) ** 2),
  };
}

function addHangingArm(mesh: ModelMesh, frame: BodyFrame, neckward: Vec3, joints: ArmJoints, styles: ArmStyles): void {
  const { shoulder, elbow, wrist } = joints;
  const { cap, sleeve, bareUpper, forearm } = armTapers(frame);
  if (styles.bare) {
    addShortSleeve(mesh, frame, neckward, joints, styles.cloth);
    addLimbTube(mesh, [vecLerp(shoulder, elbow, 0.1), elbow, wrist], [bareUpper, forearm], styles.skin, ahead);
  } else {
    addLimbTube(mesh, [neckward, shoulder, elbow, wrist], [cap, sleeve, forearm], styles.cloth, ahead);
  }
}

function addBentArm(
  mesh: ModelMesh,
  frame: BodyFrame,
  neckward: Vec3,
  joints: ArmJoints,
  upper: ArmStyles,
  lower: ArmStyles,
): void {
  const { shoulder, elbow, wrist } = joints;
  const [shoulderRadius, elbowRadius, wristRadius] = frame.armR;
  if (upper.bare) {
    addShortSleeve(mesh, frame, neckward, joints, upper.cloth);
    limb(mesh, vecLerp(shoulder, elbow, 0.1), elbow, 0.97 * shoulderRadius, elbowRadius, upper.skin);
    limb(mesh, elbow, wrist, 0.94 * elbowRadius, wristRadius, lower.skin);
  } else {
    const { cap, sleeve } = armTapers(frame);
    addLimbTube(mesh, [neckward, shoulder, elbow], [cap, sleeve], upper.cloth, ahead);
    limb(mesh, elbow, wrist, elbowRadius, wristRadius, lower.cloth);
  }
}

function addShortSleeve(
  mesh: ModelMesh,
  frame: BodyFrame,
  neckward: Vec3,
  joints: ArmJoints,
  cloth: SurfaceStyle,
): void {
  const { cap } = armTapers(frame);
  const hem = vecLerp(joints.shoulder, joints.elbow, 0.44);
  addLimbTube(mesh, [neckward, joints.shoulder, hem], [(t) => 1.06 * cap(t), () => 1.1 * frame.armR[0]], cloth, ahead);
}

function addCuff(mesh: ModelMesh, frame: BodyFrame, joints: ArmJoints, { bare, cuff }: ArmStyles): void {
  if (bare) return;
  const radius = 1.14 * frame.armR[2];
  const end = vecAddScaled(joints.wrist, forearmDirection(joints), 0.004);
  limb(mesh, vecLerp(joints.elbow, joints.wrist, 0.9), end, radius, radius, cuff, sidesOverLimb);
}
