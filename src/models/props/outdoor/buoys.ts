// Buoys and floats. Those afloat stand in the cell above the water; the others hang on a wall or lie on the quay.
import { twoPi } from "../../../core/math";
import { ModelMesh, type ModelTable } from "../../../core/model-mesh";
import { valueNoise3 } from "../../../core/noise";
import { type Vec3, vecAdd, vecAddScaled } from "../../../core/vec";
import {
  type Matrix3,
  matApply3,
  matMul3,
  pointAround,
  polarPoint,
  rotationX,
  rotationY,
  rotationZ,
} from "../../kit/frames";
import { addConeBetween, addRod, addSmoothLathe, type Profile } from "../../kit/lofted";
import { addPlaced, mottle, recolourMesh } from "../../kit/mesh-edits";
import { sampleAlong } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addBall, addUvEllipsoid } from "../../kit/primitives";
import { type Colour, mixColours, normalShade, shadeColour } from "../../kit/shading";
import { clothWhite, darkMetal, darkRope, darkWood, lightSteel, paleWood, rope, twine } from "./materials";
import { addCord, addTorusBand } from "./shapes";

/**
 * Builds buoys that float, hang or lie ashore, mostly from a few shared pieces: a channel hull, a
 * light, a mooring ball and a lobster float. Those afloat are modelled around a fixed waterline
 * and finish with a pass that rusts and stains the completed mesh by height, so whatever is added
 * must come before it. The hung ones end their ropes on a nail's head or a peg at the wall. The
 * builders are function declarations, so this table can name them ahead of their code, while the
 * constants below are read only once a builder runs.
 */
export const buoyModels: ModelTable = {
  buoy_can: buildCanBuoy,
  buoy_nun: buildNunBuoy,
  buoy_mooring: buildMooringBuoy,
  buoy_lobster: buildLobsterBuoy,
  lifebuoy: buildLifebuoy,
  floats_hung: buildHungFloats,
  lobsters_hung: buildHungLobsterFloats,
  buoy_ground: buildGroundedBuoy,
  buoy_post: buildPostFloat,
};

/**
 * The water's surface in the model's own height, a little below the cell's floor. The weathering
 * measures from here, so the floating models have to be placed to suit it.
 */
const waterline = -0.115;
const green = "#3f6b4e";
const yellow = "#d2ae58";
const offWhite = "#e6dfcc";
const wetIron = "#3a3532";

function buildCanBuoy(): ModelMesh {
  const mesh = channelHull(green);
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, 0, [[0.31, 0.06], [0.31, 0.96], [0.295, 1], [0.25, 1.015], [0.001, 1.015]], 20, green);
  // Three struts lean inward from radius 0.22 on the lid to 0.05 at height 1.27. They end inside
  // the lamp's base, which starts at 1.26 with a radius of 0.075.
  for (let strut = 0; strut < 3; strut++) {
    const angle = 0.5 + (twoPi * strut) / 3;
    addConeBetween(mesh, polarPoint(angle, 0.22, 1), polarPoint(angle, 0.05, 1.27), 0.014, 0.012, 5, darkMetal);
  }
  addLight(mesh, 1.26, "#5fae6e");
  // The second argument only shifts the noise. Each floating buoy passes a different one, so their
  // streaks do not match.
  return buoyWeathering(mesh, 1);
}

function buildNunBuoy(): ModelMesh {
  const red = "#a3412f";
  const mesh = channelHull(red);
  // biome-ignore format: table
  const cone: Profile = [
    [0.31, 0.06], [0.31, 0.42], [0.27, 0.56], [0.17, 0.8], [0.08, 0.98], [0.035, 1.04], [0.001, 1.045],
  ];
  addSmoothLathe(mesh, 0, 0, cone, 20, red);
  // The rod starts inside the tip of the cone and ends 0.01 above the lamp's underside, so it
  // joins the two.
  addRod(mesh, [0, 1, 0], [0, 1.2, 0], 0.03, 8, darkMetal);
  addLight(mesh, 1.19, "#d0584a");
  return buoyWeathering(mesh, 3);
}

/**
 * The part that both channel buoys share: a wide float across the waterline, a stem down to -0.8
 * and a bent length trailing from its end. It returns the mesh without weathering, because the
 * caller still has to add its upper body, which starts at 0.06, below the hull's top at 0.09.
 */
