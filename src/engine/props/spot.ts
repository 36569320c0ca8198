// The neighbourhood of one prop block, and the words in which all placement rules speak of it.
import type { ModelName } from "../../core/blocks/model-names";
import { blockModelNames } from "../../core/blocks/tables";
import { cardinalSteps, type Step, yawFromDir } from "../../core/geometry";

/** Reads the block of any cell, also outside the grid. */
export type BlockReader = (x: number, y: number, z: number) => number;

/** One block, or a set of blocks as a table by id. */
export type BlockKind = number | Uint8Array;

/** A prop's model index, its yaw, and a variant that the drawing of that model understands. */
export type PropChoice = [model: number, yaw: number, variant?: number];

/** Null: the cell shows nothing. A number: the block's own model at that yaw (for a fence, its connection mask). */
export type PropState = PropChoice | number | null;

export const quarterTurn = Math.PI / 2;
export const alongX: Step = cardinalSteps[0];
export const alongZ: Step = cardinalSteps[2];

function isKind(id: number, kind: BlockKind): boolean {
  return typeof kind === "number" ? id === kind : kind[id] !== 0;
}

/** A cell and what lies around it. A negative distance looks against the step. */
export class Spot {
  readonly get: BlockReader;
  readonly x: number;
  readonly y: number;
  readonly z: number;

  constructor(get: BlockReader, x: number, y: number, z: number) {
    this.get = get;
    this.x = x;
    this.y = y;
    this.z = z;
  }

  /** The spot `distance` steps away and `rise` levels up. */
  moved([dx, dz]: Step, distance = 1, rise = 0): Spot {
    return new Spot(this.get, this.x + dx * distance, this.y + rise, this.z + dz * distance);
  }

  /** Whether the block `distance` steps away and `rise` levels up is of the kind. */
  sees(kind: BlockKind, [dx, dz]: Step, distance = 1, rise = 0): boolean {
    return isKind(this.get(this.x + dx * distance, this.y + rise, this.z + dz * distance), kind);
  }

  is(kind: BlockKind): boolean {
    return this.above(kind, 0);
  }

  above(kind: BlockKind, levels = 1): boolean {
    return isKind(this.get(this.x, this.y + levels, this.z), kind);
  }

  below(kind: BlockKind, levels = 1): boolean {
    return this.above(kind, -levels);
  }

  /** Whether either neighbour along an axis is of the kind. */
  flanked(kind: BlockKind, axis: Step): boolean {
    return this.sees(kind, axis) || this.sees(kind, axis, -1);
  }

  /** The direction of the nearest block of the kind in a straight line, looking through everything else. */
  nearest(kind: BlockKind, reach = 1, rise = 0): Step | undefined {
    for (let distance = 1; distance <= reach; distance++) {
      for (const step of cardinalSteps) {
        if (this.sees(kind, step, distance, rise)) return step;
      }
    }
    return undefined;
  }

  /** How many blocks of the kind follow this cell in an unbroken line, up to `limit`. */
  run(kind: BlockKind, step: Step, limit: number): number {
    let count = 0;
    while (count < limit && this.sees(kind, step, count + 1)) count++;
    return count;
  }

  /** How many blocks of the kind are stacked right above this cell (`way` 1) or below it (-1), up to `limit`. */
  stack(kind: BlockKind, way: 1 | -1, limit: number): number {
    let count = 0;
    while (count < limit && this.above(kind, way * (count + 1))) count++;
    return count;
  }

  /** Whether there is a block of the kind in that direction and none on the opposite side. */
  backedBy(kind: BlockKind, step: Step): boolean {
    return this.sees(kind, step) && !this.sees(kind, step, -1);
  }

  /** A direction that varies from column to column, for props with nothing to face. */
  scatteredStep(): Step {
    return cardinalSteps[(7 * this.x + 13 * this.z) & 3];
  }

  /** The same as a whole number of quarter turns; a salt varies it within a column. */
  scatteredTurn(salt = 0): number {
    return ((7 * this.x + 13 * this.z + salt) & 3) * quarterTurn;
  }
}

// The subtractions from 0 keep -0 out of the steps, which would turn a yaw of pi into -pi.

export function opposite([dx, dz]: Step): Step {
  return [0 - dx, 0 - dz];
}

/** The step at a right angle: the model's +x when it faces along `step`. */
export function sideOf([dx, dz]: Step): Step {
  return [dz, 0 - dx];
}

/** The positive axis across a direction, along which a wall in that direction runs. */
export function axisAcross([dx]: Step): Step {
  return dx === 0 ? alongX : alongZ;
}

export function sameStep(a: Step, b: Step): boolean {
  return a[0] === b[0] && a[1] === b[1];
}

export function yawToward([dx, dz]: Step): number {
  return yawFromDir(dx, dz);
}

export function yawAwayFrom(step: Step): number {
  return yawToward(opposite(step));
}

const modelIndices = new Map<string, number>(blockModelNames.map((name, index) => [name, index]));

/** A model's place in `blockModelNames`. */
export function propModelIndex(name: ModelName): number {
  return modelIndices.get(name) ?? -1;
}
