// What each trade puts on a board. An item's kind and size are drawn before it is known to fit, its colours only
// after: that order decides what every shelf shows.
import type { ModelMesh } from "../../../core/model-mesh";
import { randomPick as pick, type Random } from "../../kit/variety";
import { type GoodsSpot, goodsColours, goodsWidths, shelfGoods } from "./goods";

interface Item {
  /**
   * Must equal what `add` really takes up: fillShelfBoard moves on by this number and ignores the
   * width that the goods functions return.
   */
  width: number;
  add(spot: GoodsSpot): void;
}

interface Board {
  random: Random;
  /**
   * Only huntingItem and industrialItem heed this; the other trades' sizes are fixed ranges
   * whatever the board.
   */
  maxHeight: number;
  /** A grocer gives a whole board to packets (0), cans (1) or bottles (2). */
  groceryKind: number;
}

/**
 * Boards are centred on x = 0, so goods lie between -0.44 and 0.44.
 */
const boardEnd = 0.44;
const lastStart = 0.4;
/**
 * A backstop. The narrowest item is 0.05 and the smallest gap 0.006, so no more than 15 items can
 * start before `lastStart`.
 */
const mostItems = 40;

/** By shelf style. Null ends the row. */
const nextItem: readonly ((board: Board) => Item | null)[] = [
  generalItem,
  groceryItem,
  hardwareItem,
  huntingItem,
  pharmacyItem,
  barItem,
  industrialItem,
];

/** Lines goods up along a board whose top is at `y`, until one does not fit. */
export function fillShelfBoard(
  mesh: ModelMesh,
  style: number,
  y: number,
  z: number,
  facing: number,
  random: Random,
  maxHeight: number,
): void {
  // The grocery kind is drawn for every style, even where it is not used. Making it conditional
  // would shift all later draws of the other trades.
  const board = { random, maxHeight, groceryKind: Math.floor(3 * random()) };
  // A style outside the table is stocked with cartons.
  const choose = nextItem[style] ?? industrialItem;
  for (let count = 0, x = -boardEnd; count < mostItems && x < lastStart; count++) {
    const item = choose(board);
    // The first item that is too wide ends the row; no narrower one is tried. At x = 0.36, a box
    // 0.1 wide would end at 0.46 and so stops the board.
    if (!item || x + item.width > boardEnd) return;
    item.add({ mesh, x, y, z, facing, random });
    // The gap, 0.006 to just under 0.018, is drawn after the item's colours.
    x += item.width + 0.006 + 0.012 * random();
  }
}

function generalItem({ random }: Board): Item {
  const choice = random();
  // One draw picks the kind: 45% boxes, 30% cans and the remaining 25% jars. Width and height are
  // drawn now, while the colour waits inside `add` and is not drawn if the item is rejected.
  if (choice < 0.45) {
    const width = 0.07 + 0.08 * random();
    const height = 0.12 + 0.14 * random();
    return { width, add: (spot) => shelfGoods.box(spot, width, height, 0.16, pick(random, goodsColours)) };
  }
  if (choice < 0.75)
    return { width: 0.064, add: (spot) => shelfGoods.can(spot, 0.032, 0.1, pick(random, goodsColours)) };
  const preserves = ["#c9772a", "#7a2f22", "#d9b84a", "#e8e0c8"];
  return { width: 0.076, add: (spot) => shelfGoods.jar(spot, 0.038, 0.12, pick(random, preserves)) };
}

function groceryItem({ random, groceryKind }: Board): Item {
  const anyColour = () => pick(random, goodsColours);
  if (groceryKind === 0) {
    const height = 0.24 + 0.08 * random();
    // Two separate draws, packet first and label second, so both can turn out the same colour.
    return { width: 0.075, add: (spot) => shelfGoods.box(spot, 0.075, height, 0.17, anyColour(), anyColour()) };
  }
  if (groceryKind === 1) return { width: 0.068, add: addThreeCans };
  const height = 0.22 + 0.08 * random();
  const drinks = ["#e3b23c", "#3f7a3a", "#b8322a", "#efe6d2", "#d9622b"];
  return { width: 0.064, add: (spot) => shelfGoods.bottle(spot, 0.032, height, pick(random, drinks), anyColour()) };
}

