// Picking a line. Small talk is the one place in the town that draws unseeded numbers: it changes nothing, so the town
// takes the same course whatever is said.

import { randomEntry } from "../../../core/chance";
import { capitalize } from "../../../core/text";

/** The variants of one thing to say. A word in braces, such as {name}, stands for a fact. */
export type Lines = readonly string[];

/** Children have their own way of putting it. */
export interface ByAge {
  child: Lines;
  adult: Lines;
}

/** One of the lines, with its facts filled in. */
export function say(lines: Lines, facts: object = {}): string {
  const known = new Map<string, unknown>(Object.entries(facts));
  return capitalize(randomEntry(lines).replace(/\{(\w+)\}/g, (_, fact: string) => String(known.get(fact) ?? "")));
}

export function forAge(lines: Lines | ByAge, child: boolean): Lines {
  if (!("child" in lines)) return lines;
  return child ? lines.child : lines.adult;
}
