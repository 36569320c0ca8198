// The voices of animals that a tone and a burst of noise cannot make: a growl, a cow's low, a loon's wail, a quack.

import { randomIn } from "../../core/chance";
import type { Knot } from "../graph";
import { floorLevel, glide } from "../graph";
import type { Cue } from "./cue";

export interface Growl {
  /** The pitch at its start, after a third, and at its end. */
  f0: number;
  f1: number;
  f2: number;
  /** Seconds, and the peak level. */
  dur: number;
  v: number;
  /** How often a second the throat rattles. */
  rough: number;
  /** The filter's cutoff at the start, and with the mouth wide open. */
  lp: number;
  lp2?: number;
  /** The level of the breath against the voice. */
  breath: number;
}

export function growlVoice(cue: Cue, { f0, f1, f2, dur, v, rough, lp, lp2 = lp, breath }: Growl): void {
  if (!(v > 0)) return;
  const { graph, start } = cue;
  const end = start + dur;
  const out = graph.panned(cue.pan, cue.dest);
  const level = graph.envelope(
    out,
    start,
    [start + Math.min(0.12, 0.2 * dur), v],
    [start + 0.7 * dur, v],
    [end, floorLevel],
  );
  const rattle = graph.gain(0.6, level);
  graph.waver(rattle.gain, rough, 0.4, start, end + 0.1);
  const mouth = graph.filter("lowpass", lp, 1.2, rattle);
  glide(mouth.frequency, [start, lp], [start + 0.4 * dur, lp2], [end, 0.7 * lp]);
  glide(graph.osc("sawtooth", f0, start, end + 0.1, mouth).frequency, [start, f0], [start + 0.35 * dur, f1], [end, f2]);
  cue.noise("bandpass", 0.8 * lp, 1.2, dur, v * breath, "brown");
}

export function cowVoice({ graph, start, dest, pan }: Cue, hz: number, peak: number): void {
  const level = graph.envelope(
    graph.panned(pan, dest),
    start,
    [start + 0.15, peak],
    [start + 0.8, peak],
    [start + 1.25, floorLevel],
  );
  const mouth = graph.filter("bandpass", 450, 4, level);
  glide(mouth.frequency, [start, 450], [start + 0.5, 700]);
  const { frequency } = graph.osc("sawtooth", hz, start, start + 1.3, mouth);
  glide(frequency, [start, hz], [start + 0.35, 1.12 * hz], [start + 1.1, 0.9 * hz]);
}

export interface Wail {
  /** The vibrato's rate in Hz, and its depth as a share of the first pitch. */
  vib?: number;
  vibD?: number;
  /** Seconds of attack and release. */
  att?: number;
  rel?: number;
  /** The tremolo's rate in Hz, and its depth. */
  trem?: number;
  tremD?: number;
}

/** The multiple of the pitch, the level and the wave of each partial of a wail. */
// biome-ignore format: table
const wailPartials = [[1, 1, "sine"], [2, 0.18, "sine"], [3, 0.3 * 0.18, "triangle"]] as const;

/** `path` holds seconds from the start, the first of them 0, each with its pitch. */
export function wailVoice({ graph, start, dest }: Cue, path: readonly Knot[], peak: number, wail: Wail): void {
  const { vib = 5, vibD = 0.006, att = 0.25, rel = 0.7, trem = 0, tremD = 0 } = wail;
  const end = start + path[path.length - 1][0];
  const stop = end + 0.1;
  let input = graph.envelope(
    dest,
    start,
    [start + att, peak],
    [Math.max(start + att, end - rel), peak],
    [end, floorLevel],
  );
  if (trem > 0) {
    input = graph.gain(1 - tremD, input);
    graph.waver(input.gain, trem, tremD, start, stop);
  }
  for (const [multiple, level, wave] of wailPartials) {
    const [first, ...later] = path.map(([seconds, hz]): Knot => [start + seconds, hz * multiple]);
    const { frequency } = graph.osc(wave, first[1], start, stop, graph.gain(level, input));
    glide(frequency, first, ...later);
    graph.waver(frequency, vib * randomIn(0.9, 1.1), first[1] * vibD, start, stop);
  }
}

export interface Bill {
  /** The two formants in Hz. */
  b1: number;
  b2: number;
  /** How often a second the pitch rattles. */
  rough?: number;
}

export function quackVoice(
  { graph, start, dest }: Cue,
  f0: number,
  f1: number,
  seconds: number,
  peak: number,
  { b1, b2, rough }: Bill,
): void {
  const end = start + seconds;
  const level = graph.envelope(dest, start, [start + Math.min(0.025, 0.2 * seconds), peak]);
  level.gain.setValueAtTime(0.8 * peak, start + 0.6 * seconds);
  level.gain.exponentialRampToValueAtTime(floorLevel, end);
  const reed = graph.osc("sawtooth", f0, start, end + 0.05, graph.filter("bandpass", b1, 3, graph.gain(2.2, level)));
  reed.connect(graph.filter("bandpass", b2, 4, graph.gain(1.1, level)));
  reed.frequency.exponentialRampToValueAtTime(f1, end);
  if (rough) graph.waver(reed.frequency, rough, 0.12 * f0, start, end + 0.05);
}
