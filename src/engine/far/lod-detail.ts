// Draws a cell column by column, where one quad would blur a shore or the foot of a building.
import { blockIds } from "../../core/blocks/registry";
import { blockLiquid } from "../../core/blocks/tables";
import type { Rgb } from "../../core/colour";
import type { Rect } from "../../core/geometry";
import { hasSurfaceColumn } from "../../core/world/surface";
import type { World } from "../../core/world/world";
import { type FarMeshWriter, farAlpha, farWaterColour, straightUp, topInBlock } from "./far-mesh-writer";
import { type CellAt, lodCellSize } from "./lod-cell";
import { lodTopColors, skirtColour } from "./lod-colours";
import { emptyLodColumn, type LodColumn } from "./lod-column";
import { lodSides, skirtFoot } from "./lod-sides";
import { type CornerHeights, cornerX, cornerZ, levelCorners, smoothCorners, surfaceNormalAt } from "./lod-surface";

/**
 * Each column is drawn by itself. A liquid one gets only a top; a solid one also gets a skirt on
 * the sides where it stands above its neighbour. `cellAt` must answer for the cells beside this
 * one too, because columns at the edge look across it.
 */
export function emitLodDetail(
  world: World,
  columns: readonly LodColumn[],
  cellAt: CellAt,
  writer: FarMeshWriter,
): void {
  for (const column of columns) {
    const rect = columnRect(column);
    const heights = columnHeights(world, column);
    if (blockLiquid[column.id]) {
      emitTop(rect, heights, farWaterColour, farAlpha.water, null, writer);
      continue;
    }
    const colour = lodTopColors()[column.id];
    const firstCorner = emitTop(rect, heights, colour, farAlpha.land, column.onSurface ? world : null, writer);
    // A shore column carries a second quad, at water heights, over the ground it already drew. If
    // one corner has no water level, smoothCorners answers null and the column stays dry.
    const lapping = column.onSurface && column.hasWaterLevel ? smoothCorners(world, rect, true) : null;
    if (lapping) emitTop(rect, lapping, farWaterColour, farAlpha.water, null, writer);

    for (const side of lodSides) {
      const neighbour = columnAt(world, column.x + side.dx, column.z + side.dz, cellAt);
      // Two columns on the smooth ground sample it at the same two points along their shared side,
      // so there is no step to close.
      if (column.onSurface && neighbour && (neighbour.onSurface || blockLiquid[neighbour.id])) continue;
      const foot = skirtFoot(heights, neighbour && columnHeights(world, neighbour), side);
      if (!foot) continue;
      const [footLeft, footRight] = side.own.map((corner, end) =>
        writer.vertex(
          cornerX(rect, corner),
          foot[end],
          cornerZ(rect, corner),
          skirtColour(colour),
          farAlpha.land,
          side.normal,
        ),
      );
      // The upper edge reuses the corners of the land top, so only the two foot points are new.
      // For the side dx = 1, `own` is [1, 2] and the quad runs foot 1, foot 2, top 2, top 1.
      // `firstCorner` has to be the land top's, not that of the water drawn after it.
      writer.quad(footLeft, footRight, firstCorner + side.own[1], firstCorner + side.own[0]);
    }
  }
}

/**
 * Writes the quad over a rectangle and answers the index of its first corner. With `ground` its normals are those of
 * that world's smooth ground; without, it faces straight up.
 */
export function emitTop(
  rect: Rect,
  heights: CornerHeights,
  colour: Rgb,
  alpha: number,
  ground: World | null,
  writer: FarMeshWriter,
): number {
  let last = 0;
  for (let corner = 0; corner < 4; corner++) {
    const x = cornerX(rect, corner);
    const z = cornerZ(rect, corner);
    last = writer.vertex(x, heights[corner], z, colour, alpha, ground ? surfaceNormalAt(ground, x, z) : straightUp);
  }
  // This relies on the writer numbering vertices one after another: if the last corner got 11, the
  // quad is 8, 9, 10, 11 and the answer is 8.
  writer.quad(last - 3, last - 2, last - 1, last);
  return last - 3;
}

function columnRect({ x, z }: LodColumn): Rect {
  return { x0: x, z0: z, x1: x + 1, z1: z + 1 };
}

function columnHeights(world: World, column: LodColumn): CornerHeights {
  const water = blockLiquid[column.id] !== 0;
  const smooth = water ? column.hasWaterLevel : column.onSurface;
  return (smooth ? smoothCorners(world, columnRect(column), water) : null) ?? levelCorners(column.y + topInBlock);
}

/** The column as it is drawn: in a cell without detail, it has that cell's height. Null outside the world. */
function columnAt(world: World, x: number, z: number, cellAt: CellAt): LodColumn | null {
  const cell = world.hasColumn(x, z) ? cellAt(Math.floor(x / lodCellSize), Math.floor(z / lodCellSize)) : null;
  if (!cell) return null;
  // Detail runs along x first: in a cell from x0 = 8, z0 = 4 to x1 = 12, the column (9, 5) is
  // entry 1 + 1 * 4 = 5.
  if (cell.detail) return cell.detail[x - cell.x0 + (z - cell.z0) * (cell.x1 - cell.x0)];
  const column = emptyLodColumn();
  column.x = x;
  column.z = z;
  column.y = cell.h;
  // The callers only ask whether this id is liquid, so stone can stand for all land.
  column.id = cell.water ? blockIds.water : blockIds.stone;
  column.onSurface = cell.heights !== null && hasSurfaceColumn(world, x, z);
  return column;
}
