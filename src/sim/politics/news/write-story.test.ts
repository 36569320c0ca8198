// @runs unbundled
import { afterEach, describe, expect, test, vi } from "vitest";
import type { LotState, LotStatus } from "../../../api/growth";
import type { Bill } from "../../../api/politics";
import type { LotZone } from "../../../core/valley/lot-def";
import { lotDef, lotDefs } from "../../../core/valley/lots";
import { testTown } from "../../assembly/test-town";
import { billDefs } from "../../common/bill-table";
import { emptyLot } from "../../common/growth-state";
import { updateStats } from "../../stats/update-stats";
import { badNewsPattern, dramaticHeadline } from "./headline-words";
import * as posting from "./post-news";
import type { ElectionStory, Stories } from "./stories";
import { writeStory } from "./write-story";

afterEach(() => vi.restoreAllMocks());

const { ctx, state } = testTown();
const { factory, datacenter } = state.firms;
const citizen = { ...state.citizens[0], name: "Ada Hughes", age: 41 };
const contract = {
  ...state.contracts.available[0],
  title: "Plant 12 trees",
  sponsor: "Cumulus Data",
  sponsorId: "datacenter",
};
const W = state.wildlife;

function bill(id: keyof typeof billDefs, fields: Partial<Bill> = {}): Bill {
  // biome-ignore format: table
  return {
    ...billDefs[id], id, num: 1, sponsor: "Harold Beck", support: 0.55, projectedYes: 4, opinion: -0.2, voteDay: 5,
    proposedDay: 1, lobby: {}, status: "pending", campaign: 0, project: null, speakers: [], playerStance: 0,
    councilBoost: 0, votesFor: 4, votesAgainst: 3, ...fields,
  };
}

function lot(id: string, status: LotStatus, use: string, fields: Partial<LotState> = {}): Stories["lot_status"] {
  return { lot: { ...emptyLot(id), status, use, name: "Hillside", ...fields }, prev: "empty", L: lotDef(id) };
}
const firstLot = (zone: LotZone) =>
  lotDefs.find((plan) => plan.zone === zone && !plan.wild && !(plan.id in state.firms))?.id ?? "";
const [home, shop, plant] = [firstLot("res"), firstLot("com"), firstLot("ind")];

// biome-ignore format: table
const election: ElectionStory = {
  winner: "Priya Raman", prevMayor: "Dale Hendricks", party: "green", flipped: true, share: 0.52, approval: 0.41,
  results: [{ name: "Dale Hendricks", share: 0.48 }, { name: "Priya Raman", share: 0.52 }],
  changes: [{ from: "Harold Beck", to: "You" }], playerWon: true,
};

/** How it is posted is "category severity key/cooldown flags", and null for no item. */
type Case = {
  [Kind in keyof Stories]: [Kind, Stories[Kind], posted: string | null, steeringWords?: string];
}[keyof Stories];

