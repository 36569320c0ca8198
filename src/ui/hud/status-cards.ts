// The two cards in the top corners: time and weather on the left, money and the air on the right.

import type { HudState } from "../../api/hud";
import { escapeHtml, formatMoney } from "../../core/text";
import { clockText } from "../../core/time";
import { find, setIfChanged, setMarkup } from "../dom";
import { aqiBand } from "../theme";
import { thinAirOxygen } from "./vitals";

const conditionLabels = new Map([
  ["clear", "☀ Clear"],
  ["cloudy", "☁ Cloudy"],
  ["rain", "🌧 Rain"],
  ["storm", "⛈ Storm"],
  ["heatwave", "🔥 Heatwave"],
  ["drought", "🏜 Drought"],
  ["smog", "🌫 Smog"],
  ["snow", "❄ Snow"],
]);

/** The index at the right end of the air quality bar. */
const aqiBarEnd = 350;
/** From here on the bands' colours are too dark to read as text, and fill a badge instead. */
const badgeAqi = 200;

/** Each zone's id, and its markup for a state. */
const zones: readonly [id: string, markup: (state: HudState) => string][] = [
  ["h-clock", clock],
  ["h-date", ({ time }) => `Day ${time.day}${time.dayName ? ` · ${time.dayName}` : ""}`],
  ["h-season", ({ time }) => `${time.seasonName}, Year ${time.year}`],
  ["h-wx", weatherLine],
  ["h-fc", ({ forecast }) => escapeHtml(forecast ?? "")],
  ["h-money", ({ money }) => formatMoney(money)],
  ["h-debt", ({ debt = 0 }) => (debt > 0 ? `Debt ${formatMoney(debt)}` : "")],
  ["h-aq", airQualityLine],
  ["h-air", gasBoxes],
  ["h-mask", respiratorLine],
];

export class StatusCards {
  private readonly elements: HTMLElement[];
  private readonly aqiMarker: HTMLElement;

  constructor(root: HTMLElement) {
    this.elements = zones.map(([id]) => find(root, `#${id}`));
    this.aqiMarker = find(root, "#h-aqimark");
  }

  /** True when a text changed. */
  refresh(state: HudState): boolean {
    const markerPercent = Math.min(100, (100 * state.air.aqi) / aqiBarEnd);
    setIfChanged(this.aqiMarker.style, "left", `${markerPercent.toFixed(1)}%`);
    return zones.map(([, markup], i) => setMarkup(this.elements[i], markup(state))).includes(true);
  }
}

function clock({ time, timeScale }: HudState): string {
  return clockText(time.totalHours) + (timeScale === 1 ? "" : `<small>×${timeScale}</small>`);
}

function weatherLine({ weather, air }: HudState): string {
  const speed = weather.windSpeed ?? Math.hypot(weather.wind?.x ?? 0, weather.wind?.z ?? 0);
  const condition = conditionLabels.get(weather.condition) ?? weather.condition;
  // Math.round rather than toFixed, which would show a light frost as "-0°C".
  const readings = [condition, `${Math.round(air.temp)}°C`, `Wind ${weather.windFrom} ${Math.round(speed)}`];
  return readings.map((reading) => `<span>${escapeHtml(reading)}</span>`).join(" ");
}

function airQualityLine({ air }: HudState): string {
  const [label, colour] = aqiBand(air.aqi);
  const look = air.aqi < badgeAqi ? `style="color:${colour}"` : `class="badge" style="background:${colour}"`;
  const key = label.length > 10 ? "Air" : "Air quality";
  return `<span class="mut">${key}</span> <b ${look}>${Math.round(air.aqi)} · ${label}</b>`;
}

function gasBoxes({ o2, air }: HudState): string {
  return (
    gasBox("Oxygen", `${o2.toFixed(2)}%`, o2 < thinAirOxygen, o2 < 17) +
    gasBox("CO₂ ppm", String(Math.round(air.co2)), air.co2 > 1500, air.co2 > 5000) +
    gasBox("CH₄ ppm", air.ch4.toFixed(2), false, false)
  );
}

function gasBox(label: string, value: string, warning: boolean, bad: boolean): string {
  const style = warning ? ` style="color:var(${bad ? "--bad" : "--warn"})"` : "";
  return `<div><b${style}>${value}</b><span>${label}</span></div>`;
}

function respiratorLine({ mask, indoors }: HudState): string {
  if (mask.owned) return `Respirator on · filter ${Math.round(mask.filter)}%${indoors ? " · indoors" : ""}`;
  return indoors ? "Indoors (air filtered ~50%)" : "No respirator";
}
