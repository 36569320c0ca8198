// The butterfly, the bee and the dragonfly, larger than life so that they can be seen.

import { lerp, sineArch, smoothstep } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { addPathTube } from "../../kit/body-shapes";
import type { SurfacePoint } from "../../kit/facets";
import { capsuleSurface } from "../../kit/facets";
import { bothSides, polarPoint } from "../../kit/frames";
import { grey } from "../../kit/shading";
import { ell, limb, surf } from "../../kit/surfaces";
import { onSide } from "../quadruped";
import type { MarkingRule } from "./kit/markings";
import { addMarked, darken, recolourTriangles, repaint } from "./kit/markings";
import { coatStyle, wingMotion } from "./kit/pieces";
import type { SheetPaint } from "./kit/thin-sheet";
import { addThinSheet } from "./kit/thin-sheet";

interface ButterflyWing {
  /** The angles of its two edges, from straight out toward +z. */
  from: number;
  to: number;
  /** How far it reaches, across the wing. */
  reach(u: number): number;
  hasSpot(u: number): boolean;
}

const butterflyWings: readonly ButterflyWing[] = [
  {
    from: -0.12,
    to: 1.18,
    reach: (u) =>
      0.155 * (0.72 + 0.28 * sineArch(0.15 + 0.7 * u) + 0.12 * smoothstep(0.6, 1, u) - 0.25 * smoothstep(0.85, 1, u)),
    hasSpot: (u) => u > 0.55 && u < 0.85 && Math.round(8 * u) % 2 === 1,
  },
  {
    from: -1.5,
    to: -0.12,
    reach: (u) => 0.11 * (0.75 + 0.25 * sineArch(u) - 0.1 * smoothstep(0, 0.15, 0.15 - u)),
    hasSpot: () => false,
  },
];

/** The share of the reach at which each row of a wing lies. They crowd at the edge, so the border starts sharply. */
const butterflyRows = [0, 0.5, 0.8, 0.875, 0.915, 1];
// biome-ignore format: table
const butterflyAntenna: readonly Vec3[] = [[0.004, 0.012, 0.078], [0.022, 0.03, 0.11], [0.032, 0.036, 0.13]];

/** Its wings take the instance's tint, inside dark borders. */
export function buildButterfly(): ModelMesh {
  const mesh = new ModelMesh();
  const body = { col: "#2a211a" };
  limb(mesh, [0, 0, -0.075], [0, 0.002, 0.035], 0.009, 0.013, body);
  ell(mesh, [0, 0.004, 0.05], [0.014, 0.013, 0.018], body, 8, 6);
  ell(mesh, [0, 0.006, 0.072], [0.011, 0.01, 0.01], body, 8, 6);
  for (const side of bothSides) {
    addPathTube(mesh, onSide(butterflyAntenna, side), 0.0018, body, 4);
    ell(mesh, [0.032 * side, 0.037, 0.132], [0.004, 0.004, 0.006], body, 5, 4);
    for (const wing of butterflyWings) addButterflyWing(mesh, side, wing);
  }
  return mesh;
}

function addButterflyWing(mesh: ModelMesh, side: number, { from, to, reach, hasSpot }: ButterflyWing): void {
  const outAt = (v: number) => {
    const row = Math.min(4, Math.floor(5 * v));
    return lerp(butterflyRows[row], butterflyRows[row + 1], 5 * v - row);
  };
  const pointAt: SurfacePoint = (u, v) => {
    const [x, y, z] = polarPoint(lerp(from, to, u), reach(u) * outAt(v), 0.006 + 0.012 * outAt(v) ** 2);
    return [side * (0.008 + x), y, 0.01 + z];
  };
  const border: SheetPaint = (u, v) => (outAt(v) > 0.9 ? [hasSpot(u) ? "#f2eee4" : "#2a1e16", 0] : null);
  addThinSheet(mesh, 7, 5, pointAt, 0.004, { ...coatStyle(), ...wingMotion(side, 0.006), rim: false }, border);
}

