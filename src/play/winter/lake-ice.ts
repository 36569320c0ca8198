// Freezes and thaws the two lakes as the town's fishery says. The ice is never saved: it is laid anew with every load.

import type { Cell } from "../../api/farm";
import type { FisheryView } from "../../api/fishery";
import type { LakeIceApi } from "../../api/fishing";
import { blockIds } from "../../core/blocks/registry";
import { outfallSpots } from "../../core/fish/outfall-spots";
import type { Ellipse, Point } from "../../core/geometry";
import { ellipseRadius, forEachColumn, planeLength } from "../../core/geometry";
import { worldDims } from "../../core/valley/dimensions";
import { alpineLake, townLake } from "../../core/valley/layout";
import type { World } from "../../core/world/world";
import type { IceGame } from "./ice";
import { boxAround, liftOntoIce, melt } from "./ice";

export interface LakeIceGame extends IceGame {
  sim: { readonly fishery: Pick<FisheryView, FrozenLake> & { env: Pick<FisheryView["env"], "outfallWarm"> } };
}

/** Each lake goes by the fishery's flag for it. */
export type FrozenLake = "ice" | "iceTamarack";

/** `level` is the y of its surface. */
type Lake = Ellipse & { level: number };

const lakeIceBodies: readonly { key: FrozenLake; lake: Lake }[] = [
  { key: "ice", lake: { ...townLake, level: worldDims.SEA } },
  { key: "iceTamarack", lake: alpineLake },
];

/** An outfall that is more degrees warm than this keeps a hole open. */
const thawingWarmth = 3;
const { air, ice, water, lily_pad: lilyPad } = blockIds;

export class LakeIce implements LakeIceApi {
  private readonly on: Record<FrozenLake, boolean> = { ice: false, iceTamarack: false };
  /** Each lake's surface, from the first time that it froze. */
  private readonly cells: Partial<Record<FrozenLake, Cell[]>> = {};
  /** The lily pads that wait for the thaw. */
  private readonly pads: Record<FrozenLake, Cell[]> = { ice: [], iceTamarack: [] };

  constructor(private readonly game: LakeIceGame) {}

  sync(): void {
    for (const { key, lake } of lakeIceBodies) this.syncBody(key, lake);
  }

  private syncBody(key: FrozenLake, lake: Lake): void {
    const { world, sim } = this.game;
    const frozen = sim.fishery[key];
    if (frozen === this.on[key]) return;
    this.on[key] = frozen;
    this.cells[key] ??= surface(world, lake);
    if (frozen) {
      const hole = key === "ice" && sim.fishery.env.outfallWarm > thawingWarmth ? thawHole() : null;
      this.pads[key] = freeze(world, this.cells[key], hole);
      liftOntoIce(this.game);
    } else {
      thaw(world, this.cells[key], this.pads[key]);
      this.pads[key] = [];
    }
  }
}

/** The open water of a lake, less the single layer along its shore, and the gaps of a saved winter. */
function surface(world: World, lake: Lake): Cell[] {
  const cells: Cell[] = [];
  forEachColumn(boxAround(lake, 4), (x, z) => {
    if (ellipseRadius(lake, x, z, 4) >= 1) return;
    const top = world.height[x + world.W * z];
    const y = world.get(x, top, z) === lilyPad ? top - 1 : top;
    if (world.get(x, y, z) !== water) return;
    const hackedOut = y + 1 === lake.level && world.edits.get(world.idx(x, lake.level, z)) === air;
    if (hackedOut) cells.push({ x, y: lake.level, z });
    else if (world.get(x, y - 1, z) === water) cells.push({ x, y, z });
  });
  return cells;
}

function thawHole(): Point {
  const { x, z, mx = x, mz = z, dir } = outfallSpots.outfall;
  return [mx + 3 * dir[0], mz + 3 * dir[1]];
}

/** Answers the cells of the lily pads that it lifted. */
function freeze(world: World, cells: readonly Cell[], hole: Point | null): Cell[] {
  const pads: Cell[] = [];
  for (const { x, y, z } of cells) {
    const raggedRim = 4.5 + ((7 * x + 13 * z) % 3);
    if (hole && planeLength(x + 0.5 - hole[0], z + 0.5 - hole[1]) < raggedRim) continue;
    if (world.get(x, y, z) !== water) continue;
    world.setOwnBlock(x, y, z, ice);
    if (world.get(x, y + 1, z) !== lilyPad) continue;
    world.setOwnBlock(x, y + 1, z, air);
    pads.push({ x, y: y + 1, z });
  }
  return pads;
}

function thaw(world: World, cells: readonly Cell[], pads: readonly Cell[]): void {
  for (const { x, y, z } of cells) melt(world, x, y, z);
  for (const { x, y, z } of pads) if (world.get(x, y, z) === air) world.setOwnBlock(x, y, z, lilyPad);
}
