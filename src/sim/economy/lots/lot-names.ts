// What a new business on a lot is called, and who owns it.

import { fnv1a } from "../../../core/hash";
import { isBuildingSite } from "../../common/lot-lists";
import { nameOfHash, ownerFirstNames } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { freeName } from "../../people/citizens/free-name";

export function pickUnusedName(ctx: SimContext, names: readonly string[]): string {
  const { usedNames } = ctx.S.growth;
  const unused = names.filter((name) => !usedNames.includes(name));
  const free = names.filter((name) => !isNameInUse(ctx.S, name));
  const name = ctx.rngE.pick([unused, free, names].find(({ length }) => length > 0) ?? names);
  usedNames.push(name);
  return name;
}

/** Whether a business that is open or being built bears this name. */
export function isNameInUse({ firms, growth }: SimState, name: string): boolean {
  const bearsIt = (each: { name: string | null }) => each.name === name;
  return (
    Object.values(firms).some((firm) => !firm.closed && bearsIt(firm)) ||
    Object.values(growth.lots).some((lot) => isBuildingSite(lot) && bearsIt(lot))
  );
}

/** Drawn from the key, the use and the valley alone. The key is a lot's id, with the day added for a successor. */
export function lotOwnerName(ctx: SimContext, key: string, use: string): string {
  return freeName(ctx.S, nameOfHash(fnv1a(`${key}:${use}:${ctx.S.seed}`), ownerFirstNames, 7));
}

/** Who is behind the firm that stands on a lot. */
export function ownerOfLot({ growth, firms }: SimState, lotId: string): string | null {
  return growth.lots[lotId].owner ?? firms[lotId].ceo;
}
