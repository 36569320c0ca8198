// How bad air looks from inside: colours fade without oxygen, swim with carbon dioxide, and dim with failing health.
import type { AirSample } from "../../api/weather";
import { clamp } from "../../core/math";
import { setIfChanged } from "../../ui/dom";
import type { GameContext } from "../state";

type Screen = Pick<GameContext, "canvas" | "hud">;

export function showAirEffects({ canvas, hud }: Screen, air: AirSample, health: number, realT: number): void {
  let filter = "";
  if (air.o2 < 19.5) filter += `saturate(${clamp(0.4 + (air.o2 - 16) / 7, 0.3, 1).toFixed(2)}) `;
  if (air.co2 > 5000) {
    const blur = clamp((air.co2 - 5000) / 3000, 0, 2.5);
    filter += `blur(${blur.toFixed(2)}px) hue-rotate(${(8 * Math.sin(0.9 * realT)).toFixed(1)}deg) `;
  }
  if (health < 25) filter += `brightness(${(0.75 + health / 100).toFixed(2)})`;
  setIfChanged(canvas.style, "filter", filter);

  const smog = clamp((air.aqi - 90) / 500, 0, 0.35);
  setIfChanged(hud.smog.style, "background", smog > 0 ? `rgba(170, 140, 90, ${smog.toFixed(3)})` : "");
}

export function clearAirEffects({ canvas, hud }: Screen): void {
  setIfChanged(canvas.style, "filter", "");
  setIfChanged(hud.smog.style, "background", "");
}
