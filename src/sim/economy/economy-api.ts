// What the game reads of the market, the contracts, the firms, the grid and the town's figures, and what it may do there.

import type { SimEconomy } from "../../api/economy";
import type { ContractsApi, TownMarketApi } from "../../api/market";
import { goodLabel } from "../../core/items/goods";
import { ownValue } from "../../core/json";
import type { SimContext } from "../kernel/context";
import { joinApis } from "../kernel/join-apis";
import { abandonContract, acceptContract } from "./contracts/accepting";
import { offerIntroContract } from "./contracts/first-order";
import { impactLine, impactOf } from "./firms/impacts";
import { buy } from "./market/buying";
import { dispose } from "./market/disposal";
import { catalog, craftedList, produceList } from "./market/market-lists";
import { price, trend } from "./market/price";
import { sell } from "./market/selling";
import { makeStaplesApi } from "./staples/staples-api";

export function makeEconomyApi(ctx: SimContext): SimEconomy {
  const { S: state, views } = ctx;
  // biome-ignore format: table
  return {
    market: joinApis(makeMarketApi(ctx), makeStaplesApi(ctx)),
    contracts: makeContractsApi(ctx),
    offerIntroContract: views.operation(() => offerIntroContract(ctx)),
    get firms() { return state.firms; },
    get macro() { return state.macro; },
    impactOf,
    impactLine,
    get power() { return state.power; },
    get stats() { return state.stats; },
    get statsHistory() { return state.statsHistory; },
  };
}

function makeMarketApi(ctx: SimContext): TownMarketApi {
  const { S: state, views } = ctx;
  const crafted = views.keep(() => craftedList(ctx));
  // biome-ignore format: table
  return {
    price: (item) => price(ctx, item),
    trend: (item) => trend(ctx, item),
    history: (item) => [...(ownValue(state.market.hist, item) ?? [])],
    sell: views.operation((item, qty) => sell(ctx, item, qty)),
    dispose: views.operation((item, qty) => dispose(ctx, item, qty)),
    buy: views.operation((item, qty) => buy(ctx, item, qty)),
    catalog: catalog(),
    produce: produceList(),
    get crafted() { return crafted(); },
    label: goodLabel,
    get foodIndex() { return state.market.foodIndex; },
    get cpi() { return state.market.cpi; },
    get cpiHistory() { return state.market.cpiHist; },
  };
}

function makeContractsApi(ctx: SimContext): ContractsApi {
  const { S: state, views } = ctx;
  // biome-ignore format: table
  return {
    get available() { return state.contracts.available; },
    get active() { return state.contracts.active; },
    get history() { return state.contracts.history; },
    get intro() { return state.contracts.intro; },
    accept: views.operation((id) => acceptContract(ctx, id)),
    abandon: views.operation((id) => abandonContract(ctx, id)),
  };
}
