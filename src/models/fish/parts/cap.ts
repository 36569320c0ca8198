// A piece of a sphere around an axis: the layers of an eye, a lid, a whole ball.

import type { Rgb } from "../../../core/colour";
import { twoPi } from "../../../core/math";
import { type Vec3, vecAddScaled, vecScale } from "../../../core/vec";
import { axisFrame, pointAround } from "../../kit/frames";
import { sampleAlong } from "../../kit/outlines";
import { gammaToLinear } from "../kit/colours";
import type { FishVertex, TriMesh } from "./tri-mesh";

export interface SphereCap {
  centre: Vec3;
  radius: number;
  /** A unit vector, and the angle from it to the rim; pi makes a whole sphere. */
  axis: Vec3;
  angle: number;
  /** The display colour by the unit direction and by the share of the way to the rim. */
  colour: (direction: Vec3, toRim: number) => Rgb;
  rings: number;
  segments: number;
  mirror?: boolean;
}

export function writeSphereCap(mesh: TriMesh, cap: SphereCap): void {
  const { centre, radius, axis, angle, rings, segments, mirror } = cap;
  const frame = axisFrame(axis);
  const grid = sampleAlong(rings + 1, (toRim) => {
    const middle = vecScale(axis, Math.cos(angle * toRim));
    return sampleAlong(segments + 1, (around): FishVertex => {
      const n = pointAround(middle, frame, Math.sin(angle * toRim), twoPi * around);
      return { p: vecAddScaled(centre, n, radius), n, c: gammaToLinear(cap.colour(n, toRim)) };
    });
  });
  for (let ring = 0; ring < rings; ring++) {
    const [inner, outer] = [grid[ring], grid[ring + 1]];
    for (let at = 0; at < segments; at++) {
      if (ring > 0) mesh.triOut(inner[at], inner[at + 1], outer[at + 1], null, mirror);
      mesh.triOut(inner[at], outer[at + 1], outer[at], null, mirror);
    }
  }
}
