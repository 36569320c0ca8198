// How a body is held in a pose: where the hips are, how the upper body bends over them, and where the legs go.

import { ownValue } from "../../../core/json";
import type { Vec3 } from "../../../core/vec";
import { rotateX, vecAdd } from "../../../core/vec";
import { modelParts } from "../../kit/parts";
import { restingArm } from "../body/frame";
import type { BodyFrame } from "../body/frame-tables";
import type { LegJoints } from "../body/leg";
import type { Motion, Transform } from "../styles";
import { still } from "../styles";

interface WorkPose {
  /** Radians forward, about the hip. */
  lean: number;
  hip(frame: BodyFrame): number;
  /** The z of the -x and the +x ankle; none for one who kneels. */
  feet: readonly [number, number] | null;
  /** How far the knees come forward. */
  kneeF: number;
}

// biome-ignore format: table
export const workPoses: Readonly<Record<string, WorkPose>> = {
  rake: { lean: 0.2, hip: ({ legTop }) => legTop - 0.02, feet: [0.13, -0.1], kneeF: 0.03 },
  shovel: { lean: 0.36, hip: ({ legTop }) => legTop - 0.05, feet: [0.22, -0.16], kneeF: 0.06 },
  kneel: { lean: 0.95, hip: ({ kid }) => (kid ? 0.33 : 0.45), feet: null, kneeF: 0 },
  water: { lean: 0.08, hip: ({ legTop }) => legTop, feet: [0.05, -0.04], kneeF: 0 },
  lean: { lean: 0.42, hip: ({ legTop }) => legTop, feet: [0.02, -0.17], kneeF: 0.01 },
};

export function isSeatedPose(pose: string): boolean {
  return pose === "sit" || pose === "eat" || pose === "swing";
}

/** The accessory letter of grown people on a low seat. */
export const drawnInLegs = "d";

/** What a hunch adds to the stoop. */
export const hunchStoop = 0.17;

export interface Stance {
  pose: string;
  seated: boolean;
  work: WorkPose | undefined;
  hipY: number;
  hipZ: number;
  /** How far a seated person's ankles are raised. */
  drawnIn: number;
  /** For everything above the hips. */
  X: Transform;
}

export function stanceOf(frame: BodyFrame, pose: string, letters = ""): Stance {
  const seated = isSeatedPose(pose);
  const work = ownValue(workPoses, pose);
  const seatedHip = frame.kid ? 0.47 : 0.62;
  const hipY = seated ? seatedHip : (work?.hip(frame) ?? frame.legTop);
  const hipZ = seated ? -0.1 : 0;
  const shift: Vec3 = [0, hipY - frame.legTop, hipZ];
  const waist: Vec3 = [0, hipY + 0.06, hipZ];
  const bend = seated ? frame.stoop / 2 : frame.stoop + (work?.lean ?? 0);
  const X: Transform = bend ? (point) => rotateX(vecAdd(point, shift), waist, bend) : (point) => vecAdd(point, shift);
  const drawnIn = frame.kid ? 0.06 : letters.includes(drawnInLegs) ? 0.07 : 0;
  return { pose, seated, work, hipY, hipZ, drawnIn, X };
}

export function legJoints(frame: BodyFrame, { seated, work, hipY, hipZ, drawnIn }: Stance, side: number): LegJoints {
  const x = side * frame.hipX;
  const hip: Vec3 = [x, hipY, hipZ];
  const thigh = frame.legTop - frame.knee;
  if (seated) {
    const kneeZ = hipZ + thigh + 0.02;
    return { hip, knee: [1.05 * x, hipY, kneeZ], ankle: [1.05 * x, frame.ankle + drawnIn, kneeZ + 0.04] };
  }
  if (!work) return { hip, knee: [x, frame.knee, 0.012], ankle: [0.97 * x, frame.ankle, 0] };
  if (!work.feet) {
    const kneeY = frame.legR[1] + 0.006;
    const kneeZ = Math.sqrt(Math.max(0, thigh ** 2 - (hipY - kneeY) ** 2));
    const ankle: Vec3 = [1.1 * x, frame.legR[2] + 0.006, kneeZ - (frame.knee - frame.ankle)];
    return { hip, knee: [1.15 * x, kneeY, kneeZ], ankle };
  }
  const footZ = work.feet[side < 0 ? 0 : 1];
  const knee: Vec3 = [x, frame.knee + (hipY - frame.legTop) * 0.6, footZ * 0.5 + work.kneeF];
  return { hip, knee, ankle: [1.02 * x, frame.ankle, footZ] };
}

export function legMotion({ pose, work, hipY, hipZ }: Stance, side: number): Motion {
  if (work || pose === "wave" || pose === "eat") return still;
  return { part: side < 0 ? modelParts.firstLimb : modelParts.secondLimb, piv: [hipY, hipZ, -side] };
}

/** An arm swings against the leg of its side. */
export function armMotion(frame: BodyFrame, { pose, X }: Stance, side: number): Motion {
  if (pose === "rod" || pose === "wave") return still;
  const [, y, z] = X(restingArm(frame, side).shoulder);
  return { part: side < 0 ? modelParts.thirdLimb : modelParts.fourthLimb, piv: [y, z, side] };
}

export function headMotion(frame: BodyFrame, { X }: Stance): Motion {
  const [, y, z] = X([0, frame.neck[0] + 0.05, 0]);
  return { part: modelParts.turningHead, piv: [y, z, 1] };
}
