// The townspeople's own social life, moved on once a day: friends are made, couples form, part and marry, and
// birthdays are noted. Who suits whom follows from hashes of the ids; only the turns of a courtship are drawn.

import type { Citizen } from "../../../api/people";
import { pairHash, pairKey } from "../../../core/hash";
import { householdsByHome, isAdult, isResident } from "../../common/citizens-state";
import type { SimContext } from "../../kernel/context";
import { lowestBy } from "../../kernel/helpers";
import { addLog } from "../citizens/life-log";
import { advanceCouples, partFromTheGone, startCouple } from "./courtship";
import type { TownWedding } from "./social-state";
import { isBirthday, townspeopleById } from "./social-state";

export function townSocialDaily(ctx: SimContext): void {
  const { S: state } = ctx;
  const { day } = ctx.time();
  const townspeople = townspeopleById(state);
  const households = householdsByHome(state);
  makeFriends(townspeople);
  advanceCouples(ctx, townspeople, households);
  partFromTheGone(ctx, townspeople);
  state.town.weds = state.town.weds.filter(
    (wedding) => wedding.day === day - 1 || (wedding.day >= day && isStillOn(wedding, townspeople)),
  );
  startCouple(ctx, [...townspeople.values()], households);
  for (const citizen of state.citizens) {
    if (!isBirthday(citizen, day) || !isResident(citizen) || citizen.age < 1) continue;
    addLog(ctx, citizen, `turned ${citizen.age}`, citizen.age % 10 === 0 ? 2 : 1);
  }
}

/** One of the two may have died or left since. */
function isStillOn({ a, b, day }: TownWedding, townspeople: ReadonlyMap<number, Citizen>): boolean {
  return townspeople.get(a)?.wedDay === day && townspeople.get(b)?.wedDay === day;
}

/** A friendship lasts as long as both are townspeople. Whoever is short of friends makes one new one a day. */
function makeFriends(townspeople: ReadonlyMap<number, Citizen>): void {
  const lonely: Citizen[] = [];
  for (const citizen of townspeople.values()) {
    citizen.friends &&= citizen.friends.filter((id) => townspeople.has(id));
    if (wantsFriends(citizen)) lonely.push(citizen);
  }
  for (const citizen of lonely) {
    if (!wantsFriends(citizen)) continue;
    const friend = lowestBy(
      lonely.filter((other) => couldBefriend(citizen, other)),
      (other) => pairHash(pairKey(citizen.id, other.id), 3) + 0.03 * Math.abs(citizen.age - other.age),
    );
    if (!friend) continue;
    citizen.friends = [...(citizen.friends ?? []), friend.id];
    friend.friends = [...(friend.friends ?? []), citizen.id];
  }
}

function wantsFriends({ id, age, friends }: Citizen): boolean {
  return age >= 6 && (friends?.length ?? 0) < 1 + Math.floor(3 * pairHash(id, 81));
}

function couldBefriend(citizen: Citizen, other: Citizen): boolean {
  const widestGap = isAdult(citizen) && isAdult(other) ? 12 : 2;
  if (other.homeId === citizen.homeId || Math.abs(citizen.age - other.age) > widestGap) return false;
  return wantsFriends(other) && !citizen.friends?.includes(other.id);
}
