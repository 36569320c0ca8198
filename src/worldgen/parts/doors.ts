// Doorways. There are no door blocks: a builder cuts an opening and records it, and the door controller hangs the
// leaves. Framing makes the opening look built: a surround that contrasts with the wall, and a paved threshold.

import { type BlockName, blockIds } from "../../core/blocks/registry";
import { blockSet, blockSolid } from "../../core/blocks/tables";
import type { Point, Rect } from "../../core/geometry";
import { clamp } from "../../core/math";
import { type DoorOpening, doorwayKey } from "../../core/world/records";
import { doorWorldOf, type WorldWriter } from "../../core/world/writer";
import { fillColumn } from "./kit";

/** An opening in a wall, told from one of its cells. */
export interface Doorway {
  /** The reference cell on the wall line; `y` is the opening's lowest open cell. */
  x: number;
  y: number;
  z: number;
  /** The unit step to the outside. */
  ox: number;
  oz: number;
  /** The first and last cell along the wall (toward +x or +z), counted from the reference cell; 0 if absent. */
  kmin?: number;
  kmax?: number;
  /** 2 if absent. */
  height?: number;
  /** The place that owns the door; if absent, the writer's owner. */
  building?: string;
}

/** What `cutEntry` reads of a building. */
export interface EntrySite extends Rect {
  door: Point;
  id?: string;
  type?: string;
}

// biome-ignore format: table
const facadesBySurround: [surround: BlockName, facades: BlockName[]][] = [
  ["stone_brick", ["brick", "cobble", "basalt", "mossy_stone", "stone"]],
  ["concrete_dark", ["white_concrete", "concrete"]],
  ["white_concrete", ["concrete_dark", "stone_brick", "terra_red", "terra_orange", "terra_brown"]],
  ["white_planks", ["red_planks", "blue_planks", "yellow_planks", "green_planks", "teal_planks", "pink_planks", "drift_planks"]],
  ["dark_planks", ["white_planks", "planks", "terra_tan", "terra_white"]],
  ["planks", ["dark_planks"]],
  ["metal_dark", ["metal"]],
  ["metal", ["metal_dark"]],
];

/** The block that frames a door in each kind of wall. Walls that are not listed (logs, glass) get no surround. */
const surroundSwaps: ReadonlyMap<number, number> = new Map(
  facadesBySurround.flatMap(([surround, facades]) => facades.map((name) => [blockIds[name], blockIds[surround]])),
);

/** What may be dug away or paved over in front of a door. */
// biome-ignore format: table
const looseGround = blockSet(
  "grass", "dirt", "coarse_dirt", "podzol", "gravel", "sand", "dry_grass", "mud",
  "tall_grass", "flower_red", "flower_yellow",
);

/** Open cells that a canopy needs above it: none is built under a balcony or a roof. */
const canopySky = 8;

/** Tells the door controller of an opening. A second record of the same opening replaces the first. */
export function recordDoorOpening(writer: WorldWriter, doorway: Doorway): DoorOpening {
  const { y, ox, oz, kmin = 0, kmax = 0, height = 2 } = doorway;
  const [x, z] = doorwayCell(doorway, kmin);
  const shape = { x, y, z, width: kmax - kmin + 1, height, alongX: oz !== 0 };
  const building = doorway.building ?? writer.doorOwner ?? writer.roofOwner;
  const opening = { ...shape, ox, oz, building, generated: true, key: doorwayKey(shape) };
  doorWorldOf(writer).doorOpenings.set(opening.key, opening);
  return opening;
}

/** Forgets every recorded opening of a building. */
export function removeDoorOpenings(writer: WorldWriter, building: string | undefined): void {
  const { doorOpenings } = doorWorldOf(writer);
  for (const [key, opening] of doorOpenings) {
    if (opening.building === building) doorOpenings.delete(key);
  }
}

/** Clears the cells of a doorway. */
export function clearDoorway(writer: WorldWriter, doorway: Doorway): void {
  const { y, kmin = 0, kmax = 0, height = 2 } = doorway;
  for (let along = kmin; along <= kmax; along++) {
    const [x, z] = doorwayCell(doorway, along);
    fillColumn(writer, x, y, y + height - 1, z, blockIds.air);
  }
}

/** Cuts and records a plain door, without surround or threshold. */
export function cutPlainDoor(writer: WorldWriter, doorway: Doorway): void {
  clearDoorway(writer, doorway);
  recordDoorOpening(writer, doorway);
}

