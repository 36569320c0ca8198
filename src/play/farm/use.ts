// The right mouse button on a block. What is aimed at speaks first (the stand, a bed, a ripe crop, an apple tree),
// and only then what is in the hand. A refusal changes nothing.

import type { BlockTarget, Cell, CropId, FarmActionResult, FarmSim } from "../../api/farm";
import { blockIds } from "../../core/blocks/registry";
import { blockCross, blockSet, blockSolid } from "../../core/blocks/tables";
import { itemNoun } from "../../core/items/counted";
import { clamp, finiteOr } from "../../core/math";
import { counted } from "../../core/text";
import { cropDefs, cropOfSeed, seedOf } from "./crops";
import { type FarmState, refusal, tileKey } from "./farm-state";
import { harvest } from "./harvest";
import { feedTree, pickApples } from "./orchard";
import { isAlive, isBare, isDead, isRipe, newTile, tilesAround } from "./tiles";

/**
 * Null means that the click does nothing and says nothing; a refusal tells the player why.
 */
type ItemUse = (farm: FarmState, target: BlockTarget, sim: FarmSim) => FarmActionResult | null;

/** The ground that can be tilled, and that takes saplings. */
export const soilBlocks = blockSet("grass", "dirt", "coarse_dirt", "podzol", "dry_grass");
/**
 * Tilled soil is not among `soilBlocks`, so the hoe looks here to tell "already tilled" from
 * ground that cannot be tilled.
 */
const farmlandBlocks = blockSet("farmland_dry", "farmland_wet");

const notYourLand = "That's not your land.";
/**
 * The most that one click asks of the pack. The trough gains what `take` answers.
 */
const feedPerFilling = 6;
/** Columns between two apple trees. */
const orchardSpacing = 4;

/**
 * Seeds are missing here because `use` sends them to `sow` first. An item without an entry does
 * nothing.
 */
const itemUses = new Map<string, ItemUse>([
  ["fence", setFence],
  ["hoe", hoe],
  ["can", water],
  ["sapling", plantSapling],
  ["apple_sapling", plantAppleTree],
  ["fertilizer", fertilize],
  ["sprinkler", placeSprinkler],
]);

/**
 * The slot is looked up late, so an empty hand can still harvest, pick apples, open the stand or
 * go to bed.
 */
export function use(farm: FarmState, slot: string | null, target: BlockTarget, sim: FarmSim): FarmActionResult | null {
  const { x, y, z, id } = target;
  if (id === blockIds.stand) return { open: "market" };
  if (id === blockIds.bed) return farm.isMine(x, z) ? { sleep: true } : refusal("That's someone else's bed.");
  const tile = farm.cropAtBlock(x, y, z);
  // The soil, the crop's cell and the upper cell of a tall crop all lead to the same tile, so a
  // ripe crop is harvested from any of them. Unripe and dead crops fall through to the item in
  // hand.
  if (tile && isRipe(tile)) return harvest(farm, tile, sim);
  const tree = farm.treeAt(x, y, z);
  // A tree with growth below 1 is still a sapling and is passed over. On a grown one, whatever is
  // held picks apples, except fertilizer.
  if (tree && tree.growth >= 1) return slot === "fertilizer" ? feedTree(farm, tree, sim) : pickApples(farm, tree, sim);
  // With anything else in hand the trough is an ordinary block, which is how the can gets to
  // refill there.
  if (id === blockIds.trough && slot === "feed") return fillTrough(farm);

  const item = farm.slotItem(slot);
  if (item === null) return null;
  const crop = cropOfSeed(item);
  return crop ? sow(farm, target, crop) : (itemUses.get(item)?.(farm, target, sim) ?? null);
}

function fillTrough(farm: FarmState): FarmActionResult {
  const feed = farm.take("feed", feedPerFilling);
  if (feed === 0) return refusal("No feed left. Buy more at the farm stand.");
  farm.trough += feed;
  return { ok: true, msg: `Filled the trough (+${feed} feed, ${farm.trough} in trough).`, sound: "till" };
}

/**
 * Every check comes before `take`, so a refused click costs no seed.
 */
function sow(farm: FarmState, { x, y, z }: Cell, crop: CropId): FarmActionResult | null {
  const tile = farm.tileAt(x, z);
  // A tile is found by its column alone, so the height must match too: either the soil itself or a
  // cell that its crop fills. A block elsewhere in the column does not count.
  if (!tile || (y !== tile.y && !farm.cropAtBlock(x, y, z))) {
    return refusal("Seeds need tilled soil. Use the hoe (1) first.");
  }
  // A living crop is left alone without a word, whereas a dead one needs the player to act.
  if (tile.crop) return isDead(tile) ? refusal("Clear the dead crop first (left click).") : null;
  const seed = seedOf(crop);
  if (farm.count(seed) <= 0) return refusal(`No ${itemNoun(seed, 0)} left.`);
  // Something other than a crop may stand on the soil, such as a fence post, and a crop's marker
  // would not replace it.
  if (!isBare(farm.world, tile)) return null;
  farm.take(seed, 1);
  farm.plant(tile, crop);
  return { ok: true, sound: "plant", action: "plant", detail: { x, y: tile.y, z, crop } };
}

