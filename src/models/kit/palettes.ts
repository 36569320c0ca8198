// The colours that people's looks are picked from, in linear light. A look stores positions in these lists.
import { hexToLinear, palette } from "../../core/colour";

/** From light to dark. */
export const skinTones = palette("#f3d2b6 #e8b996 #d69f78 #b98056 #946040 #70452c #52311f");

export const shirtColours = palette(
  "#b8413e #3f6fae #6f9a44 #7a5a9a #e08a38 #e6e3dc #2c4d75 #cfa93e #2f9189 #c9657e #8a4a2e #4a5560 #9bb8d0 #5f7f5a",
);

export const trouserColours = palette("#34405a #283754 #a8946a #27272b #56595f #5a4431 #4f5836 #6b5a78 #394a5c");

export const coatColours = palette("#5b3b2a #2e3a4c #7a2e2a #3b4a34 #8a7a5c #2b2b30 #6a5a4a #23466b");

export const hairColours = {
  black: hexToLinear("#1c1714"),
  dark: hexToLinear("#34251a"),
  brown: hexToLinear("#5a3c25"),
  chestnut: hexToLinear("#6e3d22"),
  auburn: hexToLinear("#86401f"),
  red: hexToLinear("#a2502a"),
  blond: hexToLinear("#b58c4c"),
  fair: hexToLinear("#cdb07a"),
  golden: hexToLinear("#dcc07e"),
  grey: hexToLinear("#8c8781"),
  white: hexToLinear("#d4d0c9"),
};

/** Fixed colours that several pieces of a person share. */
export const personColours = {
  /** Also teeth and the eye's highlight. */
  eyeWhite: hexToLinear("#f4f1ea"),
  pupil: hexToLinear("#1a1512"),
  sole: hexToLinear("#1a1614"),
  womensShoe: hexToLinear("#3a2a26"),
  mensShoe: hexToLinear("#4a3526"),
  whiteShoe: hexToLinear("#eeede8"),
  whiteSole: hexToLinear("#c9c7c0"),
  /** Under vests, frocks and jackets, with its collar and cuffs. */
  whiteShirt: hexToLinear("#f2f0ea"),
  gold: hexToLinear("#d8a93c"),
  glassesFrame: hexToLinear("#1d1d22"),
};
