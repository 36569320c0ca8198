// Draws the tilled tiles: each plant with the variation that its place gives it, tinted by its health and swaying in a
// wave that runs with the wind; its fruit, swelling and ripening; and a sparkle over what is of prize quality.
import type { ParticlesApi } from "../../api/effects";
import type { EntitiesApi } from "../../api/entities";
import type { Cell, CropId, CropLook, FarmLand, FarmTile } from "../../api/farm";
import type { Rgb } from "../../core/colour";
import { cellHashXor } from "../../core/hash";
import { clamp01, lerp, twoPi } from "../../core/math";
import type { Vec3 } from "../../core/vec";
import { particleKinds } from "../../engine/particles/kinds";
import {
  cropFruitLooks,
  cropStageCounts,
  cropSway,
  type FruitLook,
  flowerColorOf,
  fruitScales,
  pumpkinColors,
  type Ripening,
} from "../../models/crops/crop-looks";
import { cropModel, plantModelName, ripeFruitAnchors } from "../../models/crops/crop-models";
import { firstBloomingStage } from "../../models/crops/flowers";

/** What all tiles of one frame share. */
export interface FieldFrame {
  ents: EntitiesApi;
  farm: Pick<FarmLand, "tiles" | "stageOf" | "quality">;
  particles: Pick<ParticlesApi, "spawn">;
  eye: Vec3;
  /** The wind's direction, of length 1. */
  windX: number;
  windZ: number;
  swayT: number;
  /** Prize crops give off a sparkle in this frame. */
  sparkle: boolean;
}

/** Metres from the eye within which plants are in full detail, are drawn at all, and show their fruit. */
const cropNearRadius = 24;
const cropDrawRadius = 150;
const cropFruitRadius = 70;
const fertiliserRadius = 30;
const sparkleRadius = 20;

const prizeQuality = 0.9;
const pumpkinSetsAt = 0.58;
const sparkleColour = [2.2, 1.8, 0.6, 0.9];

// biome-ignore format: table
const tints = {
  healthy: [1, 1, 1], dry: [1.1, 0.95, 0.55], ailing: [0.85, 0.68, 0.36], dead: [0.62, 0.5, 0.32], fed: [0.88, 1.04, 0.88],
} satisfies Record<string, Rgb>;

/** The renderer copies a tint when it is added, so one array serves every instance. */
const tint = new Float32Array(3);

export class FieldDrawing {
  /** The plant in hand: its stage, where its foot is, how large it is drawn, and how it sways. */
  private stage = 0;
  private x = 0;
  private y = 0;
  private z = 0;
  private scale = 0;
  private phase = 0;
  private sway = 0;

  draw(frame: FieldFrame): void {
    const { ents, farm, eye } = frame;
    for (const tile of farm.tiles.values()) {
      const distance2 = squaredDistanceTo(tile, eye);
      if (distance2 > cropDrawRadius ** 2) continue;
      if (tile.fert && distance2 < fertiliserRadius ** 2) drawFertiliser(ents, tile);
      if (!tile.crop) continue;

      const look = lookOf(tile, tile.crop);
      const near = distance2 < cropNearRadius ** 2;
      this.drawPlant(frame, tile, look, near);
      if (tile.health <= 0 || distance2 > cropFruitRadius ** 2) continue;

      const fruit = cropFruitLooks[tile.crop];
      if (tile.crop === "pumpkin" && tile.growth > pumpkinSetsAt) this.drawPumpkin(ents, tile, look);
      else if (fruit && tile.growth >= fruit.from) this.drawFruit(ents, tile, look, fruit, near);
      if (frame.sparkle && distance2 < sparkleRadius ** 2) this.sparkleOverPrize(frame, tile);
    }
  }

  private drawPlant(
    { ents, farm, windX, windZ, swayT }: FieldFrame,
    tile: FarmTile,
    look: CropLook,
    near: boolean,
  ): void {
    const stage = farm.stageOf(tile);
    const last = cropStageCounts[look.crop] - 1;
    const dead = tile.health <= 0;
    // Within a stage the model swells, so that growth is seen between two models too.
    const progress = stage >= last ? 1 : clamp01(tile.growth * last - stage);
    this.stage = stage;
    this.x = tile.x + 0.5 + look.ox;
    this.y = tile.y + 1;
    this.z = tile.z + 0.5 + look.oz;
    this.scale = look.s * (0.86 + 0.14 * progress) * (dead ? 0.9 : 1);
    this.phase = swayT + 0.32 * (tile.x * windX + tile.z * windZ) + 0.6 * look.pa;
    this.sway = dead ? 0 : cropSway[look.crop];
    const model = cropModel(ents, plantModelName(look.crop, stage, look.v, !near));
    const colour = dead ? tints.dead : livingTint(tile);
    ents.add(model, this.x, this.y, this.z, look.yaw, this.phase, this.sway, this.scale, colour, 0);
  }

