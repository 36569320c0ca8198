// One layer of a footstep, and the three things that it is made of: bursts of noise, tones and crackles.
// Times are seconds after the layer's start, frequencies in Hz.
import type { FilterKind, SoundSynth, WaveKind } from "../../api/audio";
import { lerp } from "../../core/math";
import type { SurfaceInfo } from "./surfaces";

type NoiseColour = "white" | "brown";
type Range = readonly [low: number, high: number];

/** A burst of short grains of band-passed noise. */
export interface Crackle {
  /** Rounded down. */
  grains: number;
  /** The seconds over which the grains are strewn. */
  over: number;
  /** Each grain draws its own from these. */
  seconds: Range;
  hz: Range;
  q: Range;
  gain: number;
  /** Above 1 the grains crowd toward the start; 1.2 when missing. */
  skew?: number;
  colour?: NoiseColour;
  at?: number;
}

export function between(low: number, high: number): number {
  return lerp(low, high, Math.random());
}

/** A whole number from `low` to `high`. */
export function countBetween(low: number, high: number): number {
  return Math.floor(between(low, high + 1));
}

/** What a surface's sound is shaped by. */
export interface Stride {
  /** Multiplies frequencies; about 1. */
  pitch: number;
  level: number;
  /** 1 when running, else 0. */
  run: number;
  surface: SurfaceInfo;
}

export class SoundLayer {
  /** `start` is on the audio clock. */
  constructor(
    private readonly audio: SoundSynth,
    private readonly bus: AudioNode,
    private readonly start: number,
  ) {}

  noise(
    seconds: number,
    filter: FilterKind,
    hz: number,
    q: number,
    gain: number,
    colour: NoiseColour,
    at = 0,
    glideTo?: number,
  ): void {
    this.audio.noise(seconds, filter, hz, q, gain, this.audio[colour], this.bus, this.start + at, glideTo);
  }

  tone(seconds: number, wave: WaveKind, hz: number, gain: number, at = 0, glideTo?: number): void {
    this.audio.tone(wave, hz, glideTo, seconds, gain, this.bus, this.start + at);
  }

  /** It swells and dies away: the grains in the middle are the loudest. */
  crackle({ grains, over, seconds, hz, q, gain, skew = 1.2, colour = "white", at = 0 }: Crackle): void {
    for (let grain = Math.floor(grains); grain > 0; grain--) {
      const moment = Math.random() ** skew;
      const swell = Math.sin(Math.PI * Math.min(1, 0.15 + 0.95 * moment));
      const loudness = gain * between(0.35, 1) * (0.4 + 0.6 * swell);
      this.noise(between(...seconds), "bandpass", between(...hz), between(...q), loudness, colour, at + moment * over);
    }
  }
}
