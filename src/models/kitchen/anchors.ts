// Where the kitchen's loose and moving things sit, in the frame of the stove, fridge or pantry that they belong to.
import type { Vec3 } from "../../core/vec";

/** In the finished stove, whose base has been raised. */
export const stoveParts = {
  /** The oven door's hinge. */
  door: [0, 0.39, 0.34],
  /** The middle of the dial on the shut door. */
  needle: [0.2, 0.845, 0.383],
  pan: [-0.22, 1.005, 0.12],
  lid: [0.21, 1.13, 0.12],
  /** The surface of the soup. */
  pot: [0.21, 1.09, 0.12],
  /** Its z gives way to how far the rack is pulled out. */
  rack: [0.2, 0.52, 0],
} as const satisfies Record<string, Vec3>;

/** The needle points up at 0, and a positive angle turns it to the left. */
export const ovenNeedleAngles = { cold: 2.2, hot: -2.2 };

export const fridgeHeight = { tall: 1.86, small: 0.94 };

/** The hinge, at the cabinet's right front corner. */
export const fridgeDoorSpot: Vec3 = [0.44, 0, 0.3];

/** Where food stands in the tall fridge. */
export const fridgeShelfSpots = {
  bowl: [-0.19, 0.472, -0.1],
  meat: [0.19, 0.472, -0.1],
  pot: [-0.19, 0.806, -0.1],
  pie: [0.19, 0.806, -0.1],
  milk: [-0.19, 1.106, -0.1],
  cheese: [0.19, 1.106, -0.1],
} as const satisfies Record<string, Vec3>;

/** The tops of the shelves, lowest first. */
export const pantryShelfHeights = [0.12, 0.7, 1.28];

/** Where each staple's sack stands; its z is -0.03. */
export const pantryBins = {
  potato: { x: -0.215, shelf: 0 },
  wheat: { x: 0.215, shelf: 0 },
  corn: { x: -0.215, shelf: 1 },
  bean: { x: 0.215, shelf: 1 },
  flour: { x: -0.215, shelf: 2 },
};
