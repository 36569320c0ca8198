// Where the town's power comes from, as a stacked bar.

import type { PowerState } from "../../../api/power";
import { positivePart } from "../../../core/math";
import { formatFixed } from "../panels/formats";
import { mixBar } from "../panels/pieces";

/** With any shortage. Exports are taken off the coal, which goes negative when sun and wind alone pass the demand. */
export function gridMix(power: PowerState): string {
  const shortage = { name: "Shortage", colour: "var(--bad)", value: power.shortageMW };
  return mixBar(
    [...powerSources(power), shortage].map(({ name, colour, value }) => {
      const figure = `${name} ${formatFixed(value)}`;
      return { colour, value, title: `${figure} MW`, legend: value > 0.3 || name === "Coal" ? figure : "" };
    }),
  );
}

export function policyMix(power: PowerState): string {
  return mixBar(
    powerSources(power).map(({ name, colour, value }) => ({
      colour,
      value,
      legend: `${name} ${formatFixed(positivePart(value))} MW`,
    })),
  );
}

function powerSources(power: PowerState) {
  return [
    { name: "Coal", colour: "#9a8f86", value: power.coalMW - power.exportMW },
    { name: "Solar", colour: "#f0d46a", value: power.solarMW },
    { name: "Wind", colour: "#8fd0e8", value: power.windMW },
    { name: "Imports", colour: "#b49be0", value: power.importMW },
  ];
}
