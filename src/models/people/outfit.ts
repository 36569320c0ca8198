// What a person wears today, and what their face shows: by the season, the weather, the place and the mood.
import type { Expression, ModelLook, OutfitWeather, PersonLook, Sleeve } from "../../api/figures";
import { facePresets } from "./head/face-presets";

/**
 * These come off indoors unless the look keeps its hat. A `tophat` is not among them, so it stays
 * on.
 */
const hats = ["cap", "sunhat", "beanie"];
const tooBigForBeanie = ["long", "topknot", "ponytail"];

/** Answers a new record, or fills `day` for a caller who dresses people in every frame. */
export function dressForDay(
  look: PersonLook,
  season: string,
  outdoors: boolean,
  mood = 0.6,
  working = false,
  expression: Expression | null = null,
  weather: OutfitWeather | null = null,
  day: ModelLook = blankModelLook(),
): ModelLook {
  // Undefined indoors or without weather, and the rules for sleeves and hair then go by the
  // season.
  const temp = outdoors ? weather?.temp : undefined;
  const workLetters = working ? (look.workAcc ?? "") : "";
  const rainLetters = outdoors && look.build !== "wren" ? (weather?.rain ?? "") : "";
  // Each field is written, even when the look has no value for it, because `day` may still hold
  // the person dressed before.
  day.build = look.build;
  day.bust = look.bust;
  day.bustShape = look.bustShape;
  day.fig = look.fig;
  day.beard = look.beard;
  day.fem = look.fem;
  day.sleeve = sleeveFor(look, season, outdoors, temp);
  day.hair = hairFor(look, season, outdoors, temp);
  day.face = faceFor(look.face, mood, expression);
  day.acc = look.acc + workLetters + rainLetters;
  return day;
}

/** A record for `dressForDay` to fill. */
export function blankModelLook(): ModelLook {
  return { build: "avg", hair: "short", beard: false, sleeve: "long", face: "calm", fem: false, acc: "" };
}

/**
 * The order decides: a frock and an adventurer's outfit ignore the weather, and a vest heeds the
 * season but not the temperature. For the rest, 6 degrees gives a coat, 7 to 21 long sleeves and
 * 22 short ones.
 */
function sleeveFor({ outfit }: PersonLook, season: string, outdoors: boolean, temp: number | undefined): Sleeve {
  const outInWinter = outdoors && season === "winter";
  if (outfit === "frock") return "frock";
  if (outfit === "adventurer") return "short";
  if (outfit === "vest") return outInWinter ? "coat" : "vest";
  if (temp === undefined ? outInWinter : temp < 7) return "coat";
  return (temp === undefined ? season === "summer" : temp > 21) ? "short" : "long";
}

/**
 * A cold day puts a beanie on whoever has a winter hat, unless their hair is too big for it. A sun
 * hat stays on only in heat, above 17 degrees or in summer; otherwise the hair under it shows, by
 * default a bob or short hair.
 */
function hairFor(look: PersonLook, season: string, outdoors: boolean, temp: number | undefined): string {
  const { hair } = look;
  const bareHead = look.hatless || (look.fem ? "bob" : "short");
  if (!outdoors) return !look.keepHat && hats.includes(hair) ? bareHead : hair;
  const cold = temp === undefined ? season === "winter" : temp < 1;
  const hot = temp === undefined ? season === "summer" : temp > 17;
  if (cold && look.winterHat && !tooBigForBeanie.includes(hair)) return "beanie";
  return hair === "sunhat" && !hot ? bareHead : hair;
}

/**
 * A cross expression wins, and a mood below 0.36 counts as one unless the person smiles. Faces
 * with a preset get a variant by suffix, `-x` or `-s`; others fall back to the general `cross` or
 * `grin`.
 */
function faceFor(face: string, mood: number, expression: Expression | null): string {
  const named = Object.hasOwn(facePresets, face);
  if (expression === "cross" || (mood < 0.36 && expression !== "smile")) return named ? `${face}-x` : "cross";
  // With no expression the face stays as it is, and these two keep their own even when they smile.
  if (expression !== "smile" || face === "wren" || face === "smug") return face;
  return named ? `${face}-s` : "grin";
}
