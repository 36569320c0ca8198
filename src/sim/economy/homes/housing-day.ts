// The housing market's day: every home is valued, houses change hands, the bank earns its interest and lends to
// families in trouble, and at most one of them loses its house.

import type { Home } from "../../../api/growth";
import type { Citizen } from "../../../api/people";
import { clamp, positivePart, round4 } from "../../../core/math";
import { familyPlural, moneyText } from "../../../core/text";
import { daysPerYear } from "../../../core/time";
import { bookFirm } from "../../common/accounts";
import { markGone } from "../../common/citizens-state";
import { specialSetting } from "../../common/dial-readers";
import type { Households } from "../../common/housing";
import { adultsOf, richestOf, savingsOf } from "../../common/housing";
import { homeBuildings } from "../../common/lot-lists";
import { surnameOf } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import { lowestBy, pushCapped } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";
import { layOff } from "../../people/citizens/jobs";
import { addLog } from "../../people/citizens/life-log";
import { postNews } from "../../politics/news/post-news";
import { bankName, ensureHome, isFamilyHome } from "./home-record";
import { nuisanceSources, revalueHome } from "./home-values";

/**
 * The cap is taken of the home's value today, so a falling market can push an old loan over the
 * limit.
 */
interface LendingTerms {
  /** A year's interest on an emergency loan, and the share of a house's value that the bank will lend. */
  rate: number;
  cap: number;
  /** Bad days until the bank forecloses. */
  patience: number;
}

/** By the dial of a player who owns the bank. */
const lendingTerms = {
  strict: { rate: 0.14, cap: 0.3, patience: 4 },
  normal: { rate: 0.12, cap: 0.45, patience: 6 },
  kind: { rate: 0.08, cap: 0.6, patience: 10 },
} satisfies Record<string, LendingTerms>;

const mortgageRate = 0.055;
const emergencyLoan = 1500;

/** `climate` is the factor on the region's demand. */
export function housingDaily(ctx: SimContext, households: Households, climate: number): void {
  const { S: state } = ctx;
  const dial = specialSetting(state.firms.office);
  // Any other setting, or none, means the normal terms.
  const terms = lendingTerms[dial === "strict" || dial === "kind" ? dial : "normal"];
  const sources = nuisanceSources(state);
  // The index moves first, because revalueHome multiplies by it.
  moveHousingIndex(state, climate);

  // The first home in loop order that qualifies is kept. The others go on counting bad days and
  // can come up on a later day.
  let defaulter: string | null = null;
  // Three sources are joined: homes with a record, fixed homes nobody has lived in yet, and newly
  // occupied lots. The set drops duplicates, and being filled beforehand it is not disturbed when
  // ensureHome adds records.
  for (const id of new Set([...Object.keys(state.homes), ...homeBuildings.map(({ id }) => id), ...households.keys()])) {
    if (!isFamilyHome(id)) continue;
    const family = households.get(id) ?? [];
    const home = ensureHome(ctx, id, family);
    // Comes before the sale and the loan, which take their price and limit from today's value.
    revalueHome(ctx, id, home, sources);
    // Flats belong to the bank, so they are valued but never sold, mortgaged or foreclosed here.
    if (home.apt) continue;
    settleOwner(ctx, home, family);
    serveMortgage(state, home);
    serveLoan(ctx, home, adultsOf(family), terms);
    // The regulars never leave the valley, so the bank leaves them their roof.
    const evictable = family.length > 0 && !family.some((citizen) => citizen.regular);
    if (evictable && home.missed >= terms.patience) defaulter ??= id;
  }
  if (defaulter === null) return;
  foreclose(ctx, state.homes[defaulter], households.get(defaulter) ?? []);
  // This changes the caller's map, so whoever uses it next no longer finds the evicted family.
  households.delete(defaulter);
}

/**
 * Vacancy up to a tenth does no harm, and a missing summary counts as exactly that. With attract
 * at 0.6, vacancy at 0.2 and a climate of 1, the drift is 0.0004 - 0.0006, so the index slips by
 * 0.02 percent.
 */
