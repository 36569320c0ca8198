// The hollow of the old Silver King mine. Reopened, it lives and dies by the demand for ore; as a landfill it may
// burst in a storm. Either way it leaches into Tamarack Creek.

import type { Firm } from "../../../api/firms";
import { clamp, clamp01, roundTo } from "../../../core/math";
import { groupedDigits } from "../../../core/text";
import { bookFirm, isOpenFirm } from "../../common/accounts";
import { setLotStatus } from "../../common/lot-status";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { addChronicle } from "../../politics/news/chronicle";
import { postNews } from "../../politics/news/post-news";
import {
  lotBuilt,
  lotStatus,
  newsEvery,
  oldMineLot,
  stormyNight,
  trashCompany,
  westridgeIsSound,
  wildHash,
} from "./wild-rules";

/**
 * The steps build on each other: the mine may shut first, then the landfill's state is set, then
 * the day's seepage feeds the creek. A burst comes last, so its leap in leaching is not faded on
 * the same day.
 */
export function oldMineDay(ctx: SimContext): void {
  const { S: state } = ctx;
  const { wild } = state;
  // Read once, before keepsMining can abandon the lot. On the closing day use still says
  // silvermine while silver is false, and the seepage relies on that difference.
  const use = lotBuilt(state, oldMineLot) ? state.growth.lots[oldMineLot].use : null;
  const landfill = use === "minefill";
  const company = landfill ? trashCompany(state) : undefined;

  const demand = oreDemandToday(state);
  // A moving average: today's demand weighs 15 percent, so one odd day hardly shifts it. The first
  // day has no past value and starts at the day's own demand.
  wild.oreDemand = roundTo((wild.oreDemand ?? demand) * 0.85 + demand * 0.15, 3);
  // keepsMining counts low days and can close the mine, so the short circuit matters: it must not
  // run while the lot is anything else.
  const silver = use === "silvermine" && keepsMining(ctx, wild.oreDemand);
  state.westridge.silverKing = silver && isOpenFirm(state.firms.westridge);
  if (silver && !wild.flags.silverOpen) announceSilverMine(ctx);

  const { minefill } = wild;
  if (landfill && !minefill.openedDay) announceLandfill(ctx);
  minefill.firm = company?.id ?? null;
  // Worked out afresh each day. Without a trash company, during a cleanup, or once the fill
  // reaches the cap, the site takes nothing.
  minefill.open = !!company && ctx.time().day >= minefill.closedUntil && minefill.fill < minefill.cap;

  const fullness = minefill.cap > 0 ? minefill.fill / minefill.cap : 0;
  // On the day that the mine is shut, it neither pumps nor seeps.
  const seepage = use === "silvermine" && !silver ? 0 : seepageToday(state, use, fullness);
  // Four fifths of yesterday's leaching stays. A steady seepage of 0.28 adds 0.112 on the first
  // day and brings the level close to 0.56 after some weeks.
  wild.leach = roundTo(clamp(wild.leach * 0.8 + seepage * 0.4, 0, 2), 3);
  // A reopened mine in dry weather settles at 0.28 and stays below this bar; steady rain takes it
  // over.
  if (wild.leach > 0.35) newsEvery(ctx, "leach", 30, () => tellOfOrangeCreek(ctx, silver));
  if (landfill && givesWay(ctx, fullness)) blowOut(ctx, fullness, company);
}

/**
 * With both plants open and running at full use the orders come to 1. With Lumen closed they reach
 * 0.6 at best, and even a boom lifts that to just 0.672, short of the 0.72 that the mine needs
 * unless the copper price helps.
 */
function oreDemandToday({ firms, macro, market }: SimState): number {
  // An open firm with a use of 0 counts as 0.7, not as idle.
  const busy = (firm: Firm | undefined, whenClosed: number) => (isOpenFirm(firm) ? firm.util || 0.7 : whenClosed);
  const cycle = { normal: 1, recession: 0.75, boom: 1.12 }[macro.phase];
  const orders = 0.2 + 0.5 * busy(firms.lumen, 0.2) + 0.3 * busy(firms.factory, 0.3);
  return orders * cycle * (1 + 0.6 * (market.noise.copper_ore ?? 0));
}

/** Shuts the reopened mine after a week of low demand, or as soon as its owner is in trouble. */
function keepsMining(ctx: SimContext, oreDemand: number): boolean {
  const { wild } = ctx.S;
  const trouble = !westridgeIsSound(ctx.S);
  // The count is of days in a row: one day at 0.72 or better sets it back to 0. The seventh low
  // day closes the mine.
  wild.oreLow = oreDemand < 0.72 ? (wild.oreLow ?? 0) + 1 : 0;
  if (wild.oreLow < 7 && !trouble) return true;

  setLotStatus(ctx, oldMineLot, "abandoned", { firmId: null });
  wild.oreLow = 0;
  // Cleared so that a later reopening is announced as news again.
  wild.flags.silverOpen = 0;
  wild.cool.silverking = ctx.time().day + 30;
  wild.mineShut = (wild.mineShut ?? 0) + 1;
  const body = `${trouble ? "With Westridge in trouble" : "Ore prices have slumped"}, the reopened mine is closed: the crew is laid off and the hollow boarded up. The trash company has already asked about the site, and the coalition wants the whole ridge made wilderness. Whoever wins the council gets it.`;
  postNews(ctx, "business", "Westridge shuts the Silver King again", body, 2, { force: true });
  return false;
}

