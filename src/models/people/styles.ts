// How a piece of a person is coloured and moved: the four colour slots, and the makers of surface styles.
import type { Vec3 } from "../../core/vec";
import { noPivot, type Pivot } from "../kit/facets";
import { modelParts } from "../kit/parts";
import type { Colour } from "../kit/shading";
import type { SurfaceStyle } from "../kit/surfaces";

/** Which of an instance's tints a piece takes. */
export const slots = { fixed: 0, shirt: 1, trousers: 2, hair: 3, skin: 4 } as const;

/** Takes a point from the upright frame to where the pose puts it. */
export type Transform = (point: Vec3) => Vec3;

/** How the shader moves a piece. */
export interface Motion {
  part: number;
  piv: Pivot;
}

export const still: Motion = { part: modelParts.still, piv: noPivot };

/** Makes the style of a piece; the pose's transform and the piece's motion are the maker's. */
export type StyleMaker = (col: Colour, slot?: number) => SurfaceStyle;

export function styleMaker(X?: Transform, { part, piv }: Motion = still): StyleMaker {
  return (col, slot = slots.fixed) => ({ col, slot, part, piv, X });
}

export function smooth(style: SurfaceStyle): SurfaceStyle {
  return { ...style, smooth: true };
}

/** For a piece that is built about its own origin: `place` puts it on the body, before the style's own transform. */
export function placedBy(style: SurfaceStyle, place: Transform): SurfaceStyle {
  const { X } = style;
  return { ...style, X: X ? (point) => X(place(point)) : place };
}

export const modelOrigin: Vec3 = [0, 0, 0];
