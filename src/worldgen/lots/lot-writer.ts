// The writer that a lot is built through. It owns what is built, parks the lot's vehicles, and keeps the work off the
// neighbours: lots lie so close that a pad's margin, a slope or a site fence would cut into the building next door.

import { blockIds } from "../../core/blocks/registry";
import { blockSet, blockTable } from "../../core/blocks/tables";
import { grownRect, inRect, insideRect, sharedRect } from "../../core/geometry";
import { fixedBuildings } from "../../core/valley/buildings";
import { type LotDef, lotDefs } from "../../core/valley/lots";
import type { ParkedVehicle } from "../../core/world/records";
import { roofCellAt } from "../../core/world/roof-cells";
import type { World } from "../../core/world/world";
import { playWorldAdapter, type WorldWriter } from "../../core/world/writer";
import { forEachWorldColumn } from "../parts/earthworks";
import type { FurnishTarget } from "../rooms/room";
import { groundProbe, pavedBlocks } from "../terrain/ground";

/** No pad reaches farther from its lot, nor any slope but the first bank of a lot below a steep hillside. */
const earthworksReach = 26;
const earthBlocks = blockSet("grass", "dirt", "coarse_dirt", "gravel");
const awnings = blockTable(({ model }) => model === "awning");

export function lotWriter(world: World, lot: LotDef): WorldWriter & FurnishTarget {
  const taken = neighbourColumns(world, lot);
  const isNeighbours = (x: number, y: number, z: number): boolean => {
    // Roofs share their cells with one another, and sort that out themselves.
    if (inRect(lot, x, z) || world.smoothRoofs?.writing) return false;
    return taken.has(x + world.W * z) || isForeignRoof(world, lot.id, x, y, z) || isTownsAwning(world, x, y, z);
  };
  const write = (x: number, y: number, z: number, id: number): void => {
    if (!isNeighbours(x, y, z) && (inRect(lot, x, z) || !spoilsRoad(world, x, y, z, id))) world.set(x, y, z, id);
  };
  const vehicles: ParkedVehicle[] = [];
  return {
    ...playWorldAdapter(world),
    set: write,
    gset: write,
    roofOwner: lot.id,
    parkedHere: vehicles,
    doorwaysHere: () => [...world.doorOpenings.values()].filter(({ building }) => building === lot.id),
    park(vehicle) {
      vehicles.push(vehicle);
      world.parked.set(lot.id, vehicles);
    },
    unpark: (key) => world.parked.delete(key),
  };
}

/** The columns near a lot that a fixed building covers, or on which another lot has something built or paved. */
function neighbourColumns(world: World, lot: LotDef): Set<number> {
  const near = grownRect(lot, earthworksReach);
  const columns = new Set<number>();
  // No probing here: a roof of terracotta would pass for ground.
  for (const building of fixedBuildings) {
    forEachWorldColumn(world, sharedRect(near, building), 0, (x, z) => columns.add(x + world.W * z));
  }
  for (const other of lotDefs) {
    if (other.id === lot.id) continue;
    forEachWorldColumn(world, sharedRect(near, other), 0, (x, z) => {
      const { blocked, paved } = groundProbe(world, x, z);
      if (blocked || paved) columns.add(x + world.W * z);
    });
  }
  return columns;
}

/** Earth in place of a road's paving, or on top of it. */
function spoilsRoad(world: World, x: number, y: number, z: number, id: number): boolean {
  const roads = world.generatedRoads;
  const column = x + world.W * z;
  if (!roads?.cells[column] || y < roads.base[column] || !pavedBlocks[world.get(x, roads.base[column], z)])
    return false;
  return earthBlocks[id] === 1 || (id === blockIds.air && y === roads.base[column]);
}

/** It hangs over the pavement, one cell outside its fixed building. */
function isTownsAwning(world: World, x: number, y: number, z: number): boolean {
  if (!awnings[world.get(x, y, z)] || world.edits.has(world.idx(x, y, z))) return false;
  return fixedBuildings.some((building) => insideRect(building, x, z, 1));
}

function isForeignRoof(world: World, lotId: string, x: number, y: number, z: number): boolean {
  const cell = roofCellAt(world, x, y, z);
  return cell !== null && [...cell.owners].every((key) => world.smoothRoofs?.plans.get(key)?.owner !== lotId);
}
