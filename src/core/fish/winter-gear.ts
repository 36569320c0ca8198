// What the bait shop sells for the ice. Prices are dollars.

export const winterGearOrder = ["auger", "parka", "skates", "shanty"] as const;
/**
 * The union of the four words in the list above, which `as const` keeps as literals. The table
 * below needs a row for each of them and accepts no other key, so a fifth word in the list fails
 * to compile until its label, cost and text are written.
 */
export type WinterGearId = (typeof winterGearOrder)[number];

// biome-ignore format: table
export const winterGear: Readonly<Record<WinterGearId, { label: string; cost: number; desc: string }>> = {
  auger: {
    label: "Hand auger", cost: 65,
    desc: "An eight-inch hand auger. Crank a hole through the lake ice and fish through it.",
  },
  parka: {
    label: "Winter parka", cost: 140,
    desc: "Down-filled, with a fur-lined hood. Keeps the cold and the wind out all winter.",
  },
  skates: {
    label: "Ice skates", cost: 55,
    desc: "Lace up and glide on any frozen lake. Dazediraz skates on the rink by the town shore once the lake freezes.",
  },
  shanty: {
    label: "Ice shanty", cost: 420,
    desc: "A little red fish house on runners: a stove, a bench and two holes in the floor. Set it up on a frozen lake; the bait shop tows it home before the thaw.",
  },
};
