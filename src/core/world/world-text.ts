// The three large sections of a World's save as JSON. In a grown town they are megabytes, of which an autosave finds
// nearly all unchanged, so their text is kept from one save to the next.

import { RowsText, readInSteps } from "../rows-text";
import { finish } from "../steps";
import { putSurfaceColumns, putSurfaceEdits, putSurfaceRoads, shortFloat } from "./surface-save";
import type { World } from "./world";
import type { LargeSection } from "./world-save";

const kept = new WeakMap<World, ReturnType<typeof newTexts>>();
/** A building's list of rooms only ever grows, or is replaced. */
const insideTexts = new WeakMap<readonly number[], { length: number; text: string }>();

/** The same as the JSON of `serializeLargeSections`, section by section and in pieces. */
export function largeSectionTexts(world: World): Record<LargeSection, readonly string[]> {
  finish(writeLargeSections(world));
  const { columns, surfaceEdits, roads, edits } = textsOf(world);
  const owners = [...world.insideLog].flatMap(([owner, log], index) => [
    `${index === 0 ? "" : ","}${JSON.stringify(owner)}:`,
    insideText(log),
  ]);
  return {
    generatedSurface: [
      '{"version":1,"columns":',
      ...columns.pieces,
      ',"edits":',
      ...surfaceEdits.pieces,
      ',"roads":',
      ...roads.pieces,
      "}",
    ],
    edits: edits.pieces,
    inside: ["{", ...owners, "}"],
  };
}

/** Writes in short steps what `largeSectionTexts` then finds written. It may be left unfinished, or to go stale. */
export function* writeLargeSections(world: World): Generator<void, void> {
  const { columns, surfaceEdits, roads, edits } = textsOf(world);
  const { generatedSurfaceColumns, generatedSurfaceEdits, regradedRoads } = world;
  const reshaped = () => generatedSurfaceColumns.changes;
  yield* columns.follow(reshaped(), (put) => putSurfaceColumns(world, put));
  yield* surfaceEdits.follow(reshaped() + generatedSurfaceEdits.changes, (put) => putSurfaceEdits(world, put));
  yield* roads.follow(reshaped() + regradedRoads.changes, (put) => putSurfaceRoads(world, put));
  yield* edits.follow(world.edits.changes, (put) => readInSteps(world.edits, ([index, id]) => put(index, id)));
  for (const log of world.insideLog.values()) {
    insideText(log);
    yield;
  }
}

function textsOf(world: World): ReturnType<typeof newTexts> {
  const texts = kept.get(world) ?? newTexts();
  kept.set(world, texts);
  return texts;
}

function newTexts() {
  const fiveNumbers = (row: Float64Array) => `[${Array.from(row, shortFloat)}]`;
  return {
    edits: new RowsText(2, (row) => `${row[0]},${row[1]}`),
    surfaceEdits: new RowsText(2, (row) => `[${row[0]},${row[1]}]`),
    columns: new RowsText(5, fiveNumbers),
    roads: new RowsText(5, fiveNumbers),
  };
}

function insideText(log: readonly number[]): string {
  const known = insideTexts.get(log);
  if (known?.length === log.length) return known.text;
  const text = JSON.stringify(log);
  insideTexts.set(log, { length: log.length, text });
  return text;
}
