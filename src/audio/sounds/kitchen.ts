// The sounds of cooking.

import { randomIn } from "../../core/chance";
import type { Cue, Recipes } from "./cue";

export const kitchenSounds = {
  sizzle(cue) {
    cue.noise("highpass", [2600, 4200], 0.6, 1.6, 0.05);
    // A spacing of 0 puts the 14 cues at one moment, and the random delay then scatters them. The
    // latest pop ends by 1.52 seconds, within the 1.6 of the hiss.
    cue.repeat(14, 0, (pan) => pop(pan.after(randomIn(0, 1.5)), randomIn(0.05, 0.1)));
  },
  simmer(cue) {
    cue.repeat(9, 0.17, (bubble) => {
      // The shift loosens the even beat of 0.17 seconds, yet a bubble ends by 0.08 + 0.06 = 0.14,
      // before the next can begin.
      bubble.after(randomIn(0, 0.08)).tone("sine", [randomIn(180, 340), randomIn(420, 620)], 0.06, 0.025);
    });
    cue.noise("lowpass", [700, 300], 0.7, 0.8, 0.04, "brown");
  },
  chop(cue) {
    cue.noise("bandpass", 1900, 1.2, 0.05, 0.13);
    cue.tone("triangle", [420, 250], 0.07, 0.05);
  },
  stir(cue) {
    cue.noise("bandpass", [800, 400], 0.8, 0.32, 0.06, "brown");
    cue.after(0.05).noise("bandpass", 2400, 1.5, 0.2, 0.012);
  },
  flip(cue) {
    cue.noise("lowpass", 700, 1, 0.07, 0.12, "brown");
    // The thump is over after 0.07 seconds; the pops, scattered as in `sizzle`, start from 0.12
    // on.
    cue.repeat(8, 0, (pan) => pop(pan.after(randomIn(0.12, 0.62)), randomIn(0.06, 0.1)));
  },
  oven(cue) {
    cue.tone("square", [170, 120], 0.1, 0.025);
    cue.noise("bandpass", 1300, 2, 0.12, 0.1);
    cue.after(0.02).tone("sine", [900, 880], 0.3, 0.012);
  },
  ding(cue) {
    cue.tone("sine", 1320, 0.6, 0.03);
    cue.after(0.09).tone("sine", 1760, 0.7, 0.022);
  },
  scorch(cue) {
    cue.noise("highpass", [1800, 900], 0.5, 1.2, 0.07);
    cue.tone("sawtooth", [110, 80], 0.4, 0.015);
  },
  plate(cue) {
    cue.tone("sine", [2100, 2050], 0.35, 0.03);
    cue.tone("sine", [3350, 3300], 0.25, 0.015);
    cue.noise("bandpass", 2500, 2, 0.04, 0.05);
  },
} satisfies Recipes;

/** A drop of fat that bursts. */
function pop(cue: Cue, peak: number): void {
  // The centre is drawn for each call, so no two pops in a row need sound alike.
  cue.noise("bandpass", randomIn(3000, 6000), 3, 0.02, peak);
}
