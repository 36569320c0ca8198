// The town starts with nowhere to take its dead. In time a family firm builds a funeral home, and the services that are
// due are held there instead of in the next town.

import type { Firm } from "../../../api/firms";
import type { FuneralKind } from "../../../api/town-life";
import { rectCentre } from "../../../core/geometry";
import { fnv1a } from "../../../core/hash";
import { clamp, pickWrapped } from "../../../core/math";
import { moneyText } from "../../../core/text";
import { lotDef } from "../../../core/valley/lots";
import { bookFirm, isOpenFirm } from "../../common/accounts";
import { bookTown } from "../../common/government";
import { approveSpecialLot } from "../../common/lot-status";
import { firstNames } from "../../common/names";
import { makeFirm } from "../../economy/firms/firm-state";
import { bankName } from "../../economy/homes/home-record";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { postNews } from "../../politics/news/post-news";
import { tendCemetery } from "./cemetery";
import type { PendingFuneral } from "./people-state";
import { freePlots } from "./people-state";

/**
 * Takes the funeral home from none through building to open, then holds the services that have
 * fallen due. Founding orders the lot; opening waits until that lot is built and puts the firm
 * into the state. Services sit in the pending queue until their day, then become cremations or
 * graves, with their price booked to the firm and plot fees to the town. Opening comes before the
 * services, so those due that day can already be held at the new home.
 */
export const funeralHomeName = "Mercer Funeral Home & Crematory";

/** In dollars. */
const buildingLoan = 150000;
const plotFee = 600;

const revenueLabels: Record<FuneralKind, string> = {
  crypt: "crypt burials",
  cremation: "cremations",
  burial: "funerals",
};

export function funeralAndCemetery(ctx: SimContext): void {
  foundFuneralHome(ctx);
  openFuneralHome(ctx);
  tendCemetery(ctx);
  holdServices(ctx);
}

function foundFuneralHome(ctx: SimContext): void {
  const { people, growth } = ctx.S;
  if (people.funeral.status !== "none" || growth.lots.funeral.status !== "empty") return;
  // The plan waits for two deaths or day 16, whichever comes first. From then on each day has a
  // one in five chance, so the wait averages five days.
  if ((people.deaths < 2 && ctx.time().day < 16) || !ctx.rngE.chance(0.2)) return;
  people.funeral.status = "building";
  // biome-ignore format: table
  approveSpecialLot(ctx, "funeral", {
    use: "funeral", name: funeralHomeName, owner: funeralHomeName, builder: "firm", builderFirm: "office",
    buildDays: 10, cost: buildingLoan,
  });
  const body =
    "Until now, families have had to drive to the neighbouring town to say their goodbyes. The Mercers are building " +
    `a funeral home and crematory on the west side, on a ${moneyText(buildingLoan)} loan from ${bankName}.`;
  postNews(ctx, "business", "A funeral home for Dazediraz", body, 1);
}

function openFuneralHome(ctx: SimContext): void {
  const { people, growth, firms } = ctx.S;
  if (people.funeral.status !== "building" || growth.lots.funeral.status !== "built") return;
  people.funeral.status = "open";
  firms.funeral = funeralHomeFirm(ctx.time().day);
  const body =
    `The new building has a chapel, a crematory and a hearse. Director ${firms.funeral.ceo}: ` +
    '"Nobody should have to leave the valley to say goodbye to it."';
  postNews(ctx, "business", "Mercer Funeral Home opens", body, 1);
}

/**
 * The director's name comes from a fixed hash, not the random stream, so it stays the same as long
 * as the list of names does.
 */
function funeralHomeFirm(day: number): Firm {
  const lot = lotDef("funeral");
  // biome-ignore format: table
  const firm = makeFirm("funeral", {
    name: funeralHomeName, kind: "services", ceo: `${pickWrapped(firstNames, fnv1a("undertaker"))} Mercer`,
    title: "funeral director", cash: 30000, debt: buildingLoan, jobs: 6, wage: 112, staff: 4, unit: "services",
    center: rectCentre(lot), door: lot.door, opened: day, lot: "funeral",
  });
  firm.util = 0.5;
  return firm;
}

function holdServices(ctx: SimContext): void {
  const { S: state } = ctx;
  const { funeral } = state.people;
  const { day } = ctx.time();
  // A service from a skipped day is still caught by <=. This filter and the next must stay exact
  // opposites, or a service would be held twice or lost.
  const due = funeral.pending.filter((service) => service.due <= day);
  funeral.pending = funeral.pending.filter((service) => service.due > day);
  // If the firm is no longer open, home is undefined even though the status says open. The
  // services are still counted and graves still filled.
  const home = funeral.status === "open" && isOpenFirm(state.firms.funeral) ? state.firms.funeral : undefined;
  for (const service of due) {
    funeral.services++;
    bookFirm(home, revenueLabels[service.kind], service.price);
    if (service.kind === "cremation") cremate(ctx, home);
    else bury(state, service);
  }
  if (!home) return;
  // Comes to between 630 and 1,170 dollars a day, even when no service is due.
  bookFirm(home, "services for families from around the valley", 900 * (0.7 + 0.6 * ctx.rngE()));
  bookFirm(home, "upkeep", 220, true);
  // No service asks for 3 staff, one for 5 (4.5 rounded up), and two or more for all 6 jobs.
  home.targetStaff = clamp(Math.round(3 + 1.5 * due.length), 3, home.jobs);
  home.util = clamp(0.3 + 0.25 * due.length, 0.2, 1);
}

/** Without a funeral home it happens out of town, and leaves no smoke here. */
function cremate(ctx: SimContext, home: Firm | undefined): void {
  const { funeral } = ctx.S.people;
  funeral.cremations++;
  if (!home) return;
  ctx.addEmission(home.center[0], home.center[1], { co2: 55, aqi: 32 }, 3);
  home.acc.co2 += 0.3;
  home.acc.pm += 0.4;
  funeral.lastCremation = ctx.time().day;
  bookFirm(home, "crematory gas", 160, true);
}

function bury(state: SimState, { name, age, day, cause, kind }: PendingFuneral): void {
  const { cemetery, funeral } = state.people;
  // No plot is free while the cemetery isn't open, either. A burial elsewhere counts under burials
  // even if a crypt was wanted, and earns the town no fee.
  if (freePlots(cemetery) === 0) {
    cemetery.outOfTown++;
    funeral.burials++;
    return;
  }
  const crypt = kind === "crypt";
  cemetery.graves.push({ name, age, died: day, cause, crypt });
  funeral[crypt ? "crypts" : "burials"]++;
  bookTown(state, "cemeteryFees", plotFee);
}
