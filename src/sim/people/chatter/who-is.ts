// Who somebody is at a glance: what they are doing, and how they stand with the player. It is asked in every frame in
// which the player looks at them.

import type { Villain } from "../../../api/civic";
import type { Citizen, TripDestination } from "../../../api/people";
import { callName } from "../../../core/first-names";
import { hourOfDay } from "../../../core/time";
import { isAdult, presentCitizen } from "../../common/citizens-state";
import { schoolLotId } from "../../common/lot-lists";
import { relationOf } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { isVillainId, planSegmentAt, villainById } from "../../politics/villains/villain-lookups";
import { locationLabel, outOfTown } from "../citizens/places";
import { dogOf, walkOrJog } from "../days/outings";
import { onDateNow } from "../romance/date-times";
import { isBirthday, isPartyAge, partyHour, partyLength } from "../social/social-state";
import { companionName, todaysCouple } from "./company";

/** True for a woman, false for a man, and missing when the name does not tell. */
type Female = boolean | null | undefined;

/**
 * Both kinds of people give a name and a line made of what they do and how they stand with the
 * player. Null means that there is nobody to describe: an industrialist who is gone, or an id that
 * belongs to no present citizen.
 */
export function whoIs(ctx: SimContext, id: number, female?: Female): { name: string; line: string } | null {
  // Industrialists are looked up apart from the citizens, so their ids have to be sorted out
  // before `presentCitizen` is asked.
  if (isVillainId(id)) {
    const villain = villainById(ctx.S, id);
    if (!villain || villain.gone) return null;
    return { name: villain.name, line: `${villainDoingLabel(ctx, villain)}, ${relationPhrase(villain.relation)}` };
  }
  const citizen = presentCitizen(ctx.S, id);
  if (!citizen) return null;
  // A baby on the day of its birth would otherwise be "0 today".
  const celebrating = !citizen.farmKid && citizen.age >= 1 && isBirthday(citizen, ctx.time().day);
  const birthday = celebrating ? `, ${citizen.age} today` : "";
  const line = `${doingLabel(ctx, citizen, female)}${birthday}, ${standing(ctx.S, citizen, female)}`;
  return { name: callName(citizen.name), line };
}

// biome-ignore format: table
const relationPhrases: readonly (readonly [least: number, phrase: string])[] = [
  [0.85, "thinks the world of you"], [0.62, "likes you"], [0.45, "warming to you"], [0.25, "hardly knows you"],
  [0.15, "wary of you"],
];

/**
 * The table runs from the highest threshold down, and the first one reached decides. At 0.5 the
 * search passes 0.85 and 0.62 and stops at 0.45, "warming to you"; at 0.1 nothing matches and the
 * fallback is used. A new row has to keep this order.
 */
function relationPhrase(relation: number): string {
  return relationPhrases.find(([least]) => relation >= least)?.[1] ?? "doesn't like you";
}

function doingLabel(ctx: SimContext, citizen: Citizen, female?: Female): string {
  // A date comes before the state, which would otherwise describe the same person as merely out or
  // at some place.
  if (onDateNow(ctx, citizen)) return "on a date with you";
  switch (citizen.state) {
    case "work":
      return workLabel(ctx, citizen.workId);
    case "commuting":
      return citizen.dest ? travelLabel(ctx, citizen.dest) : "out walking";
    case "home":
      return homeLabel(ctx, citizen, female);
    case "shopping":
      return `shopping${atPlace(ctx, citizen.locationId)}`;
    case "hospital":
      return "at the clinic";
    default:
      // Each label gives way to the next by being undefined: first what the activity says by
      // itself, then the company, then the bare place, which has an answer for everywhere.
      return activityLabel(ctx, citizen) ?? companyLabel(ctx, citizen) ?? placeLabel(ctx, citizen.locationId);
  }
}

/**
 * Several of these can hold at once, so the closest tie is asked about first. A partner who is
 * also engaged to the player reads "lives with you", and the relation number is put into words
 * only when no tie applies.
 */
function standing({ family }: SimState, citizen: Citizen, female: Female): string {
  if (family.married === citizen.id) return gendered(female, "your wife", "your husband", "married to you");
  if (citizen.rom?.stage === "partner") return "lives with you";
  if (family.engaged === citizen.id) return "engaged to you";
  if (citizen.farmKid) return gendered(female, "your daughter", "your son", "your child");
  return citizen.rom?.stage === "dating" ? "seeing you" : relationPhrase(relationOf(citizen));
}

function gendered(female: Female, woman: string, man: string, either: string): string {
  // Null and undefined both mean that the name does not tell, so the test is for a boolean and not
  // for truth.
  if (typeof female !== "boolean") return either;
  return female ? woman : man;
}

