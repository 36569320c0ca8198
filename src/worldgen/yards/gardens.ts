// What grows in a yard: the borders along the walls of the house, with the wood pile and the bench that stand among
// them, and the vegetable garden behind it.

import { blockIds } from "../../core/blocks/registry";
import type { Step } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { span } from "../../core/math";
import { type HomeDraft, patch, type YardSide } from "./home-draft";
import { yardReach } from "./surroundings";
import { flowerColours, type GardenCrop, gardenCrops } from "./yard-plan";

/** What lies before the front wall must leave this many metres to the road's centre line. */
export const frontBedDistance = 3.9;

/** A vegetable plot, from its front left cell. */
interface Plot {
  u: number;
  v: number;
  width: number;
  depth: number;
}

/** A cell beside a plot, with the step that leads into it. */
type PlotEdge = [u: number, v: number, inward: Step];

/** Flowers along the side without the path, the front and the back; firewood at that side's end; a bench behind. */
export function furnishBorders(yard: HomeDraft, { column }: YardSide): void {
  const { rng, keenness } = yard;
  const { w, d, du } = yard.frame;
  const soil = rng.chance(0.6) ? blockIds.podzol : blockIds.coarse_dirt;
  const wantsBeds = rng.chance(0.45 + 0.45 * keenness);
  const wantsWood = rng.chance(0.55);

  for (const v of span(0, d - 1)) {
    if (wantsWood && v >= d - 2 && yard.isFree(column, v)) stackWood(yard, column, v);
    else if (wantsBeds && yard.isFreeSoil(column, v)) plantFlowers(yard, column, v, soil);
  }
  for (const u of span(0, w - 1)) {
    if (wantsBeds && u !== du && suitsFrontBed(yard, u)) plantFlowers(yard, u, -1, soil);
  }
  if (rng.chance(0.3)) standBench(yard, rng.chance(0.5) ? 1 : w - 2, d);
  if (!rng.chance(0.25 + 0.3 * keenness)) return;
  for (const u of span(1, w - 2)) if (yard.isFreeSoil(u, d)) plantFlowers(yard, u, d, soil);
}

/** A plot with a row for each of two or three crops, fenced or with a way round it. */
export function plantVegetableGarden(yard: HomeDraft): void {
  const { rng } = yard;
  if (!rng.chance(0.45 + 0.45 * yard.keenness)) return;
  const width = 3 + yard.drawBelow(3);
  const depth = 2 + yard.drawBelow(2);
  const isFenced = rng.chance(0.3);
  const plot = findPlot(yard, width, depth, isFenced ? 1 : 0);
  if (!plot) return;

  const crops = chooseCrops(yard);
  const soil = rng.chance(0.5) ? blockIds.farmland_wet : blockIds.farmland_dry;
  for (const [u, v] of patch(plot.u, plot.v, width, depth)) {
    yard.plant(u, v, "garden", soil, crops[(v - plot.v) % crops.length]);
  }
  if (isFenced) fencePlot(yard, plot);

  for (const [u, v, inward] of edgesOf(plot)) {
    if (isFenced ? yard.claimOf(u, v) !== "gate" : !yard.isFree(u, v)) continue;
    yard.plan.spots.garden.push(yard.pose(u + 0.22 * inward[0], v + 0.22 * inward[1], inward));
    if (!isFenced) yard.claim(u, v, "gwalk");
  }
}

/** The colour changes every second column and every row; keenness shifts it from home to home. */
function plantFlowers(yard: HomeDraft, u: number, v: number, soil: number): void {
  const count = flowerColours.length;
  const hash = cellHash(Math.floor(u / 2) + (yard.seed % 97), v, 31);
  const colour = flowerColours[Math.floor(hash * count + 3 * yard.keenness) % count];
  yard.plant(u, v, "bed", soil, `flower:${colour}`);
}

/** Front beds may take the sidewalk's inner edge, so they ask for less than a free cell. */
function suitsFrontBed(yard: HomeDraft, u: number): boolean {
  const cell = yard.cell(u, -1);
  if (!cell?.clear || cell.sand) return false;
  return cell.rd >= frontBedDistance && yard.claimOf(u, -1) === undefined;
}

function stackWood(yard: HomeDraft, u: number, v: number): void {
  yard.claim(u, v, "wood");
  yard.put(u, v, blockIds.log_pile);
  if (v === yard.frame.d - 1 && yard.rng.chance(0.6)) yard.put(u, v, blockIds.log_pile, 1);
}

function standBench(yard: HomeDraft, u: number, v: number): void {
  if (!yard.isFree(u, v)) return;
  yard.claim(u, v, "bench");
  yard.put(u, v, blockIds.bench);
}

/** The free place, with `margin` cells around it, that lies nearest to the middle of the back wall, more or less. */
function findPlot(yard: HomeDraft, width: number, depth: number, margin: number): Plot | undefined {
  const { w, d } = yard.frame;
  const columns = span(margin - 2, w - width + 2 - margin);
  const rows = span(d + 1 + margin, d + yardReach - depth - margin);
  const score = (u: number, v: number) =>
    Math.abs(u + width / 2 - w / 2) + 0.4 * v + 2 * cellHash(u, v, yard.seed & 255);
  const fits = ({ u, v }: Plot) =>
    patch(u - margin, v - margin, width + 2 * margin, depth + 2 * margin).every((cell) => yard.isFreeSoil(...cell));
  return rows
    .flatMap((v) => columns.map((u) => ({ u, v, width, depth, score: score(u, v) })))
    .sort((a, b) => a.score - b.score)
    .find(fits);
}

function chooseCrops(yard: HomeDraft): GardenCrop[] {
  const count = 2 + yard.drawBelow(2);
  const crops = new Set<GardenCrop>();
  while (crops.size < count) crops.add(yard.rng.pick(gardenCrops));
  return [...crops];
}

/** The gate faces the house. */
function fencePlot(yard: HomeDraft, plot: Plot): void {
  yard.claim(plot.u + Math.floor(plot.width / 2), plot.v - 1, "gate");
  for (const [u, v] of patch(plot.u - 1, plot.v - 1, plot.width + 2, plot.depth + 2)) {
    if (yard.isFree(u, v)) yard.putFence(u, v);
  }
}

function edgesOf({ u, v, width, depth }: Plot): PlotEdge[] {
  const edges: PlotEdge[] = [];
  for (const column of span(u, u + width - 1)) edges.push([column, v - 1, [0, 1]], [column, v + depth, [0, -1]]);
  for (const row of span(v, v + depth - 1)) edges.push([u - 1, row, [1, 0]], [u + width, row, [-1, 0]]);
  return edges;
}
