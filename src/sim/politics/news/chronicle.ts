// The town's chronicle: the few events that are still remembered years later.

import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";

const mostEntries = 400;
const longestText = 320;
/** A title is not written again for this many days. */
const repeatDays = 20;

export function addChronicle(ctx: SimContext, kind: string, title: string, text = "", severity = 2): void {
  // While a town is being founded, it has no chronicle yet.
  const chronicle = ctx.S.people?.chronicle;
  if (!chronicle) return;
  const { day } = ctx.time();
  if (chronicle.some((entry) => entry.title === title && entry.day >= day - repeatDays)) return;
  pushCapped(chronicle, { day, kind, title, text: text.slice(0, longestText), sev: severity }, mostEntries);
}
