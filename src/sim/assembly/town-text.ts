// The town's text for an autosave, which must not be felt. The citizens are nearly half of it, and copying them takes
// longer than a frame can spare. So they are written ahead, in short steps, which holds as long as the town stands still.

import { jsonInPieces, recordInPieces } from "../../core/json-pieces";
import type { SimContext } from "../kernel/context";
import { copyData, toSaveJson } from "../kernel/save-json";
import type { SimState } from "../kernel/state";
import { areSoundCitizens, copyTown, soundTown } from "./restore";

const citizensPerStep = 16;

export class TownText {
  /** The citizens' JSON as of a revision of the town. */
  private ahead: { revision: number; pieces: readonly string[] } | null = null;

  constructor(private readonly ctx: SimContext) {}

  /** It comes to nothing when the town goes on before it has ended. */
  *writeAhead(): Generator<void, void> {
    const { S, views } = this.ctx;
    const { revision } = views;
    const pieces: string[] = [];
    for (let start = 0; start < S.citizens.length; start += citizensPerStep) {
      const citizens = S.citizens.slice(start, start + citizensPerStep);
      if (!areSoundCitizens(this.ctx, citizens)) return;
      const json = JSON.stringify(toSaveJson(copyData(citizens)));
      pieces.push(`${start === 0 ? "[" : ","}${json.slice(1, -1)}`);
      yield;
      if (views.revision !== revision) return;
    }
    this.ahead = { revision, pieces: [...pieces, pieces.length > 0 ? "]" : "[]"] };
  }

  /** The town as it is now. It is only copied yet; its text throws for one that could not be loaded again. */
  snapshot(): Iterable<string> {
    const { ctx } = this;
    const written = this.ahead?.revision === ctx.views.revision ? this.ahead.pieces : null;
    this.ahead = null;
    return townInPieces(ctx, copyTown(ctx, written ? { citizens: [] } : {}), written);
  }
}

function* townInPieces(ctx: SimContext, copy: SimState, citizens: readonly string[] | null): Generator<string, void> {
  const sections = Object.entries(soundTown(ctx, copy)).filter(([, section]) => section !== undefined);
  yield* recordInPieces(
    sections.map(([name, section]) => [
      name,
      name === "citizens" && citizens ? citizens : jsonInPieces(section, 1, toSaveJson),
    ]),
  );
}
