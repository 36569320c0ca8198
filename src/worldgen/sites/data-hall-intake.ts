// The pipe that brings lake water to a data hall along the route that its lot gives. It lies on the lake's bed,
// rides over dips on piers, and dives under bumps and roads.

import { blockIds } from "../../core/blocks/registry";
import { blockSet } from "../../core/blocks/tables";
import { cardinalSteps, inRect, type Point } from "../../core/geometry";
import { clamp } from "../../core/math";
import type { LotDef } from "../../core/valley/lots";
import type { WorldWriter } from "../../core/world/writer";
import { clearColumn } from "../parts/earthworks";
import { clearSwathe, vegetationBlocks } from "../parts/greenery";
import { fillColumn } from "../parts/kit";
import { groundTop } from "../terrain/ground";
import { isWetColumn } from "./kit";

/** A column of the route as it was before any pipe was laid. */
interface RouteColumn {
  x: number;
  z: number;
  /** The level of the ground, or of the bed under water. */
  ground: number;
  wet: boolean;
}

const { water, metal, metal_dark, concrete_dark, cobble } = blockIds;

const roadBlocks = blockSet("asphalt", "gravel", "coarse_dirt");
/** What the pipe passes through on its way to the hall's wall, beside vegetation. */
const airAndFence = blockSet("air", "fishnet", "lamp_post");
const longestRunOnLot = 29;

/** Lays the intake of a lot that has one. On the lot it runs one cell above the floor level `floorY`. */
export function layIntakePipe(world: WorldWriter, lot: LotDef, floorY: number): void {
  if (!lot.intake) return;
  const points = rasterise(lot.intake);
  points.push(...runToWall(world, lot, points[points.length - 1], floorY + 1));
  const route = points.map(([x, z]) => ({ x, z, ground: groundTop(world, x, z), wet: isWetColumn(world, x, z) }));
  const offLot = points.filter(([x, z]) => !inRect(lot, x, z));
  clearSwathe(world, offLot, 1);

  const head = route.find((column) => column.wet);
  for (const [index, column] of route.entries()) {
    const { x, z, ground } = column;
    if (column.wet) {
      world.gset(x, ground + 1, z, metal);
      if (column === head) buildIntakeHead(world, column);
      continue;
    }
    const onLot = inRect(lot, x, z);
    const level = onLot ? floorY + 1 : Math.round(smoothedGround(route, index)) + 1;
    if (level <= ground || (!onLot && roadBlocks[world.get(x, ground, z)])) continue;
    world.gset(x, level, z, metal);
    clearColumn(world, x, level + 1, level + 3, z, vegetationBlocks);
    if (index % 4 === 0) fillColumn(world, x, ground + 1, level - 1, z, concrete_dark);
  }
}

/** The cells along a path, each once. */
function rasterise(path: readonly Point[]): Point[] {
  const cells = [path[0]];
  for (let i = 1; i < path.length; i++) {
    const [x, z] = path[i - 1];
    const [dx, dz] = [path[i][0] - x, path[i][1] - z];
    const steps = Math.max(Math.abs(dx), Math.abs(dz));
    for (let step = 1; step <= steps; step++) {
      cells.push([Math.round(x + (dx * step) / steps), Math.round(z + (dz * step) / steps)]);
    }
  }
  return cells;
}

/** The cells from the end of the route straight toward the lot's middle, up to whatever is built there. */
function runToWall(world: WorldWriter, lot: LotDef, [endX, endZ]: Point, y: number): Point[] {
  const toMiddleX = ((lot.x0 + lot.x1) >> 1) - endX;
  const toMiddleZ = ((lot.z0 + lot.z1) >> 1) - endZ;
  const [dx, dz] = Math.abs(toMiddleX) >= Math.abs(toMiddleZ) ? [Math.sign(toMiddleX), 0] : [0, Math.sign(toMiddleZ)];
  const cells: Point[] = [];
  for (let step = 1; step <= longestRunOnLot; step++) {
    const [x, z] = [endX + dx * step, endZ + dz * step];
    const block = world.get(x, y, z);
    if (!airAndFence[block] && !vegetationBlocks[block]) break;
    cells.push([x, z]);
  }
  return cells;
}

/** The mean ground of the dry ones among the seven columns around a dry one. */
function smoothedGround(route: readonly RouteColumn[], index: number): number {
  let sum = 0;
  let count = 0;
  for (let offset = -3; offset <= 3; offset++) {
    const { ground, wet } = route[clamp(index + offset, 0, route.length - 1)];
    if (wet) continue;
    sum += ground;
    count++;
  }
  return sum / count;
}

function buildIntakeHead(world: WorldWriter, { x, z, ground }: RouteColumn): void {
  world.gset(x, ground + 2, z, metal_dark);
  for (const [dx, dz] of cardinalSteps) {
    if (world.get(x + dx, ground + 1, z + dz) === water) world.gset(x + dx, ground + 1, z + dz, cobble);
  }
}
