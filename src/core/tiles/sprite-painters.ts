// Sprites on a transparent ground: grasses, flowers, young trees, crops by growth stage, and a few small things.
// Row 15 is a sprite's foot. What leans out of the tile is lost; nothing wraps.
import { clamp } from "../math";
import type { Rng } from "../rng";
import {
  drawStalk,
  fillArea,
  fillShaded,
  forArea,
  getPixel,
  type Painter,
  type PainterTable,
  paintCleared,
  type Span,
  setPixel,
  setShade,
  shade,
  type TilePixels,
} from "./pixel-kit";

const foot = 15;
const stemGreen = "#5d8a3c";
const bark = "#6b5133";

/** From the dark foot of a blade to its light tip. */
const grassShades = ["#1c3017", "#253d1d", "#2f4923", "#3a5529", "#465e2e", "#566533"];

/** A stand of stalks; each draws its column, then its height, then its lean. */
interface Stand {
  /**
   * How many stalks to draw. They may share a column, so fewer can be visible.
   */
  count: number;
  columns: Span;
  heights: Span;
  /** The most that a stalk leans to either side. */
  lean?: number;
  /** Taken in turn. */
  colours: readonly string[];
  /**
   * The row where the stalks stand, 15 if left out. A pot or a row of roots below them needs a
   * higher one.
   */
  row?: number;
}

/**
 * The order of the draws within a stalk is part of the picture. Later stalks cover earlier ones.
 */
function drawStand(px: TilePixels, rng: Rng, { count, columns, heights, lean, colours, row = foot }: Stand): void {
  for (let i = 0; i < count; i++) {
    const x = rng.int(...columns);
    const height = rng.int(...heights);
    // The lean is drawn before the stalk's shades. A stand without a lean skips that draw
    // altogether, so adding one changes every later draw.
    drawStalk(px, x, row, height, colours[i % colours.length], rng, lean ? rng.int(-lean, lean) : 0);
  }
}

function stand(stalks: Stand): Painter {
  return (px, rng) => drawStand(px, rng, stalks);
}

/** Blades that bend outward from the middle, the outer ones shorter and in front. */
function paintTufts(px: TilePixels, rng: Rng, count: number, minHeight: number, maxHeight: number, spread = 5): void {
  // All blades are placed before any is painted, because they have to be sorted by height first.
  const blades = Array.from({ length: count }, () => {
    const x = 7.5 + (rng() - 0.5) * 2 * spread;
    // A blade in the middle keeps its full height. With a spread of 5, one at the outer edge keeps
    // 1 - 0.5 * (5 / 5.5)² = 0.59 of it.
    const stunting = 1 - 0.5 * ((x - 7.5) / (spread + 0.5)) ** 2;
    return { x, height: Math.max(2, Math.round(rng.range(minHeight, maxHeight) * stunting)) };
  });
  // Tallest first, so the short ones are painted over them and stand in front.
  for (const { x, height } of blades.sort((a, b) => b.height - a.height)) {
    // The first part bends a blade away from the middle, more the further out it stands; the
    // second moves it slightly to either side.
    const bend = ((x - 7.5) / spread) * (0.5 + rng() * 1.3) + (rng() - 0.5) * 1.2;
    for (let i = 0; i < height; i++) {
      const up = i / Math.max(1, height - 1);
      // The jitter can push the index at the foot below 0, which the clamp catches. At the tip 5.6
      // ± 0.35 always gives 5, the lightest shade.
      const green = grassShades[clamp(Math.floor(up * 5.6 + (rng() - 0.5) * 0.7), 0, 5)];
      // Squaring `up` keeps the lower part nearly upright and puts most of the bend near the tip.
      setShade(px, Math.round(x + bend * up * up), foot - i, green, shade(rng, 0.95, 0.1));
    }
  }
  // Works only on a tile that was cleared beforehand, where an alpha of 0 means that nothing was
  // painted.
  const isDrawn = (x: number, y: number) => getPixel(px, x, y)[3] > 0;
  forArea([1, 14], [12, foot], (x, y) => {
    // Closes gaps of a single pixel near the foot, so that the tuft looks dense there. A gap of
    // two stays open, since neither pixel has painted neighbours on both sides. Columns 0 and 15
    // are left out, because each lacks a neighbour inside the tile.
    const isGap = !isDrawn(x, y) && isDrawn(x - 1, y) && isDrawn(x + 1, y);
    if (isGap) setShade(px, x, y, grassShades[y >= 14 ? 0 : 1], shade(rng, 0.95, 0.1));
  });
}

