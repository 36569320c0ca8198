// A solar and wind installer: a showroom and garage under a roof of panels, with a small turbine in the yard.

import { blockIds } from "../../../core/blocks/registry";
import { clamp, span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { parkVehicle } from "../../builder/builder-parking";
import { type Footprint, inside, plainDoor, post, posts, ring, row, slab, walls } from "./parts";

export function buildInstaller(lot: LotBuilder): void {
  const { w, d, y } = lot;
  const front = Math.min(5, d - 9);
  const hall: Footprint = [1, front, w - 2, d - 2];
  lot.floor(blockIds.concrete);
  walls(lot, hall, y, y + 5, blockIds.white_concrete);
  ring(lot, hall, y + 4, blockIds.wool_green);
  slab(lot, hall, y + 6, blockIds.metal);
  slab(lot, inside(hall), y + 7, (u, _y, v) => ((u + v) % 7 === 0 ? blockIds.metal : blockIds.solar));
  buildFront(lot, front);
  raiseTurbine(lot, w - 3);
  slab(lot, [1, 1, 4, 2], y, blockIds.crate);
  slab(lot, [1, 1, 4, 2], y + 1, blockIds.solar);
  if (front >= 5) parkVehicle(lot, "car_van", 9, 2, [8, 9, 1, 2], [1, 0]);
}

/** The showroom has the left half, the garage door the right. */
function buildFront(lot: LotBuilder, front: number): void {
  const { w, du, y } = lot;
  const middle = (w - 1) >> 1;
  const garageWidth = Math.min(3, w - 3 - middle);
  posts(lot, span(2, middle - 1), front, y, y + 2, blockIds.office_glass);
  if (garageWidth > 0) plainDoor(lot, middle + 1, front, y, garageWidth, 4);
  lot.door(clamp(du, 2, middle - 1), front, y);
  lot.sign(2, middle - 1, front, y + 3);
  lot.s(2, y + 3, front, blockIds.wool_yellow);
  lot.s(middle - 2, y + 3, front + 2, blockIds.lamp);
}

function raiseTurbine(lot: LotBuilder, u: number): void {
  const hub = lot.y + 14;
  post(lot, u, 1, lot.y, hub, blockIds.turbine);
  lot.s(u, hub, 2, blockIds.metal);
  post(lot, u, 0, hub + 1, hub + 3, blockIds.white_concrete);
  row(lot, [u - 1, u + 1], hub - 1, 0, blockIds.white_concrete);
  lot.s(u - 2, hub - 2, 0, blockIds.white_concrete);
}
