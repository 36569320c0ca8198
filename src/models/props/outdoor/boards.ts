// Surfboards, the surf shop's giant board, and a canoe on its trestles.
import { lerp, twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { bothSides, rotationX, rotationZ } from "../../kit/frames";
import { bothCaps, loftRings } from "../../kit/loft";
import { addAxisPrism, addConeBetween, addRod, addTube } from "../../kit/lofted";
import { addPlaced } from "../../kit/mesh-edits";
import { listOf, type Outline, sampleAlong } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import type { Colour } from "../../kit/shading";
import { clothWhite, paleWood, steel, wood } from "./materials";
import { addBevelBox, addCord, addSmoothGrid } from "./shapes";

/**
 * Lofts surfboards and a canoe from formulas for their width, thickness and curve along the
 * length. One hull routine serves both the boards that lean on a wall and the giant sign, each
 * giving it four measures and then setting the result at an angle. The canoe has its own routine,
 * which models it right way up before it is turned over onto trestles. Stringer, rails and thwarts
 * reuse the hull's formulas, so they follow any change of shape.
 */
interface BoardShape {
  length: number;
  width: number;
  thickness: number;
  /** The smaller, the rounder the nose. */
  nose: number;
}

/** By the cells of the stack that they fill. */
const surfboards = {
  1: { length: 1.9, width: 0.5, thickness: 0.065, nose: 0.9 },
  2: { length: 2.3, width: 0.5, thickness: 0.065, nose: 0.9 },
  3: { length: 2.8, width: 0.56, thickness: 0.065, nose: 0.55 },
};

/** Leans back against the wall at -z. */
export function buildSurfboard(cells: 1 | 2 | 3): ModelMesh {
  const mesh = new ModelMesh();
  const shape = surfboards[cells];
  // The arcsine makes each length lean back by the same 0.34, so the axis ends at z = -0.42, short
  // of the wall at -0.5. The shortest board, 1.9 long, needs about 10 degrees; longer ones stand
  // steeper.
  addPlaced(mesh, rotationX(-Math.asin(0.34 / shape.length)), [0, 0.01, -0.08], () => addBoardHull(mesh, shape));
  return mesh;
}

/** Two cells wide toward +x. */
export function buildSurfSign(): ModelMesh {
  const mesh = new ModelMesh();
  const shape = { length: 6.4, width: 1.55, thickness: 0.2, nose: 0.7 };
  // The board stands midway between its two posts and leans slightly toward -x. Part 0 and a
  // colour of its own replace the white tinted hull that the small boards get by default.
  addPlaced(mesh, rotationZ(0.06), [0.5, 0.25, 0.12], () => addBoardHull(mesh, shape, 0, "#e2c46e"));
  for (const x of [0.05, 0.95]) {
    addConeBetween(mesh, [x, 0, -0.08], [x, 3.6, -0.08], 0.05, 0.045, 8, steel);
    addRod(mesh, [x, 2.2, -0.08], [x, 2.2, 0.04], 0.03, 6, steel);
  }
  addRod(mesh, [0.05, 2.2, -0.12], [0.95, 2.2, -0.12], 0.035, 6, steel);
  return mesh;
}

/** A board standing on its tail, with its deck toward +z. */
function addBoardHull(
  mesh: ModelMesh,
  { length, width, thickness, nose }: BoardShape,
  part: number = modelParts.tinted,
  colour: Colour = clothWhite,
): void {
  const widest = 0.42;
  // The share of the full width at f, from 0 at the tail to 1 at the nose. The tail starts at 0.7,
  // both branches give 1 at the widest place, and the nose closes to 0. The clamp stops rounding
  // from handing a negative number to a fractional power, which would give NaN.
  const outline = (f: number) =>
    f < widest
      ? 0.7 + 0.3 * Math.sin(((Math.PI / 2) * f) / widest)
      : Math.max(0, 1 - ((f - widest) / (1 - widest)) ** 2) ** nose;
  // About 0.7 of the half thickness at the tail, full a little before the middle and 0.45 at the
  // nose.
  const halfThickness = (f: number) => (thickness / 2) * (0.45 + 0.55 * Math.sin(Math.PI * (0.15 + 0.85 * f)));
  // Bends the board toward its deck at both ends: by 0.012 at the tail and, in proportion to the
  // length, by about 0.043 at the nose of a 1.9 board.
  const rocker = (f: number) => 0.05 * f ** 3 * (length / 2.2) + 0.012 * (1 - f) ** 2;
  const rings = sampleAlong(23, (f) =>
    listOf(14, (j): Vec3 => {
      const angle = (twoPi * j) / 14;
      // The underside bulges only 0.7 times as far as the deck. The 0.004 added to the half width
      // below keeps the nose's last ring from shrinking to no width at all.
      const bulge = Math.sin(angle) * (Math.sin(angle) < 0 ? 0.7 : 1);
      return [((width / 2) * outline(f) + 0.004) * Math.cos(angle), f * length, rocker(f) + halfThickness(f) * bulge];
    }),
  );
  loftRings(mesh, rings, colour, part, bothCaps, true);
  // Runs from f = 0.02 to 0.93, which keeps the strip off the tail's edge and the narrowing nose.
  // It is sunk by 0.002 so that it does not float above the deck.
  const stringer = listOf(21, (j) => (j + 0.5) / 22).map(
    (f): Vec3 => [0, f * length, rocker(f) + halfThickness(f) - 0.002],
  );
  addCord(mesh, stringer, 0.005, 4, wood);
  // One full-sized fin in the middle and two of 0.8 beside it. Their outlines are (z, y), and
  // negative z points out of the underside: the middle one reaches -0.094, the others -0.076.
  for (const side of [-1, 0, 1]) {
    const size = side === 0 ? 1 : 0.8;
    const x = 0.26 * width * side;
    // biome-ignore format: table
    const fin: Outline = [[-0.004, 0.05], [-0.004, 0.17 * size + 0.04], [-0.09 * size - 0.004, 0.07]];
    addAxisPrism(mesh, fin, "x", x - 0.004, x + 0.004, "#d8d2c2");
  }
}

/** Keel up, 4.6 m along z. */
export function buildCanoe(): ModelMesh {
  const mesh = new ModelMesh();
  // Half a turn about z puts a point of height y at 1.14 - y. The keel's middle comes to 1.12, and
  // the gunwales over the trestles to about 0.76, within the crossbars' 0.72 to 0.79. Changing
  // either height means changing the other.
  addPlaced(mesh, rotationZ(Math.PI), [0, 1.14, 0], () => addCanoeHull(mesh));
  for (const z of [-1.35, 1.35]) {
    addBevelBox(mesh, [-0.52, 0.72, z - 0.05], [0.52, 0.79, z + 0.05], 0.012, paleWood);
    for (const side of bothSides) {
      for (const splay of bothSides) {
        addRod(mesh, [0.4 * side, 0.74, z + 0.02 * splay], [0.5 * side, 0, z + 0.2 * splay], 0.03, 6, paleWood);
      }
    }
  }
  return mesh;
}

/** Right way up. `along` runs from -1 at one stem to 1 at the other. */
function addCanoeHull(mesh: ModelMesh): void {
  const halfLength = 2.3;
  const trim = "#b08a5a";
  // Half the width at the gunwale: 0.44 amidships and 0 at both stems.
  const halfBeam = (along: number) => 0.44 * (1 - along * along) ** 0.7;
  // The eighth power hardly counts until near the stems. The keel is at 0.036 halfway out but
  // sweeps up to 0.38 at the very end.
  const keel = (along: number) => 0.02 + 0.06 * along ** 2 + 0.3 * along ** 8;
  const gunwale = (along: number) => 0.36 + 0.16 * along ** 4;
  const skin = (u: number, v: number): Vec3 => {
    const along = 2 * v - 1;
    // As u goes from 0 to 1 the section passes from the gunwale at +x down to the keel at u = 0.5
    // and up to the gunwale at -x. `rise` is 1 at both edges and 0 at the keel.
    const rise = (1 - Math.sin(Math.PI * u)) ** 0.85;
    return [halfBeam(along) * Math.cos(Math.PI * u), lerp(keel(along), gunwale(along), rise), halfLength * along];
  };
  addSmoothGrid(mesh, skin, 14, 30, clothWhite);
  // Stops short of the stems, where the width falls to 0. At 0.985 the two rails are still about
  // 0.075 apart, so they do not run into each other.
  const places = sampleAlong(31, (t) => lerp(-0.985, 0.985, t));
  for (const side of bothSides) {
    const strip = places.map((along): Vec3 => [side * halfBeam(along), gunwale(along) + 0.005, halfLength * along]);
    addTube(mesh, strip, 0.017, 5, trim);
  }
  for (const along of [-0.55, 0.5]) {
    // Sized from the hull's width at that place: at 0.5 the half beam is about 0.36, which gives a
    // half length of 0.33.
    const half = 0.92 * halfBeam(along);
    const z = halfLength * along;
    addBevelBox(mesh, [-half, gunwale(along) - 0.09, z - 0.12], [half, gunwale(along) - 0.06, z + 0.12], 0.01, trim);
  }
  const yoke = 0.96 * halfBeam(0);
  addBevelBox(mesh, [-yoke, gunwale(0) - 0.04, -0.04], [yoke, gunwale(0) - 0.005, 0.04], 0.01, trim);
}
