// A fenced, windowless hall for servers, cooled with lake water. Its intake and its outfall have files of their own.

import { blockIds } from "../../core/blocks/registry";
import { clamp } from "../../core/math";
import type { LotBuilder } from "../builder/builder";
import { layIntakePipe } from "./data-hall-intake";
import { layOutfallPipe } from "./data-hall-outfall";
import { furnishSite } from "./kit";

interface Hall {
  /** The u of the right wall and of the door, and the v of the back wall. */
  right: number;
  door: number;
  back: number;
  /** The level of the roof slab. */
  roof: number;
}

// biome-ignore format: table
const {
  air, asphalt, concrete, concrete_dark, white_concrete, wool_blue, metal, metal_dark, office_glass, lamp, lamp_post, fishnet,
  machine, tank,
} = blockIds;

const left = 3;
const front = 4;

export function buildDataHall(site: LotBuilder): void {
  const { w, d, y } = site;
  const hall: Hall = { right: w - 4, door: clamp(site.du, 7, w - 8), back: d - 4, roof: site.level + 12 };
  pave(site, hall);
  raiseHall(site, hall);
  buildEntrance(site, hall);
  placeRoofPlant(site, hall);
  placeSidePlant(site, hall);
  raiseFence(site, hall);
  if (hall.door + 7 < w - 1) buildGuardBooth(site, hall.door + 5);
  for (const u of [1, w - 2]) for (const v of [1, d - 2]) site.lampPost(u, v, y, 4);

  layOutfallPipe(site, (left + hall.right) >> 1, hall.back);
  layIntakePipe(site.world, site.lot, y);
  furnishSite(site, "datacenter", y);
}

function pave(site: LotBuilder, { door }: Hall): void {
  site.floor(concrete);
  site.floor(asphalt, 1, 1, site.w - 2, front - 1);
  for (let u = 2; u < site.w - 2; u += 3) if (Math.abs(u - door) > 3) site.floor(white_concrete, u, 1, u, 2);
  site.floor(asphalt, door - 2, -2, door + 2, 0);
}

function raiseHall(site: LotBuilder, { right, back, roof }: Hall): void {
  site.shell(left, site.y, front, right, roof, back, (u, y, v) => {
    const inEndWall = v === front || v === back;
    const inSideWall = u === left || u === right;
    if (y === site.y) return concrete_dark;
    if ((inEndWall && (u - left) % 4 === 0) || (inSideWall && (v - front) % 4 === 0)) return concrete;
    if (y === roof - 1) return wool_blue;
    const isLouvre = inSideWall && (y === roof - 4 || y === roof - 3);
    return isLouvre ? metal_dark : white_concrete;
  });
  site.floor(concrete_dark, left + 1, front + 1, right - 1, back - 1);
  site.fill(left, roof, front, right, roof, back, concrete);
  site.shell(left, roof + 1, front, right, roof + 1, back, concrete);
  for (const u of [left, right]) for (const v of [front, back]) site.s(u, roof - 2, v, lamp);
}

function buildEntrance(site: LotBuilder, { door }: Hall): void {
  const { y } = site;
  const outside = front - 1;
  site.fill(door - 1, y, front, door + 1, y + 2, front, office_glass);
  site.fill(door, y, front, door, y + 1, front, air);
  site.recordDoor(door, front, y);
  site.fill(door - 2, y + 3, outside - 1, door + 2, y + 3, outside, concrete_dark);
  for (const u of [door - 2, door + 2]) site.s(u, y + 2, outside, lamp);
  site.sign(door - 3, door + 3, outside, y + 6);
  site.fill(door - 3, y + 5, outside, door + 3, y + 5, outside, wool_blue);
}

/** Coolers on a grid, a vent in each corner and the head of the stairs. */
function placeRoofPlant(site: LotBuilder, { right, back, roof }: Hall): void {
  for (let v = front + 2; v + 1 <= back - 2; v += 3) {
    for (let u = left + 2; u + 2 <= right - 2; u += 4) {
      site.fill(u, roof + 1, v, u + 2, roof + 1, v + 1, metal);
      site.fill(u, roof + 2, v, u + 2, roof + 2, v + 1, (fanU, _y, fanV) =>
        (fanU - u + fanV - v) % 2 === 1 ? metal : metal_dark,
      );
    }
  }
  for (const u of [left + 1, right - 1]) {
    for (const v of [front + 1, back - 1]) site.fill(u, roof + 1, v, u, roof + 4, v, metal);
  }
  site.fill(6, roof + 1, back - 1, 8, roof + 3, back - 1, concrete_dark);
}

/** Generators with their fuel along the left wall, transformers along the right. */
function placeSidePlant(site: LotBuilder, { right, back }: Hall): void {
  const { y } = site;
  for (let v = front + 1; v + 2 <= back - 1; v += 4) {
    site.fill(1, y, v, 2, y + 1, v + 2, metal_dark);
    site.fill(1, y + 2, v, 1, y + 3, v, metal);
    site.fill(right + 1, y, v, right + 2, y, v + 1, machine);
    site.s(right + 1, y + 1, v, metal_dark);
    site.s(right + 2, y + 1, v + 1, metal_dark);
  }
  site.fill(1, y, back - 1, 2, y, back, tank);
  layDucts(site);
}

/**
 * Between two generators one can walk out through the net, but not where a post of the fence stands. A duct fills such a
 * gap, or whoever fell in could not climb out. A hall from before there were ducts gets them when its save is opened.
 */
export function layDucts(site: LotBuilder): void {
  const { y, d } = site;
  for (let v = front + 4; v < d - 7; v += 4) {
    if (v % 3 === 0) site.fill(1, y, v, 2, y, v, (u) => site.g(u, y, v) || metal_dark);
  }
}

function raiseFence(site: LotBuilder, { door }: Hall): void {
  const { w, d, y } = site;
  site.shell(0, y, 0, w - 1, y + 2, d - 1, (u, level, v) => {
    if (v === 0 && Math.abs(u - door) <= 2) return air;
    if ((u + v) % 3 === 0) return lamp_post;
    return level < y + 2 ? fishnet : air;
  });
  for (const u of [door - 3, door + 3]) {
    site.fill(u, y, 0, u, y + 2, 0, metal_dark);
    site.s(u, y + 3, 0, lamp);
  }
}

function buildGuardBooth(site: LotBuilder, u: number): void {
  const { y } = site;
  site.fill(u, y, 1, u + 2, y + 2, 2, (_u, level) => (level === y + 1 ? office_glass : white_concrete));
  site.fill(u - 1, y + 3, 0, u + 3, y + 3, 3, concrete_dark);
  site.fill(u, y, 2, u, y + 1, 2, air);
  site.recordDoor(u, 2, y, 1, 2, "u", 1);
  site.s(u + 1, y + 2, 1, lamp);
}
