// An apartment complex: two wings of five storeys and a main block of six, around a parking court.

import { blockIds } from "../../core/blocks/registry";
import { clamp } from "../../core/math";
import type { LotBuilder } from "../builder/builder";
import { vegetationBlocks } from "../parts/greenery";
import { type ApartmentStyle, apartmentBlock } from "./apartment-block";
import { furnishSite } from "./kit";

interface Complex {
  /** The u of the wings' walls that face the court. */
  leftWall: number;
  rightWall: number;
  /** The v of the wings' back walls, and of the main block's front wall. */
  wingBack: number;
  mainFront: number;
  /** The u of the main entrance. */
  door: number;
  /** The level of the lowest floor slabs. */
  base: number;
  style: ApartmentStyle;
}

// biome-ignore format: table
const {
  air, grass, asphalt, sidewalk, brick, stone_brick, concrete, concrete_dark, white_concrete, office_glass, lamp, dumpster,
  fence, leaves, teal_planks, yellow_planks, blue_planks, red_planks, green_planks,
} = blockIds;

const wingFront = 4;

export function buildComplex(site: LotBuilder): void {
  const complex = planComplex(site);
  const { leftWall, rightWall, wingBack, mainFront, door, base, style } = complex;
  paveCourt(site, complex);

  const wing = { balconies: "u0u1v0" };
  apartmentBlock(site, 1, wingFront, leftWall, wingBack, 5, base, style, wing);
  apartmentBlock(site, rightWall, wingFront, site.w - 2, wingBack, 5, base, style, wing);
  const isLobbyFront = (u: number, v: number, storey: number) =>
    v === mainFront && Math.abs(u - door) <= 3 && storey < 2;
  const main = { balconies: "v0v1", aerial: true, skip: isLobbyFront };
  apartmentBlock(site, 1, mainFront, site.w - 2, site.d - 2, 6, base, style, main);

  buildLobby(site, complex);
  cutWingDoor(site, complex, leftWall, 1);
  cutWingDoor(site, complex, rightWall, -1);
  dressGrounds(site, complex);
  sweepWings(site, complex);
  furnishSite(site, "apartment", base + 1);
}

function planComplex({ rng, level, w, d, du }: LotBuilder): Complex {
  const wall = rng.pick([white_concrete, brick, concrete, white_concrete]);
  const acc = rng.pick([teal_planks, yellow_planks, blue_planks, red_planks, green_planks]);
  const leftWall = w >= 30 ? 7 : 6;
  const rightWall = w - 1 - leftWall;
  return {
    leftWall,
    rightWall,
    wingBack: d - 11,
    mainFront: d - 8,
    door: clamp(du, leftWall + 4, rightWall - 4),
    base: level + 2,
    style: { wall, acc, trim: wall === brick ? concrete : concrete_dark },
  };
}

function paveCourt(site: LotBuilder, { leftWall, rightWall, mainFront, door }: Complex): void {
  const [left, right] = [leftWall + 1, rightWall - 1];
  site.floor(grass);
  site.floor(asphalt, left, 0, right, mainFront - 1);
  site.floor(sidewalk, 0, 0, site.w - 1, 0);
  site.floor(asphalt, door - 3, -2, door + 3, 0);
  for (let v = 3; v <= mainFront - 6; v += 3) {
    site.floor(white_concrete, left, v, left + 4, v);
    if (right - left + 1 >= 16) site.floor(white_concrete, right - 4, v, right, v);
  }
}

/** A hall two storeys high behind a glass front, with a canopy over the steps. */
function buildLobby(site: LotBuilder, { mainFront: front, door, base, style: { trim } }: Complex): void {
  site.fill(door - 2, base + 1, front + 1, door + 2, base + 3, front + 3, air);
  site.fill(door - 3, base + 1, front, door + 3, base + 5, front, (u) =>
    Math.abs(u - door) === 3 ? trim : office_glass,
  );
  site.fill(door - 1, base + 1, front, door + 1, base + 2, front, air);
  site.recordDoor(door, front, base + 1, 3, 2);

  site.fill(door - 3, base + 4, front - 3, door + 3, base + 4, front - 1, trim);
  for (const u of [door - 3, door + 3]) site.fill(u, site.y, front - 3, u, base + 3, front - 3, trim);
  site.fill(door - 2, base, front - 2, door + 2, base, front - 1, stone_brick);
  site.fill(door - 2, site.y, front - 3, door + 2, site.y, front - 1, stone_brick);
  site.sign(door - 2, door + 2, front - 3, base + 5);
  for (const u of [door - 2, door + 2]) site.s(u, base + 3, front - 1, lamp);
}

/** `outward` is the step in u from the wall into the court. */
function cutWingDoor(site: LotBuilder, { wingBack, base, style }: Complex, wall: number, outward: number): void {
  const v = (wingFront + wingBack) >> 1;
  const step = wall + outward;
  site.fill(wall, base + 1, v, wall, base + 2, v, air);
  site.recordDoor(wall, v, base + 1, 1, 2, "v", outward);
  site.s(step, base, v, stone_brick);
  site.fill(step, site.y, v, step + outward, site.y, v, stone_brick);
  site.fill(step, base + 3, v - 1, step, base + 3, v + 1, style.trim);
}

function dressGrounds(site: LotBuilder, { leftWall, rightWall, mainFront, door }: Complex): void {
  const { w, d, y } = site;
  for (const u of [leftWall + 1, rightWall - 1]) for (const v of [2, mainFront - 4]) site.lampPost(u, v, y, 4);
  site.fill(1, y, 2, 2, y, 2, dumpster);
  site.fill(rightWall, y, 2, rightWall + 3, y, 2, fence);
  for (const u of [((1 + leftWall) >> 1) + 1, (rightWall + w - 2) >> 1]) {
    site.tree(u, 1, y, site.rng.chance(0.5) ? "birch" : "oak");
  }
  for (const u of [door - 5, door + 4]) site.bench(u, mainFront - 2, y);
  site.fill(1, y, d - 1, leftWall, y, d - 1, leaves);
  site.fill(rightWall, y, d - 1, w - 2, y, d - 1, leaves);
}

/** The crowns of the street trees grow into any air, also that of the flats behind them. */
function sweepWings(site: LotBuilder, { leftWall, rightWall, wingBack, base }: Complex): void {
  const withoutLeaves = (u: number, y: number, v: number) =>
    vegetationBlocks[site.g(u, y, v)] ? air : site.g(u, y, v);
  site.fill(2, base + 1, wingFront + 1, leftWall - 1, base + 14, wingBack - 1, withoutLeaves);
  site.fill(rightWall + 1, base + 1, wingFront + 1, site.w - 3, base + 14, wingBack - 1, withoutLeaves);
}
