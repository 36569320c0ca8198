// The cemetery is the council's business: the first death puts it on the table, and it asks for more room as it fills.

import type { Bill } from "../../../api/politics";
import { capitalize, counted, moneyText } from "../../../core/text";
import { billCooldown, bookTown, pendingBill } from "../../common/government";
import { approveSpecialLot } from "../../common/lot-status";
import type { SimContext } from "../../kernel/context";
import { printedMayor } from "../../politics/news/player-name";
import { postNews } from "../../politics/news/post-news";
import { freePlots, plotsPerSection } from "./people-state";

const cemeteryName = "Dazediraz Cemetery";

/** In dollars. */
const foundingCost = 60000;
const expansionCost = 45000;

export function tendCemetery(ctx: SimContext): void {
  proposeCemetery(ctx);
  openCemetery(ctx);
  proposeExpansion(ctx);
}

/** True for the cemetery's own two bills, passed or not. */
export function cemeteryAfterVote(ctx: SimContext, bill: Pick<Bill, "id">, passed: boolean): boolean {
  if (bill.id !== "cemetery" && bill.id !== "cemetery_expansion") return false;
  if (passed && bill.id === "cemetery") approveCemetery(ctx);
  else if (passed) expandCemetery(ctx);
  return true;
}

function proposeCemetery(ctx: SimContext): void {
  const { S: state } = ctx;
  const { people } = state;
  if (people.cemetery.status !== "none" || people.deaths < 1 || state.growth.lots.cemetery.status !== "empty") return;
  if (pendingBill(state, "cemetery") || billCooldown(state, "cemetery") > ctx.time().day) return;
  const desc =
    `A town cemetery on the west side, with ${plotsPerSection} plots to start, for ${moneyText(foundingCost)}. ` +
    "Until it opens, our dead are buried in the neighbouring town.";
  const def = { name: cemeteryName, dir: 0, base: 0.3, desc, interests: { funeral: 1 } };
  ctx.proposeBill("cemetery", capitalize(printedMayor(state.gov.mayor)), { def });
}

function approveCemetery(ctx: SimContext): void {
  ctx.S.people.cemetery.status = "approved";
  // biome-ignore format: table
  approveSpecialLot(ctx, "cemetery", {
    use: "cemetery", name: cemeteryName, owner: "Town of Dazediraz", builder: "town", buildDays: 6, cost: foundingCost,
  });
}

function openCemetery(ctx: SimContext): void {
  const { cemetery } = ctx.S.people;
  if (cemetery.status !== "approved" || ctx.S.growth.lots.cemetery.status !== "built") return;
  cemetery.status = "open";
  cemetery.sections = 1;
  const body = `The first ${plotsPerSection} plots are ready, under the pines on the west side.`;
  postNews(ctx, "city", `${cemeteryName} opens`, body, 1);
}

function proposeExpansion(ctx: SimContext): void {
  const { cemetery } = ctx.S.people;
  const { day } = ctx.time();
  if (cemetery.status !== "open" || cemetery.graves.length < 0.85 * plotsPerSection * cemetery.sections) return;
  if (cemetery.expansionAsked > day || pendingBill(ctx.S, "cemetery_expansion")) return;
  cemetery.expansionAsked = day + 10;
  const desc =
    `The cemetery has ${counted(freePlots(cemetery), "plot")} left. Another ${plotsPerSection} on the wooded slope ` +
    `next to it would cost ${moneyText(expansionCost)}, and about ${Math.round(plotsPerSection * 1.5)} trees.`;
  const def = { name: "Cemetery Expansion", dir: 0, base: 0.1, desc, interests: { funeral: 1, coalition: -0.3 } };
  ctx.proposeBill("cemetery_expansion", "Councillor for the funeral home", { def });
}

function expandCemetery(ctx: SimContext): void {
  ctx.S.people.cemetery.sections++;
  bookTown(ctx.S, "projects", expansionCost);
  const body = `The town is laying out ${plotsPerSection} new plots on the slope by the cemetery.`;
  postNews(ctx, "city", "Cemetery gets more room", body, 1);
}
