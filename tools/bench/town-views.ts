// What the page pays for reading the town, and what each record adds to the save, in a five-year town.

import type { SimApi } from "../../src/api/sim";
import { isPresent } from "../../src/sim/common/citizens-state";
import { type Figure, median, timed } from "./figures";
import { oldTownSave } from "./old-town";
import { createPageSim } from "./page-sim";

/** Microseconds that one read may take. */
// biome-ignore format: table
const reads: [name: string, budget: number, read: (sim: SimApi) => unknown][] = [
  ["fishery, trash and trucks, read again", 2, (sim) => [sim.fishery, sim.trash, sim.trucks()]],
  ["the stand's list of wares, after a sale", 1000, (sim) => [sim.market.sell("leaves", 1), sim.market.crafted]],
  ["the owner's view, after an operation", 500, (sim) => [sim.ownerOp("declineOffer", { id: "diner" }), sim.owner]],
  ["the clean-air campaign while lobbying, read in every frame", 50, (sim) => sim.civic],
  ["who somebody is", 20, (sim) => sim.whoIs(sim.citizens.findLast(isPresent)?.id ?? 0)],
  ["hunt, wild lands and newspaper, read again", 2, (sim) => [sim.hunt, sim.wild, sim.ledger]],
  ["partner, family, supper and stories, read again", 20, (sim) => [sim.partner, sim.family, sim.supper, sim.quests]],
];

/** Kilobytes that a key of the state may take. */
const recordBudgets: Record<string, number> = { citizens: 1500, news: 800 };

export function measure(): Figure[] {
  const sim = createPageSim({ state: oldTownSave() });
  do sim.skipTo(12);
  while (sim.civic.stage === "wait");
  for (const topic of ["yes", "file"]) sim.civicTopic("fischer", topic);
  const rounds = 200;
  const timings = reads.map(([name, budget, read]) => {
    // The middle of five batches: the first also builds what is then read again.
    const batch = () => timed(() => Array.from({ length: rounds }, () => read(sim)));
    const value = (1000 * median(Array.from({ length: 5 }, batch))) / rounds;
    return { name, value, unit: "µs", budget };
  });
  const sizes = Object.entries(sim.serialize())
    .map(([key, record]) => ({
      name: `saved "${key}"`,
      value: JSON.stringify(record ?? null).length / 1000,
      unit: "kB",
      budget: recordBudgets[key],
    }))
    .filter(({ value }) => value >= 50);
  return [...timings, ...sizes];
}
