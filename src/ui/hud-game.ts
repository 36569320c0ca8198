// The part of the game that the overlay and its windows use.

import type { GameApi } from "../api/game";
import type { HudApi } from "../api/hud";
import type { SimApi } from "../api/sim";

/** What the windows read of the town. */
export interface HudSim extends Pick<SimApi, "time" | "setAgeRate"> {
  readonly people: Omit<SimApi["people"], "retired" | "ages" | "funeral" | "cemetery" | "floods" | "estates">;
  readonly farmhands: Pick<SimApi["farmhands"], "hands">;
  readonly owner: Pick<SimApi["owner"], "owned" | "legacy" | "earned">;
  readonly stats: Pick<SimApi["stats"], "population" | "forestCover" | "townAQI7">;
  readonly player: Pick<SimApi["player"], "name" | "money" | "reputation" | "isMayor">;
  readonly atmosphere: Pick<SimApi["atmosphere"], "co2">;
}

/** What the epilogue reads of the farm. */
export interface HudFarm {
  readonly stats: { earned?: number; harvested?: number };
  readonly treesPlanted?: number;
}

type StatusKeys =
  | "mode"
  | "prevMode"
  | "playing"
  | "settings"
  | "keys"
  | "crouchOn"
  | "gpuName"
  | "titleEl"
  | "desktop"
  | "canQuitToDesktop";
type WindowCommands = "beginUI" | "closeUI" | "updatePlayPrompt" | "toggleGod" | "applySettings" | "showDesktopError";
type FarmCommands =
  | "saveNow"
  | "saveAsPaused"
  | "farmList"
  | "playFarm"
  | "newFarm"
  | "deleteFarm"
  | "renameFarm"
  | "newWorld"
  | "quitTo";

export interface HudGame extends Pick<GameApi, StatusKeys | WindowCommands | FarmCommands> {
  readonly audio: Pick<GameApi["audio"], "play">;
  // The overlay is older than the first valley, so these three may be missing.
  readonly sim?: HudSim;
  readonly farm?: HudFarm;
  readonly god?: Pick<GameApi["god"], "root" | "exiting">;
}

/** What a window's opener is handed. */
export interface WindowHost {
  readonly hud: HudApi;
  readonly game: HudGame;
}
