// The rod in first person: a chain of blank segments with its guides, grip and reel, and the hands that hold it.
// These models pitch by their instance's amount, which is the pitch negated.

import type { EntitiesApi } from "../../api/entities";
import type { Rgb } from "../../core/colour";
import { clamp, smoothstep } from "../../core/math";
import type { MutableVec3, Vec3 } from "../../core/vec";
import { crankMounts, reelMounts } from "../../models/held/reels";
import { rodBlankThickness } from "../../models/held/rod";
import type { Angler } from "./angler";
import { caneJointColour } from "./rod-looks";
import type { RodPose } from "./rod-motion";

type Instances = Pick<EntitiesApi, "add">;

const blankModels = rodBlankThickness.map((_, index) => `fk_blank${index}`);
/** Shares of the rod's length. */
const guidePlaces = [0.3, 0.44, 0.57, 0.68, 0.78, 0.87, 0.95, 1];
/** From the fist. Like the reels' mounts, it is given with its x mirrored. */
const wrist: Vec3 = [0.001, -0.04, -0.055];

const sleeveAt: MutableVec3 = [0, 0, 0];
const axleAt: MutableVec3 = [0, 0, 0];
const knobAt: MutableVec3 = [0, 0, 0];

export function drawRod(ents: Instances, pose: Readonly<RodPose>, { crank, lhT }: Angler): void {
  const { look, hand, pitchR } = pose;
  const yaw = Math.PI - pose.yawR;
  const sleevePitch = clamp(0.15 + 0.3 * (pitchR - 0.5), -0.3, 0.55);
  drawBlank(ents, pose, yaw);
  addPitched(ents, `fk_grip_${look.grip}`, hand, yaw, pitchR);
  addPitched(ents, "fk_fist", hand, yaw, pitchR);
  addPitched(ents, "fk_sleeve", mounted(sleeveAt, hand, wrist, yaw, pitchR, 1), yaw, sleevePitch);

  const { reel, reelS = 1 } = look;
  if (!reel) return;
  addPitched(ents, `fk_reel_${reel}`, hand, yaw, pitchR, reelS);
  mounted(axleAt, hand, reelMounts[reel], yaw, pitchR, reelS);
  addPitched(ents, `fk_crank_${reel}`, axleAt, yaw, pitchR - crank, reelS);

  const reach = smoothstep(0, 1, lhT);
  if (reach <= 0.01) return;
  mounted(knobAt, axleAt, crankMounts[reel], yaw, pitchR - crank, reelS);
  knobAt[1] -= (1 - reach) * 0.4;
  addPitched(ents, "fk_fist_l", knobAt, yaw, pitchR);
  addPitched(ents, "fk_sleeve_l", knobAt, yaw, sleevePitch);
}

function drawBlank(ents: Instances, { look, n, seg, pts, pit }: Readonly<RodPose>, yaw: number): void {
  for (let i = 0; i < n; i++) {
    const thickness = Math.min(7, look.h0 + Math.floor((i / n) * (8 - look.h0)));
    addPitched(ents, blankModels[thickness], pts[i], yaw, pit[i], seg, look.col);
    if (look.node && i > 0 && i % 3 === 0) addPitched(ents, "fk_node", pts[i], yaw, pit[i], seg, caneJointColour);
  }
  if (!look.guides) return;
  const guide = look.guides === "up" ? "fk_guide_up" : "fk_guide";
  for (const share of guidePlaces) {
    const pitch = pit[Math.min(n - 1, Math.floor(share * n))];
    addPitched(ents, guide, pts[Math.round(share * n)], yaw, pitch, 1.5 - 0.85 * share);
  }
}

export function addPitched(
  ents: Instances,
  model: string,
  at: Vec3,
  yaw: number,
  pitch: number,
  scale = 1,
  tint?: Rgb,
): void {
  ents.add(model, at[0], at[1], at[2], yaw, 0, -pitch, scale, tint);
}

/** Writes into `out` where a mount lies on a model that stands at `origin`. */
function mounted(out: MutableVec3, origin: Vec3, mount: Vec3, yaw: number, pitch: number, scale: number): Vec3 {
  return pointOnModel(out, origin, -mount[0] * scale, mount[1] * scale, mount[2] * scale, yaw, pitch);
}

/** Writes into `out` the world's point for one of a model that stands at `origin`, turned and with its nose raised. */
export function pointOnModel(
  out: MutableVec3,
  origin: Vec3,
  x: number,
  y: number,
  z: number,
  yaw: number,
  pitch: number,
): Vec3 {
  const ahead = z * Math.cos(pitch) - y * Math.sin(pitch);
  out[0] = origin[0] + x * Math.cos(yaw) + ahead * Math.sin(yaw);
  out[1] = origin[1] + y * Math.cos(pitch) + z * Math.sin(pitch);
  out[2] = origin[2] - x * Math.sin(yaw) + ahead * Math.cos(yaw);
  return out;
}
