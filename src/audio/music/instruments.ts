// The seven voices of the music. Every note is a few nodes that stop by themselves.

import { randomIn } from "../../core/chance";
import { floorLevel, type SoundGraph } from "../graph";
import type { Instrument } from "./mood";
import type { Band } from "./piece";
import { midiToHz } from "./scales";

/** A bell's overtones: the ratio, the level, and the seconds in which each dies away. */
// biome-ignore format: table
const overtones = [[2, 0.35, 1.6], [3.01, 0.18, 0.7], [5.2, 0.08, 0.3]] as const;

export class Instruments implements Band {
  constructor(
    private readonly graph: SoundGraph,
    private readonly input: AudioNode,
  ) {}

  voice(instrument: Instrument, at: number, note: number, length: number, velocity: number): void {
    if (instrument === "epiano" || instrument === "pluck") this[instrument](at, note, length, velocity);
    else this[instrument](at, midiToHz(note), velocity);
  }

  pad(at: number, notes: readonly number[], length: number): void {
    const { graph } = this;
    const level = graph.envelope(this.input, at, [at + 1.2, 0.022 / Math.sqrt(notes.length)]);
    level.gain.setTargetAtTime(floorLevel, at + length, 0.7);
    const filter = graph.filter("lowpass", 900, 0.5, level);
    for (const note of notes) {
      for (const cents of [-7, 7])
        graph.osc("sawtooth", midiToHz(note), at, at + length + 2.5, filter).detune.value = cents;
    }
  }

  bass(at: number, note: number, length: number): void {
    const { graph } = this;
    const end = at + length + 0.4;
    const level = graph.envelope(this.input, at, [at + 0.02, 0.11]);
    level.gain.setTargetAtTime(0.06, at + 0.1, 0.3);
    level.gain.setTargetAtTime(floorLevel, at + length, 0.12);
    graph.osc("sine", midiToHz(note), at, end, level);
    graph.osc("triangle", 2 * midiToHz(note), at, end, graph.gain(0.18, level));
  }

  shaker(at: number, peak: number): void {
    const { graph } = this;
    const level = graph.envelope(this.from(0.35), at, [at + 0.01, peak], [at + 0.07, floorLevel]);
    const source = graph.looped(graph.white, graph.filter("highpass", 6500, 1, level));
    source.start(at, randomIn(0, 2));
    source.stop(at + 0.1);
  }

  /** A sine whose pitch another shakes hard at first, with the ring of a tine on top. */
  private epiano(at: number, note: number, length: number, velocity: number): void {
    const { graph } = this;
    const hz = midiToHz(note);
    const end = at + length + 1.6;
    const level = graph.envelope(
      this.from((note - 64) / 40),
      at,
      [at + 0.006, 0.07 * velocity],
      [at + 0.35, 0.03 * velocity],
    );
    level.gain.setTargetAtTime(floorLevel, at + length, 0.35);
    const carrier = graph.osc("sine", hz, at, end, level);
    graph.osc("sine", hz, at, end, this.dying(carrier.frequency, at, 1.3 * hz * velocity, 0.5, 0.08 * hz));
    graph.osc("sine", 4 * hz, at, at + 0.45, this.dying(level, at, 0.012 * velocity, 0.4));
  }

  private pluck(at: number, note: number, length: number, velocity: number): void {
    const { graph } = this;
    const hz = midiToHz(note);
    const end = at + Math.max(1.2, length) + 0.3;
    const level = graph.envelope(
      this.from((64 - note) / 40),
      at,
      [at + 0.004, 0.09 * velocity],
      [end - 0.05, floorLevel],
    );
    const filter = graph.filter("lowpass", 7 * hz, 0.8, level);
    filter.frequency.setValueAtTime(7 * hz, at);
    filter.frequency.exponentialRampToValueAtTime(1.4 * hz, at + 0.35);
    graph.osc("triangle", hz, at, end, filter);
    graph.osc("sawtooth", 1.003 * hz, at, end, graph.gain(0.25, filter));
  }

  private kalimba(at: number, hz: number, velocity: number): void {
    const { graph } = this;
    const level = graph.envelope(this.from(0.25), at, [at + 0.003, 0.08 * velocity], [at + 1.4, floorLevel]);
    graph.osc("sine", hz, at, at + 1.4, level);
    graph.osc("sine", 5.4 * hz, at, at + 0.15, this.dying(level, at, 0.03 * velocity, 0.12));
  }

  private bell(at: number, hz: number, velocity: number): void {
    const { graph } = this;
    const peak = 0.06 * velocity;
    graph.osc(
      "sine",
      hz,
      at,
      at + 2.6,
      graph.envelope(this.from(0.15), at, [at + 0.004, peak], [at + 2.6, floorLevel]),
    );
    for (const [ratio, share, decay] of overtones) {
      graph.osc("sine", ratio * hz, at, at + decay + 0.05, this.dying(this.input, at, peak * share, decay));
    }
  }

  private from(pan: number): AudioNode {
    return this.graph.panned(pan, this.input);
  }

  /** A gain that starts at its peak and falls to `rest`. */
  private dying(into: AudioNode | AudioParam, at: number, peak: number, seconds: number, rest = floorLevel): GainNode {
    const node = this.graph.gain(peak, into);
    node.gain.setValueAtTime(peak, at);
    node.gain.exponentialRampToValueAtTime(rest, at + seconds);
    return node;
  }
}
