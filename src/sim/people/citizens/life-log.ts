// A citizen's life log. Small talk and the newspaper read its phrases back, so a writer may not reword one.

import type { Citizen } from "../../../api/people";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";

const logLength = 6;

export function addLog(ctx: SimContext, citizen: Citizen, text: string, weight = 1): void {
  pushCapped(citizen.log, { day: ctx.time().day, text, weight }, logLength);
}
