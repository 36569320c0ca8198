import { describe, expect, it } from "vitest";
import type { SoundName, SoundscapeInput } from "../api/audio";
import { wrapIndex } from "../core/math";
import { AudioEngine } from "./audio-engine";
import type { SoundGraph } from "./graph";
import { moodFor } from "./music/mood";
import type { Band } from "./music/piece";
import { isOver, newPiece, playStep } from "./music/piece";
import { Cue } from "./sounds/cue";
import { namedSounds } from "./sounds/named-sounds";
import { createTestAudio, soundscape, targetOf } from "./test-audio";

const names = Object.keys(namedSounds) as SoundName[];

describe("named sounds", () => {
  it.each(names)("%s is heard through the effects bus and ends by itself, also at no volume", (name) => {
    const { audio, sources } = createTestAudio();
    const graph = audio.graph as SoundGraph;
    // Not through `play`, which would hide what a recipe throws.
    for (const options of [{}, { vol: 0, dist: 0, pan: 2 }]) namedSounds[name](new Cue(graph), options);
    expect(sources.some((source) => source.feeds(graph.fxBus))).toBe(true);
    expect(sources.filter(({ from, until }) => !(until > from && until < 12))).toEqual([]);
  });

  it("plays nothing for an unknown name or a suspended graph, and ignores what is no number", () => {
    const { audio, ctx, sources } = createTestAudio();
    audio.play("constructor" as SoundName);
    audio.tone("sine", 440, undefined, 1, NaN);
    expect(sources).toEqual([]);
    audio.play("bell", { vol: NaN, dist: NaN, n: Infinity });
    ctx.state = "suspended";
    audio.play("coin");
    expect(sources).toHaveLength(8);
  });

  it("makes each sound once a frame, and no news beside an alarm", () => {
    const { audio, sources, endFrame } = createTestAudio();
    const heardIn = (frame: SoundName[]) => {
      sources.length = 0;
      for (const name of frame) audio.play(name);
      endFrame();
      return sources.length;
    };
    const [news, alarm] = [heardIn(["news"]), heardIn(["alarm"])];
    expect([heardIn(["news", "news", "news"]), heardIn(["news", "alarm", "news"])]).toEqual([news, alarm]);
    expect(news * alarm).toBeGreaterThan(0);
  });

  it("lets far thunder come late, without a crack, and roll to its end", () => {
    const { audio, sources } = createTestAudio();
    audio.play("thunder", { dist: 2000 });
    expect([sources[0].from, ...sources.map(({ loop }) => loop)]).toEqual([4, true, true, true, true]);
  });

  it("runs silent without audio", () => {
    const audio = new AudioEngine();
    audio.start();
    audio.update(0.1, soundscape());
    audio.engine(true);
    audio.play("coin");
    expect([audio.ctx, audio.t]).toEqual([null, 0]);
  });
});

it("mixes music, effects and ambience apart", () => {
  const { audio } = createTestAudio();
  audio.setMix({ music: 0.2, effects: 0.7, ambience: 0.4 });
  const { musicBus, fxBus, ambBus } = audio.graph as SoundGraph;
  expect([musicBus, fxBus, ambBus].map(({ gain }) => targetOf(gain))).toEqual([0.2, 0.7, 0.4]);
});

describe("the soundscape", () => {
  it.each<[Partial<SoundscapeInput>, "wind" | "rain" | "hum" | "lap", number]>([
    [{ indoors: true }, "wind", 0.0175],
    [{ windSpeed: 20, mode: "god" }, "wind", 0.416],
    [{ rain: 8, indoors: true }, "rain", 0.08],
    [{ rain: NaN, windSpeed: NaN }, "rain", 0],
    [{ industrialDist: 90 }, "hum", 0.175],
    [{ nearWater: 1, mode: "god" }, "lap", 0],
  ])("in %j has its %s at %d", (changes, bed, level) => {
    const { audio } = createTestAudio();
    audio.update(0.1, soundscape(changes));
    expect(targetOf(audio.beds?.[bed].g.gain)).toBeCloseTo(level, 5);
  });

  it.each<[Partial<SoundscapeInput>, boolean]>([
    [{}, true],
    [{ aqi: 200 }, false],
    [{ rain: 3 }, false],
    [{ mode: "god" }, false],
    [{ day: 0, hour: 20 }, true],
    [{ day: 0, hour: 20, warm: false, nearWater: 1 }, false],
    [{ day: 0, hour: 23, warm: false }, true],
  ])("in %j has animals: %s", (changes, heard) => {
    const { audio, sources } = createTestAudio();
    audio.update(NaN, soundscape(changes));
    for (let second = 0; second < 60; second++) audio.update(1, soundscape(changes));
    expect(sources.length > 0 && sources.length < 200).toBe(heard);
  });
});

describe("the music", () => {
  it.each([7, 13, 18, 23])("at %i o'clock stays in key and closes on the tonic", (hour) => {
    const piece = newPiece(moodFor(soundscape({ hour, season: 3 })), 0);
    const played: { by: string; bar: number; note: number }[] = [];
    const hear = (by: string, note: number) =>
      played.push({ by, bar: piece.i >> 3, note: wrapIndex(note - piece.root, 12) });
    const band: Band = {
      voice: (by, _, note) => hear(by, note),
      bass: (_, note) => hear("bass", note),
      pad() {},
      shaker() {},
    };
    while (!isOver(piece)) playStep(piece, band);

    const melody = played.filter(({ by }) => by === "bell");
    expect(played.filter(({ note }) => [1, 3, 6, 8, 10].includes(note))).toEqual([]);
    expect(melody.filter(({ note, bar }) => note === 5 || note === 11 || bar % 4 < 2)).toEqual([]);
    expect(melody.filter(({ bar }) => bar >> 1 === 3)).toHaveLength(piece.motif.length);
    expect(played.findLast(({ by }) => by === "bass")).toMatchObject({ bar: piece.bars - 1, note: 0 });
    expect(piece.next).toBeCloseTo((piece.bars * 240) / piece.m.tempo);
  });

  it("starts by itself on its own bus, stops for a storm, and comes back after it", () => {
    const { audio, sources, wait } = createTestAudio();
    wait(5.5);
    expect(sources).toEqual([]);
    wait(12);
    expect(sources.some((source) => source.feeds(audio.graph?.musicBus))).toBe(true);
    expect(sources.some((source) => source.feeds(audio.graph?.fxBus) || source.until === Infinity)).toBe(false);
    audio.update(0, soundscape({ lightning: 0.2 }));
    sources.length = 0;
    wait(200);
    expect([audio.music?.piece, sources]).toEqual([null, []]);
    audio.update(0, soundscape());
    wait(21);
    expect(audio.music?.piece).not.toBeNull();
  });
});
