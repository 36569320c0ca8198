// The things that stand on shop shelves. Each is added from its spot toward +x, with its label toward the aisle, and
// answers the width that it took. Undersides rest on the board and are not built.
import { twoPi } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import type { Vec2 } from "../../kit/frames";
import { firstCap, lastCap, noCaps } from "../../kit/loft";
import { addConeBetween, addSmoothLathe, addTube, type Profile } from "../../kit/lofted";
import { sampleAlong } from "../../kit/outlines";
import { addAxisCylinder, addCornerBox } from "../../kit/primitives";
import { addPolygon, asColour, type Colour, shadeColour } from "../../kit/shading";
import { type Random, randomPick } from "../../kit/variety";

/** Where an item goes. */
export interface GoodsSpot {
  /**
   * Every function here appends to this one mesh in place; nothing is returned but a width.
   */
  mesh: ModelMesh;
  /** The item's left edge. */
  x: number;
  /** The top of the board. */
  y: number;
  /** The middle of the row. */
  z: number;
  /** 1 when the aisle lies toward +z, -1 when toward -z. */
  facing: number;
  /**
   * The same stream serves the whole shelf, so one more or one fewer draw in an item changes every
   * item placed after it.
   */
  random: Random;
}

// biome-ignore format: table
export const goodsColours = [
  "#b8322a", "#2f5d8a", "#e3b23c", "#3f7a3a", "#efe6d2", "#7a3f6e", "#d9622b", "#5b8fa8", "#8a5a2b", "#c9c2b0",
];
export const kraftColours = ["#b48a5a", "#a67c4e", "#c19a68", "#9c7448"];
export const labelWhite = "#f4f1e8";
const tin = "#c9ccd0";
const darkTin = "#b0b4b8";
const garmentColours = ["#d9622b", "#4f5a32", "#6b5a3e", "#8a2f25", "#a89a72", "#3c4a3a", "#c45a1c"];

/** The widths of the items that come in one size only. */
export const goodsWidths = {
  paint: 0.116,
  coil: 0.184,
  boots: 0.135,
  folded: 0.19,
  shells: 0.12,
  lantern: 0.09,
  thermos: 0.064,
  pills: 0.116,
  glass: 0.052,
};

// biome-ignore format: table
export const shelfGoods = {
  box, can, bottle, jar, paint, coil, boots, folded, shells, lantern, thermos, pills, glass, carton,
};

/**
 * The box fills its spot from x to x + width and is centred on z. The label's margins are shares
 * of the size: on a box 0.1 wide and 0.2 high it runs from 0.014 to 0.086 across and from 0.064 to
 * 0.148 up.
 */
function box(
  spot: GoodsSpot,
  width: number,
  height: number,
  depth: number,
  colour: Colour,
  label: Colour = labelWhite,
) {
  const { mesh, x, y, z } = spot;
  mesh.box(x, y, z - depth / 2, x + width, y + height, z + depth / 2, asColour(colour));
  addLabel(spot, depth, [0.14 * width, 0.32 * height], [0.86 * width, 0.74 * height], label);
  return width;
}

/**
 * Five profile points make four bands, so the list of colours must stay one shorter than the
 * profile. A can 0.1 high has its label from 0.03 to 0.072; the last band is the rim, which
 * narrows to 95% and ends 0.005 above `height`, so stacked cans need that much more room.
 */
function can(spot: GoodsSpot, radius: number, height: number, colour: Colour, label: Colour = labelWhite) {
  // biome-ignore format: table
  addTurned(spot, radius, [[1, 0], [1, 0.3 * height], [1, 0.72 * height], [1, height], [0.95, height + 0.005]],
    [colour, label, colour, tin]);
  return 2 * radius;
}

// biome-ignore format: table
const bottleProfile: Profile = [[1, 0], [1, 0.3], [1, 0.52], [1, 0.6], [0.5, 0.78], [0.34, 0.84], [0.34, 0.97], [0.38, 1]];

function bottle(spot: GoodsSpot, radius: number, height: number, body: Colour, cap: Colour) {
  // Only the heights are scaled here. The radii stay shares, because addTurned multiplies them by
  // `radius` itself.
  const profile = bottleProfile.map(([out, up]): Vec2 => [out, up * height]);
  // Eight points give seven bands. The second, from 0.3 to 0.52 of the height, is the label, and
  // the last is the cap.
  addTurned(spot, radius, profile, [body, labelWhite, body, body, body, body, cap]);
  return 2 * radius;
}

function jar(spot: GoodsSpot, radius: number, height: number, colour: Colour) {
  // The lid is drawn here, after the caller has drawn the colour of the contents, so swapping the
  // two would change the stock.
  const lid = randomPick(spot.random, goodsColours);
  // biome-ignore format: table
  addTurned(spot, radius, [[1, 0], [1, height], [0.92, height], [0.92, height + 0.02]], [colour, colour, lid]);
  return 2 * radius;
}

