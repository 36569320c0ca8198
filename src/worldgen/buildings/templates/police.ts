// The police station: white with a blue band, with cells at the back and a cruiser outside.

import { blockIds } from "../../../core/blocks/registry";
import { clamp, span } from "../../../core/math";
import type { LotBlock, LotBuilder } from "../../builder/builder";
import { parkVehicle } from "../../builder/builder-parking";
import { type Footprint, lamps, post, posts, ring, slab, walls, windows } from "./parts";

const front = 4;

export function buildPolice(lot: LotBuilder): void {
  const { w, d, du, y } = lot;
  const right = Math.min(w - 2, 16);
  const back = Math.min(d - 2, 14);
  const station: Footprint = [1, front, right, back];
  const top = y + 5;
  lot.floor(blockIds.concrete);
  walls(lot, station, y, top, blockIds.white_concrete);
  ring(lot, station, y + 3, blockIds.wool_blue);
  ring(lot, station, top, blockIds.concrete_dark);
  slab(lot, station, top + 1, blockIds.concrete_dark);
  windows(lot, station, y + 1, y + 2, { step: 3, margin: 2 });

  const door = clamp(du, 3, right - 2);
  lot.door(door, front, y);
  lot.sign(Math.max(door - 3, 1), Math.min(door + 3, right), front, y + 4);
  lamps(lot, [door - 1, door + 1], y + 2, front - 1);
  if (back - front >= 8) {
    const bars: LotBlock = (u) => (u % 3 === 0 ? blockIds.white_concrete : blockIds.fence);
    posts(lot, span(2, Math.min(right - 1, 7)), back - 3, y, y + 2, bars);
  }
  parkCruiser(lot, right, door);
  post(lot, 1, 1, y, y + 8, blockIds.flagpole);
}

/** Beside the station where there is room; else along its front, on the side away from the door. */
function parkCruiser(lot: LotBuilder, right: number, door: number): void {
  if (right + 2 <= lot.w - 2) parkVehicle(lot, "police", right + 3, 3.1);
  else if (door > (1 + right) / 2) parkVehicle(lot, "police", 5.6, 2, undefined, [-1, 0]);
  else parkVehicle(lot, "police", right - 2.3, 2, undefined, [1, 0]);
}
