// What a builder draws through. A World is a writer itself, for generation; an adapter stands for it when the
// writes must be recorded, captured or given an owner.

import type { ParkedVehicle } from "./records";
import type { World } from "./world";

export interface WorldWriter {
  readonly W: number;
  readonly D: number;
  readonly H: number;
  /** The real World: it keeps the roofs, shapes and trees that are added through this writer. */
  readonly roofWorld: World;
  /** The World that keeps the door openings, where that is not `roofWorld`. */
  readonly doorWorld?: World;
  /** The lot that owns the roofs added through this writer. */
  roofOwner?: string;
  /** The building that owns the door openings; else `roofOwner` does. */
  doorOwner?: string;
  readonly height: Int16Array;
  get(x: number, y: number, z: number): number;
  set(x: number, y: number, z: number, id: number): void;
  /** The builders' usual write. Whether it is raw or recorded is the writer's business. */
  gset(x: number, y: number, z: number, id: number): void;
  surfaceY(x: number, z: number): number;
  markInside(x: number, y0: number, y1: number, z: number, style: number, owner?: string | null): void;
  /** Only while a lot is built: parks a vehicle on it, lists those parked so far, deletes a key of `World.parked`. */
  park?(vehicle: ParkedVehicle): void;
  parkedHere?: ParkedVehicle[];
  unpark?(key: string): void;
}

/** A plain object that passes everything on to `writer`. Spread it to make an adapter: a World cannot be spread. */
export function copyWriter(writer: WorldWriter): WorldWriter {
  const { W, D, H, roofWorld, height } = writer;
  return {
    // An adapter's owners and further fields come along; a World's own fields would only go stale in the copy.
    ...(writer === roofWorld ? null : writer),
    W,
    D,
    H,
    roofWorld,
    height,
    get: (x, y, z) => writer.get(x, y, z),
    set: (x, y, z, id) => writer.set(x, y, z, id),
    gset: (x, y, z, id) => writer.gset(x, y, z, id),
    surfaceY: (x, z) => writer.surfaceY(x, z),
    markInside: (x, y0, y1, z, style, owner) => writer.markInside(x, y0, y1, z, style, owner),
  };
}

/** A writer whose every write is the play write, so that what a builder draws is meshed and saved. */
export function playWorldAdapter(world: World): WorldWriter {
  return { ...copyWriter(world), gset: (x, y, z, id) => world.set(x, y, z, id) };
}

/** A play writer for what every load stamps again. It leaves each recorded edit alone, as if it had come before them. */
export function unsavedWriter(world: World): WorldWriter {
  const write = (x: number, y: number, z: number, id: number): void => {
    if (!world.edits.has(world.idx(x, y, z))) world.set(x, y, z, id);
  };
  return { ...copyWriter(world), set: write, gset: write };
}

/** The World that keeps a writer's door openings. */
export function doorWorldOf(writer: Pick<WorldWriter, "doorWorld" | "roofWorld">): World {
  return writer.doorWorld ?? writer.roofWorld;
}
