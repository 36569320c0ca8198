// The hair styles and hats. Each is a cap, a drape and pieces of its own, any of which it may lack.

import { ownValue } from "../../../core/json";
import { lerp } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import { vecAdd } from "../../../core/vec";
import type { HeadShape } from "../../kit/body-shapes";
import { addPathTube, headPoint } from "../../kit/body-shapes";
import type { SurfacePoint } from "../../kit/facets";
import { white } from "../../kit/shading";
import { ell, kitDetailCount, surf } from "../../kit/surfaces";
import type { StyleMaker } from "../styles";
import { slots } from "../styles";
import type { HairCap, HairDrape } from "./hair-shapes";
import { aboutHead, addFringe, addHairCap, addHairDrape } from "./hair-shapes";
import { addBeanie, addPeakedCap, addSunHat, addTopHat } from "./hats";

/**
 * Builders of this type get the `StyleMaker` itself, not the finished hair style, because some
 * pieces take another slot or a colour of their own: the ponytail's tie is in the shirt's slot.
 */
type Pieces = (mesh: ModelMesh, head: HeadShape, style: StyleMaker) => void;

interface HairStyle {
  cap?: HairCap;
  /**
   * A negative `flare` draws the lower edge in. For `sleek` the drape stands 0.022 off at the top
   * and 0.022 - 0.012 = 0.01 at the bottom.
   */
  drape?: HairDrape;
  pieces?: Pieces;
}

/**
 * Shared by `long` and `bob`, which differ in their drapes alone. Its 0.022 is also the offset at
 * which `addHairDrape` starts its upper edge, so cap and drape stand off the head alike where the
 * one passes into the other.
 */
const longCap = { off: 0.022, front: 0.33, back: 0.55 };
/**
 * It gives no `off`, so `addHairCap` uses its default of 0.016.
 */
const tiedCap = { front: 0.32, back: 0.6 };

/** Lifts the hair on one side of a parting, down to a share of pi from the crown. */
function parting(lift: number, sinBeyond: number, downTo: number): HairCap["lift"] {
  // The sign of `sinBeyond` picks the side, since the quotient passes 1 only when both have the
  // same sign. With 0.2 the hair rises where the sine is above 0.2, on the +x side; with -0.15 it
  // rises where the sine is below -0.15. The step from 0 to `lift` is sudden, and that edge is the
  // parting.
  return (azimuth, polar) => (Math.sin(azimuth) / sinBeyond > 1 && polar < downTo * Math.PI ? lift : 0);
}

// biome-ignore format: table
export const hairStyles: Readonly<Record<string, HairStyle>> = {
  short: { cap: { off: 0.018 } },
  crop: { cap: { off: 0.009, front: 0.3, back: 0.58 } },
  side: { cap: { off: 0.02, lift: parting(0.012, 0.2, 0.35) } },
  curly: { cap: { off: 0.03, front: 0.3, nv: 9, bump: curls } },
  topknot: { cap: { off: 0.02, front: 0.31, back: 0.66, nv: 9, lift: sweptUp }, pieces: addTopknot },
  bangs: {
    cap: { off: 0.02, front: 0.3, back: 0.55, nv: 8 },
    drape: { length: 1.42, flare: 0.018, from: 0.3, sideGrowth: 0.12 },
    pieces: addBangs,
  },
  long: { cap: longCap, drape: { length: 2.7, flare: 0.05 } },
  bob: { cap: longCap, drape: { length: 1.55, flare: 0.025 } },
  waves: {
    cap: { off: 0.026, front: 0.3, back: 0.56, nv: 8, lift: parting(0.012, 0.1, 0.34), bump: ripples },
    drape: { length: 2.4, flare: 0.08, from: 0.32, sideGrowth: 0.1, waves: 0.02 },
  },
  sleek: {
    cap: { off: 0.014, front: 0.3, back: 0.55, lift: parting(0.008, -0.15, 0.3) },
    drape: { length: 1.02, flare: -0.012, from: 0.34, sideGrowth: 0.34 },
  },
  ponytail: { cap: tiedCap, pieces: addPonytail },
  bun: { cap: tiedCap, pieces: addBun },
  fringe: { pieces: (mesh, head, style) => addFringe(mesh, head, style(white, slots.hair)) },
  cap: { cap: { off: 0.012, front: 0.4, back: 0.6 }, pieces: addPeakedCap },
  tophat: { pieces: addTopHat },
  beanie: { pieces: addBeanie },
  sunhat: { cap: { off: 0.012 }, pieces: addSunHat },
};