// biome-ignore format: table
const cases: Case[] = [
  ["wildfire", { x: 450, z: 500, place: "the farm", cause: "lightning" }, "environment 3 fire_7_7/2"],
  ["wildfire", { x: 470, z: 500, place: "the wild beach below the park", cause: "dry conditions" }, "environment 2 fire_7_7/2"],
  ["plant_outage", { unit: 2, hours: 1 }, "business 1 outage/2", "trips offline"],
  ["mine_strike", { days: 6 }, "business 1 mine/6", "strike"],
  ["compute_boom", {}, "business 0 boom/5"],
  ["macro_start", { phase: "recession" }, "business 2 forced"],
  ["macro_start", { phase: "boom" }, "business 1"],
  ["macro_end", { prev: "recession" }, "business 0"],
  ["macro_end", { prev: "boom" }, "business 0"],
  ["road_opened", { group: "pinehill" }, "city 1 forced", "opens"],
  ["road_opened", { group: "northgate" }, "city 1 forced"],
  ["road_opened", { group: "southind" }, "city 1 forced", "opens"],
  ["road_opened", { group: "haul" }, "city 2 forced"],
  ["road_opened", { group: "constructor" }, "city 1 forced", "opens"],
  ["lot_status", { ...lot(home, "built", "home"), L: null }, null],
  ["lot_status", lot("tm_c1", "approved", "cabin"), null],
  ["lot_status", lot("tm_c1", "built", "cabin", { holiday: true }), "city 1 wildlot_tm_c1/3"],
  ["lot_status", lot("pine_ridge", "built", "complex"), "city 1 wildlot_pine_ridge/3"],
  ["lot_status", lot("ski", "built", "skilodge"), "business 1 wildlot_ski/3", "opens"],
  ["lot_status", lot("tm_camp", "built", "campground"), "business 1 wildlot_tm_camp/3", "opens"],
  ["lot_status", lot("beach_hotel", "built", "hotel"), "business 1 wildlot_beach_hotel/3", "opens"],
  ["lot_status", lot("hallc", "built", "datahall"), null],
  ["lot_status", lot(home, "approved", "home"), "city 0 crest_build/4"],
  ["lot_status", lot(home, "built", "home", { name: null }), "city 0 crest_done/3"],
  ["lot_status", lot(home, "built", "apartment"), "city 0 crest_done/3"],
  ["lot_status", lot(home, "abandoned", "home"), "city 1 ph_empty/7"],
  ["lot_status", lot(home, "building", "home"), null],
  ["lot_status", { ...lot(shop, "approved", "feedstore"), prev: "closed" }, "business 0"],
  ["lot_status", lot(shop, "built", "huntstore"), "business 1 forced", "opens"],
  ["lot_status", lot(shop, "built", "cafe", { playerHold: true }), "business 1 own", "opens"],
  ["lot_status", lot(shop, "closed", "cafe"), "business 1 forced", "closes"],
  ["lot_status", lot(shop, "abandoned", "cafe", { name: null }), `city 0 board_${shop}/20`],
  ["lot_status", lot(plant, "approved", "cement"), null],
  ["lot_status", lot(plant, "building", "cement"), "business 1"],
  ["lot_status", lot(plant, "built", "cement"), "business 2 forced", "opens"],
  ["lot_status", lot(plant, "closed", "cement"), "business 2 forced"],
  ["lot_status", lot(plant, "abandoned", "cement"), "city 0"],
  ["lot_status", lot("ph_school", "building", "school"), "city 1"],
  ["lot_status", lot("ph_school", "built", "school"), "city 2 forced", "opens"],
  ["lot_status", lot("es_n3", "built", "library"), "city 2 forced", "opens"],
  ["for_sale", { n: 4 }, "city 1 forsale/10"],
  ["mine_status", { status: "building" }, "environment 2 forced"],
  ["mine_status", { status: "operating" }, "business 2 forced", "opens"],
  ["mine_status", { status: "approved" }, null],
  ["mine_stage", { stage: 2 }, "environment 1 forced"],
  ["mine_accident", { victim: citizen, fatal: true }, "business 3 forced"],
  ["mine_accident", { fatal: false }, "business 2 forced"],
  ["mine_closed", { why: "the council ordered it closed" }, "business 2 forced", "closes"],
  ["wildlife", { kind: "butterflies_gone", W }, "environment 2 wl_butterflies_gone/10"],
  ["wildlife", { kind: "bees_crash", W }, "environment 2 wl_bees_crash/10"],
  ["wildlife", { kind: "birds_quiet", W }, "environment 1 wl_birds_quiet/10"],
  ["wildlife", { kind: "deer_town", W }, "environment 1 wl_deer_town/10"],
  ["wildlife", { kind: "fish_low", W }, "environment 2 wl_fish_low/10"],
  ["wildlife", { kind: "rabbit_boom", W }, "environment 0 wl_rabbit_boom/10"],
  ["wildlife", { kind: "butterflies_back", W }, "environment 0 wl_butterflies_back/10"],
  ["sea", { kind: "beach_closed" }, "environment 2 sea_beach_closed/10", "close"],
  ["sea", { kind: "bloom" }, "environment 2 sea_bloom/10"],
  ["sea", { kind: "fish_low" }, "environment 2 sea_fish_low/10"],
  ["sea", { kind: "tourist_boom", T: { visitors: 420.4 } }, "environment 0 sea_tourist_boom/10"],
  ["filters_installed", {}, "business 1"],
  ["closed_loop_online", {}, "environment 1"],
  ["scrubbers_installed", {}, "environment 1"],
  ["firm_status", { firm: { ...factory, status: "struggling" }, prev: "ok" }, "business 1 struggle_factory/7", "in the red"],
  ["firm_status", { firm: factory, prev: "struggling" }, "business 0 recover_factory/7"],
  ["firm_status", { firm: { ...factory, status: "struggling" }, prev: "bankrupt" }, null],
  ["layoffs", { firm: factory, n: 1 }, "business 1 layoff_factory/3"],
  ["layoffs", { firm: factory, n: 2 }, "business 1 layoff_factory/3", "cuts 2 jobs"],
  ["layoffs", { firm: factory, n: 3 }, "business 1 layoff_factory/3", "lays off"],
  ["layoffs", { firm: factory, n: 4 }, "business 2 layoff_factory/3", "lays off"],
  ["firm_status", { firm: { ...factory, status: "struggling", playerOwned: true }, prev: "ok" }, "business 1 struggle_factory/7 own", "in the red"],
  ["layoffs", { firm: { ...factory, playerOwned: true }, n: 2 }, "business 1 layoff_factory/3 own", "cuts 2 jobs"],
  ["bankruptcy", { firm: factory, jobs: 1 }, "business 3 forced", "files for"],
  ["dc_throttle", { firm: datacenter, pct: 30, price: 140 }, "business 1 dc_throttle/20"],
  ["reopened", { firm: factory, prev: "Old Works" }, "business 1 forced raw"],
  ["reopened", { firm: factory }, "business 1 forced"],
  ["death", { c: citizen, cause: "heat" }, "city 3 forced", "dies"],
  ["death", { c: citizen, cause: "cold" }, "city 3 forced", "dies"],
  ["death", { c: citizen, cause: "air pollution" }, "city 3 forced", "dies"],
  ["death", { c: citizen, cause: "hypoxia" }, "city 3 forced", "dies"],
  ["death", { c: citizen, cause: "illness" }, "city 1", "dies"],
  ...["air", "heat", "health", "cost", "money", "work", "love"].map((why): Case => ["moved_away", { c: citizen, why, n: 2 }, "city 1 moved/2"]),
  ["moved_in", { c: citizen, n: 1 }, "city 0 movein/4"],
  ["moved_in", { c: citizen, n: 3 }, "city 0 movein/4"],

  ["cooling_fight", { bill: bill("cooling_water"), stage: 1 }, "politics 1 cool_fight_1/10"],
  ["cooling_fight", { bill: bill("cooling_water"), stage: 2 }, "politics 1 cool_fight_2/10"],
  ["cooling_fight", { bill: bill("cooling_water"), stage: 3, hall: true }, "politics 2 cool_fight_3/10"],
  ["cooling_fight", { bill: bill("cooling_water"), stage: 4 }, "politics 2 cool_fight_3/10"],
  ["bill_proposed", { bill: bill("clean_air", { sponsor: "Petition by You" }) }, "politics 2 own"],
  ["bill_proposed", { bill: bill("repeal_clean_air", { sponsor: "Mayor You" }) }, "politics 1 own"],
  ["bill_proposed", { bill: bill("school", { sponsor: "The farmer-mayor" }) }, "politics 1 own"],
  ["lobby_disclosed", { bill: bill("carbon_tax", { lobby: { You: 9000, Union: 400, Plant: -800 } }), total: 10200 }, "politics 2 lobby_carbon_tax/10"],
  ["lobby_disclosed", { bill: bill("carbon_tax", { lobby: { You: 9000 } }), total: 9000 }, "politics 2 lobby_carbon_tax/10"],
  ["bill_vote", { bill: bill("carbon_tax", { status: "awaiting" }) }, "politics 2 own", "passes"],
  ["bill_vote", { bill: bill("carbon_tax", { status: "failed", votesFor: 2, votesAgainst: 5 }) }, "politics 3 forced", "fails"],
  ["bill_vote", { bill: bill("school", { status: "passed", crowd: 1, votes: [{ name: "You", yes: true, isPlayer: true }], speakers: [{ who: "You", stance: "for", day: 1 }] }) }, "politics 2 forced", "passes"],
  ["signed", { bill: bill("school") }, "politics 1 own"],
  ["veto", { bill: bill("end_logging") }, "politics 2 own", "vetoes"],
  ["mayor_tax", { text: "Mayor raises the income tax", body: "It is now 9%." }, "politics 1 own"],
  ["protest", { bill: bill("coal_mine"), n: 24, side: "against" }, "politics 2 protest_coal_mine/3", "protest"],
  ["protest", { bill: bill("carbon_tax"), n: 24, side: "against" }, "politics 2 protest_carbon_tax/3", "protest"],
  ["protest", { bill: bill("coal_mine"), n: 24, side: "for" }, "politics 2 protest_coal_mine/3", "protest"],
  ["project_status", { p: state.projects.coal_expansion, status: "building" }, "city 1"],
  ...Object.values(state.projects).map((p): Case => ["project_status", { p, status: "built" }, "city 2 forced"]),
  ["project_status", { p: state.projects.solar_farm, status: "approved" }, null],
  ["law_lapsed", { id: "coal_export_ban", why: "its two years are up" }, "politics 2"],
  ["law_lapsed", { id: "water_restrictions", why: "lake recovered" }, "politics 0"],
  ["bond_issue", { debt: 450000 }, "politics 1 bond/5"],
  ["election", election, "politics 3 own", "ousts"],
  ["election", { ...election, playerWon: null, changes: [] }, "politics 3 forced", "ousts"],
  ["election", { ...election, prevMayor: "You" }, "politics 3 own", "ousts"],
  ["election", { ...election, winner: "You", party: "player" }, "politics 3 own", "elected"],
  ["election", { ...election, winner: "You", party: "player", flipped: false, results: null }, "politics 3 own", "re-elected"],
  ["contract_done", { c: contract }, "farm 0 cdone_datacenter/1 own"],
  ["contract_failed", { c: contract, why: "your herd grew to 9", penalty: 40 }, "farm 0 cfail_datacenter/1 own"],
  ["contract_failed", { c: contract, abandoned: true }, "farm 0 cfail_datacenter/1 own"],
  ["player_speech", { bill: bill("school"), stance: "for" }, "politics 1 speech_school/2 own"],
  ["player_fund", { bill: bill("school"), stance: "against", amount: 100 }, "politics 0 fund_school/2 own"],
  ["player_fund", { bill: bill("school"), stance: "against", amount: 99 }, null],
  ["petition", {}, null],
  ["donation", { amount: 100, trees: 16 }, "farm 0 donation/2 own"],
  ["donation", { amount: 99, trees: 16 }, null],
  ["complaint", { firm: factory }, "environment 0 complaint_factory/2 own"],
  ["inspection", { firm: factory, found: true, fine: 4000, aqi: 171.5 }, "environment 2 own", "fined"],
  ["inspection", { firm: factory, found: false }, "environment 0 own"],
  ["advert", {}, "farm 0 advert/3 own", "launches"],
  ["open_day", {}, "farm 0 own"],
  ["endorse", { who: "Priya Raman" }, "politics 0 own"],
  ["candidacy", {}, "politics 1 own", "launches"],
  ["player_death", { cause: "Oxygen fell to 14.5%. There was not enough to breathe." }, "farm 2 own"],
  ["player_death", {}, "farm 2 own"],
  ["burn", { place: "the farm pasture" }, "farm 0 burn/1 own"],
];

