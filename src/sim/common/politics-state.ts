// The records of the town's politics: council, elections, the player's campaign and the industrialists.

import type { CivicPromise, CivicStage, CountedVote, Measure, VillainState } from "../../api/civic";
import type { Campaign, Government, Project } from "../../api/politics";
import type { TownProjectKey } from "../../core/valley/buildings";

export interface PoliticsRecords {
  gov: Government;
  projects: Record<TownProjectKey, Project>;
  campaign: Campaign;
  inspections: Inspection[];
  civic: CivicState;
  villains: VillainState;
}

/** A county inspector's visit that a complaint has set off; `due` is in total game hours. */
export interface Inspection {
  firmId: string;
  due: number;
}

/** The clean-air campaign, which the clinic's scientist and the player fight one measure at a time. */
export interface CivicState {
  stage: CivicStage;
  /** The first day on which she may come to the farm. */
  visitDay: number;
  /** The number of measures won. */
  act: number;
  measure: Measure | null;
  filedDay: number;
  promises: CivicPromise[];
  nextPromise: number;
  /** On any bill. */
  lastVote: CountedVote | null;
  /** The ids of the measures won, in order. */
  won: string[];
  /** Part of the saved form, and always empty. */
  notes: never[];
  /** A new player's guide holds the visit back until it calls the invitation ready. */
  requiresIntro?: boolean;
  invitationReady?: boolean;
  lostVotes?: [yes: number, no: number] | null;
  /** The player took a bribe, and she keeps her distance before this day. */
  coldUntil?: number;
}
