// Skipping instances that a pass cannot see. Only rigid models are culled one instance at a time: a leg or a wing
// may swing out of any box that was measured at rest.
import type { Bounds } from "../../api/entities";
import type { Plane } from "../../core/mat4";
import type { MeshData } from "../../core/model-mesh";
import { instanceStride } from "./instance-set";

/** Metres; more than the box's own slack anywhere in the valley. */
const ballSlack = 0.1;

/** The box around a model in its own frame; null for one with moving parts or unsound vertices. */
export function modelLocalBounds({ p, part }: MeshData): Bounds | null {
  const vertices = p.length / 3;
  if (vertices === 0 || !Number.isInteger(vertices) || part.length !== vertices * 4) return null;
  const bounds: Bounds = [Infinity, Infinity, Infinity, -Infinity, -Infinity, -Infinity];
  for (let vertex = 0; vertex < vertices; vertex++) {
    if (!isRigidPart(Math.fround(part[vertex * 4]))) return null;
    for (let axis = 0; axis < 3; axis++) {
      const value = Math.fround(p[vertex * 3 + axis]);
      if (!Number.isFinite(value)) return null;
      if (value < bounds[axis]) bounds[axis] = value;
      if (value > bounds[axis + 3]) bounds[axis + 3] = value;
    }
  }
  return bounds;
}

/** Roof and static parts (-1, 0), the tinted body (7), glow and lamp (15, 16), as the shader rounds them. */
function isRigidPart(id: number): boolean {
  return (id >= -1.5 && id <= 0.5) || (id >= 6.5 && id <= 7.5) || (id >= 14.5 && id <= 16.5);
}

/**
 * Copies those of `n` instances that reach into the frustum, from the `first` on, and answers how many words that was.
 * `words` is `data` as bit patterns. Nearly all lie well inside or well outside, which a ball around them tells without
 * a sine or a box.
 */
export function copyVisible(
  bounds: Bounds,
  data: Float32Array,
  words: Int32Array,
  first: number,
  n: number,
  planes: readonly Plane[],
  out: Int32Array,
): number {
  // However an instance is turned, the box around it stays within this of its origin.
  const farthest = (axis: number) => Math.max(Math.abs(bounds[axis]), Math.abs(bounds[axis + 3]));
  const radius = Math.SQRT2 * (farthest(0) + farthest(2)) + farthest(1);
  let kept = 0;
  for (let offset = first * instanceStride; offset < n * instanceStride; offset += instanceStride) {
    const x = data[offset];
    const y = data[offset + 1];
    const z = data[offset + 2];
    const reach = radius * Math.abs(data[offset + 6]) + ballSlack;
    let depth = Infinity;
    for (let index = 0; index < planes.length && depth >= -reach; index++) {
      const plane = planes[index];
      depth = Math.min(depth, plane[0] * x + plane[1] * y + plane[2] * z + plane[3]);
    }
    if (depth < -reach && Number.isFinite(depth + data[offset + 3])) continue;
    if (depth < reach && !instanceVisible(bounds, data, offset, planes)) continue;
    for (let word = offset; word < offset + instanceStride; word++) out[kept++] = words[word];
  }
  return kept;
}

/**
 * Whether the box around the instance at `offset` reaches into the frustum. One without a finite pose always does.
 * The planes are tested here rather than through `boxInFrustum`, since a call would box six floats for each instance.
 */
function instanceVisible(bounds: Bounds, data: Float32Array, offset: number, planes: readonly Plane[]): boolean {
  const x = data[offset];
  const y = data[offset + 1];
  const z = data[offset + 2];
  const yaw = data[offset + 3];
  const scale = data[offset + 6];
  if (!Number.isFinite(x + y + z + yaw + scale)) return true;

  const cos = Math.cos(yaw);
  const sin = Math.sin(yaw);
  const localX = ((bounds[0] + bounds[3]) / 2) * scale;
  const localY = ((bounds[1] + bounds[4]) / 2) * scale;
  const localZ = ((bounds[2] + bounds[5]) / 2) * scale;
  const halfX = ((bounds[3] - bounds[0]) / 2) * Math.abs(scale);
  const halfY = ((bounds[4] - bounds[1]) / 2) * Math.abs(scale);
  const halfZ = ((bounds[5] - bounds[2]) / 2) * Math.abs(scale);

  const centreX = x + cos * localX + sin * localZ;
  const centreY = y + localY;
  const centreZ = z - sin * localX + cos * localZ;
  const extentX = Math.abs(cos) * halfX + Math.abs(sin) * halfZ;
  const extentZ = Math.abs(sin) * halfX + Math.abs(cos) * halfZ;

  // The GPU works in single precision, so a box that only just misses must still pass.
  const magnitude =
    Math.max(Math.abs(x), Math.abs(y), Math.abs(z)) +
    Math.max(Math.abs(localX), Math.abs(localY), Math.abs(localZ)) +
    Math.max(extentX, halfY, extentZ);
  const slack = 0.0001 + 0.000002 * magnitude;

  for (let index = 0; index < planes.length; index++) {
    const plane = planes[index];
    const reach =
      Math.abs(plane[0]) * (extentX + slack) +
      Math.abs(plane[1]) * (halfY + slack) +
      Math.abs(plane[2]) * (extentZ + slack);
    if (plane[0] * centreX + plane[1] * centreY + plane[2] * centreZ + plane[3] + reach < 0) return false;
  }
  return true;
}
