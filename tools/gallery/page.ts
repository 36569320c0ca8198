// The gallery's page. A sheet is one frame of the real renderer: the models hang on a grid in front of a long lens,
// each scaled to fill its cell, once from the front and once from the side. Names and sizes are then written over it.
import type { Rgb } from "../../src/core/colour";
import type { MeshData } from "../../src/core/model-mesh";
import { timeAt } from "../../src/core/time";
import { type MutableVec3, type Vec3, vecAddScaled, vecLength, vecLerp, vecSub } from "../../src/core/vec";
import { EntityRenderer } from "../../src/engine/entities/entity-renderer";
import { Renderer } from "../../src/engine/renderer/renderer";
import { createFrameEnv, frameEnvironment } from "../../src/engine/sky/environment";
import { cropModels } from "../../src/models/crops/crop-models";
import { matApply3, rotationY } from "../../src/models/kit/frames";
import { modelParts } from "../../src/models/kit/parts";
import { modelRegistries } from "../../src/models/registries";
import type { Exhibit, Piece, Sheet, ShowOptions } from "./sheet";

/** An exhibit with its meshes on the GPU. */
interface Mounted extends Exhibit {
  names: string[];
  centre: Vec3;
  size: Vec3;
  triangles: number;
}

const sheetWidth = 1920;
/** The front turned a little toward +x, and the -x side turned a little away. */
const usualYaws = [-0.45, Math.PI / 2 + 0.3];

/** The lens, in metres: each view of a model is one metre square. */
const eye: Vec3 = [500, 120, 500];
const distance = 24;
/** Shows which pieces take an instance's tint. */
const sampleTint: Rgb = [0.16, 0.34, 0.5];

const canvas = document.createElement("canvas");
const renderer = new Renderer(canvas);
const entities = new EntityRenderer(renderer);
renderer.finishPrograms();
renderer.shadowsEnabled = false;

const builders = new Map([...modelRegistries, cropModels].flatMap((table) => Object.entries(table)));
const meshes = new Map<string, MeshData>();
const meshNames = new Map<MeshData, string>();
const sheets: Sheet[] = [];
Object.assign(window, { sheets, showRegistered });

/** Draws the exhibits on as many sheets as they need; the files are named after the title. */
export function show(title: string, exhibits: readonly Exhibit[], options: ShowOptions = {}): void {
  // A few models are drawn larger, on fewer columns.
  const { columns = Math.min(4, Math.ceil(Math.sqrt(exhibits.length / 1.5))), rows = 6, night = false } = options;
  const mounted = exhibits.map(mount);
  for (let first = 0; first < mounted.length; first += columns * rows) {
    const name = title + String(first / (columns * rows) + 1).padStart(2, "0");
    const shown = mounted.slice(first, first + columns * rows);
    sheets.push({ name: `${name}-day`, png: drawSheet(shown, columns, 11.5, options) });
    if (night) sheets.push({ name: `${name}-night`, png: drawSheet(shown, columns, 23.5, options) });
  }
}

function showRegistered(filter: string): void {
  const wanted = new RegExp(filter);
  const exhibits = [...builders.keys()].filter((name) => wanted.test(name)).map(atRest);
  show("", exhibits, { night: true });
}

function atRest(model: string): Exhibit {
  const { part } = meshOf(model);
  const has = (id: number) => Array.from(part).some((value, at) => at % 4 === 0 && value === id);
  const tints = has(modelParts.glow) ? [] : [sampleTint];
  return { label: model, pieces: [{ model, amount: has(modelParts.lamp) ? 1 : 0, tintMix: 1, tints }] };
}

function meshOf(model: Piece["model"]): MeshData {
  if (typeof model !== "string") return model;
  const mesh = meshes.get(model) ?? builders.get(model)?.();
  if (!mesh) throw new Error(`There is no model "${model}".`);
  meshes.set(model, mesh);
  return mesh;
}

function mount(exhibit: Exhibit): Mounted {
  const low: MutableVec3 = [Infinity, Infinity, Infinity];
  const high: MutableVec3 = [-Infinity, -Infinity, -Infinity];
  let triangles = 0;
  const names = exhibit.pieces.map(({ model, at = [0, 0, 0], yaw = 0, scale = 1 }) => {
    const mesh = meshOf(model);
    const { p } = mesh;
    const turn = rotationY(yaw);
    for (let first = 0; first < p.length; first += 3) {
      vecAddScaled(at, matApply3(turn, [p[first], p[first + 1], p[first + 2]]), scale).forEach((value, axis) => {
        low[axis] = Math.min(low[axis], value);
        high[axis] = Math.max(high[axis], value);
      });
    }
    triangles += p.length / 9;
    const name = meshNames.get(mesh) ?? `mesh ${meshNames.size}`;
    meshNames.set(mesh, name);
    return entities.ensure(name, () => mesh);
  });
  return { ...exhibit, names, centre: vecLerp(low, high, 0.5), size: vecSub(high, low), triangles };
}

