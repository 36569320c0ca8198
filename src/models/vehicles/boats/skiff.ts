// The open skiff with an outboard motor: the player's boat, and some of the harbour's.
import { lerp, twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { bothSides } from "../../kit/frames";
import { addLoftEllipsoid, addTube, type Profile } from "../../kit/lofted";
import { polygonOnAxis, type Ring } from "../../kit/outlines";
import { chrome, fixedFinish, rubber } from "../kit/colours";
import { addFanCap, loftGrid, type QuadPaint } from "../kit/grid-loft";
import { addBeacon, upward } from "../kit/lamps";
import { addBar, addCrossBar, addSmoothSolid, addSoftBox, levelRing } from "../kit/panels";
import {
  addTransom,
  aft,
  type HullRow,
  type HullSection,
  hullHalfOutline,
  hullHint,
  hullPaint,
  hullRings,
  hullStations,
  mirrorOutline,
  nearestSection,
} from "./hull";

// biome-ignore format: table
const skiffKeys: readonly HullRow[] = [
  [-2.1, 0.86, 0.5, 0.72, -0.05, -0.15],
  [-1.2, 0.93, 0.5, 0.78, -0.07, -0.18],
  [-0.2, 0.95, 0.51, 0.79, -0.07, -0.19],
  [0.8, 0.92, 0.53, 0.72, -0.05, -0.18],
  [1.5, 0.76, 0.57, 0.52, 0.02, -0.13],
  [2, 0.48, 0.62, 0.27, 0.12, -0.02],
  [2.26, 0.2, 0.66, 0.08, 0.27, 0.16],
  [2.36, 0.01, 0.68, 0.005, 0.42, 0.4],
];

const ahead: Vec3 = [0, 0, 1];
const insideGrey = "#c9c4b6";
const deckWhite = "#e8e6e0";
const motorBlack = "#2b2d31";
/** The boat is open aft of here and decked forward of it. */
const bulkheadZ = 1.48;
/** Well above the waterline, so that no swell shows through it. */
const floorY = 0.22;

// biome-ignore format: table
const thwarts = [[-0.2, 0.22], [-1.85, -1.42]];
// biome-ignore format: table
const bowLamp: Profile = [[0.028, 0], [0.028, 0.04], [0, 0.05]];

/**
 * Outer skin, inner skin and foredeck are separate surfaces made from the same sections, so a
 * change to the keys moves them together.
 */
export function buildSkiff(): ModelMesh {
  const mesh = new ModelMesh();
  const sections = hullStations(skiffKeys, 30);
  // Without a crown the rings end at the two sheers, and the loft is left open at the top.
  const rings = hullRings(sections);
  loftGrid(mesh, rings, hullPaint({ bottom: "#5a5f63", waterline: -0.02 }), { hint: hullHint(0.2) });
  addTransom(mesh, movedAlong(rings[0], -0.001));

  // Counts on z growing from stern to bow: the last open section is the bulkhead, and `open.length
  // - 1` finds it in the full list too.
  const open = sections.filter((section) => section.z <= bulkheadZ);
  // Points 3, 4 and 5 of an inside row are the floor's edge, its middle and its other edge, so the
  // strips from 3 and 4 are the floor.
  const paintInside: QuadPaint = (_, point) => fixedFinish(point === 3 || point === 4 ? "#a9a395" : insideGrey);
  const inside = open.map(insideRow);
  // Points inward and up, the reverse of the hull's hint, since this skin is seen from within.
  loftGrid(mesh, inside, paintInside, { hint: ([x]) => [-x, 0.4, 0] });
  addFanCap(mesh, movedAlong(inside[0], 0.02), ahead, insideGrey);
  // Within the planking, through which its rim would show.
  addFanCap(mesh, inside[open.length - 1], aft, insideGrey);
  // Starts on the bulkhead's own section, so the deck meets the open part without a gap.
  addForedeck(mesh, sections.slice(open.length - 1));
  addGunwales(mesh, sections);
  for (const [back, front] of thwarts) {
    // The beam at the thwart's middle sets its length: the one from -0.2 to 0.22 takes the section
    // nearest 0.01, about 0.95, and gets a half width near 0.89.
    const halfWidth = nearestSection(sections, (back + front) / 2).b - 0.06;
    addSoftBox(mesh, [-halfWidth, 0.38, back, halfWidth, 0.45, front], 0.015, "#8a6a40");
  }
  addSoftBox(mesh, [-0.06, 0.66, 1.9, 0.06, 0.7, 2.02], 0.012, chrome);
  addBar(mesh, [0, 0.66, 2.2], [0, 0.84, 2.2], 0.02, chrome);
  addBeacon(mesh, [0, 0.84, 2.2], bowLamp, [1.6, 1.6, 1.5]);
  addOutboard(mesh);
  return mesh;
}

/**
 * Returns a new ring, as the lofts use the unmoved one.
 */
function movedAlong(ring: Ring, distance: number): Ring {
  return ring.map(([x, y, z]) => [x, y, z + distance]);
}

/**
 * Set in by 0.045 from the hull's upper side, over a level floor. At a half-beam of 0.95 and a
 * chine of 0.79 the floor's edge is at 0.718. The minimums keep a narrow section from crossing the
 * centre line.
 */
function insideRow(section: HullSection): Ring {
  const [sheer, side] = hullHalfOutline(section);
  const bilge = lerp(side[0], section.cb, 0.7);
  const outline = mirrorOutline([
    [sheer[0] - 0.045, sheer[1]],
    [side[0] - 0.045, side[1]],
    [Math.max(0.05, bilge - 0.045), 0.28],
    [Math.max(0.04, bilge - 0.105), floorY],
    [0, floorY],
  ]);
  return polygonOnAxis(outline, "z", section.z);
}

function addForedeck(mesh: ModelMesh, sections: readonly HullSection[]): void {
  // Cambered by 0.03 in the middle. The edges end 0.01 inside the sheer, where the gunwale tubes
  // cover them.
  const rows = sections.map(({ z, b, s }) =>
    [-1, -0.5, 0, 0.5, 1].map((share): Vec3 => [share * (b - 0.01), s + 0.012 + 0.03 * (1 - share * share), z]),
  );
  loftGrid(mesh, rows, () => fixedFinish(deckWhite), { hint: () => upward });
}

function addGunwales(mesh: ModelMesh, sections: readonly HullSection[]): void {
  for (const side of bothSides) {
    const rail = sections.map(({ z, b, s }): Vec3 => [side * (b - 0.015), s + 0.01, z]);
    addTube(mesh, rail, 0.032, 6, deckWhite);
  }
  const stern = sections[0];
  // Joins the ends of both rails at the same height and thickness.
  addCrossBar(mesh, stern.b - 0.015, stern.s + 0.01, stern.z, 0.032, deckWhite);
}

function addOutboard(mesh: ModelMesh): void {
  // Bracket, engine, cowling and its band.
  addSoftBox(mesh, [-0.12, 0.3, -2.22, 0.12, 0.56, -2.08], 0.02, motorBlack);
  addSoftBox(mesh, [-0.2, 0.46, -2.56, 0.2, 0.72, -2.2], 0.06, motorBlack);
  addLoftEllipsoid(mesh, [0, 0.86, -2.4], 0.22, 0.2, 0.25, 14, motorBlack);
  // Slightly wider than the engine's 0.2, so that the band stands out where engine and cowling
  // meet.
  addSoftBox(mesh, [-0.205, 0.7, -2.58, 0.205, 0.76, -2.2], 0.028, "#d8d6cf");
  // Leg, plate, gearcase and propeller.
  const legTop = levelRing(0.46, [-0.05, -2.48, 0.05, -2.28], 0.04);
  // The leg's foot at -0.5 ends inside the gearcase, whose top is at -0.49.
  addSmoothSolid(mesh, [legTop, levelRing(-0.5, [-0.04, -2.44, 0.04, -2.28], 0.03)], motorBlack);
  addSoftBox(mesh, [-0.14, -0.3, -2.6, 0.14, -0.28, -2.2], 0.008, motorBlack, 0, 1);
  addLoftEllipsoid(mesh, [0, -0.56, -2.34], 0.07, 0.07, 0.2, 10, motorBlack);
  for (let blade = 0; blade < 3; blade++) {
    // Blades are a third of a turn apart. With centres 0.08 from the shaft and a radius of 0.06
    // they reach from 0.02 to 0.14.
    const angle = (twoPi * blade) / 3 + 0.4;
    const centre: Vec3 = [0.08 * Math.cos(angle), -0.56 + 0.08 * Math.sin(angle), -2.55];
    addLoftEllipsoid(mesh, centre, 0.06, 0.06, 0.012, 8, "#5a5d61");
  }
  // The tiller and its grip.
  addBar(mesh, [0, 0.78, -2.2], [0.02, 0.86, -1.72], 0.022, "#3a3c40");
  // The grip overlaps the last 0.1 of the tiller and goes on beyond its end.
  addBar(mesh, [0.02, 0.86, -1.82], [0.025, 0.875, -1.64], 0.03, rubber);
}
