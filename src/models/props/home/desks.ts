// Writing desks, one or two cells wide, with the sitter at +z. Their wood is built in greys and tinted.
import { ModelMesh } from "../../../core/model-mesh";
import { rotationY } from "../../kit/frames";
import { bothCaps, lastCap } from "../../kit/loft";
import { addAxisPrism, addRod, addRoundedBox, addSmoothLathe } from "../../kit/lofted";
import { addPlaced } from "../../kit/mesh-edits";
import { type Outline, roundedRectOutline } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addAxisCylinder, addUvEllipsoid } from "../../kit/primitives";
import { grey, white } from "../../kit/shading";
import { brass } from "./materials";

const { tinted } = modelParts;
/**
 * Top of the green inlay, 0.003 above the wood. Things set on the desk use it as their zero
 * height.
 */
const surface = 0.783;
const front = 0.36;
const cream = "#ece3cb";
/**
 * Four heights make three drawers, each a little different in size.
 */
const drawerEdges = [0.06, 0.28, 0.48, 0.7];

export function buildDesk(cells: 1 | 2): ModelMesh {
  const mesh = new ModelMesh();
  const left = -0.48;
  // The desk starts in its own cell and ends at 0.48 for one cell or 1.48 for two.
  const right = cells - 0.52;
  addAxisPrism(mesh, roundedRectOutline(left, -0.42, right, 0.42, 0.015, 0.015, 2), "y", 0.74, 0.78, white, tinted);
  mesh.box(left + 0.015, 0.705, -0.37, right - 0.015, 0.74, 0.37, grey(0.8), tinted);
  mesh.box(left + 0.07, 0.78, -0.33, right - 0.07, surface, 0.34, "#2f4a36");

  // The gap for the sitter's legs. One cell has a pedestal only on the right, with two plain legs
  // on the left; two cells have a pedestal on each side.
  const [kneeLeft, kneeRight] = cells === 1 ? [-0.4, 0.12] : [-0.08, 1.08];
  addPedestal(mesh, kneeRight, right - 0.02);
  if (cells === 2) addPedestal(mesh, -0.46, kneeLeft);
  else for (const z of [-0.33, 0.33]) mesh.box(-0.46, 0, z - 0.03, -0.4, 0.705, z + 0.03, grey(0.82), tinted);
  // The back panel starts at 0.22, so the space stays open near the ground.
  mesh.box(kneeLeft, 0.22, -0.36, kneeRight, 0.705, -0.33, grey(0.78), tinted);
  mesh.box(kneeLeft, 0.61, 0.3, kneeRight, 0.705, front, grey(0.82), tinted);
  // Two heights give a single shallow drawer above the knees.
  addDrawerFronts(mesh, kneeLeft, kneeRight, [0.61, 0.705]);

  addPlaced(mesh, null, [cells === 1 ? -0.12 : 0.5, surface, 0], () => addWritingThings(mesh));
  // The books all start at the desktop and nest inside one another. Each is 0.012 smaller per side
  // and 0.03 taller than the one before, so only its upper part shows: the tops are at 0.818,
  // 0.848 and 0.878.
  ["#5e1f22", "#24364f", "#2f4a33"].forEach((cover, k) => {
    const inset = 0.012 * k;
    mesh.box(
      right - 0.32 + inset,
      0.78,
      -0.36 + inset,
      right - 0.1 - inset,
      surface + 0.035 + 0.03 * k,
      -0.2 - inset,
      cover,
    );
  });
  addPlaced(mesh, null, [-0.28, surface, -0.25], () => addDeskLamp(mesh));
  // Stands over the right pedestal, which only the wide desk has room for.
  if (cells === 2) addPlaced(mesh, null, [1.16, surface, 0.05], () => addTelephone(mesh));
  return mesh;
}

/**
 * The plinth juts out 0.01 on the sides, front and back, and the body starts on top of it.
 */
function addPedestal(mesh: ModelMesh, x0: number, x1: number): void {
  mesh.box(x0 - 0.01, 0, -0.37, x1 + 0.01, 0.05, front + 0.01, grey(0.6), tinted);
  mesh.box(x0, 0.05, -0.36, x1, 0.705, front, grey(0.82), tinted);
  addDrawerFronts(mesh, x0, x1, drawerEdges);
}