function paint({ mesh, x, y, z }: GoodsSpot, colour: Colour) {
  const radius = goodsWidths.paint / 2;
  const centre: Vec2 = [x + radius, z];
  addAxisCylinder(mesh, "y", centre, y, y + 0.13, radius, 12, tin, 0, lastCap);
  // At 0.0589 the coloured band stands 0.0009 outside the tin's wall of 0.058. With equal radii
  // the two surfaces would coincide.
  addAxisCylinder(mesh, "y", centre, y + 0.025, y + 0.105, 0.0589, 12, colour, 0, noCaps);
  addAxisCylinder(mesh, "y", centre, y + 0.13, y + 0.136, 0.0522, 12, darkTin, 0, lastCap);
  // Seven points, 30 degrees apart, carry the handle in an arch from the left rim to the right
  // one. The middle point, k = 3, is the highest, at y + 0.17.
  const bail = [0, 1, 2, 3, 4, 5, 6].map((k): Vec3 => {
    const angle = (Math.PI * k) / 6;
    return [centre[0] - radius * Math.cos(angle), y + 0.13 + 0.04 * Math.sin(angle), z];
  });
  addTube(mesh, bail, 0.003, 3, darkTin, 0, noCaps);
  return goodsWidths.paint;
}

function coil({ mesh, x, y, z }: GoodsSpot, colour: Colour) {
  // The rope's section is a circle of radius 0.022 whose middle lies 0.07 from the axis. It
  // therefore reaches out to 0.092, half of goodsWidths.coil, and its lowest point touches the
  // board at y.
  const section = sampleAlong(
    9,
    (t): Vec2 => [0.07 + 0.022 * Math.cos(twoPi * t), y + 0.022 + 0.022 * Math.sin(twoPi * t)],
  );
  addSmoothLathe(mesh, x + goodsWidths.coil / 2, z, section, 14, colour);
  return goodsWidths.coil;
}

function boots({ mesh, x, y, z, facing, random }: GoodsSpot) {
  const leather = randomPick(random, ["#6b4a2e", "#8a6238", "#3e2f22", "#5a4a38"]);
  // Each boot is 0.052 wide, so the pair covers 0.012 to 0.064 and 0.072 to 0.124 of the 0.135
  // that is reported.
  for (const left of [x + 0.012, x + 0.072]) {
    // Depths are multiplied by `facing`, so the toe points to the aisle on either side. For -1 the
    // heel has the larger z, which means that the two corners come in no fixed order. `flare`
    // widens a piece on all four sides.
    const addPiece = (bottom: number, top: number, toe: number, colour: Colour, flare = 0) => {
      const heel: Vec3 = [left - flare, y + bottom, z - (0.06 + flare) * facing];
      addCornerBox(mesh, heel, [left + 0.052 + flare, y + top, z + (toe + flare) * facing], colour);
    };
    addPiece(0, 0.012, 0.07, "#2a2420");
    addPiece(0.012, 0.05, 0.07, leather);
    addPiece(0.05, 0.17, -0.005, leather);
    // The cuff overlaps the top of the shaft and is 0.002 wider all round. It also ends at 0.172,
    // just over the shaft's 0.17, so it hides the rim.
    addPiece(0.155, 0.172, -0.005, shadeColour(leather, 0.75), 0.002);
  }
  return goodsWidths.boots;
}

function folded(spot: GoodsSpot) {
  const { mesh, z, random } = spot;
  // Two to four garments, as random() stays below 1. Four reach 3 * 0.036 + 0.034 = 0.142 above
  // the board.
  const count = 2 + Math.floor(3 * random());
  for (let layer = 0; layer < count; layer++) {
    const colour = asColour(randomPick(random, garmentColours));
    // A garment shifts by at most 0.005 either way. To the right it ends by 0.185, within the
    // reported 0.19; to the left it stays within the gap of at least 0.006 that fillShelfBoard
    // leaves between items.
    const x = spot.x + (random() - 0.5) * 0.01;
    const y = spot.y + 0.036 * layer;
    mesh.box(x, y, z - 0.1, x + 0.18, y + 0.034, z + 0.1, colour);
    // A label as wide as the garment serves as a darker stripe along its front. The copied spot
    // carries the shifted x and y, and the depth of 0.2 matches the box's 0.1 either side of z.
    addLabel({ ...spot, x, y }, 0.2, [0, 0.012], [0.18, 0.02], shadeColour(colour, 0.8));
  }
  return goodsWidths.folded;
}

/**
 * Four boxes, two by two, with a colour drawn for each, column by column. The second column ends
 * at 0.062 + 0.058 = 0.12, which is goodsWidths.shells.
 */
function shells(spot: GoodsSpot) {
  for (const x of [spot.x, spot.x + 0.062]) {
    for (const y of [spot.y, spot.y + 0.045]) {
      box({ ...spot, x, y }, 0.058, 0.043, 0.1, randomPick(spot.random, ["#3f6b3a", "#a8322a", "#c9a24a", "#2f4f6e"]));
    }
  }
  return goodsWidths.shells;
}

