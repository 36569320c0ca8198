// Bales of hay, and the stacks of four that fill a cell.
import { colourLuma } from "../../../core/colour";
import { lerp, smoothstep } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { valueNoiseOctave } from "../../../core/noise";
import { type Vec3, vecAddScaled, vecNormalize } from "../../../core/vec";
import { bothSides, matApply3, rotationY } from "../../kit/frames";
import { bothCaps, loftRings, noCaps } from "../../kit/loft";
import { addConeBetween, addTube } from "../../kit/lofted";
import { appendMesh, recolourMesh } from "../../kit/mesh-edits";
import { polygonOnAxis, roundedRectOutline } from "../../kit/outlines";
import { type Colour, grey, mixColours, shadeColour } from "../../kit/shading";
import { jitter, parkMillerRng, type Random, randomBetween, randomPick } from "../../kit/variety";

const strawColours = ["#cdb06c", "#c2a560", "#d4bb7c", "#b9a062", "#c8ad70"];

/** Two courses laid crosswise; the lower one runs along x in the even varieties. */
export function buildHayStack(variety: number): ModelMesh {
  // The same variety yields the same stack, because this one seeded generator supplies all the
  // random choices here. Adding, removing or reordering a draw changes the ones after it.
  const mesh = new ModelMesh();
  const random = parkMillerRng(31 + 17 * variety);
  for (const course of [0, 1]) {
    // Variety 0 lays course 0 along x and turns course 1 by 90 degrees; variety 1 does the
    // reverse.
    const heading = ((variety + course) % 2) * (Math.PI / 2);
    for (const side of bothSides) {
      const straw = mixColours(randomPick(random, strawColours), randomPick(random, strawColours), random());
      // With side at -1 or 1, variety 0 gives seeds 101, 103, 106 and 108, so no two bales of a
      // stack share their bumps.
      const bale = buildHayBale(0.965, 0.48, 0.49, 101 + 13 * variety + 5 * course + side + 1, straw);
      const place: Vec3 = [jitter(random, 0.006), 0.495 * course, 0.252 * side + jitter(random, 0.004)];
      // The place turns by the plain heading and the bale by heading plus jitter, so a bale twists
      // about its own middle without swinging out of its place.
      appendMesh(mesh, bale, rotationY(heading + jitter(random, 0.018)), matApply3(rotationY(heading), place));
    }
  }
  return mesh;
}

/** A bale along x, lying on y = 0. */
export function buildHayBale(length: number, depth: number, height: number, seed: number, straw: Colour): ModelMesh {
  const mesh = new ModelMesh();
  const section = roundedRectOutline(-depth / 2, -height / 2, depth / 2, height / 2, 0.07, 0.07, 2);
  const stations = baleStations(length);
  const rings = stations.map(({ x, scale, roughness }) =>
    section.map(([z, y]): Vec3 => {
      // Scales y and z together about the bale's long axis, which lies at half its height. The
      // seed shifts the noise along x, so each seed samples another stretch of it.
      const size = scale * (1 + roughness * (valueNoiseOctave(9 * x + seed, 9 * y, 9 * z) - 0.5));
      return [x, height / 2 + y * size, z * size];
    }),
  );
  // Band k spans stations k and k + 1, so a groove station darkens the bands on both sides of it.
  const inGroove = (band: number) => stations[band].groove || stations[band + 1].groove;
  // Lofted in greys, which then hold the grooves' darkness and the shade for the straw to take over.
  loftRings(mesh, rings, (band) => grey(inGroove(band) ? 0.72 : 1), 0, bothCaps, true);
  // This has to run before the loose straws and the twine are added, or they would be recoloured
  // too.
  recolourMesh(mesh, ([x, y, z], _, shade) => {
    // The noise changes far more slowly along x than across it, which draws the streaks out along
    // the bale.
    const streak = lerp(0.68, 1.22, valueNoiseOctave(7 * x + seed, 45 * y, 45 * z));
    const weathered = 0.6 * smoothstep(0.55, 0.85, valueNoiseOctave(3 * x, 3 * y + seed, 3 * z));
    return shadeColour(mixColours(straw, "#a89a78", weathered), streak * colourLuma(shade));
  });

  const random = parkMillerRng(seed);
  for (let k = 0; k < 18; k++) addLooseStraw(mesh, [length / 2, height, depth / 2], straw, random);
  const loop = roundedRectOutline(-length / 2, 0, length / 2, height, 0.06, 0.06, 2);
  for (const side of bothSides) {
    const points = polygonOnAxis(loop, "z", (side * depth) / 4);
    // Repeating the first point closes the loop, so the tube needs no caps.
    addTube(mesh, [...points, points[0]], 0.0085, 3, "#8e4a30", 0, noCaps);
  }
  return mesh;
}

/** Inset from the bale's end, and scale. */
// biome-ignore format: table
const endTaper = [[0, 0.42], [0.008, 0.74], [0.025, 0.9], [0.06, 0.975]];
const flakes = 6;

/**
 * Stations must run in rising x for the loft. The taper reaches 0.06 in and the first groove
 * starts at length / 6 - 0.016, so a length under about 0.46 would put them out of order.
 */
function baleStations(length: number) {
  const half = length / 2;
  const end = endTaper.map(([inset, scale]) => ({ x: inset - half, scale, roughness: 0.22, groove: false }));
  const stations = [...end];
  for (let joint = 1; joint < flakes; joint++) {
    const x = lerp(-half, half, joint / flakes);
    for (const step of [-1, 0, 1]) {
      stations.push({ x: x + 0.016 * step, scale: step ? 0.985 : 0.93, roughness: 0.09, groove: step === 0 });
    }
  }
  return [...stations, ...end.toReversed().map((station) => ({ ...station, x: -station.x }))];
}

function addLooseStraw(mesh: ModelMesh, [halfLength, height, halfDepth]: Vec3, straw: Colour, random: Random): void {
  const face = random();
  const side = random() < 0.5 ? -1 : 1;
  const root: [number, number, number] = [
    jitter(random, 0.85 * halfLength),
    randomBetween(random, 0.2, 0.8) * height,
    jitter(random, 0.7 * halfDepth),
  ];
  const direction: [number, number, number] = [jitter(random, 1), jitter(random, 1), jitter(random, 1)];
  // Three in ten straws sit on the top, 45 in 100 on the long sides and the rest on the ends. The
  // chosen axis then overrides the root and direction drawn for it.
  const [axis, surface] = face < 0.3 ? [1, height] : face < 0.75 ? [2, halfDepth * side] : [0, halfLength * side];
  // Rooted slightly below the nominal face, so that the straw seems to grow out of the bale.
  root[axis] = 0.97 * surface;
  // A fixed outward part keeps the straw pointing away from the face, and the vector can't be zero
  // when it is normalised.
  direction[axis] = 0.6 * Math.sign(surface);
  const tip = vecAddScaled(root, vecNormalize(direction), randomBetween(random, 0.04, 0.09));
  addConeBetween(mesh, root, tip, 0.004, 0.001, 3, shadeColour(straw, 1.15), 0, noCaps);
}
