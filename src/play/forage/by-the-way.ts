// Bait that turns up during other work: under the hoe, in a broken block, and on the legs of a wader.
import type { BlockTarget, Cell, FarmActionResult } from "../../api/farm";
import { blockIds } from "../../core/blocks/registry";
import { happens, randomWhole } from "../../core/chance";
import { baitCount, type Forager } from "./forager";
import { isCricketSeason, isStillWater, waterAt, waterNear, wetOut } from "./surroundings";
import type { FoundBait } from "./tables";
import { forageBlocks } from "./tables";

type Unearthed = [bait: FoundBait, chance: number, least: number, most: number, where: string];

const secondsBetweenLeeches = 2.5;

/**
 * Winter sets the chance to 0.1 whatever the soil, but wet soil still gives the larger handful.
 * The note is added after the hoe's own message, so that one is kept.
 */
export function hoeForWorms(forager: Forager, result: FarmActionResult, soil: Cell): void {
  const wet = wetOut(forager, soil);
  if (!happens(forager.inWinter ? 0.1 : wet ? 0.55 : 0.3)) return;
  const worms = forager.give("worm", wet ? randomWhole(2, 4) : randomWhole(1, 3));
  if (worms === 0) return;
  const note = `+${baitCount("worm", worms)} for fishing${wet ? " (the soil is wet, they're near the top)" : ""}`;
  result.msg = result.msg ? `${result.msg} ${note}` : note;
}

export function siftBrokenBlock(forager: Forager, block: BlockTarget, deadwood: boolean): void {
  // A block gives one kind of find at most. The shore is tried only when the wood and hay rules
  // have nothing for it, which also saves the search for water.
  const find = inWoodOrHay(forager, block.id, deadwood) ?? inSeaShore(forager, block);
  if (!find) return;
  const [bait, chance, least, most, where] = find;
  // Bad luck and a `give` of 0 end the same way, without a word.
  const units = happens(chance) ? forager.give(bait, randomWhole(least, most)) : 0;
  if (units > 0) forager.later(`Found ${baitCount(bait, units)} ${where}.`);
}

export function wade(forager: Forager, dt: number): void {
  // The timer runs and restarts whether or not the player is wading, so the checks below run once
  // in 2.5 seconds rather than at each call. At a chance of 0.12 a leech comes about every 21
  // seconds of steady wading.
  forager.wadeT -= dt;
  if (forager.wadeT > 0) return;
  forager.wadeT = secondsBetweenLeeches;
  const { mode, driving, anchored, player, world } = forager.game;
  const wading = player.inWater && !player.headInWater && !player.dead;
  if (mode !== "farmer" || driving || anchored || !wading || forager.inWinter) return;

  const [x, y, z] = player.pos.map(Math.floor);
  // Water in both cells below the player's own means it is too deep to stand, so no leech gets at
  // the legs.
  const swimming = world.get(x, y - 1, z) === blockIds.water && world.get(x, y - 2, z) === blockIds.water;
  if (swimming || !isStillWater(waterAt(forager, { x, y, z }).type)) return;
  forager.roll();
  if (!happens(0.12) || forager.give("leech", 1) === 0) return;
  forager.say("A leech latched onto your leg. You pull it off and keep it for bait (+1 leech).", 3.5);
}

function inWoodOrHay(forager: Forager, id: number, deadwood: boolean): Unearthed | null {
  const { inWinter } = forager;
  if (deadwood && forageBlocks.log.has(id)) return ["grub", inWinter ? 0.3 : 0.65, 2, 4, "in the rotten stump"];
  if (id === blockIds.log_pile) return ["grub", inWinter ? 0.25 : 0.5, 1, 3, "in the log pile"];
  if (id === blockIds.sawdust) return ["grub", 0.4, 1, 3, "in the sawdust"];
  // Out of cricket season hay and dry grass answer null, like a block that holds nothing.
  if ((id !== blockIds.hay && id !== blockIds.dry_grass) || !isCricketSeason(forager)) return null;
  return ["cricket", 0.5, 1, 3, id === blockIds.hay ? "in the hay" : "in the dry grass"];
}

function inSeaShore(forager: Forager, block: BlockTarget): Unearthed | null {
  // Water is looked for only around blocks that can be dug for bait. Without salt water within
  // reach nothing below applies, shells included.
  const water = forageBlocks.digging.has(block.id) ? waterNear(forager, block, 2) : null;
  if (!water?.salt) return null;
  if (block.id === blockIds.shells) return ["clam", 0.5, 1, 2, "in the sand"];
  const { inWinter } = forager;
  // This has to come before the test for soaked ground, or harbor mud beside the water would give
  // sand fleas.
  if (water.type === "harbor") return ["bloodworm", inWinter ? 0.2 : 0.55, 2, 4, "in the harbor mud"];
  // Ground is soaked if it is wet sand or has water of whatever kind right beside it. Sand a step
  // further from the sea falls through to the clams.
  const soaked = block.id === blockIds.wet_sand || waterNear(forager, block, 1) !== null;
  if (soaked) return ["sandflea", inWinter ? 0.15 : 0.6, 2, 4, "in the wet sand"];
  return forageBlocks.sand.has(block.id) ? ["clam", 0.3, 1, 2, "in the sand"] : null;
}
