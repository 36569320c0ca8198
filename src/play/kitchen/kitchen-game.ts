// What the rules of crafting and cooking, and the kitchen around them, use of the game.

import type { GameApi } from "../../api/game";

export type StoresGame = Pick<GameApi, "world" | "farm" | "player" | "larders" | "fishing">;
export type CraftingGame = StoresGame & Pick<GameApi, "sim" | "hud" | "audio" | "particles" | "connections">;
export type KitchenGame = CraftingGame & Pick<GameApi, "townsfolk" | "windows" | "closeUI">;
