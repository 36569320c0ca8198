// What everybody wears under all else: trousers, a shirt with its neckline and collar, and a belt.

import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { vecAdd, vecLerp } from "../../../core/vec";
import { addPathTube } from "../../kit/body-shapes";
import type { SurfacePoint } from "../../kit/facets";
import { bothSides } from "../../kit/frames";
import { sampleAlong } from "../../kit/outlines";
import { personColours } from "../../kit/palettes";
import { grey } from "../../kit/shading";
import { ell, kitDetail, surf } from "../../kit/surfaces";
import type { BodyFrame } from "../body/frame-tables";
import type { TorsoBand } from "../body/torso";
import { addTorsoBands, bustApex, collarHeight, columnAngle, heightFromTop, onFront, torsoPoint } from "../body/torso";
import type { StyleMaker } from "../styles";
import { slots } from "../styles";
import { frontLine, shellColumns, shellRows, torsoRing } from "./tailoring";

/** What goes over the shirt and changes it. */
export type OuterGarment = "none" | "jacket" | "waistcoat" | "frock" | "coat";

export function addClothedTorso(
  mesh: ModelMesh,
  frame: BodyFrame,
  style: StyleMaker,
  sleeve: string,
  outer: OuterGarment,
  sitting: boolean,
): void {
  const { belt, bust } = frame;
  const low = kitDetail().lowDetail;
  const columns = shellColumns(frame);
  const trousers = { bottom: () => frame.body[0][0], top: () => belt, slot: slots.trousers };
  if (outer === "coat") {
    if (sitting) addTorsoBands(mesh, frame, [{ ...trousers, rows: shellRows(4) }], style, columns);
    return;
  }
  const neckline = necklineOf(frame, sleeve, outer);
  const shirt: TorsoBand = { bottom: () => belt, top: neckline, slot: slots.shirt, rows: shellRows(8) };
  if (outer !== "none") {
    shirt.slot = slots.fixed;
    shirt.colour = personColours.whiteShirt;
  }
  if (bust) {
    shirt.rows = low ? 7 : 16;
    shirt.bustAt = (bustApex(bust)[0] - belt) / (collarHeight(frame) - 0.04 - belt);
  }
  const skin = { bottom: neckline, top: () => heightFromTop(frame, 1), slot: slots.skin, rows: 2 };
  addTorsoBands(mesh, frame, [{ ...trousers, rows: low ? 2 : 3 }, shirt, skin], style, columns);
  if (low || outer === "frock" || outer === "waistcoat") return;
  // The collar line follows the shirt's own edge, corner by corner, so that no skin shows between the two.
  const edge = sampleAlong(columns + 1, (u) => {
    const angle = columnAngle(frame, u);
    return torsoPoint(frame, neckline(angle), angle);
  });
  addPathTube(mesh, edge, 0.006, style(shirt.colour ?? grey(0.82), shirt.slot), 4, 1);
}

/** A man's open collar, with the buttons under it. */
export function addShirtCollar(mesh: ModelMesh, frame: BodyFrame, style: StyleMaker): void {
  const collar = collarHeight(frame);
  const trim = style(grey(0.82), slots.shirt);
  for (const side of bothSides) {
    const neck = torsoPoint(frame, collar + 0.01, 0.55 * side);
    const tip = torsoPoint(frame, collar - 0.055, 0.1 * side);
    const outer = torsoPoint(frame, collar + 0.005, 1.1 * side);
    const pointAt: SurfacePoint = (u, v) =>
      vecAdd(vecLerp(vecLerp(neck, outer, u), vecLerp(tip, outer, 0.8 * u), v), [0, 0.006, 0.012]);
    surf(mesh, 2, 2, pointAt, () => [0, collar, 0], trim);
  }
  for (const button of frontLine(frame, 0, collar - 0.08, collar - 0.38, 0.004, 4)) {
    ell(mesh, button, [0.007, 0.007, 0.004], style("#e8e2d4"), 5, 4);
  }
  addPathTube(mesh, frontLine(frame, 0.012, collar - 0.06, frame.belt + 0.02, 0.002, 4), 0.003, trim, 3);
}

/** Under a vest or an apron it is drawn tight, so as not to show through. */
export function addBelt(mesh: ModelMesh, frame: BodyFrame, style: StyleMaker, covered: boolean): void {
  const ring = torsoRing(frame, () => frame.belt, covered ? 0 : 0.03);
  addPathTube(mesh, ring, 0.012, style("#4a3222"), 4, 1);
  ell(mesh, onFront(frame, 0, frame.belt, 0.012), [0.02, 0.015, 0.007], style("#b9b3a4"), 6, 4);
}

const checkShades = [1, 0.7, 0.46];

/** The shade of a facet of a check shirt, by its first corner. */
export function checkShirtPattern([x, y]: Vec3): number {
  const stripe = (metres: number) => Math.floor(15 * metres + 99) % 2;
  return checkShades[stripe(x) + stripe(y)];
}

/** The neckline's height by the angle. */
function necklineOf(frame: BodyFrame, sleeve: string, outer: OuterGarment): (angle: number) => number {
  const collar = collarHeight(frame);
  const cut = (depth: number, sharpness: number) => (angle: number) =>
    collar - depth * Math.max(0, Math.cos(angle)) ** sharpness;
  if (outer === "waistcoat" || (outer === "jacket" && !frame.fem)) return () => collar + 0.01;
  if (outer === "frock" || frame.kid) return () => collar;
  if (frame.fem) return sleeve === "short" ? cut(0.07, 2) : cut(0.1, 5);
  return sleeve === "long" ? cut(0.06, 12) : () => collar;
}
