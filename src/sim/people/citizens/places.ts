// Where a citizen can be. A place id names a building, a lot, the mine, a firm or a spot outdoors.

import type { Citizen } from "../../../api/people";
import type { Point } from "../../../core/geometry";
import { ownValue } from "../../../core/json";
import { buildingById, townHallLawn } from "../../../core/valley/buildings";
import { valleyPoint } from "../../../core/valley/dimensions";
import { coalMine } from "../../../core/valley/layout";
import { lotById } from "../../../core/valley/lots";
import { roadNode, roadNodePoint } from "../../../core/valley/roads";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";

/** The door of a place, or the middle of town for an id that names none. It is shared: copy it to keep it. */
export function placeDoor(placeId: string, state?: SimState): Readonly<Point> {
  const site = buildingById.get(placeId) ?? lotById.get(placeId);
  if (site) return site.door;
  if (placeId === "mine") return coalMine.door;
  const firmDoor = state && ownValue(state.firms, placeId)?.door;
  return firmDoor ?? placeSpots.get(placeId) ?? roadNode(placeId) ?? townMiddle;
}

export function locationLabel({ S: state }: SimContext, placeId: string): string {
  const building = buildingById.get(placeId);
  if (building) return building.name;
  if (lotById.has(placeId)) return state.growth.lots[placeId].name || "a building site";
  if (placeId === "mine") return "Halvorsen North Mine";
  return ownValue(state.firms, placeId)?.name ?? spotLabels.get(placeId) ?? outOfTown;
}

/** Puts a citizen at the door of a place. */
export function placeCitizen(state: SimState, citizen: Citizen, placeId: string): void {
  const [x, z] = placeDoor(placeId, state);
  citizen.locationId = placeId;
  citizen.at = [x, z];
}

/** Gives a citizen another home. Whoever is at home now is at the new one at once. */
export function moveHome(state: SimState, citizen: Citizen, homeId: string): void {
  const oldHome = citizen.homeId;
  citizen.homeId = homeId;
  if (citizen.state === "home") placeCitizen(state, citizen, homeId);
  // A plan that still led to the old door would leave them standing there, unfed.
  for (const step of citizen.agenda) if (step.state === "home" && step.dest === oldHome) step.dest = homeId;
  if (citizen.dest?.state === "home") citizen.dest.id = homeId;
}

export const outOfTown = "out of town";

const townMiddle = valleyPoint(244, 205);

const placeSpots: ReadonlyMap<string, Readonly<Point>> = new Map([
  ["lakeshore", valleyPoint(258, 281)],
  ["riverside", valleyPoint(181, 188)],
  ["west_exit", roadNodePoint("west_exit")],
  ["east_exit", roadNodePoint("east_exit")],
  ["plant_gate", valleyPoint(314, 267)],
  ["farm", roadNodePoint("farm_gate")],
  ["rink", valleyPoint(258, 296)],
  ["wedding", valleyPoint(48, 168)],
  ["fair", townHallLawn()],
  ["twed", townHallLawn()],
]);

const spotLabels: ReadonlyMap<string, string> = new Map([
  ["farm", "your farm"],
  ["lakeshore", "the lakeshore"],
  ["riverside", "the riverside path"],
  ["plant_gate", "the plant gate"],
  ["rink", "the rink on Dazediraz Lake"],
  ["wedding", "a wedding at the farm"],
  ["fair", "the fall fair"],
  ["twed", "a wedding on the town hall lawn"],
]);
