// The town's government as the game sees it: council, bills, laws, public works, budget and elections.
// Money is in dollars and dates are days. Every political direction has one sign: positive is growth, negative green.

import type { Point } from "../core/geometry";
import type { TownProjectKey } from "../core/valley/buildings";
import type { CouncillorTies, VillainPull } from "./civic";

export interface SimPolitics {
  /** Live. */
  readonly gov: Government;
  /** Live, by the keys of `townProjects`. */
  readonly projects: Readonly<Record<string, Project>>;
  readonly campaign: CampaignView;
}

export type Party = "growth" | "green";
export type MayorParty = Party | "player";
export type EnergyPolicy = "Coal-first" | "Green transition" | "Clean energy push" | "All of the above";

export interface Government {
  mayor: string;
  mayorParty: MayorParty;
  mayorSince: number;
  /** Who runs against the mayor next. */
  challenger: { name: string; party: Party };
  /** Seven, in seat order. */
  council: Councillor[];
  /** The mayor's, 0.02 to 0.98, and that of each of the last 90 days. */
  approval: number;
  approvalHist: number[];
  /** The town's cash, which may be negative, and its bonds outstanding. */
  budget: number;
  debt: number;
  /** Shares of wages and of profits. */
  taxRate: number;
  businessTax: number;
  /** For a tonne of CO2. */
  carbonTax: number;
  /** Those in force, in order of enactment. */
  laws: Law[];
  /** Undecided ones, and decided ones for three more days. */
  bills: Bill[];
  /** The last 60. */
  billHistory: BillOutcome[];
  energyPolicy: EnergyPolicy;
  nextElectionDay: number;
  electionHistory: ElectionResult[];
  /** What has been booked since the last budget. Income and costs are both positive. */
  acc: Partial<Record<TownAccount, number>>;
  lastBudget: BudgetReport;
  /** The debt is so high that services and pensions are cut. */
  austerity: boolean;
  /** By bill id, the first day on which it may be tabled again. */
  cooldowns: Record<string, number>;
  /** By bill id, its failures since it last passed. */
  failCount: Record<string, number>;
  /** A push on approval that fades over some days. */
  approvalShock: number;
  /** The town has committed itself to replanting the world's forests. */
  worldReforest: boolean;
  nextBillId: number;
  /** The player has filed for a council seat. */
  playerCandidate: boolean;
}

// biome-ignore format: table
export type TownAccount =
  // Income
  | "businessTax" | "carbonTax" | "fines" | "forestryLease" | "landlordTax" | "donations" | "trashFees" | "cemeteryFees"
  // Costs
  | "staff" | "clinic" | "farmSubsidy" | "contracts" | "projects" | "school" | "pensions" | "grants" | "ewaste"
  | "trash" | "funerals";

/** One day's budget in whole dollars, by the labels that the player reads. */
export interface BudgetReport {
  revenue: Record<string, number>;
  spending: Record<string, number>;
  balance: number;
}

/** A seat and whoever holds it. */
export interface Councillor extends CouncillorTies {
  name: string;
  /** -1 to 1. */
  leaning: number;
  /** 1 to 7. */
  seat: number;
  isPlayer: boolean;
  /** How closely the seat follows public opinion. */
  resp: number;
  /** By bill number. */
  vpull: Record<number, VillainPull>;
}

export interface Law {
  /** That of the bill that made it. */
  id: string;
  name: string;
  desc: string;
  since: number;
  /** Only a law with a term has it. */
  expires?: number;
  project?: TownProjectKey;
}

/** What a bill says: one of the standing bills, or a definition of the module that tables and settles it. */
export interface BillDef {
  name: string;
  desc: string;
  dir: number;
  /** What passing does: approves a public work, makes a law of so many days, or lifts the law of that id. */
  project?: TownProjectKey;
  term?: number;
  repeals?: string;
  /** Passing leaves no law. A note for readers: no bill with a definition of its own leaves one. */
  noLaw?: boolean;

  /** Stances from -1 to 1, by firm id or by "union", "coalition", "investor" and "landlord". */
  interests?: Record<string, number>;
  /** The investor's name, and what it spends on lobbying in a day. */
  investor?: string;
  lobbyBudget?: number;
  /** What the coalition spends in a day beyond its habit. */
  coalitionExtra?: number;
  /** Added to everybody's opinion, and to that of people from 60 on. */
  base?: number;
  oldBonus?: number;

  permit?: Permit;
  /** A bill on the wild lands; `place` is the one that it would protect. */
  wild?: "permit" | "protect";
  place?: string;
  /** The research that a green-tech grant pays for. */
  greenKind?: "pue" | "cleanExtraction" | "homeEff";
}

/** Leave to build on a lot. */
export interface Permit {
  lot: string;
  use: string;
  name: string;
  /** The town's own building, or the player's. */
  civic?: boolean;
  player?: boolean;
  /** On the wild lands: the key of the plot, and the id of the firm that builds. */
  plot?: string;
  builderFirm?: string;
}

