// Hunting at the council: a police station against the poachers, and the store's fight for the forestry hills.

import type { Firm } from "../../../api/firms";
import type { Bill } from "../../../api/politics";
import { ownValue } from "../../../core/json";
import { capitalize, moneyText } from "../../../core/text";
import { lotById } from "../../../core/valley/lots";
import { addLobbyMoney, billCooldown, pendingBill } from "../../common/government";
import { isCoolingDown } from "../../common/growth-state";
import { setLotStatus } from "../../common/lot-status";
import type { SimContext } from "../../kernel/context";
import { addChronicle } from "../../politics/news/chronicle";
import { leadingName, printedMayor } from "../../politics/news/player-name";
import { postNews } from "../../politics/news/post-news";
import { decideFirst, pendingPermitBills, stancesByUse, tableBill, withdrawBill } from "../council-business";
import { huntHash, huntStore, policeLots, policeStation } from "./hunt-rules";

const groundsBill = "hunting_grounds";
const leaseBill = "forestry_lease";
const groundsName = "Southfork Public Hunting Grounds";

/** Where the hunting store stands, by bill id. */
// biome-ignore format: table
const storeStances: Readonly<Record<string, number>> = {
  [groundsBill]: 1, [leaseBill]: -1, open_park: -0.6, logging_lease: -0.5, wild_ridge: -0.4, wild_marsh: -0.5,
};

export function proposePoliceStation(ctx: SimContext, police: string | null): void {
  const { S: state } = ctx;
  const { hunt, growth, gov } = state;
  const { lots } = growth;
  // Takes four logged cases of poaching, and no police already there.
  if (police || hunt.poachLog.length < 4) return;
  // Anything but empty counts, so a station that is merely proposed or being built also stops a
  // second one.
  if (policeLots.some((id) => lots[id].use === "police" && lots[id].status !== "empty")) return;
  // A pending permit for any lot holds this back, not just one for a police station.
  if (pendingPermitBills(state) > 0 || isCoolingDown(growth, "civic:police", ctx.time().day)) return;
  // Only a short budget together with heavy debt stops the plan: 50000 in hand is too little with
  // a debt of 400000, but enough with one of 100000.
  if (gov.budget < 60000 && gov.debt > 350000) return;
  const lot = policeLots.find((id) => lots[id].status === "empty" && lotById.get(id)?.uses.includes("police"));
  if (!lot) return;

  const { name, cost, days, jobs } = policeStation;
  const guestTrades = stancesByUse(state, ["lodge", "campground", "hotel", "motel", "huntstore"], 0.5);
  // The lot is marked as proposed before the bill is tabled, and the bill's permit names the same
  // lot. The "permit_" in its id is what pendingPermitBills counts.
  setLotStatus(ctx, lot, "proposed", { use: "police", name, firmId: lot, builder: "town", buildDays: days, cost });
  tableBill(ctx, `permit_${lot}`, capitalize(printedMayor(gov.mayor)), {
    name,
    dir: -0.1,
    noLaw: true,
    permit: { lot, use: "police", name, civic: true },
    desc: `After ${hunt.poachLog.length} poaching cases in a month, a police station with two cells, paid by the town: about ${moneyText(cost)} to build and ${jobs} officers. A patrol car on the park road.`,
    interests: { union: 0.3, coalition: 0.3, ...guestTrades },
  });
}

