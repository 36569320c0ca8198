// The left panel, "Planet & Air": the weather, the atmosphere's last 30 days, and the choice of the map layer.

import type { SimApi } from "../../../api/sim";
import type { WeatherCondition, WeatherView } from "../../../api/weather";
import { capitalize, escapeMarkup } from "../../../core/text";
import { find, setShown } from "../../dom";
import { rampGradient } from "../ramps";
import { atmosphereRows } from "./atmosphere-rows";
import { dotted, formatFixed, formatPercent, formatSigned, hoursAndMinutes } from "./formats";
import { attempt } from "./guards";
import { actionAttributes, boldText, clickableAttributes, markupSlot, textSlot, tinted } from "./pieces";
import type { Slots } from "./slots";
import type { Tone } from "./tones";
import { drawTrendRows, renderTrendRows, trendRowsMarkup } from "./trend-rows";

// biome-ignore format: table
const conditionTones: Record<WeatherCondition, Tone> = {
  clear: "good", cloudy: "mut", rain: "blue", storm: "bad", heatwave: "bad", drought: "warn", smog: "bad", snow: "blue",
};

/**
 * Builds the panel's frame with empty slots. renderLeft and renderLegend fill them by key, so a
 * key renamed here must be renamed there too.
 */
export function planetMarkup({ gridNames }: SimApi): string {
  const weather = `<div class="qmg-wx">${textSlot("temp", "qmg-wxbig")}${markupSlot("weather", "qmg-wxt")}</div>`;
  const layers = gridNames.map(({ name, label, colorScale }) => layerEntry(name, label, rampGradient(colorScale)));
  const chooser = `<div class="qmg-layers">${layerEntry("", "Off", "var(--raised-hover)")}${layers.join("")}</div>`;
  // The legend starts hidden; renderLegend shows it once a layer is chosen.
  const legend = `<div class="qmg-legend" hidden>
    <div class="qmg-legrow">${textSlot("legend.label")}${textSlot("legend.unit")}</div>
    ${markupSlot("legend.bar")}
    <div class="qmg-legrow">${textSlot("legend.min")}${textSlot("legend.mid")}${textSlot("legend.max")}</div>
    ${textSlot("legend.note", "qmg-small")}
  </div>`;
  return (
    foldingSection("Weather now", markupSlot("condition"), weather + markupSlot("forecast", "qmg-fc")) +
    foldingSection("Atmosphere", "30 days", trendRowsMarkup(atmosphereRows)) +
    foldingSection("Map layer", textSlot("layer"), chooser + legend)
  );
}

/**
 * Refreshes texts and markup only. The charts have their own pass, renderLeftCharts, so the two
 * can run at different intervals.
 */
export function renderLeft(panel: Slots, sim: SimApi, layer: string | null): void {
  const { time, weather } = sim;
  panel.setText("subtitle", dotted(`Day ${time.day}`, hoursAndMinutes(time.hour, time.minute), time.seasonName));
  panel.setText("temp", `${formatFixed(weather.temp)}°`);
  panel.setHtml("condition", tinted(conditionTones[weather.condition], weather.condition));
  panel.setHtml("weather", weatherLines(weather));
  panel.setHtml("forecast", forecastLine(sim));
  renderTrendRows(panel, atmosphereRows, sim);
  renderLegend(panel, sim, layer);
}

/**
 * The 30 passed here belongs with the "30 days" in the section's heading; change both together.
 */
export function renderLeftCharts(panel: Slots, sim: SimApi): void {
  drawTrendRows(panel, atmosphereRows, sim, 30);
}

/**
 * Fills the legend for the chosen layer. Null hides it and writes "off" in the section's heading.
 */
