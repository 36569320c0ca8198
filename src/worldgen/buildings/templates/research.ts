// A research campus: a glass main building, and behind it two lab wings, one of them with an observatory.

import { blockIds } from "../../../core/blocks/registry";
import { span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { markLotTree } from "../../builder/builder-trees";
import {
  box,
  canopy,
  type Footprint,
  glassStoreyHeight,
  glassTower,
  inside,
  post,
  row,
  slab,
  steps,
  walls,
  windows,
} from "./parts";

const front = 9;
const white = blockIds.white_concrete;

export function buildResearch(lot: LotBuilder): void {
  const { w, d, du, y } = lot;
  const storeys = Math.max(2, Math.floor((lot.lot.height - 2) / glassStoreyHeight));
  const top = y + glassStoreyHeight * storeys;
  const back = Math.min(d - 14, 21);
  lot.floor(blockIds.concrete);
  lot.floor(white, 0, 0, w - 1, 7);
  lot.park(0, 0, du - 7, 6);
  lot.park(du + 7, 0, w - 1, 6);
  glassTower(lot, [4, front, w - 5, back], top, 5);
  lot.door(du, front, y, 3, 3);
  canopy(lot, [du - 3, 6, du + 3, 8], white, blockIds.metal);
  buildLabs(lot, back + 4, d - 3);
  fitRoof(lot, back, top + 2);

  row(lot, span(du - 3, du + 3), y, 1, blockIds.stone_brick);
  lot.sign(du - 2, du + 2, 1, y + 1);
  for (const u of [du - 5, du + 5]) plantBirch(lot, u, 4);
  for (const u of steps(2, w - 2, 12)) lot.lampPost(u, 7, y);
}

function buildLabs(lot: LotBuilder, wingFront: number, wingBack: number): void {
  if (wingBack - wingFront < 5) return;
  const { w, y } = lot;
  const secondLeft = Math.max(w - 19, (w >> 1) + 2);
  buildWing(lot, [4, wingFront, Math.min(18, (w >> 1) - 2), wingBack]);
  buildWing(lot, [secondLeft, wingFront, w - 5, wingBack]);
  const domeRadius = (level: number) => Math.sqrt(Math.max(0, 9 - (level - y - 10) ** 2));
  lot.cyl((secondLeft + w - 5) >> 1, (wingFront + wingBack) >> 1, y + 10, y + 13, domeRadius, white, false);
}

function buildWing(lot: LotBuilder, wing: Footprint): void {
  const { y } = lot;
  const [left, wingFront, right] = wing;
  const middle = (left + right) >> 1;
  const bridge: Footprint = [middle - 1, wingFront - 3, middle + 1, wingFront - 1];
  walls(lot, wing, y, y + 8, white);
  for (const strip of [y + 2, y + 6])
    windows(lot, wing, strip, strip, { step: 1, margin: 1, block: blockIds.office_glass });
  slab(lot, inside(wing), y + 4, blockIds.concrete);
  slab(lot, wing, y + 9, blockIds.concrete);
  lot.door(middle, wingFront, y);
  slab(lot, bridge, y + 4, white);
  box(lot, bridge, y + 5, y + 7, blockIds.office_glass);
  box(lot, [left + 2, wingFront + 2, left + 4, wingFront + 4], y + 10, y + 11, blockIds.metal);
}

/** A mast, a dish and the air handlers. `roof` is the first layer above the main building. */
function fitRoof(lot: LotBuilder, back: number, roof: number): void {
  const { w } = lot;
  post(lot, 7, 12, roof, roof + 7, blockIds.metal);
  lot.s(7, roof + 8, 12, blockIds.lamp);
  lot.s(w - 10, roof, back - 3, blockIds.metal_dark);
  slab(lot, [w - 11, back - 4, w - 9, back - 2], roof + 1, white);
  lot.s(w - 10, roof + 2, back - 3, blockIds.metal);
  for (const u of steps(12, w - 13, 5)) box(lot, [u, 11, u + 2, 13], roof, roof + 1, blockIds.metal);
}

function plantBirch(lot: LotBuilder, u: number, v: number): void {
  const { y } = lot;
  lot.s(u, lot.level, v, blockIds.grass);
  post(lot, u, v, y, y + 1, blockIds.birch_log);
  box(lot, [u - 1, v - 1, u + 1, v + 1], y + 2, y + 3, blockIds.birch_leaves);
  lot.s(u, y + 4, v, blockIds.birch_leaves);
  markLotTree(lot, u, v, y, blockIds.birch_log, 2, "birch");
}
