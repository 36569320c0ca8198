// The daily trade report: what the last market close did to the town's food, its homes, its traders and its air.

import type { SimApi } from "../../../api/sim";
import type {
  PricedStapleGood,
  ShipmentDelay,
  StapleGood,
  SupermarketReport,
  SupplierReport,
  TradeEffectsView,
  TradePostRecord,
} from "../../../api/trade";
import { isFiniteNumber } from "../../../core/json";
import { finiteOr, nonNegativeWhole } from "../../../core/math";
import { escapeHtml, formatDollars } from "../../../core/text";
import { bold, figures, folded, heading, note, paragraph, styled, table } from "../markup";
import { arrivalText, hoursText, quantityText, sentences, tradeTitle } from "./trade-words";

const foodsShown = 6;
const loadsShown = 5;
const storiesShown = 3;

const statusWords: ReadonlyMap<string, string> = new Map([
  ["struggling", "Struggling"],
  ["bankrupt", "Out of business"],
  ["ok", "Open"],
  ["", "Open"],
]);

const tableHelp =
  "The counter price is what Harvest Market is asking now. Any percent under it is the thin-shelf extra from last midnight, and it is set again the next midnight. Right now and On a truck now are this moment. A truck unloads into the buyer's warehouse. The shelf is restocked only when the shop buys that food.";

/** With `brief`, the foods' figures stand alone, and all that explains or follows them is folded away. */
export function tradeReportHTML(sim: Pick<SimApi, "tradeEffects">, brief = false): string {
  const view = sim.tradeEffects.view();
  if (!view.authoritative || !(view.day > 0)) {
    return (
      heading("Valley trade") +
      paragraph("The first market day has not closed. Check back after the next shopping and delivery report.", "mut")
    );
  }
  const title = heading(`Valley trade · day ${view.day}`);
  const help = paragraph(tableHelp, "desc");
  const rest = afterTheFoods(view);
  if (!brief) return title + help + foodsTable(view, true) + rest;
  const reasons = shownFoods(view).map(({ good, why }) => paragraph(`${tradeTitle(good.item)}: ${why}`, "desc"));
  return title + foodsTable(view, false) + folded("trade-rest", "The whole report", help + reasons.join("") + rest);
}

function afterTheFoods(view: TradeEffectsView): string {
  const { missedHomes, underCover, note: homesNote } = view.households;
  return [
    heading("Homes at last close"),
    paragraph(`Missed a meal: ${missedHomes}. Below two days of food: ${underCover}.`),
    paragraph(homesNote, "desc"),
    deliveries(view.delays),
    supermarket(view.business),
    supplier(view.supplier),
    haulingAndAir(view),
    stories(view.posts),
  ].join("");
}

function shownFoods({ goods, live }: TradeEffectsView) {
  return goods.slice(0, foodsShown).map((good) => {
    const now = live.find(({ item }) => item === good.item);
    return { good, now, why: tradeGoodWhy(good, now) || "In good supply at last close." };
  });
}

function foodsTable(view: TradeEffectsView, withReasons: boolean): string {
  const rows = shownFoods(view).map(({ good, now, why }) => [
    escapeHtml(tradeTitle(good.item)),
    counterPrice(good),
    shelfAtClose(good),
    shelfNow(now ?? good),
    now && now.inbound > 0 ? `${quantityText(now.inbound)}, ${arrivalText(now.etaHours).toLowerCase()}` : "None",
    ...(withReasons ? [note(why)] : []),
  ]);
  const columns = [
    "Food",
    ...["Counter price", "Shelf at last close", "Right now", "On a truck now"].map(figures),
    ...(withReasons ? ["Why"] : []),
  ];
  return `<div class="foods">${table(columns, rows)}</div>${theRest(view.goods, foodsShown, "foods")}`;
}

function counterPrice({ counter, factor, onShelf }: PricedStapleGood): string {
  const over = Math.round((factor - 1) * 100);
  const price = isFiniteNumber(counter) ? formatDollars(counter) : "";
  if (!(over > 0)) return price || "Usual";
  return `${price}<div class="desc">${styled("down", `${over}% above a full ${onShelf ? "shelf" : "port"}, from last close`)}</div>`;
}

function shelfAtClose({ onShelf, shelf, demand }: StapleGood): string {
  if (!onShelf) return "Not sold here";
  return isFiniteNumber(shelf) ? `${quantityText(shelf)} of ${quantityText(demand)}` : "—";
}

