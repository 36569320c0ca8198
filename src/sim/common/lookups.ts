// Finding the regulars and the player's partner among the citizens.

import type { Citizen } from "../../api/people";
import { ownValue } from "../../core/json";
import { type RegularKey, regularDefs } from "../../core/people/regulars";
import type { SimState } from "../kernel/state";
import { citizenById, presentCitizen } from "./citizens-state";

/** None once the regular has left the valley; one who died there is still found. */
export function regularCitizen(state: SimState, key: RegularKey): Citizen | undefined {
  const citizen = citizenById(state, state.regulars.made[key]);
  return citizen && (citizen.deceased || citizen.state !== "moved_away") ? citizen : undefined;
}

/** The regular who runs the business at a place: as long as they work there, and nobody else is its chief. */
export function regularOwnerAt(state: SimState, placeId: string): Citizen | undefined {
  const def = regularDefs.find(({ owner, work }) => owner && work === placeId);
  const citizen = def && presentCitizen(state, state.regulars.made[def.key]);
  const chief = ownValue(state.firms, placeId)?.ceo;
  return citizen?.workId === placeId && (!chief || chief === citizen.name) ? citizen : undefined;
}

/** The regular who lives at the farmhouse. Somebody who died or left is no partner. */
export function playerPartner(state: SimState): Citizen | undefined {
  const { partner } = state.regulars;
  return partner === null ? undefined : presentCitizen(state, partner);
}