/** Any other name leaves the head bald. */
export function addHairStyle(mesh: ModelMesh, head: HeadShape, name: string, style: StyleMaker): void {
  // An unknown name has no entry, and the empty record then leaves all three undefined, where
  // destructuring undefined itself would throw.
  const { cap, drape, pieces } = ownValue(hairStyles, name) ?? {};
  const hair = style(white, slots.hair);
  if (cap) addHairCap(mesh, head, hair, cap);
  if (drape) addHairDrape(mesh, head, hair, drape);
  pieces?.(mesh, head, style);
}

/**
 * The two waves together reach 0.017 at most, less than the 0.03 that the `curly` cap stands off,
 * so no trough dips into the head. Keep the factors of `azimuth` whole: the cap wraps, and only
 * then do its values at 0 and at a full turn agree at the seam.
 */
function curls(azimuth: number, polar: number): number {
  return 0.011 * Math.sin(8 * azimuth + 1) * Math.sin(11 * polar) + 0.006 * Math.cos(13 * azimuth);
}

function ripples(azimuth: number, polar: number): number {
  return 0.005 * Math.sin(9 * azimuth + 0.5) * Math.sin(8 * polar);
}

/**
 * Swells toward the back, where the cosine is negative, and adds a thin groove along the middle
 * line: beside it the hair is 0.004 higher once the sine passes 0.2, and on it nothing is added.
 * Given as a lift, it keeps its height down to the hairline.
 */
function sweptUp(azimuth: number, polar: number): number {
  const besideParting = polar < 0.3 * Math.PI ? 0.004 * Math.min(1, 5 * Math.abs(Math.sin(azimuth))) : 0;
  return 0.008 * Math.max(0, -Math.cos(azimuth)) * Math.sin(polar) + besideParting;
}

function addTopknot(mesh: ModelMesh, head: HeadShape, style: StyleMaker): void {
  const hair = style(white, slots.hair);
  // By the head's radii this is a point almost on the surface, as the root of 0.78² + 0.62² is
  // about 0.996; the last 0.04 moves it back and clear of the skull.
  const knot = aboutHead(head, 0.78, -0.62, -0.04);
  ell(mesh, knot, [0.074, 0.064, 0.07], hair, 9, 6);
  ell(mesh, vecAdd(knot, [0.012, 0.026, -0.006]), [0.046, 0.036, 0.044], hair, 8, 5);
  // A flat dark ring of cloth low on the front of the knot. It is given a colour and no slot,
  // unlike the hair above it.
  ell(mesh, vecAdd(knot, [0, -0.03, 0.03]), [0.05, 0.016, 0.04], style([0.5, 0.35, 0.4]), 8, 3);
}

/**
 * A sheet across the forehead, 0.66 radians to each side. It starts on the cap at 0.1 of pi and
 * ends at 0.372, past the cap's front hairline of 0.3, and at 0.027 or more it lies over the cap's
 * 0.02.
 */
function addBangs(mesh: ModelMesh, head: HeadShape, style: StyleMaker): void {
  const pointAt: SurfacePoint = (u, v) =>
    headPoint(head, lerp(-0.66, 0.66, u), Math.PI * lerp(0.1, 0.372, v), 0.027 + 0.005 * Math.sin(Math.PI * v));
  surf(mesh, kitDetailCount(14), kitDetailCount(4), pointAt, () => head.c, style(white, slots.hair));
}

function addPonytail(mesh: ModelMesh, head: HeadShape, style: StyleMaker): void {
  // From the back of the head the tail swings out, from 0.02 to 0.07 behind, then falls to 1.2
  // half heights below the centre. The heights scale with the head, but these distances behind it
  // do not.
  const tail = [aboutHead(head, 0.1, -1, -0.02), aboutHead(head, -0.3, -1, -0.07), aboutHead(head, -1.2, -1, -0.05)];
  addPathTube(mesh, tail, (t) => lerp(0.045, 0.022, t), style(white, slots.hair), 8);
  ell(mesh, tail[0], [0.03, 0.03, 0.022], style(white, slots.shirt));
}

function addBun(mesh: ModelMesh, head: HeadShape, style: StyleMaker): void {
  // The centre lies inside the head, at about 0.88 of the way to the surface, so the bun is partly
  // sunk and leaves no gap beneath.
  ell(mesh, aboutHead(head, 0.62, -0.62), [0.07, 0.062, 0.066], style(white, slots.hair), 10, 7);
}
