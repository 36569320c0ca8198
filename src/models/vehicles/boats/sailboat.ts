// The harbour's sloop, moored with its sails furled.
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { bothSides } from "../../kit/frames";
import { addAxisPrism, addConeBetween, addLoftEllipsoid, addTube } from "../../kit/lofted";
import { listOf, type Outline } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { shadeColour } from "../../kit/shading";
import { paintBase } from "../kit/colours";
import { loftGrid } from "../kit/grid-loft";
import { addBar, addSmoothSolid, addSoftBox, panelOutline, ringAt } from "../kit/panels";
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
  nearestSection,
} from "./hull";

// biome-ignore format: table
const sailboatKeys: readonly HullRow[] = [
  [-3.2, 1, 0.62, 0.72, 0.02, -0.22],
  [-2, 1.2, 0.62, 0.95, -0.14, -0.34],
  [0, 1.26, 0.66, 1, -0.2, -0.42],
  [1.8, 1.02, 0.74, 0.7, -0.06, -0.36],
  [2.9, 0.5, 0.82, 0.3, 0.16, -0.1],
  [3.52, 0.01, 0.88, 0.005, 0.5, 0.32],
];

const white = "#f4f2ec";
const dark = "#2a2b2e";
const aluminium = "#c8cacc";
const bottom = "#2b3440";

// biome-ignore format: table
const keelFin: Outline = [[0.4, -0.3], [-0.6, -0.3], [-0.45, -1.3], [0.15, -1.3]];
// biome-ignore format: table
const rudder: Outline = [[-2.75, -0.15], [-3.05, -0.15], [-3, -0.9], [-2.8, -0.85]];
// biome-ignore format: table
const cabinSections: readonly (readonly [z: number, halfWidth: number, top: number, topRadius: number])[] = [
  [-0.6, 0.72, 1.06, 0.2], [-0.3, 0.74, 1.12, 0.24], [1.2, 0.68, 1.08, 0.22], [1.6, 0.5, 0.98, 0.18],
];
// biome-ignore format: table
const pulpit: readonly Vec3[] = [[-0.4, 0.8, 2.6], [-0.38, 1.4, 2.8], [0, 1.45, 3.3], [0.38, 1.4, 2.8], [0.4, 0.8, 2.6]];

/**
 * The hull's sections come first, since the stripe, the transom and the guard rails are all
 * measured from them or from their rings.
 */
export function buildSailboat(): ModelMesh {
  const mesh = new ModelMesh();
  // Thirty steps over five spans between keys give six to a span, so each key section is itself
  // among the 31.
  const sections = hullStations(sailboatKeys, 30);
  // The crown adds six deck points to the 13 of the hull. The ring then goes right round the
  // section, which is why the loft below is closed.
  const rings = hullRings(sections, 0.05);
  loftGrid(mesh, rings, hullPaint({ bottom, deck: "#d6cbb0", waterline: -0.02 }), {
    closed: true,
    hint: hullHint(0.2),
  });
  // Starts at the height where the bottom paint ends. Sections with their chine at or above -0.02
  // get no stripe, which leaves out the stern's, at 0.02, as well as the bow.
  addBootStripe(mesh, sections, -0.02, 0.08, shadeColour(paintBase, 0.45), modelParts.tinted);
  addTransom(mesh, rings[0]);
  addAxisPrism(mesh, keelFin, "x", -0.07, 0.07, bottom);
  // The bulb reaches up to -1.22 and so takes in the fin's foot at -1.3.
  addLoftEllipsoid(mesh, [0, -1.34, -0.15], 0.15, 0.12, 0.55, 12, bottom);
  addAxisPrism(mesh, rudder, "x", -0.04, 0.04, bottom);
  addCabinAndCockpit(mesh);
  addSpars(mesh);
  addStays(mesh);
  addGuardRails(mesh, sections);
  return mesh;
}

