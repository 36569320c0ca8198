// Gossip put into words: the player's feats to their face, and the town's own news.

import type { Citizen } from "../../../api/people";
import type { BuzzEntry } from "../../../api/town-life";
import { callName } from "../../../core/first-names";
import { ownValue } from "../../../core/json";
import { livesWithPlayer } from "../../../core/people/at-home";
import { familyPlural } from "../../../core/text";
import type { FeatBuzz, TownBuzz } from "../../common/buzz";
import { adultAge, citizenById, isAdult } from "../../common/citizens-state";
import type { SimState } from "../../kernel/state";
import { printedName } from "../../politics/news/player-name";
import { isKin } from "../citizens/kin";
import { congratsLines, featGossipLines } from "./lines/feats";
import { helloLines } from "./lines/hellos";
import { townGossipLines } from "./lines/town-news";
import type { Lines } from "./say";
import { forAge, say } from "./say";

/**
 * A topic without congratulations of its own falls back to a plain hello. A speaker who is not
 * warm gets the cool lines where the topic has them, otherwise the warm ones.
 */
export function congratsLine(entry: FeatBuzz, warm: boolean): string {
  const lines: { warm: Lines; cool?: Lines } | undefined = ownValue(congratsLines, topicOf(entry));
  if (!lines) return say(helloLines.plain);
  return say((!warm && lines.cool) || lines.warm, factsOf(entry));
}

export function featGossipLine(entry: FeatBuzz, citizen: Citizen): string {
  // Only somebody at work outside the diner says "at work"; diner staff name the diner even on
  // shift.
  const where = citizen.workId === "diner" || citizen.state !== "work" ? "at the diner" : "at work";
  return say(forAge(featGossipLines[topicOf(entry)], !isAdult(citizen)), { ...factsOf(entry), where });
}

/** Nobody gossips about themselves, nor about the dead of their own family. */
export function townGossipLine(state: SimState, entry: TownBuzz, citizen: Citizen): string | null {
  const { id } = citizen;
  const lines = townGossipLines;
  switch (entry.kind) {
    case "death":
      return deathLine(entry, citizen, citizenById(state, entry.cid));
    case "tbaby":
      // Null tells the caller that this citizen has nothing to say about the entry, here because
      // the baby is their own.
      return entry.parents.includes(id) ? null : say(lines.baby, { ...entry, family: familyPlural(entry.family) });
    case "tengaged":
    case "twed":
      return entry.a === id || entry.b === id
        ? null
        : say(entry.kind === "twed" ? lines.married : lines.engaged, entry);
    case "election":
      // Tested first, so a win by the player is never told as a mere change of mayor.
      if (entry.playerWon) return say(lines.seatWon);
      return say(entry.flipped ? lines.newMayor : lines.sameMayor, { mayor: printedName(entry.mayor, "our farmer") });
  }
}

/** The player's engagement or wedding to this very citizen, or anything in the family of the player's child. */
export function isOwnMatch(entry: FeatBuzz, citizen: Citizen): boolean {
  // A baby concerns the player's child whoever is named, while a match also concerns the citizen
  // it names.
  if (entry.kind === "baby") return citizen.farmKid === true;
  return (entry.kind === "engaged" || entry.kind === "married") && (entry.cid === citizen.id || !!citizen.farmKid);
}

/**
 * The kind is the key into both line tables, with two exceptions: a fair splits by whether a
 * record fell, and a game with points becomes "buck". Zero points count as none.
 */
function topicOf(entry: FeatBuzz): keyof typeof featGossipLines & keyof typeof congratsLines {
  if (entry.kind === "fair") return entry.record ? "fairRecord" : "ribbons";
  return entry.kind === "game" && entry.points ? "buck" : entry.kind;
}

/**
 * A match passes on nothing but the name, shortened for speech. Other entries go whole, so their
 * field names must match the placeholders in the lines.
 */
function factsOf(entry: FeatBuzz): object {
  return entry.kind === "engaged" || entry.kind === "married" ? { name: callName(entry.name) } : entry;
}

/** The player, too, is spoken to as family. */
function deathLine(entry: BuzzEntry<"death">, speaker: Citizen, dead: Citizen | undefined): string | null {
  // If the dead citizen cannot be found, kinship is not checked and the age alone picks the lines.
  if (entry.cid === speaker.id || (dead && isKin(speaker, dead))) return null;
  const lines = dead && livesWithPlayer(dead) ? townGossipLines.death.playersOwn : mourningLines(entry.age);
  return say(lines, entry);
}

/**
 * An age of 85 takes the old lines and 84 the young ones, which reach down to adultAge.
 */
function mourningLines(age: number): Lines {
  const { old, young, child } = townGossipLines.death;
  if (age >= 85) return old;
  return age < adultAge ? child : young;
}
