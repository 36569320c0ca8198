// The grid on which light is worked out, and the records that pass between the snapshot, the solver and the texture.
// A box of cells is held with a ring of opaque cells around it, so that no flood ever needs a bounds test.
// The worker carries this file too: it must not import the block tables.
import type { PointLight } from "../../api/effects";
import type { Vec3 } from "../../core/vec";

/** What a cell does to light. */
export const lightClasses = { open: 0, opaque: 1, leaves: 2, glass: 3, liquid: 4 } as const;

/** The light that is lost on entering a cell, by its class, on top of the cost of the step. */
export const lightStepExtra = new Uint8Array([0, 255, 10, 14, 10]);

export const sourceKinds = { none: 0, lamp: 1, window: 2 } as const;

/** A computation that gives control back after every small slice of work. */
export type Resumable<Result> = Generator<void, Result, void>;

/** Two texts that are equal for two builds exactly when the same lamps shine and the same fires burn. */
export interface SourceSignatures {
  lamps: string;
  fires: string;
}

/** A box of cells, by its size and its lowest corner. */
export interface LightBox {
  readonly sx: number;
  readonly sy: number;
  readonly sz: number;
  readonly origin: Vec3;
}

/** All that the solver needs of the world, as plain data that can be sent to a worker. */
export interface LightSnapshot extends LightBox {
  /** The light class of every grid cell. */
  cls: Uint8Array<ArrayBuffer>;
  /** The sky light that reaches the top of the box, at x + sx z. */
  skyEntry: Uint8Array<ArrayBuffer>;
  /** Three numbers a lamp or window: its grid index, 1 when it is on, and its source kind. */
  emit: number[];
  /** Lamps and windows shine only from dusk on. */
  glowOn: boolean;
  lamps: PointLight[];
  fires: PointLight[];
  sourceSignatures: SourceSignatures;
}

export interface LightResult {
  /** The texture: four bytes a cell of the box, for lamp, sky and fire light and for open air. */
  out: Uint8Array<ArrayBuffer>;
  cls: Uint8Array<ArrayBuffer>;
  /** The sky light of every grid cell. */
  sky: Uint8Array<ArrayBuffer>;
  origin: Vec3;
}

export interface BuildMessage {
  type: "build";
  revision: number;
  snapshot: LightSnapshot;
}

export type WorkerReply =
  { type: "result"; revision: number; result: LightResult } | { type: "error"; revision: number; message: string };

/** The grid index of a cell of the box; x runs fastest, then y. */
export function gridIndex({ sx, sy }: LightBox, x: number, y: number, z: number): number {
  return x + 1 + (sx + 2) * (y + 1 + (sy + 2) * (z + 1));
}

export function gridSize({ sx, sy, sz }: LightBox): number {
  return (sx + 2) * (sy + 2) * (sz + 2);
}

/** The grid index of the cell that holds a point of the world; -1 outside the box. */
export function gridIndexAt(box: LightBox, worldX: number, worldY: number, worldZ: number): number {
  const x = Math.floor(worldX) - box.origin[0];
  const y = Math.floor(worldY) - box.origin[1];
  const z = Math.floor(worldZ) - box.origin[2];
  const inside = x >= 0 && x < box.sx && y >= 0 && y < box.sy && z >= 0 && z < box.sz;
  return inside ? gridIndex(box, x, y, z) : -1;
}

export function runToEnd<Result>(work: Resumable<Result>): Result {
  for (;;) {
    const slice = work.next();
    if (slice.done) return slice.value;
  }
}
