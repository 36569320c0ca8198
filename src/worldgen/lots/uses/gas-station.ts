// A gas station: two pumps under a canopy on the north side, and a narrow shop along the south side.

import { blockIds } from "../../../core/blocks/registry";
import { fillBox } from "../../parts/kit";
import { centreOf, drawCornerPosts, drawSlab, drawWalls } from "../../parts/outline";
import { cutHallEntry, type UseSite } from "./site";

export function buildGasStation(site: UseSite): void {
  const { writer, plot, level, floor } = site;
  const { west, north, east, south } = plot;
  const shop = { west: west + 1, north: south - 3, east: east - 1, south };
  drawSlab(writer, plot, level, blockIds.concrete);
  drawWalls(writer, shop, floor, floor + 3, blockIds.white_concrete);
  fillBox(writer, west + 2, floor + 1, shop.north, east - 2, floor + 1, shop.north, blockIds.office_glass);
  drawSlab(writer, shop, floor + 4, blockIds.concrete_dark);

  const posts = { west: west + 2, north: north + 2, east: east - 2, south: north + 5 };
  const canopy = { west: west + 1, north: north + 1, east: east - 1, south: north + 6 };
  drawCornerPosts(writer, posts, floor, floor + 4, blockIds.white_concrete);
  drawSlab(writer, canopy, floor + 5, blockIds.white_concrete);
  drawSlab(writer, { ...canopy, south: canopy.north }, floor + 5, blockIds.red_concrete);

  const [pumpX] = centreOf(plot);
  fillBox(writer, pumpX, floor, north + 3, pumpX, floor, north + 4, blockIds.fuel_pump);
  writer.gset(pumpX, floor + 4, north + 3, blockIds.lamp);
  cutHallEntry(site, shop, 1);
}
