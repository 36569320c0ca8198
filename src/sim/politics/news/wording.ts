// How the news writes its figures and names. No figure ever reads "-0".

import { roundTo } from "../../../core/math";
import { percent, withoutThe } from "../../../core/text";

/** Counts, temperatures and air quality: rounded half up. */
export function whole(value: number): string {
  return String(Math.round(value));
}

/** "3.0", "-0.4". */
export function oneDecimal(value: number): string {
  return roundTo(value, 1).toFixed(1);
}

/** "+3%", "-12%", "0%". */
export function signedPercent(fraction: number): string {
  return (fraction >= 0.005 ? "+" : "") + percent(fraction);
}

export function degrees(celsius: number): string {
  return `${whole(celsius)}°C`;
}

// biome-ignore format: table
const aqiWords = [
  [50, "good"], [100, "moderate"], [150, "unhealthy for sensitive groups"], [200, "unhealthy"], [300, "very unhealthy"],
] as const;

export function aqiWord(aqi: number): string {
  return aqiWords.find(([upTo]) => aqi <= upTo)?.[1] ?? "hazardous";
}

/** A bill inside a sentence: "the Carbon Tax", "the Pine Hill School bill", "the bill to end the Timber Lease". */
export function theBill({ name }: { name: string }): string {
  if (/^(?:Repeal|End) /.test(name)) return `the bill to ${name[0].toLowerCase()}${name.slice(1)}`;
  const namesALaw = / (?:Act|Ordinance|Tax|Levy|Ban|Cap|Permit|Lease|Grant|Zoning)$/.test(name);
  return `the ${withoutThe(name)}${namesALaw ? "" : " bill"}`;
}

/** A name of `placeName` with its preposition: "in the north woods", "on the west ridge", "near the farm pond". */
export function atPlace(place: string): string {
  if (/(?:woods|forest|hills|meadow|countryside|Marsh|industrial park|National Park|^downtown.*)$/.test(place)) {
    return `in ${place}`;
  }
  return /(?:ridge|range|farm|pasture|strip|beach.*|lakeshore|riverbank)$/.test(place)
    ? `on ${place}`
    : `near ${place}`;
}
