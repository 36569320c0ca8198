// A person's fixed look, rolled from a seed and an age. Each decision reads its own index of the hash, so no decision
// and no override disturbs another.
import type { LookOverrides, PersonLook } from "../../api/figures";
import { hexToLinear } from "../../core/colour";
import { appearanceHash } from "../../core/hash";
import { ownValue } from "../../core/json";
import { clamp, pickWrapped } from "../../core/math";
import { coatColours, hairColours, shirtColours, skinTones, trouserColours } from "../kit/palettes";

// biome-ignore format: table
const decisions = {
  sex: 1, cane: 2, build: 3, skin: 4, hairColour: 5, greying: 6, white: 7, hairStyle: 8, curls: 9, beard: 10, face: 11,
  shirt: 12, trousers: 13, coat: 14, winterHat: 15, overalls: 16, glasses: 17, bust: 18, bustShape: 19, figure: 20,
  size: 21,
};
/**
 * A new decision needs a number of its own: sharing one would tie two traits together, and
 * renumbering one would change the look of existing seeds.
 */
type Decision = keyof typeof decisions;

interface Dice {
  /** From 0 up to 1. */
  roll(decision: Decision): number;
  /**
   * The hash is wrapped to the length of the list, so adding or removing an entry changes what
   * existing seeds get. Repeating an entry makes it likelier.
   */
  pick<Entry>(decision: Decision, list: readonly Entry[]): Entry;
}

/**
 * Repeats are weights: a woman is slim in 3 of 6 cases, a man in 1 of 6.
 */
const womensBuilds = ["slim", "slim", "avg", "heavy", "slim", "avg"];
const mensBuilds = ["avg", "broad", "avg", "heavy", "slim", "broad"];
/**
 * The letters are keys of `figureProportions`; an entry that is no key there leaves the body of
 * its build unchanged.
 */
const womensFigures = ["", "H", "P", "A", "H", ""];
const mensFigures = ["", "V", "K", "N", "V", ""];

/**
 * An index into `skinTones`: tones 4 to 6 draw from the darker hair list, 0 to 3 from the lighter.
 */
const firstDarkSkin = 4;
const { black, dark, brown, chestnut, blond, fair, auburn, red } = hairColours;
const hairOnDarkSkin = [black, black, dark, dark, brown];
const hairOnLightSkin = [dark, brown, brown, chestnut, blond, fair, auburn, black, red, dark];

const hairChoices = {
  girl: ["ponytail", "long", "bob", "curly", "bun", "short"],
  boy: ["short", "crop", "side", "curly", "cap", "short"],
  woman: ["long", "ponytail", "bob", "bun", "curly", "long", "short", "side"],
  olderWoman: ["bob", "short", "bun", "curly", "bob", "sunhat"],
  man: ["short", "crop", "side", "curly", "cap", "short", "crop", "bald"],
  olderMan: ["fringe", "short", "crop", "bald", "cap", "side", "fringe"],
};

/** Younger people are built as children, and fit into a child's bed. */
export const teenAge = 13;

/**
 * The same seed, age and overrides give the same look. Age only moves thresholds and lists, so the
 * hashes behind the traits stay put as a person grows older.
 */
export function rollAppearance(seed: number, age: number, overrides: LookOverrides = {}): PersonLook {
  const dice: Dice = {
    // The hash has to be an unsigned 32-bit integer, or the result would leave the range from 0 up
    // to 1.
    roll: (decision) => appearanceHash(seed, decisions[decision]) / 2 ** 32,
    pick: (decision, list) => pickWrapped(list, appearanceHash(seed, decisions[decision])),
  };
  // Settled before the rest, because the lists for hair and build and the odds of a beard or
  // overalls depend on it.
  const fem = overrides.fem ?? dice.pick("sex", [false, true]);
  // The exponent favours the lower tones: a roll of 0.6 gives 0.556 * 7 = 3.89, so tone 3, where
  // an even spread would give 4.
  const skin = Math.min(6, Math.floor(dice.roll("skin") ** 1.15 * 7));
  const hair = dice.pick("hairStyle", hairChoicesOf(fem, age));
  // Taken from the rolled tone, not from `overrides.skin`, so overriding the skin leaves the
  // rolled hair as it was.
  const darkSkin = skin >= firstDarkSkin;
  const look: PersonLook = {
    build: rollBuild(dice, fem, age),
    hair: hair === "long" && darkSkin && dice.roll("curls") < 0.4 ? "curly" : hair,
    beard: !fem && age >= 20 && dice.roll("beard") < 0.3,
    face: dice.roll("face") < 0.42 ? "grin" : "calm",
    fem,
    acc: rollLetters(dice, fem, age),
    skin: skinTones[skin],
    hairCol: rollHairColour(dice, darkSkin, age),
    shirt: dice.pick("shirt", shirtColours),
    pants: dice.pick("trousers", trouserColours),
    coat: dice.pick("coat", coatColours),
    winterHat: dice.roll("winterHat") < 0.35,
    scale: scaleAt(age),
  };
  applyOverrides(look, overrides);
  // Comes after the overrides, because it reads the final build and sex and scales the height
  // already in the look.
  if (age >= teenAge && look.build !== "wren") rollFigure(look, dice, age, overrides);
  return look;
}

