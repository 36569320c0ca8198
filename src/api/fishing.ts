// Fishing, foraging, and what winter and the beavers do to the water.

import type { TackleId } from "../core/fish/tackle";
import type { WinterGearId } from "../core/fish/winter-gear";
import type { Point } from "../core/geometry";
import type { Vec3 } from "../core/vec";
import type { BlockTarget, FarmActionResult } from "./farm";
import type { FishReply } from "./fishery";
import type { FishingConditions } from "./fishing-conditions";
import type { FishingJournal } from "./fishing-journal";
import type { Drawn, Hourly, Updated } from "./lifecycle";
import type { RayHit } from "./player";
import type { Saved } from "./save";
import type { Emitter } from "./weather";

export type FishingState =
  "idle" | "charge" | "flight" | "land" | "wait" | "retrieve" | "prebite" | "bite" | "fight" | "card";

export type JournalTab = "quests" | "journal" | "records" | "tourn" | "tackle" | "cooler";

/** The journal and what is carried in it. While a line is out, the three choices refuse with a message. */
export interface FishingGear {
  /** Live: sales, gifts, cooking and rewards change it directly. A load replaces it, so never keep it. */
  readonly J: FishingJournal;
  /** What is on the line, or would go on it. */
  readonly tackle: TackleId | null;
  readonly canChangeTackle: boolean;
  stock(id: TackleId): number;
  /** An id that is no tackle is ignored. */
  giveBait(id: string, n: number): void;
  equipTackle(id: string): boolean;
  equipRod(id: string): boolean;
  selectCastBait(id: string): boolean;
  castBaitLabel(): string;
}

export interface FishingApi extends FishingGear, FishingConditions, Updated, Drawn, Saved {
  /** The rod is out. */
  readonly active: boolean;
  readonly lockMove: boolean;
  state: FishingState;
  power: number;
  hold: boolean;
  /** The catch card, while one is shown. */
  readonly card: object | null;
  /** Keeps the fish on the card, or lets it go where it may not or cannot be kept. */
  takeCatch(): void;
  /** The tab on which the journal opens. */
  lastTab: JournalTab;
  /** Both answer true when they took the press. */
  onKey(code: string): boolean;
  onMouse(button: number, down: boolean): boolean;
  stow(): void;
  /** Hides the status and derby panels until the next frame, of which none runs under a window. */
  hidePanels(): void;
  /** Takes its panels off the page. */
  dispose(): void;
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

/** Where the line goes through the ice; a refusal says why it cannot. */
export type IceHole = { ok: true; x: number; z: number; msg?: string } | { ok: false; msg: string };

export interface Skater {
  id: number;
  age: number;
  activity?: string | null;
}

/** `moving` is 0 or 1. */
export interface SkatePose {
  x: number;
  y: number;
  z: number;
  yaw: number;
  moving: number;
}

/** The day on which it was caught, and the days that it lasts; each night's sleep takes one off. */
export interface HeadCold {
  since: number;
  days: number;
}

export interface WinterApi extends Drawn, Hourly, Saved {
  /** What the player owns. */
  readonly gear: Readonly<Partial<Record<WinterGearId, boolean | number>>>;
  buy(id: string): FishReply;
  setUpShanty(): FishReply;
  packShanty(message?: string): void;
  drill(x: number, z: number): IceHole;
  readonly rink: Rink | null;
  /** The rink is open to skaters. */
  readonly rinkOn: boolean;
  /** The columns that the rink has frozen, while its ice is laid. */
  readonly rinkFill: readonly Point[] | null;
  rinkProps(): RinkProps;
  /** Where a citizen is on the rink. The answer is overwritten by the next call. */
  skatePose(skater: Skater): Readonly<SkatePose>;
  /** The ice shanty and the height of its floor. */
  readonly shanty: { readonly placed: false } | { readonly placed: true; readonly y: number };
  /** From the shanty's own frame. */
  toWorld(x: number, z: number): Point;
  readonly sheltered: boolean;
  /** 0 to 100. */
  readonly warm: number;
  readonly sick: Readonly<HeadCold> | null;
  update(hours: number, dt: number): void;
  syncRink(): void;
  /** Pays the doctor to cure a cold; the lines are the doctor's. */
  clinicVisit(): { ok: boolean; lines: string[] };
  emitters(): readonly Emitter[];
  /** One record, refreshed by every call. */
  hudInfo(): WarmthInfo;
  /** Each may give a sentence to add to the game's own message. */
  onEat(item: string): string | null;
  onSleep(): string | null;
}
