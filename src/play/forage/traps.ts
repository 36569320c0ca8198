// Bottle traps: set in shallow fresh water, emptied once a forage day, and pulled up with a second press.

import type { EntitiesApi } from "../../api/entities";
import type { Cell } from "../../api/farm";
import { blockIds } from "../../core/blocks/registry";
import { happens, randomWhole } from "../../core/chance";
import type { FreshWater } from "../../core/fish/waters";
import { isFreshWater } from "../../core/fish/waters";
import { planeLength } from "../../core/geometry";
import { removeWhere } from "../../core/lists";
import type { LinearColour } from "../../core/model-mesh";
import type { BottleTrap } from "./forager";
import { baitCount, type Forager } from "./forager";
import { isStillWater, waterAt } from "./surroundings";

export const mostTraps = 3;
const deepestCells = 3;
const secondsToConfirm = 3;
const drawnWithin = 64;
const bottleGreen: LinearColour = [0.3, 0.52, 0.38];
const floatRed: LinearColour = [0.8, 0.18, 0.12];

export function setTrap(forager: Forager, target: Cell): void {
  const { world, farm, fishing } = forager.game;
  const { traps, fday } = forager;
  const { x, z } = target;
  const { type, label } = waterAt(forager, target);
  let sy = target.y;
  while (world.get(x, sy + 1, z) === blockIds.water) sy++;
  let y = sy;
  while (y > 1 && world.get(x, y - 1, z) === blockIds.water) y--;

  if (fishing.active) forager.say("Put the rod away first (R), then set the trap.");
  else if (!isFreshWater(type)) {
    forager.say("The bottle trap is for fresh water: the pond, the lake, a creek or the river.");
  } else if (sy - y + 1 > deepestCells) forager.say("Too deep here. Set it in the shallows.");
  else if (traps.length >= mostTraps) {
    forager.say(`You have ${mostTraps} traps out already. Check one and pull it up first.`);
  } else if (traps.some((trap) => Math.abs(trap.x - x) + Math.abs(trap.z - z) < 2)) {
    forager.say("There's a trap right here already.");
  } else {
    farm.take("bottle_trap", 1);
    traps.push({ x, y, z, sy, type, fday });
    forager.say(`Bottle trap set in ${label || "the water"}. Check it tomorrow morning.`, 3.5, "splash");
  }
}

/** True when a trap lies at the target or at the player's feet. */
export function checkTrap(forager: Forager, target: Cell | null): boolean {
  const trap = trapAt(forager, target);
  if (!trap) return false;
  const { pull } = forager;
  forager.pull = null;
  if (trap.fday < forager.fday) {
    trap.fday = forager.fday;
    forager.say(`Bottle trap: ${emptyTrap(forager, trap)}. You bait it and set it again.`, 3.5, "pickup");
  } else if (pull?.trap === trap && forager.t < pull.until) {
    removeWhere(forager.traps, (other) => other === trap);
    forager.giveItem("bottle_trap", 1);
    forager.say("You pull up the bottle trap.", 2.5, "splash");
  } else {
    forager.pull = { trap, until: forager.t + secondsToConfirm };
    forager.say("Nothing in it yet. Check it after dawn tomorrow. (Press E again to pull it up.)", 3.5);
  }
  return true;
}

export function drawTraps({ game, traps }: Forager, ents: EntitiesApi): void {
  const { player, realT } = game;
  for (const { x, y, z, sy } of traps) {
    if (Math.abs(x - player.pos[0]) > drawnWithin || Math.abs(z - player.pos[2]) > drawnWithin) continue;
    const bob = 0.03 * Math.sin(1.7 * realT + x);
    ents.add("trap_bottle", x + 0.5, y + 0.02, z + 0.5, 0.5, 0, 0, 1, bottleGreen);
    ents.add("trap_float", x + 0.5, sy + 0.86 + bob, z + 0.5, 0.3 * realT, 0, 0, 1, floatRed);
  }
}

function trapAt({ game, traps }: Forager, target: Cell | null): BottleTrap | undefined {
  const { pos } = game.player;
  const aimedAt = ({ x, y, z }: BottleTrap) =>
    target && Math.abs(x - target.x) <= 1.5 && Math.abs(z - target.z) <= 1.5 && Math.abs(y - target.y) <= 4;
  return traps.find(aimedAt) ?? traps.find(({ x, z }) => planeLength(x + 0.5 - pos[0], z + 0.5 - pos[2]) <= 2.2);
}

/** Hands the catch over, and answers it in words. */
function emptyTrap(forager: Forager, { type }: BottleTrap): string {
  const stony = type === "creek" || type === "mtcreek" || (type === "river" && happens(0.5));
  const bait = stony ? "crayfish" : "minnow";
  const units = forager.give(bait, stony ? trappedCrayfish(forager) : trappedMinnows(forager, type));
  return units > 0 ? baitCount(bait, units) : "empty";
}

function trappedCrayfish({ inWinter }: Forager): number {
  return inWinter ? randomWhole(0, 1) : randomWhole(2, 4);
}

function trappedMinnows({ inWinter }: Forager, type: FreshWater): number {
  if (inWinter) return randomWhole(1, 3);
  return isStillWater(type) || type === "alpine" ? randomWhole(4, 8) : randomWhole(3, 6);
}
