// The wild turkey: a bronze tom with barred wings, a spread fan, and a bare head in blue and red.

import { lerp } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { addPathTube } from "../../kit/body-shapes";
import type { SurfacePoint } from "../../kit/facets";
import { bothSides } from "../../kit/frames";
import type { Colour } from "../../kit/shading";
import { shadeColour } from "../../kit/shading";
import { ell, limb } from "../../kit/surfaces";
import type { Marking } from "./kit/markings";
import { addMarked, darken, isOddStep, recolourTriangles } from "./kit/markings";
import type { SmallStation } from "./kit/pieces";
import { addAnimalEye, addSmallBodyLoft, headMotion, legMotion, poseTransform } from "./kit/pieces";
import type { SheetStyle } from "./kit/thin-sheet";
import { addThinSheet } from "./kit/thin-sheet";

// biome-ignore format: table
const turkeyColours = {
  body: "#4b3626", dark: "#1f1712", bar: "#ddd4c0", beard: "#2c2018", blue: "#8fa8bf", crown: "#dce4ea",
  red: "#b4302a", beak: "#c9b48a", legs: "#b98c7c", neck: "#a5555a", fanTip: "#a8703e",
};
const { body, dark, fanTip } = turkeyColours;

// biome-ignore format: table
const trunk: readonly SmallStation[] = [
  [-0.31, 0.02, 0.5, 0.56], [-0.27, 0.12, 0.41, 0.63], [-0.16, 0.18, 0.35, 0.68], [-0.03, 0.2, 0.32, 0.69],
  [0.09, 0.19, 0.32, 0.68], [0.18, 0.155, 0.36, 0.668], [0.245, 0.09, 0.44, 0.648], [0.278, 0.01, 0.53, 0.6],
];
// biome-ignore format: table
const beardPath: readonly Vec3[] = [[0, 0.6, 0.232], [0, 0.53, 0.258], [0, 0.465, 0.254]];
// biome-ignore format: table
const neckPath: readonly Vec3[] = [[0, 0.62, 0.2], [0, 0.71, 0.262], [0, 0.79, 0.276], [0, 0.86, 0.268]];
// biome-ignore format: table
const snoodPath: readonly Vec3[] = [[0, 0.923, 0.334], [0.005, 0.907, 0.362], [0.012, 0.868, 0.37]];
// biome-ignore format: table
const caruncles: readonly Vec3[] = [[0.022, 0.72, 0.284], [-0.024, 0.738, 0.286], [0.004, 0.765, 0.296], [-0.008, 0.695, 0.28]];
/** Each toe's angle from straight ahead, and its length. */
// biome-ignore format: table
const toes = [[-0.45, 0.085], [0, 0.1], [0.45, 0.085], [Math.PI, 0.045]];

interface Fan {
  /**
   * Where the root sits. `addFan` shapes the fan about its own origin, leans it there and then
   * moves it here.
   */
  centre: Vec3;
  /**
   * The reach straight up. It shrinks with the square of the angle, so at 1.3 radians it is about
   * 0.76 of this.
   */
  radius: number;
  /** Radians to either side of upright. */
  spread: number;
  /**
   * At the root, before `addFan` adds 0.004. A value of 0.02 gives 0.024 there and 0.012 at the
   * edge.
   */
  thickness: number;
  /** Radians that it leans back. */
  tilt: number;
  /** Enough for each band of colour to have a row. */
  rows: number;
  /** From the root at 0 to the edge at 1. */
  colourAt(out: number): Colour;
}

// biome-ignore format: table
const fans: readonly Fan[] = [
  {
    centre: [0, 0.55, -0.27], radius: 0.42, spread: 1.3, thickness: 0.02, tilt: 0.62, rows: 8,
    // The outermost band is tested first, as an edge of 1 passes the later test as well. Eight
    // rows ask at eighths, so 0.875 comes out dark and 1 takes the tip's colour.
    colourAt: (out) => (out > 0.92 ? fanTip : out > 0.82 ? dark : shadeColour(body, isOddStep(13 * out) ? 1 : 0.6)),
  },
  {
    centre: [0, 0.56, -0.24], radius: 0.22, spread: 1.15, thickness: 0.025, tilt: 0.78, rows: 4,
    // Four rows ask at quarters, and 0.75 falls in the dark band. With three, the values would be
    // 0.667 and 1, and the band would be missed.
    colourAt: (out) => (out > 0.85 ? fanTip : out > 0.72 ? dark : shadeColour(body, 1.25)),
  },
];

export function buildTurkey(): ModelMesh {
  const mesh = new ModelMesh();
  addSmallBodyLoft(mesh, trunk, { col: body }, 2.1, 14);
  // It must follow the body directly, since it marks everything from vertex 0. Bronze bands win,
  // and the front below y = 0.6 darkens only where no band falls.
  recolourTriangles(mesh, 0, (centre) => sheen(centre) ?? (centre[2] > 0.12 && centre[1] < 0.6 ? darken(0.7) : null));
  for (const fan of fans) addFan(mesh, fan);
  addPathTube(mesh, beardPath, (t) => 0.016 * (1 - 0.45 * t), { col: turkeyColours.beard }, 5);
  addHead(mesh);
  for (const side of bothSides) {
    addFoldedWing(mesh, side);
    addLeg(mesh, side);
  }
  return mesh;
}

