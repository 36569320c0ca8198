// Bringing in a crop. The order of the draws is fixed: the yield, the bonus for fine quality, the seed, the specimen.

import type { FairEntryResult } from "../../api/fair";
import type { CropId, FarmActionResult, FarmSim, FarmTile, Goods, QualityTier } from "../../api/farm";
import { countedItem } from "../../core/items/counted";
import { fairSpecimen } from "../../core/items/fair-classes";
import { cropDefs, cropItemOf, seedOf } from "./crops";
import { type FarmState, refusal } from "./farm-state";
import { addUnits } from "./stores";
import { isPlanted, isRipe, type PlantedTile, quality, tierOf } from "./tiles";

/** By quality tier. */
export const harvestSounds = ["harvest", "harvest2", "harvest3"] as const;

const fineBonusChance = 0.35;
const seedsInAGiant = 4;
/** A plant that bears again remembers this share of the care that it had. */
const careKeptByRegrowth = 0.3;

/** Null unless the crop is ripe and alive. A field hand needs no room in the pack, and loads their own `cargo`. */
export function harvest(
  farm: FarmState,
  tile: FarmTile,
  sim: FarmSim,
  byHand = false,
  cargo: Goods | null = null,
): FarmActionResult | null {
  if (!isPlanted(tile) || !isRipe(tile)) return null;
  const { x, y, z, crop, growth, health, color } = tile;
  const cropQuality = quality(tile);
  const tier = tierOf(cropQuality);
  const giant = crop === "pumpkin" && tile.giant === 1;
  const item = giant ? "giant_pumpkin" : cropItemOf(tile);
  if (giant && !byHand && farm.fits(item) < 1) return refusal("A giant pumpkin! Make room in your pack to lift it.");

  const drawnYield = drawYield(farm, tile, tier);
  const units = giant ? 1 : drawnYield;
  stow(farm, cargo, item, units, tier === 2 && !giant);
  const seeds = drawSeeds(farm, crop, giant);
  if (seeds > 0) stow(farm, cargo, seedOf(crop), seeds, false);
  const { measure, entry } = recordHarvest(farm, sim, crop, units, cropQuality, giant);
  regrowOrClear(farm, tile);

  const seedNote = seeds > 0 ? ` +${seeds} seed${seeds > 1 ? "s" : ""}` : "";
  const msg = giant
    ? `A giant pumpkin! ${measure} kg${entry?.record ? ", bigger than the valley record!" : ""}`
    : `+${countedItem(units, item)}${prizeNote(tier)}${seedNote}${fairNote(entry)}`;
  const kg = giant ? measure : 0;
  const pop = { item, n: units, x: x + 0.5, y: y + 1, z: z + 0.5, tier, crop, growth, health, giant, color, kg };
  return { ok: true, msg, sound: giant ? "giant" : harvestSounds[tier], pop };
}

/** Measures the harvest's best specimen for the fair, tells the town, and counts it. */
export function recordHarvest(
  farm: FarmState,
  sim: FarmSim,
  crop: CropId | "apple",
  units: number,
  cropQuality: number,
  giant: boolean,
): { measure: number; entry: FairEntryResult | null } {
  const specimen = fairSpecimen(crop, cropQuality, farm.rng(), giant);
  const entry = specimen && sim.fairOp("specimen", { crop, v: specimen.v, giant });
  sim.report({ type: "harvest", crop, qty: units });
  farm.stats.harvested += units;
  return { measure: specimen?.v ?? 0, entry };
}

export function prizeNote(tier: QualityTier): string {
  return tier === 2 ? ", prize quality" : "";
}

/** What a harvest's message adds when its specimen stands out. */
export function fairNote(entry: FairEntryResult | null): string {
  if (entry?.record) return ` · ${entry.label}, bigger than the valley record!`;
  return entry?.best && !entry.first ? ` · ${entry.label}, your best this year` : "";
}

function drawYield({ rng }: FarmState, { crop, health }: PlantedTile, tier: QualityTier): number {
  const [least, most] = cropDefs[crop].yield;
  const units = Math.max(1, Math.round(least + (most - least) * health * (0.6 + 0.4 * rng())));
  const bonus = tier === 2 || (tier === 1 && rng.chance(fineBonusChance));
  return bonus ? units + 1 : units;
}

function drawSeeds({ rng }: FarmState, crop: CropId, giant: boolean): number {
  const seeds = giant ? seedsInAGiant : 1;
  return rng.chance(cropDefs[crop].seedBack * seeds) ? seeds : 0;
}

function stow(farm: FarmState, cargo: Goods | null, item: string, units: number, prize: boolean): void {
  if (cargo) {
    addUnits(cargo.items, item, units);
    if (prize) addUnits(cargo.prize, item, units);
  } else {
    farm.add(item, units);
    if (prize) farm.addPrize(item, units);
  }
}

function regrowOrClear(farm: FarmState, tile: PlantedTile): void {
  const { regrow } = cropDefs[tile.crop];
  if (regrow === undefined) {
    farm.clearTile(tile);
    return;
  }
  tile.growth = regrow;
  tile.fert = 0;
  tile.cs *= careKeptByRegrowth;
  tile.cn *= careKeptByRegrowth;
  farm.refreshCropBlock(tile);
}
