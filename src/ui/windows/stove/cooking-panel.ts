// The strip at the foot of the screen while a dish is cooked by hand. Space, Enter and a click anywhere are the press.

import type { HudApi } from "../../../api/hud";
import type { CookingPanel, CookingView, CookResult } from "../../../api/kitchen";
import { beatZones, donenessZones } from "../../../core/items/cooking";
import { escapeHtml } from "../../../core/text";
import { find, installStyle, setMarkup } from "../../dom";
import cookingStyle from "./cooking-panel.css";

const pressCodes = ["Space", "Enter"];
/** By what they type too, for the player may have given either key another job. */
const pressKeys = [" ", "Enter"];

export function openCookingPanel(hud: HudApi, cooking: CookingView, dishLabel: string): CookingPanel {
  installStyle("cooking-style", cookingStyle);
  const bg = hud.openModal("", "ck-modal");
  bg.dataset.kind = "cooking";
  bg.setAttribute("aria-label", dishLabel);
  const frame = find(bg, ".ck-modal");

  function pressKey(event: KeyboardEvent): void {
    if (!pressCodes.includes(event.code) && !pressKeys.includes(event.key)) return;
    event.preventDefault();
    event.stopPropagation();
    if (!event.repeat) cooking.press();
  }
  window.addEventListener("keydown", pressKey, true);
  bg._onClose = () => window.removeEventListener("keydown", pressKey, true);
  bg.addEventListener("mousedown", (event) => {
    event.preventDefault();
    cooking.press();
  });

  function draw(): boolean {
    if (!bg.isConnected) return false;
    setMarkup(frame, cooking.over ? resultMarkup(cooking.over, dishLabel) : stepMarkup(cooking, dishLabel));
    return true;
  }
  draw();
  return { bg, draw };
}

function resultMarkup(result: CookResult, dishLabel: string): string {
  const lines = {
    up: `Just right. A prize ${dishLabel.toLowerCase()}.`,
    same: "Nicely done.",
    down: "A bit rough round the edges, but it'll eat.",
    burnt: "Burnt black. Open a window.",
  };
  return `<div class="ck-result" data-result="${result}">${escapeHtml(lines[result])}</div>`;
}

function stepMarkup(cooking: CookingView, dishLabel: string): string {
  const { plan, i, taps, lock } = cooking;
  const dots = plan.map((_, step) => `<span${step <= i ? ' class="on"' : ""}>${step < i ? "●" : "○"}</span>`);
  const tally = cooking.timing() ? ` · ${taps.length + (lock > 0 ? 0 : 1)} of ${cooking.tapCount}` : "";
  return `<div class="ck-head"><b>${escapeHtml(dishLabel)}</b><span class="ck-dots">${dots.join("")}</span></div>
    <div>${escapeHtml(cooking.line())}${tally}</div>
    <div class="ck-bar">${cooking.timing() ? beatBar(cooking) : donenessBar(cooking)}</div>
    <div class="ck-foot"><span class="desc">Space or click · Esc to stop</span><b>${cooking.sayT > 0 ? escapeHtml(cooking.say) : ""}</b></div>`;
}

function beatBar(cooking: CookingView): string {
  const { good, gold } = beatZones;
  return (
    zone("good", 0.5 - good, 0.5 + good) +
    zone("gold", 0.5 - gold, 0.5 + gold) +
    marker(cooking.lock > 0 ? 0.5 : cooking.marker())
  );
}

function donenessBar(cooking: CookingView): string {
  const { good, gold, burns } = donenessZones;
  return zone("good", ...good) + zone("gold", ...gold) + zone("red", burns, 1) + marker(cooking.doneness());
}

function zone(kind: "good" | "gold" | "red", from: number, to: number): string {
  return `<i class="ck-${kind}" style="left:${alongBar(from)};width:${alongBar(to - from)}"></i>`;
}

function marker(position: number): string {
  return `<i class="ck-marker" style="left:${alongBar(position)}"></i>`;
}

function alongBar(share: number): string {
  return `${(100 * share).toFixed(1)}%`;
}
