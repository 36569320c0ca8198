// The cross sections of a lofted body. A model lists a few key sections from front to back; the stations between them
// are interpolated, and each becomes a rounded outline whose segments know which part of the car they are.
import { lerp } from "../../../core/math";
import type { Vec2 } from "../../kit/frames";
import { listOf } from "../../kit/outlines";

/** What lies behind a key section: bonnet or boot, windscreen, side windows, pillar, quarter window, rear window. */
export type BandType = "body" | "ws" | "cab" | "pil" | "qw" | "rw";

export interface BodyStation {
  z: number;
  /** Half-width at the shoulder. */
  w: number;
  /** Heights of the bottom, the shoulder, the glass base, the roof edge and the roof crown. */
  yb: number;
  ys: number;
  yg: number;
  yr: number;
  yt: number;
  /** Tumblehome: how far the roof edge is drawn in from the glass base. */
  tr: number;
  /** Inset of the glass base from the shoulder. */
  lip: number;
  /** Bulge of the side beyond `w`. */
  bul: number;
}

export interface BodySection extends BodyStation {
  T: BandType;
}

/** A key section as a row of a model's table. */
// biome-ignore format: table
export type SectionRow = readonly [
  z: number, w: number, yb: number, ys: number, yg: number, yr: number, yt: number, tr: number, T: BandType,
];

export interface WheelArch {
  z: number;
  /** The axle's height. */
  y: number;
  /** Half the arch's length. */
  ra: number;
  /** The arch's top is `ra` times this above the axle; 1 if missing. */
  rise?: number;
}

type SideShape = Partial<Pick<BodyStation, "lip" | "bul">>;

export function bodySection(row: SectionRow, { lip = 0.05, bul = 0.025 }: SideShape = {}): BodySection {
  const [z, w, yb, ys, yg, yr, yt, tr, T] = row;
  return { z, w, yb, ys, yg, yr, yt, tr, T, lip, bul };
}

export function bodySections(rows: readonly SectionRow[], shape?: SideShape): BodySection[] {
  return rows.map((row) => bodySection(row, shape));
}

/** The parts of an outline, from the bottom centre up to the crown. */
// biome-ignore format: table
export type SegmentTag =
  | "floor" | "rocker" | "side" | "shoulder" | "sill" | "sideGlass" | "roofEdge" | "roof";

/** How far before and after each of the nine corners its rounding begins. */
const filletSetbacks = [0, 0.06, 0.06, 0.35, 0.06, 0.03, 0.07, 0.4, 0];

/** A straight run, then the two segments of the rounding that follows it. */
// biome-ignore format: table
const halfTags: readonly SegmentTag[] = [
  "floor", "floor", "floor",
  "rocker", "rocker", "rocker",
  "side", "side", "side",
  "side", "shoulder", "shoulder",
  "shoulder", "sill", "sill",
  "sideGlass", "roofEdge", "roofEdge",
  "roof", "roof", "roof",
  "roof",
];

/** Segment k of every outline joins point k to the next. */
export const segmentTags: readonly SegmentTag[] = [...halfTags, ...[...halfTags].reverse()];

/** 44 points: from the bottom centre up the +x side, over the roof and down the other side. */
export function sectionOutline({ w, yb, ys, yg, yr, yt, tr, lip, bul }: BodyStation): Vec2[] {
  const roofEdge = Math.max(0.02, w - lip - tr);
  const sideHeight = ys - yb;
  const corners: Vec2[] = [
    [0, yb],
    [w - 0.07, yb],
    [w + bul / 2, yb + Math.min(0.09, sideHeight / 4)],
    [w + bul, yb + 0.62 * sideHeight],
    [w, ys],
    [w - lip, yg],
    [roofEdge, yr],
    [0.55 * roofEdge, yr + 0.8 * (yt - yr)],
    [0, yt],
  ];
  const outline = [corners[0]];
  for (let k = 1; k < 8; k++)
    outline.push(...roundCorner(corners[k - 1], corners[k], corners[k + 1], filletSetbacks[k]));
  outline.push(corners[8]);
  for (let k = outline.length - 2; k > 0; k--) outline.push([-outline[k][0], outline[k][1]]);
  return outline;
}

