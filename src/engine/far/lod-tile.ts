// Meshes one 64 m tile of the valley from cells of 4 m, as a job that does one cell at a time: it first sums up the
// tile's cells with a border of neighbours, then draws each cell with its skirts and its trees.
import type { FarMesh } from "../../api/renderer";
import { naturalSurfaceHeight, surfaceCornerHeight, surfaceWaterHeight } from "../../core/world/surface";
import type { World } from "../../core/world/world";
import { FarMeshWriter, farAlpha, straightUp } from "./far-mesh-writer";
import { type CellAt, type LodCell, lodCell, lodCellSize } from "./lod-cell";
import { skirtColour } from "./lod-colours";
import { emitLodCrown, mergeLodCrowns } from "./lod-crown";
import { emitLodDetail, emitTop } from "./lod-detail";
import { lodSides, skirtFoot } from "./lod-sides";
import { type CornerHeights, cornerX, cornerZ, levelCorners, surfaceNormalAt } from "./lod-surface";

/** A tile's edge in metres. */
export const lodTileSize = 64;

const cellsAcross = lodTileSize / lodCellSize;

/** The sides in the order in which the corners run. */
const sidesAround = lodSides.toSorted((a, b) => a.own[0] - b.own[0]);

export class LodTileJob {
  /** The tile's first cell, and its number of cells along x and z. */
  private readonly firstX: number;
  private readonly firstZ: number;
  private readonly width: number;
  private readonly depth: number;
  /** Row by row, the border included. */
  private readonly cells: (LodCell | null)[] = [];
  private emitted = 0;

  /** The mesh is written with `writer`, which one job after another may use. */
  constructor(
    private readonly world: World,
    tx: number,
    tz: number,
    private readonly writer = new FarMeshWriter(),
  ) {
    writer.clear();
    this.firstX = tx * cellsAcross;
    this.firstZ = tz * cellsAcross;
    this.width = Math.min(cellsAcross, Math.ceil(world.W / lodCellSize) - this.firstX);
    this.depth = Math.min(cellsAcross, Math.ceil(world.D / lodCellSize) - this.firstZ);
  }

  /** Does one cell. Answers the mesh with the last one, and null before. */
  advance(): FarMesh | null {
    const { world, cells, firstX, firstZ, width, depth } = this;
    const stride = width + 2;
    if (cells.length < stride * (depth + 2)) {
      cells.push(lodCell(world, firstX - 1 + (cells.length % stride), firstZ - 1 + Math.floor(cells.length / stride)));
      return null;
    }
    const next = this.emitted++;
    emitLodCell(world, firstX + (next % width), firstZ + Math.floor(next / width), this.cellAt, this.writer);
    return this.emitted === width * depth ? this.writer.finish() : null;
  }

  /** For the tile's cells and their direct neighbours. */
  private readonly cellAt: CellAt = (cx, cz) =>
    this.cells[cx - this.firstX + 1 + (cz - this.firstZ + 1) * (this.width + 2)];
}

function emitLodCell(world: World, cx: number, cz: number, cellAt: CellAt, writer: FarMeshWriter): void {
  const cell = cellAt(cx, cz);
  if (!cell) return;
  if (cell.detail) {
    emitLodDetail(world, cell.detail, cellAt, writer);
  } else {
    const neighbours = sidesAround.map((side) => cellAt(cx + side.dx, cz + side.dz));
    if (cell.heights && neighbours.some((neighbour) => neighbour?.detail)) emitLodFan(world, cell, neighbours, writer);
    else emitTop(cell, cornersOf(cell), cell.color, alphaOf(cell), cell.heights && !cell.water ? world : null, writer);
    emitSkirts(cell, cx, cz, cellAt, writer);
  }
  if (cx % 2 !== 0 || cz % 2 !== 0) return;
  const block = [cell, cellAt(cx + 1, cz), cellAt(cx, cz + 1), cellAt(cx + 1, cz + 1)];
  const crown = mergeLodCrowns(block.map((member) => member?.crown));
  if (crown) emitLodCrown(crown, writer);
}

/** A smooth cell beside a detailed one takes a point every metre along their common edge, so that no crack opens. */
function emitLodFan(world: World, cell: LodCell, neighbours: readonly (LodCell | null)[], writer: FarMeshWriter): void {
  const point = (x: number, z: number) => {
    const landHeight = Number.isInteger(x) && Number.isInteger(z) ? surfaceCornerHeight : naturalSurfaceHeight;
    const height = (cell.water ? surfaceWaterHeight : landHeight)(world, x, z) ?? cell.flatHeight;
    const normal = cell.water ? straightUp : surfaceNormalAt(world, Math.floor(x), Math.floor(z));
    return writer.vertex(x, height, z, cell.color, alphaOf(cell), normal);
  };
  const centre = point((cell.x0 + cell.x1) / 2, (cell.z0 + cell.z1) / 2);
  const ring: number[] = [];
  sidesAround.forEach(({ own: [from, to] }, edge) => {
    const x = cornerX(cell, from);
    const z = cornerZ(cell, from);
    const alongX = cornerX(cell, to) - x;
    const alongZ = cornerZ(cell, to) - z;
    const points = neighbours[edge]?.detail ? Math.abs(alongX + alongZ) : 1;
    for (let step = 0; step < points; step++)
      ring.push(point(x + step * Math.sign(alongX), z + step * Math.sign(alongZ)));
  });
  for (let index = 0; index < ring.length; index++)
    writer.triangle(centre, ring[index], ring[(index + 1) % ring.length]);
}

function emitSkirts(cell: LodCell, cx: number, cz: number, cellAt: CellAt, writer: FarMeshWriter): void {
  if (cell.water && cell.heights) return;
  const heights = cornersOf(cell);
  for (const side of lodSides) {
    const neighbour = cellAt(cx + side.dx, cz + side.dz);
    // Smooth ground shares its corners with whatever else follows it.
    if (cell.heights && (neighbour?.heights || neighbour?.detail)) continue;
    const foot = skirtFoot(heights, neighbour && lowestCornersOf(neighbour), side);
    if (!foot) continue;
    const colour = cell.water ? cell.color : skirtColour(cell.color);
    const at = (corner: number, height: number) =>
      writer.vertex(cornerX(cell, corner), height, cornerZ(cell, corner), colour, alphaOf(cell), side.normal);
    const [left, right] = side.own;
    writer.quad(at(left, foot[0]), at(right, foot[1]), at(right, heights[right]), at(left, heights[left]));
  }
}

function cornersOf(cell: LodCell): CornerHeights {
  return cell.heights ?? levelCorners(cell.flatHeight);
}

/** A detailed cell's mean height says nothing of the columns at its edge, so a skirt reaches under the lowest. */
function lowestCornersOf(cell: LodCell): CornerHeights {
  return cell.detail ? levelCorners(Math.min(...cell.detail.map((column) => column.y))) : cornersOf(cell);
}

function alphaOf(cell: LodCell): number {
  return cell.water ? farAlpha.water : farAlpha.land;
}
