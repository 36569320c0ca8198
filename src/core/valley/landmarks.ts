// Where the harbour, the hiking trail and the wind turbines lie, for those who build them and those who visit them.

import type { PathPose, Point } from "../geometry";
import type { Vec3 } from "../vec";
import { townProjects } from "./buildings";
import { layoutOffsetZ, valleyPath, valleyPoint, worldDims } from "./dimensions";

// biome-ignore format: table
export const harbourLayout = {
  /** The z of the quay's edge. */
  quayZ: 652 + layoutOffsetZ,
  pierDeckY: worldDims.SEA + 1,
  basinFloorY: worldDims.SEA - 5,
  /** The seaward end of each pier. */
  pierHeads: valleyPath([[498, 678], [512, 686], [526, 684], [538, 682]]),
  breakwater: valleyPath([[557, 648], [557, 672], [554, 688], [546, 697], [532, 702]]),
  /** Cells this near to the breakwater's line stay land. */
  breakwaterHalfWidth: 2.2,
};

function berth(x: number, z: number, yaw: number): PathPose {
  return [...valleyPoint(x, z), yaw];
}

/** Where the moored boats lie. */
// biome-ignore format: table
export const harbourBerths: readonly PathPose[] = [
  berth(502.5, 668.5, 0), berth(508.5, 676.5, Math.PI), berth(516.5, 668.5, 0), berth(521.5, 676.5, Math.PI),
  berth(530.5, 666.5, 0), berth(535.5, 674.5, Math.PI), berth(542.5, 672.5, 0), berth(526.5, 690.5, Math.PI / 2),
];

/** The loop through the national park; it ends where it begins. */
// biome-ignore format: table
export const hikingTrail: readonly Point[] = valleyPath([
  [236, 540], [244, 548], [252, 556], [252, 566], [244, 582], [226, 592], [212, 598], [196, 588], [176, 580],
  [156, 574], [138, 568], [122, 564], [104, 574], [96, 592], [100, 612], [116, 626], [140, 632], [168, 634],
  [196, 632], [224, 630], [252, 626], [272, 616], [280, 600], [276, 584], [266, 568], [262, 556], [248, 546],
  [236, 540],
]);

export type Viewpoint = [x: number, y: number, z: number, name: string];

function viewpoint(valleyX: number, y: number, valleyZ: number, name: string): Viewpoint {
  const [x, z] = valleyPoint(valleyX, valleyZ);
  return [x, y, z, name];
}

/** The heights are only the plan's guess: each deck is laid one block above the trail, wherever that runs. */
export const trailViewpoints: readonly Viewpoint[] = [
  viewpoint(252, 72, 566, "Eagle Rock"),
  viewpoint(212, 80, 598, "Hollow Ridge"),
  viewpoint(122, 80, 564, "Cedar Knob"),
];

/** Where the rotors turn: in front of the top of each tower of the wind farm. */
export function windTurbineHubs(world: { surfaceY(x: number, z: number): number }): Vec3[] {
  return townProjects.wind_farm.turbines.map(([x, z]) => [x + 0.5, world.surfaceY(x, z) + 0.5, z - 1.2]);
}

/** The point in the town that the camera circles behind the title. */
export const titleFocus: Vec3 = [valleyPoint(200, 230)[0], 60, valleyPoint(200, 230)[1]];
