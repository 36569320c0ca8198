/*
 * Checks the fish model cache from a wish through the queue to the upload, without a real
 * renderer. Each case gets its own cache with cheap recipes, and reads the order of builds, the
 * uploaded names and the callbacks to see what happened. Time stands still unless a case moves the
 * clock, so an update with a positive budget empties the queue and one with a budget of zero takes
 * a single step.
 */
import { afterEach, expect, test, vi } from "vitest";
import type { GpuModel } from "../../api/entities";
import type { FishLooks, FishUploads } from "../../api/fish-models";
import { FishBuilder } from "./builder";
import { FishModels } from "./fish-models";
import { fishModelKey } from "./looks";
import type { FishRecipe } from "./recipes/recipe";
import { speciesModel } from "./recipes/recipe";

const colours = ["#336633", "#eeeeee", "#996633"] as const;

afterEach(() => vi.restoreAllMocks());

/** A cache of quick recipes "a" to "e" and one that throws, a renderer that only keeps names, and a clock set by hand. */
function tinyCache() {
  const built: string[] = [];
  const recipe =
    (id: string): FishRecipe =>
    (options) => {
      // Noted before the throw, so that failed attempts are counted too.
      built.push(id);
      if (id === "broken") throw new Error("no fins");
      // The cut puts the mouth at z = 0.3, which tells a built model from its box fish, whose
      // mouth is at 0.45.
      return new FishBuilder(options).cut([0, 0, 0.3], [0.01, 0.01, 0.01]).ball([0, 0, 0], 0.1, "#ffffff");
    };
  const models = new FishModels(new Map([..."abcde", "broken"].map((id) => [id, speciesModel(recipe(id))])));
  const uploaded = new Map<string, GpuModel>();
  const ents: FishUploads = {
    models: uploaded,
    upload: ({ p }) => ({
      count: p.length / 3,
      n: 0,
      data: new Float32Array(),
      noShadow: false,
      worldBounds: null,
      opacity: 1,
      place() {},
    }),
    drop: (name) => uploaded.delete(name),
  };
  const clock = { now: 0 };
  vi.spyOn(performance, "now").mockImplementation(() => clock.now);
  const draw = (id: string) => models.model(ents, id, {}, "eel", colours);
  // The first draw queues the model and gets the placeholder, the update builds it, and the second
  // draw uploads it and returns its own key.
  const show = (id: string) => {
    draw(id);
    models.update();
    return draw(id);
  };
  return { models, built, uploaded, clock, draw, show };
}

// The third field steps from 0.45 to 0.9 just below h = 0.35, so nearby values share a model. At
// 0.88 the fourth field becomes 0.8, and puffed sets the fifth to 1.
test.each<[FishLooks, string]>([
  [{ h: 0.6 }, "fs_a_-_0_0_0_hi"],
  [{ h: 0.35, variant: "golden" }, "fs_a_golden_0.45_0_0_hi"],
  [{ h: 0.349, lod: "icon" }, "fs_a_-_0.9_0_0_icon"],
  [{ h: 0.88, puffed: true }, "fs_a_-_0_0.8_1_hi"],
])("the looks %o have the key %s", (looks, key) => expect(fishModelKey("a", looks)).toBe(key));

test("a box fish stands in until the model is built, and both say where the hook sits", () => {
  const { models, uploaded, draw } = tinyCache();
  expect(uploaded.get(draw("a"))?.fishingMouth).toEqual([0, -0.015, 0.45]);
  models.update();
  expect(uploaded.get(draw("a"))?.fishingMouth).toEqual([0, -0.01, 0.3]);
  // No recipe has this name, so the box fish stays and no job is queued.
  expect(draw("constructor")).toBe("fk_sp_constructor");
  expect(models.jobs).toEqual([]);
});

test("wishes share a job, a front wish overtakes, and a job that has begun is not moved", () => {
  const { models, built } = tinyCache();
  const heard: string[] = [];
  models.want("a", {}, () => heard.push("a1"));
  models.want("b", {}, () => heard.push("b"));
  // Takes one step of "a", which marks it as begun and runs its recipe.
  models.update(0);
  models.want("c", {}, () => heard.push("c"), { front: true });
  models.want("a", {}, () => heard.push("a2"), { front: true });
  models.update();
  // "c" goes ahead even of the job that has begun. The second wish for "a" joins the first one's
  // job, so both callbacks are called together, before "b".
  expect(heard).toEqual(["c", "a1", "a2", "b"]);
  expect(built).toEqual(["a", "c", "b"]);
});

test("three near meshes are kept; an older one that is uploaded is built again only for a callback", () => {
  const { models, built, show } = tinyCache();
  for (const id of "abcd") show(id);
  // An icon is not put among the recent meshes, so it does not push out "b". After four shows
  // those are "b", "c" and "d".
  models.want("e", { lod: "icon" });
  // "a" is already uploaded and nobody waits for its mesh, so this adds no job.
  models.want("a", {}, null, { gpu: true });
  models.update();
  const heard = vi.fn();
  models.want("b", {}, heard);
  expect(heard).toHaveBeenCalledOnce();
  models.want("a", {}, heard);
  models.update();
  expect(built.join("")).toBe("abcdea");
});

test("over the cap the longest unused model goes, but none that was drawn in the last two seconds", () => {
  const { models, uploaded, clock, draw, show } = tinyCache();
  // Room for two models of 380 triangles each, so the third goes over.
  models.cap = 2 * 380;
  const keys = [..."abc"].map(show);
  const held = () => keys.map((key) => uploaded.has(key));
  clock.now = 1000;
  draw("a");
  // Over the cap, but "b" and "c" were drawn just one second ago, so all three stay.
  expect(held()).toEqual([true, true, true]);
  clock.now = 9000;
  // "b" and "c" were both last drawn at 0 and "a" at 1000. Dropping "b" is enough to get back
  // under the cap.
  draw("c");
  expect(held()).toEqual([true, false, true]);
  // The mesh of "b" is still among the recent ones, so it is uploaded again without a new build.
  expect(show("b")).toBe(keys[1]);
});

test("a build that fails is reported once and never tried again, and the queue goes on", () => {
  const { models, built, show } = tinyCache();
  const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
  models.want("a");
  // Drawing puts "broken" ahead of the waiting "a". It fails in the first update, which then goes
  // on to build "a"; the second show finds the key marked as failed and queues nothing.
  expect([show("broken"), show("broken"), models.want("broken")]).toEqual(["fk_sp_broken", "fk_sp_broken", null]);
  expect(built).toEqual(["broken", "a"]);
  expect(warn).toHaveBeenCalledOnce();
});
