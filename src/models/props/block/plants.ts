// The lily pad and the potted plant.
import { twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { type Vec3, vecAdd, vecScale } from "../../../core/vec";
import { matMul3, polarPoint, rotationY, rotationZ, triangleNormal } from "../../kit/frames";
import { lastCap, noCaps } from "../../kit/loft";
import { addSmoothLathe, addTube, type Profile } from "../../kit/lofted";
import { addPlaced, windToNormals } from "../../kit/mesh-edits";
import { sampleAlong } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addMound } from "../../kit/primitives";
import { addPolygon, type Colour, grey, white } from "../../kit/shading";
import { parkMillerRng, randomBetween } from "../../kit/variety";

/** The water's surface, below the floor of the pad's cell. */
const padHeight = -0.118;
const padGreens = ["#3d7832", "#4f8c3e", "#68a050"];
const padSectors = 18;

export function buildLilyPad(flowering: boolean): ModelMesh {
  const mesh = new ModelMesh();
  // The seed sets the width of the notch and the phase of the rim's waves, so the two pads differ
  // in outline but each is the same on every build.
  const seed = flowering ? 5 : 2;
  const notch = randomBetween(parkMillerRng(seed), 0.22, 0.34);
  // Sector 0 starts at notch / 2 and sector 18 falls on 2π - notch / 2, which leaves the gap
  // centred on angle 0.
  const angleAt = (sector: number) => notch / 2 + ((twoPi - notch) * sector) / padSectors;
  const rimAt = (angle: number) =>
    polarPoint(angle, 0.3 * (1 + 0.035 * Math.sin(3 * angle + seed)), padHeight + 0.004 * Math.sin(2 * angle + seed));
  for (let sector = 0; sector < padSectors; sector++) {
    const angles = [angleAt(sector), angleAt(sector + 1)];
    const inner = angles.map((angle) => polarPoint(angle, 0.1, padHeight));
    const rim = angles.map(rimAt);
    // A narrow skirt 0.004 deep gives the pad a visible edge; its faces point outwards, along the
    // middle of their sector.
    const lip = rim.map(([x, y, z]): Vec3 => [x, y - 0.004, z]);
    // biome-ignore format: table
    addPolygon(mesh, [[0, padHeight, 0], ...inner], [0, 1, 0], padGreens[1 + (sector % 2)]);
    // The outer ring uses greens 0 and 1 where the centre uses 1 and 2, so neighbouring sectors
    // contrast and the rim is darker than the middle.
    addPolygon(mesh, [inner[0], inner[1], rim[1], rim[0]], [0, 1, 0], padGreens[sector % 2]);
    addPolygon(mesh, [rim[0], rim[1], lip[1], lip[0]], polarPoint(angleAt(sector + 0.5), 1, 0), "#6e3a2c");
  }
  if (flowering) addPlaced(mesh, null, [-0.07, padHeight + 0.012, 0.03], () => addWaterLily(mesh));
  return mesh;
}

/**
 * From the outer whorl inwards, petals get shorter, steeper and higher, which gives the flower its
 * cup shape. Pitch is in radians.
 */
const petalWhorls = [
  { count: 9, length: 0.11, pitch: 0.3, rise: 0.004 },
  { count: 8, length: 0.092, pitch: 0.78, rise: 0.014 },
  { count: 6, length: 0.066, pitch: 1.12, rise: 0.024 },
];

function addWaterLily(mesh: ModelMesh): void {
  petalWhorls.forEach(({ count, length, pitch, rise }, whorl) => {
    for (let petal = 0; petal < count; petal++) {
      // A petal is laid out along x, pitched up and then turned to its place. The middle whorl is
      // shifted by half a step, 22.5 degrees, so its petals don't simply follow the outer ones.
      const turn = matMul3(rotationY((twoPi * (petal + 0.5 * whorl)) / count), rotationZ(pitch));
      addPlaced(mesh, turn, [0, rise, 0], () => {
        // Two triangles share the midline, and their outer corners are raised by a tenth of the
        // length, so the petal is folded like a shallow trough.
        for (const side of [-1, 1]) {
          const edge: Vec3 = [0.55 * length, 0.1 * length, 0.21 * length * side];
          addUpwardFace(mesh, [[0, 0, 0], edge, [length, 0, 0]], white, modelParts.tinted);
        }
      });
    }
  });
  // biome-ignore format: table
  const crown: Profile = [[0.012, 0.02], [0.02, 0.045], [0.014, 0.056]];
  // Nine ripples need more than nine sides to show: 27 gives three points to each, while nine
  // would hit every ripple at the same phase and come out round.
  addSmoothLathe(mesh, 0, 0, crown, 27, "#e3b12e", 0, lastCap, (angle) => 1 + 0.12 * Math.sin(9 * angle));
}

