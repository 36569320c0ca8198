// A building site: a fence with a gate, scaffolding that rises with the work, and on a large lot a crane.

import { blockIds } from "../../core/blocks/registry";
import { forEachColumn, grownRect, inRect } from "../../core/geometry";
import { clamp } from "../../core/math";
import type { LotDef } from "../../core/valley/lots";
import type { WorldWriter } from "../../core/world/writer";
import { fillBox, fillColumn } from "../parts/kit";
import { siteCentre } from "../parts/site-pad";

const scaffoldSpacing = 3;
/** A lot of more cells than this gets a crane. */
const craneArea = 300;
const craneHeight = 22;

export function buildConstructionSite(writer: WorldWriter, lot: LotDef, level: number, progress: number): void {
  const { x0, z0, x1, z1 } = lot;
  raiseFence(writer, lot, level + 1);
  raiseScaffolding(writer, lot, level, Math.max(1, Math.round(lot.height * clamp(progress, 0.1, 1))));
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

/** Just outside the lot, open at its door. A street or a neighbour's wall on that line is left standing. */
function raiseFence(writer: WorldWriter, lot: LotDef, y: number): void {
  const [doorX, doorZ] = lot.door;
  const facesAlongZ = doorZ < lot.z0 || doorZ >= lot.z1;
  const gateX = facesAlongZ ? doorX : clamp(doorX, lot.x0 - 1, lot.x1);
  const gateZ = facesAlongZ ? clamp(doorZ, lot.z0 - 1, lot.z1) : doorZ;
  forEachColumn(grownRect(lot, 1), (x, z) => {
    const isGate = Math.abs(x - gateX) + Math.abs(z - gateZ) <= 1;
    const isFree = writer.get(x, y, z) === blockIds.air && writer.get(x, y - 1, z) !== blockIds.air;
    if (!inRect(lot, x, z) && !isGate && isFree) writer.set(x, y, z, blockIds.fence);
  });
}

function raiseCrane(writer: WorldWriter, lot: LotDef, level: number): void {
  const [x, z] = siteCentre(lot).map(Math.floor);
  const top = level + craneHeight;
  fillColumn(writer, x, level + 1, top, z, blockIds.metal_rust);
  fillBox(writer, x - 10, top, z, x + 5, top, z, blockIds.metal_rust);
}
