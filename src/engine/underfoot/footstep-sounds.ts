// What each surface sounds like: once under the heel, and once more as the foot rolls off.
// A `noise` reads: seconds, filter, Hz, Q, gain, colour, start, and the Hz that it glides to.
// A `tone` reads: seconds, wave, Hz, gain, start, and the Hz that it glides to.
import { between, countBetween, type SoundLayer, type Stride } from "./sound-layer";
import type { SurfaceInfo, SurfaceKind } from "./surfaces";

/**
 * As a Record over SurfaceKind, a table that lacks a surface does not compile, so the voices can
 * look up any `surface.kind` without a check.
 */
type SoundTable = Readonly<Record<SurfaceKind, (layer: SoundLayer, stride: Stride) => void>>;

/** Only a layer louder than this creaks, squeaks, cracks or sucks. */
const fullWeight = 0.8;

// biome-ignore format: one sound a line
export const footfallSounds: SoundTable = {
  // A thud, a swish that falls in pitch, and a few ticks. Running lengthens the swish from 0.09 to
  // 0.14 s and raises its gain by half.
  grass(layer, { pitch, level, run, surface: { wet } }) {
    layer.noise(0.05, "lowpass", 260 * pitch, 0.7, 0.05 * level, "brown");
    layer.noise(0.09 + 0.05 * run, "bandpass", 3200 * pitch, 0.6, 0.032 * level * (1 + 0.5 * run), "white",
      0, 1800 * pitch);
    // Each tick draws its own pitch and start, so that no two steps rustle alike. These pitches do
    // not follow the stride's.
    for (let tick = countBetween(2, 5); tick > 0; tick--) {
      layer.noise(0.012, "bandpass", between(4800, 7200), 2, 0.007 * level, "white", between(0, 0.12));
    }
    // Only grass wetter than 0.4 squelches: the band glides up an octave, and its gain grows with
    // the wetness.
    if (wet > 0.4) layer.noise(0.07, "bandpass", 600 * pitch, 3, 0.028 * level * wet, "brown", 0.01, 1200 * pitch);
  },
  leaves(layer, { pitch, level, run, surface: { wet } }) {
    layer.noise(0.05, "lowpass", 230 * pitch, 0.7, 0.04 * level, "brown");
    layer.noise(0.16, "bandpass", 2800 * pitch, 0.5, 0.026 * level, "white", 0, 1500 * pitch);
    // A walking heel asks for 12 to 22 grains, a running one for 18 to 28 over a slightly longer
    // time. Leaves wetter than 0.5 keep their grains but at 0.4 of the gain.
    layer.crackle({ grains: (between(12, 22) + 6 * run) * level, over: 0.2 + 0.05 * run, seconds: [0.008, 0.022],
      hz: [2000 * pitch, 6500 * pitch], q: [1.5, 3.5], gain: 0.026 * (wet > 0.5 ? 0.4 : 1), skew: 1.5 });
  },
  dirt(layer, { pitch, level }) {
    layer.noise(0.06, "lowpass", 520 * pitch, 0.8, 0.075 * level, "brown");
    layer.noise(0.045, "bandpass", 1600 * pitch, 1.2, 0.016 * level, "white", 0.006, 900 * pitch);
  },
  mud(layer, { pitch, level, surface: { wet } }) {
    layer.noise(0.07, "lowpass", 380 * pitch, 0.8, 0.07 * level, "brown");
    // Rises from 320 to 950 Hz. Even dry mud keeps half of this gain, and `wet` brings the other
    // half.
    layer.noise(0.12, "bandpass", 320 * pitch, 6, 0.055 * level * (0.5 + 0.5 * wet), "brown", 0.01, 950 * pitch);
    // The heel of a step has level 1 in every gait, since the gait's loudness sits on the bus. The
    // second heel of a landing has exactly 0.8 and stops here, so one landing sucks only once.
    if (level <= fullWeight) return;
    // The boot pulling free, well after the thud. These gains follow `wet` alone, as the level has
    // done its part in the test above.
    layer.noise(0.11, "bandpass", 950 * pitch, 5, 0.032 * wet, "brown", 0.17, 360 * pitch);
    layer.tone(0.035, "sine", 520 * pitch, 0.008 * wet, 0.26, 950 * pitch);
  },
  gravel(layer, { pitch, level, run }) {
    layer.noise(0.05, "lowpass", 300 * pitch, 0.8, 0.05 * level, "brown");
    layer.crackle({ grains: (between(10, 17) + 4 * run) * level, over: 0.08 + 0.03 * run, seconds: [0.006, 0.018],
      hz: [1500 * pitch, 4500 * pitch], q: [2, 4], gain: 0.04, skew: 1.3 });
  },
  // Water moves the sound from hiss to thud: at `wet` 1 the thud gains 30 percent, while the hiss
  // falls from 0.028 to 0.0098.
  sand(layer, { pitch, level, surface: { wet } }) {
    layer.noise(0.08, "lowpass", 220 * pitch, 0.7, 0.06 * level * (1 + 0.3 * wet), "brown");
    layer.noise(0.14, "lowpass", 1400 * pitch, 0.5, 0.028 * level * (1 - 0.65 * wet), "white", 0, 600 * pitch);
  },
  wood(layer, { pitch, level, surface: { hollow } }) {
    layer.noise(0.012, "bandpass", 2200 * pitch, 1.5, 0.045 * level, "white");
    // Hollow wood booms lower and longer: 140 Hz for 0.16 s, against 210 Hz for 0.09 s on solid
    // wood.
    if (hollow) {
      layer.noise(0.16, "bandpass", 140 * pitch, 5, 0.1 * level, "brown");
      layer.tone(0.14, "sine", 95 * pitch, 0.03 * level, 0, 80 * pitch);
    } else {
      layer.noise(0.09, "bandpass", 210 * pitch, 3.5, 0.1 * level, "brown");
      layer.tone(0.07, "sine", 132 * pitch, 0.03 * level, 0, 115 * pitch);
    }
    // Drawn once, because the glide must end at 1.12 times the same pitch that it starts from.
    const creak = between(170, 260);
    if (level > fullWeight && Math.random() < 0.12) layer.tone(0.16, "triangle", creak, 0.006, 0.03, 1.12 * creak);
  },
  stone(layer, { pitch, level, surface: { grit } }) {
    layer.noise(0.014, "bandpass", 3000 * pitch, 1.2, 0.055 * level, "white");
    layer.noise(0.04, "lowpass", 320 * pitch, 0.8, 0.055 * level, "brown");
    // Only whether there is grit counts, not how much. Its grains keep their number at a lower
    // level and just get quieter.
    if (grit) {
      layer.crackle({ grains: countBetween(3, 5), over: 0.05, seconds: [0.005, 0.012],
        hz: [3500, 6000], q: [2, 3], gain: 0.01 * level });
    } else {
      layer.noise(0.05, "highpass", 3500, 0.7, 0.006 * level, "white", 0.01);
    }
  },
  tile(layer, { pitch, level }) {
    layer.noise(0.012, "bandpass", 3400 * pitch, 1.4, 0.055 * level, "white");
    layer.noise(0.035, "lowpass", 360 * pitch, 0.8, 0.045 * level, "brown");
    layer.tone(0.05, "sine", between(1900, 2500) * pitch, 0.005 * level, 0.002);
    // A second, softer click, 24 ms in, when the first has been over for 12 ms.
    layer.noise(0.01, "bandpass", 2600 * pitch, 1.2, 0.016 * level, "white", 0.024);
  },
  carpet(layer, { pitch, level }) {
    layer.noise(0.07, "lowpass", 300 * pitch, 0.7, 0.05 * level, "brown");
    layer.noise(0.08, "bandpass", 1200 * pitch, 0.5, 0.008 * level, "white", 0.01);
  },
  metal(layer, { pitch, level }) {
    // Both tones share this one draw, so their interval holds from step to step. A ring of 400 Hz
    // sinks to 392 under an overtone of 1104, which is no whole multiple of it.
    const ring = between(360, 420) * pitch;
    layer.noise(0.01, "bandpass", 3500 * pitch, 1.5, 0.05 * level, "white");
    layer.noise(0.04, "lowpass", 280 * pitch, 0.8, 0.05 * level, "brown");
    layer.tone(0.22, "sine", ring, 0.016 * level, 0, 0.98 * ring);
    layer.tone(0.14, "sine", 2.76 * ring, 0.009 * level);
  },
  snow(layer, { pitch, level, run, surface }) {
    // Deeper snow sounds longer, lower and louder. A depth of 0.1 gives 0.4 here, and so a thump
    // of 0.148 s below 224 Hz with a gain of 0.053 before pitch and level.
    const deep = snowDeepness(surface);
    layer.noise(0.1 + 0.12 * deep, "lowpass", (260 - 90 * deep) * pitch, 0.7, (0.035 + 0.045 * deep) * level, "brown");
    // The crunch. From a dusting to deep snow a walking heel goes from 16 to 24 grains within 0.1
    // s to 42 to 50 within 0.26 s, and their band sinks.
    layer.crackle({ grains: (between(16, 24) + 26 * deep + 6 * run) * level, over: 0.1 + 0.16 * deep,
      seconds: [0.008, 0.024], hz: [(700 - 150 * deep) * pitch, (2600 - 700 * deep) * pitch], q: [1.4, 3],
      gain: 0.032, colour: "brown", skew: 0.8 });
    // A sparser layer of shorter, higher grains over the crunch, 10 ms behind it.
    layer.crackle({ grains: between(5, 10) * level, over: 0.08 + 0.1 * deep, seconds: [0.005, 0.012],
      hz: [2500 * pitch, 4200 * pitch], q: [2, 4], gain: 0.012, skew: 0.9, at: 0.01 });
    const squeaks = surface.cold && level > fullWeight && Math.random() < 0.35;
    // The high Q makes this noise whistle almost like a tone. Start and end are drawn apart, so a
    // squeak may rise or fall.
    if (squeaks) layer.noise(0.06, "bandpass", between(1100, 1400), 12, 0.03, "white", 0.05, between(900, 1200));
  },
  ice(layer, { pitch, level }) {
    layer.noise(0.008, "bandpass", 3800 * pitch, 2, 0.055 * level, "white");
    layer.noise(0.035, "lowpass", 240 * pitch, 0.8, 0.045 * level, "brown");
    layer.tone(0.05, "sine", 2300 * pitch, 0.005 * level, 0.002, 2200 * pitch);
    layer.tone(0.03, "sine", 3700 * pitch, 0.0025 * level, 0.002);
    const cracks = level > fullWeight && Math.random() < 0.04;
    // A long tone that drops steeply. It ends 0.45 s after its layer starts, and the tests want
    // each sound of a step over within half a second.
    if (cracks) layer.tone(0.4, "sine", between(1000, 1400), 0.006, 0.05, between(250, 350));
  },
  water(layer, { pitch, level, surface: { depth } }) {
    // Deeper water splashes longer and louder: a depth of 0.2 gives 0.25 s at a gain of 0.07,
    // before the level.
    layer.noise(0.22 + 0.15 * depth, "lowpass", 1800 * pitch, 0.6, (0.06 + 0.05 * depth) * level, "white",
      0, 380 * pitch);
    layer.noise(0.18, "bandpass", 700 * pitch, 1.2, 0.035 * level, "brown", 0.04, 450 * pitch);
    for (let bubble = countBetween(2, 4); bubble > 0; bubble--) {
      // Kept in a variable, as each bubble rises to 1.8 times its own pitch, for example from 500
      // to 900 Hz.
      const hz = between(300, 700) * pitch;
      layer.tone(between(0.025, 0.05), "sine", hz, 0.007 * level, 0.03 + between(0, 0.18), 1.8 * hz);
    }
  },
};

