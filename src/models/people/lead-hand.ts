// Where a dog's lead meets its walker.

import type { Vec3 } from "../../core/vec";
import { gripPoint } from "./body/arm";
import { bodyFrame } from "./body/frame";
import { armTargets } from "./poses/arm-roles";
import { hunchStoop, stanceOf } from "./poses/stance";

const leadHandCache = new Map<string, Vec3>();

/** The -x hand of an unscaled model that holds a lead. */
export function leadHandPoint(buildField: string, hunched = false): Vec3 {
  const name = hunched ? `${buildField}_h` : buildField;
  let point = leadHandCache.get(name);
  if (!point) {
    const frame = bodyFrame(buildField);
    if (hunched) frame.stoop += hunchStoop;
    point = stanceOf(frame, "stand").X(gripPoint(frame, armTargets(frame, "lead", -1)));
    leadHandCache.set(name, point);
  }
  return point;
}
