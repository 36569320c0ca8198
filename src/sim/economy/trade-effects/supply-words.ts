// The sentences of the trade report: why a load is late, and how the shop and its supplier stand.

import type { HouseholdSupply, RegionalGood, SupermarketReport, TradeNode } from "../../../api/trade";
import { ownValue } from "../../../core/json";
import { capitalize, counted, formatDollars, formatPennies } from "../../../core/text";
import type { Shipment } from "../freight/freight-state";
import type { RegionalState } from "../regional/regional-state";

// biome-ignore format: table
const tradeLabels: Readonly<Record<string, string>> = {
  milk: "milk", carrot: "carrots", potato: "potatoes", fish: "fish",
  alderford: "Alderford", port_alder: "Port Alder", northline: "Northline Foods",
  west_ridge: "West Ridge Haul", harbor_box: "Harbor Box Line",
};

/** A good, a node or a carrier, as it stands in a sentence. */
export function tradeLabel(key: string): string {
  // A key that is not in the table comes back unchanged, so an unknown item still gives a readable
  // sentence and an empty id stays empty for partiesOf to replace.
  return ownValue(tradeLabels, key) ?? key;
}

/**
 * The checks run in order and the first match wins: a blocked load, a queued one, a load on the
 * valley road by the clock, a truck going home, and last a load still outside the valley. The
 * first two go through `delayed`, which adds what the delay means for the shelf or the buyer. The
 * later ones describe a load that is moving or has arrived.
 */
export function delayReason(shipment: Shipment, now: number): string {
  const { status, reason, item, localAt, deliverAt } = shipment;
  const { seller, buyer, carrier } = partiesOf(shipment);
  // Only what Northline buys can reach the Harvest Market shelf, and fish is left out even then.
  // The flag picks both the closing sentence here and the detail in delayDetail.
  const forShelf = shipment.buyerId === "northline" && item !== "fish";
  const delayed = (why: string) => `${seller} load delayed: ${why}. ${delayDetail(item, buyer, forShelf)}`;
  const payment = shipment.paid ? `${buyer} already paid delivery.` : `${buyer} pays delivery.`;

  if (status === "blocked") {
    // Lack of money is named before the other two causes because it lies with the buyer and not
    // with the truck. A block with any reason but these two falls to the carrier not having taken
    // the load.
    if (reason === "insufficient_funds") return delayed(`${buyer} cannot pay the hauler from cash on hand`);
    return delayed(reason === "capacity" ? "it is too large for one truck" : `${carrier} has not taken it`);
  }
  if (status === "queued") return delayed(`${carrier} is busy; ${buyer} pays delivery`);
  // The road is judged by the hours and not by the status. The start counts and the end does not:
  // with localAt 23 and deliverAt 24.5, a load is on the road at 24 but no longer at 24.5. Both
  // hours may be null, so they are tested before they are compared.
  if (forShelf && localAt !== null && deliverAt !== null && localAt <= now && deliverAt > now) {
    return (
      `${seller} load is on the Dazediraz road to the Harvest Market dock. ` +
      `It unloads into the buyer's warehouse, not onto the shelf. ${payment}`
    );
  }
  if (status === "returning") return `${carrier} is heading back. The goods stay with ${buyer}.`;
  if (forShelf) return `${seller} load is still outside the valley. ${payment}`;
  return `${seller} load is still outside the valley, for ${buyer}. It does not restock Harvest Market. ${payment}`;
}

/**
 * The `paid` flag alone decides between money already spent and a fee that is only quoted, so the
 * report does not present a quote as a cost.
 */
export function whoPays(shipment: Shipment): string {
  const { seller, buyer, carrier } = partiesOf(shipment);
  if (shipment.paid) return `${buyer} already paid ${seller} and ${carrier} when the truck picked up.`;
  return `${buyer} pays ${seller} and ${carrier} when the truck picks up. The fee is still a quote.`;
}

/** Why nothing is on the way for a shelf that is thin. */
export function noTruckReason({ nodes }: RegionalState, item: RegionalGood): string {
  // The causes go from the widest to the narrowest. A closed warehouse explains an empty road
  // whatever the towns do, and both towns must be shut before they are blamed, since one open
  // seller could still load a truck.
  if (nodes.northline.closed) return "Northline Foods is shut, so nothing leaves the warehouse.";
  if (nodes.alderford.closed && nodes.port_alder.closed) {
    return "Alderford and Port Alder are both shut, so no restock truck was sent.";
  }
  if (nodes.northline.cashPennies <= 0) return "Northline Foods has no free cash, so no hauler was hired.";
  return `No ${tradeLabel(item)} for Harvest Market is on a truck yet.`;
}

