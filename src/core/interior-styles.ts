// Interior styles by number. The world marks every cell of a room with a style number, the chunk vertex carries it
// in six bits, and the terrain shader looks the patterns and colours up in a small texture.
import { hexToRgb } from "./colour";
import {
  ceilingPatterns,
  floorPatterns,
  type InteriorStyle,
  type LampKind,
  type StyleRow,
  styleRows,
  wainscotPatterns,
  wallPatterns,
} from "./interior-style-table";

export type StyleKey = (typeof styleRows)[number]["key"];

const mostStyles = 63;

/** The style texture has one column for each style number. */
export const styleTextureWidth = 64;
export const styleTextureHeight = 8;

function withDefaults(row: StyleRow): InteriorStyle {
  return { c2: row.c1, wains: "none", c3: "#f0ebe0", trim: "#f2eee4", f2: row.f1, across: 0, k2: "#5a4030", ...row };
}

/** The styles by number. Number 0 is no style: outdoors, or a cell that is not marked as inside. */
export const interiorStyles: readonly (InteriorStyle | undefined)[] = [undefined, ...styleRows.map(withDefaults)];

if (interiorStyles.length > mostStyles) throw new Error("interior styles: 63 at most (6 bits in the vertex)");

/** A style's number by its key; the empty key gives 0. */
export const styleIndex: Readonly<Record<string, number>> = Object.fromEntries(
  interiorStyles.map((style, number) => [style?.key ?? "", number]),
);

/** The keys that a house draws its style from, by a hash. */
// biome-ignore format: table
export const homeStyles: readonly StyleKey[] = [
  "home_sage", "home_rose", "home_blue", "home_butter", "home_trellis", "home_shiplap",
  "home_terra", "home_plum", "home_pine", "home_teal", "home_moss",
];

/** The ceiling lamp of each style number. */
export const styleLampKinds: readonly LampKind[] = interiorStyles.map((style) => style?.lamp ?? "globe");

/** The RGBA bytes of the style texture: each row holds one colour of every style, with a code in its alpha. */
export function interiorStyleTexture(): Uint8Array {
  const texels = new Uint8Array(styleTextureWidth * styleTextureHeight * 4);
  interiorStyles.forEach((style, number) => {
    if (!style) return;
    const rows: [colour: string, code: number][] = [
      [style.c1, wallPatterns[style.wall]],
      [style.c2, wainscotPatterns[style.wains]],
      [style.c3, 0],
      [style.trim, floorPatterns[style.floor]],
      [style.f1, style.across],
      [style.f2, ceilingPatterns[style.ceil]],
      [style.k1, 0],
      [style.k2, 0],
    ];
    rows.forEach(([colour, code], row) => {
      texels.set([...hexToRgb(colour), code], (row * styleTextureWidth + number) * 4);
    });
  });
  return texels;
}
