// The cemetery: rows of graves inside a low wall, two crossing paths, and a small chapel at the far end.

import { blockIds } from "../../../core/blocks/registry";
import { span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { clearOfDoor, type Footprint, inside, lamps, posts, ring, row, slab, steps, walls, wholeLot } from "./parts";

const graveFlowers = [
  blockIds.flower_red,
  blockIds.flower_white,
  blockIds.flower_yellow,
  blockIds.flower_purple,
  blockIds.flower_wilted,
];
const stone = blockIds.stone_brick;

export function buildCemetery(lot: LotBuilder): void {
  const { w, d, du, y } = lot;
  const crossPath = d >> 1;
  const mainPath = du > w - 3 ? du - 1 : du;
  lot.floor(blockIds.grass);
  buildWallAndGate(lot);
  lot.floor(blockIds.gravel, mainPath, 0, mainPath + 1, d - 2);
  lot.floor(blockIds.gravel, 1, crossPath, w - 2, crossPath + 1);
  digGraves(lot, crossPath);
  buildChapel(lot);

  for (const v of [3, d - 4]) {
    for (const u of [3, w - 4]) {
      lot.s(u, y, v, blockIds.air);
      lot.tree(u, v, y, lot.rng.chance(0.5) ? "pine" : "birch");
    }
  }
  for (const u of [du - 5, du + 4]) lot.bench(u, crossPath + 3, y);
}

function buildWallAndGate(lot: LotBuilder): void {
  const { w, du, y } = lot;
  const gatePosts = [du - 2, du + 2];
  ring(lot, wholeLot(lot), y, stone);
  row(lot, span(du - 1, du + 1), y, 0, blockIds.air);
  row(lot, clearOfDoor(lot, span(0, w - 1)), y + 1, 0, blockIds.fence);
  posts(lot, gatePosts, 0, y, y + 3, stone);
  row(lot, span(du - 2, du + 2), y + 4, 0, stone);
  lot.sign(du - 1, du + 1, 0, y + 3);
  lamps(lot, gatePosts, y + 5, 0);
}

function digGraves(lot: LotBuilder, crossPath: number): void {
  const { w, d, du, y, rng } = lot;
  const graveRows = steps(3, d - 3, 3).filter((v) => v < crossPath - 1 || v > crossPath + 2);
  for (const v of graveRows) {
    for (const u of clearOfDoor(lot, steps(3, w - 3, 2), 3)) {
      const besideChapel = v >= d - 9 && Math.abs(u - du) <= 4;
      if (rng.chance(0.15) || besideChapel) continue;
      lot.s(u, y, v, blockIds.headstone);
      for (const bed of [v - 1, v - 2]) {
        if (bed !== crossPath && bed !== crossPath + 1) lot.s(u, lot.level, bed, blockIds.podzol);
      }
      if (rng.chance(0.3)) lot.s(u, y, v - 1, rng.pick(graveFlowers));
    }
  }
}

function buildChapel(lot: LotBuilder): void {
  const { d, du, y } = lot;
  const chapel: Footprint = [du - 3, d - 8, du + 3, d - 3];
  walls(lot, chapel, y, y + 3, stone);
  slab(lot, chapel, y + 4, stone);
  slab(lot, inside(chapel), y + 5, stone);
  lot.door(du, d - 8, y, 1, 3);
  posts(lot, [du - 2, du + 2], d - 9, y, y + 3, blockIds.white_concrete);
  row(lot, span(du - 2, du + 2), y + 4, d - 9, blockIds.white_concrete);
}
