// A name that is nobody else's: offices, stories and talk tell people apart by it.

import { regularDefs } from "../../../core/people/regulars";
import { firstWord, lastWord } from "../../../core/text";
import { isPresent } from "../../common/citizens-state";
import { cast, firstNames } from "../../common/names";
import type { SimState } from "../../kernel/state";

/** Theirs from the start, though some of them are citizens only once the town is full. */
const wellKnown = [...regularDefs, ...Object.values(cast)].map(({ name }) => name.replace(/^Dr\. /, ""));

/** This name, or the same family's with the next first name in the list that nobody in town bears. */
export function freeName({ citizens, firms, gov, growth }: SimState, name: string): string {
  const taken = new Set<string | null>([...wellKnown, gov.mayor, gov.challenger.name]);
  for (const councillor of gov.council) taken.add(councillor.name);
  for (const { closed, ceo } of Object.values(firms)) if (!closed) taken.add(ceo);
  // Whoever has a shop built may open it only weeks later.
  for (const { owner } of Object.values(growth.lots)) if (owner) taken.add(owner);
  for (const citizen of citizens) if (isPresent(citizen)) taken.add(citizen.name);
  if (!taken.has(name)) return name;
  const family = lastWord(name);
  const next = firstNames.indexOf(firstWord(name)) + 1;
  const others = [...firstNames.slice(next), ...firstNames.slice(0, next)].map((first) => `${first} ${family}`);
  return others.find((other) => !taken.has(other)) ?? name;
}
