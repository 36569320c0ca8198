// Of camp sites and back yards: the fire ring, the picnic table, the grill and the propane tank.
import { twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { valueNoise3 } from "../../../core/noise";
import { bothSides, polarPoint, type Vec2 } from "../../kit/frames";
import { firstCap, noCaps } from "../../kit/loft";
import {
  addAxisLathe,
  addAxisPrism,
  addConeBetween,
  addLoftEllipsoid,
  addRod,
  addSmoothLathe,
  type Profile,
} from "../../kit/lofted";
import { recolourMesh } from "../../kit/mesh-edits";
import { type Outline, sampleAlong } from "../../kit/outlines";
import { addAxisCylinder } from "../../kit/primitives";
import { mixColours, shadeColour } from "../../kit/shading";
import { jitter, parkMillerRng } from "../../kit/variety";
import { darkWood, lightSteel } from "./materials";
import { addBevelBox } from "./shapes";

/** Stones round a bed of ash; flames are particles. */
export function buildFireRing(): ModelMesh {
  const mesh = new ModelMesh();
  // The fixed seed gives the same ring on each build. Stones and twigs draw from one sequence, so
  // adding, removing or reordering a draw changes everything after it.
  const random = parkMillerRng(41);
  for (let stone = 0; stone < 12; stone++) {
    const angle = (twoPi * stone) / 12 + jitter(random, 0.12);
    const reach = 0.55 + jitter(random, 0.03);
    const colour = shadeColour([1, 0.97, 0.92], 0.13 + 0.1 * random());
    const halfHeight = 0.075 + 0.04 * random();
    // The centre sits lower than the half height, which beds the stone in the ground: a half
    // height of 0.1 puts the centre at 0.075 and the underside at -0.025.
    const centre = polarPoint(angle, reach, 0.75 * halfHeight);
    // Three bumps round each stone, turned by the stone's number so that neighbours don't match.
    const lumps = (around: number) => 1 + 0.12 * Math.sin(3 * around + stone);
    addLoftEllipsoid(mesh, centre, 0.11 + 0.03 * random(), halfHeight, 0.1 + 0.03 * random(), 9, colour, 0, lumps);
  }
  // biome-ignore format: table
  const ash: Profile = [[0.5, 0], [0.42, 0.035], [0.2, 0.05], [0.001, 0.055]];
  addSmoothLathe(mesh, 0, 0, ash, 18, "#5b5753", 0, noCaps, (angle) => 1 + 0.05 * Math.sin(5 * angle));
  for (let log = 0; log < 3; log++) {
    const angle = 0.4 + (twoPi * log) / 3;
    // The negative radius carries the inner, raised end 0.05 past the centre, so the three logs
    // cross over one another.
    addConeBetween(mesh, polarPoint(angle, 0.32, 0.06), polarPoint(angle, -0.05, 0.13), 0.05, 0.04, 7, "#2a2320");
  }
  for (let twig = 0; twig < 4; twig++) {
    const angle = twoPi * random();
    const tip = polarPoint(angle, 0.28 + 0.12 * random(), 0.05);
    addConeBetween(mesh, polarPoint(angle, 0.1, 0.075), tip, 0.014, 0.01, 4, "#3b2c22");
  }
  return mesh;
}

/** Two cells long toward +z. */
export function buildPicnicTable(): ModelMesh {
  const mesh = new ModelMesh();
  const random = parkMillerRng(23);
  // Draws a new tone at each call, so it is called once a board.
  const plank = () => mixColours("#9c8564", "#857055", random());
  const frame = "#7f6a4f";
  for (let k = 0; k < 5; k++) {
    // Boards 0.166 wide at a spacing of 0.18 leave gaps of 0.014. Like the seats and trestles,
    // they are centred on z = 0.5, the middle of the two cells.
    const x = -0.36 + 0.18 * k;
    addBevelBox(mesh, [x - 0.083, 0.72, -0.42], [x + 0.083, 0.76, 1.42], 0.012, plank());
  }
  for (const x of [-0.62, -0.77, 0.62, 0.77])
    addBevelBox(mesh, [x - 0.07, 0.405, -0.38], [x + 0.07, 0.44, 1.38], 0.012, plank());
  for (const z of [-0.12, 1.12]) {
    for (const side of bothSides) addRod(mesh, [0.2 * side, 0.72, z], [0.72 * side, 0, z], 0.035, 6, frame);
    // The tops of the two crossbars, 0.405 and 0.72, are the undersides of the seats and of the
    // table top; change them together.
    mesh.box(-0.9, 0.33, z - 0.025, 0.9, 0.405, z + 0.025, frame);
    mesh.box(-0.42, 0.65, z - 0.025, 0.42, 0.72, z + 0.025, frame);
    // The sign tilts each brace toward the middle of the table: from z = -0.12 it rises to 0.13,
    // and from 1.12 to 0.87.
    addRod(mesh, [0, 0.36, z], [0, 0.66, z + 0.25 * Math.sign(0.5 - z)], 0.025, 6, frame);
  }
  return mesh;
}

export function buildGrill(): ModelMesh {
  const mesh = new ModelMesh();
  const enamel = "#24262a";
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, 0, [[0, 0.46], [0.11, 0.48], [0.21, 0.55], [0.27, 0.64], [0.29, 0.72]], 18, enamel);
  // biome-ignore format: table
  const lid: Profile = [[0.298, 0.715], [0.295, 0.75], [0.26, 0.85], [0.18, 0.94], [0.08, 0.985], [0, 0.995]];
  // The lid starts 0.005 below the bowl's rim and 0.008 outside it, so it overlaps the rim and
  // hides the joint.
  addSmoothLathe(mesh, 0, 0, lid, 18, enamel, 0, firstCap);
  addAxisCylinder(mesh, "y", [0, 0], 0.985, 1.005, 0.045, 10, lightSteel);
  // The handle stands clear of the lid's slope.
  addRod(mesh, [-0.08, 0.99, 0.15], [0.08, 0.99, 0.15], 0.014, 6, darkWood);
  // The brackets start just under the lid's surface, which is about 0.96 high at this distance
  // from the axis.
  for (const x of [-0.06, 0.06]) addRod(mesh, [x, 0.955, 0.12], [x, 0.99, 0.15], 0.006, 4, lightSteel);
  for (let leg = 0; leg < 3; leg++) {
    const angle = Math.PI / 2 + (twoPi * leg) / 3;
    // The first leg reaches the ground. The other two stop at 0.06, near the centre of wheels
    // whose radius of 0.07 equals their centre height, so that they touch y = 0.
    const foot = polarPoint(angle, 0.3, leg === 0 ? 0 : 0.06);
    addRod(mesh, polarPoint(angle, 0.2, 0.57), foot, 0.015, 6, lightSteel);
    if (leg > 0) addAxisCylinder(mesh, "x", [0.07, foot[2]], foot[0] - 0.02, foot[0] + 0.02, 0.07, 12, "#1e1f20");
  }
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, 0, [[0.12, 0.25], [0.2, 0.3], [0.19, 0.3], [0.001, 0.265]], 14, lightSteel, 0, firstCap);
  return mesh;
}

