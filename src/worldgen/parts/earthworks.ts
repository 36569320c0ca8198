// Cutting and filling single columns: what roads, building sites and pits have in common.

import { blockIds } from "../../core/blocks/registry";
import { forEachColumn, grownRect, type Rect, sharedRect } from "../../core/geometry";
import type { WorldWriter } from "../../core/world/writer";
import { fillColumn } from "./kit";

const { air, dirt } = blockIds;

/** Visits those columns of a rectangle that lie `border` or more cells inside the world. */
export function forEachWorldColumn(
  world: Pick<WorldWriter, "W" | "D">,
  area: Rect,
  border: number,
  visit: (x: number, z: number) => void,
): void {
  forEachColumn(sharedRect(area, grownRect({ x0: 0, z0: 0, x1: world.W, z1: world.D }, -border)), visit);
}

/** Clears a column from above `level` to its top. */
export function clearAbove(writer: WorldWriter, x: number, level: number, z: number): void {
  clearColumn(writer, x, level + 1, writer.height[x + writer.W * z], z);
}

/** Empties the levels `y0` to `y1` of a column: of everything, or of the blocks in the set `only`. Air is left unwritten. */
export function clearColumn(
  world: Pick<WorldWriter, "get" | "gset">,
  x: number,
  y0: number,
  y1: number,
  z: number,
  only?: Uint8Array,
): void {
  for (let y = y0; y <= y1; y++) {
    const block = world.get(x, y, z);
    if (only ? only[block] : block !== air) world.gset(x, y, z, air);
  }
}

/**
 * Cuts or fills a column from `ground` to `level`, and turns what `buried` names just under the new top into dirt.
 * The top block itself is the caller's.
 */
export function regrade(
  writer: WorldWriter,
  x: number,
  z: number,
  ground: number,
  level: number,
  buried: Uint8Array,
): void {
  if (level < ground) clearAbove(writer, x, level, z);
  else fillColumn(writer, x, ground + 1, level - 1, z, dirt);
  for (let y = level - 2; y < level; y++) if (buried[writer.get(x, y, z)]) writer.set(x, y, z, dirt);
}
