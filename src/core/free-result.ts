// What came from a worker is given back by whoever has used it up. The browser keeps a worker's message, and all arrays
// that came in it, until the next major collection. Hundreds of megabytes would gather, which is what brings such a
// collection on, and each of them holds a frame up by some 20 milliseconds.

/** Frees the typed arrays among a result's fields. Nobody may read them any more. */
export function freeResult(result: object): void {
  for (const field of Object.values(result)) {
    if (!ArrayBuffer.isView(field)) continue;
    const buffer: ArrayBufferLike & { transfer?(newByteLength: number): ArrayBuffer } = field.buffer;
    // Two fields may share a buffer, and what has been moved on is empty.
    if (buffer.byteLength > 0) buffer.transfer?.(0);
  }
}
