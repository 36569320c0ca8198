// How crops are shown, wherever they grow: their stages, their sway, and the sizes and colours of their fruit.
// Colours are linear.
import type { CropId, FlowerColor } from "../../api/farm";
import type { Rgb } from "../../core/colour";
import type { CropItem } from "../../core/items/crops";
import { ownValue } from "../../core/json";

// biome-ignore format: table
export const cropStageCounts: Readonly<Record<CropId, number>> = {
  wheat: 5, carrot: 4, potato: 5, pumpkin: 4, corn: 5, tomato: 5, strawberry: 4, bean: 5, sunflower: 5, flower: 4,
};

/** How far the wind bends a plant; the tall ones need least. */
// biome-ignore format: table
export const cropSway: Readonly<Record<CropId, number>> = {
  wheat: 0.14, carrot: 0.12, potato: 0.08, pumpkin: 0.08, corn: 0.035,
  tomato: 0.06, strawberry: 0.14, bean: 0.045, sunflower: 0.03, flower: 0.22,
};

/** The scale of each fruit model at full size. */
// biome-ignore format: table
export const fruitScales = {
  fr_ear: 0.18, fr_tomato: 0.085, fr_berry: 0.045, fr_pod: 0.16, fr_bloom: 1.6, fr_pumpkin: 0.62, fr_apple: 0.2,
} as const;

export interface Ripening {
  young: Rgb;
  ripe: Rgb;
}

export interface FruitLook extends Ripening {
  model: keyof typeof fruitScales;
  /** The growth at which fruit begins to set. */
  from: number;
}

const flowerColors: Readonly<Record<FlowerColor, Rgb>> = {
  red: [0.92, 0.16, 0.2],
  yellow: [0.98, 0.82, 0.22],
  blue: [0.36, 0.52, 0.96],
  white: [0.98, 0.98, 0.95],
  purple: [0.64, 0.32, 0.82],
};

export const pumpkinColors: Ripening = { young: [0.4, 0.58, 0.22], ripe: [0.8, 0.21, 0.01] };
export const appleColors: Ripening = { young: [0.4, 0.62, 0.12], ripe: [0.48, 0.02, 0.025] };
const tomatoColors: Ripening = { young: [0.42, 0.66, 0.26], ripe: [0.75, 0.05, 0.02] };
const berryColors: Ripening = { young: [0.86, 0.92, 0.72], ripe: [0.8, 0.02, 0.03] };

/** The crops whose fruit sits on anchors. A bloom takes the colour that its flower was sown in instead. */
export const cropFruitLooks: Readonly<Partial<Record<CropId, FruitLook>>> = {
  tomato: { model: "fr_tomato", from: 0.7, ...tomatoColors },
  strawberry: { model: "fr_berry", from: 0.76, ...berryColors },
  corn: { model: "fr_ear", from: 0.6, young: [0.7, 0.88, 0.48], ripe: [0.8, 0.84, 0.5] },
  bean: { model: "fr_pod", from: 0.66, young: [0.62, 0.86, 0.42], ripe: [0.42, 0.7, 0.28] },
  flower: { model: "fr_bloom", from: 0.55, young: flowerColors.red, ripe: flowerColors.red },
};

export interface ProduceLook {
  model: string;
  size: number;
  tint: Rgb | null;
}

/** By harvested item. */
export const produceLooks: Readonly<Record<Exclude<CropItem, FlowerItem> | "giant_pumpkin" | "apple", ProduceLook>> = {
  wheat: { model: "pr_wheat", size: 0.62, tint: null },
  carrot: { model: "pr_carrot", size: 0.7, tint: null },
  potato: { model: "pr_potato", size: 1.2, tint: null },
  pumpkin: { model: "pr_pumpkin", size: 0.5, tint: pumpkinColors.ripe },
  giant_pumpkin: { model: "pr_pumpkin", size: 1.3, tint: pumpkinColors.ripe },
  corn: { model: "pr_corn", size: 0.14, tint: [0.74, 0.88, 0.5] },
  tomato: { model: "pr_tomato", size: 0.17, tint: tomatoColors.ripe },
  strawberry: { model: "pr_strawberry", size: 0.11, tint: berryColors.ripe },
  bean: { model: "pr_bean", size: 0.24, tint: [0.45, 0.72, 0.3] },
  sunflower: { model: "pr_sunflower", size: 0.5, tint: null },
  apple: { model: "pr_apple", size: 0.17, tint: appleColors.ripe },
};

const flowerItemPrefix = "flower_";
type FlowerItem = `${typeof flowerItemPrefix}${FlowerColor}`;

/** Red for a name that is no flower colour. */
export function flowerColorOf(name: string | null): Rgb {
  return ownValue<Rgb>(flowerColors, name ?? "red") ?? flowerColors.red;
}

/** An item without a look of its own flies as a sheaf. */
export function produceLookOf(item: string): ProduceLook {
  if (!item.startsWith(flowerItemPrefix)) return ownValue<ProduceLook>(produceLooks, item) ?? produceLooks.wheat;
  return { model: "pr_flower", size: 1.5, tint: flowerColorOf(item.slice(flowerItemPrefix.length)) };
}
