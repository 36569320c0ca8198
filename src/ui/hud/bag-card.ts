// The card in the bottom-left corner: all produce, and the heaviest of what else the pack holds.

import type { HudState } from "../../api/hud";
import { invLabels } from "../../core/items/labels";
import { itemDefs, itemWeight } from "../../core/items/registry";
import { keyForCode, keyLabel } from "../../core/keys";
import { escapeHtml, formatQty } from "../../core/text";
import { itemIconMarkup } from "../icons/item-icon";

type Stack = [item: string, count: number];

/**
 * Counts kinds of item, not units: with seven kinds, five get rows and the note says "+2 more".
 */
const packRows = 5;
/** What a weightless unit counts for in the order, so that many of them still come before few. */
const leastWeight = 0.05;

export class BagCard {
  /** Everything that the card last showed. */
  private bagKey = "";

  constructor(private readonly element: HTMLElement) {}

  /** True when the card was drawn anew. */
  refresh(state: HudState): boolean {
    // A missing count is taken as 0, so used-up items leave no row.
    const stacks = Object.entries(state.bag).filter((stack): stack is Stack => (stack[1] ?? 0) > 0);
    const standKey = keyLabel(keyForCode("KeyF"));
    const packKey = keyLabel(keyForCode("KeyI"));
    // The nested stacks flatten into one comma-separated string. It holds commas even for an empty
    // bag, so it never equals the initial empty key and the first call draws. A null `truckCargo`
    // joins as nothing and 0 as "0", which keeps the two apart. The key labels are included so
    // that a changed label redraws the card.
    const key = [stacks, state.packMax, state.truckCargo, standKey, packKey].join();
    if (key === this.bagKey) return false;
    this.bagKey = key;
    this.element.innerHTML = produceSection(stacks, standKey) + packSection(stacks, state, packKey);
    return true;
  }
}

/**
 * An item without a definition is not produce, and `packSection` leaves it out as well, so it gets
 * no row at all.
 */
function isProduce([item]: Stack): boolean {
  return itemDefs[item]?.cat === "produce";
}

/**
 * A hundred weightless units count as 5 and so come before a single item of weight 4.
 */
function load([item, count]: Stack): number {
  return count * (itemWeight(item) || leastWeight);
}

function produceSection(stacks: Stack[], standKey: string): string {
  const rows = stacks.filter(isProduce).map(stackRow).join("");
  const closing = rows ? `Sell at the farm stand (${standKey})` : "Nothing yet. Harvest crops, milk cows.";
  return `<div class="eyebrow">Produce</div>${rows}${noteRow(closing)}`;
}

/**
 * Empty only when there is nothing but produce and the truck bed holds nothing; cargo alone is
 * enough to show the section. Sorting works on the array that `filter` made, so the caller's
 * stacks keep their order.
 */
function packSection(stacks: Stack[], { packUsed, packMax, truckCargo, truckMax }: HudState, packKey: string): string {
  const others = stacks.filter((stack) => itemDefs[stack[0]] && !isProduce(stack)).sort((a, b) => load(b) - load(a));
  if (others.length === 0 && !truckCargo) return "";
  return [
    `<div class="eyebrow">Pack ${formatQty(packUsed)}/${packMax}</div>`,
    ...others.slice(0, packRows).map(stackRow),
    others.length > packRows ? noteRow(`+${others.length - packRows} more`) : "",
    truckCargo ? `<div>Truck bed: ${truckCargo}/${truckMax}</div>` : "",
    noteRow(`${packKey}: pack & crafting`),
  ].join("");
}

/**
 * An item without a label shows its raw id, escaped like any other text.
 */
function stackRow([item, count]: Stack): string {
  const label = escapeHtml(invLabels[item] ?? item);
  return `<div class="bag-row">${itemIconMarkup(item)}<span>${label}</span> <b class="num">${formatQty(count)}</b></div>`;
}

function noteRow(text: string): string {
  return `<div class="desc">${escapeHtml(text)}</div>`;
}
