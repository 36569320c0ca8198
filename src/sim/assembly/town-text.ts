// The town's text for an autosave, which must not be felt. The citizens are nearly half of it, and copying them takes
// longer than a frame can spare. So they are written ahead, in short steps, and the next longest sections are copied.
// That holds as long as the town stands still.

import { jsonInPieces, recordInPieces } from "../../core/json-pieces";
import type { SimContext } from "../kernel/context";
import { copyData, toSaveJson } from "../kernel/save-json";
import type { SimState } from "../kernel/state";
import { areSoundCitizens, copyTown, soundTown } from "./restore";

const citizensPerStep = 16;
/** Nothing changes them but a tick, an operation, or what the game books at a firm when the player pays there. */
const copiedAhead = ["news", "regional", "firms", "statsHistory", "freight", "localMarket"] as const;

export class TownText {
  /** The citizens' JSON and the copies, as of a revision of the town. */
  private ahead: { revision: number; pieces: readonly string[]; copies: Partial<SimState> } | null = null;

  constructor(private readonly ctx: SimContext) {}

  /** Begun again when the town goes on before it has ended, once: at the fastest, a tick falls in every frame. */
  *writeAhead(): Generator<void, void> {
    if (!(yield* this.tryWriting())) yield* this.tryWriting();
  }

  /** False when it came to nothing. */
  private *tryWriting(): Generator<void, boolean> {
    const { S, views } = this.ctx;
    const { revision } = views;
    const pieces: string[] = [];
    for (let start = 0; start < S.citizens.length; start += citizensPerStep) {
      const citizens = S.citizens.slice(start, start + citizensPerStep);
      if (!areSoundCitizens(this.ctx, citizens)) return false;
      const json = JSON.stringify(toSaveJson(copyData(citizens)));
      pieces.push(`${start === 0 ? "[" : ","}${json.slice(1, -1)}`);
      yield;
      if (views.revision !== revision) return false;
    }
    const copies: Partial<SimState> = {};
    for (const name of copiedAhead) {
      Object.assign(copies, { [name]: copyData(S[name]) });
      yield;
      if (views.revision !== revision) return false;
    }
    this.ahead = { revision, pieces: [...pieces, pieces.length > 0 ? "]" : "[]"], copies };
    return true;
  }

  /** The town as it is now. It is only copied yet; its text throws for one that could not be loaded again. */
  snapshot(): Iterable<string> {
    const { ctx } = this;
    const ahead = this.ahead?.revision === ctx.views.revision ? this.ahead : null;
    this.ahead = null;
    const copy = copyTown(ctx, ahead ? { ...ahead.copies, citizens: [] } : {});
    return townInPieces(ctx, copy, ahead?.pieces ?? null);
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
