// The tools of the work poses, each built where the hands hold it.

import { lerp } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { rotateX, vecAdd, vecAddScaled, vecCross, vecLerp, vecNormalize } from "../../../core/vec";
import { addPathTube } from "../../kit/body-shapes";
import type { SurfacePoint } from "../../kit/facets";
import { bothSides, perpendicularTo } from "../../kit/frames";
import { sampleAlong } from "../../kit/outlines";
import type { Station } from "../../kit/surfaces";
import { ell, limb, loft, surf } from "../../kit/surfaces";
import type { StyleMaker, Transform } from "../styles";
import { modelOrigin, placedBy } from "../styles";

/**
 * Shapes each tool around a hand or handle that the arms have already settled, in posed
 * coordinates. The rake and the shovel run from a low end to a top along a given axis, so the
 * hands must be solved first. The trowel's blade and the can are modelled about their own origin
 * and carried to the grip by a placing transform. The style passed in brings the motion, so pieces
 * made with it move together.
 */
export interface ToolHandle {
  foot: Vec3;
  /** The unit direction from the foot to the top. */
  axis: Vec3;
  top: Vec3;
}

const handleWood = "#a27c4e";

export function addRake(mesh: ModelMesh, { foot, axis, top }: ToolHandle, style: StyleMaker): void {
  const steel = style("#6f6a60");
  const neck = vecAddScaled(foot, axis, 0.17);
  limb(mesh, neck, top, 0.0135, 0.0125, style(handleWood), 7);
  // Each step draws one tine and returns the point where the bar crosses it. The fan runs from
  // -0.625 to 0.625 radians, so the outermost tips lie about 0.158 to either side and 0.021 behind
  // the middle one.
  const crossBar = sampleAlong(11, (t) => {
    const fan = (t - 0.5) * 1.25;
    const tip: Vec3 = [foot[0] + 0.27 * Math.sin(fan), 0.012, foot[2] + 0.11 * Math.cos(fan) - 0.05];
    const bend = vecAdd(tip, [0, 0.035, -0.04]);
    addPathTube(mesh, [neck, vecLerp(neck, bend, 0.55), bend, tip], 0.0045, style("#c4a466"), 3);
    return vecLerp(neck, bend, 0.7);
  });
  addPathTube(mesh, crossBar, 0.004, steel, 3, 1);
  ell(mesh, neck, [0.022, 0.022, 0.03], steel);
}

export function addSnowShovel(mesh: ModelMesh, { foot, axis, top }: ToolHandle, style: StyleMaker): void {
  const edgeZ = foot[2] + 0.08;
  for (const face of bothSides) {
    // The blade rises from y 0.006 at the edge to 0.266 while curving 0.1 back. It is drawn twice,
    // 0.01 apart, each skin facing away from the other.
    const pointAt: SurfacePoint = (u, v) => [
      foot[0] + (u - 0.5) * 0.46,
      0.006 + 0.26 * Math.sin((v * Math.PI) / 2),
      edgeZ - 0.1 * (1 - Math.cos((v * Math.PI) / 2)) + 0.005 * face,
    ];
    surf(mesh, 6, 5, pointAt, (u, v) => vecAdd(pointAt(u, v), [0, -face, -face]), style("#8e9599"));
  }
  limb(mesh, [-0.23, 0.008, edgeZ], [0.23, 0.008, edgeZ], 0.008, 0.008, style("#c2c6c7"));
  limb(mesh, foot, top, 0.015, 0.014, style(handleWood), 7);
  // Sideways to the handle. The axis need not be square to z, so the product has to be normalised;
  // an axis along z would leave no direction at all.
  const across = vecNormalize(vecCross(axis, [0, 0, 1]));
  // biome-ignore format: table
  const outline = [[0.02, 0], [0.053, 0.06], [0.13, 0.055], [0.13, -0.055], [0.053, -0.06], [0.02, 0]];
  const grip = outline.map(([along, aside]) => vecAddScaled(vecAddScaled(top, axis, along), across, aside));
  addPathTube(mesh, grip, 0.011, style("#2b2b2e"), 5, 1);
}

export function addTrowel(mesh: ModelMesh, grip: Vec3, direction: Vec3, style: StyleMaker): void {
  const along = (metres: number) => vecAddScaled(grip, direction, metres);
  limb(mesh, along(-0.045), along(0.06), 0.014, 0.016, style(handleWood), 6);
  // The blade's centre, 0.131 past the grip. With a half length of 0.07 it starts at 0.061, just
  // where the handle ends, and reaches 0.201.
  const middle = along(lerp(0.075, 0.2, 0.45));
  const up = perpendicularTo([0, 1, 0], direction);
  const across = vecCross(up, direction);
  const place: Transform = ([x, y, z]) =>
    vecAddScaled(vecAddScaled(vecAddScaled(middle, across, x), up, y), direction, z);
  ell(mesh, modelOrigin, [0.032, 0.012, 0.07], placedBy(style("#9ea3a5"), place));
}

// biome-ignore format: table
const can: { body: Station[]; spout: Vec3[]; handle: Vec3[] } = {
  body: [[-0.27, 0, 0, 0.03], [-0.268, 0.085, 0.085, 0.03], [-0.07, 0.085, 0.085, 0.03], [-0.05, 0.075, 0.075, 0.03], [-0.045, 0, 0, 0.03]],
  spout: [[0, -0.24, 0.1], [0, -0.2, 0.2], [0, -0.15, 0.33]],
  handle: [[0, -0.06, -0.06], [0, 0, -0.04], [0, 0.01, 0.03], [0, -0.04, 0.09]],
};

/** It hangs from the grip, tipped to pour. */
export function addWateringCan(mesh: ModelMesh, grip: Vec3, style: StyleMaker): void {
  // The grip is the can's origin, so turning before moving tips the can about the hand.
  const place: Transform = (point) => vecAdd(rotateX(point, modelOrigin, 0.62), grip);
  const fittings = placedBy(style("#4a5d45"), place);
  loft(mesh, can.body, placedBy(style("#5d7356"), place), 12, 2);
  addPathTube(mesh, can.spout, (t) => lerp(0.016, 0.009, t), fittings);
  ell(mesh, [0, -0.145, 0.345], [0.026, 0.026, 0.014], fittings);
  addPathTube(mesh, can.handle, 0.009, fittings, 5);
}
