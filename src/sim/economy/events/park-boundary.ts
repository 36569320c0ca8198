// The national park brings hikers to town, and its eastern edge stands in the way of the pit.

import type { BillDef } from "../../../api/politics";
import type { Rect } from "../../../core/geometry";
import { inRect } from "../../../core/geometry";
import { lerp, span } from "../../../core/math";
import { namedAreas } from "../../../core/valley/layout";
import { bookFirm } from "../../common/accounts";
import { lotFirmsByUse } from "../../common/lot-lookups";
import type { SimContext } from "../../kernel/context";
import { cellCentre, cellCount } from "../../kernel/grid";
import type { SimState } from "../../kernel/state";
import { postNews } from "../../politics/news/post-news";
import { thinned } from "../local-firms/logging-cells";
import { mayTable, stancesOf } from "./story-bills";

/** Those who live on the park's visitors. */
const hostUses = ["lodge", "campground", "hotel"];

/**
 * parkArea is the whole park. The edge keeps its other sides and moves x0 55% of the way to x1, so
 * a park from x 0 to 100 would have an edge from 55 to 100.
 */
const { park: parkArea } = namedAreas;
const easternEdge: Rect = { ...parkArea, x0: lerp(parkArea.x0, parkArea.x1, 0.55) };
/**
 * Filled on the first day without protection and reused after that. It derives from the fixed
 * layout and not from the simulation's state, so it needs no place in SimState.
 */
let edgeCells: readonly number[] | undefined;

/**
 * Hikers are booked whatever the park's status. The flag then picks one of two branches: a
 * protected park can only draw a bill to open it, while an open one loses vegetation at its edge
 * before a bill to restore it is considered.
 */
export function parkBoundaryDay(ctx: SimContext): void {
  bookHikers(ctx.S);
  if (ctx.S.econ.park.protected) {
    askToOpen(ctx);
    return;
  }
  const { veg } = ctx.S.grids;
  edgeCells ??= span(0, cellCount - 1).filter((cell) => inRect(easternEdge, ...cellCentre(cell)));
  // This repeats daily while protection is off. protectPark only flips the flag, so it stops the
  // thinning but gives back none of the vegetation.
  for (const cell of edgeCells) veg[cell] = thinned(veg[cell], 0.0015, 0.1);
  askToProtect(ctx);
}

export function openPark(ctx: SimContext): void {
  ctx.S.econ.park.protected = false;
  const body =
    "The council has struck the eastern edge of Cedar Hollow from the national park. Westridge Minerals will extend " +
    "its pit into the woods there; the lodges fear for their summer.";
  postNews(ctx, "environment", "Park loses its eastern protection", body, 3);
}

export function protectPark(ctx: SimContext): void {
  ctx.S.econ.park.protected = true;
  const body =
    "The eastern edge of Cedar Hollow is national park once more. The pit stops there, and the woods can heal.";
  postNews(ctx, "environment", "The park is protected again", body, 2);
}

/**
 * A pool of 6000 gives 2100 of spending and 100 hikers. The restaurant books 735, the diner 630
 * and the motels share 735. The three shares add up to the whole, and they are taken from the
 * unrounded spending.
 */
function bookHikers(state: SimState): void {
  const { econ, tourism, firms } = state;
  const spending = 0.35 * tourism.pool.park;
  econ.park.spend = Math.round(spending);
  econ.park.hikers = Math.round(tourism.pool.park / 60);
  bookFirm(firms.restaurant, "park hikers", 0.35 * spending);
  bookFirm(firms.diner, "park hikers", 0.3 * spending);
  const motels = lotFirmsByUse(state, "motel");
  // The division sits inside the loop, so a town without motels never divides by zero; the motels'
  // share then goes unbooked.
  for (const motel of motels) bookFirm(motel, "park hikers", (0.35 * spending) / motels.length);
}

function askToOpen(ctx: SimContext): void {
  const { westridge: pit, firms } = ctx.S;
  if (ctx.time().day <= 18 || pit.stage < 3 || firms.westridge.closed) return;
  // The random draw comes last, so a day that fails an earlier test takes nothing from rngE.
  // Moving it forward would shift the later draws of that stream.
  if (!mayTable(ctx, "open_park") || !ctx.rngE.chance(0.15)) return;
  const def: BillDef = {
    name: "Park Boundary Adjustment Act",
    desc:
      "Strip protection from the eastern edge of the national park so Westridge Minerals can extend its pit. " +
      "More ore, more mining jobs and taxes; the park loses woods, wildlife and visitors.",
    dir: 1,
    interests: { westridge: 1, lumbermill: 0.4, union: 0.4, coalition: -1, ...stancesOf(ctx.S, hostUses, -0.8) },
  };
  ctx.proposeBill("open_park", `Councillor for Westridge (${firms.westridge.ceo ?? "Westridge Minerals"})`, { def });
}

function askToProtect(ctx: SimContext): void {
  const { gov, tourism } = ctx.S;
  // Either a green mayor or a parkF below 0.8 is enough to make the council want the edge back.
  const missed = gov.mayorParty === "green" || tourism.parkF < 0.8;
  if (!missed || !mayTable(ctx, "protect_park") || !ctx.rngE.chance(0.1)) return;
  const def: BillDef = {
    name: "Restore the National Park Act",
    desc: "Put the park's eastern edge back under protection and stop the pit from growing into it.",
    dir: -1,
    interests: { westridge: -1, coalition: 1, union: -0.2, ...stancesOf(ctx.S, hostUses, 0.8) },
  };
  ctx.proposeBill("protect_park", "Councillor for the Clean Air Coalition", { def });
}
