// What the town's buildings show of the life inside them: a card for each, lit windows, and smoke from the chimneys.

import type { GameApi } from "../../api/game";
import type { BuildingLifeApi } from "../../api/town";
import type { Emitter } from "../../api/weather";
import type { OwnerPresence, PlacesGame } from "../../worldgen/places/places";
import { firmsWithOwnerPresent, placeById, places } from "../../worldgen/places/places";
import { buildingCardHTML } from "./building-card";
import { chimneySmoke, countOccupants, fillLightMask, isLit } from "./window-lights";

export type BuildingsGame = PlacesGame & Pick<GameApi, "sim" | "player">;

export class BuildingLife implements BuildingLifeApi {
  owners: readonly OwnerPresence[] = [];
  /** By place id, how many people are in. */
  private present: ReadonlyMap<string, number> = new Map();
  /** Names the places that were dark when the mask was last filled. */
  private darkPlaces: string | null = null;

  constructor(private readonly game: BuildingsGame) {}

  buildingCardHTML(placeId: string): string {
    return buildingCardHTML(this.game.sim, placeById(this.game, placeId));
  }

  windowLights(mask: Uint8Array): boolean {
    const { game } = this;
    this.present = countOccupants(game.sim);
    const dark = places(game).filter((place) => !isLit(game, place, this.present.has(place.id)));
    const darkPlaces = dark.map(({ id }) => id).join();
    if (darkPlaces === this.darkPlaces) return false;
    this.darkPlaces = darkPlaces;
    fillLightMask(mask, dark);
    return true;
  }

  presentAt(placeId: string): number {
    return this.present.get(placeId) ?? 0;
  }

  chimneySmoke(): Emitter[] {
    return chimneySmoke(this.game, this.present);
  }

  findOwners(): void {
    this.owners = firmsWithOwnerPresent(this.game);
  }
}
