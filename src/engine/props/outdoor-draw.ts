// Turns the record of an outdoor prop into model instances. Colours and small turns come from a hash of the cell, so
// a row of towels or bins is varied and stays as it is. This runs for every prop in every frame, so the models' names
// stand in tables and nothing is allocated.
import type { EntitiesApi } from "../../api/entities";
import type { Rgb } from "../../core/colour";
import { cardinalSteps, planeLength, yawFromDir } from "../../core/geometry";
import { spatialHash3 } from "../../core/hash";
import { buoyVariants, flagpoleVariants, type OutdoorPropName, parasolVariants } from "./outdoor-names";
import {
  awningColours,
  binColours,
  canoeColours,
  flagColours,
  hungGearColours,
  loungerColours,
  newsBoxColours,
  noTint,
  parasolColours,
  rolloffColours,
  surfColours,
  tentColours,
  towelColours,
} from "./palettes";
import { quarterTurn } from "./spot";

export interface PropFrame {
  /** Seconds of the page's clock. */
  t: number;
  /** The weather's wind along x and z. */
  wind: ArrayLike<number>;
}

type Instances = Pick<EntitiesApi, "add">;

/** The prop being drawn. Its drawer may move and turn it before adding a model. */
interface Placement {
  x: number;
  y: number;
  z: number;
  yaw: number;
  variant: number;
  hash: number;
}

type Drawer = (ents: Instances, prop: Placement, frame: PropFrame) => void;

const placement: Placement = { x: 0, y: 0, z: 0, yaw: 0, variant: 0, hash: 0 };

/** Adds the instances of one prop. (x, y, z) is the middle of its cell's floor. */
export function drawPropBlock(
  ents: Instances,
  name: string,
  x: number,
  y: number,
  z: number,
  yaw: number,
  variant: number,
  frame: PropFrame,
  cellX: number,
  cellY: number,
  cellZ: number,
): void {
  placement.x = x;
  placement.y = y;
  placement.z = z;
  placement.yaw = yaw;
  placement.variant = variant;
  placement.hash = spatialHash3(cellX, cellY, cellZ);
  const drawer = drawers.get(name);
  if (drawer) drawer(ents, placement, frame);
  else add(ents, name, placement);
}

/** Whether a prop's drawer reads the time or the wind. Any other may be drawn once and its instances kept. */
export function propMoves(name: string, variant: number): boolean {
  return movingVariants.get(name)?.includes(variant) ?? false;
}

const movingVariants = new Map<string, readonly number[]>([
  ["buoy", [buoyVariants.can, buoyVariants.nun, buoyVariants.mooring, buoyVariants.lobster]],
  ["flagpole", [flagpoleVariants.top]],
]);

function add(ents: Instances, model: string, prop: Placement, tint: Rgb = noTint, amount = 0): void {
  ents.add(model, prop.x, prop.y, prop.z, prop.yaw, 0, amount, 1, tint);
}

/** Each choice reads other bits of the hash. */
function pick(colours: readonly Rgb[], prop: Placement, shift: number): Rgb {
  return colours[(prop.hash >>> shift) % colours.length];
}

/** Turns the prop a little out of line, by up to 50 steps either way. */
function skew(prop: Placement, shift: number, radiansPerStep: number): void {
  prop.yaw += (((prop.hash >>> shift) % 100) - 50) * radiansPerStep;
}

function moveForward(prop: Placement, metres: number): void {
  prop.x += metres * Math.sin(prop.yaw);
  prop.z += metres * Math.cos(prop.yaw);
}

function moveToAreaCentre(prop: Placement): void {
  prop.x += ((prop.variant - 1) & 7) / 2;
  prop.z += ((prop.variant - 1) >> 3) / 2;
}

/** Keeps neighbours from moving in step. */
function motionPhase(prop: Placement): number {
  return (prop.hash % 1000) / 159;
}

function numbered(count: number, nameOf: (index: number) => string): readonly string[] {
  return Array.from({ length: count }, (_unused, index) => nameOf(index));
}

const awningModels = numbered(16, (shape) => `awning_${shape & 3}_${shape >> 2}`);
const towelModels = numbered(3, (look) => `towel_${look}`);
const headstoneModels = numbered(8, (style) => `headstone_${style}`);
const surfboardModels = numbered(4, (height) => `surfboard_${height}`);
const fishnetModels = ["fishnet_m", "fishnet_t", "fishnet_b", "fishnet_s"];
const kerbedHeadstones = [0, 2, 3];
const dumpsterColours = binColours.slice(0, 2);

const buoyModels = new Map<number, string>([
  [buoyVariants.can, "buoy_can"],
  [buoyVariants.nun, "buoy_nun"],
  [buoyVariants.mooring, "buoy_mooring"],
  [buoyVariants.lobster, "buoy_lobster"],
  [buoyVariants.lifebuoy, "lifebuoy"],
  [buoyVariants.floatsHung, "floats_hung"],
  [buoyVariants.lobstersHung, "lobsters_hung"],
  [buoyVariants.post, "buoy_post"],
]);

const drawBuoy: Drawer = (ents, prop, { t }) => {
  const { variant } = prop;
  const model = buoyModels.get(variant) ?? "buoy_ground";
  if (propMoves("buoy", variant)) {
    prop.y += 0.035 * Math.sin(0.9 * t + motionPhase(prop));
    prop.yaw += 0.12 * Math.sin(0.45 * t + motionPhase(prop));
    add(ents, model, prop, noTint, variant <= buoyVariants.nun ? 1 : 0);
    return;
  }
  const painted = variant === buoyVariants.lobstersHung || variant === buoyVariants.post;
  add(ents, model, prop, painted ? pick(hungGearColours, prop, 4) : noTint);
};

