// The draft of a house's yard. On top of a plain draft it knows the surveyed ground, hands out each cell for one use
// only, and notes every block that it writes, so that the yard can be taken away again.

import { blockIds } from "../../core/blocks/registry";
import { groundPlantBlocks } from "../../core/blocks/sets";
import type { Point } from "../../core/geometry";
import { spatialHash3 } from "../../core/hash";
import { makeRng } from "../../core/rng";
import type { World } from "../../core/world/world";
import type { WorldWriter } from "../../core/world/writer";
import { analyseYard, type YardAnalysis, type YardCell, yardCellKey } from "./analysis";
import { YardDraft } from "./draft";
import type { HomeSite } from "./porch-frame";
import type { BedPlant } from "./yard-plan";

// biome-ignore format: table
export type YardClaim =
  | "path" | "snow" | "fence" | "mail" | "wood" | "bed" | "bench" | "garden" | "gate" | "gwalk" | "line" | "swing"
  | "sand" | "bath" | "leaves";

/** One side of the house. */
export interface YardSide {
  /** The column just outside its wall. */
  column: number;
  /** The step along u that leads away from the house. */
  outward: -1 | 1;
  /** The plan's field for the row of its fence. */
  fenceField: "fence0" | "fence1";
}

export class HomeDraft extends YardDraft {
  /** Unsigned. It comes from the lot's corner alone, so a home gets the same yard whenever it is built. */
  readonly seed: number;
  /** How fond of gardening the household is, 0 to 1. */
  readonly keenness: number;
  readonly ground: YardAnalysis;
  readonly sides: readonly [left: YardSide, right: YardSide];
  private readonly claims = new Map<number, YardClaim>();
  private readonly blocked: Point[] = [];

  constructor(world: World, writer: WorldWriter, home: HomeSite, y: number, live: boolean) {
    const seed = spatialHash3(home.x0 + 977, 0, home.z0 + 131);
    super(writer, home, "home", y, makeRng(seed));
    this.seed = seed;
    this.keenness = this.rng();
    this.ground = analyseYard(world, writer, home, y, this.frame, live);
    this.sides = [
      { column: -1, outward: -1, fenceField: "fence0" },
      { column: this.frame.w, outward: 1, fenceField: "fence1" },
    ];
    this.plan.block = this.blocked;
  }

  get hasMailboxPost(): boolean {
    return this.plan.props.some((prop) => prop.k === "mailbox_post");
  }

  cell(u: number, v: number): YardCell | undefined {
    return this.ground.cells.get(yardCellKey(u, v));
  }

  /** The yard's cells behind the house, claimed or not. */
  backYard(): YardCell[] {
    return [...this.ground.cells.values()].filter((cell) => cell.yard && cell.v >= this.frame.d);
  }

  claimOf(u: number, v: number): YardClaim | undefined {
    return this.claims.get(yardCellKey(u, v));
  }

  claim(u: number, v: number, use: YardClaim): void {
    this.claims.set(yardCellKey(u, v), use);
  }

  /** Whether a cell is yard and not yet claimed. */
  isFree(u: number, v: number): boolean {
    return this.cell(u, v)?.yard === true && this.claimOf(u, v) === undefined;
  }

  /** Free, and with ground that something grows in. */
  isFreeSoil(u: number, v: number): boolean {
    return this.isFree(u, v) && !this.cell(u, v)?.sand;
  }

  /** Keeps people from walking through a cell. */
  block(u: number, v: number): void {
    this.blockColumn(this.frame.mx(u, v), this.frame.mz(u, v));
  }

  blockColumn(x: number, z: number): void {
    this.blocked.push([x, z]);
  }

  /** Writes a block into a local column, `up` above the floor level. */
  put(u: number, v: number, block: number, up = 0): void {
    this.write(this.frame.mx(u, v), this.y + up, this.frame.mz(u, v), block);
  }

  write(x: number, y: number, z: number, block: number): void {
    this.plan.placed.push([x, y, z, block, this.writer.get(x, y, z)]);
    this.writer.gset(x, y, z, block);
  }

  /** Gives a cell a new ground block and clears the plants off it. */
  layGround(u: number, v: number, block: number): void {
    if (this.blockAt(u, v, -1) !== block) this.put(u, v, block, -1);
    if (groundPlantBlocks[this.blockAt(u, v)]) this.put(u, v, blockIds.air);
  }

  putFence(u: number, v: number): void {
    this.claim(u, v, "fence");
    this.put(u, v, blockIds.fence);
  }

  /** Digs one cell of a bed and plants it. */
  plant(u: number, v: number, use: "bed" | "garden", soil: number, plant: BedPlant): void {
    this.claim(u, v, use);
    this.layGround(u, v, soil);
    this.block(u, v);
    this.plan.beds.push([...this.position(u, v), plant, this.drawBelow(2)]);
  }
}

/** The cells of a patch with its front left corner at (u, v): front rows first, from left to right. */
export function patch(u: number, v: number, width: number, depth: number): [u: number, v: number][] {
  const cells: [number, number][] = [];
  for (let row = v; row < v + depth; row++) {
    for (let column = u; column < u + width; column++) cells.push([column, row]);
  }
  return cells;
}