/** One drawer between each two heights. */
function addDrawerFronts(mesh: ModelMesh, x0: number, x1: number, heights: readonly number[]): void {
  const x = (x0 + x1) / 2;
  for (let drawer = 0; drawer < heights.length - 1; drawer++) {
    // Takes the pair of heights that starts at this drawer. They must rise, and by more than 0.06,
    // or the raised panel below would have no height left.
    const [y0, y1] = heights.slice(drawer);
    const y = (y0 + y1) / 2;
    mesh.box(x0 + 0.012, y0 + 0.008, front, x1 - 0.012, y1 - 0.008, front + 0.012, grey(0.97), tinted);
    // Stands 0.004 in front of the drawer face, and the pull starts where it ends, so the three
    // layers never share a plane.
    mesh.box(x0 + 0.04, y0 + 0.03, front + 0.012, x1 - 0.04, y1 - 0.03, front + 0.016, grey(0.9), tinted);
    mesh.box(x - 0.035, y - 0.008, front + 0.016, x + 0.035, y + 0.008, front + 0.032, brass);
  }
}

function addWritingThings(mesh: ModelMesh): void {
  mesh.box(-0.22, 0, -0.05, 0.22, 0.004, 0.25, "#1f3a2a");
  [0.15, 0.03, -0.09].forEach((turn, sheet) => {
    // Sheets are 0.0012 thick but stacked 0.0015 apart, so the differently turned papers do not
    // flicker where they overlap.
    const y = 0.004 + 0.0015 * sheet;
    addPlaced(mesh, rotationY(turn), [0, y, 0.1], () => mesh.box(-0.105, 0, -0.14, 0.105, 0.0012, 0.14, "#f1ede2"));
  });
  addSmoothLathe(
    mesh,
    0.3,
    0.12,
    [
      [0.028, 0],
      [0.028, 0.03],
      [0.013, 0.042],
      [0.015, 0.052],
    ],
    10,
    "#1a1a22",
    0,
    lastCap,
  );
  // The pen's lower end is inside the inkwell, whose top is at 0.052, so it appears to stand in
  // the ink.
  addRod(mesh, [0.3, 0.04, 0.12], [0.33, 0.17, 0.1], 0.004, 5, cream);
}

function addDeskLamp(mesh: ModelMesh): void {
  addAxisCylinder(mesh, "y", [0, 0], 0, 0.016, 0.07, 14, brass, 0, bothCaps, 0.06);
  // Ends at 0.22, level with the shade's lower edge.
  addRod(mesh, [0, 0, 0], [0, 0.22, 0], 0.008, 6, brass);
  // biome-ignore format: table
  const shade: Outline = [[-0.06, 0.22], [0.06, 0.22], [0.055, 0.26], [0.025, 0.29], [-0.025, 0.29], [-0.055, 0.26]];
  addAxisPrism(mesh, shade, "x", -0.13, 0.13, "#1f6a3a");
  // Hangs 0.0005 below the shade's flat underside, so the glowing strip stays visible instead of
  // merging with it.
  mesh.box(-0.1, 0.214, -0.06, 0.1, 0.2195, 0.06, "#ffe9b0", modelParts.glow);
}

function addTelephone(mesh: ModelMesh): void {
  const black = "#151515";
  // biome-ignore format: table
  addAxisPrism(mesh, [[-0.08, 0], [0.09, 0], [0.09, 0.02], [0, 0.085], [-0.07, 0.085]], "x", -0.07, 0.07, black);
  // A very short, wide rod serves as the dial. It starts at the middle of the sloping front and
  // points along that slope's normal, so the disc lies flat on it.
  addRod(mesh, [0, 0.052, 0.045], [0, 0.059, 0.05], 0.038, 12, cream);
  addRoundedBox(mesh, -0.1, 0.095, -0.052, 0.1, 0.118, -0.022, black);
  // The ends of the handset, set outside the body's half width of 0.07 and hanging lower than the
  // grip.
  for (const x of [-0.095, 0.095]) addUvEllipsoid(mesh, [x, 0.092, -0.037], 0.03, 0.024, 0.03, 8, 5, black);
}