export function proposeHuntingGrounds(ctx: SimContext, store: Firm | null, leased: boolean): void {
  const { S: state } = ctx;
  // Once the hills are leased there is nothing left to keep, so an open bill is withdrawn, whether
  // or not a store is still there.
  if (leased) {
    withdrawBill(ctx, pendingBill(state, groundsBill));
    return;
  }
  if (!store) return;
  // The pending lease decides three things: whether the store acts at once, the order of the votes
  // and the wording of the news.
  const lease = pendingBill(state, leaseBill);
  if (!storeWantsTheHills(ctx, lease !== undefined)) return;

  const bill = tableBill(ctx, groundsBill, `${store.name} (${store.ceo || "the owner"})`, {
    name: groundsName,
    dir: -0.3,
    desc: `Keep the loggers out of the forestry hills south of the lake (about ${state.econ.timber.forestry0} trees) and keep them open to hunters. Timberline loses its last woods; the deer, the store and the visiting hunters keep theirs.`,
    interests: {
      lumbermill: -1,
      union: -0.4,
      coalition: 0.4,
      ...stancesByUse(state, ["lodge", "campground", "motel"], 0.3),
    },
  });
  // When the clerk refuses the bill, the lease keeps its vote day and no news goes out.
  if (!bill) return;
  // If the lease was due on day 20, this bill is voted on that day and the lease on day 21. The
  // order matters because a win here withdraws the lease before its own vote.
  if (lease) decideFirst(bill, [lease]);
  const when = lease
    ? ", a day before the council votes on leasing them to Timberline"
    : " before Timberline can lease them";
  const body = `${leadingName(store.ceo || "The owner")} has a bill to make the forestry hills public hunting grounds${when}. "Once they're logged, the deer are gone, the hunters stop coming, and so do we."`;
  postNews(ctx, "politics", `${store.name} wants the Southfork hills for hunters`, body, 1);
}

function storeWantsTheHills({ S: state, time }: SimContext, leaseIsPending: boolean): boolean {
  const { hunt, logging, econ } = state;
  const { day } = time();
  const daysOpen = day - hunt.storeDay;
  if (hunt.grounds || pendingBill(state, groundsBill) || econ.timber.forestry0 <= 0) return false;
  // With an opening on day 10, the store can act from day 14 against a pending lease, and from day
  // 20 on its own account.
  if (billCooldown(state, groundsBill) > day || daysOpen < 4) return false;
  const woodsAreThin = logging.forestLeft < 0.45 * logging.forest0;
  // A pending lease is reason enough. Otherwise less than 45 percent of the first forest must be
  // left, 449 trees of 1000 for instance, and the day's draw must come out at 0.08 or lower.
  return leaseIsPending || (woodsAreThin && daysOpen >= 10 && huntHash(state, day, "grounds", "p") <= 0.08);
}

/** A failed bill rests for as long as the council says. */
export function afterHuntingGroundsVote(ctx: SimContext, bill: Bill, passed: boolean): boolean {
  // The result tells whether the bill was this one, not whether it passed, so a failed vote also
  // returns true.
  if (bill.id !== groundsBill) return false;
  if (!passed) return true;
  // This flag also keeps storeWantsTheHills from ever asking for the same grounds again while it
  // is set.
  ctx.S.hunt.grounds = true;
  ctx.S.hunt.groundsDay = ctx.time().day;
  withdrawBill(ctx, pendingBill(ctx.S, leaseBill));
  const body =
    "No logging in the forestry hills, and they stay open to hunters. Timberline will have to buy its logs. The lodge and the motels are pleased; the mill's crews are not.";
  postNews(ctx, "environment", "The Southfork hills become public hunting grounds", body, 2);
  addChronicle(ctx, "politics", groundsName, "The forestry hills are kept from the loggers.", 2);
  return true;
}

/** What the hunting store spends on a pending bill today, unless it is the player's. */
export function huntLobby({ S: state }: SimContext, bill: Bill): void {
  // The table goes first. A permit bill has its lot in the id, so a police station is recognised
  // by the use in its permit instead.
  const stance = ownValue(storeStances, bill.id) ?? (bill.def?.permit?.use === "police" ? 0.6 : 0);
  const store = stance === 0 ? null : huntStore(state);
  if (!store || store.playerOwned || store.cash < 3000) return;
  // With 100000 in cash the store spends 1200 on its own bill and 400 against the lease. The limit
  // of 1500 applies before the stance, so a bill with a stance of -0.6 never gets more than 900.
  const dollars = Math.min(store.cash * (bill.id === groundsBill ? 0.012 : 0.004), 1500) * Math.abs(stance);
  // Adds up over all the bills of the day and is always positive; only the bill learns from the
  // sign which side the money is on.
  store.lobbyToday = (store.lobbyToday ?? 0) + dollars;
  addLobbyMoney(bill, store.name, Math.sign(stance) * dollars);
}
