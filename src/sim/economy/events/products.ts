// Three firms sell products that age: a new generation lifts demand for a few weeks, and then fades.

import type { ProductLine, TechFirmId } from "../../../api/local-economy";
import { clamp, clamp01 } from "../../../core/math";

export const techFirms: readonly TechFirmId[] = ["factory", "lumen", "datacenter"];

const aiTiers = ["Nimbus", "Stratus", "Cirrus", "Aurora", "Zephyr", "Halo", "Tempest", "Monsoon"];

export const productNames: Readonly<Record<TechFirmId, (generation: number) => string>> = {
  factory: (generation) => `Brightline K${generation} chip`,
  lumen: (generation) => `Lumen Ridge ${generation}`,
  datacenter(generation) {
    const round = Math.ceil(generation / aiTiers.length);
    return `Cumulus ${aiTiers[(generation - 1) % aiTiers.length]}${round > 1 ? ` ${round}` : ""} AI tier`;
  },
};

export interface ResearchPlan {
  /** Dollars a day, and the cash that the firm wants in hand before it starts. */
  budget: number;
  cash: number;
  days: number;
  what: string;
}

export const rdBudgets: Readonly<Record<TechFirmId, ResearchPlan>> = {
  factory: { budget: 2200, cash: 150000, days: 14, what: "a faster chip" },
  lumen: { budget: 3400, cash: 350000, days: 16, what: "a new line of computers" },
  datacenter: { budget: 3000, cash: 450000, days: 12, what: "a smarter AI tier" },
};

export function byTechFirm<Value>(make: (firmId: TechFirmId) => Value): Record<TechFirmId, Value> {
  return { factory: make("factory"), lumen: make("lumen"), datacenter: make("datacenter") };
}

/** What a firm sells when the town is founded on `day`: a first generation that is nearly a year old. */
export function newProductLine(firmId: TechFirmId, day = 1): ProductLine {
  const name = productNames[firmId](1);
  return { gen: 1, name, launchDay: day - 26, quality: 0.65, hype: 0.3, verdict: "steady", rd: null, launches: [] };
}

/** The factor on a firm's demand. */
export function productHype({ launchDay, hype, verdict }: ProductLine, day: number): number {
  const age = day - launchDay;
  const buzz = age < 14 ? clamp01(age / 4) : Math.exp(-(age - 14) / 18);
  const badReviews = verdict === "flop" && age < 30 ? 0.08 : 0;
  return clamp(1 + hype * 0.55 * buzz - 0.18 * clamp01((age - 30) / 45) - badReviews, 0.7, 1.9);
}