// biome-ignore format: one sound a line
export const footRollSounds: SoundTable = {
  // Sweeps upward, where the swish under the heel falls. In this table footstepVoice passes a
  // level of 0.65, or 0.5 when crouching, and landingVoice does not use it.
  grass(layer, { pitch, level, run }) {
    layer.noise(0.11, "bandpass", 2400 * pitch, 0.5, 0.026 * level * (1 + 0.4 * run), "white", 0, 4200 * pitch);
  },
  leaves(layer, { pitch, level }) {
    layer.crackle({ grains: between(6, 12) * level, over: 0.1, seconds: [0.008, 0.02],
      hz: [2500 * pitch, 6000 * pitch], q: [1.5, 3], gain: 0.018 });
  },
  dirt(layer, { pitch, level }) {
    layer.noise(0.07, "bandpass", 1100 * pitch, 0.9, 0.022 * level, "white", 0, 700 * pitch);
  },
  mud(layer, { pitch, level }) {
    layer.noise(0.06, "lowpass", 420 * pitch, 1, 0.03 * level, "brown");
  },
  gravel(layer, { pitch, level }) {
    layer.crackle({ grains: between(6, 11) * level, over: 0.07, seconds: [0.006, 0.016],
      hz: [1700 * pitch, 4000 * pitch], q: [2, 4], gain: 0.026 });
  },
  sand(layer, { pitch, level, surface: { wet } }) {
    // Wet sand hisses less here too: at `wet` 1 only 0.4 of the gain is left.
    layer.noise(0.12, "bandpass", 900 * pitch, 0.6, 0.02 * level * (1 - 0.6 * wet), "white", 0, 500 * pitch);
  },
  wood(layer, { pitch, level, surface: { hollow } }) {
    layer.noise(0.01, "bandpass", 2000 * pitch, 1.5, 0.018 * level, "white");
    // Hollow wood is the lower one again, in keeping with the heel.
    layer.noise(0.06, "bandpass", (hollow ? 150 : 240) * pitch, 3, 0.045 * level, "brown");
  },
  stone(layer, { pitch, level }) {
    layer.noise(0.025, "bandpass", 2000 * pitch, 1, 0.026 * level, "white");
  },
  tile(layer, { pitch, level }) {
    layer.noise(0.02, "bandpass", 2400 * pitch, 1.2, 0.024 * level, "white");
  },
  carpet(layer, { pitch, level }) {
    layer.noise(0.06, "lowpass", 340 * pitch, 0.7, 0.022 * level, "brown");
  },
  metal(layer, { pitch, level }) {
    layer.noise(0.012, "bandpass", 3000 * pitch, 1.5, 0.025 * level, "white");
    // A fixed pitch, since the ring drawn for the heel is not passed on to the roll.
    layer.tone(0.1, "sine", 440 * pitch, 0.006 * level);
  },
  snow(layer, { pitch, level, surface }) {
    const deep = snowDeepness(surface);
    // The count has no random part: at a level of 0.65 it is 5.2 for a dusting and 11.7 for deep
    // snow.
    layer.crackle({ grains: (8 + 10 * deep) * level, over: 0.07 + 0.06 * deep, seconds: [0.008, 0.02],
      hz: [800 * pitch, 2400 * pitch], q: [1.4, 3], gain: 0.022, colour: "brown", skew: 0.9 });
  },
  ice(layer, { pitch, level }) {
    layer.noise(0.008, "bandpass", 3600 * pitch, 2, 0.03 * level, "white");
  },
  water(layer, { pitch, level, surface: { depth } }) {
    // The 0.06 s come on top of the roll's own delay, so at a walk the drip starts 0.11 s after
    // the heel at the earliest.
    layer.noise(0.15, "bandpass", 1200 * pitch, 0.8, (0.025 + 0.02 * depth) * level, "white", 0.06, 2400 * pitch);
  },
};

/** 0 for a dusting, 1 from a quarter of a block on. */
function snowDeepness({ depth }: SurfaceInfo): number {
  // A depth of 0.1 gives 0.4. The cap keeps the pitches, lengths and gains built on it within
  // their range in deeper snow.
  return Math.min(1, depth / 0.25);
}
