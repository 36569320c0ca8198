// The moment of a harvest: soil bursts up, and the produce jumps out of the ground, tumbles, and flies into the
// player's hands. A giant pumpkin is too heavy to jump, and only hops.
import type { ParticlesApi } from "../../api/effects";
import type { EntitiesApi } from "../../api/entities";
import type { HarvestPop } from "../../api/farm";
import type { Rgb } from "../../core/colour";
import { lerp, twoPi } from "../../core/math";
import type { Vec3 } from "../../core/vec";
import { particleKinds } from "../../engine/particles/kinds";
import { produceLookOf } from "../../models/crops/crop-looks";
import { cropModel } from "../../models/crops/crop-models";

/** One piece of produce in the air. */
interface CropPop {
  model: string;
  /** Its full size. */
  s: number;
  tint: Rgb | null;
  x: number;
  y: number;
  z: number;
  vx: number;
  vy: number;
  vz: number;
  /** Seconds since it jumped; negative while it waits its turn. */
  t: number;
  /** The height that it jumped from. */
  ground: number;
  yaw: number;
  /** Its tumble: radians a second, and the angle so far. */
  spin: number;
  ang: number;
  giant: boolean;
}

type Particles = Pick<ParticlesApi, "spawn">;

/** The seconds at which the free flight ends and the pop is gone, and how eagerly it homes in between. */
const timings = {
  ordinary: { flight: 0.42, end: 0.85, homing: 9 },
  giant: { flight: 0.75, end: 1.35, homing: 5 },
};
const mostPops = 4;
const secondsBetweenPops = 0.09;
const gravity = 12;
/** Metres above the ground at which a giant bounces, and below the eye at which the hands are. */
const bounceHeight = 0.3;
const handsBelowEye = 0.7;

const leafGreen = [0.2, 0.34, 0.12, 1];
const soilBrown = [0.17, 0.11, 0.06, 1];
const prizeGold = [2.4, 2, 0.7, 0.95];

export class HarvestPops {
  private readonly pops: CropPop[] = [];

  start(harvest: HarvestPop, particles: Particles): void {
    burstSoil(harvest, particles);
    if (harvest.tier >= 2 || harvest.giant) burstSparkles(harvest, particles);
    const count = harvest.giant ? 1 : Math.min(mostPops, harvest.n);
    for (let place = 0; place < count; place++) this.pops.push(launch(harvest, -secondsBetweenPops * place));
  }

  draw(ents: EntitiesApi, eye: Vec3, dt: number): void {
    for (let index = this.pops.length - 1; index >= 0; index--) {
      const pop = this.pops[index];
      pop.t += dt;
      if (pop.t < 0) continue;
      const { flight, end, homing } = pop.giant ? timings.giant : timings.ordinary;
      if (pop.t >= end) {
        this.pops.splice(index, 1);
        continue;
      }
      const homingFor = Math.max(0, pop.t - flight);
      if (pop.t < flight) fly(pop, dt);
      else home(pop, eye, Math.min(1, homing * dt + 0.3 * homingFor));
      pop.ang += pop.spin * dt;
      pop.yaw += 2 * dt;
      const scale = pop.s * lerp(1, 0.35, homingFor / (end - flight));
      ents.add(cropModel(ents, pop.model), pop.x, pop.y, pop.z, pop.yaw, 0, pop.ang, scale, pop.tint);
    }
  }
}

function launch({ item, x, y, z, giant = false }: HarvestPop, t: number): CropPop {
  const { model, size, tint } = produceLookOf(item);
  const heading = twoPi * Math.random();
  return {
    model,
    s: size * (0.9 + 0.2 * Math.random()),
    tint,
    x,
    y: y + 0.1,
    z,
    vx: 0.9 * Math.cos(heading),
    vy: giant ? 2.4 + 0.3 * Math.random() : 4.6 + Math.random(),
    vz: 0.9 * Math.sin(heading),
    t,
    ground: y,
    yaw: twoPi * Math.random(),
    spin: (Math.random() < 0.5 ? -1 : 1) * (giant ? 0.8 : 5 + 4 * Math.random()),
    ang: 0,
    giant,
  };
}

function fly(pop: CropPop, dt: number): void {
  pop.vy -= gravity * dt;
  pop.x += pop.vx * dt;
  pop.y += pop.vy * dt;
  pop.z += pop.vz * dt;
  if (pop.giant && pop.vy < 0 && pop.y < pop.ground + bounceHeight) {
    pop.vy *= -0.45;
    pop.y = pop.ground + bounceHeight;
  }
}

function home(pop: CropPop, eye: Vec3, share: number): void {
  pop.x = lerp(pop.x, eye[0], share);
  pop.y = lerp(pop.y, eye[1] - handsBelowEye, share);
  pop.z = lerp(pop.z, eye[2], share);
}

function burstSoil({ x, y, z, tier, giant }: HarvestPop, particles: Particles): void {
  const clods = giant ? 22 : 10 + 3 * tier;
  for (let clod = 0; clod < clods; clod++) {
    const heading = twoPi * Math.random();
    const [cos, sin] = [Math.cos(heading), Math.sin(heading)];
    const speed = 0.8 + 1.6 * Math.random();
    const [vx, vy, vz] = [speed * cos, 2.4 + 2.4 * Math.random(), speed * sin];
    const life = 0.9 + 0.4 * Math.random();
    const size = 0.09 + 0.06 * Math.random();
    const colour = clod % 4 === 0 ? leafGreen : soilBrown;
    particles.spawn(particleKinds.clod, x + 0.2 * cos, y + 0.05, z + 0.2 * sin, vx, vy, vz, life, size, 0.06, colour);
  }
}

function burstSparkles({ x, y, z }: HarvestPop, particles: Particles): void {
  for (let sparkle = 0; sparkle < 18; sparkle++) {
    const heading = twoPi * Math.random();
    const [vx, vy, vz] = [1.4 * Math.cos(heading), 1.5 + 2 * Math.random(), 1.4 * Math.sin(heading)];
    particles.spawn(particleKinds.spark, x, y + 0.4, z, vx, vy, vz, 1.3, 0.07, 0.02, prizeGold);
  }
}
