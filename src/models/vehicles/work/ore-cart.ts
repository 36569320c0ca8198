// The mine's ore cart: empty, loaded, or lying on its side. Its bin takes the instance's tint.
import { ModelMesh } from "../../../core/model-mesh";
import { bothSides, rotationZ } from "../../kit/frames";
import { bothCaps, firstCap, loftRings, noCaps } from "../../kit/loft";
import { addAxisLathe, addLoftEllipsoid, addTube, type Profile } from "../../kit/lofted";
import { moveVertices, translateMesh } from "../../kit/mesh-edits";
import type { Ring } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { normalShade, shadeColour } from "../../kit/shading";
import { type Finish, paintBase } from "../kit/colours";
import { addFanCap, loftGrid } from "../kit/grid-loft";
import { upward } from "../kit/lamps";
import { addBar, addCrossBar, addSoftBox, levelRing } from "../kit/panels";

/**
 * Builds the cart upright and derives the tipped one from it, so a change to the bin or the wheels
 * shows in both. The bin's surfaces carry the tinted part, while the iron, the wheels and the ore
 * are added without it and keep their own colours. The tipped cart is turned as a finished mesh,
 * which is why its baked shading and its height above the ground have to be worked out again
 * afterwards.
 */
const iron = "#2c2a28";
const wheelGrey = "#4a4744";
const { tinted } = modelParts;

// biome-ignore format: table
const flangedWheel: Profile = [[0.26, -0.02], [0.26, 0], [0.2, 0.01], [0.2, 0.08], [0.1, 0.09], [0.06, 0.12]];

export function buildOreCart(loaded = false): ModelMesh {
  const mesh = new ModelMesh();
  addBin(mesh);
  addUndercarriage(mesh);
  if (loaded) addOre(mesh);
  return mesh;
}

/** Its open top faces -x. */
export function buildTippedOreCart(): ModelMesh {
  // The shift puts the turning axis at 0.6, about the middle of the cart's height, so that the
  // tipped cart stays near its origin. The turn of 1.66 radians is about 95 degrees, which dips
  // the mouth slightly below level.
  const mesh = translateMesh(buildOreCart(), 0, -0.6, 0);
  // A copy from before the turn. The loop needs both the old and the new normal of each vertex.
  const uprightNormals = mesh.n.slice();
  const { p, n, c } = moveVertices(mesh, 0, rotationZ(1.66));
  let lowest = Infinity;
  // Positions, normals and colours each hold three numbers per vertex, so one index serves the
  // three arrays. The factor divides out the upright shade and puts in the new one.
  for (let at = 0; at < p.length; at += 3) {
    lowest = Math.min(lowest, p[at + 1]);
    // The baked shade must follow what faces down now.
    const reshade = normalShade(n[at + 1]) / normalShade(uprightNormals[at + 1]);
    for (let channel = 0; channel < 3; channel++) c[at + channel] *= reshade;
  }
  // Sets the lowest vertex on y = 0, whichever part it belongs to.
  return translateMesh(mesh, 0, -lowest, 0);
}

function binRing(halfWidth: number, halfLength: number, radius: number, y: number): Ring {
  return levelRing(y, [-halfWidth, -halfLength, halfWidth, halfLength], radius, 4);
}

function addBin(mesh: ModelMesh): void {
  const brim = binRing(0.72, 0.82, 0.16, 1.14);
  const outside = [binRing(0.6, 0.66, 0.12, 0.42), binRing(0.66, 0.74, 0.14, 0.62), brim];
  loftRings(mesh, outside, paintBase, tinted, firstCap, true);

  const lining = shadeColour(paintBase, 0.62);
  const finish: Finish = [lining, tinted];
  const floor = binRing(0.6, 0.68, 0.1, 0.58);
  // The lining starts from the same brim ring as the outside, so the two shells meet without a
  // gap. The hint points to the middle of the bin, because these walls are seen from within.
  const inside = [brim, binRing(0.66, 0.76, 0.12, 1.12), floor];
  loftGrid(mesh, inside, () => finish, { closed: true, hint: ([x, , z]) => [-x, 0, -z] });
  addFanCap(mesh, floor, upward, lining, tinted);

  const addHoop = (ring: Ring, radius: number, shade: number) =>
    addTube(mesh, [...ring, ring[0]], radius, 6, shadeColour(paintBase, shade), tinted, noCaps);
  addHoop(binRing(0.73, 0.83, 0.16, 1.14), 0.03, 0.8);
  // The sizes follow the slope of the walls. At y = 0.92 the hoop's half width is 0.62 + 0.14 *
  // 0.5 = 0.69 and the wall's is about 0.695, so the tube is half sunk in it.
  for (const y of [0.55, 0.92])
    addHoop(binRing(0.62 + 0.14 * (y - 0.42), 0.68 + 0.19 * (y - 0.42), 0.14, y), 0.022, 0.7);
}

function addUndercarriage(mesh: ModelMesh): void {
  for (const side of bothSides) addSoftBox(mesh, [0.45 * side, 0.3, -0.85, 0.55 * side, 0.42, 0.85], 0.015, iron, 0, 1);
  for (const end of bothSides) {
    const z = 0.48 * end;
    addCrossBar(mesh, 0.98, 0.22, z, 0.04, wheelGrey);
    for (const side of bothSides) {
      addSoftBox(mesh, [0.45 * side, 0.15, z - 0.09, 0.59 * side, 0.34, z + 0.09], 0.02, iron, 0, 1);
      // The flange is on the inner side. Its radius of 0.26 round an axle at 0.22 reaches 0.04
      // below y = 0, while the tread, at 0.2, stops 0.02 above it.
      addAxisLathe(mesh, [0.9 * side, 0.22, z], [side, 0, 0], flangedWheel, 16, wheelGrey, 0, bothCaps);
    }
    // The coupler.
    addSoftBox(mesh, [-0.08, 0.3, 0.79 * end, 0.08, 0.4, 0.91 * end], 0.015, iron, 0, 1);
    addBar(mesh, [0, 0.35, 0.91 * end], [0, 0.35, end], 0.035, iron);
  }
}

function addOre(mesh: ModelMesh): void {
  // The heap rises to 1.38, above the brim at 1.14, and its underside is hidden in the bin. The
  // wave varies its outline between 0.8 and 1 times the full size.
  addLoftEllipsoid(mesh, [0, 1.08, 0], 0.62, 0.3, 0.72, 16, "#6f6a63", 0, (angle) => 0.9 + 0.1 * Math.sin(9 * angle));
  for (let lump = 0; lump < 9; lump++) {
    const reach = 0.2 + 0.14 * (lump % 3);
    // Steps of 2.39 radians, about 137 degrees, spread the lumps without lining them up. No chance
    // is involved, so the loaded cart comes out the same each time.
    const x = reach * Math.cos(2.39 * lump);
    const z = 1.1 * reach * Math.sin(2.39 * lump);
    addLoftEllipsoid(mesh, [x, 1.2 + 0.06 * (lump % 2), z], 0.11, 0.08, 0.1, 7, lump % 3 === 0 ? "#8a5a35" : "#5e5a55");
  }
}
