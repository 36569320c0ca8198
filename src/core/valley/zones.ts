// The wild waters and their banks, as the terrain marks them on its columns.

/** The sea, the town lake, the rivers and the farm pond have no zone of their own. */
export const terrainZones = {
  none: 0,
  alpineLake: 1,
  creek: 2,
  marsh: 3,
  beaverPond: 4,
  beach: 5,
  /** The beaver pond's banks and the abutments of its dam. */
  beaverBank: 6,
} as const;
