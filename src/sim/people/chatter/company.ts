// Whom a citizen is out with, by the names that people call them.

import type { Citizen } from "../../../api/people";
import { callName } from "../../../core/first-names";
import { citizenById } from "../../common/citizens-state";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { weddingOn } from "../social/social-state";

export function companionName(state: SimState, citizen: Citizen): string | undefined {
  const companion = citizen.with ? citizenById(state, citizen.with) : undefined;
  return companion && callName(companion.name);
}

/** "Ana and Ben", on the day of their wedding. */
export function todaysCouple({ S: state, time }: SimContext): string | undefined {
  const wedding = weddingOn(state, time().day);
  const a = wedding && citizenById(state, wedding.a);
  const b = wedding && citizenById(state, wedding.b);
  return a && b && `${callName(a.name)} and ${callName(b.name)}`;
}
