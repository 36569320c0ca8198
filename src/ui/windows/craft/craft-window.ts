// The window of the pack, the hotbar, the recipes, and the chest, fridge or pantry that it was opened on.

import type { ModalWindow } from "../../../api/hud";
import type { CraftOptions } from "../../../api/windows";
import { storeTitles } from "../../../core/items/stores";
import { formatQty } from "../../../core/text";
import { installStyle } from "../../dom";
import type { LiveWindow } from "../live-window";
import { closeLabelFor, openLiveWindow } from "../live-window";
import craftStyle from "./craft.css";
import type { CraftState, CraftTab, PackWindowGame } from "./craft-state";
import { craftingTab } from "./crafting-tab";
import { packTab, putOnHotbar } from "./pack-tab";
import { storeTab } from "./store-tab";

export function openCraftWindow(game: PackWindowGame, state: CraftState, options: CraftOptions = {}): ModalWindow {
  const { chest: store, station } = options;
  const { farm } = game;
  state.tab = options.tab && store ? options.tab : station ? "craft" : "pack";
  if (station) state.filter = station;
  const storeTabs: [CraftTab, string][] = store ? [["chest", storeTitles[store.kind ?? "chest"]]] : [];

  installStyle("craft-style", craftStyle);
  const live = openLiveWindow<CraftTab>(game, {
    kind: "craft",
    prefix: "cr",
    title: "Pack & crafting",
    closeLabel: closeLabelFor("KeyI"),
    frameClass: "cr-modal",
    patched: true,
    subtitle: () => `Pack ${formatQty(farm.packUsed())}/${farm.packMax}`,
    tabs: [["pack", "Pack"], ["craft", "Crafting"], ...storeTabs],
    tab: () => state.tab,
    onTab(tab) {
      state.tab = tab;
    },
    body(controls) {
      if (store && state.tab === "chest") return storeTab(game, store, controls);
      return state.tab === "craft" ? craftingTab(game, state, controls) : packTab(game, state, controls);
    },
  });
  listenForHotbar(game, state, live);
  return live.modal;
}

/** What the hotbar answers to beside a click: the digit keys, and the right button on a slot. */
function listenForHotbar(game: PackWindowGame, state: CraftState, { modal, body, redraw }: LiveWindow): void {
  let hovered: string | null = null;
  modal.addEventListener("mouseover", ({ target }) => {
    hovered = namedBy(target, "item:");
  });
  body.addEventListener("contextmenu", (event) => {
    const slot = namedBy(event.target, "slot:");
    if (slot === null) return;
    event.preventDefault();
    game.hotbar[Number(slot)] = null;
    redraw();
  });

  function pressDigit({ code }: KeyboardEvent): void {
    const digit = /^Digit(\d)$/.exec(code)?.[1];
    const item = hovered ?? state.sel;
    if (!digit || !item || state.tab !== "pack") return;
    putOnHotbar(game, (Number(digit) + 9) % 10, item);
    redraw();
  }
  window.addEventListener("keydown", pressDigit);
  modal._onClose = () => window.removeEventListener("keydown", pressDigit);
}

/** What follows the prefix in the key of the control around an element. */
function namedBy(target: EventTarget | null, prefix: string): string | null {
  const control = target instanceof Element ? target.closest<HTMLElement>(`[data-key^="${prefix}"]`) : null;
  return control?.dataset.key?.slice(prefix.length) ?? null;
}
