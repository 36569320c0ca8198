// The sounds of the lake. Each passes a bus of its own, which darkens it with distance and may throw it back from
// the far shore.

import type { SoundOptions } from "../../api/audio";
import { happens, randomIn, randomWhole } from "../../core/chance";
import type { Knot } from "../graph";
import type { Recipes } from "./cue";
import { type Cue, clampPan, distanceGain } from "./cue";
import type { Bill } from "./throats";
import { quackVoice, wailVoice } from "./throats";

/** Seconds after a sound's end for which its echo goes round. */
const echoTail = 4;

/**
 * Without `rough`, `quackVoice` adds no rattle to the pitch, so the hen's voice is clearer than
 * the other two.
 */
const hen: Bill = { b1: 1150, b2: 2500 };
const drake: Bill = { b1: 700, b2: 1500, rough: 45 };
const heron: Bill = { b1: 650, b2: 1300, rough: 32 };

/** Seconds, and the pitch there as a multiple of the call's own. */
// biome-ignore format: table
const longWail: readonly Knot[] = [[0, 0.82], [0.35, 1], [1.4, 1.02], [1.6, 1.42], [2.9, 1.4], [3.15, 1.2], [3.9, 1.16]];
// biome-ignore format: table
const shortWail: readonly Knot[] = [[0, 0.8], [0.4, 1.04], [2.2, 1]];

/**
 * Each recipe calls `overWater` once and writes its voices on the cue that comes back, so they
 * share one filter, one side and, where asked for, one echo. The bus does the panning, since
 * noise, `wailVoice` and `quackVoice` do not read the cue's pan. An echo's `seconds` must cover
 * the longest form of the sound, because the loop is cut a fixed time after it.
 */
export const lakeSounds = {
  loon_wail(cue, options) {
    const hz = randomIn(560, 640);
    // The ratios become Hz here: at 600 Hz the long wail starts at 492, settles on 600 and leaps
    // to 852.
    const path = (happens(0.65) ? longWail : shortWail).map(([seconds, ratio]): Knot => [seconds, ratio * hz]);
    const lake = overWater(cue, options, 5000, { level: 0.32, seconds: 5 });
    wailVoice(lake, path, distanceGain(options, 0.075, 0.006, 60), { rel: 0.9 });
  },
  loon_tremolo(cue, options) {
    const level = distanceGain(options, 0.065, 0.006, 50);
    const hz = randomIn(760, 850);
    const lake = overWater(cue, options, 5000, { level: 0.28, seconds: 3 });
    laugh(lake, hz, 1.04 * hz, randomIn(0.9, 1.3), level, 9.5);
    // The first phrase lasts 1.3 seconds at most, so the second, a little higher and softer, never
    // overlaps it. It ends at 2.4, within the 3 seconds given to the echo.
    if (happens(0.6)) laugh(lake.after(1.6), 1.06 * hz, 1.08 * hz, 0.8, 0.8 * level, 10);
  },
  quack(cue, options) {
    const level = distanceGain(options, 0.11, 0.07, 12);
    const count = randomWhole(1, options.alarm ? 5 : 3);
    // The bus is made before the loop, and `after` keeps it as the destination, so a whole series
    // of quacks needs only one.
    let next = overWater(cue, options, 7000);
    for (let i = 0; i < count; i++) {
      // Later quacks are lower, shorter and softer: the third starts near 489 Hz at about 0.61 of
      // the first one's level.
      quackVoice(next, 520 * (1 - 0.03 * i), 430 * (1 - 0.04 * i), i === 0 ? 0.2 : 0.14, level * 0.78 ** i, hen);
      // Each step is longer than the quack just written, 0.24 against 0.2 and then 0.17 against
      // 0.14, so they follow one another without overlapping.
      next = next.after((i === 0 ? 0.24 : 0.17) + randomIn(0, 0.03));
    }
  },
  quack_drake(cue, options) {
    const level = distanceGain(options, 0.07, 0.08, 12);
    const lake = overWater(cue, options, 4000);
    quackVoice(lake, 260, 220, 0.16, level, drake);
    if (happens(0.5)) quackVoice(lake.after(0.22), 250, 210, 0.13, 0.8 * level, drake);
  },
  wings(cue, options) {
    const level = distanceGain(options, 0.09, 0.07, 10);
    const beats = randomWhole(9, 13);
    overWater(cue, options, 6000).repeat(beats, 0.105, (beat, k) => {
      // `near` falls from 1 but never reaches 0. With 10 beats the last has 0.1, which gives a
      // filter start of 950 Hz and 0.46 of the level.
      const near = 1 - k / beats;
      beat.noise("bandpass", [900 + 500 * near, 600], 1.4, 0.07, level * (0.4 + 0.6 * near));
    });
  },
  wings_heron(cue, options) {
    const level = distanceGain(options, 0.12, 0.06, 10);
    overWater(cue, options, 3000).repeat(4, 0.5, (beat, k) => {
      beat.noise("lowpass", [420, 160], 0.8, 0.28, level * (1 - 0.18 * k), "brown");
    });
  },
  heron_croak(cue, options) {
    const level = distanceGain(options, 0.12, 0.04, 15);
    const lake = overWater(cue, options, 3500, { level: 0.12, seconds: 2 });
    quackVoice(lake, 190, 140, 0.5, level, heron);
    lake.noise("bandpass", [700, 400], 1.2, 0.45, 0.4 * level, "brown");
    if (happens(0.5)) quackVoice(lake.after(0.65), 175, 135, 0.3, 0.7 * level, heron);
  },
  rise_sip(cue, options) {
    const level = distanceGain(options, 0.08, 0.12, 8);
    const lake = overWater(cue, options, 9000);
    lake.tone("sine", [randomIn(700, 1000), randomIn(1500, 2000)], 0.05, level);
    lake.noise("highpass", 2500, 0.7, 0.05, 0.4 * level);
  },
  rise_boil(cue, options) {
    const level = distanceGain(options, 0.16, 0.08, 10);
    const lake = overWater(cue, options, 5000);
    lake.noise("lowpass", [1300, 300], 0.6, 0.32, level);
    lake.tone("sine", [320, 110], 0.18, 0.5 * level);
  },
  duck_splash(cue, options) {
    overWater(cue, options, 5000).noise("lowpass", [1600, 450], 0.5, 0.35, distanceGain(options, 0.12, 0.08, 10));
  },
} satisfies Recipes;

