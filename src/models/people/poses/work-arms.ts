// The arms of somebody at work in the yard, leaning on a rail or riding a swing.

import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { vecAdd, vecAddScaled, vecDot, vecLength, vecLerp, vecNormalize, vecSub } from "../../../core/vec";
import { bothSides } from "../../kit/frames";
import { modelParts } from "../../kit/parts";
import type { ArmStyles } from "../body/arm";
import { addArm, forearmDirection, gripPoint } from "../body/arm";
import { armLengths, restingArm } from "../body/frame";
import type { BodyFrame } from "../body/frame-tables";
import type { Motion, StyleMaker, Transform } from "../styles";
import { smooth, styleMaker } from "../styles";
import { reachingArm } from "./reach";
import type { ToolHandle } from "./yard-tools";
import { addRake, addSnowShovel, addTrowel, addWateringCan } from "./yard-tools";

/** A rake or a shovel rocks about an axis so far underground that it seems to slide. */
const toolPivotY = -2.2;

/**
 * Chooses where the hands go for each pose and leaves the bending to reachingArm. Wrist targets
 * are posed points. The long tools go to addLongTool, which sets both hands itself; a pose not
 * named here adds nothing.
 */
export function addWorkArms(mesh: ModelMesh, frame: BodyFrame, X: Transform, styles: ArmStyles, pose: string): void {
  const { kid } = frame;
  const addResting = (side: number, wrist: Vec3, pole: Vec3) =>
    addArm(mesh, frame, X, styles, side, reachingArm(frame, X, side, wrist, pole));
  /** The +x arm, which rocks from the shoulder with its tool. */
  const addWorking = (wrist: Vec3, pole: Vec3) => {
    // Upper arm and forearm get one motion, so the arm turns stiffly about the shoulder. The
    // returned style carries the same motion, without which the tool would part from the hand.
    const joints = reachingArm(frame, X, 1, wrist, pole);
    const motion = rocking(joints.shoulder, 1);
    addArm(mesh, frame, X, styles, 1, joints, { upper: motion, forearm: motion });
    return { grip: gripPoint(frame, joints), direction: forearmDirection(joints), style: toolStyle(motion) };
  };

  if (pose === "rake") {
    addLongTool(mesh, frame, X, styles, [0.07, 0.035, kid ? 1 : 1.28], addRake);
  } else if (pose === "shovel") {
    addLongTool(mesh, frame, X, styles, [0, 0.17, kid ? 0.78 : 0.98], addSnowShovel);
  } else if (pose === "kneel") {
    const bladeTip: Vec3 = [0.11, 0.012, kid ? 0.4 : 0.56];
    // Worked back from the blade: 0.2 is how far addTrowel reaches past the grip, and 0.06 * handK
    // is the hand. With handK 1, a grown wrist is aimed at about [0.11, 0.212, 0.394].
    const wrist = vecAddScaled(bladeTip, vecNormalize([0, -0.75, 0.62]), -0.2 - 0.06 * frame.handK);
    const { grip, direction, style } = addWorking(wrist, [1, 0.3, -0.6]);
    addTrowel(mesh, grip, direction, style);
    addResting(-1, [-1.15 * frame.hipX, 0.26, kid ? 0.05 : 0.1], [-1, 0.2, -0.5]);
  } else if (pose === "water") {
    const { grip, style } = addWorking(kid ? [0.17, 0.6, 0.26] : [0.17, 0.86, 0.36], [1, -0.2, -0.6]);
    addWateringCan(mesh, grip, style);
    // The resting wrist is given in the upright frame, so it needs X before it can serve as a
    // target.
    addResting(-1, X(vecAdd(restingArm(frame, -1).wrist, [-0.01, 0.02, 0.02])), [-0.4, 0, -1]);
  } else if (pose === "lean") {
    for (const side of bothSides) addResting(side, [side * 0.05, 1.045, 0.5], [side, -1, -0.2]);
  } else if (pose === "swing") {
    const chainY = X(restingArm(frame, 1).shoulder)[1] - 0.08;
    for (const side of bothSides) {
      const joints = reachingArm(frame, X, side, [side * 0.2, chainY, -0.015], [side, -1, -0.1]);
      // Along the forearm, the fingers would point into the chest.
      addArm(mesh, frame, X, styles, side, joints, { direction: vecNormalize([0, 1, 0.6]) });
    }
  }
}

