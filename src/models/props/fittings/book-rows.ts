// Filling a bookcase's compartment from left to right: single books and matching sets, now and then an ornament or a
// lying pile, and a last book that leans on the others. The order of the draws decides what every case shows.
import type { Rgb } from "../../../core/colour";
import { rotationZ } from "../../kit/frames";
import { addPlaced } from "../../kit/mesh-edits";
import { asColour, shadeColour } from "../../kit/shading";
import { type Random, randomPick } from "../../kit/variety";
import { buildBook, type Decoration } from "./book";
import { type Compartment, shelfOrnaments } from "./ornaments";

// biome-ignore format: table
const bookColours = [
  "#7a2a26", "#5e1f22", "#2f4a33", "#4a6a3a", "#24364f", "#3d5a80", "#b08a3a", "#6b4a30", "#a8875c", "#d9ccad",
  "#262626", "#6f6a62", "#2f6064", "#4f2f45", "#b8642e", "#8a3a2e", "#d26a4a", "#e0b84a", "#5a8fb0", "#e9e3d4",
];
/** Kept clear at both ends of a row. */
const margin = 0.004;

interface MatchingSet {
  colour: Rgb;
  height: number;
  depth: number;
  thickness: number;
  volumesLeft: number;
}

interface Row extends Compartment {
  /** The tallest that a book may be. */
  limit: number;
  /** Where the next thing goes. */
  cursor: number;
  /** Null unless the last thing set down was a standing book. */
  lastBook: { right: number; height: number } | null;
  set: MatchingSet | null;
}

export function fillShelf(compartment: Compartment): void {
  const { random, x0, x1 } = compartment;
  const start = x0 + margin;
  const limit = Math.min(0.34, compartment.height - 0.03);
  const row: Row = { ...compartment, limit, cursor: start, lastBook: null, set: null };
  const end = random() < 0.2 ? x0 + (x1 - x0) * (0.6 + 0.25 * random()) : x1;
  let wantsOrnament = random() < 0.35;
  let wantsPile = random() < 0.3;
  const ornamentAt = x0 + (x1 - x0) * random();
  const pileAt = x0 + (x1 - x0) * random();
  const resumeAt = (cursor: number) => Object.assign(row, { cursor, lastBook: null, set: null });

  for (;;) {
    const room = end - margin - row.cursor;
    if (room < 0.02) break;
    if (wantsOrnament && row.cursor >= ornamentAt && room > 0.17 && limit > 0.16) {
      wantsOrnament = false;
      resumeAt(randomPick(random, shelfOrnaments)(compartment, row.cursor + 0.012) + 0.012);
    } else if (wantsPile && row.cursor >= pileAt && room > 0.26) {
      wantsPile = false;
      resumeAt(addPile(row) + 0.016);
    } else if (!row.lastBook && row.cursor > start && room < 0.1) break;
    else if (!addStandingBook(row, room)) break;
  }
  addLeaningBook(row);
}

/** False when the book did not fit. */
function addStandingBook(row: Row, room: number): boolean {
  const { mesh, random, floor, limit, cursor } = row;
  if (!row.set && random() < 0.16) row.set = drawSet(random, limit);
  const { set } = row;
  const thickness = set?.thickness ?? 0.018 + 0.034 * random();
  if (thickness > room) return false;
  const height = set?.height ?? limit * (0.58 + 0.4 * random());
  const depth = set?.depth ?? 0.13 + 0.08 * random();
  const spine = row.front - 0.008 - 0.018 * random();
  const colour = set ? shadeColour(set.colour, 0.93 + 0.12 * random()) : drawColour(random);
  const decoration = set ? "bands" : drawDecoration(random, 0.3);
  const right = cursor + thickness;
  buildBook(mesh, [cursor, floor, spine - depth], [right, floor + height, spine], colour, "standing", decoration);

  row.lastBook = { right, height };
  row.cursor = right + (set ? 0.0015 : random() < 0.2 ? 0.003 : 0);
  if (set && --set.volumesLeft === 0) row.set = null;
  return true;
}

/** Answers the right end of its longest book. */
function addPile({ mesh, random, floor, front, limit, cursor }: Row): number {
  const count = 2 + Math.floor(3 * random());
  const baseLength = 0.17 + 0.06 * random();
  let right = cursor;
  for (let k = 0, y = floor; k < count && y - floor < limit - 0.05; k++) {
    const length = baseLength - 0.012 * k - 0.02 * random();
    const thickness = 0.024 + 0.02 * random();
    const depth = 0.14 + 0.05 * random();
    // The pile starts its greatest shift away from the cursor, so that no book slides into its neighbour.
    const x = cursor + 0.01 + (random() - 0.5) * 0.02;
    const spine = front - 0.01 - 0.015 * random();
    const colour = drawColour(random);
    const decoration = drawDecoration(random, 0.4);
    buildBook(mesh, [x, y, spine - depth], [x + length, y + thickness, spine], colour, "lying", decoration);
    right = Math.max(right, x + length);
    y += thickness;
  }
  return right;
}

function addLeaningBook({ mesh, random, floor, front, limit, cursor, x1, lastBook }: Row): void {
  if (!lastBook || x1 - cursor <= 0.08) return;
  const thickness = 0.022 + 0.02 * random();
  const height = limit * (0.62 + 0.3 * random());
  const lean = 0.22 + 0.18 * random();
  const depth = 0.14 + 0.06 * random();
  const foot = lastBook.right + Math.min(lastBook.height * Math.tan(lean), height * Math.sin(lean));
  if (foot + thickness * Math.cos(lean) > x1 - margin) return;
  const colour = drawColour(random);
  const decoration = random() < 0.3 ? "bands" : "none";
  addPlaced(mesh, rotationZ(lean), [foot, floor, front - 0.015], () =>
    buildBook(mesh, [0, 0, -depth], [thickness, height, 0], colour, "standing", decoration),
  );
}

function drawSet(random: Random, limit: number): MatchingSet {
  return {
    colour: drawColour(random),
    height: limit * (0.72 + 0.22 * random()),
    depth: 0.17 + 0.04 * random(),
    thickness: 0.03 + 0.015 * random(),
    volumesLeft: 4 + Math.floor(6 * random()),
  };
}

function drawColour(random: Random): Rgb {
  return asColour(randomPick(random, bookColours));
}

function drawDecoration(random: Random, chance: number): Decoration {
  if (random() >= chance) return "none";
  return random() < 0.5 ? "bands" : "label";
}
