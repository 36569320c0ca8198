// What the game reads of the shelf and the larders.

import type { LocalMarketView, StapleAmounts, StaplesApi } from "../../../api/trade";
import { roundTo } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { newStapleBook } from "./local-market-state";
import { homePantry, migrateHomePantries } from "./pantries";
import { shelfStock, supermarketFirm } from "./shelf";
import { larderStaples, perStaple, roundStaples } from "./staples";

/**
 * Builds the object through which the game reads the staples and reaches the home larders, with
 * each call working on the one context given here. The local view is put together by localView
 * from the day's book, the shop's live shelf and the sum of the larders, without changing any of
 * them. Pantry handles and the move of fridges are passed on to the pantries code, the move by way
 * of views.operation.
 */
export function makeStaplesApi(ctx: SimContext): StaplesApi {
  const { views } = ctx;
  return {
    localView: views.keep(() => localView(ctx.S)),
    homePantry: (homeId) => homePantry(ctx, homeId),
    migrateHomePantries: views.operation((fridges, previous) => migrateHomePantries(ctx, fridges, previous)),
  };
}

function localView(state: SimState): LocalMarketView {
  const { localMarket } = state;
  const shop = supermarketFirm(state);
  const stock = shelfStock(shop);
  // With no book yet, a new one of day 0 supplies the figures but is not stored. The phase is read
  // from the state itself, so it still says "none".
  const book = localMarket.book ?? newStapleBook(0);
  const larders = Object.values(localMarket.larders);
  const { shortages } = book;
  return {
    day: book.day,
    phase: localMarket.book?.phase ?? "none",
    supplier: { ...localMarket.supplier },
    staples: [...larderStaples],
    stock: shown(stock),
    openingStock: shown(book.openingStock),
    closingStock: shown(book.phase === "closed" ? book.closingStock : stock),
    consumption: shown(book.consumption),
    householdConsumption: shown(book.householdConsumption),
    spoilage: shown(book.spoilage),
    supply: shown(book.supply),
    supplyShort: shown(book.supplyShort),
    shortages: {
      units: shown(shortages.units),
      pennies: shortages.pennies,
      homes: Object.keys(shortages.homes).length,
      unfed: shown(shortages.unfed),
    },
    externalAccounts: book.externalAccounts.map((line) => ({ ...line, units: roundTo(line.units, 6) })),
    revenuePennies: book.revenuePennies,
    importPennies: book.importPennies,
    spentPennies: book.spentPennies,
    importBudgetPennies: book.importBudgetPennies,
    closedShop: localMarket.book?.closedShop ?? shop?.closed ?? false,
    larder: shown(perStaple((staple) => larders.reduce((sum, larder) => sum + larder[staple], 0))),
  };
}

/**
 * Rounding to six places drops floating-point tails, so 0.1 + 0.2 shows as 0.3. The result is a
 * new object, so a reader cannot change the book through it.
 */
function shown(amounts: StapleAmounts): StapleAmounts {
  return roundStaples(amounts, 6);
}
