// Model instances as rows of floats. Those that stand still are worked out once and then added to every frame in one
// call a model; `EntitiesApi.add` would box each of their numbers anew.
import type { EntitiesApi } from "../../api/entities";
import type { LinearColour } from "../../core/model-mesh";
import { instanceStride } from "./instance-set";

type AddArguments = Parameters<EntitiesApi["add"]>;

const white: LinearColour = [1, 1, 1];

/** Where an instance's phase and its first tint stand in its row. */
export const phaseInRow = 4;
export const tintInRow = 8;

/** One instance for `EntitiesApi.addRows`. It takes what `add` takes after the model's name. */
export function instanceRow(...instance: AddArguments extends [string, ...infer Rest] ? Rest : never): Float32Array {
  const [x, y, z, yaw, phase = 0, amount = 0, scale = 1, tint, tintMix = 1, ...otherTints] = instance;
  const row = new Float32Array(instanceStride).fill(1);
  row.set([x, y, z, yaw, phase, amount, scale, tintMix]);
  for (const [index, colour] of [tint, ...otherTints].entries()) row.set(colour ?? white, tintInRow + 3 * index);
  return row;
}

export class StillInstances {
  private readonly models: readonly string[];
  /** For each model. */
  private readonly rows: readonly Float32Array[];

  /** Keeps whatever `draw` adds. */
  constructor(draw: (ents: Pick<EntitiesApi, "add">) => void) {
    const rowsOf = new Map<string, number[]>();
    draw({
      add(model, ...instance) {
        const rows = rowsOf.get(model) ?? [];
        rowsOf.set(model, rows);
        rows.push(...instanceRow(...instance));
      },
    });
    this.models = [...rowsOf.keys()];
    this.rows = [...rowsOf.values()].map((rows) => Float32Array.from(rows));
  }

  addTo(ents: Pick<EntitiesApi, "addRows">): void {
    for (let index = 0; index < this.models.length; index++) ents.addRows(this.models[index], this.rows[index]);
  }
}
