// Reads the town, and lists what every sign says and where it hangs.

import type { GameApi } from "../../api/game";
import { fixedBuildings } from "../../core/valley/buildings";
import type { World } from "../../core/world/world";
import { awningBlocks } from "../../engine/props/outdoor-names";
import type { Place, PlacesGame } from "../../worldgen/places/places";
import { places } from "../../worldgen/places/places";
import { isHomeOrApartment, isShut, residentsByHome } from "../buildings/place-facts";
import { firmSigns, roadSigns } from "./fixed-signs";
import { closedBoard, homePlaque, lotFront, siteBoard } from "./place-signs";
import type { SignSpec } from "./sign-spec";

export function buildSigns(game: PlacesGame & Pick<GameApi, "sim">): SignSpec[] {
  const { sim } = game;
  const households = residentsByHome(sim);
  const plaque = (place: Place) => homePlaque(place, households.get(place.id) ?? []);
  const signs = [...firmSigns(sim), ...fixedBuildings.filter(isHomeOrApartment).map(plaque)];
  for (const place of places(game)) {
    if (!place.lot || place.status === "proposed") continue;
    const rising = place.status === "approved" || place.status === "building";
    if (!isHomeOrApartment(place)) signs.push(rising ? siteBoard(place) : overAwning(game.world, lotFront(sim, place)));
    else if (!rising) signs.push(plaque(place));
  }
  for (const building of fixedBuildings) {
    const lived = isHomeOrApartment(building) || building.type === "farmhouse" || building.type === "barn";
    if (!lived && isShut(sim, building.id)) signs.push(closedBoard(sim, building));
  }
  return [...signs, ...roadSigns(game)];
}

/** Raises a sign that an awning would cut through. */
export function overAwning(world: World, sign: SignSpec): SignSpec {
  const x = Math.floor(sign.x + sign.n[0] / 2);
  const z = Math.floor(sign.z + sign.n[2] / 2);
  const bottom = sign.y - sign.h / 2;
  for (let y = Math.floor(sign.y + sign.h / 2); y > bottom - 1; y--) {
    if (awningBlocks[world.get(x, y, z)]) return { ...sign, y: y + 1 + sign.h / 2 };
  }
  return sign;
}
