// Builds the context. This is the one file that knows which module answers each hook.

import type { Employer } from "../../api/firms";
import type { Citizen } from "../../api/people";
import type { Bill } from "../../api/politics";
import type { HuntOp } from "../../api/wild";
import { ownValue } from "../../core/json";
import { withArticle } from "../../core/text";
import { type SimTime, timeAt } from "../../core/time";
import { type LotDef, lotById } from "../../core/valley/lots";
import { employerName } from "../common/circumstances";
import { econAfterVote } from "../economy/events/econ-day";
import { closeFirm } from "../economy/firms/closures";
import { permitAfterVote } from "../economy/growth/permits";
import { onLotFirmClosed } from "../economy/lots/lot-firms";
import { mineAfterVote } from "../economy/mine/mine-status";
import { mineEmissions } from "../economy/mine/mine-work";
import { beforeSettle, ownerDiscount, ownerSettle } from "../economy/ownership/owner-books";
import { ownerLobby } from "../economy/ownership/owner-lobby";
import { ownerStaff, poachFor } from "../economy/ownership/owner-staff";
import { onPlayerLotBuilt, onPlayerPermit } from "../economy/ownership/refits";
import { onFirmClosed } from "../economy/ownership/selling";
import type { SimContext } from "../kernel/context";
import type { SimEventBus } from "../kernel/events";
import type { SimGeography } from "../kernel/geography";
import { type SimGenerators, type SimState, tickHours } from "../kernel/state";
import { ViewCache } from "../kernel/view-cache";
import { emissionCoefficients } from "../nature/air/air-state";
import { aqiAt, townAqi } from "../nature/air/sampling";
import { addEmission } from "../nature/air/sources";
import { windLerp } from "../nature/weather/weather-view";
import { addLog } from "../people/citizens/life-log";
import { callOffToday } from "../people/days/called-off";
import { forEachCar } from "../people/days/trips";
import { cemeteryAfterVote } from "../people/demography/cemetery";
import { onDeath } from "../people/demography/estates";
import { proposeBill } from "../politics/council/propose-bill";
import { writeStory } from "../politics/news/write-story";
import { planTurtleNight } from "../talk/care/turtle-night";
import { afterHuntingGroundsVote, huntLobby } from "../wild/hunting/hunt-bills";
import { huntOp } from "../wild/operations";
import { afterWildVote } from "../wild/plots/wild-votes";

/**
 * What one town's context is made from. State and geography are kept by reference, so the context,
 * the api and the caller all see the same records.
 */
export interface ContextParts {
  state: SimState;
  geography: SimGeography;
  generators: SimGenerators;
  events: SimEventBus;
  /** Lets an error in the story writer through instead of logging it. */
  debug: boolean;
}

/**
 * Builds one object through which modules reach each other: a hook such as `ctx.closeFirm` leads
 * to its module without the caller importing it. Most hooks are arrow functions that pass on `ctx`
 * or `state`, so they may refer to `ctx` while it is still being built, as long as none is called
 * before the literal is complete.
 */
export function makeContext({ state, geography, generators, events, debug }: ContextParts): SimContext {
  const calendar = cachedCalendar();
  const lawSet = cachedLawSet(state);
  const views = new ViewCache(state.player);
  const ctx: SimContext = {
    S: state,
    G: geography,
    ...generators,
    views,
    ADV: emissionCoefficients.ADV,
    noiseCache: null,
    onSystemChange: null,
    // Derived from the tick count, so during a tick all modules get the same moment, whatever
    // `state.t` says.
    time: () => calendar(state.tick * tickHours),
    emit(event, payload) {
      // A listener may read a view in the middle of a step.
      ctx.views.renew();
      events.emit(event, payload);
    },
    story(kind, data) {
      // A story that fails must not break off the tick or report that asked for it. `logOnce` is
      // given the function `writeStory` as its first argument, not the kind, so repeated failures
      // do not fill the log.
      try {
        writeStory(ctx, kind, data);
      } catch (error) {
        if (debug) throw error;
        events.logOnce(writeStory, `The town's "${kind}" story could not be written.`, error);
      }
    },
    population: () => countResidents(state.citizens),
    employer: (id) => employerOf(state, id),
    lawSet,
    hasLaw: (id) => lawSet().has(id),
    // A project without a record gives undefined, which compares as not built.
    projectBuilt: (id) => ownValue(state.projects, id)?.status === "built",
    buildingLots: () => buildingLots(state),
    aqiAt: ([x, z]) => aqiAt(state, x, z),
    townAqi: () => townAqi(state),
    windLerp: (out) => windLerp(state, out),
    addEmission: (x, z, amounts, hours) => addEmission(state, x, z, amounts, hours),
    describeCitizen: (citizen) => describeCitizen(ctx, citizen),
    onHospital: (citizen) => admitToHospital(ctx, citizen),
    proposeBill: (id, sponsor, options) => proposeBill(ctx, id, sponsor, options),
    afterVote: (bill, passed) => afterVote(ctx, bill, passed),
    huntOp: views.operation((op: string, args?: unknown) => huntOp(ctx, op, args)) as HuntOp,
    forEachCar: (visit) => forEachCar(ctx, visit),
    onDeath: (citizen, cause) => onDeath(ctx, citizen, cause),
    onLotFirmClosed: (firm) => onLotFirmClosed(ctx, firm),
    onFirmClosed: (firm, laidOff) => onFirmClosed(ctx, firm, laidOff),
    beforeSettle: () => beforeSettle(ctx),
    ownerSettle: (firm) => ownerSettle(ctx, firm),
    ownerStaff: () => ownerStaff(ctx),
    poachFor: (firm, wanted) => poachFor(ctx, firm, wanted),
    onPlayerPermit: (permit, passed) => onPlayerPermit(ctx, permit, passed),
    onPlayerLotBuilt: (firm) => onPlayerLotBuilt(ctx, firm),
    ownerDiscount: (item) => ownerDiscount(ctx, item),
    ownerLobby: (bill) => ownerLobby(ctx, bill),
    planTurtleNight: (nests) => planTurtleNight(ctx, nests),
    mineEmissions: (dt) => mineEmissions(ctx, dt),
    closeFirm: (firm, final) => closeFirm(ctx, firm, final),
    huntLobby: (bill) => huntLobby(ctx, bill),
  };
  return ctx;
}

