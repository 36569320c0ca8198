// Round a chair or a potted plant that leaves no other way. Neither fills its cell, so that people get past at its edge.

import type { LayoutCell, Position } from "../../../api/spots";
import { tableBlocks } from "../../../core/blocks/sets";
import { cardinalSteps, type Step } from "../../../core/geometry";
import { clamp } from "../../../core/math";
import type { World } from "../../../core/world/world";
import { roundFurniture } from "../layouts/standing";

/** From the middle of the cell to where people pass. */
const edge = 0.42;

/**
 * The points of a way, each half a block before the spot to step on, as a cell's own position is. Somebody who stands in
 * the first cell already goes on `from` there, and whoever comes for a piece of furniture ends beside it.
 */
export function aroundFurniture(
  world: World,
  way: readonly LayoutCell[],
  from?: Position,
  piece?: Position,
): readonly Position[] {
  const last = way.length - 1;
  return way.flatMap((cell, index) => {
    const isUnderfoot = index === 0 && from !== undefined;
    const enter = index > 0 ? sideTowards(cell, centre(way[index - 1])) : from && sideTowards(cell, from);
    const leave = index < last ? sideTowards(cell, centre(way[index + 1])) : piece && sideTowards(cell, piece);
    if (cell.detour !== roundFurniture || !enter || !leave) return isUnderfoot && last > 0 ? [] : cell;
    const corners = cornersBetween(world, cell, enter, leave);
    return index === last ? [...corners, besidePiece(cell, piece)] : corners;
  });
}

/** Where in a cell one sits down on a piece, or gets up from it: at the edge when something else stands there. */
export function besidePiece(cell: LayoutCell, piece?: Position): Position {
  if (!piece || cell.detour !== roundFurniture) return cell;
  const { x, y, z } = cell;
  return { x: x + clamp(piece.x - x - 0.5, -edge, edge), y, z: z + clamp(piece.z - z - 0.5, -edge, edge) };
}

function centre({ x, y, z }: Position): Position {
  return { x: x + 0.5, y, z: z + 0.5 };
}

/** Undefined for a point in the middle of the cell, such as that of who sits there. */
function sideTowards({ x, z }: Position, point: Position): Step | undefined {
  const dx = point.x - x - 0.5;
  const dz = point.z - z - 0.5;
  if (Math.max(Math.abs(dx), Math.abs(dz)) < edge / 2) return undefined;
  return cardinalSteps.find(([stepX, stepZ]) => stepX * dx + stepZ * dz >= Math.max(Math.abs(dx), Math.abs(dz)));
}

function cornersBetween(world: World, { x, y, z }: Position, enter: Step, leave: Step): Position[] {
  const corner = (a: Step, b: Step) => ({ x: x + edge * (a[0] + b[0]), y, z: z + edge * (a[1] + b[1]) });
  if (enter === leave) return [];
  if (enter[0] + leave[0] !== 0) return [corner(enter, leave)];
  const crowding = ([dx, dz]: Step) => {
    // Behind a chair rather than between it and its table, and rather through the room than along a wall.
    const block = world.get(x + dx, y, z + dz);
    return tableBlocks[block] ? 2 : Number(world.solidAt(x + dx, y, z + dz));
  };
  const [one, other] = cardinalSteps.filter((step) => step !== enter && step !== leave);
  const side = crowding(one) <= crowding(other) ? one : other;
  return [corner(enter, side), corner(side, leave)];
}
