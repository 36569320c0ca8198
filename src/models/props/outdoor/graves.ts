// Six weathered headstones, and the kerb of the grave in front of one.
import type { Rgb } from "../../../core/colour";
import { lerp, twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { valueNoise3, valueNoiseOctave } from "../../../core/noise";
import type { Vec3 } from "../../../core/vec";
import { bothSides, matMul3, rotationX, rotationZ, type Vec2 } from "../../kit/frames";
import { loftRings, noCaps } from "../../kit/loft";
import { addTube } from "../../kit/lofted";
import { addPlaced, recolourMesh } from "../../kit/mesh-edits";
import { type Outline, polygonOnAxis, roundedRectOutline, sampleAlong } from "../../kit/outlines";
import { type Colour, mixColours, normalShade, shadeColour } from "../../kit/shading";
import { addBevelBox, addSmoothGrid, addTorusBand } from "./shapes";

/**
 * The position in this list is the headstone's type, so reordering it changes both the shape and
 * the weathering that a type gets. The last stone has twice the moss of the others.
 */
const headstones = [
  { stone: "#8e8c86", moss: 0.55, add: addArchedStone },
  { stone: "#77777a", moss: 0.55, add: addPointedStone },
  { stone: "#9a948a", moss: 0.55, add: addRingedCross },
  { stone: "#6f6c68", moss: 0.55, add: addShoulderedStone },
  { stone: "#85837f", moss: 0.55, add: addObelisk },
  { stone: "#545a62", moss: 1.1, add: addLeaningStone },
];

/**
 * Takes a type from 0 to 5; past the end of the list the destructuring throws. The weathering
 * recolours what is already in the mesh, so the shape has to be added first. The seeds run 3, 10,
 * 17 and so on, alternately odd and even, which alternates the lichen colour from one type to the
 * next.
 */
export function buildHeadstone(type: number): ModelMesh {
  const mesh = new ModelMesh();
  const { stone, moss, add } = headstones[type];
  add(mesh, stone);
  return recolourMesh(mesh, stoneWeathering(7 * type + 3, moss));
}

export function buildGraveKerb(): ModelMesh {
  const mesh = new ModelMesh();
  const stone = "#8a8883";
  for (const side of bothSides) addBevelBox(mesh, [0.32 * side, -0.04, 0.12], [0.4 * side, 0.09, 1.78], 0.015, stone);
  addBevelBox(mesh, [-0.32, -0.04, 1.7], [0.32, 0.09, 1.78], 0.015, stone);
  return recolourMesh(mesh, stoneWeathering(11, 0.9));
}

/**
 * The slab stands 0.02 deep in its plinth and peaks at 0.06 + 0.75 = 0.81. The line uses the same
 * curve without that lift, so it peaks 0.06 below the edge. The factor 1.2715 squeezes the whole
 * arch into the narrower line: 0.22 * 1.2715 is just under 0.28.
 */
function addArchedStone(mesh: ModelMesh, stone: Colour): void {
  const top = (x: number) => 0.6 + 0.15 * arch(x / 0.28);
  addBlock(mesh, 0.36, -0.05, 0.08, 0.12, shadeColour(stone, 0.92));
  addPlaced(mesh, null, [0, 0.06, 0], () => addShapedSlab(mesh, top, 0.56, 0.1, 0.018, stone));
  const line = sampleAlong(17, (t): Vec2 => [lerp(-0.22, 0.22, t), top(1.2715 * lerp(-0.22, 0.22, t))]);
  addIncisedLine(mesh, line, 0.052, shadeColour(stone, 0.6));
}

function addPointedStone(mesh: ModelMesh, stone: Colour): void {
  // The clamp matters for the line below, whose ends reach 0.18 * 1.3889 = 0.250002, a hair past
  // 0.25. Without it the square root would give NaN there.
  const top = (x: number) => 0.62 + 0.27 * Math.sqrt(Math.max(0, 1 - Math.abs(x / 0.25)));
  addPlaced(mesh, null, [0, -0.04, 0], () => addShapedSlab(mesh, top, 0.5, 0.13, 0.02, stone));
  const line = sampleAlong(17, (t): Vec2 => [lerp(-0.18, 0.18, t), top(1.3889 * lerp(-0.18, 0.18, t)) - 0.12]);
  addIncisedLine(mesh, line, 0.067, shadeColour(stone, 0.6));
}

function addRingedCross(mesh: ModelMesh, stone: Colour): void {
  addBlock(mesh, 0.3, -0.05, 0.14, 0.17, shadeColour(stone, 0.94));
  addBlock(mesh, 0.21, 0.13, 0.26, 0.12, stone);
  addBlock(mesh, 0.065, 0.25, 1.22, 0.05, stone);
  // The arms are 0.002 shallower than the shaft on either face, so the two surfaces don't coincide
  // where they cross. The ring is centred on the arms' mid-height, 0.925.
  addBlock(mesh, 0.27, 0.86, 0.99, 0.048, stone);
  addTorusBand(mesh, [0, 0.925, 0], 0.165, 0.024, 0, twoPi, 24, 8, stone);
}

function addShoulderedStone(mesh: ModelMesh, stone: Colour): void {
  // Sloping shoulders with an arch only 0.126 to either side of the middle: 0.6 at the edges, 0.79
  // at the centre. The slab gets 14 columns instead of 10 to follow the narrow arch.
  const top = (x: number) => 0.6 + 0.06 * (1 - Math.abs(x / 0.3)) + 0.13 * arch(x / 0.3 / 0.42);
  addBlock(mesh, 0.38, -0.05, 0.07, 0.12, shadeColour(stone, 0.92));
  addPlaced(mesh, null, [0, 0.05, 0], () => addShapedSlab(mesh, top, 0.6, 0.11, 0.018, stone, 14));
}

function addObelisk(mesh: ModelMesh, stone: Colour): void {
  addBlock(mesh, 0.22, -0.05, 0.3, 0.22, stone);
  addBlock(mesh, 0.25, 0.29, 0.36, 0.25, shadeColour(stone, 1.05));
  // biome-ignore format: table
  const shaft = [[0.15, 0.36], [0.135, 0.6], [0.1, 1.12], [0.06, 1.18], [0.002, 1.27]];
  const rings = shaft.map(([half, y]) => {
    // The corner radius shrinks with the shaft, since 0.02 would not fit the tip: a half width of
    // 0.002 gets a radius of 0.001. Each ring keeps the same number of points, and the tip is
    // small enough to need no cap.
    const corner = Math.min(0.02, half / 2);
    return polygonOnAxis(roundedRectOutline(-half, -half, half, half, corner, corner, 2), "y", y);
  });
  loftRings(mesh, rings, stone, 0, noCaps);
}

function addLeaningStone(mesh: ModelMesh, stone: Colour): void {
  const top = (x: number) => 0.5 + 0.08 * arch(x / 0.24) - 0.03 * Math.max(0, x - 0.1);
  const lean = matMul3(rotationZ(0.07), rotationX(-0.14));
  // Sunk by 0.07, because tilting lifts a lower corner by about 0.24 * 0.07 + 0.025 * 0.14 = 0.02,
  // which would otherwise show above the ground.
  addPlaced(mesh, lean, [0, -0.07, 0], () => addShapedSlab(mesh, top, 0.48, 0.05, 0.012, stone));
}

/** A half circle over -1 to 1, and 0 outside. */
function arch(x: number): number {
  return Math.sqrt(Math.max(0, 1 - x * x));
}

function addBlock(mesh: ModelMesh, halfWidth: number, y0: number, y1: number, halfDepth: number, colour: Colour): void {
  addBevelBox(mesh, [-halfWidth, y0, -halfDepth], [halfWidth, y1, halfDepth], 0.014, colour);
}

/** A bevelled slab on y = 0 whose upper edge follows `top`. Its faces are grids, to carry the weathering. */
function addShapedSlab(
  mesh: ModelMesh,
  top: (x: number) => number,
  width: number,
  thickness: number,
  bevel: number,
  colour: Colour,
  nu = 10,
  nv = 10,
): void {
  // The inset narrows the sides and lowers the top but leaves the foot at y = 0. The height is
  // read at the full-width x, so matching points of two outlines differ by exactly the inset. For
  // the arched stone, u = 0 and v = 1 give (-0.28, 0.6) without inset and (-0.262, 0.582) with
  // 0.018.
  const facePoint = (u: number, v: number, inset: number): Vec2 => [
    (u - 0.5) * (width - 2 * inset),
    v * (top((u - 0.5) * width) - inset),
  ];
  for (const side of bothSides) {
    addSmoothGrid(mesh, (u, v) => [...facePoint(u, v, bevel), (side * thickness) / 2], nu, nv, colour, 0, side < 0);
  }
  // Runs up the left side, over the top and down the right. The rings are lofted point to point,
  // so they must agree in count and order, and the top uses the same columns as the face grids so
  // that the edges meet.
  const ring = (inset: number, z: number) => {
    const overTheTop = sampleAlong(nu + 1, (u) => facePoint(u, 1, inset));
    const upSide = (u: number) => [0, 0.25, 0.5].map((v) => facePoint(u, v, inset));
    return polygonOnAxis([...upSide(0), ...overTheTop, ...upSide(1).reverse()], "z", z);
  };
  const half = thickness / 2;
  loftRings(
    mesh,
    [ring(bevel, half), ring(0, half - bevel), ring(0, bevel - half), ring(bevel, -half)],
    colour,
    0,
    noCaps,
  );
}

function addIncisedLine(mesh: ModelMesh, points: Outline, z: number, colour: Colour): void {
  addTube(mesh, polygonOnAxis(points, "z", z), 0.009, 5, colour);
}

/** Speckle, dark blotches, lichen on what faces up, and moss at the foot. */
function stoneWeathering(seed: number, moss = 0.5): (position: Vec3, normal: Vec3, colour: Rgb) => Rgb {
  const lichen = seed % 2 === 1 ? "#9a9658" : "#a8864e";
  return ([x, y, z], normal, colour) => {
    const shade = normalShade(normal[1]);
    const grain = 0.14 * (valueNoiseOctave(47 * x + seed, 47 * y, 47 * z) - 0.5);
    const speckle = 0.8 + 0.32 * valueNoise3(9 * x + seed, 9 * y, 9 * z - seed) + grain;
    // The height is held constant here, so a dark blotch runs down the stone as a streak.
    const blotch = 1 - 0.54 * Math.max(0, valueNoise3(13 * x + seed, 2.1, 13 * z) - 0.55);
    let weathered = shadeColour(colour, speckle * blotch);
    // Facing straight up lowers the noise needed for lichen from 0.6 to 0.48. At a noise of 0.55 a
    // level surface is mixed by 3 * 0.07 = 0.21, and an upright one not at all.
    const growth = valueNoise3(6 * x - seed, 6 * y + 3, 6 * z) - 0.6 + 0.12 * Math.max(0, normal[1]);
    if (growth > 0) weathered = mixColours(weathered, shadeColour(lichen, shade), Math.min(0.5, 3 * growth));
    if (y >= 0.28) return weathered;
    // Fades to nothing at 0.28, so the early return above leaves no seam. Halfway up, at 0.14,
    // with moss 0.55 and noise 0.8, damp is 0.22 and the mix 0.33.
    const damp = (1 - y / 0.28) * moss * valueNoise3(11 * x, 11 * y + seed, 11 * z);
    return mixColours(weathered, shadeColour("#4c5730", shade), Math.min(0.8, 1.5 * damp));
  };
}
