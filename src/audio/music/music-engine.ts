// When music plays: a short piece now and then, with long silences between and none in a storm. Notes are put on the
// graph's clock a little ahead, so that neither a late timer nor an open window is heard.
//
//   voices ─ input ─ wavering delay ─┬──────────┬─ low-pass ─ music bus
//                                    └─ reverb ─┘

import { randomIn } from "../../core/chance";
import type { SoundGraph } from "../graph";
import { Instruments } from "./instruments";
import type { MusicMood, MusicScene } from "./mood";
import { moodFor, tooStormyForMusic } from "./mood";
import type { Band, MusicPiece } from "./piece";
import { isOver, newPiece, playStep } from "./piece";

export const musicTickMs = 250;
/** Seconds. */
const scheduleAhead = 1.5;
const reverbSeconds = 2.6;
const underwaterHz = 450;

export class MusicEngine {
  piece: MusicPiece | null = null;
  /** No piece starts before this time. */
  gapUntil: number;
  readonly band: Band;
  private readonly input: GainNode;
  private readonly tone: BiquadFilterNode;

  constructor(private readonly graph: SoundGraph) {
    const { ctx, now } = graph;
    this.tone = graph.filter("lowpass", 5200, 0.3, graph.musicBus);
    const verb = ctx.createConvolver();
    verb.buffer = impulse(ctx, reverbSeconds);
    verb.connect(graph.gain(0.32, this.tone));
    const wob = ctx.createDelay(0.05);
    wob.delayTime.value = 0.014;
    graph.waver(wob.delayTime, 0.27, 0.0012, now, null);
    wob.connect(this.tone);
    wob.connect(verb);
    this.input = graph.gain(0, wob);
    this.band = new Instruments(graph, this.input);
    this.gapUntil = now + randomIn(6, 12);
  }

  tick(scene: MusicScene): void {
    const { now } = this.graph;
    if (!this.piece && now < this.gapUntil) return;
    if (tooStormyForMusic(scene)) {
      if (this.piece) this.end(now, 3);
      else this.gapUntil = now + 20;
      return;
    }
    const piece = this.piece ?? this.begin(moodFor(scene));
    this.tone.frequency.setTargetAtTime(scene.underwater ? underwaterHz : piece.m.bright, now, 0.3);
    while (this.piece && piece.next < now + scheduleAhead) {
      if (isOver(piece)) this.end(piece.next + 2.5, 2.5);
      else playStep(piece, this.band);
    }
  }

  private begin(mood: MusicMood): MusicPiece {
    const { graph } = this;
    this.piece = newPiece(mood, graph.now + 0.15);
    this.tone.frequency.setTargetAtTime(mood.bright, graph.now, 0.5);
    graph.ramp(this.input.gain, 0.9, 0.8);
    return this.piece;
  }

  /** Fades out over the `fade` seconds before `at`, or from now if that is later. */
  private end(at: number, fade: number): void {
    const { now } = this.graph;
    this.input.gain.cancelScheduledValues(now);
    this.input.gain.setTargetAtTime(0, Math.max(now, at - fade), fade / 3);
    this.piece = null;
    this.gapUntil = at + randomIn(45, 135);
  }
}

/** A room's answer to a clap: noise that grows darker as it dies away. */
function impulse(ctx: BaseAudioContext, seconds: number): AudioBuffer {
  const frames = Math.floor(ctx.sampleRate * seconds);
  const buffer = ctx.createBuffer(2, frames, ctx.sampleRate);
  const leftSamples = buffer.getChannelData(0);
  const rightSamples = buffer.getChannelData(1);
  let left = 0;
  let right = 0;
  for (let frame = 0; frame < frames; frame++) {
    const gone = frame / frames;
    const brightness = 0.5 - 0.42 * gone;
    const level = (1 - gone) ** 2.4 * Math.min(1, frame / 200);
    left += (2 * Math.random() - 1 - left) * brightness;
    right += (2 * Math.random() - 1 - right) * brightness;
    leftSamples[frame] = left * level;
    rightSamples[frame] = right * level;
  }
  return buffer;
}
