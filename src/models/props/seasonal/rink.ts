// What stands round the skating rink: posts, the strings of lights between them, and the barrel to warm one's hands at.

import type { Rgb } from "../../../core/colour";
import { mixRgb, palette } from "../../../core/colour";
import { rinkBulbHeight } from "../../../core/fish/winter-layout";
import { lerp, pickWrapped, smoothstep, twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { valueNoise3 } from "../../../core/noise";
import type { Vec3 } from "../../../core/vec";
import { vecAdd, vecLerp } from "../../../core/vec";
import type { Vec2 } from "../../kit/frames";
import { polarPoint } from "../../kit/frames";
import { bothCaps, firstCap, lastCap, noCaps } from "../../kit/loft";
import type { Profile } from "../../kit/lofted";
import { addLoftEllipsoid, addRod, addRoundedBox, addSmoothLathe, addTube } from "../../kit/lofted";
import { appendMesh, recolourMesh } from "../../kit/mesh-edits";
import type { RingShape } from "../../kit/outlines";
import { sampleAlong } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addAxisCylinder, addUvEllipsoid } from "../../kit/primitives";
import type { Colour } from "../../kit/shading";
import { mixColours, normalShade, shadeColour } from "../../kit/shading";
import { snowColours } from "./snow";

const { glow } = modelParts;
const cableBlack = "#1c1c1c";

/**
 * Half of the eight are the same warm white. The order matters, since neighbouring bulbs on a
 * string take neighbouring colours.
 */
const rinkBulbColours = palette("#ffd9a0 #ffd9a0 #ff5a4a #ffd9a0 #5ad06a #ffd9a0 #4a8aff #ffb04a");

export function buildRinkPost(): ModelMesh {
  const mesh = new ModelMesh();
  const wood = "#9c7a52";
  // The post starts 0.1 below the ground. Its nine rings give the blotches of the recolouring
  // below vertices to show on along the height.
  const shaft = sampleAlong(9, (t): Vec2 => [lerp(0.075, 0.062, t), lerp(-0.1, 2.75, t)]);
  addSmoothLathe(mesh, 0, 0, shaft, 10, wood, 0, bothCaps);
  addRoundedBox(mesh, -0.03, 2.57, -0.22, 0.03, 2.63, 0.22, wood, 0.01);
  // Only the shaft and the crossbar are in the mesh yet. The hooks and the snow at the foot come
  // later and so stay free of the wood's stains.
  recolourMesh(mesh, ([x, y, z], _, colour) =>
    mixColours(colour, "#6a5038", 0.7 * smoothstep(0.5, 0.75, valueNoise3(5 * x, 1.5 * y, 5 * z))),
  );
  for (const z of [-0.18, 0.18]) {
    // biome-ignore format: table
    addTube(mesh, [[0, 2.58, z], [0, 2.54, z], [0.012, 2.53, z], [0.024, 2.545, z]], 0.005, 4, cableBlack);
  }
  // biome-ignore format: table
  const drift: Profile = [[0.2, -0.05], [0.17, 0.05], [0.12, 0.12], [0.075, 0.16]];
  // The sine swells the heap by up to 15% in three places, so that it isn't a perfect cone. Its
  // lower edge is 0.05 underground and needs no cap.
  addSmoothLathe(mesh, 0, 0, drift, 12, snowColours.lit, 0, lastCap, (angle) => 1 + 0.15 * Math.sin(3 * angle));
  return mesh;
}

/** How far a bulb's middle hangs below its cable. */
const bulbDrop = 0.08;

/** A string for each pair of posts. The posts are measured from the rink's centre, which is the mesh's origin. */
export function buildRinkLights(posts: readonly Vec3[], pairs: readonly (readonly [number, number])[]): ModelMesh {
  const mesh = new ModelMesh();
  // One model is built for each colour and then copied to every bulb that uses it.
  const bulbModels = rinkBulbColours.map(buildBulb);
  for (const [first, second] of pairs) {
    const [from, to] = [posts[first], posts[second]];
    // The span is measured on the ground plan, so a difference in height between the posts does
    // not count.
    const span = Math.hypot(to[0] - from[0], to[2] - from[2]);
    // This spaces the bulbs about 0.5 m apart. A span of 8 m gives 16 steps and 15 bulbs; one of 2
    // m would give 4 steps, is raised to 8, and has 7 bulbs 0.25 m apart.
    const steps = Math.max(8, Math.round(span / 0.5));
    // `rinkBulbHeight` is the height of a bulb's middle, so the cable runs `bulbDrop` above it.
    // `buildBulb` takes the same distance off again, which keeps the glass where the layout says.
    const cableAt = (along: number) => vecAdd(vecLerp(from, to, along), [0, rinkBulbHeight(span, along) + bulbDrop, 0]);
    // Two cable segments to a step put a point of the tube at every bulb, so no bulb hangs beside
    // a straight piece that cuts the curve short.
    addTube(mesh, sampleAlong(2 * steps + 1, cableAt), 0.006, 4, cableBlack);
    // Bulbs 0 and `steps` would sit at the posts, so both are left out. The shift by three times
    // the first post's index starts strings from different posts on different colours.
    for (let bulb = 1; bulb < steps; bulb++) {
      appendMesh(mesh, pickWrapped(bulbModels, bulb + 3 * first), null, cableAt(bulb / steps));
    }
  }
  return mesh;
}

