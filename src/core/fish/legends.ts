// The seven legends: single named fish that bite only under their own conditions, and only until they are landed once.

import { seasons } from "../time";
import type { FightStyle, FishColours, FishGuild, FishShape, HotSpot } from "./species-types";
import type { TackleId } from "./tackle";
import type { WaterEnv, WaterKind } from "./waters";

export interface LegendFish {
  id: string;
  name: string;
  /** The name of its species, which need not be in the catalogue. */
  species: string;
  water: WaterKind;
  /** Pounds, and the factor that makes a length of them. */
  w: number;
  k: number;
  shape: FishShape;
  col: FishColours;
  fight: FightStyle;
  power: number;
  /** It takes nothing else. */
  bait: readonly TackleId[];
  /** It does not bite in the year in which this other legend was landed. */
  rival: string | null;
  /** The rumour in the journal. */
  hint: string;
  when(cast: LegendConditions): boolean;
}

/** What a legend asks about a cast. */
export interface LegendConditions {
  water: WaterKind;
  /** Blocks of water under the bobber. */
  depth: number;
  season: number;
  /** One of `dayParts`. */
  tod: number;
  weather: Readonly<Record<"rain" | "front" | "storm", boolean>>;
  /** The water's stocks; `chem` is the town lake's algae. */
  health: Readonly<Record<FishGuild | "chem", number>>;
  cleanDays: number;
  dirty: boolean;
  env: Readonly<Partial<WaterEnv>>;
  /** The strength of each hot spot nearby. */
  hot: Readonly<Partial<Record<HotSpot, number>>>;
}

/** An angler's parts of the day, in the order of a species' `time`. */
export const dayParts = { dawn: 0, day: 1, dusk: 2, night: 3 } as const;
const { dawn, dusk, night } = dayParts;

/** In the order in which a bite tries them, and in which they hang on the farmhouse wall. */
// biome-ignore format: table
export const legendaryFish: readonly LegendFish[] = [
  {
    id: "barnabas", name: "Old Barnabas", species: "Lake sturgeon", water: "lake", w: 162, k: 15.5,
    shape: "sturgeon", col: ["#5a5446", "#d8d0bc", "#2e2a22"], fight: "bulldog", power: 2.4,
    bait: ["worm", "cutbait", "minnow"], rival: "drainking",
    hint: "A century-old sturgeon. Old-timers say it only shows in years when the lake runs clean and cold.",
    when: ({ water, depth, health, season }) =>
      water === "lake" && depth >= 5 && health.cold > 0.6 && health.chem < 0.3 && season !== seasons.summer,
  },
  {
    id: "ghost", name: "The Ghost of Pine Creek", species: "Brook trout", water: "creek", w: 9.4, k: 13.2,
    shape: "trout", col: ["#c8ccc4", "#f2e0c8", "#e8e0a0"], fight: "jumper", power: 1.4,
    bait: ["fly", "cricket"], rival: null,
    hint: "A huge pale brook trout. It needs the creek cold and clean for a whole season before it will rise.",
    when: ({ water, health, cleanDays, tod }) =>
      water === "creek" && health.cold > 0.7 && cleanDays >= 7 && (tod === dawn || tod === dusk),
  },
  {
    id: "kettlejack", name: "Kettle Jack", species: "Channel catfish", water: "river", w: 48, k: 13.5,
    shape: "catfish", col: ["#3e444a", "#d0d4d6", "#1e2226"], fight: "bulldog", power: 2,
    bait: ["cutbait", "dough"], rival: null,
    hint: "The Copper Kettle's owner swears a monster catfish lives in the deep hole downstream of the lake.",
    when: ({ water, tod, depth, weather }) => water === "river" && tod === night && depth >= 3 && weather.rain,
  },
  {
    id: "harborking", name: "The Harbor King", species: "Striped bass", water: "surf", w: 71, k: 14,
    shape: "bass", col: ["#5a6874", "#f0f0ea", "#1a2026"], fight: "runner", power: 2.2,
    bait: ["clam", "popper", "cutbait"], rival: null,
    hint: "A giant striper that follows the bait past the lighthouse on stormy autumn nights.",
    when: ({ water, season, tod, weather }) =>
      (water === "surf" || water === "harbor") && season === seasons.autumn && (tod === night || tod === dusk) &&
      (weather.front || weather.storm),
  },
  {
    id: "bigblue", name: "Big Blue", species: "Bluefin tuna", water: "offshore", w: 1040, k: 12.7,
    shape: "tuna", col: ["#14203c", "#e8ecef", "#3a4a6a"], fight: "runner", power: 3,
    bait: ["squid", "cutbait"], rival: null,
    hint: "Charter captains talk about a bluefin as long as their boat, out past the banks in autumn.",
    when: ({ water, season, health }) => water === "offshore" && season === seasons.autumn && health.marine > 0.8,
  },
  {
    id: "drainking", name: "The Drain King", species: "Brown bullhead", water: "river", w: 24, k: 12.2,
    shape: "catfish", col: ["#3a2e1a", "#cbb676", "#1e160c"], fight: "bulldog", power: 2.1,
    bait: ["hotdog", "stinkbait", "nightcrawler", "worm", "cutbait", "scraps"], rival: "barnabas",
    hint: "A giant bullhead lives at the storm drain below Main Street. It only rises on rainy nights when the water is dirty.",
    when: ({ water, hot, tod, weather, dirty }) =>
      water === "river" && Boolean(hot.drain) && tod === night && weather.rain && dirty,
  },
  {
    id: "tamqueen", name: "The Tamarack Queen", species: "Cutthroat trout", water: "alpine", w: 21, k: 13.4,
    shape: "trout", col: ["#8a7a3a", "#f4dcc0", "#e8341e"], fight: "jumper", power: 1.9,
    bait: ["fly", "streamer", "spoon"], rival: null,
    hint: "A giant cutthroat with a throat like a slash of fire. Campers say she cruises the shallows at dawn and dusk right after ice-out, but only while Tamarack Lake stays ice-cold and clear.",
    when: ({ water, season, tod, health, env }) =>
      water === "alpine" && season === seasons.spring && (tod === dawn || tod === dusk) && health.cold > 0.85 &&
      (env.T ?? 10) < 8,
  },
];

export const legendById: ReadonlyMap<string, LegendFish> = new Map(legendaryFish.map((fish) => [fish.id, fish]));
