// The dining chair and the beds. Cushion and blanket take the instance's tint. A chair faces +z; a bed's head is at -z,
// and the long one reaches on into the next cell.
import { ModelMesh, type ModelTable } from "../../core/model-mesh";
import { bothSides, type Vec2 } from "../kit/frames";
import { bothCaps } from "../kit/loft";
import { addAxisPrism, addLoftEllipsoid, addRod, addSmoothLathe, type Profile } from "../kit/lofted";
import { type Outline, roundedRectOutline } from "../kit/outlines";
import { modelParts } from "../kit/parts";
import { addPrism } from "../kit/primitives";
import { type Colour, grey, white } from "../kit/shading";

/**
 * These names are also keys of `furnitureTints`; a model renamed here alone would lose its choice
 * of colours.
 */
export const furnitureModels: ModelTable = { chair: buildChairModel, bed: buildBed, bed2: buildBed2 };

const darkWood = "#5e4029";
const chairFrame = "#7a5536";
const bedWood = "#8a6440";
const linen = "#ece8de";

function buildChairModel(): ModelMesh {
  const mesh = new ModelMesh();
  for (const x of [-0.26, 0.26]) {
    // The leg is 0.47 high and the seat starts at 0.46, so its top is buried by 0.01 and no gap
    // can show.
    for (const z of [-0.26, 0.26]) addTurnedLeg(mesh, x, z, 0.47, 0.03, darkWood);
    // One rail per side, joining the front and back legs; the crossbar below then ties the two
    // rails together at mid-depth.
    addRod(mesh, [x, 0.15, -0.26], [x, 0.15, 0.26], 0.017, 6, darkWood);
  }
  addRod(mesh, [-0.26, 0.12, 0], [0.26, 0.12, 0], 0.017, 6, darkWood);
  addAxisPrism(mesh, roundedRectOutline(-0.31, -0.31, 0.31, 0.31, 0.06, 0.06, 3), "y", 0.46, 0.515, "#9a7446");
  const cushion = roundedRectOutline(-0.26, -0.22, 0.26, 0.28, 0.1, 0.1, 3);
  addAxisPrism(mesh, cushion, "y", 0.515, 0.535, grey(0.9), modelParts.tinted);
  // The dome's centre lies 0.013 above the flat pad and its half height is 0.024, so its lower
  // part sinks in and the two read as one cushion. White passes the tint on undimmed, while the
  // pad's grey darkens it.
  addLoftEllipsoid(mesh, [0, 0.548, 0.03], 0.25, 0.024, 0.24, 14, white, modelParts.tinted);
  addChairBack(mesh);
  return mesh;
}

// biome-ignore format: table
const backPost: Profile = [[0.028, 0.5], [0.024, 0.7], [0.024, 1.01], [0.03, 1.035], [0.012, 1.06]];

function addChairBack(mesh: ModelMesh): void {
  const postX = 0.27;
  // A shallow parabola: z is -0.28 at the posts and -0.31 in the middle, so the back curves away
  // from the sitter.
  const railZ = (x: number) => -0.28 - 0.03 * (1 - (x / postX) ** 2);
  // The posts start at 0.5, inside the seat, whose top is at 0.515.
  for (const side of bothSides) addSmoothLathe(mesh, postX * side, -0.28, backPost, 8, chairFrame, 0, bothCaps);
  // Eight straight pieces, each 0.0675 wide, approximate the curve. Neighbours evaluate `railZ` at
  // the same x, so their ends meet; piece 4 starts at x = 0, and piece 7 ends at the right post.
  for (let piece = 0; piece < 8; piece++) {
    const left = postX * (piece / 4 - 1);
    const right = left + postX / 4;
    // `face` is -1 for the back and 1 for the front, which makes the rail 0.028 thick.
    const edge = (x: number, face: number): Vec2 => [x, railZ(x) + 0.014 * face];
    addPrism(mesh, [edge(left, -1), edge(right, -1), edge(right, 1), edge(left, 1)], 0.88, 1, chairFrame);
  }
  // Each spindle starts inside the seat and ends 0.01 inside the rail, leaning back to follow the
  // curve: at x = 0.12 its top is at about z = -0.304.
  for (const x of [-0.12, 0, 0.12]) addRod(mesh, [x, 0.51, -0.28], [x, 0.89, railZ(x)], 0.012, 6, chairFrame);
}

/**
 * Radii are shares of `radius`, but the foot's and the top's mouldings keep fixed sizes. The
 * profile must keep rising, and 0.45 of the height has to stay above 0.05, so a leg needs to be
 * taller than about 0.11.
 */
