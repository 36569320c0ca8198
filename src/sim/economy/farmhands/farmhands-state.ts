// The townspeople that the player has hired, what they were paid, and the farm as their workplace.

import type { Farmhand, FarmhandQuit, FarmhandReceipt, FarmhandRole } from "../../../api/growth";

export interface FarmhandRecords {
  farmhands: FarmhandsState;
  farmJob: FarmEmployer;
}

export interface FarmhandsState {
  hands: Farmhand[];
  /** Dollars paid at the last midnight, since the start, and on each of the last 30 nights. */
  payrollToday: number;
  payrollTotal: number;
  hist: number[];
  /** The last twelve. */
  quits: FarmhandQuit[];
  /** Owed to hands who left on a day that they had worked. */
  pendingPay: WageDue[];
  /** The last 120. */
  receipts: FarmhandReceipt[];
  /** The last day paid for. */
  payrollDay: number | null;
}

export interface WageDue extends Pick<Farmhand, "cid" | "name" | "wage"> {
  day: number;
}

/** What `employer("farm")` answers. */
export interface FarmEmployer {
  id: string;
  name: string;
  employees: number;
  wage: number;
  closed: boolean;
  use: string;
}

export const maxFarmhands = 5;

/** The job title that the citizen carries. */
export const farmhandRoles: Readonly<Record<FarmhandRole, string>> = {
  milker: "milker",
  field: "field hand",
  seller: "seller",
};

export function isFarmhandRole(role: string): role is FarmhandRole {
  return Object.hasOwn(farmhandRoles, role);
}

export function newFarmhandRecords(): FarmhandRecords {
  // biome-ignore format: table
  return {
    farmhands: {
      hands: [], payrollToday: 0, payrollTotal: 0, hist: [], quits: [], pendingPay: [], receipts: [], payrollDay: null,
    },
    farmJob: { id: "farm", name: "your farm", employees: 0, wage: 95, closed: false, use: "farm" },
  };
}
