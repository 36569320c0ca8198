// The harbour's ice house: a white cold store full of stacked ice, with an office corner and a loading door.

import { blockIds } from "../../../core/blocks/registry";
import { clamp, span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { box, type Footprint, plainDoor, post, ring, row, slab, steps, walls } from "./parts";

export function buildIceHouse(lot: LotBuilder): void {
  const { w, d, du, y } = lot;
  const store: Footprint = [1, 2, w - 2, d - 2];
  lot.floor(blockIds.concrete);
  walls(lot, store, y, y + 5, blockIds.white_concrete);
  ring(lot, store, y + 4, blockIds.wool_blue);
  slab(lot, store, y + 6, blockIds.concrete);
  ring(lot, store, y + 6, blockIds.metal_dark);
  box(lot, [2, 2, 4, 2], y + 1, y + 2, blockIds.window);
  box(lot, [1, 3, 1, 4], y + 1, y + 2, blockIds.window);
  lot.s(3, y + 3, 4, blockIds.lamp);

  const loadingDoor = w - 7;
  plainDoor(lot, loadingDoor, 2, y, 4, 4);
  row(lot, span(loadingDoor - 1, w - 3), y + 4, 2, blockIds.metal_dark);
  for (const v of span(4, d - 3)) {
    for (const u of span(6, w - 3)) post(lot, u, v, y, y + ((3 * u + v) % 3), blockIds.ice);
  }
  lot.door(clamp(du, 2, loadingDoor - 2), 2, y);
  fitCoolers(lot);
  lot.floor(blockIds.concrete_dark, 1, 0, w - 2, 1);
}

/** The units on the roof, and the pipe that runs down the right side. */
function fitCoolers(lot: LotBuilder): void {
  const { w, d, y } = lot;
  for (const u of steps(3, w - 4, 5)) {
    box(lot, [u, d - 5, u + 2, d - 3], y + 7, y + 8, blockIds.metal);
    lot.s(u + 1, y + 9, d - 4, blockIds.metal_dark);
  }
  for (const step of span(0, 4)) lot.s(w - 1, y + 5 - step, 4 + step, blockIds.metal);
  lot.s(w - 1, y, 9, blockIds.ice);
}
