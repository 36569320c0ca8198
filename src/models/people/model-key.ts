// The text that names a person's mesh, such as "f_fslim3pH_long_0_long_grin_stand_xg_lo": build, hair, beard, sleeve,
// face, pose, accessory letters and "lo" for the far form. Colours are tints, so one mesh serves all of one shape.
import type { ModelLook } from "../../api/figures";

/** What a key says: all that the builders know of a person. */
export interface KeyedPerson {
  buildField: string;
  hair: string;
  beard: boolean;
  /** The beard is a moustache alone. */
  stache: boolean;
  sleeve: string;
  face: string;
  pose: string;
  acc: string;
  low: boolean;
}

/** Hair that falls to the shoulders would stand off like a plank when its head lies down, and hats come off. */
const hairOnPillow = new Map([
  ["tophat", "fringe"],
  ["cap", "short"],
  ["long", "short"],
  ["bangs", "short"],
  ["bob", "short"],
  ["sleek", "short"],
  ["ponytail", "short"],
  ["waves", "curly"],
]);

export interface BuildField {
  fem: boolean;
  name: string;
  bustDigit: number;
  bustShape: string;
  figure: string;
}

export function personModelKey(look: ModelLook, pose: string, low = false): string {
  const lying = pose === "lie";
  const beard = look.beard === "m" ? "m" : Number(Boolean(look.beard));
  const fields = ["f", buildFieldOf(look), look.hair, beard, lying ? "long" : look.sleeve, look.face, pose];
  if (look.acc && !lying) fields.push(`x${look.acc}`);
  if (low) fields.push("lo");
  // A name that is none of ours must not shift the fields after it.
  return fields.map((field) => String(field).replaceAll("_", "")).join("_");
}

export function readPersonKey(key: string): KeyedPerson {
  const [, buildField = "", hair = "", beard = "0", sleeve = "", face = "", pose = "", ...more] = key.split("_");
  return {
    buildField,
    hair: (pose === "lie" && hairOnPillow.get(hair)) || hair,
    beard: beard !== "0",
    stache: beard === "m",
    sleeve,
    face,
    pose,
    acc: more.find((field) => field.startsWith("x"))?.slice(1) ?? "",
    low: more.includes("lo"),
  };
}

/** No build's name ends in a digit, a shape letter or a capital, so there is one way to read it. */
export function readBuildField(field: string): BuildField {
  const [, woman, name = "", digit, bustShape = "", figure = ""] = /^(f?)(.*?)(\d?)([ptw]?)([A-Z]?)$/.exec(field) ?? [];
  return { fem: woman === "f", name, bustDigit: Number(digit) || 0, bustShape, figure };
}

function buildFieldOf({ build, fem, bust, bustShape = "", fig = "" }: ModelLook): string {
  if (build === "wren") return build;
  const bustField = fem && bust && build !== "kid" ? `${bust}${bustShape}` : "";
  return `${fem ? "f" : ""}${build}${bustField}${fig}`;
}
