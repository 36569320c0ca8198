// The row of bars over the hotbar: health, food, warmth, and stamina or breath.

import type { HudState } from "../../api/hud";
import { clamp } from "../../core/math";
import { find, setIfChanged, setShown, toggleClass } from "../dom";

/** At or below this the farmer eats without being told. */
const lowFood = 25;
/** Per cent of oxygen below which the air counts as thin. */
export const thinAirOxygen = 19.5;

/** A bar and its label. It remembers both, because it is set on every frame and seldom changes. */
class Meter {
  readonly bar: HTMLElement;
  private readonly label: HTMLElement;
  private percent = Number.NaN;
  private text = "";

  constructor(root: HTMLElement, id: string) {
    this.bar = find(root, `#${id}`);
    this.label = find(root, `#${id}l`);
  }

  /** True when the label changed. */
  set(percent: number, text: string): boolean {
    if (percent !== this.percent) {
      this.percent = percent;
      this.bar.style.width = `${percent}%`;
    }
    if (text === this.text) return false;
    this.text = text;
    return setIfChanged(this.label, "textContent", text);
  }
}

export class Vitals {
  private readonly health: Meter;
  private readonly food: Meter;
  private readonly warmth: Meter;
  private readonly stamina: Meter;
  private readonly foodBlock: HTMLElement;
  private readonly warmthBlock: HTMLElement;

  constructor(root: HTMLElement) {
    this.health = new Meter(root, "h-hp");
    this.food = new Meter(root, "h-food");
    this.warmth = new Meter(root, "h-wm");
    this.stamina = new Meter(root, "h-st");
    this.foodBlock = find(root, "#h-foodv");
    this.warmthBlock = find(root, "#h-wmw");
  }

  /** True when a label changed or a block came or went. */
  update(state: HudState): boolean {
    this.health.set(state.health, "Health");
    const foodChanged = this.updateFood(clamp(state.food?.v ?? 100, 0, 100));
    const staminaChanged = this.updateStamina(state);
    const warmthChanged = state.warm ? this.updateWarmth(state.warm) : false;
    return foodChanged || staminaChanged || warmthChanged;
  }

  private updateFood(level: number): boolean {
    const low = level <= lowFood;
    const rounded = Math.round(level);
    toggleClass(this.food.bar, "low", low);
    toggleClass(this.foodBlock, "low", low);
    const changed = this.food.set(level, `Food · ${rounded}%${low ? " · low" : ""}`);
    if (changed || !this.food.bar.hasAttribute("aria-valuenow")) {
      this.food.bar.setAttribute("aria-valuenow", String(rounded));
    }
    return changed;
  }

  private updateStamina({ breathUnder, breath, stamina, o2 }: HudState): boolean {
    setIfChanged(this.stamina.bar, "className", breathUnder ? "br" : "st");
    if (breathUnder) return this.stamina.set(breath, "Breath");
    return this.stamina.set(stamina, o2 < thinAirOxygen ? "Stamina (thin air)" : "Stamina");
  }

  private updateWarmth({ v, wet, sick }: NonNullable<HudState["warm"]>): boolean {
    const shown = v < 97 || sick;
    const cameOrWent = setShown(this.warmthBlock, shown);
    if (!shown) return cameOrWent;
    toggleClass(this.warmth.bar, "cold", v < 40);
    const label = `${warmthWord(v)}${wet > 0.3 ? ", wet" : ""}${sick ? " · a cold" : ""}`;
    return this.warmth.set(v, label) || cameOrWent;
  }
}

function warmthWord(warmth: number): string {
  if (warmth >= 80) return "Warm";
  if (warmth >= 55) return "Chilly";
  return warmth >= 30 ? "Cold" : "Freezing";
}
