// A sea turtle's nest in the sand, and the taped stakes that mark it as protected.

import type { Rgb } from "../../../core/colour";
import { scaleRgb } from "../../../core/colour";
import { twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { valueNoise3 } from "../../../core/noise";
import type { Vec3 } from "../../../core/vec";
import { vecAdd, vecLerp } from "../../../core/vec";
import type { Vec2 } from "../../kit/frames";
import { loftRings } from "../../kit/loft";
import { addAxisPrism, addLoftEllipsoid } from "../../kit/lofted";
import type { Outline } from "../../kit/outlines";
import { polygonOnAxis, roundedRectOutline, sampleAlong } from "../../kit/outlines";
import { addRibbon, addUvEllipsoid } from "../../kit/primitives";
import { mixColours } from "../../kit/shading";
import { jitter, parkMillerRng, randomBetween } from "../../kit/variety";
import { addHeap } from "./heap";

/**
 * Builds two models: a mound of sand with a hollow and scuffed slopes, and two stakes joined by
 * sagging tape. For the mound, nestPoint turns an angle and a share of the wavy outline into x and
 * z, and nestMarks turns x and z back into that share plus the strength of each mark. Height and
 * colour both read nestMarks, so the tint stays on the relief it belongs to. The stakes take their
 * measures from stakeLayout, and the tape is tied at points worked out from the same lean that
 * shapes the short stake.
 */
const sand = { dry: "#d9c79a", dug: "#bba77b", scuffed: "#e2d3aa", clod: "#d0bd8e" };
/** Shares of the outline's radius. The last ring lies under the beach. */
const nestRings = [0, 0.07, 0.15, 0.24, 0.33, 0.42, 0.51, 0.6, 0.68, 0.76, 0.84, 0.91, 0.96, 1, 1.1];

export function buildTurtleNest(): ModelMesh {
  const mesh = new ModelMesh();
  const rings = nestRings.map((share) => sampleAlong(41, (t) => nestPoint(twoPi * t, share)));
  addHeap(mesh, rings, nestHeight, nestColour);
  const random = parkMillerRng(7);
  // Clods 0 to 6 are spaced a seventh of a turn apart near the edge. For 7 and 8, clod / 2 gives
  // 3.5 and 4 turns, so they start on opposite sides, further in. The seed is fixed, so the nest
  // comes out the same each time, but an extra draw would shift every clod after it.
  for (let clod = 0; clod < 9; clod++) {
    const onRim = clod < 7;
    const angle = twoPi * (onRim ? clod / 7 : clod / 2) + jitter(random, 0.35);
    const [x, z] = nestPoint(angle, onRim ? randomBetween(random, 0.82, 0.95) : randomBetween(random, 0.45, 0.6));
    const size = randomBetween(random, 0.02, 0.038);
    const lumpy = (around: number) => 1 + 0.15 * Math.sin(2 * around + clod) + 0.1 * Math.sin(3 * around + 2 * clod);
    addLoftEllipsoid(mesh, [x, nestHeight(x, z) + 0.15 * size, z], size, 0.3 * size, size, 8, sand.clod, 0, lumpy);
  }
  return mesh;
}

/**
 * The waves go round a whole number of times (3, 5 and 8), so the outline meets itself after a
 * full turn. The radius stays within 0.45 * (1 ± 0.14), about 0.387 to 0.513.
 */
function outlineRadius(angle: number): number {
  return (
    0.45 *
    (1 + 0.07 * Math.sin(3 * angle + 0.6) + 0.045 * Math.sin(5 * angle + 2.1) + 0.025 * Math.sin(8 * angle + 0.3))
  );
}

function nestPoint(angle: number, share: number): Vec2 {
  const reach = share * outlineRadius(angle);
  return [reach * Math.cos(angle), reach * Math.sin(angle)];
}

/** How far out a point lies (1 on the outline), how much of the hollow and its lip it has, and the flippers' marks. */
function nestMarks(x: number, z: number) {
  // atan2 may give an angle a full turn away from the one nestPoint was given. That does no harm,
  // since the outline and the scuffs use only whole multiples of it.
  const angle = Math.atan2(z, x);
  const out = Math.hypot(x, z) / outlineRadius(angle);
  const fromHollow = Math.hypot((x - 0.05) / 0.18, (z - 0.03) / 0.14);
  return {
    out,
    hollow: Math.exp(-(fromHollow ** 2)),
    lip: Math.exp(-(((fromHollow - 1.5) / 0.4) ** 2)),
    scuff: Math.sin(11 * angle + 1.7 * Math.sin(2 * angle) + 4 * out) * Math.exp(-(((out - 0.74) / 0.16) ** 2)),
  };
}

function nestHeight(x: number, z: number): number {
  const { out, hollow, lip, scuff } = nestMarks(x, z);
  // This must come first: beyond the outline 1 - out * out is negative, and raising it to 1.5
  // would give NaN. Both formulas reach 0 at the outline, so there is no step, and the last ring
  // at 1.1 lies 0.012 under.
  if (out >= 1) return -0.12 * (out - 1);
  const marks = -0.04 * hollow + 0.012 * lip + 0.012 * scuff + 0.009 * (valueNoise3(24 * x, 0.5, 24 * z) - 0.5);
  return 0.118 * (1 - out * out) ** 1.5 + (1 - out ** 5) * marks;
}

function nestColour(x: number, z: number): Rgb {
  const { out, hollow, scuff } = nestMarks(x, z);
  const marked = mixColours(mixColours(sand.dry, sand.dug, hollow), sand.scuffed, Math.max(0, scuff));
  const grainy = scaleRgb(marked, 0.93 + 0.14 * valueNoise3(30 * x, 2.5, 30 * z));
  // Of the rings only the one at 1.1 passes 1.01; the margin keeps rounding from catching the ring
  // at 1.
  return out > 1.01 ? mixColours(grainy, sand.dry, 0.5) : grainy;
}

/** The tall stake stands at the origin; the short one leans toward it, by so much for each metre of height. */
const stakeLayout = { tallHeight: 0.9, shortX: 0.85, shortHeight: 0.55, lean: -0.03, tapeHeight: 0.5 };

const tape = "#ff5f0f";
const tapeWidth = 0.026;
const tapeThickness = 0.0014;

export function buildNestStakes(): ModelMesh {
  const mesh = new ModelMesh();
  const { tallHeight, shortX, shortHeight, lean, tapeHeight } = stakeLayout;
  // The same x + lean * y as in addStake: 0.85 - 0.03 * 0.48 = 0.8356, the stake's centre at that
  // height.
  const shortTie: Vec3 = [shortX + lean * 0.48, 0.48, 0];
  addStake(mesh, 0, tallHeight, 0);
  addStake(mesh, shortX, shortHeight, lean);
  for (const [x, y] of [[0, 0.8], [0, tapeHeight], shortTie]) {
    addAxisPrism(mesh, stakeSection(x, tapeThickness), "y", y - tapeWidth / 2, y + tapeWidth / 2, tape);
  }
  addKnot(mesh, [0, 0.8, 0.012], [-0.035, 0.03], 0.1);
  addKnot(mesh, vecAdd(shortTie, [0, 0, 0.012]), [0.025], 0.06);

  // Both ends are buried in the stakes: 0.014 is inside the half width of 0.016. The sag is
  // deepest at t = 0.5, 0.085 below the straight line.
  const line = sampleAlong(19, (t) =>
    vecAdd(vecLerp([0.014, tapeHeight, 0], shortTie, t), [0, -0.085 * 4 * t * (1 - t), 0.012 * Math.sin(Math.PI * t)]),
  );
  // Over the 19 points the direction makes half a turn, from +y through +z at point 9 to -y at
  // point 18.
  const twisted = (point: number): Vec3 => [0, Math.cos((Math.PI * point) / 18), Math.sin((Math.PI * point) / 18)];
  addRibbon(mesh, line, twisted, tapeWidth, tapeThickness, tape);
  return mesh;
}

/**
 * A negative `grown` shrinks the section. At -0.004 it is 0.024 by 0.008, which still leaves room
 * for two corners of 0.003.
 */
function stakeSection(x: number, grown = 0): Outline {
  return roundedRectOutline(x - 0.016 - grown, -0.008 - grown, x + 0.016 + grown, 0.008 + grown, 0.003, 0.003, 2);
}

function addStake(mesh: ModelMesh, x: number, height: number, lean: number): void {
  const rings = [-0.04, 0, 0.05, height - 0.008, height].map((y) =>
    polygonOnAxis(stakeSection(x + lean * y, y === height ? -0.004 : 0), "y", y),
  );
  loftRings(mesh, rings, (band) => mixColours("#8f7550", "#bd9d6c", Math.min(1, band / 2)));
}

/** With a tail for each of the `spreads`, which say how far it flutters out to the side. */
function addKnot(mesh: ModelMesh, knot: Vec3, spreads: readonly number[], length: number): void {
  addUvEllipsoid(mesh, knot, 0.011, 0.01, 0.007, 7, 4, "#e04a06");
  for (const spread of spreads) {
    // The square root throws the tail sideways first and lets it hang afterwards: a quarter of the
    // way down it has half its spread.
    const tail = sampleAlong(5, (t) => vecAdd(knot, [spread * Math.sqrt(t), -length * t, 0.008 * Math.sin(3 * t)]));
    addRibbon(
      mesh,
      tail,
      () => [1, 0, 0],
      (point) => (point === 0 ? 0.008 : 0.018),
      tapeThickness,
      tape,
    );
  }
}
