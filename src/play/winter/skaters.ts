// Where the townspeople are on the rink. Loops and breaks follow from the clock and the citizen's id alone, so nothing
// is kept of them; only the player's date has a place that is remembered.

import type { SkatePose, Skater } from "../../api/fishing";
import type { Ellipse } from "../../core/geometry";
import { planeLength, yawFromDir } from "../../core/geometry";
import { saltedHash01 } from "../../core/hash";
import { lerp, twoPi } from "../../core/math";
import type { RinkFurniture } from "./rink";
import { onRink } from "./rink";
import type { WinterState } from "./winter-state";

const secondsPerSlot = 40;
const pose: SkatePose = { x: 0, y: 0, z: 0, yaw: 0, moving: 0 };

/** The answer is overwritten by the next call. */
export function skatePose(winter: WinterState, props: RinkFurniture, skater: Skater): SkatePose {
  const { player, realT } = winter.game;
  const { id } = skater;
  const date = skater.activity === "date";
  const playerSkates = onRink(winter, player.pos[0], player.pos[2]);
  if (!playerSkates) winter.dateSide = null;

  const slot = Math.floor(realT / secondsPerSlot + 5 * saltedHash01(id, 1));
  if (date && playerSkates) skateBesidePlayer(winter);
  else if (date || saltedHash01(id, slot) < 0.22) standAtBarrel(props, id);
  else skateLoop(winter.rink, skater, realT);
  pose.y = winter.rink.y + 1;
  return pose;
}

function skateBesidePlayer(winter: WinterState): void {
  const { pos, vel, yaw } = winter.game.player;
  const rightX = Math.cos(yaw);
  const rightZ = Math.sin(yaw);
  const speed = planeLength(vel[0], vel[2]);
  const pull = Math.min(1, 0.06 + 0.02 * speed);
  winter.dateSide ??= [pos[0] + 1.1 * rightX, pos[2] + 1.1 * rightZ];
  const side = winter.dateSide;
  side[0] = lerp(side[0], pos[0] + 1.05 * rightX, pull);
  side[1] = lerp(side[1], pos[2] + 1.05 * rightZ, pull);
  place(side[0], side[1], yawFromDir(Math.sin(yaw), -Math.cos(yaw)), speed > 0.6);
}

function standAtBarrel({ barrel, gapA }: RinkFurniture, id: number): void {
  const angle = gapA + Math.PI + 2.4 * (saltedHash01(id, 2) - 0.5);
  const distance = 0.95 + 0.3 * saltedHash01(id, 3);
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  place(barrel[0] - cos * distance, barrel[1] - sin * distance, yawFromDir(cos, sin), false);
}

function skateLoop({ cx, cz, rx, rz }: Ellipse, { id, age }: Skater, t: number): void {
  const child = age < 13;
  const ring = 0.35 + 0.55 * saltedHash01(id, 4);
  const direction = saltedHash01(id, 5) < 0.8 ? 1 : -1;
  const speed = (child ? 1.6 : 2.2) + 1.2 * saltedHash01(id, 6);
  const angle = (direction * t * speed) / Math.max(1.5, (ring * (rx + rz)) / 2) + twoPi * saltedHash01(id, 7);
  const wobble = child ? 0.6 * Math.sin(0.9 * t + id) : 0.25 * Math.sin(0.4 * t + id);
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  const yaw = yawFromDir(-sin * rx * direction, cos * rz * direction);
  place(cx + cos * (rx * ring + wobble), cz + sin * (rz * ring + 0.6 * wobble), yaw, true);
}

function place(x: number, z: number, yaw: number, moving: boolean): void {
  pose.x = x;
  pose.z = z;
  pose.yaw = yaw;
  pose.moving = Number(moving);
}
