// The four reels, each placed about its grip's origin, and their cranks, which turn about x through their own.
import { ModelMesh } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import { black, brass, darkRed, heldBar, heldBox, heldDisc, heldRod, reelSeat, ringMetal } from "./held-kit";

/**
 * The mounts and the crank pieces are Records over these names, so a new kind needs an entry in
 * each.
 */
export const reelKinds = ["spin", "bait", "fly", "boat"] as const;
export type ReelKind = (typeof reelKinds)[number];

/** The crank's hub from the grip's origin, in the holder's frame. */
export const reelMounts: Record<ReelKind, Vec3> = {
  spin: [-0.022, -0.064, -0.018],
  bait: [0.031, 0.036, -0.006],
  fly: [-0.013, -0.056, -0.255],
  boat: [0.046, 0.056, -0.01],
};

/** The crank's knob from its hub: where the left fist goes. */
export const crankMounts: Record<ReelKind, Vec3> = {
  spin: [-0.02, -0.036, 0],
  bait: [0.017, 0.03, 0],
  fly: [-0.01, -0.03, 0],
  boat: [0.027, -0.063, 0],
};

const spooledLine = "#dfe3de";
/**
 * Function declarations are hoisted, so the table can name builders that stand below it.
 */
const reels = { spin: addSpinningReel, bait: addBaitReel, fly: addFlyReel, boat: addBoatReel };

/**
 * Leaves the crank out: it is a mesh of its own from buildReelCrank, so it can turn while the body
 * stays still. Its hub belongs at reelMounts.
 */
export function buildReel(kind: ReelKind): ModelMesh {
  const mesh = new ModelMesh();
  reels[kind](mesh);
  return mesh;
}

function addSpinningReel(mesh: ModelMesh): void {
  const body = "#3a3d42";
  // Foot, stem and gear box.
  heldBar(mesh, 0.006, -0.0135, -0.0105, -0.03, 0.03, body);
  // Runs slightly into both the foot above and the gear box below, so no seam opens between them.
  heldBar(mesh, 0.0042, -0.05, -0.012, -0.008, 0.008, body);
  heldBar(mesh, 0.02, -0.084, -0.048, -0.048, 0.004, body);
  // Narrower but taller than the box before it, which steps the long edges as if they were
  // bevelled.
  heldBar(mesh, 0.016, -0.088, -0.044, -0.044, 0, body);
  // Rotor, spool, lip and cap.
  heldRod(mesh, -0.07, 0.024, 0.004, 0.03, body);
  heldRod(mesh, -0.07, 0.02, 0.03, 0.068, spooledLine);
  // Overlaps the end of the line by 0.004 and is 0.0015 wider, so it shows as a raised lip.
  heldRod(mesh, -0.07, 0.0215, 0.064, 0.072, ringMetal);
  heldRod(mesh, -0.07, 0.012, 0.072, 0.084, brass);
  // The bail.
  for (const x of [-0.027, 0.024]) heldBox(mesh, x, -0.074, 0.008, x + 0.003, -0.066, 0.05, ringMetal);
  heldBar(mesh, 0.027, -0.048, -0.044, 0.046, 0.051, ringMetal);
}

function addBaitReel(mesh: ModelMesh): void {
  heldBar(mesh, 0.012, 0.0095, 0.014, -0.035, 0.025, reelSeat);
  // Each x is a disc's left face, giving -0.03 to -0.021 and 0.021 to 0.03. Their centre, y 0.036
  // and z -0.006, is also that of reelMounts.bait, so the crank turns about the middle of the side
  // plate. Move them together.
  for (const x of [-0.03, 0.021]) heldDisc(mesh, x, x + 0.009, 0.036, -0.006, 0.024, darkRed);
  // The half width equals the discs' inner faces, so the line fills the space between them
  // exactly.
  heldBar(mesh, 0.021, 0.02, 0.05, -0.024, 0.012, spooledLine);
  // The top bar and the level wind.
  heldBar(mesh, 0.021, 0.05, 0.054, -0.03, 0.02, darkRed);
  heldBar(mesh, 0.02, 0.018, 0.028, 0.026, 0.032, ringMetal);
}

