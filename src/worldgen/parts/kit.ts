// The drawing kit that every building is made with: boxes, walls, window rows, cylinders and levelled ground.
// All bounds are inclusive cells, and every write is the writer's `gset`.

import { blockIds } from "../../core/blocks/registry";
import { grownRect, inRect, planeLength, type Rect } from "../../core/geometry";
import { addIndustrialCylinder } from "../../core/world/industrial";
import type { WorldWriter } from "../../core/world/writer";
import { groundBelowVegetation } from "../terrain/ground";

/** One block for a whole cylinder, or a block for each layer and offset from its axis. */
export type CylinderBlock = number | ((y: number, dx: number, dz: number) => number);

/** The most cells that are cleared above levelled ground. */
const clearingHeight = 40;
/** Above a pad, clearing goes on through gaps this far over the old ground, to take the crowns of trees too. */
const crownHeight = 12;

export function fillBox(
  writer: WorldWriter,
  x0: number,
  y0: number,
  z0: number,
  x1: number,
  y1: number,
  z1: number,
  block: number,
): void {
  for (let y = y0; y <= y1; y++) {
    for (let z = z0; z <= z1; z++) {
      for (let x = x0; x <= x1; x++) writer.gset(x, y, z, block);
    }
  }
}

export function fillColumn(writer: WorldWriter, x: number, y0: number, y1: number, z: number, block: number): void {
  fillBox(writer, x, y0, z, x, y1, z, block);
}

/** The four upright sides of a box, without its top and bottom. */
export function wallBox(
  writer: WorldWriter,
  x0: number,
  y0: number,
  z0: number,
  x1: number,
  y1: number,
  z1: number,
  block: number,
): void {
  for (let y = y0; y <= y1; y++) {
    for (let z = z0; z <= z1; z++) {
      for (let x = x0; x <= x1; x++) {
        if (x === x0 || x === x1 || z === z0 || z === z1) writer.gset(x, y, z, block);
      }
    }
  }
}

/** A window every `step` cells in all four walls, none nearer a corner than `inset`. */
export function windowRows(
  writer: WorldWriter,
  x0: number,
  z0: number,
  x1: number,
  z1: number,
  y0: number,
  y1: number,
  block: number,
  step = 3,
  inset = 2,
): void {
  for (let y = y0; y <= y1; y++) {
    for (let x = x0 + inset; x <= x1 - inset; x += step) {
      writer.gset(x, y, z0, block);
      writer.gset(x, y, z1, block);
    }
    for (let z = z0 + inset; z <= z1 - inset; z += step) {
      writer.gset(x0, y, z, block);
      writer.gset(x1, y, z, block);
    }
  }
}

/** An upright cylinder in blocks, registered as a smooth shape so that it is drawn and hit as a round one. */
export function drawCylinder(
  writer: WorldWriter,
  cx: number,
  cz: number,
  y0: number,
  y1: number,
  radiusAt: (y: number) => number,
  block: CylinderBlock,
  hollow = true,
): void {
  for (let y = y0; y <= y1; y++) {
    const radius = radiusAt(y);
    const reach = Math.ceil(radius) + 1;
    for (let dz = -reach; dz <= reach; dz++) {
      for (let dx = -reach; dx <= reach; dx++) {
        const distance = planeLength(dx, dz);
        if (distance > radius + 0.5 || (hollow && distance < radius - 0.7)) continue;
        writer.gset(cx + dx, y, cz + dz, typeof block === "number" ? block : block(y, dx, dz));
      }
    }
  }
  addIndustrialCylinder(writer, cx, cz, y0, y1, radiusAt, block, hollow);
}

/** A solid round tank. */
export function drawTank(writer: WorldWriter, cx: number, cz: number, y0: number, y1: number, radius: number): void {
  drawCylinder(writer, cx, cz, y0, y1, () => radius, blockIds.tank, false);
}

/**
 * Levels a half-open rectangle for a floor at `y`: cobble under the building, gravel on the margin around it.
 * Clearing stops at the first air, so a neighbour's eaves overhead are left alone.
 */
export function levelSite(writer: WorldWriter, rect: Rect, y: number, margin = 1): void {
  const site = grownRect(rect, margin);
  for (let z = site.z0; z < site.z1; z++) {
    for (let x = site.x0; x < site.x1; x++) {
      fillColumn(writer, x, writer.surfaceY(x, z), y - 2, z, blockIds.dirt);
      writer.gset(x, y - 1, z, inRect(rect, x, z) ? blockIds.cobble : blockIds.gravel);
      for (let above = y; above < y + clearingHeight && writer.get(x, above, z) !== blockIds.air; above++) {
        writer.gset(x, above, z, blockIds.air);
      }
    }
  }
}

/** Raises or cuts the ground to a pad whose top block lies at `y`, and clears what grew on it. */
export function pavedPad(
  writer: WorldWriter,
  x0: number,
  z0: number,
  x1: number,
  z1: number,
  y: number,
  top: number = blockIds.cobble,
): void {
  for (let z = z0; z <= z1; z++) {
    for (let x = x0; x <= x1; x++) {
      const ground = groundBelowVegetation(writer, x, z);
      for (let below = ground; below < y; below++) {
        writer.gset(x, below, z, below < y - 2 ? blockIds.stone : blockIds.dirt);
      }
      writer.gset(x, y, z, top);
      for (let above = y + 1; above < y + clearingHeight; above++) {
        if (writer.get(x, above, z) !== blockIds.air) writer.gset(x, above, z, blockIds.air);
        else if (above > ground + crownHeight) break;
      }
    }
  }
}
