// The four hats. The cap and the beanie take the shirt's colour.

import { lerp, twoPi } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { vecAdd } from "../../../core/vec";
import type { HeadShape } from "../../kit/body-shapes";
import type { SurfacePoint } from "../../kit/facets";
import { white } from "../../kit/shading";
import { ell, kitDetailCount, surf } from "../../kit/surfaces";
import type { StyleMaker } from "../styles";
import { slots } from "../styles";
import { aboutHead, addFringe, addHairCap } from "./hair-shapes";

/**
 * The cloth is a second hair cap over the one that the `cap` style has already drawn: 0.032 off
 * the head against the hair's 0.012. It ends at 0.4 of pi behind, where the hair goes on to 0.6
 * and shows below it.
 */
export function addPeakedCap(mesh: ModelMesh, head: HeadShape, style: StyleMaker): void {
  const cloth = style(white, slots.shirt);
  addHairCap(mesh, head, cloth, { off: 0.032, front: 0.36, back: 0.4, side: 0.4 });
  // The peak is a flat ellipsoid centred near the front of the head, so its rear half is buried
  // and its front half juts out.
  ell(mesh, aboutHead(head, 0.45, 0.95), [0.125, 0.012, 0.1], cloth, 12, 5);
}

/**
 * The `beanie` style has no cap of hair, so the wool lies straight on the head and no hair shows
 * below it.
 */
export function addBeanie(mesh: ModelMesh, head: HeadShape, style: StyleMaker): void {
  const wool = style(white, slots.shirt);
  addHairCap(mesh, head, wool, { off: 0.034, front: 0.36, back: 0.52, side: 0.5 });
  // The ball's lowest point is 0.045 - 0.035 = 0.01 above the head's top, within the wool that
  // stands 0.034 off there, so it looks sewn on.
  ell(mesh, vecAdd(head.c, [0, head.r[1] + 0.045, 0]), [0.04, 0.035, 0.04], wool);
}

export function addSunHat(mesh: ModelMesh, head: HeadShape, style: StyleMaker): void {
  const [rx, ry, rz] = head.r;
  const straw = style("#d6bf86");
  // Centred 0.62 half heights up and 0.55 high, the crown tops out at 1.17, clear of the head's
  // own top at 1.
  ell(mesh, aboutHead(head, 0.62, 0), [rx + 0.03, 0.55 * ry, rz + 0.03], straw, 12, 6, { t1: 0.5 });
  // The brim's 0.29 is in metres and does not grow with the head, unlike the crown and the band.
  ell(mesh, aboutHead(head, 0.5, 0), [0.29, 0.012, 0.29], straw, 16, 5);
  ell(mesh, aboutHead(head, 0.58, 0), [rx + 0.036, 0.022, rz + 0.036], style("#5a3a2a"), 12, 4, { t0: 0.35, t1: 0.65 });
}

export function addTopHat(mesh: ModelMesh, head: HeadShape, style: StyleMaker): void {
  const [x, base, z] = aboutHead(head, 0.6, 0);
  const halfWidth = head.r[0] + 0.012;
  const halfDepth = head.r[2] + 0.014;
  const silk = { ...style("#1b1a1e"), wrap: true };
  const around = (u: number, girth: number, y: number): Vec3 => [
    x + halfWidth * girth * Math.sin(twoPi * u),
    y,
    z + halfDepth * girth * Math.cos(twoPi * u),
  ];
  // The crown widens upward to 1.07 times its base. The lid below repeats that 1.07 and the height
  // of 0.25, so change them together.
  const crown: SurfacePoint = (u, v) => around(u, 1 + 0.07 * v, base + lerp(-0.01, 0.25, v));
  // The brim starts at a girth of 0.9, inside the crown's wall, which hides the joint. The squared
  // sine curls it up by as much as 0.035 at the two sides and leaves front and back level.
  const brim: SurfacePoint = (u, v) =>
    around(u, lerp(0.9, 1.55, v), base + 0.035 * (Math.sin(twoPi * u) * v) ** 2 - 0.004 * (1 - v));
  // The band widens with the crown and stays a little outside it: at a height of 0.055 its girth
  // is about 1.055, where the crown's is about 1.018.
  const band: SurfacePoint = (u, v) => {
    const height = lerp(0.005, 0.055, v);
    return around(u, 1.04 + (0.07 * height) / 0.25, base + height);
  };
  addFringe(mesh, head, style(white, slots.hair));
  surf(mesh, kitDetailCount(26), kitDetailCount(6), crown, () => [x, base + 0.1, z], silk);
  ell(mesh, [x, base + 0.25, z], [1.07 * halfWidth, 0.012, 1.07 * halfDepth], silk, 16, 4);
  // The centre is a metre below the brim, so that away from it is upward over the whole ring.
  surf(mesh, kitDetailCount(30), kitDetailCount(3), brim, () => [x, base - 1, z], silk);
  surf(mesh, kitDetailCount(26), 1, band, () => [x, base, z], { ...style("#4a1820"), wrap: true });
}
