// The Pack tab: the hotbar, a card for everything that the player has, and the details of the selected one.

import type { FarmApi } from "../../../api/farm";
import { categoryLabels, categoryOrder, handTools, itemDefs, labelOfItem } from "../../../core/items/registry";
import { escapeHtml, formatQty } from "../../../core/text";
import { itemIconMarkup } from "../../icons/item-icon";
import type { Controls } from "../controls";
import { heading, note, paragraph } from "../markup";
import type { CraftState, PackWindowGame } from "./craft-state";
import { isEquipment, packList } from "./craft-state";
import { itemDetails } from "./item-details";

export function packTab(game: PackWindowGame, state: CraftState, controls: Controls): string {
  const slots = game.hotbar.map((_, slot) => hotbarSlot(game, state, slot, controls));
  return `<div class="cr-hotbar">${slots.join("")}</div>
    ${note("Your hotbar. Click an item, then a slot, to put it there (or hover an item and press 1–0). Right-click a slot to empty it.")}
    <div class="cr-pack">
      <div id="cr-cards" data-scroll>${cardGroups(game, state, controls)}${paragraph(gearLine(game.farm), "mut")}</div>
      <aside class="cr-details">${itemDetails(game, state.sel, controls)}</aside>
    </div>`;
}

export function putOnHotbar({ hotbar, audio }: PackWindowGame, slot: number, item: string): void {
  hotbar[slot] = item;
  audio.play("click");
}

function hotbarSlot(game: PackWindowGame, state: CraftState, slot: number, controls: Controls): string {
  const { farm } = game;
  const held = game.hotbar[slot];
  const item = held === "seeds" ? farm.slotItem(held) : held;
  const title = held === "seeds" ? "Seeds (press again to switch kind)" : held ? labelOfItem(held) : "Empty";
  const digit = (slot + 1) % 10;
  const count = item && !handTools.has(item) ? `<b>${formatQty(farm.count(item))}</b>` : "";
  const press = () => {
    if (state.sel) putOnHotbar(game, slot, state.sel);
    else state.hotSel = state.hotSel === slot ? null : slot;
  };
  const look = { className: "cr-slot", title, name: `${digit}: ${title}`, pressed: state.hotSel === slot };
  return controls.button(`slot:${slot}`, `<i>${digit}</i>${item ? itemIconMarkup(item) : ""}${count}`, press, look);
}

function cardGroups(game: PackWindowGame, state: CraftState, controls: Controls): string {
  const items = packList(game.farm);
  if (items.length === 0) return paragraph("Your pack is empty.", "mut");
  const groups = categoryOrder.map((category) => {
    const cards = items
      .filter((item) => itemDefs[item]?.cat === category)
      .map((item) => itemCard(game, state, item, controls));
    return cards.length > 0
      ? `<section>${heading(categoryLabels[category])}<div class="cr-grid">${cards.join("")}</div></section>`
      : "";
  });
  return groups.join("");
}

function itemCard({ farm, hotbar }: PackWindowGame, state: CraftState, item: string, controls: Controls): string {
  const count = isEquipment(item) ? "" : `<b>${formatQty(farm.count(item))}</b>`;
  const select = () => {
    state.sel = item;
    if (state.hotSel !== null) hotbar[state.hotSel] = item;
    state.hotSel = null;
  };
  const face = `${itemIconMarkup(item)}<span>${escapeHtml(labelOfItem(item))}</span>${count}`;
  return controls.button(`item:${item}`, face, select, { className: "cr-card", pressed: state.sel === item });
}

function gearLine({ mask, heat }: FarmApi): string {
  const parts = [
    mask.owned && `Respirator (filter ${Math.round(mask.filter)}%)`,
    heat > 0 && `Furnace heat banked: ${formatQty(heat)}`,
  ];
  return parts.filter(Boolean).join(" · ");
}
