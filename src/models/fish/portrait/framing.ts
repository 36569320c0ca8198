// Where the camera of a portrait stands. At yaw 0 a fish shows its +x flank, with its head to the left.

import type { ModelView, PortraitOptions } from "../../../api/fish-models";
import { Mat4 } from "../../../core/mat4";
import type { Vec3 } from "../../../core/vec";
import { vecDot } from "../../../core/vec";
import type { Matrix3 } from "../../kit/frames";
import { matMul3, rotationX, rotationY } from "../../kit/frames";

export interface PortraitFraming {
  view: ModelView;
  /** The middle of the mesh's box, and how far it reaches from there as it is seen: across, up and in depth. */
  centre: Vec3;
  reach: Vec3;
}

const fieldOfView = 0.42;
/** The share of the picture that a fish fills at zoom 1. */
const filledShare = 0.86;
const radiansPerDegree = Math.PI / 180;

export function frameFish(
  positions: Float32Array,
  { yaw = 0, pitch = 0, zoom = 1 }: Partial<ModelView>,
): PortraitFraming {
  const middleAlong = (axis: number) => {
    let [low, high] = [1e9, -1e9];
    for (let at = axis; at < positions.length; at += 3) {
      low = Math.min(low, positions[at]);
      high = Math.max(high, positions[at]);
    }
    return (low + high) / 2;
  };
  const centre: Vec3 = [middleAlong(0), middleAlong(1), middleAlong(2)];
  // One corner of each triangle is enough.
  const reachAlong = (axis: Vec3) => {
    const middle = vecDot(axis, centre);
    let reach = 0;
    for (let at = 0; at < positions.length; at += 9) {
      const along = axis[0] * positions[at] + axis[1] * positions[at + 1] + axis[2] * positions[at + 2];
      reach = Math.max(reach, Math.abs(along - middle));
    }
    return reach;
  };
  const view = { yaw, pitch, zoom };
  const [across, up, depth] = turnOf(view, 0);
  return { view, centre, reach: [reachAlong(across), reachAlong(up), reachAlong(depth)] };
}

/** Writes the way from the model to the camera, and the whole way to the picture. */
export function aimPortrait(
  { view, centre, reach }: PortraitFraming,
  aspect: number,
  { spin = 0, margin = 1 }: PortraitOptions,
  model: Mat4,
  toPicture: Mat4,
): void {
  turnOf(view, spin).forEach((axis, row) => {
    for (let column = 0; column < 3; column++) model[4 * column + row] = axis[column];
    model[12 + row] = -vecDot(axis, centre);
  });
  const fitting = Math.max(reach[0] / aspect, reach[1]) / Math.tan(fieldOfView / 2);
  model[14] -= (fitting * margin) / (filledShare * view.zoom) + reach[2];
  Mat4.mul(toPicture, Mat4.perspective(toPicture, fieldOfView, aspect, 0.05, 50), model);
}

function turnOf({ yaw, pitch }: ModelView, spin: number): Matrix3 {
  return matMul3(rotationX(pitch * radiansPerDegree), rotationY((yaw - 90) * radiansPerDegree + spin));
}
