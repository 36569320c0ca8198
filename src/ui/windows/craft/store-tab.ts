// The tab of an open chest, fridge or pantry: the pack on the left, the store on the right, and buttons between them.

import type { Chest } from "../../../api/farm";
import type { OpenStore } from "../../../api/kitchen";
import type { ItemCategory } from "../../../core/items/item-table";
import { invLabels } from "../../../core/items/labels";
import { itemDefs } from "../../../core/items/registry";
import type { StoreKind } from "../../../core/items/stores";
import { chestCapacity, chestPrize, storeAccepts, storeTitles } from "../../../core/items/stores";
import { isOneOf } from "../../../core/json";
import { capitalize, escapeHtml, formatQty } from "../../../core/text";
import { itemIconMarkup } from "../../icons/item-icon";
import type { Controls } from "../controls";
import { heading, paragraph, progressBar, styled } from "../markup";
import type { PackWindowGame } from "./craft-state";
import { isEquipment, packList } from "./craft-state";

const storeTexts: Record<StoreKind, { putAll: string; nothing: string; about: string }> = {
  chest: {
    putAll: "Store all blocks and materials",
    nothing: "",
    about: "Workbenches and furnaces use what is in chests within a few blocks, so keep a chest next to them.",
  },
  fridge: {
    putAll: "Put all the food in",
    nothing: "Nothing in your pack that wants keeping cold.",
    about:
      "Produce, milk, cheese, meat and anything you've cooked keep in here. The stove cooks from it, and you can serve supper straight out of it.",
  },
  pantry: {
    putAll: "Put all the dry goods in",
    nothing: "No flour, wheat, corn, beans or potatoes in your pack.",
    about: "Flour, wheat, corn, beans and potatoes keep in the sacks. The stove cooks from it.",
  },
};

/** What "Store all" puts into a chest. */
const bulkCategories: readonly ItemCategory[] = ["block", "deco", "resource", "material", "station"];

/** The pack or the store, with the way out of it. */
interface Side {
  key: "in" | "out";
  arrow: string;
  title: string;
  used: number;
  capacity: number;
  items: string[];
  count(item: string): number;
  prize(item: string): number;
  move(item: string, units: number): number;
  /** The button that moves many items at once. */
  bulk: { id: string; label: string; items: string[] };
  emptyText: string;
  /** When nothing fits on the other side. */
  fullText: string;
}

export function storeTab(game: PackWindowGame, store: OpenStore, controls: Controls): string {
  const chest = game.farm.chestAt(store.x, store.y, store.z);
  const kind = store.kind ?? "chest";
  const halves = [packSide(game, store, kind), storeSide(game, store, kind, chest)].map((side) =>
    half(game, side, controls),
  );
  const about = store.home ? game.larders.note(chest) : storeTexts[kind].about;
  return `<div class="cr-store">${halves.join("")}</div>${paragraph(about, "desc")}`;
}

function packSide({ farm, kitchen }: PackWindowGame, store: OpenStore, kind: StoreKind): Side {
  const items = packList(farm).filter((item) => !isEquipment(item) && storeAccepts(kind, item));
  const bulkItems = items.filter((item) => kind !== "chest" || isOneOf(bulkCategories, itemDefs[item]?.cat));
  return {
    key: "in",
    arrow: "→",
    title: "Your pack",
    used: farm.packUsed(),
    capacity: farm.packMax,
    items,
    count: (item) => farm.count(item),
    prize: (item) => farm.prizeOf(item),
    move: (item, units) => kitchen.moveIntoStore(store, item, units),
    bulk: { id: "cr-dump", label: storeTexts[kind].putAll, items: bulkItems },
    emptyText: storeTexts[kind].nothing,
    fullText: `The ${store.home ? "fridge" : kind} is full.`,
  };
}

function storeSide({ farm, kitchen }: PackWindowGame, store: OpenStore, kind: StoreKind, chest: Chest): Side {
  const count = (item: string) => chest.items[item] ?? 0;
  const items = Object.keys(chest.items).filter((item) => count(item) > 0);
  return {
    key: "out",
    arrow: "←",
    title: store.home ? `${capitalize(store.home.label ?? "The")} fridge` : storeTitles[kind],
    used: farm.chestUsed(chest),
    capacity: chestCapacity,
    items,
    count,
    prize: (item) => chestPrize(chest, item),
    move: (item, units) => kitchen.moveOutOfStore(store, item, units),
    bulk: { id: "cr-take", label: "Take everything that fits", items },
    emptyText: "Empty.",
    fullText: "Your pack is full.",
  };
}

function half(game: PackWindowGame, side: Side, controls: Controls): string {
  const { id, label, items } = side.bulk;
  const moveAll = () => {
    for (const item of items) side.move(item, Infinity);
    game.audio.play("click");
  };
  const rows = side.items.map((item) => storeRow(game, side, item, controls)).join("");
  return `<section>${heading(`${side.title} · ${formatQty(side.used)}/${side.capacity}`)}
    ${progressBar(side.used / side.capacity)}${controls.button(id, label, moveAll, { id })}
    ${rows ? `<table><tbody>${rows}</tbody></table>` : paragraph(side.emptyText, "mut")}</section>`;
}

function storeRow({ hud, audio }: PackWindowGame, side: Side, item: string, controls: Controls): string {
  const button = (label: string, units: number) => {
    const move = () => {
      if (side.move(item, units) === 0) hud.message(side.fullText);
      audio.play("click");
    };
    return controls.button(`${side.key}:${item}:${units}`, label, move, { primary: units === Infinity });
  };
  const prize = side.prize(item);
  return `<tr><td class="pic">${itemIconMarkup(item)}</td>
    <td>${escapeHtml(invLabels[item] ?? item)}${prize > 0 ? styled("mut", ` · ${formatQty(prize)} prize`) : ""}</td>
    <td class="num">${formatQty(side.count(item))}</td>
    <td class="acts">${button(`${side.arrow} 1`, 1)}${button("10", 10)}${button("All", Infinity)}</td></tr>`;
}
