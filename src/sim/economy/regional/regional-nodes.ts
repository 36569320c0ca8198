// The three places beyond the hills that the valley trades with, and what each does in a day.

import type {
  GoodsCounts,
  NodeDescription,
  NodeSchedule,
  RegionalGood,
  TradeNodeId,
  TradeTown,
} from "../../../api/trade";
import { isOneOf } from "../../../core/json";

export const regionalGoods: readonly RegionalGood[] = ["milk", "carrot", "potato", "fish"];
export const regionalNodeIds: readonly TradeNodeId[] = ["alderford", "port_alder", "northline"];

/** The most of one quote or order, and the most that a delivery leaves in a store. */
export const maxTradeUnits = 100000;
/** The most that any purse holds. */
export const maxPennies = 1e12;

interface NodeDef {
  description: NodeDescription;
  schedule: NodeSchedule;
  startStock: GoodsCounts;
  startCashPennies: number;
  dailyBudgetPennies: number;
}

export const regionalNodes: Readonly<Record<TradeNodeId, NodeDef>> = {
  alderford: {
    description: {
      name: "Alderford",
      place: "western farm town",
      bearing: "west",
      kind: "town",
      specialism: ["milk", "carrot", "potato"],
      productionName: "Alderford dairy and root harvest",
      consumptionName: "Alderford household table",
      backedBy: [],
    },
    schedule: {
      production: goods(36, 44, 40, 0),
      consumption: goods(8, 6, 6, 0),
      askPennies: goods(520, 340, 300, 980),
      bidPennies: goods(400, 260, 220, 700),
      cap: goods(500, 500, 500, 40),
      flows: [
        { id: "west-county-cream-board", name: "West County cream board", pennies: 15000 },
        { id: "alderford-farm-payroll", name: "Alderford farm payroll", pennies: -9000 },
      ],
    },
    startStock: goods(180, 200, 190, 0),
    startCashPennies: 1800000,
    dailyBudgetPennies: 80000,
  },
  port_alder: {
    description: {
      name: "Port Alder",
      place: "eastern port",
      bearing: "east",
      kind: "town",
      specialism: ["fish"],
      productionName: "Port Alder fish landing",
      consumptionName: "Port Alder galley",
      backedBy: [],
    },
    schedule: {
      production: goods(0, 0, 12, 30),
      consumption: goods(2, 1, 4, 5),
      askPennies: goods(740, 560, 420, 640),
      bidPennies: goods(480, 300, 280, 500),
      cap: goods(80, 60, 200, 400),
      flows: [
        { id: "harbor-dues-collected", name: "Harbor dues collected", pennies: 18000 },
        { id: "port-alder-pilotage", name: "Port Alder pilotage", pennies: -7000 },
      ],
    },
    startStock: goods(10, 4, 36, 150),
    startCashPennies: 2400000,
    dailyBudgetPennies: 120000,
  },
  northline: {
    description: {
      name: "Northline Foods",
      place: "supplier account",
      bearing: "off-map",
      kind: "supplier",
      specialism: [],
      productionName: "Northline Foods does not produce",
      consumptionName: "Northline Foods does not consume",
      backedBy: ["alderford", "port_alder"],
    },
    schedule: {
      production: goods(0, 0, 0, 0),
      consumption: goods(0, 0, 0, 0),
      askPennies: goods(600, 400, 360, 720),
      bidPennies: goods(500, 320, 280, 600),
      cap: goods(200, 200, 200, 80),
      flows: [{ id: "northline-stall-rent", name: "Northline stall rent", pennies: -2500 }],
    },
    startStock: goods(0, 0, 0, 0),
    startCashPennies: 900000,
    dailyBudgetPennies: 250000,
  },
};

/** The towns whose stock stands behind Northline's, in the order in which it draws on them. */
export const northlineBacking: Readonly<Record<RegionalGood, readonly TradeTown[]>> = {
  milk: ["alderford", "port_alder"],
  carrot: ["alderford", "port_alder"],
  potato: ["alderford", "port_alder"],
  fish: ["port_alder", "alderford"],
};

/** The population that Alderford can feed. */
const alderfordFeeds = 250;

/** Its farms and its trucks grow with a valley that lives on them. The port has other customers. */
export function supplyGrowth(nodeId: TradeNodeId, population: number): number {
  return nodeId === "alderford" ? Math.max(1, population / alderfordFeeds) : 1;
}

export function isRegionalGood(item: unknown): item is RegionalGood {
  return isOneOf(regionalGoods, item);
}

export function isTradeNodeId(id: unknown): id is TradeNodeId {
  return isOneOf(regionalNodeIds, id);
}

export function zeroGoods(): GoodsCounts {
  return goods(0, 0, 0, 0);
}

/** A record with an entry for each node, in their order. */
export function perNode<Entry>(entryOf: (id: TradeNodeId) => Entry): Record<TradeNodeId, Entry> {
  return { alderford: entryOf("alderford"), port_alder: entryOf("port_alder"), northline: entryOf("northline") };
}

export function perGood(amountOf: (good: RegionalGood) => number): GoodsCounts {
  return goods(amountOf("milk"), amountOf("carrot"), amountOf("potato"), amountOf("fish"));
}

function goods(milk: number, carrot: number, potato: number, fish: number): GoodsCounts {
  return { milk, carrot, potato, fish };
}
