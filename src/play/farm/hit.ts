// The left mouse button on a block: harvesting, taking back what the player set down, and picking wild plants.

import type { BlockTarget, Cell, FarmActionResult, FarmSim } from "../../api/farm";
import { blockDefs, blockIds } from "../../core/blocks/registry";
import { blockSet } from "../../core/blocks/tables";
import { countedItem } from "../../core/items/counted";
import { wildRegion } from "../../core/valley/layout";
import { cropDefs } from "./crops";
import { type FarmState, refusal, tileKey } from "./farm-state";
import { harvest } from "./harvest";
import { careWord, isDead, isPlanted, isRipe, type PlantedTile } from "./tiles";

/** Each gives the item of its own name. */
// biome-ignore format: table
const pickablePlants = blockSet(
  "flower_red", "flower_yellow", "flower_blue", "flower_white", "flower_purple",
  "reeds", "cattail", "lily_pad", "marsh_orchid",
);
/**
 * These are pulled up rather than picked: the block goes, and only some of them give anything.
 */
const weeds = blockSet("tall_grass", "bush", "fern", "flower_wilted", "beach_grass");

/** Whether a block is a wild plant that comes away by hand. */
export function isWildPlant(id: number): boolean {
  // An id in neither table gives no 1, and the comparison turns that into a plain false.
  return (pickablePlants[id] || weeds[id]) === 1;
}

const wheatSeedChance = 0.12;

/**
 * Tries the crop first, so a planted tile is treated as a crop whatever its block is. Null means
 * that the block is nothing this click can take.
 */
export function hit(farm: FarmState, target: BlockTarget, sim: FarmSim): FarmActionResult | null {
  const { x, y, z, id } = target;
  const tile = farm.cropAtBlock(x, y, z);
  if (tile && isPlanted(tile)) return hitCrop(farm, tile, sim);
  if (id === blockIds.sprinkler) return takeBack(farm, target, "sprinkler", "Picked up the sprinkler.");
  // Only a fence post that the farm has on record comes up; any other falls through to null.
  if (id === blockIds.fence && farm.fences.has(farm.world.idx(x, y, z))) {
    return takeBack(farm, target, "fence", "Picked up the fence post.");
  }
  if (id === blockIds.sapling) return digUpSapling(farm, target);
  if (pickablePlants[id]) return pickPlant(farm, target, sim);
  return weeds[id] ? pullWeed(farm, target) : null;
}

function hitCrop(farm: FarmState, tile: PlantedTile, sim: FarmSim): FarmActionResult | null {
  // Called without a cargo, so the yield goes to the farm's own goods. A giant pumpkin may still
  // be refused for lack of room.
  if (isRipe(tile)) return harvest(farm, tile, sim);
  if (isDead(tile)) {
    farm.clearTile(tile);
    return { msg: "Cleared the dead crop." };
  }
  // Rounded down, so a crop at 0.996 reads 99% and never shows 100% too early.
  const progress = `${cropDefs[tile.crop].label}: ${Math.floor(tile.growth * 100)}% grown`;
  return refusal(`${progress} — not ripe yet. Wait for 100%, then left-click to harvest. ${careWord(tile)}.`);
}

/**
 * Whether the block may be taken is settled by the callers; nothing is checked here.
 */
function takeBack(farm: FarmState, { x, y, z }: Cell, item: string, msg: string): FarmActionResult {
  farm.world.set(x, y, z, blockIds.air);
  farm.forgetBlock(x, y, z);
  farm.add(item, 1);
  return { msg };
}

function digUpSapling(farm: FarmState, target: Cell): FarmActionResult | null {
  const key = tileKey(target.x, target.z);
  const appleTree = farm.orchard.get(key);
  // The orchard holds grown trees as well, and only one still below full growth counts as a
  // sapling.
  const isApple = appleTree !== undefined && appleTree.growth < 1;
  // The delete is also the test: a sapling in neither record gives false, and the block and the
  // counts stay as they are.
  if (!(isApple ? farm.orchard : farm.saplings).delete(key)) return null;
  farm.treesPlanted = Math.max(0, farm.treesPlanted - 1);
  farm.dugUp++;
  return isApple
    ? takeBack(farm, target, "apple_sapling", "Dug up the apple sapling.")
    : takeBack(farm, target, "sapling", "Dug up the sapling.");
}

function pickPlant(farm: FarmState, { x, y, z, id }: BlockTarget, sim: FarmSim): FarmActionResult {
  const item = blockDefs[id].name;
  // Asked before the block is removed, so a full pack leaves the plant standing, and no orchid
  // pick is put to `wildOp`.
  if (farm.fits(item) < 1) return refusal("Your pack is full.");
  farm.world.set(x, y, z, blockIds.air);
  if (id === blockIds.marsh_orchid) {
    const verdict = sim.wildOp("pick", { place: wildRegion(x, z) });
    // A confiscated orchid is gone from the ground all the same, but never reaches the pack.
    if (verdict.confiscate) return { msg: verdict.msg };
  }
  farm.add(item, 1);
  return { ok: true, msg: `+${countedItem(1, item)}` };
}

function pullWeed(farm: FarmState, { x, y, z, id }: BlockTarget): FarmActionResult {
  farm.world.set(x, y, z, blockIds.air);
  // The chance is drawn for tall grass alone; other weeds use up no random number.
  if (id === blockIds.tall_grass && farm.rng.chance(wheatSeedChance)) {
    farm.add("seed_wheat", 1);
    return { ok: true, msg: "+1 wheat seed" };
  }
  const leaves = id === blockIds.bush ? 2 : id === blockIds.fern ? 1 : 0;
  // All or nothing: with room for one leaf, a bush gives none of its two. The weed is gone in
  // either case.
  if (leaves === 0 || farm.fits("leaves") < leaves) return { ok: true };
  farm.add("leaves", leaves);
  return { ok: true, msg: `+${countedItem(leaves, "leaves")}` };
}
