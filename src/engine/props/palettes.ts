// The colours that outdoor props are tinted with, in linear light.
import { palette, type Rgb } from "../../core/colour";

export const noTint: Rgb = [1, 1, 1];

export const awningColours = palette("#4f7049 #8e3f33 #3f5a78 #c09640 #e4dac0 #a65d3d");
export const parasolColours = palette("#e6dcc4 #7f9470 #b06a4a #3f5670 #4f6e4a #c8a256 #9a4a3c #d9cfb6");
export const towelColours = palette("#c9604a #4f7a96 #e0c26a #6f9a7a #d98a8a #e8e2d2 #8a6aa0 #3f6070");
export const tentColours = palette("#6f7451 #cdbf98 #9a5a3c #4c6b4a #5a6e82 #b49a6a");
export const surfColours = palette("#8fb8b0 #e0cfa0 #b85a46 #86a8c8 #efe8d8 #d0a64c #6f9a86");
export const flagColours = palette("#2f4a72 #8e2f2b #3f6a44 #c8742c");
export const binColours = palette("#3f6a46 #3c587a #4d5256");
export const newsBoxColours = palette("#3c5a86 #a33c34 #3f6e4c #d0a23c");
export const canoeColours = palette("#9a3a2c #3f6a4a #7e5434 #3f5a78");
export const rolloffColours = palette("#7a4a34 #3c587a #45494c #3f6a46");
export const hungGearColours = palette("#c8a24c #3f6b4e #b4553c #3c5a86 #e2dccd");
export const loungerColours = palette("#e8e0cc #3f5a78 #7f9470 #c9b48a");