/** An industrialist has a plan of stays and moves in place of a state. */
function villainDoingLabel(ctx: SimContext, villain: Villain): string {
  // Without a segment for this moment, the last line falls back on the place in the villain's own
  // record.
  const segment = planSegmentAt(villain, ctx.S.t);
  if (segment && segment.k !== "stay") return "on the move";
  if (segment?.act === "home") return "at home";
  return segment?.act === "work" ? "at the office" : placeLabel(ctx, segment?.at ?? villain.place);
}

function workLabel(ctx: SimContext, workId: string | null): string {
  if (workId === "farm") return "working on your farm";
  // A null `workId` and an id without an employer both end in the plain "at work".
  const employer = workId && ctx.employer(workId);
  return employer ? `at work at ${employer.name}` : "at work";
}

/**
 * Work, home and school are named by their purpose, before the destination is looked up. Any other
 * trip takes the label of the place, except that the out-of-town label needs a wording of its own.
 */
function travelLabel(ctx: SimContext, { id, state, activity }: TripDestination): string {
  if (state === "work") return "on the way to work";
  if (state === "home") return "heading home";
  if (activity === "school") return "on the way to school";
  const place = locationLabel(ctx, id);
  return place === outOfTown ? "heading out of town" : `on the way to ${place}`;
}

function homeLabel(ctx: SimContext, citizen: Citizen, female: Female): string {
  const { day, hour } = ctx.time();
  // Somebody on a walk or a run still has the state "home", so the outing has to be ruled out
  // before the house is described.
  const outing = walkOrJog(citizen, ctx.S.t, ctx.S.weather);
  if (outing) {
    const dog = dogOf(citizen);
    return dog ? `out walking ${gendered(female, "her", "his", "their")} dog ${dog.name}` : "out for a run";
  }
  const { age, regular, farmKid } = citizen;
  // The start belongs to the party and the end does not. The sum is not wrapped at midnight, so a
  // party has to end on the day it began.
  const partyOn = hour >= partyHour(age) && hour < partyHour(age) + partyLength;
  if (partyOn && isBirthday(citizen, day) && isPartyAge(age) && !regular && !farmKid) return "having a birthday party";
  return hour >= 23 || hour < 6 ? "should be in bed" : "at home";
}

/**
 * These activities need no more than a fixed phrase. The key type admits null so that a citizen
 * without an activity can be looked up as is, which finds nothing.
 */
const activityLabels: ReadonlyMap<string | null, string> = new Map([
  ["fishing", "fishing"],
  ["protest", "protesting at the Town Hall"],
  ["council meeting", "at the council meeting"],
  ["job hunting", "looking for work"],
  ["vote", "voting at the Town Hall"],
  ["funeral", "at a funeral"],
]);

function activityLabel(ctx: SimContext, citizen: Citizen): string | undefined {
  const { activity, locationId } = citizen;
  // A child on the school lot is at school whatever the activity says; an adult there needs the
  // activity itself.
  if (activity === "school" || (locationId === schoolLotId && !isAdult(citizen))) return "at school";
  if (activity === "skating" || locationId === "rink") return "skating on the lake";
  // The hour is compared as a fraction: 15.3 is 15:18, when the wording turns from the coming
  // wedding to the one just held.
  if (activity === "twed_couple") return hourOfDay(ctx.time()) < 15.3 ? "getting married today" : "just married";
  if (activity !== "twed") return activityLabels.get(activity);
  const couple = todaysCouple(ctx);
  return couple ? `at ${couple}'s wedding` : "at a wedding";
}

/**
 * It speaks of three activities, and only when the companion has a name to give. Otherwise
 * undefined lets the plain place label take over.
 */
function companyLabel(ctx: SimContext, citizen: Citizen): string | undefined {
  const { activity, locationId } = citizen;
  const companion = companionName(ctx.S, citizen);
  if (!companion) return undefined;
  const place = atPlace(ctx, locationId);
  if (activity === "birthday") return `at ${companion}'s birthday party`;
  if (activity === "sweet") {
    if (locationId === "lakeshore") return `out with ${companion} by the lake`;
    return `out with ${companion}${locationId === "riverside" ? ", walking by the river" : place}`;
  }
  if (activity !== "friends") return undefined;
  // `place` only decides whether there is a name to mention; the wording comes from `placeLabel`.
  // Friends at the lakeshore are thus "down by the lake with Ana" and not "at the lakeshore with
  // Ana".
  return place ? `${placeLabel(ctx, locationId)} with ${companion}` : `out with ${companion}`;
}

function placeLabel(ctx: SimContext, placeId: string): string {
  if (placeId === "wedding") return "at your wedding";
  if (placeId === "lakeshore") return "down by the lake";
  if (placeId === "riverside") return "out for a walk by the river";
  // `atPlace` begins with a space so that it can be joined to a verb. Here it stands alone, so the
  // space goes, and an empty result becomes "out and about".
  return atPlace(ctx, placeId).trim() || "out and about";
}

/** " at Harvest Market", or nothing for a place without a name. */
function atPlace(ctx: SimContext, placeId: string): string {
  const place = locationLabel(ctx, placeId);
  return place === outOfTown ? "" : ` at ${place}`;
}
