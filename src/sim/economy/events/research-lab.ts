// A rich firm founds a research lab. It breeds a drought-hardy seed for the state, and works on green technology
// when the council pays for that.

import type { Firm } from "../../../api/firms";
import type { GreenKind, GreenTech } from "../../../api/local-economy";
import type { BillDef } from "../../../api/politics";
import { rectCentre } from "../../../core/geometry";
import { clamp, clamp01, round4 } from "../../../core/math";
import { openingSubject } from "../../../core/news-subjects";
import { moneyText } from "../../../core/text";
import { lotDef } from "../../../core/valley/lots";
import { bookExpense, bookRevenue, isOpenFirm } from "../../common/accounts";
import { bookTown } from "../../common/government";
import { approveSpecialLot } from "../../common/lot-status";
import { hashedName } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { postNews } from "../../politics/news/post-news";
import { makeFirm } from "../firms/firm-state";
import type { TechState } from "./econ-state";
import { techFirms } from "./products";
import { mayTable } from "./story-bills";

/**
 * Moves the lab through its life, from no backer to a building site to a working firm, one step
 * per labDay call. Once open, it earns contract income, and its staffing and load follow the
 * number of programmes in hand. Seed breeding starts with the opening and ends for good when its
 * progress reaches 1. Green work goes in a circle: askForGrant proposes a bill, settleGreenGrant
 * starts the programme if it passes, and runGreenProgramme sets a flag in the tech state that
 * makes nextGreenKind move on. The status in econ.lab and the firm under labId have to agree
 * before the lab takes work.
 */
const labId = "rp_1";
const labName = "Dazediraz Applied Research";
const labLoadMW = 0.6;
const greenGrant = 1800;
const greenProgrammeDays = 16;

/** In the order in which they are taken on. */
export const greenKinds: readonly GreenKind[] = ["pue", "cleanExtraction", "homeEff"];

/**
 * The goal completes the bill's sentence after "to", and the result follows the lab's name in the
 * news, so both start in lower case. The percentages are only wording here: what a finished
 * programme changes in the state is the flag named by its kind.
 */
const greenTexts: Readonly<Record<GreenKind, { goal: string; headline: string; result: string }>> = {
  pue: {
    goal: "cut the data center's cooling power",
    headline: "Lab cools Cumulus's servers for less",
    result: "has found a way to cool the data center that takes its overhead power down by about 10%.",
  },
  cleanExtraction: {
    goal: "clean up mining at Westridge",
    headline: "Cleaner extraction at Westridge",
    result: "has given the pit a new way of leaching: 40% less tailings, and a quarter less dust.",
  },
  homeEff: {
    goal: "cut household electricity use",
    headline: "Efficient heat pumps and appliances for Dazediraz homes",
    result: "has finished its refit programme. Households now use about 8% less electricity.",
  },
};

function labOpen({ firms, econ }: SimState): boolean {
  // The status alone is not enough: it stays "open" in this code even after the firm has closed.
  return econ.lab.status === "open" && isOpenFirm(firms[labId]);
}

/** The lab's firm, while it can take work. */
export function openLab(state: SimState): Firm | null {
  return labOpen(state) ? state.firms[labId] : null;
}

export function labDay(ctx: SimContext): void {
  const { status } = ctx.S.econ.lab;
  // Null before the opening and after a closure. The status and the lab are both read before any
  // branch runs, so on the day openDoors succeeds the lab does no work yet; runLab starts with the
  // next call.
  const lab = openLab(ctx.S);
  if (status === "none") findBacker(ctx);
  else if (status === "building" && ctx.S.growth.lots[labId].status === "built") openDoors(ctx);
  else if (lab) runLab(ctx, lab);
}

/** The council has voted on a grant. */
export function settleGreenGrant(ctx: SimContext, kindAsked: GreenKind | undefined, passed: boolean): void {
  const { tech } = ctx.S.econ;
  const { day } = ctx.time();
  const kind = kindAsked ?? nextGreenKind(tech);
  // Set for a refused grant as well as a passed one, because askForGrant counts its waiting time
  // from the last vote.
  tech.green.lastDay = day;
  // The lab may have closed between the proposal and the vote. A passed bill then starts nothing,
  // so the town pays nothing.
  if (passed && kind && labOpen(ctx.S)) tech.green.program = { kind, days: greenProgrammeDays, started: day };
}

function researchLabFirm(day: number): Firm {
  const plan = lotDef(labId);
  // biome-ignore format: table
  return makeFirm(labId, {
    name: labName, kind: "research", use: "research", ceo: `Dr. ${hashedName("lab-director")}`,
    title: `director of ${labName}`, cash: 240000, debt: 60000, jobs: 16, wage: 205, staff: 8, unit: "research days",
    center: rectCentre(plan), door: plan.door, lot: labId, opened: day,
  });
}

function findBacker(ctx: SimContext): void {
  const { firms, econ } = ctx.S;
  // Only these two firms can be the backer, and the cash must exceed 450000. The filter makes a
  // new array, so the sort below can work in place; the richer firm comes first, and none leaves
  // the backer undefined.
  const rich = [firms.lumen, firms.datacenter].filter((firm) => !firm.closed && firm.cash > 450000);
  const backer = rich.sort((a, b) => b.cash - a.cash).at(0);
  if (!backer || ctx.time().day < 12 || !ctx.rngE.chance(0.12)) return;
  econ.lab.status = "building";
  econ.lab.backer = backer.id;
  // biome-ignore format: table
  approveSpecialLot(ctx, labId, {
    use: "research", name: labName, owner: labName, builder: "firm", builderFirm: backer.id, buildDays: 16, cost: 380000,
  });
  const body = `${backer.name} is paying for ${labName}, which will do contract research for the valley's firms.`;
  postNews(ctx, "business", "A research lab for the east strip", body, 1);
}

