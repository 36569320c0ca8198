// A hotel: a glass lobby, storeys of rooms with balconies to the street, and a pool on the roof deck.

import { blockIds } from "../../../core/blocks/registry";
import { clamp, span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { canopy, type Footprint, inside, lamps, post, posts, ring, row, slab, steps, walls, windows } from "./parts";

const storeyHeight = 3;
const front = 4;

export function buildHotel(lot: LotBuilder): void {
  const { w, d, du, y, rng } = lot;
  const storeys = Math.max(2, Math.floor((lot.lot.height - 2) / storeyHeight));
  const top = y + storeyHeight * storeys;
  const wall = rng.pick([blockIds.white_concrete, blockIds.white_concrete, blockIds.pink_planks]);
  const accent =
    wall === blockIds.pink_planks
      ? blockIds.white_concrete
      : rng.pick([blockIds.teal_planks, blockIds.pink_planks, blockIds.wool_blue]);
  const back = Math.min(d - 2, 19);
  const house: Footprint = [1, front, w - 2, back];

  lot.floor(blockIds.concrete);
  lot.floor(blockIds.white_concrete, 0, 0, w - 1, front - 1);
  walls(lot, house, y, top, wall);
  posts(lot, span(2, w - 3), front, y, y + 2, (u) => ((u - 1) % 5 === 0 ? accent : blockIds.office_glass));
  for (const floor of steps(y + storeyHeight, top, storeyHeight)) buildStorey(lot, house, floor, wall, accent);
  canopy(lot, [du - 2, 0, du + 2, front - 1], accent, blockIds.white_concrete);
  lot.door(du, front, y, 3, 3);
  buildRoofDeck(lot, house, top);

  for (const u of [1, w - 2]) lot.lampPost(u, 1, y);
  row(lot, [3, w - 4], y, 2, blockIds.grass);
  row(lot, [3, w - 4], y + 1, 2, blockIds.bush);
  lamps(lot, steps(4, w - 4, 5), y + 2, (front + back) >> 1);
}

function buildStorey(lot: LotBuilder, house: Footprint, floor: number, wall: number, accent: number): void {
  slab(lot, inside(house), floor, blockIds.planks);
  ring(lot, house, floor, accent);
  windows(lot, house, floor + 1, floor + 2, { step: 2, margin: 1, sides: "bls" });
  for (const u of span(2, lot.w - 3)) {
    const betweenRooms = (u - 1) % 4 === 0;
    slab(lot, [u, 2, u, 3], floor, blockIds.white_concrete);
    lot.s(u, floor + 1, 2, blockIds.fence);
    post(lot, u, front, floor + 1, floor + 2, betweenRooms ? wall : blockIds.window);
    if (betweenRooms) lot.s(u, floor + 1, 3, accent);
  }
}

function buildRoofDeck(lot: LotBuilder, house: Footprint, deck: number): void {
  const { w } = lot;
  const back = house[3];
  slab(lot, house, deck, blockIds.concrete);
  ring(lot, house, deck + 1, blockIds.fence);

  const poolLength = clamp(w - 12, 3, 9);
  const poolWidth = clamp(back - 11, 2, 4);
  const rim: Footprint = [3, 7, 4 + poolLength, 8 + poolWidth];
  slab(lot, rim, deck, blockIds.white_concrete);
  slab(lot, inside(rim), deck - 1, blockIds.white_concrete);
  slab(lot, inside(rim), deck, blockIds.water);
  for (const u of steps(5, w - 3, 3).slice(0, 3)) {
    lot.umbrella(u, 6, deck + 1);
    slab(lot, [u + 1, 9 + poolWidth, u + 1, 10 + poolWidth], deck + 1, blockIds.lounger);
  }

  const middle = (w - 1) >> 1;
  lot.sign(middle - 4, middle + 4, front, deck + 2, 2);
  for (const u of [2, w - 3]) lot.lampPost(u, back - 1, deck + 1, 2);
}
