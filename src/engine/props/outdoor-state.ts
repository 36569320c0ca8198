// How an outdoor prop is turned and which variant it shows. Variants count from 1, and most pack a few small numbers
// above that; `outdoor-draw` unpacks them. Of a group that makes one model only one cell draws.
import { blockIds } from "../../core/blocks/registry";
import { blockLiquid, blockOpaque, blockSet, blockSolid, blockTable } from "../../core/blocks/tables";
import { cardinalSteps, type Step } from "../../core/geometry";
import { spatialHash3 } from "../../core/hash";
import {
  awningBlockOrder,
  awningBlocks,
  buoyVariants,
  flagpoleVariants,
  type OutdoorPropName,
  parasolVariants,
} from "./outdoor-names";
import {
  alongX,
  alongZ,
  axisAcross,
  type BlockReader,
  opposite,
  type PropChoice,
  propModelIndex,
  quarterTurn,
  Spot,
  sideOf,
  yawAwayFrom,
  yawToward,
} from "./spot";

type Look = [yaw: number, variant: number] | null;

type OutdoorRule = (spot: Spot, hash: number, block: number) => Look;

/** What a prop can lean on or hang from. */
const leanableBlocks = blockTable((def) => def.opaque || (def.solid && !def.model && !def.liquid));
const beachGround = blockSet("sand", "wet_sand", "shells");
const campFurniture = blockSet("picnic_table", "fire_ring", "table");
const graveFlowers = blockSet("flower_red", "flower_white", "flower_yellow", "flower_purple", "flower_wilted");
const ropeHolders = blockSet("rope_rail", "piling");

export function outdoorPropState(
  get: BlockReader,
  x: number,
  y: number,
  z: number,
  block: number,
  name: OutdoorPropName,
): PropChoice | null {
  const look = outdoorRules[name](new Spot(get, x, y, z), spatialHash3(x, y, z), block);
  return look && [propModelIndex(name), ...look];
}

function hashedYaw(hash: number): number {
  return (hash % 628) / 100;
}

function hashedAxisYaw(hash: number): number {
  return (hash & 1) * quarterTurn;
}

function wallSide(spot: Spot): Step | undefined {
  return cardinalSteps.find((step) => spot.backedBy(leanableBlocks, step));
}

function nearestSolidDir(spot: Spot, reach: number): Step | undefined {
  return spot.nearest(leanableBlocks, reach);
}

/** With its back to the wall beside it, or to the nearest one within reach. */
function yawFromWall(spot: Spot, reach: number): number | undefined {
  const wall = wallSide(spot) ?? nearestSolidDir(spot, reach);
  return wall && yawAwayFrom(wall);
}

/** In line with its neighbours of the same block. */
function yawInRow(spot: Spot, block: number): number | undefined {
  if (spot.flanked(block, alongX)) return 0;
  return spot.flanked(block, alongZ) ? quarterTurn : undefined;
}

/** Of two equal blocks side by side the one on the negative side draws, turned toward the other. */
function pairDirection(spot: Spot, block: number): Step | "alone" | "second" {
  const partner = spot.nearest(block);
  if (!partner) return "alone";
  return partner[0] + partner[1] > 0 ? partner : "second";
}

/** `ends` has 1 when the run ends on the cell's negative side and 2 when it ends on the positive. */
function runOrientation(spot: Spot, block: number, hash: number): { yaw: number; ends: number } {
  const axis = [alongX, alongZ].find((candidate) => spot.flanked(block, candidate));
  if (!axis) return { yaw: hashedAxisYaw(hash), ends: 3 };
  const ends = (spot.sees(block, axis, -1) ? 0 : 1) + (spot.sees(block, axis) ? 0 : 2);
  return { yaw: axis === alongX ? 0 : -quarterTurn, ends };
}

/** The cells that a block covers along +x and +z beyond its lowest corner; null in every other cell. */
function areaFromCorner(spot: Spot, block: number, longestSide: number): [moreX: number, moreZ: number] | null {
  if (spot.sees(block, alongX, -1) || spot.sees(block, alongZ, -1) || spot.below(block)) return null;
  return [spot.run(block, alongX, longestSide - 1), spot.run(block, alongZ, longestSide - 1)];
}

/** A door or window counts as wall, when there is wall above and below it. */
function carriesAwning(cell: Spot): boolean {
  return cell.is(blockOpaque) || (cell.above(blockOpaque) && cell.below(blockOpaque));
}

