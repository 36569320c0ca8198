// One frame of somebody's way to their spot, or of their life there: walking, following, wandering, gliding, resting.

import type { PersonSpot, Position, Stance } from "../../../api/spots";
import { planeLength } from "../../../core/geometry";
import { lerp } from "../../../core/math";
import type { CrowdState } from "../crowd-state";
import { inCell } from "../spots/spot-kit";
import type { AtSpot, WalkState } from "../walk-state";
import { headingOver, onArea } from "./open-ground";
import { queuePath, step } from "./paths";
import { takeStance } from "./start-walk";

/** Moves the walk, sets its `moving`, and answers whether the person has settled into the spot's own pose. */
export function move(crowd: CrowdState, walk: WalkState, stage: AtSpot): boolean {
  const { spot } = stage;
  const { way } = walk;
  const travel = crowd.frame.walkingSpeed * crowd.frame.dt;
  walk.moving = 0;
  if (typeof way === "string") return false;
  const leader = spot.follow === undefined ? undefined : crowd.walk.get(spot.follow);
  if (way && walk.isUnderWay) {
    walk.moving = Number(step(crowd.game, walk, travel * (way.pace || (spot.play ? 1.4 : 1))));
  } else if (leader?.spot?.lead && planeLength(leader.x - walk.x, leader.z - walk.z) < 40) {
    follow(crowd, walk, spot, leader, travel);
  } else if (spot.wander) {
    wander(crowd, walk, stage, spot.wander, travel);
  } else if (spot.at) {
    if (spot.glide || !spot.lay) return glide(crowd, walk, spot, spot.at, travel);
    takeStance(walk, spot.at);
    return true;
  }
  return false;
}

function follow(crowd: CrowdState, walk: WalkState, spot: PersonSpot, leader: WalkState, travel: number): void {
  const beside = besideLeader(leader, spot);
  const distance = planeLength(beside.x - walk.x, beside.z - walk.z);
  if (distance > 0.1) {
    cross(crowd, walk, spot, beside, travel * (spot.play ? 1.4 : 0.6) * (distance > 0.6 ? 1.8 : 1.1));
    if (distance <= 0.45) walk.yaw = leader.yaw;
  } else {
    const yaw = leader.moving ? leader.yaw : Math.atan2(leader.x - beside.x, leader.z - beside.z);
    takeStance(walk, { ...beside, y: lerp(walk.y, leader.y, 0.2), yaw });
    walk.moving = leader.moving;
  }
}

/** On the leader's one side or the other, and behind them where neither is ground. */
function besideLeader({ x, y, z, yaw }: WalkState, { gap = 0, area }: PersonSpot): Stance {
  const beside = (angle: number) => ({ x: x + gap * Math.cos(angle), y, z: z - gap * Math.sin(angle), yaw });
  const places = [beside(yaw), beside(yaw + Math.PI), beside(yaw + Math.PI / 2)];
  return places.find((place) => !area || onArea(area, place.x, place.z)) ?? places[0];
}

function wander(crowd: CrowdState, walk: WalkState, stage: AtSpot, cells: readonly Position[], travel: number): void {
  const { spot } = stage;
  const pace = spot.play ? 1.3 : spot.slow ? 0.45 : 0.8;
  if (stage.heading) {
    const distance = planeLength(stage.heading.x - walk.x, stage.heading.z - walk.z);
    if (distance > 0.15) cross(crowd, walk, spot, stage.heading, travel * pace);
    else stage.heading = null;
    return;
  }
  stage.wait -= crowd.frame.dt;
  if (stage.wait > 0 || cells.length === 0) return;
  stage.wait = spot.play ? 1 + 2 * Math.random() : 4 + 9 * Math.random();
  const cell = cells[Math.floor(Math.random() * cells.length)];
  const middle = inCell(cell, 0);
  if (planeLength(middle.x - walk.x, middle.z - walk.z) > 9) return;
  if (!spot.lay) stage.heading = middle;
  else if (!crowd.frame.fast) queuePath(crowd, walk, { layout: spot.lay, target: cell, pace });
}

/** True once there. */
function glide(crowd: CrowdState, walk: WalkState, spot: PersonSpot, to: Stance, travel: number): boolean {
  const distance = planeLength(to.x - walk.x, to.z - walk.z);
  if (distance > 0.06) {
    cross(crowd, walk, spot, to, travel * (distance > 1.5 ? 1 : 0.55));
    return false;
  }
  walk.y = to.y;
  walk.yaw = to.yaw;
  return true;
}

/** Goes so many metres toward a point: straight on, or as an outdoor area leads there. */
function cross({ game }: CrowdState, walk: WalkState, { area }: PersonSpot, to: Position, metres: number): void {
  const next = area ? headingOver(area, walk, to) : to;
  approach(walk, next, metres / planeLength(next.x - walk.x, next.z - walk.z));
  if (area) walk.y = game.street.yAt(walk.x, walk.z);
}

/** Goes a share of the straight way, facing it. The height follows twice as fast. */
export function approach(walk: WalkState, to: Position, share: number): void {
  walk.yaw = Math.atan2(to.x - walk.x, to.z - walk.z);
  walk.x = lerp(walk.x, to.x, Math.min(1, share));
  walk.z = lerp(walk.z, to.z, Math.min(1, share));
  walk.y = lerp(walk.y, to.y, Math.min(1, 2 * share));
  walk.moving = 1;
}
