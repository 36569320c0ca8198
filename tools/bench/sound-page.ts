// The part of the sound's benchmark that runs in the browser: a wet morning on a busy street by the lake.

import type { SoundscapeInput } from "../../src/api/audio";
import { AudioEngine } from "../../src/audio/audio-engine";
import { summerEvening } from "../../src/audio/music/mood";
import type { StormGame } from "../../src/audio/storm";
import { Storm } from "../../src/audio/storm";
import type { TownSoundsGame } from "../../src/audio/town-sounds";
import { TownSounds } from "../../src/audio/town-sounds";
import { World } from "../../src/core/world/world";
import { createSim } from "../../src/sim/assembly/create-sim";
import { type Figure, timed } from "./figures";

const frames = 3000;

// biome-ignore format: table
const morning: SoundscapeInput = {
  windSpeed: 8, rain: 0.5, day: 1, aqi: 20, height: 2, indoors: false, industrialDist: 100, underwater: false,
  mode: "farmer", hour: 8, season: 0, warm: true, lightning: 0, nearWater: 1,
};

async function measureSound(): Promise<Figure[]> {
  const device = timed(() => new AudioContext().close());
  const audio = new AudioEngine();
  const press = timed(() => audio.start());
  await audio.ctx?.resume();
  await new Promise((resolve) => setTimeout(resolve, 500));
  const { music } = audio;
  if (!music || !audio.running) throw new Error("The sound did not start.");

  const game = {
    audio,
    mode: "farmer",
    indoors: false,
    timeScale: 1,
    settings: { reduceMotion: false },
    gfx: { weather: 2 },
    particles: { spawn() {} },
    sim: createSim({ seed: 1 }),
    world: new World(16, 16, 16),
    _lotBase: new Map(),
    player: { pos: [0, 0, 0], yaw: 0 },
    lights: {
      near: [
        [12, 12, 0],
        [30, 30, 0],
      ],
    },
    buildingLife: { presentAt: () => 0 },
  } satisfies StormGame & TownSoundsGame;
  const storm = new Storm(game);
  const town = new TownSounds(game, audio);
  let spent = 0;
  for (let frame = 0; frame < frames; frame++) {
    spent += timed(() => {
      storm.update(1 / 600);
      audio.update(1 / 60, morning);
      town.update(1 / 600);
    });
    if (frame % 5 === 0) await new Promise((resolve) => setTimeout(resolve));
  }

  music.gapUntil = 0;
  const ticks: number[] = [];
  while (ticks.length < 40) {
    ticks.push(timed(() => music.tick(summerEvening)));
    await new Promise((resolve) => setTimeout(resolve, 100));
  }
  return [
    { name: "the browser opens its audio device", value: device, unit: "ms" },
    { name: "the first press, besides that", value: press, unit: "ms", budget: 30 },
    { name: "engine, storm and town, a frame", value: spent / frames, unit: "ms", budget: 0.1 },
    { name: "the tick that begins a piece", value: ticks[0], unit: "ms" },
    { name: "the longest tick after it", value: Math.max(...ticks.slice(1)), unit: "ms", budget: 2 },
  ];
}

Object.assign(window, { measureSound });
