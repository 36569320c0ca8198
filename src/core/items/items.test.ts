/*
 * Guards the item, breaking and recipe tables against edits that compile but would change saved
 * ids, lookups or balance. Fixed counts and a hash freeze the tables' extent, sample rows pin the
 * lookups with their fallbacks, and some tests hold one table against another, such as fuels
 * against smelting heat. The tests only read the tables, so their order doesn't matter. A
 * deliberate new row means raising the counts here.
 */
import { describe, expect, it } from "vitest";
import { blockIds } from "../blocks/registry";
import { fnv1a } from "../hash";
import { breakInfoOf, breakTable, fixedBlockMessages } from "./breaking";
import { cropIds } from "./crops";
import { fuelFor } from "./fuels";
import { itemTable } from "./item-table";
import { invLabels, recipeItemLabel } from "./labels";
import { recipeById, recipes } from "./recipes";
import { isPlaceable, itemBlock, itemDefs, itemWeight, labelOfItem, prizeCrops } from "./registry";

describe("items", () => {
  it("keeps every id that a save may hold", () => {
    const ids = Object.keys(itemDefs);
    // The hash below depends on the order of the first 165 ids: a swap changes it, an id added at
    // the end doesn't, and then only this count has to rise.
    expect([ids.length, ids.filter(isPlaceable).length]).toEqual([165, 64]);
    // A new one comes last. Whoever renames another takes it from every saved farm.
    expect(fnv1a(ids.slice(0, 165).join())).toBe(3723532293);
  });

  it.each([
    ["stone", "Stone", 1, blockIds.stone],
    ["logs", "Logs", 1, 0],
    ["fence", "Fence", 0, 0],
    ["seed_strawberry", "Strawberry Runners", 0, 0],
    ["mask", "mask", 0, 0],
    ["constructor", "constructor", 0, 0],
  ])("looks up %s", (id, label, weight, block) => {
    // "mask" is sold but is no item, so it falls back to its own key, weight 0 and block 0.
    // "constructor" must do the same and not find an inherited member.
    expect([labelOfItem(id), itemWeight(id), itemBlock(id)]).toEqual([label, weight, block]);
  });

  it("lets all food be eaten, and six kinds of produce", () => {
    // Lists a mismatch either way, so a food that can't be eaten would show up here too.
    const edibleIsNotFood = Object.keys(itemTable).filter(
      (id) => !!itemDefs[id]?.eat !== (itemDefs[id]?.cat === "food"),
    );
    expect(edibleIsNotFood).toEqual(["carrot", "potato", "corn", "tomato", "strawberry", "apple"]);
  });

  it("names goods and tackle that are no items", () => {
    const labels = ["mask", "bread", "tackle:fly", "toString"].map((id) => invLabels[id]);
    expect(labels).toEqual(["Respirator Mask", "Bread", "Flies", undefined]);
    // "worm" has no label and shows as the bare kind; "flour" lacks the prefix and is looked up as
    // an item.
    expect(["tackle:jig", "tackle:worm", "flour"].map(recipeItemLabel)).toEqual(["Jig", "worm", "Flour"]);
  });
});

it("lets every harvest but flowers be of prize quality", () => {
  // "apple" is added by hand because it is no crop id. Sorting both sides leaves the order free.
  expect([...prizeCrops].sort()).toEqual([...cropIds.filter((crop) => crop !== "flower"), "apple"].sort());
});

describe("breaking", () => {
  it.each([
    ["grass", { t: 0.45, tool: "pick", drop: "dirt", n: [1, 1], natural: true, soil: true }],
    ["ice", { t: 0.7, tool: "pick", drop: null, n: [1, 1], natural: true }],
    ["cobble", { t: 1.1, tool: "pick", drop: "cobble", n: [1, 1], natural: false }],
    ["log_pile", { t: 0.9, tool: "axe", drop: "logs", n: [2, 3], natural: false }],
    ["water", null],
  ] as const)("knows %s", (block, info) => {
    expect(breakInfoOf(blockIds[block])).toEqual(info);
  });

  it("breaks 81 blocks and none of the fixed ones", () => {
    expect(breakTable.size).toBe(81);
    // A block in both tables would be listed here.
    expect([...fixedBlockMessages.keys()].filter(breakInfoOf)).toEqual([]);
  });
});

describe("recipes", () => {
  it("have ids of their own, and heat at the furnace alone", () => {
    // The map is keyed by id, so a repeated id would make it smaller than the 25 + 58 + 5 + 18
    // recipes counted below.
    expect(recipeById.size).toBe(106);
    const counts = ["hand", "bench", "furnace", "stove"].map(
      (at) => recipes.filter((recipe) => recipe.at === at).length,
    );
    expect(counts).toEqual([25, 58, 5, 18]);
    // Catches a furnace recipe without heat as well as heat at another station.
    expect(recipes.filter((recipe) => !!recipe.heat !== (recipe.at === "furnace"))).toEqual([]);
  });

  it("smelt four ingots with one piece of coal", () => {
    // Coal banks 8 and an ingot draws 2. Were the recipe gone, the right side would be 0 and the
    // test would fail.
    expect(fuelFor("coal")?.heat).toBe(4 * (recipeById.get("copper_ingot")?.heat ?? 0));
    expect(fuelFor("stone")).toBeUndefined();
  });
});
