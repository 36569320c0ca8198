// The fields of winter life. Holes, shanty, rink and warmth are each a file of functions over them; `Winter` is the face.

import type { AudioApi } from "../../api/audio";
import type { ParticlesApi } from "../../api/effects";
import type { HeadCold, Rink } from "../../api/fishing";
import type { FrameEnv } from "../../api/frame-env";
import type { GameApi } from "../../api/game";
import type { HudApi } from "../../api/hud";
import type { PlayerApi } from "../../api/player";
import type { RendererApi } from "../../api/renderer";
import type { SimApi } from "../../api/sim";
import type { WinterGearId } from "../../core/fish/winter-gear";
import type { Ellipse, Point } from "../../core/geometry";
import { worldDims } from "../../core/valley/dimensions";
import type { Collider } from "../../core/world/body-collision";
import type { PlacesGame } from "../../worldgen/places/places";
import type { IceGame } from "./ice";
import type { FrozenLake } from "./lake-ice";

export interface WinterGame extends IceGame, Pick<GameApi, "mode" | "indoors" | "realT" | "hurt" | "dmgCause"> {
  sim: PlacesGame["sim"] & Pick<SimApi, "time" | "weather" | "sampleAir" | "fishery" | "fish" | "player" | "placeDoor">;
  player: IceGame["player"] & Pick<PlayerApi, "yaw" | "inWater" | "health" | "stamina" | "skates" | "colliders">;
  /** The vehicle in use. */
  ride: object;
  env: Pick<FrameEnv, "day" | "air">;
  renderer: Pick<RendererApi, "rink">;
  hud: Pick<HudApi, "message" | "toast">;
  audio: Pick<AudioApi, "play">;
  particles: Pick<ParticlesApi, "spawn">;
  _lotBase: PlacesGame["_lotBase"];
}

/** `y` is the top of the ice. */
export interface CutHole {
  x: number;
  y: number;
  z: number;
  /** The day on which it was cut. */
  day: number;
}

/** `y` is its floor. */
export interface PlacedShanty {
  placed: true;
  x: number;
  y: number;
  z: number;
  yaw: number;
  body: FrozenLake;
}

export type Shanty = PlacedShanty | { placed: false };

export const rinkSize = { rx: 9, rz: 6 };
/** Centimetres of snow from which it lies on the shanty and is swept into a bank round the rink. */
export const lyingSnowCm = 1.5;

export class WinterState {
  /** 1 when owned. */
  gear: Record<WinterGearId, 0 | 1> = { auger: 0, parka: 0, skates: 0, shanty: 0 };
  /** The oldest first. */
  holes: CutHole[] = [];
  shanty: Shanty = { placed: false };
  /** The shanty's walls and stove; null until they are asked for. */
  colliders: Collider[] | null = null;
  /** Real seconds. */
  t = 0;

  /** The town lake lies at sea level. */
  readonly rink: Rink & Ellipse;
  rinkOn = false;
  /** The columns that the rink itself froze; null while it is not frozen. */
  rinkFill: Point[] | null = null;
  /** The columns whose lily pads it lifted. */
  rinkPads: Point[] = [];
  /** Where the player's date skates, a little behind the player's turns. */
  dateSide: Point | null = null;

  /** 0 to 100. */
  warm = 100;
  /** 0 to 1. */
  wet = 0;
  /** Hours spent freezing, which may turn into a cold in the morning. */
  chill = 0;
  sick: HeadCold | null = null;
  /** Game hours for which a hot meal still halves the loss of warmth. */
  mealT = 0;
  /** The warnings given since the load. */
  readonly told = { cold: false };
  /** Whether the last look upward found a roof, and the frames until the next. */
  sheltered = false;
  shelterT = 0;
  /** Real seconds until the next cough, and the next shiver. */
  coughT = 20;
  shivT = 0;

  constructor(readonly game: WinterGame) {
    const [x, z] = game.sim.placeDoor("rink");
    this.rink = { cx: x + 0.5, cz: z + 0.5, ...rinkSize, y: worldDims.SEA };
  }

  get day(): number {
    return this.game.sim.time.day;
  }

  /** Whether the player is within `metres` of a point along both axes. */
  playerWithin(metres: number, x: number, z: number): boolean {
    const { pos } = this.game.player;
    return Math.abs(x - pos[0]) <= metres && Math.abs(z - pos[2]) <= metres;
  }
}
