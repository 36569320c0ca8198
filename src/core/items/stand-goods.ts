// What the farm grows and its hired seller trades, as both the farm and its windows list them.

/** In the order in which the crops are offered. */
// biome-ignore format: table
export const cropLabels = {
  wheat: "Wheat", carrot: "Carrots", potato: "Potatoes", pumpkin: "Pumpkins", corn: "Sweet corn", tomato: "Tomatoes",
  strawberry: "Strawberries", bean: "Green beans", sunflower: "Sunflowers", flower: "Flowers",
};

// biome-ignore format: table
export const standGoods: readonly string[] = [
  "wheat", "carrot", "potato", "pumpkin", "corn", "tomato", "strawberry", "bean", "sunflower", "apple", "milk", "beef",
];

export const standSupplies: readonly string[] = [
  ...Object.keys(cropLabels).map((crop) => `seed_${crop}`),
  "feed",
  "fertilizer",
];
