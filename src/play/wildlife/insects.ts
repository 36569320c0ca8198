// Butterflies and bees over flowers and fields. Each stays near an anchor, and fades in and out instead of popping.

import type { Insect } from "../../api/creatures";
import { blockIds } from "../../core/blocks/registry";
import { anyAngle, happens, plusMinus, randomEntry, randomIn } from "../../core/chance";
import { planeLength } from "../../core/geometry";
import { clamp01, easeToward } from "../../core/math";
import { tintPalettes } from "../../engine/entities/tint-palettes";
import { bloomBlocks, inFields, meadowGround } from "./habitats";
import { easeYaw, flyToTarget, headingToTarget } from "./steering";
import type { WildlifeState } from "./wildlife-state";

export function spawnInsect(wild: WildlifeState, type: Insect["type"]): void {
  const place = wild.tryPos((x, z, g) => attracts(wild, type, x, z, g), 10, 42, 16);
  if (!place) return;
  const { x, z, g } = place;
  const tint = type === "butterfly" ? randomEntry(tintPalettes.butterfly) : null;
  // biome-ignore format: table
  wild.list.push({
    type, x, y: g + 1.6, z, yaw: 0, phase: 0, ax: x, az: z, tx: x, ty: g + 1.5, tz: z,
    head: anyAngle(), t: 0, rest: 0, seed: randomIn(0, 100), tint, fade: 0, leave: false,
  });
}

export function updateInsect(wild: WildlifeState, insect: Insect, dt: number): void {
  insect.t -= dt;
  insect.fade = clamp01(insect.fade + (insect.leave ? -dt : dt));
  if (insect.leave && insect.fade === 0) {
    insect.dead = true;
  } else if (insect.rest > 0) {
    insect.rest -= dt;
    insect.y = easeToward(insect.y, insect.ty, 4, dt);
  } else if (insect.type === "bee") {
    buzz(wild, insect, dt);
  } else {
    flutter(wild, insect, dt);
  }
}

function attracts(wild: WildlifeState, type: Insect["type"], x: number, z: number, g: number): boolean {
  if (wild.isWater(x, z, g) || wild.walled(x, z, g)) return false;
  const above = wild.blockAt(x, g + 1, z);
  if (bloomBlocks[above]) return true;
  if (type === "bee") return inFields(wild.game.farm, x, z);
  return (above === blockIds.tall_grass || meadowGround[wild.blockAt(x, g, z)] === 1) && happens(0.35);
}

/** The level of the ground under it, or of the water that covers that. */
function floorUnder(wild: WildlifeState, insect: Insect): number {
  const ground = wild.gAt(insect, insect.x, insect.z);
  return wild.isWater(insect.x, insect.z, insect._g) ? wild.waterTop(insect.x, insect.z) : ground;
}

function buzz(wild: WildlifeState, bee: Insect, dt: number): void {
  if (bee.t <= 0) pickFlower(wild, bee);
  if (flyToTarget(bee, 3.5 * dt, 0.05) > 0.05) bee.yaw = easeYaw(bee.yaw, headingToTarget(bee), 12, dt);
  bee.y = easeToward(bee.y, bee.ty + 0.05 * Math.sin(20 * wild.t + bee.seed), 5, dt);
  if (happens(0.05 * dt)) shiftAnchor(bee, 3);
}

function pickFlower(wild: WildlifeState, bee: Insect): void {
  const floor = floorUnder(wild, bee);
  if (happens(0.15)) {
    bee.t = 0;
    bee.rest = randomIn(1, 2.5);
    bee.ty = floor + 1.45;
    return;
  }
  bee.t = randomIn(0.25, 0.85);
  const x = bee.ax + plusMinus(2.5);
  const z = bee.az + plusMinus(2.5);
  if (wild.walled(x, z, wild.ground(x, z))) return;
  bee.tx = x;
  bee.tz = z;
  bee.ty = floor + randomIn(1.3, 2.3);
}

function flutter(wild: WildlifeState, butterfly: Insect, dt: number): void {
  const { t } = wild;
  const { seed } = butterfly;
  butterfly.head += (1.6 * Math.sin(0.9 * t + seed) + plusMinus(1.5)) * dt;
  const homeX = butterfly.ax - butterfly.x;
  const homeZ = butterfly.az - butterfly.z;
  if (planeLength(homeX, homeZ) > 6) butterfly.head = easeYaw(butterfly.head, Math.atan2(homeX, homeZ), 2, dt);
  flyOn(wild, butterfly, 1.3 * dt);

  const floor = floorUnder(wild, butterfly);
  const height = floor + 1.7 + 0.5 * Math.sin(1.1 * t + seed) + 0.12 * Math.sin(9 * t + seed);
  butterfly.y = easeToward(butterfly.y, height, 3, dt);
  if (butterfly.t > 0) return;

  butterfly.t = randomIn(3, 9);
  const { x, z } = butterfly;
  if (bloomBlocks[wild.blockAt(x, wild.ground(x, z) + 1, z)] || happens(0.1)) {
    butterfly.rest = randomIn(2, 6);
    butterfly.ty = floor + 1.55;
  }
  if (happens(0.2)) shiftAnchor(butterfly, 5);
}

/** At a wall it turns back. */
function flyOn(wild: WildlifeState, butterfly: Insect, metres: number): void {
  const x = butterfly.x + Math.sin(butterfly.head) * metres;
  const z = butterfly.z + Math.cos(butterfly.head) * metres;
  const newColumn = Math.floor(x) !== Math.floor(butterfly.x) || Math.floor(z) !== Math.floor(butterfly.z);
  if (newColumn && wild.walled(x, z, wild.ground(x, z))) {
    butterfly.head += Math.PI;
  } else {
    butterfly.x = x;
    butterfly.z = z;
  }
  butterfly.yaw = butterfly.head;
}

function shiftAnchor(insect: Insect, most: number): void {
  insect.ax += plusMinus(most);
  insect.az += plusMinus(most);
}
