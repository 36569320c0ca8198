// A search through a building's cells, the nearest first, which can be taken a stretch at a time. What stands in a cell
// counts as more steps, so that the way leads round it where there is one.

import type { LayoutCell } from "../../../api/spots";
import { cardinalSteps } from "../../../core/geometry";
import type { CellGrid } from "./cell-grid";
import { roundFence } from "./standing";

const levelSteps = [0, 1, -1];
/** More than the dearest step. */
const turns = roundFence + 2;
/** How hard the way to a cell is: open, past furniture that leaves little room indoors, over a fence, or not found. */
export const hindrances = { none: 0, furniture: 1, fence: 2, noWay: 3 } as const;

/** Cells go by their index in the grid; -1 is none. */
export class Flood {
  /**
   * For each cell, the one from which it was reached; -1 until then. Every step into a cell costs the same, so the
   * first way that is found to it is the best.
   */
  private readonly parents: Int32Array;
  /** For each cell that has been reached, the worst on the way to it. */
  private readonly worst: Uint8Array;
  /**
   * The cells to go on from stand in queues, one for each number of steps from the start; the queues are used in turns.
   * `next` is the one behind each cell.
   */
  private readonly next: Int32Array;
  private readonly first = new Int32Array(turns).fill(-1);
  private readonly last = new Int32Array(turns);
  private steps = 0;
  private left = 0;

  constructor(
    private readonly grid: CellGrid,
    private readonly start: number,
  ) {
    this.parents = new Int32Array(grid.cells.length).fill(-1);
    this.worst = new Uint8Array(grid.cells.length);
    this.next = new Int32Array(grid.cells.length).fill(-1);
    if (start >= 0) this.reach(start, start, 0);
  }

  has(cell: number): boolean {
    return cell >= 0 && this.parents[cell] >= 0;
  }

  /** One of `hindrances`. */
  hindranceTo(cell: number): number {
    return this.has(cell) ? this.worst[cell] : hindrances.noWay;
  }

  /** Goes on from `count` more cells, or until the goal is met. False when it has nowhere left to go. */
  spread(count: number, goal = -1): boolean {
    const { grid, parents } = this;
    for (let more = count; more > 0 && this.left > 0 && !this.has(goal); more--) {
      const from = this.nearest();
      const { x, y, z } = grid.cells[from];
      for (let side = 0; side < cardinalSteps.length; side++) {
        const step = cardinalSteps[side];
        for (let level = 0; level < levelSteps.length; level++) {
          const next = grid.indexAt(x + step[0], y + levelSteps[level], z + step[1]);
          if (next >= 0 && parents[next] < 0) this.reach(next, from, 1 + grid.cells[next].detour);
        }
      }
    }
    return this.left > 0;
  }

  private reach(cell: number, from: number, steps: number): void {
    const turn = (this.steps + steps) % turns;
    this.parents[cell] = from;
    this.worst[cell] = Math.max(this.worst[from], this.hindranceIn(cell, from));
    if (this.first[turn] < 0) this.first[turn] = cell;
    else this.next[this.last[turn]] = cell;
    this.last[turn] = cell;
    this.left++;
  }

  private hindranceIn(cell: number, from: number): number {
    const { cells } = this.grid;
    if (cells[cell].detour === roundFence) return hindrances.fence;
    return cells[from].in && cells[from].detour > 0 ? hindrances.furniture : hindrances.none;
  }

  private nearest(): number {
    while (this.first[this.steps % turns] < 0) this.steps++;
    const turn = this.steps % turns;
    const cell = this.first[turn];
    this.first[turn] = this.next[cell];
    this.left--;
    return cell;
  }

  /** From the start to a cell, with both; null unless it has been reached. */
  wayTo(goal: number): LayoutCell[] | null {
    if (!this.has(goal)) return null;
    const { grid, parents } = this;
    const way = [grid.cells[goal]];
    for (let cell = goal; cell !== this.start; cell = parents[cell]) way.push(grid.cells[parents[cell]]);
    return way.reverse();
  }
}
