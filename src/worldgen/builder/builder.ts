// The drawing vocabulary of business templates and special sites, in a lot's own coordinates (see builder-frame).
// u and v are local cells and y is a world level; all bounds are inclusive. Nothing is clipped to the lot,
// so an awning or a sign may reach over its edge.

import { blockIds } from "../../core/blocks/registry";
import type { Point } from "../../core/geometry";
import { makeRng, type Rng } from "../../core/rng";
import type { DoorSide, LotDef } from "../../core/valley/lots";
import type { LegacyRoofMode, NaturalTreeKind } from "../../core/world/overlay-types";
import { addGableRoof } from "../../core/world/roofs";
import type { WorldWriter } from "../../core/world/writer";
import { type LotFrame, lotFrame } from "../parts/builder-frame";
import { clearDoorway, type Doorway, frameDoorway, recordDoorOpening } from "../parts/doors";
import { type CylinderBlock, drawCylinder } from "../parts/kit";
import { awningBlockFor } from "../parts/trim";
import { growVoxelTree } from "../terrain/trees";

/** A lot of the plan, with what is known of it once it is being built. */
export interface BuiltLot extends LotDef {
  /** The ground floor's level. */
  baseY?: number;
  /** Its use. */
  type?: string;
}

/** One block for every cell, or a block for each. */
export type LotBlock = number | ((u: number, y: number, v: number) => number);

export type LotAxis = "u" | "v";

/** A gap centre so far off that a fence has no gap. */
const noGap = -99;

/** The builder of one build of a lot whose ground layer is `level`. Callers that draw nothing may leave out `rng`. */
export function lotBuilder(world: WorldWriter, lot: BuiltLot, level: number, rng: Rng = makeRng(0)): LotBuilder {
  return new LotBuilder(world, lot, level, rng);
}

export class LotBuilder implements LotFrame {
  /** The first layer above the ground: where the ground floor's feet are. */
  readonly y: number;
  readonly side: DoorSide;
  readonly w: number;
  readonly d: number;
  readonly du: number;
  readonly mx: LotFrame["mx"];
  readonly mz: LotFrame["mz"];
  readonly fwd: Point;
  readonly right: Point;

  constructor(
    readonly world: WorldWriter,
    readonly lot: BuiltLot,
    /** The ground layer, which floors and paving replace. */
    readonly level: number,
    readonly rng: Rng,
  ) {
    const frame = lotFrame(lot);
    this.y = level + 1;
    this.side = frame.side;
    this.w = frame.w;
    this.d = frame.d;
    this.du = frame.du;
    this.mx = frame.mx;
    this.mz = frame.mz;
    this.fwd = frame.fwd;
    this.right = frame.right;
  }

  /** Sets one cell. */
  s(u: number, y: number, v: number, block: number): void {
    this.world.gset(this.mx(u, v), y, this.mz(u, v), block);
  }

  /** Gets one cell. */
  g(u: number, y: number, v: number): number {
    return this.world.get(this.mx(u, v), y, this.mz(u, v));
  }

  /** The world column of a cell. */
  xz(u: number, v: number): Point {
    return [this.mx(u, v), this.mz(u, v)];
  }

  /** A solid box between two corners in any order; y outermost, then v, then u. */
  fill(u0: number, y0: number, v0: number, u1: number, y1: number, v1: number, block: LotBlock): void {
    for (let y = Math.min(y0, y1); y <= Math.max(y0, y1); y++) {
      for (let v = Math.min(v0, v1); v <= Math.max(v0, v1); v++) {
        for (let u = Math.min(u0, u1); u <= Math.max(u0, u1); u++) this.paint(u, y, v, block);
      }
    }
  }

  /** The four walls of a box whose ranges ascend. */
  shell(u0: number, y0: number, v0: number, u1: number, y1: number, v1: number, block: LotBlock): void {
    for (let y = y0; y <= y1; y++) {
      for (let v = v0; v <= v1; v++) {
        for (let u = u0; u <= u1; u++) {
          if (u === u0 || u === u1 || v === v0 || v === v1) this.paint(u, y, v, block);
        }
      }
    }
  }

  /** Rows of windows in the walls named by `sides`: f front, b back, l left (u0), s the other side (u1). */
  wins(
    u0: number,
    v0: number,
    u1: number,
    v1: number,
    y0: number,
    y1: number,
    block: number,
    step = 3,
    margin = 2,
    sides = "fbls",
  ): void {
    for (let y = y0; y <= y1; y++) {
      for (let u = u0 + margin; u <= u1 - margin; u += step) {
        if (sides.includes("f")) this.s(u, y, v0, block);
        if (sides.includes("b")) this.s(u, y, v1, block);
      }
      for (let v = v0 + margin; v <= v1 - margin; v += step) {
        if (sides.includes("l")) this.s(u0, y, v, block);
        if (sides.includes("s")) this.s(u1, y, v, block);
      }
    }
  }

  /** A smooth gable roof with its eaves at `y`; without an axis the ridge runs along the longer side. */
  roof(u0: number, v0: number, u1: number, v1: number, y: number, roof: number, gable: number, axis?: LotAxis): void {
    addLotGableRoof(this, u0, v0, u1, v1, y, roof, gable, axis);
  }

  /** Cuts, frames and records a door in a wall that runs along u. It faces the front. */
  door(u: number, v: number, y: number, width = 1, height = 2): void {
    this.cutDoor(this.doorway(u, v, y, width, height, "u", -1));
  }

