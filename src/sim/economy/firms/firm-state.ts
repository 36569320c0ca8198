// The records of the town's firms, and the one way to make a new firm.

import type { Firm, Firms, MacroCycle, TownHall } from "../../../api/firms";
import { newFirmAccounts } from "../../common/accounts";

export interface FirmRecords {
  /** In the order of their founding, which is the order of the settlement. */
  firms: Firms;
  townhall: TownHall;
  macro: MacroCycle;
  /** Extra trade for the diner, for one day. */
  dinerBoost: number;
  /** Every name that a firm has given up; none is taken again. */
  formerNames?: string[];
}

export interface FirmSpec extends Pick<Firm, "name" | "kind" | "cash" | "debt" | "jobs" | "wage" | "center" | "door"> {
  ceo?: string | null;
  /** The chief's title line. */
  title?: string;
  /** The head count that it wants. */
  staff: number;
  /** Of its output. */
  unit?: string;
  use?: string;
  opened?: number;
  /** A firm on a lot never reopens: the lot finds a successor instead. */
  lot?: string;
}

/** An open firm with empty books. The caller stores it. */
export function makeFirm(id: string, spec: FirmSpec): Firm {
  const { name, kind, cash, debt, jobs, wage, lot } = spec;
  // biome-ignore format: table
  return {
    id, name, kind, use: spec.use ?? id, ceo: spec.ceo ?? null, ownerTitle: spec.title ?? "", owner: name, note: "",
    center: [...spec.center], door: [...spec.door], opened: spec.opened ?? 0,
    status: "ok", closed: false, reopenDay: 0,
    employees: 0, jobs, wage, targetStaff: spec.staff, tempJobs: 0,
    inventory: {}, output: 0, outputUnit: spec.unit ?? "", capacity: 1, util: 0.7,
    emissions: { co2: 0, aqi: 0, ch4: 0 }, powerDemandMW: 0, waterUseML: 0,
    cash, debt, revenue: 0, expenses: 0, profit: 0, weekProfit: [], lossStreak: 0, lobbySpent: 0,
    acc: newFirmAccounts(),
    breakdown: { revenue: {}, expenses: {} },
    history: { cash: [], profit: [], revenue: [], employees: [] },
    ...(lot ? { lot, noReopen: true } : {}),
  };
}

export function newMacroCycle(): MacroCycle {
  return { phase: "normal", days: 0, lastShock: -99 };
}