function addTurnedLeg(mesh: ModelMesh, x: number, z: number, height: number, radius: number, colour: Colour) {
  // biome-ignore format: table
  const shares: Profile = [[0.7, 0], [0.95, 0.015], [0.8, 0.05], [0.7, 0.45 * height], [1, 0.82 * height], [1.05, height - 0.01], [1, height]];
  const profile = shares.map(([share, y]): Vec2 => [share * radius, y]);
  addSmoothLathe(mesh, x, z, profile, 10, colour, 0, bothCaps);
}

function buildBed(): ModelMesh {
  const mesh = new ModelMesh();
  // Head and foot posts stand at z = -0.43 and 0.43, inside one cell; only the head is tall.
  addBedFrame(mesh, -0.43, 0.43, 0.43, 0.95, 0.5);
  addBedding(mesh, -0.4, 0.4, 0.4, 0.44, [0]);
  return mesh;
}

function buildBed2(): ModelMesh {
  const mesh = new ModelMesh();
  // The foot is one whole cell further along than in the short bed, while the head stays in place.
  addBedFrame(mesh, -0.43, 1.43, 0.43, 0.93, 0.52);
  addBedding(mesh, -0.4, 1.4, 0.4, 0.46, [0]);
  return mesh;
}

function addBedFrame(
  mesh: ModelMesh,
  headZ: number,
  footZ: number,
  halfWidth: number,
  headHeight: number,
  footHeight: number,
): void {
  addBedEnd(mesh, headZ, halfWidth, headHeight);
  addBedEnd(mesh, footZ, halfWidth, footHeight);
  for (const side of bothSides) {
    const x = side * (halfWidth - 0.005);
    const rail = roundedRectOutline(x - 0.025, 0.13, x + 0.025, 0.29, 0.012, 0.02, 2);
    // The rails stop 0.03 short of the post centres. The posts are at least 0.034 thick in radius
    // there, so the rail ends are buried in them.
    addAxisPrism(mesh, rail, "z", headZ + 0.03, footZ - 0.03, bedWood);
  }
}

/**
 * Two turned posts with a panel and a thicker rail between them. The profile counts down from
 * `height`, which must exceed 0.14 to keep the points rising.
 */
function addBedEnd(mesh: ModelMesh, z: number, halfWidth: number, height: number): void {
  // biome-ignore format: table
  const post: Profile = [
    [0.035, 0], [0.042, 0.02], [0.034, 0.06], [0.034, height - 0.08], [0.042, height - 0.04], [0.03, height], [0.012, height + 0.012],
  ];
  for (const side of bothSides) addSmoothLathe(mesh, side * halfWidth, z, post, 10, darkWood, 0, bothCaps);
  const addAcross = (section: Outline, colour: Colour) =>
    addAxisPrism(mesh, section, "x", 0.02 - halfWidth, halfWidth - 0.02, colour);
  addAcross(roundedRectOutline(z - 0.03, 0.14, z + 0.03, height - 0.08, 0.015, 0.03, 3), bedWood);
  // Overlaps the panel's upper edge and is 0.01 thicker on each face. At a height of 0.5 the panel
  // ends at 0.42 and the rail runs from 0.39 to 0.45.
  addAcross(roundedRectOutline(z - 0.04, height - 0.11, z + 0.04, height - 0.05, 0.02, 0.02, 2), darkWood);
}

/** `top` is the mattress's. */
function addBedding(
  mesh: ModelMesh,
  headZ: number,
  footZ: number,
  halfWidth: number,
  top: number,
  pillows: readonly number[],
): void {
  const mattress = roundedRectOutline(-halfWidth, top - 0.17, halfWidth, top, 0.03, 0.05, 3);
  addAxisPrism(mesh, mattress, "z", headZ, footZ, linen);
  for (const x of pillows) {
    // A lone pillow is wide, with a half width of 0.27; several get 0.16 each to fit side by side.
    // It dips 0.005 into the mattress so that it rests on it.
    addLoftEllipsoid(mesh, [x, top + 0.055, headZ + 0.14], pillows.length > 1 ? 0.16 : 0.27, 0.06, 0.11, 14, "#f7f5ef");
  }
  // Wider than the mattress by 0.02 a side and reaching 0.15 below its top, so the blanket covers
  // the edges as if it hung over them.
  const blanket = roundedRectOutline(-halfWidth - 0.02, top - 0.15, halfWidth + 0.02, top + 0.055, 0.02, 0.06, 4);
  addAxisPrism(mesh, blanket, "z", headZ + 0.42, footZ + 0.01, white, modelParts.tinted);
  const turnDown = roundedRectOutline(-halfWidth - 0.025, top + 0.02, halfWidth + 0.025, top + 0.075, 0.02, 0.025, 3);
  // The fold is higher and slightly wider than the blanket and overlaps its first 0.02, which
  // hides the blanket's cut edge.
  addAxisPrism(mesh, turnDown, "z", headZ + 0.34, headZ + 0.44, linen);
}
