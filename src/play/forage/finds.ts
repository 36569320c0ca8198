// What the use key finds at the block under the crosshair. The soft finds lie on common ground such as grass and sand,
// and so give way to the net, the traps and any door.

import type { Cell } from "../../api/farm";
import type { RayHit } from "../../api/player";
import { blockIds } from "../../core/blocks/registry";
import { happens, randomEntry, randomWhole } from "../../core/chance";
import { baitKeys, tackleDefs } from "../../core/fish/tackle";
import { withArticle } from "../../core/text";
import { seasons } from "../../core/time";
import type { Search } from "./forager";
import { baitCount, type Forager, plentyOf } from "./forager";
import { birdy, isCricketSeason, isNight, isStillWater, waterNear, wetOut } from "./surroundings";
import { forageBlocks } from "./tables";

const stoneReach = 4.5;
const hoursOfWashUp = 36;
const gotAway = "The hoppers got away.";
const nothingTonight = "Nothing more here tonight.";

/**
 * The kind is part of the key, so spending one sort of find at a block leaves the other sorts
 * there untouched.
 */
const blockSpot = (kind: string, { x, y, z }: Cell) => `${kind}:${x},${y},${z}`;
/** One spot for a square of `size` columns. */
const patchSpot = (kind: string, { x, z }: Cell, size: number) =>
  `${kind}:${Math.floor(x / size)},${Math.floor(z / size)}`;

export function findAt(forager: Forager, hit: RayHit): boolean {
  // A stone in reach beside a creek or river is dealt with here to the end, and the use key counts
  // as answered even if it is winter or the stone was turned before. Other stones go on to the
  // shore search.
  if (forageBlocks.stone.has(hit.id) && hit.dist <= stoneReach) {
    const type = waterNear(forager, hit, 1)?.type;
    if (type === "creek" || type === "mtcreek" || type === "river") {
      flipStone(forager, hit);
      return true;
    }
  }
  // The first search that applies is the only one tried. If its draw fails, the later ones get no
  // turn.
  const search = shoreSearch(forager, hit) ?? woodSearch(forager, hit) ?? fieldSearch(forager, hit);
  return search !== null && forager.spot(search);
}

/**
 * Lures and feathers are looked for only where no night or long grass search applies, since a
 * search that does apply gives the final answer.
 */
export function softFind(forager: Forager, hit: RayHit): boolean {
  const search = isNight(forager) ? nightSearch(forager, hit) : longGrassSearch(forager, hit);
  return search ? forager.spot(search) : findLure(forager, hit) || findFeathers(forager, hit);
}

/**
 * The order matters: the spot is spent only when the stone is really turned, so someone turned
 * away with a full supply can come back to it the same day.
 */
function flipStone(forager: Forager, stone: Cell): void {
  const spot = blockSpot("stone", stone);
  if (forager.inWinter) forager.say("The water is too cold. The crayfish are buried deep till spring.");
  else if (forager.isSpent(spot)) forager.say("You already turned that stone over today.");
  else if (forager.full("crayfish")) forager.say(plentyOf("crayfish"));
  else {
    forager.spend(spot);
    lookUnderStone(forager);
  }
}

function lookUnderStone(forager: Forager): void {
  // One draw settles it: below 0.5 it is crayfish, from there to 0.62 a minnow, and the remaining
  // 38% nothing. A minnow that `give` does not take also ends as nothing.
  const draw = Math.random();
  if (draw < 0.5) {
    // `flipStone` has already turned away a full supply of crayfish, so there is room for at least
    // one here.
    const count = baitCount("crayfish", forager.give("crayfish", randomWhole(1, 2)));
    forager.say(`Found ${count} under the stone.`, 3, "pickup");
  } else if (draw < 0.62 && forager.give("minnow", 1) > 0) {
    const sculpin = "A sculpin darts out from under the stone and you grab it. Kept alive as bait (+1 minnow).";
    forager.say(sculpin, 3.5, "pickup");
  } else {
    forager.say("Nothing under this one.");
    forager.game.audio.play("dig", { vol: 0.4 });
  }
}

// biome-ignore format: one search a paragraph
function shoreSearch(forager: Forager, hit: RayHit): Search | null {
  const { inWinter } = forager;
  // The shell bed and the harbor pilings share these odds and differ only in their words. `as
  // const` keeps the bait a literal and the units a pair; without it they would widen to a plain
  // string and a list of numbers.
  const mussels = { spot: blockSpot("mussel", hit), bait: "mussel", chance: inWinter ? 0.3 : 0.6, units: [2, 4] } as const;
  if (hit.id === blockIds.shells) {
    return { ...mussels, found: (count) => `Found ${count} in the shell bed.`, missed: "Only empty shells here." };
  }

  const rock = forageBlocks.stone.has(hit.id);
  const water = rock || forageBlocks.shore.has(hit.id) ? waterNear(forager, hit, 2) : null;
  // Harbor water is taken first, so rocks there give mussels and never crabs.
  if (water?.type === "harbor") {
    return { ...mussels, found: (count) => `Pried ${count} off the pilings.`, missed: "Just barnacles here." };
  }

  // With no water near, `water` is null and this ends the search too. What remains is rock or
  // driftwood by the salt water.
  if (!water?.salt || !(rock || hit.id === blockIds.drift_planks)) return null;
  return {
    spot: blockSpot("crab", hit), bait: "greencrab", chance: inWinter ? 0.2 : 0.5, units: [1, 2],
    found: (count) => `Found ${count} under the ${rock ? "rocks" : "driftwood"}.`, missed: "Only a scuttle and a splash.",
  };
}

