// "Your farms": the four save slots, to play, start, rename or delete. The game does all the storing;
// the list is drawn afresh from it after every change.

import type { FarmSlot } from "../../api/save";
import { escapeHtml, formatMoney } from "../../core/text";
import { find, makeElement, onClick, pressedTwice } from "../dom";
import type { HudGame, WindowHost } from "../hud-game";
import { openMenu } from "./frame";

const longestName = 32;

export function openFarms({ hud, game }: WindowHost): void {
  const back = () => hud.back();
  const modal = openMenu(hud, {
    kind: "farms",
    title: "Your farms",
    frameClass: "narrow",
    body: "",
    back,
    backId: "fm-x",
  });
  new FarmRows(find(modal, ".body"), game).draw();
}

class FarmRows {
  constructor(
    private readonly body: HTMLElement,
    private readonly game: HudGame,
  ) {}

  draw(): void {
    const { game } = this;
    const rows = game.farmList().map((slot) => (slot.name ? this.farmRow(slot, slot.name) : this.emptyRow(slot)));
    const note =
      game.sim && game.playing
        ? "Switching farms saves this one first."
        : "Each farm is its own valley, with its own town.";
    this.body.replaceChildren(...rows, makeElement("p", "desc farms-note", note));
  }

  /** Draws the list and puts the focus back on a slot's row, so that the keyboard does not lose its place. */
  private drawAndFocus(slot: FarmSlot, control: string): void {
    this.draw();
    this.body.querySelector<HTMLElement>(`[data-slot="${slot.n}"] ${control}`)?.focus();
  }

  private farmRow(slot: FarmSlot, name: string): HTMLElement {
    const row = slotRow(
      slot,
      slot.cur ? "cur" : "",
      `<div class="grow">
        <div class="t">${escapeHtml(name)}${slot.cur ? '<span class="mut"> · playing now</span>' : ""}</div>
        <div class="desc">${escapeHtml(progressText(slot))} · <span>${savedText(slot.savedAt)}</span></div>
      </div>
      <button class="btn pri farm-play">${slot.cur ? "Keep playing" : "Play"}</button>
      <button class="btn farm-rename">Rename</button>
      ${slot.cur ? "" : '<button class="btn farm-delete">Delete</button>'}`,
    );
    onClick(row, ".farm-play", (button) => this.play(slot, button));
    onClick(row, ".farm-rename", () => this.rename(slot, name, find(row, ".t")));
    if (!slot.cur) onClick(row, ".farm-delete", (button) => this.pressDelete(slot, button));
    return row;
  }

  private emptyRow(slot: FarmSlot): HTMLElement {
    const row = slotRow(
      slot,
      "empty",
      '<div class="t mut">Empty</div><button class="btn">Start a new farm here</button>',
    );
    const field = nameField("");
    onClick(row, "button", () => this.game.newFarm(slot.n, field.value)).before(field);
    return row;
  }

  private async play(slot: FarmSlot, button: HTMLButtonElement): Promise<void> {
    button.textContent = "Loading…";
    if (!(await this.game.playFarm(slot.n))) this.drawAndFocus(slot, ".farm-play");
  }

  /** Enter and leaving the field keep the new name; Escape keeps the old one, and the window too. */
  private rename(slot: FarmSlot, name: string, title: HTMLElement): void {
    const field = nameField(name);
    const finish = (commit: boolean) => {
      // Drawing the list removes the field, which would count as leaving it.
      field.removeEventListener("blur", onLeave);
      if (commit) this.game.renameFarm(slot.n, field.value);
      this.drawAndFocus(slot, ".farm-rename");
    };
    const onLeave = () => finish(true);
    field.addEventListener("blur", onLeave);
    field.addEventListener("keydown", (event) => {
      if (event.isComposing || (event.key !== "Enter" && event.key !== "Escape")) return;
      event.preventDefault();
      event.stopPropagation();
      finish(event.key === "Enter");
    });
    title.replaceChildren(field);
    field.focus();
    field.select();
  }

  /** Any redrawing of the list takes the question back. */
  private async pressDelete(slot: FarmSlot, button: HTMLButtonElement): Promise<void> {
    if (!pressedTwice(button, "Delete for good?")) return;
    button.disabled = true;
    await this.game.deleteFarm(slot.n);
    this.drawAndFocus(slot, "button");
  }
}

function slotRow(slot: FarmSlot, className: string, markup: string): HTMLElement {
  const row = makeElement("div", `contract farm-slot ${className}`.trim(), markup);
  row.dataset.slot = String(slot.n);
  return row;
}

/** The name goes in as a property: what the player typed never passes through markup. */
function nameField(name: string): HTMLInputElement {
  const field = makeElement("input");
  field.type = "text";
  field.maxLength = longestName;
  field.placeholder = "Name your farm";
  field.setAttribute("aria-label", "Name your farm");
  field.value = name;
  return field;
}

function progressText({ day, season, year, money }: FarmSlot): string {
  return day ? `Day ${day} · ${season}, Year ${year} · ${formatMoney(money ?? 0)}` : "A new farm";
}

function savedText(savedAt: number | undefined): string {
  if (!savedAt) return "not saved yet";
  const moment = new Date(savedAt);
  const date = moment.toLocaleDateString(undefined, { month: "short", day: "numeric" });
  return `saved ${date}, ${moment.toLocaleTimeString(undefined, { hour: "numeric", minute: "2-digit" })}`;
}
