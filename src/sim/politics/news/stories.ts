// What the town's modules can report with `ctx.story`: each kind of story, and the facts that come with it.
// Records are passed as they are, and only read.

import type { Employer, Firm } from "../../../api/firms";
import type { LotState } from "../../../api/growth";
import type { FarmContract } from "../../../api/market";
import type { Citizen } from "../../../api/people";
import type { Bill, Project, Stance } from "../../../api/politics";
import type { LotDef } from "../../../core/valley/lots";
import type { WildlifeStory } from "../../nature/wildlife/wildlife-state";

export interface Stories
  extends LandStories,
    IndustryStories,
    FirmStories,
    GrowthStories,
    PeopleStories,
    BillStories,
    TownHallStories,
    PlayerStories {}

/** A story that needs no facts is reported with `{}`. */
type NoFacts = object;

export interface LandStories {
  /** `cause` is a phrase such as "lightning". */
  wildfire: { x: number; z: number; place: string; cause: string };
  wildlife: WildlifeStory;
  sea: {
    kind: "beach_closed" | "bloom" | "fish_low" | "tourist_boom";
    sea?: { quality: number; fish: number };
    T?: { visitors: number };
  };
}

export interface IndustryStories {
  plant_outage: { unit: number; hours: number };
  mine_strike: { days: number };
  mine_status: { status: string };
  mine_stage: { stage: number };
  mine_accident: { victim?: Citizen | null; fatal: boolean };
  /** `why` is a clause such as "the council ordered it closed". */
  mine_closed: { why: string };
  filters_installed: NoFacts;
  closed_loop_online: NoFacts;
  scrubbers_installed: NoFacts;
}

export interface FirmStories {
  compute_boom: { days?: number };
  macro_start: { phase: string; days?: number };
  macro_end: { prev: string };
  /** `prev` is the firm's former status. */
  firm_status: { firm: Firm; prev: string };
  layoffs: { firm: Employer & Partial<Pick<Firm, "status">>; n: number };
  bankruptcy: { firm: Firm; jobs: number };
  /** `pct` of its servers idle, in whole per cent, at `price` dollars a MWh. */
  dc_throttle: { firm: Firm; pct: number; price: number };
  /** `prev` is the firm's former name, if that has changed. */
  reopened: { firm: Firm; prev?: string | null };
}

export interface GrowthStories {
  road_opened: { group: string };
  /** `prev` is the lot's former status. */
  lot_status: { lot: LotState; prev?: string | null; L?: LotDef | null };
  /** `n` houses stand empty. */
  for_sale: { n: number };
}

export interface PeopleStories {
  /** `cause` is "heat", "cold", "air pollution", "hypoxia" or "illness". */
  death: { c: Citizen; cause: string };
  /** `why` is "air", "heat", "health", "cost", "money", "work" or anything else; `n` counts the citizen too. */
  moved_away: { c: Citizen; why: string; n: number };
  moved_in: { c: Citizen; n: number };
}

export interface BillStories {
  /** With `hall` the data centre's expansion is still undecided. */
  cooling_fight: { bill: Bill; stage: number; hall?: boolean };
  bill_proposed: { bill: Bill };
  lobby_disclosed: { bill: Bill; total: number };
  bill_vote: { bill: Bill; opinion?: number };
  signed: { bill: Bill };
  veto: { bill: Bill };
  protest: { bill: Bill; n: number; side: Stance };
}

export interface TownHallStories {
  /** Any item of politics that its caller has worded: `text` is the headline. */
  mayor_tax: { text: string; body: string };
  project_status: { p: Project; status: string };
  law_lapsed: { id: string; why?: string };
  bond_issue: { debt: number };
  election: ElectionStory;
}

export interface ElectionStory {
  winner: string;
  prevMayor: string;
  party: string;
  /** The mayor changed. */
  flipped: boolean;
  /** The winner's share of the vote, and the approval before it, 0 to 1. */
  share: number;
  approval: number;
  results?: readonly { name: string; share: number }[] | null;
  /** The council seats that changed hands. */
  changes?: readonly { from: string; to: string }[];
  /** Only when the player ran for the council. */
  playerWon?: boolean | null;
}

export interface PlayerStories {
  contract_done: { c: FarmContract };
  contract_failed: { c: FarmContract; abandoned?: boolean; why?: string; penalty?: number };
  player_speech: { bill: Bill; stance: Stance };
  player_fund: { bill: Bill; stance: Stance; amount: number };
  /** Makes no item: the bill's own announcement tells of it. */
  petition: { bill?: Bill };
  donation: { amount: number; trees: number };
  complaint: { firm: Firm };
  inspection: { firm: Firm; found: boolean; fine?: number; aqi?: number };
  advert: NoFacts;
  open_day: NoFacts;
  endorse: { who: string };
  candidacy: NoFacts;
  player_death: { cause?: string | null };
  burn: { place: string };
}
