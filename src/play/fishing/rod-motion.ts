// How the rod moves in the hand: raised and lowered, wound back and flicked, whipping like a spring and bent by a fish.

import { clamp, clamp01, easeToward, lerp, smoothstep, twoPi, wrapIndex } from "../../core/math";
import type { MutableVec3, Vec3 } from "../../core/vec";
import type { Angler } from "./angler";
import { bearingFromPlayer } from "./line";
import type { RodLook } from "./rod-looks";
import { rodLooks } from "./rod-looks";
import { standsOnIce } from "./water";

export interface RodPose {
  look: RodLook;
  /** The grip, and the far end. */
  hand: Vec3;
  tip: Vec3;
  /** The rod's heading, and its pitch at the butt. */
  yawR: number;
  pitchR: number;
  /** The number of segments and their length; the points from hand to tip, and each segment's pitch. */
  n: number;
  seg: number;
  pts: readonly MutableVec3[];
  pit: Float64Array;
}

const fullWindUp = 1.15;
/** The spring is stiff: stepped by more than 0.072 s at once, it would swing ever wider. */
const longestSpringStep = 0.017;
const mostSegments = 16;
/** Metres of rod with which a hole is fished: the tip stays over it, and within the walls of a shanty. */
const iceRodLength = 0.6;

const ease = (share: number) => smoothstep(0, 1, share);

export function animRod(angler: Angler, dt: number): void {
  const { game, state, hold } = angler;
  const raised = angler.active && !angler.card && game.mode === "farmer" && !game.driving;
  angler.rodT = clamp01(angler.rodT + (raised ? dt : -dt) / 0.3);
  if (!angler.active) {
    angler.castA = angler.castPrev = angler.flex = angler.flexV = 0;
    angler.flickT = -1;
    return;
  }
  angler.iceT = clamp01(angler.iceT + (standsOnIce(game) ? dt : -dt) / 0.3);
  angler.castA = windUp(angler, dt);
  swingSpring(angler, dt);
  angler.bendS = easeToward(angler.bendS, angler.bend, 9, dt);
  angler.liftT += dt;
  if (hold && state === "retrieve") angler.crank += 13 * dt;
  if (hold && state === "fight") angler.crank += (angler.tension < 1 ? 11 : 4) * dt;
  const inWater = angler.bob !== null && state !== "flight" && state !== "land";
  angler.lhT = clamp01(angler.lhT + (inWater ? dt : -dt) / 0.25);
}

function windUp(angler: Angler, dt: number): number {
  if (angler.state === "charge") return easeToward(angler.castA, fullWindUp * ease(angler.power), 14, dt);
  if (angler.flickT < 0) return angler.castA * Math.exp(-8 * dt);
  angler.flickT += dt;
  const { flickT, flick0 } = angler;
  if (flickT < 0.13) return lerp(flick0, -0.45, ease(flickT / 0.13));
  if (flickT < 0.55) return -0.45 * (1 - ease((flickT - 0.13) / 0.42));
  angler.flickT = -1;
  return 0;
}

function swingSpring(angler: Angler, dt: number): void {
  const rest = clamp((0.07 * (angler.castA - angler.castPrev)) / Math.max(dt, 0.001), -0.9, 0.9);
  angler.castPrev = angler.castA;
  const steps = Math.ceil(dt / longestSpringStep);
  for (let step = 0; step < steps; step++) {
    angler.flexV += (((rest - angler.flex) * 320 - angler.flexV * 16) * dt) / steps;
    angler.flex = clamp(angler.flex + (angler.flexV * dt) / steps, -1, 1);
  }
}

const points = Array.from({ length: mostSegments + 1 }, (): MutableVec3 => [0, 0, 0]);
// biome-ignore format: table
const pose: RodPose = {
  look: rodLooks.cane, hand: points[0], tip: points[0], yawR: 0, pitchR: 0,
  n: 0, seg: 0, pts: points, pit: new Float64Array(mostSegments),
};

/** The rod as it is held at a wind-up. The answer is reused by the next call. */
export function rodTip(angler: Angler, wound = angler.castA): Readonly<RodPose> {
  const { player } = angler.game;
  const { yaw } = player;
  const eye = player.eye();
  const back = clamp01(wound / fullWindUp);
  const away = 1 - ease(angler.rodT);
  const ahead = 0.42 - 0.1 * back;
  const aside = 0.3 - 0.05 * back;
  points[0][0] = eye[0] + Math.sin(yaw) * ahead + Math.cos(yaw) * aside;
  points[0][1] = eye[1] - (0.34 - 0.16 * back + 0.36 * away);
  points[0][2] = eye[2] - Math.cos(yaw) * ahead + Math.sin(yaw) * aside;

  pose.look = rodLooks[angler.rodId];
  pose.yawR = yaw - 0.14 + 0.3 * away + swingToLine(angler);
  pose.pitchR = 0.5 + clamp(player.pitch, -0.6, 0.8) * 0.6 + wound + lift(angler) - 0.35 * angler.bendS - 0.9 * away;
  layBlank(1.1 * angler.bendS + angler.flex, lerp(pose.look.len, iceRodLength, ease(angler.iceT)));
  return pose;
}

function swingToLine(angler: Angler): number {
  const { bob, state, game } = angler;
  if (!bob || state === "flight") return 0;
  const turn = wrapIndex(bearingFromPlayer(angler, bob) - game.player.yaw + Math.PI, twoPi) - Math.PI;
  return clamp(turn, -0.7, 0.7) * (state === "fight" ? 0.4 : 0.15);
}

/** Radians by which a strike, a twitch, reeling and a shaking fish raise the rod. */
function lift({ liftT, twitch, hold, fish, game }: Angler): number {
  const strike = liftT < 0.12 ? ease(liftT / 0.12) : 1 - ease((liftT - 0.12) / 0.5);
  const shake = fish?.mode === "shake" ? 0.025 * Math.sin(38 * game.realT) : 0;
  return 0.5 * strike + 0.7 * twitch + (fish && hold ? 0.12 : 0) + shake;
}

/** From the hand outward, curving down ever more toward the tip. */
function layBlank(curvature: number, length: number): void {
  const { look, yawR, pitchR } = pose;
  const n = Math.max(8, Math.round(look.len / 0.17));
  const seg = length / n;
  for (let i = 0; i < n; i++) {
    const pitch = pitchR - curvature * ((i + 0.5) / n) ** 2;
    const level = Math.cos(pitch) * seg;
    pose.pit[i] = pitch;
    points[i + 1][0] = points[i][0] + Math.sin(yawR) * level;
    points[i + 1][1] = points[i][1] + Math.sin(pitch) * seg;
    points[i + 1][2] = points[i][2] - Math.cos(yawR) * level;
  }
  pose.n = n;
  pose.seg = seg;
  pose.tip = points[n];
}
