// The panel of the scene tools: fields for the usual changes, and the whole record as text for all others.
import type { SceneRecord, SceneToolsApi } from "../../api/effects";
import { daysPerSeason, daysPerYear, hoursPerDay, seasonNames } from "../../core/time";
import { graphicsPresets, presetNames } from "../../engine/quality/graphics";
import { find, installStyle, makeElement, onClick } from "../../ui/dom";
import { sceneError } from "./scene-error";
import panelStyle from "./scene-panel.css";
import { weatherPresetNames } from "./weather-presets";

type FieldName = "hour" | "season" | "day" | "weather" | "quality" | "eye" | "target" | "fov" | "json";
type Fields = (name: FieldName) => { value: string };

export function createScenePanel(tools: SceneToolsApi): HTMLElement {
  installStyle("scene-panel-style", panelStyle);
  const panel = makeElement("section", "card scene-panel", panelMarkup());
  panel.setAttribute("aria-label", "Scene tools");
  const field: Fields = (name) => find<HTMLInputElement>(panel, `#sc-${name}`);
  const showJson = () => {
    field("json").value = tools.exportJSON();
  };
  const reporting = (action: () => void) => () => {
    const status = find(panel, "#sc-status");
    try {
      action();
      showJson();
      status.textContent = "Scene fixed. No save was written.";
    } catch (error) {
      status.textContent = error instanceof Error ? error.message : String(error);
    }
  };
  const preview = () => tools.apply(editedScene(field, tools.capture()));
  const load = () => fillFields(field, tools.apply(JSON.parse(field("json").value)));

  onClick(panel, "#sc-preview", reporting(preview));
  onClick(panel, "#sc-export", showJson);
  onClick(panel, "#sc-load", reporting(load));
  onClick(panel, "#sc-hide", () => panel.toggleAttribute("hidden", true));
  onClick(panel, "#sc-close", () => tools.close());
  fillFields(field, tools.capture());
  showJson();
  return panel;
}

function fillFields(field: Fields, { time, camera, gfx }: SceneRecord): void {
  field("hour").value = String(time.totalHours % hoursPerDay);
  field("season").value = String(time.season);
  field("day").value = String(time.dayOfSeason);
  field("weather").value = "snapshot";
  field("quality").value = gfx.preset;
  field("eye").value = camera.eye.join(", ");
  field("target").value = camera.target.join(", ");
  field("fov").value = String(camera.fov);
}

/** The scene with what the fields say, not yet checked. */
function editedScene(field: Fields, scene: SceneRecord): unknown {
  const number = (name: FieldName) => Number(field(name).value);
  const point = (name: FieldName) => field(name).value.split(",").map(Number);
  const [hour, season, day] = [number("hour"), number("season"), number("day")];
  if (!(hour >= 0 && hour < hoursPerDay) || !isWhole(season, 0, 3) || !isWhole(day, 1, daysPerSeason)) {
    throw sceneError("invalid hour, season or day");
  }
  const days = (scene.time.year - 1) * daysPerYear + season * daysPerSeason + day - 1;
  const weather = field("weather").value;
  const quality = field("quality").value;
  return {
    ...scene,
    time: { totalHours: days * hoursPerDay + hour },
    camera: { eye: point("eye"), target: point("target"), fov: number("fov") },
    weather: weather === "snapshot" ? scene.weather : { preset: weather },
    gfx: quality === "custom" ? scene.gfx : { preset: quality },
  };
}

function isWhole(value: number, low: number, high: number): boolean {
  return Number.isInteger(value) && value >= low && value <= high;
}

function panelMarkup(): string {
  const option = (value: string | number, label: string) => `<option value="${value}">${label}</option>`;
  const seasons = seasonNames.map((name, season) => option(season, name)).join("");
  const weathers = weatherPresetNames.map((name) => option(name, name)).join("");
  const qualities = presetNames.map((name) => option(name, graphicsPresets[name].label)).join("");
  return `
    <h2>Scene tools</h2>
    <p>Preview a repeatable scene. Time and weather stay fixed for screenshots. Restore and close returns your original view and settings.</p>
    <div class="fields">
      <label>Hour<input id="sc-hour" type="number" min="0" max="23.99" step="0.25"></label>
      <label>Season<select id="sc-season">${seasons}</select></label>
      <label>Day<input id="sc-day" type="number" min="1" max="7"></label>
    </div>
    <div class="fields">
      <label>Weather<select id="sc-weather">${option("snapshot", "Exact captured weather")}${weathers}</select></label>
      <label>Quality<select id="sc-quality">${option("custom", "Exact captured quality")}${qualities}</select></label>
    </div>
    <label>Camera eye (x, y, z)<input id="sc-eye" type="text"></label>
    <label>Look at (x, y, z)<input id="sc-target" type="text"></label>
    <label>Field of view<input id="sc-fov" type="number" min="20" max="110"></label>
    <div class="buttons">
      <button class="btn pri" id="sc-preview">Preview</button>
      <button class="btn" id="sc-export">Export JSON</button>
      <button class="btn" id="sc-load">Load JSON</button>
    </div>
    <textarea id="sc-json" aria-label="Scene JSON" spellcheck="false"></textarea>
    <p id="sc-status" role="status"></p>
    <div class="buttons">
      <button class="btn" id="sc-hide">Hide panel for screenshot</button>
      <button class="btn" id="sc-close">Restore and close</button>
    </div>`;
}
