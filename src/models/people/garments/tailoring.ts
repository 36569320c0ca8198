// What all garments are cut with: shells that stand off the torso, rings round it, and lines down its front.

import { lerp, twoPi } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import type { SurfacePoint } from "../../kit/facets";
import { sampleAlong } from "../../kit/outlines";
import type { SurfaceStyle } from "../../kit/surfaces";
import { addSideStrip, kitDetail, surf } from "../../kit/surfaces";
import type { BodyFrame, TorsoStation } from "../body/frame-tables";
import { mansBody } from "../body/frame-tables";
import { addTorsoBands, heightFromTop, onFront, torsoPoint } from "../body/torso";
import type { StyleMaker } from "../styles";
import { slots } from "../styles";

/** How a garment's stations differ from the body's. */
export interface Ease {
  /** The stations between these heights are kept. */
  from: number;
  to?: number;
  /** A factor, and metres more. */
  width: readonly [number, number];
  depth: readonly [number, number];
}

/** The frame of a garment: it follows the bust and the belly, but hangs straight over the seat. */
export function garmentFrame(frame: BodyFrame, { from, to = Infinity, width, depth }: Ease): BodyFrame {
  const body = frame.body
    .filter(([y]) => y >= from && y <= to)
    .map(([y, w, d, z]): TorsoStation => [y, w * width[0] + width[1], d * depth[0] + depth[1], z]);
  return { ...frame, body, seat: 0 };
}

/** The height on this torso that answers to one on a grown man's. */
export function fittedHeight(frame: BodyFrame, adultY: number): number {
  if (!frame.kid) return adultY;
  const share = (adultY - mansBody.belt) / (mansBody.neck[0] - mansBody.belt);
  return lerp(frame.belt, frame.neck[0], share);
}

/** A count of rows, halved in the far form. */
export function shellRows(full: number): number {
  return kitDetail().lowDetail ? full / 2 : full;
}

export function shellColumns({ bust }: BodyFrame): number {
  if (kitDetail().lowDetail) return bust ? 14 : 10;
  return bust ? 26 : 16;
}

/** A garment's frame as a closed shell in the shirt's colour. */
export function addClosedShell(mesh: ModelMesh, garment: BodyFrame, rows: number, style: StyleMaker): void {
  const band = {
    bottom: () => garment.body[0][0],
    top: () => heightFromTop(garment, 1),
    slot: slots.shirt,
    rows: rowsOver(garment, rows),
  };
  addTorsoBands(mesh, garment, [band], style, shellColumns(garment));
}

/** A garment's frame as a shell that is open in front by `opening` radians either way. */
export function addOpenShell(
  mesh: ModelMesh,
  garment: BodyFrame,
  opening: (y: number) => number,
  rows: number,
  style: SurfaceStyle,
): void {
  const heightAt = (v: number) => lerp(garment.body[0][0], heightFromTop(garment, 1), v);
  const pointAt: SurfacePoint = (u, v) => {
    const y = heightAt(v);
    return torsoPoint(garment, y, lerp(opening(y), twoPi - opening(y), u));
  };
  surf(mesh, shellColumns(garment), rowsOver(garment, rows), pointAt, (_, v) => [0, heightAt(v), 0], style);
}

/** A closed line round the torso, pushed out by a share of its width. */
export function torsoRing(frame: BodyFrame, heightAt: (angle: number) => number, push: number): Vec3[] {
  return sampleAlong(kitDetail().lowDetail ? 11 : 17, (t): Vec3 => {
    const [x, y, z] = torsoPoint(frame, heightAt(twoPi * t), twoPi * t);
    return [x * (1 + push), y, z + Math.sign(z) * 0.6 * push];
  });
}

/** A closed line round the centre line, whose front hangs lower by `dip`. */
export function ovalRing(halfWidth: number, halfDepth: number, y: number, dip = 0): Vec3[] {
  return sampleAlong(17, (t): Vec3 => {
    const cos = Math.cos(twoPi * t);
    return [halfWidth * Math.sin(twoPi * t), y - dip * cos, halfDepth * cos];
  });
}

/** A line down the front. */
export function frontLine(
  frame: BodyFrame,
  x: number,
  top: number,
  bottom: number,
  proud: number,
  points: number,
): Vec3[] {
  return sampleAlong(points, (t) => onFront(frame, x, lerp(top, bottom, t), proud));
}

/** A panel on the front, the same to both sides. */
export interface FrontPanel {
  depthAt(y: number, x: number): number;
  halfWidth(y: number): number;
  top: number;
  bottom: number;
  offset: number;
  grid: readonly [across: number, down: number];
}

export function addFrontPanel(mesh: ModelMesh, panel: FrontPanel, style: SurfaceStyle): void {
  const { depthAt, halfWidth, top, bottom, offset, grid } = panel;
  addSideStrip(mesh, depthAt, top, bottom, (y) => -halfWidth(y), halfWidth, offset, style, ...grid);
}

/** The shirt follows a bust closely, and would show between the rows of a coarser garment. */
export function rowsOver({ bust }: BodyFrame, rows: number): number {
  return bust?.size ? 2 * rows : rows;
}
