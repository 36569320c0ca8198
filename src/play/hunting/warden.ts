// The game warden walks the country by day, and turns up soonest where hunting is forbidden.

import type { WildSenses } from "../../api/wildlife";
import { anyAngle, happens, randomIn } from "../../core/chance";
import { easeToward } from "../../core/math";
import type { HuntState, Warden } from "./hunt-state";
import { inNoShootZone } from "./no-shoot";

/** Her id among the people drawn. No citizen has it. */
const wardenId = -7;
const walkingSpeed = 1.3;

const firstSighting =
  "That's the game warden, out on patrol in her khakis. She checks licences, and she knows where the park line is.";

export function patrol(hunt: HuntState, dt: number): void {
  const { mode, sim, hud } = hunt.game;
  if (mode === "paused") return;
  const onDuty = mode === "farmer" && sim.time.hour >= 7 && sim.time.hour < 19;
  if (hunt.warden && (!onDuty || hunt.distanceTo(hunt.warden) > 170)) hunt.warden = null;
  if (onDuty) hunt.warden ??= chanceArrival(hunt, dt);
  const { warden } = hunt;
  if (!warden) return;

  walkRound(hunt.game.wildlife, warden, dt);
  if (warden.seen || hunt.distanceTo(warden) >= 60) return;
  warden.seen = true;
  if (!hunt.wardenNote) hud.message(firstSighting, 6);
  hunt.wardenNote = true;
}

function chanceArrival(hunt: HuntState, dt: number): Warden | null {
  const { wildlife, player, figures } = hunt.game;
  const { pos } = player;
  if (inNoShootZone(pos[0], pos[2]) || !happens(dt / (hunt.protectedAt(pos[0], pos[2]) ? 40 : 240))) return null;
  const point = wildlife.tryPos((x, z, g) => onHerBeat(wildlife, x, z, g), 60, 110, 12);
  if (!point) return null;
  const yaw = anyAngle();
  // biome-ignore format: record
  return {
    id: wardenId, look: figures.lookForName("the game warden", 44, { fem: true, beard: false }),
    x: point.x, y: point.g + 1, z: point.z, yaw, dx: Math.sin(yaw), dz: Math.cos(yaw),
    t: 0, stop: true, phase: 0, amt: 0, seen: false,
  };
}

function onHerBeat(land: WildSenses, x: number, z: number, g: number): boolean {
  return land.landOK(x, z, g) && !inNoShootZone(x, z) && !land.walled(x, z, g);
}

function walkRound(land: WildSenses, warden: Warden, dt: number): void {
  warden.t -= dt;
  if (warden.t <= 0) {
    warden.yaw = anyAngle();
    warden.dx = Math.sin(warden.yaw);
    warden.dz = Math.cos(warden.yaw);
    warden.t = randomIn(4, 12);
    warden.stop = happens(0.35);
  }
  const stepped = !warden.stop && stepAhead(land, warden, walkingSpeed * dt);
  if (stepped) warden.phase += 6 * dt;
  else if (!warden.stop) warden.t = 0;
  warden.amt = easeToward(warden.amt, stepped ? 1 : 0, 6, dt);
  warden.y = land.gAt(warden, warden.x, warden.z) + 1;
}

function stepAhead(land: WildSenses, warden: Warden, metres: number): boolean {
  const x = warden.x + warden.dx * metres;
  const z = warden.z + warden.dz * metres;
  if (!onHerBeat(land, x, z, land.ground(x, z)) || !land.canStep(warden, x, z, 1)) return false;
  warden.x = x;
  warden.z = z;
  return true;
}
