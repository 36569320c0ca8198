// The tiled splash and the wall cabinet above a kitchen counter: shut, or open-fronted with its crockery on show.
import type { ModelMesh } from "../../../core/model-mesh";
import { bothSides, rotationX } from "../../kit/frames";
import { noCaps } from "../../kit/loft";
import { addSmoothLathe } from "../../kit/lofted";
import { addPlaced } from "../../kit/mesh-edits";
import { addAxisCylinder } from "../../kit/primitives";
import { addPolygon } from "../../kit/shading";
import { addCornice, addKnob, addPanelFront, addWoodwork, frontHalfWidth, frontThickness } from "./joinery";

const wall = -0.5;
const front = -0.17;
const bottom = 1.42;
/** The top of the bottom board. */
const floor = 1.44;
/**
 * Top surface of the shelf; the board hangs 0.018 below it.
 */
const middleShelf = 1.74;
const top = 2.07;
/**
 * The doors keep 0.002 above the bottom board's top and 0.004 below the cabinet's, so their edges
 * never share a plane with the boards.
 */
const doorBottom = 1.442;
const doorTop = 2.066;
const china = "#f2eee6";
const chinaBlue = "#3f6e8f";

/**
 * Splash, bottom board, sides, knobs and cornice are common to both forms; `open` decides between
 * framed doors with a furnished interior and panelled doors over a plain block.
 */
export function addUpperCabinet(mesh: ModelMesh, open: boolean): void {
  addSplash(mesh);
  addWoodwork(mesh, [-0.485, bottom, wall], [0.485, floor, front], 0.9);
  for (const side of bothSides) {
    // On the left side the first corner has the larger x, so `addWoodwork` has to accept corners
    // in either order.
    addWoodwork(mesh, [0.485 * side, bottom, wall], [0.5 * side, top, front], 0.96);
    if (open) addDoorFrame(mesh, 0.245 * side);
    else addPanelFront(mesh, 0.245 * side, doorBottom, doorTop, front);
    // Each door is centred 0.245 from the middle, so a knob at 0.055 sits near the edge where the
    // two doors meet.
    addKnob(mesh, 0.055 * side, 1.502, front + frontThickness);
  }
  // An open cabinet needs a real top, a darker back and a shelf. A shut one gets a single block
  // that stops 0.004 behind the doors, which keeps the two surfaces from flickering.
  if (open) {
    addWoodwork(mesh, [-0.485, top - 0.02, wall], [0.485, top, front], 0.9);
    addWoodwork(mesh, [-0.485, floor, wall], [0.485, top - 0.02, wall + 0.012], 0.42);
    // Held back 0.01 from the front, behind the door rail that crosses at the same height.
    addWoodwork(mesh, [-0.485, middleShelf - 0.018, wall], [0.485, middleShelf, front - 0.01], 0.9);
    addCrockery(mesh, floor, 5);
    addCrockery(mesh, middleShelf, 4);
  } else addWoodwork(mesh, [-0.485, floor, wall], [0.485, top, front - 0.004], 0.5);
  addCornice(mesh, wall, front, top, top + 0.075, 0.034);
}

/** Tiles in a running bond. */
function addSplash(mesh: ModelMesh): void {
  const [tileWidth, tileHeight, joint] = [0.15, 0.07, 0.004];
  const face = wall + 0.012;
  const addGrout = (x0: number, y0: number, x1: number, y1: number) => {
    // A hair in front of the tiles, because grout drawn in the same plane would flicker.
    const z = face + 0.001;
    // biome-ignore format: table
    addPolygon(mesh, [[x0, y0, z], [x1, y0, z], [x1, y1, z], [x0, y1, z]], [0, 0, 1], "#c2bcae");
  };
  mesh.box(-0.5, 1, wall, 0.5, bottom, face, "#ece8de");
  // Six rows of 0.07 fill the 0.42 between the counter at y = 1 and the cabinet's bottom exactly;
  // changing either height means changing the count.
  for (let row = 0; row < 6; row++) {
    const y = 1 + row * tileHeight;
    addGrout(-0.5, y, 0.5, y + joint);
    // Odd rows start half a tile, 0.075, further along. Even rows place joints from -0.45 to 0.45,
    // odd ones from -0.375 to 0.375. Each begins above the horizontal joint, so the strips do not
    // overlap.
    for (let x = row % 2 ? -0.375 : -0.45; x < 0.49; x += tileWidth) addGrout(x, y + joint, x + joint, y + tileHeight);
  }
}

function addDoorFrame(mesh: ModelMesh, x: number): void {
  const face = front + frontThickness;
  const opening = frontHalfWidth - 0.05;
  for (const side of bothSides) {
    addWoodwork(mesh, [x + side * opening, doorBottom, front], [x + side * frontHalfWidth, doorTop, face], 1);
  }
  // Rails fill only the gap between the two uprights, so the pieces meet without overlapping.
  const addRail = (y0: number, y1: number) => addWoodwork(mesh, [x - opening, y0, front], [x + opening, y1, face], 1);
  addRail(doorBottom, doorBottom + 0.05);
  // Spans 1.72 to 1.745 and so hides the shelf's front edge, which runs from 1.722 to 1.74.
  addRail(middleShelf - 0.02, middleShelf + 0.005);
  addRail(doorTop - 0.05, doorTop);
}

function addCrockery(mesh: ModelMesh, y: number, plates: number): void {
  // Spreads the plates evenly from -0.38 to 0.38, large and small by turns: five stand 0.19 apart.
  // At least two are needed, since the step divides by `plates - 1`.
  for (let k = 0; k < plates; k++) addShelfPlate(mesh, -0.38 + (0.76 * k) / (plates - 1), y, k % 2 ? 0.075 : 0.085);
  // Cups stand in front of the plates. Their profile turns down inside after the lip, which gives
  // a hollow with visible walls; band 2 is the blue line under the lip.
  for (const x of [-0.3, 0, 0.3]) {
    // biome-ignore format: table
    addSmoothLathe(mesh, x, -0.28, [[0.022, y], [0.036, y + 0.03], [0.039, y + 0.06], [0.04, y + 0.072], [0.02, y + 0.02]],
      8, (band) => (band === 2 ? chinaBlue : china), 0, noCaps);
  }
}

/** A plate on its rim, leaning against the back. */
function addShelfPlate(mesh: ModelMesh, x: number, y: number, radius: number): void {
  // The plate's lowest point is the pivot, so it stays on the shelf. Leaning moves the top of a
  // 0.085 plate back by about 0.03, to just short of the back panel.
  addPlaced(mesh, rotationX(-0.18), [x, y, wall + 0.045], () => {
    addAxisCylinder(mesh, "z", [0, radius], 0, 0.008, radius, 14, chinaBlue);
    // The smaller white disc in front leaves the outer 0.16 of the radius blue.
    addAxisCylinder(mesh, "z", [0, radius], 0.008, 0.011, 0.84 * radius, 14, china);
  });
}
