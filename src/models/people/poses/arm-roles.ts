// Which hand holds what when a cane, a phone, an umbrella, a lead and a wave meet, and where each puts the arm.

import type { Vec3 } from "../../../core/vec";
import { vecAddScaled, vecNormalize } from "../../../core/vec";
import { modelParts } from "../../kit/parts";
import type { ArmJoints } from "../body/frame";
import { armLengths, restingArm } from "../body/frame";
import type { BodyFrame } from "../body/frame-tables";
import type { HandOrientation } from "../body/hand";
import type { Motion } from "../styles";
import { isSeatedPose } from "./stance";

export interface Holdings {
  /** In the -x hand. */
  lead: boolean;
  /** In the +x hand. */
  phone: boolean;
  cane: boolean;
  /** The side that holds the umbrella and the side that waves; 0 for neither. */
  umbrellaSide: number;
  wavingSide: number;
}

/** Of somebody whose pose leaves the arms to their letters. */
export function holdingsOf(letters: string, buildName: string, pose: string): Holdings {
  const seated = isSeatedPose(pose);
  const waving = pose === "wave";
  const onFoot = !seated && pose !== "rod";
  const lead = letters.includes("l") && onFoot;
  const phone = letters.includes("p") && !letters.includes("u") && pose !== "rod" && !waving && !lead;
  const cane = (letters.includes("c") || buildName === "cane") && !seated && !phone;
  const umbrella = letters.includes("u") && onFoot && !(cane && (lead || waving));
  const umbrellaSide = lead || !(cane || waving) ? 1 : -1;
  const handFree = !(lead && (umbrella || cane));
  const wavingSide = cane ? -1 : 1;
  return {
    lead,
    phone,
    cane,
    umbrellaSide: umbrella ? umbrellaSide : 0,
    wavingSide: waving && handFree ? wavingSide : 0,
  };
}

export type ArmRole = "hanging" | "waving" | "rod" | "lap" | "phone" | "umbrella" | "lead" | "jog";

export function armRole({ lead, phone, umbrellaSide, wavingSide }: Holdings, pose: string, side: number): ArmRole {
  if (lead && side < 0) return "lead";
  if (pose === "jog") return "jog";
  if (side === umbrellaSide) return "umbrella";
  if (phone && side > 0) return "phone";
  if (isSeatedPose(pose)) return "lap";
  if (pose === "rod") return "rod";
  return side === wavingSide ? "waving" : "hanging";
}

/** In the upright frame. */
export function armTargets(frame: BodyFrame, role: ArmRole, side: number): ArmJoints {
  const rest = restingArm(frame, side);
  const { shoulder } = rest;
  const [elbowX, elbowY] = rest.elbow;
  const [wristX, wristY] = rest.wrist;
  const ahead = (child: number, adult: number) => (frame.kid ? child : adult);
  const arm = (elbow: Vec3, wrist: Vec3) => ({ shoulder, elbow, wrist });
  switch (role) {
    case "hanging":
      return rest;
    case "waving": {
      const [upper, lower] = armLengths(frame);
      const elbow = vecAddScaled(shoulder, vecNormalize([side * 0.93, 0.3, 0.22]), upper);
      return arm(elbow, vecAddScaled(elbow, vecNormalize([side * 0.1, 1, 0.16]), 0.95 * lower));
    }
    case "rod":
      return arm(
        [0.8 * elbowX, elbowY + 0.02, 0.12],
        [side * 0.05, elbowY + (side > 0 ? -0.06 : 0.04), ahead(0.26, 0.32)],
      );
    case "lap":
      return arm([0.98 * elbowX, elbowY + 0.02, 0.02], [wristX - side * 0.05, frame.legTop + 0.06, ahead(0.2, 0.26)]);
    case "phone":
      return arm([0.92 * elbowX, elbowY + 0.04, 0.04], [0.07, elbowY + 0.2, ahead(0.2, 0.25)]);
    case "umbrella":
      return arm([0.9 * elbowX, elbowY + 0.05, 0.09], [side * 0.08, elbowY + 0.2, ahead(0.16, 0.2)]);
    case "lead":
      return arm([elbowX, elbowY + 0.01, 0.05], [0.94 * wristX, wristY + 0.1, ahead(0.16, 0.2)]);
    case "jog":
      return arm([1.04 * elbowX, elbowY + 0.05, -0.05], [0.62 * wristX, elbowY + 0.13, ahead(0.13, 0.17)]);
  }
}

/** A waving forearm rocks sideways about its elbow, palm forward. */
export function wavingForearm(elbow: Vec3, side: number): { forearm: Motion; hand: HandOrientation } {
  return {
    forearm: { part: modelParts.wavingArm, piv: [elbow[1], elbow[0], 0] },
    hand: { inw: [0, 0, 1], fw: [-side, 0, 0] },
  };
}
