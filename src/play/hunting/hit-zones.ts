// Where an animal can be hit: up to three spheres that follow its body, and its head down to the grass.

import type { Quarry, WildCreature } from "../../api/creatures";
import type { Vec3 } from "../../core/vec";
import { rotateX, vecScale } from "../../core/vec";
import { kidScale } from "../wildlife/big/goats";

export type ZoneName = "head" | "vitals" | "gut";
export type HitZone = [x: number, y: number, z: number, radius: number, name: ZoneName];

/** In metres on an animal of size 1. */
type Sphere = readonly [forward: number, up: number, radius: number];

interface Anatomy extends Partial<Record<ZoneName, Sphere>> {
  /** The root of a grazer's neck, and the radians by which it swings down. */
  neck?: readonly [forward: number, up: number, angle: number];
}

const zoneNames: readonly ZoneName[] = ["head", "vitals", "gut"];

// biome-ignore format: table
const anatomies: Record<Quarry["type"], Anatomy> = {
  deer:   { head: [0.72, 1.56, 0.17], vitals: [0.25, 0.98, 0.3], gut: [-0.3, 0.98, 0.3], neck: [0.36, 0.86, 1.68] },
  goat:   { head: [0.66, 1.2, 0.15],  vitals: [0.18, 0.85, 0.3], gut: [-0.3, 0.85, 0.26], neck: [0.4, 0.8, 1.15] },
  bear:   { head: [0.88, 0.88, 0.18], vitals: [0.3, 0.76, 0.34], gut: [-0.35, 0.74, 0.34] },
  cougar: { head: [0.78, 0.7, 0.15],  vitals: [0.3, 0.52, 0.24], gut: [-0.25, 0.5, 0.22] },
  gator:  { head: [1.2, 0.22, 0.16],  vitals: [0.2, 0.22, 0.3],  gut: [-0.6, 0.2, 0.25] },
  turkey: { head: [0.25, 0.94, 0.11], vitals: [0, 0.5, 0.27] },
  rabbit: { vitals: [0, 0.25, 0.22] },
  beaver: { vitals: [0.05, 0.2, 0.24] },
  turtle: { vitals: [0, 0.25, 0.45] },
};

export function isQuarry(creature: WildCreature): creature is Quarry {
  return creature.type in anatomies;
}

/** The scale at which it is drawn. */
export function sizeOf(animal: Quarry): number {
  if (animal.type === "goat") return animal.kid ? kidScale : 1;
  return "s" in animal ? animal.s : 1;
}

export function hitZones(animal: Quarry): HitZone[] {
  const anatomy = anatomies[animal.type];
  const { x, y, z, yaw } = animal;
  const size = sizeOf(animal);
  return zoneNames.flatMap((name): HitZone[] => {
    const sphere = anatomy[name];
    if (!sphere) return [];
    const grazing = name === "head" && "gz" in animal && anatomy.neck && swungDown(sphere, anatomy.neck, animal.gz);
    const [forward, up, radius] = vecScale(grazing || sphere, size);
    return [[x + forward * Math.sin(yaw), y + up, z + forward * Math.cos(yaw), radius, name]];
  });
}

function swungDown([forward, up, radius]: Sphere, [rootForward, rootUp, full]: Vec3, share: number): Sphere {
  const [, y, z] = rotateX([0, up, forward], [0, rootUp, rootForward], share * full);
  return [z, y, radius];
}
