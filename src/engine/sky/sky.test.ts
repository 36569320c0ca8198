/*
 * Checks the sky from the geometry up: first the paths of sun and moon, then the glow, stars and
 * rotation derived from them, and last the meteors. The path and rotation functions are pure,
 * while the night sky and the meteors write into a frame record. Random meteors are kept out by a
 * zero time step or a closed sky, so the results do not depend on luck.
 */
import { describe, expect, it } from "vitest";
import { timeAt } from "../../core/time";
import { type Vec3, vecDot } from "../../core/vec";
import { createFrameEnv } from "./environment";
import { meteorRate, stepMeteor } from "./meteors";
import { starPole, starRotation, stepNightSky } from "./sky";
import { moonDirection, moonLitFraction, moonPathSpans, moonPhase, sunDirection } from "./sky-path";

describe("sun and moon", () => {
  it.each([0, 1, 2, 3])("the sun rises in the east and goes round without a jump in season %i", (season) => {
    // The sun is up an hour longer than the table's span and peaks at 12:30, so it rises at 12 -
    // span / 2: 05:45 in spring.
    expect(sunDirection(12 - moonPathSpans[season] / 2, season)[0]).toBeCloseTo(1);
    expect(sunDirection(13, season)[2]).toBeGreaterThan(0);
    expect(sunDirection(1, season)[1]).toBeLessThan(-0.5);
    // A dot product above 0.9995 allows under two degrees per three minutes. The walk passes
    // 00:30, where the path's azimuth flips from pi to -pi and must still give the same direction.
    for (let hour = 0; hour <= 24; hour += 0.05) {
      expect(vecDot(sunDirection(hour, season), sunDirection(hour + 0.05, season))).toBeGreaterThan(0.9995);
    }
  });

  it("the moon stands opposite the sun when full and beside it when new", () => {
    const towardSun = (hours: number) => vecDot(moonDirection(hours, moonPhase(hours)), sunDirection(hours % 24, 0));
    // The cycle is 168 hours with a full moon at 24, so the new moon falls 84 hours later, at 108.
    expect([24, 108, 192].map((hours) => moonLitFraction(moonPhase(hours)))).toEqual([1, 0, 1]);
    expect(towardSun(24)).toBeLessThan(-0.9);
    expect(towardSun(108)).toBeGreaterThan(0.9);
  });
});

describe("the night sky", () => {
  // With `dt` at 0 the chance of a meteor is 0 too.
  const skyAt = (hours: number, eye: Vec3, sunY = -0.5) =>
    stepNightSky(createFrameEnv(), timeAt(hours), sunY, sunY < 0 ? 1 : 0, 0, 0, 0, eye, 0, 0);

  it("glows toward the town, by night only", () => {
    expect(skyAt(24, [586, 50, 520]).skyGlow).toEqual([0, 0, 1, 0]);
    // This eye is 150 metres west of the town's box, one falloff length, hence 1 / e.
    expect(skyAt(24, [334, 50, 520]).skyGlow).toEqual([1, 0, expect.closeTo(1 / Math.E), 0]);
    expect(skyAt(12, [586, 50, 520], 0.5).skyGlow[2]).toBe(0);
  });

  it("loses its faint stars and the Milky Way to a full moon", () => {
    expect(skyAt(96, [0, 50, 0]).skyFx.slice(0, 2)).toEqual([1, 0.03]);
    expect(skyAt(24, [0, 50, 0]).skyFx.slice(0, 2)).toEqual([expect.closeTo(0.1), expect.closeTo(0.63)]);
  });

  it("turns about its pole", () => {
    const matrix = starRotation(5, new Float32Array(9));
    // The matrix is stored by columns, so a row takes every third value.
    const turned = [0, 1, 2].map((row) => vecDot([matrix[row], matrix[row + 3], matrix[row + 6]], starPole));
    expect(turned).toEqual(starPole.map((value) => expect.closeTo(value, 5)));
    expect(matrix[0]).toBeCloseTo(Math.cos(((2 * Math.PI * 5) / 24) * (29 / 28)));
  });
});

describe("meteors", () => {
  it("a forced one starts under any sky, falls, and burns out", () => {
    const env = createFrameEnv();
    for (let trial = 0; trial < 50; trial++) {
      env.forceMeteor = true;
      stepMeteor(env, 10, 0.1, false, 0);
      expect(env.meteorB[3]).toBeGreaterThan(0);
      expect(env.meteorB[1]).toBeLessThan(env.meteorA[1]);
      // No meteor lasts longer than 1.1 seconds, so 1.2 outlives each one, and `allowed` being
      // false stops a successor despite the high rate.
      stepMeteor(env, 11.2, 0.1, false, 100);
      expect([env.meteor, env.meteorB[3]]).toEqual([null, 0]);
    }
  });

  it("come in a shower late in summer", () => {
    // Day 6 at noon is the exact peak: 1/60 + 1/12 = 0.1.
    expect(meteorRate({ season: 1, dayOfSeason: 6, hour: 12 })).toBeCloseTo(0.1);
    expect(meteorRate({ season: 2, dayOfSeason: 6, hour: 12 })).toBe(1 / 60);
  });
});
