// The tick's one walk over everybody's whereabouts: arrivals, the clinic, the next step of the plan, the weather, and
// the air that they breathe. At most one thing happens to a citizen in a tick.

import type { AgendaEntry, Citizen, CitizenState, TripDestination } from "../../../api/people";
import type { SimTime } from "../../../core/time";
import { isAtHome } from "../../common/citizens-state";
import type { SimContext } from "../../kernel/context";
import { gridSpot, sampleSpot } from "../../kernel/grid";
import type { SimState } from "../../kernel/state";
import { isAppointment, shortestVisit } from "../citizens/agenda";
import { addLog } from "../citizens/life-log";
import { isMidMeal } from "./meals";
import { arriveAt, startTrip } from "./trips";

/** Leisure here is cut short by bad weather, unless it is worth getting wet for. */
const outdoorPlaces: ReadonlySet<string> = new Set(["lakeshore", "riverside", "rink", "fair", "twed"]);
const weatherproofActivities: ReadonlySet<string> = new Set(["date", "twed_couple"]);

/** The health below which the clinic takes somebody in, and above which it lets them go. */
const admissionHealth = 0.3;
const dischargeHealth = 0.56;

/** Returns those to whom something happened, in the order of the list. */
export function moveCitizens(ctx: SimContext, dt: number): Citizen[] {
  const { S: state } = ctx;
  const time = ctx.time();
  const stirred: Citizen[] = [];
  for (const citizen of state.citizens) {
    if (citizen.state === "moved_away") continue;
    const travelling = citizen.state === "commuting";
    if (travelling) {
      if (time.totalHours < citizen.routeEnd - 1e-6) continue;
      arriveAt(state, citizen, citizen.dest ?? destination(citizen.homeId, "home"));
      stayAWhile(citizen, time.totalHours);
    }
    const acted = act(ctx, citizen, time);
    if (travelling || acted) stirred.push(citizen);
    // Half of the town is sampled in each tick.
    if (!acted && (state.tick + citizen.id) % 2 === 0) breathe(state, citizen, 2 * dt);
  }
  return stirred;
}

/**
 * Plans count from setting out, so that the way home may already be due when somebody arrives. Whoever is expected
 * elsewhere later leaves by the plan, which was made to get them there in time.
 */
function stayAWhile({ state, agenda }: Citizen, now: number): void {
  const next = agenda.at(0);
  const visits = state === "shopping" || state === "leisure";
  if (visits && next?.state === "home" && !agenda.some(isAppointment)) next.t = Math.max(next.t, now + shortestVisit);
}

/** Health is settled at midnight, and whoever has become too ill by then is admitted a tick later. */
export function spendsDayInClinic({ state, health }: Citizen): boolean {
  return state === "hospital" || health < admissionHealth;
}

export function walksInRain({ id, age }: Pick<Citizen, "id" | "age">): boolean {
  return age >= 14 && (37 * id + 11) % 10 < 6;
}

function staysInForWeather(ctx: SimContext, citizen: Citizen): boolean {
  const { condition } = ctx.S.weather;
  return condition === "storm" || (condition === "rain" && !walksInRain(citizen));
}

/** False when nothing claims the citizen in this tick. */
function act(ctx: SimContext, citizen: Citizen, { hour, totalHours: now }: Readonly<SimTime>): boolean {
  const { state, health, life, agenda } = citizen;
  if (state === "work" && citizen.shift === "night" && (hour === 6 || hour === 7)) {
    goHome(ctx, citizen);
  } else if (state !== "hospital" && health < admissionHealth && !citizen.commuter) {
    citizen.agenda = [];
    startTrip(ctx, citizen, destination("clinic", "hospital"));
    ctx.onHospital(citizen);
  } else if (state === "hospital" && health > dischargeHealth) {
    goHome(ctx, citizen);
    addLog(ctx, citizen, "was discharged from Dazediraz Clinic");
  } else if (life?.activity === "eating" && isMidMeal(life, now) && isAtHome(citizen)) {
    return true;
  } else if (agenda.length > 0 && agenda[0].t <= now) {
    takeStep(ctx, citizen, agenda[0]);
    agenda.shift();
  } else if (!citizen.commuter && isRainedOff(ctx, citizen, state, citizen.locationId, citizen.activity)) {
    goHome(ctx, citizen);
  } else {
    return false;
  }
  return true;
}

function takeStep(ctx: SimContext, citizen: Citizen, step: AgendaEntry): void {
  const { dest, state, activity = null } = step;
  if (citizen.locationId === dest && citizen.state === state) return;
  if (isRainedOff(ctx, citizen, state, dest, activity) || (state === "work" && !citizen.workId)) return;
  startTrip(ctx, citizen, { id: dest, state, activity, with: step.with ?? null });
}

function isRainedOff(ctx: SimContext, citizen: Citizen, state: CitizenState, place: string, activity: string | null) {
  if (state !== "leisure" || !outdoorPlaces.has(place) || weatherproofActivities.has(activity ?? "")) return false;
  return staysInForWeather(ctx, citizen);
}

function goHome(ctx: SimContext, citizen: Citizen): void {
  startTrip(ctx, citizen, destination(citizen.homeId, "home"));
}

function destination(id: string, state: CitizenState): TripDestination {
  return { id, state, activity: null, with: null };
}

/** The share of the valley's pollution that gets indoors. */
const indoorShare = 0.65;

function breathe({ atm, grids, weather }: SimState, citizen: Citizen, hours: number): void {
  const { exp } = citizen;
  exp.n += hours;
  if (citizen.offmap) {
    exp.aqi += (atm.bg.aqi + 10) * hours;
    exp.tmax = Math.max(exp.tmax, weather.temp);
    return;
  }
  const spot = gridSpot(citizen.at[0], citizen.at[1]);
  const pollution = sampleSpot(grids.pm, spot) + sampleSpot(grids.chem, spot) + sampleSpot(grids.oz, spot);
  exp.aqi += (atm.bg.aqi + (isInOpenAir(citizen) ? 1 : indoorShare) * pollution) * hours;
  exp.tmax = Math.max(exp.tmax, sampleSpot(grids.temp, spot));
  exp.o2min = Math.min(exp.o2min, atm.bg.o2 + sampleSpot(grids.o2a, spot));
}

function isInOpenAir({ state, locationId, activity }: Citizen): boolean {
  return state === "leisure" && (locationId === "lakeshore" || locationId === "riverside" || activity === "protest");
}
