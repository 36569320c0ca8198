// What a line does to the water: droplets, rings, a slick of chum, and the float's light at night.

import type { FishingSpot } from "../../api/fishing-conditions";
import { plusMinus } from "../../core/chance";
import type { Vec3 } from "../../core/vec";
import { particleKinds } from "../../engine/particles/kinds";
import type { Bobber, FishingGame } from "./angler";
import { waterColumn } from "./water";

/**
 * Turns events on the water into particles and rings on the surface. Each function scatters its
 * particles around a point; the plop and the splash also ask lakelife for a ring. Only splashAt
 * looks up the water level itself, while the others trust the height they are given.
 */
const { mote, spark } = particleKinds;
const plopColour = [0.75, 0.85, 0.95, 0.8];
const splashColour = [0.82, 0.9, 0.98, 0.85];
const chumColour = [0.4, 0.26, 0.14, 0.7];
const floatLightColour = [2.4, 1.9, 0.6, 1];

export function plopAt({ particles, lakelife }: FishingGame, { x, y, z }: FishingSpot): void {
  lakelife.ring(x, z, "plop");
  for (let drop = 0; drop < 8; drop++) {
    const [atX, atZ, rise] = [x + plusMinus(0.2), z + plusMinus(0.2), 1 + Math.random()];
    particles.spawn(mote, atX, y, atZ, plusMinus(0.6), rise, plusMinus(0.6), 0.5, 0.06, 0.03, plopColour);
  }
}

/**
 * Takes any position, such as the player's feet on the bank, and so finds the surface for itself.
 */
export function splashAt({ world, particles, lakelife }: FishingGame, [x, y, z]: Vec3, droplets: number): void {
  const column = waterColumn(world, x, z);
  // The column's y is the top of its highest block, so droplets start a little lower: 45.88 for a
  // y of 46. On land or outside the world the given height serves.
  const level = column && !column.land ? column.y - 0.12 : y;
  for (let drop = 0; drop < droplets; drop++) {
    const [atX, atZ, rise] = [x + plusMinus(0.3), z + plusMinus(0.3), 1.2 + 1.6 * Math.random()];
    particles.spawn(mote, atX, level, atZ, plusMinus(0.75), rise, plusMinus(0.75), 0.55, 0.07, 0.03, splashColour);
  }
  // The ring depends on the number of droplets: 5 or more make a splash, fewer a swirl.
  lakelife.ring(x, z, droplets >= 5 ? "splash" : "swirl");
}

export function spreadChum({ particles }: FishingGame, { x, y, z }: FishingSpot): void {
  for (let bit = 0; bit < 18; bit++) {
    const [atX, atZ] = [x + plusMinus(1.2), z + plusMinus(1.2)];
    // The bits start just under the surface with no upward speed, so the slick spreads sideways.
    particles.spawn(mote, atX, y - 0.05, atZ, plusMinus(0.15), 0, plusMinus(0.15), 2.5, 0.07, 0.14, chumColour);
  }
}

export function sparkFloatLight({ particles }: FishingGame, { x, y, z }: Bobber): void {
  particles.spawn(spark, x, y + 0.15, z, 0, 0.05, 0, 0.35, 0.05, 0.02, floatLightColour);
}
