// The JSON of large data in pieces, so that writing it can pause between any two.

import { isRecord } from "./json";

const entriesPerPiece = 16;

/**
 * A long list comes some entries at a time. So does each within a record, down to `depth` records within another.
 * `prepare` turns what a piece is made of into what JSON can hold.
 */
export function* jsonInPieces(
  value: unknown,
  depth: number,
  prepare: (part: unknown) => unknown,
): Generator<string, void> {
  if (Array.isArray(value) && value.length > entriesPerPiece) {
    for (let start = 0; start < value.length; start += entriesPerPiece) {
      const entries = JSON.stringify(prepare(value.slice(start, start + entriesPerPiece)));
      yield `${start === 0 ? "[" : ","}${entries.slice(1, -1)}`;
    }
    yield "]";
  } else if (isRecord(value) && !ArrayBuffer.isView(value) && depth > 0) {
    const members = Object.entries(value).filter(([, member]) => member !== undefined);
    yield* recordInPieces(members.map(([name, member]) => [name, jsonInPieces(member, depth - 1, prepare)]));
  } else {
    yield JSON.stringify(prepare(value));
  }
}

/** A record whose members come as JSON themselves. */
export function* recordInPieces(members: Iterable<[name: string, json: Iterable<string>]>): Generator<string, void> {
  let before = "";
  yield "{";
  for (const [name, json] of members) {
    yield `${before}${JSON.stringify(name)}:`;
    yield* json;
    before = ",";
  }
  yield "}";
}
