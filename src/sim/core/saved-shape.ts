// Tools for a state that comes from a save and may be old or damaged. What is missing may be added by a migration;
// what is there and wrong is never replaced: it throws, and the game offers to recover the farm.

import { isRecord } from "../../core/json";

/** The error for a save that cannot be used; `path` names the place in it, such as "weather.temp". */
export function damagedSave(path: string): Error {
  return new Error(`The saved town is damaged: "${path}" is missing or not what it should be.`);
}

/** The record under a key, made empty when there is none. */
export function savedRecord(parent: Record<string, unknown>, key: string): Record<string, unknown> {
  parent[key] ??= {};
  const record = parent[key];
  if (!isRecord(record)) throw damagedSave(key);
  return record;
}

/** Gives `saved` every key of `fresh` that it lacks, in records at any depth. */
export function addMissing(saved: Record<string, unknown>, fresh: object): void {
  for (const [key, value] of Object.entries(fresh)) {
    const present = saved[key];
    if (present === undefined) saved[key] = value;
    else if (isPlainRecord(present) && isPlainRecord(value)) addMissing(present, value);
  }
}

/**
 * Throws unless `saved` holds everything that `model` holds, each of the same kind. It may hold more. A null in the
 * model stands for anything, and the first entry of a list for all its entries.
 */
export function assertShape<Shape>(saved: unknown, model: Shape, path = ""): asserts saved is Shape {
  if (model === null) return;
  if (!sameKind(saved, model)) throw damagedSave(path);
  if (Array.isArray(saved) && Array.isArray(model) && model.length > 0) {
    if (saved.length === 0) throw damagedSave(path);
    for (const entry of saved) assertShape(entry, model[0], path);
  } else if (isPlainRecord(saved) && isPlainRecord(model)) {
    for (const [key, part] of Object.entries(model)) assertShape(saved[key], part, path ? `${path}.${key}` : key);
  }
}

function sameKind(saved: unknown, model: unknown): boolean {
  if (model instanceof Float32Array) {
    return saved instanceof Float32Array && saved.length === model.length && saved.every(Number.isFinite);
  }
  if (Array.isArray(model)) return Array.isArray(saved);
  if (isRecord(model)) return isPlainRecord(saved);
  return typeof model === "number" ? Number.isFinite(saved) : typeof saved === typeof model;
}

function isPlainRecord(value: unknown): value is Record<string, unknown> {
  return isRecord(value) && !(value instanceof Float32Array);
}
