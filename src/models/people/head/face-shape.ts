// A face is the head's ellipsoid warped by a few measures. Every feature is placed on that warped surface.

import { ownValue } from "../../../core/json";
import { clamp01, twoPi } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import type { HeadShape } from "../../kit/body-shapes";
import { headPoint } from "../../kit/body-shapes";
import type { SurfacePoint } from "../../kit/facets";
import { white } from "../../kit/shading";
import { kitDetailCount, surf } from "../../kit/surfaces";
import type { BodyFrame } from "../body/frame-tables";
import type { StyleMaker } from "../styles";
import { slots } from "../styles";
import type { FaceParams } from "./face-presets";
import { childsFace, facePresets, mansFace, womansFace } from "./face-presets";

/** The name is an expression, or a named face with "-x" for cross or "-s" for smiling. Any other is plain and calm. */
export function faceParams(frame: BodyFrame, faceName: string): FaceParams {
  const [name, suffix] = faceName.split("-");
  const face: FaceParams = { ...(frame.fem ? womansFace : mansFace), ...(frame.kid && childsFace) };
  if (frame.old) {
    face.age = 1;
    face.eyeH *= 0.9;
  }
  if (name === "smug" || name === "cross") face.expr = name;
  if (name === "grin" || name === "derpy") face.expr = "grin";
  Object.assign(face, ownValue(facePresets, name));
  if (suffix === "x") face.expr = "cross";
  if (suffix === "s") face.expr = "grin";
  return face;
}

export type FaceWarp = Pick<FaceParams, "jaw" | "jawP" | "chin" | "chinP" | "cheek" | "ridge" | "jowl" | "lower">;

function facePoint(head: HeadShape, face: FaceWarp, azimuth: number, polar: number, offset = 0): Vec3 {
  const [cx, cy, cz] = head.c;
  const [x, y, z] = headPoint(head, azimuth, polar, offset);
  const height = polar / Math.PI;
  const low = clamp01((height - 0.54) / 0.46);
  const front = Math.max(0, Math.cos(azimuth));
  // The skin's azimuth runs the whole way round, and both cheeks are to be alike.
  const aside = Math.abs(azimuth > Math.PI ? azimuth - twoPi : azimuth);
  const jaw = 0.96 * (1 - face.jaw * low ** face.jawP * (0.55 + 0.45 * front));
  const bumps =
    face.cheek * Math.exp(-((aside - 0.62) ** 2) / 0.035 - (height - 0.56) ** 2 / 0.004) +
    face.chin * front ** face.chinP * Math.exp(-((height - 0.78) ** 2) / 0.004) +
    face.ridge * front ** 3 * Math.exp(-((height - 0.42) ** 2) / 0.0016) +
    face.jowl * Math.exp(-((aside - 0.8) ** 2) / 0.06 - (height - 0.74) ** 2 / 0.006);
  const swell = 1 + bumps / 0.16;
  const dropped = y - 0.012 * low * low * front - 0.022 * low;
  return [
    cx + (x - cx) * jaw * swell,
    dropped < cy ? cy + (dropped - cy) * face.lower : dropped,
    cz + (z - cz) * (1 - 0.1 * low * low) * swell,
  ];
}

/** The point at an azimuth and a height (a share of pi from the crown), `offset` off the skin. */
export type FaceSurface = (azimuth: number, height: number, offset: number) => Vec3;

export function faceSurface(head: HeadShape, face: FaceWarp): FaceSurface {
  return (azimuth, height, offset) => facePoint(head, face, azimuth, Math.PI * height, offset);
}

export function addFaceSkin(mesh: ModelMesh, head: HeadShape, face: FaceWarp, style: StyleMaker): void {
  const pointAt: SurfacePoint = (u, v) => facePoint(head, face, twoPi * u, Math.PI * v);
  surf(mesh, skullColumns(), kitDetailCount(14), pointAt, () => head.c, {
    ...style(white, slots.skin),
    wrap: true,
  });
}

export function skullColumns(): number {
  return kitDetailCount(20);
}

export function mouthHeight({ noseLen }: FaceParams): number {
  return 0.5 + noseLen + 0.058;
}

/** What the builders of a face's features share. */
export interface FaceCanvas {
  mesh: ModelMesh;
  face: FaceParams;
  at: FaceSurface;
  style: StyleMaker;
  /** The head's size against the one that the measures are for. */
  size: number;
  /** The small things are left out of the far form. */
  fine: boolean;
}
