// The plants of a yard's beds. They grow, bloom, fruit and fade by the calendar alone.

import type { EntitiesApi } from "../../api/entities";
import type { CropId } from "../../api/farm";
import type { Rgb } from "../../core/colour";
import { mixRgb } from "../../core/colour";
import { planeLength } from "../../core/geometry";
import { cellHashXor } from "../../core/hash";
import { clamp01 } from "../../core/math";
import { seasons } from "../../core/time";
import type { Vec3 } from "../../core/vec";
import { phaseInRow, tintInRow } from "../../engine/entities/still-instances";
import {
  cropFruitLooks,
  cropStageCounts,
  cropSway,
  flowerColorOf,
  fruitScales,
  pumpkinColors,
} from "../../models/crops/crop-looks";
import { plantModelName, ripeFruitAnchors } from "../../models/crops/crop-models";
import { firstBloomingStage } from "../../models/crops/flowers";
import type { GardenModels } from "./garden-models";
import type { BedLook } from "./yard-book";
import type { YardClimate } from "./yard-state";

const freshBloom: Rgb = [1, 1, 1];
const fadedBloom: Rgb = [0.86, 0.74, 0.5];
const pumpkinSetsAt = 0.58;

/** 0 to 1, or -1 for a bare bed. `lead` is the bed's own 0 to 1. */
function yardCropGrowth(crop: CropId, season: number, progress: number, lead: number): number {
  // From -0.06 for a lead of 0 to 0.06 for a lead of 1, so neighbouring beds do not change on the
  // same day.
  const early = (lead - 0.5) * 0.12;
  const flower = crop === "flower";
  switch (season) {
    case seasons.spring:
      // Other crops end spring at 0.55 plus their lead, just where summer takes over, so nothing
      // jumps at the turn of the season.
      return flower ? clamp01(0.25 + 0.85 * progress + early) : 0.1 + 0.45 * progress + early;
    case seasons.summer:
      return flower ? 1 : Math.min(1, 0.55 + 0.5 * progress + early);
    case seasons.autumn:
      if (flower) return progress + early < 0.55 ? 1 : 0.5;
      // Pumpkins lie ripe all autumn; other crops leave a bare bed from about the middle.
      return crop === "pumpkin" || progress + early < 0.5 ? 1 : -1;
    default:
      return -1;
  }
}

export interface GardenFrame {
  ents: EntitiesApi;
  models: GardenModels;
  climate: YardClimate;
  eye: Vec3;
  seconds: number;
  /** 0 to 1. */
  detail: number;
}

/**
 * All distances grow with the detail. At 1 a bed is drawn up to 80 metres away, its fruit up to 60
 * and its near form up to 24.
 */
export function drawBed(frame: GardenFrame, bed: BedLook): void {
  const { ents, models, climate, eye, detail } = frame;
  const { crop, x, z, row } = bed;
  const distance = planeLength(x - eye[0], z - eye[2]);
  if (distance > 20 + 60 * detail) return;
  const growth = yardCropGrowth(crop, climate.season, climate.progress, bed.lead);
  if (growth < 0) return;
  const last = cropStageCounts[crop] - 1;
  // The last stage is kept for full growth. With five stages a growth of 0.99 still gives index 3.
  const stage = growth >= 1 ? last : Math.floor(growth * last);
  const near = distance <= 10 + 14 * detail;
  // The far form stands in until the near one is built.
  const fine = near && plantModelName(crop, stage, bed.variant);
  const plant = fine && models.has(fine) ? fine : plantModelName(crop, stage, bed.variant, true);
  // Asking also orders a missing model, so this comes after the checks for distance and bare beds.
  // Until one form has arrived the bed stays empty.
  if (!models.has(plant)) return;

  const faded = crop === "flower" && climate.season === seasons.autumn && growth < 1;
  // The place along the wind shifts the phase, so that the sway runs across the beds as a wave.
  row[phaseInRow] = frame.seconds * 1.7 + (x * climate.windX + z * climate.windZ) * 0.32 + 0.6 * bed.lead;
  // The row is kept between frames, so the fresh tint must be written too, or a bed once faded
  // would stay so.
  row.set(faded ? fadedBloom : freshBloom, tintInRow);
  ents.addRows(plant, row);
  if (distance > 12 + 48 * detail) return;
  if (crop === "pumpkin") drawPumpkin(frame, bed, growth);
  // A bloom waits for the stem on whose tip it sits.
  else if (crop !== "flower" || stage >= firstBloomingStage) drawFruit(frame, bed, growth, near);
}

function drawPumpkin({ ents, models }: GardenFrame, { x, y, z, yaw, scale, lead }: BedLook, growth: number): void {
  if (growth <= pumpkinSetsAt || !models.has("fr_pumpkin")) return;
  // Half way, at a growth of 0.79, the factor is 0.18 + 0.41 = 0.59. Colour starts to turn only at
  // 0.82.
  const size = fruitScales.fr_pumpkin * (0.18 + 0.82 * clamp01((growth - pumpkinSetsAt) / 0.42)) * (0.9 + 0.2 * lead);
  const colour = mixRgb(pumpkinColors.young, pumpkinColors.ripe, clamp01((growth - 0.82) / 0.18));
  const out = 0.096 * scale;
  ents.add(
    "fr_pumpkin",
    x + out * Math.cos(yaw + 0.8),
    y - 0.01,
    z + out * Math.sin(yaw + 0.8),
    1.7 * yaw,
    0,
    0,
    size,
    colour,
  );
}

function drawFruit({ ents, models }: GardenFrame, bed: BedLook, growth: number, near: boolean): void {
  const { crop, yaw, scale } = bed;
  // Fruit shares the phase that drawBed has just written for the plant, so the two sway together.
  const phase = bed.row[phaseInRow];
  const fruit = cropFruitLooks[crop];
  if (!fruit || growth < fruit.from || !models.has(fruit.model)) return;
  const anchors = ripeFruitAnchors(crop, bed.variant);
  const fruiting = clamp01((growth - fruit.from) / (1 - fruit.from));
  // Ripeness stops at 0.85 until growth is complete.
  const ripeness = growth >= 1 ? 1 : 0.85 * clamp01((fruiting - 0.55) / 0.45);
  const colour = crop === "flower" ? flowerColorOf(bed.colour) : mixRgb(fruit.young, fruit.ripe, ripeness);
  const size = fruitScales[fruit.model] * (0.3 + 0.7 * fruiting) * scale;
  const cos = Math.cos(yaw) * scale;
  const sin = Math.sin(yaw) * scale;
  // Farther off, five anchors give three fruits.
  const count = near ? anchors.length : Math.ceil(0.6 * anchors.length);
  for (let index = 0; index < count; index++) {
    // Young plants bear only some of their fruit: at a fruiting of 0.2, those with a hash up to
    // 0.55. The hash is fixed by cell and index, so a fruit once shown stays as growth goes on,
    // and at 0.65 the bound reaches 1.
    if (fruiting < 0.65 && cellHashXor(7 * bed.cellX + index, bed.cellZ, 11) > 0.35 + fruiting) continue;
    const anchor = anchors[index];
    // Turns the anchor by the bed's yaw; the scale is already in `cos` and `sin`.
    const x = bed.x + cos * anchor[0] + sin * anchor[2];
    const z = bed.z - sin * anchor[0] + cos * anchor[2];
    const height = anchor[1] * scale;
    ents.add(
      fruit.model,
      x,
      bed.y + height,
      z,
      yaw + anchor[4],
      phase,
      cropSway[crop],
      size * anchor[3],
      colour,
      height,
    );
  }
}
