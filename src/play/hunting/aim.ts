// Where the rifle points: the sway of the arms, the breath that steadies it, the kick of a shot and the scope's zoom.

import type { RifleView } from "../../api/wildlife";
import { planeLength } from "../../core/geometry";
import { clamp, clamp01, easeToward, lerp, positivePart, smoothstep } from "../../core/math";
import type { Vec3 } from "../../core/vec";
import { easeYaw } from "../wildlife/steering";
import { breathSeconds, type HuntState } from "./hunt-state";

export interface AimRay {
  /** The eye, and a unit direction. */
  o: Vec3;
  d: Vec3;
}

/** How far the scope is raised when it reaches the eye and the zoom begins. */
export const scopeAtEye = 0.55;
/** Radians by which a shot kicks the view up. */
export const recoilKick = 0.05;

const scopeZoom = 4.5;
const swayRadians = 0.0026;
const scopeSeconds = 0.3;
const raiseSeconds = 0.32;

const swayAngles = { yaw: 0, pitch: 0 };
const rifleView: RifleView = { yaw: 0, pitch: 0, fov: 0 };

/** One frame of the scope, the bolt, the breath and the arms. */
export function handleRifle(hunt: HuntState, dt: number): void {
  const { player, audio } = hunt.game;
  hunt.scopeT = clamp01(hunt.scopeT + (hunt.scoping ? dt : -dt) / scopeSeconds);
  hunt.cool = positivePart(hunt.cool - dt);
  hunt.shotT += dt;
  if (hunt.boltT > 0) {
    hunt.boltT -= dt;
    if (hunt.boltT <= 0) audio.play("bolt");
  }
  breathe(hunt, dt);
  hunt.moveAmt = easeToward(hunt.moveAmt, planeLength(player.vel[0], player.vel[2]) > 0.5 ? 1 : 0, 4, dt);
  hunt.holdT = hunt.afoot ? clamp01(hunt.holdT + (hunt.active ? dt : -dt) / raiseSeconds) : 0;
  hunt.lagPitch = hunt.lagYaw === null ? player.pitch : easeToward(hunt.lagPitch, player.pitch, 12, dt);
  hunt.lagYaw = easeYaw(hunt.lagYaw ?? player.yaw, player.yaw, 12, dt);
}

function breathe(hunt: HuntState, dt: number): void {
  const { keys } = hunt.game;
  const shift = keys.has("ShiftLeft") || keys.has("ShiftRight");
  hunt.holding = hunt.scoping && shift && hunt.shaky === 0 && hunt.breath > 0;
  hunt.breath = clamp(hunt.breath + (hunt.holding ? -dt : 0.8 * dt), 0, breathSeconds);
  if (hunt.holding && hunt.breath === 0) hunt.shaky = 2.5;
  hunt.shaky = positivePart(hunt.shaky - dt);
}

/** In radians. The answer is reused by the next call. */
export function sway(hunt: HuntState): Readonly<typeof swayAngles> {
  const { t, game } = hunt;
  const stance = (game.player.crouching ? 0.45 : 1) * (1 + 2.5 * hunt.moveAmt);
  const lungs = (game.player.stamina < 60 ? 1.6 : 1) * (hunt.holding ? 0.15 : 1) * (hunt.shaky > 0 ? 2 : 1);
  const size = hunt.active ? swayRadians * stance * lungs * (0.35 + 0.65 * hunt.scopeT) : 0;
  swayAngles.yaw = size * (Math.sin(0.9 * t) + 0.5 * Math.sin(2.3 * t + 1));
  swayAngles.pitch = 0.8 * size * (Math.sin(1.3 * t + 2) + 0.4 * Math.sin(3.1 * t));
  return swayAngles;
}

/** Rises to about 1 within 41 ms of a shot, and dies away over a few tenths of a second. */
export function recoil({ shotT }: HuntState): number {
  return shotT > 1.2 ? 0 : ((1 - Math.exp(-shotT / 0.018)) * Math.exp(-shotT / 0.16)) / 0.695;
}

/** The answer is reused by the next call. */
export function viewOverRifle(hunt: HuntState, yaw: number, pitch: number, fov: number): RifleView {
  const swayed = sway(hunt);
  rifleView.yaw = yaw + swayed.yaw;
  rifleView.pitch = pitch + swayed.pitch + recoilKick * recoil(hunt);
  rifleView.fov = fov / lerp(1, scopeZoom, smoothstep(scopeAtEye, 1, hunt.scopeT));
  return rifleView;
}

/** The recoil moves the view, but not the aim. */
export function aimRay(hunt: HuntState): AimRay {
  const { player } = hunt.game;
  const swayed = sway(hunt);
  const yaw = player.yaw + swayed.yaw;
  const pitch = player.pitch + swayed.pitch;
  return {
    o: [...player.eye()],
    d: [Math.sin(yaw) * Math.cos(pitch), Math.sin(pitch), -Math.cos(yaw) * Math.cos(pitch)],
  };
}
