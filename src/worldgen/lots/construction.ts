// A building site: a fence with a gate, scaffolding that rises with the work, and on a large lot a crane.

import { blockIds } from "../../core/blocks/registry";
import { clamp } from "../../core/math";
import type { LotDef } from "../../core/valley/lots";
import type { WorldWriter } from "../../core/world/writer";
import { fillBox, fillColumn, wallBox } from "../buildings/kit";
import { siteCentre } from "./site-pad";

const scaffoldSpacing = 3;
/** A lot of more cells than this gets a crane. */
const craneArea = 300;
const craneHeight = 22;

export function buildConstructionSite(writer: WorldWriter, lot: LotDef, level: number, progress: number): void {
  const { x0, z0, x1, z1 } = lot;
  wallBox(writer, x0 - 1, level + 1, z0 - 1, x1, level + 1, z1, blockIds.fence);
  raiseScaffolding(writer, lot, level, Math.max(1, Math.round(lot.height * clamp(progress, 0.1, 1))));
  openGate(writer, lot, level + 1);
  if ((x1 - x0) * (z1 - z0) > craneArea) raiseCrane(writer, lot, level);
}

function raiseScaffolding(writer: WorldWriter, { x0, z0, x1, z1 }: LotDef, level: number, height: number): void {
  for (let z = z0; z < z1; z += scaffoldSpacing) {
    for (let x = x0; x < x1; x += scaffoldSpacing) {
      const outermost = x === x0 || z === z0 || x + scaffoldSpacing >= x1 || z + scaffoldSpacing >= z1;
      if (outermost) fillColumn(writer, x, level + 1, level + height, z, blockIds.scaffold);
    }
  }
}

function openGate(writer: WorldWriter, { x0, z0, x1, z1, door: [doorX, doorZ] }: LotDef, y: number): void {
  if (doorZ < z0 || doorZ >= z1) {
    const z = doorZ < z0 ? z0 - 1 : z1;
    fillBox(writer, doorX - 1, y, z, doorX + 1, y, z, blockIds.air);
  } else {
    const x = doorX < x0 ? x0 - 1 : x1;
    fillBox(writer, x, y, doorZ - 1, x, y, doorZ + 1, blockIds.air);
  }
}

function raiseCrane(writer: WorldWriter, lot: LotDef, level: number): void {
  const [x, z] = siteCentre(lot).map(Math.floor);
  const top = level + craneHeight;
  fillColumn(writer, x, level + 1, top, z, blockIds.metal_rust);
  fillBox(writer, x - 10, top, z, x + 5, top, z, blockIds.metal_rust);
}