function channelHull(colour: Colour): ModelMesh {
  const mesh = new ModelMesh();
  // biome-ignore format: table
  const hull: Profile = [
    [0.001, -0.4], [0.2, -0.38], [0.38, -0.29], [0.46, -0.15], [0.47, 0], [0.43, 0.06], [0.33, 0.085], [0.001, 0.09],
  ];
  addSmoothLathe(mesh, 0, 0, hull, 22, colour);
  addConeBetween(mesh, [0, -0.38, 0], [0, -0.8, 0], 0.07, 0.05, 8, wetIron);
  // biome-ignore format: table
  addCord(mesh, [[0, -0.8, 0], [0.1, -0.95, 0.05], [0.25, -1.15, 0.12]], 0.025, 5, wetIron);
  return mesh;
}

/**
 * The profiles count from the lamp's own base, and the placement lifts all three to `y`. Only the
 * middle one, from 0.06 to 0.17, uses the lamp part; the base and the cap are plain metal.
 */
function addLight(mesh: ModelMesh, y: number, colour: Colour): void {
  addPlaced(mesh, null, [0, y, 0], () => {
    // biome-ignore format: table
    addSmoothLathe(mesh, 0, 0, [[0.001, 0], [0.075, 0], [0.075, 0.05], [0.06, 0.06]], 12, darkMetal);
    // biome-ignore format: table
    addSmoothLathe(mesh, 0, 0, [[0.058, 0.06], [0.068, 0.11], [0.058, 0.17]], 12, colour, modelParts.lamp);
    // biome-ignore format: table
    addSmoothLathe(mesh, 0, 0, [[0.06, 0.17], [0.075, 0.19], [0.03, 0.22], [0.001, 0.23]], 12, darkMetal);
  });
}

/**
 * Ball: both radii. Band: radius and height of its edge, then of its face. Post: from, to, radius. Ring: y, both radii.
 */
const mooringBalls = {
  afloat: { ball: [0.3, 0.29], band: [0.292, 0.065, 0.306, 0.05], post: [0.26, 0.4, 0.025], ring: [0.46, 0.05, 0.012] },
  ashore: {
    ball: [0.28, 0.27],
    band: [0.272, 0.06, 0.285, 0.046],
    post: [0.24, 0.36, 0.024],
    ring: [0.41, 0.045, 0.011],
  },
};

function addMooringBall(mesh: ModelMesh, { ball, band, post, ring }: (typeof mooringBalls)["afloat"]): void {
  addUvEllipsoid(mesh, [0, 0, 0], ball[0], ball[1], ball[0], 18, 10, "#e2dccd");
  // The band's edges lie on the ball and its face stands out. Afloat, the ball's radius is about
  // 0.292 at height 0.065, just the edge's radius, and 0.2955 at 0.05, where the face has 0.306. A
  // new ball size needs new band figures, or the stripe sinks in or hovers.
  const [edgeRadius, edgeY, faceRadius, faceY] = band;
  // biome-ignore format: table
  const stripe: Profile = [[edgeRadius, -edgeY], [faceRadius, -faceY], [faceRadius, faceY], [edgeRadius, edgeY]];
  addSmoothLathe(mesh, 0, 0, stripe, 18, "#30466a");
  addRod(mesh, [0, post[0], 0], [0, post[1], 0], post[2], 8, lightSteel);
  // The ring's lowest point has to reach the post's top: 0.46 - 0.05 - 0.012 = 0.398 against 0.4
  // afloat.
  addTorusBand(mesh, [0, ring[0], 0], ring[1], ring[2], 0, twoPi, 12, 6, lightSteel);
}

function buildMooringBuoy(): ModelMesh {
  const mesh = new ModelMesh();
  addPlaced(mesh, null, [0, -0.015, 0], () => addMooringBall(mesh, mooringBalls.afloat));
  // Starts at -0.275, inside the ball, whose underside is at about -0.305 once lowered.
  addRod(mesh, [0, -0.275, 0], [0, -0.8, 0], 0.025, 6, wetIron);
  return buoyWeathering(mesh, 5);
}

function buildLobsterBuoy(): ModelMesh {
  const mesh = new ModelMesh();
  // A float's origin is the bottom of its body, so this depth puts the waterline 0.12 up its side.
  // The line below starts at the spindle's lower end as this tilt leaves it; a new tilt needs a
  // new starting point.
  addFloat(mesh, matMul3(rotationZ(0.32), rotationX(0.12)), [0, -0.235, 0], green, yellow);
  // biome-ignore format: table
  addCord(mesh, [[0.04, -0.365, 0], [0.12, -0.5, 0.05], [0.18, -0.8, 0.1]], 0.008, 4, rope);
  return buoyWeathering(mesh, 7);
}

