// A road wheel. Its vertices carry its centre, so that the model shader can roll and steer it.
import { twoPi } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { lastCap, noCaps } from "../../kit/loft";
import { addAxisLathe, addConeBetween, type Profile } from "../../kit/lofted";
import { listOf } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addPolygon, type Colour } from "../../kit/shading";
import { blackTrim, fixedFinish, rubber, silver, steel, tyreBlack, underbody } from "./colours";
import { loftGrid } from "./grid-loft";

/** "white" is a hubcap in a whitewall tyre; "dual" is the inner wheel of a truck's pair. */
export type RimStyle = "cap" | "white" | "steel" | "alloy" | "truck" | "dual";

/** Draws about a wheel's axle. Depths are measured outward from the tyre's outer face. */
interface Axle {
  readonly mesh: ModelMesh;
  /** Points away from the vehicle. */
  readonly outward: Vec3;
  at(radius: number, angle: number, depth: number): Vec3;
  /** A turned surface that is seen from outside only, be it hollow, flat or domed. */
  lathe(profile: Profile, colour: Colour, segments?: number): void;
}

const wheelSegments = 18;

/** `side` is the outward direction along x. The wheel rolls true only if `y` equals its radius. */
export function addWheel(
  mesh: ModelMesh,
  [x, y, z]: Vec3,
  side: number,
  radius: number,
  width: number,
  rim: RimStyle = "cap",
  front = false,
  rimColour?: Colour,
): void {
  const from = mesh.count;
  const face = x + (side * width) / 2;
  const outward: Vec3 = [side, 0, 0];
  const axle: Axle = {
    mesh,
    outward,
    at: (reach, angle, depth) => [face + side * depth, y + reach * Math.sin(angle), z + reach * Math.cos(angle)],
    lathe(profile, colour, segments = wheelSegments) {
      const rings = profile.map(([reach, depth]) =>
        anglesAround(segments).map((angle) => axle.at(reach, angle, depth)),
      );
      const finish = fixedFinish(colour);
      loftGrid(mesh, rings, () => finish, { closed: true, hint: () => outward });
    },
  };
  const heavy = rim === "truck" || rim === "dual";
  const rimRadius = radius * (heavy ? 0.66 : 0.64);
  const colour = rimColour ?? (heavy || rim === "steel" ? steel() : silver);

  addTyre(axle, radius, rimRadius, width);
  // biome-ignore format: table
  if (rim === "white") axle.lathe([[0.86 * radius, 0.003], [1.08 * rimRadius, 0.003]], "#ecebe4", 20);
  if (rim === "alloy") addAlloyRim(axle, rimRadius, colour);
  else if (heavy) addTruckRim(axle, rimRadius, colour);
  else if (rim === "steel") addSteelRim(axle, rimRadius, colour);
  else addCappedRim(axle, rimRadius, colour);
  // biome-ignore format: table
  addAxisLathe(mesh, axle.at(0, 0, 0.02 - width), [-side, 0, 0], [[rimRadius, 0], [0, 0.01]], wheelSegments, underbody);

  const { part } = mesh;
  for (let at = 4 * from; at < part.length; at += 4) {
    part[at] = front ? modelParts.steeredWheel : modelParts.wheel;
    part[at + 1] = y;
    part[at + 2] = z;
    part[at + 3] = x;
  }
}

function addTyre({ mesh, outward, at }: Axle, radius: number, rimRadius: number, width: number): void {
  // biome-ignore format: table
  const profile: Profile = [
    [rimRadius, 0], [0.86 * radius, 0], [0.96 * radius, 0.07 * width], [radius, 0.25 * width],
    [radius, 0.75 * width], [0.96 * radius, 0.93 * width], [0.86 * radius, width], [rimRadius, width],
  ];
  addAxisLathe(mesh, at(0, 0, -width), outward, profile, wheelSegments, tyreBlack, 0, noCaps);
  for (const angle of anglesAround(14)) {
    const end = (share: number) => at(radius + 0.004, angle, -share * width);
    addConeBetween(mesh, end(0.84), end(0.16), 0.014, 0.014, 3, rubber, 0, noCaps);
  }
}

function addAlloyRim(axle: Axle, radius: number, colour: Colour): void {
  addDish(axle, 1.02 * radius, 0.86 * radius, 0.03, colour);
  addDisc(axle, 0.88 * radius, -0.06, blackTrim);
  for (const angle of anglesAround(5, 0.3)) {
    const root = axle.at(0.22 * radius, angle, -0.02);
    addConeBetween(axle.mesh, root, axle.at(0.86 * radius, angle, -0.03), 0.028, 0.02, 6, colour, 0, noCaps);
  }
  addBoss(axle, 0.26 * radius, -0.06, 0.012, colour);
}

function addCappedRim(axle: Axle, radius: number, colour: Colour): void {
  addDish(axle, 1.03 * radius, 0.42 * radius, 0.035, colour);
  // biome-ignore format: table
  axle.lathe([[0.84 * radius, -0.012], [0.68 * radius, 0.012], [0.35 * radius, 0.028], [0, 0.032]], silver);
}

function addSteelRim(axle: Axle, radius: number, colour: Colour): void {
  const recess = 0.035;
  addDish(axle, 1.03 * radius, 0.42 * radius, recess, colour);
  addDisc(axle, 0.42 * radius, -recess, colour);
  addBoss(axle, 0.3 * radius, -recess, 0.005, silver);
  for (const angle of anglesAround(6)) addStud(axle, 0.66 * radius, angle, 0.09 * radius, -0.026, -0.014, blackTrim);
}

function addTruckRim(axle: Axle, radius: number, colour: Colour): void {
  const recess = 0.07;
  addDish(axle, 1.03 * radius, 0.42 * radius, recess, colour);
  addDisc(axle, 0.42 * radius, -recess, colour);
  addBoss(axle, 0.3 * radius, -recess, 0.01, steel(0.8));
  for (const angle of anglesAround(8)) addStud(axle, 0.36 * radius, angle, 0.022, -recess, -0.035, steel(0.7));
}

function addDish(axle: Axle, outerRadius: number, innerRadius: number, recess: number, colour: Colour): void {
  // biome-ignore format: table
  axle.lathe([[outerRadius, 0.002], [innerRadius, -recess]], colour);
}

function addDisc(axle: Axle, radius: number, depth: number, colour: Colour): void {
  const corners = anglesAround(wheelSegments).map((angle) => axle.at(radius, angle, depth));
  addPolygon(axle.mesh, corners, axle.outward, colour);
}

/** A hub that rises from the middle of the rim. */
function addBoss({ mesh, at }: Axle, radius: number, foot: number, top: number, colour: Colour): void {
  addConeBetween(mesh, at(0, 0, foot), at(0, 0, top), radius, 0.8 * radius, 10, colour, 0, lastCap);
}

/** A nut or a hole at `reach` from the axle. */
function addStud(axle: Axle, reach: number, angle: number, size: number, foot: number, top: number, colour: Colour) {
  addConeBetween(axle.mesh, axle.at(reach, angle, foot), axle.at(reach, angle, top), size, size, 6, colour, 0, lastCap);
}

function anglesAround(count: number, first = 0): number[] {
  return listOf(count, (k) => first + (twoPi * k) / count);
}
