// One lettered face, and the looks that it can have.

import { ownValue } from "../../core/json";
import type { Vec3 } from "../../core/vec";

export type SignStyleName = "corp" | "shop" | "stone" | "plaque" | "sale" | "road" | "wood";

/** Where a face stands: its centre, and the level direction in which it looks. Metres. */
export interface SignPlacement {
  x: number;
  y: number;
  z: number;
  n: Readonly<Vec3>;
}

export interface SignSpec extends SignPlacement {
  /** The same for a face whatever it comes to say. */
  key: string;
  text: string;
  sub?: string;
  style: SignStyleName;
  /** The bar of a "corp" face, the background of a "shop" face. */
  accent?: string;
  /** The face's height; its width follows from its words. A face wider than `maxW` is scaled down as a whole. */
  h: number;
  maxW?: number;
  /** Makes it a free-standing board, on posts that reach this far below it. */
  posts?: number;
  /** It hangs where people come behind it, and needs a back: its face would show mirrored. */
  hangs?: boolean;
  /** It glows in the dark. */
  emissive?: boolean;
}

export interface SignStyle {
  bg: string;
  /** The colours of the two lines. */
  fg: string;
  sub: string;
  accent: string | null;
  border: string | null;
  /** The main line's weight. */
  font: number;
  serif: boolean;
}

// biome-ignore format: table
const signStyles: Readonly<Record<SignStyleName, SignStyle>> = {
  corp:   { bg: "#1c232c", fg: "#f4f1ea", sub: "#aeb8c2", accent: "#f0b54a", border: null, font: 700, serif: false },
  shop:   { bg: "#2f7d4a", fg: "#ffffff", sub: "rgba(255,255,255,0.82)", accent: null, border: "#ffffff", font: 700, serif: false },
  stone:  { bg: "#d9d4c7", fg: "#2c2a26", sub: "#5b574f", accent: null, border: "#a9a397", font: 700, serif: true },
  plaque: { bg: "#efe6d2", fg: "#3a2c1c", sub: "#6b5a44", accent: null, border: "#7a5e3c", font: 600, serif: true },
  sale:   { bg: "#c0392b", fg: "#ffffff", sub: "#ffe",    accent: null, border: "#ffffff", font: 800, serif: false },
  road:   { bg: "#1f5e3a", fg: "#ffffff", sub: "#d8ecdf", accent: null, border: "#ffffff", font: 700, serif: false },
  wood:   { bg: "#7a5a38", fg: "#fff6e0", sub: "#f0dcb4", accent: null, border: "#4f3a24", font: 800, serif: true },
};

const plainStyle: SignStyle = {
  bg: "#222",
  fg: "#fff",
  sub: "#ccc",
  accent: null,
  border: null,
  font: 700,
  serif: false,
};

export function styleOf({ style, accent }: SignSpec): SignStyle {
  const look = ownValue(signStyles, style) ?? plainStyle;
  if (accent && style === "corp") return { ...look, accent };
  return accent && style === "shop" ? { ...look, bg: accent } : look;
}

/** Normals, by the way that a face looks. */
export const facing = { n: [0, 0, -1], s: [0, 0, 1], w: [-1, 0, 0], e: [1, 0, 0] } as const;
