// The gallery's page. A sheet is one frame of the real renderer: the models hang on a grid in front of a long lens,
// each scaled to fill its cell, once from the front and once from the side. Names and sizes are then written over it.
import type { Rgb } from "../../src/core/colour";
import type { MeshData } from "../../src/core/model-mesh";
import { timeAt } from "../../src/core/time";
import { type MutableVec3, type Vec3, vecAddScaled, vecLength, vecLerp, vecSub } from "../../src/core/vec";
import { EntityRenderer } from "../../src/engine/entities/entity-renderer";
import { createFrameEnv, frameEnvironment } from "../../src/engine/environment";
import { Renderer } from "../../src/engine/renderer/renderer";
import { cropModels } from "../../src/models/crops/crop-models";
import { matApply3, rotationY } from "../../src/models/kit/frames";
import { modelParts } from "../../src/models/kit/parts";
import { modelRegistries } from "../../src/models/registries";
import type { Sheet } from "./sheet";

interface Exhibit {
  name: string;
  centre: Vec3;
  size: Vec3;
  triangles: number;
  parts: ReadonlySet<number>;
}

/** A full sheet has so many columns of models; a few models are drawn larger, on fewer. */
const mostColumns = 4;
const mostRows = 6;
const sheetWidth = 1920;
/** The front turned a little toward +x, and the -x side turned a little away. */
const viewYaws = [-0.45, Math.PI / 2 + 0.3];
const lightings = { day: 11.5, night: 23.5 };

/** The lens, in metres: each view of a model is one metre square. */
const eye: Vec3 = [500, 120, 500];
const distance = 24;
const pitch = -0.35;
const ahead: Vec3 = [0, Math.sin(pitch), -Math.cos(pitch)];
const upward: Vec3 = [0, Math.cos(pitch), Math.sin(pitch)];
/** Shows which pieces take an instance's tint. */
const sampleTint: Rgb = [0.16, 0.34, 0.5];

const canvas = document.createElement("canvas");
const renderer = new Renderer(canvas);
const entities = new EntityRenderer(renderer);
renderer.finishPrograms();
renderer.shadowsEnabled = false;
Object.assign(window, { drawGallery });

function drawGallery(filter: string): Sheet[] {
  const wanted = new RegExp(filter);
  const builders = new Map([...modelRegistries, cropModels].flatMap((table) => Object.entries(table)));
  const exhibits = [...builders].filter(([name]) => wanted.test(name)).map(([name, build]) => exhibit(name, build()));
  const columns = Math.min(mostColumns, Math.ceil(Math.sqrt(exhibits.length / 1.5)));
  const perSheet = mostColumns * mostRows;
  const sheets: Sheet[] = [];
  for (let first = 0; first < exhibits.length; first += perSheet) {
    const number = String(first / perSheet + 1).padStart(2, "0");
    for (const [lighting, hour] of Object.entries(lightings)) {
      const png = drawSheet(exhibits.slice(first, first + perSheet), columns, hour);
      sheets.push({ name: `${number}-${lighting}`, png });
    }
  }
  return sheets;
}

function exhibit(name: string, mesh: MeshData): Exhibit {
  entities.ensure(name, () => mesh);
  const { p, part } = mesh;
  const low: MutableVec3 = [Infinity, Infinity, Infinity];
  const high: MutableVec3 = [-Infinity, -Infinity, -Infinity];
  for (let at = 0; at < p.length; at++) {
    low[at % 3] = Math.min(low[at % 3], p[at]);
    high[at % 3] = Math.max(high[at % 3], p[at]);
  }
  const parts = new Set<number>();
  for (let at = 0; at < part.length; at += 4) parts.add(part[at]);
  return { name, centre: vecLerp(low, high, 0.5), size: vecSub(high, low), triangles: p.length / 9, parts };
}

function drawSheet(exhibits: readonly Exhibit[], columns: number, hour: number): string {
  const across = columns * viewYaws.length;
  const rows = Math.ceil(exhibits.length / columns);
  const viewPixels = sheetWidth / across;
  canvas.width = sheetWidth;
  canvas.height = rows * viewPixels;
  renderer.setCamera(eye, 0, pitch, 2 * Math.atan(rows / 2 / distance), distance / 2, 9000);

  entities.begin();
  exhibits.forEach((shown, index) => {
    viewYaws.forEach((yaw, view) => {
      const right = (index % columns) * viewYaws.length + view + 0.5 - across / 2;
      const up = rows / 2 - Math.floor(index / columns) - 0.48;
      const rowMiddle = vecAddScaled(vecAddScaled(eye, ahead, distance), upward, up);
      place(shown, vecAddScaled(rowMiddle, [1, 0, 0], right), yaw);
    });
  });
  entities.upload_instances();
  renderer.render(clearSkyAt(hour), eye);
  return labelSheet(exhibits, columns, viewPixels);
}

function place({ name, centre, size, parts }: Exhibit, at: Vec3, yaw: number): void {
  const scale = Math.min(1 / vecLength(size), 0.78 / Math.max(...size));
  const [x, y, z] = vecAddScaled(at, matApply3(rotationY(yaw), centre), -scale);
  const amount = parts.has(modelParts.lamp) ? 1 : 0;
  entities.add(name, x, y, z, yaw, 0, amount, scale, parts.has(modelParts.glow) ? null : sampleTint);
}

function clearSkyAt(hour: number) {
  const { air } = createFrameEnv();
  const weather = { cloudCover: 0, rainRate: 0, wind: { x: 0, z: 0, speed: 0, dir: 0 } };
  return frameEnvironment({ time: timeAt(9 * 24 + hour), weather, sampleAir: () => air }, eye, 0);
}

function labelSheet(exhibits: readonly Exhibit[], columns: number, viewPixels: number): string {
  const sheet = document.createElement("canvas");
  sheet.width = canvas.width;
  sheet.height = canvas.height;
  const pen = sheet.getContext("2d");
  if (!pen) throw new Error("The browser has no 2D canvas.");
  pen.drawImage(canvas, 0, 0);
  pen.font = "16px sans-serif";
  const cellWidth = viewPixels * viewYaws.length;
  exhibits.forEach(({ name, size, triangles }, index) => {
    const left = (index % columns) * cellWidth;
    const bottom = (Math.floor(index / columns) + 1) * viewPixels;
    pen.fillStyle = "#000a";
    pen.fillRect(left, bottom - 21, cellWidth - 2, 21);
    pen.fillStyle = "#fff";
    const metres = size.map((extent) => extent.toFixed(2)).join(" x ");
    pen.fillText(`${name}   ${metres} m   ${triangles} triangles`, left + 6, bottom - 5, cellWidth - 12);
  });
  return sheet.toDataURL().split(",")[1];
}
