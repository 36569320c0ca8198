// The look that all screens and windows share: the style sheet, and the colours that code chooses by a value.

import { installStyle } from "./dom";
import themeStyle from "./theme.css";

/** Adds the shared style sheet to the page. Call it before the first screen is put up. */
export function installTheme(): void {
  installStyle("theme-style", themeStyle);
}

/** The name and colour of an air quality index. */
export function aqiBand(aqi: number): [label: string, colour: string] {
  if (aqi < 50) return ["Good", "#7cc68a"];
  if (aqi < 100) return ["Moderate", "#c9c34a"];
  if (aqi < 150) return ["Unhealthy for some", "#e4a13c"];
  if (aqi < 200) return ["Unhealthy", "#e4833c"];
  if (aqi < 300) return ["Very unhealthy", "#d2453c"];
  return ["Hazardous", "#b0306a"];
}

export const newsCategoryColors: ReadonlyMap<string, string> = new Map([
  ["weather", "#6fb3e0"],
  ["market", "#f0b54a"],
  ["politics", "#b58be0"],
  ["business", "#9aa3ad"],
  ["environment", "#7cc68a"],
  ["farm", "#d9b064"],
  ["city", "#e0a07a"],
]);

/** The colour of a notice's category line; the accent for a category without one. */
export function categoryColour(category: string): string {
  return newsCategoryColors.get(category) ?? "var(--accent)";
}

/** The small line over a notice's headline. */
export function categoryLine(category: string, severity: number): string {
  return severity >= 2 ? `${category} · breaking` : category;
}
