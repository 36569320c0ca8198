// The valley's other hunters, at dawn and dusk: shots far off in the hills, and a few figures in the woods.

import { anyAngle, happens, plusMinus, randomIn, randomWhole } from "../../core/chance";
import { hourOfDay } from "../../core/time";
import type { HuntState } from "./hunt-state";
import { inNoShootZone } from "./no-shoot";

/** The share of the hunters who are out, by season. */
const seasonShares = [0.6, 0.35, 1, 0.6];

export function updateHunters(hunt: HuntState, dt: number): void {
  const { hunters, game } = hunt;
  const { time } = game.sim;
  const view = hunt.view();
  const pressure = (view.hunters + view.visitors) * seasonShares[time.season];
  const hour = hourOfDay(time);
  if (pressure < 1 || !((hour >= 6 && hour < 10) || (hour >= 16 && hour < 19))) {
    hunters.length = 0;
    return;
  }
  if (game.mode === "farmer") shootFarOff(hunt, pressure, dt);

  for (let i = hunters.length - 1; i >= 0; i--) if (hunt.distanceTo(hunters[i]) > 140) hunters.splice(i, 1);
  if (hunters.length < Math.min(3, Math.ceil(pressure / 10)) && happens(0.3 * dt)) placeHunter(hunt);
  for (const hunter of hunters) if (happens(0.05 * dt)) hunter.yaw += plusMinus(0.75);
}

function shootFarOff(hunt: HuntState, pressure: number, dt: number): void {
  hunt.farShotT -= dt;
  if (hunt.farShotT > 0) return;
  hunt.farShotT = 40 + randomIn(0, 70) / Math.max(1, pressure / 8);
  hunt.game.audio.play("shot_far", { dist: randomIn(180, 430) });
  hunt.game.wildlife.startle();
}

function placeHunter(hunt: HuntState): void {
  const { wildlife, figures } = hunt.game;
  const point = wildlife.forestSpot(50, 110);
  if (!point) return;
  const { x, z } = point;
  if (hunt.protectedAt(x, z) || inNoShootZone(hunt, x, z)) return;
  const look = figures.lookForName(`hunter ${randomWhole(0, 999_999)}`, 40);
  hunt.hunters.push({ x, y: hunt.restingY(x, z), z, yaw: anyAngle(), crouch: happens(0.5), look });
}