// biome-ignore format: one search a paragraph
function woodSearch({ inWinter }: Forager, hit: RayHit): Search | null {
  if (hit.id === blockIds.log_pile) {
    return {
      spot: blockSpot("grub", hit), bait: "grub", chance: inWinter ? 0.25 : 0.55, units: [1, 3],
      found: (count) => `Found ${count} under the log pile.`, missed: "Nothing under this log pile.",
      used: "You already rolled these logs today.",
    };
  }

  // Sawdust is spent by squares of 2 by 2 columns at whatever height: x 6 or 7 with z 10 or 11 all
  // give `grub:3,5`. Rounding down keeps the squares even below zero, where x -1 and -2 both give
  // -1.
  if (hit.id !== blockIds.sawdust) return null;
  return {
    spot: patchSpot("grub", hit, 2), bait: "grub", chance: inWinter ? 0.2 : 0.45, units: [1, 3],
    found: (count) => `Found ${count} in the sawdust.`, missed: "Just sawdust.",
  };
}

// biome-ignore format: one search a paragraph
function fieldSearch(forager: Forager, hit: RayHit): Search | null {
  const dead = hit.id === blockIds.dead_crop;
  const tile = dead || hit.id === blockIds.crop ? forager.game.farm.cropAtBlock(hit.x, hit.y, hit.z) : null;
  // A dead crop block counts even if the farm knows no tile there. A block that still looks like a
  // crop counts once its health has run out.
  if (dead || (tile && tile.health <= 0)) {
    const pumpkin = tile?.crop === "pumpkin";
    return {
      spot: patchSpot("grub", hit, 1), bait: "grub", chance: pumpkin ? 0.85 : 0.5, units: pumpkin ? [3, 5] : [1, 3],
      found: (count) => `Found ${count} in the ${pumpkin ? "rotten pumpkin" : "rotting crop"}.`,
      missed: "Nothing living in it yet.",
    };
  }

  // A tile that gets this far is alive, so this is standing wheat more than half grown. Crickets
  // in it, as in hay, are caught only by day and in their season.
  const straw = forageBlocks.hay.has(hit.id) || (tile?.crop === "wheat" && tile.growth > 0.5);
  if (!straw || isNight(forager) || !isCricketSeason(forager)) return null;
  const place = hit.id === blockIds.hay ? "the hay" : hit.id === blockIds.dry_grass ? "the dry grass" : "the wheat";
  return {
    spot: patchSpot("cricket", hit, 2), bait: "cricket", chance: 0.6, units: [1, 3],
    found: (count) => `Caught ${count} in ${place}.`, missed: gotAway,
  };
}

// biome-ignore format: one search a paragraph
function nightSearch(forager: Forager, hit: RayHit): Search | null {
  // On summer nights still water within reach comes before the wet grass, so a lawn beside a pond
  // gives frogs and not nightcrawlers. The block that was hit plays no part in it.
  if (forager.season === seasons.summer && isStillWater(waterNear(forager, hit, 3)?.type)) {
    return {
      spot: patchSpot("frog", hit, 4), bait: "frog", chance: 0.45, units: [1, 1],
      found: () => "Caught a frog at the water's edge.", missed: "Something plops into the water. Missed it.",
      used: nothingTonight,
    };
  }

  if (forager.inWinter || !forageBlocks.grass.has(hit.id) || !wetOut(forager, hit)) return null;
  return {
    spot: patchSpot("crawler", hit, 3), bait: "nightcrawler", chance: 0.7, units: [2, 5],
    found: (count) => `Found ${count} in the wet grass.`, missed: "They pulled back into their holes. Try another patch.",
    used: nothingTonight,
  };
}

// biome-ignore format: one search a paragraph
function longGrassSearch(forager: Forager, hit: RayHit): Search | null {
  // There is no test for daylight here because `softFind` calls this only when it is not night.
  if (hit.id !== blockIds.tall_grass || !isCricketSeason(forager)) return null;
  return {
    spot: patchSpot("cricket", hit, 2), bait: "cricket", chance: 0.5, units: [1, 2],
    found: (count) => `Caught ${count} in the long grass.`, missed: gotAway,
  };
}

function findLure(forager: Forager, hit: RayHit): boolean {
  const { sim, fishing } = forager.game;
  if (!forageBlocks.sand.has(hit.id) || sim.time.totalHours - forager.lastStorm > hoursOfWashUp) return false;
  // `glance` has to come last, as it spends the patch. Asked before the water, it would use up
  // sand that could never have held a lure.
  if (!waterNear(forager, hit, 5)?.salt || !glance(forager, "lure", hit, 0.3)) return false;
  const lure = randomEntry(baitKeys.filter((id) => tackleDefs[id].kind === "lure"));
  fishing.giveBait(lure, forager.tally("lure", 1));
  const named = withArticle(tackleDefs[lure].label.toLowerCase());
  forager.say(`Washed up after the storm: ${named}, still good.`, 3.5, "pickup");
  return true;
}

function findFeathers(forager: Forager, hit: RayHit): boolean {
  // The same order holds for feathers: the patch is spent only once birds are known to frequent
  // the place.
  if (hit.id === blockIds.water || !birdy(forager, hit) || !glance(forager, "feather", hit, 0.35)) return false;
  const count = baitCount("feather", forager.giveItem("feather", randomWhole(1, 2), "feather"));
  forager.say(`Picked up ${count}. Good for tying flies.`, 3, "pickup");
  return true;
}

/** A search that says nothing when it fails. */
function glance(forager: Forager, find: "lure" | "feather", cell: Cell, chance: number): boolean {
  const spot = patchSpot(find, cell, 4);
  if (forager.isSpent(spot) || forager.full(find)) return false;
  // Spent before the draw, so a failed glance cannot be repeated until it succeeds. With a full
  // supply the patch stays unspent.
  forager.spend(spot);
  return happens(chance);
}
