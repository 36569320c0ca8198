/*
 * Supplies steps that do nothing, empty save shapes and fixed answers for politics, news, hunting,
 * wild lands and quests, so that callers can run without those systems acting. Nearly all exports
 * share a few constants: `idle` for steps, `unchecked` for saves and `notMyBill` for votes. Only
 * `projects` and `news` give out real state.
 */
import type { DailyTally } from "../api/people";
import type { Bill } from "../api/politics";
import type { SimTown } from "../api/sim";
import type { SimContext, SimHooks } from "./kernel/context";
import type { SavedModule } from "./kernel/saved-module";
import type { Stories } from "./politics/news/stories";

/**
 * The context always comes first and the tuple lists what follows it, so the exports below keep
 * full signatures although their bodies ignore the arguments.
 */
type Step<Args extends unknown[] = [], Result = void> = (ctx: SimContext, ...args: Args) => Result;
/**
 * One object serves every saved module here, so changing it through one name would change them
 * all.
 */
const unchecked: SavedModule = { shape: {} };

/**
 * Fits every `Step` with no result, because TypeScript accepts a function that takes fewer
 * parameters than its type allows.
 */
function idle(): void {}

/** What the game asks of them. */
// biome-ignore format: table
export const makeApi = ({ S: state }: SimContext): SimTown => ({
  // A getter reads the state at each access, so a list that is replaced later is still seen; a
  // plain property would keep the one from when the object was made.
  get projects() { return state.projects; },
  get news() { return state.news; },
  villains: { list: [], planSegmentAt: () => null },
  wild: null,
  wildOp: () => ({ ok: true, legal: true }),
});

/** What the modules ask of each other through the context. */
export const hooks = {
  // Null tells the caller that no bill came of the proposal.
  proposeBill: () => null,
  huntLobby: idle,
} satisfies Partial<SimHooks>;

type VoteHandler = Step<[bill: Bill, passed: boolean], boolean>;
const notMyBill: VoteHandler = () => false;

// Politics and news
export const savedNews = unchecked;
export const savedGovernment = unchecked;
export const savedLedger = unchecked;
export const savedCampaign = unchecked;
export const savedCivic = unchecked;
export const savedVillains = unchecked;
export const inspectPolluters: Step = idle;
export const politicsHourly: Step = idle;
export const initCampaign: Step = idle;
export const initCivic: Step = idle;
export const civicHourly: Step = idle;
export const initVillains: Step = idle;
export const planVillainDays: Step = idle;
export const villainsHourly: Step = idle;
export const villainsDaily: Step = idle;
export const initLedger: Step = idle;
export const closeNewspaperDay: Step = idle;
export const hourlyNews: Step = idle;
export const dailyNews: Step = idle;
export const closePoliticsDay: Step<[tally: DailyTally]> = idle;
export const writeStory: Step<[kind: keyof Stories, data: Stories[keyof Stories]]> = idle;

// Hunting, wild lands, quests and talk
export const savedHunt = unchecked;
export const savedWild = unchecked;
export const makeHunt: Step = idle;
export const runHuntDay: Step = idle;
export const makeWild: Step = idle;
export const runWildDay: Step = idle;
export const huntOp: Step<[op: string, args: object], unknown> = () => null;
export const wildOp: Step<[op: string, args: object], unknown> = () => null;
export const afterWildVote = notMyBill;
export const afterHuntingGroundsVote = notMyBill;
