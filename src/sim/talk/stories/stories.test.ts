import { describe, expect, it, vi } from "vitest";
import { speciesById } from "../../../core/fish/species";
import { itemDefs } from "../../../core/items/registry";
import type { RegularKey } from "../../../core/people/regulars";
import { markGone } from "../../common/citizens-state";
import { newQuestState } from "../../common/quest-state";
import { talkingTown } from "../test-talk";
import { regularStories, storyKeys } from "./story-table";

function standingAt(steps: Partial<Record<RegularKey, number>>) {
  const town = talkingTown();
  for (const key of storyKeys) {
    const step = steps[key];
    if (step !== undefined) town.state.quests.stories[key] = { step, start: 1, since: 6, ready: false, done: 0 };
  }
  return town;
}

describe("the stories", () => {
  it("ask only for things that the valley has, and give only such", () => {
    const items: string[] = [];
    const fish: string[] = [];
    for (const { steps, reward } of Object.values(regularStories)) {
      items.push(...Object.keys(reward.items ?? {}));
      for (const { kind, need } of steps) {
        if (kind === "give" && need.item && need.item !== "@prizecrop") items.push(need.item);
        const species = kind === "give" ? need.fish?.species : need.species;
        if (species) fish.push(species);
      }
    }
    expect([items.filter((item) => !itemDefs[item]), fish.filter((id) => !speciesById.has(id))]).toEqual([[], []]);
  });

  it.each([
    [0.34, undefined, false],
    [0.35, { state: "hint", ask: false }, false],
    [0.4, { state: "hint", ask: true }, true],
  ])("are at a relation of %d seen as %j", (relation, view, offered) => {
    const { sim, suitor, topicIds } = talkingTown();
    const june = suitor("june", relation);
    expect(sim.quests.stories.find(({ key }) => key === "june")).toEqual(view && expect.objectContaining(view));
    expect(topicIds(june).includes("q:start")).toBe(offered);
  });

  it("keep Wren's for after the first day", () => {
    const { sim, suitor, topicIds } = talkingTown();
    const wren = suitor("wren", 1);
    const known = () => [topicIds(wren).includes("q:start"), sim.quests.stories.some(({ key }) => key === "wren")];
    expect(known()).toEqual([false, false]);
    sim.questNote("firstday");
    expect(known()).toEqual([true, true]);
  });

  it("can all be played to their end, and pay once", () => {
    const { sim, state, regular, stranger, someone, heard } = talkingTown();
    const patient = Object.assign(stranger(), { state: "hospital", health: 0.3 });
    const stoker =
      state.citizens.find((citizen) => citizen.workId === "powerplant" && !citizen.regular) ?? someone(() => false);
    stoker.relation = 0.3;
    const { forestLeft } = state.logging;
    state.weather.condition = "rain";
    const gifts = storyKeys.flatMap((key) => {
      const { id } = regular(key);
      sim.talkTopic(id, "q:yes");
      const given = regularStories[key].steps.flatMap(({ kind, need }) => {
        if (kind === "catch") {
          expect(sim.talkTopic(id, "q:hand").lines).toEqual(["Not yet, I think."]);
          sim.questNote("catch", { ...need, w: need.minLb, hour: 6 });
        }
        return sim.talkTopic(id, "q:hand").give ?? [];
      });
      expect(["q:hand", "q:yes"].flatMap((topic) => sim.talkTopic(id, topic).lines)).toEqual([
        "Hm?",
        "Thank you. Really.",
      ]);
      return given;
    });
    // biome-ignore format: list
    expect(gifts).toEqual([
      { tackle: { streamer: 4 } }, { rod: "fly" }, { items: { seed_sunflower: 20 } }, { items: { table: 1, chair: 2 } },
      { charm: "finder" }, { tackle: { jig: 5 } },
    ]);
    expect(state.player).toMatchObject({ money: 650, reputation: 38 });
    expect(Object.keys(sim.quests.perks)).toEqual(["june", "iris", "sunny", "rosa", "frank"]);
    expect([patient.health, stoker.relation]).toEqual([expect.closeTo(0.45), expect.closeTo(0.36)]);
    expect(state.logging.forestLeft).toBe(forestLeft + 60);
    expect(heard().filter((kind) => kind === "story_done")).toHaveLength(13);
    expect(sim.quests.stories.map((story) => story.state)).toEqual(Array(13).fill("done"));
  });

  // biome-ignore format: table
  it.each([
    [{ species: "perch", water: "lake", w: 1.2, hour: 6 }, ["iris", "mabel"]],
    [{ species: "perch", water: "lake", w: 1.2, hour: 6, recorded: true as const }, ["mabel"]],
    [{ species: "perch", water: "lake", w: 0.9, hour: 8.5 }, []],
    [{ species: "perch", water: "pond", w: 8, hour: 12 }, ["nell"]],
    [{ species: "cutthroat", water: "alpine", w: 13, legend: "tamqueen" }, ["eli"]],
    [{ species: "cutthroat", water: "alpine", w: 2, legend: null }, []],
  ])("count the catch %j for %j", (fish, keys) => {
    const { sim, state } = standingAt({ eli: 2, nell: 2, iris: 0, sunny: 1, mabel: 0, june: 2 });
    Object.assign(state.weather, { condition: "clear", rainRate: 0.4 });
    expect(sim.questNote("catch", fish)?.map(({ key }) => key)).toEqual(keys);
    expect(sim.questNote("catch", fish)).toEqual([]);
  });

  it("stay in the journal when the regular is gone", () => {
    const { sim, regular } = standingAt({ hank: 1 });
    markGone(regular("hank"), 1);
    expect(sim.quests.stories.find(({ key }) => key === "hank")).toMatchObject({
      state: "gone",
      name: "Hank Dawson",
      step: 1,
    });
  });

  it("survive a load, except those that cannot be played", () => {
    const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
    const { reload } = standingAt({ june: 2, eli: 3, nell: -1, iris: 0.5 });
    const loaded = reload(({ quests }) =>
      Object.assign(quests.stories, { constructor: quests.stories.june, theo: null }),
    );
    expect(Object.keys(loaded._state().quests.stories)).toEqual(["june"]);
    expect(warn).toHaveBeenCalledTimes(5);
    warn.mockRestore();
    expect(reload((saved) => Reflect.deleteProperty(saved, "quests"))._state().quests).toEqual(newQuestState());
  });
});

it("raises what the market pays with Rosa's perk, and the diner's takings with June's", () => {
  const [plain, favoured] = [{}, { rosa: 1, june: 1 }].map((perks) => {
    const { sim, state } = talkingTown();
    state.quests.perks = perks;
    sim.step(18);
    return { price: sim.market.price("pumpkin"), meals: state.firms.diner.breakdown.revenue.meals };
  });
  expect(favoured.price / plain.price).toBeCloseTo(1.08, 2);
  expect(favoured.meals / plain.meals).toBeCloseTo(1.15, 2);
});

it("gives the strongbox's letter to Mabel and nobody else, once", () => {
  const { sim, state, regular, topicIds } = talkingTown();
  const mabel = regular("mabel");
  sim.questNote("strongbox");
  expect(sim.talkTopic(regular("june").id, "q:letter").lines).toEqual(["Hm?"]);
  expect(topicIds(mabel)).toContain("q:letter");
  expect(sim.talkTopic(mabel.id, "q:letter").lines).toHaveLength(3);
  sim.questNote("strongbox");
  expect([sim.quests.letter, mabel.relation]).toEqual(["given", expect.closeTo(0.6)]);
  expect(state.news.filter(({ headline }) => headline.startsWith("Silver King"))).toHaveLength(1);
});