/**
 * The post goes on top of the block aimed at, which must be solid and not itself a plant. A plant
 * in the post's cell is overwritten.
 */
function setFence(farm: FarmState, target: BlockTarget): FarmActionResult | null {
  const { x, y, z, id } = target;
  if (farm.count("fence") <= 0) return refusal("No fence left. Buy more at the farm stand.");
  if (!hasRoomAbove(farm, target) || !blockSolid[id] || blockCross[id]) return null;
  // Comparing heights forbids just the soil itself; another block in the same column may carry a
  // post.
  if (farm.tileAt(x, z)?.y === y) return refusal("Not on tilled soil.");
  if (farm.farmerIsIn(x, y + 1, z)) return refusal("Step back to set the post.");
  farm.take("fence", 1);
  farm.world.set(x, y + 1, z, blockIds.fence);
  // Kept by cell and not by column, unlike tiles and sprinklers, so the height of the post counts.
  farm.fences.add(farm.world.idx(x, y + 1, z));
  return { ok: true, sound: "till" };
}

/**
 * On a living crop the hoe pulls it up and leaves the tile tilled; on open soil it makes a new
 * tile. `use` has already harvested a ripe crop, so what is pulled up here is unripe.
 */
function hoe(farm: FarmState, target: BlockTarget, sim: FarmSim): FarmActionResult | null {
  const { x, y, z, id } = target;
  if (!farm.isMine(x, z)) return refusal(notYourLand);
  const planted = farm.cropAtBlock(x, y, z);
  if (planted?.crop && isAlive(planted)) {
    const label = cropDefs[planted.crop].label.toLowerCase();
    farm.clearTile(planted);
    const msg = `Pulled up the unripe ${label}. No harvest: wait for 100% growth to collect it.`;
    return { ok: true, msg, sound: "till" };
  }
  if (!soilBlocks[id]) return farmlandBlocks[id] ? refusal(`Already tilled. ${sowingHint(farm)}`) : null;
  const above = farm.world.get(x, y + 1, z);
  // Saplings and sprinklers are also recorded on the farm. Clearing their blocks here would leave
  // those records without anything standing in the world.
  if (!hasRoomAbove(farm, target) || above === blockIds.sapling || above === blockIds.sprinkler) return null;

  // A wild plant has to go, since `sow` accepts a tile only with air above it.
  farm.world.set(x, y + 1, z, blockIds.air);
  // Turned soil keeps four fifths of the ground's moisture, held between 0.1 and 0.7: 0.5 gives
  // 0.4, and 1 gives 0.7. Without a usable reading 0.4 is assumed, which gives 0.32.
  const tile = newTile(x, y, z, clamp(finiteOr(sim.sampleAir(x, z).soil, 0.4) * 0.8, 0.1, 0.7));
  farm.tiles.set(tileKey(x, z), tile);
  // This is the step that turns the ground into farmland, wet or dry by its moisture.
  farm.refreshCropBlock(tile);
  return { ok: true, sound: "till", action: "till", detail: { x, y, z } };
}

function sowingHint(farm: FarmState): string {
  const slot = farm.slotOf("seeds");
  // Slots count from 0 and keys from 1, so slot 2 is key 3, and the tenth slot, 9, is key 0.
  return slot < 0 ? "Plant seeds here." : `Plant seeds with ${(slot + 1) % 10}.`;
}

function water(farm: FarmState, target: BlockTarget): FarmActionResult {
  // Comes before the check for an empty can, or an empty one could never be refilled.
  if (target.id === blockIds.water || target.id === blockIds.trough) {
    farm.can = farm.canMax;
    return { ok: true, msg: "Watering can refilled.", sound: "splash" };
  }
  if (farm.can <= 0) return refusal("The can is empty. Refill it at the pond, trough or channel.");
  // The square of three by three around the target. Tiles at 0.98 or more are skipped, so that no
  // water is spent on soil that is as good as full.
  const thirsty = tilesAround(farm, target.x, target.z, 1).filter((tile) => tile.moist < 0.98);
  // One filling waters one tile. When the can runs short, the first tiles in row order get the
  // water and the rest stay as they were.
  const watered = thirsty.slice(0, farm.can);
  if (watered.length === 0) return { ...refusal("Nothing here needs water."), idle: true };
  for (const tile of watered) {
    tile.moist = 1;
    // Moisture alone does not change the block; the refresh makes the soil look wet.
    farm.refreshCropBlock(tile);
  }
  farm.can -= watered.length;
  farm.waterUsed += watered.length;
  return {
    ok: true,
    sound: "water",
    splash: [target.x + 0.5, target.y + 1, target.z + 0.5],
    action: "water",
    detail: { tiles: watered.map(({ x, y, z, crop }) => ({ x, y, z, crop })) },
  };
}

