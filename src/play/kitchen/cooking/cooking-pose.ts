// What the stove's pots, pans and tools show at one moment of a dish. Angles are in radians.

import type { Rgb } from "../../../core/colour";
import { mixRgb } from "../../../core/colour";
import type { CookStep } from "../../../core/items/cooking";
import { clamp01, lerp } from "../../../core/math";
import { ovenNeedleAngles } from "../../../models/kitchen/anchors";
import { donenessColour, ovenLooks, panLooks, roastTints } from "../food-looks";
import type { CookingTool } from "../stove/work-surfaces";
import { type CookingGame, knifeStrokeSeconds } from "./cooking-game";

/** It holds only what is in use. */
export interface CookingPose {
  focus?: CookingTool;
  /** `knife` is how far it is lifted. */
  board?: { knife: number; cuts: number; tint: Rgb };
  /** `lumpy` is dough rather than batter; `spoon` is where it is on its round. */
  bowl?: { tint: Rgb; lumpy: boolean; spoon: number };
  soup?: Rgb;
  lidOff?: boolean;
  spoonPot?: number;
  /** How done the soup is, while it bubbles. */
  bubble?: number;
  /** `hop` is metres above the pan. */
  pan?: { model: string; tint: Rgb; pitch: number; hop: number; scale: number };
  needle?: number;
  door?: number;
  /** How far forward the oven's rack is, and what stands on it. */
  rack?: number;
  dish?: { model: string; tint: Rgb };
}

export const restingKnife = 0.13;

export function cookingPose(cooking: CookingGame): CookingPose {
  const { step, over } = cooking;
  const doneness = cooking.burnt ? 1 : cooking.doneness();
  const reached = (wanted: CookStep) => cooking.plan.slice(0, cooking.i + 1).includes(wanted);
  const pose: CookingPose = { focus: cooking.tool };
  if (step === "chop" || (cooking.recipe.id === "fish_tacos" && !over)) pose.board = boardPose(cooking);
  if (step === "mix" && !over) pose.bowl = bowlPose(cooking);
  if (reached("stir")) Object.assign(pose, potPose(cooking, doneness));
  if (reached("flip") || reached("fry")) Object.assign(pose, panPose(cooking, doneness));
  if (reached("bake")) Object.assign(pose, ovenPose(cooking, doneness));
  return pose;
}

/** Where the oven's needle points, for a share of its dial. */
export function needleAngle(share: number): number {
  return lerp(ovenNeedleAngles.cold, ovenNeedleAngles.hot, share);
}

function boardPose({ step, fxT, t, cuts, veg }: CookingGame): CookingPose["board"] {
  if (step !== "chop") return { knife: restingKnife, cuts: 3, tint: veg };
  const stroke = Math.sin((Math.PI * fxT) / knifeStrokeSeconds);
  return { knife: 0.55 - 0.4 * stroke + 0.03 * Math.sin(9 * t), cuts, tint: veg };
}

function bowlPose({ recipe, pastry, cuts, t }: CookingGame): CookingPose["bowl"] {
  const bread = recipe.id === "bread";
  const tint = mixRgb([0.98, 0.93, 0.78], bread ? [0.96, 0.9, 0.76] : [0.98, 0.9, 0.66], clamp01(cuts / 2));
  return { tint, lumpy: bread || pastry, spoon: 7 * t };
}

function potPose({ step, done, veg, over, overT, burnt, lock, t }: CookingGame, doneness: number): CookingPose {
  const raw = mixRgb(done, [0.95, 0.93, 0.88], 0.55);
  const pose: CookingPose = {
    soup: step === "simmer" ? donenessColour(raw, done, Math.max(0.2, doneness)) : mixRgb(raw, veg, 0.25),
    lidOff: !over || burnt || overT < 0.3,
  };
  if (step === "stir" && !over) pose.spoonPot = 5.5 * t;
  if (step === "simmer" && !over && lock <= 0) pose.bubble = doneness;
  return pose;
}

function panPose({ recipe, plan, step, flipT, liftT, side, burnt, done }: CookingGame, doneness: number): CookingPose {
  const look = panLooks[recipe.id];
  const lift = clamp01(liftT / 0.5);
  if (!look || lift >= 1) return {};
  const flipped = plan.includes("flip") && (step !== "flip" || flipT >= 0);
  const turn = flipT >= 0 ? clamp01(flipT / 0.35) : Number(flipped);
  const hop = 0.14 * Math.sin(Math.PI * turn) + 0.35 * lift;
  const tint = donenessColour(look.colour, done, flipped && !burnt ? Math.max(side, doneness / 2) : doneness);
  return { pan: { model: look.model, tint, pitch: Math.PI * turn, hop, scale: look.model === "chop_bits" ? 1.25 : 1 } };
}

function ovenPose({ recipe, openT, done }: CookingGame, doneness: number): CookingPose {
  const model = ovenLooks[recipe.id];
  if (!model) return {};
  const raw = roastTints[recipe.id] ?? mixRgb(done, [0.98, 0.95, 0.85], 0.6);
  return {
    needle: needleAngle(doneness),
    door: 1.45 * clamp01(openT / 0.35) ** 0.7,
    rack: 0.33 + 0.31 * clamp01((openT - 0.25) / 0.4),
    dish: { model, tint: donenessColour(raw, done, doneness) },
  };
}
