// The crops. The tables that need a row for each are keyed by these types, so the compiler names what a new crop lacks.

/** In the order in which they are offered. */
// biome-ignore format: table
export const cropLabels = {
  wheat: "Wheat", carrot: "Carrots", potato: "Potatoes", pumpkin: "Pumpkins", corn: "Sweet corn", tomato: "Tomatoes",
  strawberry: "Strawberries", bean: "Green beans", sunflower: "Sunflowers", flower: "Flowers",
};

export type CropId = keyof typeof cropLabels;
export type FlowerColor = "red" | "yellow" | "blue" | "white" | "purple";

export type CropSeed = `seed_${CropId}`;
/** What a harvest gives; flowers are kept by colour. */
export type CropItem = Exclude<CropId, "flower"> | `flower_${FlowerColor}`;

export const cropIds = Object.keys(cropLabels) as readonly CropId[];
export const cropSeeds: readonly CropSeed[] = cropIds.map((crop) => `seed_${crop}` as const);
