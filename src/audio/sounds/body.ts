// The sounds of the farmer's own body.

import { randomIn } from "../../core/chance";
import type { Recipes } from "./cue";

export const bodySounds = {
  // Hard ground lets through more of the high end but at a lower peak, a sharp tap against a dull
  // thud.
  step: (cue, { hard }) => cue.noise("lowpass", hard ? 2200 : 800, 0.9, 0.05, hard ? 0.06 : 0.09, "brown"),
  jump: (cue) => cue.noise("lowpass", 700, 0.7, 0.06, 0.06, "brown"),
  splash: (cue) => cue.noise("lowpass", [1500, 400], 0.5, 0.4, 0.2),
  // `len` stretches the time and `vol` scales the peak. The defaults also stand in for values that
  // `playNamed` has set to undefined.
  skate: (cue, { len = 1, vol = 1 }) => cue.noise("bandpass", [3200, 1800], 2.2, 0.5 * len, 0.035 * vol),
  cough(cue) {
    cue.repeat(2, 0.22, (hack) => {
      hack.noise("bandpass", [700, 400], 1.2, 0.14, 0.22);
      hack.tone("sawtooth", [160, 110], 0.12, 0.03);
    });
  },
  sneeze(cue) {
    cue.noise("bandpass", [900, 600], 1, 0.25, 0.08);
    // The intake of breath ends at 0.25 seconds; the short pause before 0.32 sets off the burst.
    cue.after(0.32).noise("highpass", 2500, 0.8, 0.12, 0.28);
    cue.after(0.32).tone("sawtooth", [300, 160], 0.1, 0.03);
  },
  shiver: (cue) => cue.repeat(6, 0.045, (chatter) => chatter.tone("square", randomIn(95, 115), 0.03, 0.012)),
  eat(cue) {
    cue.repeat(3, 0.2, (bite) => bite.noise("bandpass", randomIn(1100, 1600), 1.5, 0.07, 0.12));
    cue.after(0.65).tone("sine", [300, 200], 0.08, 0.02);
  },
  hurt(cue) {
    cue.noise("lowpass", 400, 1, 0.12, 0.45, "brown");
    cue.after(0.02).tone("sawtooth", [220, 150], 0.18, 0.04);
  },
  heartbeat(cue, { vol = 1 }) {
    cue.tone("sine", [62, 45], 0.12, 0.3 * vol);
    // The second beat is lower and has 0.7 of the first one's peak: 0.3 and then 0.21 at full
    // volume.
    cue.after(0.22).tone("sine", [58, 42], 0.12, 0.7 * 0.3 * vol);
  },
} satisfies Recipes;