function announceSilverMine(ctx: SimContext): void {
  // The day doubles as the mark that the opening has been told; oldMineDay announces again only
  // once the mark is back at 0.
  ctx.S.wild.flags.silverOpen = ctx.time().day;
  const body =
    "Ore trucks are running down the new haul road from the hollow above Tamarack Creek for the first time in a hundred years. Westridge says the deep veins are good for twenty more.";
  postNews(ctx, "business", "Westridge reopens the old Silver King mine", body, 1, { force: true });
}

function announceLandfill(ctx: SimContext): void {
  const { minefill } = ctx.S.wild;
  // Stamping the day keeps oldMineDay from announcing the landfill again tomorrow.
  minefill.openedDay = ctx.time().day;
  const body = `The trash company's landfill in the old silver mine is open: room for about ${groupedDigits(minefill.cap)} tons in the hollow above Tamarack Creek. Trash pickup should get cheaper. The coalition has put a water tester on the creek.`;
  postNews(ctx, "business", "Trucks start rolling up to the old Silver King mine", body, 1, { force: true });
}

/** The leaching settles at twice a steady seepage. */
function seepageToday(state: SimState, use: string | null, fullness: number): number {
  const rain = state.weather.yRain;
  // From 0.14 in dry weather to 0.28 at 10 mm of rain or more.
  if (use === "silvermine") return 0.14 + 0.14 * clamp01(rain / 10);
  // A boarded-up mine seeps only when it rains, up to 0.04 from 6 mm on.
  if (lotStatus(state, oldMineLot) === "abandoned") return 0.04 * clamp01(rain / 6);
  // An empty landfill leaches nothing. Half full and dry it gives 0.3 * 0.3 = 0.09, and at 10 mm
  // of rain the full 0.3.
  return use === "minefill" && fullness > 0 ? (0.1 + 0.4 * fullness) * (0.3 + 0.7 * clamp01(rain / 10)) : 0;
}

function tellOfOrangeCreek(ctx: SimContext, silver: boolean): void {
  const body = silver
    ? "Acid water from the reopened workings is seeping over the saddle into the creek: iron, copper and zinc. The coalition's tests show the trout water fouled all the way down to the beaver pond. Westridge says it is building a treatment pond."
    : "Rain has been washing through the garbage in the old mine and over the saddle into the creek: iron, oil and worse. The coalition's tests show the trout water fouled all the way down to the beaver pond. Anglers are catching fewer trout, and sick ones.";
  postNews(ctx, "environment", "Tamarack Creek runs orange below the Silver King", body, 2);
}

/**
 * A burst needs more than 40 percent fill, a stormy night with over 22 mm of rain, and more than
 * 120 days since the last one. The chance then climbs with the fill: 4 percent at half full, 8
 * percent from 90 percent on.
 */
function givesWay({ S: state, time }: SimContext, fullness: number): boolean {
  const { day } = time();
  const { blowDay } = state.wild.minefill;
  const soaked = state.weather.yRain > 22 && stormyNight(state);
  if (fullness <= 0.4 || !soaked || (blowDay > 0 && day - blowDay <= 120)) return false;
  return wildHash(state, day, "oldmine", "blow") < 0.03 + 0.05 * clamp01((fullness - 0.4) / 0.5);
}

function blowOut(ctx: SimContext, fullness: number, company: Firm | undefined): void {
  const { wild } = ctx.S;
  const { minefill } = wild;
  const { day } = ctx.time();
  // A site two thirds full loses about 483 tons. The smaller of the two is taken so that a small
  // fill does not lose more than it holds.
  const tons = Math.round(Math.min(minefill.fill, 250 + 350 * fullness));
  minefill.fill -= tons;
  minefill.blown++;
  minefill.blowDay = day;
  // The open test uses at least, so the site takes trash again on the twelfth day after the burst.
  minefill.closedUntil = day + 12;
  // oldMineDay has already set this for today, perhaps to true, so it must be closed here as well;
  // from tomorrow closedUntil does it.
  minefill.open = false;
  // Added on top of the ordinary leaching and held at 2, from where it fades by a fifth a day as
  // seepage adds its part.
  wild.leach = roundTo(clamp(wild.leach + 1.2, 0, 2), 3);
  bookFirm(company, "Silver King cleanup", 110000, true);
  bookFirm(company, "state fine", 40000, true);
  ctx.emit("wild", { kind: "blowout" });

  const body = `After a night of heavy rain the waterlogged garbage in the old mine gave way and burst out through the east rim: about ${groupedDigits(tons)} tons of it slid down the mountainside and into Tamarack Creek. ${company?.name ?? "The trash company"} has closed the site for a cleanup and faces a state fine. "An old mine was never meant to hold a town's trash," says the Clean Air Coalition. Stay off the creek.`;
  postNews(ctx, "environment", "Garbage bursts out of the old Silver King mine", body, 3, { force: true });
  addChronicle(
    ctx,
    "environment",
    "The Silver King blowout",
    "Garbage burst out of the old mine and into Tamarack Creek.",
    3,
  );
}
