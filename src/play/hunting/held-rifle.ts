// The rifle as its bearer sees it: raised from below, brought in to the eye, kicked by a shot, and its bolt worked.

import type { EntitiesApi } from "../../api/entities";
import { angleDiff, clamp, clamp01, smoothstep, span } from "../../core/math";
import { recoil, recoilKick, scopeAtEye, sway } from "./aim";
import type { HuntState } from "./hunt-state";

/** From here on the scope's overlay has taken over. */
const hiddenFrom = 0.58;
const mostLag = 0.14;
const boltMetres = 0.075;
/** From shut to open. */
const boltModels = span(0, 4).map((step) => `rifle_bolt${step}`);

export function drawHeld(hunt: HuntState, ents: EntitiesApi): void {
  const raised = smoothstep(0, 1, hunt.holdT);
  if (raised < 0.002 || hunt.scopeT >= hiddenFrom) return;
  const { player } = hunt.game;
  const { shotT } = hunt;
  const lowered = 1 - raised;
  const atEye = smoothstep(0, scopeAtEye, hunt.scopeT);
  const atHip = 1 - atEye;
  const bump = shotT > 0.38 && shotT < 1.05 ? Math.sin((Math.PI * (shotT - 0.38)) / 0.67) : 0;
  const kick = hunt.active ? recoil(hunt) : 0;
  const bob = hunt.moveAmt * atHip;

  const right = 0.21 * atHip + 0.06 * lowered - 0.03 * bump + 0.01 * bob * Math.sin(player.walkPhase);
  const dip = 0.008 * bob * Math.abs(Math.cos(player.walkPhase));
  const up = -0.2 * atHip - 0.05 * atEye - 0.34 * lowered + 0.03 * bump + 0.012 * kick - dip;
  const forward = 0.42 * atHip + 0.2 * atEye - 0.055 * kick;

  const swayed = sway(hunt);
  const yaw = player.yaw + swayed.yaw;
  const pitch = player.pitch + swayed.pitch + recoilKick * kick;
  const ahead = forward * Math.cos(pitch) - up * Math.sin(pitch);
  const eye = player.eye();
  const x = eye[0] + right * Math.cos(yaw) + ahead * Math.sin(yaw);
  const y = eye[1] + forward * Math.sin(pitch) + up * Math.cos(pitch);
  const z = eye[2] + right * Math.sin(yaw) - ahead * Math.cos(yaw);

  const yawLag = 0.5 * clamp(angleDiff(hunt.lagYaw ?? player.yaw, player.yaw), -mostLag, mostLag);
  const pitchLag = 0.5 * clamp(hunt.lagPitch - player.pitch, -mostLag, mostLag);
  const heading = yaw - 0.28 * atHip - 0.08 * bump + yawLag + 0.25 * lowered;
  const tilt = pitch - 0.95 * lowered + 0.02 * bump + 0.11 * kick + pitchLag;
  ents.add("rifle", x, y, z, Math.PI - heading, 0, -tilt);
  ents.add("rifle_hands", x, y, z, Math.PI - heading, 0, -tilt);

  const open = clamp01(Math.min(shotT - 0.42, 0.98 - shotT) / 0.1);
  const back = boltMetres * (smoothstep(0.52, 0.68, shotT) - smoothstep(0.72, 0.88, shotT));
  const boltX = x - back * Math.sin(heading) * Math.cos(tilt);
  const boltZ = z + back * Math.cos(heading) * Math.cos(tilt);
  const bolt = boltModels[Math.round(4 * smoothstep(0, 1, open))];
  ents.add(bolt, boltX, y - back * Math.sin(tilt), boltZ, Math.PI - heading, 0, -tilt);
}
