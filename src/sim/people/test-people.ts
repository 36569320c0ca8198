// For tests: a founded town in calm weather, emptied of its people, and a way to put average ones into it.

import { vi } from "vitest";
import type { Citizen } from "../../api/people";
import { fixedBuildings } from "../../core/valley/buildings";
import { testTown } from "../assembly/test-town";
import { tickHours, ticksPerHour } from "../kernel/state";
import { newLife } from "./citizens/life-record";
import { plainCitizen } from "./citizens/make-citizen";
import { citizensTick } from "./days/citizens-tick";

const [house, otherHouse] = fixedBuildings.filter(({ type, capacity }) => type === "home" && capacity === 3);
const [flats] = fixedBuildings.filter(({ type }) => type === "apartment");

export const testHomes = { house: house.id, otherHouse: otherHouse.id, flats: flats.id };

export function emptiedTown() {
  const town = testTown();
  const { state, ctx } = town;
  state.citizens = [];
  state.nextCitizenId = 1;
  state.regulars.made = {};
  Object.assign(state.weather, { condition: "cloudy", heatwave: false, smogAlert: false, temp: 15, yMax: 18, yMin: 8 });

  const add = (fields: Partial<Citizen> = {}): Citizen => {
    const { id = state.nextCitizenId, name = `Sam Number${id}`, age = 35, homeId = house.id, commuter } = fields;
    const citizen = Object.assign(plainCitizen(state, id, { name, age, homeId, commuter }), fields);
    state.nextCitizenId = Math.max(state.nextCitizenId, id + 1);
    newLife(citizen, state.t, true);
    state.citizens.push(citizen);
    return citizen;
  };
  /** From now on every chance of the town's economy and population comes off, or none does. */
  const setLuck = (always: boolean) => vi.spyOn(ctx.rngE, "chance").mockReturnValue(always);
  /** Runs the citizens' own passes of every tick, and nothing else of the town. */
  const live = (hours: number) => {
    for (let tick = 0; tick < hours * ticksPerHour; tick++) {
      state.t = ++state.tick * tickHours;
      citizensTick(ctx);
    }
  };
  return { ...town, add, setLuck, live };
}

export function logOf(citizen: Citizen): string[] {
  return citizen.log.map((line) => line.text);
}
