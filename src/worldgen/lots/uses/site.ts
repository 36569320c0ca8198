// What the builders by use are given. Unlike the business templates they draw in world coordinates, so their
// buildings lie the same way on every lot and only the entrance follows the street.

import { clamp } from "../../../core/math";
import type { Rng } from "../../../core/rng";
import { type LotDef, lotDoorSide } from "../../../core/valley/lots";
import type { WorldWriter } from "../../../core/world/writer";
import { cutEntry } from "../../parts/doors";
import type { LotExtras } from "../../parts/lot-extras";
import type { Outline } from "../../parts/outline";

export interface UseSite {
  writer: WorldWriter;
  lot: LotDef & { baseY: number; type: string };
  /** The lot's outermost cells. */
  plot: Outline;
  /** The ground layer, and the first layer above it. */
  level: number;
  floor: number;
  rng: Rng;
  extras: LotExtras;
}

/** Cuts the entrance of a hall in the wall that faces the street, as near the lot's door as the corners allow. */
export function cutHallEntry({ writer, lot, floor }: UseSite, hall: Outline, width: 1 | 3): void {
  const { west, north, east, south } = hall;
  const fromCorner = 1 + (width >> 1);
  const side = lotDoorSide(lot);
  let [x, z] = lot.door;
  if (side === "n" || side === "s") x = clamp(x, west + fromCorner, east - fromCorner);
  else z = clamp(z, north + fromCorner, south - fromCorner);
  cutEntry(writer, { ...lot, x0: west, z0: north, x1: east + 1, z1: south + 1, door: [x, z] }, floor, width);
}
