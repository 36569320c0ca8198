// What the tabs of the farm stand are drawn from, and the cells that they share with the yards.

import type { GameApi } from "../../../api/game";
import type { StandKind } from "../../../api/windows";
import { goodLabel } from "../../../core/items/goods";
import { invLabels } from "../../../core/items/labels";
import { escapeHtml } from "../../../core/text";
import { itemIconMarkup } from "../../icons/item-icon";
import type { Controls } from "../controls";
import { styled } from "../markup";

// biome-ignore format: list
export type StandGame = Pick<
  GameApi,
  | "hud" | "audio" | "sim" | "farm" | "truck" | "boat" | "player" | "fishing" | "onboarding"
  | "closeUI" | "sell" | "sellResource" | "disposeItem" | "buy" | "sellCow"
>;

/** One drawing of one tab. */
export interface Stand {
  game: StandGame;
  controls: Controls;
  place: StandKind;
  /** Of a sale's value, what the hauling costs. */
  share: number;
}

type Carrier = Pick<GameApi, "farm" | "truck" | "player">;

/** Metres within which the truck's bed counts as carried. */
const truckReach = 24;
/** A smaller change of price in a day counts as none. */
const flatTrend = 0.005;

export function truckIsNear({ truck, player }: Carrier): boolean {
  return truck.owned && Math.hypot(truck.x - player.pos[0], truck.z - player.pos[2]) < truckReach;
}

/** In the pack and in the bed of a truck close by. */
export function resourceAmount(game: Carrier, item: string): number {
  return game.farm.count(item) + (truckIsNear(game) ? (game.truck.cargo[item] ?? 0) : 0);
}

export function itemName(item: string): string {
  return invLabels[item] ?? goodLabel(item);
}

/** The two cells that begin an item's row: its picture and its name. */
export function itemCells(item: string): [picture: string, name: string] {
  return [itemIconMarkup(item), escapeHtml(itemName(item))];
}

export function trendCell(trend: number, withArrow: boolean): string {
  const style = trend > flatTrend ? "up" : trend < -flatTrend ? "down" : "mut";
  const arrow = { up: "▲ ", down: "▼ ", mut: "" }[style];
  return styled(style, `${withArrow ? arrow : ""}${(trend * 100).toFixed(1)}%`);
}

export interface SaleButtons {
  item: string;
  held: number;
  /** The fixed quantities offered before "Sell all". */
  lots: readonly number[];
  sell(quantity: number): void;
  /** Whether "Sell all" is the main button. */
  primary?: boolean;
  unwanted?: boolean;
  /** The least for which "Sell all" is offered. */
  least?: number;
}

export function saleButtons(controls: Controls, sale: SaleButtons): string {
  const { item, held, lots, sell, primary, unwanted, least = 0 } = sale;
  const fixed = lots.map((lot) => {
    const disabled = unwanted || held < (lot > 1 ? lot : least);
    return controls.button(`sell:${item}:${lot}`, `Sell ${lot}`, () => sell(lot), { disabled });
  });
  const disabled = unwanted || held < least;
  return fixed.join("") + controls.button(`sell:${item}:all`, "Sell all", () => sell(held), { primary, disabled });
}
