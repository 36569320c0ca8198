import { describe, expect, it } from "vitest";
import { classifyWater } from "./classify-water";
import { coolerCapacity } from "./gear";
import { coldActivityFactor, habitatScore, healthWord, speciesWaterTemp } from "./habitat";
import { type LegendConditions, legendaryFish } from "./legends";
import { mayflyHatch } from "./mayfly";
import { ageFromLength, fishLengthFromWeight, formatWeight, sizeClass } from "./measures";
import { fishSpecies, speciesOf, variantName } from "./species";
import { tackleCount, takeTackle } from "./tackle-box";

describe("the catalogue", () => {
  it("keeps its order, on which the town's first records hang", () => {
    const ids = fishSpecies.map(({ id }) => id);
    expect([ids.length, ids[0], ids[19], ids[36], ids[64]]).toEqual([65, "bluegill", "rainbow", "striper", "grayling"]);
  });

  it("fills a row from the defaults, its guild and the extra baits, and takes a zero for a value", () => {
    expect(speciesOf("koi")).toMatchObject({
      time: [1.4, 0.8, 1.4, 0.5],
      weight: 0.5,
      night: false,
      hg: 0,
      bait: { dough: 1.8, worm: 0.6, potato: 1.2 },
      likes: { t: [15, 30], a: -0.3, c: 0.2, need: null, hot: {} },
    });
    expect(speciesOf("eel")).toMatchObject({ weight: 4, night: true, likes: { a: 0, hot: { dock: 1.5 } } });
    expect(speciesOf("mako")).toMatchObject({ price: 0, release: true });
  });

  it("names the rare colours", () => {
    expect(variantName(speciesOf("channel_cat"), "albino")).toBe("Albino channel catfish");
    expect(variantName(speciesOf("musky"), "tiger")).toBe("Tiger muskie");
  });
});

describe("a fish's measures", () => {
  it("words its weight", () => {
    expect([10, 9.999, 1, 0.999, 0.01].map(formatWeight)).toEqual(["10.0 lb", "10.00 lb", "1.00 lb", "16 oz", "0 oz"]);
  });

  it("finds its length, size and age", () => {
    expect(fishLengthFromWeight(speciesOf("bluegill"), 0)).toBe(2);
    const sizes = [10.5, 7, 4, 2, 1].map((pounds) => sizeClass(speciesOf("largemouth"), pounds));
    expect(sizes).toEqual(["Giant", "Trophy", "Big", "Keeper", "Small"]);
    expect([999, 3.4, 0].map((inches) => ageFromLength(speciesOf("koi"), inches))).toEqual([59, 2, 1]);
  });
});

describe("habitat", () => {
  it.each([
    ["cold counts a quarter", "bluegill", { T: 11 }, 0.77],
    ["warmth counts in full", "bluegill", { T: 33 }, 0.37],
    ["a trout suffers from algae and chemicals", "rainbow", { algae: 0.5, chem: 0.5 }, 0.494],
    ["current makes up for chemicals", "channel_cat", { T: 20, chem: 1, flow: 2 }, 0.924],
    ["green water lifts a carp no higher than 1", "carp", { T: 20, algae: 1 }, 1],
  ] as const)("%s", (_, id, env, score) => {
    expect(habitatScore(speciesOf(id), env)).toBeCloseTo(score, 2);
  });

  it("lets a fish go as deep as suits it", () => {
    const meets = (T: number, depth: number) =>
      speciesWaterTemp(speciesOf("rainbow"), { T, strat: 6, algae: 0, chem: 0, silt: 0, flow: 1 }, depth);
    expect([meets(4, 6), meets(15, 6), meets(26, 6), meets(26, 3)]).toEqual([4, 12, 20, 23]);
  });

  it("slows a fish in the cold only, and words its health", () => {
    expect([11, 40].map((T) => coldActivityFactor(speciesOf("bluegill"), T))).toEqual([Math.exp(-1), 1]);
    expect([0.85, 0.849, 0.02].map(healthWord)).toEqual(["Thriving", "Healthy", "Diseased"]);
  });
});

it.each([
  [432, 552, "pond", "Farm pond"],
  [619, 628, "lake", "Dazediraz Lake"],
  [150, 606, "alpine", "Tamarack Lake"],
  [300, 768, "beaver", "The beaver pond"],
  [596, 846, "mtcreek", "Tamarack Creek"],
  [640, 850, "river", "The Outflow"],
  [474, 150, "creek", "Pine Creek"],
  [470, 400, "creek", "Pine Creek"],
  [484, 534, "river", "Dazediraz River"],
  [700, 965, "river", "Southfork Marsh"],
  [700, 968, "surf", "Beach & pier"],
  [820, 970, "harbor", "The harbor"],
  [795, 953, "river", "The river mouth"],
  [1020, 500, "inshore", "Inshore (boat)"],
  [1000, 1000, "offshore", "Offshore (boat)"],
])("names the water at %i, %i", (x, z, type, label) => {
  expect(classifyWater(x, z)).toEqual({ type, label });
});

it("knows no water in the town", () => {
  expect(classifyWater(560, 480)).toBeNull();
});

// biome-ignore format: table
it.each<[Partial<LegendConditions>, string[]]>([
  [{ water: "lake" }, ["barnabas"]],
  [{ water: "lake", season: 1 }, []],
  [{ water: "creek", tod: 2 }, ["ghost"]],
  [{ water: "river" }, ["kettlejack"]],
  [{ water: "river", depth: 1, dirty: true, hot: { drain: 0.2 } }, ["drainking"]],
  [{ water: "harbor" }, ["harborking"]],
  [{ water: "offshore" }, ["bigblue"]],
  [{ water: "alpine", season: 0, tod: 0, env: { T: 5 } }, ["tamqueen"]],
  [{ water: "alpine", season: 0, tod: 0 }, []],
])("finds the legends of a stormy autumn night with %o", (change, ids) => {
  const cast: LegendConditions = {
    water: "pond", depth: 5, season: 2, tod: 3, weather: { rain: true, front: false, storm: true }, cleanDays: 7,
    health: { cold: 1, general: 1, tolerant: 1, marine: 1, chem: 0 }, dirty: false, env: {}, hot: {}, ...change,
  };
  expect(legendaryFish.filter((legend) => legend.when(cast)).map(({ id }) => id)).toEqual(ids);
});

it.each([
  [0, 18, 0.5, "mtcreek", true],
  [0, 21, 0, "river", false],
  [1, 19, 0, "river", false],
  [0, 19, 0, "lake", false],
  [0, 19, 0.6, "river", false],
] as const)("mayflies in season %i at %i with rain %f on the %s: %s", (season, hour, rainRate, water, hatch) => {
  expect(mayflyHatch({ sim: { time: { season, hour }, weather: { rainRate } } }, water)).toBe(hatch);
});

it("spends no more tackle than the journal holds", () => {
  const game = { fishing: { J: { tackle: { spinner: 2 } } } };
  expect([takeTackle(game, "tackle:spinner", 5), tackleCount(game, "tackle:spinner")]).toEqual([2, 0]);
  expect([tackleCount(game, "tackle:constructor"), takeTackle({}, "tackle:jig", 1)]).toEqual([0, 0]);
});

it("takes an unknown cooler for the first", () => {
  expect(["marine", "constructor", undefined].map((coolerKind) => coolerCapacity({ coolerKind }))).toEqual([
    48, 16, 16,
  ]);
});
