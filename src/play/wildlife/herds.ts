// A herd as a whole: it grazes, wanders through the woods, and bolts from the player's sight, sound or scent.

import type { Deer, Turkey, WildHerd } from "../../api/creatures";
import { anyAngle, eitherSign, happens, plusMinus, randomIn } from "../../core/chance";
import { planeLength } from "../../core/geometry";
import { isDying } from "./blood";
import { forestAt, nearestForest } from "./habitats";
import { isHerdMember, type WildlifeState } from "./wildlife-state";

const speeds = { deer: { flee: 8.5, move: 1.5 }, turkey: { flee: 6, move: 0.8 } };
/** The blocks that a herd and its members climb in one step, up or down. */
export const herdClimb = 2;

export function updateHerd(wild: WildlifeState, herd: WildHerd, dt: number): void {
  const distance = wild.threat(herd.x, herd.z);
  if (distance < fleeRadius(wild, herd, distance)) bolt(wild, herd);
  herd.t -= dt;
  if (herd.mode === "flee") {
    if (herd.t <= 0 && distance > 25) setMode(herd, herd.raid && !wild.now.day ? "raid" : "graze", randomIn(3, 8));
  } else if (herd.raid) {
    if (wild.now.day) giveUpRaid(herd);
  } else if (herd.t <= 0) {
    chooseNext(wild, herd);
  }
  if (herd.mode === "flee" || herd.mode === "move") advance(wild, herd, speeds[herd.kind][herd.mode] * dt);
}

export function scareHerd(herd: WildHerd, x: number, z: number, seconds = 5): void {
  setMode(herd, "flee", seconds + randomIn(0, 3));
  fleeFrom(herd, x, z, 40);
}

export function startleHerds({ herds }: WildlifeState): void {
  for (const herd of herds) {
    if (herd.mode !== "graze" || !happens(0.5)) continue;
    setMode(herd, "move", 25);
    herd.tx = herd.x + plusMinus(15);
    herd.tz = herd.z + plusMinus(15);
  }
}

export function dropHerd(wild: WildlifeState, herd: WildHerd): void {
  for (const creature of wild.list) {
    if (isHerdMember(creature) && creature.herd === herd && !isDying(creature)) creature.dead = true;
  }
  herd.gone = leaderOf(wild, herd) === null;
}

/** The first living member. */
export function leaderOf({ list }: WildlifeState, herd: WildHerd): Deer | Turkey | null {
  for (const creature of list) if (isHerdMember(creature) && creature.herd === herd && !creature.dead) return creature;
  return null;
}

function setMode(herd: WildHerd, mode: WildHerd["mode"], seconds: number): void {
  herd.mode = mode;
  herd.t = seconds;
}

function fleeRadius(wild: WildlifeState, herd: WildHerd, distance: number): number {
  const { vel, crouching } = wild.game.player;
  const noticed = planeLength(vel[0], vel[2]) > 5 ? 25 : crouching ? 7 : 13;
  const radius = herd.mode === "flee" ? 30 : noticed;
  if (herd.kind === "turkey") return radius * 1.2;
  return herd.mode !== "flee" && distance < 45 && isDownwind(wild, herd, distance) ? 40 : radius;
}

function isDownwind({ game }: WildlifeState, herd: WildHerd, distance: number): boolean {
  const { wind } = game.sim.weather;
  const { pos } = game.player;
  const speed = planeLength(wind.x, wind.z);
  if (speed <= 0.8 || distance <= 0.1) return false;
  return ((herd.x - pos[0]) * wind.x + (herd.z - pos[2]) * wind.z) / (distance * speed) > 0.7;
}

function bolt(wild: WildlifeState, herd: WildHerd): void {
  if (herd.mode !== "flee") {
    setMode(herd, "flee", randomIn(4, 7));
    if (herd.kind === "deer") wild.sound("deer_snort", herd.x, herd.z, 60);
  }
  const player = wild.playerPos();
  fleeFrom(herd, player[0], player[2], 30);
}

function fleeFrom(herd: WildHerd, x: number, z: number, metres: number): void {
  const distance = Math.max(0.1, planeLength(herd.x - x, herd.z - z));
  aimFlight(herd, (herd.x - x) / distance, (herd.z - z) / distance, metres);
}

function aimFlight(herd: WildHerd, fx: number, fz: number, metres: number): void {
  herd.fx = fx;
  herd.fz = fz;
  herd.tx = herd.x + fx * metres;
  herd.tz = herd.z + fz * metres;
}

function giveUpRaid(herd: WildHerd): void {
  herd.raid = false;
  [herd.tx, herd.tz] = nearestForest(herd.x, herd.z);
  setMode(herd, "move", 60);
}

function chooseNext(wild: WildlifeState, herd: WildHerd): void {
  const { twilight, day } = wild.now;
  if (herd.mode !== "graze" || !happens(twilight ? 0.8 : day ? 0.35 : 0.5)) {
    setMode(herd, "graze", 4 + randomIn(0, twilight ? 6 : 14));
    return;
  }
  herd.t = 25;
  for (let attempt = 0; attempt < 6; attempt++) {
    const angle = anyAngle();
    const distance = randomIn(8, 24);
    const x = herd.x + Math.cos(angle) * distance;
    const z = herd.z + Math.sin(angle) * distance;
    if (!wild.landOK(x, z, wild.ground(x, z)) || !(forestAt(x, z) || happens(0.3))) continue;
    herd.tx = x;
    herd.tz = z;
    herd.mode = "move";
    return;
  }
}

function advance(wild: WildlifeState, herd: WildHerd, metres: number): void {
  const dx = herd.tx - herd.x;
  const dz = herd.tz - herd.z;
  const distance = planeLength(dx, dz);
  if (distance <= 0.5) {
    if (herd.mode === "move") setMode(herd, "graze", randomIn(4, 14));
    return;
  }
  if (stepCentre(wild, herd, dx / distance, dz / distance, Math.min(metres, distance))) return;
  if (herd.mode === "move") setMode(herd, "graze", 2);
  else if (wild.threat(herd.x, herd.z) < fleeRadius(wild, herd, Infinity)) runAlongside(wild, herd, metres);
  else veer(herd);
}

function veer(herd: WildHerd): void {
  const heading = Math.atan2(herd.fx, herd.fz) + 1.2 * eitherSign();
  aimFlight(herd, Math.sin(heading), Math.cos(heading), 30);
}

/** A near player aims the herd straight away again in every frame, so veering would hold it at the bank or the wall. */
function runAlongside(wild: WildlifeState, herd: WildHerd, metres: number): void {
  if (stepCentre(wild, herd, Math.sign(herd.fx) || 1, 0, metres)) return;
  stepCentre(wild, herd, 0, Math.sign(herd.fz) || 1, metres);
}

function stepCentre(wild: WildlifeState, herd: WildHerd, dirX: number, dirZ: number, metres: number): boolean {
  const x = herd.x + dirX * metres;
  const z = herd.z + dirZ * metres;
  const level = wild.ground(herd.x, herd.z);
  // No body stands here, so it passes through trees.
  if (!wild.passable(x, z, level + herdClimb, level - herdClimb)) return false;
  herd.x = x;
  herd.z = z;
  return true;
}
