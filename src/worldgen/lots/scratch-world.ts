// A World to try a build in. It reads through to the real one and keeps its own writes to itself, so it costs no
// second grid. It starts without roofs, trees, vehicles or edits, and follows none of its writes with a hook.

import { blockIds } from "../../core/blocks/registry";
import { blockSolid } from "../../core/blocks/tables";
import { World } from "../../core/world/world";

export class ScratchWorld extends World {
  /** Cell index to the block last written there, even where that changed nothing. */
  readonly writes = new Map<number, number>();

  constructor(real: World, legacyRoofs: boolean) {
    super(0, 0, 0);
    const { W, D, H, CX, CZ, data } = real;
    Object.assign(this, { W, D, H, CX, CZ, data, height: real.height.slice(), claims: new Uint8Array(W * D) });
    this.legacyRoofs = legacyRoofs;
  }

  override get(x: number, y: number, z: number): number {
    const written = this.inBounds(x, y, z) ? this.writes.get(this.idx(x, y, z)) : undefined;
    return written ?? super.get(x, y, z);
  }

  override set(x: number, y: number, z: number, id: number): void {
    if (!this.inBounds(x, y, z)) return;
    this.writes.set(this.idx(x, y, z), id);
    const column = x + this.W * z;
    let top = Math.max(y, this.height[column]);
    while (top >= 0 && this.get(x, top, z) === blockIds.air) top--;
    this.height[column] = top;
  }

  override gset(x: number, y: number, z: number, id: number): void {
    this.set(x, y, z, id);
  }

  override surfaceY(pointX: number, pointZ: number): number {
    if (!this.hasColumn(pointX, pointZ)) return 0;
    const [x, z] = [Math.floor(pointX), Math.floor(pointZ)];
    for (let y = this.height[x + this.W * z]; y > 0; y--) {
      const id = this.get(x, y, z);
      if (blockSolid[id] || id === blockIds.water) return y;
    }
    return 0;
  }

  override markInside(): void {}

  override markDirty(): void {}
}
