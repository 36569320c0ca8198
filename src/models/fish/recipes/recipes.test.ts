/*
 * Builds the registered recipes and measures the results against the fish's own distance field,
 * where a positive value lies outside the skin. Spies on FishBuilder's prototype record the points
 * that a build passes for fins, eyes and cones, and those points are then handed to fish.sdf.
 * Offenders are gathered in a list before the assertion, so one failing run names the lot.
 */
import { afterEach, expect, test, vi } from "vitest";
import { legendById } from "../../../core/fish/legends";
import { speciesById } from "../../../core/fish/species";
import { vecAddScaled, vecNormalize } from "../../../core/vec";
import { FishBuilder } from "../builder";
import { hasFishModel, speciesModels } from "../registry";

afterEach(() => vi.restoreAllMocks());

test("all species and legends but three have a recipe", () => {
  const ids = [...speciesById.keys(), ...legendById.keys()];
  expect(ids.filter((id) => !hasFishModel(id)).sort()).toEqual(["cutthroat", "grayling", "tamqueen"]);
});

test.each([{}, { sick: 0.9 }, { plump: 0.8 }])("no fin hangs loose and no pupil is buried, with %o", (looks) => {
  const fins = vi.spyOn(FishBuilder.prototype, "fin");
  const eyes = vi.spyOn(FishBuilder.prototype, "eye");
  const faults: string[] = [];
  for (const [id, { build }] of speciesModels) {
    // Calls left from the previous species would otherwise be measured against this fish's body.
    vi.clearAllMocks();
    const fish = build(looks);
    for (const [roots] of fins.mock.calls) {
      if (roots.some((root) => fish.sdf(root) > 0.004)) faults.push(`${id}: the fin at ${roots[0]}`);
    }
    for (const [centre, radius, options] of eyes.mock.calls) {
      const pupil = vecAddScaled(centre, vecNormalize(options?.look ?? [1, 0, 0]), radius);
      if (fish.sdf(pupil) <= 0) faults.push(`${id}: the eye at ${centre}`);
    }
  }
  expect(faults).toEqual([]);
});

test("no tooth, spine or flap hangs in the air", () => {
  const cones = vi.spyOn(FishBuilder.prototype, "cone");
  const loose = [...speciesModels].filter(([, { build }]) => {
    cones.mockClear();
    const fish = build({});
    // A base may stand outside by its own radius plus 0.001, so a cone of radius 0.0045 passes up
    // to 0.0055.
    return cones.mock.calls.some(([base, , radius]) => fish.sdf(base) > radius + 0.001);
  });
  // Lashes stand on a lid, and a barb on its hook.
  expect(loose.map(([id]) => id)).toEqual(["pumpkinseed", "kettlejack"]);
});
