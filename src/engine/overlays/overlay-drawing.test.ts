/*
 * Builds small Worlds, runs the real drawing code on them against an in-memory renderer, and
 * checks which models are drawn, kept and freed. Geometry is judged by the total area of the
 * triangles and by whether they close, not by single vertices. Caches and drawings carry state
 * from one frame to the next, so the order of the frames in a test matters. Many expectations call
 * frame() and read counters in one array, which relies on its elements being evaluated from left
 * to right.
 */
import { describe, expect, it } from "vitest";
import type { GpuModel } from "../../api/entities";
import type { ChunkPosition, ChunkView } from "../../api/renderer";
import { blockIds } from "../../core/blocks/registry";
import type { MeshData } from "../../core/model-mesh";
import { type MutableVec3, type Vec3, vecCross, vecDot, vecSub } from "../../core/vec";
import { Doors } from "../../core/world/doors";
import { addIndustrialCylinder } from "../../core/world/industrial";
import { addGableRoof, addRoundRoof, addShedRoof, clearRoofCells } from "../../core/world/roofs";
import { fillBox, fillRing, trunkPlaces, writeLogs } from "../../core/world/test-worlds";
import { registerNaturalTree } from "../../core/world/trees";
import { World } from "../../core/world/world";
import { DoorDrawing } from "./door-drawing";
import { drawIndustrialShapes, drawSmoothRoofs } from "./shape-drawing";
import { naturalTreeBudget, TreeDrawing } from "./tree-drawing";

const { metal, planks, brick } = blockIds;

/** A model renderer that keeps its meshes and the names of the frame's instances. */
class RecordingEntities {
  readonly models = new Map<string, GpuModel>();
  readonly meshes = new Map<GpuModel | undefined, MeshData>();
  drawn: string[] = [];
  viewDist = 1000;
  /**
   * The renderer below holds this same array, so a test moves the camera by writing to its
   * elements.
   */
  readonly eye: MutableVec3 = [0, 0, 0];
  readonly renderer = {
    eye: this.eye,
    chunks: new Map<number, ChunkView>(),
    planes: [] as number[][],
    shadowPlanes: [],
    shadowsEnabled: false,
    // Measures from x = 0 and ignores the eye. It reads viewDist at each call, so a test can
    // change it between frames: 0 makes every chunk far, 48 those from chunk 3 on.
    chunkFar: ({ cx }: ChunkPosition) => cx * 16 >= this.viewDist,
  };

  upload(mesh: MeshData): GpuModel {
    const model = {
      count: mesh.p.length / 3,
      n: 0,
      data: new Float32Array(),
      noShadow: false,
      worldBounds: null,
      opacity: 1,
      place() {},
    };
    const { p, n, c, part, s } = mesh;
    // A copy is needed, as ChunkModel clears its mesh right after the upload and fills it again
    // for a later model.
    this.meshes.set(model, structuredClone({ p, n, c, part, s }));
    return model;
  }
  ensure(name: string, build: () => MeshData): string {
    if (!this.models.has(name)) this.models.set(name, this.upload(build()));
    return name;
  }
  drop(name: string): void {
    this.models.delete(name);
  }
  add(name: string): void {
    this.drawn.push(name);
  }
  /**
   * Placed models come without a name, so it is looked up by identity. A model that was dropped
   * before is not recorded.
   */
  addPlaced(placed: GpuModel): void {
    for (const [name, model] of this.models) if (model === placed) this.add(name);
  }

  /** The names that `draw` adds. */
  frame(draw: () => void): string[] {
    this.drawn = [];
    draw();
    return this.drawn;
  }

  /** The area of all registered triangles, and what is left of it as a vector: zero for a closed surface. */
  surface(): { area: number; gap: number } {
    const sum = [0, 0, 0];
    let area = 0;
    for (const model of this.models.values()) {
      const p = this.meshes.get(model)?.p ?? [];
      const point = (at: number): Vec3 => [p[at], p[at + 1], p[at + 2]];
      // Nine numbers are one triangle. Half the cross product of two edges has the triangle's area
      // as its length and points along its normal, so the sum over a closed surface cancels out.
      for (let at = 0; at < p.length; at += 9) {
        const normal = vecCross(vecSub(point(at + 3), point(at)), vecSub(point(at + 6), point(at)));
        area += Math.sqrt(vecDot(normal, normal)) / 2;
        for (const axis of [0, 1, 2]) sum[axis] += normal[axis] / 2;
      }
    }
    return { area, gap: Math.hypot(...sum) };
  }
}

