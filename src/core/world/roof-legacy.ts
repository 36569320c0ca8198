// Roofs as staircases of plain blocks, exactly as saves from before smooth roofs hold them. Converting such a save
// compares its grid with these writes to tell what the player changed.

import { blockIds } from "../blocks/registry";
import type { GableRoof, RoofSpec, RoundRoof, ShedRoof } from "./overlay-types";
import type { WorldWriter } from "./writer";

type BlockWriter = Pick<WorldWriter, "gset">;

/**
 * The rounding in these writers decides which cells match an old save; changing it would make
 * untouched cells look edited by the player.
 */
export function writeLegacyRoof(writer: BlockWriter, plan: RoofSpec): void {
  if (plan.kind === "gable") writeGable(writer, plan);
  else if (plan.kind === "shed") writeSawTooth(writer, plan);
  else writeRound(writer, plan);
}

function writeGable(writer: BlockWriter, plan: GableRoof): void {
  const { y, roof, wall, slope, overhang } = plan;
  const alongX = plan.axis === "x";
  const [start, end, near, far] = alongX ? [plan.x0, plan.x1, plan.z0, plan.z1] : [plan.z0, plan.z1, plan.x0, plan.x1];
  const fill = (from: number, to: number, across: number, bottom: number, top: number, id: number): void => {
    for (let level = bottom; level <= top; level++) {
      for (let along = from; along <= to; along++) {
        writer.gset(alongX ? along : across, level, alongX ? across : along, id);
      }
    }
  };
  for (let across = near - overhang; across <= far + overhang; across++) {
    // Cells in from the nearer outer edge. With near 0, far 4 and overhang 1, the columns -1 to 5
    // count 0, 1, 2, 3, 2, 1, 0.
    const fromEaves = Math.min(across - near, far - across) + overhang;
    if (plan.legacyMode === "pediment") {
      fill(start - overhang, end + overhang, across, y, y + Math.floor(fromEaves / 2), roof);
      continue;
    }
    // Starts one above the previous column's top, so steep steps leave no gap: slope 2 fills y + 1
    // to y + 2 at 1 from the eaves, then y + 3 to y + 4 at 2.
    const bottom = fromEaves <= 0 ? y : y + Math.floor((fromEaves - 1) * slope) + 1;
    fill(start - overhang, end + overhang, across, bottom, y + Math.floor(fromEaves * slope), roof);
    if (wall === 0 || across < near || across > far) continue;
    fill(start, start, across, y, bottom - 1, wall);
    fill(end, end, across, y, bottom - 1, wall);
    if (plan.legacyMode === "pitch" && (across === near || across === far))
      fill(start, end, across, y, bottom - 1, wall);
  }
}

function writeRound(writer: BlockWriter, plan: RoundRoof): void {
  // From metres to a cell: 10.5 is the middle of cell 10.
  const centreX = Math.round(plan.cx - 0.5);
  const centreZ = Math.round(plan.cz - 0.5);
  for (let level = plan.y; level <= Math.ceil(plan.y + plan.rise); level++) {
    const share = (level - plan.y) / plan.rise;
    // A fractional rise lets the last level pass the tip: rise 2.5 gives a share of 1.2 there. The
    // clamp makes the width 0, which leaves the one cell on the axis.
    const width = plan.kind === "dome" ? Math.sqrt(Math.max(0, 1 - share * share)) : Math.max(0, 1 - share);
    const reach = plan.radius * width + 0.5;
    for (let dz = -Math.floor(reach); dz <= reach; dz++) {
      for (let dx = -Math.floor(reach); dx <= reach; dx++) {
        if (Math.hypot(dx, dz) <= reach) writer.gset(centreX + dx, level, centreZ + dz, plan.roof);
      }
    }
  }
}

/** Teeth six cells long and three high, each ending in a row of glass. */
function writeSawTooth(writer: BlockWriter, plan: ShedRoof): void {
  // Unlike a gable's, x1 and z1 are exclusive here. Steps 0 to 5 top out at y, y + 1, y + 2, then
  // three times at y + 3.
  for (let z = plan.z0; z < plan.z1; z++) {
    const step = (z - plan.z0) % 6;
    const id = step === 5 ? blockIds.office_glass : plan.roof;
    for (let x = plan.x0; x < plan.x1; x++) {
      for (let y = plan.y; y <= plan.y + Math.min(step, 3); y++) writer.gset(x, y, z, id);
    }
  }
}