function drawSheet(exhibits: readonly Mounted[], columns: number, hour: number, options: ShowOptions): string {
  const { yaws = usualYaws, pitch = -0.35 } = options;
  const ahead: Vec3 = [0, Math.sin(pitch), -Math.cos(pitch)];
  const upward: Vec3 = [0, Math.cos(pitch), Math.sin(pitch)];
  const across = columns * yaws.length;
  const rows = Math.ceil(exhibits.length / columns);
  const viewPixels = Math.floor(sheetWidth / across);
  canvas.width = across * viewPixels;
  canvas.height = rows * viewPixels;
  renderer.setCamera(eye, 0, pitch, 2 * Math.atan(rows / 2 / distance), distance / 2, 9000);

  // A close-up reaches beyond its cell, so each view is a frame of its own then.
  const views = exhibits.flatMap((exhibit, index) =>
    yaws.map((yaw, view) => ({
      exhibit,
      yaw,
      column: (index % columns) * yaws.length + view,
      row: Math.floor(index / columns),
    })),
  );
  const frames = exhibits.some(({ focus }) => focus) ? views.map((view) => [view]) : [views];
  const pen = newSheet();
  for (const frame of frames) {
    entities.begin();
    for (const { exhibit, yaw, column, row } of frame) {
      const rowMiddle = vecAddScaled(vecAddScaled(eye, ahead, distance), upward, rows / 2 - row - 0.48);
      place(exhibit, vecAddScaled(rowMiddle, [1, 0, 0], column + 0.5 - across / 2), yaw);
    }
    entities.upload_instances();
    const [{ column, row }] = frame;
    if (frames.length > 1) cropTo(pen, column * viewPixels, row * viewPixels, viewPixels);
    renderer.render(clearSkyAt(hour), eye);
    pen.drawImage(canvas, 0, 0);
    pen.restore();
    renderer.gl.disable(renderer.gl.SCISSOR_TEST);
  }
  label(pen, exhibits, columns, viewPixels * yaws.length, viewPixels);
  return pen.canvas.toDataURL().split(",")[1];
}

function cropTo(pen: CanvasRenderingContext2D, left: number, top: number, pixels: number): void {
  pen.save();
  pen.beginPath();
  pen.rect(left, top, pixels, pixels);
  pen.clip();
  renderer.gl.enable(renderer.gl.SCISSOR_TEST);
  renderer.gl.scissor(left, canvas.height - top - pixels, pixels, pixels);
}

function place({ pieces, names, centre, size, focus }: Mounted, middle: Vec3, turn: number): void {
  const fit = focus ? 1 / focus.metres : Math.min(1 / vecLength(size), 0.78 / Math.max(...size));
  pieces.forEach(({ at = [0, 0, 0], yaw = 0, scale = 1, phase = 0, amount = 0, tintMix = 0, tints = [] }, index) => {
    const [x, y, z] = vecAddScaled(middle, matApply3(rotationY(turn), vecSub(at, focus?.at ?? centre)), fit);
    const [tint, tint2, tint3, tint4] = tints;
    entities.add(names[index], x, y, z, turn + yaw, phase, amount, fit * scale, tint, tintMix, tint2, tint3, tint4);
  });
}

function clearSkyAt(hour: number) {
  const { air } = createFrameEnv();
  const weather = { cloudCover: 0, rainRate: 0, wind: { x: 0, z: 0, speed: 0, dir: 0 } };
  return frameEnvironment({ time: timeAt(9 * 24 + hour), weather, sampleAir: () => air }, eye, 0);
}

function newSheet(): CanvasRenderingContext2D {
  const pen = Object.assign(document.createElement("canvas"), {
    width: canvas.width,
    height: canvas.height,
  }).getContext("2d");
  if (!pen) throw new Error("The browser has no 2D canvas.");
  return pen;
}

function label(
  pen: CanvasRenderingContext2D,
  exhibits: readonly Mounted[],
  columns: number,
  width: number,
  height: number,
): void {
  pen.font = "16px sans-serif";
  exhibits.forEach(({ label: text, size, triangles }, index) => {
    const left = (index % columns) * width;
    const bottom = (Math.floor(index / columns) + 1) * height;
    pen.fillStyle = "#000a";
    pen.fillRect(left, bottom - 21, width - 2, 21);
    pen.fillStyle = "#fff";
    const metres = size.map((extent) => extent.toFixed(2)).join(" x ");
    pen.fillText(`${text}   ${metres} m   ${triangles} triangles`, left + 6, bottom - 5, width - 12);
  });
}
