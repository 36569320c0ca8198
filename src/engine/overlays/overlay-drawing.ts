// Draws all that lies over the block grid as models: roofs, industrial shapes, trees and doors. One is made for the
// page; it notices a new World by itself and frees the old one's models.

import type { EntitiesApi } from "../../api/entities";
import type { Vec3 } from "../../core/vec";
import type { Doors } from "../../core/world/doors";
import type { World } from "../../core/world/world";
import { DoorDrawing } from "./door-drawing";
import { drawIndustrialShapes, drawSmoothRoofs, dropShapeModels, type ShapeRenderCache } from "./shape-drawing";
import { naturalTreeBudget, type TreeBudget, TreeDrawing } from "./tree-drawing";

export class OverlayDrawing {
  readonly trees: TreeDrawing;
  /** What the trees may build in a frame. */
  treeBudget: TreeBudget = naturalTreeBudget;
  /**
   * For how many chunks out of sight a frame may build the roofs, and for as many the shapes, so that a turn of the head
   * finds most of them built.
   */
  chunksAhead = 1;

  private readonly ents: EntitiesApi;
  private readonly doors: DoorDrawing;
  private readonly roofRenderCache: ShapeRenderCache = new Map();
  private readonly industrialRenderCache: ShapeRenderCache = new Map();

  constructor(ents: EntitiesApi) {
    this.ents = ents;
    this.trees = new TreeDrawing(ents);
    this.doors = new DoorDrawing(ents);
  }

  /** Once a frame, after the camera is set. Doors are drawn around `viewpoint`. */
  draw(world: World, doors: Doors, viewpoint: Vec3): void {
    drawSmoothRoofs(world, this.ents, this.roofRenderCache, this.chunksAhead);
    drawIndustrialShapes(world, this.ents, this.industrialRenderCache, this.chunksAhead);
    this.trees.drawNaturalTrees(world, this.treeBudget);
    this.doors.draw(doors, viewpoint);
  }

  /** Lets go of the World now, instead of when the next one is first drawn. */
  release(): void {
    dropShapeModels(this.ents, this.roofRenderCache);
    dropShapeModels(this.ents, this.industrialRenderCache);
    this.trees.release();
    this.doors.release();
  }
}
