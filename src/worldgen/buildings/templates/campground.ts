// A campground: tent sites on both sides of a gravel road, and an office hut by the entrance.

import { blockIds } from "../../../core/blocks/registry";
import type { LotBuilder } from "../../builder/builder";
import { type Footprint, gable, posts, row, slab, steps, walls, windows } from "./parts";

export function buildCampground(lot: LotBuilder): void {
  const { w, d, du, y } = lot;
  const road = w >> 1;
  lot.floor(blockIds.grass);
  lot.floor(blockIds.gravel, road, 0, road + 1, d - 2);
  lot.floor(blockIds.gravel, du, 3, road, 4);
  for (const v of steps(9, d - 5, 8)) {
    for (const u of [road - 7, road + 8]) if (u >= 3 && u <= w - 4) pitchTent(lot, u, v, u < road ? u + 4 : u - 4);
  }
  buildOffice(lot);
  lot.tree(2, d - 3, y, "pine");
  lot.tree(w - 3, d - 3, y, lot.rng.chance(0.5) ? "pine" : "oak");

  const [gateLeft, gateRight] = [Math.max(du - 2, 0), Math.min(du + 2, w - 1)];
  posts(lot, [gateLeft, gateRight], 0, y, y + 1, blockIds.fence);
  lot.sign(gateLeft, gateRight, 0, y + 2);
  lot.lampPost(road - 1, 6, y);
}

function pitchTent(lot: LotBuilder, u: number, v: number, fireU: number): void {
  const { y } = lot;
  lot.floor(blockIds.coarse_dirt, u - 2, v - 1, u + 2, v + 4);
  slab(lot, [u - 1, v, u + 1, v + 3], y, blockIds.tent);
  slab(lot, [u, v, u, v + 3], y + 1, blockIds.tent);
  lot.s(fireU, y, v + 1, blockIds.fire_ring);
  lot.s(fireU, lot.level, v + 1, blockIds.ash);
  row(lot, [u - 1, u], y, v - 2, blockIds.picnic_table);
}

function buildOffice(lot: LotBuilder): void {
  const { w, y } = lot;
  const office: Footprint = [w - 8, 1, w - 3, 5];
  slab(lot, office, lot.level, blockIds.concrete);
  walls(lot, office, y, y + 2, blockIds.planks);
  windows(lot, office, y + 1, y + 1, { step: 2, margin: 1, sides: "bls" });
  gable(lot, office, y + 3, blockIds.roof_green, blockIds.planks);
  lot.door(w - 6, 1, y);
  lot.s(w - 7, y + 2, 3, blockIds.lamp);
}
