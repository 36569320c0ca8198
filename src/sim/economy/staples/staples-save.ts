// The larders and the staples' book in a saved town.

import type { StapleAmounts } from "../../../api/trade";
import { fieldsOf, isRecord } from "../../../core/json";
import { finiteOr, nonNegativeWhole, wholeOrZero } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import { cleanedSection, recordsIn, textOr } from "../../kernel/saved-cleaning";
import type { SavedModule } from "../../kernel/saved-module";
import { aRecord, maybe, recordOf } from "../../kernel/saved-shape";
import type { IdMarks, LocalMarket, LocalMarketBook, MealTally } from "./local-market-state";
import { closedDaysKept, newLocalMarket } from "./local-market-state";
import { checkShopInventory } from "./shelf";
import { perStaple, positiveStaples, stapleSupplier } from "./staples";

/**
 * Rebuilds the local market of a saved town field by field, so that the rest of the game can rely
 * on its shape and number ranges. The cleaning starts at the section, goes down through the
 * larders, the book, the closed days and the meal tally, and ends at single purchase and supply
 * lines. Damaged values mostly fall back to zero, an empty text or a default instead of rejecting
 * the save. The shop's inventory is checked last, against the state that already holds the cleaned
 * section.
 */
export const savedLocalMarket: SavedModule = { migrate: migrateLocalMarket, shape: { localMarket: aRecord } };

function migrateLocalMarket({ S: state }: SimContext): void {
  state.localMarket = cleanedSection(state.localMarket, "localMarket", {
    fresh: newLocalMarket,
    frame: recordOf<LocalMarket>({ larders: maybe(aRecord) }),
    rebuild: sanitizeLocalMarket,
  });
  // Must follow the assignment above, because it is given the whole state and would otherwise see
  // the section as it was saved.
  checkShopInventory(state);
}

/** The ids that are marked. */
export function sanitizeMarks(saved: unknown): IdMarks {
  // Any truthy mark counts and is written back as 1, so { a: true, b: 0 } becomes { a: 1 }. Code
  // that compares a mark with 1 then works on old saves too.
  const marked = Object.entries(fieldsOf(saved)).filter(([, mark]) => mark);
  return Object.fromEntries(marked.map(([id]) => [id, 1]));
}

function sanitizeLocalMarket(saved: Record<string, unknown>): LocalMarket {
  const book = sanitizeBook(fieldsOf(saved.book));
  const larders = Object.entries(fieldsOf(saved.larders));
  // The fresh market comes first, so a field that is not rebuilt below, such as the supplier,
  // takes its new value and not the saved one. A closed book decides lastDay, which keeps the two
  // from disagreeing about the last day that was closed.
  return {
    ...newLocalMarket(),
    lastDay: book?.phase === "closed" ? book.day : nonNegativeWhole(saved.lastDay),
    larders: Object.fromEntries(larders.map(([homeId, larder]) => [homeId, positiveStaples(larder)])),
    book,
    pendingRevenue: nonNegativeWhole(saved.pendingRevenue),
    pendingImport: nonNegativeWhole(saved.pendingImport),
    days: recordsIn(saved.days)
      .slice(-closedDaysKept)
      .map((entry) => ({
        day: nonNegativeWhole(entry.day),
        revenuePennies: nonNegativeWhole(entry.revenuePennies),
        importPennies: nonNegativeWhole(entry.importPennies),
        spentPennies: nonNegativeWhole(entry.spentPennies),
      })),
    lifeMeals: isRecord(saved.lifeMeals) ? sanitizeMeals(saved.lifeMeals) : null,
  };
}

function sanitizeMeals(saved: Record<string, unknown>): MealTally {
  // A tally belongs to a real day, and days count from 1, so a missing or negative day becomes 1.
  return {
    day: Math.max(1, wholeOrZero(saved.day)),
    consumption: positiveStaples(saved.consumption),
    unfed: positiveStaples(saved.unfed),
    missedHomes: sanitizeMarks(saved.missedHomes),
  };
}

function sanitizeBook(saved: Record<string, unknown>): LocalMarketBook | null {
  const day = nonNegativeWhole(saved.day);
  // Day 0 stands for no book at all. A save without a book ends here too, and the market then
  // holds null.
  if (day === 0) return null;
  const shortages = fieldsOf(saved.shortages);
  // A phase other than "open" reads as closed, so a damaged book is not taken for one still in
  // trade. Amounts of food may be fractions and go through positiveStaples, while money is kept in
  // whole pennies.
  return {
    day,
    phase: saved.phase === "open" ? "open" : "closed",
    posted: Boolean(saved.posted),
    closedShop: Boolean(saved.closedShop),
    retailPennies: wholeStaples(saved.retailPennies),
    wholesalePennies: wholeStaples(saved.wholesalePennies),
    openingStock: positiveStaples(saved.openingStock),
    closingStock: positiveStaples(saved.closingStock),
    consumption: positiveStaples(saved.consumption),
    householdConsumption: positiveStaples(saved.householdConsumption),
    spoilage: positiveStaples(saved.spoilage),
    supply: positiveStaples(saved.supply),
    supplyShort: positiveStaples(saved.supplyShort),
    shortages: {
      units: positiveStaples(shortages.units),
      pennies: nonNegativeWhole(shortages.pennies),
      homes: sanitizeMarks(shortages.homes),
      unfed: positiveStaples(shortages.unfed),
    },
    externalAccounts: recordsIn(saved.externalAccounts).map((line) => ({
      ...lineHead(line),
      supplierId: textOr(line.supplierId, stapleSupplier.id),
      supplier: textOr(line.supplier, stapleSupplier.name),
      ...lineGoods(line),
    })),
    purchases: recordsIn(saved.purchases).map((line) => ({
      ...lineHead(line),
      citizenId: wholeOrZero(line.citizenId),
      homeId: textOr(line.homeId, ""),
      ...lineGoods(line),
    })),
    revenuePennies: nonNegativeWhole(saved.revenuePennies),
    importPennies: nonNegativeWhole(saved.importPennies),
    spentPennies: nonNegativeWhole(saved.spentPennies),
    importBudgetPennies: nonNegativeWhole(saved.importBudgetPennies),
    eaten: sanitizeMarks(saved.eaten),
    boughtBy: sanitizeMarks(saved.boughtBy),
    mealMissedHomes: sanitizeMarks(saved.mealMissedHomes),
  };
}

function wholeStaples(saved: unknown): StapleAmounts {
  // Prices are pennies and must be whole, unlike the units of food that positiveStaples lets
  // through as fractions.
  return perStaple((staple) => nonNegativeWhole(fieldsOf(saved)[staple]));
}

function lineHead(line: Record<string, unknown>) {
  return { id: textOr(line.id, ""), day: nonNegativeWhole(line.day) };
}

function lineGoods(line: Record<string, unknown>) {
  return { item: textOr(line.item, ""), units: finiteOr(line.units), pennies: nonNegativeWhole(line.pennies) };
}
