// Between the live state and plain JSON. A float grid is saved as { "__f32": [...] }.

import { isRecord } from "../../core/json";
import { finiteOr } from "../../core/math";

/** Up to here a power of ten is exact as a double. */
const powersOfTen = Array.from({ length: 23 }, (_, exponent) => Number(`1e${exponent}`));

/** A deep copy of plain data and grids, without functions. */
export function copyData(value: unknown): unknown {
  if (typeof value !== "object" || value === null) return value;
  if (isGrid(value)) return value.slice();
  return Array.isArray(value) ? value.map(copyData) : copyRecord(value, copyData);
}

/** What JSON can hold of such a copy, which is used up: a number that is not finite becomes 0. */
export function toSaveJson(copy: unknown): unknown {
  if (typeof copy === "number") return finiteOr(copy);
  if (typeof copy !== "object" || copy === null) return copy;
  if (isGrid(copy)) return { __f32: shortFloats(copy) };
  const fields = copy as Record<string, unknown>;
  for (const key in fields) {
    const value = fields[key];
    if (typeof value === "object" || typeof value === "number") fields[key] = toSaveJson(value);
  }
  return fields;
}

/** A deep copy with the grids as 32-bit float arrays again. */
export function fromSaveJson(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(fromSaveJson);
  if (!isRecord(value)) return value;
  if (Array.isArray(value.__f32)) return new Float32Array(value.__f32);
  return copyRecord(value, fromSaveJson);
}

/** Most fields are plain and stay as the spread left them. It also keeps a key "__proto__" an ordinary one. */
function copyRecord(record: object, convert: (value: unknown) => unknown): Record<string, unknown> {
  const copy: Record<string, unknown> = { ...record };
  for (const key in copy) {
    const value = copy[key];
    if (typeof value === "function") delete copy[key];
    else if (typeof value === "object" || (typeof value === "number" && !Number.isFinite(value))) {
      copy[key] = convert(value);
    }
  }
  return copy;
}

function isGrid(value: object): value is Float32Array | Float64Array {
  return value instanceof Float32Array || value instanceof Float64Array;
}

function shortFloats(floats: Float32Array | Float64Array): number[] {
  const numbers: number[] = [];
  for (let index = 0; index < floats.length; index++) numbers.push(shortestFloat(Math.fround(floats[index])));
  return numbers;
}

/**
 * The number with the fewest digits that restores the same 32-bit float: 0.6, not 0.6000000238418579. That halves
 * a save. Six digits are the least worth trying, since a shorter number shows up there with zeros behind it.
 */
function shortestFloat(float: number): number {
  if (!Number.isFinite(float) || float === 0) return 0;
  const exponent = Math.floor(Math.log10(Math.abs(float)));
  // Below 1e-37 a float has fewer than six digits of its own.
  for (let digits = exponent < -37 ? 1 : 6; digits <= 9; digits++) {
    const places = digits - 1 - exponent;
    const rounded =
      places >= 0 && places < powersOfTen.length
        ? Math.round(float * powersOfTen[places]) / powersOfTen[places]
        : Number(float.toPrecision(digits));
    if (Math.fround(rounded) === float) return rounded;
  }
  return float;
}
