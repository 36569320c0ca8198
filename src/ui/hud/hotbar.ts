// The ten slots at the bottom of the screen, and the line above them that names what is in hand.

import type { HudState } from "../../api/hud";
import { invLabels } from "../../core/items/labels";
import { farmHotbar, handTools, isPlaceable, itemDefs } from "../../core/items/registry";
import { formatQty } from "../../core/text";
import { find, makeElement, setIfChanged, setMarkup, setShown, toggleClass } from "../dom";
import { itemIconMarkup } from "../icons/item-icon";

/**
 * One slot for each digit key; `slotKey` wraps by this number.
 */
const slotCount = 10;
/**
 * Stands in when the state gives no capacity, or 0, which also keeps the gauge's division from
 * dividing by zero.
 */
const plainCanCapacity = 40;

/**
 * Only tools listed here get the long item line with pack and truck loads; the others end at their
 * name.
 */
const toolHints = new Map([
  ["axe", "hold LMB on a trunk or wood"],
  ["pickaxe", "hold LMB to dig and mine"],
]);

/**
 * Remembers its item so that the icon is rebuilt only when that changes, while the count and water
 * level are brought up to date on each refresh.
 */
class Slot {
  readonly element: HTMLElement;
  private readonly picture = makeElement("span");
  private readonly count = makeElement("span", "slot-count");
  private readonly water = makeElement("i");
  private readonly gauge = makeElement("span", "slot-gauge prog");
  private item: string | null = null;

  constructor(index: number) {
    this.element = makeElement("div", "slot", `<span class="slot-key">${slotKey(index)}</span>`);
    this.gauge.append(this.water);
    // Hidden by hand because `item` starts as null: a slot that stays empty never reaches the
    // `setShown` call in `refresh`.
    this.gauge.hidden = true;
    this.element.append(this.picture, this.count, this.gauge);
  }

  refresh(item: string | null, state: HudState): void {
    if (item !== this.item) {
      this.item = item;
      setMarkup(this.picture, item ? itemIconMarkup(item) : "");
      setShown(this.gauge, item === "can");
    }
    // An empty slot and an item that has run out both count 0 and look alike, but only the latter
    // keeps its icon. Hand tools are counted for this look too, though their number is not shown.
    const held = item ? countOf(item, state) : 0;
    toggleClass(this.element, "empty", held === 0);
    setIfChanged(this.count, "textContent", item && !handTools.has(item) ? formatQty(held) : "");
    if (item === "can") setIfChanged(this.water.style, "width", `${(100 * state.can) / canCapacity(state)}%`);
  }
}

export class Hotbar {
  private readonly slots = Array.from({ length: slotCount }, (_, index) => new Slot(index));
  private readonly line: HTMLElement;
  /**
   * Matches no slot, so the first `select` always marks one.
   */
  private selected = -1;

  constructor(root: HTMLElement) {
    find(root, "#h-hot").append(...this.slots.map((slot) => slot.element));
    this.line = find(root, "#h-item");
  }

  /**
   * Moves only the highlight. The item line follows `state.slot` in `refresh`, so a change of slot
   * needs both calls.
   */
  select(index: number): void {
    if (index === this.selected) return;
    this.selected = index;
    for (let i = 0; i < slotCount; i++) toggleClass(this.slots[i].element, "sel", i === index);
  }

  /** True when the item line changed. */
  refresh(state: HudState): boolean {
    const entries = state.hotbar ?? farmHotbar;
    // Runs over the slots rather than the entries, so a short list clears the slots past its end.
    for (let i = 0; i < slotCount; i++) {
      const entry = entries[i];
      this.slots[i].refresh(entry ? itemOfEntry(entry, state) : null, state);
    }
    return setIfChanged(this.line, "textContent", itemLine(entries, state));
  }
}

/** The digit that selects a slot. */
function slotKey(index: number): number {
  // Index 0 gives 1, and index 9 gives 0, the last digit on the row.
  return (index + 1) % slotCount;
}

/** "seeds" and "sapling" stand for the chosen kind; any other entry is an item's id. */
function itemOfEntry(entry: string, state: HudState): string {
  if (entry === "seeds") return `seed_${state.seedKind}`;
  return entry === "sapling" ? state.saplingKind || "sapling" : entry;
}

function countOf(item: string, { inv, bag }: HudState): number {
  // `inv` wins as soon as it has the key, even at 0; the bag is consulted only when the key is
  // absent. The two are never added up.
  const holder = Object.hasOwn(inv, item) ? inv : bag;
  return Object.hasOwn(holder, item) ? (holder[item] ?? 0) : 0;
}

function canCapacity(state: HudState): number {
  return state.canMax || plainCanCapacity;
}

function itemLine(entries: readonly (string | null)[], state: HudState): string {
  // A drawn rifle overrides the selected slot.
  const entry = state.rifleOut ? "rifle" : entries[state.slot];
  if (!entry) return "";
  const item = itemOfEntry(entry, state);
  // Seeds can always be switched, saplings only with an apple sapling in `inv`. The name then
  // comes from the chosen kind; otherwise it comes from the entry itself.
  const canSwitch = entry === "seeds" || (entry === "sapling" && (state.inv.apple_sapling ?? 0) >= 1);
  const name = invLabels[canSwitch ? item : entry] ?? entry;
  if (canSwitch) return `${name} (press ${slotKey(entries.indexOf(entry))} again to switch)`;
  if (item === "can") return `${name} (${state.can}/${canCapacity(state)})`;
  // The first matching case wins, so an item that can be both placed and eaten shows the placing
  // hint.
  if (isPlaceable(item)) return `${name} · ${countOf(item, state)} · RMB to place on your land`;
  if (itemDefs[item]?.eat) return `${name} · ${countOf(item, state)} · RMB to eat`;
  const hint = toolHints.get(item);
  if (!hint) return name;
  // Null leaves the truck out, while an empty truck still shows as 0.
  const truck = state.truckCargo === null ? "" : ` · truck ${state.truckCargo}/${state.truckMax}`;
  return `${name} · ${hint} · pack ${state.packUsed}/${state.packMax}${truck}`;
}