/** Writes a story with every pick falling on one variant, and every chance coming up. */
function written<Kind extends keyof Stories>(kind: Kind, facts: Stories[Kind], variant = 0) {
  const post = vi.spyOn(posting, "postNews").mockReturnValue(null).mockClear();
  vi.spyOn(ctx.rngN, "pick").mockImplementation((lines) => lines[variant % lines.length]);
  vi.spyOn(ctx.rngN, "chance").mockReturnValue(true);
  writeStory(ctx, kind, facts);
  if (!post.mock.lastCall) return null;
  const [, category, headline, body, severity, { key, cooldown, force, raw, about } = {}] = post.mock.lastCall;
  const isOwn = about === "player" || about?.playerOwned;
  const posted = [category, severity, key && `${key}/${cooldown}`, isOwn ? "own" : force && "forced", raw && "raw"];
  return { headline, body, posted: posted.filter((part) => part || part === 0).join(" ") };
}

function steeringWords(headline: string): string {
  const words = [dramaticHeadline, badNewsPattern].flatMap((list) => headline.match(new RegExp(list, "gi")) ?? []);
  return [...new Set(words)].join(", ");
}

test.each(cases)("story %# (%s) is posted in its own way, in sound words", (kind, facts, posted, words = "") => {
  state.newsState.flags.crestFirst = true;
  for (let variant = 0; variant < 5; variant++) {
    const item = written(kind, facts, variant);
    expect(item?.posted ?? null).toBe(posted);
    if (!item) return;
    expect(steeringWords(item.headline)).toBe(words);
    expect(item.headline.length).toBeLessThanOrEqual(80);
    expect(`${item.headline}. ${item.body}`).not.toMatch(
      /undefined|null|NaN| {2}|-0\b|\b1 [a-z]+s\b|\bYou\b(?! can't| just)|by The\b|\byour (?!consc)/,
    );
  }
});

describe("particular stories", () => {
  test("an unknown kind posts nothing and draws nothing", () => {
    const before = [state.news.length, ctx.rngN.state()];
    for (const kind of ["meteor", "constructor"]) writeStory(ctx, kind as "advert", {});
    expect([state.news.length, ctx.rngN.state()]).toEqual(before);
  });

  test.each(["library", "firestation", "police", "research", "cemetery"])("a %s is not taken for the school", (use) => {
    for (const status of ["building", "built"] as const) {
      const item = written("lot_status", lot("es_n3", status, use));
      expect(item?.headline).toContain("Hillside");
      expect(JSON.stringify(item)).not.toMatch(/school/i);
    }
  });

  test("the builder's first start is forced, and only the first", () => {
    state.newsState.flags.crestFirst = false;
    const starts = [1, 2].map(() => written("lot_status", lot(home, "approved", "apartment"))?.posted);
    expect(starts).toEqual(["city 1 forced", "city 0 crest_build/4"]);
  });

  test("layoffs count unemployment as the town's figures do, without the homemakers", () => {
    const { ctx, state } = testTown();
    const [first, second] = state.citizens.filter((worker) => worker.workId && !worker.commuter && worker.age < 60);
    Object.assign(first, { workId: null, role: "unemployed" });
    Object.assign(second, { workId: null, role: "homemaker", homemaker: true });
    const before = state.stats.unemployment;
    writeStory(ctx, "layoffs", { firm: state.firms.factory, n: 1 });
    const reported = state.stats.unemployment;
    updateStats(ctx, false);
    expect(reported).toBeGreaterThan(before);
    expect(reported).toBe(state.stats.unemployment);
  });

  test.each([
    [200, /back in the black.*: \$200 yesterday/],
    [-200, /good week.* lost \$200 yesterday/],
  ])("a firm that has recovered, with %i dollars from yesterday", (profit, words) => {
    const item = written("firm_status", { firm: { ...factory, profit }, prev: "struggling" });
    expect(`${item?.headline}: ${item?.body}`).toMatch(words);
  });

  test.each([
    [0.97, 3],
    [0.12, 1],
  ])("at %f of its capacity the data centre's head has %i things to say of new orders", (util, count) => {
    datacenter.util = util;
    const bodies = [0, 1, 2].map((variant) => written("compute_boom", {}, variant)?.body);
    expect(new Set(bodies).size).toBe(count);
    expect(bodies[1]).toMatch(/Power is\."$/);
  });

  test.each([
    [28, "28 days in business. The trade that it counted on never came."],
    [504, "504 days in business. The trade that it lived on has gone."],
  ])("a shop that closes on day %i had its trade, or never did", (day, words) => {
    vi.spyOn(ctx, "time").mockReturnValue({ ...ctx.time(), day });
    expect(written("lot_status", lot(shop, "closed", "cafe"))?.body).toContain(words);
  });

  test("a death is counted by its cause", () => {
    const { ctx, state } = testTown();
    for (const cause of ["heat", "cold", "cold", "illness"]) writeStory(ctx, "death", { c: citizen, cause });
    expect(state.stats).toMatchObject({ deathsTotal: 4, heatDeaths: 1, coldDeaths: 2 });
  });

  test("a family's leaving is always news, and takes no draw", () => {
    const chance = vi.spyOn(ctx.rngN, "chance").mockReturnValue(false);
    const post = vi.spyOn(posting, "postNews").mockReturnValue(null);
    for (const n of [1, 3]) writeStory(ctx, "moved_away", { c: citizen, why: "air", n });
    expect([chance.mock.calls, post.mock.calls.length]).toEqual([[[0.35]], 1]);
  });

  test("the player's own money is not what a lobbying story exposes", () => {
    const lobbied = bill("carbon_tax", { lobby: { You: 9000, Union: 400, Plant: -800 } });
    expect(written("lobby_disclosed", { bill: lobbied, total: 10200 })?.body).toContain("Plant, with $800 against");
  });
});
