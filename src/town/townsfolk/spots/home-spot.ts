// Where a citizen is at home: the first of bed, meal, rest, outing, party, lessons, yard, sofa and room that applies.
import type { Citizen } from "../../../api/people";
import type { HouseholdSpots, Layout, PersonSpot } from "../../../api/spots";
import { pairHash } from "../../../core/hash";
import { hoursPerDay } from "../../../core/time";
import { walkOrJog } from "../../../sim/people/days/outings";
import type { CrowdState } from "../crowd-state";
import { isPartyOn } from "./gatherings";
import { household } from "./household";
import { inYard, isDaytime, isFineWeather, onSeat, outside, roaming, slotOf } from "./spot-kit";

export function homeSpot(crowd: CrowdState, citizen: Citizen): PersonSpot | null {
  const lay = crowd.nav.lastLayout(citizen.homeId);
  const share = household(crowd, citizen, lay);
  const spot = lay && share && (dutySpot(crowd, citizen, lay, share) ?? pastimeSpot(crowd, citizen, lay, share));
  return spot ?? outside(crowd, citizen, citizen.homeId);
}

function dutySpot(
  crowd: CrowdState,
  citizen: Citizen,
  lay: Layout,
  { bed, seat, sofa }: HouseholdSpots,
): PersonSpot | null {
  const { sim } = crowd.game;
  const { time, weather } = crowd.frame;
  const activity = sim.lifeActivity(citizen, time.totalHours);
  if (activity === "sleeping" && bed) return onSeat("bed", bed, lay, "lie");
  if (activity === "eating" && citizen.life?.mealSource === "pantry" && seat) return onSeat("meal", seat, lay, "eat");
  const resting = activity === "hungry" ? (seat ?? sofa) : activity === "resting" ? (sofa ?? seat) : null;
  if (resting) return onSeat(activity, resting, lay);

  const outing = activity === "sleeping" ? null : walkOrJog(citizen, time.totalHours, weather);
  if (outing && crowd.walks.route(citizen, outing.kind, lay)) {
    return { key: `out:${outing.kind}:${outing.t0}`, pose: "stand", outing, lay, out: true };
  }

  if (!seat) return null;
  const hour = time.totalHours % hoursPerDay;
  if (isPartyOn(citizen, time.day, hour)) return onSeat("partyhome", seat, lay);
  const lessonTime = citizen.age >= 5 && citizen.age < 13 && time.dayOfWeek < 5 && hour >= 9 && hour < 11.5;
  return lessonTime && sim.lots.ph_school?.status !== "built" ? onSeat("lesson", seat, lay) : null;
}

function pastimeSpot(crowd: CrowdState, citizen: Citizen, lay: Layout, share: HouseholdSpots): PersonSpot | null {
  const { time, weather } = crowd.frame;
  const chore = crowd.game.yardLife.spotFor(citizen, lay, time.totalHours);
  if (chore) return chore;

  const slot = slotOf(time.totalHours);
  const whim = pairHash(citizen.id, slot);
  const kid = citizen.age < 13;
  const yardShare = kid ? 0.62 : citizen.age >= 67 ? 0.3 : 0.24;
  if (whim < yardShare && isDaytime(time.totalHours % hoursPerDay) && isFineWeather(weather) && lay.yard.length > 0) {
    return inYard(`yard:${lay.id}:${slot % 3}`, lay, kid);
  }
  if (share.sofa && whim < 0.62) return onSeat("sofa", share.sofa, lay);
  const cells = share.cells.length > 0 ? share.cells : lay.indoor;
  return cells.length > 0 ? roaming(`room:${lay.id}:${share.fam}`, lay, cells) : null;
}