const drawParasol: Drawer = (ents, prop) => {
  const { variant } = prop;
  const towardSecondTable = variant - parasolVariants.betweenTables;
  let model = "parasol_stand";
  if (towardSecondTable >= 0 && towardSecondTable < cardinalSteps.length) {
    prop.x += cardinalSteps[towardSecondTable][0] / 2;
    prop.z += cardinalSteps[towardSecondTable][1] / 2;
    model = "parasol_table";
  }
  if (variant === parasolVariants.table) model = "parasol_table";
  if (variant === parasolVariants.beach) model = "parasol_beach";
  add(ents, model, prop, pick(parasolColours, prop, 4));
};

const drawHeadstone: Drawer = (ents, prop) => {
  const style = (prop.variant - 1) & 7;
  const atPlot = ((prop.variant - 1) & 8) !== 0;
  // The kerb follows the plot, however the stone has settled.
  if (atPlot && kerbedHeadstones.includes(style)) add(ents, "grave_kerb", prop);
  skew(prop, 11, 0.0016);
  add(ents, headstoneModels[style], prop);
};

const drawFlagpole: Drawer = (ents, prop, { t, wind }) => {
  if (prop.variant !== flagpoleVariants.top) {
    add(ents, prop.variant === flagpoleVariants.base ? "flagpole_base" : "flagpole_mid", prop);
    return;
  }
  add(ents, "flagpole_top", prop);
  const phase = motionPhase(prop);
  const heading = planeLength(wind[0], wind[1]) > 0.05 ? yawFromDir(wind[0], wind[1]) : 0.6;
  prop.yaw = heading - quarterTurn + 0.12 * Math.sin(0.7 * t + phase) + 0.04 * Math.sin(1.9 * t + phase);
  add(ents, "flag", prop, pick(flagColours, prop, 4));
};

/** Each span of rope is drawn once, by the post at its negative end. */
const drawRopeRail: Drawer = (ents, prop) => {
  const joins = prop.variant - 1;
  add(ents, "rope_post", prop);
  prop.yaw = quarterTurn;
  if (joins & 1) add(ents, "rope_swag", prop);
  prop.yaw = 0;
  if (joins & 4) add(ents, "rope_swag", prop);
};

function rackDrawer(name: OutdoorPropName): Drawer {
  const models = numbered(8, (look) => `${name}_${look & 3}${look & 4 ? "b" : ""}`);
  return (ents, prop) => add(ents, models[prop.variant - 1], prop);
}

/** What is not listed draws the model of its own name, untinted. */
const drawerTable: Partial<Record<OutdoorPropName, Drawer>> = {
  awning: (ents, prop) => add(ents, awningModels[(prop.variant - 1) >> 3], prop, awningColours[(prop.variant - 1) & 7]),
  parasol: drawParasol,
  lounger: (ents, prop) => add(ents, "lounger", prop, pick(loungerColours, prop, 3)),
  dumpster(ents, prop) {
    const turnedRound = ((prop.variant - 1) & 2) !== 0;
    if (turnedRound) moveForward(prop, -1);
    add(ents, "dumpster", prop, pick(dumpsterColours, prop, 6));
  },
  beach_towel: (ents, prop) => add(ents, towelModels[prop.variant - 1], prop, pick(towelColours, prop, 5)),
  tent(ents, prop) {
    moveToAreaCentre(prop);
    add(ents, prop.hash & 4 ? "tent_dome" : "tent_ridge", prop, pick(tentColours, prop, 6));
  },
  buoy: drawBuoy,
  headstone: drawHeadstone,
  fishnet(ents, prop) {
    const hangsFree = ((prop.variant - 1) & 4) !== 0;
    if (hangsFree) moveForward(prop, 0.45);
    add(ents, fishnetModels[(prop.variant - 1) & 3], prop);
  },
  piling: (ents, prop) => add(ents, prop.variant === 2 ? "piling_mid" : "piling", prop),
  surfboard(ents, prop) {
    skew(prop, 3, 0.003);
    add(ents, surfboardModels[prop.variant], prop, pick(surfColours, prop, 7));
  },
  wheelie_bin(ents, prop) {
    skew(prop, 3, 0.004);
    add(ents, "wheelie_bin", prop, pick(binColours, prop, 6));
  },
  news_box: (ents, prop) => add(ents, "news_box", prop, pick(newsBoxColours, prop, 4)),
  surf_sign: (ents, prop) => add(ents, "surf_sign", prop, surfColours[5]),
  ski_rack: rackDrawer("ski_rack"),
  rod_rack: rackDrawer("rod_rack"),
  swing: rackDrawer("swing"),
  rolloff(ents, prop) {
    moveToAreaCentre(prop);
    add(ents, "rolloff", prop, pick(rolloffColours, prop, 5));
  },
  canoe(ents, prop) {
    moveForward(prop, (prop.variant - 1) / 2);
    add(ents, "canoe", prop, pick(canoeColours, prop, 4));
  },
  flagpole: drawFlagpole,
  rope_rail: drawRopeRail,
  play_rider(ents, prop) {
    add(ents, prop.hash & 32 ? "rider_fish" : "rider_duck", prop, pick(newsBoxColours, prop, 7));
  },
};

const drawers: ReadonlyMap<string, Drawer> = new Map(Object.entries(drawerTable));
