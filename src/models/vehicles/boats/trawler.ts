// The harbour's trawler: a wheelhouse forward, a net drum and a gantry aft.
import { twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { bothSides } from "../../kit/frames";
import { bothCaps } from "../../kit/loft";
import { addAxisLathe, addAxisPrism, addConeBetween, addRod, addStrap, addTube, type Profile } from "../../kit/lofted";
import { modelParts } from "../../kit/parts";
import { addBall } from "../../kit/primitives";
import { paintBase } from "../kit/colours";
import { loftGrid } from "../kit/grid-loft";
import { addRoundLamp, upward } from "../kit/lamps";
import { addBar, addCrossBar, addGlassPanel, addSoftBox, panelOutline } from "../kit/panels";
import { addHoop } from "./hoop";
import {
  addBootStripe,
  addTransom,
  type HullRow,
  type HullSection,
  hullHint,
  hullPaint,
  hullRings,
  hullStations,
} from "./hull";

// biome-ignore format: table
const trawlerKeys: readonly HullRow[] = [
  [-6, 1.82, 1.25, 1.62, -0.35, -0.85],
  [-4, 2, 1.22, 1.82, -0.5, -1],
  [0, 2.02, 1.28, 1.82, -0.5, -1.05],
  [3, 1.78, 1.48, 1.45, -0.32, -0.95],
  [4.8, 1.05, 1.78, 0.72, 0.15, -0.6],
  [5.8, 0.24, 2, 0.12, 0.85, 0.35],
  [6.05, 0.01, 2.08, 0.005, 1.5, 1.3],
];

const white = "#ecebe6";
const dark = "#26282a";
const gantryBrown = "#8a4a2a";
/**
 * Sets the side walls, the rail on them and the piece across the stern, which must agree in
 * height.
 */
const bulwarkHeight = 0.56;

// biome-ignore format: table
const netDrum: Profile = [[0.62, 0], [0.62, 0.06], [0.5, 0.08], [0.5, 1.92], [0.62, 1.94], [0.62, 2]];

export function buildTrawler(): ModelMesh {
  const mesh = new ModelMesh();
  mesh.reserve(24_000);
  // Eight steps go to each of the six spans between keys, so the last 0.25 at the bow gets as many
  // sections as the four units amidships, where the hull bends less.
  const sections = hullStations(trawlerKeys, 48);
  const rings = hullRings(sections, 0.08);
  // Naming a deck colour matters only because the rings have a crown: the deck's strips are told
  // by their place in the ring.
  const paint = hullPaint({ bottom: "#5e2a24", deck: "#8f8a7e", waterline: -0.1 });
  loftGrid(mesh, rings, paint, { closed: true, hint: hullHint(0.3) });
  // Begins where the bottom paint ends. It runs out between z = 3 and 4.8, where the chine climbs
  // from -0.32 to 0.15.
  addBootStripe(mesh, sections, -0.1, 0.2, "#b83a2a");
  addTransom(mesh, rings[0]);
  addBulwarks(mesh, sections);
  addWheelhouse(mesh);
  addRigging(mesh);
  addWorkingDeck(mesh);
  return mesh;
}

function addBulwarks(mesh: ModelMesh, sections: readonly HullSection[]): void {
  // The stem's section, with a half-beam of just 0.01, gets no wall.
  const walled = sections.slice(0, -1);
  for (const side of bothSides) {
    // The strap is placed by its middle, so half the height is added to bring its lower edge to
    // the sheer.
    const wall = walled.map(({ z, b, s }): Vec3 => [side * (b - 0.07), s + bulwarkHeight / 2, z]);
    const outward = walled.map((): Vec3 => [side, 0, 0]);
    addStrap(mesh, wall, outward, upward, bulwarkHeight, 0.07, paintBase, modelParts.tinted);
    const rail = walled.map(({ z, b, s }): Vec3 => [side * (b - 0.035), s + bulwarkHeight + 0.01, z]);
    addTube(mesh, rail, 0.05, 6, white);
  }
  const { b, s } = sections[0];
  // Closes the bulwark across the stern, from one side wall to the other, in the same tinted
  // paint.
  addSoftBox(mesh, [0.05 - b, s, -6.02, b - 0.05, s + bulwarkHeight, -5.92], 0.02, paintBase, modelParts.tinted);
}

function addWheelhouse(mesh: ModelMesh): void {
  addSoftBox(mesh, [-1.36, 1.3, 0.6, 1.36, 3.5, 3.5], 0.1, white);
  addGlassPanel(mesh, panelOutline([-1.2, 2.55, 1.2, 3.25], 0.05, 0.06), "z", 3.5, 3.52, 2.5, 3.3);
  for (const side of bothSides) {
    // Window and door share the planes from 1.36 to 1.38, but the door ends at 2.4 and the glass
    // begins at 2.55, so they don't overlap.
    addGlassPanel(mesh, panelOutline([1, 2.55, 3.3, 3.25], 0.05, 0.06), "x", 1.36 * side, 1.38 * side, 2.5, 3.3);
    addAxisPrism(mesh, panelOutline([1.2, 1.4, 1.95, 2.4], 0.05), "x", 1.36 * side, 1.38 * side, "#d8d7d0");
    // Green shows to starboard, which is -x for a boat that heads along +z.
    addRoundLamp(mesh, [1.45 * side, 3.4, 3.2], 0.05, [side, 0, 0], side < 0 ? [0.2, 1.4, 0.3] : [1.5, 0.15, 0.1]);
  }
  // The roof with the radar and the funnel, and the life ring on the back wall.
  addSoftBox(mesh, [-1.55, 3.5, 0.45, 1.55, 3.68, 3.75], 0.05, dark);
  addBar(mesh, [0, 3.68, 2], [0, 4.6, 2], 0.04, white);
  addSoftBox(mesh, [-0.55, 4.6, 1.94, 0.55, 4.68, 2.06], 0.02, white);
  addBar(mesh, [0.9, 3.5, 0.75], [0.9, 4.5, 0.75], 0.09, dark);
  // The tube spans z = 0.51 to 0.63, so the ring sits slightly into the back wall at 0.6 and
  // doesn't float before it.
  addHoop(mesh, [0, 2.3, 0.57], 0.28, 0.06, "#e2552a");
}

function addRigging(mesh: ModelMesh): void {
  // The mast's place along the boat. The boom, both outriggers and their wires start from it and
  // move with it.
  const z = -0.45;
  addConeBetween(mesh, [0, 1.3, z], [0, 8.5, z], 0.12, 0.08, 10, white);
  addConeBetween(mesh, [0, 5.4, z], [0, 5.4, -5.4], 0.07, 0.05, 8, white);
  for (const side of bothSides) {
    addConeBetween(mesh, [0.15 * side, 4, z], [3.6 * side, 5.4, z], 0.06, 0.04, 8, white);
    // Fixed on the outrigger just short of its tip: at x = 3.5 the line from 4 to 5.4 has risen to
    // 5.36.
    addBar(mesh, [3.5 * side, 5.36, z], [1.5 * side, 1.6, z], 0.012, "#6a6a66");
  }
}

function addWorkingDeck(mesh: ModelMesh): void {
  for (const side of bothSides) {
    addBar(mesh, [1.4 * side, 1.3, -5.6], [1.3 * side, 3.3, -5.6], 0.1, gantryBrown);
    // The cheeks begin at 0.98, so the drum's ends at 1 are held 0.02 inside them.
    addSoftBox(mesh, [0.98 * side, 1.28, -4.5, 1.06 * side, 1.75, -3.5], 0.02, dark, 0, 1);
  }
  // Reaches 1.4 to each side, 0.1 past the tops of the legs, which lean in to 1.3.
  addCrossBar(mesh, 1.4, 3.3, -5.6, 0.11, gantryBrown);
  // The profile runs 2 along the axis from x = -1, so the drum lies centred, with flanges of 0.62
  // about a barrel of 0.5.
  addAxisLathe(mesh, [-1, 1.75, -4], [1, 0, 0], netDrum, 20, "#355a3a", 0, bothCaps);
  for (let float = 0; float < 14; float++) {
    const angle = (twoPi * float) / 14;
    // Floats go round the drum while x steps through -0.6, -0.2, 0.2 and 0.6, so neighbours don't
    // touch. At 0.52 from the axis they sit nearly half sunk in the barrel.
    const x = -0.6 + 0.4 * (float % 4);
    addBall(mesh, [x, 1.75 + 0.52 * Math.sin(angle), -4 + 0.52 * Math.cos(angle)], 0.07, "#e0a02a", 6);
  }
  // The winch.
  addRod(mesh, [-0.35, 1.6, -1.7], [0.35, 1.6, -1.7], 0.25, 14, dark);
}
