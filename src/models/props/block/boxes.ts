// Wooden boxes of the farm: crates, the planter and beehives.
import { lerp } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { valueNoise3 } from "../../../core/noise";
import type { Vec3 } from "../../../core/vec";
import { bothSides, rotationX } from "../../kit/frames";
import { lastCap, loftRings, noCaps } from "../../kit/loft";
import { addAxisPrism, addConeBetween, addRoundedBox } from "../../kit/lofted";
import { addOnFourSides, addPlaced, noiseTint } from "../../kit/mesh-edits";
import { type Outline, polygonOnAxis, roundedRectOutline } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addMound, addUvEllipsoid } from "../../kit/primitives";
import { grey, mixColours, shadeColour } from "../../kit/shading";
import { jitter, parkMillerRng, randomBetween, randomPick } from "../../kit/variety";

/**
 * Builds each box as a new mesh, piece by piece, and returns it through noiseTint. Crate and
 * planter describe one side for addOnFourSides, with a dark inner body behind the gaps between
 * boards. Random colours come from seeded generators, so a given seed yields the same model, and
 * adding or reordering draws changes the colours that follow. The hive is stacked from the ground
 * up.
 */
const crateWoods = ["#b48a58", "#a87f4e", "#bd9462", "#a07a4b", "#b99060"];
// biome-ignore format: table
const crateCourses = [[0.03, 0.28], [0.33, 0.58], [0.63, 0.9]];
const shadow = "#3a2a1c";
const soil = "#4a3626";

export function buildCrate(filling: "none" | "soil" | "apples", seed: number): ModelMesh {
  const mesh = new ModelMesh();
  const random = parkMillerRng(7 * seed + 3);
  const filled = filling !== "none";
  addOnFourSides(mesh, () => {
    addRoundedBox(mesh, 0.397, 0, 0.397, 0.465, filled ? 0.9 : 0.905, 0.465, "#8c6842");
    for (const [bottom, top] of crateCourses)
      mesh.box(-0.4, bottom, 0.431, 0.4, top, 0.457, randomPick(random, crateWoods));
  });
  // Shows as darkness between the courses. Its half width of 0.43 stays just inside the planks'
  // 0.431, and its top is where the soil starts or just under the lid.
  mesh.box(-0.43, 0.012, -0.43, 0.43, filled ? 0.86 : 0.901, 0.43, shadow);
  if (filling === "soil") {
    const earth = ([x, y, z]: Vec3) => mixColours("#3a2a1e", soil, valueNoise3(14 * x, 9 * y, 14 * z));
    addMound(mesh, -0.43, -0.43, 0.43, 0.43, 0.86, 0.06, soil, seed, 6, 0.4, 0, earth);
  } else if (filling === "apples") {
    addAppleHeap(mesh);
  } else {
    for (let slat = 0; slat < 4; slat++) {
      const z = -0.465 + 0.235 * slat;
      addRoundedBox(mesh, -0.465, 0.905, z, 0.465, 0.95, z + 0.2245, randomPick(random, crateWoods));
    }
  }
  return noiseTint(mesh, 0, 7, 0.12, seed);
}

const appleReds = ["#b8322a", "#9e2620", "#c4452c", "#a83a24"];

function addAppleHeap(mesh: ModelMesh): void {
  const random = parkMillerRng(20);
  addMound(mesh, -0.43, -0.43, 0.43, 0.43, 0.84, 0.03, "#5a3a22", 20, 4);
  for (const layer of [0, 1]) {
    const across = 5 - layer;
    for (let place = 0; place < across * across; place++) {
      // The lower layer is 5 by 5, the upper 4 by 4 and shifted half a step, so its apples sit
      // over the hollows. Before jitter the lower x runs from -0.34 to 0.34, the upper from -0.255
      // to 0.255.
      const x = -0.34 + 0.17 * ((place % across) + layer / 2) + jitter(random, 0.01);
      const z = -0.34 + 0.17 * (Math.floor(place / across) + layer / 2) + jitter(random, 0.01);
      // Rounds the heap: a lower corner apple sits at about 0.883, against 0.91 in the middle.
      const y = 0.91 + 0.062 * layer - 0.04 * (Math.abs(x) + Math.abs(z));
      addUvEllipsoid(
        mesh,
        [x, y, z],
        0.078,
        0.07,
        0.078,
        8,
        5,
        random() < 0.12 ? "#c9a227" : randomPick(random, appleReds),
      );
      // Upper apples all get a stalk, lower ones about three in ten. With the layer tested first,
      // no random number is drawn here for the upper layer.
      if (layer === 0 && random() >= 0.3) continue;
      addConeBetween(mesh, [x, y + 0.065, z], [x + 0.008, y + 0.092, z], 0.005, 0.004, 3, "#4a3322", 0, noCaps);
    }
  }
}

