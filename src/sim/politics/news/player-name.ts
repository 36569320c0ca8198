// The player in the town's own sentences. The records know the player as "You", which no newspaper would print:
// "You ousts Dale Hendricks", "Mayor You".

import { capitalize } from "../../../core/text";

export const playerName = "You";

/** Anybody's name as it is printed. The player's becomes `wording`; capitalize it at the start of a sentence. */
export function printedName(name: string | null | undefined, wording = "the farmer"): string {
  return !name || name === playerName ? wording : name;
}

/** "Mayor Dale Hendricks", or "the farmer-mayor" when the player holds the office. */
export function printedMayor(name: string | null | undefined): string {
  return !name || name === playerName ? "the farmer-mayor" : `Mayor ${name}`;
}

/** `printedName` at the start of a sentence. */
export function leadingName(name: string | null | undefined, wording?: string): string {
  return capitalize(printedName(name, wording));
}
