// Fishing, foraging, and what winter and the beavers do to the water.
import type { Point } from "../core/geometry";
import type { Vec3 } from "../core/vec";
import type { BlockTarget, FarmActionResult } from "./farm";
import type { Drawn, Hourly, Updated } from "./lifecycle";
import type { RayHit } from "./player";
import type { Saved } from "./save";
import type { Emitter } from "./weather";

export interface FishingApi extends Updated, Drawn, Saved {
  /** The rod is out. */
  readonly active: boolean;
  readonly lockMove: boolean;
  /** "idle", "charge", and the later states of a cast. */
  state: string;
  power: number;
  hold: boolean;
  /** The catch card, while one is shown. */
  readonly card: object | null;
  /** Both answer true when they took the press. */
  onKey(code: string): boolean;
  onMouse(button: number, down: boolean): boolean;
  stow(): void;
}

export interface ForageApi extends Updated, Drawn, Hourly, Saved {
  /** Looks for finds in soil that the hoe has just turned. */
  hoe(result: FarmActionResult, hit: RayHit | null): void;
  /** Looks for finds where a block was broken or a tree felled; `canopy` says that the tree lived. */
  onBreak(tool: "axe" | "pickaxe", target: BlockTarget, canopy: boolean): void;
  /** True when it took the use key. */
  interact(): boolean;
}

export interface LakeIceApi {
  /** Freezes or thaws the lakes as the town's fishery says. */
  sync(): void;
}

export interface BeaverDamApi {
  /** Raises or notches the dam as the town's wild lands say. */
  sync(): void;
  /** Whether the dam has a cell in this column. */
  holds(x: number, z: number): boolean;
}

export interface WarmthInfo {
  v: number;
  wet: number;
  sick: boolean;
}

/** The skating rink's centre, and the row of its ice. */
export interface Rink {
  cx: number;
  cz: number;
  y: number;
}

export interface RinkProps {
  /** The fence posts, from the rink's centre, and the pairs of them that carry a string of lights. */
  posts: readonly Vec3[];
  pairs: readonly (readonly [number, number])[];
  /** The fire barrel, in the world. */
  barrel: Point;
}

export interface WinterApi extends Drawn, Hourly, Saved {
  readonly rink: Rink | null;
  /** The rink is open to skaters. */
  readonly rinkOn: boolean;
  /** The columns that the rink has frozen, while its ice is laid. */
  readonly rinkFill: readonly Point[] | null;
  rinkProps(): RinkProps;
  /** The ice shanty and the height of its floor. */
  readonly shanty: { readonly placed: boolean; readonly y: number };
  /** From the shanty's own frame. */
  toWorld(x: number, z: number): Point;
  readonly sheltered: boolean;
  /** 0 to 100. */
  readonly warm: number;
  readonly sick: boolean;
  update(hours: number, dt: number): void;
  syncRink(): void;
  emitters(): readonly Emitter[];
  hudInfo(): WarmthInfo | null;
  /** Each may give a sentence to add to the game's own message. */
  onEat(item: string): string | null;
  onSleep(): string | null;
}