/** Records an opening that is already cut, and dresses it. Only a wide, framed door can carry a canopy. */
export function frameDoorway(writer: WorldWriter, doorway: Doorway, canopy = false): void {
  recordDoorOpening(writer, doorway);
  const span = { ...doorway, kmin: doorway.kmin ?? 0, kmax: doorway.kmax ?? 0, height: doorway.height ?? 2 };
  const wide = span.kmax - span.kmin >= 2;
  const surround = surroundBlock(writer, span);
  if (surround !== undefined) drawSurround(writer, span, surround);
  for (let out = 1; out <= (wide ? 2 : 1); out++) {
    for (let along = span.kmin; along <= span.kmax; along++) {
      paveStep(writer, doorwayCell(span, along, out), span.y, out === 1);
    }
  }
  if (canopy && wide && surround !== undefined) drawCanopy(writer, span, surround);
}

/** Cuts and frames the main entrance, 1 or 3 cells wide, in the wall that faces the building's door point. */
export function cutEntry(writer: WorldWriter, building: EntrySite, floorY: number, width = 1): void {
  const east = building.x1 - 1;
  const south = building.z1 - 1;
  const x = clamp(Math.round(building.door[0]), building.x0, east);
  const z = clamp(Math.round(building.door[1]), building.z0, south);
  // A corner cell counts as part of the west or east wall.
  const alongX = (z === building.z0 || z === south) && x !== building.x0 && x !== east;
  const [ox, oz] = alongX ? [0, z === building.z0 ? -1 : 1] : [x === building.x0 ? -1 : 1, 0];
  const half = Math.floor(width / 2);
  const doorway = {
    x,
    y: floorY,
    z,
    ox,
    oz,
    kmin: -half,
    kmax: half,
    height: width > 2 ? 3 : 2,
    building: building.id,
  };
  clearDoorway(writer, doorway);
  frameDoorway(writer, doorway, building.type === "apartment");
}

type DoorSpan = Doorway & Required<Pick<Doorway, "kmin" | "kmax" | "height">>;

/** The column `along` cells along the wall from the reference cell and `out` cells outside it. */
function doorwayCell({ x, z, ox, oz }: Doorway, along: number, out = 0): Point {
  return oz === 0 ? [x + ox * out, z + along] : [x + along, z + oz * out];
}

/** The surround of the first framable block found beside or above the opening. */
function surroundBlock(writer: WorldWriter, span: DoorSpan): number | undefined {
  const { y, kmin, kmax, height } = span;
  // biome-ignore format: table
  const probes = [[kmin - 1, y + 1], [kmax + 1, y + 1], [kmin - 1, y], [0, y + height]];
  for (const [along, level] of probes) {
    const [x, z] = doorwayCell(span, along);
    const surround = surroundSwaps.get(writer.get(x, level, z));
    if (surround !== undefined) return surround;
  }
  return undefined;
}

/** Jambs and lintel. Windows and posts beside the door keep their place. */
function drawSurround(writer: WorldWriter, span: DoorSpan, surround: number): void {
  const lintelY = span.y + span.height;
  for (let along = span.kmin - 1; along <= span.kmax + 1; along++) {
    const [x, z] = doorwayCell(span, along);
    const isJamb = along < span.kmin || along > span.kmax;
    for (let y = isJamb ? span.y : lintelY; y <= lintelY; y++) {
      if (surroundSwaps.has(writer.get(x, y, z))) writer.gset(x, y, z, surround);
    }
  }
}

/** Digs out and paves one column before a door. The first step is built up even over a drop. */
function paveStep(writer: WorldWriter, [x, z]: Point, y: number, isFirstStep: boolean): void {
  const inTheWay = writer.get(x, y, z);
  if (looseGround[inTheWay]) {
    writer.gset(x, y, z, blockIds.air);
    if (looseGround[writer.get(x, y + 1, z)]) writer.gset(x, y + 1, z, blockIds.air);
  } else if (inTheWay !== blockIds.air) return;

  const ground = writer.get(x, y - 1, z);
  const overDrop = isFirstStep && ground === blockIds.air;
  if (looseGround[ground] || overDrop) writer.gset(x, y - 1, z, blockIds.stone_brick);
  if (overDrop && writer.get(x, y - 2, z) === blockIds.air) writer.gset(x, y - 2, z, blockIds.cobble);
}

/** A ledge over the door with a lamp at each end. */
function drawCanopy(writer: WorldWriter, span: DoorSpan, surround: number): void {
  const y = span.y + span.height;
  const row: Point[] = [];
  for (let along = span.kmin - 1; along <= span.kmax + 1; along++) row.push(doorwayCell(span, along, 1));
  if (!row.every(([x, z]) => isUnderOpenSky(writer, x, y, z))) return;
  row.forEach(([x, z], index) => {
    writer.gset(x, y, z, index === 0 || index === row.length - 1 ? blockIds.lamp : surround);
  });
}

function isUnderOpenSky(writer: WorldWriter, x: number, y: number, z: number): boolean {
  for (let above = 1; above <= canopySky; above++) {
    if (blockSolid[writer.get(x, y + above, z)]) return false;
  }
  return writer.get(x, y, z) === blockIds.air;
}
