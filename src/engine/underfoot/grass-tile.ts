// The blades of one tile of the grass carpet. Each gets a random rank, and they are stored lowest rank first:
// so any thinner carpet is just the beginning of the list.
import type { Gl } from "../../api/renderer";
import { makeRng } from "../../core/rng";
import { naturalSurfaceHeight } from "../../core/world/surface";
import type { World } from "../../core/world/world";
import { bladeEdgeFade, type GrassGround, groundCell, isBare } from "./grass-ground";

/** The edge of a tile in blocks, and the blade slots along the edge of a block. */
export const grassTileBlocks = 8;
const grassBladeGrid = 8;
/** Root x, y, z; the rank plus the codes below; the block's top plus half the blade's share of its full height. */
const grassBladeFloats = 5;
const dryCode = 2;
const roofCode = 4;
export const grassRankBins = 256;

const mostBlades = (grassTileBlocks * grassBladeGrid) ** 2;

export class GrassTile {
  /** The number of blades. */
  n = 0;
  /** For each bin of ranks, the number of blades in it and in all lower ones. */
  readonly rankEnds = new Uint16Array(grassRankBins);
  /** The box around the roots. */
  bx0 = 0;
  bx1 = 0;
  bz0 = 0;
  bz1 = 0;
  y0 = 0;
  y1 = 0;
  /** Some blade grows where no snow falls. */
  hasRoof = false;
  /** Its chunk has been rebuilt since. */
  stale = false;
  /** Metres from the eye at the last selection. */
  d = 0;

  /** Null without blades. */
  vao: WebGLVertexArrayObject | null = null;
  private vbo: WebGLBuffer | null = null;
  private capacity = 0;

  /** Its first block. */
  constructor(
    readonly x0: number,
    readonly z0: number,
  ) {}

  upload(gl: Gl, blades: Float32Array): void {
    if (this.n === 0) {
      this.free(gl);
      return;
    }
    if (!this.vao) this.createBuffer(gl);
    gl.bindBuffer(gl.ARRAY_BUFFER, this.vbo);
    if (this.n <= this.capacity) {
      gl.bufferSubData(gl.ARRAY_BUFFER, 0, blades);
    } else {
      gl.bufferData(gl.ARRAY_BUFFER, blades, gl.STATIC_DRAW);
      this.capacity = this.n;
    }
  }

  free(gl: Gl): void {
    if (!this.vao) return;
    gl.deleteVertexArray(this.vao);
    gl.deleteBuffer(this.vbo);
    this.vao = this.vbo = null;
    this.capacity = 0;
  }

  private createBuffer(gl: Gl): void {
    this.vao = gl.createVertexArray();
    this.vbo = gl.createBuffer();
    gl.bindVertexArray(this.vao);
    gl.bindBuffer(gl.ARRAY_BUFFER, this.vbo);
    for (const [location, size] of [4, 1].entries()) {
      gl.enableVertexAttribArray(location);
      gl.vertexAttribPointer(location, size, gl.FLOAT, false, grassBladeFloats * 4, location * 16);
      gl.vertexAttribDivisor(location, 1);
    }
    gl.bindVertexArray(null);
  }
}

/** Works out the blades of a tile, in arrays that serve every tile in turn. */
export class BladeSower {
  private readonly sown = new Float32Array(mostBlades * grassBladeFloats);
  private readonly sorted = new Float32Array(mostBlades * grassBladeFloats);
  private readonly bins = new Uint8Array(mostBlades);
  private readonly nextInBin = new Uint16Array(grassRankBins);
  private readonly rng = makeRng(0);

  /** Fills in the tile's counts and box. The blades that it answers last until the next call. */
  sow(world: World, tile: GrassTile): Float32Array {
    tile.n = 0;
    tile.hasRoof = false;
    tile.bx0 = tile.bz0 = tile.y0 = Infinity;
    tile.bx1 = tile.bz1 = tile.y1 = -Infinity;
    for (let z = tile.z0; z < tile.z0 + grassTileBlocks; z++) {
      for (let x = tile.x0; x < tile.x0 + grassTileBlocks; x++) {
        const ground = groundCell(world, x, z);
        if (ground) this.sowBlock(world, tile, x, z, ground);
      }
    }
    return this.sortByRank(tile);
  }

  private sowBlock(world: World, tile: GrassTile, x: number, z: number, { y, dry, roof }: GrassGround): void {
    const { rng, sown } = this;
    const bareWest = isBare(world, x - 1, y, z);
    const bareEast = isBare(world, x + 1, y, z);
    const bareNorth = isBare(world, x, y, z - 1);
    const bareSouth = isBare(world, x, y, z + 1);
    const codes = (dry ? dryCode : 0) + (roof ? roofCode : 0);
    rng.setState(Math.imul(x, 73856093) ^ Math.imul(z, 19349663) ^ 1540483477);

    for (let slot = 0; slot < grassBladeGrid * grassBladeGrid; slot++) {
      // Every slot takes its three draws, so that a new path moves none of the blades that remain.
      const u = ((slot % grassBladeGrid) + rng()) / grassBladeGrid;
      const v = (Math.floor(slot / grassBladeGrid) + rng()) / grassBladeGrid;
      const rank = rng() * 0.999;
      const toBare = Math.min(bareWest ? u : 1, bareEast ? 1 - u : 1, bareNorth ? v : 1, bareSouth ? 1 - v : 1);
      const height = bladeEdgeFade(toBare);
      if (height === 0) continue;

      const rootY = naturalSurfaceHeight(world, x + u, z + v) ?? y + 1;
      const at = tile.n * grassBladeFloats;
      sown[at] = x + u;
      sown[at + 1] = rootY;
      sown[at + 2] = z + v;
      sown[at + 3] = rank + codes;
      sown[at + 4] = y + 1 + Math.min(0.499, height / 2);
      this.bins[tile.n++] = Math.floor(rank * grassRankBins);
      widenBox(tile, x + u, rootY, z + v);
      if (roof) tile.hasRoof = true;
    }
  }

  /** A counting sort. */
  private sortByRank({ n, rankEnds }: GrassTile): Float32Array {
    const { bins, nextInBin, sown, sorted } = this;
    rankEnds.fill(0);
    for (let blade = 0; blade < n; blade++) rankEnds[bins[blade]]++;
    for (let bin = 0, total = 0; bin < grassRankBins; bin++) {
      nextInBin[bin] = total;
      total += rankEnds[bin];
      rankEnds[bin] = total;
    }
    for (let blade = 0; blade < n; blade++) {
      const from = blade * grassBladeFloats;
      const to = nextInBin[bins[blade]]++ * grassBladeFloats;
      for (let float = 0; float < grassBladeFloats; float++) sorted[to + float] = sown[from + float];
    }
    return sorted.subarray(0, n * grassBladeFloats);
  }
}

function widenBox(tile: GrassTile, x: number, y: number, z: number): void {
  tile.bx0 = Math.min(tile.bx0, x);
  tile.bx1 = Math.max(tile.bx1, x);
  tile.y0 = Math.min(tile.y0, y);
  tile.y1 = Math.max(tile.y1, y);
  tile.bz0 = Math.min(tile.bz0, z);
  tile.bz1 = Math.max(tile.bz1, z);
}
