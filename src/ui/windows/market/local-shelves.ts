// "Local Shelves": the supermarket's milk, carrots and potatoes against the households' two days of shopping.

import type { SimApi } from "../../../api/sim";
import type { LocalMarketView, Staple } from "../../../api/trade";
import { escapeHtml } from "../../../core/text";
import { figures, heading, note, paragraph, table } from "../markup";
import { quantityText, sentences, shelvedFoods } from "./trade-words";

export function localShelvesHTML({ market, firms }: Pick<SimApi, "market" | "firms">): string {
  const view = market.localView();
  const tallied =
    view.day > 0 ? `Household shopping on day ${view.day}.` : "Household shopping has not been tallied yet.";
  const amounts = [view.stock, view.consumption, view.shortages.units, view.supply];
  const rows = shelvedFoods.map((food) => [
    escapeHtml(market.label(food)) + note(market.produce.find(({ item }) => item === food)?.unit ?? ""),
    ...amounts.map((units) => quantityText(soundAmount(units[food]))),
    note(whyShort(view, food)),
  ]);
  const counts = ["On shelf now", "Bought for homes", "Still needed at home", "Supplier refill"].map(figures);
  return (
    heading(`${firms.supermarket?.name || "Harvest Market"} · Local shelves`) +
    paragraph(
      `${tallied} Supplier: ${view.supplier.name || "the supplier"}. Refills arrive after household shopping.`,
    ) +
    table(["Food", ...counts, "Why food is short"], rows) +
    paragraph(
      "Households shop for two days of milk, carrots and potatoes. Still needed is the food missing from that two-day supply at the last shopping round. Refills shown are food brought into the shop, ready for later purchases.",
      "desc",
    )
  );
}

function whyShort(view: LocalMarketView, food: Staple): string {
  const reasons = sentences(
    view.closedShop
      ? "The shop was closed for household shopping."
      : !soundAmount(view.stock[food]) && "The shelf is empty.",
    soundAmount(view.shortages.units[food]) > 0 && "Some homes have less than two days of this food.",
    soundAmount(view.supplyShort[food]) > 0 &&
      (soundAmount(view.importBudgetPennies) > 0
        ? "The supplier refill left the shelf below its usual stock."
        : "No refill money was available."),
  );
  return reasons || "Food is available for the next shop.";
}

function soundAmount(amount: number): number {
  return amount > 0 && amount <= Number.MAX_SAFE_INTEGER ? amount : 0;
}
