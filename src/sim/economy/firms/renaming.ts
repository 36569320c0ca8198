// New owners give a firm a new name and a new chief. The news is written with the founding names, so the town keeps
// a list of what each of them is called now.

import type { Firm } from "../../../api/firms";
import { firmBrandWords, firmCeoCastKeys, successorFirmNames } from "../../common/core-firm-table";
import { cast } from "../../common/names";
import type { SimContext } from "../../kernel/context";

type Rename = [old: string, current: string];

// biome-ignore format: list
const chiefFirstNames = [
  "Adrian", "Beatrice", "Conrad", "Delphine", "Everett", "Helena", "Lionel", "Marguerite", "Preston", "Renata",
  "Sterling", "Vivian",
];
// biome-ignore format: list
const chiefSurnames = [
  "Ashworth", "Blackwell", "Castellan", "Drummond", "Fairbanks", "Lindqvist", "Marchetti", "Pemberton", "Thackeray",
  "Wexford",
];

/** A firm that has used up its successors' names keeps the one that it has. */
export function renameFirm({ S: state, rngE }: SimContext, firm: Firm): void {
  const { id, name: oldName, ceo: oldChief } = firm;
  const unused = successorFirmNames[id]?.filter(([name]) => name !== oldName && !state.formerNames?.includes(name));
  if (!unused?.length) return;
  const [name, brandWord] = rngE.pick(unused);
  const chief = `${rngE.pick(chiefFirstNames)} ${rngE.pick(chiefSurnames)}`;
  state.formerNames = [...(state.formerNames ?? []), oldName];
  firm.name = name;
  firm.formerly = oldName;
  firm.ceo = chief;
  firm.ownerTitle = `head of ${name}`;

  state.renames ??= [];
  const { renames } = state;
  const founder = firmCeoCastKeys[id];
  if (founder) {
    passOn(renames, oldChief, chief);
    point(renames, cast[founder].name, chief);
  }
  passOn(renames, oldName, name);
  point(renames, oldName, name);
  const foundingWord = firmBrandWords[id];
  if (foundingWord && brandWord) point(renames, foundingWord, brandWord);
}

/** Whatever was last called `before` is now called `current`. */
function passOn(renames: Rename[], before: string | null, current: string): void {
  for (const pair of renames) if (pair[1] === before) pair[1] = current;
}

function point(renames: Rename[], old: string, current: string): void {
  const pair = renames.find(([text]) => text === old);
  if (pair) pair[1] = current;
  else renames.push([old, current]);
}
