// How the eye rides on the body: bobbing with the stride, swaying on skates, and gliding over stairs on a spring.
import type { Vec3 } from "../../core/vec";
import { bodyCollides, playerEyeHeight } from "../../core/world/body-collision";
import { industrialCellAt } from "../../core/world/industrial-cells";
import { raycastRoofCell, roofCellAt } from "../../core/world/roof-cells";
import { naturalTreeCellAt } from "../../core/world/trees";
import { hair, type StairSurface } from "./body-moves";
import type { BodyState, StairCamera } from "./body-state";

/** Rates, per second, of the two critically damped springs. */
const bobSpringRate = 18;
const stairSpringRate = 22;
const up: Vec3 = [0, 1, 0];

/** The eye's height above the feet. */
export function eyeOffset(body: BodyState): number {
  return playerEyeHeight + body.bob - 0.55 * body.crouchT;
}

export function movedFromOutside({ pos, cameraPos }: BodyState): boolean {
  for (let i = 0; i < 3; i++) if (Math.abs(pos[i] - cameraPos[i]) > hair) return true;
  return false;
}

export function updateHeadBob(body: BodyState, dt: number, onStairs: boolean, moving: boolean): void {
  if (onStairs || body.stepped) {
    body.stairBobT = 1;
    settleBob(body, dt);
  } else {
    const before = body.bob;
    body.stairBobT *= Math.exp(-8 * dt);
    swingWithStride(body, dt, moving);
    body.bobVel = dt > 0 ? (body.bob - before) / dt : 0;
  }
  if (body.noBob) body.bob = 0;
  if (body.steady) {
    body.sway = 0;
    body.bob *= 0.3;
  }
}

export function updateStairCamera(body: BodyState, dt: number, yBefore: number, stair: StairSurface | null): void {
  const y = body.pos[1];
  for (let i = 0; i < 3; i++) body.cameraPos[i] = body.pos[i];
  if (stair) body.stairCamera ??= { y: yBefore, v: 0, target: yBefore };
  const spring = body.stairCamera;
  if (!spring) return;

  if (body.onGround && !body.inWater) {
    follow(spring, stair ? Math.min(y, stair.ramp + hair) : y, dt);
  } else {
    spring.y = y + (spring.y - yBefore) * Math.exp(-stairSpringRate * dt);
    spring.v = 0;
    spring.target = y;
  }
  keepUnderCeiling(body, spring);
  if (!stair && Math.abs(spring.y - y) < hair && Math.abs(spring.v) < 0.01) body.stairCamera = null;
}

function settleBob(body: BodyState, dt: number): void {
  const push = body.bobVel + bobSpringRate * body.bob;
  const decay = Math.exp(-bobSpringRate * dt);
  body.bob = (body.bob + push * dt) * decay;
  body.bobVel = (body.bobVel - bobSpringRate * push * dt) * decay;
  body.sway *= decay;
}

function swingWithStride(body: BodyState, dt: number, moving: boolean): void {
  const speed = Math.hypot(body.vel[0], body.vel[2]);
  if (body.skating && speed > 0.5) {
    body.skatePh += dt * (moving ? 3.1 : 0.6);
    const swing = Math.min(1, speed / 5) * (moving ? 1 : 0.35);
    const share = Math.min(1, 6 * dt);
    body.sway += (Math.sin(body.skatePh) * 0.09 * swing - body.sway) * share;
    body.bob += (-Math.abs(Math.cos(body.skatePh)) * 0.035 * swing - body.bob) * share;
    return;
  }
  if (body.onGround && speed > 0.5) {
    body.walkPhase += dt * speed * 2.1;
    body.bob = Math.sin(2 * body.walkPhase) * 0.045 * Math.min(1, speed / 4) * (1 - body.stairBobT);
  } else {
    body.bob *= 0.85;
  }
  body.sway *= 0.85;
}

/** The exact step of a spring whose goal moves at a steady speed, so that the glide is the same at any frame rate. */
function follow(spring: StairCamera, goal: number, dt: number): void {
  const goalSpeed = dt > 0 ? (goal - spring.target) / dt : 0;
  const lag = (2 * goalSpeed) / stairSpringRate;
  const offset = spring.y - spring.target + lag;
  const slip = spring.v - goalSpeed;
  const push = slip + stairSpringRate * offset;
  const decay = Math.exp(-stairSpringRate * dt);
  spring.y = goal + (offset + push * dt) * decay - lag;
  spring.v = goalSpeed + (slip - stairSpringRate * push * dt) * decay;
  spring.target = goal;
}

/** Going down, the eye lags above the head, and must not end up inside the ceiling. */
function keepUnderCeiling(body: BodyState, spring: StairCamera): void {
  const { world, pos } = body;
  const offset = eyeOffset(body);
  const eye: Vec3 = [pos[0] + Math.cos(body.yaw) * body.sway, pos[1] + offset, pos[2] + Math.sin(body.yaw) * body.sway];
  const x = Math.floor(eye[0]);
  const z = Math.floor(eye[2]);
  for (let y = Math.floor(eye[1]); y <= Math.floor(spring.y + offset); y++) {
    const roof = roofCellAt(world, x, y, z);
    if (roof) {
      const hit = raycastRoofCell(roof, eye, up, 0, spring.y - pos[1]);
      if (hit) spring.y = Math.min(spring.y, pos[1] + hit.dist - 0.01);
    } else if (
      bodyCollides[world.get(x, y, z)] &&
      !industrialCellAt(world, x, y, z) &&
      !naturalTreeCellAt(world, x, y, z)
    ) {
      spring.y = Math.min(spring.y, y - offset - 0.01);
    }
  }
}
