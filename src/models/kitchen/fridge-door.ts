// The fridge's door with its stocked bins. It is built shut, in the cabinet's frame, and then moved so that the hinge
// is the origin: the instance's yaw swings it.
import { ModelMesh } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import { bothSides } from "../kit/frames";
import { bothCaps, loftRings, noCaps } from "../kit/loft";
import { addRod, addSmoothLathe } from "../kit/lofted";
import { translateMesh } from "../kit/mesh-edits";
import { polygonOnAxis, roundedRectOutline } from "../kit/outlines";
import { addAxisCylinder, addCornerBox, addUvEllipsoid } from "../kit/primitives";
import { shadeColour } from "../kit/shading";
import { fridgeDoorSpot, fridgeHeight } from "./anchors";
import { addBottle, addJar, addMilkBottle } from "./containers";
import { fridgeColours } from "./fridge";

const { cream, fitting, wire, steel } = fridgeColours;
/**
 * These four are z values in the cabinet's frame, where the door's back is at 0.3. Smaller values
 * reach into the cabinet.
 */
const outerFace = 0.39;
const innerFace = 0.284;
/**
 * Must stay in front of the cabinet's shelves, which end at 0.18, or the shut door's bins would
 * cut into them.
 */
const binFront = 0.2;
/**
 * Near the middle of a bin: a milk bottle of radius 0.036 spans 0.211 to 0.283, between the lip at
 * 0.208 and the panel at 0.284.
 */
const goodsZ = 0.247;

export function buildFridgeDoor(tall: boolean): ModelMesh {
  const mesh = new ModelMesh();
  const height = tall ? fridgeHeight.tall : fridgeHeight.small;
  const edge = roundedRectOutline(-0.44, 0.09, 0.44, height - 0.004, 0.05, 0.13, 5);
  const face = roundedRectOutline(-0.41, 0.12, 0.41, height - 0.034, 0.03, 0.1, 5);
  // The first two rings make the straight edge of the door; the third, 0.03 smaller all round,
  // bevels it toward the front.
  loftRings(
    mesh,
    [polygonOnAxis(edge, "z", 0.3), polygonOnAxis(edge, "z", 0.362), polygonOnAxis(face, "z", outerFace)],
    cream,
  );
  // A thin dark line that suggests a separate freezer door. It stands 0.001 proud of the face,
  // since two surfaces in the same plane would flicker.
  if (tall)
    mesh.box(-0.41, height - 0.373, outerFace, 0.41, height - 0.367, outerFace + 0.001, shadeColour(cream, 0.4));
  // The badge and the lining are measured down from the top, so they fit both sizes: the badge
  // comes to 1.59 on the tall door and 0.67 on the small one.
  addBadge(mesh, height - 0.27);
  addHandle(mesh, tall ? 1.08 : 0.6);
  addLining(mesh, height - 0.14);
  if (tall) stockTallDoor(mesh);
  else stockSmallDoor(mesh);
  // This has to come last: it moves everything built so far, and a piece added afterwards would be
  // off by the hinge's position.
  return translateMesh(mesh, -fridgeDoorSpot[0], -fridgeDoorSpot[1], -fridgeDoorSpot[2]);
}

/**
 * The layers are stacked in z, each starting where the one before ends: 0.39, 0.395, 0.397, 0.4.
 */
function addBadge(mesh: ModelMesh, y: number): void {
  mesh.box(-0.11, y - 0.032, outerFace, 0.11, y + 0.032, 0.395, wire);
  mesh.box(-0.098, y - 0.022, 0.395, 0.098, y + 0.022, 0.397, "#b3302a");
  for (const x of [-0.066, -0.022, 0.022, 0.066])
    mesh.box(x - 0.013, y - 0.005, 0.397, x + 0.013, y + 0.005, 0.4, wire);
}

function addHandle(mesh: ModelMesh, y: number): void {
  const x = -0.375;
  mesh.box(x - 0.022, y - 0.13, outerFace, x + 0.022, y + 0.13, 0.397, wire);
  // The posts end at z = 0.449, the axis of the grip, so their ends are hidden inside it. The
  // handle is on the side away from the hinge at x = 0.44.
  for (const post of [y - 0.09, y + 0.09]) addRod(mesh, [x, post, 0.397], [x, post, 0.449], 0.012, 8, steel);
  // biome-ignore format: table
  addSmoothLathe(mesh, x, 0.449, [[0.021, y - 0.125], [0.025, y], [0.021, y + 0.125]], 10, wire, 0, bothCaps);
}

