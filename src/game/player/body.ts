// The farmer's body: an upright box that walks, sprints, crouches, jumps, swims and skates.
// A step turns the keys into a velocity, moves along x, z and y one after the other, and lets the eye follow.
import type { CropFilter, InputState, PlayerApi, RayHit } from "../../api/player";
import { blockIds } from "../../core/blocks/registry";
import { blockLiquid } from "../../core/blocks/tables";
import { clamp } from "../../core/math";
import { farmLayout } from "../../core/valley/layout";
import type { MutableVec3, Vec3 } from "../../core/vec";
import { bodyCollides, playerEyeHeight, playerRadius } from "../../core/world/body-collision";
import { belowNaturalSurface, surfaceHeightUnder } from "../../core/world/surface";
import { keepToTreads, moveAlong, stairSurface } from "./body-moves";
import { BodyState } from "./body-state";
import { eyeOffset, movedFromOutside, updateHeadBob, updateStairCamera } from "./eye";
import { voxelRaycast } from "./raycast";

/** A longer frame lags behind real time rather than take a step that could pass through a wall. */
const longestStep = 0.05;
const gravity = 27;
/** Rises 1.31 m: just over one block. */
const jumpSpeed = 8.4;

export class PlayerBody extends BodyState implements PlayerApi {
  /** Where the keys point, in the world; zero without any. */
  private wishX = 0;
  private wishZ = 0;
  private moving = false;
  private readonly eyePoint: MutableVec3 = [0, 0, 0];
  private readonly direction: MutableVec3 = [0, 0, 0];

  eye(): Vec3 {
    const { pos, stairCamera, eyePoint } = this;
    eyePoint[0] = pos[0] + Math.cos(this.yaw) * this.sway;
    eyePoint[1] = (stairCamera && !movedFromOutside(this) ? stairCamera.y : pos[1]) + eyeOffset(this);
    eyePoint[2] = pos[2] + Math.sin(this.yaw) * this.sway;
    return eyePoint;
  }

  dir(): Vec3 {
    const { yaw, pitch, direction } = this;
    direction[0] = Math.sin(yaw) * Math.cos(pitch);
    direction[1] = Math.sin(pitch);
    direction[2] = -Math.cos(yaw) * Math.cos(pitch);
    return direction;
  }

  raycast(maxDist = 6, includeLiquid = false, meetsCrop?: CropFilter): RayHit | null {
    return voxelRaycast(this.world, this.eye(), this.dir(), maxDist, includeLiquid, meetsCrop);
  }

  /** Puts the feet at a point, at rest. */
  placeAt(x: number, y: number, z: number): void {
    this.pos[0] = x;
    this.pos[1] = y;
    this.pos[2] = z;
    this.vel.fill(0);
    this.stairCamera = null;
  }

  /** For a body that is carried from now on: it takes no steps that would notice the air. */
  leaveWater(): void {
    this.inWater = this.headInWater = false;
    this.breath = 100;
  }

  /** Stands the body on top of a column. */
  spawnAt(x: number, z: number): void {
    const ground = surfaceHeightUnder(this.world, x + 0.5, z + 0.5, playerRadius) ?? this.world.surfaceY(x, z) + 1;
    this.placeAt(x + 0.5, ground + 0.01, z + 0.5);
  }

  update(frameSeconds: number, input: Partial<InputState>, canSprint = true): void {
    const dt = Math.min(frameSeconds, longestStep);
    const yBefore = this.pos[1];
    if (movedFromOutside(this)) this.stairCamera = null;
    this.stepped = false;
    this.inWater = blockLiquid[this.blockAbove(0.2)] !== 0;
    this.headInWater = blockLiquid[this.blockAbove(playerEyeHeight)] !== 0;

    this.readWish(input);
    this.steer(dt, input, canSprint);
    this.fall(dt, input.jump === true);
    this.move(dt, input.jump === true);
    this.keepInWorld();

    const stair = this.onGround && !this.inWater ? stairSurface(this.world, this.pos) : null;
    updateHeadBob(this, dt, stair !== null, this.moving);
    updateStairCamera(this, dt, yBefore, stair);
    this.breath = clamp(this.breath + (this.headInWater ? -8 : 30) * dt, 0, 100);
  }

  private blockAbove(metres: number): number {
    return this.world.get(Math.floor(this.pos[0]), Math.floor(this.pos[1] + metres), Math.floor(this.pos[2]));
  }

  private readWish(input: Partial<InputState>): void {
    const strafe = (input.right ? 1 : 0) - (input.left ? 1 : 0);
    const ahead = (input.forward ? 1 : 0) - (input.back ? 1 : 0);
    const length = Math.sqrt(strafe * strafe + ahead * ahead) || 1;
    this.wishX = (Math.sin(this.yaw) * ahead + Math.cos(this.yaw) * strafe) / length;
    this.wishZ = (Math.sin(this.yaw) * strafe - Math.cos(this.yaw) * ahead) / length;
    this.moving = strafe !== 0 || ahead !== 0;
  }

