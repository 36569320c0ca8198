// The lofted body of a car or a cab. Windows, pillars and trim are not pieces of their own: each quad of the one skin
// is painted by the band that it lies in and the part of the outline that it belongs to.
//
// Every vehicle faces +z, is centred on x = 0 and stands on y = 0; a boat floats with y = 0 at the waterline.
import type { ModelMesh } from "../../../core/model-mesh";
import { centroid, type Vec3, vecSub } from "../../../core/vec";
import { polygonOnAxis } from "../../kit/outlines";
import type { Colour } from "../../kit/shading";
import {
  type BandType,
  type BodySection,
  type BodyStation,
  bodyStations,
  type SegmentTag,
  sectionOutline,
  segmentTags,
  type WheelArch,
} from "./body-section";
import { chrome, type Finish, fixedFinish, type Gradient, glassGradient, tintedPaint, underbody } from "./colours";
import { loftGrid, type QuadPaint } from "./grid-loft";

export interface PaintScheme {
  /** Takes the instance's tint if missing. */
  paint?: Finish;
  /** As `paint` if missing. */
  roof?: Finish;
  glass?: Colour | Gradient;
  /** The line under the windows; chrome if missing. */
  trim?: Finish;
  /** As `roof` if missing. */
  pillar?: Finish;
  /** The pillar beside the rear window; as `roof` if missing. */
  cpil?: Finish | "glass";
  /** The side below the shoulder; as `paint` if missing. */
  lower?: Finish;
  /** The foot of the side; as `lower` if missing. */
  rocker?: Finish;
}

export type BodyPaint = (band: BandType | "cap", tag: SegmentTag) => Finish;

export function bodyPaint(scheme: PaintScheme = {}): BodyPaint {
  const { paint = tintedPaint, roof = paint, pillar = roof, cpil = roof, lower = paint, rocker = lower } = scheme;
  const glass = fixedFinish(scheme.glass ?? glassGradient(0.9, 1.5));
  const trim = scheme.trim ?? fixedFinish(chrome);
  const floor = fixedFinish(underbody);
  const windows = { sill: trim, sideGlass: glass, roofEdge: roof, roof };
  const aboveShoulder = {
    body: { sill: paint, sideGlass: paint, roofEdge: paint, roof: paint },
    ws: { ...windows, roofEdge: pillar, roof: glass },
    cab: windows,
    qw: windows,
    pil: { ...windows, sideGlass: pillar },
    rw: { ...windows, sideGlass: cpil === "glass" ? glass : cpil, roof: glass },
  };
  return (band, tag) => {
    if (band === "cap" || tag === "shoulder") return paint;
    if (tag === "floor") return floor;
    if (tag === "rocker") return rocker;
    return tag === "side" ? lower : aboveShoulder[band][tag];
  };
}

/** The rings that close an end: the end station's, shrunk about its middle and moved outward. */
export type CapProfile = readonly (readonly [scale: number, offset: number])[];

// biome-ignore format: table
export const defaultCapProfile: CapProfile = [[0.97, 0.022], [0.88, 0.045], [0.66, 0.058], [0, 0.062]];
// biome-ignore format: table
export const flatCapProfile: CapProfile = [[0.98, 0.01], [0.9, 0.02], [0.7, 0.025], [0, 0.026]];

export interface BodyLoftOptions {
  /** The most metres between two stations. */
  step?: number;
  capF?: CapProfile;
  capR?: CapProfile;
}

export function loftBody(
  mesh: ModelMesh,
  keys: readonly BodySection[],
  arches: readonly WheelArch[],
  paint: BodyPaint,
  { step, capF = defaultCapProfile, capR = defaultCapProfile }: BodyLoftOptions = {},
): BodyStation[] {
  const { stations, typeAt } = bodyStations(keys, arches, step);
  const shell = stations.map((station) => polygonOnAxis(sectionOutline(station), "z", station.z));
  const rings = [...capRings(shell[0], capF, 1).reverse(), ...shell, ...capRings(shell[shell.length - 1], capR, -1)];
  const bands = rings.map((_, ring) => {
    const station = ring - capF.length;
    if (station < 0 || station >= stations.length - 1) return "cap";
    return typeAt((stations[station].z + stations[station + 1].z) / 2);
  });
  const middles = rings.map(centroid);
  const paintQuad: QuadPaint = (ring, segment) => paint(bands[ring], segmentTags[segment]);
  loftGrid(mesh, rings, paintQuad, { closed: true, hint: (centre, ring) => vecSub(centre, middles[ring]) });
  return stations;
}

function capRings(end: readonly Vec3[], profile: CapProfile, direction: number): Vec3[][] {
  const [x, y, z] = centroid(end);
  return profile.map(([scale, offset]) =>
    end.map((point) => [x + (point[0] - x) * scale, y + (point[1] - y) * scale, z + direction * offset]),
  );
}
