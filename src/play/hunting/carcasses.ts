// A dead animal lies where it fell until the player walks up and field dresses it, or the warden takes it.

import type { Quarry } from "../../api/creatures";
import type { EntitiesApi } from "../../api/entities";
import { randomIn, randomWhole } from "../../core/chance";
import { countedItem } from "../../core/items/counted";
import { removeWhere } from "../../core/lists";
import { roundTo, span } from "../../core/math";
import { sizeOf } from "./hit-zones";
import type { Carcass, HuntState } from "./hunt-state";

export const mostCarcasses = 12;
const confiscationSeconds = 3;

// biome-ignore format: table
const carcassModels: Record<Carcass["animal"], string> = {
  deer: "deer_down", rabbit: "rabbit_down", turkey: "turkey_down", goat: "goat_down", cougar: "cougar_down",
  bear: "bear_down", gator: "gator_down", beaver: "beaver_down", turtle: "turtle",
};
/** By antler points. */
const fallenRacks = span(0, 14).map((points) => `rack${points}_down`);

export function isQuarryName(animal: unknown): animal is Carcass["animal"] {
  return typeof animal === "string" && Object.hasOwn(carcassModels, animal);
}

export function leaveCarcass(hunt: HuntState, quarry: Quarry): Carcass {
  const { type: animal, x, z, yaw } = quarry;
  const buck = quarry.type === "deer" && quarry.buck;
  // biome-ignore format: record
  const carcass: Carcass = {
    animal, x, y: hunt.restingY(x, z), z, yaw,
    buck, points: buck ? quarry.points || 6 : 0, score: buck ? quarry.score : 0, kg: weigh(quarry),
    s: animal === "gator" ? 1 : sizeOf(quarry), tint: quarry.type === "rabbit" ? quarry.tint : null,
    confiscated: false, t: 0, done: false,
  };
  if (hunt.carcasses.push(carcass) > mostCarcasses) hunt.carcasses.shift();
  return carcass;
}

// biome-ignore format: table
function weigh(animal: Quarry): number {
  switch (animal.type) {
    case "goat": return Math.round(randomIn(45, animal.kid ? 71 : 110));
    case "gator": return Math.round(60 + randomIn(0, 140) * (animal.s - 0.35));
    case "beaver": return Math.round(randomIn(12, 28));
    case "turtle": return Math.round(randomIn(70, 140));
    case "rabbit": return roundTo(randomIn(1.2, 2), 1);
    case "turkey": return roundTo(randomIn(5.5, 10.5), 1);
    default: return animal.kg;
  }
}

export function dressNear(hunt: HuntState, dt: number): void {
  const { mode, driving, player } = hunt.game;
  for (const carcass of hunt.carcasses) {
    if (carcass.confiscated) {
      carcass.t += dt;
      carcass.done = carcass.t > confiscationSeconds;
    } else if (mode === "farmer" && !driving) {
      if (hunt.distanceTo(carcass) <= 2.4 && Math.abs(player.pos[1] - carcass.y) <= 2.5) dress(hunt, carcass);
    }
  }
  removeWhere(hunt.carcasses, isDone);
}

const isDone = (carcass: Carcass) => carcass.done;

function dress(hunt: HuntState, carcass: Carcass): void {
  const { game } = hunt;
  carcass.done = true;
  const yields = Object.entries(yieldsOf(carcass, hunt.view().trophyScore));
  for (const [item, count] of yields) game.drops.spawn(item, count, carcass.x, carcass.y + 0.5, carcass.z);
  game.audio.play("harvest");
  const list = yields.map(([item, count]) => countedItem(count, item)).join(", ");
  game.hud.message(list ? `Field dressed: ${list}.` : "There is nothing to take from a sea turtle. Leave it be.", 4);
}

/** Counts by item, in the order in which they are dropped. */
// biome-ignore format: table
function yieldsOf({ animal, kg, points, score }: Carcass, trophyScore: number): Record<string, number> {
  const cuts = (least: number, kgEach: number) => least + Math.floor(kg / kgEach);
  switch (animal) {
    case "deer": {
      const doe = { venison: cuts(4, 25), hide: 1 };
      return score >= trophyScore ? { ...doe, trophy_rack: 1 } : points >= 4 ? { ...doe, antlers: 1 } : doe;
    }
    case "bear": return { bear_meat: cuts(3, 40), bear_hide: 1 };
    case "goat": return { goat_meat: cuts(2, 30), goat_hide: 1 };
    case "gator": return { gator_meat: cuts(2, 50), gator_hide: 1 };
    case "rabbit": return { rabbit_meat: 1, rabbit_hide: 1 };
    case "turkey": return { turkey_meat: 1, feathers: randomWhole(3, 5) };
    case "beaver": return { beaver_pelt: 1 };
    case "cougar": return { cougar_pelt: 1 };
    case "turtle": return {};
  }
}

export function drawCarcasses({ carcasses }: HuntState, ents: EntitiesApi): void {
  for (const { animal, x, y, z, yaw, buck, points, s, tint } of carcasses) {
    ents.add(buck ? "stag_down" : carcassModels[animal], x, y, z, yaw, 0, 0, s, tint);
    if (points >= 2) ents.add(fallenRacks[Math.min(points, 14)], x, y, z, yaw, 0, 0, s);
  }
}
