// Shaping every column of the valley. No column depends on another, so the rows can be dealt out to several threads.

import { makeRng } from "../../../core/rng";
import { worldDims } from "../../../core/valley/dimensions";
import { Column } from "../relief/column";
import { shapeColumn } from "../terrain";
import { type ColumnFields, emptyFields, noWater } from "./column-fields";

const { W, D } = worldDims;

/** So many columns are shaped beforehand, only to warm up. */
const rehearsals = 4000;

/** The rows `share`, `share + shares`, `share + 2 shares` and so on. Every share so holds as much sea as the next. */
export interface SurveyShare {
  seed: number;
  share: number;
  shares: number;
}

/** The whole valley on this thread. */
export function surveyColumns(seed: number): ColumnFields {
  return surveyShare({ seed, share: 0, shares: 1 });
}

/** The fields of one share's rows, without gaps between them. */
export function surveyShare({ seed, share, shares }: SurveyShare): ColumnFields {
  const rows = Math.ceil((D - share) / shares);
  const fields = emptyFields(rows);
  const column = new Column(seed);
  rehearse(column);
  for (let row = 0; row < rows; row++) surveyRow(column, share + row * shares, fields, row);
  return fields;
}

/** Shows the engine every kind of ground at once, or it would recompile the relief at each new lake and hill. */
function rehearse(column: Column): void {
  const places = makeRng(0);
  for (let i = 0; i < rehearsals; i++) shapeColumn(column.moveTo(places.int(0, W - 1), places.int(0, D - 1)));
}

/** Puts the rows of all shares back in their order. */
export function joinShares(shares: readonly ColumnFields[]): ColumnFields {
  const whole = emptyFields();
  for (const name of Object.keys(whole) as (keyof ColumnFields)[]) {
    for (let z = 0; z < D; z++) {
      const row = Math.floor(z / shares.length);
      whole[name].set(shares[z % shares.length][name].subarray(row * W, (row + 1) * W), z * W);
    }
  }
  return whole;
}

function surveyRow(column: Column, z: number, fields: ColumnFields, row: number): void {
  for (let x = 0, index = row * W; x < W; x++, index++) {
    shapeColumn(column.moveTo(x, z));
    fields.height[index] = column.height;
    // Floored after the rounding to 32 bits, so that the blocks and the smooth ground agree.
    fields.top[index] = Math.floor(fields.height[index]);
    fields.water[index] = column.water ? column.waterLevel : noWater;
    fields.coast[index] = column.coast;
    fields.zone[index] = column.zone;
    fields.roadDistance[index] = column.roadDistance;
    fields.roadGrade[index] = column.roadLevel;
    fields.roadBase[index] = Math.round(column.roadLevel);
  }
}