function rollBuild(dice: Dice, fem: boolean, age: number): string {
  if (age < teenAge) return "kid";
  // Tested before "old", which would otherwise catch these ages too. At 80 a roll of 0.3 gives
  // "cane" and one of 0.6 gives "old".
  if (age >= 78 && dice.roll("cane") < 0.45) return "cane";
  return age >= 66 ? "old" : dice.pick("build", fem ? womensBuilds : mensBuilds);
}

function hairChoicesOf(fem: boolean, age: number): string[] {
  if (age < teenAge) return fem ? hairChoices.girl : hairChoices.boy;
  if (fem) return age < 60 ? hairChoices.woman : hairChoices.olderWoman;
  return age < 55 ? hairChoices.man : hairChoices.olderMan;
}

function rollHairColour(dice: Dice, darkSkin: boolean, age: number): PersonLook["hairCol"] {
  // The chance grows with age: 1 in 6 at 50, a half at 60, and certain from 75 on.
  const greyed = age >= 50 && dice.roll("greying") < (age - 45) / 30;
  if (greyed) return age >= 70 && dice.roll("white") < 0.6 ? hairColours.white : hairColours.grey;
  return dice.pick("hairColour", darkSkin ? hairOnDarkSkin : hairOnLightSkin);
}

function rollLetters(dice: Dice, fem: boolean, age: number): string {
  const adultShare = fem ? 0.08 : 0.2;
  const overalls = dice.roll("overalls") < (age < teenAge ? 0.16 : adultShare);
  const glasses = age >= 40 && dice.roll("glasses") < 0.26;
  return (overalls ? "o" : "") + (glasses ? "g" : "");
}

/**
 * Children grow from 0.72 at 2 to full scale at 12. At 13 the scale drops to 0.93 because the
 * build changes from the child's table to an adult's, and it climbs to 0.986 at 17.
 */
function scaleAt(age: number): number {
  if (age < teenAge) return clamp(0.72 + (age - 2) * 0.028, 0.72, 1);
  if (age < 18) return 0.93 + (age - teenAge) * 0.014;
  return age >= 80 ? 0.96 : 1;
}

const clothes = ["shirt", "pants", "coat", "workShirt", "workPants"] as const;
const textTraits = ["build", "hair", "face", "acc", "outfit", "workAcc", "hatless"] as const;

/** Overrides may come from a save: a colour or a name that is none leaves what was rolled. */
function applyOverrides(look: PersonLook, overrides: LookOverrides): void {
  look.skin = skinTones[overrides.skin ?? -1] ?? look.skin;
  // The override is a name in `hairColours`, not a hex colour as for the clothes.
  look.hairCol = ownValue(hairColours, overrides.hairCol ?? "") ?? look.hairCol;
  for (const piece of clothes) {
    const hex = overrides[piece];
    if (hex && /^#[0-9a-f]{6}$/i.test(hex)) look[piece] = hexToLinear(hex);
  }
  for (const trait of textTraits) {
    const text = overrides[trait];
    // Tests the type and not the truth of the value, so an empty text also replaces what was
    // rolled.
    if (typeof text === "string") look[trait] = text;
  }
  look.beard = overrides.beard ?? look.beard;
  look.keepHat = overrides.keepHat;
  look.winterHat = overrides.winterHat ?? look.winterHat;
  // Has to follow the loop above, since the face may have come from an override.
  if (look.face === "derpy") look.face = "grin";
}

function rollFigure(look: PersonLook, dice: Dice, age: number, overrides: LookOverrides): void {
  if (look.fem) look.scale *= 0.96;
  if (look.fem && age >= 18) {
    look.bust = overrides.bust ?? dice.pick("bust", [1, 2, 3, 4, 5, 6]);
    // A shape belongs to its bust: with an overridden size the shape is taken from the overrides
    // too, never rolled.
    look.bustShape = overrides.bust ? (overrides.bustShape ?? "") : dice.pick("bustShape", ["", "", "p", "t", "w"]);
  }
  // An overridden build is kept free of a rolled figure; only an explicit `fig` adds one.
  look.fig = overrides.fig ?? (overrides.build ? "" : dice.pick("figure", look.fem ? womensFigures : mensFigures));
  // Up to 5 percent shorter or taller: a roll of 0.5 leaves the scale alone, one of 0 gives 0.95.
  look.scale *= 0.95 + 0.1 * dice.roll("size");
}
