/*
 * Plays through farm actions against a small test town and checks the messages, the pack, the
 * tiles and the blocks they leave behind. Every test builds its own `TestFarm`, so no goods or
 * events carry over from one to the next. Time moves in two ways: `liveHours` runs the hourly step
 * and so grows things, while setting `town.totalHours` jumps to a season without growing anything.
 * The harvest figures depend on the order of random draws, so an extra draw in the farm code would
 * change them.
 */
import { describe, expect, it } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import { makeRng } from "../../core/rng";
import { groundY, TestFarm } from "./test-farm";

/**
 * The cell over the soil, where crop markers, saplings and fence posts stand.
 */
const above = groundY + 1;
/**
 * Day 14, in hours on the town's clock.
 */
const autumn = 14 * 24;

it("takes a carrot from grass to the pack", () => {
  const farm = new TestFarm();
  farm.init();
  const use = (item: string) => farm.use(item, farm.aim(370, 490), farm.town);
  const hit = () => farm.hit(farm.aim(370, 490, above), farm.town);

  expect(use("seeds")?.msg).toBe("Seeds need tilled soil. Use the hoe (1) first.");
  // The calls run from left to right, and each needs the one before: no sowing without tilled
  // soil.
  expect([use("hoe")?.action, use("seeds")?.action, use("can")?.action]).toEqual(["till", "plant", "water"]);
  // One seed and one filling are gone. The can pays by the tile, and there is just one tile in its
  // square.
  expect([farm.count("seed_carrot"), farm.can]).toEqual([11, 39]);
  // Nothing has grown yet, so `cn` is 0 and the quality falls back to 0.6, which reads as "doing
  // all right".
  expect(hit()?.msg).toMatch(/^Carrots: 0% grown — not ripe yet\..* doing all right\.$/);
  farm.liveHours(20);
  use("can");
  farm.liveHours(14);
  // `hit` runs before `farm.count` is read, so `n` is compared with the pack after the harvest.
  expect(hit()?.pop).toMatchObject({ item: "carrot", n: farm.count("carrot"), tier: 1, x: 370.5, y: above });
  expect(farm.town.events).toEqual([{ type: "harvest", crop: "carrot", qty: farm.stats.harvested }]);
  expect(farm.world.get(370, above, 490)).toBe(blockIds.air);
});

// x 320 lies outside the farm, 380 is untouched grass, 370 is a moist bare tile and 371 holds dead
// wheat. The expected message also fixes the order of the checks: a sapling at 370 is refused for
// the soil before anyone counts saplings.
it.each([
  ["hoe", 320, "That's not your land."],
  ["apple_sapling", 320, "Plant your apple trees on your own land."],
  ["apple_sapling", 380, "No apple saplings left."],
  ["sprinkler", 380, "No sprinklers. Buy one at the farm stand."],
  ["fertilizer", 380, "Fertilizer goes on tilled soil."],
  ["can", 370, "Nothing here needs water."],
  ["hoe", 370, "Already tilled. Plant seeds with 3."],
  ["fence", 370, "Not on tilled soil."],
  ["sapling", 370, "Saplings need grass or dirt."],
  ["seed_potato", 370, "No seed potatoes left."],
  ["seeds", 371, "Clear the dead crop first (left click)."],
])("refuses %s at x %i and changes nothing", (item, x, msg) => {
  const farm = new TestFarm();
  farm.plot(370, 490);
  farm.plot(371, 490, "wheat", { health: 0 });
  // The save alone could miss a block that was changed, so the world's edit count is compared too.
  const before = [farm.serialize(), farm.world.editRev];
  expect(farm.use(item, farm.aim(x, 490), farm.town)).toMatchObject({ msg });
  expect([farm.serialize(), farm.world.editRev]).toEqual(before);
});

