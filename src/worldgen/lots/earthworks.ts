// Cutting and filling single columns: what roads, building sites and pits have in common.

import { blockIds } from "../../core/blocks/registry";
import type { Rect } from "../../core/geometry";
import type { WorldWriter } from "../../core/world/writer";
import { fillColumn } from "../buildings/kit";
import { clearTreeForGrading, isLogBlock } from "../terrain/felling";

const { air, dirt } = blockIds;

/** Visits the columns of a half-open rectangle, z outer and x inner, that lie `border` or more cells inside the world. */
export function forEachColumn(
  world: Pick<WorldWriter, "W" | "D">,
  area: Rect,
  border: number,
  visit: (x: number, z: number) => void,
): void {
  for (let z = Math.max(border, area.z0); z < Math.min(world.D - border, area.z1); z++) {
    for (let x = Math.max(border, area.x0); x < Math.min(world.W - border, area.x1); x++) visit(x, z);
  }
}

/** Clears a column from above `level` to its top. Air is not written again, so it does not end up in the save. */
export function clearAbove(writer: WorldWriter, x: number, level: number, z: number): void {
  const top = writer.height[x + writer.W * z];
  for (let y = level + 1; y <= top; y++) if (writer.get(x, y, z) !== air) writer.set(x, y, z, air);
}

/** Clears the cells `y0` to `y1` of a column that hold a block of the set. */
export function clearBlocks(writer: WorldWriter, x: number, y0: number, y1: number, z: number, set: Uint8Array): void {
  for (let y = y0; y <= y1; y++) if (set[writer.get(x, y, z)]) writer.set(x, y, z, air);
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

/** Fells the tree, if there is one, whose trunk stands on this ground. */
export function fellTreeOn(writer: WorldWriter, x: number, ground: number, z: number): void {
  if (!isLogBlock(writer.get(x, ground + 1, z))) return;
  clearTreeForGrading((...cell) => writer.set(...cell), writer, x, ground, z);
}