  private drawPumpkin(ents: EntitiesApi, tile: FarmTile, look: CropLook): void {
    const grown = clamp01((tile.growth - pumpkinSetsAt) / 0.42);
    const giant = giantFactor(tile);
    const distance = 0.096 * look.s * giant;
    const x = this.x + Math.cos(look.yaw + 0.8) * distance;
    const z = this.z + Math.sin(look.yaw + 0.8) * distance;
    const scale = fruitScales.fr_pumpkin * (0.18 + 0.82 * grown) * (0.9 + 0.2 * look.pa) * giant;
    const colour = ripenedColour(pumpkinColors, clamp01((tile.growth - 0.82) / 0.18));
    ents.add(cropModel(ents, "fr_pumpkin"), x, this.y - 0.01, z, 1.7 * look.yaw, 0, 0, scale, colour);
  }

  /** Fruit sets one by one, where the ripe plant will carry it, and takes its last colour only when it can be picked. */
  private drawFruit(ents: EntitiesApi, tile: FarmTile, look: CropLook, fruit: FruitLook, near: boolean): void {
    const { crop, s: size, yaw } = look;
    // A bloom sits on the very tip of its stem: it waits for the stem, and rises with it.
    if (crop === "flower" && this.stage < firstBloomingStage) return;
    const spread = crop === "flower" ? this.scale : size;
    const anchors = ripeFruitAnchors(crop, look.v);
    const fruiting = clamp01((tile.growth - fruit.from) / (1 - fruit.from));
    const ripeness = tile.growth >= 1 ? 1 : 0.85 * clamp01((fruiting - 0.55) / 0.45);
    const colour = crop === "flower" ? flowerColorOf(tile.color) : ripenedColour(fruit, ripeness);
    const scale = fruitScales[fruit.model] * (0.3 + 0.7 * fruiting) * size;
    const model = cropModel(ents, fruit.model);
    const cos = Math.cos(yaw) * spread;
    const sin = Math.sin(yaw) * spread;
    const count = near ? anchors.length : Math.ceil(0.6 * anchors.length);
    for (let index = 0; index < count; index++) {
      if (cellHashXor(7 * tile.x + index, tile.z, 11) > 0.35 + fruiting) continue;
      const anchor = anchors[index];
      const x = this.x + cos * anchor[0] + sin * anchor[2];
      const z = this.z - sin * anchor[0] + cos * anchor[2];
      // Told its height on the plant, the fruit bends with the stem that it hangs on.
      const height = anchor[1] * spread;
      ents.add(model, x, this.y + height, z, yaw + anchor[4], this.phase, this.sway, scale * anchor[3], colour, height);
    }
  }

  private sparkleOverPrize({ farm, particles }: FieldFrame, tile: FarmTile): void {
    if (tile.growth < 1 || farm.quality(tile) < prizeQuality) return;
    const x = this.x + 0.6 * (Math.random() - 0.5);
    const y = this.y + (tile.crop === "pumpkin" ? 0.4 * giantFactor(tile) : 0.5);
    const z = this.z + 0.6 * (Math.random() - 0.5);
    particles.spawn(particleKinds.spark, x, y, z, 0, 0.8, 0, 1.2, 0.06, 0.02, sparkleColour);
  }
}

/** On the map, from the middle of the cell. */
export function squaredDistanceTo({ x, z }: Cell, eye: Vec3): number {
  return (x + 0.5 - eye[0]) ** 2 + (z + 0.5 - eye[2]) ** 2;
}

/** The array is shared, and good until the next call. */
export function ripenedColour({ young, ripe }: Ripening, ripeness: number): Float32Array {
  tint.set(young);
  fadeTint(ripe, ripeness);
  return tint;
}

/** It depends on the tile's place alone, so it needs no saving. */
function lookOf(tile: FarmTile, crop: CropId): CropLook {
  if (tile._lk?.crop === crop) return tile._lk;
  const { x, z } = tile;
  tile._lk = {
    crop,
    v: cellHashXor(x, z, 1) < 0.5 ? 0 : 1,
    yaw: twoPi * cellHashXor(x, z, 2),
    s: 0.88 + 0.24 * cellHashXor(x, z, 3),
    ox: 0.16 * (cellHashXor(x, z, 4) - 0.5),
    oz: 0.16 * (cellHashXor(x, z, 5) - 0.5),
    pa: cellHashXor(x, z, 6),
  };
  return tile._lk;
}

function drawFertiliser(ents: EntitiesApi, { x, y, z }: FarmTile): void {
  ents.add(cropModel(ents, "pl_fert"), x + 0.5, y + 1.005, z + 0.5, twoPi * cellHashXor(x, z, 9));
}

function livingTint({ crop, moist, health, fert, growth }: FarmTile): Float32Array {
  tint.fill(1);
  fadeTint(tints.dry, 0.8 * clamp01((0.15 - moist) / 0.12));
  fadeTint(tints.ailing, clamp01((0.8 - health) / 0.6));
  if (fert && health > 0.8) for (let channel = 0; channel < 3; channel++) tint[channel] *= tints.fed[channel];
  // These two turn yellow as they ripen, and their models already are.
  if (crop === "wheat" || crop === "potato") fadeTint(tints.healthy, clamp01((growth - 0.78) / 0.22));
  return tint;
}

function fadeTint(toward: Rgb, share: number): void {
  for (let channel = 0; channel < 3; channel++) tint[channel] = lerp(tint[channel], toward[channel], share);
}

/** How many times larger than an ordinary one this pumpkin is by now. */
function giantFactor({ giant, growth }: FarmTile): number {
  return giant === 1 ? 1 + 1.7 * clamp01((growth - 0.6) / 0.4) : 1;
}
