// A band is some rows of a World from west to east, in a form that can be handed to another thread. There it becomes
// a World again that holds what the meshers read of those rows, at the same coordinates, and air everywhere else.

import { bandOverlays, type FlatOverlays, restoreBandOverlays } from "./band-overlays";
import type { NaturalSurface } from "./overlay-types";
import { chunkSize, World } from "./world";

export interface Band {
  size: [W: number, D: number, H: number];
  /** The rows to be meshed. */
  z0: number;
  z1: number;
  /** The rows that were copied: those and a margin. */
  from: number;
  to: number;
  /** Layer after layer, up to the highest block. */
  data: Uint8Array;
  height: Int16Array;
  claims: Uint8Array;
  surface: Omit<NaturalSurface, "revision"> | null;
  roadDistance: Float32Array | null;
  inside: Map<number, Uint8Array>;
  /** The indices of the edited cells. */
  edited: Int32Array;
  overlays: FlatOverlays;
}

/** Further than a leaf looks for its trunk, and a distant cell for its neighbour's shore. */
const margin = 12;

/** Cuts the whole world into bands, each when it is asked for. Nothing may write to the world until the last. */
export function* cutBands(world: World, rows: number): Generator<Band, undefined> {
  const edited = Int32Array.from(world.edits.keys());
  for (let z0 = 0; z0 < world.D; z0 += rows) yield cutBand(world, z0, Math.min(world.D, z0 + rows), edited);
}

/** The band's own large arrays, which need not be copied once more on their way. */
export function bandBuffers({ data, height, claims, surface, roadDistance }: Band): ArrayBufferLike[] {
  return [data, height, claims, ...Object.values(surface ?? {}), roadDistance].flatMap((array) => array?.buffer ?? []);
}

export class BandWorld extends World {
  /** Set by `get` when it was asked for a cell that the band lacks: whatever asked may be wrong. */
  strayed = false;
  private readonly from: number;
  private readonly to: number;

  constructor(band: Band) {
    super(...band.size);
    const { W, D } = this;
    const { from, to, data, surface, roadDistance } = band;
    this.from = from;
    this.to = to;
    const layer = W * (to - from);
    for (let y = 0; y * layer < data.length; y++) {
      this.data.set(data.subarray(y * layer, (y + 1) * layer), this.idx(0, y, from));
    }
    this.height.set(band.height, W * from);
    this.claims.set(band.claims, W * from);
    const placed = <Values extends Float32Array | Int16Array | Uint8Array>(whole: Values, rows: Values, width = W) => {
      whole.set(rows, width * from);
      return whole;
    };
    this.naturalSurface = surface && {
      source: placed(new Float32Array(W * D), surface.source),
      base: placed(new Int16Array(W * D), surface.base),
      road: placed(new Uint8Array(W * D), surface.road),
      water: placed(new Int16Array(W * D), surface.water),
      active: placed(new Uint8Array(W * D), surface.active),
      fixed: placed(new Float32Array(W * D), surface.fixed),
      corners: placed(new Float32Array((W + 1) * (D + 1)), surface.corners, W + 1),
      revision: 0,
    };
    this.generatedRoads = roadDistance && {
      distance: placed(new Float32Array(W * D), roadDistance),
      grade: new Float32Array(0),
      cells: new Uint8Array(0),
      base: new Uint8Array(0),
    };
    for (const [chunk, styles] of band.inside) this.inside.set(chunk, styles);
    for (const index of band.edited) this.edits.set(index, this.data[index]);
    restoreBandOverlays(this, band.overlays);
  }

  override get(x: number, y: number, z: number): number {
    if ((z < this.from || z >= this.to) && this.hasColumn(x, z)) this.strayed = true;
    return super.get(x, y, z);
  }
}

function cutBand(world: World, z0: number, z1: number, edited: Int32Array): Band {
  const { W, D, H, naturalSurface: surface } = world;
  const from = Math.max(0, z0 - margin);
  const to = Math.min(D, z1 + margin);
  const [start, end] = [W * from, W * to];
  const height = world.height.slice(start, end);
  const firstChunk = world.CX * Math.floor(from / chunkSize);
  const endChunk = world.CX * Math.ceil(to / chunkSize);
  return {
    size: [W, D, H],
    z0,
    z1,
    from,
    to,
    data: copyLayers(world, from, to, highestOf(height) + 1),
    height,
    claims: world.claims.slice(start, end),
    surface: surface && {
      source: surface.source.slice(start, end),
      base: surface.base.slice(start, end),
      road: surface.road.slice(start, end),
      water: surface.water.slice(start, end),
      active: surface.active.slice(start, end),
      fixed: surface.fixed.slice(start, end),
      corners: surface.corners.slice((W + 1) * from, (W + 1) * (to + 1)),
    },
    roadDistance: world.generatedRoads?.distance.slice(start, end) ?? null,
    inside: new Map([...world.inside].filter(([chunk]) => chunk >= firstChunk && chunk < endChunk)),
    edited: edited.filter((index) => index % (W * D) >= start && index % (W * D) < end),
    overlays: bandOverlays(world, firstChunk, endChunk),
  };
}

function highestOf(heights: Int16Array): number {
  let highest = -1;
  for (let column = 0; column < heights.length; column++) if (heights[column] > highest) highest = heights[column];
  return highest;
}

function copyLayers(world: World, from: number, to: number, layers: number): Uint8Array {
  const layer = world.W * (to - from);
  const data = new Uint8Array(layer * layers);
  for (let y = 0; y < layers; y++) data.set(world.data.subarray(world.idx(0, y, from), world.idx(0, y, to)), y * layer);
  return data;
}
