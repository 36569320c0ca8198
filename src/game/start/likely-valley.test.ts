import { afterEach, expect, it, vi } from "vitest";
import { noteLastSeed } from "../saves/last-seed";
import { beginLikelyValley, beginValley } from "./likely-valley";

afterEach(() => vi.unstubAllGlobals());

it.each<[string, number | null, number | undefined, (seeds: number[], seed: number) => void]>([
  ["a known farm's valley once", 7, 7, (seeds) => expect(seeds).toEqual([7])],
  ["another farm's anew", 7, 8, (seeds) => expect(seeds).toEqual([7, 8])],
  ["a new farm's once", null, undefined, (seeds, seed) => expect(seeds).toEqual([seed])],
  ["a new farm's anew when the last farm is gone", 7, undefined, (seeds, seed) => expect(seeds).toEqual([7, seed])],
])("shapes %s", (_, last, saved, check) => {
  const seeds: number[] = [];
  class FakeWorker {
    constructor(_url: string, { name }: { name: string }) {
      seeds.push(JSON.parse(name).seed);
    }
  }
  const stored = new Map<string, string>();
  vi.stubGlobal("Worker", FakeWorker);
  vi.stubGlobal("navigator", { hardwareConcurrency: 1 });
  vi.stubGlobal("localStorage", {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, text: string) => stored.set(key, text),
  });
  if (last !== null) noteLastSeed(localStorage, last);
  beginLikelyValley();
  check(seeds, beginValley(saved).seed);
});
