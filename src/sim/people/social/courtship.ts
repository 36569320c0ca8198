// From a first date to a Saturday on the town hall lawn: dating, then parted or engaged, then married for good.

import type { Citizen } from "../../../api/people";
import { pairHash, pairKey } from "../../../core/hash";
import { gossip } from "../../common/buzz";
import { changeMood, citizenById, isAdult, isPresent } from "../../common/citizens-state";
import { homeCapacity } from "../../common/housing";
import { firstName, surnameOf } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import { lowestBy } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";
import { postNews } from "../../politics/news/post-news";
import { addLog } from "../citizens/life-log";
import { moveHome } from "../citizens/places";
import { spendsDayInClinic } from "../days/movement";
import { weddingDateWords, weddingOn } from "./social-state";

/**
 * Keyed by home id. The caller builds it before any couple advances, so the lists still show who
 * lived where before a move made in the same run.
 */
type Households = ReadonlyMap<string, readonly Citizen[]>;
type Couple = readonly [Citizen, Citizen];

/**
 * Counted in pairs that are dating; the engaged take up no place.
 */
const mostCouplesDating = 5;
const mostWeddingsAhead = 2;
/** In days. */
const shortestCourtship = 10;
const shortestEngagement = 6;
/**
 * In days, and all of them must have passed: after a split on day 10, day 30 is still too early
 * and day 31 is the first that will do.
 */
const heartbreak = 20;
/**
 * The value of (day - 1) % 7, which makes days 6, 13 and 20 Saturdays.
 */
const saturday = 5;

/**
 * Moves each courtship on by a day. It has to run before the caller filters the wedding calendar:
 * a courtship that ends here loses its wedDay, and the filter drops the weddings that no longer
 * match.
 */
export function advanceCouples(ctx: SimContext, townspeople: ReadonlyMap<number, Citizen>, households: Households) {
  const { day } = ctx.time();
  for (const citizen of townspeople.values()) {
    if (!citizen.beau) continue;
    const beau = townspeople.get(citizen.beau);
    // True both for a beau who is no longer among the townspeople and for one who doesn't point
    // back.
    if (beau?.beau !== citizen.id) {
      // Looked up among all citizens, because somebody who has left the townspeople is not in the
      // map and would otherwise keep a courtship that is over.
      const lost = citizenById(ctx.S, citizen.beau);
      if (lost?.beau === citizen.id) endCourtship(lost);
      endCourtship(citizen);
    } else if (citizen.id < beau.id) {
      // Reached from the lower id only, so a couple gets one turn a day and not two.
      if (citizen.beauStage === "dating") advanceDating(ctx, [citizen, beau]);
      else if (day > (citizen.wedDay ?? day)) marry(ctx, [citizen, beau], households);
      else if (day === citizen.wedDay) considerPuttingOff(ctx.S, [citizen, beau], day);
    }
  }
}

/** A spouse who moves away alone ends the marriage. The widowed stay as they are. */
export function partFromTheGone(ctx: SimContext, townspeople: ReadonlyMap<number, Citizen>): void {
  for (const citizen of townspeople.values()) {
    const spouse = citizen.spouse ? citizenById(ctx.S, citizen.spouse) : undefined;
    // Only the one left behind is changed. Comparing with false also rules out a missing spouse,
    // for whom deceased would be undefined.
    if (spouse?.deceased === false && !isPresent(spouse)) part(ctx, citizen, spouse);
  }
}

/** At most one new couple a day. */
export function startCouple(ctx: SimContext, townspeople: readonly Citizen[], households: Households): void {
  const { day } = ctx.time();
  // Both partners carry the stage, so heads are halved into couples.
  const dating = townspeople.filter((citizen) => citizen.beauStage === "dating").length / 2;
  if (dating >= mostCouplesDating || !ctx.rngE.chance(0.16)) return;
  const singles = townspeople
    .filter((citizen) => canStartDating(citizen, households) && (citizen.splitDay ?? -99) < day - heartbreak)
    .sort((a, b) => pairHash(a.id, day) - pairHash(b.id, day));
  // The order is hashed with the day, so the twelve who may look for somebody change daily. Their
  // match can still come from the whole list of singles.
  for (const single of singles.slice(0, 12)) {
    // The lowest score wins, and a friend gets 0.5 off: a friend hashed at 0.6 scores 0.1 and
    // beats a stranger at 0.2.
    const match = lowestBy(
      singles.filter((other) => couldDate(single, other)),
      (other) => pairHash(pairKey(single.id, other.id), 9) - (single.friends?.includes(other.id) ? 0.5 : 0),
    );
    if (!match) continue;
    forBoth([single, match], (one, other) => {
      one.beau = other.id;
      one.beauStage = "dating";
      one.beauSince = day;
      addLog(ctx, one, `started seeing ${other.name}`, 2);
    });
    return;
  }
}

/** Somebody of about their age and their surname at home counts as a spouse from before the records began. */
function canStartDating(citizen: Citizen, households: Households): boolean {
  if (citizen.age < 21 || citizen.age > 58 || citizen.spouse || citizen.beau) return false;
  const isPartner = (other: Citizen) =>
    other !== citizen &&
    other.age >= 21 &&
    Math.abs(other.age - citizen.age) <= 15 &&
    surnameOf(other) === surnameOf(citizen);
  // A home without a list counts as one without a partner.
  return !households.get(citizen.homeId)?.some(isPartner);
}

/**
 * Asking for different homes also keeps a single from being matched with themselves.
 */
function couldDate(a: Citizen, b: Citizen): boolean {
  return a.homeId !== b.homeId && Math.abs(a.age - b.age) <= 8 && surnameOf(a) !== surnameOf(b);
}

