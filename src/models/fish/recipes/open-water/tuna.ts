// The bluefin tuna, a steel-blue barrel. The legendary giant is stouter and darker, bitten, scarred and once hooked.

import type { Rgb } from "../../../../core/colour";
import { smoothstep } from "../../../../core/math";
import type { Vec3 } from "../../../../core/vec";
import { FishBuilder } from "../../builder";
import type { SkinPoint } from "../../kit/body";
import type { ControlPoints } from "../../kit/curves";
import { bezierPoints } from "../../kit/curves";
import type { FishBuildOptions } from "../../kit/look";
import { cellNoise } from "../../kit/noise";
import { band, fadeOut, layered, plateau } from "../../kit/paint";
import type { FishOutline } from "../../kit/profile";
import { eyelid } from "../../parts/eye";
import type { TailRay } from "../../placing";
import { addBottomFin, addSideFin, addSurfaceEye, addTailFin, addTopFin } from "../../placing";
import { gillEdge, mottling } from "../masks";
import type { SkinPlace } from "../probes";
import { addFinlets, addKeel, addSurfaceTube, forkedTailRays } from "./cruisers";

// biome-ignore format: table
const bluefinColours = {
  belly: "#f0f2f4", silver: "#c8d0da", flank: "#34507e", back: "#12203e", sheen: "#5a86b0", jaw: "#e4e8ec",
  dorsal: "#5a6048", fins: { base: "#243458", edge: "#4a5c80", ray: "#0e1426" },
};

/**
 * Taking the type from the first palette makes the compiler demand the same keys of the giant's,
 * so a colour added to one has to be added to both.
 */
type TunaColours = typeof bluefinColours;

// biome-ignore format: table
const giantColours: TunaColours = {
  belly: "#e2e6ea", silver: "#b4bcc8", flank: "#2a3a5c", back: "#0c1428", sheen: "#4a6a8a", jaw: "#c8ccd2",
  dorsal: "#3a3c3a", fins: { base: "#1a2238", edge: "#3a4660", ray: "#0e1426" },
};

// biome-ignore format: table
function outline(girth: number): FishOutline {
  // Only the values are scaled, never z, and only for the points passed in. With a girth of 1.08
  // the widest point grows from 0.1 to 0.108, while the tail root and the snout keep their size,
  // so the keel, jaw and tail fin can use the same numbers on both fish.
  const stout = (...points: ControlPoints): ControlPoints => points.map(([z, value]) => [z, value * girth]);
  return {
    z0: -0.3, z1: 0.45, n: 2.05,
    w: [
      [-0.3, 0.015], [-0.24, 0.025], ...stout([-0.12, 0.062], [0.02, 0.092], [0.15, 0.1], [0.29, 0.083]),
      [0.4, 0.052], [0.45, 0.026],
    ],
    top: [
      [-0.3, 0.02], [-0.24, 0.031], ...stout([-0.12, 0.08], [0.02, 0.121], [0.14, 0.13], [0.29, 0.103]),
      [0.4, 0.058], [0.45, 0.02],
    ],
    bot: [
      [-0.3, 0.02], [-0.24, 0.03], ...stout([-0.12, 0.078], [0.02, 0.124], [0.14, 0.124], [0.29, 0.098]),
      [0.4, 0.054], [0.45, 0.022],
    ],
  };
}

/**
 * The flag `big` picks the palette and the girth, and goes on into the skin and the fins. Jaw,
 * mouth cut and keel keep the same shape on both fish. The paint is wrapped in a function because
 * `skin` needs the palette and the flag besides the point.
 */
