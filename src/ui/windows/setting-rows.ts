// The rows of the settings window: a label and a slider, a box, a list or a button. A row holds no value of its own:
// it reads one through `get` and hands changes to `set`.

import { escapeHtml, percent } from "../../core/text";
import { find, makeElement } from "../dom";

export interface SettingRow {
  element: HTMLElement;
  /** Shows the value anew after something else has changed it. */
  refresh(): void;
}

export interface Setting<Value> {
  id: string;
  label: string;
  get(): Value;
  set(value: Value): void;
}

export interface SliderRange {
  min: number;
  max: number;
  step: number;
  /** The text beside the slider. */
  format(value: number): string;
  /** For values that are costly to apply: dragging moves only the text. */
  onRelease?: boolean;
}

export type Choices<Value> = readonly (readonly [value: Value, label: string])[];

/** A slider over a share, in steps of 5 %. */
export function share(min: number, max: number): SliderRange {
  return { min, max, step: 0.05, format: percent };
}

export function sliderRow(setting: Setting<number>, range: SliderRange): SettingRow {
  const { min, max, step, format } = range;
  const element = labelled(
    setting,
    `<input type="range" id="${setting.id}" min="${min}" max="${max}" step="${step}"><span class="num"></span>`,
  );
  const slider = find<HTMLInputElement>(element, "input");
  const showText = (value: number) => {
    find(element, ".num").textContent = format(value);
    slider.setAttribute("aria-valuetext", format(value));
  };
  slider.addEventListener("input", () => showText(Number(slider.value)));
  slider.addEventListener(range.onRelease ? "change" : "input", () => setting.set(Number(slider.value)));
  return refreshed(element, () => {
    slider.value = String(setting.get());
    showText(setting.get());
  });
}

export function boxRow(setting: Setting<boolean>): SettingRow {
  const element = labelled(setting, `<input type="checkbox" id="${setting.id}">`);
  const box = find<HTMLInputElement>(element, "input");
  box.addEventListener("change", () => setting.set(box.checked));
  return refreshed(element, () => {
    box.checked = setting.get();
  });
}

export function listRow<Value extends string | number>(setting: Setting<Value>, choices: Choices<Value>): SettingRow {
  const options = choices.map(([value, label]) => `<option value="${value}">${label}</option>`);
  const element = labelled(setting, `<select id="${setting.id}">${options.join("")}</select>`);
  const list = find<HTMLSelectElement>(element, "select");
  list.addEventListener("change", () => setting.set(choices[list.selectedIndex][0]));
  return refreshed(element, () => {
    list.value = String(setting.get());
  });
}

/** The caller wires the button, which it finds by `id`. */
export function buttonRow(id: string, label: string, text: string): SettingRow {
  const markup = `<span>${label}</span><button class="btn" id="${id}">${text}</button>`;
  return { element: makeElement("div", "setting", markup), refresh() {} };
}

/** A remark under the row before it, in plain text. */
export function noteRow(text: string): SettingRow {
  const element = makeElement("p", "setting-note desc");
  element.textContent = text;
  return { element, refresh() {} };
}

function labelled({ id, label }: { id: string; label: string }, control: string): HTMLElement {
  return makeElement("div", "setting", `<label for="${id}">${escapeHtml(label)}</label>${control}`);
}

function refreshed(element: HTMLElement, refresh: () => void): SettingRow {
  refresh();
  return { element, refresh };
}
