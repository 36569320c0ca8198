// The colours that say how a figure stands, and the rules that choose them.

/** The empty tone keeps the colour of the text around it. */
export type Tone = "good" | "bad" | "warn" | "blue" | "mut" | "";

// biome-ignore format: table
const defaultColours = {
  text: "#e9e6df", muted: "#98a2ad", accent: "#f0b54a", good: "#7cc68a", bad: "#e46a5e", warn: "#f0b54a", blue: "#6fb3e0",
};

export type ThemeColors = typeof defaultColours;
export type ThemeColour = keyof ThemeColors;

/** A canvas cannot use the style variables, so it gets their values. */
export function readThemeColors(): ThemeColors {
  const style = getComputedStyle(document.documentElement);
  const read = Object.keys(defaultColours).map((name) => [name, style.getPropertyValue(`--${name}`).trim()]);
  return { ...defaultColours, ...Object.fromEntries(read.filter(([, colour]) => colour)) };
}

export function toneAbove(value: number, bad: number, warn = bad): Tone {
  return value > bad ? "bad" : value > warn ? "warn" : "";
}

export function toneBelow(value: number, bad: number, warn = bad): Tone {
  return value < bad ? "bad" : value < warn ? "warn" : "";
}

export function goodOrBad(good: boolean): "good" | "bad" {
  return good ? "good" : "bad";
}

export function aqiClass(aqi: number): Tone {
  return aqi <= 50 ? "good" : aqi <= 100 ? "" : aqi <= 150 ? "warn" : "bad";
}
