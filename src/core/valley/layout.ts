// The constant plan of the land: named areas, the player's farm, waters, forests, mines and the coast.
// None of it is saved, and nobody writes to it. What stands on the land is in buildings.ts, lots.ts and roads.ts.

import { type Circle, type Ellipse, ellipseRadius, inRect, type Point, planeLength, type Rect } from "../geometry";
import {
  layoutOffsetX,
  layoutOffsetZ,
  valleyCentre,
  valleyPath,
  valleyPoint,
  valleyRect,
  worldDims,
} from "./dimensions";

/** A rectangle with the phrase that the player reads for places inside it. */
export interface Area extends Rect {
  name: string;
}

export const marshArea: Area = { x0: 640, z0: 912, x1: 786, z1: 998, name: "Southfork Marsh" };
export const beachArea: Area = { x0: 330, z0: 944, x1: 632, z1: 990, name: "Cedar Hollow Beach" };

export const namedAreas = {
  park: { ...valleyRect(20, 506, 312, 652), name: "Cedar Hollow National Park" },
  forestry: { ...valleyRect(352, 440, 500, 600), name: "the Southfork forestry hills" },
  shores: { ...valleyRect(500, 456, 666, 666), name: "Dazediraz Shores" },
  eaststrip: { ...valleyRect(470, 20, 660, 440), name: "the east strip" },
  harbor: { ...valleyRect(486, 626, 556, 700), name: "Dazediraz Harbor" },
  mountains: { x0: 0, z0: 0, x1: worldDims.W, z1: layoutOffsetZ + 40, name: "the high country" },
  tamarack: { x0: 96, z0: 548, x1: 250, z1: 650, name: "Tamarack Lake" },
  beaver: { x0: 270, z0: 740, x1: 330, z1: 792, name: "the beaver pond" },
  marsh: marshArea,
  beach: beachArea,
} satisfies Record<string, Area>;

export type AreaKey = keyof typeof namedAreas;

export const farmPond: Circle = { ...valleyCentre(128, 238), r: 7 };

export const farmLayout = {
  /** The player's own land. */
  bounds: valleyRect(30, 138, 152, 272),
  house: { ...valleyRect(46, 150, 60, 162), height: 9 },
  houseDoor: valleyPoint(53, 162),
  bed: valleyPoint(49, 153),
  barn: { ...valleyRect(66, 146, 86, 162), height: 11 },
  barnDoor: valleyPoint(76, 162),
  stand: valleyPoint(64, 170),
  /** Where the player starts, and is put back after falling out of the world. */
  spawn: valleyPoint(56, 172),
  starterField: valleyRect(62, 180, 86, 196),
  /** The area in which field tiles lie. */
  fields: valleyRect(40, 178, 118, 262),
  pasture: valleyRect(96, 144, 142, 184),
  pastureGate: valleyPoint(96, 170),
  pond: farmPond,
  /** The windbreak along the south edge. */
  treeBelt: valleyRect(30, 262, 150, 272),
};

/** A river at sea level. Its points run downstream. */
export interface River {
  width: number;
  points: readonly Point[];
}

/** A creek that falls as it runs. Each point carries the y of the water's surface. */
export interface Creek {
  id: "tamarack" | "pine";
  name: string;
  width: number;
  points: readonly [x: number, z: number, y: number][];
}

/** A still water above the sea; `level` is the y of its surface. */
export interface HighWater extends Ellipse {
  level: number;
  name: string;
}

export const townLake: Ellipse = { ...valleyCentre(262, 324), rx: 46, rz: 40 };

/** Feeds the town lake from the north. */
// biome-ignore format: table
export const inflowRiver: River = {
  width: 7,
  points: valleyPath([[168, -4], [174, 50], [164, 110], [176, 165], [180, 230], [196, 282], [226, 306]]),
};

/** Runs from the town lake to the sea. */
// biome-ignore format: table
export const outflowRiver: River = {
  width: 9,
  points: valleyPath([
    [288, 350], [304, 392], [316, 440], [326, 492], [338, 548], [370, 596], [420, 628], [468, 650], [500, 672],
    [512, 704],
  ]),
};

export const rivers: readonly River[] = [inflowRiver, outflowRiver];

export const alpineLake: HighWater = { cx: 150, cz: 606, rx: 32, rz: 20, level: 80, name: "Tamarack Lake" };

// biome-ignore format: table
export const creeks: readonly Creek[] = [
  {
    id: "tamarack", name: "Tamarack Creek", width: 5,
    points: [
      [180, 610, 80], [198, 620, 79], [216, 636, 76], [236, 660, 72], [254, 690, 67], [272, 720, 62], [288, 748, 57],
      [300, 768, 54], [314, 784, 52], [336, 804, 50], [370, 818, 49], [410, 826, 48], [450, 828, 47], [488, 826, 46],
      [520, 825, 45], [556, 836, 43], [596, 846, 41], [636, 846, 40],
    ],
  },
  {
    id: "pine", name: "Pine Creek", width: 5,
    points: [[468, 118, 62], [474, 150, 57], [470, 186, 52], [476, 222, 47], [470, 262, 43], [472, 300, 40]],
  },
];

/** `dam` holds the two ends of the beavers' dam. */
// biome-ignore format: table
export const beaverPond: HighWater & { dam: [Point, Point] } = {
  cx: 298, cz: 764, rx: 16, rz: 11, level: 57, dam: [[302, 781], [313, 772]], name: "the beaver pond",
};

