import { expect, it } from "vitest";
import { interfaceScale } from "./scale";

it.each([
  [1000, 800, 1, { overlay: 0.85, reading: 1, compassWidth: 572, narrow: true, windows: 1, godPanels: 1 }],
  [1280, 720, 1, { overlay: 0.85, reading: 1, compassWidth: 640, narrow: false }],
  [1920, 1080, 1, { overlay: 1.125, reading: 1.125, windows: 1.125, godPanels: 1.125 }],
  [3840, 2160, 2, { overlay: 2, windows: 2.7 }],
  [1280, 720, 0.8, { windows: 0.8, godPanels: 0.8, reading: 1 }],
])("scales a window of %i x %i at size %d", (width, height, multiplier, expected) => {
  expect(interfaceScale(width, height, multiplier)).toMatchObject(expected);
});
