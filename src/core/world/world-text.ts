// The three large sections of a World's save as JSON. In a grown town they are megabytes, of which an autosave finds
// nearly all unchanged, so their text is kept from one save to the next.

import { RowsText } from "../rows-text";
import { putSurfaceColumns, putSurfaceEdits, putSurfaceRoads, shortFloat } from "./surface-save";
import type { World } from "./world";
import type { LargeSection } from "./world-save";

const kept = new WeakMap<World, ReturnType<typeof newTexts>>();
/** A building's list of rooms only ever grows, or is replaced. */
const insideTexts = new WeakMap<readonly number[], { length: number; text: string }>();

/** The same as the JSON of `serializeLargeSections`, section by section. */
export function largeSectionTexts(world: World): Record<LargeSection, string> {
  const texts = kept.get(world) ?? newTexts();
  kept.set(world, texts);
  const columns = texts.columns.of((put) => putSurfaceColumns(world, put));
  const edits = texts.surfaceEdits.of((put) => putSurfaceEdits(world, put));
  const roads = texts.roads.of((put) => putSurfaceRoads(world, put));
  const owners = Array.from(world.insideLog, ([owner, log]) => `${JSON.stringify(owner)}:${insideText(log)}`);
  return {
    generatedSurface: `{"version":1,"columns":${columns},"edits":${edits},"roads":${roads}}`,
    edits: texts.edits.of((put) => world.edits.forEach((id, index) => void put(index, id))),
    inside: `{${owners.join()}}`,
  };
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
