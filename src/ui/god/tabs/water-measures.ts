// What is measured in a water, and how each reading is graded.

import { dotted, formatFixed, formatPercent } from "../panels/formats";

/** Good, fair or poor. */
export type WaterGrade = 0 | 1 | 2;

export interface WaterLine {
  name: string;
  grade: WaterGrade;
  text: string;
  /** It says nothing of the water as a whole, and stays out of its rating. */
  local?: true;
}

/** The levels from which each is fair and poor, and a word for each grade. */
// biome-ignore format: table
const levels = {
  Algae: [0.25, 0.6, ["clear", "some", "heavy bloom"]],
  Chemicals: [0.15, 0.45, ["clean", "traces", "polluted"]],
  Silt: [0.3, 0.7, ["clear", "cloudy", "muddy"]],
  Mercury: [0.4, 0.83, ["low", "raised", "big old fish unsafe to eat"]],
  Nutrients: [0.3, 0.7, ["low", "rich", "overloaded"]],
  Trash: [0.25, 0.6, ["little", "some", "lots"]],
  "Fish waste and cannery water": [0.2, 0.5, ["clean", "dirty", "foul"]],
} as const;

export function levelLine(name: keyof typeof levels, value: number): WaterLine {
  const [fair, poor, words] = levels[name];
  const grade = gradeBy(value < fair, value < poor);
  return { name, grade, text: `${formatFixed(value, 2)} · ${words[grade]}` };
}

export function temperatureLine(degrees: number, warm: number, hot: number): WaterLine {
  const grade = gradeBy(degrees <= warm, degrees <= hot);
  const text = dotted(`${formatFixed(degrees, 1)}°C`, ["", "warm", "too warm for many fish"][grade]);
  return { name: "Temperature", grade, text };
}

export function flowLine(flow: number): WaterLine {
  const grade = gradeBy(flow >= 0.6 && flow <= 1.6, flow >= 0.4 && flow <= 2);
  return {
    name: "Flow",
    grade,
    text: dotted(`${formatPercent(flow)} of normal`, flow < 0.6 && "low", flow > 1.6 && "high"),
  };
}

/** For a figure of which more is better. */
export function shareLine(
  name: string,
  value: number,
  good: number,
  fair: number,
  text = formatPercent(value),
): WaterLine {
  return { name, grade: gradeBy(value >= good, value >= fair), text };
}

export function damLine(standing: number): WaterLine {
  const text = standing >= 0.99 ? "intact" : standing <= 0.01 ? "breached" : `${formatPercent(standing)} holding`;
  return shareLine("Beaver dam", standing, 0.8, 0.4, text);
}

/** Null while the cooling water is too little to feel. */
export function warmingLine(name: string, degrees: number, where = ""): WaterLine | null {
  return degrees > 0.05 ? { name, grade: degrees > 3 ? 2 : 1, text: `+${formatFixed(degrees, 1)}°C${where}` } : null;
}

/** Null while the old mine leaks too little to tell. */
export function leachateLine(leach: number): WaterLine | null {
  const text = leach > 1 ? "heavy" : leach > 0.35 ? "running orange" : "traces";
  return leach > 0.03 ? { name: "Silver King leachate", grade: leach > 0.6 ? 2 : 1, text } : null;
}

function gradeBy(good: boolean, fair: boolean): WaterGrade {
  return good ? 0 : fair ? 1 : 2;
}
