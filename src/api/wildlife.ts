// Wild animals, lake life, wildflowers and the hunt.
import type { RiseBoost } from "./fishing-conditions";
import type { Drawn, Hourly, Updated } from "./lifecycle";
import type { Saved } from "./save";

export interface WildlifeApi extends Updated, Drawn, Hourly, Saved {
  /** The animals about, each with its kind, such as "deer". */
  readonly list: readonly { type: string; x: number; z: number; dead?: boolean }[];
}

export interface AmbienceApi extends Updated, Drawn {
  /** The share of water around the camera. */
  readonly nearWater: number;
}

export interface LakeLifeApi extends Updated, Drawn {
  /** Puts a ring on the water: "plop", "splash", "swirl" ... */
  ring(x: number, z: number, style?: string, scale?: number): void;
  /** Null unless a fish has lately risen near the point. */
  riseBoost(x: number, z: number): RiseBoost | null;
}

export interface FloraApi {
  /** Four numbers a flower cell. */
  readonly flowers: ArrayLike<number>;
  /** Brings the next flowers into season: `count` of them, or a frame's share. */
  update(count?: number): void;
  /** Grows and fells trees as the town's census says; with `force`, all at once. */
  regrow(force: boolean): void;
}

export interface RifleView {
  yaw: number;
  pitch: number;
  /** Degrees. */
  fov: number;
}

export interface HuntingApi extends Updated, Drawn {
  readonly active: boolean;
  drawn: boolean;
  scoping: boolean;
  holding: boolean;
  haveRifle(): boolean;
  toggle(): void;
  /** True when it took the press. */
  onMouse(button: number, down: boolean): boolean;
  view_(yaw: number, pitch: number, fov: number): RifleView;
  /** Markup for the tip line, or nothing. */
  tip(): string;
}

export interface ArrestReport {
  /** Dollars. */
  fine?: number;
  policeLot?: string | null;
}
