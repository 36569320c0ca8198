// The town simulation: founding it, a day of it, and its save.

import { daysPerYear, hoursPerDay } from "../../src/core/time";
import { createSim } from "../../src/sim/assembly/create-sim";
import { type Figure, median, timed } from "./figures";

export function measure(): Figure[] {
  const founding = timed(() => createSim({ seed: 1 }));
  const sim = createSim({ seed: 1 });
  const newTownBytes = JSON.stringify(sim.serialize()).length;

  // A whole year, so that dry days, storms and summer afternoons all count.
  const yearOfDays = () => Array.from({ length: daysPerYear }, () => timed(() => sim.step(hoursPerDay)));
  yearOfDays();
  const day = median(yearOfDays());

  let text = "";
  const saving = median(Array.from({ length: 5 }, () => timed(() => (text = JSON.stringify(sim.serialize())))));
  const loading = timed(() => createSim({ state: text }));
  return [
    { name: "founding a town", value: founding, unit: "ms" },
    { name: "a town day", value: day, unit: "ms", budget: 8 },
    { name: "a new town's save", value: newTownBytes / 1000, unit: "kB", budget: 1000 },
    { name: "its save after two years", value: text.length / 1000, unit: "kB" },
    { name: "saving it", value: saving, unit: "ms" },
    { name: "loading it", value: loading, unit: "ms" },
  ];
}