function moveHousingIndex({ housing, growth }: SimState, climate: number): void {
  const glut = positivePart((growth.summary?.vacancy ?? 0.1) - 0.1);
  const drift = 0.004 * (growth.attract - 0.5) - 0.006 * glut + 0.0004 * (climate - 1);
  housing.index = clamp(housing.index * (1 + drift), 0.35, 3);
  pushCapped(housing.hist, round4(housing.index), 90);
}

/**
 * An empty house is listed and loses its owner, but keeps its debts until a buyer comes. A
 * household whose first member bears another surname than the owner's, or who lives in a listed
 * house, counts as the buyer.
 */
function settleOwner(ctx: SimContext, home: Home, family: readonly Citizen[]): void {
  if (family.length === 0) {
    if (home.owner) home.forSale = true;
    home.owner = null;
    return;
  }
  const surname = surnameOf(family[0]);
  if (surname === home.owner && !home.forSale) return;
  pushCapped(home.sold, { day: ctx.time().day, price: home.value, to: surname }, 5);
  home.owner = surname;
  home.forSale = false;
  // The buyer borrows 55 to 85 percent: for a house at 30000, a draw of 0.5 gives 21000.
  home.mortgage = Math.round(home.value * (0.55 + ctx.rngE() * 0.3));
  home.loan = home.missed = 0;
}

function serveMortgage({ firms }: SimState, home: Home): void {
  // Interest is booked on the debt as it stood before today's repayment.
  bookFirm(firms.office, "mortgage interest", (home.mortgage * mortgageRate) / daysPerYear);
  // A base of 24000 pays off 28.8 a day, rounded with the balance, and the debt stops at zero.
  home.mortgage = positivePart(Math.round(home.mortgage - home.base * 0.0012));
}

function serveLoan(ctx: SimContext, home: Home, adults: readonly Citizen[], terms: LendingTerms): void {
  const { day } = ctx.time();
  // Read once, before interest and lending, so all the decisions below rest on the same sum.
  // Without adults it is 0, no loan is served, and the bad days ease off.
  const savings = savingsOf(adults);
  const limit = home.value * terms.cap;
  const poorest = lowestBy(adults, (adult) => adult.savings);
  const richest = richestOf(adults);
  if (poorest && richest) {
    const interest = (home.loan * terms.rate) / daysPerYear;
    bookFirm(ctx.S.firms.office, "loan interest", interest);
    for (const adult of adults) adult.savings -= interest / adults.length;

    // The default of -99 lets a first loan through at once. The limit is tested before lending, so
    // a loan of 9900 under a limit of 10000 still grows to 11400.
    if (savings < -500 && home.loan < limit && day - (home.loanDay ?? -99) >= 5) {
      home.loan += emergencyLoan;
      home.loanDay = day;
      home.missed = 0;
      poorest.savings += emergencyLoan;
      addLog(ctx, poorest, `took a ${moneyText(emergencyLoan)} loan from ${bankName}`, 2);
    } else if (savings > 4500) {
      const repaid = Math.min(home.loan, 900);
      home.loan -= repaid;
      richest.savings -= repaid;
    }
  }
  // A bad day needs both deep debt and an exhausted limit. Any other day takes one off instead of
  // clearing the count: five bad days and a good one leave 4.
  home.missed = savings < -2400 && home.loan >= limit ? home.missed + 1 : positivePart(home.missed - 1);
}

/**
 * Needs at least one member, as the surname comes from the first; housingDaily picks no empty
 * house.
 */
function foreclose(ctx: SimContext, home: Home, family: readonly Citizen[]): void {
  const surname = surnameOf(family[0]);
  for (const citizen of family) {
    if (citizen.workId) layOff(ctx, citizen, "forced to leave town");
    markGone(citizen, ctx.time().day);
  }
  home.forSale = true;
  home.owner = null;
  home.loan = home.mortgage = home.missed = 0;
  // The cut lasts, because each later value starts from the base. The price in the news is still
  // today's, from before the cut.
  home.base *= 0.97;
  const body =
    `${bankName} has repossessed the ${familyPlural(surname)}' house after months of missed payments. ` +
    `${family.length > 1 ? `The family of ${family.length}` : family[0].name} is leaving the valley. The house is listed at ${moneyText(home.value)}.`;
  postNews(ctx, "city", `Bank forecloses on the ${surname} family home`, body, 2, { key: "foreclose", cooldown: 1 });
}
