/*
 * Runs FishPortrait against a fake page and test GL context. studio() wires both to a stubbed
 * cache whose answer waits until deliver() is called, so a test can change the state between the
 * request and the mesh. The tests then follow an icon from request to picture, a context that is
 * missing or lost, and the displacement of old meshes.
 */
import { afterEach, expect, test, vi } from "vitest";
import type { FishModelsApi } from "../../../api/fish-models";
import { createTestGl } from "../../../engine/gl/test-gl";
import { buildLargemouth } from "../recipes/showcase/largemouth";
import { FishPortrait } from "./fish-portrait";

const mesh = buildLargemouth({ q: 0.3 }).build({ res: 16 });

afterEach(() => vi.unstubAllGlobals());

/** A page with two journal pictures, and a cache that delivers when it is told to. */
function studio({ context = true } = {}) {
  const state = { lost: false };
  const gpu = createTestGl({ isContextLost: () => state.lost });
  // The keys must have the form that iconKey builds. The second ends in 1, a silhouette, so an
  // ordinary pike icon must leave it alone.
  const images = ["pike|96|48|0", "pike|96|48|1"].map((fkIcon) => ({ dataset: { fkIcon }, src: "box" }));
  // The data URL tells the canvas width, which shows the size an icon was drawn at: 96 asked gives
  // "192 wide".
  const canvas = { width: 0, getContext: () => (context ? gpu.gl : null), toDataURL: () => `${canvas.width} wide` };
  vi.stubGlobal("document", { createElement: () => canvas, querySelectorAll: () => images });
  const want = vi.fn<FishModelsApi["want"]>();
  const deliver = () => want.mock.lastCall?.[2]?.(mesh, "model");
  return { portrait: new FishPortrait(), gpu, state, images, models: { want }, deliver };
}

test("an icon is asked for once, fills its own pictures when it comes, and leaves no mesh behind", () => {
  const { portrait, images, models, deliver } = studio();
  expect([portrait.icon(models, "pike"), portrait.icon(models, "pike"), portrait.icon(models, "grayling")]).toEqual([
    null,
    null,
    null,
  ]);
  expect(models.want).toHaveBeenCalledOnce();
  deliver();
  expect(images.map(({ src }) => src)).toEqual(["192 wide", "box"]);
  expect([portrait.icon(models, "pike"), portrait.has("model")]).toEqual(["192 wide", false]);
});

test("without a context nothing is asked for, and after its loss the box pictures stay", () => {
  const without = studio({ context: false });
  without.portrait.icon(without.models, "pike");
  expect(without.models.want).not.toHaveBeenCalled();

  const { portrait, state, images, models, deliver } = studio();
  portrait.icon(models, "pike");
  portrait.load("card", mesh, {});
  state.lost = true;
  // The mesh arrives after the loss, so load and render both give up and nothing is published.
  deliver();
  expect([portrait.ensure(), portrait.has("card"), portrait.render("card", 8, 4)]).toEqual([false, false, null]);
  expect([images[0].src, portrait.icon(models, "pike")]).toEqual(["box", null]);
});

test("a seventh mesh displaces the one that was shown longest ago, and frees its buffers", () => {
  const { portrait, gpu } = studio();
  portrait.ensure();
  for (const key of "abcdef") portrait.load(key, mesh, {});
  const held = gpu.live.size;
  // Drawing "a" renews its time, which leaves "b" as the one to go.
  portrait.render("a", 8, 4);
  portrait.load("g", mesh, {});
  expect([..."abcdefg"].filter((key) => portrait.has(key)).join("")).toBe("acdefg");
  expect(gpu.live.size).toBe(held);
});
