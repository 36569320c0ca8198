// Holes in the ice to fish through. One can be used again for three days, and is gone on the fourth.

import type { EntitiesApi } from "../../api/entities";
import type { IceHole } from "../../api/fishing";
import { anyAngle, randomIn } from "../../core/chance";
import { iceShantyLayout } from "../../core/fish/winter-layout";
import { planeLength } from "../../core/geometry";
import { removeWhere } from "../../core/lists";
import { clamp01, roundTo } from "../../core/math";
import type { MutableVec3 } from "../../core/vec";
import { particleKinds } from "../../engine/particles/kinds";
import { iceAt } from "./ice";
import { inShanty, shantyToWorld } from "./shanty";
import type { WinterState } from "./winter-state";

export const mostHoles = 30;
const daysOpen = 3;
const daysSeen = 4;
const slushWhite = [0.93, 0.95, 0.97, 0.95];
const skimTint: MutableVec3 = [1, 1, 1];

/** Where a line that is meant for this point goes in. */
export function drill(winter: WinterState, x: number, z: number): IceHole {
  const { shanty, holes, day } = winter;
  const { world, player, audio } = winter.game;
  if (inShanty(shanty, player.pos[0], player.pos[2])) {
    const [left, right] = iceShantyLayout.holes.map((hole) => shantyToWorld(shanty, hole[0], hole[1]));
    const near = planeLength(left[0] - x, left[1] - z) <= planeLength(right[0] - x, right[1] - z) ? left : right;
    return { ok: true, x: near[0], z: near[1], msg: "You drop your line down the hole in the floor." };
  }

  const old = holes.find((hole) => day - hole.day < daysOpen && planeLength(hole.x - x, hole.z - z) < 1.1);
  if (old) return { ok: true, x: old.x, z: old.z, msg: "You clear the skim off the hole and drop your line." };
  if (!winter.gear.auger) {
    return {
      ok: false,
      msg: "The ice is too thick to fish through by hand. You need an auger: the bait shop sells them (J, Tackle shop).",
    };
  }

  const ice = iceAt(world, x, z);
  if (ice === null) return { ok: true, x, z };
  holes.push({ x: roundTo(x, 2), y: ice + 1, z: roundTo(z, 2), day });
  if (holes.length > mostHoles) holes.shift();
  audio.play("auger");
  throwSlush(winter, x, ice + 1.05, z);
  return { ok: true, x, z, msg: "You crank the auger down through the ice. Slush wells up, and you drop your line." };
}

export function closeOldHoles({ holes, day, game }: WinterState): void {
  removeWhere(holes, (hole) => day - hole.day >= daysSeen || iceAt(game.world, hole.x, hole.z) === null);
}

export function drawHoles(winter: WinterState, ents: EntitiesApi): void {
  for (const { x, y, z, day } of winter.holes) {
    if (!winter.playerWithin(70, x, z)) continue;
    const skim = clamp01((winter.day - day) / 2.5);
    skimTint[0] = 1 + 6 * skim;
    skimTint[1] = 1 + 4.6 * skim;
    skimTint[2] = 1 + 3.8 * skim;
    ents.add("ice_hole", x, y, z, 0, 0, 0, 1, skimTint);
  }
}

function throwSlush({ game }: WinterState, x: number, y: number, z: number): void {
  for (let fleck = 0; fleck < 26; fleck++) {
    const angle = anyAngle();
    const speed = randomIn(0.6, 2.2);
    const [vx, vy, vz] = [speed * Math.cos(angle), randomIn(1, 2.5), speed * Math.sin(angle)];
    game.particles.spawn(particleKinds.mote, x, y, z, vx, vy, vz, 0.7, 0.05, 0.03, slushWhite);
  }
}