/** With its socket, hanging from the origin. */
function buildBulb(colour: Rgb): ModelMesh {
  const mesh = new ModelMesh();
  addAxisCylinder(mesh, "y", [0, 0], -0.04, 0, 0.012, 4, cableBlack, 0, noCaps);
  addUvEllipsoid(mesh, [0, -bulbDrop, 0], 0.028, 0.045, 0.028, 6, 4, colour, glow);
  return mesh;
}

/** Up over the two hoops and the rolled rim, and down inside to the embers. */
// biome-ignore format: table
const drumProfile: Profile = [
  [0.29, 0], [0.29, 0.1], [0.29, 0.2], [0.302, 0.215], [0.29, 0.23], [0.29, 0.33], [0.29, 0.43], [0.29, 0.53],
  [0.29, 0.62], [0.302, 0.635], [0.29, 0.65], [0.29, 0.75], [0.29, 0.855], [0.3, 0.868], [0.29, 0.88], [0.278, 0.868],
  [0.278, 0.74],
];

export function buildBurnBarrel(): ModelMesh {
  const mesh = new ModelMesh();
  // The dents fade in between heights 0.6 and 0.85, leaving the lower drum round. They change the
  // radius by at most 1.2%.
  const dented: RingShape = (angle, y) => 1 + 0.012 * Math.sin(3 * angle + 1) * smoothstep(0.6, 0.85, y);
  addSmoothLathe(mesh, 0, 0, drumProfile, 24, "#6e3d22", 0, firstCap, dented);
  // Successive lumps are 2.39 radians apart, near the golden angle, which avoids visible rows.
  // Their distance cycles through 0.06, 0.105, 0.15 and 0.195, so with a half-width of 0.05 they
  // stay inside the drum's wall at 0.278.
  const addLump = (lump: number, colour: Colour, part: number) =>
    addLoftEllipsoid(
      mesh,
      polarPoint(2.39 * lump, 0.06 + 0.045 * (lump % 4), 0.775),
      0.05,
      0.03,
      0.045,
      7,
      colour,
      part,
    );
  for (let lump = 0; lump < 14; lump++) if (lump % 3 !== 0) addLump(lump, "#3a2a22", 0);
  // Drum and dark lumps rust here. Embers and holes are added afterwards so that they keep their
  // glow colours. The rust colour is shaded by the normal because it replaces a colour that
  // already carries its shading.
  recolourMesh(mesh, ([x, y, z], normal, colour) => {
    const rust = 0.8 * smoothstep(0.45, 0.7, valueNoise3(8 * x + 2, 8 * y, 8 * z));
    return mixRgb(colour, shadeColour("#3d2416", normalShade(normal[1])), rust);
  });

  for (let lump = 0; lump < 14; lump += 3) addLump(lump, "#ffb04a", glow);
  // The disc's radius of 0.282 lies between the inner wall at 0.278 and the outer at 0.29, so its
  // edge is hidden in the metal. The lumps, centred at 0.775, poke through it.
  addAxisCylinder(mesh, "y", [0, 0], 0.75, 0.76, 0.282, 24, "#ff7a20", glow, lastCap);
  // The holes are glowing studs that stand 0.004 out of the wall. The second row is turned by half
  // a step, 20 degrees, to fall between those of the first.
  [0.1, 0.18].forEach((y, row) => {
    for (let hole = 0; hole < 9; hole++) {
      const angle = (twoPi * (hole + row / 2)) / 9;
      addRod(mesh, polarPoint(angle, 0.28, y), polarPoint(angle, 0.294, y), 0.022, 8, "#ff9a3a", glow);
    }
  });
  return mesh;
}

/** Five tongues of flame, standing on y = 0. */
export function buildBarrelFire(): ModelMesh {
  const mesh = new ModelMesh();
  for (let tongue = 0; tongue < 5; tongue++) {
    const base = polarPoint((tongue / 5) * twoPi + 0.4, tongue % 2 ? 0.13 : 0.07, 0);
    // Each tip leans halfway in toward the axis. The heights run 0.2, 0.28, 0.36, 0.2, 0.28.
    const tip: Vec3 = [base[0] / 2 + 0.03 * Math.sin(tongue), 0.2 + 0.08 * (tongue % 3), base[2] / 2];
    const path = sampleAlong(6, (t) => vecAdd(vecLerp(base, tip, t), [0.02 * Math.sin(5 * t + tongue), 0, 0]));
    // The radius falls from 0.054 at the base to 0.004 at point 5. The added 0.004 keeps the tip
    // from shrinking to nothing.
    const radius = (point: number) => 0.05 * (1 - point / 5) ** 0.8 + 0.004;
    addTube(mesh, path, radius, 7, mixColours("#ffd24a", "#ff6a1a", tongue / 5), glow);
  }
  return mesh;
}
