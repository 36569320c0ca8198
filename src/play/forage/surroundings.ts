// What a forager can tell of a place: its water, its damp, its birds, and whether a door is near.

import type { WildCreature } from "../../api/creatures";
import type { Cell } from "../../api/farm";
import { blockIds } from "../../core/blocks/registry";
import type { NamedWater } from "../../core/fish/classify-water";
import type { WaterKind } from "../../core/fish/waters";
import { isFreshWater } from "../../core/fish/waters";
import type { Point } from "../../core/geometry";
import { planeLength } from "../../core/geometry";
import { countWhere } from "../../core/lists";
import { hourOfDay, seasons } from "../../core/time";
import { fixedBuildings } from "../../core/valley/buildings";
import { shoreDistance } from "../../core/valley/layout";
import { lotDefs } from "../../core/valley/lots";
import type { Forager } from "./forager";

export interface NearWater extends Cell, NamedWater {
  salt: boolean;
}

const doorMetres = 3.6;

export function waterAt({ game }: Forager, { x, y, z }: Cell): NamedWater {
  return game.fishing.classify(x + 0.5, z + 0.5, y);
}

/** The nearest water within `reach` columns, from three cells below to one above. */
export function waterNear(forager: Forager, { x, y, z }: Cell, reach: number): NearWater | null {
  let nearest: Cell | null = null;
  let least = Infinity;
  for (let dy = -3; dy <= 1; dy++) {
    for (let dz = -reach; dz <= reach; dz++) {
      for (let dx = -reach; dx <= reach; dx++) {
        const distance = dx * dx + dz * dz + 0.25 * dy * dy;
        if (distance >= least || forager.game.world.get(x + dx, y + dy, z + dz) !== blockIds.water) continue;
        least = distance;
        nearest = { x: x + dx, y: y + dy, z: z + dz };
      }
    }
  }
  if (!nearest) return null;
  const named = waterAt(forager, nearest);
  return { ...nearest, ...named, salt: !isFreshWater(named.type) };
}

/** Where frogs and leeches live. */
export function isStillWater(type: WaterKind | undefined): boolean {
  return type === "lake" || type === "pond" || type === "beaver";
}

export function isRaining({ game }: Forager): boolean {
  return game.sim.weather.rainRate > 0.2;
}

export function wetOut(forager: Forager, { x, z }: Cell): boolean {
  const { sim } = forager.game;
  return isRaining(forager) || sim.time.totalHours - forager.lastRain <= 12 || sim.sampleAir(x, z).soil > 0.72;
}

export function isNight({ game }: Forager): boolean {
  const hour = hourOfDay(game.sim.time);
  return hour >= 20 || hour < 5;
}

export function isCricketSeason({ season }: Forager): boolean {
  return season === seasons.summer || season === seasons.autumn;
}

/** At a door the use key is for knocking. */
export function nearDoor({ game }: Forager): boolean {
  const [x, , z] = game.player.pos;
  const near = ({ door }: { door: Point }) => planeLength(door[0] + 0.5 - x, door[1] + 0.5 - z) < doorMetres;
  return (
    fixedBuildings.some((building) => building.type !== "farmhouse" && building.type !== "barn" && near(building)) ||
    lotDefs.some((lot) => near(lot) && game.sim.lots[lot.id]?.status === "built")
  );
}

export function birdy({ game }: Forager, { x, z }: Cell): boolean {
  const dropsFeathers = (creature: WildCreature) => {
    const distance = planeLength(creature.x - x, creature.z - z);
    return creature.type === "gull" ? distance < 24 : creature.type === "bird" && creature.perched && distance < 12;
  };
  return shoreDistance(x, z) > -30 || game.wildlife.list.some(dropsFeathers);
}

/** How many gulls glide over a point. */
export function gullsOver({ game }: Forager, { x, z }: Cell): number {
  return countWhere(
    game.wildlife.list,
    (gull) => gull.type === "gull" && gull.mode === "glide" && planeLength(gull.x - x, gull.z - z) < 30,
  );
}
