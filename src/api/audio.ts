// Sound: named effects, the beds under them, the storm and the town.
import type { FrameEnv } from "./frame-env";
import type { Updated } from "./lifecycle";

// biome-ignore format: table
export type SoundName =
  // Farm work and tools.
  | "till" | "water" | "plant" | "harvest" | "harvest2" | "harvest3" | "giant" | "milk" | "wood_chop" | "dig" | "break"
  | "fell" | "place" | "auger" | "paddle" | "door" | "engine_start" | "shot" | "shot_far" | "bolt" | "hit"
  // The farmer's own body.
  | "step" | "jump" | "splash" | "skate" | "cough" | "sneeze" | "shiver" | "eat" | "hurt" | "heartbeat"
  // The interface.
  | "click" | "deny" | "coin" | "pickup" | "sleep" | "news" | "alarm" | "ribbon" | "trophy" | "ui_open" | "ui_close" | "page"
  // The kitchen.
  | "sizzle" | "simmer" | "chop" | "stir" | "flip" | "oven" | "ding" | "scorch" | "plate"
  // The town and its sky.
  | "horn" | "car_pass" | "bell" | "bells" | "cheer" | "whistle" | "thunder"
  // Animals.
  | "moo" | "dog" | "gull" | "owl" | "woodpecker" | "gobble" | "bleat" | "cougar" | "hiss" | "tailslap" | "bear_growl"
  | "bear_roar" | "bear_huff" | "bear_swipe" | "deer_snort" | "buck_grunt"
  // The lake.
  | "loon_wail" | "loon_tremolo" | "quack" | "quack_drake" | "wings" | "wings_heron" | "heron_croak" | "rise_sip"
  | "rise_boil" | "duck_splash";

/** A sound ignores the options that mean nothing to it. */
export interface SoundOptions {
  /** A factor on its level. */
  vol?: number;
  /** Metres from the listener. */
  dist?: number;
  /** -1 left to 1 right. */
  pan?: number;
  /** The number of barks or bell strokes. */
  n?: number;
  /** The bell rings two notes in turn, and faster. */
  peal?: boolean;
  /** A step on a hard surface. */
  hard?: boolean;
  /** A factor on the length of a skater's stroke. */
  len?: number;
  /** A duck that has taken fright. */
  alarm?: boolean;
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
  readonly ctx: BaseAudioContext | null;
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
  /** One oscillator voice. With `endHz` it glides. */
  tone(
    wave: WaveKind,
    hz: number,
    endHz: number | undefined,
    seconds: number,
    gain: number,
    destination?: AudioNode,
    at?: number,
    pan?: number,
  ): void;
}

export interface AudioApi extends SoundSynth {
  /** The input of the beds and the animal calls. */
  readonly amb: AudioNode | null;
  /** The graph's clock in seconds; 0 without a graph. */
  readonly t: number;
  /** Seconds until a cow moos. */
  mooTimer: number;
  /** Browsers allow sound only after a key or pointer press. */
  start(): void;
  setVolume(master: number): void;
  setMix(levels: { music: number; effects: number; ambience: number }): void;
  play(name: SoundName, options?: SoundOptions): void;
  /** One call of some songbird. */
  bird(): void;
  engine(on: boolean, speed?: number, throttle?: number): void;
  update(dt: number, input: SoundscapeInput): void;
}

export interface StormApi extends Updated {
  /** Adds the lightning's flash to the frame. */
  apply(env: FrameEnv): void;
}

export interface TownSoundsApi extends Updated {
  /** Where a point lies for the ear, ready to be spread into a sound's options. */
  where(x: number, z: number): { dist: number; pan: number };
  release(): void;
}
