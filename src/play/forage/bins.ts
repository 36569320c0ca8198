// The bins behind the places that sell food, and the dump.

import { happens, randomWhole } from "../../core/chance";
import type { Point, Rect } from "../../core/geometry";
import { distanceToRect, inRect, insideRect } from "../../core/geometry";
import { ownValue } from "../../core/json";
import { listed } from "../../core/text";
import { fixedBuilding } from "../../core/valley/buildings";
import { lotDef } from "../../core/valley/lots";
import { baitCount, type Forager } from "./forager";
import type { BinLoot, FoundBait } from "./tables";
import { binLootSources } from "./tables";

const binMetres = 4;
const dumpLot = "si_1";
const dumpNames: Readonly<Record<string, string>> = { landfill: "the landfill", recycling: "the recycling yard" };

/** True when the player stands at bins or on the dump. */
export function raidBins(forager: Forager): boolean {
  const { sim, player } = forager.game;
  const [x, , z] = player.pos;
  // The first place that fits wins, and it ends the search even when its bins are already spent,
  // since `raid` then says so.
  for (const { id, use, loot } of binLootSources) {
    const lot = use ? sim.lots[id] : null;
    // An entry with a `use` is a town lot and counts only while it is built and put to that use.
    // One without is a fixed building and needs no such check.
    if (use && (lot?.status !== "built" || lot.use !== use)) continue;
    if (!isBehind(use ? lotDef(id) : fixedBuilding(id), x, z)) continue;
    raid(forager, id, withThe(lot ? lot.name : fixedBuilding(id).name), loot);
    return true;
  }

  if (!insideRect(lotDef(dumpLot), x, z, 2)) return false;
  const dump = sim.lots[dumpLot];
  // Until the lot is built up it is the old dump. Built for a use that `dumpNames` lacks, it has
  // no name, and the answer is false.
  const name = dump?.status === "built" ? ownValue(dumpNames, dump.use ?? "") : "the old town dump";
  if (name) raid(forager, "dump", name, "dump");
  return name !== undefined;
}

/**
 * With the door on the low z side and a back wall at z 20, a player at z 23 is 3 metres off and
 * counts, while one at z 25 does not. Standing inside never counts.
 */
function isBehind(place: Rect & { door: Point }, x: number, z: number): boolean {
  return !inRect(place, x, z) && distanceToRect(backWall(place), x, z) <= binMetres;
}

/** The edge opposite the door, as a rectangle without depth. */
function backWall({ x0, z0, x1, z1, door }: Rect & { door: Point }): Rect {
  // The z sides are tested first, so a door at a corner belongs to a z side. A door that fits none
  // of the three tests is taken to be on the high x side.
  if (door[1] <= z0) return { x0, x1, z0: z1, z1 };
  if (door[1] >= z1) return { x0, x1, z0, z1: z0 };
  return door[0] <= x0 ? { x0: x1, x1, z0, z1 } : { x0, x1: x0, z0, z1 };
}

/**
 * "Diner" becomes "the Diner", a name that already starts with "The" stays as it is, and a missing
 * one becomes "the shop".
 */
function withThe(name: string | null): string {
  if (!name) return "the shop";
  return /^the /i.test(name) ? name : `the ${name}`;
}

function raid(forager: Forager, id: string, name: string, loot: BinLoot): void {
  const spot = `bin:${id}`;
  const atDump = loot === "dump";
  if (forager.isSpent(spot)) {
    const pickedOver = atDump ? `You've picked over ${name} today.` : `The bins behind ${name} are picked over.`;
    forager.say(`${pickedOver} Try again tomorrow.`);
    return;
  }
  // Spent before the loot is drawn, so a visit that turns up nothing uses up the spot as well.
  forager.spend(spot);
  const finds = gather(forager, loot);
  if (finds.length === 0) forager.say(`Nothing worth taking from ${name} today.`);
  else forager.say(`${atDump ? "At" : "Behind"} ${name}: ${listed(finds)}.`, 3.5, "pickup");
}

/** Hands the loot over, and answers it in words. */
function gather(forager: Forager, loot: BinLoot): string[] {
  const finds: string[] = [];
  const bait = (id: FoundBait, least: number, most: number, words = (count: string) => count) => {
    // `n` is what `give` reports, not what was drawn, so the message names only bait that was
    // handed over, and nothing at 0.
    const n = forager.give(id, randomWhole(least, most));
    if (n > 0) finds.push(words(baitCount(id, n)));
  };
  const junk = (item: string, words: string) => {
    // Each piece of junk has its own draw: both turn up in 9% of the raids and neither in 49%, if
    // there is room for them.
    if (happens(0.3) && forager.giveItem(item, 1)) finds.push(words);
  };

  if (loot === "diner") {
    bait("hotdog", 2, 4);
    if (happens(0.5)) bait("dough", 3, 6, () => "some stale bread");
  } else if (loot === "market") bait("shrimp", 3, 6, (count) => `${count}, a little past their date`);
  else if (loot === "fish") bait("scraps", 3, 6);
  else {
    if (forager.inWinter) bait("maggot", 2, 3);
    else bait("maggot", 5, 10);
    junk("old_spoon", "an old spoon");
    junk("tin_can", "a tin can");
  }
  return finds;
}
