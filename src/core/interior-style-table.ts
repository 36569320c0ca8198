// The looks of rooms: walls, floor, ceiling and lamp. `interior-styles` numbers them and fills in the defaults.
// A style's number is its place here, counted from 1, and saves store the numbers: only ever append.

/** The codes by which the terrain shader knows the patterns. */
// biome-ignore format: table
export const wallPatterns = {
  plaster: 0, stripe: 1, sprig: 2, trellis: 3, damask: 4, beadboard: 5, panel: 6,
  logs: 7, block: 8, brick: 9, tile: 10, shiplap: 11, pine: 12,
} as const;
/**
 * Each table counts for itself, so a word has no code of its own: "tile" is 3 here and on a floor
 * but 10 on a wall, and "panel" is 2 here but 6 on a wall. A name must be looked up in the table
 * of the field it stands in.
 */
export const wainscotPatterns = { none: 0, bead: 1, panel: 2, tile: 3 } as const;
/**
 * As in the other three tables the first code is 0, here for "boards". A code is therefore no test
 * of whether a pattern was found; compare with undefined instead. The styles refer to patterns by
 * name, so a new number here leaves the rows as they are, but the shader has to change with it.
 */
export const floorPatterns = { boards: 0, wide: 1, checker: 2, tile: 3, carpet: 4, concrete: 5, parquet: 6 } as const;
/**
 * A new pattern needs its code here and its drawing in the shader. The name is then allowed in a
 * row at once, because the field `ceil` takes its type from these keys.
 */
export const ceilingPatterns = { plaster: 0, beams: 1, planks: 2, acoustic: 3, tin: 4, deck: 5 } as const;

/** The ceiling lamp of a room; its model is "lamp_" followed by the kind. */
export type LampKind = "school" | "chand" | "drum" | "globe" | "iron" | "panel" | "shop";

/**
 * A style with nothing left out: every field is required, so code that is handed one need not ask
 * whether a colour is there. It does not carry its own number, which follows from the row's place
 * alone. Colours are plain strings, and the compiler will not notice one with a digit missing.
 */
export interface InteriorStyle {
  /**
   * The name of the style, which stays with its row while the number depends on the rows before
   * it. "home_sage" is 1, "home_rose" 2 and "home_blue" 3; without the second row "home_blue"
   * would become 2, and a room saved as 3 would turn into "home_butter". Nothing in these types
   * stops two rows from having the same key.
   */
  key: string;
  /**
   * The pattern's name, not its code: "stripe" in a row stands for `wallPatterns.stripe`, which is
   * 1. Since the type is made from that table's keys, a misspelt name does not compile. The
   * stripe, sprig, trellis, damask, logs and brick rows give a `c2` as well; the others leave it
   * to the default.
   */
  wall: keyof typeof wallPatterns;
  /** The wall's ground colour. */
  c1: string;
  /** Stripes, print, chinking, grout or mortar. */
  c2: string;
  /** The wainscot below the chair rail. */
  wains: keyof typeof wainscotPatterns;
  /** The wainscot's colour. */
  c3: string;
  /** Skirting, chair rail, cornice, door casings and window frames. */
  trim: string;
  /**
   * Has no default, so each row must choose a floor. The names come from `floorPatterns` alone:
   * "tile" and "boards" are valid here, while "plaster" or "brick" would be refused.
   */
  floor: keyof typeof floorPatterns;
  /** The floor's two colours. */
  f1: string;
  /**
   * May be left out of a row, though each one gives it at present. In "lobby", a checker floor,
   * the pair is a pale #ece8de and a dark #3d3b3a.
   */
  f2: string;
  /** 1 gives the floor pattern a quarter turn. */
  across: 0 | 1;
  /**
   * The choice decides whether a row needs `k2`. Rows with a plaster or tin ceiling leave that
   * colour out, and those with beams, planks, acoustic tiles or a deck give it. The types do not
   * tie the two together, so a forgotten `k2` compiles and quietly takes the default.
   */
  ceil: keyof typeof ceilingPatterns;
  /** The ceiling's colour. */
  k1: string;
  /** Beams, joists or the grid between ceiling tiles. */
  k2: string;
  /**
   * Goes into a model's name rather than into the shader, which is why it has no table of codes:
   * "school" leads to "lamp_school". A new kind needs a model so named, and the compiler cannot
   * check that. There is no default either, so each row names its lamp.
   */
  lamp: LampKind;
}