describe("drawing roofs and shapes", () => {
  // Round shapes are polygons of 32 sides: the area is 32 triangles of r * r * sin(2 * PI / 32) /
  // 2, and the length is 32 chords of 2 * r * sin(PI / 32).
  const ringArea = (radius: number) => 16 * radius * radius * Math.sin(Math.PI / 16);
  const ringLength = (radius: number) => 64 * radius * Math.sin(Math.PI / 32);

  // The expected areas count only the outside. The two sheds cover x from 12 to 18 and z from 2 to
  // 5 together, so they have a top and a bottom of 6 * 3 and a rim 18 long and 1.5 high.
  it.each<[string, (world: World) => unknown, number]>([
    ["a gable", (w) => addGableRoof(w, 13, 4, 18, 9, 10, metal, 0, "x"), 4 * 8 * 4 * Math.SQRT2 + 4 * 8 * 0.25],
    [
      "two sheds that overlap",
      (w) => [12, 14].map((x) => addShedRoof(w, x, 2, x + 4, 5, 5, metal, 0, 0, 6.5, true)),
      2 * 6 * 3 + 18 * 1.5,
    ],
    [
      "a cone",
      (w) => addRoundRoof(w, 16.5, 16.5, 10, 3, 4, metal),
      ringArea(3) + (ringLength(3) * Math.hypot(4, 3 * Math.cos(Math.PI / 32))) / 2,
    ],
    [
      "a chimney",
      (w) => {
        fillRing(w, 16, 16, 2, 5, 3, brick);
        addIndustrialCylinder(w, 16, 16, 2, 5, () => 3, brick);
      },
      4 * (ringLength(3.25) + ringLength(2.35)) + 2 * (ringArea(3.25) - ringArea(2.35)),
    ],
  ])("draws the outside of %s and nothing more", (_, build, area) => {
    const world = new World(32, 32, 32);
    const ents = new RecordingEntities();
    build(world);
    drawSmoothRoofs(world, ents, new Map());
    drawIndustrialShapes(world, ents, new Map());
    // Both numbers are needed: a hidden pair of opposite faces adds area but leaves no gap, while
    // a missing face shows in both.
    expect(ents.surface()).toEqual({ area: expect.closeTo(area, 1), gap: expect.closeTo(0, 1) });
  });

  it("closes the hole of a broken block from every side, also across a chunk's border", () => {
    const world = new World(48, 16, 16);
    const ents = new RecordingEntities();
    const cache = new Map();
    addShedRoof(world, 10, 2, 40, 8, 5, metal, 0, 0, 6, true);
    drawSmoothRoofs(world, ents, cache);
    const untouched = ents.models.get("smooth_roof_2");
    world.set(15, 5, 4, 0);
    drawSmoothRoofs(world, ents, cache);
    // The slab is 30 by 6 and 1 high: 180 each for top and bottom, and 72 for the rim. The broken
    // block takes 2 from top and bottom and bares 4 sides, hence the 2 more.
    expect(ents.surface()).toEqual({ area: expect.closeTo(2 * 180 + 72 + 2), gap: expect.closeTo(0) });
    // The block at x = 15 borders on chunk 1 but not on chunk 2, whose model must stay the very
    // same object.
    expect(ents.models.get("smooth_roof_2")).toBe(untouched);
  });

  it("draws gable walls only from afar and glass apart, and frees the models with the roof or the World", () => {
    const world = new World(16, 16, 32);
    const ents = new RecordingEntities();
    const cache = new Map();
    const frame = (shown = world) => ents.frame(() => drawSmoothRoofs(shown, ents, cache));
    addGableRoof(world, 2, 2, 8, 8, 10, metal, planks);
    addShedRoof(world, 11, 2, 14, 8, 5, blockIds.glass, 0, 0, 6);
    expect(frame()).toEqual(["smooth_roof_0", "smooth_roof_0_glass"]);
    expect(ents.models.get("smooth_roof_0_glass")).toMatchObject({ opacity: 0.18, noShadow: true });
    ents.viewDist = 0;
    expect(frame()).toContain("smooth_roof_0_walls");
    // The empty World frees all models, and the size is read before the last frame builds the
    // three of the first World again.
    expect([frame(new World(16, 16, 32)), ents.models.size, frame().length]).toEqual([[], 0, 3]);
    clearRoofCells(world, 0, 0, 15, 15);
    expect([frame(), ents.models.size]).toEqual([[], 0]);
  });
});

