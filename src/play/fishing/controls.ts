// The rod's buttons and keys. Each answers true when fishing took the press, so that the game leaves it alone.

import type { Angler } from "./angler";
import { hookSet, tooEarly } from "./bites";
import { castLine, readyToCast } from "./cast";
import { cycleRod, cycleTackle, reelInForRod, reelInForTackle } from "./gear";
import { reelIn, stow, takeOut } from "./line";
import { resolveCard } from "./settle-catch";

const leftMouse = 0;
const rightMouse = 2;

export function pressMouse(angler: Angler, button: number, down: boolean): boolean {
  if (!angler.active || angler.game.driving) return false;
  // Also under the card, which mostly comes up while the button is still reeling.
  if (button === leftMouse && !down) angler.hold = false;
  if (angler.card) {
    if (down) resolveCard(angler, button === leftMouse);
  } else if (button === leftMouse) {
    if (down) pressLeft(angler);
    else if (angler.state === "charge") castLine(angler);
  } else if (button === rightMouse && down) {
    pressRight(angler);
  }
  return true;
}

function pressLeft(angler: Angler): void {
  const { state } = angler;
  angler.hold = true;
  angler.holdT = 0;
  if (state === "bite") hookSet(angler);
  else if (state === "wait") tooEarly(angler);
  else if (state === "retrieve") angler.twitch = 0.25;
  else if (state === "idle" && readyToCast(angler)) {
    angler.state = "charge";
    angler.power = 0;
  }
}

function pressRight(angler: Angler): void {
  if (angler.bob && !angler.fish) reelIn(angler, "You reel in.");
  else if (angler.state === "idle") {
    angler.msg(`${angler.rod.label} · ${angler.tackleLabel()} · press J for your journal`, 2.5, true);
  }
}

export function pressKey(angler: Angler, code: string): boolean {
  if (angler.card && (code === "KeyE" || code === "Space" || code === "KeyQ")) resolveCard(angler, code !== "KeyQ");
  // The quest card names this key for its details; with the rod in hand it is the tackle that is looked for.
  else if (code === "KeyJ") angler.game.windows.openFishingJournal(angler.active ? undefined : "quests");
  else if (angler.game.driving) return false;
  else if (code === "KeyR") (angler.active ? stow : takeOut)(angler);
  else return angler.active && pressRodKey(angler, code);
  return true;
}

function pressRodKey(angler: Angler, code: string): boolean {
  const { state } = angler;
  if (/^Digit\d$/.test(code)) {
    if (state !== "fight") stow(angler);
    return state === "fight";
  }
  if (code !== "KeyT" && code !== "KeyY") return false;
  if (state !== "idle") angler.msg(code === "KeyT" ? reelInForTackle : reelInForRod);
  else if (code === "KeyT") cycleTackle(angler);
  else cycleRod(angler);
  return true;
}