const leafGreens = ["#4b8436", "#5a953f", "#3e7330", "#6aa04a"];
/**
 * About 137.5 degrees in radians. Successive leaves turned by this much spread around the stem
 * without lining up above each other.
 */
const goldenAngle = 2.39996;

export function buildPottedPlant(): ModelMesh {
  const mesh = new ModelMesh();
  const random = parkMillerRng(12);
  // biome-ignore format: table
  const pot: Profile = [
    [0.001, 0], [0.108, 0], [0.114, 0.012], [0.148, 0.245], [0.164, 0.252], [0.166, 0.288], [0.156, 0.3], [0.144, 0.29],
    [0.14, 0.255], [0.001, 0.255],
  ];
  // The profile climbs the outside, goes over the rim and comes back to an inner floor at 0.255,
  // so the soil that follows starts just above it at 0.258.
  addSmoothLathe(mesh, 0, 0, pot, 16, grey(0.9), modelParts.tinted);
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, 0, [[0.142, 0.258], [0.001, 0.26]], 16, "#4a3626");
  addMound(mesh, -0.1, -0.1, 0.1, 0.1, 0.258, 0.025, "#4a3626", 12, 4, 0.5);
  for (let leaf = 0; leaf < 10; leaf++) {
    const angle = goldenAngle * leaf + 0.3;
    // The low leaves are the flat ones.
    const height = 0.67 - (0.31 * leaf) / 9;
    const foot = polarPoint(angle, 0.05 + 0.004 * leaf, height);
    // Halfway up, but nearer the axis than the middle of a straight line would be: 0.025 against
    // 0.0325 for leaf 0. The stem therefore rises first and then leans out.
    const bend = polarPoint(angle, 0.025, (0.27 + height) / 2);
    addTube(mesh, [polarPoint(angle, 0.015, 0.27), bend, foot], 0.005, 4, "#4f6e2c", 0, noCaps);
    addPlantLeaf(mesh, foot, angle, {
      length: randomBetween(random, 0.2, 0.27),
      halfWidth: randomBetween(random, 0.05, 0.065),
      droop: randomBetween(random, 0.5, 0.8),
      pitch: 0.75 - 0.045 * leaf + 0.15 * random(),
      colour: leafGreens[leaf % leafGreens.length],
    });
  }
  return mesh;
}

interface Leaf {
  length: number;
  halfWidth: number;
  /** How far the blade's direction has sunk by its tip, in radians. */
  droop: number;
  /**
   * The blade's angle above the horizontal at its foot, in radians.
   */
  pitch: number;
  colour: Colour;
}

/** An arched blade, folded up on both sides of a pale midrib. */
function addPlantLeaf(
  mesh: ModelMesh,
  foot: Vec3,
  angle: number,
  { length, halfWidth, droop, pitch, colour }: Leaf,
): void {
  // Remembers where this leaf starts, so that the winding step at the end is limited to its own
  // faces.
  const from = mesh.count;
  const across = polarPoint(angle + Math.PI / 2, 1, 0);
  const sections = sampleAlong(6, (t) => {
    // The blade leaves the foot at pitch and sinks with the square of t, reaching pitch - droop at
    // the tip. Each spine point is measured from the foot, exactly length * t away.
    const heading = pitch - droop * t * t;
    const spine = vecAdd(foot, polarPoint(angle, length * t * Math.cos(heading), length * t * Math.sin(heading)));
    // The sine's argument runs from 0.03π to 0.99π, so the blade keeps about 9% of halfWidth at
    // the foot and 3% at the tip, and no face collapses to a line.
    const width = halfWidth * Math.sin(Math.PI * (0.03 + 0.96 * t ** 0.8));
    // Four points across: the inner pair bounds the midrib, and the outer pair is lifted by 0.35
    // of the width to make the fold.
    return [-1, -0.08, 0.08, 1].map((share) =>
      vecAdd(vecAdd(spine, vecScale(across, share * width)), [0, 0.35 * Math.abs(share) * width, 0]),
    );
  });
  for (let k = 0; k < sections.length - 1; k++) {
    const [near, far] = [sections[k], sections[k + 1]];
    for (let strip = 0; strip < 3; strip++) {
      const corners = [near[strip], near[strip + 1], far[strip + 1], far[strip]];
      addUpwardFace(mesh, corners, strip === 1 ? "#8cbf68" : colour, modelParts.sheet);
    }
  }
  // addUpwardFace may flip a normal without reordering the corners, so the winding is settled
  // here, after the leaf's last face is in.
  windToNormals(mesh, from);
}

/**
 * The normal comes from the first three corners, which must not lie on one line. It is reversed if
 * it points down; a vertical face keeps the normal it has.
 */
function addUpwardFace(mesh: ModelMesh, corners: readonly Vec3[], colour: Colour, part: number): void {
  const normal = triangleNormal(corners[0], corners[1], corners[2]);
  addPolygon(mesh, corners, normal[1] < 0 ? vecScale(normal, -1) : normal, colour, part);
}