/** The start, the middle and the end of a quadratic curve round a corner. */
function roundCorner(before: Vec2, corner: Vec2, after: Vec2, mostSetback: number): Vec2[] {
  const lengthTo = (point: Vec2) => Math.hypot(point[0] - corner[0], point[1] - corner[1]);
  const setback = Math.min(mostSetback, 0.45 * lengthTo(before), 0.45 * lengthTo(after));
  const toward = (point: Vec2): Vec2 => {
    const share = setback / (lengthTo(point) || 1);
    return [lerp(corner[0], point[0], share), lerp(corner[1], point[1], share)];
  };
  const start = toward(before);
  const end = toward(after);
  return [start, [(start[0] + end[0]) / 4 + corner[0] / 2, (start[1] + end[1]) / 4 + corner[1] / 2], end];
}

const leastStationGap = 0.012;
const stationFields = ["w", "bul", "yb", "ys", "lip", "yg", "yr", "tr", "yt"] as const;

/** The stations of a body from front to back, at most `step` apart and closer over the arches. */
export function bodyStations(
  keys: readonly BodySection[],
  arches: readonly WheelArch[],
  step = 0.42,
): { stations: BodyStation[]; typeAt: (z: number) => BandType } {
  const intervalAt = (z: number) => {
    let interval = 0;
    while (interval < keys.length - 2 && keys[interval + 1].z > z) interval++;
    return interval;
  };
  const stations = stationPlaces(keys, arches, step).map((z) => {
    const interval = intervalAt(z);
    const front = keys[interval];
    const back = keys[interval + 1];
    const station: BodyStation = { ...front, z };
    for (const field of stationFields)
      station[field] = lerp(front[field], back[field], (front.z - z) / (front.z - back.z));
    for (const arch of arches) station.yb = raiseOverArch(station.yb, arch, z);
    return station;
  });
  return { stations, typeAt: (z) => keys[intervalAt(z)].T };
}

/** The lower edge of a panel at `base` that is cut out over wheels at the z values `centres`. */
export function archBottom(
  base: number,
  axleY: number,
  halfLength: number,
  centres: readonly number[],
): (z: number) => number {
  return (z) => Math.max(base, ...centres.map((at) => raiseOverArch(base, { z: at, y: axleY, ra: halfLength }, z)));
}

function raiseOverArch(bottom: number, arch: WheelArch, z: number): number {
  const offCentre = (z - arch.z) / arch.ra;
  if (Math.abs(offCentre) >= 1) return bottom;
  const top = arch.y + arch.ra * (arch.rise ?? 1);
  return Math.max(bottom, lerp(bottom, top, Math.sqrt(1 - offCentre * offCentre)));
}

function stationPlaces(keys: readonly BodySection[], arches: readonly WheelArch[], step: number): number[] {
  const front = keys[0].z;
  const back = keys[keys.length - 1].z;
  const wanted = [back];
  for (let key = 0; key < keys.length - 1; key++) {
    const count = Math.max(1, Math.ceil((keys[key].z - keys[key + 1].z) / step));
    wanted.push(...listOf(count, (k) => lerp(keys[key].z, keys[key + 1].z, k / count)));
  }
  for (const arch of arches) wanted.push(...listOf(9, (k) => arch.z + arch.ra * Math.cos((Math.PI * k) / 8)));

  const places: number[] = [];
  for (const z of wanted.sort((a, b) => b - a)) {
    if (z > front + 1e-6 || z < back - 1e-6) continue;
    if (places.length === 0 || places[places.length - 1] - z > leastStationGap) places.push(z);
  }
  return places;
}