it("waters row by row while the can lasts", () => {
  const farm = new TestFarm();
  // Tile n lies at column n % 3 of row n / 3, the order in which `tilesAround` finds them. With 5
  // fillings the first row and two tiles of the second get water.
  const tiles = Array.from({ length: 9 }, (_, n) =>
    farm.plot(370 + (n % 3), 490 + Math.floor(n / 3), null, { moist: 0 }),
  );
  farm.can = 5;
  farm.use("can", farm.aim(371, 491), farm.town);
  expect([...tiles.map((tile) => tile.moist), farm.can]).toEqual([1, 1, 1, 1, 1, 0, 0, 0, 0, 0]);
});

it.each(["sprinkler", "fence", "sapling", "apple_sapling"])("gives back the %s that was set down", (item) => {
  const farm = new TestFarm();
  farm.add(item, 1);
  const before = farm.serialize();
  farm.use(item, farm.aim(370, 490), farm.town);
  expect(farm.serialize()).not.toEqual(before);
  farm.hit(farm.aim(370, 490, above), farm.town);
  // 1 for both kinds of sapling, 0 for the rest: a dug-up sapling is remembered so that planting
  // it again is not reported as a new tree.
  const dugUp = Number(item.includes("sapling"));
  expect([farm.serialize(), farm.world.get(370, above, 490)]).toEqual([{ ...before, dugUp }, blockIds.air]);
});

it("tells the town of one tree when one sapling is planted again and again, with a load between", () => {
  let farm = new TestFarm();
  farm.add("sapling", 2);
  const plant = (x: number) => farm.use("sapling", farm.aim(x, 490), farm.town);
  const digUp = (x: number) => farm.hit(farm.aim(x, 490, above), farm.town);
  // The first planting is reported and each digging up sets `dugUp` to 1, which the next planting
  // uses up in silence. The round ends with one still owed.
  for (const x of [370, 371, 372]) {
    plant(x);
    digUp(x);
  }
  expect(farm.town.events).toEqual([{ type: "tree_planted", x: 370, z: 490 }]);
  const saved = farm.serialize();
  farm = new TestFarm();
  farm.restore(saved);
  // The debt came through the save, so this planting is silent and the one after it is news.
  plant(373);
  plant(374);
  expect(farm.town.events).toEqual([{ type: "tree_planted", x: 374, z: 490 }]);
});

it("loses a protected orchid to the warden", () => {
  const farm = new TestFarm();
  farm.world.set(370, above, 490, blockIds.marsh_orchid);
  // The town both forbids the picking and takes the plant, so the orchid must be gone from the
  // world without reaching the pack.
  farm.town.wildOp = () => ({ ok: false, legal: false, confiscate: true, msg: "Fined." });
  expect(farm.hit(farm.aim(370, 490, above), farm.town)).toEqual({ msg: "Fined." });
  expect([farm.count("marsh_orchid"), farm.world.get(370, above, 490)]).toEqual([0, blockIds.air]);
});

describe("a harvest", () => {
  it("wins over any tool, and draws yield, seed and specimen in that order", () => {
    const farm = new TestFarm();
    const tile = farm.plot(370, 490, "tomato", { growth: 1, cs: 1, cn: 1, fert: 1 });
    // Replays the farm's own draws with the same seed. Planting a tomato draws nothing, so the
    // harvest gets the first three: a yield of 3 or 4, the chance of a seed, and a weight between
    // about 425 and 700 g.
    const draw = makeRng(18);
    const units = Math.round(1 + 2 * (0.6 + 0.4 * draw())) + 1;
    const seed = draw() < 0.15 ? " +1 seed" : "";
    const grams = Math.round(90 + 610 * (0.55 + 0.45 * draw()));
    farm.town.fairOp = (_op, { v }) => ({ best: true, first: false, record: false, label: `${v} g`, what: "" });

    expect(farm.use("hoe", farm.aim(370, 490), farm.town)).toMatchObject({
      msg: `+${units} tomatoes, prize quality${seed} · ${grams} g, your best this year`,
      sound: "harvest3",
    });
    expect(farm.prizeOf("tomato")).toBe(units);
    // The plant stays and grows on from 0.4. Its care is cut to 0.3 of 0.3, which is still a
    // quality of 1, and the fertilizer is spent.
    expect(tile).toMatchObject({ crop: "tomato", growth: 0.4, cs: 0.3, cn: 0.3, fert: 0 });
  });

  it("needs room only for a giant pumpkin", () => {
    const farm = new TestFarm();
    farm.plot(370, 490, "pumpkin", { growth: 1, giant: 1, cs: 1, cn: 1 });
    // With the goods a new farm starts with, this leaves no room for the giant; one stone less
    // does.
    farm.add("stone", 59);
    expect(farm.hit(farm.aim(370, 490), farm.town)?.ok).toBeUndefined();
    farm.take("stone", 1);
    expect(farm.hit(farm.aim(370, 490), farm.town)?.sound).toBe("giant");
    expect([farm.count("giant_pumpkin"), farm.count("seed_pumpkin"), farm.prizeOf("giant_pumpkin")]).toEqual([1, 4, 0]);
  });
});