export function buildTuna(options: FishBuildOptions, big: boolean): FishBuilder {
  const colours = big ? giantColours : bluefinColours;
  const fish = new FishBuilder(options)
    .body(outline(big ? 1.08 : 1))
    .blob([0, -0.03, 0.42], [0.036, 0.015, 0.05], { mat: "jaw", k: 0.012, pitch: -0.12 })
    .cut([0, -0.016, 0.452], [0.028, 0.006, 0.05], { k: 0.004, pitch: -0.1 })
    .mat("mouth", "#2a1418")
    .mat("jaw", colours.jaw)
    .mat("keel", "#0e1220")
    .paint((point) => skin(point, colours, big));
  addKeel(fish, -0.27, 0.032, 0.034, { ry: 0.007 });
  if (big) addOldEyes(fish);
  else addEyes(fish);
  addFins(fish, colours, big);
  if (big) addScarsAndHook(fish);
  return fish;
}

function skin(point: SkinPoint, colours: TunaColours, big: boolean): Rgb {
  const { ax, y, z, h } = point;
  // The noise is sampled with z squeezed to 0.8 and the other two axes stretched to 1.4, so a cell
  // of 0.022 covers 0.0275 along the fish but only about 0.016 across it. The spots therefore come
  // out as dashes, 1.75 times as long as they are high.
  const [spot] = cellNoise(0.8 * z, 1.4 * y, 1.4 * ax, 0.022, 4);
  const spotted = plateau(-0.55, -0.35, -0.1, 0.05, h) * plateau(-0.2, -0.14, 0.2, 0.24, z);
  // The white spots are confined by `spotted` to the lower flank, between h = -0.55 and 0.05, and
  // are fainter on the giant. Its dark mottling has weight 0 on the ordinary fish, which leaves
  // the layers below as they are. The gill edge comes last, so nothing covers it.
  return layered(
    colours.belly,
    [colours.silver, smoothstep(-0.7, -0.15, h)],
    [colours.flank, smoothstep(-0.05, 0.2, h)],
    [colours.back, smoothstep(0.15, 0.5, h)],
    [colours.sheen, 0.45 * band(h - 0.1, 0.03, 0.09) * plateau(-0.2, -0.1, 0.3, 0.36, z)],
    ["#ffffff", (big ? 0.3 : 0.5) * fadeOut(0.0035, 0.0055, spot) * spotted],
    ["#060a14", big ? 0.4 * mottling(point, 12, 0.5, 0.75) * smoothstep(0.2, 0.6, h) : 0],
    ["#0a1020", 0.55 * gillEdge(point, 0.335, 0.035, 0.008)],
  );
}

function addEyes(fish: FishBuilder): void {
  const lids = [eyelid([0.25, 1, 0.1], 1.22, "#16244a")];
  addSurfaceEye(fish, 0.028, 0.37, 0.026, {
    pop: 0.58,
    iris: "#9aa6b8",
    pupil: 0.46,
    irisSize: 0.64,
    look: [1, 0.04, 0.4],
    lids,
  });
}

/**
 * The eye sits exactly where `addEyes` puts it but is larger, 0.031 against 0.026, with a smaller
 * pupil, a yellow iris and a second lid from below. Move both together if the head changes.
 */
function addOldEyes(fish: FishBuilder): void {
  const lids = [eyelid([0.15, 1, 0.3], 1.2, "#101a30"), eyelid([0.2, -1, 0.1], 1.3, "#8a94a4")];
  addSurfaceEye(fish, 0.028, 0.37, 0.031, {
    pop: 0.58,
    iris: "#d8a828",
    pupil: 0.38,
    irisSize: 0.7,
    look: [1, 0.04, 0.4],
    lids,
  });
}