/** `timeAt` that hands out the same record for as long as it is asked for the same moment. */
export function cachedCalendar(): (totalHours: number) => Readonly<SimTime> {
  // Starts with a real record for hour 0, so the comparison below needs no case for an empty
  // cache.
  let time = timeAt(0);
  return (totalHours) => {
    // A new moment gets a new record and the old one is left untouched, so a caller may keep what
    // it was given. The record is shared between callers, which is why it is read-only.
    if (time.totalHours !== totalHours) time = timeAt(totalHours);
    return time;
  };
}

/** Laws are asked for many times a tick and change a few times a year. */
function cachedLawSet(state: SimState): () => ReadonlySet<string> {
  let ids: string[] = [];
  let set = new Set(ids);
  return () => {
    const { laws } = state.gov;
    // Compares ids by position, not just the number of laws: going from ["clean_air"] to
    // ["price_cap"] keeps the length at 1 but still rebuilds the set. Laws in a new order rebuild
    // it too, which costs a little and changes nothing.
    if (laws.length !== ids.length || laws.some((law, index) => law.id !== ids[index])) {
      ids = laws.map((law) => law.id);
      // Replaced rather than emptied and refilled, so a set handed out earlier keeps its contents.
      set = new Set(ids);
    }
    return set;
  };
}

function countResidents(citizens: readonly Citizen[]): number {
  let residents = 0;
  // Commuters and people who have moved away stay in the list of citizens, so its length is not
  // the population.
  for (const citizen of citizens) if (!citizen.commuter && citizen.state !== "moved_away") residents++;
  return residents;
}

/** Asked in every tick: walking the record is several times faster than looking each lot up in it. */
function buildingLots({ growth: { lots } }: SimState): LotDef[] {
  const sites: LotDef[] = [];
  for (const id in lots) {
    // The lot is looked up only when its status is "building". An id that `lotById` does not know
    // gives undefined and is left out.
    const lot = lots[id].status === "building" && lotById.get(id);
    if (lot) sites.push(lot);
  }
  return sites;
}

function employerOf(state: SimState, id: string): Employer | undefined {
  // The town hall and the farm have records of their own outside `firms`, so their ids are
  // answered first. For any other id the result may be undefined.
  if (id === "townhall") return state.townhall;
  return id === "farm" ? state.farmJob : ownValue(state.firms, id);
}

function describeCitizen(ctx: SimContext, citizen: Citizen): string {
  const { role, age } = citizen;
  const employer = employerName(ctx, citizen);
  // Work comes before age: a person of 70 with an employer is described by the job, not as
  // retired.
  if (employer) return `${withArticle(role)} at ${employer},`;
  if (age >= 67) return "retired,";
  // Without an employer, 17 gives a student, 18 to 66 out of work and 67 or more retired. The
  // comma belongs to the result, because the phrase is set into the middle of a sentence.
  return age < 18 ? "a student," : "out of work,";
}

function admitToHospital(ctx: SimContext, citizen: Citizen): void {
  const { newsState, statsAcc, weather } = ctx.S;
  newsState.hospToday++;
  statsAcc.hosp++;
  // Counted apart from the complaint below. With a `tmax` of 35 and no heatwave the admission
  // counts as heat, yet the text names no complaint; exactly 34 does not count.
  if (citizen.exp.tmax > 34 || weather.heatwave) statsAcc.heatHosp++;
  let complaint = weather.heatwave ? " with heat exhaustion" : "";
  // Comes after the heat text so that bad air wins when both apply. A citizen without a `lastAqi`
  // is treated as 0.
  if ((citizen.lastAqi ?? 0) > 120) complaint = " with breathing problems";
  addLog(ctx, citizen, `was admitted to Dazediraz Clinic${complaint}`, 3);
  callOffToday(ctx, citizen);
}

/**
 * Offers the bill to each module in turn and stops at the first that returns true. A handler must
 * therefore return true only for a bill it has dealt with, or the ones after it are never asked.
 * False means that none of them took it.
 */
function afterVote(ctx: SimContext, bill: Bill, passed: boolean): boolean {
  return (
    afterWildVote(ctx, bill, passed) ||
    permitAfterVote(ctx, bill, passed) ||
    mineAfterVote(ctx, bill, passed) ||
    econAfterVote(ctx, bill, passed) ||
    cemeteryAfterVote(ctx, bill, passed) ||
    afterHuntingGroundsVote(ctx, bill, passed)
  );
}