/** Two cells long toward +z. */
export function buildPropaneTank(): ModelMesh {
  const mesh = new ModelMesh();
  const paint = "#e4e2da";
  const end = sampleAlong(
    4,
    (t): Vec2 => [0.4 * Math.cos((t * Math.PI) / 2), 0.65 + 0.4 * Math.sin((t * Math.PI) / 2)],
  );
  // The quarter curve runs from radius 0.4 at 0.65 out to the tip at 1.05. Mirrored and reversed
  // in front of itself, it gives one continuous profile from -1.05 to 1.05, with the straight
  // barrel between the halves. Both tips close to a radius of practically 0, so no caps are
  // needed.
  const profile = [...end.map(([radius, along]): Vec2 => [radius, -along]).reverse(), ...end];
  addAxisLathe(mesh, [0, 0.62, 0.5], [0, 0, 1], profile, 20, paint, 0, noCaps);
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, 0.5, [[0.14, 0.98], [0.14, 1.14], [0.1, 1.2], [0.001, 1.22]], 12, paint);
  // Recolours all that is in the mesh so far, so the fitting and saddles come after it to keep
  // their plain colours. Below 0.42 the brown shows only where the noise passes 0.5: 0.75 mixes in
  // 0.2.
  recolourMesh(mesh, ([x, y, z], _, colour) => {
    const noise = valueNoise3(6 * x, 6 * y, 6 * z);
    return y < 0.42
      ? mixColours(colour, "#8a6a4e", 0.8 * Math.max(0, noise - 0.5))
      : shadeColour(colour, 0.92 + 0.1 * noise);
  });
  addAxisCylinder(mesh, "y", [0, 0.75], 1, 1.06, 0.04, 10, lightSteel);
  // biome-ignore format: table
  const saddle: Outline = [[-0.3, 0], [0.3, 0], [0.26, 0.28], [-0.26, 0.28]];
  // The saddles reach 0.28 and the tank's underside is at 0.22, so the tank rests sunk 0.06 into
  // them.
  for (const z of [0, 1]) addAxisPrism(mesh, saddle, "z", z - 0.05, z + 0.05, "#8a8c8e");
  return mesh;
}
