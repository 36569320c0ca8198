// The fields of the fishing game, and what follows from them. Each subject of the game is a file of functions over
// this record; `Fishing` is its face. Only the journal is saved. All timers are real seconds.

import type { ParticlesApi } from "../../api/effects";
import type { FarmHoldings } from "../../api/farm";
import type { FishLooks, FishModelsApi, FishPortraitApi } from "../../api/fish-models";
import type { FishingState, WinterApi } from "../../api/fishing";
import type { FishingContext, FishingSpot, TrailCatch, WaterColumn } from "../../api/fishing-conditions";
import type {
  CatchCard,
  FightStatus,
  FishIdentity,
  FishingPanelsApi,
  FishMove,
  RodStatus,
} from "../../api/fishing-panels";
import type { GameApi } from "../../api/game";
import type { DropsApi, ToolsApi } from "../../api/gear";
import type { HudApi } from "../../api/hud";
import type { PlayerApi } from "../../api/player";
import type { Guide, QuestsApi } from "../../api/quests";
import type { SimApi } from "../../api/sim";
import type { LakeLifeApi } from "../../api/wildlife";
import type { WindowsApi } from "../../api/windows";
import type { FishingDifficulty } from "../../core/fish/difficulties";
import { fishingDifficulties } from "../../core/fish/difficulties";
import type { RodDef, RodId } from "../../core/fish/gear";
import { rods } from "../../core/fish/gear";
import type { JunkCatch } from "../../core/fish/junk";
import type { LegendFish } from "../../core/fish/legends";
import type { SizeClass } from "../../core/fish/measures";
import type { FishSpecies } from "../../core/fish/species";
import type { FishVariant } from "../../core/fish/species-types";
import type { TackleId } from "../../core/fish/tackle";
import { tackleDefs } from "../../core/fish/tackle";
import { chosenCastBait, isBait, newFishingJournal, stockOf } from "./journal";
import type { FishingAudio, FishingSound } from "./sounds";
import { playFishingSound } from "./sounds";
import type { BlockGrid } from "./water";

export interface FishingGame extends Pick<GameApi, "mode" | "driving" | "realT" | "keys" | "waterClassifier"> {
  world: BlockGrid;
  sim: Pick<SimApi, "time" | "weather" | "hydro" | "fishery" | "fish" | "questNote">;
  player: Pick<PlayerApi, "pos" | "yaw" | "pitch" | "dead" | "eye" | "dir">;
  hud: Pick<HudApi, "message" | "note" | "setProgress">;
  audio: FishingAudio;
  particles: Pick<ParticlesApi, "spawn">;
  farm: Pick<FarmHoldings, "fits" | "add">;
  drops: Pick<DropsApi, "spawn">;
  tools: Pick<ToolsApi, "reset">;
  windows: Pick<WindowsApi, "openFishingJournal">;
  fishModels: FishModelsApi;
  fishPortrait: Pick<FishPortraitApi, "ensure">;
  winter: Pick<WinterApi, "drill">;
  lakelife: Pick<LakeLifeApi, "ring" | "riseBoost">;
  quests: Pick<QuestsApi, "trailPick" | "bottleNote" | "onStrongbox">;
  firstDay: Guide;
  starter: Guide;
}

/** The end of the line, in the air or in the water. */
export interface Bobber {
  x: number;
  y: number;
  z: number;
  /** The rod's tip at the cast, and the target. */
  sx: number;
  sy: number;
  sz: number;
  tx: number;
  ty: number;
  tz: number;
  /** Seconds flown, and the whole flight's. */
  t: number;
  T: number;
  /** What lies at the target. */
  col: WaterColumn | null;
  /** It goes down a hole in the ice. */
  hole: boolean;
  /** Metres by which a nibble pulls it down. */
  dip: number;
}

export interface ChumSlick {
  x: number;
  z: number;
  /** Total game hours. */
  until: number;
}

export type PendingFish = { sp: FishSpecies } | { legend: LegendFish };
export type PendingCatch = PendingFish | { junk: JunkCatch | TrailCatch };

export interface FishRoll {
  /** Pounds, with its condition and before it. */
  w: number;
  w0: number;
  /** Inches. */
  len: number;
  /** Its health, 0.02 to 1. */
  h: number;
  variant: FishVariant | null;
  age: number | null;
  size: SizeClass | "Legendary";
  /** Too much mercury to eat. */
  unsafe: boolean;
}

export type HookedFish = FishIdentity & FightStatus & FishOnTheLine;

