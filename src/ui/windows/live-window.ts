// A window that keeps no figures of its own: a header with the player's money, perhaps a row of tabs, and a body that
// is drawn afresh from the game after every press of one of its buttons.

import type { GameApi } from "../../api/game";
import type { ModalWindow, WindowKind } from "../../api/hud";
import { keyForCode, keyLabel } from "../../core/keys";
import { escapeHtml, formatMoney } from "../../core/text";
import { find, installStyle, onClick } from "../dom";
import { Controls } from "./controls";
import liveWindowStyle from "./live-window.css";
import { redrawKeepingPlace } from "./redraw";

export type LiveWindowGame = Pick<GameApi, "hud" | "sim" | "closeUI">;

export interface LiveWindowPlan<Tab extends string> {
  kind: WindowKind;
  /** Begins the ids of its parts: "mk" gives "mk-h", "mk-sub", "mk-money", "mk-x" and "mk-body". */
  prefix: string;
  /** Plain texts. */
  title: string;
  closeLabel: string;
  subtitle?(): string;
  frameClass?: string;
  tabs?: readonly (readonly [id: Tab, label: string])[];
  /** The tab to show; read at every drawing. */
  tab?(): Tab;
  onTab?(tab: Tab): void;
  /** The body's markup. A list in it that scrolls by itself keeps its place if it has `data-scroll` and an id. */
  body(controls: Controls): string;
  /** For a long body without fields: a redraw changes only the elements that differ. */
  patched?: boolean;
  /** Runs after every drawing, for what markup cannot say. */
  drawn?(body: HTMLElement): void;
}

export interface LiveWindow {
  modal: ModalWindow;
  body: HTMLElement;
  /** Does nothing once the window is closed. */
  redraw(): void;
}

export function openLiveWindow<Tab extends string>(game: LiveWindowGame, plan: LiveWindowPlan<Tab>): LiveWindow {
  const { prefix } = plan;
  installStyle("live-window-style", liveWindowStyle);
  const modal = game.hud.openModal(frameMarkup(plan), `live ${plan.frameClass ?? ""}`);
  modal.dataset.kind = plan.kind;
  const body = find(modal, `#${prefix}-body`);
  let controls = new Controls();
  let shownTab: Tab | undefined;

  function redraw(): void {
    if (!modal.isConnected) return;
    const tab = plan.tab?.();
    if (tab !== shownTab) showTab(modal, body, tab);
    shownTab = tab;
    controls = new Controls(controls.asks);
    redrawKeepingPlace(body, plan.body(controls), plan.patched);
    find(modal, `#${prefix}-sub`).textContent = plan.subtitle?.() ?? "";
    find(modal, `#${prefix}-money`).textContent = formatMoney(game.sim.player.money);
    plan.drawn?.(body);
  }

  onClick(modal, `#${prefix}-x`, () => game.closeUI());
  for (const [id] of plan.tabs ?? []) {
    onClick(modal, `[data-tab="${id}"]`, () => {
      plan.onTab?.(id);
      redraw();
    });
  }
  onPress(body, (key) => {
    const action = controls.actionOf(key);
    if (!action) return;
    action();
    redraw();
  });
  body.addEventListener("change", ({ target }) => {
    const field = target instanceof HTMLInputElement || target instanceof HTMLSelectElement ? target : null;
    const change = controls.changeOf(field?.dataset.key ?? "");
    if (!field || !change) return;
    change(field.value);
    // The field is to show what came of it, not what was typed.
    if (field instanceof HTMLInputElement) field.value = field.defaultValue;
    redraw();
  });
  game.hud.marketRender = redraw;
  redraw();
  return { modal, body, redraw };
}

/** "Close (F / Esc)", with the key that now does the job of `code`. */
export function closeLabelFor(code: string): string {
  return `Close (${keyLabel(keyForCode(code))} / Esc)`;
}

function frameMarkup<Tab extends string>({ prefix, title, closeLabel, tabs }: LiveWindowPlan<Tab>): string {
  const strip = tabs?.map(([id, label]) => `<button class="tab" data-tab="${id}">${escapeHtml(label)}</button>`);
  return `<header>
      <div class="sp"><h2 id="${prefix}-h">${escapeHtml(title)}</h2><div class="desc" id="${prefix}-sub"></div></div>
      <span class="m" id="${prefix}-money"></span>
      <button class="btn" id="${prefix}-x">${escapeHtml(closeLabel)}</button>
    </header>
    ${strip ? `<div class="tabs">${strip.join("")}</div>` : ""}
    <div class="body" id="${prefix}-body" tabindex="0"></div>`;
}

/** Marks the tab and empties the body: another tab has another place to keep. */
function showTab(modal: ModalWindow, body: HTMLElement, current: string | undefined): void {
  for (const tab of modal.querySelectorAll<HTMLElement>("[data-tab]")) {
    tab.classList.toggle("on", tab.dataset.tab === current);
    tab.setAttribute("aria-pressed", String(tab.dataset.tab === current));
  }
  if (body.contains(document.activeElement)) body.focus();
  body.replaceChildren();
  body.scrollTop = 0;
}

/**
 * The second click of a double click counts only on the same button, not on one that has just taken its place, nor as the
 * answer to a question that the first has put.
 */
function onPress(body: HTMLElement, press: (key: string) => void): void {
  let lastKey = "";
  body.addEventListener("click", ({ target, detail }) => {
    const button = target instanceof Element ? target.closest<HTMLElement>("button[data-key]") : null;
    const key = button?.dataset.key;
    if (key === undefined || (detail > 1 && (key !== lastKey || button?.matches(".bad")))) return;
    lastKey = key;
    press(key);
  });
}
