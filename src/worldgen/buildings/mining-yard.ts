// The mineral company's yard: an office, the crusher shed, two settling tanks and heaps of ore.

import { blockIds } from "../../core/blocks/registry";
import { ellipseRadius } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import type { Rng } from "../../core/rng";
import { valleyRect } from "../../core/valley/dimensions";
import { industrialCellAt } from "../../core/world/industrial-cells";
import type { WorldWriter } from "../../core/world/writer";
import { cutEntry } from "../parts/doors";
import { drawTank, fillBox, levelSite } from "../parts/kit";
import {
  type BuildingSite,
  drawPavement,
  drawSlab,
  drawWalls,
  drawWindows,
  floorOf,
  inset,
  type Outline,
  outlineOf,
} from "../parts/outline";

/**
 * The outline's sides are inclusive cells. A material listed twice is picked twice as often, so
 * the first heap is about two thirds copper.
 */
interface OreHeap extends Outline {
  peak: number;
  materials: readonly number[];
}

const { copper_ore: copper, rare_earth_ore: rareEarth, gravel, stone } = blockIds;

/**
 * The yard and its heaps have fixed places in the valley. Moving the building moves the office,
 * shed and tanks, but not these.
 */
const yardRect = valleyRect(58, 423, 100, 452);

const oreHeaps: readonly OreHeap[] = [
  { ...outlineOf(valleyRect(86, 436, 95, 445)), peak: 4, materials: [copper, gravel, copper] },
  { ...outlineOf(valleyRect(86, 426, 93, 433)), peak: 3, materials: [rareEarth, gravel, stone] },
  { ...outlineOf(valleyRect(60, 443, 71, 451)), peak: 3, materials: [gravel, stone] },
];

/**
 * The heaps come after the tanks because they fill only cells that are still free; in the other
 * order the tanks would be drawn into the ore. The entry is cut last, through the finished office
 * wall.
 */
export function buildMiningYard(writer: WorldWriter, building: BuildingSite, rng: Rng): void {
  const floor = floorOf(building);
  const site = outlineOf(building);
  // The copy keeps the building's door and other fields with a smaller rectangle, so the entry is
  // cut for the office and not for the whole site. The shed starts at west + 11, clear of this
  // rectangle.
  const office = { ...building, x1: building.x0 + 10, z1: building.z0 + 9 };
  levelSite(writer, yardRect, floor, 1);
  drawPavement(writer, outlineOf(yardRect), floor - 1, (x, z) =>
    cellHash(x, z, 51) < 0.5 ? gravel : blockIds.coarse_dirt,
  );
  buildOffice(writer, outlineOf(office), floor);
  buildCrusherShed(writer, { ...site, west: site.west + 11 }, floor);
  // The tanks stand east of the building's own site, on ground that is levelled only because the
  // yard's rectangle is used above.
  for (const z of [site.north + 5, site.north + 14]) drawTank(writer, site.east + 5, z, floor, floor + 4, 3.5);
  for (const heap of oreHeaps) oreHeap(writer, heap, floor, rng);
  cutEntry(writer, office, floor, 3);
}

function buildOffice(writer: WorldWriter, outline: Outline, floor: number): void {
  drawWalls(writer, outline, floor, floor + 7, blockIds.concrete);
  // Two storeys: windows at floor + 1 and floor + 5, with the slab at floor + 4 between them. That
  // slab is inset so that it leaves the concrete walls whole.
  for (const sill of [floor + 1, floor + 5]) drawWindows(writer, outline, sill, sill + 1, blockIds.window, 2, 1);
  drawSlab(writer, inset(outline), floor + 4, blockIds.planks);
  drawSlab(writer, outline, floor + 8, blockIds.metal_dark);
}

function buildCrusherShed(writer: WorldWriter, outline: Outline, floor: number): void {
  const { west, north, south } = outline;
  drawWalls(writer, outline, floor, floor + 10, blockIds.metal_rust);
  drawWindows(writer, outline, floor + 7, floor + 8, blockIds.office_glass, 3, 2);
  drawSlab(writer, outline, floor + 11, blockIds.metal_dark);
  // An opening three cells wide and four high in the west wall, which has to be drawn before it.
  fillBox(writer, west, floor, north + 3, west, floor + 3, north + 5, blockIds.air);
  // The metal block starts in the roof's own layer and replaces part of the slab, so it has to
  // follow it.
  fillBox(writer, west + 3, floor + 11, south - 5, west + 7, floor + 17, south - 1, blockIds.metal);
}

/** A ragged mound. Where a tank stands in its way, it is banked against the tank. */
function oreHeap(writer: WorldWriter, heap: OreHeap, floor: number, rng: Rng): void {
  const { west, east, north, south, peak, materials } = heap;
  const foot = { cx: (west + east) / 2, cz: (north + south) / 2, rx: (east - west) / 2, rz: (south - north) / 2 };
  for (let z = north; z <= south; z++) {
    for (let x = west; x <= east; x++) {
      // With a peak of 4, a column halfway out gets 2 plus up to 0.8, so two or three layers. Past
      // the rim the result can be zero or less, and the loop below places nothing. The cap stops
      // the random part from lifting the centre to five.
      const height = Math.min(peak, Math.round((1 - ellipseRadius(foot, x, z, 1.5)) * peak + 0.8 * rng()));
      for (let y = floor; y < floor + height; y++) {
        // Picked before the cell is tested, so a blocked cell uses up its draw too and does not
        // shift the materials of those after it.
        const material = rng.pick(materials);
        // The second test catches cells that read as air in the block grid but are taken by an
        // industrial shape.
        if (writer.get(x, y, z) === blockIds.air && !industrialCellAt(writer.roofWorld, x, y, z)) {
          writer.gset(x, y, z, material);
        }
      }
    }
  }
}