// biome-ignore format: one a row
function addScarsAndHook(fish: FishBuilder): void {
  const scar = (radius: number, ...places: SkinPlace[]) =>
    addSurfaceTube(fish, places, radius, "#8e98a8", { sink: 0.55 });
  // Three parallel scars, each 0.028 farther back and a little thinner than the one before: the
  // first runs from z = 0.16 to 0.03 with radius 0.003, the last from 0.104 to -0.026 with radius
  // 0.0022.
  for (let i = 0; i < 3; i++) {
    const z = 0.16 - 0.028 * i;
    scar(0.003 - 0.0004 * i, [z, 0.8], [z - 0.04, 0.55], [z - 0.085, 0.3], [z - 0.13, 0.06]);
  }
  scar(0.0028, [0.27, 0.1], [0.25, -0.1], [0.225, -0.32]);
  scar(0.0026, [-0.06, 0.5], [-0.1, 0.35], [-0.15, 0.25]);
  // Hook and leader both start at this point, so they stay joined if it moves. Neither is
  // mirrored, so they hang on the side of positive x alone.
  const corner: Vec3 = [0.036, -0.02, 0.408];
  const hook = bezierPoints([corner, [0.05, -0.03, 0.404], [0.052, -0.046, 0.41], [0.044, -0.05, 0.418]], 6);
  const leader = bezierPoints([corner, [0.05, -0.06, 0.37], [0.06, -0.1, 0.3], [0.07, -0.13, 0.24]], 10);
  fish.tube(hook, 0.0026, 0.0022, "#8a5a36", { sides: 5 });
  fish.tube(leader, 0.0018, 0.0012, "#a8b0b4", { sides: 4 });
}

// biome-ignore format: one fin a row
function addFins(fish: FishBuilder, { fins, dorsal }: TunaColours, big: boolean): void {
  const finlet = { base: "#e8c028", edge: "#f8d850", band: "#18181c", edgeBand: 0.3 };
  // Gives the share of a ray that remains: `left` strictly between `from` and `to` on the giant,
  // otherwise 1. At t = 0.4 the front fin would be about 0.044 high, and the bite leaves 0.024. A
  // window narrower than the gap between two rays could miss them all and leave no bite.
  const bitten = (t: number, from: number, to: number, left: number) => (big && t > from && t < to ? left : 1);
  const crescent = forkedTailRays(0.19, 0.11, 0.065);
  const tailRay: TailRay = (t, l) => {
    // Only the backward reach is shortened; the upward part stays, so the bite notches the
    // trailing edge without bending the tail out of its spread.
    const [back, up] = crescent(t, l);
    return [back * bitten(t, 0.7, 0.86, 0.62), up];
  };
  addTopFin(fish, 0.12, -0.01, 10, (t) => (0.018 + 0.05 * (1 - t) ** 1.3) * bitten(t, 0.3, 0.5, 0.55),
    { ...fins, base: dorsal, edge: "#8a8458", scallop: 0.15 });
  addTopFin(fish, -0.03, -0.1, 6, (t) => 0.018 + 0.06 * (1 - t) ** 1.8,
    { ...fins, base: "#5a3a30", edge: "#7a5a44", scallop: 0.03, sweep: 0.8 });
  // The finlets start just behind the fins before them, at -0.12 after -0.1 above and at -0.125
  // after -0.11 below; a longer fin would run into its row.
  addFinlets(fish, -0.12, -0.255, 8, 0.02, finlet);
  addBottomFin(fish, -0.05, -0.11, 6, (t) => 0.016 + 0.05 * (1 - t) ** 1.8,
    { ...fins, base: "#a8aeb8", edge: "#d0d4da", scallop: 0.03, sweep: 0.8 });
  addFinlets(fish, -0.125, -0.255, 7, 0.018, finlet, -1);
  addTailFin(fish, -0.295, 0.022, 13, tailRay, { ...fins, scallop: 0.03, rayMix: 0.12 });
  addSideFin(fish, [0.006, 0.29], [-0.008, 0.28], 6, (t) => [0.035, -0.02 - 0.01 * t, -0.085 + 0.03 * t],
    { ...fins, scallop: 0.06, inset: 0.008 });
  addSideFin(fish, [-0.085, 0.22], [-0.09, 0.205], 4, () => [0.016, -0.035, -0.04],
    { ...fins, base: "#9aa2b0", edge: "#cfd4dc", scallop: 0.1 });
}
