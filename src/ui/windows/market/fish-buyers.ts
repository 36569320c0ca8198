// Who buys the fish in the cooler: whoever the player stands by, or the best payer's truck at the farm stand.

import type { GameApi } from "../../../api/game";
import type { Rect } from "../../../core/geometry";
import { fixedBuildings } from "../../../core/valley/buildings";
import { farmLayout } from "../../../core/valley/layout";
import { lotDefs } from "../../../core/valley/lots";

export type FishBuyersGame = Pick<GameApi, "sim" | "player">;

/** The buyer where the player stands. */
export interface FishBuyer {
  id: "kettle" | "market" | "lot" | "stand";
  name: string;
  /** A phrase to follow the name. */
  note: string;
  /** Of a lot: its id, and its factor on the price. */
  firm?: string;
  mul?: number;
}

/** The buyer who collects at the stand. */
export interface FishBuyerChoice {
  buyer: "kettle" | "market" | "lot";
  mul: number;
  name: string;
  /** Who books the hauling. */
  firmId: string;
  firm?: string;
}

/** By the use of a lot. */
const fishBuyers: ReadonlyMap<string, { mul: number; note: string }> = new Map([
  ["fishmarket", { mul: 1.15, note: "pays the dock price and ices it for the restaurants" }],
  ["seafood", { mul: 1.2, note: "buys fresh fish for tonight's menu" }],
  ["cannery", { mul: 0.85, note: "buys anything, by the pound" }],
]);

const restaurantName = "The Copper Kettle";
const restaurantFactor = 1.25;
/** Metres. */
const buildingReach = 12;
const lotReach = 10;
const standReach = 10;

export function fishBuyerHere(game: FishBuyersGame): FishBuyer | null {
  for (const building of fixedBuildings) {
    if (!nearRect(game, building, buildingReach)) continue;
    if (building.type === "restaurant") {
      const note = "pays 25% more for fresh fish and puts it on the specials board";
      return { id: "kettle", name: building.name || restaurantName, note };
    }
    if (building.type === "supermarket") {
      return { id: "market", name: building.name || "the market", note: "buys at market price" };
    }
  }
  const lot = buyingLots(game).find(({ plan }) => nearRect(game, plan, lotReach));
  if (lot) return { id: "lot", firm: lot.plan.id, mul: lot.mul, name: lot.name, note: lot.note };

  const [x, , z] = game.player.pos;
  if (Math.hypot(x - farmLayout.stand[0], z - farmLayout.stand[1]) >= standReach) return null;
  const note = `is where ${bestFishBuyer(game).name}'s truck collects (minus 10% hauling)`;
  return { id: "stand", name: "your farm stand", note };
}

export function bestFishBuyer(game: Pick<GameApi, "sim">): FishBuyerChoice {
  const { firms } = game.sim;
  const { restaurant } = firms;
  let best: FishBuyerChoice =
    restaurant && !restaurant.closed
      ? { buyer: "kettle", mul: restaurantFactor, name: restaurant.name || restaurantName, firmId: "restaurant" }
      : { buyer: "market", mul: 1, name: "Harvest Market", firmId: "supermarket" };
  for (const { plan, mul, name } of buyingLots(game)) {
    if (mul > best.mul && !firms[plan.id]?.closed) best = { buyer: "lot", firm: plan.id, firmId: plan.id, mul, name };
  }
  return best;
}

function nearRect({ player }: Pick<GameApi, "player">, { x0, z0, x1, z1 }: Rect, margin: number): boolean {
  const [x, , z] = player.pos;
  return x > x0 - margin && x < x1 + margin && z > z0 - margin && z < z1 + margin;
}

function buyingLots({ sim }: Pick<GameApi, "sim">) {
  return lotDefs.flatMap((plan) => {
    const { status, use, name } = sim.lots[plan.id];
    const terms = status === "built" ? fishBuyers.get(use ?? "") : undefined;
    return terms ? [{ plan, name: name || "the fish buyer", ...terms }] : [];
  });
}
