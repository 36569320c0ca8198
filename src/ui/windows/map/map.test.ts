import { expect, test } from "vitest";
import { blockIds } from "../../../core/blocks/registry";
import type { Rect } from "../../../core/geometry";
import { span } from "../../../core/math";
import { World } from "../../../core/world/world";
import { placeLabel } from "./draw-map";
import type { MapMarker } from "./map-markers";
import { sideListMarkup } from "./map-markers";
import { paintMapImage } from "./map-picture";
import { MapView } from "./map-view";

test("zooming keeps the point under the pointer, and stops at both ends", () => {
  const view = Object.assign(new MapView(), { x: 300, z: 500, width: 800, height: 600 });
  const barn = { x: 380, z: 460 };
  const [left, top] = view.toScreen(barn);
  for (const [factor, limit] of [
    [1.2, 8],
    [1 / 1.2, 0.45],
  ]) {
    for (let turn = 0; turn < 30; turn++) view.zoom(factor, [left, top]);
    expect([view.s, ...view.toScreen(barn)]).toEqual([limit, expect.closeTo(left), expect.closeTo(top)]);
  }
});

test("a label moves to its next free place, and is left out when there is none", () => {
  const taken: Rect[] = [];
  const places = span(1, 5).map(() => placeLabel([0, 0], 40, false, taken));
  expect(places).toEqual([[34, 0], [-34, 0], [0, 17], [0, -17], null]);
});

test("the picture looks through plants, and colours water by its level alone", () => {
  const world = new World(16, 16, 64);
  for (const x of [0, 1, 2, 3]) world.set(x, 40, 0, x < 3 ? blockIds.sand : blockIds.water);
  world.set(0, 41, 0, blockIds.tall_grass);
  world.recomputeHeights();
  const pixels = paintMapImage(world);
  const [red, green] = pixels;
  expect(red).toBeGreaterThan(green);
  expect([...pixels.slice(12, 16)]).toEqual([40, 82, 142, 255]);
});

test("a name in the list is text", () => {
  const markers: MapMarker[] = [
    { kind: "you", x: 0, z: 0, name: "You" },
    { kind: "quest", x: 1240, z: 0, name: "<img>", note: "<b>" },
  ];
  expect(sideListMarkup(markers)).toMatch(/&lt;img&gt;.*1\.2 km.*&lt;b&gt;.*No truck yet/s);
});
