// What the voters think of a bill: their politics, and what it would mean for their job, lungs and purse.

import type { Citizen } from "../../../api/people";
import { ownValue } from "../../../core/json";
import { clamp, clamp01, positivePart } from "../../../core/math";
import { isAdult, isResident, isWorkingAge } from "../../common/citizens-state";
import { realFoodPrice } from "../../common/food-price";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { unsafeLakeChem } from "../../nature/lake/lake-state";
import { heavyIndustry } from "./job-tables";

/** As much of a bill as the voters know. */
export interface PublicBill {
  /**
   * Selects the formula in `stakes`; a bill whose id has no row there is judged by its `def`
   * instead.
   */
  id: string;
  /** 1 growth, -1 green. */
  dir?: number;
  /** What campaigning has added to everybody's support. */
  campaign?: number;
  /**
   * Read only for bills without a row in `stakes`. `oldBonus` counts from age 60, and only when
   * `base` is given.
   */
  def?: { permit?: { use: string } | null; base?: number; oldBonus?: number } | null;
}

/** The adult residents' mean support, -1 to 1. */
export function publicOpinion({ S: state }: SimContext, bill: PublicBill): number {
  const stake = ownValue(stakes, bill.id);
  let support = 0;
  let voters = 0;
  for (const citizen of state.citizens) {
    if (!isResident(citizen) || !isAdult(citizen)) continue;
    const interest = stake ? stake(citizen, state) : otherStake(citizen, state, bill);
    // A positive leaning favours growth, so `dir` -1 turns it against a green bill. With `dir` 1,
    // leaning 0.4, interest 0.3 and campaign 0.1 a voter stands at 0.8. Clamping each voter before
    // the mean keeps a strong stake from counting as more than one full vote.
    support += clamp((bill.dir ?? 0) * citizen.leaning + interest + (bill.campaign ?? 0), -1, 1);
    voters++;
  }
  // A town without adult residents is neutral; dividing would give NaN.
  return voters > 0 ? support / voters : 0;
}

// Each is 1 when it holds and 0 when not, to be weighed below.
const jobless = (c: Citizen) => Number(!c.workId && isWorkingAge(c));
const inIndustry = (c: Citizen) => Number(heavyIndustry.has(c.workId ?? ""));
/**
 * Without a reading of the air yet, health alone decides.
 */
const ailing = (c: Citizen) => Number(c.health < 0.6 || (c.lastAqi ?? 0) > 120);
const poor = (c: Citizen) => Number(c.savings < 300);
const asthma = (c: Citizen) => Number(c.asthma);
const hunter = (c: Citizen) => Number(c.hunter === true);
const parent = (c: Citizen) => Number(c.dependents > 0);
const at = (c: Citizen, workId: string) => Number(c.workId === workId);
const blackouts = (state: SimState) => Number(state.power.lastShortageHours > 0);
const heatwave = (state: SimState) => Number(state.weather.heatwave);

type Stake = (citizen: Citizen, state: SimState) => number;

/**
 * A healthy jobless voter comes to 0.4, a healthy factory worker to 0.35 and an ailing one to
 * 0.15.
 */
const expansion: Stake = (c) => 0.3 * jobless(c) + 0.25 * inIndustry(c) + 0.1 - 0.2 * ailing(c);

