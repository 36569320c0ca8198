// The nine fishing tournaments of the year. No two fall on one day.

import type { SpeciesId } from "./species-table";
import type { WaterKind } from "./waters";

export type Derby = DerbyRow & {
  /** The prize for the biggest single fish. */
  bigFish: number;
};

type DerbyRow = DerbyFacts & DerbyFormat;

interface DerbyFacts {
  id: string;
  name: string;
  /** 0 is spring; the day of that season is 1 to 7. */
  season: number;
  day: number;
  /** The rivals fish the first. */
  water: readonly WaterKind[];
  /** Without a list every species counts. */
  species?: readonly SpeciesId[];
  /** Dollars. */
  fee: number;
  purse: readonly [first: number, second: number, third: number];
  sponsor: string;
  /** Every fish is let go, so no advisory stops it. */
  release?: true;
  /** The children's day. */
  fun?: true;
  /** Only where a beginner could hardly place if they fished as they do elsewhere. */
  rivals?: Rivals;
}

/** What the others bring to the scale. It is measured so that a good day with the shop's tackle may place. */
interface Rivals {
  /** How much of a bag they fill, or how many of them land a fish at all. A slam has no use for it. */
  share: number;
  /** What they fish for, where that is not all that counts. */
  quarry?: readonly SpeciesId[];
}

/** The heaviest fish, the longest fish, the most species, or the sum of the best `bag` fish. */
type DerbyFormat = { format: "heaviest" | "length" | "slam" } | { format: "bag"; bag: number; by?: "length" };

export const tournamentStartHour = 6;
export const tournamentEndHour = 18;
/** On the day itself, nobody can sign up from this hour on. */
export const signUpEndHour = 14;

// biome-ignore format: table
const derbyRows: readonly DerbyRow[] = [
  {
    id: "iceout", name: "Ice-Out Perch Derby", season: 0, day: 2, water: ["lake"],
    format: "bag", bag: 10, species: ["perch"],
    fee: 15, purse: [300, 150, 75], sponsor: "Harvest Market",
    rivals: { share: 0.13 },
  },
  {
    id: "opening", name: "Opening Day Trout Classic", season: 0, day: 5,
    water: ["river", "creek", "lake", "alpine", "mtcreek", "beaver"],
    format: "heaviest", species: ["rainbow", "browntrout", "brooktrout", "steelhead", "laketrout", "cutthroat"],
    fee: 20, purse: [400, 200, 100], sponsor: "Dazediraz Outfitters",
    rivals: { share: 0.8, quarry: ["rainbow", "browntrout", "brooktrout"] },
  },
  {
    id: "bassclassic", name: "Dazediraz Bass Classic", season: 1, day: 3, water: ["lake", "pond", "river"],
    format: "bag", bag: 5, by: "length", species: ["largemouth", "smallmouth"], release: true,
    fee: 40, purse: [1000, 500, 250], sponsor: "The Copper Kettle",
    rivals: { share: 0.4 },
  },
  {
    id: "kids", name: "Kids' Pond Day", season: 1, day: 6, water: ["pond", "lake"],
    format: "slam", fun: true,
    fee: 0, purse: [50, 25, 10], sponsor: "Dazediraz PTA",
  },
  {
    id: "surfclassic", name: "Harbor Days Surf Classic", season: 1, day: 5, water: ["surf", "harbor"],
    format: "heaviest", species: ["striper", "bluefish", "fluke", "tautog", "seabass"],
    fee: 30, purse: [800, 400, 200], sponsor: "Dazediraz Shores",
    rivals: { share: 0.7, quarry: ["bluefish", "fluke", "seabass"] },
  },
  {
    id: "tuna", name: "Offshore Tuna Shootout", season: 2, day: 1, water: ["offshore"],
    format: "heaviest", species: ["yellowfin", "bluefin"],
    fee: 150, purse: [5000, 2000, 1000], sponsor: "Dazediraz Shores",
    rivals: { share: 0.3, quarry: ["yellowfin"] },
  },
  {
    id: "salmon", name: "Salmon Run Derby", season: 2, day: 4, water: ["river"],
    format: "heaviest", species: ["chinook", "steelhead", "browntrout"],
    fee: 35, purse: [900, 450, 200], sponsor: "Timberline Lumber",
  },
  {
    id: "carp", name: "Big Carp Weekend", season: 2, day: 6, water: ["lake", "river", "pond"],
    format: "heaviest", species: ["carp", "koi", "goldfish"],
    fee: 15, purse: [300, 150, 75], sponsor: "Harvest Market",
  },
  {
    id: "jamboree", name: "Ice Fishing Jamboree", season: 3, day: 4, water: ["lake"],
    format: "slam",
    fee: 20, purse: [500, 250, 125], sponsor: "The Copper Kettle",
  },
];

/** The big fish wins a quarter of the first prize, to the nearest five dollars. */
export const derbies: readonly Derby[] = derbyRows.map((row) => ({
  ...row,
  bigFish: Math.round((row.purse[0] * 0.25) / 5) * 5,
}));

export const derbyById: ReadonlyMap<string, Derby> = new Map(derbies.map((derby) => [derby.id, derby]));

/** Its fish are judged in inches, not in pounds. */
export function goesByLength(derby: Derby): boolean {
  return derby.format === "length" || (derby.format === "bag" && derby.by === "length");
}