/**
 * The axis runs along x, so the x of the point is dropped. Both arms and the tool use the same
 * part and differ only in pivot and swing.
 */
function rocking([, y, z]: Vec3, swing: number): Motion {
  return { part: modelParts.thirdLimb, piv: [y, z, swing] };
}

/**
 * No transform is passed because the tool is built from posed points, and X would bend it a second
 * time.
 */
function toolStyle(motion: Motion): StyleMaker {
  const style = styleMaker(undefined, motion);
  return (colour) => smooth(style(colour));
}

/**
 * Both hands on one handle. Each elbow lies on the line from its shoulder to the tool's axis, so that turning the
 * upper arm the other way keeps it joined to the forearm.
 */
function addLongTool(
  mesh: ModelMesh,
  frame: BodyFrame,
  X: Transform,
  styles: ArmStyles,
  foot: Vec3,
  addTool: (mesh: ModelMesh, handle: ToolHandle, style: StyleMaker) => void,
): void {
  const [upperLength, lowerLength] = armLengths(frame);
  const pivot: Vec3 = [0, toolPivotY, foot[2]];
  const handLength = 0.06 * frame.handK;
  const arms = bothSides.map((side) => {
    const shoulder = X(restingArm(frame, side).shoulder);
    const toPivot: Vec3 = [0, pivot[1] - shoulder[1], pivot[2] - shoulder[2]];
    const x = (side < 0 ? -0.6 : 0.92) * frame.elbow[0];
    // Pythagoras: the sideways offset and the drop make up the upper arm. With length 0.3 and
    // offset 0.05 the drop is 0.296. The floor of 0.01 keeps the drop at 0.1 or more, since it is
    // a divisor below.
    const drop = Math.sqrt(Math.max(0.01, upperLength ** 2 - (x - shoulder[0]) ** 2));
    const elbow = vecAddScaled([x, shoulder[1], shoulder[2]], vecNormalize(toPivot), drop);
    const grip = vecAddScaled(elbow, vecNormalize([foot[0] - x, -0.5, 1]), lowerLength + handLength);
    // The elbow is `drop` from the shoulder and the rest of the line from the tool's axis, so for
    // small turns this ratio gives both the same arc. With 3.4 in all and a drop of 0.3, the upper
    // arm turns -10.3 times as far.
    return { side, shoulder, elbow, grip, upper: rocking(shoulder, -(vecLength(toPivot) - drop) / drop) };
  });
  const axis = vecNormalize(vecSub(vecLerp(arms[0].grip, arms[1].grip, 0.5), foot));
  const alongHandle = ({ grip }: { grip: Vec3 }) => vecDot(vecSub(grip, foot), axis);
  const forearm = rocking(pivot, 1);
  for (const arm of arms) {
    const { side, shoulder, elbow, upper } = arm;
    // The two rough grips need not lie on the axis themselves, so each is slid onto it before the
    // wrist is set back toward the elbow.
    const hold = vecAddScaled(foot, axis, alongHandle(arm));
    const wrist = vecAddScaled(hold, vecNormalize(vecSub(elbow, hold)), handLength);
    addArm(mesh, frame, X, styles, side, { shoulder, elbow, wrist }, { upper, forearm });
  }
  const top = vecAddScaled(foot, axis, Math.max(...arms.map(alongHandle)) + 0.13);
  addTool(mesh, { foot, axis, top }, toolStyle(forearm));
}