/** One phrase of a loon's tremolo, quavering `rate` times a second. */
function laugh(cue: Cue, hz: number, endHz: number, seconds: number, level: number, rate: number): void {
  // biome-ignore format: table
  const path: Knot[] = [[0, hz], [seconds, endHz]];
  // Tremolo and vibrato share one nominal rate, so loudness and pitch quaver together. The short
  // attack lets even a phrase of 0.8 seconds reach its peak quickly.
  wailVoice(cue, path, level, { trem: rate, tremD: 0.85, vib: rate, vibD: 0.05, att: 0.06, rel: 0.2 });
}

/** `cutoff` is the bus's at no distance. An echo needs to know how many seconds the sound lasts. */
function overWater(cue: Cue, options: SoundOptions, cutoff: number, echo?: { level: number; seconds: number }): Cue {
  const { graph } = cue;
  const pan = clampPan(options);
  // At 70 metres the cutoff is halved, from 5000 to 2500 Hz for instance. A distance not given
  // counts as 0 here, though `distanceGain` uses its usual distance for the level.
  const bus = graph.filter("lowpass", cutoff / (1 + (options.dist ?? 0) / 70), 0.5, graph.panned(pan, graph.amb));
  if (!echo) return cue.into(bus);

  // The argument is the longest delay the node can hold, and it must stay above the 0.7 seconds
  // that may be set next.
  const delay = graph.ctx.createDelay(1.5);
  delay.delayTime.value = randomIn(0.45, 0.7);
  // The echo comes from the other side and nearer the middle: a pan of 0.5 gives -0.3.
  const farShore = graph.filter("lowpass", 1800, 1, graph.gain(echo.level, graph.panner(-0.6 * pan, graph.amb)));
  const feedback = graph.gain(0.3, delay);
  bus.connect(delay);
  delay.connect(farShore);
  // This closes the loop. Each round passes the far shore's filter again and keeps 0.3 of its
  // strength, so the echoes grow duller and die out; a gain of 1 or more here could keep them from
  // fading.
  farShore.connect(feedback);
  // A loop keeps its own nodes alive until it is cut.
  const cut = () => {
    delay.disconnect();
    feedback.disconnect();
  };
  // The timer counts milliseconds from now: a wail of 5 seconds is cut after 9000. Even at the
  // longest delay the echo has gone round five times by then and is down to about 0.002.
  setTimeout(cut, 1000 * (echo.seconds + echoTail));
  return cue.into(bus);
}
