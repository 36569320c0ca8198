// Where sun and moon stand. Both ride the same arc, up in the east (+x) and south (+z) at 12:30, and the moon lags
// the sun by its phase: that is why its lit side always faces the sun.

import { lerp, twoPi, wrapIndex } from "../../core/math";
import type { Vec3 } from "../../core/vec";

/** Hours above the horizon in the middle of spring, summer, autumn and winter. */
export const moonPathSpans: readonly number[] = [12.5, 14.5, 11.5, 9.5];
/** The highest elevation in radians, by season. */
const moonPathHeights: readonly number[] = [0.95, 1.18, 0.85, 0.6];
const lunarCycleDays = 7;

const highestHour = 12.5;
const firstFullMoonHour = 24;
const hoursPerYear = 24 * 28;

/** The unit direction of a body that is up for `span` hours and climbs to `height` radians. */
function skyPath(hour: number, span: number, height: number): Vec3 {
  const pastHighest = wrapIndex(hour - highestHour + 12, 24) - 12;
  let azimuth = (Math.PI * pastHighest) / span;
  let elevation = height * Math.cos(azimuth);
  if (Math.abs(pastHighest) > span / 2) {
    // The depth of the night arc is chosen so that the body crosses the horizon without a change of speed.
    const nightHours = 24 - span;
    const intoNight = (Math.abs(pastHighest) - span / 2) / nightHours;
    elevation = -height * (nightHours / span) * Math.sin(Math.PI * intoNight);
    azimuth = Math.sign(pastHighest) * (Math.PI / 2 + Math.PI * intoNight);
  }
  const level = Math.cos(elevation);
  return [-level * Math.sin(azimuth), Math.sin(elevation), level * Math.cos(azimuth)];
}

/** The sun is up an hour longer than the moon: in spring from 05:45 to 19:15. */
export function sunDirection(hour: number, season: number): Vec3 {
  return skyPath(hour, moonPathSpans[season] + 1, moonPathHeights[season]);
}

/** 0 new, 0.5 full. */
export function moonPhase(totalHours: number): number {
  return wrapIndex((totalHours - firstFullMoonHour) / (24 * lunarCycleDays) + 0.5, 1);
}

export function moonLitFraction(phase: number): number {
  return (1 - Math.cos(twoPi * phase)) / 2;
}

/** A full moon takes the sun's arc of half a year away: high in winter, low in summer. */
export function moonDirection(totalHours: number, phase: number): Vec3 {
  const yearFraction = totalHours / hoursPerYear + phase;
  const hour = wrapIndex(totalHours - phase * 24, 24);
  return skyPath(hour, seasonBlend(moonPathSpans, yearFraction), seasonBlend(moonPathHeights, yearFraction));
}

/** Blends smoothly through a table of four values, each of which holds exactly in the middle of its season. */
function seasonBlend(table: readonly number[], yearFraction: number): number {
  const position = 4 * wrapIndex(yearFraction, 1) - 0.5;
  const season = Math.floor(position);
  const along = position - season;
  return lerp(table[wrapIndex(season, 4)], table[wrapIndex(season + 1, 4)], along * along * (3 - 2 * along));
}
