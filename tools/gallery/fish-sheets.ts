// The gallery's fish, drawn by the portrait renderer. `npm run gallery -- fish` shows them all, and `fish:^pike$` those
// whose id or group matches: each in its portrait's view, from the side, from above and from the front, then as icons.

import type { FishLooks, FishMesh, ModelView } from "../../src/api/fish-models";
import { legendaryFish } from "../../src/core/fish/legends";
import { fishSpecies } from "../../src/core/fish/species";
import { boxFishModel } from "../../src/models/fish/box-fish";
import { boxFishIcon } from "../../src/models/fish/box-fish-icon";
import { FishModels } from "../../src/models/fish/fish-models";
import { fishVariants } from "../../src/models/fish/kit/colours";
import { FishPortrait } from "../../src/models/fish/portrait/fish-portrait";
import { fishModelView, fishRecipeGroups } from "../../src/models/fish/registry";
import type { Sheet } from "./sheet";

interface FishCell {
  label: string;
  draw(pen: CanvasRenderingContext2D, left: number, top: number, width: number, height: number): void | Promise<void>;
}

const portrait = new FishPortrait();
const models = new FishModels();
const sheets: Sheet[] = [];
Object.assign(window, { sheets, showFish });

// biome-ignore format: table
const healthAndVariants: readonly (readonly [string, FishLooks])[] = [
  ["healthy", {}], ["plump", { h: 1 }], ["sick", { h: 0.5 }], ["very sick", { h: 0.2 }],
  ...[...fishVariants.keys()].map((variant) => [variant, { variant }] as const),
];

async function showFish(filter: string): Promise<void> {
  if (!portrait.ensure()) throw new Error("The browser gives the portraits no GPU context.");
  const wanted = new RegExp(filter);
  const shown: string[] = [];
  for (const [group, recipes] of Object.entries(fishRecipeGroups)) {
    const ids = Object.keys(recipes).filter((id) => wanted.test(id) || wanted.test(group));
    await drawSheet(`fish-${group}`, ids.flatMap(allSides), 4, 480);
    shown.push(...ids);
  }
  await drawSheet("fish-icons", shown.flatMap(icons), 10, 192);
  await drawSheet("fish-looks", shown.slice(0, 3).flatMap(allLooks), 4, 480);
  if (filter === "") await drawSheet("fish-boxes", boxFish(), 6, 320);
}

function allSides(id: string): FishCell[] {
  const forms = id === "puffer" ? [{}, { puffed: true }] : [{}];
  return forms.flatMap((looks) => [
    portraitCell(id, id, looks, fishModelView(id)),
    portraitCell("side", id, looks, { zoom: 1.05 }),
    portraitCell("above", id, looks, { pitch: 90, zoom: 1.1 }),
    portraitCell("front", id, looks, { yaw: 90, zoom: 1.1 }),
  ]);
}

function allLooks(id: string): FishCell[] {
  return healthAndVariants.map(([name, looks]) => portraitCell(`${id}, ${name}`, id, looks, fishModelView(id)));
}

function portraitCell(label: string, id: string, looks: FishLooks, view: Partial<ModelView>): FishCell {
  return {
    label,
    draw(pen, left, top, width, height) {
      models.want(id, looks, (mesh) => drawMesh(pen, mesh, view, [left, top, width, height]));
      models.update(Infinity);
    },
  };
}

function drawMesh(pen: CanvasRenderingContext2D, mesh: FishMesh, view: Partial<ModelView>, place: number[]): void {
  const [left, top, width, height] = place;
  portrait.load("shown", mesh, view);
  const picture = portrait.render("shown", width, height);
  if (picture) pen.drawImage(picture, left, top);
  portrait.unload("shown");
}

function icons(id: string): FishCell[] {
  return [false, true].map((sil) =>
    imageCell(sil ? "" : id, () => {
      portrait.icon(models, id, 96, 48, sil);
      models.update(Infinity);
      return portrait.icon(models, id, 96, 48, sil) ?? "";
    }),
  );
}

/** Each body in the colours of its first fish: the model, its icon and its silhouette. */
function boxFish(): FishCell[] {
  const firstOfShape = new Map([...fishSpecies, ...legendaryFish].reverse().map(({ shape, col }) => [shape, col]));
  return [...firstOfShape].flatMap(([shape, colours]): FishCell[] => {
    const { p, n, c, part, count, mouth } = boxFishModel(shape, colours);
    const mesh = { p, n, c, part, tris: count / 3, mouth };
    return [
      { label: shape, draw: (pen, ...place) => drawMesh(pen, mesh, { yaw: 30, pitch: 12 }, place) },
      ...[false, true].map((sil) => imageCell("", () => boxFishIcon(shape, colours, sil, 96, 48))),
    ];
  });
}

function imageCell(label: string, source: () => string): FishCell {
  return {
    label,
    async draw(pen, ...place) {
      const image = Object.assign(new Image(), { src: source() });
      await image.decode();
      pen.drawImage(image, ...place);
    },
  };
}

async function drawSheet(name: string, cells: readonly FishCell[], columns: number, width: number): Promise<void> {
  if (cells.length === 0) return;
  const height = width / 2;
  const size = { width: columns * width, height: Math.ceil(cells.length / columns) * height };
  const pen = Object.assign(document.createElement("canvas"), size).getContext("2d");
  if (!pen) throw new Error("The browser has no 2D canvas.");
  pen.fillStyle = "#8fa9b5";
  pen.fillRect(0, 0, size.width, size.height);
  pen.fillStyle = "#000";
  pen.font = "14px sans-serif";
  for (const [index, { label, draw }] of cells.entries()) {
    const [left, top] = [(index % columns) * width, Math.floor(index / columns) * height];
    await draw(pen, left, top, width, height);
    pen.fillText(label, left + 4, top + 14);
  }
  sheets.push({ name, png: pen.canvas.toDataURL().split(",")[1] });
}
