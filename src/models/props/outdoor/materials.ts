// The colours that outdoor props share.
import type { Rgb } from "../../../core/colour";
import { shadeColour } from "../../kit/shading";

/** The near-white of every tinted piece, so that the tint sets its colour. */
export const clothWhite: Rgb = [0.94, 0.93, 0.9];

/** A tinted piece that is darker than the rest. */
export function darkerCloth(factor: number): Rgb {
  return shadeColour(clothWhite, factor);
}

export const darkMetal = "#2b2d2f";
export const steel = "#45494c";
export const lightSteel = "#9aa0a4";
export const stakeSteel = "#8a8e90";
export const wood = "#8a6242";
export const darkWood = "#664630";
/** Of racks, trestles and swings. */
export const paleWood = "#8a6a46";
export const piping = "#ece3cb";
export const rope = "#b49a6a";
export const darkRope = "#8c7650";
export const cork = "#b4895a";
export const cord = "#d8d0bc";
export const twine = "#7a7258";
export const rubber = "#222324";
