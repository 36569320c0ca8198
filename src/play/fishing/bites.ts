// A line in the water until the hook is set: waiting under a float or working a lure, the nibbles, the bite, the strike.

import type { FishingSpot } from "../../api/fishing-conditions";
import { randomWhole } from "../../core/chance";
import { tackleDefs } from "../../core/fish/tackle";
import { lerp, positivePart } from "../../core/math";
import type { Angler, Bobber, PendingCatch } from "./angler";
import { biteRate, nextBite } from "./bite-odds";
import { bobReturnState } from "./cast";
import { startFight } from "./fight";
import { isBait } from "./journal";
import { finishJunk } from "./junk-catch";
import { clickReel, distanceFromPlayer, enterState, reelIn } from "./line";
import { pickCatch } from "./pick-catch";
import { splashAt } from "./splashes";
import { waterColumn } from "./water";

/** Seconds for which a nibble pulls at the float. */
const nibbleSeconds = 0.15;

export function waitUnderFloat(angler: Angler, bob: Bobber, spot: FishingSpot, dt: number): void {
  const { tackle } = angler;
  angler.t += dt;
  angler.idleT += dt;
  if (tackle && tackleDefs[tackle].kind === "fly") spot.x += Math.sin(0.4 * angler.t) * dt * 0.1;
  restOnSpot(bob, spot, 0.02 - 0.02 * Math.sin(2.1 * angler.t));
  if (Math.random() < 0.06 * dt) {
    bob.dip = 0.06;
    angler.sfx("nibble");
    if (isBait(tackle) && Math.random() < 0.08)
      return reelIn(angler, "Something small nibbled the bait off your line.");
  }
  if (angler.t >= angler.biteT) startBite(angler);
}

function restOnSpot(bob: Bobber, spot: FishingSpot, belowSurface: number): void {
  bob.x = spot.x;
  bob.y = spot.y - belowSurface;
  bob.z = spot.z;
}

function drawPending(angler: Angler): PendingCatch | null {
  angler.pending = angler.ctx && pickCatch(angler, angler.ctx);
  return angler.pending;
}

function startBite(angler: Angler): void {
  const pending = drawPending(angler);
  if (!pending) return;
  const style = "sp" in pending ? pending.sp.fight : "legend" in pending ? pending.legend.fight : "bulldog";
  const nibbles = randomWhole(0, 2);
  angler.nibbles = Array.from({ length: nibbles }, (_, index) => 0.35 + index * (0.4 + 0.5 * Math.random()));
  angler.plungeAt = (angler.nibbles.at(-1) ?? 0) + 0.5 + 0.6 * Math.random();
  angler.slideBite = style === "bulldog";
  enterState(angler, "prebite");
}

export function nibble(angler: Angler, bob: Bobber, spot: FishingSpot, dt: number): void {
  const before = angler.t;
  angler.t += dt;
  let pull = 0;
  for (const start of angler.nibbles) {
    if (angler.t >= start && angler.t < start + nibbleSeconds) pull = 0.08;
    if (angler.t >= start && before < start) angler.sfx("nibble");
  }
  if (angler.slideBite && angler.t > angler.plungeAt - 0.4) spot.x += 0.6 * dt;
  restOnSpot(bob, spot, 0.02 + pull);
  if (angler.t < angler.plungeAt) return;
  const { pending } = angler;
  const seconds = pending && "sp" in pending ? pending.sp.hook : 0.8;
  showBite(angler, spot, seconds * (0.8 + 0.4 * angler.rod.sense), 5);
}

function showBite(angler: Angler, spot: FishingSpot, seconds: number, droplets: number): void {
  enterState(angler, "bite");
  angler.biteWin = seconds * angler.difficulty.hook;
  angler.panels.showBite(true);
  angler.sfx("bite");
  splashAt(angler.game, [spot.x, spot.y, spot.z], droplets);
}

export function holdBite(angler: Angler, bob: Bobber, spot: FishingSpot, dt: number): void {
  angler.t += dt;
  restOnSpot(bob, spot, 0.3);
  if (angler.t > angler.biteWin) missBite(angler, spot);
}

function missBite(angler: Angler, spot: FishingSpot): void {
  enterState(angler, bobReturnState(angler.tackle));
  // It is a time on the clock that has just started anew.
  angler.lastMove = 0;
  angler.biteT = nextBite(angler, spot);
  angler.panels.showBite(false);
  if (isBait(angler.tackle) && Math.random() < 0.55) reelIn(angler, "Missed it, and it stole the bait on your line.");
  else angler.msg("Missed it. Stay ready.");
}

export function tooEarly(angler: Angler): void {
  angler.msg("Too early. Wait for the bobber to go under.");
  angler.biteT = Math.max(angler.biteT, angler.t + 2 + 4 * Math.random());
}

export function workLure(angler: Angler, bob: Bobber, spot: FishingSpot, dt: number): void {
  const { hold } = angler;
  angler.t += dt;
  angler.idleT += dt;
  if (!hold) angler.pauseT = angler.t - angler.lastMove;
  else if (!reelLure(angler, spot, dt)) return;
  restOnSpot(bob, spot, (hold ? 0.12 : 0.04) - (angler.twitch > 0 ? 0.05 : 0));
  angler.twitch = positivePart(angler.twitch - dt);

  const interest = (0.4 + 1.3 * lureAction(angler)) * (hold || angler.t - angler.lastMove < 1.2 ? 1 : 0.3);
  if (Math.random() >= biteRate(angler, spot) * interest * dt) return;
  drawPending(angler);
  if (hold) hookSet(angler);
  else showBite(angler, spot, 0.45, 6);
}

/** False when that has brought the lure out of the water. */
function reelLure(angler: Angler, spot: FishingSpot, dt: number): boolean {
  const { world, player } = angler.game;
  const distance = distanceFromPlayer(angler, spot);
  clickReel(angler, dt, 0.07, 0.5);
  angler.lastMove = angler.t;
  // Under the ice it goes up and down below its hole, which is always near.
  if (spot.ice) return true;
  if (distance < 2.2) {
    reelIn(angler);
    return false;
  }
  const share = (angler.rod.speed * 0.55 * dt) / distance;
  spot.x = lerp(spot.x, player.pos[0], share);
  spot.z = lerp(spot.z, player.pos[2], share);
  const column = waterColumn(world, spot.x, spot.z);
  if (!column || column.land) {
    reelIn(angler, "Your lure came up on the bank.");
    return false;
  }
  spot.y = column.y;
  spot.depth = column.depth;
  return true;
}

/** How well the lure is being worked for its kind, 0.15 to 1.3. */
function lureAction({ tackle, hold, holdT, pauseT, twitch }: Angler): number {
  const style = tackle && tackleDefs[tackle].retrieve;
  if (style === "steady") return hold && holdT > 0.8 ? 1 : 0.2;
  if (style === "stopgo") return !hold ? 0.15 : pauseT > 0.35 && pauseT < 2 ? 1 : 0.35;
  return twitch > 0 ? 1.3 : hold ? 0.3 : 0.25;
}

export function hookSet(angler: Angler): void {
  const { pending, ctx, bob } = angler;
  if (!pending || !ctx || !bob) return;
  angler.panels.showBite(false);
  angler.liftT = 0;
  angler.twitch = 0;
  if ("junk" in pending) finishJunk(angler, pending.junk);
  else startFight(angler, pending, ctx, bob);
}
