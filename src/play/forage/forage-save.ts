// The save section `forage`. Entries that cannot be read are left out.

import type { SavedSection } from "../../api/save";
import type { FreshWater } from "../../core/fish/waters";
import { freshWaters } from "../../core/fish/waters";
import { fieldsOf, isFiniteNumber, isOneOf, isRecord } from "../../core/json";
import { finiteOr } from "../../core/math";
import type { BottleTrap } from "./forager";
import { type Forager, longAgo } from "./forager";
import { mostTraps } from "./traps";

export interface ForageSave {
  v: 1;
  fday: number;
  got: Record<string, number>;
  spots: Record<string, number>;
  lastRain: number;
  lastStorm: number;
  traps: [x: number, y: number, z: number, sy: number, type: FreshWater, fday: number][];
}

export function serializeForage({ fday, got, spots, lastRain, lastStorm, traps }: Forager): ForageSave {
  return {
    v: 1,
    fday,
    got: Object.fromEntries(got),
    spots: Object.fromEntries(spots),
    lastRain,
    lastStorm,
    traps: traps.map((trap) => [trap.x, trap.y, trap.z, trap.sy, trap.type, trap.fday]),
  };
}

export function restoreForage(forager: Forager, section: SavedSection): void {
  if (!isRecord(section)) return;
  forager.fday = finiteOr(section.fday, -1);
  forager.got = finiteEntries(section.got);
  forager.spots = finiteEntries(section.spots);
  forager.lastRain = finiteOr(section.lastRain, longAgo);
  forager.lastStorm = finiteOr(section.lastStorm, longAgo);
  forager.traps = Array.isArray(section.traps) ? section.traps.flatMap(readTrap).slice(0, mostTraps) : [];
}

function finiteEntries(saved: unknown): Map<string, number> {
  const entries = new Map<string, number>();
  for (const [key, value] of Object.entries(fieldsOf(saved))) if (isFiniteNumber(value)) entries.set(key, value);
  return entries;
}

function readTrap(row: unknown): BottleTrap[] {
  if (!Array.isArray(row)) return [];
  const [x, y, z, sy, type, fday] = row;
  return [x, y, z, sy, fday].every(isFiniteNumber) && isOneOf(freshWaters, type) ? [{ x, y, z, sy, type, fday }] : [];
}
