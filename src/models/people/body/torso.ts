// The surface of a torso with its bulges. Every garment is laid on it, and so fits every build without tables of its own.
// Angle 0 is the front, pi / 2 the +x side.

import { ownValue } from "../../../core/json";
import { lerp, twoPi } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { vecAdd } from "../../../core/vec";
import type { SurfacePoint } from "../../kit/facets";
import type { Colour } from "../../kit/shading";
import { white } from "../../kit/shading";
import { profileAt, squarish, surf } from "../../kit/surfaces";
import type { StyleMaker } from "../styles";
import type { BodyFrame, Bust } from "./frame-tables";
import { bustShapes } from "./frame-tables";

const sectionExponent = 2.5;

export function torsoPoint(frame: BodyFrame, y: number, angle: number): Vec3 {
  const [, halfWidth, halfDepth, zOffset] = profileAt(frame.body, y);
  const sin = Math.sin(angle);
  const cos = Math.cos(angle);
  let x = halfWidth * squarish(sin, sectionExponent);
  let z = zOffset + halfDepth * squarish(cos, sectionExponent);
  if (cos > 0 && frame.bust) {
    const bulge = bustBulge(frame, x, y);
    x += Math.sign(x) * bulge * shapeOf(frame.bust).out * Math.abs(sin);
    z += bulge * Math.sqrt(cos);
  }
  return [x, y, z + Math.sign(cos) * torsoBulges(frame, x, y, cos)];
}

export function torsoHalfWidth(frame: BodyFrame, y: number): number {
  return profileAt(frame.body, y)[1];
}

export function torsoFrontZ(frame: BodyFrame, y: number, x: number): number {
  const [, halfWidth, halfDepth, zOffset] = profileAt(frame.body, y);
  const sin = Math.min(1, Math.abs(x) / Math.max(halfWidth, 1e-4)) ** 1.25;
  const cos = Math.sqrt(Math.max(0, 1 - sin * sin));
  return zOffset + halfDepth * cos ** 0.8 + torsoBulges(frame, x, y, cos) + bustBulge(frame, x, y) * Math.sqrt(cos);
}

/** The front of cloth that bridges the bust and falls straight from it to `lowY`. */
export function torsoFrontDraped(frame: BodyFrame, y: number, x: number, lowY: number): number {
  const onBody = torsoFrontZ(frame, y, x);
  if (!frame.bust?.size) return onBody;
  const [apexY, apexX] = bustApex(frame.bust);
  const bridgedX = Math.abs(x) < apexX ? apexX : x;
  const bridged = Math.max(onBody, torsoFrontZ(frame, y, bridgedX));
  if (y <= lowY || y >= apexY) return bridged;
  const hanging = lerp(torsoFrontZ(frame, lowY, x), torsoFrontZ(frame, apexY, bridgedX), (y - lowY) / (apexY - lowY));
  return Math.max(bridged, hanging);
}

/** Chest and belly in front, the seat behind; `facing` is the cosine of the angle. */
function torsoBulges(frame: BodyFrame, x: number, y: number, facing: number): number {
  const { kid } = frame;
  if (facing <= 0) {
    return frame.seat * bell(Math.abs(x) - 0.07, 0.065) * bell(y - (kid ? 0.62 : 0.87), 0.065) * (-facing) ** 1.4;
  }
  const pecs = frame.pecs && frame.pecs * bell(y - 1.28, y < 1.28 ? 0.04 : 0.07) * bell(Math.abs(x) - 0.08, 0.07);
  const belly = frame.belly && frame.belly * bell(x, 0.14) * bell(y - (kid ? 0.76 : 1.08), 0.11) * facing ** 1.2;
  return pecs * facing + belly;
}

/** A larger bust sits lower. */
export function bustApex(bust: Bust): [y: number, x: number] {
  const { dy, dx } = shapeOf(bust);
  return [bust.y + dy - 0.3 * Math.max(0, bust.size - 0.088), bust.x + dx];
}

function bustBulge({ bust }: BodyFrame, x: number, y: number): number {
  if (!bust?.size) return 0;
  const { size, spread } = bust;
  const shape = shapeOf(bust);
  const [apexY, apexX] = bustApex(bust);
  const across = (Math.abs(x) - apexX) / ((0.05 * spread + 0.12 * size) * shape.rx);
  const upward = (y - apexY) / (y > apexY ? 0.075 * spread * shape.up : (0.04 * spread + 0.28 * size) * shape.dn);
  const squared = across * across + upward * upward;
  if (squared >= 1) return 0;
  const radius = Math.sqrt(squared);
  const below = radius < 1e-6 ? 0 : Math.max(0, -upward / radius);
  const inner = radius < 1e-6 ? 0 : Math.max(0, -across / radius);
  const round = (1 - squared) ** (shape.top - shape.under * below - 0.3 * inner * (1 - below));
  return size * shape.b * lerp(round, (1 - radius) ** 1.2, shape.point);
}

/** A strip of cloth or skin all round the torso. */
export interface TorsoBand {
  /** Heights by the angle. */
  bottom(angle: number): number;
  top(angle: number): number;
  slot: number;
  /** White when missing. */
  colour?: Colour;
  rows: number;
  /** The share of the band's height around which its rows crowd. */
  bustAt?: number;
}

/** The angle of a band's column. Over a bust the columns crowd toward the front. */
export function columnAngle({ bust }: BodyFrame, u: number): number {
  return twoPi * u - (bust ? 0.4 * Math.sin(twoPi * u) : 0);
}

export function addTorsoBands(
  mesh: ModelMesh,
  frame: BodyFrame,
  bands: readonly TorsoBand[],
  style: StyleMaker,
  columns: number,
): void {
  for (const { bottom, top, slot, colour = white, rows, bustAt } of bands) {
    const rowAt = (v: number) =>
      bustAt === undefined ? v : v - (0.5 / twoPi) * (Math.sin(twoPi * (v - bustAt)) + Math.sin(twoPi * bustAt));
    const pointAt: SurfacePoint = (u, v) => {
      const angle = columnAngle(frame, u);
      return torsoPoint(frame, lerp(bottom(angle), top(angle), rowAt(v)), angle);
    };
    const centreAt: SurfacePoint = (_, v) => [0, lerp(bottom(0), top(0), v), 0];
    surf(mesh, columns, rows, pointAt, centreAt, { ...style(colour, slot), wrap: true });
  }
}

/** Where collars lie. */
export function collarHeight(frame: BodyFrame): number {
  return frame.neck[0] + 0.035;
}

/** The height of a station counted from the top, the top one being 1. */
export function heightFromTop({ body }: BodyFrame, place: number): number {
  return body[body.length - place][0];
}

/** A point of the torso, moved off it. */
export function offTorso(frame: BodyFrame, y: number, angle: number, by: Vec3): Vec3 {
  return vecAdd(torsoPoint(frame, y, angle), by);
}

/** The point that stands `proud` of the front. */
export function onFront(frame: BodyFrame, x: number, y: number, proud: number): Vec3 {
  return [x, y, torsoFrontZ(frame, y, x) + proud];
}

function shapeOf({ shape }: Bust) {
  return ownValue(bustShapes, shape) ?? bustShapes.r;
}

function bell(offset: number, width: number): number {
  return Math.exp(-((offset / width) ** 2));
}
