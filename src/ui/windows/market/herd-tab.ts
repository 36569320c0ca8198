// "Livestock": the herd, cow by cow.

import { escapeHtml, formatCents, formatQty } from "../../../core/text";
import { buttonsColumn, figures, paragraph, styled, table } from "../markup";
import type { Stand } from "./stand";

/** Days. */
const calfAge = 3;
/** Tonnes of CO2 equivalent a day. */
const methanePerCow = 0.25;

const herdColumns = ["Name", figures("Age"), figures("Fed"), figures("Health"), "Milk", buttonsColumn];

export function herdTab({ game, controls }: Stand): string {
  const { cows, trough } = game.farm;
  const beef = formatCents(game.sim.market.price("beef"));
  const rows = cows.map((cow) => [
    escapeHtml(cow.name),
    `${cow.age.toFixed(1)} d`,
    `${Math.round(cow.hunger * 100)}%`,
    `${Math.round(cow.health * 100)}%`,
    cow.age < calfAge ? "calf" : cow.milkReady ? styled("up", "ready") : "—",
    controls.button(`cow:${cow.id}`, "Sell for beef", () => game.sellCow(cow.id), {
      question: `Sell ${cow.name} for beef?`,
    }),
  ]);
  const methane = (cows.length * methanePerCow).toFixed(2);
  return (
    paragraph(
      `Cows graze the pasture and eat from the trough (fill it with feed, RMB). Fed cows give milk each morning. Every cow burps methane, which warms the climate. Sell a grown cow to the butcher for 4 beef (${beef} each).`,
    ) +
    (rows.length > 0
      ? table(herdColumns, rows)
      : paragraph("You have no cows. Calves are under Buy supplies.", "mut")) +
    paragraph(`Trough: ${formatQty(trough)} feed · Herd methane: ~${methane} t CO₂e/day`, "desc")
  );
}
