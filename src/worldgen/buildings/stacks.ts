// The round things of heavy industry: chimneys, cooling towers and the coal pile.

import { blockIds } from "../../core/blocks/registry";
import { ellipseRadius } from "../../core/geometry";
import type { Rng } from "../../core/rng";
import { addIndustrialMound } from "../../core/world/industrial";
import type { WorldWriter } from "../../core/world/writer";
import { drawCylinder, fillColumn } from "../parts/kit";
import { townFloorY } from "../parts/outline";

/** Where smoke or steam leaves: the top of the stack. */
export interface StackTop {
  x: number;
  y: number;
  z: number;
  /** The radius of a cooling tower at its foot. */
  r?: number;
}

/** How far up a cooling tower is narrowest, as a share of its height, and how wide it is there. */
const waistHeight = 0.72;
const waistWidth = 0.62;

/** A factory's slim brick chimney. */
export function chimneyStack(writer: WorldWriter, top: StackTop, baseY: number): void {
  drawCylinder(writer, top.x, top.z, baseY, top.y - 1, () => 1.2, banded(top.y, 8, blockIds.brick));
}

/** A power plant's concrete smoke stack. */
export function smokeStack(writer: WorldWriter, top: StackTop, baseY: number): void {
  drawCylinder(writer, top.x, top.z, baseY, top.y - 1, () => 3, banded(top.y, 10, blockIds.concrete));
}

export function coolingTower(writer: WorldWriter, top: StackTop, baseY: number): void {
  const radiusAt = (y: number): number => {
    const share = (y - baseY) / (top.y - baseY);
    const flare = (Math.abs(share - waistHeight) / waistHeight) ** 1.6 * (share < waistHeight ? 1 : 0.55);
    return (top.r ?? 9) * (waistWidth + 0.38 * flare);
  };
  const blockAt = (y: number): number => (y < baseY + 3 ? blockIds.concrete_dark : blockIds.concrete);
  drawCylinder(writer, top.x, top.z, baseY, top.y, radiusAt, blockAt);
}

/** A smooth heap on the town's ground, in the ellipse that fills the inclusive box. One draw for each column. */
export function coalPile(
  writer: WorldWriter,
  x0: number,
  z0: number,
  x1: number,
  z1: number,
  height: number,
  rng: Rng,
): void {
  const foot = { cx: (x0 + x1) / 2, cz: (z0 + z1) / 2, rx: (x1 - x0) / 2, rz: (z1 - z0) / 2 };
  for (let z = z0; z <= z1; z++) {
    for (let x = x0; x <= x1; x++) {
      const outward = ellipseRadius(foot, x, z);
      if (outward > 1) continue;
      const blocks = Math.round((1 - outward) * height + 0.8 * rng());
      fillColumn(writer, x, townFloorY, townFloorY + blocks - 1, z, blockIds.coal);
    }
  }
  addIndustrialMound(writer, x0, z0, x1, z1, townFloorY, height, blockIds.coal);
}

/** The block of each layer of a stack with red warning bands, two layers thick, over its top `depth` layers. */
function banded(topY: number, depth: number, plain: number): (y: number) => number {
  return (y) => (topY - y < depth && Math.floor((topY - y) / 2) % 2 === 0 ? blockIds.red_concrete : plain);
}