/** Slanting bands of bronze. */
function sheen([x, y, z]: Vec3): Marking | null {
  // Every fourth step of a slanting sum is bronze. At x = 0.1, y = 0.5, z = 0.1 the sum is 8.8,
  // and 8 & 3 is 0, so that facet shines. The mask works for negative steps too, and the absolute
  // x makes both flanks match.
  return (Math.floor(26 * z + 11 * y + 7 * Math.abs(x)) & 3) === 0 ? [[1.45, 1.25, 0.95]] : null;
}

function addFoldedWing(mesh: ModelMesh, side: number): void {
  // The wing and its feathers share this style, so one pose places both. `up` points outward on
  // each side, which makes the sheet's top the visible face.
  const style: SheetStyle = {
    col: body,
    X: poseTransform([0.165 * side, 0.54, -0.03], 0, -0.22),
    up: [side, 0, 0],
    rim: false,
  };
  addMarked(mesh, sheen, () => ell(mesh, [0, 0, 0], [0.045, 0.11, 0.19], style, 10, 7));
  const feathers: SurfacePoint = (u, v) => {
    const along = lerp(-0.25, -0.97, u);
    const around = lerp(-0.95, 0.25, v);
    // The feathers follow the wing's ellipsoid: a slice at `along` has the radius sqrt(1 -
    // along²), and 3% more lifts the sheet clear of it. At -0.6 that is 0.8 * 1.03 = 0.824 of the
    // wing's girth.
    const girth = 1.03 * Math.sqrt(1 - along * along);
    return [side * 0.045 * Math.cos(around) * girth, 0.11 * Math.sin(around) * girth, 0.19 * along * 1.02];
  };
  // Of the eleven columns only u = 0 keeps the body's colour, which blends the feathers' front
  // edge into the wing.
  addThinSheet(mesh, 10, 2, feathers, 0.006, style, (u) =>
    u < 0.1 ? null : [isOddStep(10 * u) ? turkeyColours.bar : dark, 0],
  );
}

function addFan(mesh: ModelMesh, { centre, radius, spread, thickness, tilt, rows, colourAt }: Fan): void {
  const pointAt: SurfacePoint = (u, v) => {
    const angle = lerp(-spread, spread, u);
    // The sine scallops the edge by up to 7%. The final v brings every column to the origin at the
    // root, so the sheet narrows to a point there.
    const reach = radius * (1 - 0.14 * angle * angle) * (1 - 0.07 * Math.abs(Math.sin(5.5 * Math.PI * u))) * v;
    return [Math.sin(angle) * reach, Math.cos(angle) * reach, -0.012 * Math.cos(Math.PI * u) * v];
  };
  // The top faces backwards, so the grid's normals are turned to -z whichever way the angle runs.
  const style: SheetStyle = { col: body, X: poseTransform(centre, 0, tilt), up: [0, 0, -1] };
  addThinSheet(
    mesh,
    14,
    rows,
    pointAt,
    (_, v) => thickness * (1 - 0.6 * v) + 0.004,
    style,
    (_, v) => [colourAt(v), 0],
  );
}

function addHead(mesh: ModelMesh): void {
  const of = (colour: keyof typeof turkeyColours) => ({ col: turkeyColours[colour], ...headMotion });
  addPathTube(mesh, neckPath, (t) => lerp(0.05, 0.034, t), of("neck"), 8, 3);
  // Reusing the neck's last two points makes the blue part start at y = 0.79 and follow the same
  // line.
  addPathTube(mesh, neckPath.slice(2), 0.035, of("blue"), 8);
  // A ruff of body feathers covers the foot of the neck. It moves with the head and takes the same
  // bronze bands as the trunk.
  addMarked(mesh, sheen, () => ell(mesh, [0, 0.625, 0.2], [0.075, 0.065, 0.07], of("body"), 10, 6));
  for (const caruncle of caruncles) ell(mesh, caruncle, [0.022, 0.02, 0.018], of("red"), 7, 5);
  ell(mesh, [0, 0.89, 0.29], [0.04, 0.043, 0.056], of("blue"));
  ell(mesh, [0, 0.918, 0.283], [0.03, 0.022, 0.037], of("crown"), 9, 6);
  limb(mesh, [0, 0.891, 0.338], [0, 0.879, 0.38], 0.014, 0.005, of("beak"));
  addPathTube(mesh, snoodPath, (t) => 0.0085 - 0.002 * t, of("red"), 5);
  ell(mesh, [0, 0.838, 0.296], [0.019, 0.05, 0.026], of("red"), 8, 6);
  for (const side of bothSides) {
    addAnimalEye(mesh, [0.036 * side, 0.902, 0.307], 0.009, headMotion, [0.6 * side, 0.4, side < 0 ? 0.7 : 0.4]);
  }
}

function addLeg(mesh: ModelMesh, side: number): void {
  const x = 0.078 * side;
  // With no fifth argument the two sides swing against each other, which is a walking gait. The
  // tests expect 1 and -1.
  const bare = { col: turkeyColours.legs, ...legMotion("front", side, 0.36, 0) };
  // The colour comes after the spread so that the thigh is feathered and yet keeps the leg's
  // motion. It ends at 0.3, a little below the shank's top at 0.31, so no gap shows.
  limb(mesh, [x, 0.41, -0.02], [x, 0.3, -0.008], 0.042, 0.028, { ...bare, col: body });
  limb(mesh, [x, 0.31, -0.008], [x, 0.03, 0.01], 0.021, 0.017, bare);
  for (const [angle, length] of toes) {
    limb(
      mesh,
      [x, 0.02, 0.01],
      [x + length * Math.sin(angle), 0.008, 0.01 + length * Math.cos(angle)],
      0.011,
      0.007,
      bare,
      5,
    );
  }
}
