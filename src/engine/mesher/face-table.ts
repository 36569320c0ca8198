// The six faces of a cube, in the order of their vertex codes.

type Offset = readonly [x: number, y: number, z: number];

export interface Face {
  /** The normal. */
  n: Offset;
  /** The two edges; u x v = n, so the corners run counter-clockwise seen from outside. */
  u: Offset;
  v: Offset;
  /** Where corner 0 lies in the cell. */
  o: Offset;
}

// biome-ignore format: table
export const faceTable: readonly Face[] = [
  { n: [1, 0, 0],  u: [0, 0, -1], v: [0, 1, 0],  o: [1, 0, 1] },
  { n: [-1, 0, 0], u: [0, 0, 1],  v: [0, 1, 0],  o: [0, 0, 0] },
  { n: [0, 1, 0],  u: [1, 0, 0],  v: [0, 0, -1], o: [0, 1, 1] },
  { n: [0, -1, 0], u: [1, 0, 0],  v: [0, 0, 1],  o: [0, 0, 0] },
  { n: [0, 0, 1],  u: [1, 0, 0],  v: [0, 1, 0],  o: [0, 0, 1] },
  { n: [0, 0, -1], u: [-1, 0, 0], v: [0, 1, 0],  o: [1, 0, 0] },
];

export const topFace = 2;
const bottomFace = 3;

export function isSideFace(face: number): boolean {
  return face !== topFace && face !== bottomFace;
}

/** How far along u and v the corners 0 to 3 lie. On a side face, 2 and 3 are the upper ones. */
// biome-ignore format: table
const quadCorners = [[0, 0], [1, 0], [1, 1], [0, 1]] as const;

/** One number for every corner of every face, at 4 face + corner. */
export function perFaceCorner(read: (face: Face, alongU: number, alongV: number) => number): Int32Array {
  return Int32Array.from(
    faceTable.flatMap((face) => quadCorners.map(([alongU, alongV]) => read(face, alongU, alongV))),
  );
}

/** Where each corner lies in its cell. */
export const [cornerX, cornerY, cornerZ] = [0, 1, 2].map((axis) =>
  perFaceCorner(({ o, u, v }, alongU, alongV) => o[axis] + alongU * u[axis] + alongV * v[axis]),
);
