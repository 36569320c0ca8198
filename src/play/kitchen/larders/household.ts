// Who lives at a stove or a fridge in town, and what they are called.

import type { Household, Householder } from "../../../api/kitchen";
import type { Citizen } from "../../../api/people";
import { cardinalSteps } from "../../../core/geometry";
import { fnv1a } from "../../../core/hash";
import { familyPlural, firstWord, lastWord } from "../../../core/text";
import { placeAt } from "../../../worldgen/places/places";
import type { LardersGame } from "./larders-game";

const homeTypes = new Set(["home", "townhouse", "mansion", "apartment", "trailer"]);

export function isCitizen(person: Householder): person is Citizen {
  return !("villain" in person);
}

export function isGrownUp({ age }: Householder): boolean {
  return age >= 18;
}

export function householdAt(game: LardersGame, x: number, y: number, z: number): Household | null {
  const place = game.farm.isMine(x, z) ? null : placeAt(x, z, 0, game);
  if (!place || !homeTypes.has(place.type)) return null;
  const { id } = place;
  let residents = game.sim.citizens.filter((citizen) => livesAt(citizen, id));
  const flat = place.type === "apartment" && residents.length > 0 ? flatBeside(game, id, x, y, z) : null;
  if (flat !== null) residents = residents.filter((citizen) => flatOf(game, citizen) === flat);

  const key = householdKey(id, flat);
  const villains = game.sim.villains.list.filter((villain) => villain.homeId === id && !villain.gone);
  const people = [...residents, ...villains];
  const adults = people.filter(isGrownUp);
  return { key, id, people, adults, ...namesOf(people, adults), villain: villains.length > 0, dow: fnv1a(key) % 7 };
}

export function householdKeyOf(game: LardersGame, citizen: Citizen): string {
  return householdKey(citizen.homeId, citizen.homeId.startsWith("apartment") ? flatOf(game, citizen) : null);
}

function householdKey(homeId: string, flat: number | null): string {
  return flat === null ? homeId : `${homeId}|${flat}`;
}

function livesAt({ homeId, commuter, deceased, state }: Citizen, placeId: string): boolean {
  return homeId === placeId && !commuter && !deceased && state !== "moved_away";
}

/** A fixture fills its own cell, so the floor beside it tells whose flat it stands in. */
function flatBeside({ townsfolk }: LardersGame, placeId: string, x: number, y: number, z: number): number | null {
  const layout = townsfolk.layoutOf(placeId);
  for (const [dx, dz] of cardinalSteps) {
    const cell = layout?.cellAt(x + dx, y, z + dz);
    if (cell?.in && cell.unit >= 0) return cell.unit;
  }
  return null;
}

function flatOf({ townsfolk }: LardersGame, citizen: Citizen): number | null {
  const unit = townsfolk.household(citizen)?.cells.at(0)?.unit ?? -1;
  return unit >= 0 ? unit : null;
}

function namesOf(people: Householder[], adults: Householder[]): Pick<Household, "name" | "label"> {
  const head = adults.at(0) ?? people.at(0);
  if (!head) return { name: null, label: null };
  const wellKnown = !isCitizen(head) || head.regular !== undefined;
  if (people.length === 1 || (wellKnown && adults.length === 1)) {
    const name = isCitizen(head) ? firstWord(head.name) : lastWord(head.name);
    return { name, label: `${name}'s` };
  }
  const name = `the ${familyPlural(lastWord(head.name))}`;
  return { name, label: `${name}'` };
}
