// What a buck is worth on the wall.
import { positivePart } from "./math";

export function buckScore(points = 0, kg = 0): number {
  return Math.round(40 + 9 * points + 0.9 * positivePart(kg - 50));
}
