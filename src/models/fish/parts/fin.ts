// A fin: a pleated membrane between rays, too thin for the distance field, written as two faces with an open rim.

import type { Rgb } from "../../../core/colour";
import { twoPi } from "../../../core/math";
import { type Vec3, vecAddScaled, vecCross, vecDot, vecLerp, vecNormalize, vecScale, vecSub } from "../../../core/vec";
import { triangleNormal } from "../../kit/frames";
import { sampleAlong } from "../../kit/outlines";
import { type FishColour, gammaToLinear, mixPaint, toColour } from "../kit/colours";
import { hump } from "../kit/curves";
import type { FishLook } from "../kit/look";
import { fadeOut, unitSine } from "../kit/paint";
import type { FishPart, FishVertex, TriMesh } from "./tri-mesh";

/** `r` runs from root to edge and `s` from the first root to the last, both 0 to 1. Its answer is not tinted. */
export type FinPainter = (point: Vec3, r: number, s: number, colour: Rgb) => FishColour;

export interface FinOptions {
  mirror?: boolean;
  /** Rows from root to edge, and stations from one ray to the next, at full detail. */
  rows?: number;
  sub?: number;
  /** The share of its length by which the edge dips between two rays. */
  scallop?: number;
  /** How far the rays stand out of the sheet at its edge. */
  pleat?: number;
  thick?: number;
  /** The colours at the root, at the edge and of the rays. */
  base?: FishColour;
  edge?: FishColour;
  ray?: FishColour;
  /** The outer share `edgeBand` of the fin has the colour `band`. */
  edgeBand?: number;
  band?: FishColour;
  /** The power by which the base colour gives way to the edge's. */
  fade?: number;
  rayMix?: number;
  /** The sheet's normal, where its roots and tips do not tell it. */
  normal?: Vec3;
  spot?: FinPainter;
  raw?: boolean;
}

interface SheetPoint {
  p: Vec3;
  c: Rgb;
}

/** Each root with its tip is a ray. A large fin is much work, so it comes as three parts: its sheet and two faces. */
export function finParts(
  look: FishLook,
  roots: readonly Vec3[],
  tips: readonly Vec3[],
  options: FinOptions,
): FishPart[] {
  const normal = vecNormalize(options.normal ?? sheetNormal(roots, tips));
  let sheet: SheetPoint[][] = [];
  return [
    () => {
      sheet = finSheet(look, roots, tips, normal, options);
    },
    (mesh) => writeFace(mesh, sheet, normal, options),
    (mesh) => writeFace(mesh, sheet, vecScale(normal, -1), options),
  ];
}

function sheetNormal(roots: readonly Vec3[], tips: readonly Vec3[]): Vec3 {
  const last = roots.length - 1;
  const middle = roots.length >> 1;
  const alongRoots = vecSub(roots[last], roots[0]);
  const isFan = alongRoots.every((length) => Math.abs(length) <= 0.0001);
  return vecCross(isFan ? vecSub(tips[last], tips[0]) : alongRoots, vecSub(tips[middle], roots[middle]));
}

/** For every station along the roots, its points from root to edge. */
function finSheet(look: FishLook, roots: readonly Vec3[], tips: readonly Vec3[], normal: Vec3, options: FinOptions) {
  const { scallop = 0.25, pleat = 0.0012 } = options;
  const rows = look.seg(options.rows ?? 6, 3);
  const sub = look.seg(options.sub ?? 5, 2);
  const gaps = roots.length - 1;
  const colourAt = finColouring(look, options);
  return Array.from({ length: gaps * sub + 1 }, (_, station): SheetPoint[] => {
    const gap = Math.min(gaps - 1, Math.floor(station / sub));
    const across = (station - gap * sub) / sub;
    const along = gap + across;
    const root = vecLerp(roots[gap], roots[gap + 1], across);
    const tip = vecLerp(tips[gap], tips[gap + 1], across);
    const torn = 0.42 * look.sick * unitSine(7.3 * along + 2) * (0.55 + 0.45 * Math.sin(2.1 * along));
    const edge = vecLerp(root, tip, (1 - scallop * hump(across)) * (1 - torn));
    const onRay = fadeOut(0, 0.3, Math.min(across, 1 - across));
    return sampleAlong(rows + 1, (r) => {
      const p = vecAddScaled(vecLerp(root, edge, r), normal, pleat * r * Math.cos(twoPi * across));
      return { p, c: gammaToLinear(colourAt(p, r, along / gaps, onRay)) };
    });
  });
}

function finColouring(look: FishLook, options: FinOptions) {
  const { edgeBand = 0, fade = 1.3, rayMix = 0.35, spot, raw } = options;
  const base = look.tint(options.base ?? "#888888", raw);
  const edge = look.tint(options.edge ?? options.base ?? "#aaaaaa", raw);
  const ray = look.tint(options.ray ?? options.base ?? "#666666", raw);
  const band = options.band && look.tint(options.band, raw);
  return (point: Vec3, r: number, s: number, onRay: number): Rgb => {
    const membrane = band && r > 1 - edgeBand ? band : mixPaint(base, edge, r ** fade);
    const rayed = mixPaint(membrane, ray, onRay * rayMix * (0.3 + 0.7 * r));
    const spotted = spot ? toColour(spot(point, r, s, rayed)) : rayed;
    return look.sick > 0 ? mixPaint(spotted, "#6a5a40", 0.35 * look.sick * r * r) : spotted;
  };
}

function writeFace(mesh: TriMesh, sheet: SheetPoint[][], outward: Vec3, { thick = 0.0035, mirror }: FinOptions): void {
  const face = sheet.map((station) => station.map(({ p, c }) => ({ p: vecAddScaled(p, outward, thick / 2), c })));
  const triangle = (a: FishVertex, b: FishVertex, c: FishVertex) => {
    if (mirror) mesh.write(a, b, c, outward, -1);
    mesh.write(a, b, c, outward, 1);
  };
  for (let station = 1; station < face.length; station++) {
    const [first, next] = [face[station - 1], face[station]];
    for (let row = 1; row < first.length; row++) {
      const quad = [first[row - 1], next[row - 1], next[row], first[row]];
      const n = quadNormal(quad, outward);
      const [a, b, c, d] = quad.map((corner) => ({ p: corner.p, n, c: corner.c }));
      triangle(a, b, c);
      triangle(a, c, d);
    }
  }
}

/** At the root of a fan the first triangle has no area, and where a fin has no height neither has the second. */
function quadNormal([a, b, c, d]: readonly SheetPoint[], outward: Vec3): Vec3 {
  let normal = triangleNormal(a.p, b.p, c.p);
  if (vecDot(normal, normal) === 0) normal = triangleNormal(a.p, c.p, d.p);
  const agreement = vecDot(normal, outward);
  return agreement === 0 ? outward : vecScale(normal, Math.sign(agreement));
}
