// A frame of fishing. A cast goes idle, charge, flight, then wait and prebite (a float) or retrieve (a lure), then
// bite, fight and card; "land" is a line on the bank.

import { timeOfDayBand } from "../../core/fish/day-parts";
import { dayParts } from "../../core/fish/legends";
import { positivePart } from "../../core/math";
import type { Angler, Bobber } from "./angler";
import { holdBite, nibble, waitUnderFloat, workLure } from "./bites";
import { flyBobber } from "./cast";
import { fightFish } from "./fight";
import { distanceFromPlayer, reelIn, stow } from "./line";
import { animRod } from "./rod-motion";
import { sparkFloatLight } from "./splashes";

export function updateFishing(angler: Angler, dt: number): void {
  const { game, panels } = angler;
  game.fishModels.update(angler.card || angler.fish ? 7 : 4);
  if (angler.card) panels.drawCardFish();
  if (angler.active && (game.mode === "god" || game.driving || game.player.dead)) stow(angler);
  panels.updateTour();
  animRod(angler, dt);
  if (!angler.active) return;

  angler.J.stats.secs += dt;
  if (angler.hold) angler.holdT += dt;
  if (hasWalkedOff(angler)) reelIn(angler, "You walked off and reeled in.");
  stepState(angler, dt);
  if (!angler.fish) angler.bend *= Math.exp(-5 * dt);
  if (angler.bob && angler.state !== "flight") restLine(angler, angler.bob, dt);
  panels.updateHud(angler.card ? null : angler);
}

function hasWalkedOff(angler: Angler): boolean {
  const { bob, state, rod } = angler;
  return bob !== null && state !== "flight" && state !== "fight" && distanceFromPlayer(angler, bob) > rod.reach * 2 + 4;
}

function stepState(angler: Angler, dt: number): void {
  const { state, bob, spot, fish } = angler;
  if (state === "charge") {
    angler.power = Math.min(1, angler.power + 0.9 * dt);
    angler.game.hud.setProgress(angler.power);
  } else if (state === "land") {
    angler.t += dt;
    if (angler.t > 0.6) reelIn(angler);
  } else if (bob && state === "flight") {
    flyBobber(angler, bob, dt);
  } else if (bob && spot) {
    if (fish) fightFish(angler, fish, bob, spot, dt);
    else if (state === "wait") waitUnderFloat(angler, bob, spot, dt);
    else if (state === "retrieve") workLure(angler, bob, spot, dt);
    else if (state === "prebite") nibble(angler, bob, spot, dt);
    else if (state === "bite") holdBite(angler, bob, spot, dt);
  }
}

/** A nibble's dip, the float's light at night, and the loon at dawn. */
function restLine(angler: Angler, bob: Bobber, dt: number): void {
  const { hour, day } = angler.game.sim.time;
  bob.dip = positivePart(bob.dip - 0.4 * dt);
  bob.y -= bob.dip;
  if (timeOfDayBand(hour) === dayParts.night && Math.random() < 6 * dt) sparkFloatLight(angler.game, bob);
  const water = angler.spot?.type;
  if (hour === 5 && angler.dawnCall !== day && (water === "lake" || water === "alpine")) {
    angler.dawnCall = day;
    angler.sfx("loon");
  }
}