describe("drawing trees", () => {
  /** A row of ten chunks, each with one tree of twenty logs. */
  function forest() {
    const world = new World(160, 16, 32);
    const ents = new RecordingEntities();
    for (let cx = 0; cx < 10; cx++) {
      const x = cx * 16 + 8;
      // The World is one chunk deep, so a chunk's number equals its cx, and frame() reads that
      // number from the third part of a model's name.
      registerNaturalTree(world, { x, y: 1, z: 8, cells: writeLogs(world, trunkPlaces(x, 1, 8, 20)) });
      ents.renderer.chunks.set(cx, { cx, cz: 0, maxY: 32, foliagePad: 0, props: null, grassy: false });
    }
    const trees = new TreeDrawing(ents);
    const frame = (budget = {}) =>
      ents
        .frame(() => trees.drawNaturalTrees(world, { ...naturalTreeBudget, ...budget }))
        .map((name) => Number(name.split("_")[2]));
    const settle = (budget = {}) => {
      for (let i = 0; i < 40; i++) frame(budget);
      expect(trees.stats.settled).toBe(true);
    };
    return { world, ents, stats: trees.stats, frame, settle };
  }

  it("builds the nearest first within its budget, and then rests", () => {
    const { ents, stats, frame, settle } = forest();
    ents.eye[0] = 160;
    // A tree has twenty cells, so a budget of 25 has room for one more tree but not for two.
    expect([frame().sort(), stats.settled, frame({ cells: 25 }).sort()]).toEqual([[8, 9], false, [7, 8, 9]]);
    settle();
    expect([stats.lod, stats.buildUnits, stats.uploaded, ents.models.size]).toEqual([{ 10: 3, 6: 4, 4: 3 }, 0, 0, 10]);
  });

  it("keeps its detail near a boundary, and shows the old pages until the new are whole", () => {
    const { ents, stats, frame, settle } = forest();
    settle();
    ents.eye[0] = -7;
    expect([frame().length, stats.buildUnits]).toEqual([10, 0]);
    ents.eye[0] = 160;
    // All ten old pages are still drawn, while two new ones are registered but not yet shown.
    expect([frame({ pageVertices: 300 }).length, ents.models.size]).toEqual([10, 12]);
    ents.eye[0] = 0;
    settle();
    expect(ents.models.size).toBe(frame().length);
  });

  it("drops a felled tree at once", () => {
    const { world, ents, frame, settle } = forest();
    settle();
    fillBox(world, [24, 1, 8], [24, 20, 8], 0);
    // The box is the whole trunk of the tree in chunk 1. A single frame must both stop drawing it
    // and free its model.
    expect([frame().includes(1), ents.models.size]).toEqual([false, 9]);
  });

  it("builds nothing out of sight, and lets go of what stays far or does not fit", () => {
    const { ents, stats, frame, settle } = forest();
    // The plane keeps what has x below 64, which is chunks 0 to 3.
    ents.renderer.planes.push([-1, 0, 0, 64]);
    settle();
    expect([ents.models.size, stats.culledChunks]).toEqual([4, 6]);
    ents.viewDist = 48;
    // Chunk 3 is now too far to be drawn, but its model outlives the first such frame and is freed
    // only in the course of the 120 that follow.
    expect([frame().length, ents.models.size]).toEqual([3, 4]);
    for (let i = 0; i < 120; i++) frame();
    expect(ents.models.size).toBe(3);
    expect([frame({ cacheChunks: 2 }), stats.deferred, ents.models.size]).toEqual([[0, 1], 1, 2]);
  });
});

it("draws a door's leaves near the viewpoint, and frees them with the doors", () => {
  const world = new World(16, 16, 8);
  fillBox(world, [2, 0, 2], [10, 4, 10], brick);
  fillBox(world, [3, 1, 3], [9, 3, 9], 0);
  fillBox(world, [5, 1, 2], [6, 2, 2], 0);
  world.recomputeHeights();
  const doors = new Doors({ world }, { buildings: [{ id: "hut", x0: 2, z0: 2, x1: 11, z1: 11 }] });
  const ents = new RecordingEntities();
  const drawing = new DoorDrawing(ents);
  const frame = (x: number) => ents.frame(() => drawing.draw(doors, [x, 0, 0]));
  // The doorway is two blocks wide and gets two leaves of one size, so the same name comes twice.
  // Seen from x = 200 it is about 194 away, beyond the draw distance of 180.
  expect([frame(0), frame(200)]).toEqual([["door_0.975_1.975", "door_0.975_1.975"], []]);
  doors.dispose();
  expect([frame(0), ents.models.size]).toEqual([[], 0]);
});