function openDoors(ctx: SimContext): void {
  const { firms, econ } = ctx.S;
  // The firm has to exist before the status says "open", since openLab hands out this entry to its
  // callers. The news below also reads its number of jobs.
  firms[labId] = researchLabFirm(ctx.time().day);
  econ.lab.status = "open";
  econ.tech.ag.status = "running";
  const body =
    `The lab on the east strip has ${firms[labId].jobs} jobs to fill. ` +
    "Its first project is drought-hardy seed, paid for by a state grant.";
  postNews(ctx, "business", `${labName} opens`, body, 1, { subject: openingSubject(labId) });
}

function runLab(ctx: SimContext, lab: Firm): void {
  const { econ, macro, power, growth } = ctx.S;
  const { p, ag, green } = econ.tech;
  // Eight employees bring in 3400, or 2720 in a recession. The clamp keeps the factor between 0.4
  // and 1.3, so two employees still earn 1360 and sixteen earn no more than 4420.
  const contracts = 3400 * clamp(lab.employees / 8, 0.4, 1.3) * (macro.phase === "recession" ? 0.8 : 1);
  bookExpense(lab, "lab upkeep", 600);
  bookRevenue(lab, "research contracts from outside the valley", contracts);
  bookExpense(lab, "electricity", 0.35 * 24 * power.price);
  lab.powerDemandMW = labLoadMW;
  growth.extraMW += labLoadMW;

  // At most five entries count: three firms' contracts, the seed and one green programme. They are
  // counted before today's work, so a programme that ends today still counts.
  const running = [...techFirms.map((id) => p[id].rd?.viaLab), ag.status === "running", green.program];
  const programmes = running.filter(Boolean).length;
  lab.util = clamp01(programmes / 3);
  lab.acc.out += programmes;
  // Two programmes ask for 12 people. Four would ask for 18, but the lab's jobs are the limit.
  lab.targetStaff = Math.round(clamp(6 + 3 * programmes, 6, lab.jobs));
  if (ag.status === "running") breedSeed(ctx, lab);
  if (green.program) runGreenProgramme(ctx, lab, green.program);
  else askForGrant(ctx, lab);
}

function breedSeed(ctx: SimContext, lab: Firm): void {
  const { tech } = ctx.S.econ;
  bookRevenue(lab, "state agricultural grant", 650);
  // With eight employees each day adds 1/26, which rounds to 0.0385, so the seed takes 26 days.
  // The clamp holds the time between 22 days with a full crew and 65 with a tiny one.
  tech.ag.progress = Math.min(1, round4(tech.ag.progress + clamp(lab.employees / 8, 0.4, 1.2) / 26));
  if (tech.ag.progress < 1) return;
  tech.ag.status = "done";
  tech.hardySeeds = true;
  const body = `${labName} has bred seed whose crops stand dry soil far better. It is on sale now, for a little more.`;
  postNews(ctx, "environment", "Drought-hardy seed reaches the farm stand", body, 2);
}

function runGreenProgramme(ctx: SimContext, lab: Firm, programme: NonNullable<GreenTech["program"]>): void {
  const { tech } = ctx.S.econ;
  // The same sum is booked for the lab and for the town, so the two lines must change together.
  // Sixteen days at 1800 come to 28800, the last day included.
  bookRevenue(lab, "council green-tech grant", greenGrant);
  bookTown(ctx.S, "grants", greenGrant);
  programme.days--;
  if (programme.days > 0) return;
  // Clearing the programme lets runLab ask for another grant from the next day. The flag set below
  // keeps nextGreenKind from offering the same kind again.
  tech.green.program = null;
  tech.green.done.push(programme.kind);
  tech[programme.kind] = true;
  const { headline, result } = greenTexts[programme.kind];
  postNews(ctx, "environment", headline, `${labName} ${result}`, 2);
}

function askForGrant(ctx: SimContext, lab: Firm): void {
  const { econ, stats, gov } = ctx.S;
  const greenKind = nextGreenKind(econ.tech);
  // Without an earlier vote the day counts from -99, so the wait is already over. After a vote on
  // day 20 the next bill can come on day 33.
  if (!greenKind || !mayTable(ctx, "green_tech") || ctx.time().day - (econ.tech.green.lastDay ?? -99) <= 12) return;
  const wanted = stats.townAQI7 > 60 || gov.mayorParty === "green";
  if (!wanted || gov.budget <= 20000 || !ctx.rngE.chance(0.2)) return;
  const def: BillDef = {
    name: "Green Tech Research Grant",
    desc: `Pay ${labName} ${moneyText(greenGrant)} a day for ${greenProgrammeDays} days to ${greenTexts[greenKind].goal}.`,
    dir: -1,
    greenKind,
    interests: { coalition: 0.8, union: 0.1, [labId]: 1, ...(greenKind === "cleanExtraction" && { westridge: -0.3 }) },
  };
  ctx.proposeBill("green_tech", `Councillor for green tech (${lab.ceo})`, { def });
}

function nextGreenKind(tech: TechState): GreenKind | undefined {
  return greenKinds.find((kind) => !tech[kind]);
}
