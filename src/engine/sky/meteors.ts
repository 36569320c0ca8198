// Shooting stars: at most one at a time, about one a minute under a dark, clear sky, and a shower late in summer.

import type { Meteor, NightSkyEnv } from "../../api/frame-env";
import { clamp, twoPi } from "../../core/math";
import type { SimTime } from "../../core/time";
import { type Vec3, vecAdd, vecCross, vecNormalize, vecScale } from "../../core/vec";

const summer = 1;
/** Noon of the sixth day. */
const showerPeakDay = 6.5;

/** Meteors a real second. */
export function meteorRate(time: Pick<SimTime, "season" | "dayOfSeason" | "hour">): number {
  const fromPeak = (time.dayOfSeason + time.hour / 24 - showerPeakDay) / 1.6;
  const shower = time.season === summer ? Math.exp(-fromPeak * fromPeak) / 12 : 0;
  return 1 / 60 + shower;
}

/** Ends the meteor that has burnt out, may start the next, and packs the one in flight for the sky shader. */
export function stepMeteor(env: NightSkyEnv, realTime: number, dt: number, allowed: boolean, rate: number): void {
  if (env.meteor && realTime - env.meteor.t0 > env.meteor.dur) env.meteor = null;
  if (!env.meteor && (env.forceMeteor || (allowed && Math.random() < rate * dt))) {
    env.meteor = newMeteor(realTime);
    env.forceMeteor = false;
  }

  const { meteor, meteorA, meteorB } = env;
  if (!meteor) {
    meteorA.fill(0);
    meteorB.fill(0);
    return;
  }
  for (let axis = 0; axis < 3; axis++) {
    meteorA[axis] = meteor.a[axis];
    meteorB[axis] = meteor.b[axis];
  }
  meteorA[3] = clamp((realTime - meteor.t0) / meteor.dur, 0, 1);
  meteorB[3] = meteor.bright;
}

function newMeteor(realTime: number): Meteor {
  const azimuth = Math.random() * twoPi;
  const elevation = 0.45 + 0.65 * Math.random();
  const level = Math.cos(elevation);
  const start: Vec3 = [level * Math.sin(azimuth), Math.sin(elevation), -level * Math.cos(azimuth)];

  // Every meteor falls, slanting by up to 69 degrees to either side.
  const up = vecNormalize([-start[0] * start[1], 1 - start[1] * start[1], -start[2] * start[1]]);
  const slant = (Math.random() - 0.5) * 2.4;
  const heading = vecAdd(vecScale(up, -Math.cos(slant)), vecScale(vecCross(start, up), Math.sin(slant)));
  const length = 0.14 + 0.22 * Math.random();
  return {
    a: start,
    b: vecNormalize(vecAdd(start, vecScale(heading, length))),
    t0: realTime,
    dur: 0.5 + 0.6 * Math.random(),
    bright: 0.6 + 0.8 * Math.random() * Math.random(),
  };
}
