// The save section `hunting`: the animals that lie where they fell. A tag was spent on each, so a reload must not lose them.

import type { SavedSection } from "../../api/save";
import { fieldsOf, isFiniteNumber, jsonCopy } from "../../core/json";
import { finiteOr } from "../../core/math";
import { isQuarryName, mostCarcasses } from "./carcasses";
import type { Carcass, HuntState } from "./hunt-state";

export interface HuntSave {
  carcasses: Carcass[];
}

export function serializeHunt({ carcasses }: HuntState): HuntSave {
  return jsonCopy({ carcasses });
}

export function restoreHunt(hunt: HuntState, section: SavedSection): void {
  const { carcasses } = fieldsOf(section);
  const read = Array.isArray(carcasses) ? carcasses.flatMap(readCarcass) : [];
  hunt.carcasses.splice(0, Infinity, ...read.slice(-mostCarcasses));
}

/** None when it cannot be read. */
function readCarcass(saved: unknown): Carcass[] {
  const { animal, x, y, z, yaw, buck, points, score, kg, s, tint, confiscated, t } = fieldsOf(saved);
  if (!isQuarryName(animal)) return [];
  if (!isFiniteNumber(x) || !isFiniteNumber(y) || !isFiniteNumber(z) || !isFiniteNumber(kg)) return [];
  const colour = Array.isArray(tint) && tint.length === 3 && tint.every(isFiniteNumber) ? tint : null;
  // biome-ignore format: record
  return [{
    animal, x, y, z, yaw: finiteOr(yaw), buck: buck === true, points: finiteOr(points), score: finiteOr(score), kg,
    s: finiteOr(s, 1), tint: colour && [colour[0], colour[1], colour[2]],
    confiscated: confiscated === true, t: finiteOr(t), done: false,
  }];
}
