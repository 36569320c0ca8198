// The shading flags that a block gives its faces. The chunk mesher adds bits of its own.

/** Tinted like grass, from the soil-moisture map. */
export const grassyFlag = 1;
/** Coloured like leaves, by season and by a key for each plant or crown. */
export const leafyFlag = 2;
/** Sways in the wind. */
export const swayFlag = 4;
/** Glows after dark, where the column is marked as lit. */
export const nightLitFlag = 8;
/** Glows at all hours. */
export const alwaysLitFlag = 16;
/** The turf pixels of the side tile (alpha 254) are tinted like the grass on top. */
export const turfLipFlag = 128;