interface FishOnTheLine {
  w: number;
  len: number;
  roll: FishRoll;
  looks: FishLooks;
  /** The one at which it was hooked. */
  difficulty: FishingDifficulty;
  /** Its strength against this rod, 0.2 to 2.6. */
  P: number;
  /** How far it has pulled sideways, -1.2 to 1.2. */
  ang: number;
  mode: FishMove;
  /** Seconds left of the move. */
  modeT: number;
  /** The side on which it looks for weeds, -1 or 1. */
  snagDir: number;
  /** Seconds above full tension, and of slack line. */
  hot: number;
  slack: number;
  /** The height of its jump. */
  jumpY: number;
  /** Metres of line on the reel. */
  maxDist: number;
}

export class Angler implements RodStatus {
  J = newFishingJournal();
  /** The rod is out. */
  active = false;
  state: FishingState = "idle";
  /** A fish is on, and the player cannot walk. */
  lockMove = false;
  /** The cast's charge, 0 to 1. */
  power = 0;
  /** The left button is held, and for how long. */
  hold = false;
  holdT = 0;

  bob: Bobber | null = null;
  /** Where the line last landed, and the conditions there when the bites were last weighed, with their total. */
  spot: FishingSpot | null = null;
  ctx: FishingContext | null = null;
  sumW = 0;
  /** What the line that is out was cast with. */
  lineRod: RodId | null = null;
  lineTackle: TackleId | null = null;
  lineBait: TackleId | null = null;
  /** What drilling the hole had to say, kept for the landing. */
  iceMsg = "";
  chum: ChumSlick | null = null;

  /** The state's clock. `biteT`, `nibbles`, `plungeAt` and `lastMove` are times on it. */
  t = 0;
  biteT = 0;
  nibbles: number[] = [];
  plungeAt = 0;
  /** The float slides away before it goes under. */
  slideBite = false;
  /** How long the bite can be struck. */
  biteWin = 0;
  idleT = 0;
  /** When the lure was last reeled, how long it then rested, and what is left of a twitch. */
  lastMove = 0;
  pauseT = 0;
  twitch = 0;
  pending: PendingCatch | null = null;

  fish: HookedFish | null = null;
  /** 1 is all that the line bears. */
  tension = 0;
  /** Until the reel and the drag next sound. */
  reelTick = 0;
  dragT = 0;
  card: CatchCard | null = null;

  /** The days on which the warden last might have come, and the loon last called. */
  wardenDay = -1;
  dawnCall = -1;

  /** The rod, from 0 stowed to 1 raised. */
  rodT = 0;
  /** How far it is drawn in for the ice, 0 to 1. */
  iceT = 0;
  /** The wind-up in radians, back positive; the last frame's; and the one at the release. */
  castA = 0;
  castPrev = 0;
  flick0 = 0;
  /** Seconds into the forward flick; -1 without one. */
  flickT = -1;
  /** The spring that whips the blank. */
  flex = 0;
  flexV = 0;
  /** The bend that the fish asks for, and the one that is drawn. */
  bend = 0;
  bendS = 0;
  /** Seconds since the last hook set. */
  liftT = 9;
  /** The reel's handle in radians, and the left hand's way onto it, 0 to 1. */
  crank = 0;
  lhT = 0;

  constructor(
    readonly game: FishingGame,
    readonly panels: FishingPanelsApi,
  ) {}

  get rodId(): RodId {
    return this.lineRod ?? this.J.rod;
  }

  get rod(): RodDef {
    return rods[this.rodId];
  }

  get tackle(): TackleId | null {
    return this.lineTackle ?? this.J.sel;
  }

  get castBait(): TackleId | null {
    return this.lineBait ?? chosenCastBait(this.J);
  }

  get canChangeTackle(): boolean {
    return this.state === "idle" || this.state === "card";
  }

  /** A fish that is on fights as it was hooked, whatever the journal says meanwhile. */
  get difficulty(): FishingDifficulty {
    return this.fish?.difficulty ?? fishingDifficulties[this.J.difficulty];
  }

  stock(id: TackleId): number {
    return stockOf(this.J, id);
  }

  tackleLabel(): string {
    const { tackle } = this;
    if (!tackle) return "no tackle";
    return isCounted(tackle) ? `${tackleDefs[tackle].label} ×${this.stock(tackle)}` : tackleDefs[tackle].label;
  }

  castBaitLabel(): string {
    const bait = this.castBait;
    if (!bait) return "No natural bait";
    return `${tackleDefs[bait].label} · ${this.stock(bait)} left${this.lineBait ? " · baited line" : ""}`;
  }

  /** A quiet message stays out of the log. */
  msg(text: string, seconds?: number, quiet?: boolean): void {
    this.game.hud.message(text, seconds, quiet);
  }

  sfx(name: FishingSound, volume = 1, delay = 0): void {
    playFishingSound(this.game.audio, name, volume, delay);
  }
}

/** Baits and chum are used up, so their labels say how many are left. */
export function isCounted(id: TackleId): boolean {
  return isBait(id) || tackleDefs[id].kind === "chum";
}
