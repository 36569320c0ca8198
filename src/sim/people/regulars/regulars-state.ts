// The records of the people close to the player: who plays each regular, the player's family, and the next supper.

import type { FamilyTies, SupperPlan } from "../../../api/family";
import type { RegularKey } from "../../../core/people/regulars";

export interface RegularsRecords {
  regulars: Regulars;
  family: FamilyState;
  /** One invitation at a time. */
  supper: SupperPlan | null;
}

export interface Regulars {
  /** The citizen id of the regular who lives at the farmhouse. */
  partner: number | null;
  /** Citizen ids. A regular for whom no household was found has none, for good. */
  made: Partial<Record<RegularKey, number>>;
  /** Dollars that the partner has paid in since Monday. */
  sharedWeek: number;
}

export interface FamilyState extends FamilyTies {
  /** The citizen id of every child born to the player, eldest first; also of those who died or left. */
  kids: number[];
  /** The day of the last birth. */
  lastBirth: number;
}

export function newFamily(): FamilyState {
  // biome-ignore format: table
  return {
    engaged: null, wedding: null, married: null, marriedDay: 0, baby: null, kids: [], lastBirth: -99, kidsCost: 0,
  };
}
