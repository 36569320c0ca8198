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

export interface SkirtFit {
  /** The body's section under the skirt's top, and its widest one. */
  waist: Station;
  hips: Station;
  top: number;
  /** The line of the waist band. */
  band: readonly Vec3[];
}

export function addBrideSkirt(mesh: ModelMesh, { waist, hips, top, band }: SkirtFit, style: StyleMaker): void {
  const [, waistWidth, waistDepth, z = 0] = waist;
  const pointAt: SurfacePoint = (u, v) => {
    // The rows crowd at the top, where the skirt must get round the hips.
    const down = v ** 1.5;
    const overHips = 1.12 * Math.min(1, 16 * down);
    const angle = twoPi * u;
    const cos = Math.cos(angle);
    const flare = down ** 1.45;
    const halfWidth = Math.max(1.07 * waistWidth + 0.26 * flare, overHips * hips[1]) + 0.014;
    const halfDepth = Math.max(1.1 * waistDepth + 0.25 * flare, overHips * hips[2]) + 0.014;
    const folds = 1 + 0.04 * down * Math.sin(11 * angle + 0.6);
    const train = cos < 0 ? cos * cos : 0;
    return [
      halfWidth * folds * Math.sin(angle),
      lerp(top, 0.02, down) + 0.012 * down * train,
      z + halfDepth * folds * cos - 0.22 * down ** 3 * train,
    ];
  };
  const centreAt: SurfacePoint = (_, v) => [0, lerp(top, 0.02, v ** 1.5), z];
  const satin = { ...style(white, slots.trousers), wrap: true };
  surf(mesh, kitDetailCount(28), kitDetailCount(10), pointAt, centreAt, satin);
  addPathTube(mesh, band, 0.014, style("#e9e1d2"), 5, 1);
}
