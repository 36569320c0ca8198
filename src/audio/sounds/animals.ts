// The sounds of the animals of the farm, the yards and the woods.

import { randomIn, randomWhole } from "../../core/chance";
import { clamp } from "../../core/math";
import type { Recipes } from "./cue";
import { clampPan, distanceGain, distantGain } from "./cue";
import { cowVoice, growlVoice } from "./throats";

/** When each hoot begins, and how long it is. */
// biome-ignore format: table
const owlHoots = [[0, 0.25], [0.35, 0.18], [0.6, 0.18], [1.1, 0.4]] as const;

/**
 * Each recipe turns the options into a level, draws its random pitches and counts, and writes all
 * its voices at once at offsets from the cue's start, so nothing here waits. The recipes write
 * into the ambience through `amb`, except `moo` and `bear_swipe`, which stay on the cue they are
 * given. Tones and growls follow the cue's pan, while bursts of plain noise stay in the middle.
 */
export const animalSounds = {
  moo(cue, options) {
    // `||` lets 0 metres count as not given, so both become 5 and the level is 0.16 / 1.6 = 0.1.
    // The clamp keeps a far cow audible: at 40 metres or beyond it is about 0.028.
    const dist = clamp(options.dist || 5, 1, 40);
    cowVoice(cue.panned(clampPan(options)), randomIn(95, 125), 0.16 / (1 + 0.12 * dist));
  },
  dog({ amb }, options) {
    // With no distance given, 40 metres halves the level to 0.08. A `vol` of 0 is kept by `??`,
    // and `growlVoice` then returns before it makes any node.
    const v = distanceGain(options, 0.16, 0.025, 40) * (options.vol ?? 1);
    const f0 = randomIn(300, 460);
    const bark = { f0, f1: 1.35 * f0, f2: 0.8 * f0, v, rough: 70, lp: 1500, lp2: 2200, breath: 0.35 };
    for (let k = 0; k < (options.n ?? 2); k++) {
      // The delay is a multiple of `k`, so the first bark comes at once and the second 0.32 to 0.5
      // seconds later. Pitch and level are shared by the barks; only the length is drawn anew.
      growlVoice(amb.panned(clampPan(options)).after(k * randomIn(0.32, 0.5)), {
        ...bark,
        dur: randomIn(0.15, 0.2),
      });
    }
  },
  bleat({ amb }, options) {
    const level = distantGain(options, 0.05, 0.05, 10);
    amb.tone("sawtooth", [620, 520], 0.35, level);
    // Starting 0.04 seconds late and lasting 0.3, the second tone ends just inside the first.
    // Their slightly different glides rub against each other and roughen the voice.
    amb.after(0.04).tone("sawtooth", [640, 500], 0.3, 0.6 * level);
  },

  gull({ amb }, options) {
    const level = distantGain(options, 0.045, 0.06, 10);
    // The pan is set before `repeat`, whose cues carry it on, so the cries of one call share a
    // side.
    amb.panned(clampPan(options)).repeat(randomWhole(2, 3), 0.28, (cry) => {
      const hz = randomIn(1500, 1800);
      cry.tone("sawtooth", [hz, 0.55 * hz], 0.22, level);
      // The sine starts a fifth above the sawtooth: for 1600 Hz it falls from 2400 to 1280 while
      // the sawtooth falls to 880.
      cry.tone("sine", [1.5 * hz, 0.8 * hz], 0.2, 0.6 * level);
    });
  },
  owl({ amb }, options) {
    const level = distanceGain(options, 0.035, 0.02, 30);
    const hz = randomIn(330, 380);
    // A pan of 0 counts as none and gets a random side. It is drawn once, before the loop, so that
    // the four hoots come from one perch.
    const perch = amb.panned(clampPan(options) || randomIn(-0.7, 0.7));
    for (const [delay, seconds] of owlHoots) perch.after(delay).tone("sine", [1.03 * hz, 0.95 * hz], seconds, level);
  },
  woodpecker({ amb }, options) {
    const level = distanceGain(options, 0.06, 0.02, 30);
    const hz = randomIn(1300, 1800);
    // Taps of 0.015 seconds every 0.055 leave gaps that keep them distinct. Each is weaker than
    // the last: at `k` = 16 the factor is still 0.52.
    amb.repeat(randomWhole(10, 17), 0.055, (tap, k) => tap.noise("bandpass", hz, 4, 0.015, level * (1 - 0.03 * k)));
  },
  gobble({ amb }, options) {
    const level = distantGain(options, 0.05, 0.05, 10);
    // Even notes start at 520 Hz and odd ones at 700, and both fall to 360, which makes the
    // warble.
    amb.repeat(6, 0.07, (note, k) => note.tone("sawtooth", [k % 2 ? 700 : 520, 360], 0.06, level));
  },

  cougar({ amb }, options) {
    const level = distantGain(options, 0.07, 0.02, 40);
    amb.tone("sawtooth", [900, 520], 1.1, level);
    amb.noise("bandpass", [1600, 900], 3, 1, 0.5 * level);
  },
  hiss: ({ amb }, options) => amb.noise("highpass", 3000, 0.7, 0.9, distantGain(options, 0.12, 0.1, 5)),
  tailslap({ amb }, options) {
    const level = distantGain(options, 0.25, 0.04, 10);
    amb.noise("lowpass", 1800, 0.6, 0.12, level);
    amb.after(0.05).noise("lowpass", [1100, 300], 0.5, 0.45, 0.5 * level);
  },

  bear_growl({ amb }, options) {
    const v = distanceGain(options, 0.2, 0.05);
    const growl = { f0: 70, f1: 82, f2: 64, v, lp: 420, breath: 0.6 };
    growlVoice(amb.panned(clampPan(options)), { ...growl, dur: randomIn(1.4, 1.9), rough: randomIn(24, 32) });
  },
  bear_roar({ amb }, options) {
    const v = distanceGain(options, 0.32, 0.03, 15);
    const bear = amb.panned(clampPan(options));
    const chest = { f0: 90, f1: 170, f2: 105, dur: 1.9, v, rough: 32, lp: 500, lp2: 1500, breath: 0.8 };
    // The throat runs about one and a half times as high as the chest at 0.4 of its level. Its
    // breath is 0 because the chest already brings the noise.
    const throat = { f0: 135, f1: 250, f2: 150, dur: 1.8, v: 0.4 * v, rough: 37, lp: 900, lp2: 2200, breath: 0 };
    growlVoice(bear, chest);
    growlVoice(bear.after(0.02), throat);
  },
  bear_huff({ amb }, options) {
    const level = distanceGain(options, 0.3, 0.05);
    amb.repeat(2, 0.32, (huff) => huff.noise("lowpass", [500, 200], 1, 0.18, level, "brown"));
    // The second huff is over at 0.32 + 0.18 = 0.5 seconds, so this short click stands alone after
    // it.
    amb.after(0.75).noise("bandpass", 1800, 3, 0.03, 0.5 * level);
  },
  bear_swipe(cue) {
    cue.noise("bandpass", [1400, 500], 1, 0.22, 0.22);
    cue.after(0.16).noise("lowpass", 300, 1, 0.15, 0.4, "brown");
  },
  deer_snort({ amb }, options) {
    const level = distanceGain(options, 0.18, 0.05);
    amb.noise("bandpass", [900, 500], 0.9, 0.35, level);
    amb.after(0.45).noise("bandpass", [700, 400], 1, 0.2, 0.6 * level);
  },
  buck_grunt({ amb }, options) {
    const v = distanceGain(options, 0.12, 0.05);
    const grunt = { f0: 110, f1: 100, f2: 90, dur: 0.28, v, rough: 18, lp: 380, breath: 0.4 };
    // Grunts of 0.28 seconds every 0.42 leave 0.14 of silence between them.
    amb.panned(clampPan(options)).repeat(randomWhole(2, 3), 0.42, (buck) => growlVoice(buck, grunt));
  },
} satisfies Recipes;
