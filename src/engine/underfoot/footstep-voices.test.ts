/*
 * Plays steps and landings into a fake synth and reads back the calls that reach its `noise` and
 * `tone`. The sound tables and the layers between are the real ones, so these calls show what a
 * player would hear. Where exact numbers are checked, chance is pinned or has no part in them.
 */
import { afterEach, expect, it, vi } from "vitest";
import type { SoundSynth } from "../../api/audio";
import { footfallSounds } from "./footstep-sounds";
import { footstepVoice, landingVoice } from "./footstep-voices";
import type { SurfaceInfo, SurfaceKind } from "./surfaces";

// Without this the pinned Math.random would carry over into later tests.
afterEach(() => vi.restoreAllMocks());

/**
 * The clock stands at 10, so a sound without delay starts at 10.005. Each fake has one bus, which
 * all its voices share.
 */
function fakeAudio(state = "running") {
  const bus = { gain: { value: 0 }, connect: vi.fn() };
  const panner = { pan: { value: 0 }, connect: vi.fn() };
  const ctx = { state, currentTime: 10, createGain: () => bus, createStereoPanner: () => panner };
  const noise = vi.fn<SoundSynth["noise"]>();
  const tone = vi.fn<SoundSynth["tone"]>();
  const audio = { ctx, sfx: "sfx", white: "white", brown: "brown", noise, tone } as unknown as SoundSynth;
  return { audio, bus, panner, noise, tone };
}

function surface(kind: SurfaceKind, fields: Partial<SurfaceInfo> = {}): SurfaceInfo {
  const plain = { depth: 0.2, wet: 0.6, hollow: false, brush: false, snowCover: 0, cold: true, grit: 0 };
  return { kind, label: "", block: 0, blockName: "", ...plain, ...fields };
}

// Fifty steps with real chance give the rarer sounds a turn. Grit alternates, and the floor is
// hollow from step 26 on.
it.each(Object.keys(footfallSounds) as SurfaceKind[])("a step on %s is short, audible and soft", (kind) => {
  const { audio, bus, noise, tone } = fakeAudio();
  for (let step = 0; step < 50; step++) footstepVoice(audio, surface(kind, { grit: step % 2, hollow: step > 25 }));
  const events = [
    ...noise.mock.calls.map(([seconds, , hz, , gain, , to, at]) => ({ seconds, hz, gain, to, at: at ?? 0 })),
    ...tone.mock.calls.map(([, hz, , seconds, gain, to, at]) => ({ seconds, hz, gain, to, at: at ?? 0 })),
  ];
  // Dirt and carpet make just three sounds a step, two for the heel and one for the roll.
  expect(events.length).toBeGreaterThanOrEqual(3 * 50);
  const unsound = events.filter(
    ({ seconds, hz, gain, to, at }) =>
      !(hz > 60 && hz < 8000 && gain > 0 && gain <= 0.1 && Object.is(to, bus) && at > 10 && at + seconds < 10.5),
  );
  expect(unsound).toEqual([]);
});

// With chance at one half, gravel asks for 13.5 grains under the heel and 8.5 * 0.65 = 5.5 in the
// roll, which play as 13 and 5. Crouching wins over running for the loudness, yet the heel keeps
// the four extra grains of a run.
it.each([
  { gait: {}, level: 0.95, grains: 13 + 5 },
  { gait: { run: true }, level: 0.95 * 1.28, grains: 17 + 5 },
  { gait: { crouch: true, run: true }, level: 0.95 * 0.42, grains: 17 + 4 },
])("the gait $gait sets a step's level and its grains", ({ gait, level, grains }) => {
  vi.spyOn(Math, "random").mockReturnValue(0.5);
  const { audio, bus, panner, noise } = fakeAudio();
  footstepVoice(audio, surface("gravel"), { ...gait, side: -1 });
  expect([bus.gain.value, panner.pan.value, noise.mock.calls.length]).toEqual([
    expect.closeTo(level),
    -0.07,
    1 + grains,
  ]);
  expect(panner.connect).toHaveBeenCalledWith("sfx");
});

// Force is (speed - 3) / 9 within limits: 4 m/s gives 0.11, raised to 0.25, and 30 m/s gives 3,
// cut to 1.3.
it.each([
  [4, 0.25],
  [12, 1],
  [30, 1.3],
])("a fall at %i m/s thumps with force %f", (speed, force) => {
  // Dirt has no tones of its own, so the only one recorded is the thump.
  const { audio, bus, tone } = fakeAudio();
  landingVoice(audio, surface("dirt"), speed);
  expect(bus.gain.value).toBeCloseTo(0.85 + 0.5 * force);
  expect(tone.mock.calls).toEqual([["sine", 85, 50, 0.12, expect.closeTo(0.04 * force, 5), bus, 10.005]]);
});

// The unreachable call throws inside the voice, where `play` catches it.
it("is silent until sound runs, and survives a graph that fails", () => {
  const suspended = fakeAudio("suspended");
  footstepVoice(suspended.audio, surface("wood"));
  expect(suspended.noise).not.toHaveBeenCalled();
  const broken = fakeAudio();
  broken.noise.mockImplementation(() => expect.unreachable());
  expect(() => landingVoice(broken.audio, surface("wood"))).not.toThrow();
});
