// Finding the highest block of every column, which is done several times while a world is made. The grid is read
// layer by layer from the sky down, in strips of columns: a strip of air costs four reads, and a strip whose columns
// all have their top is not looked at again.

const stripLength = 16;

/** Writes the y of each column's highest block into `height`, or -1 for a column of air. */
export function findColumnTops(data: Uint8Array, height: Int16Array): void {
  height.fill(-1);
  // The first column of each strip that still has a column without a top.
  const strips = new Int32Array(Math.ceil(height.length / stripLength));
  for (let i = 0; i < strips.length; i++) strips[i] = i * stripLength;
  let open = strips.length;
  for (let y = data.length / height.length - 1; y >= 0 && open > 0; y--)
    open = scanLayer(data, height, y, strips, open);
}

/** Scans the first `open` strips, moves those that stay open to the front and returns their number. */
function scanLayer(data: Uint8Array, height: Int16Array, y: number, strips: Int32Array, open: number): number {
  const columns = height.length;
  const layer = data.subarray(y * columns, (y + 1) * columns);
  const words = new DataView(layer.buffer, layer.byteOffset, columns);
  let kept = 0;
  for (let i = 0; i < open; i++) {
    const first = strips[i];
    const end = Math.min(first + stripLength, columns);
    if ((end - first === stripLength && isAir(words, first)) || noteTops(layer, height, y, first, end)) {
      strips[kept++] = first;
    }
  }
  return kept;
}

function isAir(words: DataView, at: number): boolean {
  return (words.getInt32(at) | words.getInt32(at + 4) | words.getInt32(at + 8) | words.getInt32(at + 12)) === 0;
}

/** Tells whether any of the columns is still without a top. */
function noteTops(layer: Uint8Array, height: Int16Array, y: number, first: number, end: number): boolean {
  let anyOpen = false;
  for (let column = first; column < end; column++) {
    if (height[column] >= 0) continue;
    if (layer[column] === 0) anyOpen = true;
    else height[column] = y;
  }
  return anyOpen;
}
