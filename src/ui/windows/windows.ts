// Puts together the windows in which the player trades, talks, crafts and looks things up.

import type { GameApi } from "../../api/game";
import type { WindowsApi } from "../../api/windows";
import { openBabyNaming } from "./baby-naming";
import { openBizWindow } from "./business/biz-window";
import { newBizState } from "./business/desk";
import { newCraftState } from "./craft/craft-state";
import { openCraftWindow } from "./craft/craft-window";
import { openHuntWindow } from "./hunting/hunt-window";
import { openFishingJournal } from "./journal/journal";
import { openMap } from "./map/map-window";
import { openMarket } from "./market/market-window";
import { openRollCall } from "./roll-call";
import { openCookingPanel } from "./stove/cooking-panel";
import { openStoveWindow } from "./stove/stove-window";
import { openTalkWindow } from "./talk/talk-window";
import { openYard } from "./yard/yard-window";

export function createWindows(game: GameApi): WindowsApi {
  const bizState = newBizState();
  const craftState = newCraftState();
  return {
    openBabyNaming: (baby, onNamed) => openBabyNaming(game, baby, onNamed),
    openMarket: (tab, place) => openMarket(game, tab, place),
    openYard: (firmId) => openYard(game, firmId),
    openTalk: (who) => openTalkWindow(game, who),
    openCraftWindow: (options) => openCraftWindow(game, craftState, options),
    openStoveWindow: (station) => openStoveWindow(game, station),
    openCookingPanel: (cooking, dishLabel) => openCookingPanel(game.hud, cooking, dishLabel),
    openBizWindow: (options) => openBizWindow(game, bizState, options),
    openMap: () => openMap(game),
    openRollCall: (votes) => openRollCall(game, votes),
    openHuntWindow: () => openHuntWindow(game),
    openFishingJournal: (tab) => openFishingJournal(game, tab),
  };
}
