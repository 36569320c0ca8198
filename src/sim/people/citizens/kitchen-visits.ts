// What the player's visits to other people's kitchens change in town.

import type { Villain } from "../../../api/civic";
import type { Citizen } from "../../../api/people";
import { ownValue } from "../../../core/json";
import { clamp01 } from "../../../core/math";
import { bookRevenue } from "../../common/accounts";
import { citizenById } from "../../common/citizens-state";
import { relationOf } from "../../common/warmth";
import { changeMoney, changeReputation } from "../../kernel/player";
import type { SimState } from "../../kernel/state";

/**
 * Turns a visit to somebody's kitchen into lost goodwill, a fine or a grocery bill. Being caught
 * cools the catcher and the housemates one by one, and costs the player reputation once. The fine
 * and the groceries each move one sum between two accounts, so both sides must change together.
 * People are looked up by id at the moment of the change, and an id that finds nobody is passed
 * over.
 */
const relationLoss = { adult: 0.12, child: 0.06, housemate: 0.06 };
const reputationLoss = 2;

/**
 * `otherIds` should leave out the catcher, who would otherwise lose both amounts.
 */
export function caughtTrespassing(state: SimState, catcherId: number, otherIds: readonly number[]): void {
  const catcher = personById(state, catcherId);
  if (catcher) coolToward(catcher, catcher.age < 18 ? relationLoss.child : relationLoss.adult);
  for (const id of otherIds) {
    const housemate = personById(state, id);
    if (housemate) coolToward(housemate, relationLoss.housemate);
  }
  // Charged once per event, however many people were at home and even if no id was found.
  changeReputation(state.player, -reputationLoss);
}

export function fineTrespasser(state: SimState, dollars: number): void {
  // The same sum leaves the player and enters the town's budget, so a fine makes no money.
  changeMoney(state.player, -dollars);
  state.gov.budget += dollars;
}

export function payGrocer(state: SimState, citizenId: number, firmId: string, dollars: number): void {
  const payer = citizenById(state, citizenId);
  const grocer = ownValue(state.firms, firmId);
  // Both parties must be found before either account is touched, or savings would vanish without
  // becoming revenue.
  if (!payer || !grocer) return;
  payer.savings -= dollars;
  bookRevenue(grocer, "groceries", dollars);
}

/**
 * Citizens are searched before villains, so a citizen wins if an id is in both lists.
 */
function personById(state: SimState, id: number): Citizen | Villain | undefined {
  return citizenById(state, id) ?? state.villains.list.find((villain) => villain.id === id);
}

function coolToward(person: Citizen | Villain, loss: number): void {
  // `relation` is unset in a new citizen, and subtracting from undefined would give NaN, hence the
  // reading through `relationOf`. The result stops at 0: 0.05 less 0.12 is stored as 0.
  person.relation = clamp01(relationOf(person) - loss);
}
