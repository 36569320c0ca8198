// What the larders use of the game.

import type { GameApi } from "../../../api/game";
import type { PlacesGame } from "../../../worldgen/places/places";

export type LardersGame = PlacesGame & Pick<GameApi, "sim" | "farm" | "townsfolk" | "hud" | "audio" | "closeUI">;
