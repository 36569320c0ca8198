// The school: a brick hall with two rows of windows, a fenced playground to its east, and a flagpole.

import { blockIds } from "../../../core/blocks/registry";
import { fillBox, fillColumn } from "../../parts/kit";
import { drawSlab, drawWalls, drawWindows } from "../../parts/outline";
import { shopStyles } from "./shop";
import { cutHallEntry, type UseSite } from "./site";

export function buildSchool(site: UseSite): void {
  const { writer, plot, level, floor } = site;
  const { wall, trim, roof, win } = shopStyles.school;
  const hall = { ...plot, north: plot.north + 2, east: plot.east - 10 };
  drawSlab(writer, plot, level, blockIds.stone_brick);
  drawWalls(writer, hall, floor, floor + 6, wall);
  for (const sill of [floor + 1, floor + 4]) drawWindows(writer, hall, sill, sill + 1, win, 2, 1);
  drawSlab(writer, hall, floor + 7, roof);
  drawWalls(writer, hall, floor + 6, floor + 6, trim);
  buildPlayground(site);
  fillColumn(writer, plot.west + 2, floor, floor + 11, plot.north, blockIds.flagpole);
  cutHallEntry(site, hall, 3);
}

function buildPlayground({ writer, plot: { north, east, south }, floor }: UseSite): void {
  for (const z of [north + 2, south]) fillBox(writer, east - 9, floor, z, east, floor, z, blockIds.fence);
  fillBox(writer, east, floor, north + 2, east, floor, south, blockIds.fence);
  fillBox(writer, east - 7, floor, north + 7, east - 2, floor, north + 7, blockIds.swing);
  for (let x = east - 7; x <= east - 2; x += 2) writer.gset(x, floor, north + 10, blockIds.play_rider);
}
