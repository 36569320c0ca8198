// What a vote on the wild lands does: a permit sends in the builders, and a designation cancels whatever they have
// not begun.

import type { LotState } from "../../../api/growth";
import type { Bill, BillDef } from "../../../api/politics";
import { ownValue } from "../../../core/json";
import { pendingBill } from "../../common/government";
import { activateRoad, approveSpecialLot, setLotStatus } from "../../common/lot-status";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { addChronicle } from "../../politics/news/chronicle";
import { postNews } from "../../politics/news/post-news";
import { withdrawBill } from "../council-business";
import { lotBuilt, trashCompany } from "../lands/wild-rules";
import { hashedOwnerName, permitsFor, placeProtected, plotBillId, plotOfBill, releasePlot } from "./plot-status";
import type { PlotKey, WildernessBill, WildPlot } from "./plot-table";
import { rivalPlot, wildernessBills, wildPlots } from "./plot-table";

/** A plot that was turned down is not filed again for this many days. */
const restDays = 30;

const firstWorks: Partial<Record<PlotKey, string>> = {
  hallc: "Cumulus starts clearing ground on Tamarack Creek this week.",
  cabins: "Crestline's crews head up the mountain to cut the road to Tamarack Lake.",
};

/** A failed designation rests for as long as the council says. */
export function afterWildVote(ctx: SimContext, bill: Bill, passed: boolean): boolean {
  if (!bill.def?.wild) return false;
  const key = plotOfBill(bill);
  const designation = wildernessBills.find(({ id }) => id === bill.id);
  if (key && passed && !placeProtected(ctx.S, key)) grantPermit(ctx, key, bill.def);
  else if (key) refusePermit(ctx, key);
  else if (designation && passed) protectPlace(ctx, designation);
  return true;
}

function grantPermit(ctx: SimContext, key: PlotKey, def: BillDef): void {
  approvePlot(ctx, key, def);
  const loser = rivalsBill(ctx.S, key);
  if (loser) {
    withdrawBill(ctx, loser);
    const body = `The council gave the old Silver King to ${key === "silverking" ? "Westridge" : "the trash company"}. There is only one hollow.`;
    postNews(ctx, "politics", `The ${loser.name} is withdrawn`, body, 1, { force: true });
  }
  postNews(ctx, "politics", `${wildPlots[key].name} approved`, firstWorks[key] ?? "Construction starts this week.", 1);
}

function approvePlot(ctx: SimContext, key: PlotKey, def: BillDef): void {
  const { S: state } = ctx;
  const { lots, use, name, builder, days, cost } = wildPlots[key];
  const works = { use, name, buildDays: days, cost };
  if (builder !== "crestline" && builder !== "owner") {
    approveSpecialLot(ctx, lots[0], { ...works, builder: "firm", ...siteOwner(state, builder, def) });
    return;
  }
  if (key === "cabins") activateRoad(ctx, "tamarack");
  const skiing = lotBuilt(state, "ski");
  lots.forEach((id, index) => {
    const holding = builder === "owner" ? { firmId: id, owner: hashedOwnerName(state, id, use) } : { firmId: builder };
    const letting = key === "cabins" && { holiday: skiing ? index > 0 : index % 2 === 0 };
    setLotStatus(ctx, id, "approved", { ...works, builder, ...holding, ...letting });
  });
}

/** The firm that builds a site which will have no firm of its own. */
function siteOwner(
  state: SimState,
  builder: WildPlot["builder"],
  def: BillDef,
): Pick<LotState, "builderFirm" | "owner"> {
  if (builder === "datacenter") return { builderFirm: builder, owner: "Cumulus Data" };
  if (builder === "westridge") return { builderFirm: state.firms.westridge?.id ?? null, owner: "Westridge Minerals" };
  const company = ownValue(state.firms, def.permit?.builderFirm ?? "") ?? trashCompany(state);
  return { builderFirm: company?.id ?? null, owner: company?.name ?? "the trash company" };
}

function refusePermit(ctx: SimContext, key: PlotKey): void {
  if (!rivalsBill(ctx.S, key)) releasePlot(ctx, key, ["proposed"]);
  ctx.S.wild.cool[key] = ctx.time().day + restDays;
}

function rivalsBill(state: SimState, key: PlotKey): Bill | undefined {
  const rival = rivalPlot[key];
  return rival && pendingBill(state, plotBillId(rival));
}

function protectPlace(ctx: SimContext, { place, id, name, desc, plots }: WildernessBill): void {
  const { S: state } = ctx;
  state.wild.protect[place] = true;
  if (!ctx.hasLaw(id)) state.gov.laws.push({ id, name, desc, since: ctx.time().day });
  for (const key of plots) releasePlot(ctx, key, ["proposed", "approved"]);
  for (const permit of permitsFor(state, plots)) withdrawBill(ctx, permit);
  const gist = desc.slice(0, desc.indexOf(".") + 1);
  postNews(ctx, "environment", `${name} passes`, `${gist} It is law now.`, 2);
  addChronicle(ctx, "politics", name, gist, 2);
}