/**
 * The fields that a row may omit. `StyleRow` uses the list twice: it takes these fields out of
 * `InteriorStyle` and puts them back as optional ones. "home_butter" makes use of it for `c2`,
 * `wains`, `c3` and `across`. Whatever is added here also needs a default in `interior-styles`, or
 * a finished style would lack a field that its type promises. `wains` and `c3` are separate
 * entries, yet the rows give both or neither; a wainscot without its colour would still compile.
 */
type Defaulted = "c2" | "wains" | "c3" | "trim" | "f2" | "across" | "k2";

/** A style as it is written down: what has a default may be left out. */
export type StyleRow = Omit<InteriorStyle, Defaulted> & Partial<Pick<InteriorStyle, Defaulted>>;

// biome-ignore format: table
export const styleRows = [
  { key: "home_sage", wall: "plaster", c1: "#e9dfc8", wains: "bead", c3: "#9caf8e", trim: "#f4efe3",
    floor: "boards", f1: "#b8844e", f2: "#9a6a3a", ceil: "beams", k1: "#efe9dc", k2: "#5b3f2a", lamp: "school" },
  { key: "home_rose", wall: "stripe", c1: "#ecd9d0", c2: "#d9b5aa", wains: "panel", c3: "#f1ece2", trim: "#f4efe5",
    floor: "boards", f1: "#7a5034", f2: "#5e3a24", ceil: "plaster", k1: "#f1ece2", lamp: "chand" },
  { key: "home_blue", wall: "sprig", c1: "#dfe6ea", c2: "#6f8fae", wains: "bead", c3: "#f2f0e8", trim: "#f4f2ea",
    floor: "boards", f1: "#c49a63", f2: "#a77a46", across: 1, ceil: "beams", k1: "#f1efe8", k2: "#6b4a32", lamp: "school" },
  { key: "home_butter", wall: "plaster", c1: "#efdca6", trim: "#f3ead2",
    floor: "wide", f1: "#b07c47", f2: "#8e5e33", ceil: "beams", k1: "#f2eadb", k2: "#4e3524", lamp: "drum" },
  { key: "home_trellis", wall: "trellis", c1: "#e3e6d3", c2: "#7f9a72", wains: "panel", c3: "#6d4a32", trim: "#6d4a32",
    floor: "boards", f1: "#a8743f", f2: "#8b5a2e", ceil: "plaster", k1: "#efeadc", lamp: "globe" },
  { key: "home_shiplap", wall: "shiplap", c1: "#eeece4", trim: "#f6f4ee",
    floor: "boards", f1: "#b9ad99", f2: "#9d907b", ceil: "planks", k1: "#ece8de", k2: "#cfc8b8", lamp: "globe" },
  { key: "home_terra", wall: "plaster", c1: "#d9a27e", wains: "bead", c3: "#efe4cf", trim: "#efe4cf",
    floor: "boards", f1: "#8f4f33", f2: "#743c25", ceil: "beams", k1: "#f1e7d6", k2: "#4a3022", lamp: "iron" },
  { key: "home_plum", wall: "damask", c1: "#b9a0ae", c2: "#a38797", wains: "panel", c3: "#5c3a28", trim: "#5c3a28",
    floor: "parquet", f1: "#9a6436", f2: "#7a4a26", ceil: "plaster", k1: "#efe9e0", lamp: "chand" },
  { key: "home_pine", wall: "pine", c1: "#c8955a", trim: "#9a6a3a",
    floor: "wide", f1: "#a87545", f2: "#8a5a32", ceil: "planks", k1: "#c49158", k2: "#7a4f2c", lamp: "iron" },
  { key: "home_teal", wall: "stripe", c1: "#dce8e4", c2: "#8fb7ae", wains: "bead", c3: "#f3f1ea", trim: "#f5f3ec",
    floor: "boards", f1: "#c09060", f2: "#a0703f", ceil: "plaster", k1: "#f2f0ea", lamp: "school" },
  { key: "home_moss", wall: "sprig", c1: "#ebe2cc", c2: "#a0603f", wains: "panel", c3: "#7e8f6a", trim: "#f2ecdc",
    floor: "wide", f1: "#c08d55", f2: "#9c6b3a", ceil: "beams", k1: "#f0e9d8", k2: "#5a3e2a", lamp: "drum" },
  { key: "farmhouse", wall: "sprig", c1: "#efe5cc", c2: "#b0614a", wains: "bead", c3: "#f3efe4", trim: "#f5f1e6",
    floor: "wide", f1: "#c48f54", f2: "#a26d38", ceil: "beams", k1: "#f2ecdd", k2: "#4a3324", lamp: "school" },
  { key: "vezeze", wall: "sprig", c1: "#e2e8ec", c2: "#c77b8c", wains: "bead", c3: "#f4f2ec", trim: "#f6f4ee",
    floor: "boards", f1: "#c2955e", f2: "#a3743f", ceil: "beams", k1: "#f3f1ea", k2: "#6a4a33", lamp: "school" },
  { key: "motel", wall: "stripe", c1: "#e3d7bd", c2: "#c9b48c", trim: "#efe8d8",
    floor: "carpet", f1: "#6f5a4a", f2: "#8a3f36", ceil: "plaster", k1: "#efeae0", lamp: "drum" },
  { key: "hotel", wall: "damask", c1: "#e6dcc6", c2: "#d4c3a1", wains: "panel", c3: "#f1ebdd", trim: "#f4efe4",
    floor: "carpet", f1: "#5a2e34", f2: "#b08a4a", ceil: "plaster", k1: "#f3efe6", lamp: "chand" },
  { key: "lodge", wall: "logs", c1: "#a8723f", c2: "#e2d6bd", trim: "#7a5030",
    floor: "wide", f1: "#8f5e34", f2: "#734a28", ceil: "planks", k1: "#a87443", k2: "#5c3c22", lamp: "iron" },
  { key: "cabin", wall: "pine", c1: "#c99b62", trim: "#8f6438",
    floor: "wide", f1: "#9c6c3e", f2: "#7f5530", ceil: "planks", k1: "#c39058", k2: "#6e4a2a", lamp: "iron" },
  { key: "lobby", wall: "plaster", c1: "#e8dfcb", wains: "panel", c3: "#5e3d29", trim: "#5e3d29",
    floor: "checker", f1: "#ece8de", f2: "#3d3b3a", ceil: "plaster", k1: "#f2eee4", lamp: "chand" },
  { key: "council", wall: "plaster", c1: "#5f7a62", wains: "panel", c3: "#5a3824", trim: "#5a3824",
    floor: "parquet", f1: "#a46c3a", f2: "#7e4f28", ceil: "beams", k1: "#ece6d6", k2: "#4e3322", lamp: "chand" },
  { key: "library", wall: "panel", c1: "#9a6838", trim: "#6e4628",
    floor: "carpet", f1: "#3f5a43", f2: "#a08a4a", ceil: "beams", k1: "#ece5d4", k2: "#5a3a24", lamp: "school" },
  { key: "chapel", wall: "plaster", c1: "#ede6d4", wains: "panel", c3: "#6a4630", trim: "#6a4630",
    floor: "carpet", f1: "#6e2e30", f2: "#9a7a40", ceil: "beams", k1: "#f1ece0", k2: "#5a3c28", lamp: "chand" },
  { key: "boss", wall: "panel", c1: "#6a4026", trim: "#4a2c1a",
    floor: "carpet", f1: "#5a2328", f2: "#8a6a3a", ceil: "plaster", k1: "#ece6da", lamp: "chand" },
  { key: "office", wall: "plaster", c1: "#dcd8cc", trim: "#8c877c",
    floor: "carpet", f1: "#56606c", f2: "#6d7884", ceil: "acoustic", k1: "#ecebe6", k2: "#c9c8c2", lamp: "panel" },
  { key: "office_warm", wall: "plaster", c1: "#e3d6bd", wains: "panel", c3: "#8a5e3a", trim: "#8a5e3a",
    floor: "carpet", f1: "#6a5a4a", f2: "#7e6c58", ceil: "acoustic", k1: "#eeebe4", k2: "#cfcac0", lamp: "panel" },
  { key: "harbor", wall: "beadboard", c1: "#e8ecea", trim: "#2f4a66",
    floor: "wide", f1: "#a8916e", f2: "#8a7656", ceil: "planks", k1: "#eceae2", k2: "#2f4a66", lamp: "globe" },
  { key: "school", wall: "block", c1: "#ead9a8", trim: "#6f7b86",
    floor: "tile", f1: "#ddd6c4", f2: "#b6ad98", ceil: "acoustic", k1: "#eeece6", k2: "#c9c7c0", lamp: "panel" },
  { key: "clinic", wall: "plaster", c1: "#d7e6dc", wains: "tile", c3: "#eef3ef", trim: "#9fb5a9",
    floor: "tile", f1: "#e6e6e0", f2: "#c4c6c0", ceil: "acoustic", k1: "#f0f0ec", k2: "#d0d0ca", lamp: "panel" },
  { key: "lab", wall: "plaster", c1: "#e8ecee", wains: "tile", c3: "#f2f4f4", trim: "#a8b2b8",
    floor: "tile", f1: "#dfe2e2", f2: "#bfc4c6", ceil: "acoustic", k1: "#f2f2f0", k2: "#cfd1d0", lamp: "panel" },
  { key: "datacenter", wall: "block", c1: "#e6e8e8", trim: "#7a8288",
    floor: "tile", f1: "#c8cccd", f2: "#8f9598", ceil: "acoustic", k1: "#ecedec", k2: "#b9bcbc", lamp: "panel" },
  { key: "industrial", wall: "block", c1: "#b9bfae", trim: "#5f6a58",
    floor: "concrete", f1: "#8f8d88", f2: "#6f6d68", ceil: "deck", k1: "#9ea2a4", k2: "#4f5458", lamp: "shop" },
  { key: "warehouse", wall: "block", c1: "#c9c4b6", trim: "#6e6a60",
    floor: "concrete", f1: "#96938c", f2: "#76736c", ceil: "deck", k1: "#a4a6a6", k2: "#56595c", lamp: "shop" },
  { key: "garage", wall: "block", c1: "#e3dccb", trim: "#9c2f28",
    floor: "concrete", f1: "#9a9892", f2: "#7a7872", ceil: "deck", k1: "#a9abac", k2: "#5a5d60", lamp: "shop" },
  { key: "grocery", wall: "plaster", c1: "#eeeadf", wains: "tile", c3: "#cfe0cc", trim: "#6d8f68",
    floor: "checker", f1: "#ecebe4", f2: "#7e9a78", ceil: "acoustic", k1: "#f0efea", k2: "#cdccc5", lamp: "panel" },
  { key: "shop", wall: "plaster", c1: "#ebe4d2", trim: "#7b6650",
    floor: "boards", f1: "#b88a56", f2: "#9a6e40", ceil: "tin", k1: "#e6e0d0", lamp: "school" },
  { key: "pharmacy", wall: "plaster", c1: "#e9eef0", trim: "#5b7a96",
    floor: "tile", f1: "#e8e8e2", f2: "#c8cac4", ceil: "acoustic", k1: "#f1f1ee", k2: "#cfd0cc", lamp: "panel" },
  { key: "hardware", wall: "shiplap", c1: "#c79a62", trim: "#7a5532",
    floor: "wide", f1: "#8e7a5e", f2: "#74624a", ceil: "deck", k1: "#a8a9a6", k2: "#585a5a", lamp: "shop" },
  { key: "tackle", wall: "beadboard", c1: "#9db3b8", trim: "#e8e4d8",
    floor: "wide", f1: "#9a8262", f2: "#7c684c", ceil: "planks", k1: "#d8d2c2", k2: "#6a5a44", lamp: "globe" },
  { key: "surf", wall: "shiplap", c1: "#bfe0da", trim: "#f4f1e8",
    floor: "boards", f1: "#c9b48e", f2: "#ab9670", ceil: "planks", k1: "#efece2", k2: "#c8c0ae", lamp: "globe" },
  { key: "electronics", wall: "plaster", c1: "#e6e7e8", trim: "#4a5058",
    floor: "tile", f1: "#cdd0d2", f2: "#9ea3a6", ceil: "acoustic", k1: "#efefee", k2: "#c6c7c6", lamp: "panel" },
  { key: "nursery", wall: "shiplap", c1: "#d6e2c4", trim: "#6f8a5a",
    floor: "concrete", f1: "#9c9a90", f2: "#7e7c72", ceil: "planks", k1: "#e8e4d6", k2: "#7a6a4e", lamp: "shop" },
  { key: "diner", wall: "plaster", c1: "#f1e6c9", wains: "tile", c3: "#c8463e", trim: "#d8d4cc",
    floor: "checker", f1: "#efede6", f2: "#262626", ceil: "tin", k1: "#ece6d6", lamp: "globe" },
  { key: "cafe", wall: "plaster", c1: "#f0dfcf", wains: "bead", c3: "#93b8b0", trim: "#f4efe6",
    floor: "checker", f1: "#f2efe6", f2: "#a7c4be", ceil: "tin", k1: "#efe9dc", lamp: "school" },
  { key: "bistro", wall: "brick", c1: "#9a4c38", c2: "#cfc6b6", trim: "#4a3022",
    floor: "boards", f1: "#6e4528", f2: "#55331c", ceil: "beams", k1: "#e8e0d0", k2: "#3e2a1c", lamp: "iron" },
  { key: "bar", wall: "brick", c1: "#7e4232", c2: "#b8ae9c", wains: "panel", c3: "#4a2c1a", trim: "#3e2416",
    floor: "boards", f1: "#5e3a22", f2: "#472a18", ceil: "tin", k1: "#6e6656", lamp: "iron" },
  { key: "seafood", wall: "shiplap", c1: "#e9ece8", trim: "#2f5674",
    floor: "wide", f1: "#a5906e", f2: "#87735a", ceil: "planks", k1: "#ebe8de", k2: "#2f5674", lamp: "globe" },
  { key: "icecream", wall: "stripe", c1: "#f6e2e6", c2: "#f2c7cf", wains: "bead", c3: "#f6f2ea", trim: "#f6f2ea",
    floor: "checker", f1: "#f5f2ea", f2: "#e8a0ae", ceil: "tin", k1: "#f2ece2", lamp: "globe" },
  { key: "outfitter", wall: "pine", c1: "#b8864f", trim: "#5e3d24",
    floor: "wide", f1: "#8a6440", f2: "#6e4e2e", ceil: "beams", k1: "#cdb994", k2: "#4e3420", lamp: "iron" },
] as const satisfies readonly StyleRow[];
