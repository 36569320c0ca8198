// "Sell produce": the harvest, whatever else is carried, and at the farm stand the cooler and raw resources too.

import type { CraftedEntry } from "../../../api/market";
import { speciesById } from "../../../core/fish/species";
import { resourceKeys } from "../../../core/items/goods";
import type { ResourceKey } from "../../../core/items/imported-goods";
import { resourceGoods } from "../../../core/items/imported-goods";
import { escapeHtml, formatCents, formatQty } from "../../../core/text";
import { boxFishIcon } from "../../../models/fish/box-fish-icon";
import { buttonsColumn, type Column, figures, heading, note, paragraph, pictureColumn, styled, table } from "../markup";
import { catchSummary, sellableFish, sellCoolerAtStand } from "./cooler-sales";
import { bestFishBuyer } from "./fish-buyers";
import { itemCells, resourceAmount, type Stand, saleButtons, trendCell, truckIsNear } from "./stand";

/** Listed even when the farm has none. */
const alwaysListed = new Set(["wheat", "carrot", "potato", "pumpkin", "milk", "beef"]);
const nobodyBuys = "nobody is buying";

export function sellTab(stand: Stand): string {
  const atGate = stand.place === "farm" ? coolerSection(stand) + resourceSection(stand) : "";
  return produceSection(stand) + craftedSection(stand) + atGate;
}

function produceSection(stand: Stand): string {
  const { game, controls, place, share } = stand;
  const { market } = game.sim;
  const rows = market.produce
    .filter(({ item }) => item !== "fish" && (alwaysListed.has(item) || game.farm.count(item) >= 1))
    .map(({ item }) => {
      const held = game.farm.count(item);
      const price = market.price(item);
      const sell = (quantity: number) => game.sell(item, quantity, share);
      return [
        ...itemCells(item),
        formatQty(held),
        formatCents(price * (1 - share)) + (place === "farm" ? note(`town ${formatCents(price)}`) : ""),
        trendCell(market.trend(item), true),
        saleButtons(controls, { item, held, lots: [1, 10], sell, primary: true, least: 1 }),
      ];
    });
  const advice =
    place === "farm"
      ? "Want 10% more? Carry your harvest to <b>Harvest Market</b> on Main Street in town and sell at the produce counter inside."
      : "You sold in person: no hauling fee.";
  return `${table(saleColumns(stand, figures("24h")), rows)}<p class="desc">${advice} Prices follow supply and demand in Dazediraz. Selling a lot at once saturates the market and the price sags. Bad harvests elsewhere (heat, drought, smog) push prices up.</p>`;
}

function craftedSection(stand: Stand): string {
  const { farm, sim } = stand.game;
  const rows = sim.market.crafted.filter(({ item }) => farm.count(item) >= 1).map((good) => craftedRow(stand, good));
  return rows.length > 0 ? heading("Everything else you carry") + table(saleColumns(stand, "Goes to"), rows) : "";
}

function craftedRow({ game, controls, share }: Stand, { item, buyer, price, trash }: CraftedEntry): string[] {
  const [picture, name] = itemCells(item);
  const held = game.farm.count(item);
  if (trash) {
    return [
      picture,
      name,
      formatQty(held),
      styled("down", `−${formatCents(trash.fee)}`) + note("you pay"),
      escapeHtml(`${trash.hauler} (trash)`),
      saleButtons(controls, { item, held, lots: [1, 10], sell: (quantity) => game.disposeItem(item, quantity) }),
    ];
  }
  const prize = game.farm.prizeOf(item);
  const sell = (quantity: number) => game.sell(item, quantity, share);
  return [
    picture,
    name + (prize > 0 ? styled("up", ` · ${formatQty(prize)} prize, +50%`) : ""),
    formatQty(held),
    buyer ? formatCents((price || game.sim.market.price(item)) * (1 - share)) : "—",
    escapeHtml(buyer ?? nobodyBuys),
    saleButtons(controls, { item, held, lots: [1, 10], sell, unwanted: !buyer }),
  ];
}

function coolerSection({ game, controls, share }: Stand): string {
  const { cooler } = game.fishing.J;
  if (cooler.length === 0) return "";
  const sellable = sellableFish(game);
  const refused = cooler.length - sellable.length;
  const sell = () => {
    const { n, name, net, cut } = sellCoolerAtStand(game, share);
    game.hud.message(
      n > 0
        ? `Sold ${n} fish to ${name} for ${formatCents(net)} (after ${formatCents(cut)} hauling)`
        : "Nothing to sell.",
    );
  };
  const row = [
    fishPicture(cooler[0].species),
    escapeHtml(catchSummary(sellable)) + (refused > 0 ? note(`${refused} can't be sold (advisory or protected)`) : ""),
    sellable.length,
    escapeHtml(`${bestFishBuyer(game).name}, minus 10% hauling`),
    controls.button("sell:cooler", "Sell all fish", sell, { primary: true, disabled: sellable.length === 0 }),
  ];
  return (
    heading("Fish in your cooler") + table([pictureColumn, "Catch", figures("Fish"), "Goes to", buttonsColumn], [row])
  );
}

function fishPicture(speciesId: string): string {
  const species = speciesById.get(speciesId);
  if (!species) return "";
  return `<img class="icon fish" alt="" src="${boxFishIcon(species.shape, species.col, false, 32, 16)}">`;
}

function resourceSection(stand: Stand): string {
  const rows = resourceKeys
    .filter((item) => resourceAmount(stand.game, item) > 0)
    .map((item) => resourceRow(stand, item));
  if (rows.length === 0) {
    return paragraph(
      "Logs, stone, coal and ore sell here too: the buyer's truck collects at your gate for the same 10%. Take them to the yard yourself for full price.",
      "desc",
    );
  }
  const title = `Timber, stone and ore${truckIsNear(stand.game) ? " (pack and truck bed)" : ""}`;
  return heading(title) + table(saleColumns(stand, "Goes to"), rows);
}

function resourceRow({ game, controls, share }: Stand, item: ResourceKey): string[] {
  const firm = game.sim.firms[resourceGoods[item].buyer];
  const buyer = firm && !firm.closed ? firm.name : null;
  const held = resourceAmount(game, item);
  const price = game.sim.market.price(item);
  const sell = (quantity: number) => game.sellResource(item, quantity, share);
  return [
    ...itemCells(item),
    formatQty(held),
    buyer ? formatCents(price * (1 - share)) + note(`at the yard ${formatCents(price)}`) : "—",
    escapeHtml(buyer ?? nobodyBuys),
    saleButtons(controls, { item, held, lots: [10], sell, primary: true, unwanted: !buyer }),
  ];
}

function saleColumns({ place }: Stand, fifth: Column): Column[] {
  const price = figures(place === "farm" ? "Price at gate" : "Price");
  return [pictureColumn, "Item", figures("You have"), price, fifth, buttonsColumn];
}
