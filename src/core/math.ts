// The small numeric functions that every room shares.

export const twoPi = 2 * Math.PI;

/** `value` kept within `low` and `high`; NaN comes back unchanged. */
export function clamp(value: number, low: number, high: number): number {
  return value < low ? low : value > high ? high : value;
}

/** From `from` at 0 to `to` at 1, and on beyond both. */
export function lerp(from: number, to: number, t: number): number {
  return from + (to - from) * t;
}

/** Eases from 0 at `edge0` to 1 at `edge1`. The edges may be reversed, for a falling curve. */
export function smoothstep(edge0: number, edge1: number, x: number): number {
  const s = clamp((x - edge0) / (edge1 - edge0), 0, 1);
  return s * s * (3 - 2 * s);
}

/** The remainder in [0, size), also for negative values. The default is a tile's edge. */
export function wrapIndex(value: number, size = 16): number {
  return ((value % size) + size) % size;
}

export function clamp01(value: number): number {
  return value < 0 ? 0 : value > 1 ? 1 : value;
}

/** `value` when it is a finite number, else `fallback`. */
export function finiteOr(value: unknown, fallback = 0): number {
  return typeof value === "number" && Number.isFinite(value) ? value : fallback;
}

/** `value` rounded to a number of decimal places. */
export function roundTo(value: number, places: number): number {
  const scale = 10 ** places;
  return Math.round(value * scale) / scale;
}

export function positivePart(value: number): number {
  return value > 0 ? value : 0;
}

export function sigmoid(x: number): number {
  return 1 / (1 + Math.exp(-x));
}

/** One frame of closing in on a target: `rate` is the share of the gap that a second closes, at most all of it. */
export function easeToward(value: number, target: number, rate: number, dt: number): number {
  return value + (target - value) * Math.min(1, rate * dt);
}

/** The whole numbers from `first` to `last`, both included; none when `last` is smaller. */
export function span(first: number, last: number): number[] {
  return Array.from({ length: Math.max(0, last - first + 1) }, (_, index) => first + index);
}

/** The entry at a running count: the list goes round and round, also backward. */
export function pickWrapped<Entry>(list: readonly Entry[], count: number): Entry {
  return list[wrapIndex(count, list.length)];
}

/** Anything read as a number, such as "3"; 0 when that is not a finite one. */
export function numOrZero(value: unknown): number {
  return finiteOr(Number(value));
}

export function round4(value: number): number {
  return roundTo(value, 4);
}

/** Hours rounded to the nearest quarter. */
export function roundQuarter(hours: number): number {
  return Math.round(hours * 4) / 4;
}

export function totalOf(values: readonly number[]): number {
  let sum = 0;
  for (const value of values) sum += value;
  return sum;
}

/** The mean of a list, or `whenEmpty`. */
export function meanOf(values: readonly number[], whenEmpty = 0): number {
  return values.length > 0 ? totalOf(values) / values.length : whenEmpty;
}

/** A finite number cut toward zero; anything else is 0. */
export function wholeOrZero(value: unknown): number {
  return Math.trunc(finiteOr(value)) || 0;
}

export function nonNegativeWhole(value: unknown): number {
  return positivePart(wholeOrZero(value));
}

/** The turn from `b` to `a`, between -pi and pi. */
export function angleDiff(a: number, b: number): number {
  return a - b - twoPi * Math.round((a - b) / twoPi);
}

/** Whether a value is a whole number from `least` to `most`, both included. */
export function isWholeBetween(value: unknown, least: number, most: number): value is number {
  return typeof value === "number" && Number.isInteger(value) && value >= least && value <= most;
}

/** The nearest multiple of `step`. */
export function roundToStep(value: number, step: number): number {
  return Math.round(value / step) * step;
}

/** Half a sine wave from t = 0 to 1; a power below 1 makes it fuller. */
export function sineArch(t: number, power = 1): number {
  return Math.max(0, Math.sin(Math.PI * t)) ** power;
}