function addFlyReel(mesh: ModelMesh): void {
  heldBar(mesh, 0.005, -0.0135, -0.0095, -0.29, -0.21, black);
  heldBar(mesh, 0.004, -0.024, -0.012, -0.262, -0.238, black);
  // Frame, spool and rim.
  heldDisc(mesh, -0.012, 0.012, -0.056, -0.25, 0.043, black);
  // Wider in radius than the black frame but thinner along x, so only its rim shows around the
  // frame.
  heldDisc(mesh, -0.0105, 0.0105, -0.056, -0.25, 0.045, "#b8d44a");
  // Its outer face, x = -0.013, is where reelMounts.fly puts the crank's hub.
  heldDisc(mesh, -0.013, -0.012, -0.056, -0.25, 0.034, ringMetal);
}

function addBoatReel(mesh: ModelMesh): void {
  heldBar(mesh, 0.014, 0.014, 0.02, -0.05, 0.03, black);
  // The right disc ends at x = 0.046, the hub's x in reelMounts.boat, so the crank starts flush
  // with it.
  for (const x of [-0.046, 0.034]) heldDisc(mesh, x, x + 0.012, 0.056, -0.01, 0.038, brass);
  heldBar(mesh, 0.034, 0.026, 0.084, -0.04, 0.02, "#3f6f3a");
  for (const z of [-0.045, 0.025]) heldBar(mesh, 0.034, 0.088, 0.094, z - 0.003, z + 0.003, ringMetal);
  // The clicker.
  heldBox(mesh, 0.046, 0.075, -0.035, 0.052, 0.082, 0.005, black);
}

/**
 * Coordinates are measured from the hub. Depth is a single half value because the pieces are
 * symmetric about z = 0. A knob's middle must agree with crankMounts, or the fist misses it: the
 * spin knob spans x -0.03 to -0.01 and y -0.043 to -0.029, which gives -0.02 and -0.036.
 */
type CrankPiece = readonly [x0: number, x1: number, y0: number, y1: number, halfZ: number, colour: string];

/** Hub, arm and knobs. */
// biome-ignore format: table
const cranks: Record<ReelKind, readonly CrankPiece[]> = {
  spin: [
    [-0.006, 0, -0.005, 0.005, 0.005, ringMetal],
    [-0.01, -0.006, -0.036, 0.004, 0.003, ringMetal],
    [-0.03, -0.01, -0.043, -0.029, 0.007, black],
  ],
  bait: [
    [0, 0.006, -0.004, 0.004, 0.004, ringMetal],
    [0.006, 0.01, -0.032, 0.032, 0.003, ringMetal],
    [0.01, 0.024, 0.022, 0.038, 0.007, black],
    [0.01, 0.024, -0.038, -0.022, 0.007, black],
  ],
  fly: [
    [-0.004, 0, -0.006, 0.006, 0.006, ringMetal],
    [-0.018, -0.002, -0.036, -0.024, 0.006, black],
  ],
  boat: [
    [0, 0.008, -0.006, 0.006, 0.006, ringMetal],
    [0.008, 0.013, -0.064, 0.004, 0.004, ringMetal],
    [0.013, 0.04, -0.074, -0.052, 0.011, black],
  ],
};

/**
 * The hub lies on the x axis at the origin, so a turn about x swings the arm and knobs while the
 * hub stays in place.
 */
export function buildReelCrank(kind: ReelKind): ModelMesh {
  const mesh = new ModelMesh();
  for (const [x0, x1, y0, y1, halfZ, colour] of cranks[kind]) heldBox(mesh, x0, y0, -halfZ, x1, y1, halfZ, colour);
  return mesh;
}
