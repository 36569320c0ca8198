// The sounds of rod, line and fish, each a short recipe of tones and filtered noise.

import type { AudioApi, FilterKind, WaveKind } from "../../api/audio";

export type FishingAudio = Pick<AudioApi, "ctx" | "tone" | "noise" | "play">;

/** The engine's synthesizer, with times counted from the sound's start. */
interface Voice {
  audio: FishingAudio;
  tone(wave: WaveKind, hz: number, endHz: number | undefined, seconds: number, gain: number, after?: number): void;
  noise(seconds: number, filter: FilterKind, hz: number, q: number, gain: number, endHz?: number, after?: number): void;
}

const recipes = {
  cast: ({ noise }, volume) => noise(0.35, "bandpass", 2400, 1.2, 0.08 * volume, 900),
  plop({ tone, noise }, volume) {
    tone("sine", 520, 160, 0.12, 0.09 * volume);
    noise(0.18, "lowpass", 1400, 0.7, 0.07 * volume, 500, 0.02);
  },
  nibble: ({ tone }, volume) => tone("sine", 700, 500, 0.05, 0.03 * volume),
  bite({ tone, noise }) {
    tone("sine", 380, 120, 0.2, 0.12);
    noise(0.25, "lowpass", 1200, 0.8, 0.12, 300);
  },
  reel: ({ tone }, volume) => tone("square", 2600 + 300 * Math.random(), undefined, 0.012, 0.012 * volume),
  drag: ({ noise }, volume) => noise(0.09, "bandpass", 3200 + 600 * Math.random(), 3, 0.05 * volume),
  splash: ({ audio }) => audio.play("splash"),
  snap({ tone, noise }) {
    tone("square", 1800, 300, 0.09, 0.06);
    noise(0.08, "highpass", 3000, 0.7, 0.08);
  },
  land: ({ audio }) => audio.play("harvest"),
  fanfare({ tone }) {
    for (const [index, hz] of [523, 659, 784, 1047].entries())
      tone("triangle", hz, undefined, 0.22, 0.06, 0.11 * index);
  },
  loon: ({ audio }) => audio.play("loon_wail", { dist: 60 + 80 * Math.random() }),
  grunt({ tone }) {
    for (const [index, hz] of [95, 89, 83].entries()) tone("square", hz, 70, 0.14, 0.035, 0.17 * index);
  },
} satisfies Record<string, (voice: Voice, volume: number) => void>;

export type FishingSound = keyof typeof recipes;

/** Silent until the page may make sound. `delay` is in seconds. */
export function playFishingSound(audio: FishingAudio, name: FishingSound, volume: number, delay: number): void {
  if (audio.ctx?.state !== "running") return;
  const start = audio.ctx.currentTime + delay;
  const voice: Voice = {
    audio,
    tone: (wave, hz, endHz, seconds, gain, after = 0) =>
      audio.tone(wave, hz, endHz, seconds, gain, undefined, start + after),
    noise: (seconds, filter, hz, q, gain, endHz, after = 0) =>
      audio.noise(seconds, filter, hz, q, gain, undefined, undefined, start + after, endHz),
  };
  try {
    recipes[name](voice, volume);
  } catch {
    // A sound that the device refuses must not cost the player the fish.
  }
}