/** Streaks of rust above the waterline and weed below it. */
function buoyWeathering(mesh: ModelMesh, seed: number): ModelMesh {
  return recolourMesh(mesh, ([x, y, z], normal, colour) => {
    const shade = normalShade(normal[1]);
    const height = y - waterline;
    // The noise changes half as fast with height as across, which draws the mottling out into
    // upright streaks.
    let worn = shadeColour(colour, 0.9 + 0.2 * valueNoise3(6 * x + seed, 3 * y, 6 * z));
    // Depends only on the direction around the axis, so a rusty streak keeps its place from top to
    // bottom. Only noise above 0.6 counts: 0.7 gives a blend of 0.22, and the cap of 0.55 is
    // reached at 0.85.
    const rust = valueNoise3(2.2 * Math.atan2(z, x) + seed, 0.5, 0.3) - 0.6;
    if (rust > 0 && height > 0) worn = mixColours(worn, shadeColour("#6b4834", shade), Math.min(0.55, 2.2 * rust));
    // Weed begins 0.08 above the waterline and thickens over the next 0.1 downward. The blend is
    // 0.68 at the waterline itself and stays at 0.85 from 0.02 below it.
    if (height >= 0.08) return worn;
    return mixColours(worn, shadeColour("#3b4230", shade), 0.85 * Math.min(1, (0.08 - height) / 0.1));
  });
}

function buildLifebuoy(): ModelMesh {
  const mesh = new ModelMesh();
  // The ring's tube has a radius of 0.062, so its back comes to z = -0.494, just clear of the
  // wall.
  const centre: Vec3 = [0, 0.55, -0.432];
  for (let quarter = 0; quarter < 4; quarter++) {
    // The colours change on the diagonals, so the top and bottom quarters are off-white and the
    // two at the sides red-brown.
    const start = Math.PI / 4 + (quarter * Math.PI) / 2;
    addTorusBand(mesh, centre, 0.24, 0.062, start, start + Math.PI / 2, 8, 12, quarter % 2 ? "#b4553c" : offWhite);
    // The rope is tight at both joints and swings out between them, to a reach of 0.345 at the
    // middle, with a drop of 0.03 for its weight. Its ends, at 0.2896, are hidden in the lashings,
    // which reach out to about 0.32.
    const grabRope = sampleAlong(11, (t) => {
      const slack = Math.sin(Math.PI * t);
      const angle = start + (t * Math.PI) / 2;
      const reach = 0.2896 + 0.055 * slack;
      return vecAdd(centre, [reach * Math.cos(angle), reach * Math.sin(angle) - 0.03 * slack, 0.01]);
    });
    addCord(mesh, grabRope, 0.009, 4, rope);
    const outward: Vec3 = [Math.cos(start), Math.sin(start), 0];
    const joint = vecAddScaled(centre, outward, 0.24);
    // A loop around the tube itself, in the plane of the outward direction and z. Its radius of
    // 0.07 leaves the cord resting on the tube's 0.062.
    addCord(
      mesh,
      sampleAlong(11, (t) => pointAround(joint, [outward, [0, 0, 1]], 0.07, twoPi * t)),
      0.01,
      4,
      darkRope,
    );
  }
  addConeBetween(mesh, [0, 0.765, -0.5], [0, 0.78, -0.32], 0.022, 0.02, 6, darkWood);
  addBall(mesh, [0, 0.78, -0.32], 0.032, darkWood);
  return mesh;
}

const glassFloats = [
  { radius: 0.11, colour: "#5d8a76", x: -0.11, y: 0.66 },
  { radius: 0.095, colour: "#7f8f5a", x: 0.12, y: 0.7 },
  { radius: 0.12, colour: "#4f7a86", x: 0, y: 0.44 },
];

function buildHungFloats(): ModelMesh {
  const mesh = new ModelMesh();
  const nail = addNail(mesh, 1);
  for (const { radius, colour, x, y } of glassFloats) {
    // The depth follows from the radius, so that each float's back lies at z = -0.49, close to the
    // wall whatever its size: 0.11 gives a centre at -0.38.
    const centre: Vec3 = [x, y, radius - 0.49];
    addUvEllipsoid(mesh, centre, radius, radius, radius, 16, 9, colour);
    // Three full circles, 60 degrees apart, make six lines of netting from pole to pole. They
    // stand 0.002 off the glass so as not to sink into it.
    for (let meridian = 0; meridian < 3; meridian++) {
      const level = polarPoint((meridian * Math.PI) / 3, 1, 0);
      addCord(
        mesh,
        sampleAlong(17, (t) => pointAround(centre, [level, [0, 1, 0]], radius + 0.002, twoPi * t)),
        0.004,
        3,
        twine,
      );
    }
    // The rope's middle point, drawn toward the wall and 0.02 below halfway in height so that the
    // rope hangs a little slack. For the first float it is at height (0.77 + 1) / 2 - 0.02 =
    // 0.865.
    const bend: Vec3 = [0.4 * x, (y + radius + nail[1]) / 2 - 0.02, 0.4 * centre[2] + 0.6 * nail[2]];
    addCord(mesh, [[x, y + radius, centre[2]], bend, nail], 0.007, 4, rope);
  }
  return mesh;
}

