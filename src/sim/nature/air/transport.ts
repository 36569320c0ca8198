// Moving the air. The wind carries it, and then each cell mixes with its four neighbours.
// Under a still, stable sky some of the tick's smoke also pools on the valley's floor.

import type { SimContext } from "../../kernel/context";
import { cellCount, gridWidth } from "../../kernel/grid";
import { advectField, buildAdvectionTable } from "./advection";
import type { AirTick } from "./air-tick";

/** The grids that the wind carries. */
const mixedFields = ["co2a", "ch4a", "o2a", "pm", "chem", "hum"] as const;

/** A field between the two moves; shared by every field and every town. */
const scratch = new Float64Array(cellCount);

export function transportAir(ctx: SimContext, tick: Readonly<AirTick>): void {
  const { grids } = ctx.S;
  buildAdvectionTable(ctx.G, tick);
  for (const name of mixedFields) {
    advectField(grids[name], scratch, name === "hum" ? tick.systemHum : 0);
    diffuseField(scratch, grids[name], tick.mixing);
  }
  trapInValley(ctx, tick);
}

/** At the grid's edge a cell is its own missing neighbour, so nothing leaks out. */
function diffuseField(field: Float64Array, out: Float32Array, mixing: number): void {
  const kept = 1 - 4 * mixing;
  const width = gridWidth;
  for (let first = 0; first < cellCount; first += width) {
    const last = first + width - 1;
    const up = first === 0 ? 0 : -width;
    const down = last === cellCount - 1 ? 0 : width;
    let here = field[first];
    let left = here;
    for (let cell = first; cell < last; cell++) {
      const right = field[cell + 1];
      out[cell] = here * kept + mixing * (left + right + field[cell + up] + field[cell + down]);
      left = here;
      here = right;
    }
    out[last] = here * kept + mixing * (left + here + field[last + up] + field[last + down]);
  }
}

function trapInValley(ctx: SimContext, { trapping }: Readonly<AirTick>): void {
  const { grids, atm } = ctx.S;
  const { valley, valleyN } = ctx.G;
  if (trapping <= 0.02 || atm.tickPM <= 0) return;
  const pooled = (Math.min(0.9, 1.1 * trapping) * atm.tickPM) / Math.max(1, valleyN);
  const { pm } = grids;
  for (let cell = 0; cell < pm.length; cell++) pm[cell] += pooled * valley[cell];
}
