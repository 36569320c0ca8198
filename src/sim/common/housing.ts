// Which homes the town has, who lives in them, and how much room is left.

import type { Citizen } from "../../api/people";
import { type BuildingType, buildingById } from "../../core/valley/buildings";
import { lotById } from "../../core/valley/lots";
import { lowestBy } from "../kernel/helpers";
import type { SimState } from "../kernel/state";
import { isAdult, isResident } from "./citizens-state";
import { apartmentUses, homeBuildings, residentialLotIds, wildHomeLotIds } from "./lot-lists";

/** The residents of each home that has any. */
export type Households = Map<string, Citizen[]>;

export interface HousingStats {
  /** Residents that all homes could hold, and those who live in them. */
  cap: number;
  res: number;
  homes: number;
  emptyHouses: number;
  /** Free places in apartment blocks, of which each keeps one back. */
  aptFree: number;
  /** Dwellings, and the share of them that is empty. */
  units: number;
  vacancy: number;
  /** Residents by home id. */
  occ: Map<string, number>;
}

export function homeType(homeId: string): BuildingType {
  const building = buildingById.get(homeId);
  if (building) return building.type;
  const lot = lotById.get(homeId);
  return lot && apartmentUses.has(lot.uses[0]) ? "apartment" : "home";
}

export function homeCapacity(homeId: string): number {
  return (buildingById.get(homeId) ?? lotById.get(homeId))?.capacity ?? 3;
}

export function allHomeIds(state: SimState): string[] {
  return [...homeBuildings.map(({ id }) => id), ...lotHomeIds(state)];
}

/** The homes on lots, lived in or not; holiday cabins are none. */
export function lotHomeIds({ growth: { lots } }: SimState): string[] {
  const stands = (id: string) => lots[id].status === "built" || lots[id].status === "abandoned";
  return [...residentialLotIds.filter(stands), ...wildHomeLotIds.filter((id) => stands(id) && !lots[id].holiday)];
}

export function homeResidents(state: SimState, homeId: string): Citizen[] {
  return state.citizens.filter((citizen) => citizen.homeId === homeId && isResident(citizen));
}

export function occupantsByHome(state: SimState): Map<string, number> {
  const occupants = new Map<string, number>();
  for (const citizen of state.citizens) {
    if (isResident(citizen)) occupants.set(citizen.homeId, (occupants.get(citizen.homeId) ?? 0) + 1);
  }
  return occupants;
}

export function housingStats(state: SimState): HousingStats {
  const occ = occupantsByHome(state);
  const stats = { cap: 0, res: 0, homes: 0, emptyHouses: 0, aptFree: 0, units: 0, vacancy: 0, occ };
  let occupied = 0;
  for (const id of allHomeIds(state)) {
    const capacity = homeCapacity(id);
    const residents = occ.get(id) ?? 0;
    stats.homes++;
    stats.cap += capacity;
    stats.res += residents;
    if (homeType(id) === "apartment") {
      const flats = Math.floor(capacity / 2);
      stats.units += flats;
      stats.aptFree += Math.max(0, capacity - residents - 1);
      occupied += Math.min(flats, Math.ceil(residents / 2));
    } else {
      stats.units++;
      if (residents > 0) occupied++;
      else stats.emptyHouses++;
    }
  }
  stats.vacancy = stats.units > 0 ? 1 - occupied / stats.units : 0;
  return stats;
}

export function adultsOf(household: readonly Citizen[]): Citizen[] {
  return household.filter(isAdult);
}

export function savingsOf(people: readonly Citizen[]): number {
  return people.reduce((sum, citizen) => sum + citizen.savings, 0);
}

/** The first of them on a tie; undefined among nobody. */
export function richestOf(people: readonly Citizen[]): Citizen | undefined {
  return lowestBy(people, ({ savings }) => -savings);
}
