// The part of `npm run sounds` that runs in the browser: the real engine on a graph that renders into a buffer.
import { AudioEngine } from "../../src/audio/audio-engine";
import type { Band } from "../../src/audio/music/piece";
import { clamp } from "../../src/core/math";
import { drawTake, finishSheets, type PlayedNote } from "./sheet";
import { listTakes, type Take } from "./takes";

export interface Rendered {
  /** The file, in base 64. */
  wav: string;
  /** From the start to the last sample that can be heard. */
  seconds: number;
  peak: number;
  mean: number;
  /** The larger of the first and the last sample that are not 0: a loud one is a click. */
  edge: number;
}

const sampleRate = 32_000;
const audibleLevel = 0.0002;
const takes = listTakes();

async function renderTake(name: string): Promise<Rendered> {
  const take = takes.get(name);
  if (!take) throw new Error(`There is no sound "${name}".`);
  const notes: PlayedNote[] = [];
  const buffer = await record(take, notes);
  const whole = [buffer.getChannelData(0), buffer.getChannelData(1)];
  const length = 1 + Math.max(...whole.map((side) => side.findLastIndex((sample) => Math.abs(sample) > audibleLevel)));
  const [left, right] = whole.map((side) => side.subarray(0, length));
  const mono = left.map((sample, i) => (sample + right[i]) / 2);
  drawTake(name, mono, sampleRate, notes);

  const ends = [whole[0].find(Boolean) ?? 0, whole[0].findLast(Boolean) ?? 0];
  return {
    wav: await asBase64(waveFile(left, right)),
    seconds: length / sampleRate,
    peak: left.reduce((peak, sample, i) => Math.max(peak, Math.abs(sample), Math.abs(right[i])), 0),
    mean: Math.sqrt(mono.reduce((sum, sample) => sum + sample * sample, 0) / (length || 1)),
    edge: Math.max(...ends.map(Math.abs)),
  };
}

function record(take: Take, notes: PlayedNote[]): Promise<AudioBuffer> {
  const ctx = new OfflineAudioContext(2, take.seconds * sampleRate, sampleRate);
  // Such a graph counts as suspended whenever a script can touch it, and the engine plays only on a running one.
  Object.defineProperty(ctx, "state", { value: "running" });
  const atOnce = (work: () => void) => work();
  const audio = new AudioEngine({ createContext: () => ctx, afterFrame: atOnce, later: atOnce, every() {} });
  audio.setVolume(1);
  audio.setMix({ music: 1, effects: 1, ambience: 1 });
  audio.start();
  const { graph, music } = audio;
  if (!graph || !music) throw new Error("The engine did not start.");
  listenTo(music.band, notes);

  take.play(audio, graph, 0);
  for (let tenth = 1; take.runs && tenth < 10 * take.seconds; tenth++) {
    void ctx.suspend(tenth / 10).then(() => {
      take.play(audio, graph, tenth / 10);
      return ctx.resume();
    });
  }
  return ctx.startRendering();
}

function listenTo(band: Band, notes: PlayedNote[]): void {
  const voice = band.voice.bind(band);
  const bass = band.bass.bind(band);
  band.voice = (instrument, at, note, length, velocity) => {
    notes.push({ at, note, length, strong: velocity > 0.35 });
    voice(instrument, at, note, length, velocity);
  };
  band.bass = (at, note, length) => {
    notes.push({ at, note, length, strong: false });
    bass(at, note, length);
  };
}

/** Two channels of 16 bits. */
function waveFile(left: Float32Array, right: Float32Array): Blob {
  const samples = new Int16Array(2 * left.length).map((_, i) => 32767 * clamp((i % 2 ? right : left)[i >> 1], -1, 1));
  const format = [Uint16Array.of(1, 2), Uint32Array.of(sampleRate, 4 * sampleRate), Uint16Array.of(4, 16)];
  const size = (bytes: number) => Uint32Array.of(bytes);
  return new Blob([
    "RIFF",
    size(36 + samples.byteLength),
    "WAVEfmt ",
    size(16),
    ...format,
    "data",
    size(samples.byteLength),
    samples,
  ]);
}

function asBase64(blob: Blob): Promise<string> {
  return new Promise((resolve) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result).split(",")[1]);
    reader.readAsDataURL(blob);
  });
}

Object.assign(window, { takeNames: [...takes.keys()], renderTake, finishSheets });
