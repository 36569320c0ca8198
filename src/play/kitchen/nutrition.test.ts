/*
 * Runs the food bar and its reservations against a TestFarm and a small hand-built game, without
 * the rest of the program. The setup turns a bag, its prize marks and a set of promises into the
 * game object that both Nutrition and the reservation functions read. Eating goes round the full
 * loop: an update picks a meal, the game's eat takes it from the bag, and onEat fills the bar. The
 * first group checks draining, choosing, warning and restoring; the second checks what is held
 * back for each kind of promise.
 */
import { describe, expect, it } from "vitest";
import type { SupperPlan } from "../../api/family";
import type { ItemCounts } from "../../api/farm";
import type { FarmContract } from "../../api/market";
import type { Citizen } from "../../api/people";
import type { QuestNeed } from "../../api/talk";
import { blockIds } from "../../core/blocks/registry";
import { timeAt } from "../../core/time";
import { newQuestState } from "../../sim/common/quest-state";
import { groundY, TestFarm } from "../farm/test-farm";
import { foodReservations, foodReserveOf } from "./food-reserve";
import { bagFoods, type EatingGame, Nutrition } from "./nutrition";

/**
 * Food already spoken for, by source. An absent field means no promise of that kind, while an
 * empty supper object still plans a supper with the default values.
 */
interface Promises {
  carrots?: number;
  stories?: QuestNeed[];
  contracts?: Partial<FarmContract>[];
  chapter?: string[];
  supper?: Partial<SupperPlan>;
}

/** It is 21:00 on day 2, and the only citizen loves fish chowder. */
function setUp(bag: ItemCounts, prize: ItemCounts = {}, promises: Promises = {}) {
  const farm = new TestFarm();
  Object.assign(farm.bag, bag);
  Object.assign(farm.prize, prize);
  const story = { key: "june", name: "", title: "", state: "on", step: 0, of: 2, kind: "give" } as const;
  const progress = { goal: "", ready: false, done: 0, since: 0 };
  // The default supper is tomorrow at 18.5. Moving it to day 2 makes it end at 20, an hour before
  // the test's clock, so nothing need be held for it.
  const supper = { cid: 7, day: 3, at: 18.5, len: 1.5, place: "farmhouse", served: null, prize: false };
  // The cast lets a case supply only the fields it needs. Each contract also gets 5 required, none
  // delivered and a deadline of today, so it still counts unless a case changes that.
  const contract = { status: "active", kind: "deliver", item: "potato" } as FarmContract;
  const messages: string[] = [];
  const game: EatingGame = {
    farm,
    mode: "farmer",
    controlsActive: true,
    sleeping: false,
    driving: false,
    player: { vel: [0, 0, 0], flying: false, dead: false },
    hud: { message: (text) => void messages.push(text), isModalOpen: () => false },
    firstDay: { active: true, foodReserve: (item) => (item === "carrot" ? (promises.carrots ?? 0) : 0) },
    connections: { deliveryNeeds: () => (promises.chapter ? [{ items: promises.chapter, n: 1 }] : []) },
    sim: {
      time: timeAt(45),
      citizens: [{ id: 7, state: "home" } as Citizen],
      quests: {
        ...newQuestState(),
        rounds: null,
        stories: promises.stories?.map((need) => ({ ...story, ...progress, need })) ?? [],
      },
      contracts: {
        active:
          promises.contracts?.map((own) => ({ ...contract, required: 5, progress: 0, deadlineDay: 2, ...own })) ?? [],
      },
      supper: promises.supper ? { ...supper, ...promises.supper } : null,
      // Fish chowder alone scores above zero, so a supper hold on it shows that taste decided.
      giftAffinity: (_guest, item) => (item === "fish_chowder" ? 2 : 0),
    },
    foodReserve: (item) => foodReserveOf(game, item),
    // Both closures use constants that are still being set up here, so they may only be called
    // once setUp has finished. A unit has to leave the bag before the bar gains anything.
    eat: (item) => farm.take(item, 1) > 0 && nutrition.onEat(item) > 0,
  };
  const nutrition = new Nutrition(game);
  return { game, farm, nutrition, messages };
}

