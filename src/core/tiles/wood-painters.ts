// Wood: planks, bark, cut ends, dead trunks and the sticks of a beaver dam.
import { cellHash } from "../hash";
import { twoPi, wrapIndex } from "../math";
import type { Rng } from "../rng";
import {
  fillArea,
  fillNoisy,
  forTile,
  inBorder,
  type Painter,
  type PainterTable,
  scaleColor,
  setPixel,
  setShade,
  setWrapped,
  shade,
  speckle,
  type TilePixels,
} from "./pixel-kit";
import { drawSeed, signedNoise } from "./tile-noise";

const oakBark = "#6b5133";
const snagCrack = "#5d5a54";

/** Boards four pixels wide, along the rows or, when vertical, along the columns. */
export function paintPlanks(px: TilePixels, seed: number, colour: string, vertical = false): void {
  // Swapping x and y is enough to turn the boards, because `plankShade` knows only a position
  // along a board and one across it.
  forTile((x, y) => setShade(px, x, y, colour, vertical ? plankShade(y, x, seed) : plankShade(x, y, seed)));
}

function plankShade(along: number, across: number, seed: number): number {
  const board = Math.floor(across / 4);
  const line = across % 4;
  const tone = 0.965 + cellHash(board, 0, seed) * 0.06;
  const isGap = line === 3;
  if (isGap) return tone * 0.76;

  // One full turn in 16 pixels, and two in the second sine below, make the grain meet itself at
  // the tile's edge. `board * 1.7` shifts it from board to board.
  const wave = (along * twoPi) / 16 + board * 1.7;
  const grain = Math.sin(wave + (seed % 7)) * 0.029 + Math.sin((along * twoPi) / 8 + line * 1.8 + board) * 0.018;
  let factor = tone + grain;
  if (line === 0) factor += 0.025;
  if (line === 2) factor -= 0.025;
  if (line === 1 && Math.sin(wave) > 0.25) factor -= 0.055;

  // Joints are staggered: even boards have theirs at 0, odd ones at 8, where 8 + 8 wraps to 0.
  const isJoint = wrapIndex(along + (board % 2) * 8) === 0;
  if (isJoint) factor *= 0.82;

  // The knot's centre falls on 3 to 11, so with a pixel on each side it still keeps clear of the
  // tile's edges.
  const fromKnot = Math.abs(along - (3 + Math.floor(cellHash(board, 9, seed) * 9)));
  // Matching parity puts knots on boards 0 and 2 for an even seed, on 1 and 3 for an odd one.
  if (line === 1 && fromKnot <= 1 && board % 2 === seed % 2) factor *= fromKnot === 0 ? 0.84 : 0.95;
  return factor;
}

/** Ridges four pixels apart that wiggle down the tile, each with one dark crack. */
function paintBark(px: TilePixels, seed: number, colour = oakBark): void {
  forTile((x, y) => {
    const wiggle = Math.sin((y * twoPi) / 16 + (seed % 5)) * 0.33;
    const factor = 0.91 + Math.cos(((x + wiggle) * twoPi) / 4) * 0.1 + signedNoise(x, y, seed) * 0.08;
    const crackStart = Math.floor(cellHash(Math.floor(x / 4), 7, seed) * 16);
    // The cosine above is lowest near column 2 of each ridge, so the crack deepens the groove. It
    // is seven pixels long and wraps: from row 12 it covers 12 to 15 and 0 to 2.
    const inCrack = x % 4 === 2 && wrapIndex(y - crackStart) < 7;
    setShade(px, x, y, colour, inCrack ? factor - 0.065 : factor);
  });
}

function paintLogRings(px: TilePixels, seed: number): void {
  const centreX = 7.5 + (cellHash(1, 2, seed) - 0.5) * 0.7;
  const centreY = 7.5 + (cellHash(2, 1, seed) - 0.5) * 0.7;
  forTile((x, y) => {
    if (inBorder(x, y)) {
      setShade(px, x, y, oakBark, 0.9 + (x + y) / 320);
      return;
    }
    const dx = x - centreX;
    const dy = y - centreY;
    // The sine bends the circles into three shallow lobes. The rings follow this radius and repeat
    // about every 2.3 pixels, which is 2π / 2.75.
    const radius = Math.hypot(dx, dy) + Math.sin(3 * Math.atan2(dy, dx)) * 0.22;
    const inCrack = dx > 1.5 && Math.abs(dy - 0.3 * dx) < 0.34;
    setShade(px, x, y, "#b18d59", (0.99 + Math.sin(radius * 2.75) * 0.065) * (inCrack ? 0.82 : 1));
  });
}

function paintBirchBark(px: TilePixels, rng: Rng): void {
  fillNoisy(px, "#d8d5cc", rng, 0.05);
  for (let mark = 0; mark < 7; mark++) {
    const y = rng.int(0, 15);
    // A start of 13 at most leaves room for the widest mark: 13 + 3 - 1 is 15, the last column.
    const x = rng.int(0, 13);
    fillArea(px, [x, x + rng.int(1, 3) - 1], y, "#3c3a36");
  }
}

