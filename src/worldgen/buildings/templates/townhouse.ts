// A terrace of two or three narrow houses of two storeys, in different colours under one roof.

import { blockIds } from "../../../core/blocks/registry";
import { span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { type Footprint, gable, inside, plainDoor, post, posts, row, slab, steps, walls } from "./parts";

const colours = [
  blockIds.brick,
  blockIds.blue_planks,
  blockIds.yellow_planks,
  blockIds.white_planks,
  blockIds.green_planks,
];

export function buildTownhouse(lot: LotBuilder): void {
  const { w, d, y } = lot;
  const count = w >= 10 ? 3 : 2;
  const width = Math.floor((w - 1) / count);
  const partyWalls = [...steps(0, count * width, width), w - 1];
  const firstColour = lot.rng.int(0, colours.length - 1);
  lot.floor(blockIds.stone_brick);
  for (let unit = 0; unit < count; unit++) {
    buildUnit(lot, [partyWalls[unit], 1, partyWalls[unit + 1], d - 1], colours[(firstColour + unit) % colours.length]);
  }
  posts(lot, partyWalls, 1, y, y + 5, blockIds.white_planks);
  gable(lot, [0, 1, w - 1, d - 1], y + 6, blockIds.roof_dark, blockIds.brick);
}

function buildUnit(lot: LotBuilder, unit: Footprint, colour: number): void {
  const { y } = lot;
  const [left, front, right, back] = unit;
  const door = left + 1;
  walls(lot, unit, y, y + 5, colour);
  slab(lot, inside(unit), y + 3, blockIds.planks);
  plainDoor(lot, door, front, y);
  posts(lot, span(door + 1, right - 1), front, y + 1, y + 2, blockIds.window);
  for (const v of [front, back]) row(lot, span(door, right - 1), y + 4, v, blockIds.window);
  row(lot, span(door + 1, right - 1), y + 5, front, blockIds.window);
  lot.s(door, y + 2, 0, blockIds.lamp);
  lot.s(door, lot.level, 0, blockIds.planks);
  post(lot, right - 1, back - 1, y + 6, y + 10, blockIds.brick);
}