/**
 * The parameter type leaves out `note`, so the text can be made from the figures before the report
 * is complete. Closure is tested first: a firm that is both shut and bankrupt is described as
 * shut.
 */
export function supermarketNote(report: Omit<SupermarketReport, "note">): string {
  const { name, closed, status, employees } = report;
  const sales = formatDollars(report.stapleSales);
  const imports = formatDollars(report.stapleImports);
  if (closed) {
    return (
      `${name} is shut. Staple sales were ${sales} and the payment to Northline Foods was ${imports}. ` +
      `${counted(employees, "person", "people")} ${employees === 1 ? "remains" : "remain"} on the books.`
    );
  }
  const takings = `It took in ${sales} on milk, carrots and potatoes and paid Northline Foods ${imports}`;
  const till = `The till holds ${formatDollars(report.cash)}. ${counted(employees, "person", "people")} ${employees === 1 ? "is" : "are"} working, and ${report.targetStaff} were expected.`;
  // A bankrupt shop gets the same takings and till, but without the words about food in the
  // warehouse that follow for a shop still trading.
  if (status === "bankrupt") return `${name} is out of business. ${takings}. ${till}`;
  return `${name} is ${status === "struggling" ? "struggling" : "open"}. ${takings} for food already in the warehouse. ${till}`;
}

/**
 * Closure comes before the empty purse, because a shut warehouse sells nothing however much cash
 * it holds. Free and reserved pennies are told apart: the reserved part belongs to loads already
 * ordered.
 */
export function supplierNote({ closed, cashPennies, reservedPennies, budgetLeftPennies }: TradeNode): string {
  if (closed) return "Northline Foods is shut. The warehouse is not selling, and no restock truck leaves.";
  if (cashPennies === 0)
    return "Northline Foods has no free cash, so it cannot pay a town or a hauler until money comes in.";
  return (
    `Northline Foods has ${formatPennies(cashPennies)} free and ${formatPennies(reservedPennies)} set aside for loads ` +
    `already ordered. ${formatPennies(budgetLeftPennies)} of today's buying money is still open.`
  );
}

export function haulingNote(feePennies: number): string {
  if (feePennies === 0) return "No hauling fee was paid today. A quoted fee is not money spent.";
  return `Hauling cost ${formatPennies(feePennies)} today. It was paid when the trucks picked up, and it is not charged again.`;
}

/**
 * Homes that went without outrank homes that are low: if even one home missed a staple, the pantry
 * sentence is left out. With 0 missed and 3 under cover, both the good news and the low pantries
 * are told.
 */
export function householdsNote({ missedHomes, underCover }: HouseholdSupply): string {
  if (missedHomes > 0) return `${counted(missedHomes, "home")} missed today's milk, carrots or potatoes.`;
  const allAte = "No home missed today's milk, carrots or potatoes.";
  if (underCover === 0) return allAte;
  // The verb is passed with the noun so that both change together: "1 home has", "2 homes have".
  return `${allAte} ${counted(underCover, "home has", "homes have")} less than two days in the pantry, and still ate.`;
}

/**
 * The fallback uses || and not ??, because tradeLabel answers an empty id with an empty string,
 * which ?? would let through into the sentence.
 */
function partiesOf({ sellerId, buyerId, carrierId }: Shipment) {
  return {
    seller: tradeLabel(sellerId) || "That town",
    buyer: tradeLabel(buyerId) || "The buyer",
    carrier: tradeLabel(carrierId) || "The hauler",
  };
}

/**
 * Fish is tested first, since `forShelf` is false for it and it would otherwise get the sentence
 * for another buyer's load.
 */
function delayDetail(item: string, buyer: string, forShelf: boolean): string {
  if (item === "fish") return "Fish at the ports is scarce. It is not a Harvest Market shelf load.";
  if (forShelf) return `${capitalize(tradeLabel(item))} shelves are thin.`;
  return `That ${tradeLabel(item)} is for ${buyer}, not the Harvest Market shelf.`;
}