/** The gasket and the panel within it. */
function addLining(mesh: ModelMesh, top: number): void {
  // This part enters the cabinet when the door is shut, so it keeps just within the liner: 0.398
  // against 0.4 at the sides, and 0.132 against the floor's 0.13.
  mesh.box(-0.398, 0.132, 0.288, 0.398, top, 0.3, "#8b8e91");
  mesh.box(-0.378, 0.152, innerFace, 0.378, top - 0.02, 0.288, "#eeede5");
}

/** Adds a bin, and answers the point on its floor at any x. */
function addBin(mesh: ModelMesh, y: number, lip: number): (x: number) => Vec3 {
  // Goods must stand on the floor's top, not on `y`: for the bin at 0.2, `low(-0.31)` gives
  // [-0.31, 0.214, 0.247].
  const floor = y + 0.014;
  mesh.box(-0.358, y, binFront, 0.358, floor, innerFace, fitting);
  mesh.box(-0.358, floor, binFront, 0.358, y + lip, binFront + 0.008, fitting);
  for (const side of bothSides) {
    addCornerBox(mesh, [0.358 * side, y, binFront], [0.37 * side, y + lip + 0.06, innerFace], fitting);
  }
  // The rail runs between the two side walls, which hide its open ends.
  addAxisCylinder(mesh, "x", [y + lip + 0.05, binFront + 0.005], -0.358, 0.358, 0.004, 5, wire, 0, noCaps);
  return (x) => [x, floor, goodsZ];
}

/**
 * The bins' heights leave room for what stands below: the tallest bottle in the low bin ends at
 * 0.214 + 0.23 + 0.012 = 0.456, under the next bin at 0.58.
 */
function stockTallDoor(mesh: ModelMesh): void {
  const low = addBin(mesh, 0.2, 0.07);
  addMilkBottle(mesh, low(-0.31));
  addMilkBottle(mesh, low(-0.22));
  addJar(mesh, low(-0.08), 0.1, 0.034, "#7d9a4a", "#c8ccd0");
  addBottle(mesh, low(0.06), 0.23, 0.028, "#3f7a4c", "#c9a24a");
  addBottle(mesh, low(0.15), 0.17, 0.026, "#b3302a", "#f2efe6");
  addJar(mesh, low(0.28), 0.09, 0.036, "#d99a2a", "#c9a24a");

  const middle = addBin(mesh, 0.58, 0.06);
  addJar(mesh, middle(-0.3), 0.08, 0.032, "#9c1f2c", "#c93a3a");
  addJar(mesh, middle(-0.2), 0.08, 0.032, "#6e2a5a", "#f2efe6");
  addBottle(mesh, middle(-0.07), 0.15, 0.024, "#e1b92c", "#b3302a");
  addJar(mesh, middle(0.07), 0.07, 0.034, "#f0e6c8", "#c8ccd0");
  addJar(mesh, middle(0.2), 0.09, 0.03, "#9c1f2c", "#d9d4c8");

  // Seven eggs, 0.1 apart from -0.3, end at +0.3, so the row is centred and stays within the bin's
  // half width of 0.358.
  addEggs(mesh, addBin(mesh, 0.96, 0.05)(-0.3), 7);
  // The dairy flap and its tab.
  mesh.box(-0.32, 1.35, 0.23, 0.32, 1.53, innerFace, fitting);
  mesh.box(-0.04, 1.365, 0.218, 0.04, 1.38, 0.23, wire);
}

function stockSmallDoor(mesh: ModelMesh): void {
  const low = addBin(mesh, 0.2, 0.07);
  addMilkBottle(mesh, low(-0.28));
  addJar(mesh, low(-0.14), 0.08, 0.032, "#9c1f2c", "#c93a3a");
  addBottle(mesh, low(0), 0.2, 0.026, "#3f7a4c", "#c9a24a");
  addJar(mesh, low(0.14), 0.09, 0.036, "#d99a2a", "#c9a24a");
  // Six eggs from -0.25 end at +0.25, again centred. A different count needs a different first x.
  addEggs(mesh, addBin(mesh, 0.52, 0.05)(-0.25), 6);
}

/**
 * The row runs toward +x from the given point on the bin's floor. An egg's lowest point is 0.007
 * above that floor, so it sits down in its cup, which is 0.024 high.
 */
function addEggs(mesh: ModelMesh, [firstX, y, z]: Vec3, count: number): void {
  for (let egg = 0; egg < count; egg++) {
    const x = firstX + 0.1 * egg;
    addAxisCylinder(mesh, "y", [x, z], y, y + 0.024, 0.018, 6, fitting, 0, noCaps, 0.026);
    addUvEllipsoid(mesh, [x, y + 0.04, z], 0.024, 0.033, 0.024, 7, 4, "#f1e6d0");
  }
}
