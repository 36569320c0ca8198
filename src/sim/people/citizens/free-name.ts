// A name that is nobody else's: offices, stories and talk tell people apart by it.

import { regularDefs } from "../../../core/people/regulars";
import { firstWord, lastWord } from "../../../core/text";
import { cast, firstNames } from "../names";
import type { CitizenRecords } from "./citizens-state";
import { isPresent } from "./citizens-state";

/** Theirs from the start, though some of them are citizens only once the town is full. */
const wellKnown = [...regularDefs, ...Object.values(cast)].map(({ name }) => name.replace(/^Dr\. /, ""));

/** This name, or the same family's with the next first name in the list that nobody in town bears. */
export function freeName({ citizens }: Pick<CitizenRecords, "citizens">, name: string): string {
  const taken = new Set([...wellKnown, ...citizens.filter(isPresent).map((citizen) => citizen.name)]);
  const first = firstNames.indexOf(firstWord(name));
  const family = lastWord(name);
  const candidates = [
    name,
    ...firstNames.map((_, step) => `${firstNames[(first + 1 + step) % firstNames.length]} ${family}`),
  ];
  return candidates.find((candidate) => !taken.has(candidate)) ?? name;
}
