// Draws the leaves of the doors. Leaves of one size share a model.

import type { EntitiesApi } from "../../api/entities";
import { ModelMesh } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import type { Door } from "../../core/world/door-leaves";
import type { Doors } from "../../core/world/doors";

type DoorSink = Pick<EntitiesApi, "ensure" | "drop" | "add">;

const drawDistance = 180;

export class DoorDrawing {
  private readonly ents: DoorSink;
  /** The names of the models that it registered, by the size of the doorway. */
  private readonly models = new Map<number, string>();
  private doors: Doors | null = null;

  constructor(ents: DoorSink) {
    this.ents = ents;
  }

  /** Once a frame. The viewpoint is the player, or in God Mode the camera's target. */
  draw(doors: Doors, viewpoint: Vec3): void {
    if (doors !== this.doors || doors.disposed) this.dropModels();
    this.doors = doors;
    for (const door of doors.list) {
      const distanceSquared = (door.cx - viewpoint[0]) ** 2 + (door.cz - viewpoint[2]) ** 2;
      if (distanceSquared > drawDistance ** 2 || !doors.valid(door)) continue;
      const name = this.models.get(sizeKey(door)) ?? this.registerModel(door);
      for (const leaf of door.leaves) this.ents.add(name, leaf.x, leaf.y, leaf.z, leaf.yaw);
    }
  }

  release(): void {
    this.dropModels();
    this.doors = null;
  }

  private registerModel(door: Door): string {
    const { width, height } = door.leaves[0];
    const name = this.ents.ensure(`door_${width}_${height}`, () => buildDoorLeaf(width, height));
    this.models.set(sizeKey(door), name);
    return name;
  }

  private dropModels(): void {
    for (const name of this.models.values()) this.ents.drop(name);
    this.models.clear();
  }
}

/** A wooden leaf with two panels and a handle; x runs from the hinge. */
function buildDoorLeaf(width: number, height: number): ModelMesh {
  const mesh = new ModelMesh();
  mesh.box(0, 0.015, -0.06, width, height, 0.06, "#74553c");
  mesh.box(0.08, 0.12, -0.069, width - 0.08, 0.46 * height, 0.069, "#483322");
  mesh.box(0.08, 0.55 * height, -0.069, width - 0.08, height - 0.12, 0.069, "#483322");
  const handleFrom = Math.max(0.06, width - 0.18);
  const handleTo = Math.max(0.1, width - 0.12);
  mesh.box(handleFrom, 0.47 * height, -0.11, handleTo, 0.54 * height, 0.11, "#c6ae6e");
  return mesh;
}

function sizeKey(door: Door): number {
  return door.width * 256 + door.height;
}
