// The measures of the ice shanty and the rink's string lights, which their models, their walls and their light share.
import { lerp } from "../math";

/** In the shanty's own frame. Its door is in the +z wall. */
export const iceShantyLayout = {
  /** Half the width and half the depth. */
  w: 1,
  d: 1.2,
  /** The walls' thickness. */
  wall: 0.05,
  /** The doorway's range in x, and its height. */
  door: [-0.42, 0.38],
  doorH: 1.95,
  /** The top of the floor. */
  floor: 0.06,
  /** The x and z of the two fishing holes. */
  holes: [
    [-0.32, 0.12],
    [0.3, 0.42],
  ],
  /** x and z. */
  stove: [0.74, -0.94],
  pipeTop: [0.74, 2.78, -0.94],
  lantern: [-0.8, 1.6, 0.86],
} as const;

/** A shed roof, which rises from the back wall to the door. */
export function shantyRoofHeight(z: number): number {
  return lerp(1.92, 2.17, (z + iceShantyLayout.d) / (2 * iceShantyLayout.d));
}

/** How high a bulb hangs above the rink, at the share `along` of a string whose posts are `span` metres apart. */
export function rinkBulbHeight(span: number, along: number): number {
  return 2.45 - (0.25 + 0.03 * span) * 4 * along * (1 - along);
}

export function rinkLightsOn(hour: number): boolean {
  return hour >= 17 || hour <= 7;
}
