// What is recorded: every named sound, the animal calls, a step on each surface, the beds in several weathers, the
// motor, and a whole piece of music for each mood.

import type { SoundName, SoundscapeInput } from "../../src/api/audio";
import type { AudioEngine } from "../../src/audio/audio-engine";
import { birdSongs, cricketCall, frogCall } from "../../src/audio/calls";
import type { SoundGraph } from "../../src/audio/graph";
import type { MusicScene } from "../../src/audio/music/mood";
import { summerEvening } from "../../src/audio/music/mood";
import { Cue } from "../../src/audio/sounds/cue";
import { namedSounds } from "../../src/audio/sounds/named-sounds";
import { clamp } from "../../src/core/math";
import { footfallSounds } from "../../src/engine/underfoot/footstep-sounds";
import { footstepVoice } from "../../src/engine/underfoot/footstep-voices";
import type { SurfaceKind } from "../../src/engine/underfoot/surfaces";

export interface Take {
  seconds: number;
  /** Called at once, and then ten times a second with the time where `runs` is set. */
  play(audio: AudioEngine, graph: SoundGraph, time: number): void;
  runs?: boolean;
}

// biome-ignore format: table
const stillDusk: SoundscapeInput = {
  windSpeed: 0, rain: 0, day: 0.4, aqi: 200, height: 2, indoors: false, industrialDist: 999, underwater: false,
  mode: "farmer", hour: 18, season: 1, warm: false, lightning: 0, nearWater: 0,
};

const weathers: Record<string, Partial<SoundscapeInput>> = {
  calm: {},
  gale: { windSpeed: 14 },
  rain: { windSpeed: 4, rain: 8 },
  indoors: { windSpeed: 4, rain: 8, indoors: true },
  underwater: { windSpeed: 4, nearWater: 1, underwater: true },
  shore: { windSpeed: 4, nearWater: 1 },
  plant: { industrialDist: 0 },
};

const moods: Record<string, Partial<MusicScene>> = {
  morning: { hour: 7 },
  day: { hour: 13 },
  evening: { hour: 18 },
  night: { hour: 23 },
  rain: { hour: 13, rain: 2 },
  winter: { hour: 13, season: 3 },
};

// biome-ignore format: table
const ground = { label: "", block: 0, blockName: "", depth: 0.2, wet: 0, hollow: false, brush: false, snowCover: 0, cold: true, grit: 0 };

export function listTakes(): Map<string, Take> {
  const takes = new Map<string, Take>();
  const once = (name: string, seconds: number, play: Take["play"]) => takes.set(name, { seconds, play });
  const running = (name: string, seconds: number, play: Take["play"]) => takes.set(name, { seconds, play, runs: true });

  for (const name of Object.keys(namedSounds) as SoundName[]) once(name, 10, (audio) => audio.play(name, { dist: 1 }));
  once("bell_noon", 19, (audio) => audio.play("bell", { dist: 1, n: 12 }));
  once("bell_peal", 17, (audio) => audio.play("bell", { dist: 1, n: 14, peal: true }));
  for (const [name, sing] of Object.entries(birdSongs)) once(`call_${name}`, 2, (_, graph) => sing(new Cue(graph).amb));
  once("call_frog", 1, (_, graph) => frogCall(graph));
  once("call_cricket", 1, (_, graph) => cricketCall(graph));
  for (const kind of Object.keys(footfallSounds) as SurfaceKind[]) {
    once(`foot_${kind}`, 1.5, (audio) => footstepVoice(audio, { ...ground, kind }));
  }

  for (const [name, weather] of Object.entries(weathers)) {
    running(`bed_${name}`, 12, (audio) => audio.update(0.1, { ...stillDusk, ...weather }));
  }
  running("motor", 12, (audio, _, time) => audio.engine(time < 9, clamp(4 * (time - 2), 0, 24), Number(time > 2)));
  for (const [name, mood] of Object.entries(moods)) {
    running(`music_${name}`, 110, ({ music }, _, time) => {
      if (!music) return;
      if (!music.piece) music.gapUntil = time === 0 ? 0 : Infinity;
      music.tick({ ...summerEvening, ...mood });
    });
  }
  return takes;
}
