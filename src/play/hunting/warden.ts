// The game warden walks the country by day, and turns up soonest where hunting is forbidden.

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

  walkRound(hunt, warden, dt);
  if (warden.seen || hunt.distanceTo(warden) >= 60) return;
  warden.seen = true;
  if (!hunt.wardenNote) hud.message(firstSighting, 6);
  hunt.wardenNote = true;
}

function chanceArrival(hunt: HuntState, dt: number): Warden | null {
  const { wildlife, player, figures } = hunt.game;
  const { pos } = player;
  if (inNoShootZone(hunt, pos[0], pos[2]) || !happens(dt / (hunt.protectedAt(pos[0], pos[2]) ? 40 : 240))) return null;
  const point = wildlife.tryPos((x, z, g) => onHerBeat(hunt, x, z, g), 60, 110, 12);
  if (!point) return null;
  const yaw = anyAngle();
  // biome-ignore format: record
  return {
    id: wardenId, look: figures.lookForName("the game warden", 44, { fem: true, beard: false }),
    x: point.x, y: point.g + 1, z: point.z, yaw, dx: Math.sin(yaw), dz: Math.cos(yaw),
    t: 0, stop: true, phase: 0, amt: 0, seen: false,
  };
}

function onHerBeat(hunt: HuntState, x: number, z: number, g: number): boolean {
  const { wildlife } = hunt.game;
  return wildlife.landOK(x, z, g) && !inNoShootZone(hunt, x, z) && !wildlife.walled(x, z, g);
}

function walkRound(hunt: HuntState, warden: Warden, dt: number): void {
  warden.t -= dt;
  if (warden.t <= 0) {
    warden.yaw = anyAngle();
    warden.dx = Math.sin(warden.yaw);
    warden.dz = Math.cos(warden.yaw);
    warden.t = randomIn(4, 12);
    warden.stop = happens(0.35);
  }
  const stepped = !warden.stop && stepAhead(hunt, warden, walkingSpeed * dt);
  if (stepped) warden.phase += 6 * dt;
  else if (!warden.stop) warden.t = 0;
  warden.amt = easeToward(warden.amt, stepped ? 1 : 0, 6, dt);
  warden.y = hunt.game.wildlife.gAt(warden, warden.x, warden.z) + 1;
}

function stepAhead(hunt: HuntState, warden: Warden, metres: number): boolean {
  const x = warden.x + warden.dx * metres;
  const z = warden.z + warden.dz * metres;
  const { wildlife } = hunt.game;
  if (!onHerBeat(hunt, x, z, wildlife.ground(x, z)) || !wildlife.canStep(warden, x, z, 1)) return false;
  warden.x = x;
  warden.z = z;
  return true;
}
