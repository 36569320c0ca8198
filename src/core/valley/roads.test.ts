import { afterEach, expect, it } from "vitest";
import {
  allRoadNodes,
  areaRoads,
  openAreas,
  openRoadEdges,
  roadEdges,
  roadNode,
  roadNodeHeights,
  roadNodes,
  setOpenAreas,
  wildRoadNodeHeights,
} from "./roads";

afterEach(() => setOpenAreas([]));

it("lays the mountain roads out to the edges of the world", () => {
  expect([roadNodes.size, roadEdges.length, allRoadNodes.size]).toEqual([119, 126, 205]);
  const place = (name: string) => [roadNode(name), roadNodeHeights.get(name)];
  expect(place("west_exit")).toEqual([[0, 548], 90]);
  expect(place("east_exit")).toEqual([[904, 0], 74]);
  expect(place("tr_j")).toEqual([[328, 626], undefined]);
  expect(place("tp_1")).toEqual([[140.5, 562.3], 82.5]);
  expect(place("hp_1")).toEqual([[904, 501.9], 46.2]);
});

it("gives the wild roads a height at their far end only", () => {
  const lengths = ["tamarack", "ridgecrest", "hallc", "ski", "oldmine"].map((group) => areaRoads.get(group)?.length);
  expect(lengths).toEqual([10, 9, 7, 10, 24]);
  expect(Object.fromEntries(wildRoadNodeHeights)).toEqual({
    tl_s: 83,
    rc_door: 94,
    hc_door: 62,
    sk_door: 68,
    om_gate: 78,
  });
});

it("changes the open set only for other names, not for another order", () => {
  expect(setOpenAreas(["haul", "ski", "haul", "nowhere"])).toBe(true);
  const edges = openRoadEdges();
  expect(edges.filter(([a, b]) => a === "mill" && b === "haul_n")).toHaveLength(2);

  expect(setOpenAreas(["nowhere", "ski", "haul"])).toBe(false);
  expect(openAreas()).toEqual(["haul", "ski", "nowhere"]);
  expect(openRoadEdges()).toBe(edges);

  expect(setOpenAreas()).toBe(true);
  expect(openRoadEdges()).toEqual(roadEdges);
});