/**
 * A curved stalk with four seeds at its top, which alternate between the stalk's end column and
 * the column beside it.
 */
function drawSeedStalk(px: TilePixels, rng: Rng, x: number): void {
  const height = rng.int(11, 15);
  const lean = (rng() - 0.5) * 3;
  for (let i = 0; i < height; i++) {
    const up = i / (height - 1);
    setShade(px, Math.round(x + lean * up * up), foot - i, grassShades[up < 0.5 ? 3 : 4], shade(rng, 0.96, 0.08));
  }
  const topColumn = Math.round(x + lean);
  // The loose seeds hang on the side to which the stalk leans, and on the right if it leans to
  // neither.
  const leanColumn = topColumn + (lean < 0 ? -1 : 1);
  for (let i = 0; i < 4; i++) {
    const onStalk = i % 2 === 0;
    const seedColour = onStalk ? "#868447" : "#76763f";
    // The stalk ends on row 16 - `height`, where the seeds begin: a height of 12 puts them on rows
    // 4 to 7.
    setShade(px, onStalk ? topColumn : leanColumn, 16 - height + i, seedColour, shade(rng, 0.95, 0.1));
  }
}

/** Scattered leaves, densest in the middle column. */
interface Crown {
  columns: Span;
  rows: Span;
  /**
   * The chance of a leaf in column 8, from which `thinning` is counted.
   */
  density: number;
  /** The density lost with each column from the middle. */
  thinning: number;
  colour: string;
}

function drawCrown(px: TilePixels, rng: Rng, crown: Crown, least: number, spread: number): void {
  forArea(crown.columns, crown.rows, (x, y) => {
    // For the bush this is 0.7 in column 8 and 0.7 - 6 * 0.04 = 0.46 in column 2. Where no leaf
    // grows, a trunk drawn earlier shows through.
    const grows = rng.chance(crown.density - Math.abs(x - 8) * crown.thinning);
    if (grows) setShade(px, x, y, crown.colour, shade(rng, least, spread));
  });
}

/** A cross of petals at (place, place) on top of its stem. */
function crossFlower(place: number, petals: string, centre: string): Painter {
  return (px, rng) => {
    // At place 7 the stem is eight pixels high and ends on row 8. The lowest petal then covers its
    // top, so the stem comes first and the centre last.
    drawStalk(px, place, foot, foot - place, stemGreen, rng);
    fillArea(px, [place - 1, place + 1], place, petals);
    fillArea(px, place, [place - 1, place + 1], petals);
    setPixel(px, place, place, centre);
  };
}

/**
 * A frond bends sideways with the square of the way along it, and leaves sit on both sides of its
 * rib.
 */
function drawFrond(px: TilePixels, rng: Rng, footColumn: number, lean: number, length: number): void {
  for (let i = 0; i < length; i++) {
    const along = i / length;
    const x = Math.round(footColumn + lean * along * along);
    // A leaning frond rises less, as if it bowed down. With a lean of 6 and a length of 6, step 5
    // climbs 5 * (1 - 0.29) = 3.5, rounded to 4 rows.
    const y = foot - Math.round(i * (1 - (0.35 * along * Math.abs(lean)) / 6));
    setShade(px, x, y, "#4f7f34", shade(rng, 0.85, 0.2));
    // Leaves start at the third step and then grow on every other one, so the rib shows between
    // them.
    if (i < 2 || i % 2 === 1) continue;
    // Leaves reach two pixels near the foot and one towards the tip. The outer pixel sits a row
    // lower, which makes them droop.
    for (let reach = 1; reach <= Math.max(1, Math.round(3 * (1 - along))); reach++) {
      const row = reach > 1 ? y + 1 : y;
      setShade(px, x - reach, row, "#6a9a45", shade(rng, 0.8, 0.3));
      setShade(px, x + reach, row, "#6a9a45", shade(rng, 0.8, 0.3));
    }
  }
}

