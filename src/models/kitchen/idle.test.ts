import { expect, test } from "vitest";
import type { EntitiesApi } from "../../api/entities";
import { ModelMesh } from "../../core/model-mesh";
import { rotationY } from "../kit/frames";
import { moveVertices } from "../kit/mesh-edits";
import { meshBounds } from "../kit/test-meshes";
import { drawColdStove, drawShutFridge } from "./idle";
import { kitchenModels } from "./kitchen-models";

/** Stands in the cell (10, 5, 20) and faces +x, so that its right-hand side lies toward -z. */
const place = [10, 5, 20, Math.PI / 2] as const;

/** The bounds in the world of each model that is drawn. */
function drawn(draw: (ents: Pick<EntitiesApi, "add">) => void) {
  const bounds: Record<string, ReturnType<typeof meshBounds>> = {};
  draw({
    add(name, x, y, z, yaw) {
      const mesh = kitchenModels[name]();
      if (mesh instanceof ModelMesh) bounds[name] = meshBounds(moveVertices(mesh, 0, rotationY(yaw), [x, y, z]));
    },
  });
  return bounds;
}

const near = (...values: number[]) => values.map((value) => expect.closeTo(value, 2));

test("a turned stove has its door over the oven, the needle on the dial and the skillet on a hot plate", () => {
  const { oven_door: door, oven_needle: needle, skillet } = drawn((ents) => drawColdStove(ents, ...place));
  expect(door.low).toEqual(near(10.84, 5.39, 20.08));
  expect(door.high).toEqual(near(10.923, 5.91, 20.52));
  expect(needle.low).toEqual(near(10.881, 5.84, 20.296));
  expect(skillet.low).toEqual(near(10.468, 6.005, 20.584));
});

test.each([
  [true, "fridge", "fridge_door"],
  [false, "fridge_small", "fridge_door_small"],
])("a shut door covers the front of its turned cabinet (tall: %s)", (tall, cabinetName, doorName) => {
  const { [cabinetName]: cabinet, [doorName]: door } = drawn((ents) => drawShutFridge(ents, ...place, tall));
  expect([door.low[2], door.high[2], door.high[1]]).toEqual(
    near(cabinet.low[2], cabinet.high[2], cabinet.high[1] - 0.004),
  );
  expect(door.low[0]).toBeLessThan(cabinet.high[0]);
  expect(door.high[0]).toBeGreaterThan(cabinet.high[0] + 0.09);
});
