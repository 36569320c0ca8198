// The apple trees through the year: blossom in spring, green fruit in summer, one picking in autumn.
import type { AppleStage, FarmActionResult, FarmLand, FarmSim, OrchardTree } from "../../api/farm";
import { blockIds } from "../../core/blocks/registry";
import { clamp01 } from "../../core/math";
import { daysPerSeason, hoursPerDay, type SimTime, seasons } from "../../core/time";
import { type FarmState, refusal } from "./farm-state";
import { fairNote, harvestSounds, prizeNote, recordHarvest } from "./harvest";
import { tierOf } from "./tiles";

/** By season. */
const nothingToPick = [
  "In blossom. Apples in autumn.",
  "Green apples, not ripe yet. Pick them in autumn.",
  "You picked this tree already. More next autumn.",
  "Nothing on it in winter. Blossom comes in spring, apples in autumn.",
];

/** How far a grown tree's blocks reach from its foot. */
const crownReach = 2;
const treeHeight = 5;

/**
 * A young tree answers for its own cell alone. A grown one answers for wood or leaves in a box 5
 * by 5 wide and 6 high, counted from the foot. Where two crowns overlap, the tree that comes first
 * in the map wins.
 */
export function treeAt({ orchard, world }: FarmLand, x: number, y: number, z: number): OrchardTree | null {
  const block = world.get(x, y, z);
  const isWood = block === blockIds.log || block === blockIds.leaves;
  for (const tree of orchard.values()) {
    const away = Math.max(Math.abs(x - tree.x), Math.abs(z - tree.z));
    const up = y - tree.y;
    if (tree.growth < 1 ? away === 0 && up === 0 : isWood && away <= crownReach && up >= 0 && up <= treeHeight) {
      return tree;
    }
  }
  return null;
}

export function appleStage(tree: OrchardTree | null, time: Readonly<SimTime> | null): AppleStage {
  if (!tree || tree.growth < 1 || !time) return { blossom: 0, fruit: 0, ripe: 0 };
  const { season } = time;
  // Starts at 0: the first day of the year at noon gives 0.5.
  const dayOfYear = season * daysPerSeason + time.dayOfSeason - 1 + time.hour / hoursPerDay;
  /** Rises from a day in summer to 1 when autumn begins, and stays there until winter. */
  const swelling = (fromDay: number) =>
    season === seasons.winter ? 0 : clamp01((dayOfYear - fromDay) / (2 * daysPerSeason - fromDay));
  // Blossom peaks at day 3 and is gone by day 6; at 4.5 it is 0.5. Fruit starts to swell at day 9
  // and ripens from day 11, and both reach 1 as autumn begins. Picking clears the fruit for the
  // rest of that year.
  return {
    blossom: Math.max(0, 1 - Math.abs(dayOfYear - 3) / 3),
    fruit: tree.picked === time.year ? 0 : swelling(9),
    ripe: swelling(11),
  };
}

export function pickApples(farm: FarmState, tree: OrchardTree, sim: FarmSim): FarmActionResult {
  const { time } = sim;
  // A tree already picked this year has no fruit, so in autumn the refusal is the one about having
  // picked it.
  if (time.season !== seasons.autumn || appleStage(tree, time).fruit === 0) return refusal(nothingToPick[time.season]);

  // With a draw from 0 to 1, an unfed tree gets 0.5 to 0.64 and one fed this year 0.86 to 1.
  const appleQuality = clamp01(0.5 + (tree.fert === time.year ? 0.36 : 0) + 0.14 * farm.rng());
  const tier = tierOf(appleQuality);
  // Unfed trees thus give 8 apples and fed ones 9 or 10, with two more at the top tier.
  const apples = 5 + Math.round(5 * appleQuality) + (tier === 2 ? 2 : 0);
  tree.picked = time.year;
  farm.add("apple", apples);
  if (tier === 2) farm.addPrize("apple", apples);
  const { entry } = recordHarvest(farm, sim, "apple", apples, appleQuality, false);
  return {
    ok: true,
    msg: `+${apples} apples${prizeNote(tier)}${fairNote(entry)}`,
    sound: harvestSounds[tier],
    pop: { item: "apple", n: apples, x: tree.x + 0.5, y: tree.y + 2.5, z: tree.z + 0.5, tier, crop: "apple", tree },
  };
}

export function feedTree(farm: FarmState, tree: OrchardTree, sim: FarmSim): FarmActionResult {
  const { year } = sim.time;
  // Tested before fertilizer is taken, so a refusal costs nothing. Storing the year, not a flag,
  // lets the feed lapse by itself when the next year comes.
  if (tree.fert === year) return refusal("This tree has had its feed this year.");
  if (!farm.take("fertilizer", 1)) return refusal("No fertilizer left.");
  farm.fertUsed++;
  tree.fert = year;
  return { ok: true, msg: "Fed the apple tree. Bigger, better apples this autumn.", sound: "plant" };
}