const wildPlants: PainterTable = {
  tall_grass: (px, rng) => paintTufts(px, rng, 16, 6, 13),
  tall_grass_short: (px, rng) => paintTufts(px, rng, 13, 3, 8, 5.5),
  tall_grass_seed(px, rng) {
    // The tuft comes first: it fills its gaps from what is already painted, and seed stalks drawn
    // before it would count as blades.
    paintTufts(px, rng, 12, 4, 10);
    for (const x of [5, 9, 12]) drawSeedStalk(px, rng, x);
  },
  beach_grass: stand({ count: 6, columns: [2, 13], heights: [6, 12], lean: 3, colours: ["#8f9d58", "#a7b36a"] }),
  bush(px, rng) {
    drawCrown(px, rng, { columns: [2, 13], rows: [6, 15], density: 0.7, thinning: 0.04, colour: stemGreen }, 0.7, 0.5);
  },
  sapling(px, rng) {
    // The trunk covers rows 15 to 8 and the crown comes down to row 9, so they overlap and don't
    // come apart where leaves are missing.
    drawStalk(px, 8, foot, 8, bark, rng);
    drawCrown(px, rng, { columns: [3, 12], rows: [2, 9], density: 0.55, thinning: 0.05, colour: "#5e9a3a" }, 0.75, 0.4);
  },
  young_tree(px, rng) {
    drawStalk(px, 8, foot, 11, bark, rng);
    drawCrown(px, rng, { columns: [2, 13], rows: [0, 8], density: 0.62, thinning: 0.05, colour: "#4f8a34" }, 0.75, 0.4);
  },
  fern(px, rng) {
    // The upright middle frond is drawn first; the outer ones are shorter, lean more and lie in
    // front.
    drawFrond(px, rng, 8, 0, 11);
    drawFrond(px, rng, 5, -4, 9);
    drawFrond(px, rng, 11, 4, 9);
    drawFrond(px, rng, 3, -6, 6);
    drawFrond(px, rng, 13, 6, 6);
  },
  cattail(px, rng) {
    drawStand(px, rng, { count: 6, columns: [1, 14], heights: [8, 15], lean: 2, colours: ["#5a7a3a", "#6f8f45"] });
    for (const x of [4, 10]) {
      const top = rng.int(1, 3);
      drawStalk(px, x, foot, foot - top, "#6b7f40", rng);
      // The brown head begins on the stem's last row. With `top` at 2 the stem ends on row 3 and
      // the head covers rows 3 to 6.
      fillShaded(px, rng, [x - 1, x], [top + 1, top + 4], "#6a4326", 0.85, 0.25);
    }
  },
  reeds(px, rng) {
    const colours = ["#7fa050", "#6c8f45", "#9db36a", "#8a9a55"];
    for (let i = 0; i < 11; i++) {
      // The first seven stalks reach row 0 and take no draw for their height; the other four are
      // shorter and drawn in front.
      drawStalk(px, rng.int(0, 15), foot, i < 7 ? 16 : rng.int(9, 15), colours[i % 4], rng, rng.int(-2, 2));
    }
  },
  lily_pad(px, rng) {
    forArea([2, 13], [3, 13], (x, y) => {
      const inNotch = x > 7.5 && y === 8;
      // A disc around (7.5, 8) with one row cut out from the middle to the right. In columns 2 and
      // 13 the sum is at least 30.25, so they stay empty.
      if ((x - 7.5) ** 2 + (y - 8) ** 2 < 30 && !inNotch) setShade(px, x, y, "#3f7a34", shade(rng, 0.85, 0.25));
    });
  },
};

