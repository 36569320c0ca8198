// A log cabin on a fieldstone base, with its porch to the road and a glass gable and a deck to the lake.

import { blockIds } from "../../core/blocks/registry";
import { clamp } from "../../core/math";
import type { LotBuilder } from "../builder/builder";
import { groundTop } from "../terrain/ground";
import { layFireRing, layLakePath } from "./cabin-shore";
import { furnishSite, type PitchedRoof, pitchedLotRoof, stoneMix } from "./kit";

interface Cabin {
  /** The u of the right wall and the v of the back wall. */
  right: number;
  back: number;
  /** The left one of the two middle columns, and the column of the front door. */
  middle: number;
  door: number;
  /** The levels of the floor's planks and of the top course of logs. */
  floor: number;
  eave: number;
  /** Blocks. */
  wall: number;
  trim: number;
  roofing: number;
}

// biome-ignore format: table
const {
  air, grass, gravel, cobble, stone_brick, log, pine_log, planks, dark_planks, fence, window, glass, lamp, chair, table,
  bbq, log_pile, roof_dark, roof_green, roof_blue,
} = blockIds;

/** The u of the left wall and the v of the front wall. */
const left = 1;
const front = 2;

export function buildCabin(site: LotBuilder): void {
  const cabin = planCabin(site);
  const { right, back, middle, door, floor, eave, wall, trim, roofing } = cabin;
  site.floor(grass);
  site.floor(gravel, door - 1, -2, door + 1, 1);

  raiseWalls(site, cabin);
  const roof = pitchedLotRoof(site, left, front, right, back, eave + 1, 1.5, roofing, wall, "v");
  glazeGables(site, cabin, roof);
  raiseChimney(site, cabin, roof);
  buildPorch(site, cabin);
  buildDeck(site, cabin);
  site.fill(right + 1, site.y, front, right + 1, floor, front + 1, log_pile);

  layLakePath(site, middle, back + 5, trim);
  layFireRing(site, middle - 4, back + 8);
  furnishSite(site, "mansion", floor + 1);
}

function planCabin({ rng, level, w, d, du }: LotBuilder): Cabin {
  const wall = rng.pick([log, pine_log, log]);
  const roofing = rng.pick([roof_dark, roof_green, roof_dark, roof_blue]);
  const right = w - 2;
  return {
    right,
    back: Math.min(d - 3, 7),
    middle: (left + right) >> 1,
    door: clamp(du, 4, right - 3),
    floor: level + 2,
    eave: level + 6,
    wall,
    trim: wall === log ? pine_log : log,
    roofing,
  };
}

function raiseWalls(site: LotBuilder, { right, back, door, floor, eave, wall, trim }: Cabin): void {
  site.fill(left, site.y, front, right, site.y, back, stoneMix);
  site.shell(left, floor, front, right, eave, back, wall);
  site.fill(left + 1, floor, front + 1, right - 1, floor, back - 1, dark_planks);
  for (const u of [left, right]) {
    for (const v of [front, back]) site.fill(u, floor, v, u, eave, v, trim);
    // The log ends at the front corners stick out to the front and to the side by turns.
    const beside = u === left ? u - 1 : u + 1;
    for (let y = floor; y <= eave; y++) {
      if ((y - floor) % 2 === 1) site.s(beside, y, front, trim);
      else site.s(u, y, front - 1, trim);
    }
  }

  const loftEdge = front + ((back - front) >> 1);
  site.fill(left + 1, eave, front + 1, right - 1, eave, loftEdge, planks);
  site.fill(left + 1, eave + 1, loftEdge, right - 1, eave + 1, loftEdge, fence);

  site.wins(left, front, right, back, floor + 2, floor + 3, window, 2, 1, "ls");
  for (const u of [door + 2, door + 3]) if (u < right) site.fill(u, floor + 2, front, u, floor + 3, front, window);
  site.door(door, front, floor + 1);
  site.s(door + 1, floor + 2, front, lamp);
}

function glazeGables(site: LotBuilder, { right, back, middle, floor, eave, trim }: Cabin, roof: PitchedRoof): void {
  for (let u = left + 1; u < right; u++) {
    const isMullion = (u - left) % 3 === 0;
    for (let y = floor + 1; y < roof.bot(u); y++) site.s(u, y, back, isMullion || y === eave ? trim : glass);
  }
  site.fill(middle, floor + 1, back, middle + 1, floor + 2, back, air);
  site.recordDoor(middle + 1, back, floor + 1, 2, 2, "u", 1);

  for (const u of [middle, middle + 1]) {
    for (const y of [eave + 2, eave + 3]) if (y < roof.bot(u)) site.s(u, y, front, window);
  }
}

/** It stands outside the front wall, and narrows from four cells to two and then one. */
function raiseChimney(site: LotBuilder, { floor, eave }: Cabin, roof: PitchedRoof): void {
  const v = front - 1;
  const top = roof.topAt(3) + 3;
  const stackStone = (u: number, y: number) => stoneMix(u, y, front);
  site.fill(2, site.y, v, 2, eave + 2, v, stackStone);
  site.fill(3, site.y, v, 3, top - 1, v, stackStone);
  site.s(3, top, v, stone_brick);
  for (const u of [1, 4]) site.fill(u, site.y, v, u, floor + 1, v, stoneMix);
  site.fill(2, floor + 1, front, 3, floor + 3, front, cobble);
}

function buildPorch(site: LotBuilder, { door, floor, trim, roofing }: Cabin): void {
  site.fill(door - 1, site.y, 0, door + 1, site.y, 1, cobble);
  site.fill(door - 1, floor, 0, door + 1, floor, 1, planks);
  site.fill(door - 1, site.y, -1, door + 1, site.y, -1, planks);
  for (const u of [door - 2, door + 2]) {
    site.s(u, site.y, 0, cobble);
    site.fill(u, floor, 0, u, floor + 2, 0, trim);
    site.s(u, floor + 1, 1, fence);
  }
  site.fill(door - 2, floor + 3, -1, door + 2, floor + 3, 1, roofing);
  site.fill(door - 1, floor + 3, 0, door + 1, floor + 3, 1, dark_planks);
}

/** It lies behind the cabin and reaches forward along both sides. */
function buildDeck(site: LotBuilder, { right, back, middle, floor, trim }: Cabin): void {
  const [u0, v0, u1, v1] = [left - 2, 4, right + 2, back + 4];
  const rail = floor + 1;
  site.fill(u0, floor, back + 1, u1, floor, v1, planks);
  site.fill(u0, floor, v0, left - 1, floor, back, planks);
  site.fill(right + 1, floor, v0, u1, floor, back, planks);

  const standPost = (u: number, v: number) => {
    const foot = Math.min(groundTop(site.world, ...site.xz(u, v)) + 1, site.y);
    site.fill(u, foot, v, u, floor - 1, v, trim);
  };
  for (const u of [u0, u1]) {
    for (const v of [v0, back, v1]) standPost(u, v);
    site.fill(u, rail, v0, u, rail, v1, fence);
  }
  for (let u = 2; u <= right; u += 3) standPost(u, v1);
  for (let u = u0; u <= u1; u++) if (u !== middle && u !== middle + 1) site.s(u, rail, v1, fence);
  for (const u of [left - 1, right + 1]) site.s(u, rail, v0, fence);

  site.s(2, rail, back + 2, chair);
  site.s(3, rail, back + 2, table);
  site.s(4, rail, back + 2, chair);
  site.s(right - 1, rail, back + 1, bbq);
}
