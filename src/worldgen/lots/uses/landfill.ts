// A landfill: four lined cells side by side, whose mounds grow with the town's rubbish, and are grassed over once
// it is capped. A fifth cell and later ones are heaped on top of the first four.

import { blockIds } from "../../../core/blocks/registry";
import { ellipseRadius } from "../../../core/geometry";
import { clamp01 } from "../../../core/math";
import { fillBox, fillColumn } from "../../parts/kit";
import type { LotExtras } from "../../parts/lot-extras";
import { drawSlab, drawWalls, type Outline } from "../../parts/outline";
import { cutHallEntry, type UseSite } from "./site";

const { coarse_dirt: cover, dirt, grass } = blockIds;
// biome-ignore format: table
const litter = [cover, blockIds.gravel, blockIds.mud, blockIds.wool_white, blockIds.wool_blue, blockIds.metal_rust, cover, dirt];
const cellsAcross = 4;
/** Of the mound that one full cell makes. */
const fullHeight = 8;

export function buildLandfill(site: UseSite): void {
  const { writer, plot, level, floor, extras } = site;
  const { west, north, east, south } = plot;
  const firstX = west + 9;
  const pitch = Math.floor((east - firstX) / cellsAcross);
  const heights = moundHeights(extras);
  for (let index = 0; index < cellsAcross; index++) {
    const x = firstX + index * pitch;
    const cell = { west: x, north: north + 1, east: x + pitch - 2, south: south - 1 };
    const opened = index < heights.length;
    drawSlab(writer, cell, level, opened && !extras.capped ? blockIds.metal_dark : grass);
    if (!opened) continue;
    heapMound(site, cell, heights[index]);
    fillBox(writer, x - 1, floor, cell.north, x - 1, floor, cell.south, cover);
  }

  const hut = { west: west + 1, north: north + 1, east: west + 6, south: north + 5 };
  fillColumn(writer, west + 3, floor, floor + 11, south - 3, blockIds.metal);
  drawWalls(writer, hut, floor, floor + 3, blockIds.metal_dark);
  drawSlab(writer, hut, floor + 4, blockIds.metal);
  cutHallEntry(site, hut, 1);
}

/** The height of the mound in each opened cell. */
function moundHeights({ fill = 0, cells = 0, cell: capacity = 500 }: LotExtras): number[] {
  const opened = Math.max(2, cells);
  const heights = new Array<number>(Math.min(opened, cellsAcross)).fill(0);
  for (let index = 0; index < opened; index++) {
    heights[index % cellsAcross] += clamp01((fill - index * capacity) / capacity) * fullHeight;
  }
  return heights;
}

function heapMound({ writer, floor, rng, extras }: UseSite, cell: Outline, height: number): void {
  const { west, north, east, south } = cell;
  const foot = { cx: (west + east) / 2, cz: (north + south) / 2, rx: (east - west) / 2 + 0.5, rz: (south - north) / 2 };
  for (let z = north; z <= south; z++) {
    for (let x = west; x <= east; x++) {
      const top = floor - 1 + Math.round((1 - ellipseRadius(foot, x, z) ** 2) * height);
      if (top < floor) continue;
      fillColumn(writer, x, floor, top, z, extras.capped ? dirt : cover);
      if (extras.capped) writer.gset(x, top, z, grass);
      else if (rng.chance(0.5)) writer.gset(x, top, z, rng.pick(litter));
    }
  }
}
