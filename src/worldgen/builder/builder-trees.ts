// Trees that a lot draws by hand instead of growing them.

import { blockIds } from "../../core/blocks/registry";
import { cellHash } from "../../core/hash";
import type { NaturalTreeKind } from "../../core/world/overlay-types";
import { registerNaturalTree } from "../../core/world/trees";
import type { LotBuilder } from "./builder";

/** Registers a trunk that already stands as a natural tree, so that it is drawn round and can be felled. */
export function markLotTree(
  lot: LotBuilder,
  u: number,
  v: number,
  y: number,
  log: number,
  height: number,
  kind: NaturalTreeKind,
): void {
  const [x, z] = lot.xz(u, v);
  const cells: [number, number, number, number][] = [];
  for (let level = y; level < y + height; level++) {
    if (lot.g(u, level, v) === log) cells.push([x, level, z, log]);
  }
  registerNaturalTree(lot.world, { x, y, z, kind, cells });
}

/** A small orchard tree with fruit hanging in its crown. */
export function plantOrchardTree(lot: LotBuilder, u: number, v: number, y: number, fruit: number): void {
  const { leaves, log } = blockIds;
  lot.fill(u, y, v, u, y + 1, v, log);
  for (let dv = -1; dv <= 1; dv++) {
    for (let du = -1; du <= 1; du++) {
      const steps = Math.abs(du) + Math.abs(dv);
      const isCorner = steps === 2;
      lot.s(u + du, y + 2, v + dv, isCorner && cellHash(u + du, v + dv, 9) < 0.35 ? fruit : leaves);
      if (!isCorner) lot.s(u + du, y + 3, v + dv, steps === 1 && cellHash(u + du, v + dv, 11) < 0.25 ? fruit : leaves);
    }
  }
  lot.s(u, y + 4, v, leaves);
  markLotTree(lot, u, v, y, log, 2, "apple");
}