export function buildPlanter(): ModelMesh {
  const mesh = new ModelMesh();
  const random = parkMillerRng(9);
  const height = 0.86;
  const { tinted } = modelParts;
  addOnFourSides(mesh, () => {
    // The lean matches the boards, which widen from 0.33 to 0.4 over the same height, so
    // neighbouring sides keep meeting at the corners.
    addPlaced(mesh, rotationX(Math.atan(0.07 / height)), [0, 0.06, 0.33], () => {
      for (let board = 0; board < 5; board++) {
        const left = lerp(-1, 1, board / 5) + 0.008;
        const right = lerp(-1, 1, (board + 1) / 5) - 0.008;
        // biome-ignore format: table
        const outline: Outline = [[0.33 * left, 0], [0.33 * right, 0], [0.4 * right, height], [0.4 * left, height]];
        addAxisPrism(mesh, outline, "z", -0.03, 0, grey(randomBetween(random, 0.94, 1.02)), tinted);
      }
    });
    // Reaches 0.435 at one end but stops at 0.355 at the other, so each corner is filled by one
    // rim and not by two.
    addRoundedBox(mesh, -0.435, 0.92, 0.355, 0.355, 0.955, 0.435, grey(0.86), 0.008, tinted);
    mesh.box(0.24, 0, 0.24, 0.32, 0.065, 0.32, "#4a3a2c");
  });
  const square = (half: number, y: number) => polygonOnAxis(roundedRectOutline(-half, -half, half, half, 0), "y", y);
  // The rings are listed from the top down, so lastCap closes the bottom; the soil covers the open
  // top.
  loftRings(mesh, [square(0.375, 0.905), square(0.305, 0.06)], shadow, 0, lastCap);
  addMound(mesh, -0.37, -0.37, 0.37, 0.37, 0.91, 0.06, soil, 9, 6, 0.4);
  return noiseTint(mesh, 0, 8, 0.1, 4);
}

const hivePaints = ["#ebe7da", "#ece2bd", "#d3decf", "#d9e1e6"];
const hiveBoxes = [
  { height: 0.245, shade: 0.95 },
  { height: 0.245, shade: 1.02 },
  { height: 0.16, shade: 0.98 },
];

/** The entrance faces +z. */
export function buildBeehive(variety: number): ModelMesh {
  const mesh = new ModelMesh();
  // Indexes the paints directly, so the variety must be a whole number from 0 to 3.
  const paint = hivePaints[variety];
  for (const side of bothSides) {
    const x = 0.2 * side;
    mesh.box(x - 0.03, 0.125, -0.3, x + 0.03, 0.18, 0.28, "#6a553f");
    for (const z of [-0.22, 0.2]) mesh.box(x - 0.025, 0, z - 0.025, x + 0.025, 0.125, z + 0.025, "#594535");
  }
  mesh.box(-0.255, 0.18, -0.21, 0.255, 0.205, 0.305, shadeColour(paint, 0.85));
  // Stands 0.003 proud of the box front at z 0.205, which would otherwise hide the dark slot.
  mesh.box(-0.16, 0.206, 0.2, 0.16, 0.228, 0.208, "#1d1612");
  let y = 0.205;
  for (const { height, shade } of hiveBoxes) {
    const colour = shadeColour(paint, shade);
    addRoundedBox(mesh, -0.25, y, -0.205, 0.25, y + height, 0.205, colour);
    y += height;
    // By now y is the top of this box, so the grips hang 0.06 to 0.085 below it; placed before the
    // increment, they would sit a whole box too low.
    for (const x of [-0.275, 0.25]) mesh.box(x, y - 0.085, -0.09, x + 0.025, y - 0.06, 0.09, shadeColour(colour, 0.88));
  }
  addRoundedBox(mesh, -0.28, y, -0.235, 0.28, y + 0.058, 0.235, paint);
  addRoundedBox(mesh, -0.285, y + 0.045, -0.24, 0.285, y + 0.075, 0.24, "#a7abae");
  return noiseTint(mesh, 0, 9, 0.08, variety);
}
