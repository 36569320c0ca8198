// Everything that the businesses window shows.

import type { Firm } from "../../../api/firms";
import type {
  BankSale,
  EmptyBuilding,
  HeldLoanView,
  LoanOffer,
  OwnedBusiness,
  OwnerView,
  SaleLead,
} from "../../../api/ownership";
import { ownValue } from "../../../core/json";
import { lotById } from "../../../core/valley/lots";
import { priceDial } from "../../common/dial-readers";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { defaultDials, specialDial } from "./dials";
import { avgProfit, findFirm, rivalStores, saleClass, staffCeiling } from "./firm-traits";
import type { HeldLoan } from "./ownership-state";
import { builderFirmId } from "./ownership-tables";
import { refitOptions } from "./refits";
import {
  buildingStillStands,
  closedFirmPrice,
  debtLeftShare,
  isBanksToSell,
  isEmptyBuilding,
  loanSaleOffer,
  lotPrice,
  reopeningPrice,
} from "./sale-prices";

export function ownerView(ctx: SimContext): OwnerView {
  const { S: state } = ctx;
  const { own, player } = state;
  const firms = Object.values(state.firms);
  return {
    owned: own.owned.flatMap((id) => findFirm(state, id) ?? []).map((firm) => ownedBusiness(state, firm)),
    sales: bankSales(state),
    buildings: emptyBuildings(state),
    loans: loanOffers(state),
    held: Object.entries(own.debts).flatMap(([id, loan]) => heldLoanView(findFirm(state, id), loan) ?? []),
    leads: firms.filter(isLead).map(saleLead),
    earned: Math.round(own.earned),
    companyShare: own.companyShare,
    legacy: own.legacy.slice(-8).map((line) => ({ ...line })),
    rep: player.reputation,
    money: player.money,
    day: ctx.time().day,
  };
}

export function bankSales(state: SimState): BankSale[] {
  const { laidOff, sales } = state.own;
  const forSale = Object.values(state.firms).filter((firm) => isBanksToSell(firm) && buildingStillStands(state, firm));
  return forSale.map((firm) => ({
    id: firm.id,
    name: firm.name,
    kind: firm.kind,
    use: firm.use || null,
    price: closedFirmPrice(state, firm),
    debt: Math.round(debtLeftShare * firm.debt),
    jobs: firm.jobs,
    laidOff: ownValue(laidOff, firm.id)?.length ?? 0,
    creditor: Object.hasOwn(sales, firm.id),
    reopenDay: firm.lot ? null : firm.reopenDay,
    lot: firm.lot ?? null,
    big: saleClass(firm) === "big",
  }));
}

/** Cheapest first. */
export function loanOffers(state: SimState): LoanOffer[] {
  return Object.values(state.firms)
    .flatMap((firm) => loanSaleOffer(state, firm) ?? [])
    .sort((a, b) => a.price - b.price);
}

function ownedBusiness(state: SimState, firm: Firm): OwnedBusiness {
  const offer = ownValue(state.own.offers, firm.id);
  return {
    id: firm.id,
    name: firm.name,
    use: firm.use || null,
    kind: firm.kind,
    closed: firm.closed,
    light: statusLight(firm),
    profit: Math.round(firm.profit),
    profit7: Math.round(avgProfit(firm, 7)),
    cash: Math.round(firm.cash),
    debt: Math.round(firm.debt),
    loan: Math.round(firm.playerLoan ?? 0),
    employees: firm.employees,
    target: firm.targetStaff,
    jobs: firm.jobs,
    maxPositions: staffCeiling(firm),
    wage: Math.round(firm.wage),
    mgr: firm.mgr ?? "",
    note: firm.mgrNote ?? "",
    boughtDay: firm.boughtDay ?? 0,
    boughtFor: firm.boughtFor ?? 0,
    paidOut: Math.round(firm.paidOut ?? 0),
    dials: { ...(firm.dials ?? defaultDials(firm)) },
    special: specialDial(firm),
    rivals: rivalStores(state, firm).map((rival) => ({ id: rival.id, name: rival.name, price: priceDial(rival) })),
    offer: offer ? { ...offer } : null,
    reopenPrice: reopeningPrice(firm),
    refit: firm.closed && firm.lot ? refitOptions(state, firm.lot) : null,
    lot: firm.lot ?? null,
    status: firm.status,
    history: firm.history.profit.slice(-28),
  };
}

function statusLight(firm: Firm): OwnedBusiness["light"] {
  if (firm.closed) return "off";
  const losing = avgProfit(firm, 7) < 0;
  if (firm.status === "ok" && !losing) return "green";
  return firm.status === "bankrupt" || (losing && firm.cash < 3 * firm.expenses) ? "red" : "amber";
}

function emptyBuildings(state: SimState): EmptyBuilding[] {
  return Object.values(state.growth.lots)
    .filter(isEmptyBuilding)
    .flatMap((lot) => {
      const plan = lotById.get(lot.id);
      const firm = findFirm(state, lot.id);
      if (!plan || plan.zone === "res" || plan.reserved || (firm?.playerOwned && !firm.closedByYou)) return [];
      return {
        lot: lot.id,
        name: lot.name || "Empty building",
        prevUse: lot.use,
        status: lot.status,
        price: lotPrice(state, lot),
        yours: Boolean(lot.playerHold),
        options: refitOptions(state, lot.id),
        district: plan.district ?? null,
      };
    });
}

function heldLoanView(firm: Firm | undefined, { face, paid, interest }: HeldLoan): HeldLoanView | null {
  if (!firm) return null;
  const { id, name, cash, status } = firm;
  return {
    id,
    name,
    face: Math.round(face),
    paid,
    interest: Math.round(interest),
    cash: Math.round(cash),
    canPay: cash >= face,
    status,
  };
}

/** The homes' builder has no premises at which anybody could be asked. */
function isLead(firm: Firm): boolean {
  const askable = saleClass(firm) === "ok" && firm.id !== builderFirmId;
  return askable && firm.status === "struggling" && !firm.closed && !firm.playerOwned;
}

function saleLead(firm: Firm): SaleLead {
  const { id, name, ceo, debt } = firm;
  return { id, name, owner: ceo || "the owner", profit7: Math.round(avgProfit(firm, 7)), debt: Math.round(debt) };
}