const flowers: PainterTable = {
  flower_red: crossFlower(7, "#d23c3c", "#f0d040"),
  flower_yellow: crossFlower(8, "#f2d43a", "#b8862a"),
  flower_blue: crossFlower(7, "#4f7fd6", "#f0e6a0"),
  flower_white: crossFlower(8, "#f4f2ea", "#e6c33a"),
  flower_purple(px, rng) {
    drawStalk(px, 8, foot, 10, stemGreen, rng);
    // Odd rows are three pixels wide and even rows one, which gives a jagged spike. The middle
    // pixel is set last, over the wide row.
    for (let y = 3; y <= 8; y++) {
      if (y % 2 === 1) fillArea(px, [7, 9], y, "#7a46b0");
      setPixel(px, 8, y, y % 2 === 1 ? "#8a54c4" : "#a676d8");
    }
  },
  flower_wilted(px, rng) {
    drawStalk(px, 8, foot, 8, "#8a7a45", rng, 2);
    // The stem leans by 2 and ends at 8 + 1.75, rounded to column 10, on row 8. The drooping head
    // is placed to match, so a new height or lean has to move it too.
    fillArea(px, [10, 11], 8, "#8d6a3a");
    setPixel(px, 10, 9, "#8d6a3a");
  },
  marsh_orchid(px, rng) {
    drawStand(px, rng, { count: 3, columns: [4, 11], heights: [4, 7], lean: 3, colours: [stemGreen] });
    drawStalk(px, 8, foot, 12, "#4f7a32", rng);
    // Stem and leaves show through the fifth of the pixels that are left out.
    forArea([7, 9], [3, 9], (x, y) => {
      if (rng.chance(0.8)) setShade(px, x, y, x === 8 ? "#e070b8" : "#c04a9a", shade(rng, 0.85, 0.25));
    });
    setPixel(px, 8, 2, "#d860a8");
  },
};

const smallThings: PainterTable = {
  sprinkler(px) {
    fillArea(px, [7, 8], [8, 15], "#7d8790");
    fillArea(px, [4, 11], 8, "#b0bac4");
    for (const x of [4, 11]) setPixel(px, x, 7, "#4fa3ff");
  },
  potted_plant(px, rng) {
    fillShaded(px, rng, [5, 10], [11, 13], "#b5653a", 0.85, 0.2);
    fillShaded(px, rng, [6, 9], [14, 15], "#b5653a", 0.85, 0.2);
    fillArea(px, [4, 11], 11, "#9a5230");
    // The stalks stand on row 10, directly above the rim on row 11.
    drawStand(px, rng, { count: 7, columns: [5, 10], heights: [4, 9], lean: 3, colours: ["#4f8f3a"], row: 10 });
    for (let leaf = 0; leaf < 18; leaf++) setShade(px, rng.int(4, 11), rng.int(2, 8), "#5ea845", shade(rng, 0.8, 0.3));
  },
  bench(px, rng) {
    for (const y of [8, 3, 5]) fillShaded(px, rng, [1, 14], y, "#9a7446", 0.9, 0.2);
    // The posts follow the planks and cross in front of them.
    for (const x of [2, 13]) fillArea(px, x, [3, 15], "#2e3134");
  },
  chair(px, rng) {
    // A post is two columns wide, light on the left and dark on the right.
    const drawPost = (x: number, top: number) => {
      for (let y = top; y <= foot; y++) {
        setShade(px, x, y, "#7a5a36", shade(rng, 0.88, 0.2));
        setShade(px, x + 1, y, "#5e4428", shade(rng, 0.9, 0.2));
      }
    };
    drawPost(3, 1);
    for (const y of [2, 5]) fillArea(px, [3, 5], y, "#5e4428");
    fillShaded(px, rng, [3, 12], 8, "#94704a", 0.9, 0.15);
    fillShaded(px, rng, [3, 12], 9, "#7a5a36", 0.85, 0.15);
    // The front leg starts on row 10, right below the seat, while the post at the back rises to
    // row 1 and is partly covered by the seat.
    drawPost(11, 10);
  },
};

