// The yards at which the town's industry buys logs, coal, stone and ore: at the full price, from pack and truck bed.

import type { GameApi } from "../../../api/game";
import type { ModalWindow } from "../../../api/hud";
import type { SimApi } from "../../../api/sim";
import { resourceKeys } from "../../../core/items/goods";
import { resourceGoods } from "../../../core/items/imported-goods";
import { formatCents, formatQty } from "../../../core/text";
import type { Controls } from "../controls";
import { openLiveWindow } from "../live-window";
import { itemCells, resourceAmount, saleButtons, trendCell, truckIsNear } from "../market/stand";
import { buttonsColumn, figures, paragraph, pictureColumn, table } from "../markup";

export type YardGame = Pick<GameApi, "hud" | "sim" | "farm" | "truck" | "player" | "closeUI" | "sellResource">;

interface Yard {
  name: string;
  /** What moves its prices. */
  note(sim: SimApi): string;
}

const dockNote = () => "Lumen buys rare earths for magnets and chips. The price follows how busy the assembly line is.";

// biome-ignore format: table
const yards: ReadonlyMap<string, Yard> = new Map([
  ["lumbermill", { name: "Log yard", note: logYardNote }],
  ["powerplant", { name: "Coal receiving", note: () => "Halvorsen pays what coal costs to bring in by rail, a little less if the local mine is running." }],
  ["westridge", { name: "Ore pad", note: () => "Copper ore goes to the concentrator; stone is crushed for road aggregate." }],
  ["lumen", { name: "Materials dock", note: dockNote }],
]);

export function hasYard(firmId: string): boolean {
  return yards.has(firmId);
}

export function openYard(game: YardGame, firmId: string): ModalWindow {
  const { sim } = game;
  const yard = yards.get(firmId) ?? { name: "Yard", note: dockNote };
  const firm = sim.firms[firmId];
  const name = firm?.name || firmId;
  const flooding = "Dumping a lot at once floods the yard and the price sags for a few days.";
  return openLiveWindow(game, {
    kind: "yard",
    prefix: "yd",
    title: `${name} · ${yard.name}`,
    subtitle: () => (firm?.closed ? "Closed" : whoBuys(game, firmId)),
    closeLabel: "Close (Esc)",
    frameClass: "slim",
    body: (controls) =>
      firm?.closed
        ? paragraph(`${name} is closed. Nobody here is buying.`)
        : resourcesTable(game, controls, firmId) + paragraph(`${yard.note(sim)} ${flooding}`, "desc"),
  }).modal;
}

function whoBuys(game: YardGame, firmId: string): string {
  const owner = game.sim.ownerOf(firmId);
  const truck = truckIsNear(game)
    ? "selling from your pack and truck bed"
    : "park your truck close to sell from its bed too";
  return `${owner ? `${owner.name} buys here` : ""} · ${truck}`;
}

function resourcesTable(game: YardGame, controls: Controls, firmId: string): string {
  const { market } = game.sim;
  const rows = resourceKeys
    .filter((item) => resourceGoods[item].buyer === firmId)
    .map((item) => {
      const held = resourceAmount(game, item);
      const sell = (quantity: number) => game.sellResource(item, quantity);
      return [
        ...itemCells(item),
        formatQty(held),
        formatCents(market.price(item)),
        trendCell(market.trend(item), false),
        saleButtons(controls, { item, held, lots: [10], sell, primary: true, least: 1 }),
      ];
    });
  return table([pictureColumn, "Item", ...["You have", "Price", "24h"].map(figures), buttonsColumn], rows);
}

function logYardNote({ logging, heating }: SimApi): string {
  const need = heating?.need ?? 0;
  const demand = need > 0.1 ? `, heating demand ${Math.round(need * 100)}%` : "";
  return `Log prices follow construction in Dazediraz and winter firewood. Lumber index ${(logging.lumberIndex ?? 1).toFixed(2)}${demand}.`;
}
