// The frame of a stove, fridge or pantry: from the middle of its cell's floor, x to its right and z out of its front.

import type { EntitiesApi } from "../../../api/entities";
import type { Cell } from "../../../api/farm";
import type { Rgb } from "../../../core/colour";
import type { MutableVec3, Vec3 } from "../../../core/vec";

export interface AppliancePlace extends Cell {
  yaw: number;
}

export function framePoint({ x, y, z, yaw }: AppliancePlace, [across, up, forward]: Vec3): Vec3 {
  const cos = Math.cos(yaw);
  const sin = Math.sin(yaw);
  return [x + 0.5 + across * cos + forward * sin, y + up, z + 0.5 - across * sin + forward * cos];
}

export function isCell(cell: Cell, x: number, y: number, z: number): boolean {
  return cell.x === x && cell.y === y && cell.z === z;
}

export const frameOrigin: Vec3 = [0, 0, 0];

/** Adds models in an appliance's frame. One serves every appliance in turn, so that drawing them allocates nothing. */
export class ApplianceDrawing {
  private x = 0;
  private y = 0;
  private z = 0;
  private yaw = 0;
  private cos = 1;
  private sin = 0;
  private readonly point: MutableVec3 = [0, 0, 0];

  constructor(readonly ents: Pick<EntitiesApi, "add">) {}

  begin(x: number, y: number, z: number, yaw: number): this {
    this.x = x + 0.5;
    this.y = y;
    this.z = z + 0.5;
    this.yaw = yaw;
    this.cos = Math.cos(yaw);
    this.sin = Math.sin(yaw);
    return this;
  }

  /** A point beside another. The answer is reused by the next call. */
  beside(point: Vec3, across: number, up: number, forward: number): Vec3 {
    this.point[0] = point[0] + across;
    this.point[1] = point[1] + up;
    this.point[2] = point[2] + forward;
    return this.point;
  }

  /** `turn` is on top of the appliance's yaw. A door, a knife or a steak tips by `amount`; a needle turns by `phase`. */
  add(model: string, point: Vec3, tint: Rgb | null = null, turn = 0, amount = 0, scale = 1, phase = 0): void {
    const x = this.x + point[0] * this.cos + point[2] * this.sin;
    const z = this.z - point[0] * this.sin + point[2] * this.cos;
    this.ents.add(model, x, this.y + point[1], z, this.yaw + turn, phase, amount, scale, tint);
  }
}