  /** Eases the horizontal velocity toward the wish, as quickly as the footing allows. */
  private steer(dt: number, input: Partial<InputState>, canSprint: boolean): void {
    const { moving, inWater, vel } = this;
    this.exitT = Math.max(0, this.exitT - dt);
    this.crouching = input.crouch === true && !inWater;
    this.crouchT += (Number(this.crouching) - this.crouchT) * Math.min(1, 10 * dt);

    const sprinting = input.sprint === true && canSprint && this.stamina > 5 && moving && !inWater && !this.crouching;
    this.stamina = clamp(this.stamina + (sprinting ? -9 : 14 * this.staminaRecovery) * dt, 0, 100);
    let speed = inWater ? 2.6 : sprinting ? 6.2 : this.crouching ? 1.9 : 4.3;
    let grip = this.onGround || this.exitT > 0 ? 14 : inWater ? 6 : 3.2;

    const onIce = this.onGround && !inWater && this.blockAbove(-0.08) === blockIds.ice;
    this.skating = onIce && this.skates;
    if (this.skating) {
      speed *= sprinting ? 1.45 : 1.6;
      grip = moving ? 2.1 : 0.32;
    } else if (onIce) {
      grip = moving ? 3.2 : 1.6;
    }
    const share = Math.min(1, grip * dt);
    vel[0] += (this.wishX * speed - vel[0]) * share;
    vel[2] += (this.wishZ * speed - vel[2]) * share;
  }

  private fall(dt: number, jump: boolean): void {
    const { vel } = this;
    if (this.inWater && this.exitT === 0) {
      vel[1] = clamp((vel[1] - 9 * dt) * (1 - 2.5 * dt) + (jump ? 22 * dt : 0), -4, 4);
    } else if (jump && this.onGround) {
      vel[1] = jumpSpeed;
      this.onGround = false;
    } else {
      vel[1] = Math.max(vel[1] - gravity * dt, -50);
    }
  }

  private move(dt: number, jump: boolean): void {
    const { world, pos, vel } = this;
    const walking = this.onGround && !this.inWater && !jump;
    const wasOnStairs = stairSurface(world, pos) !== null;
    const blockedX = moveAlong(this, 0, vel[0] * dt, walking);
    const blockedZ = moveAlong(this, 2, vel[2] * dt, walking);

    if (!blockedX && !blockedZ) {
      if (walking && wasOnStairs) keepToTreads(this);
    } else if (this.moving && this.inWater) {
      this.climbBank();
    } else if (this.moving && this.onGround && !wasOnStairs && !stairSurface(world, pos)) {
      this.hopStep();
    }
    if (blockedX) vel[0] = 0;
    if (blockedZ) vel[2] = 0;

    const blockedY = moveAlong(this, 1, vel[1] * dt, false);
    this.onGround = blockedY && vel[1] < 0;
    if (blockedY) vel[1] = 0;
  }

  /** Swimming against a bank lifts the body onto it, if it is low enough and has room. */
  private climbBank(): void {
    if (this.exitT > 0) return;
    const x = this.pos[0] + 0.45 * this.wishX;
    const y = this.pos[1];
    const z = this.pos[2] + 0.45 * this.wishZ;
    for (let top = Math.floor(y + 0.05) + 1; top - y <= 1.25; top++) {
      const bank = bodyCollides[this.world.get(Math.floor(x), top - 1, Math.floor(z))];
      const flooded = blockLiquid[this.world.get(Math.floor(x), top, Math.floor(z))];
      if (!bank || flooded || this.collides(x, top + 0.02, z)) continue;
      this.vel[1] = Math.sqrt(2 * gravity * Math.max(0.3, top + 0.3 - y));
      this.exitT = 0.45;
      return;
    }
  }

  /** Walking against a step of one block jumps onto it; a steep hillside is no step. */
  private hopStep(): void {
    const x = this.pos[0] + 0.45 * this.wishX;
    const y = this.pos[1] + 0.05;
    const z = this.pos[2] + 0.45 * this.wishZ;
    if (belowNaturalSurface(this.world, x, y, z, playerRadius)) return;
    if (!this.collides(x, y + 1, z) && this.collides(x, y, z)) this.vel[1] = jumpSpeed;
  }

  private keepInWorld(): void {
    const { pos, world } = this;
    pos[0] = clamp(pos[0], 0.5, world.W - 0.5);
    pos[2] = clamp(pos[2], 0.5, world.D - 0.5);
    if (pos[1] < -10) this.spawnAt(...farmLayout.spawn);
  }
}
