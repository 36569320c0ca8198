// The choice among lines that say the same thing. It has a generator of its own, so wording never changes the town.

import type { SimGenerators } from "../../kernel/state";

/** Takes one draw. */
export function pickLine<Line>(ctx: Pick<SimGenerators, "rngN">, lines: readonly Line[]): Line {
  return ctx.rngN.pick(lines);
}
