// A regular who can be courted, and the word that goes to the game when something happens between the two.

import type { Romance, RomanceEvent } from "../../../api/family";
import type { Citizen } from "../../../api/people";
import type { TopicReply } from "../../../api/talk";
import { pickWrapped } from "../../../core/math";
import type { SimContext } from "../../kernel/context";

export type Suitor = Citizen & { rom: Romance };

export function isSuitor(citizen: Citizen): citizen is Suitor {
  return Boolean(citizen.rom);
}

/** The events that carry nothing but who it is. */
type PlainKind = Exclude<RomanceEvent["kind"], "date" | "planned">;

export function announceRomance(ctx: SimContext, { id, name }: Citizen, kind: PlainKind): void {
  ctx.emit("romance", { kind, cid: id, name });
}

/** A reply of one line, which changes from day to day. */
export function replyOfTheDay(ctx: SimContext, lines: readonly string[]): TopicReply {
  return { lines: [pickWrapped(lines, ctx.time().day)] };
}