function addCabinAndCockpit(mesh: ModelMesh): void {
  // The cabin's walls start at 0.6, below the deck's edge, so no gap shows under them.
  const cabin = cabinSections.map(([z, half, top, radius]) => ringAt(z, [-half, 0.6, half, top], 0.04, radius));
  addSmoothSolid(mesh, cabin, white);
  addSoftBox(mesh, [-0.3, 1.1, 0.4, 0.3, 1.16, 0.95], 0.02, white);
  for (const side of bothSides) {
    addAxisPrism(mesh, panelOutline([-0.2, 0.86, 1, 0.98], 0.05), "x", 0.64 * side, 0.74 * side, dark);
    addSoftBox(mesh, [0.72 * side, 0.66, -2.5, 0.78 * side, 0.88, -0.6], 0.02, "#9a7a52");
  }
  const hub: Vec3 = [0, 1.05, -2.92];
  addBar(mesh, [0, 0.66, -2.9], [0, 1.05, -2.9], 0.035, aluminium);
  addHoop(mesh, hub, 0.3, 0.016, aluminium);
  for (let spoke = 0; spoke < 4; spoke++) {
    // Spokes stand a quarter turn apart, set off by 0.6 radians, and end at 0.3, the middle of the
    // rim's tube.
    const angle = (spoke * Math.PI) / 2 + 0.6;
    addBar(mesh, hub, [0.3 * Math.cos(angle), hub[1] + 0.3 * Math.sin(angle), hub[2]], 0.01, aluminium);
  }
}

/** Mast and boom, the mainsail under its cover, and the jib rolled round the forestay. */
function addSpars(mesh: ModelMesh): void {
  addConeBetween(mesh, [0, 0.66, 1.15], [0, 8.6, 1.15], 0.07, 0.05, 10, aluminium);
  addConeBetween(mesh, [0, 1.72, 1.08], [0, 1.68, -2.6], 0.045, 0.04, 8, aluminium);
  // Runs aft from z = 0.95 to -2.41 just above the boom, sinking from 1.86 to 1.764 while it thins
  // from 0.15 to 0.086.
  const mainsail = listOf(9, (k): Vec3 => [0, 1.86 - 0.012 * k, 0.95 - 0.42 * k]);
  addTube(mesh, mainsail, (k) => 0.15 - 0.008 * k, 10, "#2f4f7a");
  // These points keep close to the forestay's line in `addStays`, from 0.95 up to 7.45. Move one
  // and the other must follow.
  const jib = listOf(14, (k): Vec3 => [0, 0.95 + 0.5 * k, 3.3 - 0.165 * k]);
  // Thickest at the sixth point with 0.06, down to 0.04 at the foot and 0.028 at the head.
  const jibRadius = (k: number) => 0.06 - 0.004 * Math.abs(k - 5);
  addTube(mesh, jib, jibRadius, 8, (band) => (band % 4 === 0 ? "#dcd8cc" : white));
}

function addStays(mesh: ModelMesh): void {
  const addWire = (from: Vec3, to: Vec3) => addBar(mesh, from, to, 0.008, dark);
  addWire([0, 0.9, 3.38], [0, 7.4, 1.18]);
  addWire([0, 8.5, 1.12], [0, 0.7, -3.15]);
  for (const side of bothSides) {
    // The shroud runs from the deck's edge out to this tip and back to the mast above, so both
    // wires and the spreader have to share the point.
    const spreaderTip: Vec3 = [0.6 * side, 5.2, 1.15];
    addWire([1.05 * side, 0.72, 0.9], spreaderTip);
    addWire(spreaderTip, [0, 7.6, 1.15]);
    addBar(mesh, [0, 5.2, 1.15], spreaderTip, 0.02, aluminium);
  }
}

function addGuardRails(mesh: ModelMesh, sections: readonly HullSection[]): void {
  addTube(mesh, pulpit, 0.018, 6, aluminium);
  // The lifelines stop before z = 2.7, where the pulpit, whose feet are at 2.6, takes over.
  const guarded = sections.filter(({ z }) => z > -3 && z < 2.7);
  for (const side of bothSides) {
    const lifeline = guarded.map(({ z, b, s }): Vec3 => [side * (b - 0.06), s + 0.62, z]);
    addTube(mesh, lifeline, 0.008, 4, aluminium);
    for (const z of [-2.6, -1.4, -0.2, 1, 2.2]) {
      // Only width and height come from the nearest section; the post keeps its own z. It rises
      // 0.64 above the sheer, 0.02 over the lifeline.
      const { b, s } = nearestSection(sections, z);
      const x = side * (b - 0.06);
      addBar(mesh, [x, s, z], [x, s + 0.64, z], 0.014, aluminium);
    }
  }
}
