// The two points of view of a frame: the camera's, and the light's for the shadow map.

import type { CameraView } from "../../api/renderer";
import { Mat4, type Plane } from "../../core/mat4";
import { roundToStep } from "../../core/math";
import type { MutableVec3, Vec3 } from "../../core/vec";
import { vecSet } from "../../core/vec";

/** Every field is written in place, so others may keep a reference to it. */
export interface Camera extends CameraView {
  readonly eye: MutableVec3;
  readonly camDir: MutableVec3;
  readonly camRight: MutableVec3;
  readonly camUp: MutableVec3;
  readonly view: Mat4;
  /** Turns a point on the screen into a direction from the eye. */
  readonly invRotProj: Mat4;
  readonly planes: Float64Array[];
  readonly shadowPlanes: Float64Array[];
}

export interface Lens {
  fovY: number;
  aspect: number;
  near: number;
  far: number;
}

const worldUp: Vec3 = [0, 1, 0];
const south: Vec3 = [0, 0, 1];
/** The light looks at the nearest point of a grid this wide, so that its view only changes with the sun. */
const shadowGridMetres = 64;
const lightDistance = 400;
/** How far toward the light, and away from it, things cast and take shadows. */
const shadowReachToward = 1000;
const shadowReachAway = 200;

const from: MutableVec3 = [0, 0, 0];
const toward: MutableVec3 = [0, 0, 0];
const scratch = Mat4.create();
const lightView = Mat4.create();

export function placeCamera(camera: Camera, eye: Vec3, yaw: number, pitch: number, lens: Lens): void {
  const { view, proj, viewProj, camDir } = camera;
  vecSet(camera.eye, eye[0], eye[1], eye[2]);
  vecSet(camDir, Math.sin(yaw) * Math.cos(pitch), Math.sin(pitch), -Math.cos(yaw) * Math.cos(pitch));
  vecSet(toward, eye[0] + camDir[0], eye[1] + camDir[1], eye[2] + camDir[2]);

  Mat4.perspective(proj, lens.fovY, lens.aspect, lens.near, lens.far);
  Mat4.lookAt(view, eye, toward, worldUp);
  Mat4.invert(camera.invViewProj, Mat4.mul(viewProj, proj, view));

  scratch.set(view);
  scratch.fill(0, 12, 15);
  Mat4.invert(camera.invRotProj, Mat4.mul(scratch, proj, scratch));

  vecSet(camera.camRight, view[0], view[4], view[8]);
  vecSet(camera.camUp, view[1], view[5], view[9]);
  frustumPlanes(viewProj, camera.planes);
}

/** Centres the shadow map on `focus`. It moves by whole texels, so that shadow edges do not crawl. */
export function placeShadow(camera: Camera, focus: Vec3, lightDir: Vec3, radius: number, mapSize: number): void {
  const anchorX = roundToStep(focus[0], shadowGridMetres);
  const anchorZ = roundToStep(focus[2], shadowGridMetres);
  vecSet(toward, anchorX, 0, anchorZ);
  vecSet(
    from,
    anchorX + lightDistance * lightDir[0],
    lightDistance * lightDir[1],
    anchorZ + lightDistance * lightDir[2],
  );
  Mat4.lookAt(lightView, from, toward, Math.abs(lightDir[1]) > 0.99 ? south : worldUp);

  const texel = (2 * radius) / mapSize;
  const x = roundToStep(transformedRow(lightView, 0, focus), texel);
  const y = roundToStep(transformedRow(lightView, 1, focus), texel);
  const depth = -transformedRow(lightView, 2, focus);
  Mat4.ortho(
    scratch,
    x - radius,
    x + radius,
    y - radius,
    y + radius,
    depth - shadowReachToward,
    depth + shadowReachAway,
  );
  frustumPlanes(Mat4.mul(camera.shadowMat, scratch, lightView), camera.shadowPlanes);
}

/** The left, right, bottom, top, near and far planes of a view-projection matrix, with unit normals facing in. */
function frustumPlanes(m: Mat4, out: Float64Array[] = []): Plane[] {
  for (let index = 0; index < 6; index++) {
    out[index] ??= new Float64Array(4);
    const plane = out[index];
    const row = index >> 1;
    const sign = index % 2 === 0 ? 1 : -1;
    for (let column = 0; column < 4; column++) plane[column] = m[column * 4 + 3] + sign * m[column * 4 + row];
    const length = Math.sqrt(plane[0] ** 2 + plane[1] ** 2 + plane[2] ** 2);
    for (let column = 0; column < 4; column++) plane[column] /= length;
  }
  return out;
}

function transformedRow(m: Mat4, row: number, point: Vec3): number {
  return m[row] * point[0] + m[row + 4] * point[1] + m[row + 8] * point[2] + m[row + 12];
}