// biome-ignore format: table
const stakes: Readonly<Record<string, Stake>> = {
  // Nobody has two workplaces, so the sum of the two `at` terms is at most 1.
  coal_expansion:       (c, s) => 0.35 * jobless(c) + 0.45 * (at(c, "powerplant") + at(c, "datacenter"))
                                  - 0.3 * asthma(c) - 0.3 * ailing(c) + 0.15 * blackouts(s),
  datacenter_expansion: expansion,
  factory_expansion:    expansion,
  clean_air:            (c) => 0.4 * asthma(c) + 0.35 * ailing(c) - 0.45 * (at(c, "powerplant") + at(c, "factory"))
                               + 0.12 * parent(c),
  carbon_tax:           (c, s) => -0.3 * poor(c) - 0.4 * inIndustry(c) + 0.2 * heatwave(s),
  // Not an exact mirror of `carbon_tax`: the poor weigh 0.25 here against 0.3 there, and the
  // weather plays no part.
  repeal_carbon_tax:    (c) => 0.25 * poor(c) + 0.4 * inIndustry(c),
  repeal_clean_air:     (c) => 0.4 * inIndustry(c) - 0.35 * ailing(c) + 0.2 * jobless(c),
  // Prices matter only above 1.1: at 1.6 the stake is 0.15 + 0.6 * 0.5 = 0.45.
  food_security:        (_, s) => 0.15 + 0.6 * positivePart(realFoodPrice(s.market) - 1.1),
  water_restrictions:   (c, s) => 0.4 * s.weather.drought - 0.5 * at(c, "datacenter"),
  logging_lease:        (c) => -0.2 + 0.15 * jobless(c),
  end_logging:          () => 0.2,
  forestry_lease:       (c) => -0.12 + 0.2 * jobless(c) + 0.6 * at(c, "lumbermill") - 0.3 * hunter(c),
  hunting_grounds:      (c) => 0.08 + 0.45 * hunter(c) - 0.6 * at(c, "lumbermill") - 0.1 * jobless(c),
  open_park:            (c) => -0.3 + 0.25 * jobless(c) + 0.6 * at(c, "westridge") - 0.1 * ailing(c),
  protect_park:         (c) => 0.25 - 0.6 * at(c, "westridge"),
  green_tech:           (c) => 0.18 - 0.1 * poor(c) + 0.1 * ailing(c),
  tax_relief:           (c) => (c.savings < 400 ? 0.35 : 0.1),
  // Even a deep deficit only softens the dislike, from -0.35 to -0.15.
  budget_repair:        (_, s) => -0.35 + (s.gov.budget < -100000 ? 0.2 : 0),
  // A retail price of 0.15 is a quarter above 0.12 and adds 0.225; at or below 0.12 it adds
  // nothing.
  price_cap:            (c, s) => 0.9 * positivePart(s.power.retail / 0.12 - 1) + 0.2 * poor(c) - 0.5 * at(c, "powerplant"),
  heat_measures:        (c, s) => 0.25 + (c.age >= 65 ? 0.35 : 0) + 0.25 * heatwave(s),
  methane_levy:         () => -0.05,
  solar_farm:           (_, s) => 0.15 + 0.15 * blackouts(s),
  wind_farm:            (_, s) => 0.05 + 0.15 * blackouts(s),
  reforestation:        () => 0.2,
  // Algae and chemicals together count no more than either alone.
  water_treatment:      (_, s) => 0.15 + (s.hydro.algae > 0.4 || s.hydro.lakeChem > unsafeLakeChem ? 0.3 : 0),
  coal_mine:            (c) => 0.35 * jobless(c) + 0.3 * at(c, "powerplant") - 0.28 - 0.2 * asthma(c) - 0.2 * ailing(c),
  close_mine:           (c, s) => -0.7 * at(c, "mine") - 0.2 * jobless(c) + (s.stats.farmAQI7 > 60 ? 0.15 : 0),
  school:               (c) => 0.25 + 0.5 * parent(c) - (c.savings < 200 ? 0.1 : 0),
};

/** A bill that some module made up on the spot says itself how popular it is. */
function otherStake(citizen: Citizen, state: SimState, { def }: PublicBill): number {
  const stake = def?.permit ? permitStake(citizen, state, def.permit.use) : 0;
  // Tests for undefined, so that a base of 0 still lets the old-age bonus through.
  if (def?.base === undefined) return stake;
  return stake + def.base + (citizen.age >= 60 ? (def.oldBonus ?? 0) : 0);
}

function permitStake(citizen: Citizen, state: SimState, use: string): number {
  const jobs = 0.35 * jobless(citizen) + 0.08;
  if (use === "battery" || use === "recycling") return jobs + 0.12;
  // Only the three uses named here go on to the fumes below; every other permit is judged by its
  // jobs.
  if (use !== "chemical" && use !== "cement" && use !== "landfill") return jobs;
  // Rises from 0 at an index of 50 to 1 at 110, and is 0.5 at 80.
  const badAir = clamp01((state.stats.townAQI7 - 50) / 60);
  const fumes = 0.3 + 0.25 * asthma(citizen) + 0.2 * ailing(citizen) + 0.15 * badAir;
  // For a landfill at an index of 80, a jobless voter with asthma who is not ailing has jobs 0.43,
  // fumes 0.3 + 0.25 + 0.075 = 0.625 and the extra 0.2, which makes -0.395.
  return jobs - fumes - (use === "landfill" ? 0.2 : 0);
}