/** Names the painters of a crop's growth stages: wheat_0, wheat_1 and so on. */
function cropStagePainters(name: string, stages: readonly Painter[]): PainterTable {
  // The position in the array becomes the number in the name, so a stage inserted in the middle
  // renumbers all that follow.
  return Object.fromEntries(stages.map((painter, stage) => [`${name}_${stage}`, painter]));
}

function paintRipeWheat(px: TilePixels, rng: Rng): void {
  for (let stalk = 0; stalk < 9; stalk++) {
    const x = rng.int(1, 14);
    const height = rng.int(10, 14);
    drawStalk(px, x, foot, height, "#c9a94a", rng);
    // The ear zigzags between two columns and begins one row above the stalk: a height of 10 ends
    // the stalk on row 6 and puts the ear on rows 5 to 8.
    for (let i = 0; i < 4; i++) setShade(px, x + (i % 2), foot - height + i, "#dcb85a", shade(rng, 0.85, 0.3));
  }
}

/**
 * The first three stages only grow in number, height and lean. The last one also shows the roots.
 */
function rootCropStages(leaf: string, root: string): Painter[] {
  const colours = [leaf];
  return [
    stand({ count: 4, columns: [4, 11], heights: [2, 3], colours }),
    stand({ count: 6, columns: [3, 12], heights: [4, 6], lean: 2, colours }),
    stand({ count: 8, columns: [2, 13], heights: [6, 9], lean: 3, colours }),
    (px, rng) => {
      // Standing on row 14 leaves the bottom row to the roots, which are drawn afterwards over the
      // stalks' feet.
      drawStand(px, rng, { count: 9, columns: [2, 13], heights: [7, 10], lean: 3, colours, row: 14 });
      for (const x of [3, 6, 9, 12]) {
        fillArea(px, [x, x + 1], 15, root);
        setPixel(px, x, 14, root);
      }
    },
  ];
}

const crops: PainterTable = {
  dead_crop: stand({ count: 7, columns: [2, 13], heights: [3, 8], lean: 3, colours: ["#7a6a44"] }),
  ...cropStagePainters("wheat", [
    stand({ count: 6, columns: [2, 13], heights: [2, 4], colours: ["#7fb24a"] }),
    stand({ count: 8, columns: [1, 14], heights: [5, 8], lean: 1, colours: ["#7fb24a"] }),
    stand({ count: 9, columns: [1, 14], heights: [8, 12], lean: 1, colours: ["#a9b84a"] }),
    paintRipeWheat,
  ]),
  ...cropStagePainters("carrot", rootCropStages("#5fa83a", "#e07b2a")),
  ...cropStagePainters("potato", rootCropStages("#4f8f3a", "#c8a15a")),
  ...cropStagePainters("pumpkin_stem", [
    (px, rng) => drawStalk(px, 8, foot, 3, "#6aa83a", rng),
    (px, rng) => {
      drawStalk(px, 8, foot, 6, "#6aa83a", rng);
      // The remainder makes the vine wave: here between rows 11 and 12, in the next stage over
      // rows 10 to 12.
      for (let x = 4; x <= 11; x++) setPixel(px, x, 11 + (x % 2), "#5a9a32");
    },
    (px, rng) => {
      drawStalk(px, 8, foot, 8, "#6aa83a", rng);
      for (let x = 2; x <= 13; x++) setPixel(px, x, 10 + (x % 3), "#5a9a32");
      fillArea(px, [6, 7], 13, "#d9822b");
    },
  ]),
};

/**
 * Painters set only the pixels that they need, so without clearing, earlier contents would show
 * around the sprite.
 */
function onClearTile(painter: Painter): Painter {
  return (px, rng) => paintCleared(px, rng, painter);
}

/**
 * Later tables win if two share a name. Clearing is added here for every sprite, so a new painter
 * in these tables need not do it.
 */
export const spritePainters: PainterTable = Object.fromEntries(
  Object.entries({ ...wildPlants, ...flowers, ...smallThings, ...crops }).map(([name, painter]) => [
    name,
    onClearTile(painter),
  ]),
);
