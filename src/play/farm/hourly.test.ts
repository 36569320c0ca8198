/*
 * Pins the farm's hourly rules to exact numbers: crop growth and health, watering, trees, cows and
 * the hired hands. A test builds a TestFarm, sets plots, cows, goods or blocks by hand, lets time
 * pass, and reads the result from the farm's own state or from the reports gathered by its town.
 * Time passes through liveHours where the clock matters, and through a direct call of hourly,
 * updateCows or handWork where one step is under test.
 */
import { describe, expect, it } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import { inRect } from "../../core/geometry";
import { farmLayout } from "../../core/valley/layout";
import { groundY, TestFarm } from "./test-farm";

/**
 * 21 whole days, or 504 hours, so winter + 12 is noon of the day that begins there.
 */
const winter = 21 * 24;
/**
 * About 0.01875 an hour. Most rows below scale it by one factor, so a new base pace is changed
 * here; night has its own figure, and drought stops growth.
 */
const fullHour = 1.35 / 72;

describe("an hour of wheat", () => {
  // biome-ignore format: table
  it.each([
    ["mild noon",        12,          {},             {},            fullHour,               0.01],
    ["night",            2,           {},             {},            0.2 / 72,               0.01],
    ["winter",           winter + 12, {},             {},            fullHour * 0.45,        0.01],
    ["fertilizer",       12,          {},             { fert: 1 },   fullHour * 1.35,        0.01],
    ["overcast",         12,          { cloud: 1 },   {},            fullHour * 0.65,        0.01],
    ["a cool day",       12,          { temp: 9 },    {},            fullHour * 0.575,       0.01],
    ["the band's top",   12,          { temp: 34 },   {},            fullHour * 0.15,        0.01],
    ["scorching heat",   12,          { temp: 39 },   {},            fullHour * 0.15,        -0.03],
    ["frost",            12,          { temp: -1 },   {},            fullHour * 0.15,        -0.04],
    ["smog",             12,          { aqi: 240 },   {},            (fullHour * 100) / 260, -0.01],
    ["carbon dioxide",   12,          { co2: 510 },   {},            fullHour * 1.1,         0.01],
    ["a downpour",       12,          { rain: 15 },   {},            fullHour,               -0.02],
    ["drought",          12,          {},             { moist: 0 },  0,                      -0.035],
  ])("in %s", (_name, totalHours, air, state, growth, healthChange) => {
    const farm = new TestFarm();
    // Health starts in the middle, so that a gain and a loss both show before either end of the
    // range is reached. The row's state comes last and overrides it.
    const tile = farm.plot(370, 490, "wheat", { health: 0.5, ...state });
    Object.assign(farm.town.air, air);
    // One hour short, because the hour that is then lived should be the one the row names.
    farm.town.totalHours = totalHours - 1;
    farm.liveHours(1);
    expect(tile.growth).toBeCloseTo(growth, 10);
    expect(tile.health).toBeCloseTo(0.5 + healthChange, 10);
  });
});

it("counts a death once, and spares a ripe crop", () => {
  const farm = new TestFarm();
  farm.plot(370, 490, "wheat", { moist: 0, health: 0.01 });
  farm.plot(371, 490, "wheat", { moist: 0, health: 0.01, growth: 1 });
  // Drought takes more than the 0.01 of health left, so the growing plot dies in the first hour.
  // In the second it is already dead and is not counted again. The ripe plot skips growth
  // altogether and so loses no health.
  expect([1, 2].map((hour) => farm.hourly(farm.town, hour).diedCrops)).toEqual([1, 0]);
  expect(farm.summary()).toMatchObject({ dead: 1, ripe: 1, dry: 1, growing: 0 });
});

it("makes giants only of pumpkins that were fed in time", () => {
  const farm = new TestFarm();
  // Just short of the point where a pumpkin's giant mark is settled; the one hour lived below
  // carries it across.
  const halfGrown = { growth: 0.449, cs: 0.449, cn: 0.449 };
  const row = (z: number, fert: number) =>
    Array.from({ length: 60 }, (_, x) => farm.plot(340 + x, z, "pumpkin", { ...halfGrown, fert }));
  const [fed, unfed] = [row(490, 1), row(491, 0)];
  farm.liveHours(1);
  // Feeding gives a chance, not a certainty: 60 plots are enough to expect both outcomes, 1 for a
  // giant and -1 for none.
  expect(new Set(fed.map((tile) => tile.giant))).toEqual(new Set([1, -1]));
  expect(new Set(unfed.map((tile) => tile.giant))).toEqual(new Set([-1]));
});

it("irrigates for as long as water is near", () => {
  const farm = new TestFarm();
  const tile = farm.plot(370, 490, null, { moist: 0.2 });
  // Four columns away on both axes, and one block below the ground level used for the plots.
  farm.world.set(374, groundY - 1, 486, blockIds.water);
  farm.liveHours(1);
  // Exact, since irrigation assigns 0.9 and does not add to what was there. Without water the next
  // hour dries the tile by 0.038, to 0.862.
  expect(tile.moist).toBe(0.9);
  farm.world.set(374, groundY - 1, 486, blockIds.dirt);
  farm.liveHours(1);
  expect(tile.moist).toBeCloseTo(0.862);
});

it("sprinkles every six hours, until the sprinkler is gone", () => {
  const farm = new TestFarm();
  // Two columns off on both axes, still within the sprinkler's square reach of 2. The plot at 373
  // is three off and stays dry, so a watering uses 0.3 for one tile and not 0.6.
  farm.plot(372, 492);
  farm.plot(373, 490);
  farm.add("sprinkler", 1);
  farm.use("sprinkler", farm.aim(370, 490), farm.town);
  farm.liveHours(12);
  farm.world.set(370, groundY + 1, 490, blockIds.air);
  farm.liveHours(12);
  const { reports } = farm.town;
  expect(reports.flatMap(({ waterUsed }, index) => (waterUsed ? [[index + 1, waterUsed]] : []))).toEqual([
    [6, 0.3],
    [12, 0.3],
  ]);
  // The first report after the block is gone already counts no sprinkler, as the check runs before
  // the report is made.
  expect([reports[11].sprinklers, reports[12].sprinklers]).toEqual([1, 0]);
});

