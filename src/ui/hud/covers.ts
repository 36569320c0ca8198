// The full-screen covers between the scene and the overlay (smog, frost, pain), and the black one of sleep.

import type { HudState } from "../../api/hud";
import { clamp } from "../../core/math";
import { makeElement, setIfChanged } from "../dom";

/** Below this warmth frost creeps in from the edges. */
const frostWarmth = 45;
/** Below this health the edges stay red. */
const lowHealth = 35;

export class Covers {
  readonly smog = makeElement("div", "smogtint");
  private readonly frost = makeElement("div", "frost");
  private readonly vignette = makeElement("div", "vignette");
  private sleep: HTMLElement | null = null;

  constructor() {
    document.body.append(this.smog, this.frost, this.vignette);
  }

  /** A state without warmth, as in God Mode, clears the frost. */
  updateFrost({ warm, indoorsUI }: HudState): void {
    const opacity = warm && !indoorsUI ? clamp((frostWarmth - warm.v) / 40, 0, 1) : 0;
    setIfChanged(this.frost.style, "opacity", opacity.toFixed(2));
  }

  updateVignette({ hurt, health }: HudState): void {
    let rim = "";
    if (hurt > 0.02) rim = `transparent 45%, rgb(150 20 20 / ${Math.min(0.75, hurt).toFixed(2)})`;
    else if (health < lowHealth) rim = `transparent 55%, rgb(120 10 10 / ${((lowHealth - health) / 70).toFixed(2)})`;
    // Gradients cannot be eased: the last one stays, and the cover fades as a whole.
    if (rim) setIfChanged(this.vignette.style, "background", `radial-gradient(${rim})`);
    setIfChanged(this.vignette.style, "opacity", rim ? 1 : 0);
  }

  fade(on: boolean): void {
    if (!this.sleep) {
      this.sleep = makeElement("div", "screen sleep");
      document.body.append(this.sleep);
      // Measuring settles the new cover's clear state, so that the first fade is one too.
      this.sleep.getBoundingClientRect();
    }
    this.sleep.style.opacity = on ? "1" : "0";
  }
}
