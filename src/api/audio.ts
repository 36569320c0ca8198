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

export type FilterKind = "lowpass" | "bandpass" | "highpass";
export type WaveKind = "sine" | "square" | "sawtooth" | "triangle";

/** What others need to make sounds of their own. The graph, its bus and its buffers are null until sound has started. */
export interface SoundSynth {
  readonly ctx: AudioContext | null;
  /** The input of every effect. */
  readonly sfx: AudioNode | null;
  readonly white: AudioBuffer | null;
  readonly brown: AudioBuffer | null;
  /** One burst of filtered noise, `at` a time of the graph's clock. With `endHz` the filter glides. */
  noise(
    seconds: number,
    filter: FilterKind,
    hz: number,
    q: number,
    gain: number,
    buffer?: AudioBuffer | null,
    destination?: AudioNode,
    at?: number,
    endHz?: number,
  ): void;
  tone(
    wave: WaveKind,
    hz: number,
    endHz: number | undefined,
    seconds: number,
    gain: number,
    destination?: AudioNode,
    at?: number,
  ): void;
}

export interface AudioApi extends SoundSynth {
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
