// A bride's skirt, down to the ground and with a train. It takes the trousers' colour, which a wedding makes white.

import { lerp, twoPi } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { addPathTube } from "../../kit/body-shapes";
import type { SurfacePoint } from "../../kit/facets";
import { white } from "../../kit/shading";
import type { Station } from "../../kit/surfaces";
import { kitDetailCount, surf } from "../../kit/surfaces";
import type { StyleMaker } from "../styles";
import { slots } from "../styles";

/** `waist` is the body's section under the skirt's top, and `band` the line of its waist band. */
export function addBrideSkirt(
  mesh: ModelMesh,
  waist: Station,
  top: number,
  band: readonly Vec3[],
  style: StyleMaker,
): void {
  const [, waistWidth, waistDepth, z = 0] = waist;
  const pointAt: SurfacePoint = (u, v) => {
    const angle = twoPi * u;
    const cos = Math.cos(angle);
    const flare = v ** 1.45;
    const folds = 1 + 0.04 * v * Math.sin(11 * angle + 0.6);
    const train = cos < 0 ? cos * cos : 0;
    return [
      (1.07 * waistWidth + 0.014 + 0.26 * flare) * folds * Math.sin(angle),
      lerp(top, 0.02, v) + 0.012 * v * train,
      z + (1.1 * waistDepth + 0.014 + 0.25 * flare) * folds * cos - 0.22 * v ** 3 * train,
    ];
  };
  const centreAt: SurfacePoint = (_, v) => [0, lerp(top, 0.02, v), z];
  surf(mesh, kitDetailCount(28), kitDetailCount(10), pointAt, centreAt, {
    ...style(white, slots.trousers),
    wrap: true,
  });
  addPathTube(mesh, band, 0.014, style("#e9e1d2"), 5, 1);
}
