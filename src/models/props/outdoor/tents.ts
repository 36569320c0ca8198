// The ridge tent and the dome tent, each with its door at +z.
import { lerp, twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { type Vec3, vecAdd, vecAddScaled, vecLerp, vecScale } from "../../../core/vec";
import { bothSides, polarPoint, type Vec2 } from "../../kit/frames";
import { addAxisPrism, addConeBetween, addRod, addTube } from "../../kit/lofted";
import { windToNormals } from "../../kit/mesh-edits";
import { roundedRectOutline, sampleAlong, scaleOutline } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { clothWhite, cord, stakeSteel } from "./materials";
import { addCord, addFlatPolygon, addSmoothGrid } from "./shapes";

const cloth = modelParts.tintedSheet;
const halfLength = 1.7;
const halfDoor = 0.35;

export function buildRidgeTent(): ModelMesh {
  const mesh = new ModelMesh();
  const fly = (u: number, v: number): Vec3 => {
    const z = lerp(-halfLength, halfLength, v);
    return [...ridgeSection(u, z), z];
  };
  addSmoothGrid(mesh, fly, 18, 8, clothWhite, cloth, true);
  const sectionAt = (z: number) => sampleAlong(19, (across) => ridgeSection(across, z));
  addFlatPolygon(mesh, sectionAt(-halfLength), "z", -halfLength, clothWhite);
  // The shadowed inside, as it is seen through the door.
  addFlatPolygon(mesh, scaleOutline(sectionAt(1.2), 0.965), "z", 1.2, "#2a2620", 0);
  addAxisPrism(mesh, roundedRectOutline(-1.19, -1.65, 1.19, 1.2, 0.05, 0.05, 2), "y", 0.004, 0.012, "#4a4a3c");

  const frontWall = sectionAt(halfLength).filter(([x]) => x <= -halfDoor);
  for (const side of bothSides) {
    addFlatPolygon(mesh, scaleOutline([...frontWall, [-halfDoor, 0]], side, 1), "z", halfLength, clothWhite);
    addDoorFlap(mesh, side);
    const poleZ = 1.71 * side;
    addConeBetween(mesh, [0, 0, poleZ], [0, 1.77, poleZ], 0.022, 0.02, 7, "#7a5a3a");
    addConeBetween(mesh, [0, 1.77, poleZ], [0, 1.9, poleZ], 0.01, 0.004, 5, stakeSteel);
    addStakedLine(mesh, [0, 1.83, halfLength * side], [0, 0, 2.8 * side], [0, 0, side]);
    for (const z of [-1.65, 0, 1.65]) addStakedLine(mesh, [1.22 * side, 0.4, z], [2 * side, 0, z], [side, 0, 0]);
  }
  return mesh;
}

/** The (x, y) of the fly, from 0 on the ground at -x over the ridge to 1. It sags most midway between the poles. */
function ridgeSection(across: number, z: number): Vec2 {
  const side = across < 0.5 ? -1 : 1;
  const fromGround = Math.min(across, 1 - across);
  if (fromGround < 0.08) return [side * lerp(1.25, 1.2, fromGround / 0.08), (0.38 * fromGround) / 0.08];
  const rise = (fromGround - 0.08) / 0.42;
  const sag = (0.045 * Math.sin(Math.PI * rise) + 0.035 * rise) * (1 - (z / halfLength) ** 2);
  return [side * (1.2 * (1 - rise) - sag / 2), 0.38 + 1.37 * rise - sag];
}

function addDoorFlap(mesh: ModelMesh, side: number): void {
  const from = mesh.count;
  // biome-ignore format: table
  const roll: Vec3[] = [
    [0.38 * side, 0.06, 1.72], [0.42 * side, 0.6, 1.73], [0.3 * side, 1.2, 1.73], [0.12 * side, 1.55, 1.72],
  ];
  addTube(mesh, roll, (k) => [0.05, 0.06, 0.05, 0.035][k], 7, clothWhite, cloth);
  windToNormals(mesh, from);
  addRod(mesh, [0.43 * side, 0.8, 1.68], [0.43 * side, 0.8, 1.79], 0.012, 5, cord);
}

export function buildDomeTent(): ModelMesh {
  const mesh = new ModelMesh();
  addSmoothGrid(mesh, (u, v) => domePoint(twoPi * u, (v * Math.PI) / 2), 32, 8, clothWhite, cloth, false, true);
  for (const azimuth of [Math.PI / 4, (3 * Math.PI) / 4]) {
    const pole = sampleAlong(15, (t) =>
      vecAdd(vecScale(domePoint(azimuth, Math.PI * (t - 0.5)), 1.012), [0, 0.014, 0]),
    );
    addCord(mesh, pole, 0.012, 5, "#3a3c3e");
  }
  addSmoothGrid(mesh, (u, v) => domeDoorPoint(2 * u - 1, 1 - v), 6, 8, "#3d3a30", modelParts.sheet, true);
  const zip = sampleAlong(17, (t) => domeDoorPoint(t < 0.5 ? -1 : t > 0.5 ? 1 : 0, Math.sin(Math.PI * t)));
  addCord(mesh, zip, 0.008, 4, "#c9b98a");
  for (let k = 0; k < 4; k++) {
    const azimuth = Math.PI / 4 + (k * Math.PI) / 2;
    addStakedLine(mesh, domePoint(azimuth, 0.9), polarPoint(azimuth, 2.02, 0), polarPoint(azimuth, 1, 0));
  }
  return mesh;
}

/** The polar angle runs from 0 at the top to a right angle on the ground; the cloth dips between the poles. */
function domePoint(azimuth: number, polar: number): Vec3 {
  const dip = Math.cos(2 * azimuth) ** 2 * Math.abs(Math.sin(2 * polar));
  const reach = 1.12 * (1 - 0.08 * Math.cos(4 * azimuth)) * Math.sin(polar) * (1 - 0.03 * dip);
  return polarPoint(azimuth, reach, 1.3 * (1 - 0.07 * dip) * Math.cos(polar));
}

/** A point of the door, just outside the dome: `across` from -1 to 1, `up` from 0 to 1. */
function domeDoorPoint(across: number, up: number): Vec3 {
  const y = lerp(0.03, 0.95, up);
  const x = across * 0.42 * Math.sqrt(1 - ((y - 0.03) / 0.95) ** 2);
  // The dome has no inverse in closed form; a few corrections find the angles of the point above (x, y).
  let azimuth = Math.PI / 2;
  let polar = Math.acos(y / 1.3);
  for (let step = 0; step < 6; step++) {
    const point = domePoint(azimuth, polar);
    azimuth += point[0] - x;
    polar += (point[1] - y) / 1.3;
  }
  return vecAdd(domePoint(azimuth, polar), polarPoint(azimuth, 0.012, 0.012 * up));
}

/** A guy line down to its stake; `away` points from the tent. */
function addStakedLine(mesh: ModelMesh, top: Vec3, ground: Vec3, away: Vec3): void {
  addGuyLine(mesh, top, ground);
  addTentStake(mesh, ground, away);
}

function addGuyLine(mesh: ModelMesh, a: Vec3, b: Vec3): void {
  addCord(mesh, [a, vecAdd(vecLerp(a, b, 0.5), [0, -0.03, 0]), b], 0.0055, 4, cord);
}

function addTentStake(mesh: ModelMesh, ground: Vec3, away: Vec3): void {
  const toward = (distance: number, y: number) => vecAdd(vecAddScaled(ground, away, -distance), [0, y, 0]);
  addConeBetween(mesh, toward(0.04, 0.09), toward(0, -0.05), 0.009, 0.006, 4, stakeSteel);
  addRod(mesh, toward(0.04, 0.09), toward(0.09, 0.1), 0.007, 4, stakeSteel);
}
