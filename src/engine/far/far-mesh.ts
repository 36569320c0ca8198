// The land around the valley, out to the horizon: three square rings, each coarser than the one inside it, shaped by
// the terrain generator's own height functions. It is built once for a world and does not follow edits.
import type { FarMesh } from "../../api/renderer";
import type { TerrainFunctions } from "../../api/terrain";
import type { Rgb } from "../../core/colour";
import { cellHash } from "../../core/hash";
import { clamp, wrapIndex } from "../../core/math";
import { worldDims } from "../../core/valley/dimensions";
import { surfaceCornerHeight } from "../../core/world/surface";
import type { World } from "../../core/world/world";
import { FarMeshWriter, farAlpha, farWaterColour, slopeNormal, straightUp, topInBlock } from "./far-mesh-writer";

export type FarTerrain = Pick<TerrainFunctions, "shape" | "natural" | "mesaAmount" | "N">;

/** Metres: a cell's edge, and from how far to how far beyond the valley the ring reaches. */
interface Ring {
  cell: number;
  hole: number;
  extent: number;
}

/** Each overlaps the next by 4 m. */
const rings: readonly Ring[] = [
  { cell: 4, hole: 0, extent: 256 },
  { cell: 12, hole: 252, extent: 1600 },
  { cell: 48, hole: 1596, extent: 5200 },
];

const { W, D, SEA } = worldDims;

const snowColour: Rgb = [236, 240, 244];
const mesaTopColour: Rgb = [176, 110, 60];
const rockColour: Rgb = [120, 120, 118];
const beachColour: Rgb = [214, 204, 160];
const forestColour: Rgb = [56, 84, 42];
const uplandColour: Rgb = [78, 98, 56];
const meadowColour: Rgb = [84, 112, 58];
/** The strata of a mesa's cliff, 5 m each. */
// biome-ignore format: table
const mesaBands: readonly Rgb[] = [
  [158, 82, 56], [184, 116, 62], [196, 156, 116], [110, 74, 51], [209, 183, 160], [158, 82, 56],
];

/** The heights of a world's smooth ground along its four edges, by `cornerKey`. */
export type ValleyBorder = ReadonlyMap<number, number>;

export function valleyBorder(world: World): ValleyBorder {
  const border = new Map<number, number>();
  const note = (x: number, z: number) => {
    const height = surfaceCornerHeight(world, x, z);
    if (height !== null && Number.isFinite(height)) border.set(cornerKey(x, z), height);
  };
  for (const z of [0, D]) for (let x = 0; x <= W; x++) note(x, z);
  for (const x of [0, W]) for (let z = 0; z <= D; z++) note(x, z);
  return border;
}

function cornerKey(x: number, z: number): number {
  return x + (W + 1) * z;
}

/** The innermost ring meets the valley's ground wherever the border gives its height. */
export function buildFarMesh(terrain: FarTerrain, seed: number, border: ValleyBorder = new Map()): FarMesh {
  const writer = new FarMeshWriter();
  for (const ring of rings) new RingBuilder(ring, terrain, seed, border, writer).emit();
  return writer.finish();
}

/** The colour of distant ground; null for water. `snow`, from 0 to 1, frays the snow line. */
export function farColor(height: number, mesa: number, slope: number, moisture: number, snow: number): Rgb | null {
  if (height <= SEA + 0.2) return null;
  if (height > 128 + 14 * snow) return snowColour;
  if (mesa > 0.35) return slope < 0.5 ? mesaTopColour : mesaBands[wrapIndex(Math.floor(height / 5), mesaBands.length)];
  if (height > 100 || slope > 1.1) return rockColour;
  if (height <= SEA + 1.5) return beachColour;
  if (moisture > 0.56) return forestColour;
  return height > 78 ? uplandColour : meadowColour;
}

/** Works out heights and vertices when a triangle first needs them, which spares the whole of the ring's hole. */
class RingBuilder {
  private readonly cellsX: number;
  private readonly cellsZ: number;
  /** The innermost ring continues the valley's rivers and coasts; the others show only the lie of the land. */
  private readonly innermost: boolean;
  /** By grid point; NaN and -1 until known. */
  private readonly heights: Float64Array;
  private readonly mesas: Float64Array;
  private readonly vertices: Int32Array;

