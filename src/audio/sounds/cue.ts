// What a recipe writes its voices on: a moment, a place in the graph and a side. A cue never changes; `after`, `amb`
// and the like give another one.

import type { FilterKind, SoundName, SoundOptions, WaveKind } from "../../api/audio";
import { clamp } from "../../core/math";
import type { SoundGraph } from "../graph";

/** A steady pitch in Hz, or one that glides over the voice's length. */
export type Pitch = number | readonly [from: number, to: number];

export type Recipe = (cue: Cue, options: SoundOptions) => void;
export type Recipes = Partial<Record<SoundName, Recipe>>;

export class Cue {
  constructor(
    readonly graph: SoundGraph,
    readonly start = graph.now,
    readonly dest: AudioNode = graph.sfx,
    /** Of its tones; noise is not panned. */
    readonly pan = 0,
  ) {}

  /** The same moment in the ambience. */
  get amb(): Cue {
    return this.into(this.graph.amb);
  }

  after(seconds: number): Cue {
    return new Cue(this.graph, this.start + seconds, this.dest, this.pan);
  }

  into(dest: AudioNode): Cue {
    return new Cue(this.graph, this.start, dest, this.pan);
  }

  panned(pan: number): Cue {
    return new Cue(this.graph, this.start, this.dest, pan);
  }

  /** Writes `count` times, `spacing` seconds apart. */
  repeat(count: number, spacing: number, write: (cue: Cue, index: number) => void): void {
    for (let index = 0; index < count; index++) write(this.after(index * spacing), index);
  }

  /** A run of notes, `spacing` seconds apart. */
  run(wave: WaveKind, pitches: readonly number[], spacing: number, seconds: number, peak: number): void {
    this.repeat(pitches.length, spacing, (note, index) => note.tone(wave, pitches[index], seconds, peak));
  }

  tone(wave: WaveKind, pitch: Pitch, seconds: number, peak: number): void {
    const [hz, endHz] = typeof pitch === "number" ? [pitch] : pitch;
    this.graph.tone(wave, hz, endHz, seconds, peak, this.dest, this.start, this.pan);
  }

  noise(
    filter: FilterKind,
    pitch: Pitch,
    q: number,
    seconds: number,
    peak: number,
    colour: "white" | "brown" = "white",
  ): void {
    const [hz, endHz] = typeof pitch === "number" ? [pitch] : pitch;
    this.graph.noise(seconds, filter, hz, q, peak, this.graph[colour], this.dest, this.start, endHz);
  }
}

/** A level as it is heard from the options' distance, or from `usualDist` metres when they give none. */
export function distanceGain({ dist }: SoundOptions, gain: number, falloff: number, usualDist = 10): number {
  return gain / (1 + (dist ?? usualDist) * falloff);
}

/** As `distanceGain`, for a sound that is never made at the listener's own place: 0 metres means the usual. */
export function distantGain({ dist }: SoundOptions, gain: number, falloff: number, usualDist: number): number {
  return gain / (1 + (dist || usualDist) * falloff);
}

export function clampPan({ pan = 0 }: SoundOptions): number {
  return clamp(pan, -0.9, 0.9);
}
