import { expect, test } from "vitest";
import type { Vec3 } from "../../core/vec";
import { vecAdd } from "../../core/vec";
import { playerEyeHeight } from "../../core/world/body-collision";
import { meshHides } from "../kit/test-meshes";
import { stoveParts } from "./anchors";
import { buildStove } from "./stove";

test("a cook who stands at the stove sees the oven's dial from top to bottom", () => {
  const stove = buildStove();
  const eye: Vec3 = [0, playerEyeHeight, 1.1];
  const dial = [-0.03, -0.015, 0, 0.015, 0.03].map((up) => vecAdd(stoveParts.needle, [0, up, 0]));
  expect(dial.filter((point) => meshHides(stove, eye, point))).toEqual([]);
});
