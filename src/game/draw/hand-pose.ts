// Where a hired hand stands on the farm, for the townsfolk to draw them there. Field hands really walk their rounds;
// milkers and sellers only stroll about their work.

import type { HandPose } from "../../api/farm";
import type { FarmhandRole } from "../../api/growth";
import type { Point } from "../../core/geometry";
import { clamp } from "../../core/math";
import { farmLayout } from "../../core/valley/layout";
import { roadNodePoint } from "../../core/valley/roads";
import { handPoseOf } from "../../play/farm/hand-pose";
import type { GameContext, StrollingHand } from "../state";

const strollingSpeed = 1.5;

export function handPose(game: GameContext, citizenId: number, role: FarmhandRole, dt: number): HandPose | null {
  if (role === "field") return handPoseOf(game.farm, citizenId);
  const hand = game.handPoses.get(citizenId) ?? arrive(game, citizenId);

  const dx = hand.tx - hand.x;
  const dz = hand.tz - hand.z;
  const distance = Math.hypot(dx, dz);
  if (distance > 0.3) {
    const share = clamp((strollingSpeed * dt * Math.min(game.timeScale || 1, 4)) / distance, 0, 1);
    hand.x += dx * share;
    hand.z += dz * share;
    hand.hd = Math.atan2(dx, dz);
    return [hand.x, hand.z, hand.hd, 1];
  }

  hand.wait -= dt;
  if (hand.wait <= 0) {
    [hand.tx, hand.tz] = role === "milker" ? nextCow(game) : spotAtStand();
    hand.wait = 2 + 3 * Math.random();
  }
  if (role === "seller") hand.hd = 0;
  return [hand.x, hand.z, hand.hd, 0];
}

function arrive(game: GameContext, citizenId: number): StrollingHand {
  const [x, z] = roadNodePoint("farm_gate").map((metres) => metres + 0.5);
  const hand = { x, z, tx: x, tz: z, wait: 0, hd: 0 };
  game.handPoses.set(citizenId, hand);
  return hand;
}

function nextCow({ farm: { cows } }: GameContext): Point {
  if (cows.length === 0 || Math.random() >= 0.8) return [farmLayout.pasture.x0 + 7.5, farmLayout.pasture.z0 + 17];
  const cow = cows[Math.floor(Math.random() * cows.length)];
  return [cow.x + 1, cow.z];
}

function spotAtStand(): Point {
  const [x, z] = farmLayout.stand;
  return [x + 0.5 + Math.round(2 * (Math.random() - 0.5)), z - 0.5];
}
