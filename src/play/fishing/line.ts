// Taking the rod out, putting it away, and getting the line back.

import type { FishingState } from "../../api/fishing";
import { planeLength } from "../../core/geometry";
import type { Angler } from "./angler";

export function takeOut(angler: Angler): void {
  if (angler.game.mode !== "farmer") return;
  angler.active = true;
  angler.state = "idle";
  angler.game.tools.reset();
  angler.msg(`${angler.rod.label} out. Hold and release the left mouse button to cast.`);
  angler.sfx("reel");
  // The portrait's context takes a moment to make, which must not fall into a cast or a catch.
  angler.game.fishPortrait.ensure();
}

/** A fish on the line is gone, and counts for nothing. A catch card stays. */
export function stow(angler: Angler): void {
  reelIn(angler);
  angler.active = false;
  // The button's release will not be heard with the rod away.
  angler.hold = false;
  angler.panels.updateHud(null);
}

export function reelIn(angler: Angler, message?: string): void {
  if (message) angler.msg(message);
  clearLine(angler);
  angler.state = "idle";
  angler.lockMove = false;
}

export function clearLine(angler: Angler): void {
  angler.bob = angler.fish = angler.pending = null;
  angler.lineRod = angler.lineTackle = angler.lineBait = null;
  angler.twitch = 0;
  angler.panels.showBite(false);
  angler.game.hud.setProgress(0);
}

/** Enters a state, and starts its clock. */
export function enterState(angler: Angler, state: FishingState): void {
  angler.state = state;
  angler.t = 0;
}

/** Metres over the ground from the player to a point. */
export function distanceFromPlayer({ game }: Angler, { x, z }: { x: number; z: number }): number {
  return planeLength(x - game.player.pos[0], z - game.player.pos[2]);
}

/** The compass bearing of a point, as the player's yaw counts it. */
export function bearingFromPlayer({ game }: Angler, { x, z }: { x: number; z: number }): number {
  return Math.atan2(x - game.player.pos[0], game.player.pos[2] - z);
}

export function clickReel(angler: Angler, dt: number, period: number, volume: number): void {
  angler.reelTick -= dt;
  if (angler.reelTick > 0) return;
  angler.reelTick = period;
  angler.sfx("reel", volume);
}
