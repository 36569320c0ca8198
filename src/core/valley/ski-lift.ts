// The line of the chairlift. The ski lodge's builder raises the towers on it, and the cable is hung from their tops.

import type { Point } from "../geometry";
import { lerp } from "../math";
import type { Vec3 } from "../vec";

interface SkiLift {
  /** The two stations. */
  bottom: Point;
  top: Point;
  /** The stretches of cable between them. */
  spans: number;
  /** Cells from the ground to the top of a tower, and of a station. */
  towerH: number;
  stationH: number;
  /** Cells that a crossarm reaches to either side. */
  arm: number;
}

export const skiLift: SkiLift = { bottom: [438, 288], top: [426, 180], spans: 6, towerH: 7, stationH: 5, arm: 2 };

/** The top cells of the bottom station, the towers and the top station, in this order. */
export function skiLiftTowers(ground: (x: number, z: number) => number): Vec3[] {
  const { bottom, top, spans, towerH, stationH } = skiLift;
  return Array.from({ length: spans + 1 }, (_, index) => {
    const x = Math.round(lerp(bottom[0], top[0], index / spans));
    const z = Math.round(lerp(bottom[1], top[1], index / spans));
    return [x, ground(x, z) + (index === 0 || index === spans ? stationH : towerH), z];
  });
}
