// Whom the farm is up against. The records and the rivals are hashed from the seed, the year and the class, so a town's
// fairs are the same whatever else happens in it. No rival ever comes up to a record.

import type { FairRecord } from "../../../api/fair";
import { oldTimerNames } from "../../../core/fish/old-timers";
import { seededTextHash } from "../../../core/hash";
import type { FairClass } from "../../../core/items/fair-classes";
import { fairClasses, giantPumpkinKg, roundFairValue } from "../../../core/items/fair-classes";
import { lerp, span } from "../../../core/math";

export interface Competitor {
  who: string;
  v: number;
}

export function fairHash(seed: number, key: string | number, part: string): number {
  return seededTextHash(seed, `${key}:${part}:fair`);
}

export function seedValleyRecords(seed: number): Record<string, FairRecord> {
  const records: Record<string, FairRecord> = {};
  for (const [crop, { lo, hi }] of fairClasses) {
    const luck = fairHash(seed, "rec", crop);
    const measure = crop === "pumpkin" ? giantPumpkinKg(0.62 + 0.14 * luck) : lerp(lo, hi, 0.9 + 0.07 * luck);
    records[crop] = {
      v: roundFairValue(crop, measure),
      who: oldTimer(fairHash(seed, "who", crop)),
      year: 1951 + Math.floor(72 * fairHash(seed, "yr", crop)),
    };
  }
  return records;
}

/** One to six of them. In some years somebody brings a giant pumpkin. */
export function fairRivals(seed: number, year: number, crop: string, { lo, hi }: FairClass): Competitor[] {
  const hash = (part: string) => fairHash(seed, year, part);
  const rivals: Competitor[] = [];
  for (const draw of span(0, 2 + Math.floor(4 * hash(`${crop}n`)))) {
    const who = oldTimer(hash(`${crop}w${draw}`));
    if (rivals.some((rival) => rival.who === who)) continue;
    const luck = hash(`${crop}v${draw}`);
    const giant = crop === "pumpkin" && draw === 0 && hash("giantgrower") < 0.45;
    const measure = giant ? giantPumpkinKg(0.1 + 0.4 * luck) : lerp(lo, hi, 0.38 + 0.47 * luck);
    rivals.push({ who, v: roundFairValue(crop, measure) });
  }
  return rivals;
}

function oldTimer(unit: number): string {
  return oldTimerNames[Math.floor(oldTimerNames.length * unit)];
}
