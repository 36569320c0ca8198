// The house on the ridge: a cedar box laid across a glass one, and a pool deck that juts out over the slope.
// The owner's arrival spot (core/valley/arrival-spots.ts) relies on where the forecourt lies.

import { blockIds } from "../../core/blocks/registry";
import { clamp } from "../../core/math";
import type { LotBuilder } from "../builder/builder";
import { fillColumn } from "../parts/kit";
import { groundTop } from "../terrain/ground";

// biome-ignore format: table
const {
  air, water, grass, tall_grass, stone, cedar, planks, glass, white_concrete, concrete_dark, metal_dark, lamp, solar, chair,
} = blockIds;

/** The walls of the lower box, and the two of the upper box that do not follow the lot's size. */
const lowerBox = { left: 2, right: 16, front: 7, back: 15 };
const upperBox = { left: 7, front: 11 };
/** Levels from one floor slab to the next. */
const storeyHeight = 5;

export function buildRidgeMansion(site: LotBuilder): void {
  // The outermost planting stands at axis - 5 and axis + 5, so these bounds keep it between u 0
  // and w - 3. A du of 3 becomes 5, which puts the grass at u 0 and 10.
  const axis = clamp(site.du, 5, site.w - 8);
  const upper = site.y + storeyHeight;
  layForecourt(site, axis);
  raiseLowerBox(site, axis, upper);
  raiseUpperBox(site, upper);
  // Paves the strip behind the lower box as far as the back wall of the upper one, which overhangs
  // it.
  site.fill(upperBox.left, site.y, lowerBox.back + 1, lowerBox.right, site.y, site.d - 3, white_concrete);
  buildPoolDeck(site, upper);
  plantGarden(site, axis);
}

/**
 * Turf covers the lot first and the paving replaces it. The path to the door starts one row before
 * the lot, at v -1, and ends against the front wall at v 7.
 */
function layForecourt(site: LotBuilder, axis: number): void {
  const { w, y } = site;
  site.floor(grass);
  site.floor(white_concrete, axis - 3, -1, axis + 3, 6);
  site.floor(white_concrete, 2, 2, w - 6, 5);
  for (const u of [axis - 4, axis + 4]) site.s(u, y, 0, lamp);
  for (const u of [2, w - 6]) {
    site.s(u, y, 1, concrete_dark);
    site.s(u, y + 1, 1, tall_grass);
  }
}

function raiseLowerBox(site: LotBuilder, axis: number, upper: number): void {
  const { left, right, front, back } = lowerBox;
  const { y } = site;
  site.fill(left, y, front, right, y, back, white_concrete);
  // The left wall is closed, and the others are glass with a steel post in every fourth cell. The
  // right wall counts from the front, and its depth of 8 is a multiple of four, so both of its
  // corners get a post.
  site.shell(left, y + 1, front, right, upper - 1, back, (u, _y, v) => {
    if (u === left) return cedar;
    const along = u === right ? v - front : u - left;
    return along % 4 === 0 ? metal_dark : glass;
  });
  site.fill(left - 1, upper, front - 1, right + 1, upper, back + 1, white_concrete);
  // The door comes after the shell, which would otherwise close the opening again.
  site.door(axis, front, y + 1, 1, 3);
  site.fill(axis - 2, upper - 1, 3, axis + 2, upper - 1, front - 1, white_concrete);
  for (const u of [axis - 2, axis + 2]) site.s(u, upper - 2, 3, lamp);
}

function raiseUpperBox(site: LotBuilder, upper: number): void {
  const { left, front } = upperBox;
  const [right, back] = [site.w - 1, site.d - 3];
  const roof = upper + storeyHeight;
  site.fill(left, upper, front, right, upper, back, white_concrete);
  // The planks stop one cell short of the edge, so the walls stand on a ring of concrete.
  site.fill(left + 1, upper, front + 1, right - 1, upper, back - 1, planks);
  site.shell(left, upper + 1, front, right, roof - 1, back, (u, y, v) => {
    if (u === right) return (v - front) % 4 === 0 ? metal_dark : glass;
    // A ribbon two cells high, broken by cedar in every fifth column: u 7, 12, 17 and so on. On
    // the left wall u - left is 0, so that side has no window at all.
    const inRibbon = (y === upper + 2 || y === upper + 3) && (u - left) % 5 !== 0;
    return inRibbon ? glass : cedar;
  });

  site.fill(left, roof, front, right, roof, back, white_concrete);
  site.shell(left - 1, roof, front - 1, right + 1, roof, back + 1, concrete_dark);
  site.fill(9, roof + 1, 13, 9, roof + 3, 13, concrete_dark);
  for (let v = front + 1; v < back; v += 3) {
    for (let u = 12; u <= right - 2; u += 2) site.s(u, roof + 1, v, solar);
  }
}

/** It reaches five cells beyond the lot, on columns where the ground falls away. */
function buildPoolDeck(site: LotBuilder, upper: number): void {
  const { front, back } = lowerBox;
  const { w, y, level, world } = site;
  const [start, end] = [lowerBox.right + 1, w + 4];
  site.fill(start, y, front, end, y, back, cedar);
  for (const v of [front, back]) site.fill(start, y + 1, v, end, y + 1, v, glass);
  site.fill(end, y + 1, front, end, y + 1, back, glass);
  // Opens the air over the deck, from above the railing to just below the upper slab. Glass stays,
  // and so does all that lies beneath the upper box, from v 11 back.
  site.fill(start, y + 2, front, end, upper - 1, back, (u, above, v) => {
    const block = site.g(u, above, v);
    const underUpperBox = u < w && v >= upperBox.front;
    return underUpperBox || block === glass ? block : air;
  });
  for (let u = start; u <= end; u += 4) {
    // fillColumn works on the world itself, so the lot's u and v must be turned into x and z
    // first.
    const [x, z] = site.xz(u, back);
    fillColumn(world, x, groundTop(world, x, z) + 1, level, z, metal_dark);
  }

  site.floor(white_concrete, 18, 9, 22, 11);
  site.fill(18, y, 9, 22, y, 11, water);
  for (const u of [19, 21]) site.s(u, y + 1, 13, chair);
}

function plantGarden(site: LotBuilder, axis: number): void {
  const { w, y } = site;
  site.s(1, y, 9, stone);
  site.s(1, y, 12, stone);
  site.s(w - 2, y, 3, stone);
  site.tree(1, 3, y, "birch");
  site.tree(w - 3, 1, y, "birch");
  for (const u of [axis - 5, axis + 5]) for (const v of [0, 2, 4]) site.s(u, y, v, tall_grass);
}
