// The library: a hall with tall windows and book stacks, behind a portico and under a small dome.

import { blockIds } from "../../../core/blocks/registry";
import { clamp, span } from "../../../core/math";
import { addRoundRoof } from "../../../core/world/roofs";
import { addLotGableRoof, type LotBuilder } from "../../builder/builder";
import { clearOfDoor, type Footprint, lamps, posts, ring, slab, steps, walls } from "./parts";

const white = blockIds.white_concrete;

export function buildLibrary(lot: LotBuilder): void {
  const { w, d, du, y } = lot;
  const hall: Footprint = [1, 5, w - 2, d - 2];
  const top = y + 6;
  const middleRow = (d + 3) >> 1;
  lot.floor(blockIds.stone_brick);
  walls(lot, hall, y, top, lot.rng.pick([blockIds.stone_brick, blockIds.brick]));
  const bays = steps(3, w - 3, 3);
  posts(lot, bays, d - 2, y + 1, y + 4, blockIds.window);
  posts(lot, clearOfDoor(lot, bays), 5, y + 1, y + 4, blockIds.window);
  for (const v of steps(7, d - 3, 3)) posts(lot, [1, w - 2], v, y + 1, y + 4, blockIds.window);
  slab(lot, hall, top + 1, blockIds.roof_dark);
  ring(lot, hall, top, white);
  buildPortico(lot);
  lot.door(du, 5, y, 1, 3);
  raiseDome(lot, (w - 1) >> 1, middleRow);

  for (const v of steps(8, d - 3, 3)) posts(lot, clearOfDoor(lot, span(3, w - 4)), v, y, y + 1, blockIds.dark_planks);
  lamps(lot, steps(4, w - 3, 4), y + 5, middleRow);
  for (const u of [du - 3, du + 3]) lot.lampPost(clamp(u, 0, w - 1), 0, y);
}

function buildPortico(lot: LotBuilder): void {
  const { w, du, y } = lot;
  posts(lot, clearOfDoor(lot, steps(2, w - 2, 2), 1), 2, y, y + 5, white);
  slab(lot, [1, 2, w - 2, 4], y + 6, white);
  lot.sign(du - 3, du + 3, 2, y + 6);
  addLotGableRoof(lot, 2, 2, w - 3, 3, y + 7, white, white, "v", 0.5, 0, "pediment");
  lot.floor(white, 1, 1, w - 2, 4);
}

function raiseDome(lot: LotBuilder, u: number, v: number): void {
  const base = lot.y + 8;
  const radius = Math.min(3, (lot.w - 3) >> 2);
  const [x, z] = lot.xz(u, v);
  addRoundRoof(lot.world, x + 0.5, z + 0.5, base, radius, radius, blockIds.roof_teal, "dome");
  // A dome of plain blocks is one layer higher.
  lot.s(u, base + radius + (lot.world.roofWorld.legacyRoofs ? 1 : 0), v, blockIds.lamp);
}
