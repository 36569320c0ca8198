// What each key does for the farmer, on foot, at the wheel or at anchor.
import { rest } from "../actions/rest";
import { openMarketIfNear } from "../actions/trade";
import { interactNear } from "../actions/use-key";
import {
  dropAnchor,
  enterBoat,
  enterTruck,
  exitTruck,
  nearBoat,
  nearSlipway,
  nearTruck,
  takeHelm,
} from "../actions/vehicles";
import { heldItem } from "../controls/input-state";
import { pageStorage } from "../saves/page-storage";
import { storeSettings } from "../settings/stored-settings";
import type { GameContext } from "../state";

const hotbarSize = 10;

const keyActions = new Map<string, (game: GameContext) => unknown>([
  ["KeyE", pressUse],
  ["KeyQ", (game) => game.onFoot && game.dropStack(heldItem(game))],
  ["KeyC", (game) => (game.driving ? switchCamera(game) : toggleCrouch(game))],
  ["ControlLeft", toggleCrouch],
  ["KeyZ", napInCab],
  ["KeyF", openMarketIfNear],
  ["KeyI", (game) => game.onFoot && game.openCraft()],
  ["KeyB", (game) => game.openBiz()],
  ["KeyV", (game) => game.onFoot && game.hunting.toggle()],
  ["KeyL", (game) => game.openHunt()],
  ["KeyN", (game) => game.hud.openLog()],
  ["KeyM", (game) => game.windows.openMap()],
  ["KeyH", toggleKeyCard],
]);

export function pressFarmerKey(game: GameContext, code: string): void {
  // The anchor's keys come before the rod's, which would take them too.
  if (code === "KeyR" && game.driving && game.ride === game.boat) dropAnchor(game);
  else if (code === "KeyE" && game.anchored && !game.fishing.card) takeHelm(game);
  else if (game.fishing.onKey(code)) return;
  else if (/^Digit\d$/.test(code)) pressDigit(game, Number(code.at(-1)));
  else keyActions.get(code)?.(game);
}

/** Any whole number is taken round the hotbar. Nothing else comes to hand while a fish is on. */
export function selectSlot(game: GameContext, slot: number): void {
  if (game.fishing.lockMove) return;
  game.slot = (slot + hotbarSize) % hotbarSize;
  const { hunting } = game;
  const rifleInHand = game.hotbar[game.slot] === "rifle" && hunting.haveRifle();
  if (hunting.drawn !== rifleInHand) hunting.toggle();
}

/** A second press on the seeds or the saplings takes the next kind. */
function pressDigit(game: GameContext, digit: number): void {
  const before = game.slot;
  selectSlot(game, digit - 1);
  if (game.slot !== before) return;
  const kind = game.hotbar[game.slot];
  if (kind === "seeds") game.farm.cycleSeed();
  else if (kind === "sapling") game.farm.cycleSapling();
  else return;
  const item = heldItem(game);
  if (item) game.hud.message(`${game.itemLabel(item)}: ${game.farm.count(item)}`, 2.5, true);
}

function pressUse(game: GameContext): void {
  if (game.driving) exitTruck(game);
  else if (nearTruck(game)) enterTruck(game);
  else if (nearBoat(game)) enterBoat(game);
  else if (!game.boat.owned && nearSlipway(game)) {
    game.hud.message(
      "The harbor slipway. A used skiff is sold at any market stand (F). It waits for you at the pier beside it.",
      5,
    );
  } else interactNear(game);
}

function switchCamera({ ride }: GameContext): void {
  ride.cockpit = !ride.cockpit;
}

function toggleCrouch(game: GameContext): void {
  if (game.settings.crouchToggle && game.onFoot) game.crouchOn = !game.crouchOn;
}

function napInCab(game: GameContext): void {
  if (!game.driving || game.ride !== game.truck) return;
  if (Math.abs(game.truck.speed) > 0.5) game.hud.message("Pull over first.");
  else rest(game, { kind: "cab" });
}

function toggleKeyCard({ hud, settings }: GameContext): void {
  if (!hud.toggleKeys()) return;
  settings.keyCard = hud.hintShown;
  storeSettings(pageStorage, settings);
}
