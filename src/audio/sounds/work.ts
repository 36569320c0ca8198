// The sounds of work: in the field, with tools, at the wheel and with the rifle.

import { randomIn } from "../../core/chance";
import type { Recipes } from "./cue";
import { distanceGain, distantGain } from "./cue";

export const workSounds = {
  till(cue) {
    cue.noise("lowpass", 900, 0.8, 0.16, 0.35, "brown");
    cue.tone("sine", [140, 70], 0.12, 0.2);
  },
  water: (cue) => cue.noise("bandpass", [2500, 1200], 0.8, 0.5, 0.14),
  plant(cue) {
    cue.noise("lowpass", 600, 1, 0.08, 0.2, "brown");
    cue.tone("sine", [520, 380], 0.07, 0.05);
  },
  harvest(cue) {
    cue.noise("highpass", 2500, 0.7, 0.1, 0.12);
    cue.tone("triangle", [660, 880], 0.09, 0.08);
    cue.after(0.07).tone("triangle", 990, 0.12, 0.05);
  },
  harvest2(cue) {
    cue.noise("lowpass", 900, 0.8, 0.08, 0.2, "brown");
    cue.after(0.05).run("triangle", [660, 830, 990], 0.06, 0.14, 0.07);
  },
  harvest3(cue) {
    cue.noise("lowpass", 900, 0.8, 0.08, 0.22, "brown");
    cue.after(0.05).run("triangle", [660, 830, 990, 1320], 0.07, 0.18, 0.075);
    cue.after(0.3).repeat(5, 0.05, (sparkle, k) => sparkle.tone("sine", 2200 + 330 * k, 0.09, 0.02));
  },
  giant(cue) {
    cue.noise("lowpass", 300, 0.8, 0.35, 0.45, "brown");
    cue.tone("sine", [90, 45], 0.4, 0.2);
    cue.after(0.25).run("triangle", [523, 659, 784, 1047], 0.1, 0.3, 0.07);
    cue.after(0.7).tone("triangle", 1047, 0.6, 0.06);
  },
  milk: (cue) => cue.noise("bandpass", [1400, 700], 2, 0.25, 0.12),

  wood_chop(cue, { vol = 1 }) {
    cue.noise("bandpass", randomIn(900, 1200), 1.4, 0.07, 1.2 * vol, "brown");
    cue.tone("triangle", [180, 120], 0.06, 0.24 * vol);
  },
  dig(cue, { vol = 1 }) {
    cue.noise("lowpass", randomIn(1400, 2000), 0.9, 0.08, 0.22 * vol);
    cue.tone("square", [randomIn(900, 1100), 700], 0.03, 0.012 * vol);
  },
  break(cue) {
    cue.noise("lowpass", 1100, 0.7, 0.18, 0.3, "brown");
    cue.noise("highpass", 3000, 0.7, 0.1, 0.05);
  },
  fell(cue) {
    cue.tone("sawtooth", [90, 55], 0.7, 0.03);
    cue.after(0.55).noise("lowpass", [2200, 300], 0.6, 1.1, 0.28);
    cue.after(1.4).noise("lowpass", 200, 0.8, 0.35, 0.5, "brown");
  },
  place(cue) {
    cue.noise("lowpass", 900, 1, 0.06, 0.3, "brown");
    cue.tone("triangle", [200, 140], 0.05, 0.05);
  },
  auger(cue) {
    cue.repeat(7, 0.17, (turn, k) => {
      turn.noise("bandpass", [k % 2 ? 2000 : 1500, 600], 1.6, 0.16, 0.2);
      turn.tone("sawtooth", [110, 95], 0.14, 0.025);
    });
    cue.after(1.2).noise("lowpass", [900, 200], 0.6, 0.35, 0.25);
  },

  door(cue) {
    cue.tone("square", [160, 120], 0.05, 0.05);
    cue.after(0.18).tone("square", [150, 110], 0.05, 0.05);
  },
  engine_start(cue) {
    cue.noise("lowpass", 400, 1.2, 0.6, 0.3, "brown");
    cue.tone("sawtooth", [40, 70], 0.7, 0.05);
  },
  paddle(cue) {
    cue.noise("lowpass", [900, 300], 0.7, 0.3, 0.1);
    cue.after(0.15).noise("bandpass", 500, 1, 0.25, 0.06, "brown");
  },

  shot(cue) {
    cue.noise("lowpass", 5200, 0.6, 0.09, 0.55);
    cue.noise("lowpass", [700, 180], 0.6, 0.5, 0.25, "brown");
    cue.after(0.35).noise("lowpass", [500, 150], 0.6, 0.9, 0.06, "brown");
  },
  shot_far({ amb }, options) {
    const level = distantGain(options, 0.12, 0.01, 200);
    amb.noise("lowpass", [600, 160], 0.6, 0.5, level, "brown");
    amb.after(0.4).noise("lowpass", [400, 120], 0.6, 0.8, 0.35 * level, "brown");
  },
  bolt(cue) {
    cue.tone("square", [900, 700], 0.03, 0.03);
    cue.after(0.12).noise("bandpass", 2400, 2, 0.06, 0.08);
    cue.after(0.3).tone("square", [1100, 800], 0.03, 0.03);
  },
  hit(cue, options) {
    const level = distanceGain(options, 0.35, 0.004, 80);
    cue.noise("lowpass", 600, 1, 0.08, level, "brown");
    cue.tone("sine", [90, 50], 0.1, 0.4 * level);
  },
} satisfies Recipes;
