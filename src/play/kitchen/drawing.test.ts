/*
 * Checks where stove and fridge parts land in the world once the appliance is turned, and what a
 * fridge's contents put on its shelf. The `drawn` helper gives an ApplianceDrawing a receiver that
 * builds each model by name, turns and moves its vertices, and keeps the bounds. The position
 * tests compare those bounds, while the shelf table calls fridgeShelf directly and needs no
 * geometry.
 */
import { expect, test } from "vitest";
import { ModelMesh } from "../../core/model-mesh";
import { rotationY } from "../../models/kit/frames";
import { moveVertices } from "../../models/kit/mesh-edits";
import { meshBounds } from "../../models/kit/test-meshes";
import { kitchenModels } from "../../models/kitchen/kitchen-models";
import { drawFridge, fridgeShelf } from "./draw-stores";
import { drawStoveBody } from "./draw-stove";
import { ApplianceDrawing } from "./stove/appliance-frame";

/** Stands in the cell (10, 5, 20) and faces +x, so that its right-hand side lies toward -z. */
const place = [10, 5, 20, Math.PI / 2] as const;

/** The bounds in the world of each model that is drawn. */
function drawn(draw: (drawing: ApplianceDrawing) => void) {
  // Keyed by model name, so a model that is added twice keeps only its last bounds.
  const bounds: Record<string, ReturnType<typeof meshBounds>> = {};
  const drawing = new ApplianceDrawing({
    add(name, x, y, z, yaw) {
      const mesh = kitchenModels[name]();
      if (mesh instanceof ModelMesh) bounds[name] = meshBounds(moveVertices(mesh, 0, rotationY(yaw), [x, y, z]));
    },
  });
  draw(drawing.begin(...place));
  return bounds;
}

/**
 * Two digits let a coordinate differ by less than 0.005.
 */
const near = (...values: number[]) => values.map((value) => expect.closeTo(value, 2));

test("a turned stove has its door over the oven, the needle on the dial and the skillet on a hot plate", () => {
  const {
    oven_door: door,
    oven_needle: needle,
    skillet,
  } = drawn((drawing) => drawStoveBody(drawing, {}, 0, [0, 0, 0]));
  expect(door.low).toEqual(near(10.84, 5.39, 20.08));
  expect(door.high).toEqual(near(10.923, 5.91, 20.52));
  expect(needle.low).toEqual(near(10.881, 5.84, 20.296));
  expect(skillet.low).toEqual(near(10.468, 6.005, 20.584));
});

test.each([
  [true, "fridge", "fridge_door"],
  [false, "fridge_small", "fridge_door_small"],
])("a shut door covers the front of its turned cabinet (tall: %s)", (tall, cabinetName, doorName) => {
  const { [cabinetName]: cabinet, [doorName]: door } = drawn((drawing) => drawFridge(drawing, tall, 0));
  expect([door.low[2], door.high[2], door.high[1]]).toEqual(
    near(cabinet.low[2], cabinet.high[2], cabinet.high[1] - 0.004),
  );
  // The door's back lies behind the cabinet's front face, so no gap shows between them, and its
  // own front stands out by more than 0.09.
  expect(door.low[0]).toBeLessThan(cabinet.high[0]);
  expect(door.high[0]).toBeGreaterThan(cabinet.high[0] + 0.09);
});

// With three apples and three carrots the bowl takes the carrot's colour, because
// fridgeBowlColours lists carrot first. Milk at zero adds nothing.
test.each([
  [{ apple: 3, carrot: 3, milk: 0 }, [["bowl", "frc_bowl", [0.95, 0.45, 0.1]]]],
  [
    { apple_pie: 1, bread: 2, cheese: 1 },
    [
      ["pie", "oven_loaf", [0.82, 0.6, 0.32]],
      ["cheese", "frc_cheese", [1, 1, 1]],
    ],
  ],
  [
    { tomato_soup: 1, venison: 1 },
    [
      ["meat", "frc_meat", [1, 1, 1]],
      ["pot", "frc_pot", [1, 1, 1]],
    ],
  ],
])("an open fridge shows %o", (items, shelf) => {
  expect(fridgeShelf(items)).toEqual(shelf);
});
