// What the heavy trucks have in common: a cab, a frame, a grille, a bumper and wheels, to which each adds its body.
import { ModelMesh } from "../../../core/model-mesh";
import { bothSides } from "../../kit/frames";
import { addAxisPrism } from "../../kit/lofted";
import type { Colour } from "../../kit/shading";
import { blackTrim } from "../kit/colours";
import { addBumper, type BumperShape } from "../kit/fittings";
import { addCrossBar, addSoftBox, type Box, panelOutline, spacedFrom } from "../kit/panels";
import { addWheel } from "../kit/wheel";
import { addTruckCab, type TruckCab } from "./cab";

export interface TruckChassis {
  cab: TruckCab;
  frame: Box;
  grille: { box: Box; corners: readonly [bottom: number, top: number]; colour: Colour };
  /** The bars across the grille: the lowest at `y`, then every `step` below `top`. */
  bars: { y: number; step: number; top: number; radius: number; colour: Colour };
  bumper: BumperShape;
  bumperColour: Colour;
  wheels: TruckWheels;
}

interface TruckWheels {
  radius: number;
  width: number;
  frontZ: number;
  /** Every rear axle has twin wheels. */
  rearZ: readonly number[];
  x: readonly [front: number, rearOuter: number, rearInner: number];
  rimColour?: Colour;
}

export function buildTruckChassis({ cab, frame, grille, bars, bumper, bumperColour, wheels }: TruckChassis): ModelMesh {
  const mesh = new ModelMesh();
  mesh.reserve(40_000);
  addTruckCab(mesh, cab);
  addSoftBox(mesh, frame, 0.04, blackTrim);
  const [x0, y0, z0, x1, y1, z1] = grille.box;
  addAxisPrism(mesh, panelOutline([x0, y0, x1, y1], ...grille.corners), "z", z0, z1, grille.colour);
  for (const y of spacedFrom(bars.y, bars.step, bars.top)) {
    addCrossBar(mesh, x1 - 0.04, y, z1 + 0.005, bars.radius, bars.colour);
  }
  addBumper(mesh, bumper, bumperColour);
  addTruckWheels(mesh, wheels);
  return mesh;
}

function addTruckWheels(mesh: ModelMesh, { radius, width, frontZ, rearZ, x, rimColour }: TruckWheels): void {
  const [front, outer, inner] = x;
  for (const side of bothSides) {
    addWheel(mesh, [side * front, radius, frontZ], side, radius, width, "truck", true, rimColour);
    for (const z of rearZ) {
      addWheel(mesh, [side * outer, radius, z], side, radius, width, "truck", false, rimColour);
      addWheel(mesh, [side * inner, radius, z], side, radius, width, "dual");
    }
  }
}
