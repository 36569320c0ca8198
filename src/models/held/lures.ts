// What hangs at the end of the line: the bobber and the lures. They are not pitched, and a lure's head is toward +z.
import { ModelMesh } from "../../core/model-mesh";
import { bothSides } from "../kit/frames";
import { addCornerBox } from "../kit/primitives";
import { black, octagonHalves } from "./held-kit";

/**
 * The literal tuple is the source of LureKind, and the builder table below is a Record over it, so
 * a name added here fails to type-check until it has a builder.
 */
export const lureKinds = ["spinner", "spoon", "crankbait", "softplastic", "jig", "popper", "fly", "streamer"] as const;
export type LureKind = (typeof lureKinds)[number];

const silver = "#d8dce2";
const gold = "#e0b44a";
const red = "#c9302a";
const white = "#f1efe8";
const pale = "#d9d6cc";
const dark = "#2a2b2e";
const pupil = "#111111";
const hookSteel = "#3a3c40";

/**
 * Stacks eight-sided posts outward from y = 0. Each row of the table gives one band, used once
 * above the middle and once mirrored below it.
 */
export function buildBobber(): ModelMesh {
  const mesh = new ModelMesh();
  // biome-ignore format: table
  for (const [from, to, radius] of [[0.004, 0.045, 0.068], [0.045, 0.07, 0.055], [0.07, 0.085, 0.03]]) {
    // Mirroring swaps the bounds as well as their signs, which keeps the lower y first: the band
    // 0.045 to 0.07 becomes -0.07 to -0.045.
    octagonPost(mesh, -to, -from, radius, white);
    octagonPost(mesh, from, to, radius, "#d6281e");
  }
  // Fills the gap the first bands leave around y = 0, and stands 0.003 proud of their 0.068
  // radius.
  octagonPost(mesh, -0.004, 0.004, 0.071, black);
  // The antenna, its tip, and the stem below.
  bar(mesh, 0.006, 0.085, 0.13, -0.006, 0.006, white);
  bar(mesh, 0.008, 0.13, 0.145, -0.008, 0.008, "#f4d23a");
  bar(mesh, 0.005, -0.12, -0.085, -0.005, 0.005, white);
  return mesh;
}

/**
 * The table is a const declared further down, so a call made while the module is still loading,
 * before that line, would throw.
 */
export function buildLure(kind: LureKind): ModelMesh {
  const mesh = new ModelMesh();
  lures[kind](mesh);
  return mesh;
}

