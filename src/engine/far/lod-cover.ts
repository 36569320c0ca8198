// The valley in squares of 16 m, which stand in for the distant tiles that were not built yet.
import type { FarMesh, IndexRun } from "../../api/renderer";
import { blockLiquid } from "../../core/blocks/tables";
import type { Rect } from "../../core/geometry";
import { surfaceCornerHeight } from "../../core/world/surface";
import type { World } from "../../core/world/world";
import { FarMeshWriter, farAlpha, farWaterColour, topInBlock } from "./far-mesh-writer";
import { lodTopColors } from "./lod-colours";
import { emptyLodColumn, readLodColumn } from "./lod-column";
import { emitTop } from "./lod-detail";
import { type CornerHeights, cornerX, cornerZ } from "./lod-surface";
import { lodTileSize } from "./lod-tile";

/** A square's edge in metres. */
const squareSize = 16;
/** Trees and buildings stand no higher over the ground. */
const tallest = 40;

const column = emptyLodColumn();

/** One mesh for all, and each tile's run of its indices by the tile's number. */
export function buildLodCover(world: World): FarMesh & { tiles: IndexRun[] } {
  const writer = new FarMeshWriter();
  const tiles: IndexRun[] = [];
  for (let z0 = 0; z0 < world.D; z0 += lodTileSize) {
    for (let x0 = 0; x0 < world.W; x0 += lodTileSize) {
      const area = { x0, z0, x1: Math.min(world.W, x0 + lodTileSize), z1: Math.min(world.D, z0 + lodTileSize) };
      const offset = writer.finish().indices.length;
      const heights = coverArea(world, area, writer);
      const count = writer.finish().indices.length - offset;
      tiles.push({ ...area, offset, count, minY: Math.min(...heights), maxY: Math.max(...heights) + tallest });
    }
  }
  return { ...writer.finish(), tiles };
}

/** Answers the heights of its corners. */
function coverArea(world: World, area: Rect, writer: FarMeshWriter): number[] {
  const all: number[] = [];
  for (let z0 = area.z0; z0 < area.z1; z0 += squareSize) {
    for (let x0 = area.x0; x0 < area.x1; x0 += squareSize) {
      const square = { x0, z0, x1: Math.min(area.x1, x0 + squareSize), z1: Math.min(area.z1, z0 + squareSize) };
      const heightAt = (corner: number) => cornerHeight(world, cornerX(square, corner), cornerZ(square, corner));
      const heights: CornerHeights = [heightAt(0), heightAt(1), heightAt(2), heightAt(3)];
      all.push(...heights);
      readLodColumn(world, (x0 + square.x1) >> 1, (z0 + square.z1) >> 1, column);
      if (blockLiquid[column.id]) emitTop(square, heights, farWaterColour, farAlpha.water, null, writer);
      else if (column.leafTop < 0)
        emitTop(square, heights, lodTopColors()[column.id], farAlpha.land, world.naturalSurface && world, writer);
      else emitTop(square, heights, lodTopColors()[column.leafId], farAlpha.forest, null, writer);
    }
  }
  return all;
}

/** Neighbours share their corners, so no crack opens between them. */
function cornerHeight(world: World, x: number, z: number): number {
  readLodColumn(world, Math.min(x, world.W - 1), Math.min(z, world.D - 1), column);
  const smooth = blockLiquid[column.id] ? null : surfaceCornerHeight(world, x, z);
  return smooth !== null && Number.isFinite(smooth) ? smooth : column.y + topInBlock;
}
