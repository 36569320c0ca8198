// Reads the town, and lists what every sign says and where it hangs.

import type { GameApi } from "../../api/game";
import { fixedBuildings } from "../../core/valley/buildings";
import type { LotPlace, Place, PlacesGame } from "../../worldgen/places/places";
import { places } from "../../worldgen/places/places";
import { isHomeOrApartment, isShut, residentsByHome } from "../buildings/place-facts";
import { firmSigns, roadSigns } from "./fixed-signs";
import { mountSign } from "./mount-sign";
import { closedBoard, homePlaque, lotFront, siteBoard } from "./place-signs";
import type { SignSpec } from "./sign-spec";

export function buildSigns(game: PlacesGame & Pick<GameApi, "sim">): SignSpec[] {
  const { sim } = game;
  const households = residentsByHome(sim);
  const plaque = (place: Place) => homePlaque(place, households.get(place.id) ?? []);
  const shopSign = (place: LotPlace) => mountSign(game.world, lotFront(sim, place), place.base);
  const signs = [...firmSigns(sim), ...fixedBuildings.filter(isHomeOrApartment).map(plaque)];
  for (const place of places(game)) {
    if (!place.lot || place.status === "proposed") continue;
    const rising = place.status === "approved" || place.status === "building";
    if (!isHomeOrApartment(place)) signs.push(rising ? siteBoard(place) : shopSign(place));
    else if (!rising) signs.push(plaque(place));
  }
  for (const building of fixedBuildings) {
    const lived = isHomeOrApartment(building) || building.type === "farmhouse" || building.type === "barn";
    if (!lived && isShut(sim, building.id)) signs.push(closedBoard(sim, building));
  }
  return [...signs, ...roadSigns(game)];
}
