import { beforeEach, expect, test } from "vitest";
import type { EntitiesApi } from "../../../api/entities";
import { blockIds } from "../../../core/blocks/registry";
import { legendaryFish } from "../../../core/fish/legends";
import type { Point } from "../../../core/geometry";
import { fixedBuilding } from "../../../core/valley/buildings";
import type { FarmhouseLayout } from "../../../core/valley/farmhouse-plan";
import type { World } from "../../../core/world/world";
import { buildFarmhouse } from "../../../worldgen/buildings/farmhouse";
import { flatWorld } from "../../../worldgen/parts/test-ground";
import { TrophyWall } from "./trophy-wall";

const { x0, z0 } = fixedBuilding("farmhouse");
const floor = 47;
const builtStove: Point = [8, 1];
let world: World;

beforeEach(() => {
  world = flatWorld();
});

/** Where the plaques and the strongbox are, from the house's north-west corner, with so many legends kept. */
function hang(kept: number): { plaques: Point[]; strongbox: Point[] } {
  const at: Record<string, Point[]> = { mount_plaque: [], strongbox_open: [] };
  const ents = { add: (model: string, x: number, _y: number, z: number) => at[model]?.push([x - x0, z - z0]) };
  const J = { mounts: legendaryFish.slice(0, kept).map(({ id }) => id), legends: {} };
  const game = { world, player: { pos: [x0, floor, z0] }, fishing: { J }, fishModels: { model: () => "fish" } };
  new TrophyWall(game as never).draw(ents as unknown as EntitiesApi, true);
  return { plaques: at.mount_plaque, strongbox: at.strongbox_open };
}

test.each<[FarmhouseLayout, string, Point, number]>([
  ["upstairs", "where it was built", builtStove, 0],
  ["rooms", "where it was built", builtStove, 0],
  ["legacy", "where it was built", builtStove, 0],
  ["upstairs", "moved to the east wall", [12, 9], 0],
  ["upstairs", "moved onto a step there", [12, 9], 1],
])("in the house %s no legend hangs on the pipe of a stove %s", (layout, _where, [x, z], up) => {
  world.farmhouseLayout = layout;
  buildFarmhouse(world);
  world.set(x0 + builtStove[0], floor, z0 + builtStove[1], blockIds.counter);
  world.set(x0 + x, floor + up, z0 + z, blockIds.stove);
  const { plaques } = hang(legendaryFish.length);
  expect(plaques.length).toBeGreaterThan(5);
  expect(plaques.filter((plaque) => Math.hypot(plaque[0] - x - 0.5, plaque[1] - z - 0.5) < 1.5)).toEqual([]);
});

test("the last legend leaves the strongbox where it stood", () => {
  buildFarmhouse(world);
  const before = hang(legendaryFish.length - 1);
  expect(hang(legendaryFish.length)).toMatchObject({ strongbox: before.strongbox });
  expect(before.strongbox).toHaveLength(1);
});
