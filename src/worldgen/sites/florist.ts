// A flower shop of two storeys, with racks under its awning. Beds beside it and a greenhouse behind it come as the
// lot has room for them. It is fitted out by hand, not by the room furnisher.

import { blockIds } from "../../core/blocks/registry";
import { clamp } from "../../core/math";
import type { LotBuilder } from "../builder/builder";
import { pitchedLotRoof, siteFlower } from "./kit";

interface Shop {
  /** The u of the side walls and of both doors, and the v of the back wall. */
  left: number;
  right: number;
  door: number;
  back: number;
}

// biome-ignore format: table
const {
  air, grass, podzol, gravel, sidewalk, planks, white_planks, pink_planks, yellow_planks, green_planks: trim, glass, window,
  awning, sign_board, crate, trough, potted_plant, counter, shelf, lamp, roof_dark, roof_teal,
} = blockIds;

const front = 3;

export function buildFlorist(site: LotBuilder): void {
  const wall = site.rng.pick([white_planks, pink_planks, white_planks, yellow_planks]);
  const roofing = site.rng.pick([roof_dark, roof_teal, roof_dark]);
  // One column stays free at each side of the lot. On a lot 16 wide with du 8, the width is 12,
  // left is 2 and right is 13.
  const width = Math.min(site.w - 2, 12);
  const left = clamp(site.du - (width >> 1), 1, site.w - 1 - width);
  const right = left + width - 1;
  // The door keeps two columns from either side wall, and at least one row stays free behind the
  // back wall.
  const shop: Shop = { left, right, door: clamp(site.du, left + 2, right - 2), back: Math.min(site.d - 2, 9) };

  site.floor(grass);
  site.floor(sidewalk, 0, 0, site.w - 1, front - 1);
  raiseHouse(site, shop, wall, roofing);
  buildShopFront(site, shop);
  site.door(shop.door, shop.back, site.y);
  setOutDisplay(site, shop);
  // The greenhouse needs four rows or more behind the shop. With the back wall at v 9, that takes
  // a lot 14 deep.
  if (site.d - 1 - (shop.back + 1) >= 3) buildGreenhouse(site, shop);
  plantSideBeds(site, shop);
  fitOutShop(site, shop);
}

function raiseHouse(site: LotBuilder, { left, right, door, back }: Shop, wall: number, roofing: number): void {
  const { y } = site;
  const eave = y + 8;
  site.floor(planks, left, front, right, back);
  site.shell(left, y, front, right, eave, back, wall);
  for (const u of [left, right]) for (const v of [front, back]) site.fill(u, y, v, u, eave, v, trim);
  site.fill(left + 1, y + 5, front + 1, right - 1, y + 5, back - 1, planks);
  site.wins(left, front, right, back, y + 6, y + 7, window);
  site.wins(left, front, right, back, y + 1, y + 2, window, 3, 2, "ls");

  const roof = pitchedLotRoof(site, left, front, right, back, eave + 1, 1, roofing, wall, "v");
  // The gable narrows as it rises, so a pane goes in only below the roof. With the door two
  // columns from a side wall, bot gives eave + 4, and both panes fit.
  for (const level of [eave + 2, eave + 3]) if (level < roof.bot(door)) site.s(door, level, front, window);
}

function buildShopFront(site: LotBuilder, { left, right, door }: Shop): void {
  const { y } = site;
  site.fill(left + 1, y, front, right - 1, y + 5, front, (u, level) => {
    // Mullions are counted from the door, so that the panes match on both sides of it: with the
    // door at 8, they stand at 5 and 11.
    const isMullion = u !== door && (u - door) % 3 === 0;
    return level === y || level >= y + 4 || isMullion ? trim : glass;
  });
  // Cut after the front is filled, since that fill lays trim across the doorway at y.
  site.fill(door, y, front, door, y + 1, front, air);
  site.fill(left, y + 4, front - 2, right, y + 4, front - 1, awning);
  site.sign(Math.max(door - 2, left + 1), Math.min(door + 2, right - 1), front, y + 5);
}

function setOutDisplay(site: LotBuilder, { left, right, door }: Shop): void {
  for (let u = left; u <= right; u++) {
    // Three columns stay clear, so that the racks leave a way to the door.
    if (Math.abs(u - door) <= 1) continue;
    stack(site, u, front - 1, planks, siteFlower(3 * u + 1));
    // The outer row repeats trough, crate, trough, gap, counted from the left wall.
    const place = (u - left) % 4;
    if (place !== 3) stack(site, u, front - 2, place === 1 ? crate : trough, siteFlower(2 * u + place));
  }
  site.s(door + 2, site.y, 0, sign_board);
  site.fill(door - 3, site.y, 0, door - 2, site.y, 0, potted_plant);
}

function buildGreenhouse(site: LotBuilder, { left, right, door, back }: Shop): void {
  const { y } = site;
  const [v0, v1] = [back + 1, site.d - 1];
  site.floor(podzol, left, v0, right, v1);
  site.shell(left, y, v0, right, y + 2, v1, (u, level) =>
    (u - left) % 3 === 0 || u === right || level === y ? white_planks : glass,
  );
  // With no overhang, the glass stays off the shop's back wall, which stands just in front of v0.
  pitchedLotRoof(site, left, v0, right, v1, y + 3, 1, glass, glass, "v", 0);

  const aisle = (left + right) >> 1;
  site.floor(gravel, aisle, v0 + 1, aisle, v1 - 1);
  site.fill(left + 1, y, v0 + 1, right - 1, y, v1 - 1, (u, _y, v) => (u === aisle ? air : siteFlower(7 * u + 3 * v)));
  // Lines up with the shop's back door, and has to follow the shell, which closes this row.
  site.fill(door, y, v0, door, y + 1, v0, air);
}

/** Two rows of flowers, then a grass path. */
function plantSideBeds(site: LotBuilder, { left, right }: Shop): void {
  for (let v = front; v <= site.d - 2; v++) {
    if ((v - front) % 3 === 2) continue;
    for (let u = 0; u < site.w; u++) {
      // The skip holds for the whole depth of the lot, so the beds spare the greenhouse too. With
      // left at 1, there is no bed on the left.
      if (u >= left - 1 && u <= right + 1) continue;
      site.s(u, site.level, v, podzol);
      site.s(u, site.y, v, siteFlower(u + 2 * v));
    }
  }
}

function fitOutShop(site: LotBuilder, { left, right, door, back }: Shop): void {
  const { y } = site;
  site.fill(left + 1, y, back - 2, left + 3, y, back - 2, counter);
  site.s(left + 1, y + 1, back - 2, potted_plant);
  for (let v = front + 1; v < back; v++) stack(site, right - 1, v, shelf, potted_plant);
  // Stopping at right - 3 leaves a column free beside the shelves. With left 2, right 13 and door
  // 8, troughs stand at 3 and 5, while 7 and 9 are too near the door.
  for (let u = left + 1; u <= right - 3; u += 2) {
    if (Math.abs(u - door) > 1) stack(site, u, front + 1, trough, siteFlower(u));
  }
  site.s(door, y + 4, front + 2, lamp);
}

/** A plant on a stand. */
function stack(site: LotBuilder, u: number, v: number, stand: number, plant: number): void {
  site.s(u, site.y, v, stand);
  site.s(u, site.y + 1, v, plant);
}
