// Every shop shelf, named "shelf_" + kind + style + stocking. The kinds are a wall unit on the floor (w) or on another
// (u), a gondola with goods on top (g) or under another (h), and the cap of a wall stack (c), which has one stocking.
import type { ModelTable } from "../../core/model-mesh";
import { listOf } from "../kit/outlines";
import { shelfStyleCount } from "./shelf-styles";
import { buildGondolaShelf, buildShelfCap, buildWallShelf } from "./shelves/units";

export const shelfModels: ModelTable = Object.assign({}, ...listOf(shelfStyleCount, styleModels));

function styleModels(style: number): ModelTable {
  return {
    ...stockedUnits(style, "a", 11 + 101 * style),
    ...stockedUnits(style, "b", 37 + 101 * style),
    [`shelf_c${style}`]: () => buildShelfCap(style),
  };
}

function stockedUnits(style: number, stocking: string, seed: number): ModelTable {
  return {
    [`shelf_w${style}${stocking}`]: () => buildWallShelf(style, seed, true),
    [`shelf_u${style}${stocking}`]: () => buildWallShelf(style, seed + 5, false),
    [`shelf_g${style}${stocking}`]: () => buildGondolaShelf(style, seed + 9, true),
    [`shelf_h${style}${stocking}`]: () => buildGondolaShelf(style, seed + 13, false),
  };
}
