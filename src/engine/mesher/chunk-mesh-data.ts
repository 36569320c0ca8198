// How a chunk's props are listed.

/** A prop record: the cell's x, y and z, the model's index, the yaw (a fence's connection mask) and the variant. */
export const floatsPerProp = 6;