/** The variant packs the colour, 8 times the depth and 32 times the open ends. */
function awningLook(spot: Spot, hash: number, block: number): Look {
  let wall = cardinalSteps.find((step) => carriesAwning(spot.moved(step)) && !spot.sees(blockOpaque, step, -1));
  if (!wall) {
    const outerRow = cardinalSteps.some((step) => spot.sees(awningBlocks, step) && carriesAwning(spot.moved(step, 2)));
    if (outerRow) return null;
    const neighboursWall = cardinalSteps.find((step) => {
      const neighbour = spot.moved(sideOf(step));
      return neighbour.is(awningBlocks) && carriesAwning(neighbour.moved(step));
    });
    wall = neighboursWall ?? cardinalSteps[hash & 3];
  }
  const colour = awningBlockOrder.findIndex((name) => blockIds[name] === block);
  const depth = spot.sees(awningBlocks, wall, -1) ? 2 : 1;
  const side = sideOf(wall);
  const openEnds = (spot.sees(awningBlocks, side) ? 0 : 1) + (spot.sees(awningBlocks, side, -1) ? 0 : 2);
  return [yawAwayFrom(wall), 1 + colour + 8 * depth + 32 * openEnds];
}

function parasolVariant(spot: Spot): number {
  if (spot.below(blockIds.table)) return parasolVariants.table;
  if (spot.below(blockIds.picnic_table)) {
    const second = cardinalSteps.findIndex((step) => spot.sees(blockIds.picnic_table, step, 1, -1));
    return second < 0 ? parasolVariants.table : parasolVariants.betweenTables + second;
  }
  return spot.below(beachGround) ? parasolVariants.beach : parasolVariants.stand;
}

function pairLook(spot: Spot, hash: number, block: number): Look {
  const pair = pairDirection(spot, block);
  if (pair === "second") return null;
  return pair === "alone" ? [hashedAxisYaw(hash), 1] : [yawToward(pair), 2];
}

/** A pair is turned round (variant 4) when its lid would otherwise open toward the wall. */
function dumpsterLook(spot: Spot, hash: number, block: number): Look {
  const pair = pairDirection(spot, block);
  const wall = nearestSolidDir(spot, 3);
  const turnedRound = typeof pair !== "string" && wall && wall[0] * pair[1] - wall[1] * pair[0] > 0;
  return turnedRound ? [yawToward(pair) + Math.PI, 4] : pairLook(spot, hash, block);
}

function tentLook(spot: Spot, hash: number, block: number): Look {
  const area = areaFromCorner(spot, block, 6);
  if (!area) return null;
  const [moreX, moreZ] = area;
  const axis = moreX > moreZ ? alongX : alongZ;
  const centre = new Spot(spot.get, spot.x + moreX / 2, spot.y, spot.z + moreZ / 2);
  const door = sideOfCamp(centre, axis, Math.max(moreX, moreZ) + 1) ?? (hash & 1 ? axis : opposite(axis));
  return [yawToward(door), 1 + moreX + 8 * moreZ];
}

/** The end of a tent before which a table or a fire stands. */
function sideOfCamp(centre: Spot, axis: Step, length: number): Step | undefined {
  for (let distance = 1; distance <= 4; distance++) {
    for (const end of [opposite(axis), axis]) {
      const { get, x, y, z } = centre.moved(end, length / 2 + distance);
      const ahead = new Spot(get, Math.round(x), y, Math.round(z));
      if ([-2, -1, 0, 1, 2].some((aside) => ahead.sees(campFurniture, axisAcross(axis), aside))) return end;
    }
  }
  return undefined;
}

function buoyLook(spot: Spot, hash: number, block: number): Look {
  const yaw = hashedYaw(hash);
  if (spot.below(blockIds.piling)) return [yaw, buoyVariants.post];
  if (spot.below(blockLiquid)) {
    if (spot.above(block)) return [yaw, hash & 2 ? buoyVariants.can : buoyVariants.nun];
    return [yaw, hash % 5 === 0 ? buoyVariants.lobster : buoyVariants.mooring];
  }
  if (spot.below(block)) return spot.below(blockLiquid, 2) ? null : [yaw, buoyVariants.ground];
  const wall = wallSide(spot);
  return wall ? [yawAwayFrom(wall), buoyVariants.lifebuoy + ((hash >>> 7) % 3)] : [yaw, buoyVariants.ground];
}

/** The variant packs one of six styles, and 8 for a stone at a grave plot. */
function headstoneLook(spot: Spot, hash: number): Look {
  const plot = spot.nearest(blockIds.podzol, 1, -1);
  const facing = plot ?? spot.nearest(graveFlowers) ?? spot.scatteredStep();
  return [yawToward(facing), 1 + ((hash >>> 5) % 6) + (plot ? 8 : 0)];
}

