// A fish that leaps out of the water and falls back, and the splash that marks both ends of the leap.

import type { JumpingFish } from "../../api/creatures";
import { blockSolid } from "../../core/blocks/tables";
import { anyAngle, happens, plusMinus, randomEntry, randomIn } from "../../core/chance";
import { planeLength } from "../../core/geometry";
import { tintPalettes } from "../../engine/entities/tint-palettes";
import { particleKinds } from "../../engine/particles/kinds";
import type { WildlifeGame } from "./wild-land";
import type { WildlifeState } from "./wildlife-state";

/** m/s². */
const gravity = 14;
const dropletColour = [0.78, 0.86, 0.95, 0.75];
const foamColour = [0.85, 0.9, 0.97, 0.45];

export function jumpFish(wild: WildlifeState): void {
  for (let attempt = 0; attempt < 10; attempt++) {
    const angle = anyAngle();
    const distance = randomIn(8, 48);
    const x = wild.center[0] + Math.cos(angle) * distance;
    const z = wild.center[2] + Math.sin(angle) * distance;
    const top = wild.inValley(x, z) ? wild.waterTop(x, z) : -1;
    // Under ice or a pier there is water too.
    if (top < 0 || blockSolid[wild.blockAt(x, top + 1, z)]) continue;
    leap(wild, x, top + 0.9, z);
    return;
  }
}

export function updateFish(wild: WildlifeState, fish: JumpingFish, dt: number): void {
  fish.t += dt;
  const { t, surf, vx, vy, vz } = fish;
  fish.x += vx * dt;
  fish.z += vz * dt;
  fish.y = surf + vy * t - (gravity / 2) * t * t;
  fish.pitch = -Math.atan2(vy - gravity * t, planeLength(vx, vz));
  if (t <= 0.15 || fish.y >= surf - 0.2) return;
  fish.dead = true;
  splashAt(wild.game, fish.x, surf, fish.z, 7);
  wild.sound("splash", fish.x, fish.z, 16);
}

export function splashAt(
  { lakelife, particles }: WildlifeGame,
  x: number,
  y: number,
  z: number,
  droplets: number,
): void {
  lakelife.ring(x, z, "splash");
  for (let i = 0; i < droplets; i++) {
    // biome-ignore format: place, velocity, then life and looks
    particles.spawn(
      particleKinds.spark, x + plusMinus(0.2), y + 0.05, z + plusMinus(0.2),
      plusMinus(1), randomIn(1.5, 4), plusMinus(1),
      randomIn(0.6, 0.9), 0.12, 0.05, dropletColour,
    );
  }
  particles.spawn(particleKinds.mote, x, y + 0.05, z, 0, 0.2, 0, 0.9, 0.4, 0.4, foamColour);
}

function leap(wild: WildlifeState, x: number, surf: number, z: number): void {
  const yaw = anyAngle();
  const speed = randomIn(1.5, 3.5);
  // biome-ignore format: table
  wild.list.push({
    type: "fish", x, y: surf, z, yaw, phase: 0, surf, t: 0, pitch: 0,
    vx: Math.sin(yaw) * speed, vy: randomIn(4.5, 7), vz: Math.cos(yaw) * speed,
    scale: happens(0.2) ? 1.6 : randomIn(0.9, 1.3), tint: randomEntry(tintPalettes.fish),
  });
  splashAt(wild.game, x, surf, z, 5);
}
