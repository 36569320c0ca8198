import type { LotState } from "../api/growth";
import type { Citizen, DailyTally } from "../api/people";
import type { Bill } from "../api/politics";
import type { PlayerEvent, SimTown } from "../api/sim";
import type { SimTime } from "../core/time";
import { buildingById } from "../core/valley/buildings";
import { lotById, lotDefs } from "../core/valley/lots";
import type { DispatchResult } from "./economy/power/power-state";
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
    power: { peakToday: 0, shortageHoursToday: 0 },
    growth: { roads: [], lots: Object.fromEntries(lotDefs.map(({ id }) => [id, emptyLot(id)])), sources: [] },
    firms: {},
    townhall: { id: "townhall", name: "Dazediraz Town Hall" },
    farmJob: { id: "farm", name: "your farm" },
    citizens: [],
    stats: { population: 0, unemployment: 0, forestCover: 1, townAQI7: 40 },
    statsAcc: { hosp: 0, heatHosp: 0 },
    logging: { status: "idle", treesCutTotal: 0, perDay: 0, forest0: 0, forestLeft: 0 },
    macro: { phase: "normal", days: 0, lastShock: -99 },
    westridge: { status: "operating", stage: 1 },
  };
}

function emptyLot(id: string): LotState {
  return { id, status: "empty", use: null, name: null, firmId: null, progress: 0 };
}

const marketClosed = "The market is not open yet.";

/** What the game asks of them. */
// biome-ignore format: table
export const makeApi = ({ S: state }: SimContext): SimTown => ({
  get macro() { return state.macro; },
  get firms() { return state.firms; },
  get lots() { return state.growth.lots; },
  get roads() { return [...state.growth.roads]; },
  get projects() { return state.projects; },
  get westridge() { return state.westridge; },
  get citizens() { return state.citizens; },
  get stats() { return state.stats; },
  get news() { return state.news; },
  market: {
    price: () => 0,
    sell: () => ({ ok: false, money: 0, reason: marketClosed }),
    buy: () => ({ ok: false, cost: 0, reason: marketClosed }),
    dispose: () => ({ ok: false, reason: marketClosed }),
  },
  contracts: { active: [] },
  economy: null,
  buildingStatus(id) {
    if (lotById.has(id)) return "vacant";
    return buildingById.has(id) ? "ok" : null;
  },
  farmhands: null,
  crew: () => [],
  logHandWork: idle,
  whoIs: () => null,
  people: null,
  setAgeRate: idle,
  posOf: () => null,
  fairOp: () => null,
  villains: { list: [], planSegmentAt: () => null },
  wild: null,
  wildOp: () => ({ ok: true, legal: true }),
});

/** What the modules ask of each other through the context. */
export const hooks = {
  openJobs: () => 0,
  movingCars: () => [],
  forEachCar: idle,
  makeCitizen() {
    throw new Error("The town has no people yet.");
  },
  addLog: idle,
  moveAway: idle,
  onDeath: idle,
  trend: () => 0,
  refreshPrices: idle,
  contractsOnSell: idle,
  activateRoad: idle,
  closeFirm: idle,
  onLotFirmClosed: idle,
  proposeBill: () => null,
  huntLobby: idle,
} satisfies Partial<SimHooks>;

type VoteHandler = Step<[bill: Bill, passed: boolean], boolean>;
const notMyBill: VoteHandler = () => false;

// Statistics
export const initStats: Step = idle;
export const savedStats = unchecked;
export const updateStats: Step<[daily: boolean]> = (ctx, daily) => {
  if (!daily) return;
  ctx.S.stats.forestCover = ctx.S.eco.forestRatio;
  ctx.S.stats.townAQI7 = ctx.townAqi();
};
export const recordStatsHistory: Step<[day: number]> = idle;
export const rollOverStats: Step = idle;

// Power
export const initPower: Step = idle;
export const savedPower = unchecked;
export const powerHourly: Step<[], DispatchResult> = () => ({ coal: 0, exp: 0, imp: 0, short: 0, demand: 0, renew: 0 });
export const coolingFactor: (state: SimState) => number = () => 1;
export const powerDaily: Step = idle;

// Market and farm contracts
export const savedMarket = unchecked;
export const savedContracts = unchecked;
export const initMarket: Step = idle;
export const seedPriceHistory: Step = idle;
export const closeMarketDay: Step = idle;
export const initContracts: Step = idle;
export const offerContracts: Step = idle;
export const checkHerdContracts: Step = idle;
export const contractsDaily: Step = idle;
export const contractsOnFarmEvent: Step<[event: PlayerEvent]> = idle;

// Firms and economy events
export const savedFirms = unchecked;
export const savedEconomyEvents = unchecked;
export const initFirms: Step = idle;
export const staffCoreFirms: Step = idle;
export const initEconomyEvents: Step = idle;
export const firmsHourly: Step<[dispatch: DispatchResult]> = idle;
export const firmsDaily: Step<[tally: DailyTally]> = idle;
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

// People
export const savedCitizens = unchecked;
export const savedPeople = unchecked;
export const savedFair = unchecked;
export const populateTown: Step = idle;
export const initPeople: Step = idle;
export const peopleDaily: Step = idle;
export const lifeTick: Step = idle;
export const markWeatherMoments: Step = idle;
export const initFair: Step = idle;
export const announceFair: Step = idle;
export const judgeFair: Step = idle;
export const syncCitizenLife: Step<[newTown: boolean]> = idle;
export const planCitizenDay: Step<[citizen: Citizen]> = idle;
export const mealsAndActivity: Step<[time: SimTime, phase?: "before-travel"]> = idle;
export const moveCitizens: Step<[dt: number]> = idle;
export const citizensDaily: Step<[], DailyTally> = () => ({ wages: 0, tax: 0 });
export const cemeteryAfterVote = notMyBill;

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
