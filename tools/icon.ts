// The window's icon: a seedling under a clear sky, as pixel art in an icon file.
import { hexToRgb } from "../src/core/colour";
import { encodePng } from "./png";

// biome-ignore format: table
const picture = [
  "  ............  ",
  " ...........ss. ",
  "...........ssss.",
  "...........ssss.",
  "..LLL.......ss..",
  "..LLLL...LL.....",
  "...LLlL.LLLL....",
  "....LLlLlLLL....",
  ".......llLL.....",
  ".......l........",
  ".......l........",
  "gggggggggggggggg",
  "dgddgdddgddddgdd",
  "dddddddddddddddd",
  " ddDddddDddDddd ",
  "  ddddDddddddd  ",
];

const palette = new Map([
  [".", "#8fcdf2"],
  ["s", "#f7d154"],
  ["L", "#4fae4a"],
  ["l", "#2f7d38"],
  ["g", "#69bb4c"],
  ["d", "#7a5233"],
  ["D", "#5c3c24"],
]);

const scale = 4;
const size = picture.length * scale;

/** An icon file may hold a PNG as it is, behind a header that lists it. */
export function iconFile(): Buffer {
  const png = encodePng(size, size, paint());
  const header = Buffer.alloc(22);
  header.writeUInt16LE(1, 2); // an icon, not a cursor
  header.writeUInt16LE(1, 4); // one picture
  header.set([size, size], 6);
  header.writeUInt16LE(1, 10); // colour planes
  header.writeUInt16LE(32, 12); // bits a pixel
  header.writeUInt32LE(png.length, 14);
  header.writeUInt32LE(header.length, 18);
  return Buffer.concat([header, png]);
}

function paint(): Uint8Array {
  const rgba = new Uint8Array(size * size * 4);
  for (let y = 0; y < size; y++) {
    for (let x = 0; x < size; x++) {
      const colour = palette.get(picture[Math.floor(y / scale)][Math.floor(x / scale)]);
      if (colour) rgba.set([...hexToRgb(colour), 255], (y * size + x) * 4);
    }
  }
  return rgba;
}
