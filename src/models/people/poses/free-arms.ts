// The arms of every pose that does not itself busy them, with whatever the accessory letters put in the hands.

import type { ModelMesh } from "../../../core/model-mesh";
import { bothSides } from "../../kit/frames";
import type { ArmStyles } from "../body/arm";
import { addSleevedArm, gripPoint, restyled } from "../body/arm";
import type { BodyFrame } from "../body/frame-tables";
import { still, styleMaker } from "../styles";
import { armRole, armTargets, holdingsOf, wavingForearm } from "./arm-roles";
import { addCane, addFishingRod, addPhone, addUmbrella } from "./held-things";
import type { Stance } from "./stance";
import { armMotion } from "./stance";

export function addFreeArms(
  mesh: ModelMesh,
  frame: BodyFrame,
  stance: Stance,
  styles: ArmStyles,
  letters: string,
): void {
  const { X, pose } = stance;
  const held = holdingsOf(letters, frame.name, pose);
  for (const side of bothSides) {
    const role = armRole(held, pose, side);
    const joints = armTargets(frame, role, side);
    const phone = held.phone && side > 0;
    const umbrella = side === held.umbrellaSide;
    const motion = phone || umbrella || role === "lead" ? still : armMotion(frame, stance, side);
    const options = role === "waving" ? wavingForearm(X(joints.elbow), side) : { hanging: role === "hanging" };
    addSleevedArm(mesh, frame, side, joints, restyled(styles, { X, ...motion }), options);

    const style = styleMaker(X, motion);
    const grip = gripPoint(frame, joints);
    if (held.cane && side > 0) addCane(mesh, frame, X(grip), letters.includes("c"), styleMaker(undefined, motion));
    if (phone) addPhone(mesh, grip, style);
    if (umbrella)
      addUmbrella(mesh, frame, gripPoint(frame, joints, 0.05), side, Number(/\d/.exec(letters)?.[0] ?? 0), style);
  }
  if (pose === "rod") addFishingRod(mesh, frame, X);
}
