// Copies a box of the world into what the light solver needs. This is the half of a build that reads the World, so it
// always runs on the page, in slices.
import type { PointLight } from "../../api/effects";
import { blockIds } from "../../core/blocks/registry";
import { glassBlocks, leafBlocks } from "../../core/blocks/sets";
import { blockSet, blockTable } from "../../core/blocks/tables";
import type { Vec3 } from "../../core/vec";
import type { World } from "../../core/world/world";
import {
  gridIndex,
  gridSize,
  type LightSnapshot,
  lightClasses,
  lightStepExtra,
  type Resumable,
  type SourceSignatures,
  sourceKinds,
} from "./light-grid";

export const lightClassOf = blockTable(({ id, opaque, liquid }) => {
  if (id === blockIds.lamp) return lightClasses.opaque;
  if (glassBlocks[id]) return lightClasses.glass;
  if (leafBlocks[id]) return lightClasses.leaves;
  if (liquid) return lightClasses.liquid;
  return opaque ? lightClasses.opaque : lightClasses.open;
});

/** The panes that shine by night; plain glass does not. */
const glassLightBlocks = blockSet("window", "office_glass");

export const lightSourceKind = blockTable(({ id }) => {
  if (id === blockIds.lamp) return sourceKinds.lamp;
  return glassLightBlocks[id] ? sourceKinds.window : sourceKinds.none;
});

export interface LightSources {
  glowOn?: boolean;
  lamps?: readonly PointLight[];
  fires?: readonly PointLight[];
  /** One byte a world column; the lamps and windows of a column with 0 are off. */
  mask?: Uint8Array | null;
}

export interface PageSnapshot extends LightSnapshot {
  /** The same lamps and windows as `emit`, with the world column in place of the switch. It stays on the page. */
  worldEmit: number[];
}

export function* lightSnapshot(
  world: World,
  [sx, sy, sz]: Vec3,
  origin: Vec3,
  { glowOn = false, lamps = [], fires = [], mask }: LightSources = {},
): Resumable<PageSnapshot> {
  const box = { sx, sy, sz, origin: [origin[0], origin[1], origin[2]] as const };
  const snapshot: PageSnapshot = {
    ...box,
    cls: new Uint8Array(gridSize(box)).fill(lightClasses.opaque),
    skyEntry: new Uint8Array(sx * sz),
    emit: [],
    worldEmit: [],
    glowOn,
    lamps: lamps.map((lamp) => [...lamp]),
    fires: fires.map((fire) => [...fire]),
    sourceSignatures: { lamps: "", fires: "" },
  };
  const [originX, originY, originZ] = box.origin;
  for (let z = 0; z < sz; z++) {
    for (let y = 0; y < sy; y++) {
      if (originY + y >= 0) copyRow(world, snapshot, y, z, mask);
      if (y % 8 === 7) yield;
    }
    for (let x = 0; x < sx; x++) {
      snapshot.skyEntry[x + sx * z] = skyReaching(world, originX + x, originY + sy, originZ + z);
      if (x % 16 === 15) yield;
    }
    yield;
  }
  const switches = snapshot.emit.filter((_, index) => index % 3 === 1);
  snapshot.sourceSignatures = makeSourceSignatures(switches, glowOn, snapshot.lamps, snapshot.fires);
  return snapshot;
}

/** The signatures that a snapshot with these lamps and windows would have if it were taken now. */
export function emitterSignatures(
  worldEmit: readonly number[],
  { mask, glowOn = false, lamps = [], fires = [] }: LightSources,
): SourceSignatures {
  const switches: number[] = [];
  for (let at = 1; glowOn && at < worldEmit.length; at += 3) switches.push(switchOf(mask, worldEmit[at]));
  return makeSourceSignatures(switches, glowOn, lamps, fires);
}

function makeSourceSignatures(
  switches: readonly number[],
  glowOn: boolean,
  lamps: readonly PointLight[],
  fires: readonly PointLight[],
): SourceSignatures {
  return { lamps: glowOn ? `1|${switches.join("")}|${JSON.stringify(lamps)}` : "0", fires: JSON.stringify(fires) };
}

function switchOf(mask: LightSources["mask"], column: number): number {
  return mask?.[column] === 0 ? 0 : 1;
}

/** One row of the box along x. Beside and above the world there is air. */
function copyRow(world: World, snapshot: PageSnapshot, y: number, z: number, mask: LightSources["mask"]): void {
  const { cls, sx, origin } = snapshot;
  const { data } = world;
  const worldY = origin[1] + y;
  const worldZ = origin[2] + z;
  const row = gridIndex(snapshot, 0, y, z);
  cls.fill(lightClasses.open, row, row + sx);
  if (worldY >= world.H || worldZ < 0 || worldZ >= world.D) return;

  const worldRow = world.idx(origin[0], worldY, worldZ);
  const end = Math.min(sx, world.W - origin[0]);
  for (let x = Math.max(0, -origin[0]); x < end; x++) {
    const id = data[worldRow + x];
    if (id === 0) continue;
    cls[row + x] = lightClassOf[id];
    const kind = lightSourceKind[id];
    if (kind === sourceKinds.none) continue;
    const column = origin[0] + x + world.W * worldZ;
    snapshot.emit.push(row + x, switchOf(mask, column), kind);
    snapshot.worldEmit.push(row + x, column, kind);
  }
}

/** What is left of the sky's light when it has come down a column through the layer `lowestY`. */
function skyReaching(world: World, x: number, lowestY: number, z: number): number {
  let sky = 255;
  if (!world.hasColumn(x, z)) return sky;
  for (let y = Math.min(world.height[x + world.W * z], world.H - 1); y >= lowestY && sky > 0; y--) {
    sky -= lightStepExtra[lightClassOf[world.get(x, y, z)]];
  }
  return Math.max(0, sky);
}
