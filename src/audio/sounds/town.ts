// The sounds of the town and of the sky above it.

import { randomIn } from "../../core/chance";
import { clamp } from "../../core/math";
import type { Recipes } from "./cue";
import { clampPan, distanceGain } from "./cue";

/** Metres a second. */
const speedOfSound = 340;

/** Each partial of the town hall's bell: its ratio to the stroke's pitch, its level, and the seconds that it rings. */
// biome-ignore format: table
const bellPartials = [
  [0.5, 0.55, 4.5], [1, 1, 3.6], [1.19, 0.5, 2.6], [1.5, 0.3, 2.1], [2, 0.42, 1.9], [2.52, 0.18, 1.3], [3.01, 0.12, 0.9],
] as const;

const weddingChime = [784, 659, 523, 392, 523, 659, 784, 1047];

export const townAndSkySounds = {
  horn(cue) {
    cue.tone("square", 392, 0.35, 0.05);
    cue.tone("square", 494, 0.35, 0.04);
  },
  car_pass(cue, options) {
    const level = distanceGain(options, 0.07, 0.08, 6) * (options.vol ?? 1);
    const road = cue.into(cue.graph.panned(clampPan(options), cue.graph.amb));
    road.noise("lowpass", [280, 900], 0.7, 0.9, level, "brown");
    road.after(0.75).noise("lowpass", [900, 220], 0.7, 1.1, 0.9 * level, "brown");
    road.after(0.5).noise("bandpass", [1800, 700], 0.8, 1.2, 0.25 * level);
  },
  bell({ amb }, options) {
    const { vol = 1, n = 1, peal } = options;
    const level = distanceGain(options, 0.08, 0.006, 100) * vol;
    // Noon's twelve strokes must be over well before the game's next hour, half a minute on.
    amb.panned(clampPan(options)).repeat(n, peal ? 0.85 : 1.2, (stroke, k) => {
      const hz = !peal ? 220 : k % 2 ? 330 : 262;
      for (const [ratio, share, seconds] of bellPartials) stroke.tone("sine", hz * ratio, seconds, level * share);
      stroke.noise("bandpass", 2400, 2, 0.04, 0.4 * level);
    });
  },
  bells(cue) {
    cue.repeat(weddingChime.length, 0.32, (stroke, k) => {
      stroke.tone("sine", weddingChime[k], 1.2, 0.05);
      stroke.tone("sine", 2.01 * weddingChime[k], 0.6, 0.012);
    });
  },
  cheer(cue) {
    cue.repeat(4, 0.08, (shout, k) => shout.noise("bandpass", [900 + 350 * k, 300], 0.7, 0.7, 0.07));
    cue.after(0.1).run("triangle", [523, 659, 784], 0.07, 0.25, 0.03);
  },
  whistle(cue, options) {
    const level = distanceGain(options, 0.06, 0.02, 20);
    const warden = cue.panned(clampPan(options));
    warden.tone("sine", [2300, 2500], 0.35, level);
    warden.after(0.42).tone("sine", [2500, 2200], 0.5, level);
  },
  thunder({ amb }, { dist = randomIn(300, 2800) }) {
    const level = clamp(0.5 / (1 + dist / 600), 0.05, 0.5);
    const heard = amb.after(Math.min(4, dist / speedOfSound));
    if (dist < 700) heard.noise("highpass", 1500, 0.7, 0.25, 0.5 * level);
    for (let k = 0; k < 4; k++) {
      const rumble = heard.after(k * randomIn(0.4, 1));
      rumble.noise("lowpass", [randomIn(180, 340), 60], 0.7, randomIn(1.2, 2.7), level * (1 - 0.18 * k), "brown");
    }
  },
} satisfies Recipes;
