// A bolt of lightning: beads of light along a jagged line from the clouds to the ground, with a branch here and there.

import type { ParticlesApi } from "../api/effects";
import { happens, randomIn } from "../core/chance";
import type { Vec3 } from "../core/vec";
import { vecLength, vecLerp, vecSub } from "../core/vec";
import { particleKinds } from "../engine/particles/kinds";

type Particles = Pick<ParticlesApi, "spawn">;

/** Brighter than white, so that they glow. */
const trunk = { life: 0.38, size: 1, colour: [7, 7.5, 9, 1] };
const branch = { life: 0.266, size: 0.65, colour: [5, 5.5, 7, 0.8] };
/** Metres between the trunk's beads, at most. */
const beadSpacing = 2.2;

export function spawnBolt(particles: Particles, x: number, ground: number, z: number, size: number): void {
  const string = (from: Vec3, to: Vec3, beads: number, look: typeof trunk) => {
    for (let bead = 0; bead < beads; bead++) {
      const radius = size * look.size;
      particles.spawn(
        particleKinds.bolt,
        ...vecLerp(from, to, bead / beads),
        0,
        0,
        0,
        look.life,
        radius,
        radius,
        look.colour,
      );
    }
  };

  let point: Vec3 = [x, Math.max(ground + 80, 175), z];
  while (point[1] > ground) {
    const next = jag(point, 2.5, 9);
    string(point, next, Math.ceil(vecLength(vecSub(next, point)) / beadSpacing), trunk);
    point = next;
    if (!happens(0.12)) continue;
    for (let piece = 0, tip = point; piece < 4; piece++) {
      const further = jag(tip, 4.5, 8);
      string(tip, further, 3, branch);
      tip = further;
    }
  }
}

function jag([x, y, z]: Vec3, aside: number, longestDrop: number): Vec3 {
  return [x + randomIn(-aside, aside), y - randomIn(3, longestDrop), z + randomIn(-aside, aside)];
}
