// For tests: the real engine on a graph that makes no sound, notes every source, and refuses what a browser refuses.

import type { SoundscapeInput } from "../api/audio";
import { AudioEngine } from "./audio-engine";

class FakeParam {
  value = 0;
  /** The value that it was last told to approach. */
  target = NaN;

  setValueAtTime(value: number, at: number): void {
    if (!Number.isFinite(value + at)) throw new TypeError("The value is not finite.");
  }
  linearRampToValueAtTime = this.setValueAtTime;
  exponentialRampToValueAtTime(value: number, at: number): void {
    this.setValueAtTime(value, at);
    if (value === 0) throw new RangeError("An exponential ramp cannot reach 0.");
  }
  setTargetAtTime(value: number, at: number): void {
    this.setValueAtTime(value, at);
    this.target = value;
  }
  cancelScheduledValues(): void {}
}

export class FakeNode {
  readonly gain = new FakeParam();
  readonly frequency = new FakeParam();
  readonly Q = new FakeParam();
  readonly pan = new FakeParam();
  readonly detune = new FakeParam();
  readonly delayTime = new FakeParam();
  readonly playbackRate = new FakeParam();
  readonly outputs: unknown[] = [];
  type = "";
  loop = false;
  from = NaN;
  until = Infinity;

  constructor(private readonly sources: FakeNode[]) {}

  connect(into: unknown): void {
    this.outputs.push(into);
  }
  disconnect(): void {}
  start(at = 0): void {
    this.from = at;
    this.sources.push(this);
  }
  stop(at: number): void {
    this.until = at;
  }
  feeds(node: unknown): boolean {
    return this.outputs.some((next) => next === node || (next instanceof FakeNode && next.feeds(node)));
  }
}

export function createTestAudio() {
  /** Those started since the engine's own start. */
  const sources: FakeNode[] = [];
  const node = () => new FakeNode(sources);
  const makers = ["Gain", "BiquadFilter", "StereoPanner", "Oscillator", "BufferSource", "Delay", "Convolver"];
  const ctx = {
    ...Object.fromEntries(makers.map((kind) => [`create${kind}`, node])),
    state: "running",
    currentTime: 0,
    sampleRate: 100,
    destination: node(),
    createBuffer: (_: number, length: number) => ({ getChannelData: () => new Float32Array(length) }),
  };
  let tick = () => {};
  let endFrame = () => {};
  const audio = new AudioEngine({
    createContext: () => ctx as unknown as AudioContext,
    afterFrame(work) {
      endFrame = work;
    },
    later: (work) => work(),
    every(_, work) {
      tick = work;
    },
  });
  audio.start();
  sources.length = 0;

  /** Lets the music's timer run. */
  function wait(seconds: number): void {
    for (let quarter = 0; quarter < 4 * seconds; quarter++) {
      ctx.currentTime += 0.25;
      tick();
    }
  }
  return { audio, ctx, sources, wait, endFrame: () => endFrame() };
}

export function targetOf(param: unknown): number {
  return param instanceof FakeParam ? param.target : NaN;
}

/** A dry summer noon in the fields, with these changes. */
export function soundscape(changes: Partial<SoundscapeInput> = {}): SoundscapeInput {
  // biome-ignore format: table
  return {
    windSpeed: 0, rain: 0, day: 1, aqi: 20, height: 0, indoors: false, industrialDist: 999, underwater: false,
    mode: "farmer", hour: 12, season: 1, warm: true, lightning: 0, nearWater: 0, ...changes,
  };
}
