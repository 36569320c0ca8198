// An arm that reaches for a point, and the two that hold a crate.

import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { vecAdd, vecLength, vecLerp, vecSub } from "../../../core/vec";
import { cratePose, elbowFor } from "../../kit/arms";
import { bothSides } from "../../kit/frames";
import type { ArmStyles } from "../body/arm";
import { addArm, wristGap } from "../body/arm";
import type { ArmJoints } from "../body/frame";
import { armLengths, restingArm } from "../body/frame";
import type { BodyFrame } from "../body/frame-tables";
import type { Transform } from "../styles";

/** The elbow and the wrist. A target beyond the arm is pulled in toward the shoulder. */
function reachElbow(shoulder: Vec3, target: Vec3, upper: number, lower: number, pole: Vec3): [Vec3, Vec3] {
  // A hair short of the limit, so that rounding cannot carry the wrist past it.
  const longest = upper + lower - 0.002 - 1e-9;
  const distance = vecLength(vecSub(target, shoulder));
  const wrist = distance > longest ? vecLerp(shoulder, target, longest / distance) : target;
  return [elbowFor(shoulder, wrist, upper, lower, pole), wrist];
}

/** The target and the joints are where the pose has them; the elbow bends toward `pole`. */
export function reachingArm(frame: BodyFrame, X: Transform, side: number, target: Vec3, pole: Vec3): ArmJoints {
  const shoulder = X(restingArm(frame, side).shoulder);
  const [elbow, wrist] = reachElbow(shoulder, target, ...armLengths(frame), pole);
  return { shoulder, elbow, wrist };
}

/** From the wrist to the middle of the hand. */
export function palmReach(handK: number): number {
  return wristGap + 0.0545 * handK;
}

export function addCrateArms(mesh: ModelMesh, frame: BodyFrame, X: Transform, styles: ArmStyles): void {
  const { grips } = cratePose(frame.kid);
  bothSides.forEach((side, index) => {
    const wrist = vecAdd(grips[index], [side * 0.012 * (frame.kid ? 0.72 : 1), palmReach(frame.handK), 0]);
    addArm(mesh, frame, X, styles, side, reachingArm(frame, X, side, wrist, [side, -1, -0.1]), {
      direction: [0, -1, 0],
    });
  });
}
