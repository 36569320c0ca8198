// The ice shanty: red boards on skids under a tin roof, with its door standing open. `iceShantyLayout` has its measures.

import type { Rgb } from "../../../core/colour";
import { colourLuma, mixRgb, scaleRgb } from "../../../core/colour";
import { iceShantyLayout, shantyRoofHeight } from "../../../core/fish/winter-layout";
import { lerp, smoothstep, twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { valueNoise3 } from "../../../core/noise";
import type { Vec3 } from "../../../core/vec";
import { vecNormalize } from "../../../core/vec";
import { bothSides, rotationY } from "../../kit/frames";
import { loftRings } from "../../kit/loft";
import { addAxisPrism, addBoard, addRoundedBox, addTube } from "../../kit/lofted";
import { appendMesh, recolourMesh } from "../../kit/mesh-edits";
import type { Outline } from "../../kit/outlines";
import { listOf, resampleOutline, roundedRectOutline, sampleAlong } from "../../kit/outlines";
import { addCornerBox } from "../../kit/primitives";
import { addPolygon, addVertex, asColour, normalShade, quadCorners, shadeColour } from "../../kit/shading";
import { addShantyFittings, addShantyGlows, shantyColours } from "./shanty-fittings";

const { w, d, wall, door, doorH, floor } = iceShantyLayout;
const { red, batten, trim, plank, darkWood, tin } = shantyColours;

/**
 * The order matters. Weathering recolours the whole mesh, so the door and the fittings must be in
 * it by then, and the glowing parts must follow or they would be recoloured too.
 */
export function buildIceShanty(): ModelMesh {
  const mesh = new ModelMesh();
  addSkidsAndFloor(mesh);
  addWalls(mesh);
  addBattens(mesh);
  addTrim(mesh);
  addCorrugatedRoof(mesh);
  addShantyFittings(mesh);
  // The door is built with its hinge at the origin, so it turns about the hinge first, by some 112
  // degrees, and is then moved to the doorway's edge.
  appendMesh(mesh, buildDoor(), rotationY(-1.95), [door[0], 0, d]);
  recolourMesh(mesh, weathered);
  addShantyGlows(mesh);
  return mesh;
}

// biome-ignore format: table
const skidOutline: Outline = [[-1.3, 0], [1.12, 0], [1.25, 0.04], [1.33, 0.14], [1.28, 0.14], [1.21, 0.075], [1.1, 0.05], [-1.3, 0.05]];

function addSkidsAndFloor(mesh: ModelMesh): void {
  for (const x of [-0.82, 0.82]) {
    // One piece between each pair of points across it: the whole is too hollow for one pair of end faces.
    for (let k = 0; k < 3; k++) {
      // The outline runs out along the bottom and back along the top, so point k lies opposite
      // point 7 - k. The pieces use points 0, 1, 6, 7, then 1, 2, 5, 6, then 2, 3, 4, 5.
      const piece = [skidOutline[k], skidOutline[k + 1], skidOutline[6 - k], skidOutline[7 - k]];
      addAxisPrism(mesh, piece, "x", x - 0.045, x + 0.045, darkWood);
    }
  }
  // Each board stops 0.002 short of its 0.3 share at both ends, which leaves dark seams 0.004
  // wide.
  for (let board = 0; board < 8; board++) {
    const z = -d + 0.3 * board;
    addRoundedBox(
      mesh,
      -w + 0.005,
      0,
      z + 0.002,
      w - 0.005,
      floor,
      z + 0.298,
      shadeColour(plank, board % 2 ? 0.92 : 1),
      0.01,
    );
  }
}

function addWalls(mesh: ModelMesh): void {
  /** Up to the roof, with points all over it for the weather to show on. */
  const addWall = (x0: number, z0: number, x1: number, z1: number, foot = 0.04) => {
    // The plan gets a point about every 0.3, because the weathering colours vertices and a wall
    // with corners alone would show no patches.
    const plan = resampleOutline(roundedRectOutline(x0, z0, x1, z1, 0), 0.3);
    // Walls from the ground get seven courses. A piece whose foot is at 1 or higher, such as a
    // short one over a door, makes do with two. The top follows the roof at each point's own z. It
    // stops at 0.01 above the roof line, just under the tin, whose underside dips to 0.03 - 0.014
    // - 0.005 = 0.011.
    const courses = sampleAlong(foot < 1 ? 7 : 2, (t) =>
      plan.map(([x, z]): Vec3 => [x, lerp(foot, shantyRoofHeight(z) + 0.01, t), z]),
    );
    loftRings(mesh, courses, red);
  };
  // The front and back walls take the full width and the side walls fit between them, so no two
  // walls fill the same corner. The front is in three pieces round the doorway, the last of them
  // above it.
  addWall(-w, -d, w, -d + wall);
  addWall(-w, -d + wall, -w + wall, d - wall);
  addWall(w - wall, -d + wall, w, d - wall);
  addWall(-w, d - wall, door[0], d);
  addWall(door[1], d - wall, w, d);
  addWall(door[0], d - wall, door[1], d, doorH);
}

function addBattens(mesh: ModelMesh): void {
  const half = 0.022;
  // The second corner may lie on the lower side of the first, as on the back wall, where z runs
  // from -d to -d - 0.014. The top is level, at the roof's height at `z0`.
  const addBatten = (x0: number, z0: number, x1: number, z1: number) =>
    addCornerBox(mesh, [x0, 0.04, z0], [x1, shantyRoofHeight(z0), z1], batten);
  for (let k = 0; k < 6; k++) {
    const x = -0.75 + 0.3 * k;
    addBatten(x - half, -d, x + half, -d - 0.014);
    // A batten on the front is left out if it comes within 0.04 of the doorway. One slightly
    // further off may run under the door's frame, which stands further out and covers it.
    if (x + half < door[0] - 0.04 || x - half > door[1] + 0.04) addBatten(x - half, d, x + half, d + 0.014);
  }
  for (let k = 1; k < 8; k++) {
    const z = -d + 0.3 * k;
    addBatten(-w, z - half, -w - 0.014, z + half);
    // The window is in this wall only. A batten just past 0.42 has its near edge at 0.398, clear
    // of the sill, which ends at 0.39.
    if (Math.abs(z) > 0.42) addBatten(w, z - half, w + 0.014, z + half);
  }
}

/** The corner boards, and the frames of the doorway and of the window in the +x wall. */
function addTrim(mesh: ModelMesh): void {
  for (const side of bothSides) {
    for (const end of bothSides) {
      const top = shantyRoofHeight(end * d);
      addRoundedBox(mesh, side * (w - 0.06), 0.035, end * (d - 0.06), side * (w + 0.02), top, end * (d + 0.02), trim);
    }
    // Side -1 takes the doorway's left edge and side 1 its right. Multiplying the width by `side`
    // lays the board away from the opening, so the doorway keeps its full width.
    const jamb = door[side < 0 ? 0 : 1];
    addRoundedBox(mesh, jamb, 0.04, d + 0.001, jamb + 0.07 * side, doorH, d + 0.022, trim);
  }
  addRoundedBox(mesh, door[0] - 0.07, doorH, d + 0.001, door[1] + 0.07, doorH + 0.07, d + 0.022, trim);

  // The frame goes right through the wall and stands 0.016 out on both faces, 0.01 beyond the
  // glowing panes.
  const [inside, outside] = [w - wall - 0.016, w + 0.016];
  for (const z of [-0.36, 0.3]) mesh.box(inside, 1.12, z, outside, 1.52, z + 0.06, trim);
  for (const y of [1.06, 1.52]) mesh.box(inside, y, -0.36, outside, y + 0.06, 0.36, trim);
  // The two glazing bars are 0.002 and 0.004 shallower than the frame, so that no faces share a
  // plane and flicker where the pieces cross.
  mesh.box(inside + 0.002, 1.12, -0.012, outside - 0.002, 1.52, 0.012, trim);
  mesh.box(inside + 0.004, 1.308, -0.3, outside - 0.004, 1.332, 0.3, trim);
  addRoundedBox(mesh, w, 1.035, -0.39, w + 0.06, 1.065, 0.39, trim);
}

const roof = { halfWidth: 1.12, halfDepth: 1.34, waveLength: 0.076, waveHeight: 0.014 };

function addCorrugatedRoof(mesh: ModelMesh): void {
  const { halfWidth, halfDepth, waveLength, waveHeight } = roof;
  const frequency = twoPi / waveLength;
  // The rise over one unit of z stands for the whole roof in the normals below, which holds only
  // while the roof is a single even slope.
  const slope = shantyRoofHeight(1) - shantyRoofHeight(0);
  // Six strips to a wave are enough to look round. With these measures 2.24 / 0.01267 is 176.8, so
  // there are 177.
  const strips = Math.ceil((2 * halfWidth) / (waveLength / 6));
  const colour = asColour(tin);
  for (let strip = 0; strip < strips; strip++) {
    // The corners go round the strip: left and right at the back, then right and left at the
    // front.
    const corners = listOf(4, (corner): Vec3 => {
      const x = lerp(-halfWidth, halfWidth, (strip + (corner === 1 || corner === 2 ? 1 : 0)) / strips);
      const z = corner < 2 ? -halfDepth : halfDepth;
      return [x, shantyRoofHeight(z) + 0.03 + waveHeight * Math.sin(frequency * x), z];
    });
    for (const corner of quadCorners) {
      const wave = frequency * corners[corner][0];
      // The normal comes from the wave's own slope and not from the flat strip. Neighbouring
      // strips therefore agree at their shared edge and the tin looks curved.
      const normal = vecNormalize([-waveHeight * frequency * Math.cos(wave), 1, -slope]);
      addVertex(mesh, corners[corner], normal, colour, 0, normalShade(normal[1]) * (0.92 + 0.12 * Math.sin(wave + 1)));
    }
    // A second face 0.005 lower, turned down and darker, is the ceiling seen from inside.
    addPolygon(
      mesh,
      corners.map(([x, y, z]): Vec3 => [x, y - 0.005, z]),
      [0, -1, 0],
      colour,
      0,
      0.6,
    );
  }
  // A board across each end hides the wavy edge of the tin.
  for (const end of bothSides) {
    const y = shantyRoofHeight(end * halfDepth);
    addRoundedBox(
      mesh,
      -halfWidth,
      y - 0.07,
      end * (halfDepth - 0.035),
      halfWidth,
      y + 0.02,
      end * (halfDepth - 0.005),
      trim,
    );
  }
}

/** Hinged at the origin and reaching toward +x. */
function buildDoor(): ModelMesh {
  const mesh = new ModelMesh();
  const board = (door[1] - door[0]) / 4;
  for (let k = 0; k < 4; k++) {
    addRoundedBox(
      mesh,
      k * board,
      floor,
      0,
      (k + 1) * board,
      doorH - 0.02,
      0.035,
      shadeColour(red, k % 2 ? 0.94 : 1),
      0.006,
    );
  }
  // The rails reach 0.001 into the boards so that no gap opens between them. The diagonal brace
  // below runs from one rail to the other.
  for (const y of [0.3, 1.58]) addRoundedBox(mesh, 0.03, y, -0.02, 0.77, y + 0.1, 0.001, trim);
  addBoard(mesh, [0.13, 0.37], [0.75, 1.57], 0.08, -0.017, 0.001, trim);
  // biome-ignore format: table
  for (const [root, out] of [[0.03, 0.075], [0.005, -0.04]]) {
    // The pairs above give one handle on each face: each starts inside the boards and bows out, to
    // 0.075 on one side and -0.04 on the other.
    addTube(mesh, [[0.72, 0.95, root], [0.72, 0.97, out], [0.72, 1.07, out], [0.72, 1.09, root]], 0.008, 5, shantyColours.iron);
  }
  return mesh;
}

/** Faded patches on the paint, streaks of rust on the tin, and a little unevenness on all but the whitest. */
function weathered([x, y, z]: Vec3, _: Vec3, colour: Rgb): Rgb {
  const luma = colourLuma(colour);
  // Pale trim and strong bright colours leave here unchanged.
  if (luma > 0.75 || colour[0] > 0.9) return colour;
  const paint = asColour(red);
  const metal = asColour(tin);
  const noise = valueNoise3(3.1 * x + 1, 2.2 * y, 3.1 * z);
  // Paint is recognised by closeness to `red`, so a vertex that its shading has darkened too far
  // misses this test and gets only the slight unevenness at the end. The battens' darker red does
  // so too.
  if (Math.abs(colour[0] - paint[0]) < 0.06 && Math.abs(colour[1] - paint[1]) < 0.05) {
    // The faded colour is scaled by how bright this vertex is beside plain paint. The patch thus
    // keeps the shading already in the colour. At most 70% of it is mixed in.
    return mixRgb(colour, shadeColour("#b9a58a", (0.9 * luma) / colourLuma(paint)), 0.7 * smoothstep(0.66, 0.8, noise));
  }
  if (Math.abs(colour[0] - metal[0]) < 0.08 && Math.abs(colour[2] - metal[2]) < 0.08) {
    // This noise varies about eleven times faster with height than along the walls, which pulls
    // the rust out into long level streaks.
    const rust = 0.55 * smoothstep(0.55, 0.75, valueNoise3(0.8 * x + 7, 9 * y, 0.8 * z));
    return mixRgb(colour, shadeColour("#8a5a3a", luma / colourLuma(metal)), rust);
  }
  return scaleRgb(colour, 0.92 + 0.16 * noise);
}