it("turns a sapling into a tree that is saved", () => {
  const farm = new TestFarm();
  farm.world.recordEdits = true;
  farm.use("sapling", farm.aim(370, 490), farm.town);
  // One hour more than the 48 needed, since 48 additions of 1/48 may end a hair below 1.
  farm.liveHours(49);
  expect([blockIds.log, blockIds.birch_log]).toContain(farm.world.edits.get(farm.world.idx(370, groundY + 1, 490)));
  expect([farm.saplings.size, farm.treesPlanted]).toEqual([0, 1]);
});

describe("the herd", () => {
  it("gives milk on the morning that a calf turns three days old", () => {
    const farm = new TestFarm();
    farm.town.totalHours = 6;
    const cow = farm.addCow();
    // From hour 6 this leads to hour 77, five in the morning of the third day after. One more hour
    // makes it six o'clock and a full 72 hours of age.
    farm.liveHours(71);
    expect(cow.milkReady).toBe(false);
    farm.liveHours(1);
    expect(cow.milkReady).toBe(true);
  });

  it.each([
    [3, 0.072],
    [12, 0.036],
  ])("of %i grazes %f an hour", (cows, grazed) => {
    const farm = new TestFarm();
    for (let cow = 0; cow < cows; cow++) farm.addCow();
    farm.hourly(farm.town, 12);
    // Hunger counts downwards: 1/26 is lost in the hour and grazing gives some back. With three
    // cows that is 0.8 - 0.038 + 0.072, about 0.834; with twelve each gets half as much grass.
    expect(farm.cows[0].hunger).toBeCloseTo(0.8 - 1 / 26 + grazed);
  });

  it("loses a cow that starves", () => {
    const farm = new TestFarm();
    const cow = Object.assign(farm.addCow(), { hunger: 0, health: 0.01 });
    farm.trough = 0;
    // The call stands first in the list, so farm.cows is read after the dead cow has been removed.
    expect([farm.hourly(farm.town, 2).deadCows, farm.cows]).toEqual([[cow], []]);
  });

  it("wanders, and stays in the pasture", () => {
    const farm = new TestFarm();
    const cow = farm.addCow();
    const visited = new Set<string>();
    // 2,000 seconds in steps of 0.1, long enough to cross more than 100 different cells.
    for (let frame = 0; frame < 20_000; frame++) {
      farm.updateCows(0.1);
      visited.add(inRect(farmLayout.pasture, cow.x, cow.z) ? `${Math.floor(cow.x)},${Math.floor(cow.z)}` : "outside");
    }
    expect([visited.size > 100, visited.has("outside"), cow.y]).toEqual([true, false, groundY + 1]);
  });
});

describe("the hired hands", () => {
  function handWork(farm: TestFarm, absHour: number): string | null {
    farm.town.totalHours = absHour;
    return farm.handWork(absHour % 24, farm.town.crew(), farm.town, absHour);
  }

  it("milk and feed once, however often the hour is run", () => {
    const farm = new TestFarm();
    farm.town.hire(1, "milker");
    const cow = Object.assign(farm.addCow(), { age: 4, hunger: 0.3, milkReady: true });
    farm.trough = 3;
    expect(handWork(farm, 7)).toBe("Ada milked 2 and fed the herd (4 feed).");
    // Made ready again, so that the null below comes from the hour having been worked already and
    // not from a lack of milk.
    cow.milkReady = true;
    expect([handWork(farm, 7), farm.count("milk"), farm.trough]).toEqual([null, 2, 6]);
  });

  it("sell what is neither kept nor promised, and leave the wages alone", () => {
    const farm = new TestFarm();
    farm.town.hire(1, "seller");
    farm.town.player.money = 30;
    Object.assign(farm.bag, { wheat: 15, carrot: 15 });
    farm.foodReserve = (item) => (item === "carrot" ? 13 : 0);
    farm.standPlan.buy.feed = 20;
    // Five wheat and two carrots are sold: 30 + 14 - 4 leaves 40. Another feed at $2 would cut
    // into that 40, so buying stops.
    expect(handWork(farm, 15)).toBe(
      "Ada sold 7 goods at Harvest Market for $14. Ada bought 2 cattle feed for $4. " +
        "Ada couldn't afford all the cattle feed (wages come first).",
    );
    expect([farm.count("wheat"), farm.count("carrot"), farm.town.player.money]).toEqual([10, 13, 40]);
    farm.workJobs.stand.condition = 0.3;
    expect(handWork(farm, 39)).toMatch(/^Ada cannot use the worn farm stand/);
  });

  it("tell of last night's wages only", () => {
    const farm = new TestFarm();
    const receipt = {
      cid: 1,
      name: "Ada Moss",
      owed: 40,
      gross: 40,
      tax: 4.5,
      net: 35.5,
      grossPennies: 4000,
      taxPennies: 450,
      netPennies: 3550,
    };
    // The newer receipt stands first, so picking the last in the list would tell of the wrong
    // night. Hour 48 is the midnight at which day 2 begins.
    farm.town.farmhands.receipts.push({ ...receipt, day: 2, paid: true }, { ...receipt, day: 1, paid: false });
    expect(handWork(farm, 48)).toBe("Ada Moss received $35.50 after $4.50 tax from your $40.00 nightly wage payment.");
  });
});