export interface ProposalOptions {
  /** Voted on tomorrow, rather than in three to six days. */
  fast?: boolean;
  /** The vote is on this day or later. */
  notBefore?: number;
  campaign?: number;
  def?: BillDef;
}

/** A bill that is "awaiting" has passed by a single vote and lies on the desk of the player as mayor. */
export type BillStatus = "pending" | "awaiting" | "passed" | "failed";
export type Stance = "for" | "against";

export interface Bill {
  /** What it is about: the same bill may be tabled many times. */
  id: string;
  /** Never used twice. */
  num: number;
  name: string;
  desc: string;
  sponsor: string;
  dir: number;
  /** What the council is expected to give it, 0 to 1, and the seats that are for it now. */
  support: number;
  projectedYes: number;
  /** The town's, -1 to 1. */
  opinion: number;
  voteDay: number;
  proposedDay: number;
  /** Dollars by spender's name, positive for the bill. The player spends as "You". */
  lobby: Record<string, number>;
  status: BillStatus;
  /** Added to every resident's opinion. */
  campaign: number;
  project: TownProjectKey | null;
  speakers: { who: string; stance: Stance; day: number }[];
  /** The side that the player last took: 1, -1 or 0. */
  playerStance: number;
  /** Added to every councillor's score. */
  councilBoost: number;
  def?: BillDef;
  /** Residents who came to the vote. */
  crowd?: number;
  /** The paper has reported the money spent on it. */
  disclosed?: boolean;
  /** How far the data centre's fight against the cooling-water bill has come, 1 to 3. */
  fight?: number;
  /** Set by the vote. */
  votesFor?: number;
  votesAgainst?: number;
  votes?: CouncilVote[];
  decidedDay?: number;
  /** On the mayor's desk: the day on which it becomes law by itself. */
  signBy?: number;
  opinionAtVote?: number;
  vetoed?: boolean;
  /** Its sponsor took it back before the vote. */
  withdrawn?: boolean;
  /** A permit for the old mine that its rival has answered with a bid of its own. */
  rivalAsked?: boolean;
}

export interface CouncilVote {
  name: string;
  yes: boolean;
  isPlayer: boolean;
}

export interface BillOutcome {
  id: string;
  name: string;
  status: "passed" | "failed" | "vetoed";
  day: number;
  votesFor: number;
}

export type ProjectStatus = "none" | "proposed" | "approved" | "building" | "built" | "rejected";

/** A public work. */
export interface Project {
  id: TownProjectKey;
  label: string;
  /** The id of the firm that pays for it and runs it, or "government". */
  owner: string;
  status: ProjectStatus;
  /** Of the construction, 0 to 1. */
  progress: number;
  cost: number;
  /** Of building, in fair weather. */
  days: number;
  site: Point;
  proposedDay: number | null;
  approvedDay: number | null;
  startedDay: number | null;
  builtDay: number | null;
  spent: number;
}

export type CandidateParty = Party | "independent";

/** The race for mayor. */
export interface Campaign {
  open: boolean;
  /** The election day of the present or last race; 0 before the first. */
  day: number;
  candidates: Candidate[];
  /** Shares in the candidates' order. */
  polls: { day: number; shares: number[] }[];
  /** The player filed before the race opened. */
  playerMayorRun: boolean;
  lastRace: RaceResult | null;
}

export interface Candidate {
  name: string;
  party: CandidateParty;
  /** A few words to show with the name, such as "retired, 71". */
  origin: string;
  lean: number;
  /** Dollars in hand, and spent. */
  chest: number;
  spent: number;
  endorsements: string[];
  /** Up to three phrases. */
  platform: string[];
  /** About 0.5. */
  competence: number;
  incumbent: boolean;
  isPlayer: boolean;
  /** The share in the last poll. */
  poll: number;
}

export interface CampaignView extends Omit<Campaign, "candidates"> {
  candidates: Omit<Candidate, "lean" | "chest" | "competence" | "incumbent">[];
}

export interface RaceResult {
  day: number;
  results: CandidateResult[];
}

export interface CandidateResult extends Pick<Candidate, "name" | "party" | "origin" | "spent" | "endorsements"> {
  share: number;
}

export interface ElectionResult {
  day: number;
  /** The mayor after it, with party and share of the vote. */
  winner: string;
  party: MayorParty;
  share: number;
  /** The mayor changed. */
  flipped: boolean;
  prevMayor: string;
  changes: SeatChange[];
  /** Null unless the player ran for a seat. */
  playerWon: boolean | null;
  approval: number;
  /** The adults' mean leaning. */
  lean: number;
  /** The player backed the mayor (1), the challenger (-1) or nobody. */
  endorse: number;
  /** Null when no race was open. */
  results: CandidateResult[] | null;
}

export interface SeatChange {
  from: string;
  to: string;
  leaning: number;
}
