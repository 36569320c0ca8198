// Raises the beavers' dam and fills their pond, or notches the one and drains the other, as the town's wild lands say.
// None of it is saved: the valley is generated with the dam up. What the player has built there is left alone.

import type { BeaverDamApi } from "../../api/fishing";
import type { WildView } from "../../api/wild";
import { blockIds } from "../../core/blocks/registry";
import { forEachColumn } from "../../core/geometry";
import { beaverPond } from "../../core/valley/layout";
import type { World } from "../../core/world/world";
import type { IceGame } from "./ice";
import { boxAround, liftOutOfBlocks } from "./ice";

export interface DamGame extends Pick<IceGame, "world" | "player"> {
  sim: { readonly wild: Pick<WildView, "damUp"> };
}

/** The dam fills `y0` to `y1`, both included. */
interface DamColumn {
  x: number;
  z: number;
  y0: number;
  y1: number;
}

/** A cell that a breach empties, and what it holds while the dam stands. */
type HeldCell = readonly [x: number, y: number, z: number, block: number];

const { air, water, beaver_dam: sticks } = blockIds;
const pondPlants: readonly number[] = [blockIds.lily_pad, blockIds.reeds, blockIds.cattail];
const beaversOwn: ReadonlySet<number> = new Set([air, water, sticks, ...pondPlants]);

export class BeaverDam implements BeaverDamApi {
  private readonly columns: DamColumn[] = [];
  private up = true;
  /** The pond and what spills over the dam, from the first breach. */
  private held: HeldCell[] | null = null;

  /** `cells` holds x, z, y0 and y1 of each column. */
  constructor(
    private readonly game: DamGame,
    cells: Int32Array,
  ) {
    for (let at = 0; at < cells.length; at += 4) {
      this.columns.push({ x: cells[at], z: cells[at + 1], y0: cells[at + 2], y1: cells[at + 3] });
    }
  }

  holds(x: number, z: number): boolean {
    return this.columns.some((column) => column.x === x && column.z === z);
  }

  sync(): void {
    const { world, sim } = this.game;
    if (this.columns.length === 0 || sim.wild.damUp === this.up) return;
    this.up = !this.up;
    this.held ??= [...pondCells(world), ...spillCells(world, this.columns)];
    if (this.up) this.raise();
    else this.notch();
    for (const [x, y, z, block] of this.held) this.write(x, y, z, this.up ? block : air);
    if (this.up) liftOutOfBlocks(this.game);
  }

  private raise(): void {
    for (const { x, z, y0, y1 } of this.columns) for (let y = y0; y <= y1; y++) this.write(x, y, z, sticks);
  }

  /** The dam breaks in its low middle. */
  private notch(): void {
    const lowest = Math.min(...this.columns.map(({ y0 }) => y0));
    for (const { x, z, y0, y1 } of this.columns) {
      if (y0 > lowest + 1) continue;
      for (let y = y0; y <= y1; y++) if (this.game.world.get(x, y, z) === sticks) this.write(x, y, z, air);
    }
  }

  private write(x: number, y: number, z: number, block: number): void {
    const { world } = this.game;
    const present = world.get(x, y, z);
    if (present !== block && beaversOwn.has(present)) world.setOwnBlock(x, y, z, block);
  }
}

/** The pond's top and the plants on it. The water below stays through a breach. */
function pondCells(world: World): HeldCell[] {
  const { level } = beaverPond;
  const cells: HeldCell[] = [];
  forEachColumn(boxAround(beaverPond, 8), (x, z) => {
    const flooded = world.get(x, level, z) === water;
    const above = world.get(x, level + 1, z);
    if (above === water || (flooded && pondPlants.includes(above))) cells.push([x, level + 1, z, above]);
    if (flooded) cells.push([x, level, z, water]);
  });
  return cells;
}

function spillCells(world: World, columns: readonly DamColumn[]): HeldCell[] {
  return columns
    .filter(({ x, z, y1 }) => y1 + 1 < beaverPond.level && world.get(x, y1 + 1, z) === water)
    .map(({ x, z, y1 }) => [x, y1 + 1, z, water]);
}
