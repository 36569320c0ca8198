// A duck on the water: it keeps its place in the group or its line behind the hen, and tips up to feed.

import { happens, randomIn } from "../../core/chance";
import { easeToward } from "../../core/math";
import { headingFrom, metresFrom, moveAlong, steer } from "./lake-motion";
import type { Duck } from "./lake-records";
import type { LakeState } from "./lake-state";

/** Metres that two ducks keep between them. */
const duckSpacing = { adults: 0.42, duckling: 0.2 };
const dabblePitch = 1.9;

/**
 * One object is shared by all ducks to spare an allocation per frame. It holds for the duck whose
 * goal was found last, so findGoal must run before it is read.
 */
const goal = { x: 0, z: 0 };

export function swimDuck(lake: LakeState, duck: Duck, dt: number): void {
  const scooting = duck.g.mode === "scoot";
  findGoal(lake, duck);
  // This must come before the mode is looked at, since it ends the dabbling of a duck that has to
  // flee.
  if (scooting) throwSpray(lake, duck, dt);

  let speed = 0;
  const distance = metresFrom(duck, goal.x, goal.z);
  if (duck.mode === "dabble") {
    dabble(lake, duck, dt);
  } else if (distance > 0.18) {
    // The speed falls as the goal nears: 0.5 m away it is 0.35 m/s, and a grown duck reaches its
    // limit of 0.55 from about 0.83 m.
    speed = Math.min(scooting ? 1.5 : duck.kid ? 0.75 : 0.55, 0.6 * distance + 0.05);
    steer(duck, headingFrom(duck, goal.x, goal.z), 2.4 * dt);
  } else if (!duck.kid && duck.g.mode === "swim" && happens((lake.clock.night ? 0.02 : 0.1) * dt)) {
    duck.mode = "dabble";
    duck.t = randomIn(2, 6);
    lake.ringAhead(duck, 0.25, "dabble");
  }
  paddle(lake, duck, speed, dt);
  duck.amt = easeToward(duck.amt, 0, 4, dt);
}

/** One frame of swimming toward a speed. False when the way ahead is not open water. */
export function paddle(lake: LakeState, duck: Duck, speed: number, dt: number): boolean {
  duck.sp = easeToward(duck.sp, speed, 2, dt);
  const open = moveSwim(lake, duck, dt);
  duck.wake = duck.sp > 0.03 ? 0.35 + duck.sp / 0.5 : 0;
  rideSwell(lake, duck, dt);
  return open;
}

export function rideSwell(lake: LakeState, duck: Duck, dt: number): void {
  // The easing also brings a duck down gently when it has just landed or stepped off the bank.
  duck.by = easeToward(duck.by, lake.surf(duck.x, duck.z, duck.wy), 8, dt);
}

export function tipDuck(duck: Duck, dt: number): void {
  // This runs in every mode, so a duck whose dabbling was cut short still levels out.
  duck.pitch = easeToward(duck.pitch, duck.mode === "dabble" ? dabblePitch : 0, 4, dt);
}

function findGoal(lake: LakeState, duck: Duck): void {
  const { g } = duck;
  const index = g.members.indexOf(duck);
  const leader = g.members[0];
  if (g.mode === "scoot") {
    // The goal stays 3 m ahead of the leader, so she never arrives and keeps to full speed. The
    // others line up behind her, the third duck 0.7 m back.
    if (index === 0) setGoal(duck, g.syaw, 3);
    else setGoal(leader, leader.yaw, -0.35 * index);
  } else if (duck.kid && index > 0) {
    const before = g.members[index - 1];
    // Each duckling follows the one before it, so the line bends along the hen's path.
    setGoal(before, before.yaw, -0.32);
  } else {
    // The duck's offset turns with the group: oz points the way it faces and ox to the side. With
    // the group facing +x, an oz of 1 lies 1 m further along x.
    goal.x = g.x + duck.ox * Math.cos(g.yaw) + duck.oz * Math.sin(g.yaw);
    goal.z = g.z - duck.ox * Math.sin(g.yaw) + duck.oz * Math.cos(g.yaw);
    if (!lake.swimOK(goal.x, goal.z, g.y)) setGoal(g, 0, 0);
  }
}

function setGoal(from: { x: number; z: number }, heading: number, metres: number): void {
  goal.x = from.x;
  goal.z = from.z;
  moveAlong(goal, heading, metres);
}

function throwSpray(lake: LakeState, duck: Duck, dt: number): void {
  duck.mode = "swim";
  if (!happens(3 * dt)) return;
  lake.drops(duck.x, duck.by, duck.z, 1, 0.5);
  if (happens(0.4)) lake.ring(duck.x, duck.z, "drip");
}

function dabble(lake: LakeState, duck: Duck, dt: number): void {
  duck.t -= dt;
  if (duck.t > 0) return;
  duck.mode = "swim";
  lake.ringAhead(duck, 0.25, "drip");
}

function moveSwim(lake: LakeState, duck: Duck, dt: number): boolean {
  // A duck that hardly moves counts as unhindered, so climbOut does not take a standstill for the
  // shore.
  if (duck.sp < 0.005) return true;
  const aheadX = Math.sin(duck.yaw);
  const aheadZ = Math.cos(duck.yaw);
  let x = duck.x + aheadX * duck.sp * dt;
  let z = duck.z + aheadZ * duck.sp * dt;
  for (const other of duck.g.members) {
    if (other === duck || other.mode === "fly") continue;
    const distance = metresFrom(other, x, z);
    const overlap = (duck.kid || other.kid ? duckSpacing.duckling : duckSpacing.adults) - distance;
    // At a distance of zero there is no direction to push in, and the division would give NaN.
    if (overlap <= 0 || distance === 0) continue;
    // Each duck gives way by half and leaves the other half to its neighbour's turn: two adults
    // 0.30 apart overlap by 0.12, so this one moves 0.06.
    x += ((x - other.x) / distance) * (overlap / 2);
    z += ((z - other.z) / distance) * (overlap / 2);
  }
  // The point 0.22 m ahead is tested too, which keeps the front of the duck off the bank. When
  // barred, it stays put and loses half its speed, but may still turn.
  if (!lake.swimOK(x, z, duck.wy) || !lake.swimOK(x + 0.22 * aheadX, z + 0.22 * aheadZ, duck.wy)) {
    duck.sp /= 2;
    return false;
  }
  duck.x = x;
  duck.z = z;
  return true;
}
