// The colour mood of a frame: how the season and bad air tint the plants, and how the finished picture is graded
// and bloomed through the day.

import type { FrameEnv, Vec4 } from "../../api/frame-env";
import { mixRgb, type Rgb } from "../../core/colour";
import { clamp, lerp, smoothstep } from "../../core/math";

/** Spring, summer, autumn, winter. A grade is [red, green and blue gain, saturation]. */
// biome-ignore format: table
const seasonLooks: readonly { grass: Rgb; leaf: Rgb; grade: Vec4 }[] = [
  { grass: [0.95, 1, 0.9],     leaf: [0.95, 1.05, 0.9],  grade: [1, 1.01, 0.98, 1.06] },
  { grass: [1, 1, 0.86],       leaf: [0.95, 1, 0.88],    grade: [1.03, 1, 0.95, 1.06] },
  { grass: [1.12, 0.98, 0.72], leaf: [0.98, 0.98, 0.84], grade: [1.05, 0.99, 0.9, 1.1] },
  { grass: [0.9, 0.92, 0.92],  leaf: [0.9, 0.92, 0.86],  grade: [0.95, 0.99, 1.07, 0.88] },
];
const winter = 3;

const coldMorningGrade: Vec4 = [0.88, 0.97, 1.13, 0.86];
const morningGrade: Vec4 = [1.07, 1, 0.9, 1.08];
const eveningGrade: Vec4 = [1.13, 1, 0.8, 1.14];
const nightGrade: Vec4 = [0.92, 0.97, 1.1, 0.82];
const overcastGrade: Vec4 = [1, 1, 1, 0.82];

/** Sets the grass and leaf tints: the season's, dulled once the air quality index passes 150. */
export function tintPlants(env: FrameEnv, season: number): void {
  const dulled = clamp((env.air.aqi - 150) / 250, 0, 0.35);
  env.grassTint = mixRgb(seasonLooks[season].grass, [0.8, 0.78, 0.7], dulled);
  env.grassDry = mixRgb([1.3, 1.06, 0.62], [0.9, 0.82, 0.66], dulled);
  env.leafTint = mixRgb(seasonLooks[season].leaf, [0.85, 0.8, 0.66], dulled);
}

/** Sets `grade` and `post`. By night the glow pass picks up dimmer lights, blooms harder and darkens the corners. */
export function gradePicture(env: FrameEnv, season: number, hour: number): void {
  const { night, overcast } = env;
  const sunY = env.sunDir[1];
  const goldenHour = smoothstep(0.34, 0.06, sunY) * smoothstep(-0.14, 0, sunY);
  const morning = season === winter || env.air.temp < 2 ? coldMorningGrade : morningGrade;

  let grade = mixGrade(
    seasonLooks[season].grade,
    hour < 12 ? morning : eveningGrade,
    goldenHour * (1 - overcast * 0.7),
  );
  grade = mixGrade(grade, nightGrade, night);
  env.grade = mixGrade(grade, overcastGrade, overcast * 0.8 * (1 - night));

  const strength = lerp(0.32, 0.75, night) * (1 + goldenHour * 0.5);
  env.post = [lerp(0.86, 0.66, night), lerp(0.1, 0.2, night), strength, lerp(0.16, 0.3, night)];
}

function mixGrade(from: Vec4, to: Vec4, share: number): Vec4 {
  return [
    lerp(from[0], to[0], share),
    lerp(from[1], to[1], share),
    lerp(from[2], to[2], share),
    lerp(from[3], to[3], share),
  ];
}
