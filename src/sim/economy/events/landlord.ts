// The company that lets the apartments raises rents when they are full, and saves on repairs when it is short of cash.

import type { Firm } from "../../../api/firms";
import type { LandlordState } from "../../../api/local-economy";
import type { DailyTally } from "../../../api/people";
import { rectCentre } from "../../../core/geometry";
import { clamp, clamp01, lerp, positivePart, roundTo, totalOf } from "../../../core/math";
import { moneyText } from "../../../core/text";
import { bookExpense, bookFirm } from "../../common/accounts";
import { changeMood, isResident } from "../../common/citizens-state";
import { bookTown } from "../../common/government";
import { allHomeIds, homeCapacity, homeType } from "../../common/housing";
import { homeBuildings } from "../../common/lot-lists";
import { hashedName } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";
import { postNews } from "../../politics/news/post-news";
import { makeFirm } from "../firms/firm-state";

const lowestUpkeep = 0.55;
const highestRent = 1.35;

export function landlordFirm(): Firm {
  const blocks = homeBuildings.filter(({ type }) => type === "apartment");
  const office = blocks.find(({ district }) => district !== "shores") ?? blocks[0];
  // biome-ignore format: table
  return makeFirm("landlord", {
    name: "Dazediraz Residential", kind: "services", ceo: hashedName("landlord-ceo"),
    title: "CEO of Dazediraz Residential, which owns and lets the apartments",
    cash: 60000, debt: 60000, jobs: 6, wage: 118, staff: 4, unit: "flats let",
    center: rectCentre(office), door: office.door,
  });
}

export function landlordDay(ctx: SimContext, tally: DailyTally): void {
  const { S: state } = ctx;
  const { landlord } = state.econ;
  const blocks = new Set(allHomeIds(state).filter((id) => homeType(id) === "apartment"));
  const places = totalOf([...blocks].map(homeCapacity));
  const tenants = state.citizens.filter((citizen) => blocks.has(citizen.homeId) && isResident(citizen));
  landlord.units = Math.ceil(places / 2);
  landlord.vacancy = places > 0 ? roundTo(1 - tenants.length / places, 3) : 0;

  const firm = state.firms.landlord;
  if (firm.closed) {
    landlord.rentF = lerp(landlord.rentF, 1, 0.2);
    landlord.upkeepF = 1;
    landlord.condition = Math.max(0.6, landlord.condition);
    return;
  }
  bookLettings(state, firm, tally.rentApt);
  firm.acc.out += tenants.length;
  firm.util = clamp01(tenants.length / Math.max(1, places));

  const rentBefore = landlord.rentF;
  setRent(landlord, firm);
  setUpkeep(ctx, landlord, firm);
  const misery = 0.012 * positivePart(landlord.rentF - 1.1) + 0.012 * (1 - landlord.condition);
  for (const tenant of tenants) changeMood(tenant, -misery);
  reportRent(ctx, landlord, firm, rentBefore);
  pushCapped(landlord.hist, roundTo(landlord.rentF, 3), 60);
}

function bookLettings(state: SimState, firm: Firm, rents: number): void {
  const { units, upkeepF } = state.econ.landlord;
  const tax = 1.6 * units;
  bookFirm(firm, "apartment rents", rents);
  bookExpense(firm, "maintenance & repairs", 7.5 * units * upkeepF + 90);
  bookExpense(firm, "property tax", tax);
  bookTown(state, "landlordTax", tax);
  bookExpense(firm, "electricity (common areas)", 0.05 * 24 * state.power.price);
  firm.targetStaff = Math.round(clamp(2 + units / 9, 2, 6) * (firm.status === "struggling" ? 0.75 : 1));
}

function setRent(landlord: LandlordState, firm: Firm): void {
  const { vacancy } = landlord;
  if (vacancy < 0.06) landlord.rentF = Math.min(highestRent, 1.004 * landlord.rentF);
  if (vacancy > 0.2) landlord.rentF = Math.max(0.8, 0.994 * landlord.rentF);
  if (firm.status === "struggling" && vacancy < 0.12) landlord.rentF = Math.min(highestRent, 1.002 * landlord.rentF);
}

function setUpkeep(ctx: SimContext, landlord: LandlordState, { ceo, cash, debt, expenses }: Firm): void {
  if (cash < Math.max(6000, 3 * expenses) && landlord.upkeepF > lowestUpkeep) {
    landlord.upkeepF = lowestUpkeep;
    const body =
      `"We fix what we must, and the rest will have to wait," says ${ceo}. The landlord has ${moneyText(cash)} in ` +
      `hand against ${moneyText(debt)} of debt. Tenants can expect dripping taps and dark stairwells.`;
    postNews(ctx, "city", "Dazediraz Residential cuts back on repairs", body, 1, { key: "ll_upkeep", cooldown: 12 });
  } else if (cash > 10 * expenses) {
    landlord.upkeepF = Math.min(1, landlord.upkeepF + 0.05);
  }
  const wear = landlord.upkeepF >= 0.95 ? -0.004 : (0.006 * (1 - landlord.upkeepF)) / (1 - lowestUpkeep);
  landlord.condition = clamp(landlord.condition - wear, 0.35, 1);
}

function reportRent(ctx: SimContext, { rentF, vacancy }: LandlordState, { name, ceo }: Firm, before: number): void {
  const empty = Math.round(100 * positivePart(vacancy));
  if ([1.1, 1.2, 1.3].some((mark) => before < mark && rentF >= mark)) {
    const body = `With its blocks ${100 - empty}% full, ${name} keeps raising rents. "That's the market," says ${ceo}.`;
    const headline = `Apartment rents up ${Math.round(100 * (rentF - 1))}%`;
    postNews(ctx, "city", headline, body, 1, { key: "ll_rent", cooldown: 6 });
  } else if (before > 0.95 && rentF <= 0.95) {
    const body = `${empty}% of the places in the apartment blocks are empty, and ${name} is cutting rents to fill them.`;
    postNews(ctx, "city", "Rents fall as flats sit empty", body, 0, { key: "ll_rentcut", cooldown: 10 });
  }
}
