// @vitest-environment happy-dom
import { afterEach, describe, expect, it, vi } from "vitest";
import type { FarmTile, HarvestPop, OrchardTree } from "../../api/farm";
import { timeAt } from "../../core/time";
import { EntityRenderer } from "../../engine/entities/entity-renderer";
import { createTestGl } from "../../engine/gl/test-gl";
import { Renderer } from "../../engine/renderer/renderer";
import { cropStageCounts, pumpkinColors } from "../../models/crops/crop-looks";
import { CropView } from "./crop-view";
import { cropDefs, cropOrder } from "./crops";
import { quality, stageOf } from "./tiles";

const ents = new EntityRenderer(new Renderer(createTestGl().canvas));
// biome-ignore format: table
const ripeTile: FarmTile = {
  x: 0, y: 4, z: 0, moist: 1, crop: "bean", growth: 1, health: 1, fert: 0, stage: 0, lastCrop: null, cs: 0, cn: 0, giant: 0, color: null,
};

function setUp(tile: Partial<FarmTile> | null, hours = 1) {
  const farm = {
    tiles: new Map(tile ? [[0, { ...ripeTile, ...tile }]] : []),
    orchard: new Map<number, OrchardTree>(),
    sprinklers: new Map([[0, { x: 3, y: 5, z: 3 }]]),
    stageOf,
    quality,
    appleStage: () => ({ blossom: 0.5, fruit: 0.1, ripe: 0 }),
  };
  const spawn = vi.fn();
  const sim = { time: timeAt(hours), weather: { wind: { x: 0, z: 4.5 } } };
  const view = new CropView({
    farm,
    sim,
    renderer: { eye: [0, 6, 0] },
    env: { swayT: 0 },
    particles: { spawn },
    realT: 0,
  });
  /** One frame's instances. */
  const draw = (dt = 0) => {
    const drawn: { name: string; y: number; sway: number; scale: number; tint: number[] }[] = [];
    vi.spyOn(ents, "add").mockImplementation((name, _x, y, _z, _yaw, _phase, sway = 0, scale = 1, tint) => {
      expect(ents.models.has(name), name).toBe(true);
      drawn.push({ name: name.replace(/^(pl_\w+_\d)_\d/, "$1"), y, sway, scale, tint: Array.from(tint ?? []) });
    });
    view.draw(ents, dt);
    return drawn;
  };
  return { farm, view, spawn, draw };
}

const times = (count: number, name: string) => Array<string>(count).fill(name);
afterEach(() => vi.restoreAllMocks());

describe("the crop view", () => {
  it("has a model for every stage that a crop grows through", () => {
    for (const crop of cropOrder) expect(cropStageCounts[crop], crop).toBe(cropDefs[crop].stages);
  });

  it.each<[string, Partial<FarmTile>, string[]]>([
    ["near", {}, ["pl_bean_4", ...times(9, "fr_pod")]],
    ["past 24 m", { x: 30, fert: 1 }, ["pl_bean_4_lo", ...times(6, "fr_pod")]],
    ["past 70 m", { x: 80 }, ["pl_bean_4_lo"]],
    ["past 150 m", { x: 160 }, []],
    ["before it fruits", { growth: 0.6 }, ["pl_bean_2"]],
    ["dead", { health: 0 }, ["pl_bean_4"]],
    ["fertilised but bare", { crop: null, fert: 1 }, ["pl_fert"]],
    ["a pumpkin before it sets", { crop: "pumpkin", growth: 0.58 }, ["pl_pumpkin_1"]],
    ["flowers in bud", { crop: "flower", growth: 0.65 }, ["pl_flower_1"]],
  ])("draws a tile: %s", (_case, tile, names) => {
    expect(
      setUp(tile)
        .draw()
        .map(({ name }) => name),
    ).toEqual(names);
  });

  it("shows thirst and death in the plant's colour, and stills the dead", () => {
    const [[well], [dry], [dead]] = [{}, { moist: 0 }, { health: 0 }].map((tile) => setUp(tile).draw());
    expect(well).toMatchObject({ tint: [1, 1, 1], sway: 0.045 });
    expect(dry.tint[2]).toBeCloseTo(0.64);
    expect(dead).toMatchObject({ tint: [0.62, 0.5, 0.32], sway: 0, scale: well.scale * 0.9 });
    expect(Array.from(ents.wind)).toEqual([0, expect.closeTo(0.68)]);
  });

  it("grows a giant pumpkin 2.7 times as large", () => {
    const [ordinary, giant] = [-1, 1].map((giant) => setUp({ crop: "pumpkin", giant }).draw()[1]);
    expect(giant.scale / ordinary.scale).toBeCloseTo(2.7);
    expect(giant.tint).toEqual(pumpkinColors.ripe.map((channel) => expect.closeTo(channel)));
  });

  it.each<[string, Partial<FarmTile>, number, number]>([
    ["a ripe prize crop sparkles", { cs: 1, cn: 1 }, 1, 1],
    ["an unripe one does not", { cs: 1, cn: 1, growth: 0.99 }, 1, 0],
    ["nor an ordinary one", {}, 1, 0],
    ["the sprinkler runs at 06:30", {}, 6.5, 1],
    ["and is off at 06:45", {}, 6.75, 0],
  ])("%s", (_case, tile, hours, particles) => {
    const { draw, spawn } = setUp(tile, hours);
    draw(1);
    expect(spawn).toHaveBeenCalledTimes(particles);
  });

  it("shows blossom and apples together, on grown trees only", () => {
    const { farm, draw } = setUp(null);
    for (const growth of [0.9, 1])
      farm.orchard.set(growth, { x: 5, y: 5, z: 5, growth, picked: 0, fert: 0, apples: [[5, 8, 5]] });
    expect(draw().map(({ name }) => name)).toEqual(["pl_blossom", "fr_apple"]);
  });

  it.each<[Partial<HarvestPop>, string[], string]>([
    [{ n: 9, tier: 2 }, times(4, "pr_carrot"), "+9 Carrots★ prize quality"],
    [{ item: "giant_pumpkin", giant: true, kg: 212 }, ["pr_pumpkin"], "Giant pumpkin212 kg"],
    [{ item: "mystery", n: 1 }, ["pr_wheat"], "+1 Mystery"],
  ])("flies a harvest into the hands: %j", (harvest, names, label) => {
    const { view, draw } = setUp(null);
    view.pop({ item: "carrot", crop: "carrot", n: 2, x: 2, y: 5, z: 2, tier: 0, ...harvest });
    expect(document.body.lastElementChild?.textContent).toBe(label);
    const frames = Array.from({ length: 70 }, () => draw(0.02));
    expect(frames[20].map(({ name }) => name)).toEqual(names);
    expect(frames.flat().at(-1)?.y).toBeCloseTo(5.3, 1);
    expect(frames[69]).toEqual([]);
  });
});
