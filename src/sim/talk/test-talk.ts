// For tests: a town with its people at hand, and what the game would hear of them.

import type { FamilyEvent, Romance, RomanceEvent } from "../../api/family";
import type { Citizen, CitizenState } from "../../api/people";
import type { QuestEvent } from "../../api/talk";
import { jsonCopy } from "../../core/json";
import type { RegularKey, SuitorKey } from "../../core/people/regulars";
import { createSim } from "../assembly/create-sim";
import { flatTerrain, testTown } from "../assembly/test-town";
import { isResident, isWorkingAge } from "../common/citizens-state";
import type { SimState } from "../kernel/state";
import { arriveAt } from "../people/days/trips";
import { closeFamilyDay } from "../people/family/family-day";
import { closeRomanceDay } from "../people/romance/romance-day";
import type { Suitor } from "../people/romance/suitor";
import { isSuitor } from "../people/romance/suitor";
import { expireSupper } from "../people/supper/supper-plan";

export function talkingTown() {
  const town = testTown();
  const { sim, ctx, state } = town;
  const events: (RomanceEvent | FamilyEvent | QuestEvent)[] = [];
  for (const name of ["romance", "family", "quest"] as const) sim.on(name, (event) => events.push(event));

  const someone = (fits: (citizen: Citizen) => unknown): Citizen => {
    const citizen = state.citizens.find((each) => isResident(each) && fits(each));
    if (!citizen) throw new Error(`Nobody in the test town fits ${fits}.`);
    return citizen;
  };
  const regular = (key: RegularKey) => someone((citizen) => citizen.regular === key);
  return {
    ...town,
    events,
    heard: () => events.map(({ kind }) => kind),
    someone,
    regular,
    /** A grown-up who is no regular. */
    stranger: () => someone((citizen) => isWorkingAge(citizen) && !citizen.regular),
    suitor(key: SuitorKey, relation = 0.3, romance: Partial<Romance> = {}): Suitor {
      const citizen = regular(key);
      if (!isSuitor(citizen)) throw new Error(`${key} cannot be courted.`);
      citizen.relation = relation;
      Object.assign(citizen.rom, romance);
      return citizen;
    },
    topicIds: ({ id }: Citizen) => sim.talkTopicsOf(id).map((topic) => topic.id),
    /** Puts somebody at a place, as if they had just arrived. */
    put(citizen: Citizen, place: string, doing: CitizenState = "leisure") {
      arriveAt(state, citizen, { id: place, state: doing, activity: null, with: null });
    },
    /** Midnight for the player's own people, and for nobody else. */
    closeDay(newDay: number) {
      town.setClock(newDay);
      closeRomanceDay(ctx);
      closeFamilyDay(ctx);
      expireSupper(ctx);
      ctx.views.renew();
    },
    /** The town as text, to show that a call changed nothing. */
    snapshot: () =>
      JSON.stringify([state.citizens, state.player, state.regulars, state.family, state.supper, state.quests]),
    /** Loads the town's save, after a change to it. */
    reload(change: (saved: SimState) => void = () => {}) {
      const saved = jsonCopy(sim.serialize());
      change(saved as unknown as SimState);
      return createSim({ seed: 1, terrain: flatTerrain, state: saved });
    },
  };
}
