// The hunting window: the player's log and the store's counter in one.

import type { HuntView, WildView } from "../../../api/wild";
import { percent } from "../../../core/text";
import { installStyle } from "../../dom";
import type { LiveWindowGame } from "../live-window";
import { closeLabelFor, openLiveWindow } from "../live-window";
import { bold, heading } from "../markup";
import type { CounterGame, Receipt } from "./counter";
import { papersTable, shopTable } from "./counter";
import huntStyle from "./hunt-window.css";
import { rulesBox, visitorsBox } from "./lore";
import { trophyBox } from "./trophies";

/**
 * Opens a live window whose subtitle and body are callbacks that read the simulation anew at each
 * call, so no figure is frozen at opening. The receipt is made once, outside those callbacks: a
 * purchase's answer therefore survives a redraw, and a newly opened window starts with a blank
 * one. The body is a strip of valley figures above four boxes, of which the counter alone is
 * handed the controls.
 */
export function openHuntWindow(game: CounterGame & LiveWindowGame): HTMLElement {
  installStyle("hunt-window-style", huntStyle);
  const receipt: Receipt = { ok: true, msg: "" };
  const { modal, body } = openLiveWindow(game, {
    kind: "hunt",
    prefix: "hu",
    title: "Hunting",
    closeLabel: closeLabelFor("KeyL"),
    frameClass: "hu-modal",
    subtitle: () => storeLine(game.sim.hunt),
    body(controls) {
      const { hunt, wild } = game.sim;
      const counter = heading("Your papers") + papersTable(game) + heading("Buy") + shopTable(game, controls, receipt);
      const boxes = [counter, trophyBox(hunt, wild.player.tally), visitorsBox(hunt), rulesBox(hunt)];
      return `${valleyLine(hunt, wild)}<div class="hu-boxes">${boxes.map((box) => `<section>${box}</section>`).join("")}</div>`;
    },
  });
  body.classList.add("hu");
  return modal;
}

/**
 * The wording follows `gearPriceFactor`, which gives 1.1 without a store and 0.6 in the player's
 * own, so a change to those terms needs one here too.
 */
function storeLine({ store }: HuntView): string {
  if (!store) return "The outdoors store is closed: licence and tags from the warden, gear by mail order (+10%)";
  return store.yours ? `${store.name} (yours: gear at cost)` : store.name;
}

function valleyLine(hunt: HuntView, wild: WildView): string {
  // biome-ignore format: table
  const herds = {
    Deer: hunt.deer, "Park herd": hunt.parkHerd, Turkeys: hunt.turkeys,
    Bears: wild.bears, Cougars: wild.cougars, Goats: wild.goats,
  };
  // The keys above serve as the labels and their order is the order on screen. These values are
  // shares shown as percentages, while the hunters added next are plain head counts.
  const items = Object.entries(herds).map(([name, share]) => `${name} ${bold(percent(share))}`);
  items.push(`Town hunters ${bold(`${hunt.hunters}`)}`, `Visiting hunters today ${bold(`${hunt.visitors}`)}`);
  if (hunt.grounds) items.push(bold("Southfork Public Hunting Grounds"));
  if (hunt.police) items.push(`Police station ${bold("open")}`);
  return `<div class="hu-valley">${items.map((item) => `<span>${item}</span>`).join("")}</div>`;
}
