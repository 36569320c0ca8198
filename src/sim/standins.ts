import type { LotState } from "../api/growth";
import type { DailyTally } from "../api/people";
import type { Bill } from "../api/politics";
import type { SimTown } from "../api/sim";
import { buildingById } from "../core/valley/buildings";
import { lotById, lotDefs } from "../core/valley/lots";
import type { SimContext, SimHooks } from "./kernel/context";
import type { SimGeography } from "./kernel/geography";
import type { SavedModule } from "./kernel/saved-module";
import type { SimState } from "./kernel/state";
import type { TownRecords } from "./kernel/town-records";
import type { Stories } from "./politics/news/stories";

type Step<Args extends unknown[] = [], Result = void> = (ctx: SimContext, ...args: Args) => Result;
const unchecked: SavedModule = { shape: {} };

function idle(): void {}

/** A town where nobody lives and nothing is built. Its stacks run at their opening levels for ever. */
export function townRecords(): TownRecords {
  return {
    growth: { roads: [], lots: Object.fromEntries(lotDefs.map(({ id }) => [id, emptyLot(id)])), sources: [] },
    farmJob: { id: "farm", name: "your farm" },
    citizens: [],
    logging: { status: "idle", treesCutTotal: 0, perDay: 0, forest0: 0, forestLeft: 0 },
    westridge: { status: "operating", stage: 1 },
  };
}

function emptyLot(id: string): LotState {
  return { id, status: "empty", use: null, name: null, firmId: null, progress: 0 };
}

/** What the game asks of them. */
// biome-ignore format: table
export const makeApi = ({ S: state }: SimContext): SimTown => ({
  get lots() { return state.growth.lots; },
  get roads() { return [...state.growth.roads]; },
  get projects() { return state.projects; },
  get westridge() { return state.westridge; },
  get news() { return state.news; },
  economy: null,
  buildingStatus(id) {
    if (lotById.has(id)) return "vacant";
    return buildingById.has(id) ? "ok" : null;
  },
  farmhands: null,
  crew: () => [],
  logHandWork: idle,
  villains: { list: [], planSegmentAt: () => null },
  wild: null,
  wildOp: () => ({ ok: true, legal: true }),
});

/** What the modules ask of each other through the context. */
export const hooks = {
  activateRoad: idle,
  onLotFirmClosed: idle,
  proposeBill: () => null,
  huntLobby: idle,
} satisfies Partial<SimHooks>;

type VoteHandler = Step<[bill: Bill, passed: boolean], boolean>;
const notMyBill: VoteHandler = () => false;

// Economy events
export const savedEconomyEvents = unchecked;
export const initEconomyEvents: Step = idle;
export const econDaily: Step<[tally: DailyTally]> = idle;
export const setTimberForest: (state: SimState, trees: number) => void = idle;
export const econAfterVote = notMyBill;

// Growth, local firms, farmhands and the player's businesses
export const initGrowth: Step = idle;
export const savedGrowth = unchecked;
export const savedLocalEconomy = unchecked;
export const savedFarmhands = unchecked;
export const seedStartingLots: Step = idle;
export const growthDaily: Step = idle;
export const setupLocalEconomy: Step = idle;
export const staffLocalFirms: Step = idle;
export const localTrucksHourly: Step = idle;
export const initFarmhands: Step = idle;
export const lotFirmsDaily: Step<[tally: DailyTally]> = idle;
export const runLocalEconomyDay: Step<[tally: DailyTally]> = idle;
export const payFarmhands: Step<[], DailyTally> = () => ({ wages: 0, tax: 0 });
export const restoreVegCaps: (state: SimState, geography: SimGeography) => void = idle;
export const restoreLoggingVegCaps: (state: SimState, geography: SimGeography) => void = idle;
export const permitAfterVote = notMyBill;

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
