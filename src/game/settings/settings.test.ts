import { expect, test, vi } from "vitest";
import type { PresetName } from "../../api/graphics";
import { MemoryStorage } from "../saves/test-storage";
import { presetForGpuName } from "./gpu-preset";
import { loadSettings } from "./stored-settings";
import { type TunedGame, tuneGraphics } from "./tuning";

test.each([
  ["ANGLE (NVIDIA GeForce RTX 3060)", "ultra"],
  ["Apple M3 Max", "ultra"],
  ["Apple M1 Pro", "high"],
  ["Mesa Intel(R) UHD Graphics 620", "medium"],
  ["llvmpipe (LLVM 15.0.6)", "low"],
  ["", "high"],
])("a GPU named %j starts at %s", (name, preset) => {
  expect(presetForGpuName(name)).toBe(preset);
});

test.each([
  ['{"fov":90,"headBob":null}', { fov: 90, headBob: null, sens: 1 }],
  ["{cut short", { fov: 75, preset: null }],
  ["[1]", { fov: 75, preset: null }],
])("stored settings %s lie over the defaults", (text, expected) => {
  expect(loadSettings(new MemoryStorage({ "quenmarl-v001-settings": text }))).toMatchObject(expected);
});

test.each<[PresetName, number, PresetName, string]>([
  ["ultra", 50, "medium", "Medium"],
  ["low", 50, "low", "Low"],
  ["low", 8, "medium", "Medium"],
  ["high", 8, "high", "High"],
])("a first run at %s with frames of %d ms settles on %s", (suggested, frameMs, settled, label) => {
  vi.stubGlobal("localStorage", new MemoryStorage());
  const game: TunedGame = {
    firstRun: true,
    pick: null,
    pickedNote: null,
    mode: "farmer",
    settings: { ...loadSettings(new MemoryStorage()), preset: suggested },
    hud: { isModalOpen: () => false, message: vi.fn() },
    applySettings: () => {},
  };
  for (let ms = 0; ms < 30_000; ms += frameMs) tuneGraphics(game, frameMs / 1000);
  expect([game.settings.preset, game.firstRun]).toEqual([settled, false]);
  expect(game.hud.message).toHaveBeenCalledExactlyOnceWith(expect.stringContaining(`Graphics set to ${label} `), 6);
});
