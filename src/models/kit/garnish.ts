// The sprig of leaves on a served dish.
import type { ModelMesh } from "../../core/model-mesh";
import type { Vec2 } from "./frames";
import type { Outline } from "./outlines";
import { addPrism } from "./primitives";

// biome-ignore format: table
const leafOutline: Outline = [[0, 0], [0.017, 0.013], [0.034, 0], [0.017, -0.013]];

/** Five leaves around (cx, cz) at height `y`; every other one is paler and lies on top. */
export function addGarnish(mesh: ModelMesh, cx: number, cz: number, y: number): ModelMesh {
  for (let leaf = 0; leaf < 5; leaf++) {
    const cos = Math.cos(1.3 * leaf + 0.4);
    const sin = Math.sin(1.3 * leaf + 0.4);
    const outline = leafOutline.map(([u, v]): Vec2 => [cx + u * cos - v * sin, cz + u * sin + v * cos]);
    const onTop = leaf % 2 === 1;
    const height = onTop ? y + 0.004 : y;
    addPrism(mesh, outline, height - 0.002, height + 0.004, onTop ? "#4a8a3c" : "#3a7230");
  }
  return mesh;
}
