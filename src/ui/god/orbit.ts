// God Mode's camera: an orbit around a point of the ground, and the flights to it, across it and home.

import type { GodModeApi, GodPose } from "../../api/god";
import type { CameraPose, InputState } from "../../api/player";
import { angleDiff, clamp, clamp01, lerp } from "../../core/math";
import { worldDims } from "../../core/valley/dimensions";
import type { Vec3 } from "../../core/vec";
import { vecLerp } from "../../core/vec";

export type Orbit = GodModeApi["cam"];

export type Flight = {
  /** Seconds flown, and in all. */
  t: number;
  dur: number;
  from: CameraPose;
} & ({ dir: "in"; to: Orbit } | { dir: "out"; toEye: Vec3; toYaw: number; toPitch: number; done(): void });

const pivotHeight = worldDims.GROUND + 2;
const turnRadiansPerSecond = 1.2;

/** The first view: the farm to the left, the town ahead. */
export function firstOrbit([x, , z]: Vec3): Orbit {
  return { tx: withinValley(x + 90, -60), tz: withinValley(z + 20, -60), dist: 330, yaw: -0.35, pitch: -0.62 };
}

/** A coordinate held to the valley and a margin beyond its edges. */
export function withinValley(coordinate: number, margin: number): number {
  return clamp(coordinate, -margin, worldDims.W + margin);
}

export function orbitPose({ tx, tz, dist, yaw, pitch }: Orbit): GodPose {
  const reach = Math.cos(pitch) * dist;
  const eye: Vec3 = [tx - Math.sin(yaw) * reach, pivotHeight - Math.sin(pitch) * dist, tz + Math.cos(yaw) * reach];
  return { eye, yaw, pitch };
}

/** Moves a flight on, and answers where it is. It has arrived once `t` reaches `dur`. */
export function advanceFlight(flight: Flight, dt: number): CameraPose {
  flight.t += dt;
  const progress = flight.dur <= 0 ? 1 : clamp01(flight.t / flight.dur);
  const eased = progress < 0.5 ? 2 * progress ** 2 : 1 - (2 - 2 * progress) ** 2 / 2;
  const goal =
    flight.dir === "in" ? orbitPose(flight.to) : { eye: flight.toEye, yaw: flight.toYaw, pitch: flight.toPitch };
  return lerpPose(flight.from, goal, eased);
}

export function steerOrbit(orbit: Orbit, input: InputState, dt: number): void {
  const metres = orbit.dist * 0.9 * dt;
  const ahead = Number(input.forward) - Number(input.back);
  const across = Number(input.right) - Number(input.left);
  slide(orbit, ahead * metres, across * metres);
  orbit.tx = withinValley(orbit.tx, 80);
  orbit.tz = withinValley(orbit.tz, 80);
  orbit.yaw += (Number(input.rotR) - Number(input.rotL)) * turnRadiansPerSecond * dt;
}

export function zoomOrbit(orbit: Orbit, wheelDelta: number): void {
  orbit.dist = clamp(orbit.dist * Math.exp(wheelDelta * 0.0012), 25, 1100);
}

/** The left button pulls the ground along, the right one swings the eye around it. */
export function dragOrbit(orbit: Orbit, dx: number, dy: number, button: number): void {
  if (button === 0) {
    const metresPerPixel = orbit.dist * 0.0022;
    slide(orbit, dy * metresPerPixel, -dx * metresPerPixel);
  } else if (button === 2) {
    orbit.yaw += dx * 0.005;
    orbit.pitch = clamp(orbit.pitch - dy * 0.004, -1.45, -0.12);
  }
}

function slide(orbit: Orbit, ahead: number, toTheRight: number): void {
  const sin = Math.sin(orbit.yaw);
  const cos = Math.cos(orbit.yaw);
  orbit.tx += sin * ahead + cos * toTheRight;
  orbit.tz += sin * toTheRight - cos * ahead;
}

function lerpPose(from: CameraPose, to: CameraPose, t: number): CameraPose {
  return {
    eye: vecLerp(from.eye, to.eye, t),
    yaw: from.yaw + angleDiff(to.yaw, from.yaw) * t,
    pitch: lerp(from.pitch, to.pitch, t),
  };
}