function advanceDating(ctx: SimContext, couple: Couple): void {
  const { day } = ctx.time();
  // A split is drawn before anything else and ends the couple's turn, so nobody parts and gets
  // engaged in one run.
  if (ctx.rngE.chance(0.015)) {
    forBoth(couple, (one, other) => part(ctx, one, other));
    return;
  }
  const longEnough = day - (couple[0].beauSince ?? day) >= shortestCourtship;
  // Today's wedding still counts, and so do those set for other couples earlier in this run.
  const weddingsAhead = ctx.S.town.weds.filter((wedding) => wedding.day >= day).length;
  if (longEnough && weddingsAhead < mostWeddingsAhead && ctx.rngE.chance(0.12)) engage(ctx, couple);
}

/**
 * Ends a courtship or a marriage for one side only; the caller parts the other side too if need
 * be. The splitDay set here starts the wait before the next courtship.
 */
function part(ctx: SimContext, citizen: Citizen, from: Citizen): void {
  addLog(ctx, citizen, `split up with ${from.name}`, 2);
  endCourtship(citizen);
  citizen.spouse = undefined;
  changeMood(citizen, -0.06);
  citizen.splitDay = ctx.time().day;
}

function engage(ctx: SimContext, couple: Couple): void {
  const { day } = ctx.time();
  const [a, b] = couple;
  // On day 8 the search starts at day 14 and stops at 20. On day 7 it starts at 13, which is a
  // Saturday already.
  const wedDay = firstFreeSaturday(ctx.S, day + shortestEngagement);
  ctx.S.town.weds.push({ a: a.id, b: b.id, day: wedDay });
  forBoth(couple, (one, other) => {
    one.beauStage = "engaged";
    one.wedDay = wedDay;
    addLog(ctx, one, `got engaged to ${other.name}`, 3);
  });
  gossip(ctx, "tengaged", { a: a.id, b: b.id, names: firstNamesOf(couple) });
  const body =
    `The wedding is ${weddingDateWords(wedDay - day)} at three in the afternoon, on the lawn across the street from ` +
    "the town hall, with the town clerk officiating. Family and friends are invited, and the town is welcome to watch.";
  postWeddingNews(ctx, `${firstName(a)} ${surnameOf(a)} and ${firstName(b)} ${surnameOf(b)} to wed`, body);
}

function firstFreeSaturday(state: SimState, earliest: number): number {
  let day = Math.max(earliest, state.town.nextWedDay);
  // Steps past other weekdays, the player's own wedding and Saturdays the town has taken. One
  // wedding a day at most is what lets weddingOn find the right one by its day alone.
  while ((day - 1) % 7 !== saturday || day === state.family.wedding?.day || weddingOn(state, day)) day++;
  return day;
}

/** Nobody is married in the clinic. */
function considerPuttingOff(state: SimState, couple: Couple, day: number): void {
  const wedding = weddingOn(state, day);
  if (!wedding || !couple.some(spendsDayInClinic)) return;
  // The search starts tomorrow, so a wedding on day 13 goes to day 20, or later if that is taken.
  wedding.day = firstFreeSaturday(state, day + 1);
  // Both copies must equal the day in the calendar, or the daily filter would take the wedding for
  // cancelled.
  for (const one of couple) one.wedDay = wedding.day;
}

/** On the midnight after the wedding. */
function marry(ctx: SimContext, couple: Couple, households: Households): void {
  forBoth(couple, (one, other) => {
    endCourtship(one);
    one.spouse = other.id;
    // The vows were yesterday: a wedding on day 13 is settled on day 14 and recorded as 13.
    one.marriedDay = ctx.time().day - 1;
    changeMood(one, 0.12);
    addLog(ctx, one, `married ${other.name}`, 3);
  });
  const [a, b] = couple;
  const names = firstNamesOf(couple);
  gossip(ctx, "twed", { a: a.id, b: b.id, names });
  moveInTogether(ctx, couple, households);
  const body =
    `${a.name} and ${b.name} said their vows on the town hall lawn yesterday afternoon. ` +
    "The town clerk read the service, and nobody was in a hurry to go home.";
  postWeddingNews(ctx, `${names} are married`, body);
}

/** The smaller household moves, children and all. Without room the two stay where they are. */
function moveInTogether(ctx: SimContext, [a, b]: Couple, households: Households): void {
  const householdOf = (citizen: Citizen) => households.get(citizen.homeId) ?? [];
  // On a tie the first of the couple moves.
  const [mover, host] = householdOf(a).length <= householdOf(b).length ? [a, b] : [b, a];
  if (householdOf(host).length > homeCapacity(host.homeId)) return;
  // Other grown-ups, and children with a different guardian, stay behind.
  const children = householdOf(mover).filter((member) => member.guardian === mover.id && !isAdult(member));
  for (const member of [mover, ...children]) moveHome(ctx.S, member, host.homeId);
  addLog(ctx, mover, `moved in with ${host.name}`, 2);
}

/**
 * Leaves beauSince alone, as the next courtship overwrites it.
 */
function endCourtship(citizen: Citizen): void {
  citizen.beau = null;
  citizen.beauStage = null;
  citizen.wedDay = null;
}

/**
 * The partner is handed in, so an action may clear its own side's beau and the second call still
 * knows who the other was.
 */
function forBoth([a, b]: Couple, act: (one: Citizen, other: Citizen) => void): void {
  act(a, b);
  act(b, a);
}

function firstNamesOf([a, b]: Couple): string {
  return `${firstName(a)} and ${firstName(b)}`;
}

function postWeddingNews(ctx: SimContext, headline: string, body: string): void {
  postNews(ctx, "city", headline, body, 0, { key: "twed", cooldown: 1 });
}
