// What the small animals are put together from. A piece in slot 1 is a shade of the instance's tint; one in slot 0
// keeps its colour.

import { lerp, smoothstep, twoPi } from "../../../../core/math";
import type { ModelMesh } from "../../../../core/model-mesh";
import type { Vec3 } from "../../../../core/vec";
import { vecAdd, vecAddScaled, vecNormalize } from "../../../../core/vec";
import type { BodyStation } from "../../../kit/body-shapes";
import { loftAnimalBody } from "../../../kit/body-shapes";
import type { SurfacePoint } from "../../../kit/facets";
import { matApply3, matMul3, rotationX, rotationY, rotationZ } from "../../../kit/frames";
import { modelParts } from "../../../kit/parts";
import type { Colour } from "../../../kit/shading";
import { white } from "../../../kit/shading";
import type { SurfaceStyle } from "../../../kit/surfaces";
import { ell, ellipsoidPoint, surf } from "../../../kit/surfaces";
import type { PointMap } from "../../quadruped";
import { inTurn, legStyle } from "../../quadruped";

/** A shade of the coat. */
export function coatStyle(shade: Colour = white): SurfaceStyle {
  return { col: shade, slot: 1 };
}

/** How a piece moves: spread it into the piece's style. */
export type Motion = Pick<SurfaceStyle, "part" | "piv">;

export const headMotion: Motion = { part: modelParts.bobbingHead };

/** Without a `swing`, diagonal legs go together. */
export function legMotion(end: "front" | "hind", side: number, y: number, z: number, swing?: number): Motion {
  const { part, piv } = legStyle(end, side, [y, z]);
  return { part, piv: swing === undefined ? piv : [y, z, swing] };
}

/** Both wings rise together. */
export function wingMotion(side: number, y: number): Motion {
  return { part: modelParts.wing, piv: [y, 0, side] };
}

/** Rolls a piece, pitches it (nose up), turns it, and then moves it. */
export function poseTransform(offset: Vec3, yaw = 0, pitch = 0, roll = 0): PointMap {
  const rotation = matMul3(rotationY(yaw), matMul3(rotationX(-pitch), rotationZ(roll)));
  return (point) => vecAdd(matApply3(rotation, point), offset);
}

/** A ball with a highlight on the side that it looks to. */
export function addAnimalEye(
  mesh: ModelMesh,
  centre: Vec3,
  radius: number,
  style: Motion & Pick<SurfaceStyle, "X">,
  look: Vec3,
  colour: Colour = "#120d0a",
): void {
  const glint = radius / 3;
  ell(mesh, centre, [radius, radius, radius], { ...style, col: colour, slot: 0 }, 8, 6);
  ell(
    mesh,
    vecAddScaled(centre, vecNormalize(look), 0.8 * radius),
    [glint, glint, glint],
    { ...style, col: "#efece4", slot: 0 },
    5,
    4,
  );
}

/** The upper half of an ellipsoid, sunk by a quarter of its height into what it sits on. */
export function addDomeBump(mesh: ModelMesh, centre: Vec3, radii: Vec3, style: SurfaceStyle, segments = 5): void {
  const base = vecAdd(centre, [0, -0.25 * radii[1], 0]);
  const pointAt: SurfacePoint = (u, v) => ellipsoidPoint(base, radii, twoPi * u, (v * Math.PI) / 2, 0);
  surf(mesh, segments, 2, pointAt, () => base, { ...style, wrap: true });
}

/** The height of a body's back at `x`. */
export function superellipseTop(halfWidth: number, bottom: number, top: number, x: number, exponent = 2.3): number {
  return (
    (bottom + top) / 2 + ((top - bottom) / 2) * Math.max(0, 1 - Math.abs(x / halfWidth) ** exponent) ** (1 / exponent)
  );
}

/** A section across the body; the last value bends it to the side. */
export type SmallStation = readonly [z: number, halfWidth: number, bottom: number, top: number, x?: number];

/** A closed body along z, through stations from the tail forward. */
export function addSmallBodyLoft(
  mesh: ModelMesh,
  stations: readonly SmallStation[],
  style: SurfaceStyle,
  exponent = 2.3,
  sides = 12,
  rings = 2,
): void {
  const bend: PointMap = ([x, y, z]) => {
    let span = 0;
    while (span < stations.length - 2 && stations[span + 1][0] < z) span++;
    const [behind, ahead] = [stations[span], stations[span + 1]];
    return [x + lerp(behind[4] ?? 0, ahead[4] ?? 0, smoothstep(behind[0], ahead[0], z)), y, z];
  };
  const straight = stations.map(([z, halfWidth, bottom, top]): BodyStation => [z, halfWidth, bottom, top]);
  const X = stations.some((station) => station[4]) ? inTurn(bend, style.X) : style.X;
  loftAnimalBody(mesh, straight, { ...style, X }, exponent, sides, rings);
}
