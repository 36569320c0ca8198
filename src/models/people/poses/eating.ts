// Eating from a bowl. The arms are solved with the spoon at the mouth, and the bowl is put where the spoon's swing ends.
// The records call the +x side "right".

import type { Rgb } from "../../../core/colour";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { rotateX, vecAdd, vecAddScaled, vecScale, vecSub } from "../../../core/vec";
import { elbowFor } from "../../kit/arms";
import { pushKitVertex } from "../../kit/facets";
import { modelParts } from "../../kit/parts";
import { white } from "../../kit/shading";
import { buildDish, buildSpoon } from "../../kitchen/dishes";
import type { ArmStyles } from "../body/arm";
import { addArm } from "../body/arm";
import { armLengths, restingArm } from "../body/frame";
import type { BodyFrame } from "../body/frame-tables";
import type { Motion, Transform } from "../styles";
import { modelOrigin, still } from "../styles";
import { palmReach } from "./reach";

export interface Eater {
  /** The -x one first; like the mouth, where the pose has them. */
  shoulders: readonly [Vec3, Vec3];
  mouth: Vec3;
  handK: number;
  /** The lengths of upper arm and forearm. */
  L1: number;
  L2: number;
  kid: boolean;
}

export interface EatingPose {
  spoonScale: number;
  bowlScale: number;
  /** Where a point of the spoon's model lies when the spoon is at the mouth. */
  spoonPoint: Transform;
  /** The spoon's turn about x. */
  spoonAngle: number;
  rightGrip: Vec3;
  rightDirection: Vec3;
  rightWrist: Vec3;
  rightElbow: Vec3;
  /** The spoon's tip at the bottom of its stroke. */
  lowTip: Vec3;
  /** The middle of the bowl's base. */
  bowlOrigin: Vec3;
  leftGrip: Vec3;
  leftDirection: Vec3;
  leftWrist: Vec3;
  leftElbow: Vec3;
  mouth: Vec3;
  /** Half the stroke, in radians. */
  half: number;
}

type VertexRange = [first: number, end: number];

export interface EatingRecord extends EatingPose {
  leftRange: VertexRange;
  rightRange: VertexRange;
  bowlRange: VertexRange;
  spoonRange: VertexRange;
}

const upward: Vec3 = [0, 1, 0];
/** Of the spoon's model: the hollow of its bowl, and where it is held. */
const spoonHollow: Vec3 = [0, 0.012, 0];
const spoonGrip: Vec3 = [0, 0.16, -0.082];
const soupColour: Rgb = [0.82, 0.69, 0.43];
/** The radians that the shader swings a limb by, at a swing of 1. */
const limbSwing = 0.55;

/** Throws when an arm cannot reach. */
function solveEatingArms({ shoulders, mouth, handK, L1, L2, kid }: Eater): EatingPose {
  const [stroke, spoonScale, bowlScale] = kid ? [0.6, 0.42, 0.64] : [0.95, 0.5, 0.8];
  const spoonAngle = Math.PI;
  const spoonPoint: Transform = (point) =>
    vecAdd(mouth, rotateX(vecScale(vecSub(point, spoonHollow), spoonScale), modelOrigin, spoonAngle));
  const wristUnder = (grip: Vec3) => vecAddScaled(grip, upward, -palmReach(handK));
  const rightGrip = spoonPoint(spoonGrip);
  const rightWrist = wristUnder(rightGrip);
  const rightElbow = elbowFor(shoulders[1], rightWrist, L1, L2, [1, -0.7, -0.2]);
  const lowTip = rotateX(mouth, rightElbow, stroke);
  const bowlOrigin = vecAddScaled(lowTip, upward, -0.075 * bowlScale);
  const leftGrip = vecAdd(bowlOrigin, [-0.05 * bowlScale, 0, 0]);
  const leftWrist = wristUnder(leftGrip);
  const leftElbow = elbowFor(shoulders[0], leftWrist, L1, L2, [-1, -0.8, -0.2]);
  const right = { rightGrip, rightDirection: upward, rightWrist, rightElbow };
  const left = { leftGrip, leftDirection: upward, leftWrist, leftElbow };
  return {
    spoonScale,
    bowlScale,
    spoonPoint,
    spoonAngle,
    ...right,
    lowTip,
    bowlOrigin,
    ...left,
    mouth,
    half: stroke / 2,
  };
}

/** The spoon's arm is built in the middle of its stroke, and the shader swings it to either end. */
export function addBowlArms(
  mesh: ModelMesh,
  frame: BodyFrame,
  X: Transform,
  styles: ArmStyles,
  mouth: Vec3,
): EatingRecord {
  const shoulders = [X(restingArm(frame, -1).shoulder), X(restingArm(frame, 1).shoulder)] as const;
  const [L1, L2] = armLengths(frame);
  const pose = solveEatingArms({ shoulders, mouth, handK: frame.handK, L1, L2, kid: frame.kid });
  const { rightElbow, half } = pose;
  const forearm: Motion = { part: modelParts.fourthLimb, piv: [rightElbow[1], rightElbow[2], half / limbSwing] };
  const left = { shoulder: shoulders[0], elbow: pose.leftElbow, wrist: pose.leftWrist };
  const right = { shoulder: shoulders[1], elbow: rightElbow, wrist: rotateX(pose.rightWrist, rightElbow, half) };
  const direction = rotateX(pose.rightDirection, modelOrigin, half);
  const rangeOf = (add: () => void): VertexRange => {
    const first = mesh.count;
    add();
    return [first, mesh.count];
  };
  const placeBowl: Transform = (point) => vecAddScaled(pose.bowlOrigin, point, pose.bowlScale);
  const placeSpoon: Transform = (point) => rotateX(pose.spoonPoint(point), rightElbow, half);
  return {
    ...pose,
    leftRange: rangeOf(() => addArm(mesh, frame, X, styles, -1, left, { direction: pose.leftDirection })),
    rightRange: rangeOf(() => addArm(mesh, frame, X, styles, 1, right, { forearm, direction })),
    bowlRange: rangeOf(() => copyTableware(mesh, buildDish("bowl", false), placeBowl, 0, still)),
    spoonRange: rangeOf(() => copyTableware(mesh, buildSpoon(), placeSpoon, pose.spoonAngle + half, forearm)),
  };
}

/** A person's first tint is their shirt's, so the food gets its colour here. */
function copyTableware(mesh: ModelMesh, source: ModelMesh, place: Transform, turn: number, motion: Motion): void {
  for (let vertex = 0; vertex < source.count; vertex++) {
    const triple = (list: Float32Array): Vec3 => [list[3 * vertex], list[3 * vertex + 1], list[3 * vertex + 2]];
    const [r, g, b] = triple(source.c);
    const tint = source.part[4 * vertex] === modelParts.tinted ? soupColour : white;
    const normal = rotateX(triple(source.n), modelOrigin, turn);
    pushKitVertex(
      mesh,
      place(triple(source.p)),
      normal,
      [r * tint[0], g * tint[1], b * tint[2]],
      motion.part,
      motion.piv,
    );
  }
}