function paintSnagSide(px: TilePixels, rng: Rng): void {
  const ridges = [1, 0.84, 1, 1.06, 1];
  forTile((x, y) => setShade(px, x, y, scaleColor("#8e8a81", ridges[x % 5]), shade(rng, 0.93, 0.12)));
  for (let crack = 0; crack < 5; crack++) {
    let x = rng.int(0, 15);
    const top = rng.int(0, 15);
    const length = rng.int(4, 11);
    for (let i = 0; i < length; i++) {
      // A crack can run past the bottom or stray over a side, so it is drawn wrapped and goes on
      // at the opposite edge.
      setWrapped(px, x, top + i, snagCrack, 1);
      if (rng.chance(0.15)) x += rng.chance(0.5) ? -1 : 1;
    }
  }
  for (let streak = 0; streak < 4; streak++) {
    const x = rng.int(0, 15);
    const top = rng.int(0, 15);
    const length = rng.int(3, 7);
    for (let i = 0; i < length; i++) setWrapped(px, x, top + i, "#b3aea3", shade(rng, 0.95, 0.1));
  }
}

function paintSnagTop(px: TilePixels, rng: Rng): void {
  const centreX = 7.5 + rng() - 0.5;
  const centreY = 7.5 + rng() - 0.5;
  forTile((x, y) => {
    const radius = Math.hypot(x - centreX, y - centreY);
    const ring = Math.floor(0.7 * radius) % 2 === 1 ? "#9e988d" : "#958f84";
    setShade(px, x, y, radius > 6.9 ? "#7c786f" : ring, shade(rng, 0.92, 0.14));
  });
  fillArea(px, 8, [8, 13], snagCrack);
  // Six pixels, from column 7 to 2. Even if it steps down after each one, the last lies in row 12,
  // so nothing has to wrap.
  for (let x = 7, y = 7; x > 1; x--) {
    setPixel(px, x, y, snagCrack);
    if (rng.chance(0.3)) y++;
  }
}

function paintDamSide(px: TilePixels, rng: Rng): void {
  fillNoisy(px, "#5e4a36", rng, 0.12);
  speckle(px, rng, ["#4a3a2a", "#6a5440"], 0.3);
  for (let stick = 0; stick < 9; stick++) {
    const row = rng.int(0, 15);
    const start = rng.int(-4, 8);
    const length = rng.int(6, 12);
    const slope = rng.chance(0.5) ? 1 : -1;
    const colour = rng.pick(["#9a7a52", "#b08c5e", "#8a6a44", "#c9b08a"]);
    for (let i = 0; i < length; i++) {
      const y = Math.round(row + slope * i * 0.3);
      setShade(px, start + i, y, colour, shade(rng, 0.85, 0.2));
      // The shadow is drawn along with its stick, so that later sticks also cover the shadows of
      // earlier ones.
      setShade(px, start + i, y + 1, "#4a3824", 0.9);
    }
  }
}

function paintDamTop(px: TilePixels, rng: Rng): void {
  fillNoisy(px, "#5a4632", rng, 0.1);
  for (let stick = 0; stick < 12; stick++) {
    const startX = rng.int(0, 15);
    const startY = rng.int(0, 15);
    const angle = rng() * Math.PI;
    const length = rng.int(5, 11);
    const colour = rng.pick(["#a8865a", "#c2a070", "#8a6a44", "#d8c49a"]);
    for (let i = 0; i < length; i++) {
      const x = Math.round(startX + Math.cos(angle) * i);
      const y = Math.round(startY + Math.sin(angle) * i);
      setWrapped(px, x, y, colour, shade(rng, 0.85, 0.2));
    }
  }
}

function planks(colour: string, vertical = false): Painter {
  // One draw gives the seed for the whole tile, so all its pixels agree on where tones, joints and
  // knots lie.
  return (px, rng) => paintPlanks(px, drawSeed(rng), colour, vertical);
}

export const woodPainters: PainterTable = {
  planks: planks("#b08a57"),
  red_planks: planks("#9c3b30"),
  white_planks: planks("#e4e0d4"),
  blue_planks: planks("#6f93b3"),
  yellow_planks: planks("#e2c26b"),
  green_planks: planks("#7d9c6a"),
  dark_planks: planks("#5a4029"),
  drift_planks: planks("#a39580"),
  teal_planks: planks("#5c9c98"),
  pink_planks: planks("#d99a9a"),
  cedar: planks("#a8673e", true),
  log_side: (px, rng) => paintBark(px, drawSeed(rng)),
  pine_side: (px, rng) => paintBark(px, drawSeed(rng), "#4a3522"),
  log_top: (px, rng) => paintLogRings(px, drawSeed(rng)),
  birch_side: paintBirchBark,
  snag_side: paintSnagSide,
  snag_top: paintSnagTop,
  beaver_dam: paintDamSide,
  beaver_dam_top: paintDamTop,
};
