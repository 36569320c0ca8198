// What the coal mine and the mineral pit share: a terraced hole that widens by stages, a bare rim, and spoil heaps.

import { blockIds } from "../../core/blocks/registry";
import { planeLength } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { clamp } from "../../core/math";
import type { PitMine } from "../../core/valley/layout";
import type { WorldWriter } from "../../core/world/writer";
import { clearAbove, forEachWorldColumn } from "../parts/earthworks";
import { groundLevelAt } from "../terrain/ground";

/** A pit is this many times as long along x as along z. */
export const pitStretch = 1.15;

/** Metres of bare ground around a pit. No truck climbs the steps in it. */
export const rimWidth = 5;
const terraceDrop = 3;

/** One stage of a pit. */
export interface PitCut {
  radius: number;
  /** The terraces count down from this y, or from the ground where that is lower. */
  rimY: number;
  terraceWidth: number;
  lowestFloor: number;
  /** Columns to leave alone. */
  spares?(x: number, z: number): boolean;
  /** Lays the floor of a column that has been dug down to `y`. */
  layFloor(x: number, y: number, z: number): void;
}

/** A ring of conical heaps around a pit. */
export interface SpoilHeaps {
  count: number;
  firstAngle: number;
  angleStep: number;
  /** From the pit's centre. */
  distance: number;
  height: number;
  nextBlock(): number;
}

export function stageRadius(pit: PitMine, stage: number): number {
  return pit.stages[clamp(stage, 1, pit.stages.length) - 1];
}

/** A column's distance from the centre, as the pit's radius measures it. */
export function pitDistance(pit: PitMine, x: number, z: number): number {
  return planeLength(x - pit.cx, pitStretch * (z - pit.cz));
}

/** Visits the columns of the square that reaches `reach` cells from a centre. */
export function forEachColumnAround(
  writer: WorldWriter,
  { cx, cz }: { cx: number; cz: number },
  reach: number,
  visit: (x: number, z: number) => void,
): void {
  forEachWorldColumn(writer, { x0: cx - reach, z0: cz - reach, x1: cx + reach + 1, z1: cz + reach + 1 }, 1, visit);
}

export function digPit(writer: WorldWriter, pit: PitMine, cut: PitCut): void {
  forEachColumnAround(writer, pit, cut.radius + rimWidth, (x, z) => {
    const inward = cut.radius - pitDistance(pit, x, z);
    if (inward < -rimWidth || cut.spares?.(x, z)) return;
    const ground = groundLevelAt(writer, x, z);
    if (inward < 0) return stripRim(writer, x, ground, z);
    const terrace = Math.floor(inward / cut.terraceWidth);
    const floor = Math.max(cut.lowestFloor, Math.min(ground, cut.rimY) - terraceDrop * (terrace + 1));
    clearAbove(writer, x, floor, z);
    cut.layFloor(x, floor, z);
  });
}

export function pileSpoil(writer: WorldWriter, pit: PitMine, heaps: SpoilHeaps): void {
  for (let heap = 0; heap < heaps.count; heap++) {
    const angle = heaps.firstAngle + heaps.angleStep * heap;
    const cx = Math.round(pit.cx + Math.cos(angle) * heaps.distance);
    const cz = Math.round(pit.cz + Math.sin(angle) * heaps.distance);
    forEachColumnAround(writer, { cx, cz }, heaps.height, (x, z) => {
      const ground = groundLevelAt(writer, x, z);
      const height = Math.round(heaps.height - planeLength(x - cx, z - cz));
      for (let y = ground + 1; y <= ground + height; y++) writer.set(x, y, z, heaps.nextBlock());
    });
  }
}

function stripRim(writer: WorldWriter, x: number, ground: number, z: number): void {
  clearAbove(writer, x, ground, z);
  const top = writer.get(x, ground, z);
  if (top !== blockIds.grass && top !== blockIds.podzol) return;
  writer.set(x, ground, z, cellHash(x, z, 5) < 0.5 ? blockIds.coarse_dirt : blockIds.dirt);
}
