// The words and number forms of the trade board and of its reports.

import type { Staple } from "../../../api/trade";
import { isFiniteNumber } from "../../../core/json";
import { finiteOr, roundTo } from "../../../core/math";
import { counted, formatCents } from "../../../core/text";

// biome-ignore format: table
const tradeReasonTexts: ReadonlyMap<string, string> = new Map([
  ["storm", "Storm: carrier is holding cargo"],
  ["deep_snow", "Deep snow: carrier is holding cargo"],
  ["route_closed", "Route closed: waiting for reopening"],
  ["town_closed", "Town closed: waiting for reopening"],
  ["carrier_queue", "Waiting for the shared carrier"],
  ["carrier_missing", "Carrier unavailable: cargo is held"],
  ["deadline", "Deadline passed"],
  ["cancelled", "Cancelled by you"],
  ["insufficient_funds", "Town has insufficient buying funds"],
  ["insufficient_stock", "Town stock is short"],
  ["no_room", "Town has no storage room"],
  ["closed", "Town is closed"],
  ["whole_lots_only", "Enter a whole number of lots"],
  ["bad_deadline", "Choose a future quarter-hour deadline within seven days"],
  ["insufficient_player_cash", "Your wallet cannot cover this payment and hauling"],
  ["insufficient_bag_goods", "Your Farm bag does not contain those whole units"],
  ["contract_closed", "This contract is closed"],
  ["bag_full", "Make room in your bag first"],
  ["nothing_to_collect", "No goods or credit are ready to collect"],
  ["book_full", "Trade book limit reached"],
]);

// biome-ignore format: table
const tradeTitles: ReadonlyMap<string, string> = new Map(Object.entries({
  milk: "Milk", carrot: "Carrots", potato: "Potatoes", fish: "Fish", alderford: "Alderford", port_alder: "Port Alder",
  northline: "Northline Foods", west_ridge: "West Ridge Haul", harbor_box: "Harbor Box Line", supermarket: "Harvest Market",
}));

/** The foods that the broker trades and the supermarket shelves. */
export const shelvedFoods: readonly Staple[] = ["milk", "carrot", "potato"];

export function tradeReasonText(code: string | null): string {
  return code ? (tradeReasonTexts.get(code) ?? code.replaceAll("_", " ")) : "";
}

/** The name of a food, a town or a carrier. */
export function tradeTitle(id: string): string {
  return tradeTitles.get(id) ?? id;
}

export function penniesText(pennies: number): string {
  return formatCents(pennies / 100);
}

/** "day 1, 03:15". */
export function tradeTimeText(totalHours: number): string {
  const minutes = Math.round(totalHours * 60);
  const twoDigits = (count: number) => String(count).padStart(2, "0");
  return `day ${Math.floor(minutes / 1440) + 1}, ${twoDigits(Math.floor(minutes / 60) % 24)}:${twoDigits(minutes % 60)}`;
}

/** Up to three decimals. */
export function quantityText(quantity: number): string {
  return String(roundTo(finiteOr(quantity), 3));
}

export function hoursText(hours: number): string {
  return counted(roundTo(finiteOr(hours), 2), "hour");
}

/** "Due in 2.5 hours", without a full stop. */
export function arrivalText(etaHours: number | null): string {
  if (!isFiniteNumber(etaHours)) return "No arrival time yet";
  return etaHours <= 0 ? "Due now" : `Due in ${hoursText(etaHours)}`;
}

/** Those of the sentences that are not empty. */
export function sentences(...parts: (string | false)[]): string {
  return parts.filter(Boolean).join(" ");
}
