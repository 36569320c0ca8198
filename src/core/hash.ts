// Hashes behind every choice that must be the same on every run. Several look alike and are not:
// each fixes a valley, a model or a town, so none may be merged with another or "improved".

/**
 * A number in [0, 1) for a cell and a salt. The sum is formed in doubles before it wraps to 32 bits,
 * and with large salts that rounding decides the result.
 */
export function cellHash(x: number, z: number, salt = 0): number {
  const sum = (x * 374761393 + z * 668265263 + salt * 144269504) | 0;
  const mixed = Math.imul(sum ^ (sum >>> 13), 1274126177);
  return ((mixed ^ (mixed >>> 16)) >>> 0) / 4294967296;
}

/** 32-bit FNV-1a over the UTF-16 units of a text. */
export function fnv1a(text: string): number {
  let hash = 2166136261;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 16777619);
  return hash >>> 0;
}

/** A number in [0, 1) for a text. */
export function hashUnit(text: string): number {
  return fnv1a(text) / 2 ** 32;
}

/** Chooses the tint and variant of the prop in a cell. */
export function propLookHash(x: number, y: number, z: number): number {
  return (Math.imul(x, 2654435761) ^ Math.imul(z, 40503) ^ Math.imul(y, 97)) >>> 0;
}

/** Chooses a plant's variant and whether it is thinned out; unsigned. */
export function plantHash(a: number, b: number): number {
  const first = Math.imul(a ^ Math.imul(b, 2654435761), 2246822507);
  const second = Math.imul(first ^ (first >>> 13), 3266489909);
  return (second ^ (second >>> 16)) >>> 0;
}

/** An unmixed hash of a cell; unsigned. */
export function spatialHash3(x: number, y: number, z: number): number {
  return (Math.imul(x, 73856093) ^ Math.imul(z, 19349663) ^ Math.imul(y, 83492791)) >>> 0;
}

/** `spatialHash3` mixed once more, so that even its low bits differ from cell to cell of a stack; unsigned. */
export function stackHash(x: number, y: number, z: number): number {
  const cell = spatialHash3(x, y, z);
  const mixed = Math.imul(cell ^ (cell >>> 13), 1540483477);
  return (mixed ^ (mixed >>> 15)) >>> 0;
}

/** A number in [0, 1) for a tree's root; it bends the trunk. */
export function treeHash(x: number, y: number, z: number): number {
  const sum = Math.imul(x ^ 2654435769, 374761393) ^ Math.imul(y, 668265263) ^ Math.imul(z, 1274126177);
  const mixed = Math.imul(sum ^ (sum >>> 13), 1274126177);
  return ((mixed ^ (mixed >>> 16)) >>> 0) / 4294967296;
}

/** A column and a stream number to [0, 1): gives each tree and plant its place in the seasons. */
export function seasonHash(x: number, z: number, stream: number): number {
  let hash = Math.imul(x ^ Math.imul(z, 2654435761) ^ Math.imul(stream, 2246822507), 668265261);
  hash = Math.imul(hash ^ (hash >>> 15), 739982445);
  return ((hash ^ (hash >>> 12)) >>> 0) / 2 ** 32;
}

/** Like `cellHash`, but its three products are joined by XOR. It varies crops and distant tree crowns. */
export function cellHashXor(a: number, b: number, c: number): number {
  const joined = Math.imul(a, 374761393) ^ Math.imul(b, 668265263) ^ Math.imul(c, 2246822519);
  const mixed = Math.imul(joined ^ (joined >>> 13), 1274126177);
  return ((mixed ^ (mixed >>> 16)) >>> 0) / 4294967296;
}

/** `cellHash` with its 32 bits read as a signed number, so in [-0.5, 0.5): how fast a cut tree grows back. */
export function regrowthHash(index: number, variant: number): number {
  const unit = cellHash(index, variant);
  return unit < 0.5 ? unit : unit - 1;
}

/** A number in [0, 1) for a point of the whole-number lattice; the noise of the models stands on it. */
export function latticeHash3(x: number, y: number, z: number): number {
  const sum = (Math.imul(x, 374761393) + Math.imul(y, 668265263) + Math.imul(z, 1442695041)) | 0;
  const mixed = Math.imul(sum ^ (sum >>> 13), 1274126177);
  return ((mixed ^ (mixed >>> 16)) >>> 0) / 4294967296;
}

/** FNV-1a over a text, started from a town's seed; unsigned and not mixed. */
export function seededFnv1a(seed: number, text: string): number {
  let hash = 2166136261 ^ seed;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 16777619);
  return hash >>> 0;
}

/** A number in [0, 1) for a town's seed and a text: a decision that draws nothing from the town's generators. */
export function seededTextHash(seed: number, text: string): number {
  const hash = seededFnv1a(seed, text);
  const mixed = Math.imul(hash ^ (hash >>> 13), 1540483477);
  return ((mixed ^ (mixed >>> 15)) >>> 0) / 4294967296;
}

/** Two whole numbers, such as a citizen's id and a day, to 32 bits; unsigned. It fixes habits that are not saved. */
export function pairHashU32(a: number, b: number): number {
  const joined = Math.imul(a, 2654435761) ^ Math.imul(b + 40503, 40503);
  const mixed = Math.imul(joined ^ (joined >>> 15), 2246822519);
  return (mixed ^ (mixed >>> 13)) >>> 0;
}

/** `pairHashU32` as a number in [0, 1). */
export function pairHash(a: number, b: number): number {
  return pairHashU32(a, b) / 4294967296;
}

/** One number for two citizens' ids, in whichever order they come. */
export function pairKey(a: number, b: number): number {
  return Math.min(a, b) * 100003 + Math.max(a, b);
}

/** A number in [0, 1) for two citizens' ids: the lower, the better the first knew the second. */
export function acquaintanceHash(a: number, b: number): number {
  return ((Math.imul(a + 1, 2654435761) ^ Math.imul(b + 7, 40503)) >>> 0) / 4294967296;
}

/** One decision about a person's look, unsigned. */
export function appearanceHash(seed: number, index: number): number {
  const mixed = Math.imul(seed ^ 2654435769, 2654435761) ^ Math.imul(index + 17, 40503);
  const spread = Math.imul(mixed ^ (mixed >>> 15), 2246822519);
  return (spread ^ (spread >>> 13)) >>> 0;
}

/** A number in [0, 1) for one of a skater's habits. */
export function saltedHash01(id: number, salt: number): number {
  const mixed = Math.imul(id ^ 2654435769, 2654435761) ^ Math.imul(salt + 17, 1597334677);
  return (((mixed ^ (mixed >>> 15)) >>> 0) % 10007) / 10007;
}
