// What the town's businesses are worth, which of them compete, and what each setting of a dial comes to.

import type { Payout, PriceLevel, SpecialDial, WageLevel } from "../../../api/ownership";
import { cropSeeds } from "../../../core/items/crops";

/** Dazediraz Savings, and the builder of the town's homes. */
export const bankFirmId = "office";
export const builderFirmId = "crestline";

// biome-ignore format: list
export const notForSaleIds: readonly string[] = [
  "clinic", "rp_1", "landlord", "townhall", "ph_school", "mansion", "ridgecrest", "hallc",
];
/** Their owners never sell. The bank does, once they have failed. */
// biome-ignore format: list
export const bigFirmIds: readonly string[] = [
  "powerplant", "datacenter", "factory", "mine", "lumen", "westridge", "lumbermill",
];

/** Dollars, for the firms that are of no kind with a building cost. */
// biome-ignore format: table
export const firmValues: Readonly<Record<string, number>> = {
  supermarket: 420000, electronics: 120000, diner: 90000, office: 1500000, restaurant: 260000, crestline: 900000,
  funeral: 250000, es_n1: 90000, lumbermill: 900000, powerplant: 8000000, datacenter: 5000000, factory: 3000000,
  mine: 2500000, lumen: 4000000, westridge: 3000000,
};

/** The markets that the town's first shops compete in. A shop on a lot competes in that of its use. */
// biome-ignore format: table
export const storeKindByFirm: Readonly<Record<string, string>> = {
  supermarket: "grocery", diner: "diner", restaurant: "restaurant", electronics: "electronics",
};

/** The lines of a firm's books that stand for its main sales, and for what those cost it. */
export const salesLabels: readonly string[] = ["sales", "grocery sales", "meals"];
// biome-ignore format: list
export const stockLabels: readonly string[] = [
  "stock", "imported food", "ingredients", "materials", "local produce & meat", "stock from Brightline",
];

// biome-ignore format: table
const itemsOfStore = {
  feedstore: [
    ...cropSeeds, "apple_sapling", "sapling", "feed", "fertilizer", "fence", "calf",
  ],
  hardware: ["sprinkler", "fishing_rod", "skiff"],
  gas: ["gas"],
  dealership: ["truck"],
  huntstore: ["rifle", "ammo", "licence", "tag"],
};
/** The kind of store that sells each of the farm's supplies. */
export const storeForItem: ReadonlyMap<string, string> = new Map(
  Object.entries(itemsOfStore).flatMap(([store, items]) => items.map((item) => [item, store] as const)),
);

/** A store's pull on customers, and the factor on its prices. */
export const priceStances: Readonly<Record<PriceLevel, { pull: number; price: number }>> = {
  low: { pull: 1.6, price: 0.88 },
  fair: { pull: 1, price: 1 },
  high: { pull: 0.6, price: 1.15 },
  war: { pull: 2.2, price: 0.8 },
};

/** The factors on pay and on service, the staff's mood, and the player's reputation a day. */
export const wageDials: Readonly<
  Record<WageLevel, { pay: number; service: number; mood: number; reputation: number }>
> = {
  low: { pay: 0.85, service: 0.95, mood: -0.05, reputation: -0.02 },
  fair: { pay: 1, service: 1, mood: 0, reputation: 0 },
  generous: { pay: 1.2, service: 1.04, mood: 0.04, reputation: 0.02 },
};

/** The player's share of a day's profit. */
export const payoutDials: Readonly<Record<Payout, number>> = { reinvest: 0, half: 0.5, all: 1 };

/** The dials whose settings are the same for every business. */
export const dialSettings = {
  strategy: ["steady", "grow", "cut", "undercut"],
  price: ["low", "fair", "high"],
  wage: ["low", "fair", "generous"],
  cut: ["reinvest", "half", "all"],
  hire: ["jobless", "skilled", "rivals"],
} as const;

// biome-ignore format: table
export const specialDials: Readonly<Record<SpecialDial["key"], SpecialDial>> = {
  newsroom: {
    key: "newsroom", label: "Newsroom", def: "independent",
    opts: [["independent", "Independent"], ["friendly", "Friendly"], ["attack", "Attack a rival"]],
    help: {
      independent: "Straight reporting. Readers trust it more every day.",
      friendly: "Bad news about you and your businesses gets buried or softened. Readers notice.",
      attack: "Hard stories about the rival you pick below. It costs them customers, and the paper's trust falls fast.",
    },
  },
  pace: {
    key: "pace", label: "Build pace", def: "normal",
    opts: [["slow", "Slow"], ["normal", "Normal"], ["fast", "Fast"]],
    help: {
      slow: "One site at a time. Keeps the valley green, fewer newcomers.",
      normal: "Builds when people need homes.",
      fast: "Up to three sites at once. More customers, more land and forest cleared.",
    },
  },
  lending: {
    key: "lending", label: "Lending", def: "normal",
    opts: [["strict", "Strict"], ["normal", "Normal"], ["kind", "Kind"]],
    help: {
      strict: "Smaller loans, higher rates, quicker foreclosures. The bank earns more; families lose homes.",
      normal: "The bank as it is.",
      kind: "Bigger loans, lower rates, foreclosure only as a last resort. The bank earns less.",
    },
  },
  local: {
    key: "local", label: "Buy local", def: "off",
    opts: [["off", "Off"], ["on", "On"]],
    help: {
      off: "Stocks whatever is cheapest.",
      on: "Stocks local food first. Costs a little more, customers like it, and your produce and goods fetch 6% more in town.",
    },
  },
  clean: {
    key: "clean", label: "Clean-up", def: "none",
    opts: [["none", "None"], ["filters", "Filters"], ["full", "Full"]],
    help: {
      none: "Pollutes as built.",
      filters: "Filters and scrubbers: about half the smoke and runoff, 3% of sales.",
      full: "Everything the engineers can fit: a third of the pollution, 8% of sales, and 10% less output.",
    },
  },
};
