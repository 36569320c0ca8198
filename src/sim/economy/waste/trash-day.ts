// The day's trash: who pays for its pickup, who earns from it, and where it ends. All of it goes at the rates that
// held before the day's own tons were added.

import type { Firm } from "../../../api/firms";
import { roundTo } from "../../../core/math";
import { bookFirm } from "../../common/accounts";
import { bookTown } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";
import { tendLandfill, warnOfFullness } from "./landfill";
import { firmTrashTons, type TrashRates, trashDepots, trashRates } from "./trash-rates";
import { recyclerShare, tippingFeeShare } from "./trash-state";

/**
 * One day's collection. The tons include what the player had hauled away, while the two fees cover
 * just the firms and the households.
 */
interface Pickup {
  tons: number;
  /** Dollars. */
  firmFees: number;
  householdFees: number;
}

/**
 * A day's trash from one resident, so 1,000 residents make 1.5 tons.
 */
const tonsPerResident = 0.0015;
/** Dollars a ton. */
const recyclablesPrice = 30;
const mineTippingCost = 12;

/**
 * Runs the day in a fixed order. The rates are read first and kept, so the day's own tons change
 * only a later day's price. Collecting comes next, then paying the haulers, then tipping, and the
 * totals are written to the record last.
 */
export function trashDaily(ctx: SimContext): void {
  const { S: state } = ctx;
  const { trash, firms } = state;
  const rates = trashRates(state);
  const { rate, mult, full, site, recycler } = rates;
  trash.local = rates.landfill !== null;
  // This comes before the fill and cap of the site are read below, so whatever it changes there
  // counts today. The rates stay as they were.
  if (site) tendLandfill(ctx, firms[site], rates);

  const recycling = recycler ? recyclerShare : 0;
  // With a recycling plant the price drops by half the recycled share: 1 - 0.35 / 2 = 0.825 of the
  // rate, or 111.375 dollars a ton at a rate of 135.
  const pickup = collectTrash(ctx, rate * (1 - recycling / 2));
  const recycled = pickup.tons * recycling;
  const landfilled = pickup.tons - recycled;
  // Tipping goes by the full rate, not the reduced pickup price, and only for tons that are not
  // recycled. At a rate of 135 it comes to 60.75 dollars a ton.
  const tipping = landfilled * rate * tippingFeeShare;
  // Must run before tipTrash, which raises the fill. A load that tops up the site would otherwise
  // be booked as hauled out of the valley.
  payHaulers(state, pickup, tipping, rates.mine !== null || (site !== null && trash.fill < trash.cap));
  tipTrash(state, rates, landfilled, tipping);
  if (recycler) {
    bookFirm(firms[recycler], "sorted recyclables", recyclablesPrice * recycled);
    trash.recycledTotal = (trash.recycledTotal ?? 0) + recycled;
  }

  const { tons } = pickup;
  const fees = pickup.firmFees + pickup.householdFees;
  // The landfilled tons stored here feed the next call of trashRates, where anything above 8
  // raises the price.
  Object.assign(trash, { tons, landfilled, recycled, fees, mult, rate });
  pushCapped(trash.fees7, fees, 7);
  const percent = full === null ? null : Math.round(100 * full);
  pushCapped(trash.hist, { day: ctx.time().day, rate: Math.round(rate), full: percent, tons: roundTo(tons, 1) }, 60);
  warnOfFullness(ctx, rates);
}

/** Charges the firms. The player has paid already. */
function collectTrash(ctx: SimContext, price: number): Pickup {
  const { trash, firms } = ctx.S;
  let firmTons = 0;
  for (const firm of Object.values(firms)) {
    const tons = firmTrashTons(firm);
    // Closed firms and those with the "trash" trait make no tons, so nothing is booked for them.
    if (tons === 0) continue;
    firmTons += tons;
    // The town pays for civic firms, but their tons stay in the firms' fees.
    if (firm.kind === "civic") bookTown(ctx.S, "trash", tons * price);
    else bookFirm(firm, "trash pickup", tons * price, true);
  }
  const householdTons = ctx.population() * tonsPerResident;
  const tons = firmTons + householdTons + (trash.playerTons ?? 0);
  // Cleared once counted, so that the player's tons are not counted again tomorrow.
  trash.playerTons = 0;
  return { tons, firmFees: firmTons * price, householdFees: householdTons * price };
}

/** The town pays the depots for its households. Where there is no depot, it does the rounds itself. */
function payHaulers(
  state: SimState,
  { firmFees, householdFees }: Pickup,
  tipping: number,
  staysInValley: boolean,
): void {
  const depots = trashDepots(state).ids.map((id) => state.firms[id]);
  if (depots.length === 0) {
    bookTown(state, "trashFees", firmFees);
    bookTown(state, "trash", tipping);
    return;
  }
  bookTown(state, "trash", householdFees);
  // A depot without employees counts as one, which keeps the divisor above zero. Depots with 3 and
  // 0 employees get 3/4 and 1/4 of the fees and of the tipping.
  const crew = (depot: Firm) => Math.max(1, depot.employees);
  const allCrews = depots.reduce((sum, depot) => sum + crew(depot), 0);
  for (const depot of depots) {
    const share = crew(depot) / allCrews;
    bookFirm(depot, "trash pickup", (firmFees + householdFees) * share);
    bookFirm(depot, staysInValley ? "landfill tipping fees" : "hauling out of the valley", tipping * share, true);
  }
}

/**
 * The mine goes before the landfill lot. If neither has room, no firm here earns the tipping.
 */
function tipTrash({ trash, firms }: SimState, { mine, site }: TrashRates, tons: number, tipping: number): void {
  if (mine?.firm) {
    // Worked out before the fill changes. With 2,999 of 3,000 tons in the mine, only 1 ton is
    // taken and the operating cost is 12 dollars.
    const taken = Math.min(tons, mine.cap - mine.fill);
    bookFirm(firms[mine.firm], "Silver King tipping fees", tipping);
    bookFirm(firms[mine.firm], "Silver King operating costs", mineTippingCost * taken, true);
    // This is the town's own mine record, not a copy, so the next trashRates sees it. Once it is
    // full, the mine drops out of the rates.
    mine.fill = Math.min(mine.cap, mine.fill + tons);
  } else if (site && trash.fill < trash.cap) {
    bookFirm(firms[site], "tipping fees", tipping);
    trash.fill = Math.min(trash.cap, trash.fill + tons);
  }
}