describe("the food bar", () => {
  it("drains with play, pace and sleep, and not under a window", () => {
    // Food starts at 60 and ends at 45.4, above the low mark of 25, so no meal or warning gets in
    // the way.
    const { game, nutrition } = setUp({});
    nutrition.update(10);
    // The speed is about 5.66, over the threshold of 5, so ten seconds cost 1.35 instead of 1.
    game.player.vel = [4, 0, 4];
    nutrition.update(10);
    nutrition.onWork();
    // Twenty hours are capped at 12 food.
    nutrition.onSleep(20);
    // An open window makes the bar inactive, so the update and the work that follow cost nothing.
    game.hud.isModalOpen = () => true;
    nutrition.update(10);
    nutrition.onWork();
    expect(nutrition.food).toBeCloseTo(60 - 1 - 1.35 - 0.25 - 12);
  });

  it("chooses the cheapest food, and prize food last", () => {
    // Both tomatoes are prize units, which puts tomato last. Only one of the two potatoes is, so
    // potato still ranks as ordinary food.
    const { nutrition } = setUp(Object.fromEntries([...bagFoods].map((item) => [item, 2])), { tomato: 2, potato: 1 });
    nutrition.food = 25;
    expect(
      nutrition
        .candidates(new Map())
        .map(({ item }) => item)
        .join(" "),
    ).toBe(
      "potato strawberry carrot apple corn cooked_rabbit tomato_soup cooked_venison pancakes corn_chowder pumpkin_soup " +
        "succotash bread pan_fish fish_tacos cooked_turkey fish_chowder venison_stew strawberry_tart cheese carrot_cake " +
        "apple_pie pumpkin_pie tomato",
    );
  });

  it("warns once while all food is promised, eats a spare one, and warns again", () => {
    const { farm, nutrition, messages } = setUp({ carrot: 2 }, {}, { carrots: 2 });
    nutrition.food = 20;
    // The messages array is compared after both updates have run, so it proves that the second,
    // with the bag unchanged, stayed silent.
    expect([nutrition.update(0), nutrition.update(0), messages]).toEqual([
      null,
      null,
      [expect.stringContaining("is reserved")],
    ]);
    // The new carrot changes the reservation key, so the cached holds are rebuilt although no time
    // passes. Three held less two promised leaves one to eat, and 20 becomes 48.
    farm.add("carrot", 1);
    expect([nutrition.update(0), nutrition.food, farm.count("carrot")]).toEqual(["carrot", 48, 2]);
    // The meal cleared the remembered warning, so the same two promised carrots are reported
    // again. The running cooldown doesn't matter, as it is checked only when there is something to
    // eat.
    nutrition.food = 20;
    nutrition.update(0);
    expect(messages).toHaveLength(2);
  });

  // Without a saved section the bar is full. Numbers out of range are clamped, and a remembered
  // warning that isn't text is dropped.
  it.each([
    [undefined, { food: 100, cooldown: 0, warnedSituation: null }],
    [
      { food: -3, cooldown: 9, warnedSituation: 4 },
      { food: 0, cooldown: 2.5, warnedSituation: null },
    ],
    [
      { food: 41.5, cooldown: 1, warnedSituation: "x" },
      { food: 41.5, cooldown: 1, warnedSituation: "x" },
    ],
  ])("restores %j", (section, saved) => {
    const { nutrition } = setUp({});
    nutrition.restore(section);
    expect(nutrition.serialize()).toEqual(saved);
  });
});

describe("reservations", () => {
  // Bread is the least nourishing dish here, so a wildcard meal takes it first. Once bread is
  // claimed by name, the wildcard moves on to pan_fish.
  const dishes = { bread: 1, pan_fish: 1, fish_chowder: 1 };
  const crops = { carrot: 1, pumpkin: 1 };

  // biome-ignore format: table
  it.each<[string, ItemCounts, ItemCounts, Promises, ItemCounts]>([
    ["the larger of two contracts", {}, {}, { contracts: [{}, { required: 8, progress: 0.5 }] }, { potato: 8 }],
    ["no lapsed or unknown contract", {}, {}, { contracts: [{ deadlineDay: 1 }, { item: "gold" }] }, {}],
    ["a named gift, held or not", {}, {}, { stories: [{ item: "apple", n: 3 }] }, { apple: 3 }],
    ["no prize gift that is not held", dishes, {}, { stories: [{ item: "bread", prize: true }] }, {}],
    ["the least nourishing meal", dishes, {}, { stories: [{ item: "@meal" }] }, { bread: 1 }],
    ["a prize crop that is not eaten", crops, crops, { stories: [{ item: "@prizecrop" }] }, { pumpkin: 1 }],
    ["named needs before wildcards", dishes, {}, { stories: [{ item: "@meal" }, { item: "bread" }] }, { bread: 1, pan_fish: 1 }],
    ["a chapter's own dishes", dishes, {}, { chapter: ["fish_chowder", "pan_fish", "carrot"] }, { pan_fish: 1 }],
    ["the guest's favourite", dishes, { bread: 1 }, { supper: {} }, { fish_chowder: 1 }],
    ["nothing for a supper that is over", dishes, {}, { supper: { day: 2 } }, {}],
  ])("hold %s", (_name, bag, prize, promises, held) => {
    // The whole map is compared, so a hold on an item that was not expected fails the case too.
    expect(Object.fromEntries(foodReservations(setUp(bag, prize, promises).game))).toEqual(held);
  });

  it.each([
    [0, 0],
    [1, 1],
  ])("with supper in the fridge and %i prize dish in the bag hold %i", (prize, held) => {
    // The fridge's chowder can serve the guest, so an ordinary one in the bag is free to eat, but
    // a prize one is still held.
    const { game, farm } = setUp(dishes, { fish_chowder: prize }, { supper: {} });
    farm.world.set(358, groundY + 1, 455, blockIds.fridge);
    farm.chestAt(358, groundY + 1, 455).items.fish_chowder = 1;
    expect(foodReserveOf(game, "fish_chowder")).toBe(held);
  });
});
