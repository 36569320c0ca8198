// The beaver pond as its builders see it: its columns' ground and water, and raw writes into the grid.

import { blockIds } from "../../../core/blocks/registry";
import { cellHash } from "../../../core/hash";
import { makeRng, type Rng } from "../../../core/rng";
import { beaverPond } from "../../../core/valley/layout";
import { damCoords, damFrame } from "../shapes";
import { type TreeRecorder, treeRecorder } from "../trees";
import { columnIndex, type Land, noWater } from "./column-fields";

/** The y of the pond's top water block. */
export const pondLevel = beaverPond.level;

const damSalt = 48807;

export class DamSite {
  readonly land: Land;
  /** The pond's own generator. */
  readonly rng: Rng;

  constructor(land: Land) {
    this.land = land;
    this.rng = makeRng(land.seed ^ damSalt);
  }

  /** A fixed number in [0, 1) for a column, a purpose and this seed. */
  hash(x: number, z: number, purpose: number): number {
    return cellHash(x, z, this.land.seed + purpose);
  }

  ground(x: number, z: number): number {
    return this.land.fields.top[columnIndex(x, z)];
  }

  waterY(x: number, z: number): number {
    return this.land.fields.water[columnIndex(x, z)];
  }

  isDry(x: number, z: number): boolean {
    return this.waterY(x, z) === noWater;
  }

  /** Marks a column that was built up to the surface, so that later steps take it for land. */
  markDry(x: number, z: number): void {
    this.land.fields.water[columnIndex(x, z)] = noWater;
  }

  get(x: number, y: number, z: number): number {
    return this.land.world.get(x, y, z);
  }

  isAir(x: number, y: number, z: number): boolean {
    return this.get(x, y, z) === blockIds.air;
  }

  put(x: number, y: number, z: number, block: number): void {
    this.land.world.put(x, y, z, block);
  }

  /** Begins a piece of dead wood that is rooted at a cell. */
  wood(x: number, y: number, z: number, kind: "snag" | "fallen" | "stump"): TreeRecorder {
    return treeRecorder(this.land.world, x, y, z, kind, (...cell) => this.put(...cell));
  }

  isPondWater(x: number, z: number): boolean {
    return this.waterY(x, z) === pondLevel && this.get(x, pondLevel, z) === blockIds.water;
  }

  /** Dry, with nothing on its grass. */
  isOpenGrass(x: number, z: number): boolean {
    const ground = this.ground(x, z);
    return this.isDry(x, z) && this.get(x, ground, z) === blockIds.grass && this.isAir(x, ground + 1, z);
  }

  /** Within `margin` of the dam, or anywhere below it. */
  isNearDam(x: number, z: number, margin: number): boolean {
    const { s, t, sc } = damCoords(x, z);
    return s - sc > -margin && Math.abs(t) < damFrame.half + margin;
  }
}