it("grows an apple tree in a week, which bears once each autumn", () => {
  const farm = new TestFarm();
  const { town } = farm;
  const use = (item: string, y = above) => farm.use(item, farm.aim(370, 490, y), town);
  farm.add("apple_sapling", 2);
  use("apple_sapling", groundY);
  // Three columns away on both axes, where four on either would do. The second sapling is needed
  // because an empty pack is refused before the distance is measured.
  expect(farm.use("apple_sapling", farm.aim(373, 487), town)?.msg).toMatch(/^Too close/);
  // One hour short of a week it is still a sapling; two more hours take it past 168.
  farm.liveHours(167);
  expect(farm.aim(370, 490, above).id).toBe(blockIds.sapling);
  farm.liveHours(2);
  expect(farm.treeAt(370, above, 490)?.apples.length).toBeGreaterThan(10);
  expect(use("seeds")?.msg).toBe("Green apples, not ripe yet. Pick them in autumn.");

  // The clock jumps without living the hours, so the tree is the same one that was green a moment
  // ago.
  town.totalHours = autumn;
  expect([use("seeds")?.msg, use("seeds")?.msg]).toEqual([
    "+8 apples",
    "You picked this tree already. More next autumn.",
  ]);
  // 28 days later it is autumn again and the tree may be picked anew. It takes one feeding, and
  // the fed tree gives more than the 8 of last time.
  town.totalHours += 28 * 24;
  farm.add("fertilizer", 2);
  expect([use("fertilizer")?.ok, use("fertilizer")?.ok]).toEqual([true, undefined]);
  expect(use("hoe")?.pop?.n).toBeGreaterThan(8);
});

describe("a cow", () => {
  it("is milked once, and not as a calf", () => {
    const farm = new TestFarm();
    // An age of 2.96 must read as 2.9: rounded up, the calf would seem to be 3 days old, the age
    // at which it can be milked.
    const cow = Object.assign(farm.addCow(), { name: "Dot", age: 2.96, milkReady: true });
    expect(farm.interactCow(cow, null).msg).toBe("Dot is still a calf (2.9 days old).");
    cow.age = 3;
    expect([farm.interactCow(cow, null).ok, farm.interactCow(cow, null).ok, farm.count("milk")]).toEqual([
      true,
      undefined,
      2,
    ]);
  });

  it("leaves the herd only when it is paid for", () => {
    const farm = new TestFarm();
    const [sold, kept] = [farm.addCow(), farm.addCow()];
    sold.age = 5;
    // The second sale finds the cow gone from the herd and answers null. Four beef at two dollars
    // make 8.
    expect([farm.sellCow(sold, farm.town), farm.sellCow(sold, farm.town)]).toEqual([{ money: 8, beef: 4 }, null]);
    farm.town.market.sell = () => ({ ok: false, money: 0, reason: "Closed." });
    expect([farm.sellCow(kept, farm.town), farm.cows]).toEqual([null, [kept]]);
  });
});