/** The sea lies east and south of the land, beyond a corner that is rounded about this point. */
export const seaCorner = { corner: valleyPoint(556, 556), r: 110 };

const [drivewayX, drivewayZ] = valleyPoint(55.5, 188.5);
/** Where the truck is delivered. */
export const drivewayPose = { x: drivewayX, z: drivewayZ, yaw: Math.PI };

/** The foot of the harbour's slipway, with its fuel pump. */
export const slipwayPose = { x: 854.5, z: 971.5, yaw: Math.PI };
/**
 * Where the player's skiff is tied up: alongside the pier next to the slipway, within reach of its deck, and past the
 * boat that is moored there, with open water before its bow.
 */
export const skiffBerth = { x: 845.5, z: 984.5, yaw: Math.PI };

export interface ForestArea extends Rect {
  /** The peak chance of a tree for each cell. */
  density: number;
  zone?: AreaKey | "mountain";
}

export const forestAreas: readonly ForestArea[] = [
  { ...valleyRect(8, 8, 150, 128), density: 0.055 },
  { ...valleyRect(8, 272, 90, 376), density: 0.045 },
  { ...valleyRect(190, 12, 300, 100), density: 0.03 },
  { ...valleyRect(150, 392, 360, 504), density: 0.04 },
  { ...valleyRect(392, 16, 504, 136), density: 0.045 },
  { ...valleyRect(392, 240, 504, 500), density: 0.035 },
  { ...valleyRect(20, 506, 312, 652), density: 0.05, zone: "park" },
  { ...valleyRect(352, 440, 500, 600), density: 0.05, zone: "forestry" },
  { ...valleyRect(504, 20, 650, 140), density: 0.04 },
  { ...valleyRect(620, 240, 652, 440), density: 0.03 },
  { x0: 150, z0: 330, x1: 330, z1: 940, density: 0.045, zone: "mountain" },
  { x0: 330, z0: 190, x1: 960, z1: 330, density: 0.04, zone: "mountain" },
  { x0: 60, z0: 180, x1: 150, z1: 940, density: 0.02, zone: "mountain" },
];

/** The lumber mill's first woods. Trees are taken nearest to `mill` first. */
export const loggingWoods = { ...valleyRect(8, 8, 150, 128), mill: valleyPoint(138, 112) };

/** The mill's woods on the ridge, less the ski run in `skip`. */
export const northWoods: Area & { skip: Rect } = {
  x0: 312,
  z0: 196,
  x1: 720,
  z1: 312,
  skip: { x0: 392, z0: 160, x1: 460, z1: 322 },
  name: "the north woods",
};

/** An open pit about (`cx`, `cz`). */
export interface PitMine {
  id: string;
  cx: number;
  cz: number;
  /** The pit's radius in metres at stages 1 to 4. */
  stages: readonly number[];
  gate: Point;
  door: Point;
}

/** `area` is the road group that opens with it. */
export const coalMine: PitMine & { area: string; office: Rect } = {
  id: "mine",
  area: "haul",
  ...valleyCentre(92, 62),
  stages: [12, 19, 26, 33],
  office: valleyRect(124, 56, 138, 72),
  gate: valleyPoint(132, 64),
  door: valleyPoint(132, 73),
};

export const mineralPit: PitMine & { tailings: Circle } = {
  id: "westridge",
  ...valleyCentre(124, 458),
  stages: [14, 21, 28, 35],
  gate: valleyPoint(96, 420),
  door: valleyPoint(67, 423),
  tailings: { ...valleyCentre(50, 474), r: 13 },
};

/** The closed mine in the hills: its entrance, the flat in front of it, and the y of that flat's top block. */
export const oldMine: { name: string; adit: Point; hollow: Rect; floor: number } = {
  name: "the old Silver King mine",
  adit: [151, 688],
  hollow: { x0: 160, z0: 674, x1: 198, z1: 702 },
  floor: 77,
};

/** How strongly the land rises along the valley's edges, for maps that have no terrain at hand. */
export const edgeMountainWeights = { north: 0.9, west: 0.8 };

/** The signed distance to the planned coast line: positive at sea, negative inland. */
export function shoreDistance(x: number, z: number): number {
  const dx = x - seaCorner.corner[0];
  const dz = z - seaCorner.corner[1];
  return (dx > 0 && dz > 0 ? planeLength(dx, dz) : Math.max(dx, dz)) - seaCorner.r;
}

/** Whether a point lies in the mountains west or north of the valley. */
export function highCountry(x: number, z: number): boolean {
  return x < layoutOffsetX + 18 || z < layoutOffsetZ + 40;
}

export type WildRegion = "marsh" | "beach" | "tamarack" | "beaver" | "ridge" | "eastrange";

const beaverCountry: Ellipse = { cx: beaverPond.cx, cz: beaverPond.cz, rx: 40, rz: 34 };

/** The wild place that a point lies in, or null in the settled valley. */
export function wildRegion(x: number, z: number): WildRegion | null {
  if (inRect(marshArea, x, z)) return "marsh";
  if (inRect(beachArea, x, z)) return "beach";
  if (ellipseRadius(alpineLake, x, z, 30) < 1) return "tamarack";
  if (ellipseRadius(beaverCountry, x, z) < 1) return "beaver";
  if (highCountry(x, z)) return x < 600 ? "ridge" : "eastrange";
  return null;
}
