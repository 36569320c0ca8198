// Tools for a state that comes from a save and may be old or damaged. What is missing may be added by a migration;
// what is there and wrong is never replaced: it throws, and the game offers to recover the farm.

import { isRecord } from "../../core/json";

/** Throws `damagedSave(path)` unless the value is sound. */
export type Check = (value: unknown, path: string) => void;
/** Checks for some of a record's fields. */
export type Fields<Shape> = { readonly [Key in keyof Shape]?: Check };

export class DamagedSaveError extends Error {}

/** The error for a save that cannot be used; `path` names the place in it, such as "weather.temp". */
export function damagedSave(path: string, cause?: unknown): Error {
  return new DamagedSaveError(`The saved town is damaged: "${path}" is missing or not what it should be.`, { cause });
}

export function satisfying(test: (value: unknown) => boolean): Check {
  return (value, path) => {
    if (!test(value)) throw damagedSave(path);
  };
}

export const aNumber = satisfying(Number.isFinite);
export const aText = satisfying((value) => typeof value === "string");
export const aFlag = satisfying((value) => typeof value === "boolean");
export const aList = satisfying(Array.isArray);
export const aRecord = satisfying(isPlainRecord);
export const aPoint = satisfying((value) => Array.isArray(value) && value.length === 2 && value.every(Number.isFinite));

export function oneOf(values: readonly unknown[]): Check {
  return satisfying((value) => values.includes(value));
}

/** Also null, or not there at all. */
export function maybe(check: Check): Check {
  return (value, path) => {
    if (value !== null && value !== undefined) check(value, path);
  };
}

/** A list, which may be empty. */
export function listOf(entry: Check): Check {
  return (value, path) => {
    if (!Array.isArray(value)) throw damagedSave(path);
    for (const each of value) entry(each, path);
  };
}

/** A record whose keys are ids. */
export function mapOf(entry: Check): Check {
  return (value, path) => {
    if (!isPlainRecord(value)) throw damagedSave(path);
    for (const [key, each] of Object.entries(value)) entry(each, `${path}.${key}`);
  };
}

/** A record with at least these fields; those named after them are numbers. It may hold more. */
export function recordOf<Shape>(fields: Fields<Shape>, ...numbers: (keyof Shape & string)[]): Check {
  const checks = [...Object.entries<Check | undefined>(fields), ...numbers.map((key) => [key, aNumber] as const)];
  return (value, path) => {
    if (!isPlainRecord(value)) throw damagedSave(path);
    for (const [key, check] of checks) check?.(value[key], path ? `${path}.${key}` : key);
  };
}

/** Passes when all of the checks do. */
export function allOf(...checks: Check[]): Check {
  return (value, path) => {
    for (const check of checks) check(value, path);
  };
}

/**
 * Everything that a fresh record holds, each of the same kind: for records whose keys and kinds never change in play.
 * A null in the model stands for anything. A list may have any length, and its entries are like the model's first.
 */
export function like(model: unknown): Check {
  if (model === null || model === undefined) return () => {};
  if (model instanceof Float32Array) {
    return satisfying(
      (value) => value instanceof Float32Array && value.length === model.length && value.every(Number.isFinite),
    );
  }
  if (Array.isArray(model)) return listOf(like(model[0]));
  if (isRecord(model))
    return recordOf(Object.fromEntries(Object.entries(model).map(([key, part]) => [key, like(part)])));
  return typeof model === "number" ? aNumber : satisfying((value) => typeof value === typeof model);
}

/** The record under a key, made empty when there is none. */
export function savedRecord(parent: object, key: string): Record<string, unknown> {
  const fields = parent as Record<string, unknown>;
  fields[key] ??= {};
  const record = fields[key];
  if (!isPlainRecord(record)) throw damagedSave(key);
  return record;
}

/** Gives `saved` every key of `fresh` that it lacks, in records at any depth. Not for records whose keys come and go. */
export function addMissing(saved: object, fresh: object): void {
  const fields = saved as Record<string, unknown>;
  for (const [key, value] of Object.entries(fresh)) {
    const present = fields[key];
    if (present === undefined) fields[key] = value;
    else if (isPlainRecord(present) && isPlainRecord(value)) addMissing(present, value);
  }
}

function isPlainRecord(value: unknown): value is Record<string, unknown> {
  return isRecord(value) && !(value instanceof Float32Array);
}
