// A breadth-first search through a building's cells, which can be taken a stretch at a time.

import type { LayoutCell } from "../../../api/spots";
import { cardinalSteps } from "../../../core/geometry";
import type { CellGrid } from "./cell-grid";

const levelSteps = [0, 1, -1];

/** Cells go by their index in the grid; -1 is none. */
export class Flood {
  /** For each cell, the one from which it was reached; -1 until then. */
  private readonly parents: Int32Array;
  private readonly queue: number[] = [];
  private taken = 0;

  constructor(
    private readonly grid: CellGrid,
    private readonly start: number,
  ) {
    this.parents = new Int32Array(grid.cells.length).fill(-1);
    if (start < 0) return;
    this.parents[start] = start;
    this.queue.push(start);
  }

  has(cell: number): boolean {
    return cell >= 0 && this.parents[cell] >= 0;
  }

  /** Goes on from `count` more cells, or until the goal is met. False when it has nowhere left to go. */
  spread(count: number, goal = -1): boolean {
    const { grid, parents, queue } = this;
    for (let left = count; left > 0 && this.taken < queue.length && !this.has(goal); left--) {
      const from = queue[this.taken++];
      const { x, y, z } = grid.cells[from];
      for (let side = 0; side < cardinalSteps.length; side++) {
        const step = cardinalSteps[side];
        for (let level = 0; level < levelSteps.length; level++) {
          const next = grid.indexAt(x + step[0], y + levelSteps[level], z + step[1]);
          if (next < 0 || parents[next] >= 0) continue;
          parents[next] = from;
          queue.push(next);
        }
      }
    }
    return this.taken < queue.length;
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