  /** The same in a wall that runs along v. It faces u + 1, on whichever side the building lies. */
  doorV(u: number, v: number, y: number, width = 1, height = 2): void {
    this.cutDoor(this.doorway(u, v, y, width, height, "v", 1));
  }

  /** Records an opening that the caller clears itself. `outward` is the step across the wall to the outside. */
  recordDoor(u: number, v: number, y: number, width = 1, height = 2, axis: LotAxis = "u", outward = -1): void {
    recordDoorOpening(this.world, this.doorway(u, v, y, width, height, axis, outward));
  }

  /** An awning in the colour of a trim block. Mind the order: both u come first. */
  awning(u0: number, u1: number, v0: number, v1: number, y: number, colour: number): void {
    this.fill(u0, y, v0, u1, y, v1, awningBlockFor(colour));
  }

  lampPost(u: number, v: number, y: number, height = 3): void {
    for (let up = 0; up < height; up++) this.s(u, y + up, v, blockIds.lamp_post);
    this.s(u, y + height, v, blockIds.lamp);
  }

  umbrella(u: number, v: number, y: number): void {
    this.s(u, y, v, blockIds.parasol);
  }

  tree(u: number, v: number, y: number, kind: NaturalTreeKind): void {
    growVoxelTree(this.world, this.mx(u, v), y, this.mz(u, v), kind, this.rng);
  }

  /** Replaces the ground layer, by default over the whole lot. */
  floor(block: LotBlock, u0 = 0, v0 = 0, u1 = this.w - 1, v1 = this.d - 1): void {
    this.fill(u0, this.level, v0, u1, this.level, v1, block);
  }

  /** A car park, with the lines of its bays along the front. */
  park(u0: number, v0: number, u1: number, v1: number, stripes = true): void {
    this.floor(blockIds.asphalt, u0, v0, u1, v1);
    if (!stripes) return;
    for (let u = u0 + 1; u < u1; u += 3) {
      for (let v = v0; v <= Math.min(v1, v0 + 3); v++) this.s(u, this.level, v, blockIds.white_concrete);
    }
  }

  sign(u0: number, u1: number, v: number, y: number, height = 1): void {
    this.fill(u0, y, v, u1, y + height - 1, v, blockIds.sign_board);
  }

  /** A bench two cells long. */
  bench(u: number, v: number, y: number, axis: LotAxis = "u"): void {
    this.fill(u, y, v, axis === "u" ? u + 1 : u, y, axis === "u" ? v : v + 1, blockIds.dark_planks);
  }

  /** A fence around a rectangle, with a gap in its front row around the column `gapCentre`. */
  fenceRect(u0: number, v0: number, u1: number, v1: number, y: number, gapCentre = noGap, gapHalfWidth = 1): void {
    for (let u = u0; u <= u1; u++) {
      if (Math.abs(u - gapCentre) > gapHalfWidth) this.s(u, y, v0, blockIds.fence);
      this.s(u, y, v1, blockIds.fence);
    }
    for (let v = v0; v <= v1; v++) {
      this.s(u0, y, v, blockIds.fence);
      this.s(u1, y, v, blockIds.fence);
    }
  }

  /** A smooth cylinder around a cell. */
  cyl(
    u: number,
    v: number,
    y0: number,
    y1: number,
    radiusAt: (y: number) => number,
    block: CylinderBlock,
    hollow = true,
  ): void {
    drawCylinder(this.world, this.mx(u, v), this.mz(u, v), y0, y1, radiusAt, block, hollow);
  }

  private paint(u: number, y: number, v: number, block: LotBlock): void {
    this.s(u, y, v, typeof block === "number" ? block : block(u, y, v));
  }

  private cutDoor(doorway: Doorway): void {
    clearDoorway(this.world, doorway);
    frameDoorway(this.world, doorway);
  }

  /** A door of the lot in world terms. Its wall runs along `axis`. */
  private doorway(u: number, v: number, y: number, width: number, height: number, axis: LotAxis, outward: number) {
    const [x, z] = this.xz(u, v);
    const [outsideX, outsideZ] = axis === "u" ? this.xz(u, v + outward) : this.xz(u + outward, v);
    const [nextX, nextZ] = axis === "u" ? this.xz(u + 1, v) : this.xz(u, v + 1);
    // A door of even width lies off centre, so its span is mirrored where the local axis runs against the world's.
    const before = width >> 1;
    const after = width - 1 - before;
    const [kmin, kmax] = nextX < x || nextZ < z ? [-after, before] : [-before, after];
    return { x, y, z, ox: outsideX - x, oz: outsideZ - z, kmin, kmax, height, building: this.lot.id };
  }
}

/** A gable roof over a local rectangle, with the slope and overhang that `LotBuilder.roof` leaves at 1. */
export function addLotGableRoof(
  lot: LotBuilder,
  u0: number,
  v0: number,
  u1: number,
  v1: number,
  y: number,
  roof: number,
  gable: number,
  axis: LotAxis = u1 - u0 >= v1 - v0 ? "u" : "v",
  slope = 1,
  overhang = 1,
  legacyMode: LegacyRoofMode = "simple",
): void {
  const [xA, zA] = lot.xz(u0, v0);
  const [xB, zB] = lot.xz(u1, v1);
  const [ridgeStepX] = axis === "u" ? lot.right : lot.fwd;
  const [x0, z0, x1, z1] = [Math.min(xA, xB), Math.min(zA, zB), Math.max(xA, xB), Math.max(zA, zB)];
  addGableRoof(lot.world, x0, z0, x1, z1, y, roof, gable, ridgeStepX === 0 ? "z" : "x", slope, overhang, legacyMode);
}