const lures: Record<LureKind, (mesh: ModelMesh) => void> = {
  spinner(mesh) {
    squareBar(mesh, 0.0015, 0.02, 0.045, silver);
    squareBar(mesh, 0.006, -0.02, 0.02, silver);
    squareBar(mesh, 0.005, 0.02, 0.026, red);
    // The two plates share one thickness but differ in height and length, so together they read as
    // a rounded blade. It lies on the +x side alone, from x = 0.004, and bites into the red
    // collar, which reaches 0.005.
    mesh.box(0.004, -0.014, 0.022, 0.007, 0.014, 0.046, gold);
    mesh.box(0.004, -0.009, 0.018, 0.007, 0.009, 0.05, gold);
    addLureHook(mesh, -0.02, -0.004);
  },
  spoon(mesh) {
    bar(mesh, 0.012, -0.002, 0.002, -0.045, 0.04, silver);
    bar(mesh, 0.018, -0.002, 0.002, -0.03, 0.025, silver);
    // Starts at y = 0.002, the top face of both silver plates, so the stripe rests on them.
    bar(mesh, 0.005, 0.002, 0.003, -0.03, 0.02, red);
    addLureHook(mesh, -0.046, -0.002);
  },
  crankbait(mesh) {
    // Back, sides, belly and diving lip.
    bar(mesh, 0.011, 0.004, 0.017, -0.04, 0.03, "#4d8a2e");
    bar(mesh, 0.013, -0.008, 0.006, -0.042, 0.032, "#e3d03c");
    bar(mesh, 0.01, -0.016, -0.008, -0.034, 0.03, "#f08a2a");
    bar(mesh, 0.009, -0.024, -0.014, 0.03, 0.056, "#cfe6ee");
    for (const side of bothSides) {
      // The white starts at the flank's half width of 0.013 and the pupil where the white ends.
      // For a side of -1 the first corner has the larger x, -0.013 against -0.015.
      addCornerBox(mesh, [0.013 * side, 0, 0.016], [0.015 * side, 0.01, 0.026], "#f4f2ea");
      addCornerBox(mesh, [0.015 * side, 0.003, 0.019], [0.016 * side, 0.008, 0.024], pupil);
    }
    addLureHook(mesh, 0.01, -0.016);
    addLureHook(mesh, -0.036, -0.012);
  },
  softplastic(mesh) {
    squareBar(mesh, 0.006, 0.03, 0.045, "#55595e");
    // Boxes 0.013 long are set 0.011 apart, so neighbours overlap by 0.002 and the bending tail
    // has no gaps. Seven steps of 0.9 radians make about one full wave, while the half width
    // shrinks from 0.0055 to 0.0027. It would turn negative at segment 14.
    for (let segment = 0; segment < 8; segment++) {
      const x = 0.008 * Math.sin(0.9 * segment);
      const z = 0.03 - 0.011 * segment;
      const half = 0.0055 - 0.0004 * segment;
      mesh.box(x - half, -half, z - 0.0065, x + half, half, z + 0.0065, "#6b4a8a");
    }
  },
  jig(mesh) {
    const chartreuse = "#c8e04a";
    squareBar(mesh, 0.009, 0.016, 0.034, chartreuse);
    bar(mesh, 0.011, -0.006, 0.006, 0.019, 0.031, chartreuse);
    mesh.box(0.009, 0, 0.022, 0.012, 0.005, 0.028, pupil);
    // Six strands stand 60 degrees apart on a circle of 0.007 about the z axis, and end at z =
    // 0.016, where the head begins.
    for (let strand = 0; strand < 6; strand++) {
      const x = 0.007 * Math.cos((strand * Math.PI) / 3);
      const y = 0.007 * Math.sin((strand * Math.PI) / 3);
      mesh.box(x - 0.002, y - 0.002, -0.03, x + 0.002, y + 0.002, 0.016, "#3a6a2a");
    }
    // This hook points up, unlike those of addLureHook. Its foot is buried among the strands,
    // whose tops reach about y = 0.008.
    bar(mesh, 0.0015, 0.004, 0.02, -0.004, 0, hookSteel);
  },
  popper(mesh) {
    squareBar(mesh, 0.011, -0.03, 0.03, white);
    bar(mesh, 0.008, 0.006, 0.013, -0.028, 0.028, "#3b6e3a");
    squareBar(mesh, 0.008, 0.03, 0.033, dark);
    squareBar(mesh, 0.006, -0.05, -0.03, red);
    addLureHook(mesh, -0.01, -0.011);
  },
  fly(mesh) {
    // Body, hackle, tail and wings.
    squareBar(mesh, 0.0025, -0.012, 0.01, "#6b5a3a");
    squareBar(mesh, 0.009, 0.004, 0.009, "#b89a62");
    bar(mesh, 0.001, 0.002, 0.004, -0.022, -0.012, "#8a7a5a");
    // Each x is a wing's lower edge, not its middle: the wings span -0.006 to -0.001 and 0.001 to
    // 0.006.
    for (const x of [-0.006, 0.001]) mesh.box(x, 0.0025, -0.004, x + 0.005, 0.014, 0.004, pale);
  },
  streamer(mesh) {
    // Body, head, wing and belly.
    squareBar(mesh, 0.0035, -0.01, 0.03, pale);
    squareBar(mesh, 0.006, 0.022, 0.032, dark);
    bar(mesh, 0.003, -0.004, 0.009, -0.05, -0.008, "#4a6a9a");
    bar(mesh, 0.002, -0.006, 0, -0.045, -0.01, "#e8e4d8");
    addLureHook(mesh, -0.006, -0.003, 0.8);
  },
};

/** Shank, bend and point, hanging from (y, z). */
function addLureHook(mesh: ModelMesh, z: number, y: number, size = 1): void {
  // Size scales the hook about its attachment point, which itself stays put. Note that z comes
  // before y in the parameters.
  const half = 0.0015 * size;
  bar(mesh, half, y - 0.016 * size, y, z - half, z + half, hookSteel);
  // The pieces overlap by 0.001 at both corners. On the spinner, attached at y = -0.004, the shank
  // drops to -0.02 and the point climbs back to -0.01, behind the shank.
  bar(mesh, half, y - 0.018 * size, y - 0.015 * size, z - 0.009 * size, z, hookSteel);
  bar(mesh, half, y - 0.015 * size, y - 0.006 * size, z - 0.011 * size, z - 0.008 * size, hookSteel);
}

/**
 * Boxes of different proportions share one axis and height, and their overlap gives the
 * eight-sided outline.
 */
function octagonPost(mesh: ModelMesh, y0: number, y1: number, radius: number, colour: string): void {
  for (const [halfX, halfZ] of octagonHalves(radius, 0.43, 0.72)) bar(mesh, halfX, y0, y1, -halfZ, halfZ, colour);
}

function bar(mesh: ModelMesh, halfX: number, y0: number, y1: number, z0: number, z1: number, colour: string): void {
  mesh.box(-halfX, y0, z0, halfX, y1, z1, colour);
}

/**
 * Centred on the z axis in both x and y; a piece that sits higher or lower needs bar.
 */
function squareBar(mesh: ModelMesh, half: number, z0: number, z1: number, colour: string): void {
  bar(mesh, half, -half, half, z0, z1, colour);
}
