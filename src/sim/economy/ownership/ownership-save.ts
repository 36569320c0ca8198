// The player's businesses in a saved town.

import type { FirmOwnership, LegacyLine, OwnerDials, SaleOffer } from "../../../api/ownership";
import type { SavedModule } from "../../kernel/saved-module";
import {
  addMissing,
  aFlag,
  aList,
  aNumber,
  aRecord,
  aText,
  listOf,
  mapOf,
  maybe,
  oneOf,
  recordOf,
  satisfying,
} from "../../kernel/saved-shape";
import type { Escrow, HeldLoan, Ownership } from "./ownership-state";
import { newOwnership } from "./ownership-state";
import { dialSettings } from "./ownership-tables";

const dials = recordOf<OwnerDials>({
  strategy: oneOf(dialSettings.strategy),
  price: oneOf(dialSettings.price),
  wage: oneOf(dialSettings.wage),
  cut: oneOf(dialSettings.cut),
  hire: oneOf(dialSettings.hire),
  staff: satisfying((staff) => staff === "auto" || Number.isFinite(staff)),
  rival: maybe(aText),
  special: maybe(aText),
});

const ownedFirm = recordOf<FirmOwnership>({
  dials: maybe(dials),
  aiDials: maybe(recordOf<OwnerDials>({ price: oneOf(dialSettings.price), wage: oneOf(dialSettings.wage) })),
  aiPrice: maybe(oneOf(["low"])),
  boughtFor: maybe(aNumber),
  playerLoan: maybe(aNumber),
  paidOut: maybe(aNumber),
  askPrice: maybe(aNumber),
  askCounter: maybe(aNumber),
  ownerRel: maybe(aNumber),
  cleanF: maybe(aNumber),
});

const ownership = recordOf<Ownership>(
  {
    owned: listOf(aText),
    sales: mapOf(aRecord),
    debts: mapOf(recordOf<HeldLoan>({}, "face", "paid", "day", "interest")),
    offers: mapOf(recordOf<SaleOffer>({ buyer: aText }, "price", "day", "until")),
    laidOff: mapOf(listOf(aNumber)),
    legacy: listOf(recordOf<LegacyLine>({ text: aText }, "day")),
    flags: aRecord,
    hist: aList,
    buyLocal: aFlag,
    escrow: maybe(
      mapOf(
        recordOf<Escrow>(
          { prevStatus: oneOf(["closed", "abandoned"]), prevUse: maybe(aText), prevName: maybe(aText) },
          "paid",
        ),
      ),
    ),
  },
  "earned",
  "earnedToday",
  "companyShare",
);

export const savedOwnership: SavedModule = {
  migrate: (ctx) => addMissing(ctx.S, { own: newOwnership() }),
  shape: { own: ownership, firms: mapOf(ownedFirm) },
};
