// Hard-chine hulls, lofted from a few key sections that a spline smooths along the length.
// The water's surface is y = 0 and the bow points to +z; keys run from the stern to the bow.
import { clamp, lerp } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { bothSides, type Vec2 } from "../../kit/frames";
import { listOf, polygonOnAxis, type Ring } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import type { Colour } from "../../kit/shading";
import { type Finish, fixedFinish, paintBase, tintedPaint } from "../kit/colours";
import { addFanCap, loftGrid, type QuadPaint } from "../kit/grid-loft";

export interface HullSection {
  z: number;
  /** Half-beam and height at the sheer, the deck's edge. */
  b: number;
  s: number;
  /** Half-breadth and height at the chine, where side and bottom meet. */
  cb: number;
  cy: number;
  /** The keel's height. */
  k: number;
}

/** A key section as a row of a boat's table. */
export type HullRow = readonly [z: number, b: number, s: number, cb: number, cy: number, k: number];

export const aft: Vec3 = [0, 0, -1];

/** In a ring with a deck, the deck's points start here. */
const deckStart = 13;

/** `steps` + 1 sections. They are spread evenly over the keys, not over z, so they crowd where the keys do. */
export function hullStations(keys: readonly HullRow[], steps: number): HullSection[] {
  const last = keys.length - 1;
  return listOf(steps + 1, (step) => {
    const place = (step / steps) * last;
    const key = Math.min(last - 1, Math.floor(place));
    const t = place - key;
    const [z, beam, s, chineBreadth, chineY, keel] = listOf(6, (field) => {
      const [before, from, to, after] = listOf(4, (k) => keys[clamp(key - 1 + k, 0, last)][field]);
      const bend = 2 * before - 5 * from + 4 * to - after;
      return from + 0.5 * t * (to - before + t * (bend + t * (3 * (from - to) + after - before)));
    });
    // The spline overshoots at the stem.
    const b = Math.max(0.006, beam);
    const cy = Math.min(chineY, s - 0.02);
    return { z, b, s, cb: clamp(chineBreadth, 0.004, b), cy, k: Math.min(keel, cy) };
  });
}

export function nearestSection(sections: readonly HullSection[], z: number): HullSection {
  return sections.reduce((best, section) => (Math.abs(section.z - z) < Math.abs(best.z - z) ? section : best));
}

/** Seven points from the sheer down to the keel; the fourth is the chine. */
export function hullHalfOutline({ b, s, cb, cy, k }: HullSection): Vec2[] {
  return [
    [b, s],
    [lerp(b, cb, 0.32), lerp(s, cy, 0.45)],
    [lerp(b, cb, 0.86), lerp(s, cy, 0.9)],
    [cb, cy],
    [0.6 * cb, lerp(k, cy, 0.55)],
    [0.25 * cb, lerp(k, cy, 0.16)],
    [0, k],
  ];
}

/** A half outline that ends on the centre line, continued by its mirror image. */
export function mirrorOutline(half: readonly Vec2[]): Vec2[] {
  const otherSide = half.slice(0, -1).map(([x, y]): Vec2 => [-x, y]);
  return [...half, ...otherSide.reverse()];
}

/** From the +x sheer round the keel to the other; with a `crown`, on across a deck that is cambered by so much. */
export function hullRings(sections: readonly HullSection[], crown?: number): Ring[] {
  return sections.map((section) => {
    const outline = mirrorOutline(hullHalfOutline(section));
    if (crown !== undefined) {
      for (const share of [-1, -0.6, -0.2, 0.2, 0.6, 1]) {
        outline.push([share * section.b, section.s + crown * (1 - share * share)]);
      }
    }
    return polygonOnAxis(outline, "z", section.z);
  });
}

export interface HullColours {
  bottom: Colour;
  deck?: Colour;
  /** The bottom paint ends at this height, and the tinted topsides begin. */
  waterline?: number;
}

export function hullPaint({ bottom, deck, waterline = 0 }: HullColours): QuadPaint {
  return (_, point, centre) => {
    if (deck && point >= deckStart) return fixedFinish(deck);
    return centre[1] < waterline ? fixedFinish(bottom) : tintedPaint;
  };
}

/** Points away from a line along the hull at this height. */
export function hullHint(height: number): (point: Vec3) => Vec3 {
  return ([x, y]) => [x, (y - height) * 0.6, 0];
}

/** Closes the stern, in the topsides' paint. */
export function addTransom(mesh: ModelMesh, stern: Ring): void {
  addFanCap(mesh, stern, aft, paintBase, modelParts.tinted);
}

/** A band on both sides between two heights. It ends where the chine rises into it. */
export function addBootStripe(
  mesh: ModelMesh,
  sections: readonly HullSection[],
  y0: number,
  y1: number,
  colour: Colour,
  part = 0,
): void {
  const striped = sections.filter((section) => section.cy < y0 && section.s > y1);
  if (striped.length < 2) return;
  const finish: Finish = [colour, part];
  for (const side of bothSides) {
    const rows = striped.map((section) =>
      [y1, (y0 + y1) / 2, y0].map((y): Vec3 => [side * (halfBreadthAt(section, y) + 0.006), y, section.z]),
    );
    loftGrid(mesh, rows, () => finish, { hint: () => [side, 0, 0] });
  }
}

/** `y` lies between the sheer and the keel. */
function halfBreadthAt(section: HullSection, y: number): number {
  const outline = hullHalfOutline(section);
  const below = outline.findIndex((point) => point[1] <= y);
  const [x0, y0] = outline[below - 1];
  const [x1, y1] = outline[below];
  return lerp(x0, x1, (y - y0) / (y1 - y0));
}