export function renderLegend(panel: Slots, sim: SimApi, layer: string | null): void {
  setShown(find(panel.element, ".qmg-legend"), layer !== null);
  if (layer === null) return panel.setText("layer", "off");
  const grid = sim.grid(layer);
  // For a layer without a grid the slots keep what they last held.
  if (!grid) return;
  const { label, unit, min, max, data } = grid;
  // A scale spanning less than 5 gets two decimals: 0 to 1 has its middle at 0.50, while 0 to 500
  // has it at 250.
  const figure = (value: number) => formatFixed(value, Math.abs(max - min) < 5 ? 2 : 0);
  // Starting from the infinities lets the first cell replace both. If the grid has no cells they
  // remain, and formatFixed writes them as dashes.
  let lowest = Infinity;
  let highest = -Infinity;
  for (let cell = 0; cell < data.length; cell++) {
    lowest = Math.min(lowest, data[cell]);
    highest = Math.max(highest, data[cell]);
  }
  // The unit "0-1" describes a scale rather than a measure, so the note leaves it out; the
  // legend's own unit slot still shows it.
  const noteUnit = unit && unit !== "0-1" ? ` ${unit}` : "";
  panel.setText("layer", label);
  panel.setText("legend.label", label);
  panel.setText("legend.unit", unit);
  // The bar uses the same gradient function as the layer's swatch in the chooser, so their colours
  // agree.
  panel.setHtml("legend.bar", `<div class="qmg-legbar" style="background:${rampGradient(grid.colorScale)}"></div>`);
  panel.setText("legend.min", figure(min));
  panel.setText("legend.mid", figure((min + max) / 2));
  panel.setText("legend.max", figure(max));
  // These are the extremes found among the cells, whereas the three figures under the bar come
  // from the grid's scale.
  panel.setText("legend.note", `On the map now: ${figure(lowest)} – ${figure(highest)}${noteUnit}`);
}

function foldingSection(heading: string, aside: string, body: string): string {
  // The heading doubles as the section's id and key, so headings must differ within the panel. The
  // aside sits in a div because markupSlot puts a div there, which a span may not hold.
  const head = `<div class="qmg-sech" ${clickableAttributes("sec", heading)} aria-expanded="true">
    <span>${heading}</span><div>${aside}</div></div>`;
  return `<div class="qmg-sec">${head}<div class="qmg-secb">${body}</div></div>`;
}

/**
 * `name` is what the "layer" action receives; `swatch` is a CSS background, a gradient or a
 * variable.
 */
function layerEntry(name: string, label: string, swatch: string): string {
  return `<button type="button" class="qmg-layer" ${actionAttributes("layer", name)} title="${escapeMarkup(label)}">
    <i class="qmg-sw" style="background:${swatch}"></i>${escapeMarkup(label)}</button>`;
}

function weatherLines(weather: WeatherView): string {
  const { condition } = weather;
  // Adds the word only when the condition does not say it already, so "heatwave" is not written
  // twice. Otherwise this is false, and dotted drops it.
  const heat = weather.heatwave && condition !== "heatwave" && "heatwave";
  const drought = weather.drought > 0.5 && condition !== "drought" && "drought";
  // boldText escapes the wind's text, so the line below inserts it as finished markup.
  const wind = boldText(`${weather.windFrom} ${formatFixed(weather.windSpeed, 1)}`);
  return [
    dotted(boldText(capitalize(condition)), heat, drought),
    dotted(`Wind ${wind}`, escapeMarkup(weather.systemLabel)),
    dotted(
      `${formatSigned(weather.tempAnomaly, 1)}°C vs normal`,
      `cloud ${formatPercent(weather.cloudCover)}`,
      `rain ${formatFixed(weather.rainRate, 1)} mm/h`,
    ),
  ].join("<br>");
}

function forecastLine(sim: SimApi): string {
  // Entry 1 of the forecast is taken as tomorrow. A forecast that throws and one that is too short
  // both give undefined, and the line stays empty.
  const tomorrow = attempt(() => sim.forecast()[1]);
  if (!tomorrow) return "";
  const { sky, wind, lo, hi, stab, speed } = tomorrow;
  const outlook = escapeMarkup(`${sky}, ${wind}, ${formatFixed(lo)}–${formatFixed(hi)}°C`);
  // Both limits are strict: `stab` 0.8 with `speed` 2.0 adds the warning, but 0.8 with 2.3 does
  // not.
  return dotted(`<b>Tomorrow:</b> ${outlook}`, stab > 0.7 && speed < 2.3 && tinted("warn", "smog risk"));
}
