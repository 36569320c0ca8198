// `npm run bench`: prints the figures that matter. `npm run bench -- town` runs one subject alone.
import type { Figure } from "./figures";

/** A figure, or a line of a table. */
type Finding = Figure | string;

interface Subject {
  measure(): Finding[] | Promise<Finding[]>;
}

const subjects: Record<string, () => Promise<Subject>> = {
  distant: () => import("./distant"),
  world: () => import("./world"),
  generation: () => import("./generation"),
  town: () => import("./town"),
  years: () => import("./years"),
  views: () => import("./town-views"),
  saves: () => import("./saves"),
  farm: () => import("./farm"),
  crops: () => import("./crops"),
  fishing: () => import("./fishing"),
  winter: () => import("./winter"),
  mesher: () => import("./mesher"),
  models: () => import("./models"),
  fish: () => import("./fish"),
  people: () => import("./people"),
  effects: () => import("./effects"),
  wildlife: () => import("./wildlife"),
  quests: () => import("./quests"),
  hunting: () => import("./hunting"),
  street: () => import("./street"),
  sound: () => import("./sound"),
  windows: () => import("./windows"),
  kitchen: () => import("./kitchen"),
  townsfolk: () => import("./townsfolk"),
  god: () => import("./god"),
  page: () => import("./page"),
};

const asked = process.argv.slice(2);
const unknown = asked.filter((name) => !Object.hasOwn(subjects, name));
if (unknown.length > 0) {
  console.error(`There is no subject "${unknown.join('", "')}". There are: ${Object.keys(subjects).join(", ")}.`);
  process.exit(1);
}
for (const [name, load] of Object.entries(subjects)) {
  if (asked.length > 0 && !asked.includes(name)) continue;
  console.log(name);
  for (const finding of await (await load()).measure()) {
    console.log(typeof finding === "string" ? `  ${finding}` : formatFigure(finding));
  }
}

function formatFigure({ name, value, unit, budget }: Figure): string {
  const digits = value >= 100 || Number.isInteger(value) ? 0 : 2;
  const verdict = budget === undefined ? "" : `${value <= budget ? "within" : "OVER"} ${budget}`;
  return `  ${name.padEnd(56)}${value.toFixed(digits).padStart(10)} ${unit.padEnd(6)} ${verdict}`.trimEnd();
}