/**
 * Two cans stacked and one beside them in depth, all in one colour. The upper can is lifted by
 * 0.115, the can's 0.11 plus the 0.005 of its raised rim. The item's width of 0.068 is twice the
 * radius used here.
 */
function addThreeCans(spot: GoodsSpot): void {
  const colour = pick(spot.random, goodsColours);
  shelfGoods.can({ ...spot, z: spot.z - 0.05 }, 0.034, 0.11, colour);
  shelfGoods.can({ ...spot, y: spot.y + 0.115, z: spot.z - 0.05 }, 0.034, 0.11, colour);
  shelfGoods.can({ ...spot, z: spot.z + 0.05 }, 0.034, 0.11, colour);
}

function hardwareItem({ random }: Board): Item {
  // 40% paint, 35% packs, 25% rope.
  const choice = random();
  if (choice < 0.4) {
    const paints = ["#e8e0c8", "#b8322a", "#2f5d8a", "#3f7a3a", "#e3b23c"];
    return { width: goodsWidths.paint, add: (spot) => shelfGoods.paint(spot, pick(random, paints)) };
  }
  if (choice < 0.75) {
    const width = 0.1 + 0.08 * random();
    const height = 0.08 + 0.1 * random();
    const packs = ["#c9772a", "#2f4f6e", "#b8322a", "#d9b84a"];
    return { width, add: (spot) => shelfGoods.box(spot, width, height, 0.2, pick(random, packs)) };
  }
  const ropes = ["#c9b07a", "#8a7a5a", "#3f6b8a"];
  return { width: goodsWidths.coil, add: (spot) => shelfGoods.coil(spot, pick(random, ropes)) };
}

function huntingItem({ random, maxHeight }: Board): Item | null {
  const choice = random();
  if (choice < 0.3) return readyMade("shells");
  if (choice < 0.55) return readyMade("folded");
  // On a board with 0.2 or less of room, this share of the draws falls through to lanterns.
  if (choice < 0.78 && maxHeight > 0.2) return readyMade("boots");
  if (choice < 0.9) return readyMade("lantern");
  // A thermos is 0.27 tall. With less than 0.3 of room the null ends the row early, even if there
  // is space left along the board.
  return maxHeight < 0.3 ? null : readyMade("thermos");
}

function pharmacyItem({ random }: Board): Item {
  // This draw decides the kind: 65% boxes, the rest pills.
  if (random() >= 0.65) return readyMade("pills");
  const width = 0.05 + 0.04 * random();
  const height = 0.08 + 0.06 * random();
  const labels = ["#2f5d8a", "#3f7a3a", "#b8322a", "#7a3f6e"];
  return { width, add: (spot) => shelfGoods.box(spot, width, height, 0.1, "#f2efe6", pick(random, labels)) };
}

function barItem({ random }: Board): Item {
  if (random() >= 0.82) return readyMade("glass");
  // The radius is settled before the fit is tested, because the width is derived from it.
  const radius = 0.03 + 0.008 * random();
  const height = 0.25 + 0.07 * random();
  const glasses = ["#3d6b3a", "#6b4a1f", "#b9c9c4", "#7a2f22", "#c9a24a", "#2c4f5e"];
  const caps = ["#c9a24a", "#2a2622", "#b8322a"];
  return {
    width: 2 * radius,
    add: (spot) => shelfGoods.bottle(spot, radius, height, pick(random, glasses), pick(random, caps)),
  };
}

function industrialItem({ random, maxHeight }: Board): Item {
  const width = 0.2 + 0.2 * random();
  // Drawn between 0.16 and 0.32, then cut to leave 0.04 free above: with 0.3 of room no carton
  // exceeds 0.26.
  const height = Math.min(0.16 + 0.16 * random(), maxHeight - 0.04);
  return { width, add: (spot) => shelfGoods.carton(spot, width, height) };
}

/** An item of one size that picks its own colours. */
function readyMade(kind: Exclude<keyof typeof goodsWidths, "paint" | "coil">): Item {
  // Paint and coil are excluded because they need a colour as well as a spot; the other kinds can
  // be passed on as `add` directly.
  return { width: goodsWidths[kind], add: shelfGoods[kind] };
}
