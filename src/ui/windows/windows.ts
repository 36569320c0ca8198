// Puts together the windows in which the player trades, talks, crafts and looks things up.

import type { GameApi } from "../../api/game";
import type { WindowsApi } from "../../api/windows";
import { openFishingJournal } from "./journal/journal";

export function createWindows(game: GameApi) {
  return {
    openFishingJournal: (tab) => openFishingJournal(game, tab),
  } satisfies Partial<WindowsApi>;
}
