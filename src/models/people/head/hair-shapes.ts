// The shells that hair and hats are made of: a cap over the crown, a drape down the back, a fringe round a bald head.

import { clamp01, lerp, twoPi } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { vecAdd, vecLerp } from "../../../core/vec";
import type { HeadShape } from "../../kit/body-shapes";
import { headPoint } from "../../kit/body-shapes";
import type { SurfacePoint } from "../../kit/facets";
import type { SurfaceStyle } from "../../kit/surfaces";
import { kitDetailCount, surf } from "../../kit/surfaces";
import { skullColumns } from "./face-shape";

/** Metres more at an azimuth and a polar angle. */
type Relief = (azimuth: number, polar: number) => number;

export interface HairCap {
  /** How far it stands off the head. */
  off?: number;
  /** The hairline, as a share of pi from the crown. */
  front?: number;
  back?: number;
  side?: number;
  /** The nominal count of rows. */
  nv?: number;
  /** A bump fades toward the hairline; a lift does not. */
  bump?: Relief;
  lift?: Relief;
}

export function addHairCap(mesh: ModelMesh, head: HeadShape, style: SurfaceStyle, cap: HairCap = {}): void {
  const { off = 0.016, front = 0.34, back = 0.62, side = (front + back) / 2, nv = 7, bump, lift } = cap;
  const pointAt: SurfacePoint = (u, v) => {
    const azimuth = twoPi * u;
    const cos = Math.cos(azimuth);
    const polar = Math.PI * v * lerp(side, cos >= 0 ? front : back, Math.abs(cos));
    const fade = lerp(1, 0.2, clamp01((v - 0.8) / 0.2));
    const relief = (bump?.(azimuth, polar) ?? 0) * fade + (lift?.(azimuth, polar) ?? 0);
    const offset = off * fade + relief * Math.min(1, polar / 0.25);
    return vecAdd(headPoint(head, azimuth, polar, offset), [0, 0.1 * offset * Math.cos(polar), 0]);
  };
  // On fewer columns than the skull has, its corners would show between the cap's.
  surf(mesh, skullColumns(), kitDetailCount(nv), pointAt, () => head.c, { ...style, wrap: true });
}

export interface HairDrape {
  /** In half heights of the head. */
  length: number;
  flare: number;
  /** It hangs from this share of pi round the back to the same on the other side. */
  from?: number;
  /** How much longer the locks are toward the face. */
  sideGrowth?: number;
  waves?: number;
}

export function addHairDrape(mesh: ModelMesh, head: HeadShape, style: SurfaceStyle, drape: HairDrape): void {
  const { c, r } = head;
  const { flare, from = 0.44, sideGrowth = 0, waves = 0 } = drape;
  const length = drape.length * r[1];
  const top = c[1] + 0.35 * r[1];
  const azimuthAt = (u: number) => Math.PI * lerp(from, 2 - from, u);
  const pointAt: SurfacePoint = (u, v) => {
    const azimuth = azimuthAt(u);
    const sin = Math.sin(azimuth);
    const cos = Math.cos(azimuth);
    const y = top - v * length * (1 + (sideGrowth * (cos + 1)) / 2);
    const level = (y - c[1]) / r[1];
    const girth = level > 0 ? Math.sqrt(Math.max(0.2, 1 - level * level)) : 1 - Math.min(0.08, -0.05 * level);
    const offset = 0.022 + flare * v * v + waves * Math.sin(7 * azimuth + 7.5 * v) * Math.min(1, 3 * v);
    return [
      c[0] + (r[0] * girth + offset) * sin,
      y - 0.02 * Math.abs(sin) * v,
      c[2] + (r[2] * girth + offset + 0.004) * cos - 0.02 * v,
    ];
  };
  const centreAt: SurfacePoint = (_, v) => [c[0], top - v * length, c[2]];
  const columns = kitDetailCount(waves ? 20 : 14);
  surf(mesh, columns, kitDetailCount(waves ? 9 : 6), pointAt, centreAt, style);
  // The drape stands off the head; this joins its upper edge to the cap.
  const roots: SurfacePoint = (u, v) => vecLerp(headPoint(head, azimuthAt(u), 0.25 * Math.PI, 0.01), pointAt(u, 0), v);
  surf(mesh, columns, 1, roots, () => c, style);
}

/** A horseshoe of hair, widest at the back. */
export function addFringe(mesh: ModelMesh, head: HeadShape, style: SurfaceStyle): void {
  const pointAt: SurfacePoint = (u, v) => {
    const behind = Math.max(0, Math.sin(Math.PI * u));
    const polar = Math.PI * lerp(0.5 - 0.1 * behind, 0.57 + 0.08 * behind, v);
    const thickness = (0.011 * Math.sin(Math.PI * v) + 0.002) * Math.sqrt(behind);
    return headPoint(head, Math.PI * lerp(0.36, 1.64, u), polar, thickness);
  };
  surf(mesh, kitDetailCount(14), kitDetailCount(3), pointAt, () => head.c, style);
}

/** The point so many half heights above the head's centre and half depths ahead of it, and `further` metres ahead. */
export function aboutHead({ c, r }: HeadShape, up: number, ahead: number, further = 0): Vec3 {
  return [c[0], c[1] + up * r[1], c[2] + ahead * r[2] + further];
}
