// The small shops: one room that fills the lot, in the colours of the trade.

import { type BlockName, blockIds } from "../../../core/blocks/registry";
import { lotDoorSide } from "../../../core/valley/lots";
import { fillBox } from "../../parts/kit";
import { centreOf, drawSlab, drawWalls, drawWindows, gableRoof } from "../../parts/outline";
import { awningBlockFor } from "../../parts/trim";
import { cutHallEntry, type UseSite } from "./site";

export interface ShopStyle {
  wall: number;
  trim: number;
  roof: number;
  win: number;
}

function style(wall: BlockName, trim: BlockName, roof: BlockName, win: BlockName): ShopStyle {
  return { wall: blockIds[wall], trim: blockIds[trim], roof: blockIds[roof], win: blockIds[win] };
}

export const shopStyles = {
  bakery: style("white_planks", "wool_yellow", "roof_red", "window"),
  cafe: style("green_planks", "wool_green", "roof_dark", "window"),
  bar: style("dark_planks", "wool_red", "roof_dark", "window"),
  pharmacy: style("white_concrete", "wool_green", "concrete_dark", "office_glass"),
  hardware: style("brick", "wool_yellow", "concrete_dark", "window"),
  feedstore: style("red_planks", "wool_white", "roof_dark", "window"),
  dealership: style("white_concrete", "wool_blue", "concrete_dark", "office_glass"),
  school: style("brick", "white_concrete", "roof_dark", "window"),
};

const stylesByUse = new Map(Object.entries(shopStyles));

/** A use without a style of its own looks like the hardware shop. */
export function buildShop(site: UseSite, use: string): void {
  const { writer, lot, plot, level, floor } = site;
  const colours = stylesByUse.get(use) ?? shopStyles.hardware;
  const top = floor + lot.height - 2;
  const side = lotDoorSide(lot);
  const frontZ = side === "n" ? plot.north : plot.south;

  drawSlab(writer, plot, level, blockIds.planks);
  drawWalls(writer, plot, floor, top, colours.wall);
  if (use === "feedstore") {
    gableRoof(writer, plot, top + 1, colours.roof, colours.wall);
    stackHay(site);
  } else {
    drawSlab(writer, plot, top + 1, colours.roof);
    drawWalls(writer, plot, top, top, colours.trim);
  }
  if (side === "n" || side === "s") drawShopFront(site, frontZ, side === "n" ? -1 : 1, colours);
  drawWindows(writer, plot, floor + 1, floor + 2, colours.win, 3, 2);

  const [middleX, middleZ] = centreOf(plot);
  const crateZ = side === "n" ? plot.north + 3 : plot.south - 3;
  fillBox(writer, middleX - 2, floor, crateZ, middleX + 2, floor, crateZ, blockIds.crate);
  writer.gset(middleX, top, middleZ, blockIds.lamp);
  if (use === "dealership") {
    fillBox(writer, plot.west + 1, floor, frontZ, plot.east - 1, top - 1, frontZ, blockIds.office_glass);
  }
  cutHallEntry(site, plot, 3);
}

/** A shop window across the front, under an awning. */
function drawShopFront({ writer, plot, floor }: UseSite, z: number, outward: number, colours: ShopStyle): void {
  const { west, east } = plot;
  fillBox(writer, west + 1, floor + 1, z, east - 1, floor + 2, z, colours.win);
  fillBox(writer, west - 1, floor + 3, z + outward, east + 1, floor + 3, z + outward, awningBlockFor(colours.trim));
}

function stackHay({ writer, plot: { west, north, south }, floor }: UseSite): void {
  for (let bale = 0; bale < 4; bale++) {
    const upperZ = south - 2 - 2 * bale;
    writer.gset(west - 2, floor, south - 1 - bale, blockIds.hay);
    writer.gset(west - 2, floor + 1, upperZ > north ? upperZ : south - 1, blockIds.hay);
  }
}
