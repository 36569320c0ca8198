// What the snowcat and the dozer share: crawler tracks and a curved pushing blade.
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import type { Vec2 } from "../../kit/frames";
import { loftRings, noCaps } from "../../kit/loft";
import { addAxisPrism, addStrap } from "../../kit/lofted";
import { listOf, polygonOnAxis, sampleAlong } from "../../kit/outlines";
import { type Colour, shadeColour } from "../../kit/shading";
import { addCrossBar, addSoftBox } from "../kit/panels";

export interface TrackBelt {
  /** The two wheels that it runs round. */
  zFront: number;
  zRear: number;
  axleY: number;
  /** Of its inner face. */
  radius: number;
  width: number;
  /** With the cleats. */
  thickness: number;
  /** About how far apart the cleats are. */
  cleat: number;
  beltColour: Colour;
  cleatColour: Colour;
}

export const across: Vec3 = [1, 0, 0];
const halfCleatLength = 0.022;

export function addTrackBelt(mesh: ModelMesh, x: number, belt: TrackBelt): void {
  const { width, thickness } = belt;
  const turn = Math.PI * belt.radius;
  const halfLoop = turn + belt.zFront - belt.zRear;
  const addPiece = (distances: readonly number[], depth: number, colour: Colour, isBelt: boolean) => {
    const places = distances.map((distance) => placeOnBelt(x, belt, distance));
    const points = places.map((place) => place.point);
    const ups = places.map((place) => place.outward);
    addStrap(mesh, points, ups, across, isBelt ? width : width + 0.01, depth, colour, 0, isBelt, false);
  };
  const bends = [0, halfLoop].flatMap((start) => sampleAlong(9, (t) => start + t * turn));
  addPiece(bends, 0.55 * thickness, belt.beltColour, true);
  const cleats = Math.round((2 * halfLoop) / belt.cleat);
  for (const middle of listOf(cleats, (k) => ((k + 0.5) * 2 * halfLoop) / cleats)) {
    addPiece([middle - halfCleatLength, middle + halfCleatLength], thickness, belt.cleatColour, false);
  }
}

/** The place on the inner face at a distance from the top of the front wheel, going forward and down. */
function placeOnBelt(x: number, { zFront, zRear, axleY, radius }: TrackBelt, distance: number) {
  const turn = Math.PI * radius;
  const halfLoop = turn + zFront - zRear;
  // The second half of the loop is the first one turned over.
  const sign = distance < halfLoop ? 1 : -1;
  const along = distance < halfLoop ? distance : distance - halfLoop;
  const angle = Math.min(along, turn) / radius;
  const outward: Vec3 = [0, sign * Math.cos(angle), sign * Math.sin(angle)];
  const axleZ = (sign > 0 ? zFront : zRear) - sign * Math.max(0, along - turn);
  const point: Vec3 = [x, axleY + radius * outward[1], axleZ + radius * outward[2]];
  return { point, outward };
}

const bladeThickness = 0.06;

/** Returns the back of the blade at half its height, where the push arms end. */
export function addBlade(
  mesh: ModelMesh,
  halfWidth: number,
  zFront: number,
  yBottom: number,
  height: number,
  colour: Colour,
  edgeColour: Colour,
): { zBack: number; yc: number } {
  const radius = 0.62 * height;
  const halfAngle = Math.asin(height / (2 * radius));
  const yc = yBottom + height / 2;
  const arc = (reach: number) =>
    sampleAlong(13, (t): Vec2 => {
      const angle = halfAngle * (2 * t - 1);
      return [zFront + radius - reach * Math.cos(angle), yc + reach * Math.sin(angle)];
    });
  const face = arc(radius);
  const back = arc(radius + bladeThickness);
  const [foot, top] = [face[0], face[face.length - 1]];

  const section = [...face, ...[...back].reverse()];
  const ends = [-halfWidth, halfWidth];
  loftRings(
    mesh,
    ends.map((x) => polygonOnAxis(section, "x", x)),
    colour,
    0,
    noCaps,
  );
  for (const x of ends) addAxisPrism(mesh, [...back, top, foot], "x", x - 0.03, x + 0.03, shadeColour(colour, 0.92));
  addSoftBox(mesh, [-halfWidth, yBottom, foot[0] - 0.04, halfWidth, yBottom + 0.1, foot[0] + 0.03], 0.015, edgeColour);
  addCrossBar(mesh, halfWidth, top[1] + 0.02, top[0] - 0.04, 0.045, shadeColour(colour, 0.95));
  return { zBack: zFront - bladeThickness, yc };
}
