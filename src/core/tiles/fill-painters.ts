// Materials without a pattern: one noisy colour, with speckles on some.
import { type Colour, fillArea, fillNoisy, type Painter, type PainterTable, speckle } from "./pixel-kit";

function fill(colour: string, amplitude: number, speckles?: readonly Colour[], chance = 0): Painter {
  return (px, rng) => {
    fillNoisy(px, colour, rng, amplitude);
    if (speckles) speckle(px, rng, speckles, chance);
  };
}

function terracotta(colour: string): Painter {
  return fill(colour, 0.06, [colour], 0.1);
}

function wool(colour: string): Painter {
  return fill(colour, 0.07);
}

const sand = fill("#dcd09e", 0.07, ["#cbbd88", "#e8dfb2"], 0.2);
const sludgeGround = fill("#5f7a73", 0.05, ["#6f8c80", "#557069", "#7f9a8a"], 0.3);

export const fillPainters: PainterTable = {
  podzol: fill("#5f4428", 0.18, ["#7a5a2e", "#4a331d", "#6f7a34"], 0.35),
  sand,
  wet_sand: fill("#bfae7c", 0.07, ["#a99a6a", "#cdbf90"], 0.2),
  water: fill("#3f76e4", 0.05),
  ice: fill("#9cc4f0", 0.05),
  snow: fill("#f2f5f7", 0.03, ["#dfe6ec"], 0.15),
  mud: fill("#4d3a2c", 0.1),
  clay: fill("#9aa3ad", 0.08, ["#8a939e", "#aab2bb", "#8f98a2"], 0.25),
  coal: fill("#222222", 0.2, ["#3a3a3a", "#111111"], 0.3),
  ash: fill("#3a3836", 0.2, ["#555555", "#222222", "#6a4a3a"], 0.3),
  sawdust: fill("#c9a66b", 0.1, ["#b08850", "#dcbd84", "#a07a44"], 0.4),
  hay_top: fill("#c2a23c", 0.18),
  concrete: fill("#b9b9b4", 0.04),
  concrete_dark: fill("#62656b", 0.05),
  white_concrete: fill("#e6e6e2", 0.03),
  red_concrete: fill("#a8322a", 0.04),
  terra_red: terracotta("#9e5238"),
  terra_orange: terracotta("#b8743e"),
  terra_brown: terracotta("#6e4a33"),
  terra_tan: terracotta("#c49c74"),
  terra_white: terracotta("#d1b7a0"),
  wool_red: wool("#b23a34"),
  wool_white: wool("#e8e6df"),
  wool_green: wool("#5f8a3a"),
  wool_yellow: wool("#e8c43c"),
  wool_blue: wool("#3b5aa0"),
  turbine: fill("#eef0f0", 0.02),
  counter_top: fill("#d6d2c8", 0.05, ["#bdb8ad", "#e6e2da", "#a9a498"], 0.18),
  fridge_top: fill("#ece3cc", 0.02),
  shells(px, rng) {
    sand(px, rng);
    speckle(px, rng, ["#f4eee0", "#e9c9b6", "#d8d0c0"], 0.1);
  },
  sludge(px, rng) {
    sludgeGround(px, rng);
    for (let streak = 0; streak < 4; streak++) {
      const y = rng.int(0, 15);
      const x = rng.int(0, 10);
      fillArea(px, [x, x + 4], y, [168, 150, 104]);
    }
  },
};
