// The colours from which drawing code picks an animal's first tint.
import type { Rgb } from "../../core/colour";
import { hexToLinear } from "../../core/colour";

export const tintPalettes = {
  cow: ["#5a3a26", "#2a2522", "#8a6242", "#ded6c6", "#6b4a30"].map(hexToLinear),
  bird: ["#5a4632", "#3a3a3e", "#8a6a44", "#2c2a28", "#6a5a4a", "#b0503a"].map(hexToLinear),
  butterfly: ["#f09a2a", "#f2e04a", "#e8e8f0", "#6a8ad8", "#d05a8a", "#f4c070"].map(hexToLinear),
  fish: ["#7a8a98", "#8a9a7a", "#b0a888", "#6a7a8a", "#c0b0a0"].map(hexToLinear),
  rabbit: ["#8a7058", "#9a8a78", "#6e5a46", "#b0a08a"].map(hexToLinear),
};

/** Turns a deer's red summer coat grey. */
export const deerWinterTint: Rgb = [0.58, 0.7, 1.12];
