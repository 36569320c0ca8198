// All that the hunt holds: the rifle in the player's hands, the carcasses, and the people who might be watching.
// Times are real seconds. Only the carcasses are saved: papers, tallies and trophies are the town's.

import type { GroundCache, Quarry } from "../../api/creatures";
import type { PersonLook } from "../../api/figures";
import type { GameApi } from "../../api/game";
import type { HuntView } from "../../api/wild";
import type { Rgb } from "../../core/colour";
import { planeLength } from "../../core/geometry";
import { wildRegion } from "../../core/valley/layout";
import { landClassAt, protectedAreaName } from "../../core/valley/protected-areas";

// biome-ignore format: list
export type HuntingGame = Pick<
  GameApi,
  | "world" | "sim" | "player" | "farm" | "drops" | "hud" | "audio" | "particles" | "figures" | "wildlife" | "fishing"
  | "mode" | "driving" | "anchored" | "keys" | "peopleDrawn" | "itemLabel" | "arrested"
>;

export interface Carcass {
  animal: Quarry["type"];
  x: number;
  y: number;
  z: number;
  yaw: number;
  buck: boolean;
  /** A buck's antler points and score; otherwise 0. */
  points: number;
  score: number;
  kg: number;
  /** Its scale, and a rabbit's fur. */
  s: number;
  tint: Rgb | null;
  /** The warden is taking it, and has been for `t` seconds. */
  confiscated: boolean;
  t: number;
  done: boolean;
}

/** Somebody out in the country. The position is that of the feet, and a heading is atan2(dx, dz). */
export interface FieldFigure extends GroundCache {
  x: number;
  y: number;
  z: number;
  yaw: number;
  look: PersonLook;
}

export interface Warden extends FieldFigure {
  id: number;
  /** Her unit direction. */
  dx: number;
  dz: number;
  /** Seconds left of this leg of her round, and whether she spends them standing. */
  t: number;
  stop: boolean;
  phase: number;
  amt: number;
  seen: boolean;
}

export interface TownHunter extends FieldFigure {
  crouch: boolean;
}

/** Where the poacher stands, with his citizen's id, and the height at which his deer lies. */
export interface PoacherSpot {
  id: number;
  x: number;
  y: number;
  z: number;
  deerY: number;
}

export const breathSeconds = 5;

export class HuntState {
  /** The rifle is out, and the right button is held. */
  drawn = false;
  scoping = false;
  /** How far the scope, and the rifle, are raised: 0 to 1. */
  scopeT = 0;
  holdT = 0;
  /** The clock of the sway. */
  t = 0;
  /** Until the next shot, since the last, and until the bolt is heard. */
  cool = 0;
  shotT = 9;
  boltT = 0;
  /** The view's angles a moment ago, which the rifle trails at. */
  lagYaw: number | null = null;
  lagPitch = 0;
  /** Breath left, whether it is held now, and the time that it takes to catch it once it ran out. */
  breath = breathSeconds;
  holding = false;
  shaky = 0;
  /** How much the player walks, 0 to 1. */
  moveAmt = 0;
  /** Until the next heartbeat, and the next shot far off. */
  beatT = 0;
  farShotT = 20;

  misses = 0;
  /** The notes that are shown only once. */
  introShown = false;
  wardenNote = false;

  /** The grid of `no-shoot.ts`; null until it is asked for, and after the town has built. */
  noShootCells: ReadonlySet<number> | null = null;

  /** Oldest first. */
  readonly carcasses: Carcass[] = [];
  readonly hunters: TownHunter[] = [];
  warden: Warden | null = null;
  poacherSpot: PoacherSpot | null = null;

  constructor(readonly game: HuntingGame) {}

  /** The farmer has both hands free for a rifle. */
  get afoot(): boolean {
    const { mode, driving, anchored, player } = this.game;
    return mode === "farmer" && !driving && !anchored && !player.dead;
  }

  get active(): boolean {
    return this.drawn && this.afoot;
  }

  haveRifle(): boolean {
    return this.game.farm.count("rifle") >= 1;
  }

  view(): HuntView {
    return this.game.sim.hunt;
  }

  protectedAt(x: number, z: number): string | null {
    return protectedAreaName(this.view().protect, landClassAt(x, z), wildRegion(x, z));
  }

  /** Metres over the ground from the player's feet. */
  distanceTo({ x, z }: { x: number; z: number }): number {
    const { pos } = this.game.player;
    return planeLength(x - pos[0], z - pos[2]);
  }

  /** The height at which something rests: on the ground, also under a tree, or on top of the water. */
  restingY(x: number, z: number): number {
    const { wildlife } = this.game;
    return Math.max(wildlife.waterTop(x, z), wildlife.gAt({}, x, z)) + 1;
  }
}
