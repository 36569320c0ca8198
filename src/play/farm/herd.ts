// The cows: buying, feeding, milking and selling them, and what an hour on the pasture does to them.
import type { Cow, FarmActionResult, FarmSim } from "../../api/farm";
import type { AirSample } from "../../api/weather";
import type { Point } from "../../core/geometry";
import { clamp } from "../../core/math";
import { counted } from "../../core/text";
import { hoursPerDay } from "../../core/time";
import { farmLayout } from "../../core/valley/layout";
import { tintPalettes } from "../../engine/entities/tint-palettes";
import { groundUnderCow, isCalf } from "./cow-walk";
import { type FarmState, refusal } from "./farm-state";

// biome-ignore format: table
const cowNames: readonly string[] = [
  "Daisy", "Clover", "Buttercup", "Maple", "Hazel", "Juniper", "Pearl", "Bramble",
  "Rosie", "Mabel", "Otis", "Biscuit", "Poppy", "Willow", "Nutmeg", "Dot",
];

const { pasture } = farmLayout;
export const pastureCenter: Point = [(pasture.x0 + pasture.x1) / 2, (pasture.z0 + pasture.z1) / 2];

/** Below this a cow is called hungry. */
export const hungryBelow = 0.3;
/** Above this a cow counts as fed, and gives milk in the morning. */
const fedAbove = 0.25;
const hoursToStarve = 26;
/** The pasture feeds this many cows in full; a larger herd shares it. */
const pastureCarries = 6;
const milkHour = 6;

export function addCow(farm: FarmState): Cow {
  const { rng } = farm;
  const x = rng.range(pasture.x0 + 4, pasture.x1 - 4);
  const z = rng.range(pasture.z0 + 4, pasture.z1 - 4);
  const yaw = rng() * 6.28;
  const tint = rng.pick(tintPalettes.cow);
  const name = rng.pick(cowNames);
  // biome-ignore format: table
  const cow: Cow = {
    id: farm.nextCowId++, x, y: groundUnderCow(farm.world, x, z), z, yaw, tx: x, tz: z, wait: 0,
    hunger: 0.8, health: 1, milkReady: false, age: 0, phase: 0, moving: 0, tint, name,
  };
  farm.cows.push(cow);
  return cow;
}

/** Feeds the cow by hand. False when there is no feed. */
export function feedCow(farm: FarmState, cow: Cow): boolean {
  if (!farm.take("feed", 1)) return false;
  cow.hunger = 1;
  return true;
}

/** Answers the milk that the cow gave; the caller stows it. */
export function milkCow(cow: Cow): number {
  cow.milkReady = false;
  return cow.hunger > 0.5 ? 2 : 1;
}

export function interactCow(farm: FarmState, cow: Cow, item: string | null): FarmActionResult {
  const { name } = cow;
  if (item === "feed") {
    if (farm.count("feed") <= 0) return refusal("No feed left.");
    if (cow.hunger > 0.9) return refusal(`${name} isn't hungry.`);
    feedCow(farm, cow);
    return { ok: true, msg: `${name} munches happily.`, sound: "moo" };
  }
  if (isCalf(cow)) return refusal(`${name} is still a calf (${counted(Math.floor(cow.age * 10) / 10, "day")} old).`);
  if (!cow.milkReady) {
    return refusal(`${name}: ${cow.hunger < hungryBelow ? "hungry! " : ""}no milk until tomorrow morning.`);
  }
  const milk = milkCow(cow);
  farm.add("milk", milk);
  return { ok: true, msg: `Milked ${name}. +${milk} milk`, sound: "milk" };
}

/** The beef goes straight to the market. A cow that the market will not pay for stays in the herd. */
export function sellCow(farm: FarmState, cow: Cow, sim: FarmSim): { money: number; beef: number } | null {
  if (!farm.cows.includes(cow)) return null;
  const beef = cow.age >= 5 ? 4 : isCalf(cow) ? 1 : 3;
  const sale = sim.market.sell("beef", beef);
  if (!sale.ok) return null;
  farm.cows = farm.cows.filter((other) => other !== cow);
  sim.report({ type: "cow_sold" });
  return { money: sale.money, beef };
}

export interface PastureHour {
  hour: number;
  daytime: boolean;
  winter: boolean;
  air: AirSample;
}

/** One hour of the herd. The dead leave it, though they may still count among the fed. */
export function herdHour(farm: FarmState, { hour, daytime, winter, air }: PastureHour): { fed: number; dead: Cow[] } {
  const grass = clamp(2.2 * air.soil, 0.1, 1) * (winter ? 0.35 : 1) * (air.aqi > 200 ? 0.7 : 1);
  const grazed = daytime ? (0.072 * grass * pastureCarries) / Math.max(pastureCarries, farm.cows.length) : 0;
  let fed = 0;
  for (const cow of farm.cows) {
    cow.hunger = Math.min(1, Math.max(0, cow.hunger - 1 / hoursToStarve) + grazed);
    if (cow.hunger < 0.55 && farm.trough > 0) {
      farm.trough--;
      cow.hunger = 1;
    }
    if (cow.hunger > fedAbove) fed++;
    cow.age = olderByAnHour(cow.age);
    cow.health = air.aqi > 250 || cow.hunger === 0 ? cow.health - 0.01 : Math.min(1, cow.health + 0.005);
    if (hour === milkHour && !isCalf(cow) && cow.hunger > fedAbove) cow.milkReady = true;
  }
  const dead = farm.cows.filter((cow) => cow.health <= 0);
  if (dead.length > 0) farm.cows = farm.cows.filter((cow) => cow.health > 0);
  return { fed, dead };
}

/** Counted in hours, because 72 twenty-fourths add up to a hair under three days. */
function olderByAnHour(days: number): number {
  return (days * hoursPerDay + 1) / hoursPerDay;
}
