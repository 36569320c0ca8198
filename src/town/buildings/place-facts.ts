// What both a building's card and its sign say of it: who lives there, what it is called, and whether it is shut.

import type { HouseSale } from "../../api/local-economy";
import type { Citizen } from "../../api/people";
import type { SimApi } from "../../api/sim";
import { familyPlural, lastWord } from "../../core/text";
import { fixedBuildings } from "../../core/valley/buildings";
import { townFloorY } from "../../worldgen/parts/outline";
import type { Place } from "../../worldgen/places/places";

const fixedApartmentNames = ["Maple Court", "Riverside Flats", "Lakeview Apartments", "Station House"];

/** The y of the ground floor. */
export function floorOf(place: Place): number {
  return place.lot ? place.base : townFloorY;
}

export function isHomeOrApartment({ type }: Place): boolean {
  return type === "home" || type === "apartment";
}

export function isShut(sim: Pick<SimApi, "buildingStatus">, placeId: string): boolean {
  const status = sim.buildingStatus(placeId);
  return status === "closed" || status === "abandoned";
}

/** Those who have neither left nor died, by the id of their home. */
export function residentsByHome({ citizens }: Pick<SimApi, "citizens">): Map<string, Citizen[]> {
  const homes = new Map<string, Citizen[]>();
  for (const citizen of citizens) {
    if (citizen.deceased || citizen.state === "moved_away") continue;
    const household = homes.get(citizen.homeId);
    if (household) household.push(citizen);
    else homes.set(citizen.homeId, [citizen]);
  }
  return homes;
}

export const vacantHomeName = "For Sale";

/** An apartment building's name, or "The Reeds" after a house's commonest surname. */
export function homeSignName(place: Place, residents: readonly Citizen[]): string {
  if (place.type === "apartment") return apartmentName(place);
  const surnames = residents.map(({ name }) => lastWord(name));
  const bearers = (surname: string) => surnames.filter((other) => other === surname).length;
  const commonest = surnames.toSorted((a, b) => bearers(b) - bearers(a)).at(0);
  return commonest === undefined ? vacantHomeName : `The ${familyPlural(commonest)}`;
}

function apartmentName({ id, lot }: Place): string {
  if (lot) return id === "ph_apt1" ? "Pine Hill Terrace" : "Summit View Apartments";
  const position = fixedBuildings
    .filter(({ type }) => type === "apartment")
    .findIndex((building) => building.id === id);
  return fixedApartmentNames.at(position) ?? "Apartments";
}

/** Who has one of the two grand houses. */
export function estateOf({ economy }: Pick<SimApi, "economy">, { id }: Place): HouseSale | null {
  return id === "ridgecrest" ? economy.ridgecrest : economy.mansion;
}

/** The surname of a buyer from the valley. */
export function localBuyer(estate: HouseSale | null): string | null {
  return estate?.status === "sold" && estate.buyer && !estate.buyer.includes("out-of-town") ? estate.buyer : null;
}

export function estateTitle({ id, name }: Place, estate: HouseSale | null): string {
  const buyer = localBuyer(estate);
  return (name || (id === "ridgecrest" ? "Ridgecrest" : "Lakehill House")) + (buyer ? `, the ${buyer} estate` : "");
}
