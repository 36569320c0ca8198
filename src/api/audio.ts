// Sound: named effects, the beds under them, the storm and the town.
import type { FrameEnv } from "./frame-env";
import type { Updated } from "./lifecycle";

export interface SoundOptions {
  vol?: number;
  /** Metres from the listener. */
  dist?: number;
  /** -1 left to 1 right. */
  pan?: number;
}

/** Where the listener is and what the weather does there. The record is reused from frame to frame. */
export interface SoundscapeInput {
  windSpeed: number;
  rain: number;
  /** Daylight, 0 to 1. */
  day: number;
  aqi: number;
  /** Metres above ground level. */
  height: number;
  indoors: boolean;
  industrialDist: number;
  underwater: boolean;
  mode: string;
  /** With its minutes as a fraction. */
  hour: number;
  season: number;
  warm: boolean;
  lightning: number;
  nearWater: number;
}

export interface AudioApi {
  /** Seconds until a cow moos. */
  mooTimer: number;
  /** Browsers allow sound only after a key or pointer press. */
  start(): void;
  setVolume(master: number): void;
  setMix(music: number, effects: number, ambience: number): void;
  play(name: string, options?: SoundOptions): void;
  engine(on: boolean, speed?: number, throttle?: number): void;
  update(dt: number, input: SoundscapeInput): void;
}

export interface StormApi extends Updated {
  /** Adds the lightning's flash to the frame. */
  apply(env: FrameEnv): void;
}

export type TownSoundsApi = Updated;