const beeColours = { yellow: "#e3ae22", black: "#1c1813", pale: "#efe9da", wings: "#e4ecf0" };
/** Where each band of the abdomen ends, from the tail forward. */
// biome-ignore format: table
const beeBands = [[-0.083, "pale"], [-0.058, "black"], [-0.035, "yellow"], [-0.012, "black"]] as const;

export function buildBee(): ModelMesh {
  const mesh = new ModelMesh();
  const { yellow } = beeColours;
  const black = { col: beeColours.black };
  // The abdomen has a row of facets for every stripe, which a plain limb is too coarse for.
  const { pointAt, centreAt } = capsuleSurface([0, -0.004, -0.075], [0, 0, -0.01], 0.038, 0.042, 0.25);
  surf(mesh, 7, 12, pointAt, centreAt, { col: yellow, wrap: true });
  recolourTriangles(mesh, 0, ([, , z]) =>
    repaint(yellow, beeColours[beeBands.find(([end]) => z < end)?.[1] ?? "yellow"]),
  );
  const collar: MarkingRule = ([, y, z]) => (z > 0.012 && z < 0.03 && y > -0.02 ? repaint(yellow, black.col) : null);
  addMarked(mesh, collar, () => ell(mesh, [0, 0.008, 0.025], [0.04, 0.038, 0.036], { col: yellow }, 18, 10));
  ell(mesh, [0, 0.004, 0.072], [0.026, 0.026, 0.024], black);
  for (const side of bothSides) {
    addPathTube(
      mesh,
      [
        [0.008 * side, 0.02, 0.09],
        [0.018 * side, 0.04, 0.11],
      ],
      0.0025,
      black,
      4,
      1,
    );
    for (const z of [0, 0.03, 0.055])
      limb(mesh, [0.022 * side, -0.02, z], [0.04 * side, -0.05, z - 0.01], 0.005, 0.003, black, 4);
    const wing: SurfacePoint = (u, v) => {
      const [x, y, z] = polarPoint(lerp(-0.6, 0.55, u), 0.085 * (0.8 + 0.2 * sineArch(u)) * v, 0.045 + 0.006 * v);
      return [side * (0.015 + x), y, 0.03 + 0.55 * z];
    };
    addThinSheet(mesh, 4, 2, wing, 0.003, { col: beeColours.wings, ...wingMotion(side, 0.045) });
  }
  return mesh;
}

/** Where a pair of wings sits, its length, its share of the full chord, and how far forward its tips lie. */
// biome-ignore format: table
const dragonflyWings = [[0.125, 0.23, 0.85, 0.008], [0.07, 0.21, 1, -0.012]];

/** Its body takes the instance's tint. */
export function buildDragonfly(): ModelMesh {
  const mesh = new ModelMesh();
  // The abdomen has a row of facets for every ring, which a plain limb is too coarse for.
  const { pointAt, centreAt } = capsuleSurface([0, 0, -0.245], [0, 0, 0.07], 0.011, 0.017, 0.125);
  surf(mesh, 5, 16, pointAt, centreAt, { ...coatStyle(), wrap: true });
  recolourTriangles(mesh, 0, ([, , z]) => (Math.floor(40 - 38 * z) % 3 === 0 && z < 0.06 ? darken(0.45) : null));
  ell(mesh, [0, 0.004, 0.105], [0.026, 0.024, 0.04], coatStyle(grey(0.85)));
  const veins: SheetPaint = (u, v) => (v < 0.2 ? [u > 0.8 && u < 0.92 ? "#3a3026" : "#5c666c", 0] : null);
  for (const side of bothSides) {
    ell(mesh, [0.019 * side, 0.012, 0.158], [0.019, 0.019, 0.019], { col: "#27323a" });
    for (const [z, length, fullness, tipShift] of dragonflyWings) {
      const wing: SurfacePoint = (u, v) => {
        const chord = 0.046 * fullness * Math.sqrt(Math.max(0, 1 - u ** 4)) * (0.75 + 0.25 * (1 - u));
        return [side * (0.015 + length * u), 0.02 + 0.004 * u, z + 0.012 - chord * v + tipShift * u];
      };
      addThinSheet(mesh, 6, 3, wing, 0.003, { col: "#b4c4cc", ...wingMotion(side, 0.02) }, veins);
    }
  }
  return mesh;
}