  constructor(
    private readonly ring: Ring,
    private readonly terrain: FarTerrain,
    private readonly seed: number,
    private readonly border: ValleyBorder,
    private readonly writer: FarMeshWriter,
  ) {
    this.cellsX = Math.ceil((W + 2 * ring.extent) / ring.cell);
    this.cellsZ = Math.ceil((D + 2 * ring.extent) / ring.cell);
    this.innermost = ring.hole === 0;
    const points = (this.cellsX + 1) * (this.cellsZ + 1);
    this.heights = new Float64Array(points).fill(Number.NaN);
    this.mesas = new Float64Array(points);
    this.vertices = new Int32Array(points).fill(-1);
  }

  emit(): void {
    const { hole } = this.ring;
    for (let j = 0; j < this.cellsZ; j++) {
      const rowCrossesHole = this.metres(j) >= -hole && this.metres(j + 1) <= D + hole;
      for (let i = 0; i < this.cellsX; i++) {
        if (rowCrossesHole && this.metres(i) >= -hole && this.metres(i + 1) <= W + hole) continue;
        this.writer.quad(this.vertex(i, j + 1), this.vertex(i + 1, j + 1), this.vertex(i + 1, j), this.vertex(i, j));
      }
    }
  }

  private metres(gridLine: number): number {
    return gridLine * this.ring.cell - this.ring.extent;
  }

  private vertex(i: number, j: number): number {
    const point = i + j * (this.cellsX + 1);
    if (this.vertices[point] < 0) this.vertices[point] = this.makeVertex(i, j, point);
    return this.vertices[point];
  }

  private makeVertex(i: number, j: number, point: number): number {
    const { terrain, innermost, seed } = this;
    const x = this.metres(i);
    const z = this.metres(j);
    const height = this.height(i, j);
    const riseX = (this.height(i + 1, j) - this.height(i - 1, j)) / (2 * this.ring.cell);
    const riseZ = (this.height(i, j + 1) - this.height(i, j - 1)) / (2 * this.ring.cell);

    const mesa = innermost ? this.mesas[point] : terrain.mesaAmount(x, z);
    const moisture = 0.5 + 0.5 * terrain.N.fbm(x / 300 + 3, z / 300 - 8, 3);
    const speckle = cellHash(i, j, innermost ? seed : seed + 3);
    const base = farColor(height, mesa, Math.sqrt(riseX ** 2 + riseZ ** 2), moisture, speckle) ?? farWaterColour;
    const shade = innermost ? 0.94 + 0.12 * speckle : 1;
    const colour = [base[0] * shade, base[1] * shade, base[2] * shade];

    if (height <= SEA + 0.3) return this.writer.vertex(x, SEA + topInBlock, z, colour, farAlpha.water, straightUp);
    const alpha = base === forestColour ? farAlpha.forest : farAlpha.land;
    return this.writer.vertex(x, height + 1, z, colour, alpha, slopeNormal(riseX, riseZ));
  }

  /** Beyond the grid, the height at its edge. */
  private height(unclampedI: number, unclampedJ: number): number {
    const i = clamp(unclampedI, 0, this.cellsX);
    const j = clamp(unclampedJ, 0, this.cellsZ);
    const point = i + j * (this.cellsX + 1);
    if (Number.isNaN(this.heights[point])) this.heights[point] = this.sample(this.metres(i), this.metres(j), point);
    return this.heights[point];
  }

  private sample(x: number, z: number, point: number): number {
    if (!this.innermost) return this.terrain.natural(x, z);
    const shape = this.terrain.shape(x, z);
    this.mesas[point] = shape.mesa;
    const valleyGround = x >= 0 && x <= W ? this.border.get(cornerKey(x, z)) : undefined;
    if (valleyGround !== undefined) return valleyGround - 1;
    return shape.water ? SEA - 2 : shape.h;
  }
}
