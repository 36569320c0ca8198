// Selling from the cooler. The town sets the price and pays; here the fish leave, and the hauling is booked.

import type { FishSale, FishSaleResult } from "../../../api/fishery";
import type { CoolerFish } from "../../../api/fishing-journal";
import type { GameApi } from "../../../api/game";
import type { FishForSale } from "../../../core/fish/sale";
import { canSellFish } from "../../../core/fish/sale";
import { speciesById } from "../../../core/fish/species";
import { roundTo } from "../../../core/math";
import { formatCents } from "../../../core/text";
import { bestFishBuyer, fishBuyerHere } from "./fish-buyers";

export type CoolerSalesGame = Pick<GameApi, "sim" | "player" | "fishing" | "audio">;

/** Dollars, but for the counts `n` and `refused`. */
export interface StandSale {
  n: number;
  total: number;
  cut: number;
  net: number;
  refused: number;
  name: string;
}

/** What a buyer's truck keeps of all that it collects at the farm gate. */
export const haulingShare = 0.1;

const refusalText = "They won't buy these (fish advisory or protected species).";
const summarisedSpecies = 4;

/** By the town's own test, so that no fish which a buyer refuses leaves the cooler. */
export function isSellable({ sim }: Pick<GameApi, "sim">, fish: FishForSale): boolean {
  return canSellFish(fish, sim.fishery.advisory, sim.time.day);
}

export function sellableFish({ sim, fishing }: Pick<GameApi, "sim" | "fishing">): CoolerFish[] {
  const { advisory } = sim.fishery;
  return fishing.J.cooler.filter((fish) => canSellFish(fish, advisory, sim.time.day));
}

export function sellCoolerAtStand(
  game: CoolerSalesGame,
  share = haulingShare,
  offered: readonly CoolerFish[] = sellableFish(game),
): StandSale {
  const { buyer, firm, mul, firmId, name } = bestFishBuyer(game);
  if (offered.length === 0) return { n: 0, total: 0, cut: 0, net: 0, refused: 0, name };
  const { n, total, refused } = handOver(game, { buyer, firm, mul }, offered);
  const cut = roundTo(total * share, 2);
  if (cut > 0) {
    const { player, firms } = game.sim;
    player.money = roundTo(player.money - cut, 2);
    const revenue = firms[firmId]?.acc.rev;
    if (revenue) revenue["hauling from the farm"] = (revenue["hauling from the farm"] ?? 0) + cut;
  }
  return { n, total, cut, net: roundTo(total - cut, 2), refused, name };
}

/** Sells one fish of the cooler, or all of it, to the buyer here. Answers the sentence that tells how it went. */
export function sellCoolerHere(game: CoolerSalesGame, index?: number): string {
  const here = fishBuyerHere(game);
  if (!here) return "Take your cooler to the Harvest Market or the Copper Kettle to sell.";
  const offered = game.fishing.J.cooler.filter((_fish, at) => index === undefined || at === index);

  if (here.id === "stand") {
    const sellable = offered.filter((fish) => isSellable(game, fish));
    const { n, name, net, cut } = sellCoolerAtStand(game, haulingShare, sellable);
    return n > 0
      ? `Sold ${n} fish to ${name} for ${formatCents(net)} (after ${formatCents(cut)} hauling).`
      : refusalText;
  }
  const { n, total, refused } = handOver(game, { buyer: here.id, firm: here.firm, mul: here.mul }, offered);
  if (n === 0) return refusalText;
  const rest = refused > 0 ? ` They wouldn't take ${refused} (advisory or protected).` : "";
  return `Sold ${n} fish to ${here.name} for ${formatCents(total)}.${rest}`;
}

/** "3 yellow perch, 2 bluegill": the four commonest kinds. */
export function catchSummary(fishes: readonly FishForSale[]): string {
  const counts = new Map<string, number>();
  for (const { species = "" } of fishes) {
    const name = speciesById.get(species)?.name ?? "fish";
    counts.set(name, (counts.get(name) ?? 0) + 1);
  }
  const kinds = [...counts].sort((a, b) => b[1] - a[1]).map(([name, count]) => `${count} ${name.toLowerCase()}`);
  return kinds.slice(0, summarisedSpecies).join(", ") + (kinds.length > summarisedSpecies ? ", …" : "");
}

function handOver(
  game: CoolerSalesGame,
  terms: Omit<FishSale, "fish">,
  offered: readonly CoolerFish[],
): FishSaleResult {
  const { J } = game.fishing;
  const sale = game.sim.fish("sell", { ...terms, fish: offered });
  const sold = new Set(offered.filter((fish) => isSellable(game, fish)));
  J.cooler = J.cooler.filter((fish) => !sold.has(fish));
  if (sale.n > 0) game.audio.play("coin");
  return sale;
}