function lantern({ mesh, x, y, z, random }: GoodsSpot) {
  const body = randomPick(random, ["#2f5d3a", "#8a2f25", "#2a2f3a"]);
  const centre: Vec2 = [x + 0.045, z];
  addAxisCylinder(mesh, "y", centre, y, y + 0.03, 0.045, 8, body, 0, lastCap);
  addAxisCylinder(mesh, "y", centre, y + 0.03, y + 0.12, 0.034, 8, "#e8e2c8", 0, noCaps);
  addAxisCylinder(mesh, "y", centre, y + 0.12, y + 0.15, 0.045, 8, body, 0, undefined, 0.02);
  // The wires stand about a third of a turn apart. Their distance of 0.04 from the axis keeps them
  // outside the pale cylinder (0.034) but over the base (0.045).
  for (const angle of [0, 2.1, 4.2]) {
    const wireX = centre[0] + 0.04 * Math.cos(angle);
    const wireZ = z + 0.04 * Math.sin(angle);
    addConeBetween(mesh, [wireX, y + 0.03, wireZ], [wireX, y + 0.12, wireZ], 0.003, 0.003, 3, body, 0, noCaps);
  }
  return goodsWidths.lantern;
}

function thermos({ mesh, x, y, z, random }: GoodsSpot) {
  const body = randomPick(random, ["#3d6b3a", "#2f4f6e", "#8a2f25"]);
  addAxisCylinder(mesh, "y", [x + 0.032, z], y, y + 0.22, 0.032, 8, body, 0, noCaps);
  // The cup is 0.002 wider than the body it covers, so it overhangs the reported width by that
  // much on both sides. Its top, 0.27 above the board, is what huntingItem's limit of 0.3 leaves
  // room for.
  addAxisCylinder(mesh, "y", [x + 0.032, z], y + 0.22, y + 0.27, 0.034, 8, tin);
  return goodsWidths.thermos;
}

function pills({ mesh, x, y, z }: GoodsSpot) {
  for (let k = 0; k < 3; k++) {
    // The middle bottle stands 0.03 nearer +z than its neighbours. The last one ends at 0.018 +
    // 0.08 + 0.018 = 0.116, which is goodsWidths.pills.
    const centre: Vec2 = [x + 0.018 + 0.04 * k, z + (k === 1 ? 0.015 : -0.015)];
    addAxisCylinder(mesh, "y", centre, y, y + 0.06, 0.018, 6, "#b8701f", 0, noCaps);
    addAxisCylinder(mesh, "y", centre, y + 0.06, y + 0.075, 0.0189, 6, labelWhite, 0, lastCap);
  }
  return goodsWidths.pills;
}

function glass({ mesh, x, y, z }: GoodsSpot) {
  // biome-ignore format: table
  addSmoothLathe(mesh, x + 0.026, z, [[0.022, y], [0.026, y + 0.09], [0.024, y + 0.09], [0, y + 0.01]], 10, "#cfdcd8", 0, firstCap);
  return goodsWidths.glass;
}

function carton(spot: GoodsSpot, width: number, height: number) {
  const { mesh, x, y, z } = spot;
  const cardboard = asColour(randomPick(spot.random, kraftColours));
  const top = y + height;
  mesh.box(x, y, z - 0.15, x + width, top, z + 0.15, cardboard);
  // A lighter band around the carton just under its top, 0.001 proud of the sides so that it does
  // not share their planes.
  mesh.box(x - 0.001, top - 0.012, z - 0.151, x + width + 0.001, top - 0.006, z + 0.151, shadeColour(cardboard, 1.12));
  addLabel(spot, 0.3, [0.2 * width, 0.5 * height], [0.5 * width, 0.7 * height], labelWhite);
  return width;
}

/** A label on the aisle's face of an item `depth` deep; its corners count from the item's lower left. */
function addLabel({ mesh, x, y, z, facing }: GoodsSpot, depth: number, from: Vec2, to: Vec2, colour: Colour): void {
  // The label floats 0.002 in front of the item, so the two never lie in one plane. For a depth of
  // 0.1 it sits at z + 0.052 or z - 0.052, depending on `facing`.
  const face = z + facing * (depth / 2 + 0.002);
  const corner = (across: number, up: number): Vec3 => [x + across, y + up, face];
  const corners = [corner(...from), corner(to[0], from[1]), corner(...to), corner(from[0], to[1])];
  addPolygon(mesh, corners, [0, 0, facing], colour);
}

/** A tin, bottle or jar. The profile's radii are shares of `radius`; the last band's colour also closes the top. */
function addTurned({ mesh, x, y, z }: GoodsSpot, radius: number, profile: Profile, bands: readonly Colour[]): void {
  // Heights are added as they are, unlike the radii, so callers must pass them in full size. Band
  // k lies between points k and k + 1, and `bands` needs an entry for each.
  const placed = profile.map(([out, up]): Vec2 => [out * radius, y + up]);
  addSmoothLathe(mesh, x + radius, z, placed, 8, (band) => bands[band], 0, lastCap);
}
