// The save section `winter`. A hole, a shanty or a cold that cannot be read is dropped; the gear is kept.

import type { SavedSection } from "../../api/save";
import { winterGearOrder } from "../../core/fish/winter-gear";
import { fieldsOf, isFiniteNumber, isRecord, jsonCopy } from "../../core/json";
import { clamp, clamp01, finiteOr, positivePart, roundTo } from "../../core/math";
import { mostHoles } from "./holes";
import { moveShanty } from "./shanty";
import type { CutHole, Shanty, WinterState } from "./winter-state";

export type WinterSave = Pick<WinterState, "gear" | "holes" | "shanty" | "warm" | "wet" | "chill" | "sick">;

export function serializeWinter({ gear, holes, shanty, warm, wet, chill, sick }: WinterState): WinterSave {
  return jsonCopy({
    gear,
    holes,
    shanty,
    warm: Math.round(warm),
    wet: roundTo(wet, 2),
    chill: roundTo(chill, 2),
    sick,
  });
}

export function restoreWinter(winter: WinterState, section: SavedSection): void {
  if (!isRecord(section)) return;
  for (const id of winterGearOrder) winter.gear[id] = fieldsOf(section.gear)[id] ? 1 : 0;
  winter.holes = Array.isArray(section.holes) ? section.holes.flatMap(readHole).slice(-mostHoles) : [];
  moveShanty(winter, readShanty(section.shanty));
  winter.warm = clamp(finiteOr(section.warm, 100), 0, 100);
  winter.wet = clamp01(finiteOr(section.wet));
  winter.chill = positivePart(finiteOr(section.chill));
  const { since, days } = fieldsOf(section.sick);
  winter.sick = isFiniteNumber(since) && isFiniteNumber(days) ? { since, days } : null;
}

function readPosition(saved: unknown): { x: number; y: number; z: number } | null {
  const { x, y, z } = fieldsOf(saved);
  return isFiniteNumber(x) && isFiniteNumber(y) && isFiniteNumber(z) ? { x, y, z } : null;
}

function readHole(saved: unknown): CutHole[] {
  const position = readPosition(saved);
  const { day } = fieldsOf(saved);
  return position && isFiniteNumber(day) ? [{ ...position, day }] : [];
}

function readShanty(saved: unknown): Shanty {
  const position = readPosition(saved);
  const { placed, yaw, body = "ice" } = fieldsOf(saved);
  const readable = placed && position && isFiniteNumber(yaw) && (body === "ice" || body === "iceTamarack");
  return readable ? { placed: true, ...position, yaw, body } : { placed: false };
}
