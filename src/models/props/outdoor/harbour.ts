// On the quay: nets, a coil of rope, the bollard, pilings and the rope rail.
import { lerp, twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { valueNoise3, valueNoiseOctave } from "../../../core/noise";
import { type Vec3, vecAdd } from "../../../core/vec";
import { polarPoint } from "../../kit/frames";
import { noCaps } from "../../kit/loft";
import { addRod, addSmoothLathe, addTube, type Profile } from "../../kit/lofted";
import { mottle, recolourMesh } from "../../kit/mesh-edits";
import { listOf, sampleAlong } from "../../kit/outlines";
import { addBall, addUvEllipsoid } from "../../kit/primitives";
import { mixColours, normalShade, shadeColour } from "../../kit/shading";
import { cork, darkMetal, darkRope, rope, twine } from "./materials";
import { addCord, addTorusBand } from "./shapes";

/** A point of a net, which hangs in two folds a metre against the wall. */
function netPoint(x: number, y: number): Vec3 {
  return [x, y, -0.451 + 0.034 * (1 - Math.cos(4 * Math.PI * (x + 0.5)))];
}

/** One cell of a hanging net; a tall net has its float line in the top cell and its lead line in the lowest. */
export function buildFishnet(hasTop: boolean, hasBottom: boolean): ModelMesh {
  const mesh = new ModelMesh();
  const bottom = hasBottom ? 0.13 : 0;
  const top = hasTop ? 0.9 : 1;
  for (let step = -8; step <= 8; step++) {
    for (const slope of [2 / 3, -2 / 3]) addTwine(mesh, step / 6, slope, bottom, top);
  }
  const lineAt = (y: number) => sampleAlong(21, (t) => netPoint(t - 0.5, y));
  if (hasTop) {
    addCord(mesh, lineAt(top), 0.011, 5, rope);
    for (const x of [-0.375, -0.125, 0.125, 0.375])
      addUvEllipsoid(mesh, netPoint(x, top), 0.05, 0.036, 0.034, 8, 5, cork);
    for (const x of [-0.5, 0]) {
      addRod(mesh, [x, top - 0.016, -0.5], [x, top - 0.016, -0.43], 0.007, 5, darkMetal);
      addBall(mesh, [x, top - 0.016, -0.43], 0.013, darkMetal, 6);
    }
  }
  if (hasBottom) {
    addCord(mesh, lineAt(bottom), 0.01, 5, darkRope);
    for (const x of [-0.25, 0.25]) addUvEllipsoid(mesh, netPoint(x, bottom), 0.032, 0.02, 0.02, 6, 4, "#46484a");
  }
  return mesh;
}

/** As much of the line x = x0 + slope * y as lies on the panel. */
function addTwine(mesh: ModelMesh, x0: number, slope: number, bottom: number, top: number): void {
  const atEdges = [(-0.5 - x0) / slope, (0.5 - x0) / slope];
  const from = Math.max(bottom, Math.min(...atEdges));
  const to = Math.min(top, Math.max(...atEdges));
  if (to - from < 0.01) return;
  const between = listOf(8, (k) => 0.125 * k).filter((y) => y > from + 0.001 && y < to - 0.001);
  addCord(
    mesh,
    [from, ...between, to].map((y) => netPoint(x0 + slope * y, y)),
    0.0055,
    3,
    twine,
  );
}

export function buildRopeCoil(): ModelMesh {
  const mesh = new ModelMesh();
  const coil = listOf(111, (k) => {
    const turns = k / 20;
    const angle = twoPi * turns;
    const radius = 0.27 - 0.012 * turns + 0.02 * Math.sin(2.3 * turns) + 0.012 * Math.sin(2 * angle + turns);
    const y = 0.021 + 0.024 * turns + 0.008 * Math.sin(angle + 2.1 * turns);
    return vecAdd(polarPoint(angle, radius, y), [0.02 * Math.sin(1.7 * turns), 0, 0.02 * Math.cos(1.3 * turns)]);
  });
  // The last turn ends at -x; the loose end trails from there.
  const looseEnd: Vec3[] = [
    [-0.36, coil[110][1] - 0.04, 0.04],
    [-0.4, 0.021, 0.12],
    [-0.2, 0.021, 0.36],
    [0.48, 0.021, 0.36],
  ];
  addTube(mesh, [...coil, ...looseEnd], 0.021, 6, rope);
  addUvEllipsoid(mesh, coil[0], 0.026, 0.024, 0.026, 6, 4, darkRope);
  return mottle(mesh, 9, 0.86, 0.2);
}

export function buildBollard(): ModelMesh {
  const mesh = new ModelMesh();
  const iron = "#2a2b2c";
  // biome-ignore format: table
  const profile: Profile = [
    [0.27, 0], [0.27, 0.035], [0.215, 0.055], [0.165, 0.11], [0.148, 0.24], [0.15, 0.38], [0.175, 0.44], [0.215, 0.475],
    [0.222, 0.505], [0.205, 0.53], [0.12, 0.56], [0.001, 0.57],
  ];
  addSmoothLathe(mesh, 0, 0, profile, 22, iron);
  for (let bolt = 0; bolt < 4; bolt++) {
    addUvEllipsoid(mesh, polarPoint(0.4 + (bolt * Math.PI) / 2, 0.235, 0.04), 0.022, 0.016, 0.022, 6, 4, iron);
  }
  // Ropes and seats have polished the top.
  return recolourMesh(mottle(mesh, 8, 0.9, 0.2), ([, y], [, up], colour) =>
    y > 0.4 ? mixColours(colour, shadeColour("#5d5c58", normalShade(up)), 0.7 * Math.max(0, up)) : colour,
  );
}

/** One cell of a timber pile; the top one is rounded and wrapped with rope. */
export function buildPiling(isTop: boolean): ModelMesh {
  const mesh = new ModelMesh();
  const section = (angle: number) => 1 + 0.03 * Math.sin(3 * angle + 1) + 0.02 * Math.sin(5 * angle);
  // biome-ignore format: table
  const head: Profile = isTop ? [[0.17, 0.93], [0.1615, 0.985], [0.102, 1.005], [0.001, 1.012]] : [[0.17, 1]];
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, 0, [[0.17, 0], [0.17, 0.5], ...head], 14, "#7d7466", 0, noCaps, section);
  recolourMesh(mesh, ([x, y, z], normal, colour) => {
    const angle = Math.atan2(z, x);
    const grain = 0.82 + 0.26 * valueNoise3(3 * angle, 1.2 * y, 0.4);
    const crack = valueNoiseOctave(4.5 * angle, 0.5, 0.5) > 0.72 ? 0.72 : 1;
    return shadeColour(colour, grain * crack * (normal[1] > 0.6 ? 1.18 : 1));
  });
  if (!isTop) return mesh;
  const ropeStart = mesh.count;
  const wrap = listOf(57, (k) =>
    polarPoint((twoPi * k) / 14, 0.17 * section((twoPi * k) / 14) + 0.018, 0.56 + 0.0028 * k),
  );
  addTube(mesh, wrap, 0.02, 5, rope);
  return mottle(mesh, 9, 0.85, 0.2, ropeStart);
}

export function buildRopePost(): ModelMesh {
  const mesh = new ModelMesh();
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, 0, [[0.075, 0], [0.075, 0.74], [0.07, 0.78], [0.045, 0.81], [0.001, 0.82]], 12, "#7d6a52");
  addTorusBand(mesh, [0, 0.7, 0.075], 0.025, 0.007, 0, twoPi, 10, 5, darkMetal);
  return recolourMesh(mesh, ([x, y, z], _, colour) =>
    shadeColour(colour, 0.86 + 0.2 * valueNoise3(9 * x, 3 * y, 9 * z)),
  );
}

/** From the post to the next one toward +z. */
export function buildRopeSwag(): ModelMesh {
  const mesh = new ModelMesh();
  addTube(
    mesh,
    sampleAlong(11, (t): Vec3 => [0, 0.7 - 0.13 * Math.sin(Math.PI * t), lerp(0.06, 0.94, t)]),
    0.022,
    6,
    rope,
  );
  return mesh;
}
