// "Buy supplies": the feed store's catalogue, and hunting gear from the store or by mail order.

import type { ShopEntry } from "../../../api/market";
import { keyForCode, keyLabel } from "../../../core/keys";
import { counted, escapeHtml, formatCents, formatQty } from "../../../core/text";
import { itemIconMarkup } from "../../icons/item-icon";
import { buyHuntingGear, gearPriceFactor } from "../hunting/gear";
import { buttonsColumn, figures, heading, note, paragraph, pictureColumn, table } from "../markup";
import type { Stand, StandGame } from "./stand";

const boughtSingly = new Set(["calf", "mask", "sprinkler", "filter", "truck", "skiff", "axe", "pickaxe"]);

const shopColumns = [pictureColumn, "Item", figures("Owned"), figures("Price"), buttonsColumn];

export function buyTab(stand: Stand): string {
  const rows = stand.game.sim.market.catalog.map((entry) => supplyRow(stand, entry));
  return table(shopColumns, rows) + huntingGear(stand);
}

function supplyRow({ game, controls }: Stand, { item, label, desc }: ShopEntry): string[] {
  const price = game.sim.market.price(item);
  const worn = item === "mask" && game.farm.mask.owned;
  const buttons = lotsOffered(game, item).map((lot) =>
    controls.button(`buy:${item}:${lot}`, `Buy ${lot}`, () => game.buy(item, lot), {
      disabled: worn || game.sim.player.money < lot * price,
    }),
  );
  return [
    itemIconMarkup(item),
    escapeHtml(label) + note(desc),
    ownedText(game, item),
    formatCents(price),
    buttons.join(""),
  ];
}

function lotsOffered({ truck, boat }: StandGame, item: string): number[] {
  if ((item === "truck" && truck.owned) || (item === "skiff" && boat.owned) || (item === "gas" && !truck.owned))
    return [];
  return boughtSingly.has(item) ? [1] : [1, 10];
}

function ownedText({ farm, truck, boat }: StandGame, item: string): string {
  switch (item) {
    case "calf":
      return counted(farm.cows.length, "cow");
    case "mask":
      return farm.mask.owned ? "worn" : "—";
    case "filter":
      return farm.mask.owned ? `${Math.round(farm.mask.filter)}%` : "—";
    case "truck":
      return truck.owned ? "yours" : "—";
    case "skiff":
      return boat.owned ? "yours" : "—";
    case "gas":
      return truck.owned ? `${truck.fuel.toFixed(0)}/${truck.tank} L` : "no truck";
    default:
      return formatQty(farm.inv[item] ?? 0);
  }
}

function huntingGear({ game, controls }: Stand): string {
  const { store, prices, licence, suspended } = game.sim.hunt;
  const factor = gearPriceFactor(game.sim.hunt);
  const hasRifle = game.farm.count("rifle") > 0;
  const papers = licence ? "valid" : suspended ? "suspended" : "—";
  // biome-ignore format: table
  const gear = [
    { what: "rifle", picture: "rifle", label: "Scoped rifle", price: prices.rifle * factor, owned: hasRifle ? "yours" : "—", barred: hasRifle },
    { what: "ammo", picture: "ammo", label: "20 rifle rounds", price: prices.ammo * factor, owned: formatQty(game.farm.count("ammo")), barred: false },
    { what: "licence", picture: "hide", label: "Hunting licence (this year)", price: prices.licence, owned: papers, barred: papers !== "—" },
  ];
  const rows = gear.map(({ what, picture, label, price, owned, barred }) => {
    const disabled = barred || game.sim.player.money < price;
    const button = controls.button(`gear:${what}`, "Buy", () => buyGear(game, what), { disabled });
    return [itemIconMarkup(picture), label, owned, formatCents(price), button];
  });
  const key = keyLabel(keyForCode("KeyL"));
  return (
    heading(`Hunting gear · ${store?.name ?? "mail order (+10%) and the warden"}`) +
    table(shopColumns, rows) +
    paragraph(`Deer tags, trophies, the valley records and the rules are on the hunting page (${key}).`, "desc")
  );
}

function buyGear(game: StandGame, what: string): void {
  const { ok, msg } = buyHuntingGear(game, what);
  if (ok) game.audio.play("coin");
  game.hud.message(msg || "Could not buy that.");
}