function plantSapling(farm: FarmState, target: BlockTarget, sim: FarmSim): FarmActionResult | null {
  const { x, y, z, id } = target;
  if (!soilBlocks[id]) return refusal("Saplings need grass or dirt.");
  if (!hasRoomAbove(farm, target)) return null;
  if (farm.count("sapling") <= 0) return refusal("No saplings left.");
  // Keeps one column free along every edge of the world: in a world 480 wide, x runs from 1 to
  // 478.
  if (x < 1 || z < 1 || x >= farm.world.W - 1 || z >= farm.world.D - 1) return null;
  setSapling(farm, target, "sapling", sim);
  // Filed under its column, with the height of the sapling's own cell and not of the ground.
  // `setSapling` places the block but leaves this record to its caller.
  farm.saplings.set(tileKey(x, z), { x, y: y + 1, z, growth: 0 });
  return { ok: true, msg: "Sapling planted. It will grow into a tree in about two days.", sound: "plant" };
}

function plantAppleTree(farm: FarmState, target: BlockTarget, sim: FarmSim): FarmActionResult | null {
  const { x, y, z, id } = target;
  if (!soilBlocks[id]) return refusal("Apple trees need grass or dirt.");
  if (!farm.isMine(x, z)) return refusal("Plant your apple trees on your own land.");
  if (!hasRoomAbove(farm, target)) return null;
  if (farm.count("apple_sapling") <= 0) return refusal("No apple saplings left.");
  // Both distances must be under 4 to be too close. A tree 3 columns off each way is refused,
  // while one 4 off along x is fine even in the same row.
  const isClose = (tree: Cell) => Math.abs(tree.x - x) < orchardSpacing && Math.abs(tree.z - z) < orchardSpacing;
  // Young apple trees count as well, because they join the orchard on planting. Plain saplings do
  // not.
  if ([...farm.orchard.values()].some(isClose)) return refusal("Too close to another apple tree. Give it four steps.");
  setSapling(farm, target, "apple_sapling", sim);
  farm.orchard.set(tileKey(x, z), { x, y: y + 1, z, growth: 0, picked: 0, fert: 0, apples: [] });
  const msg = "Apple sapling planted. In about a week it will be a tree, and it bears every autumn.";
  return { ok: true, msg, sound: "plant" };
}

/**
 * Checks nothing, so its callers must first have made sure of the soil, the room and the sapling
 * in the pack.
 */
function setSapling(farm: FarmState, { x, y, z }: Cell, item: string, sim: FarmSim): void {
  farm.take(item, 1);
  farm.world.set(x, y + 1, z, blockIds.sapling);
  farm.treesPlanted++;
  // A sapling that was dug up has been reported before. Each one set down again uses up one of
  // `dugUp` in silence, so moving one sapling about does not pass for many new trees.
  if (farm.dugUp > 0) farm.dugUp--;
  else sim.report({ type: "tree_planted", x, z });
}

function fertilize(farm: FarmState, { x, z }: Cell): FarmActionResult {
  if (!farm.tileAt(x, z)) return refusal("Fertilizer goes on tilled soil.");
  // One unit serves the whole square, up to nine tiles. It is taken after the tile is found, so a
  // miss costs nothing.
  if (!farm.take("fertilizer", 1)) return refusal("No fertilizer left.");
  farm.fertUsed++;
  const tiles = tilesAround(farm, x, z, 1);
  // Set and not added up, so a second helping makes a tile no richer.
  for (const tile of tiles) tile.fert = 1;
  const msg = `Fertilized ${counted(tiles.length, "tile")} (+35% growth). Runoff feeds algae in the lake.`;
  return { ok: true, msg, sound: "plant" };
}

function placeSprinkler(farm: FarmState, { x, y, z, id }: BlockTarget): FarmActionResult | null {
  if (farm.count("sprinkler") <= 0) return refusal("No sprinklers. Buy one at the farm stand.");
  if (!farm.isMine(x, z)) return refusal(notYourLand);
  // Stricter than the fence: a plant above the block is not replaced but stops the sprinkler,
  // without a message.
  if (!blockSolid[id] || blockCross[id] || farm.world.get(x, y + 1, z) !== blockIds.air) return null;
  farm.take("sprinkler", 1);
  farm.world.set(x, y + 1, z, blockIds.sprinkler);
  farm.sprinklers.set(tileKey(x, z), { x, y: y + 1, z });
  return { ok: true, msg: "Sprinkler placed. It waters a 5×5 area every 6 hours.", sound: "till" };
}

/** Air, or a plant that may be replaced. */
function hasRoomAbove({ world }: FarmState, { x, y, z }: Cell): boolean {
  // Callers put their own block straight into this cell, so a plant that passes here is lost and
  // nothing of it goes to the pack.
  const above = world.get(x, y + 1, z);
  return above === blockIds.air || blockCross[above] !== 0;
}
