// The audio graph: its buses, its two buffers of noise, and the few kinds of node that every sound is built from.
//
//   effects ─ sfx ──────────────┐
//   beds, calls ─ amb ─ ambBus ─ fxBus ─ master ─ out
//   music ─────────────────── musicBus ─┘

import type { FilterKind, WaveKind } from "../api/audio";
import { randomIn } from "../core/chance";
import { finiteOr } from "../core/math";

/** Envelopes start and end here: an exponential ramp cannot reach 0. */
export const floorLevel = 0.0001;
const noiseSeconds = 3;
/** The platform gives at most 64 kB of random numbers at once. */
const drawsPerCall = 32_768;

/** A time on the graph's clock, and the value that a parameter has by then. */
export type Knot = readonly [at: number, value: number];

export class SoundGraph {
  readonly master: GainNode;
  readonly fxBus: GainNode;
  readonly ambBus: GainNode;
  readonly musicBus: GainNode;
  readonly sfx: GainNode;
  readonly amb: GainNode;
  readonly white: AudioBuffer;
  readonly brown: AudioBuffer;

  constructor(
    readonly ctx: BaseAudioContext,
    levels: { volume: number; musicVol: number; fxVol: number; ambVol: number },
  ) {
    this.master = this.gain(levels.volume, ctx.destination);
    this.fxBus = this.gain(levels.fxVol, this.master);
    this.ambBus = this.gain(levels.ambVol, this.fxBus);
    this.musicBus = this.gain(levels.musicVol, this.master);
    this.sfx = this.gain(0.9, this.fxBus);
    this.amb = this.gain(0.7, this.ambBus);
    this.white = ctx.createBuffer(1, noiseSeconds * ctx.sampleRate, ctx.sampleRate);
    this.brown = ctx.createBuffer(1, noiseSeconds * ctx.sampleRate, ctx.sampleRate);
    fillNoise(this.white.getChannelData(0), this.brown.getChannelData(0));
  }

  get now(): number {
    return this.ctx.currentTime;
  }

  gain(level: number, into: AudioNode | AudioParam): GainNode {
    const node = this.ctx.createGain();
    node.gain.value = level;
    // Two calls, because `connect` is two methods under one name.
    if ("connect" in into) node.connect(into);
    else node.connect(into);
    return node;
  }

  filter(kind: FilterKind, hz: number, q: number, into: AudioNode): BiquadFilterNode {
    const node = this.ctx.createBiquadFilter();
    node.type = kind;
    node.frequency.value = hz;
    node.Q.value = q;
    node.connect(into);
    return node;
  }

  /** The way into a node from one side. Without a pan it is that node itself. */
  panned(pan: number, into: AudioNode): AudioNode {
    return pan ? this.panner(pan, into) : into;
  }

  /** Even in the middle, a panner shares a voice out between the ears and so makes it softer. */
  panner(pan: number, into: AudioNode): AudioNode {
    if (typeof this.ctx.createStereoPanner !== "function") return into;
    const node = this.ctx.createStereoPanner();
    node.pan.value = pan;
    node.connect(into);
    return node;
  }

  /** Without a `stop` it runs for the page's life. */
  osc(wave: WaveKind, hz: number, at: number, stop: number | null, into: AudioNode): OscillatorNode {
    const node = this.ctx.createOscillator();
    node.type = wave;
    node.frequency.value = hz;
    node.frequency.setValueAtTime(hz, at);
    node.connect(into);
    node.start(at);
    if (stop !== null) node.stop(stop);
    return node;
  }

  /** Swings a parameter by `depth` either way. */
  waver(param: AudioParam, hz: number, depth: number, at: number, stop: number | null): void {
    this.osc("sine", hz, at, stop, this.gain(depth, param));
  }

  /** A source that goes round its buffer; the caller starts it. */
  looped(buffer: AudioBuffer, into: AudioNode): AudioBufferSourceNode {
    const node = this.ctx.createBufferSource();
    node.buffer = buffer;
    node.loop = true;
    node.connect(into);
    return node;
  }

  /** A gain that rises from silence at `at` through the knots, each reached by an exponential ramp. */
  envelope(into: AudioNode, at: number, ...knots: Knot[]): GainNode {
    const node = this.gain(floorLevel, into);
    node.gain.setValueAtTime(floorLevel, at);
    for (const [time, level] of knots) node.gain.exponentialRampToValueAtTime(Math.max(level, 1e-9), time);
    return node;
  }

  /** Drops what a parameter was about to do, and lets it approach a value with a time constant in seconds. */
  ramp(param: AudioParam, value: number, timeConstant = 0.4): void {
    const { now } = this;
    param.cancelScheduledValues(now);
    param.setTargetAtTime(finiteOr(value), now, timeConstant);
  }

  tone(
    wave: WaveKind,
    hz: number,
    endHz: number | undefined,
    seconds: number,
    gain: number,
    into: AudioNode = this.sfx,
    at = this.now,
    pan = 0,
  ): void {
    if (!isAudible(gain, seconds, hz + (endHz ?? 0) + at)) return;
    const level = this.struck(this.panned(finiteOr(pan), into), at, Math.min(0.02, 0.2 * seconds), seconds, gain);
    const { frequency } = this.osc(wave, hz, at, at + seconds + 0.05, level);
    if (endHz) frequency.exponentialRampToValueAtTime(endHz, at + seconds);
  }

  noise(
    seconds: number,
    kind: FilterKind,
    hz: number,
    q: number,
    gain: number,
    buffer?: AudioBuffer | null,
    into: AudioNode = this.sfx,
    at = this.now,
    endHz?: number,
  ): void {
    if (!isAudible(gain, seconds, hz + (endHz ?? 0) + at + q)) return;
    const filter = this.filter(kind, hz, q, this.struck(into, at, Math.min(0.015, 0.2 * seconds), seconds, gain));
    filter.frequency.setValueAtTime(hz, at);
    if (endHz) filter.frequency.exponentialRampToValueAtTime(endHz, at + seconds);
    const source = this.looped(buffer ?? this.white, filter);
    source.playbackRate.value = randomIn(0.9, 1.1);
    source.start(at, randomIn(0, 2));
    source.stop(at + seconds + 0.05);
  }

  private struck(into: AudioNode, at: number, attack: number, decay: number, peak: number): GainNode {
    return this.envelope(into, at, [at + attack, peak], [at + attack + decay, floorLevel]);
  }
}

/** Moves a parameter in straight lines through the knots. */
export function glide(param: AudioParam, first: Knot, ...knots: Knot[]): void {
  param.setValueAtTime(first[1], first[0]);
  for (const [time, value] of knots) param.linearRampToValueAtTime(value, time);
}

/** The graph throws at a value that is not a number; `others` is the sum of a voice's remaining ones. */
function isAudible(gain: number, seconds: number, others: number): boolean {
  return gain > 0 && seconds > 0 && Number.isFinite(gain + seconds + others);
}

/** It runs once and so unoptimised, where a call of `Math.random` for each sample would hold up the first press. */
function fillNoise(white: Float32Array, brown: Float32Array): void {
  const draws = new Int16Array(white.length);
  for (let at = 0; at < draws.length; at += drawsPerCall) crypto.getRandomValues(draws.subarray(at, at + drawsPerCall));
  let drift = 0;
  for (let i = 0; i < white.length; i++) {
    white[i] = draws[i] / 2 ** 15;
    drift = (drift + 0.02 * white[i]) / 1.02;
    brown[i] = 3.5 * drift;
  }
}
