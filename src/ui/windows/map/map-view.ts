// Which part of the valley the map shows. Screen points are the map area's own pixels, before any zoom of the window.

import type { Point } from "../../../core/geometry";
import { clamp } from "../../../core/math";

const leastScale = 0.45;
const mostScale = 8;
export const usualMapScale = 1.6;

export class MapView {
  /** The point of the valley at the centre, and pixels a block. */
  x = 0;
  z = 0;
  s = usualMapScale;
  width = 0;
  height = 0;

  toScreen({ x, z }: { x: number; z: number }): Point {
    return [(x - this.x) * this.s + this.width / 2, (z - this.z) * this.s + this.height / 2];
  }

  /** Comes closer if the scale is below `least`. */
  centreOn({ x, z }: { x: number; z: number }, least = 0): void {
    this.x = x;
    this.z = z;
    this.s = Math.max(this.s, least);
  }

  /** Whatever lies under the point stays there. */
  zoom(factor: number, [left, top]: Point = [this.width / 2, this.height / 2]): void {
    const scale = clamp(this.s * factor, leastScale, mostScale);
    const shift = 1 / this.s - 1 / scale;
    this.x += (left - this.width / 2) * shift;
    this.z += (top - this.height / 2) * shift;
    this.s = scale;
  }

  showWhole({ W, D }: { W: number; D: number }): void {
    this.centreOn({ x: W / 2, z: D / 2 });
    this.s = Math.min(this.width / W, this.height / D);
  }
}
