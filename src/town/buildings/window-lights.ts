// Who is in, and so whose windows glow after dark and whose chimney smokes in the cold.

import type { GameApi } from "../../api/game";
import type { SimApi } from "../../api/sim";
import type { Emitter } from "../../api/weather";
import type { Point, Rect } from "../../core/geometry";
import { inRect } from "../../core/geometry";
import { hourOfDay } from "../../core/time";
import { worldDims } from "../../core/valley/dimensions";
import type { Place, PlacesGame } from "../../worldgen/places/places";
import { places } from "../../worldgen/places/places";
import { floorOf, isShut } from "./place-facts";

type LightsGame = Pick<GameApi, "sim" | "player">;

const litAllNight = new Set(["datacenter", "powerplant", "chemical", "cement", "battery", "landfill"]);
const litByDay = new Set(["supermarket", "diner", "clinic", "townhall"]);
const dwellings = new Set(["home", "apartment", "mansion"]);

/** Where the temperature is read that all homes heat by. */
const thermometer: Point = [250, 200];
/** Degrees Celsius below which homes heat all day, and from evening to morning. */
const heatAllDayBelow = 12;
const heatByNightBelow = 17;
const faintestSmoke = 0.08;
const thickestSmoke = 1.2;

/** By place id; a place with nobody in it has no entry. */
export function countOccupants({ citizens, villains, time }: SimApi): Map<string, number> {
  const present = new Map<string, number>();
  const count = (placeId: string) => present.set(placeId, (present.get(placeId) ?? 0) + 1);
  for (const { offmap, deceased, state, locationId, homeId } of citizens) {
    if (!offmap && !deceased && state !== "moved_away" && state !== "commuting") count(locationId || homeId);
  }
  for (const villain of villains.list) {
    const plan = villain.gone ? null : villains.planSegmentAt(villain, time.totalHours);
    if (plan?.k === "stay") count(plan.at);
  }
  return present;
}

export function isLit({ sim, player }: LightsGame, place: Place, occupied: boolean): boolean {
  if (place.lot ? place.status !== "built" : isShut(sim, place.id)) return false;
  const { type } = place;
  const hour = Math.floor(hourOfDay(sim.time));
  if (dwellings.has(type)) return occupied && hour >= 6;
  if (type === "farmhouse") {
    return (hour >= 17 && hour < 23) || (hour >= 5 && hour < 7) || inRect(place, player.pos[0], player.pos[2]);
  }
  if (type === "barn") return false;
  return occupied || litAllNight.has(type) || (litByDay.has(type) && hour >= 7 && hour < 19);
}

/** One byte a column: 0 over the dark places, 255 everywhere else. */
export function fillLightMask(mask: Uint8Array, dark: readonly Rect[]): void {
  const { W, D } = worldDims;
  mask.fill(255);
  for (const { x0, z0, x1, z1 } of dark) {
    for (let z = Math.max(0, z0); z < Math.min(D, z1); z++)
      mask.fill(0, z * W + Math.max(0, x0), z * W + Math.min(W, x1));
  }
}

export function chimneySmoke(game: PlacesGame & LightsGame, present: ReadonlyMap<string, number>): Emitter[] {
  const { sim } = game;
  const { temp } = sim.sampleAir(...thermometer);
  const hour = Math.floor(hourOfDay(sim.time));
  if (temp >= (hour >= 18 || hour <= 8 ? heatByNightBelow : heatAllDayBelow)) return [];

  const need = Math.min(1, (heatByNightBelow - temp) / 12 + 0.25);
  const chimneys: Emitter[] = [];
  for (const place of places(game)) {
    const { id, type, x1, z0 } = place;
    if (type !== "home" || !present.has(id) || (place.lot && place.status !== "built")) continue;
    const smoke = need * (sim.homes[id]?.heat === "electric" ? 0.25 : 1.25);
    if (smoke < faintestSmoke) continue;
    const intensity = Math.min(thickestSmoke, smoke);
    chimneys.push({ id: `chim_${id}`, x: x1 - 3, y: floorOf(place) + 9.1, z: z0 + 1, kind: "home", intensity });
  }
  return chimneys;
}
