// The terms on the Valley Trade board, in words: the towns' offers, a reservation under review, and a contract's state.

import type { ContractView, TradeDirection, TradeOffer } from "../../../api/trade";
import { counted, escapeHtml } from "../../../core/text";
import { figures, note, table } from "../markup";
import { itemName } from "./stand";
import { penniesText, sentences, tradeReasonText, tradeTimeText, tradeTitle } from "./trade-words";

export interface Reservation {
  offer: TradeOffer;
  direction: TradeDirection;
  qty: number;
  deadlineAt: number;
}

const underWay = new Set(["queued", "blocked", "in_transit", "returning"]);

export function offersTable(offers: readonly TradeOffer[]): string {
  const price = (pennies: number) => (pennies > 0 ? penniesText(pennies) : "Unavailable");
  const rows = offers.map((offer) => {
    const fees = `${penniesText(offer.feeBase)} + ${penniesText(offer.feeUnit)}/lot per shipment`;
    const route =
      (tradeReasonText(offer.cause) || "Route open") + (offer.sellOK ? "" : `; ${tradeReasonText(offer.sellCause)}`);
    return [
      escapeHtml(offer.name) + note(itemName(offer.item)),
      offer.stock,
      price(offer.askPennies),
      price(offer.bidPennies),
      escapeHtml(offer.carrierName) + note(`${offer.travelHours}h travel + queue; ${fees}`) + note(route),
    ];
  });
  return table(
    ["Town / food", ...["Town stock", "Import / lot", "Export / lot"].map(figures), "Carrier / route"],
    rows,
  );
}

export function reviewText({ offer, direction, qty, deadlineAt }: Reservation): string {
  const goods = qty * (direction === "buy" ? offer.askPennies : offer.bidPennies);
  const hauling = offer.feeBase + qty * offer.feeUnit;
  const money =
    direction === "buy"
      ? `Pay now: ${penniesText(goods)} goods. Hauling ${penniesText(hauling)}; total wallet payment ${penniesText(goods + hauling)}.`
      : `Town payment reserved: ${penniesText(goods)} goods. Hauling if shipped together: ${penniesText(hauling)}, paid from your wallet; net ${penniesText(goods - hauling)}. Separate parts each pay a base fee.`;
  return `${money} Arrival due ${tradeTimeText(deadlineAt)}.`;
}

export function contractLines(order: ContractView): string {
  const { qty, delivered, remaining, returned, cancelled, closeCause } = order;
  const title = `${order.direction === "buy" ? "Import" : "Export"} ${itemName(order.item)}: ${counted(qty, "lot")} - ${order.status}`;
  const description = sentences(
    `${tradeTitle(order.nodeId)} - due ${tradeTimeText(order.deadlineAt)} (arrival deadline).`,
    `${delivered}/${qty} accepted; ${remaining} not shipped; ${returned} returned; ${cancelled} released.`,
    `Price ${penniesText(order.unitPennies)}/lot; paid export proceeds ${penniesText(order.paidPennies)}.`,
    closeCause !== null && `${tradeReasonText(closeCause)}.`,
  );
  return `<div class="t">${escapeHtml(title)}</div>${note(description)}${order.shipments.map(shipmentLine).join("")}`;
}

function shipmentLine({ qty, status, cause, routeCause, etaAt }: ContractView["shipments"][number]): string {
  const parts = [`${counted(qty, "lot")}: ${status.replaceAll("_", " ")}`];
  if (routeCause || cause) parts.push(tradeReasonText(routeCause || cause));
  if (etaAt !== null) parts.push(`estimated arrival ${tradeTimeText(etaAt)}`);
  else if (underWay.has(status)) parts.push("ETA waits for route / carrier");
  return `<div>${escapeHtml(parts.join(" - "))}</div>`;
}
