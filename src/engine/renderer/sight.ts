// Whether a box shows in the picture, by itself or by its shadow, for work that can wait until something does.
import type { CameraView, RenderSettings } from "../../api/renderer";
import { boxInFrustum, type Plane } from "../../core/mat4";
import type { Bounds } from "../../core/world/convex-types";

export type ShadowedView = Pick<CameraView, "planes" | "shadowPlanes"> & Pick<RenderSettings, "shadowsEnabled">;

/** The near one, whose normal is the way that the light goes. */
const lightPlane = 4;

export function boxSeen({ planes }: Pick<ShadowedView, "planes">, box: Readonly<Bounds>): boolean {
  return boxInFrustum(planes, box[0], box[1], box[2], box[3], box[4], box[5]);
}

/** Its shadow may fall on something that the camera sees. `lengthAlong` answers its length for the way that the light goes. */
export function boxShadesView(view: ShadowedView, box: Readonly<Bounds>, lengthAlong: (way: Plane) => number): boolean {
  const { planes, shadowPlanes, shadowsEnabled } = view;
  if (!shadowsEnabled || shadowPlanes.length === 0) return false;
  if (!boxInFrustum(shadowPlanes, box[0], box[1], box[2], box[3], box[4], box[5])) return false;
  const way = shadowPlanes[lightPlane];
  const length = lengthAlong(way);
  return planes.every((plane) => {
    const inward = plane[0] * way[0] + plane[1] * way[1] + plane[2] * way[2];
    return reachesInside(plane, box, length * inward);
  });
}

/** Whether a plane has any of the box on its inner side, once that has moved inward by so much. */
function reachesInside(plane: Plane, box: Readonly<Bounds>, shift: number): boolean {
  const x = plane[0] > 0 ? box[3] : box[0];
  const y = plane[1] > 0 ? box[4] : box[1];
  const z = plane[2] > 0 ? box[5] : box[2];
  return plane[0] * x + plane[1] * y + plane[2] * z + plane[3] + Math.max(0, shift) >= 0;
}
