// The ways on foot to where no straight line leads from the road: to the town's two shores, to three houses by the sea, and
// round the house that stands across a road.

import type { Path, Point, Rect } from "../geometry";
import { valleyPoint, valleyRect } from "./dimensions";

export interface ShoreWay {
  /** From anywhere in here the straight line to the road is no way. */
  shore: Rect;
  /** Along the water, where people join it, and to where it turns to the road. */
  start: Point;
  turn: Point;
  /** Where it meets the road's centre line. */
  gate: Point;
}

export const shoreWays: readonly ShoreWay[] = [
  {
    shore: valleyRect(246, 271, 272, 308),
    start: valleyPoint(270, 281.6),
    turn: valleyPoint(246, 281.8),
    gate: valleyPoint(246, 258),
  },
  {
    shore: valleyRect(174, 170, 190, 202),
    start: valleyPoint(183.5, 188),
    turn: valleyPoint(190.5, 195.5),
    gate: valleyPoint(190.5, 205),
  },
];

/** Three houses by the sea turn their backs to the road. Whoever goes to their doors passes between the houses. */
export const backDoorWays: readonly ShoreWay[] = [
  {
    shore: valleyRect(570, 474, 575, 499),
    start: valleyPoint(572, 480),
    turn: valleyPoint(572, 487),
    gate: valleyPoint(600, 487),
  },
  {
    shore: valleyRect(570, 499, 575, 512),
    start: valleyPoint(572, 504),
    turn: valleyPoint(569, 514),
    gate: valleyPoint(569, 530),
  },
];

/**
 * Parkside Commons stands across the road to the park, and opens away from the town. Whoever lives there and has a way on
 * that side passes the corner of the house, and finds a car on what is left of the road.
 */
export const parksideWay: ShoreWay = {
  shore: { x0: 572, z0: 856, x1: 606, z1: 877 },
  start: [589, 872.4],
  turn: [573.9, 872.4],
  gate: [572, 854],
};

export function shoreWayLine({ start, turn, gate }: ShoreWay): Path {
  return [start, turn, gate];
}