/** The variant packs 1 for a net's top, 2 for its bottom and 4 for hanging free. */
function fishnetLook(spot: Spot, hash: number, block: number): Look {
  const wall = wallSide(spot);
  const row = [alongX, alongZ].find((axis) => spot.flanked(block, axis));
  const back = wall ?? (row ? axisAcross(row) : cardinalSteps[hash & 3]);
  return [yawAwayFrom(back), 1 + (spot.above(block) ? 0 : 1) + (spot.below(block) ? 0 : 2) + (wall ? 0 : 4)];
}

/** Looks toward the nearest drop, or between two that are equally near. */
function telescopeLook(spot: Spot, hash: number): Look {
  const ground = new Spot(spot.get, spot.x, spot.y - 1, spot.z);
  const floorLeft = cardinalSteps.map((step) => ground.run(blockSolid, step, 5));
  const drops = cardinalSteps.filter((_step, side) => floorLeft[side] === Math.min(...floorLeft));
  const view = drops.reduce((sum, [dx, dz]): Step => [sum[0] + dx, sum[1] + dz]);
  return [view[0] === 0 && view[1] === 0 ? hashedYaw(hash) : yawToward(view), 1];
}

function wallBoxLook(spot: Spot, hash: number): Look {
  return [yawFromWall(spot, 3) ?? hashedYaw(hash), 1 + ((hash >>> 6) % 7)];
}

/** The variant packs the run's open ends, and 4 for the second look. */
function rackLook(spot: Spot, hash: number, block: number): Look {
  const { yaw, ends } = runOrientation(spot, block, hash);
  return [yaw, 1 + ends + (hash & 16 ? 4 : 0)];
}

const anyWayRound: OutdoorRule = (_spot, hash) => [hashedYaw(hash), 1];

const outdoorRules: Record<OutdoorPropName, OutdoorRule> = {
  awning: awningLook,
  parasol: (spot, hash) => [hashedYaw(hash), parasolVariant(spot)],
  lounger: pairLook,
  picnic_table: pairLook,
  propane: pairLook,
  dumpster: dumpsterLook,
  beach_towel: (_spot, hash) => [hashedYaw(hash), 1 + ((hash >>> 9) % 3)],
  tent: tentLook,
  buoy: buoyLook,
  headstone: headstoneLook,
  fishnet: fishnetLook,
  piling: (spot, _hash, block) => [0, spot.above(block) ? 2 : 1],
  surfboard(spot, hash, block) {
    return spot.below(block) ? null : [yawFromWall(spot, 3) ?? hashedYaw(hash), 1 + spot.stack(block, 1, 2)];
  },
  fuel_pump: (spot, hash, block) => [yawInRow(spot, block) ?? hashedAxisYaw(hash), 1],
  telescope: telescopeLook,
  wheelie_bin: (spot, hash, block) => [yawFromWall(spot, 6) ?? yawInRow(spot, block) ?? hashedYaw(hash), 1],
  bait_cooler: wallBoxLook,
  news_box: wallBoxLook,
  surf_sign(spot, _hash, block) {
    const pair = pairDirection(spot, block);
    return pair === "second" ? null : [pair === alongZ ? -quarterTurn : 0, 1];
  },
  ski_rack: rackLook,
  rod_rack: rackLook,
  swing: rackLook,
  rolloff(spot, _hash, block) {
    const area = areaFromCorner(spot, block, 8);
    if (!area) return null;
    const [moreX, moreZ] = area;
    return [moreX > moreZ ? quarterTurn : 0, 1 + moreX + 8 * moreZ];
  },
  canoe(spot, _hash, block) {
    if (spot.sees(block, alongX, -1) || spot.sees(block, alongZ, -1)) return null;
    const axis = spot.sees(block, alongX) ? alongX : alongZ;
    return [yawToward(axis), 1 + spot.run(block, axis, 7)];
  },
  flagpole(spot, _hash, block) {
    if (!spot.above(block)) return [0, flagpoleVariants.top];
    return [0, spot.below(block) ? flagpoleVariants.middle : flagpoleVariants.base];
  },
  rope_rail(spot) {
    return [0, cardinalSteps.reduce((bits, step, side) => bits + (spot.sees(ropeHolders, step) ? 1 << side : 0), 1)];
  },
  play_rider: anyWayRound,
  fire_ring: anyWayRound,
  rope_coil: anyWayRound,
  bollard: anyWayRound,
  cone_sign: anyWayRound,
  bbq: anyWayRound,
};