function shelfNow({ onShelf, shelf, coverage }: StapleGood): string {
  if (onShelf) return isFiniteNumber(shelf) ? quantityText(shelf) : "—";
  return isFiniteNumber(coverage) ? `${Math.max(0, coverage).toFixed(1)} days of regional demand` : "At the ports";
}

function tradeGoodWhy(good: StapleGood, now: StapleGood | undefined): string {
  return sentences(
    good.lateWhy,
    !good.onShelf && "Fish is landed at the ports. It is not on the Harvest Market shelf.",
    now !== undefined && sinceTheClose(good, now),
  );
}

function sinceTheClose(good: StapleGood, now: StapleGood): string {
  if (now.inbound > 0) {
    return `${quantityText(now.inbound)} on the truck ${arrivalText(now.etaHours).toLowerCase()}. That load arrives at the buyer's warehouse, not on the shelf. Today's counter price stays the one already posted.`;
  }
  if (!good.onShelf || good.shelf === null || now.shelf === null) return "";
  const [held, holds] = [quantityText(good.shelf), quantityText(now.shelf)];
  return held === holds ? "" : `The shelf held ${held} at last close and holds ${holds} now.`;
}

function deliveries(delays: readonly ShipmentDelay[]): string {
  const cards = delays.slice(0, loadsShown).map((load) => {
    const title = [
      tradeTitle(load.sellerId),
      tradeTitle(load.item),
      quantityText(load.qty),
      tradeTitle(load.carrierId),
    ];
    const hauling = `Hauling ${load.paid ? "paid" : "quoted"} ${wholePennies(load.feePennies)}.`;
    return `<div class="contract"><div class="grow">
      ${bold(title.join(" · "))} ${styled("mut", load.shipmentId)}<div>${escapeHtml(load.why)}</div>
      ${note(sentences(`${arrivalText(load.etaHours)}.`, load.whoPays, hauling))}
    </div></div>`;
  });
  const list = cards.join("") || paragraph("No named load is waiting or on the road.", "mut");
  return heading("Deliveries") + list + theRest(delays, loadsShown, "loads");
}

function supermarket(shop: SupermarketReport): string {
  const status = shop.closed ? "Shut" : (statusWords.get(shop.status) ?? shop.status);
  const line = sentences(
    `${status}. ${nonNegativeWhole(shop.employees)} working, ${nonNegativeWhole(shop.targetStaff)} expected.`,
    `Staple sales ${formatDollars(shop.stapleSales)}. Paid Northline ${formatDollars(shop.stapleImports)}.`,
    `Till ${formatDollars(shop.cash)}.`,
  );
  return heading(tradeTitle(shop.name) || "Harvest Market") + paragraph(line) + paragraph(shop.note, "desc");
}

function supplier({ id, name, cashPennies, reservedPennies, budgetLeftPennies, note: remark }: SupplierReport): string {
  const line = `${tradeTitle(name || id)}. ${wholePennies(cashPennies)} free, ${wholePennies(reservedPennies)} set aside, ${wholePennies(budgetLeftPennies)} of today's buying money left.`;
  return heading(tradeTitle(name) || "Northline Foods") + paragraph(line) + paragraph(remark, "desc");
}

function haulingAndAir({ transport, emissions }: TradeEffectsView): string {
  const { feePennies } = transport;
  const { hours } = emissions;
  const hauling =
    feePennies > 0 ? `Hauling since last close: ${wholePennies(feePennies)}.` : "No hauling fee since last close.";
  const tonnes = finiteOr(hours * emissions.tonnesPerHour).toFixed(2);
  const exhaust =
    hours > 0
      ? `Delivery trucks spent ${hoursText(hours)} on the Dazediraz road, about ${tonnes} tonnes of exhaust at the market door.`
      : "No delivery truck was on the Dazediraz road since last close.";
  return (
    paragraph(sentences(hauling, transport.note)) +
    heading("Air along the Dazediraz road") +
    paragraph(sentences(exhaust, emissions.note))
  );
}

function stories(posts: readonly TradePostRecord[]): string {
  if (posts.length === 0) return "";
  const headlines = posts.slice(-storiesShown).map(({ headline }) => `<p>${bold(headline)}</p>`);
  return heading("In the paper") + headlines.reverse().join("") + theRest(posts, storiesShown, "stories");
}

function theRest(list: readonly unknown[], shown: number, noun: string): string {
  return list.length > shown ? paragraph(`and ${list.length - shown} more ${noun}`, "desc") : "";
}

function wholePennies(pennies: number): string {
  return formatDollars(Math.trunc(pennies) / 100);
}