function buildHungLobsterFloats(): ModelMesh {
  const mesh = new ModelMesh();
  const nail = addNail(mesh, 0.98);
  // biome-ignore format: table
  for (const [side, turn] of [[-1, 0.22], [1, -0.18]]) {
    const position: Vec3 = [0.11 * side, 0.82, -0.38];
    // Half a turn puts the body below `position` and the spindle's short end on top. The small
    // extra turns have opposite signs, so the two floats lean toward each other at the bottom.
    const upsideDown = matMul3(rotationZ(Math.PI + turn), rotationX(0.08));
    addFloat(mesh, upsideDown, position, clothWhite, offWhite, modelParts.tinted);
    // Sends a point on the short end of the spindle through the same rotation and shift as the
    // float, so the rope stays tied to it when the angles change.
    const knot = vecAdd(position, matApply3(upsideDown, [0, -0.05, 0]));
    addCord(mesh, [knot, [0.05 * side, 0.93, -0.43], nail], 0.007, 4, rope);
  }
  return mesh;
}

/** Returns its head, where ropes end. */
function addNail(mesh: ModelMesh, y: number): Vec3 {
  addRod(mesh, [0, y, -0.5], [0, y, -0.47], 0.008, 5, darkMetal);
  return [0, y, -0.47];
}

function buildGroundedBuoy(): ModelMesh {
  const mesh = new ModelMesh();
  addPlaced(mesh, matMul3(rotationY(0.6), rotationZ(1.1)), [-0.08, 0.25, -0.05], () =>
    addMooringBall(mesh, mooringBalls.ashore),
  );
  // The tilt lays the float on its side and the turn about y then only sets its heading. Its
  // centre line is at 0.1, equal to its greatest radius, so it rests on the ground.
  addFloat(mesh, matMul3(rotationY(0.8), rotationZ(Math.PI / 2 - 0.05)), [0.25, 0.1, 0.22], green, yellow);
  // biome-ignore format: table
  const line: Vec3[] = [
    [-0.36, 0.3, 0], [-0.42, 0.1, 0.14], [-0.36, 0.02, 0.3], [-0.17, 0.02, 0.41], [0.05, 0.02, 0.4],
  ];
  addCord(mesh, line, 0.016, 5, rope);
  // Plain mottling in place of the waterline's rust and weed, since this one lies ashore.
  return mottle(mesh, 7, 0.86, 0.18);
}

function buildPostFloat(): ModelMesh {
  const mesh = new ModelMesh();
  // At this height the spindle's lower end, 0.13 below the body, passes just through the cell's
  // floor.
  addFloat(mesh, null, [0, 0.12, 0], clothWhite, offWhite, modelParts.tinted);
  return mesh;
}

// biome-ignore format: table
const floatProfile: Profile = [
  [0.001, 0], [0.06, 0.012], [0.093, 0.06], [0.1, 0.13], [0.093, 0.2], [0.062, 0.26], [0.001, 0.275],
];

/** A lobster-pot float on its spindle. `part` is that of the lower colour. */
function addFloat(
  mesh: ModelMesh,
  rotation: Matrix3 | null,
  position: Vec3,
  lower: Colour,
  upper: Colour,
  part = 0,
): void {
  // Both halves come from one profile and share its fifth point, at radius 0.093 and height 0.2,
  // so the colours meet without a gap. If points are added to the profile, both slices have to be
  // moved alike. The spindle runs through the whole body and sticks out at either end.
  addPlaced(mesh, rotation, position, () => {
    addSmoothLathe(mesh, 0, 0, floatProfile.slice(0, 5), 14, lower, part);
    addSmoothLathe(mesh, 0, 0, floatProfile.slice(4), 14, upper);
    addConeBetween(mesh, [0, -0.13, 0], [0, 0.42, 0], 0.016, 0.014, 6, paleWood);
  });
}
