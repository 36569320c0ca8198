// The sounds of the interface: windows, money, news and fanfares.

import type { Recipes } from "./cue";

// biome-ignore format: table
const trophyNotes = [[0, 523], [0.14, 659], [0.28, 784], [0.46, 1047]] as const;

export const interfaceSounds = {
  click: (cue) => cue.tone("triangle", [1200, 900], 0.04, 0.04),
  deny: (cue) => cue.tone("square", [220, 180], 0.12, 0.04),
  pickup: (cue) => cue.tone("triangle", [620, 1040], 0.07, 0.05),
  coin(cue) {
    cue.tone("square", 988, 0.07, 0.06);
    // The second note starts just as the first ends, so the two join without a gap.
    cue.after(0.07).tone("square", 1319, 0.16, 0.06);
  },
  sleep(cue) {
    cue.tone("sine", 523, 0.6, 0.05);
    cue.after(0.3).tone("sine", 392, 0.8, 0.05);
  },
  news(cue) {
    cue.tone("sine", 880, 0.08, 0.035);
    cue.after(0.09).tone("sine", 1175, 0.12, 0.03);
  },
  alarm: (cue) => cue.repeat(3, 0.25, (beep) => beep.tone("square", [740, 560], 0.18, 0.035)),
  ribbon(cue) {
    cue.run("square", [784, 988, 1175, 1568], 0.09, 0.12, 0.035);
    // The run's last note starts at 0.27 seconds and ends at 0.39, so this longer one repeats its
    // pitch right after it.
    cue.after(0.4).tone("triangle", 1568, 0.5, 0.05);
  },
  trophy(cue) {
    for (const [delay, hz] of trophyNotes) {
      cue.after(delay).tone("triangle", hz, 0.5, 0.05);
      // A quiet octave above each note brightens it and dies away sooner.
      cue.after(delay).tone("sine", 2 * hz, 0.3, 0.015);
    }
    // With a spacing of 0 the run becomes a chord. It enters with the last of `trophyNotes`, at
    // 0.46 seconds, and outlasts it; a change to that delay must be made here too.
    cue.after(0.46).run("sine", [392, 523, 659], 0, 1.4, 0.03);
  },
  ui_open(cue) {
    cue.noise("bandpass", [3000, 1600], 0.8, 0.12, 0.03);
    cue.after(0.03).tone("sine", 660, 0.12, 0.018);
  },
  ui_close(cue) {
    cue.noise("bandpass", [2200, 1200], 0.8, 0.1, 0.025);
    cue.after(0.02).tone("sine", 495, 0.1, 0.014);
  },
  page: (cue) => cue.noise("bandpass", [3500, 1800], 0.6, 0.2, 0.04),
} satisfies Recipes;
