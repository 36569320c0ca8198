// What several trackers look for in the farm, the town, a note or a save.

import type { CropId, FarmLand, FarmTile } from "../../api/farm";
import type { GameApi } from "../../api/game";
import type { Citizen } from "../../api/people";
import type { SimApi } from "../../api/sim";
import type { TalkPartner } from "../../api/windows";
import { fieldsOf, isFiniteNumber } from "../../core/json";
import { countWhere } from "../../core/lists";
import { finiteOr } from "../../core/math";
import type { RegularKey } from "../../core/people/regulars";
import { isPresent } from "../../sim/common/citizens-state";

type Townspeople = Pick<SimApi, "citizens">;

/** A second patch, and the part of it that should need no can. */
export const secondPatchSquares = 12;
const dependableSquares = 6;
const sprinklerReach = 2;

/** Whether "Make yourself at home" is done. */
export function isAtHome({ onboarding }: Pick<GameApi, "onboarding">): boolean {
  return (["bedroom", "wash", "rest"] as const).every((step) => onboarding.isDone(step));
}

export function livingCrops({ tiles }: Pick<FarmLand, "tiles">, crop?: CropId): FarmTile[] {
  return [...tiles.values()].filter((tile) => tile.crop && tile.health > 0 && (!crop || tile.crop === crop));
}

/** The growth of the most grown living plant; -1 without any. */
export function bestGrowth(farm: Pick<FarmLand, "tiles">, crop: CropId): number {
  return livingCrops(farm, crop).reduce((best, { growth }) => Math.max(best, growth), -1);
}

export function hasDependableWater(farm: Pick<FarmLand, "irrigated" | "sprinklers">, crops: FarmTile[]): boolean {
  const sprinklers = [...farm.sprinklers.values()];
  const sprinkled = (tile: FarmTile) =>
    sprinklers.some(({ x, z }) => Math.abs(x - tile.x) <= sprinklerReach && Math.abs(z - tile.z) <= sprinklerReach);
  return countWhere(crops, (tile) => farm.irrigated(tile) || sprinkled(tile)) >= dependableSquares;
}

export function isPositive(value: unknown): value is number {
  return isFiniteNumber(value) && value > 0;
}

/** Whether the note of a harvest tells of a ripe, living plant of this crop. */
export function isRipeHarvest(detail: unknown, wanted: CropId): boolean {
  const { crop, n, growth, health } = fieldsOf(detail);
  return crop === wanted && isPositive(n) && finiteOr(growth) >= 1 && isPositive(health);
}

/** The partner that the note of a conversation names. */
export function partnerOf(detail: unknown): TalkPartner | null {
  const { kind, id } = fieldsOf(detail);
  if (kind === "citizen" && typeof id === "number") return { kind, id };
  return (kind === "owner" || kind === "civic") && typeof id === "string" ? { kind, id } : null;
}

export function isCouncillor(who: TalkPartner | null): boolean {
  return who?.kind === "civic" && /^seat:\d+$/.test(who.id);
}

/** Those of the known keys that a saved record holds as exactly true. */
export function savedFlags<Key extends string>(saved: unknown, keys: readonly Key[]): Partial<Record<Key, true>> {
  const flags: Partial<Record<Key, true>> = {};
  for (const key of keys) if (fieldsOf(saved)[key] === true) flags[key] = true;
  return flags;
}

/** Both find nobody who has died or left. */
export function livingRegular({ citizens }: Townspeople, key: RegularKey): Citizen | undefined {
  return citizens.find((citizen) => citizen.regular === key && isPresent(citizen));
}

export function livingCitizen({ citizens }: Townspeople, id: number | undefined): Citizen | undefined {
  return citizens.find((citizen) => citizen.id === id && isPresent(citizen));
}

export function isAfoot({ mode, driving }: Pick<GameApi, "mode" | "driving">): boolean {
  return mode === "farmer" && !driving;
}

export function airQualityAtPlayer({ sim, player }: Pick<GameApi, "sim" | "player">): number {
  return sim.sampleAir(player.pos[0], player.pos[2]).aqi;
}

/** Loading, or behind the title: nothing is counted and nothing is announced. */
export function isOutOfPlay({ mode }: Pick<GameApi, "mode">): boolean {
  return mode === "loading" || mode === "title";
}
