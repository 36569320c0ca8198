// For books of thousands of entries, where one bad entry should not cost the farm: the record is rebuilt field by
// field, and what had to be mended is logged. A sound record comes back as it was.

import { fieldsOf, isFiniteNumber, isOneOf, isRecord } from "../../core/json";
import { wholeOrZero } from "../../core/math";
import { listed } from "../../core/text";
import type { Check } from "./saved-shape";
import { DamagedSaveError } from "./saved-shape";

/**
 * A saved section, or a fresh one when it is absent. One that fails `frame` is beyond mending, and throws.
 * `rebuild` gives the section's known fields; any others are kept.
 */
export function cleanedSection<Section extends object>(
  saved: unknown,
  path: string,
  { fresh, frame, rebuild }: { fresh(): Section; frame: Check; rebuild(fields: Record<string, unknown>): Section },
): Section {
  if (saved === undefined) return fresh();
  frame(saved, path);
  const fields = fieldsOf(saved);
  const rebuilt = rebuild(fields);
  const mended = Object.entries(rebuilt).filter(
    ([key, value]) => JSON.stringify(value) !== JSON.stringify(fields[key]),
  );
  if (mended.length > 0) {
    console.warn(
      `The saved town had bad entries in "${path}", which were mended: ${listed(mended.map(([key]) => key))}.`,
    );
  }
  return { ...fields, ...rebuilt };
}

/** The entries of a list that are records; anything else has none. */
export function recordsIn(value: unknown): Record<string, unknown>[] {
  return Array.isArray(value) ? value.filter(isRecord) : [];
}

export function textOr<Fallback>(value: unknown, fallback: Fallback): string | Fallback {
  return typeof value === "string" ? value : fallback;
}

export function numberOrNull(value: unknown): number | null {
  return isFiniteNumber(value) ? value : null;
}

export function oneOfOr<Value, Fallback>(
  values: readonly Value[],
  value: unknown,
  fallback: Fallback,
): Value | Fallback {
  return isOneOf(values, value) ? value : fallback;
}

/** A counter that is past the saved one and past the number that ends each of the ids. */
export function nextNumberAfter(saved: unknown, records: readonly { id: string }[], prefix: string): number {
  let next = Math.max(1, wholeOrZero(saved));
  for (const { id } of records) {
    const digits = id.slice(prefix.length);
    if (id.startsWith(prefix) && /^\d{1,15}$/.test(digits)) next = Math.max(next, Number(digits) + 1);
  }
  return next;
}

export function passes(check: Check, value: unknown): boolean {
  try {
    check(value, "");
    return true;
  } catch (error) {
    if (error instanceof DamagedSaveError) return false;
    throw error;
  }
}
