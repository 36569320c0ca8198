// The shop counter and the kitchen's base cabinets, all a metre high and with the same carcass.
import { ModelMesh } from "../../../core/model-mesh";
import { bothSides } from "../../kit/frames";
import { addAxisPrism } from "../../kit/lofted";
import type { Outline } from "../../kit/outlines";
import { asColour } from "../../kit/shading";
import { addBarHandle, addKnob, addPanelFront, addWoodwork, frontThickness, handleColour } from "./joinery";
import { addUpperCabinet } from "./wall-cabinet";

const butcherBlockColours = ["#c49a64", "#b88c58", "#cfa673", "#bf955e", "#c8a06a", "#b68a55", "#caa16c", "#bd935f"];
const shopTopColours = ["#8a6440", "#946c45", "#80603c"];
const plankEdges = [-0.5, -0.38, -0.26, -0.15, -0.03, 0.09, 0.2, 0.32];
// biome-ignore format: table
const nosing: Outline = [[0.32, 0.955], [0.425, 0.955], [0.436, 0.963], [0.44, 0.9775], [0.436, 0.992], [0.425, 1], [0.32, 1]];
const frontZ = 0.36;
/** The middle of the right-hand doors and drawers. */
const bayX = 0.245;

/** "k" is a kitchen's, "up" the same with a wall cabinet. Odd variants have more drawers; 2 and 3 an open cabinet. */
export function buildCounter(kind: "shop" | "k" | "up", variant: number): ModelMesh {
  const mesh = new ModelMesh();
  addCounterCarcass(mesh);
  if (kind === "shop") {
    for (const side of bothSides) addPanelFront(mesh, bayX * side, 0.13, 0.935, frontZ, 0.06);
    addCounterTop(mesh, shopTopColours);
    return mesh;
  }
  if (variant % 2 === 0) {
    for (const side of bothSides) addDrawerOverDoor(mesh, side, 0.055);
  } else {
    addDrawer(mesh, -bayX, 0.13, 0.4, 0.03);
    addDrawer(mesh, -bayX, 0.415, 0.67, 0.03);
    addDrawer(mesh, -bayX, 0.685, 0.935, 0.03);
    addDrawerOverDoor(mesh, 1, 0.06);
  }
  addCounterTop(mesh, butcherBlockColours);
  if (kind === "up") addUpperCabinet(mesh, variant >= 2);
  return mesh;
}

function addCounterCarcass(mesh: ModelMesh): void {
  mesh.box(-0.5, 0, -0.5, 0.5, 0.1, 0.3, handleColour);
  addWoodwork(mesh, [-0.485, 0.1, -0.5], [0.485, 0.955, 0.34], 0.5);
  for (const side of bothSides) addWoodwork(mesh, [0.485 * side, 0.1, -0.5], [0.5 * side, 0.955, frontZ], 0.96);
  addWoodwork(mesh, [-0.485, 0.1, 0.34], [0.485, 0.125, frontZ], 0.9);
}

function addDrawerOverDoor(mesh: ModelMesh, side: number, knobX: number): void {
  addDrawer(mesh, bayX * side, 0.755, 0.935, 0.005);
  addPanelFront(mesh, bayX * side, 0.13, 0.74, frontZ);
  addKnob(mesh, knobX * side, 0.66, frontZ + frontThickness);
}

/** The handle sits `handleRise` above the drawer's middle. */
function addDrawer(mesh: ModelMesh, x: number, y0: number, y1: number, handleRise: number): void {
  addPanelFront(mesh, x, y0, y1, frontZ, 0.035);
  addBarHandle(mesh, x, (y0 + y1) / 2 + handleRise, frontZ + 0.028);
}

/** The planks take the colours in turn, and the nosing the last of them. */
function addCounterTop(mesh: ModelMesh, colours: readonly string[]): void {
  for (let plank = 0; plank < plankEdges.length - 1; plank++) {
    mesh.box(-0.5, 0.955, plankEdges[plank], 0.5, 1, plankEdges[plank + 1], asColour(colours[plank % colours.length]));
  }
  addAxisPrism(mesh, nosing, "x", -0.5, 0.5, colours[colours.length - 1]);
}
