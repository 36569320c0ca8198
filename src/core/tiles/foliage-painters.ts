// Foliage: leaf masses for cube faces and icons, and the cards that crowns are drawn with.
import { twoPi } from "../math";
import type { Rng } from "../rng";
import {
  type Colour,
  fillShaded,
  forArea,
  inBorder,
  mixColor,
  type Painter,
  type PainterTable,
  setShade,
  setWrapped,
  shade,
  type TilePixels,
  wholeTile,
} from "./pixel-kit";

/** A dark ground, clusters lit from the top left, and a few holes. */
function leafPainter(colour: string, holes = 0.1, clusters = 13): Painter {
  return (px, rng) => {
    fillShaded(px, rng, wholeTile, wholeTile, colour, 0.74, 0.07);
    for (let cluster = 0; cluster < clusters; cluster++) drawLeafCluster(px, rng, colour);
    for (let hole = Math.round(holes * 40); hole > 0; hole--) {
      const x = rng.int(0, 15);
      const y = rng.int(0, 15);
      cutHole(px, x, y);
      if (rng.chance(0.5)) cutHole(px, x + 1, y);
      if (rng.chance(0.35)) cutHole(px, x, y + 1);
    }
  };
}

function cutHole(px: TilePixels, x: number, y: number): void {
  setWrapped(px, x, y, "#000000", 0, 0);
}

function drawLeafCluster(px: TilePixels, rng: Rng, colour: string): void {
  const x = rng.int(0, 15);
  const y = rng.int(0, 15);
  const radius = 1.4 + rng() * 1.3;
  const tone = shade(rng, 0.97, 0.1);
  forArea([-3, 3], [-3, 3], (dx, dy) => {
    const distance = Math.hypot(dx, dy);
    if (distance > radius) return;
    const light = 0.16 * (-(dx + dy) / (2 * radius)) - 0.08 * (distance / radius);
    setWrapped(px, x + dx, y + dy, colour, tone + light + (rng() - 0.5) * 0.05);
  });
}

interface Sprig {
  x: number;
  y: number;
  angle: number;
}

interface Leaf extends Sprig {
  halfLength: number;
  halfWidth: number;
  tone: number;
}

// biome-ignore format: table
const sprigAnchors = [[4.7, 4.8], [10.2, 4.3], [7.7, 7.8], [4.5, 10.5], [10.6, 10.6]];

/** Single leaves around five sprigs: a dark layer behind a light one. */
function leafCardPainter(colour: string, birch = false): Painter {
  return (px, rng) => {
    const sprigs = sprigAnchors.map(([x, y]) => ({
      x: x + (rng() - 0.5) * 1.2,
      y: y + (rng() - 0.5) * 1.2,
      angle: rng() * Math.PI,
    }));
    for (const front of [false, true]) {
      const layerColour = front ? colour : mixColor(colour, "#294b37", 0.38);
      for (let i = 0; i < (birch ? 29 : 26); i++) {
        drawLeaf(px, growLeaf(rng, sprigs[i % sprigs.length], front, birch), layerColour, birch);
      }
    }
  };
}

function growLeaf(rng: Rng, sprig: Sprig, front: boolean, birch: boolean): Leaf {
  const direction = rng() * twoPi;
  const distance = Math.sqrt(rng()) * (front ? 2.45 : 2.1);
  const y = sprig.y + Math.sin(direction) * distance;
  return {
    x: sprig.x + Math.cos(direction) * distance,
    y,
    halfLength: birch ? 1.2 + rng() * 0.55 : 1.55 + rng() * 0.65,
    halfWidth: birch ? 0.85 + rng() * 0.3 : 0.95 + rng() * 0.4,
    tone: (front ? 0.95 : 0.73) + (7.5 - y) * 0.016 + (rng() - 0.5) * 0.16,
    angle: sprig.angle + (rng() - 0.5) * 1.5,
  };
}

/** A serrated oval, or a pointed birch leaf, with one half in the light. It keeps off the tile's edge. */
function drawLeaf(px: TilePixels, leaf: Leaf, colour: Colour, birch: boolean): void {
  const cos = Math.cos(leaf.angle);
  const sin = Math.sin(leaf.angle);
  forArea([Math.floor(leaf.x - 3), Math.ceil(leaf.x + 3)], [Math.floor(leaf.y - 3), Math.ceil(leaf.y + 3)], (x, y) => {
    const along = ((x - leaf.x) * cos + (y - leaf.y) * sin) / leaf.halfLength;
    const across = ((y - leaf.y) * cos - (x - leaf.x) * sin) / leaf.halfWidth;
    if (inBorder(x, y) || Math.abs(along) > 1) return;
    const outline = birch
      ? 1 - Math.abs(along) * 0.8
      : Math.sqrt(1 - along * along) * (0.88 + 0.12 * Math.cos(9 * along));
    if (Math.abs(across) > outline) return;
    const towardEdge = Math.abs(across) / Math.max(outline, 0.01);
    const midrib = Math.abs(across) < 0.18 && Math.abs(along) < 0.7 ? 0.035 : 0;
    setShade(px, x, y, colour, leaf.tone * (across < 0 ? 1.07 : 0.88) * (1 - towardEdge * 0.12) + midrib);
  });
}

const needles = { light: "#729369", mid: "#426a4b", dark: "#294b3b" };

/** Row, angle from the vertical and length. */
// biome-ignore format: table
const pineBranches = [
  [12.7, -1, 6.7], [12, 0.96, 6.6], [9.2, -0.94, 6.7], [8.6, 0.91, 6.4], [5.8, -0.76, 4.9], [5.2, 0.7, 4.6],
];

function paintPineCard(px: TilePixels, rng: Rng): void {
  for (let y = 2; y <= 14; y++) setShade(px, y < 8 ? 8 : 7, y, "#4b4330", 0.86 + (15 - y) * 0.012);
  for (const [y, angle, length] of pineBranches) drawBranch(px, rng, 7.5, y, angle + (rng() - 0.5) * 0.12, length);
  drawBranch(px, rng, 7.8, 5, 0.06, 4.5);
}

function drawBranch(px: TilePixels, rng: Rng, startX: number, startY: number, angle: number, length: number): void {
  const tone = shade(rng, 0.91, 0.14);
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  for (let distance = 0; distance < length; distance += 0.75) {
    const progress = distance / length;
    const axisX = startX + sin * distance;
    const axisY = startY - cos * distance;
    for (const side of [-1, 1]) {
      for (let step = 1; step <= 2.2 - 0.65 * progress; step++) {
        const x = Math.round(axisX + cos * side * step + sin * step * 0.65);
        const y = Math.round(axisY + sin * side * step - cos * step * 0.65);
        const colour = mixColor(needles.mid, needles.light, Math.min(1, progress * 0.5 + step * 0.2));
        if (!inBorder(x, y)) setShade(px, x, y, colour, tone * (side < 0 ? 1.05 : 0.9));
      }
    }
    const twig = mixColor(needles.dark, needles.mid, progress);
    setShade(px, Math.round(axisX), Math.max(1, Math.round(axisY)), twig, tone);
  }
}

export const foliagePainters: PainterTable = {
  leaves: leafPainter("#5b8a3a"),
  birch_leaves: leafPainter("#77a04c"),
  pine_leaves: leafPainter("#3f6b3f", 0.12, 16),
  leaf_card: leafCardPainter("#628a40"),
  birch_leaf_card: leafCardPainter("#82a953", true),
  pine_card: paintPineCard,
};
