// What a tile looks like from afar.

/** The mean red, green and blue of the texels that are at least half opaque; null without any. */
export function meanOpaqueColour(rgba: ArrayLike<number>): [number, number, number] | null {
  let red = 0;
  let green = 0;
  let blue = 0;
  let count = 0;
  for (let texel = 0; texel < rgba.length; texel += 4) {
    if (rgba[texel + 3] < 128) continue;
    red += rgba[texel];
    green += rgba[texel + 1];
    blue += rgba[texel + 2];
    count++;
  }
  return count > 0 ? [red / count, green / count, blue / count] : null;
}
