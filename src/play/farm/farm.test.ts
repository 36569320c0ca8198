import { describe, expect, it } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import { tileKey } from "./farm-state";
import { groundY, TestFarm } from "./test-farm";

describe("what the player holds", () => {
  it("weighs the pack and not the inventory", () => {
    const farm = new TestFarm();
    farm.add("stone", 54);
    farm.add("fence", 500);
    expect([farm.fits("giant_pumpkin"), farm.fits("leaves"), farm.fits("wheat")]).toEqual([1, 40, Infinity]);
    expect([farm.take("stone", 60), farm.take("stone", 1), farm.count("constructor")]).toEqual([54, 0, 0]);
    for (const upgrade of ["pack_frame", "rucksack", "can_big"]) farm.add(upgrade, 1);
    expect([farm.packMax, farm.canMax]).toEqual([128, 80]);
  });

  it("never counts more prize units than units", () => {
    const farm = new TestFarm();
    farm.add("carrot", 5);
    farm.addPrize("carrot", 3);
    farm.take("carrot", 3);
    expect([farm.prizeOf("carrot"), farm.usePrize("carrot", 9), farm.prizeOf("carrot")]).toEqual([2, 2, 0]);
  });

  it("does not pass the marks of eaten prize units on to ordinary ones", () => {
    const farm = new TestFarm();
    farm.add("carrot", 5);
    farm.addPrize("carrot", 5);
    farm.take("carrot", 4);
    farm.add("carrot", 6);
    expect([farm.count("carrot"), farm.prizeOf("carrot")]).toEqual([7, 1]);
  });

  it("cycles only through seeds that are held", () => {
    const farm = new TestFarm();
    farm.add("seed_flower", 1);
    expect([farm.cycleSeed(), farm.cycleSeed(), farm.cycleSeed()]).toEqual(["carrot", "flower", "wheat"]);
    expect(farm.cycleSapling()).toBe("sapling");
  });
});

describe("tiles", () => {
  it.each([
    ["carrot", 0.99, 2],
    ["carrot", 1, 3],
    ["wheat", 0.75, 3],
  ] as const)("shows %s at growth %f in stage %i", (crop, growth, stage) => {
    expect(new TestFarm().plot(370, 490, crop, { growth }).stage).toBe(stage);
  });

  it("gives a tall crop a second block while it lives", () => {
    const farm = new TestFarm();
    const corn = farm.plot(370, 490, "corn", { growth: 0.5 });
    expect(farm.cropAtBlock(370, groundY + 2, 490)).toBe(corn);
    farm.refreshCropBlock(Object.assign(corn, { health: 0 }));
    expect(farm.cropAtBlock(370, groundY + 2, 490)).toBeNull();
  });

  it("leaves alone what stands on tilled soil", () => {
    const farm = new TestFarm();
    farm.plot(370, 490);
    farm.world.set(370, groundY + 1, 490, blockIds.sprinkler);
    farm.liveHours(1);
    expect(farm.world.get(370, groundY + 1, 490)).toBe(blockIds.sprinkler);
  });

  it("keeps columns at the world's far edge apart", () => {
    expect(tileKey(1, 1010)).not.toBe(tileKey(2, 10));
  });
});

describe("the save", () => {
  it("brings back what was saved, and shares nothing with the record", () => {
    const farm = new TestFarm();
    farm.init();
    farm.addCow();
    farm.plot(366, 484, "wheat", { moist: 0.80004, growth: 0.31, cs: 0.24, cn: 0.31 });
    for (const item of ["sprinkler", "apple_sapling", "sapling"]) farm.add(item, 1);
    for (const [x, item] of ["sprinkler", "apple_sapling", "sapling", "fence"].entries()) {
      expect(farm.use(item, farm.aim(380 + x, 500), farm.town)?.ok).toBe(true);
    }
    farm.chestAt(1, 2, 3).items.logs = 2;
    farm.chestAt(4, 5, 6).items.logs = 0;
    Object.assign(farm.chestAt(7, 8, 9), { home: "lot1", day: 3, taken: 1.234 });
    farm.handCrops[7] = "bean";
    farm.fieldCursor = 0;

    const record = farm.serialize();
    expect(record.tiles).toEqual([[366, 46, 484, 0.8, "wheat", 0.31, 1, 0, "wheat", 0.24, 0.31, 0, null]]);
    expect(record.chests).toEqual([
      [1, 2, 3, { logs: 2 }, {}],
      [7, 8, 9, {}, {}, { home: "lot1", day: 3, taken: 1.23 }],
    ]);
    const loaded = new TestFarm(farm.world);
    loaded.restore(record);
    expect(loaded.serialize()).toEqual(record);
    loaded.cows[0].age = 9;
    expect(record.cows[0].age).toBe(0);
  });

  it("fills the gaps of an older record", () => {
    const farm = new TestFarm();
    const job = { id: 4, cid: 1, kind: "water" };
    farm.restore({
      tiles: [
        [1, 2, 3, 0.5, "turnip", 0.2, 1, 0],
        [1, 2, 4, 0.5, "flower", 0.2, 1, 0],
      ],
      saplings: [],
      sprinklers: [],
      inv: { hoe: 0 },
      bag: { carrot: 5.4 },
      standPlan: { keep: { wheat: 30 } },
      workJobs: { version: 1, clock: 5, jobs: [job], hands: { 1: { moving: true, motion: [{}] } } },
    });
    expect(farm.tileAt(1, 3)).toMatchObject({ crop: null, lastCrop: "turnip", cs: 0 });
    expect(farm.tileAt(1, 4)?.color).toBe("red");
    expect(farm.standPlan.keep).toMatchObject({ wheat: 30, milk: 10 });
    expect([farm.count("hoe"), farm.count("carrot")]).toEqual([1, 5]);
    expect(farm.workJobs).toMatchObject({ version: 2, clock: null, jobs: [job], stand: { condition: 1 } });
    expect(farm.workJobs.hands[1]).toEqual({ moving: false, motion: [] });
  });

  it.each([
    ["tiles", { saplings: [], sprinklers: [] }],
    ["saplings", { tiles: [], saplings: [[1, "two", 3]], sprinklers: [] }],
    ["cows", { tiles: [], saplings: [], sprinklers: [], cows: [null] }],
    ["goods", { tiles: [], saplings: [], sprinklers: [], bag: [] }],
    ["goods", { tiles: [], saplings: [], sprinklers: [], inv: { hoe: "1" } }],
    ["goods", { tiles: [], saplings: [], sprinklers: [], chests: [[1, 2, 3, "logs"]] }],
    ["cows", { tiles: [], saplings: [], sprinklers: [], cows: [{ ...new TestFarm().addCow(), tx: undefined }] }],
    ["field work", { tiles: [], saplings: [], sprinklers: [], workJobs: { version: 2, jobs: 3 } }],
  ])("refuses a record with damaged %s", (what, record) => {
    expect(() => new TestFarm().restore(record)).toThrow(what);
  });
});
