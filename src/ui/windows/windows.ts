// Puts together the windows in which the player trades, talks, crafts and looks things up.

import type { GameApi } from "../../api/game";
import type { WindowsApi } from "../../api/windows";

export function createWindows(_game: GameApi) {
  return {} satisfies Partial<WindowsApi>;
}
