// One block of flats of any size: storeys three cells high, windows in threes, balconies, and plant on a flat roof.

import { blockIds } from "../../core/blocks/registry";
import type { LotBuilder } from "../builder/builder";

export interface ApartmentStyle {
  wall: number;
  /** Floor bands, corners, parapet and canopies. */
  trim: number;
  /** Balcony fronts. */
  acc: number;
}

export interface ApartmentOptions {
  /** The sides that get balconies, any of "u0", "u1", "v0" and "v1" in one text; all four if absent. */
  balconies?: string;
  /** True for the wall cells that get no window, balcony or partition. */
  skip?: (u: number, v: number, storey: number) => boolean;
  /** A mast stands on the stair house. */
  aerial?: boolean;
}

interface Block extends ApartmentStyle, Required<ApartmentOptions> {
  u0: number;
  v0: number;
  u1: number;
  v1: number;
  /** The level of each storey's floor slab, and that of the roof slab. */
  slabs: number[];
  roof: number;
}

type Cell = [u: number, v: number];

/** One side of a block. */
interface Facade {
  name: string;
  length: number;
  /** The cell `along` cells from its lower corner and `out` cells before it. */
  at(along: number, out: number): Cell;
}

const { air, stone_brick, planks, concrete, window, fence, metal, metal_dark, solar } = blockIds;

const storeyHeight = 3;
/** Three windows and a pier. */
const bayWidth = 4;
const partitionSpacing = 8;

/** Builds the block with its lowest floor slab at `base`, and returns the level of its roof. */
export function apartmentBlock(
  site: LotBuilder,
  u0: number,
  v0: number,
  u1: number,
  v1: number,
  storeys: number,
  base: number,
  style: ApartmentStyle,
  { balconies = "u0u1v0v1", skip = () => false, aerial = false }: ApartmentOptions = {},
): number {
  const slabs = Array.from({ length: storeys }, (_, storey) => base + storeyHeight * storey);
  const roof = base + storeyHeight * storeys;
  const block: Block = { ...style, balconies, skip, aerial, u0, v0, u1, v1, slabs, roof };

  site.fill(u0, base - 1, v0, u1, base - 1, v1, stone_brick);
  site.shell(u0, base, v0, u1, roof, v1, style.wall);
  for (const slab of slabs) {
    site.fill(u0 + 1, slab, v0 + 1, u1 - 1, slab, v1 - 1, planks);
    site.shell(u0, slab, v0, u1, slab, v1, style.trim);
  }
  site.fill(u0 + 1, roof, v0 + 1, u1 - 1, roof, v1 - 1, concrete);
  for (const u of [u0, u1]) for (const v of [v0, v1]) site.fill(u, base, v, u, roof, v, style.trim);

  for (const facade of facadesOf(block)) dressFacade(site, block, facade);
  raisePartitions(site, block);
  site.shell(u0, roof + 1, v0, u1, roof + 1, v1, style.trim);
  buildStairHouse(site, block);
  placeRoofPlant(site, block);
  return roof;
}

function facadesOf({ u0, v0, u1, v1 }: Block): Facade[] {
  return [
    { name: "v0", length: u1 - u0 + 1, at: (along, out) => [u0 + along, v0 - out] },
    { name: "v1", length: u1 - u0 + 1, at: (along, out) => [u0 + along, v1 + out] },
    { name: "u0", length: v1 - v0 + 1, at: (along, out) => [u0 - out, v0 + along] },
    { name: "u1", length: v1 - v0 + 1, at: (along, out) => [u1 + out, v0 + along] },
  ];
}

function dressFacade(site: LotBuilder, block: Block, facade: Facade): void {
  const last = facade.length - 2;
  for (let along = 1; along <= last; along++) {
    const inBay = (along - 1) % bayWidth;
    // A bay that has room for one window only stays blank.
    if (inBay === bayWidth - 1 || (along === last && inBay === 0)) continue;
    const isWholeBay = along - inBay + 2 <= last;
    const isEvenBay = Math.floor((along - 1) / bayWidth) % 2 === 0;
    const hasBalconies = isWholeBay && isEvenBay && block.balconies.includes(facade.name);
    const [u, v] = facade.at(along, 0);
    for (const [storey, slab] of block.slabs.entries()) {
      if (block.skip(u, v, storey)) continue;
      site.fill(u, slab + 1, v, u, slab + 2, v, window);
      if (hasBalconies && storey >= 1) hangBalconyThird(site, facade, along, slab, inBay === 1 ? block.acc : null);
    }
  }
}

/** The middle third of a balcony has a coloured front; the outer ones, with none, are railed in. */
function hangBalconyThird(site: LotBuilder, facade: Facade, along: number, slab: number, panel: number | null): void {
  const [innerU, innerV] = facade.at(along, 1);
  const [outerU, outerV] = facade.at(along, 2);
  site.fill(innerU, slab, innerV, outerU, slab, outerV, concrete);
  site.s(outerU, slab + 1, outerV, panel ?? fence);
  if (panel === null) site.s(innerU, slab + 1, innerV, fence);
}

/** The block measured along its longer side and across it, whichever way it lies. */
function lengthwise({ u0, v0, u1, v1 }: Block) {
  const alongU = u1 - u0 >= v1 - v0;
  const [start, end, near, far] = alongU ? [u0, u1, v0, v1] : [v0, v1, u0, u1];
  const cell = (along: number, across: number): Cell => (alongU ? [along, across] : [across, along]);
  return { start, end, near, far, corridor: (near + far) >> 1, cell };
}

function raisePartitions(site: LotBuilder, block: Block): void {
  const { start, end, near, far, corridor, cell } = lengthwise(block);
  for (const [storey, slab] of block.slabs.entries()) {
    for (let along = start + partitionSpacing; along < end - 3; along += partitionSpacing) {
      for (let across = near + 1; across < far; across++) {
        const [u, v] = cell(along, across);
        if (across !== corridor && !block.skip(u, v, storey)) site.fill(u, slab + 1, v, u, slab + 2, v, block.wall);
      }
    }
  }
}

function buildStairHouse(site: LotBuilder, block: Block): void {
  const { start, corridor, cell } = lengthwise(block);
  const { roof } = block;
  const [u, v] = cell(start + 2, corridor - 1);
  site.fill(u, roof + 1, v, u + 2, roof + 2, v + 2, concrete);
  site.fill(u, roof + 3, v, u + 2, roof + 3, v + 2, block.trim);
  site.fill(u + 1, roof + 1, v, u + 1, roof + 2, v, air);
  if (block.aerial) site.fill(u + 1, roof + 4, v + 1, u + 1, roof + 7, v + 1, metal_dark);
}

/** Pairs of coolers along one edge of the roof, solar panels along the other. */
function placeRoofPlant(site: LotBuilder, block: Block): void {
  const { start, end, near, far, cell } = lengthwise(block);
  const place = (along: number, across: number, what: number) => {
    const [u, v] = cell(along, across);
    site.s(u, block.roof + 1, v, what);
  };
  for (let along = start + 7; along <= end - 3; along += 4) {
    place(along, near + 2, metal);
    place(along + 1, near + 2, metal);
  }
  for (let along = start + 7; along <= end - 3; along++) if ((along - start) % 6 !== 0) place(along, far - 2, solar);
}
