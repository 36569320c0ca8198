// The farmhands of a new town, and those of a saved one checked.

import type { Farmhand, FarmhandQuit, FarmhandReceipt } from "../../../api/growth";
import type { SimContext } from "../../kernel/context";
import type { SavedModule } from "../../kernel/saved-module";
import { addMissing, aFlag, aNumber, aText, like, listOf, maybe, oneOf, recordOf } from "../../kernel/saved-shape";
import type { FarmhandsState, WageDue } from "./farmhands-state";
import { farmhandRoles, newFarmhandRecords } from "./farmhands-state";

/**
 * Both records are built anew on each call, so two towns never share an array such as hands or
 * receipts. Whatever the state held under farmhands and farmJob is replaced whole, not merged.
 */
export function initFarmhands(ctx: SimContext): void {
  Object.assign(ctx.S, newFarmhandRecords());
}

// biome-ignore format: table
const savedHand = recordOf<Farmhand>(
  { name: aText, role: oneOf(Object.keys(farmhandRoles)), present: aFlag, lastPayDay: maybe(aNumber) },
  "cid", "wage", "skill", "reliability", "hiredDay", "unpaid", "days", "work",
);

/**
 * In each recordOf the object gives the fields that need their own check, and the strings after it
 * name the number fields. The pay days are wrapped in maybe because they stay null until the first
 * midnight. Roles are checked against the keys of farmhandRoles, so a role added there is accepted
 * here too.
 */
export const savedFarmhands: SavedModule = {
  migrate: (ctx) => addMissing(ctx.S, newFarmhandRecords()),
  shape: {
    farmJob: like(newFarmhandRecords().farmJob),
    farmhands: recordOf<FarmhandsState>(
      {
        hands: listOf(savedHand),
        hist: listOf(aNumber),
        quits: listOf(recordOf<FarmhandQuit>({ name: aText, why: aText }, "day")),
        pendingPay: listOf(recordOf<WageDue>({ name: aText }, "cid", "wage", "day")),
        receipts: listOf(
          recordOf<FarmhandReceipt>({ name: aText, paid: aFlag }, "day", "cid", "owed", "gross", "tax", "net"),
        ),
        payrollDay: maybe(aNumber),
      },
      "payrollToday",
      "payrollTotal",
    ),
  },
};
