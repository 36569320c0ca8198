// Babies. They come to homes with room and somebody of the age for it, and more often with money and good cheer.

import type { Citizen } from "../../../api/people";
import { clamp01, meanOf, roundTo } from "../../../core/math";
import { familyPlural } from "../../../core/text";
import { daysPerYear } from "../../../core/time";
import { gossip } from "../../common/buzz";
import { changeMood, householdsByHome } from "../../common/citizens-state";
import { adultsOf, homeCapacity, homeType, savingsOf } from "../../common/housing";
import { firstName, randomName, surnameOf } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import { postNews } from "../../politics/news/post-news";
import { freeName } from "../citizens/free-name";
import { familyOf } from "../citizens/kin";
import { addLog } from "../citizens/life-log";
import { makeCitizen } from "../citizens/make-citizen";
import { countLifeEvent } from "./people-state";

/** In dollars, for each parent. */
const birthCost = 300;

/** An apartment building's room is judged by who lived there before today's deaths. */
export function deliverBabies(ctx: SimContext, householdsBefore: ReadonlyMap<string, readonly Citizen[]>): void {
  for (const [homeId, household] of householdsByHome(ctx.S)) {
    const parents = household.filter(({ age }) => age >= 21 && age <= 43);
    if (homeId === "farmhouse" || parents.length === 0) continue;
    const apartment = homeType(homeId) === "apartment";
    const capacity = homeCapacity(homeId);
    const hasRoom = apartment ? (householdsBefore.get(homeId)?.length ?? 0) < capacity : household.length <= capacity;
    const adults = adultsOf(household);
    const children = household.length - adults.length;
    if (!hasRoom || children >= 3) continue;

    const means = 0.5 + clamp01(savingsOf(adults) / 4000);
    const cheer = 0.6 + 0.8 * meanOf(parents.map((parent) => parent.mood));
    const hindrance = (children >= 2 ? 0.4 : 1) * (apartment ? 0.7 : 1) * (ctx.S.weather.heatwave ? 0.8 : 1);
    const yearly = (parents.length >= 2 ? 0.2 : 0.05) * means * cheer * hindrance;
    if (ctx.rngE.chance((yearly / daysPerYear) * ctx.S.people.ageRate)) welcomeBaby(ctx, parents);
  }
}

function welcomeBaby(ctx: SimContext, candidates: readonly Citizen[]): void {
  const youngest = candidates.reduce((first, other) => (other.age < first.age ? other : first));
  const parents = [youngest, ...familyOf(youngest, candidates)];
  const baby = addBaby(ctx, youngest);
  const name = firstName(baby);
  const family = surnameOf(baby);
  for (const parent of parents) {
    changeMood(parent, 0.08);
    parent.savings -= birthCost;
    addLog(ctx, parent, `welcomed a baby, ${name}`, 3);
  }
  gossip(ctx, "tbaby", { name, family, parents: parents.map((parent) => parent.id) });
  const week = ctx.S.stats.townAQI7 > 110 ? "this week, and a smoggy week it was" : "this week";
  const body = `${baby.name} was born ${week}. That makes ${ctx.population()} of us in Dazediraz.`;
  postNews(ctx, "city", `A baby for the ${familyPlural(family)}`, body, 0, { key: "birth", cooldown: 2 });
}

function addBaby(ctx: SimContext, parent: Citizen): Citizen {
  const { S: state, rngE: rng } = ctx;
  const name = freeName(state, randomName(rng, surnameOf(parent)));
  const baby = makeCitizen(state, rng, {
    name,
    age: 0,
    homeId: parent.homeId,
    savings: 0,
    leaning: parent.leaning / 2,
  });
  baby.guardian = baby.parentId = parent.id;
  baby.born = ctx.time().day;
  baby.skill = roundTo(baby.skill * 0.6, 3);
  parent.dependents++;
  state.citizens.push(baby);
  countLifeEvent(state.people, "births");
  return baby;
}
