// A town of five years. It takes seconds to grow, so it is grown once and every subject gets a copy.
import type { SavedSim } from "../../src/api/sim";
import { daysPerYear, hoursPerDay } from "../../src/core/time";
import { createSim } from "../../src/sim/assembly/create-sim";
import type { Sim } from "../../src/sim/assembly/make-api";
import { createPageSim } from "./page-sim";

let grown: SavedSim | undefined;

export function oldTownSave(): SavedSim {
  if (!grown) {
    const sim = createPageSim({ seed: 1 });
    sim.step(5 * daysPerYear * hoursPerDay);
    grown = sim.serialize();
  }
  return grown;
}

export function oldTown(): Sim {
  return createSim({ state: oldTownSave() });
}
