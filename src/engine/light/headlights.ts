// Vehicles offer their headlights while they are drawn; the nearest six get to shine.
import type { FrameEnv } from "../../api/frame-env";
import { planeLength } from "../../core/geometry";
import { ownValue } from "../../core/json";
import type { Vec3 } from "../../core/vec";

interface CarLight {
  kind: string;
  x: number;
  y: number;
  z: number;
  yaw: number;
  strength: number;
  /** From the eye, on the level. */
  distance: number;
}

/** Metres ahead of the vehicle's position, and above the ground. */
// biome-ignore format: table
const headlightMounts: Readonly<Record<string, readonly [forward: number, height: number]>> = {
  car: [1.95, 0.6], vcar: [2.1, 0.7], police: [2, 0.6],
  car_sedan: [2, 0.6], car_hatch: [1.85, 0.58], car_wagon: [2.07, 0.6], car_woody: [2.07, 0.6],
  car_van: [2.05, 0.73], car_suv: [2.05, 0.79], car_pickup: [2, 0.92],
  pickup: [2.45, 1.1], pickup_loaded: [2.45, 1.1],
  haul: [3.2, 1.6], haul_loaded: [3.2, 1.6], boxtruck: [2.75, 1.2],
};

const mostCars = 400;
const mostSpots = 6;
const spotRange = 110;
const beamReach = 26;
/** The beam sinks by this much in a metre. */
const beamDip = 0.13;
const beamLength = Math.hypot(1, beamDip);
const mostHeard = 10;
const hearingRange = 70;
const playersTruck = "pickup";

export class Headlights {
  /** Four floats a spot: position and reach; direction and strength. */
  readonly spotP = new Float32Array(mostSpots * 4);
  readonly spotD = new Float32Array(mostSpots * 4);
  nSpots = 0;
  readonly near: [distance: number, x: number, z: number][] = [];

  private readonly cars: CarLight[] = [];

  add(kind: string, x: number, y: number, z: number, yaw: number, strength: number): void {
    if (this.cars.length < mostCars) this.cars.push({ kind, x, y, z, yaw, strength, distance: 0 });
  }

  /** Chooses the spots and the cars that are heard, and starts the next frame's list. */
  pick(eye: Vec3, env: Pick<FrameEnv, "glow" | "overcast" | "day">): void {
    const { cars, near } = this;
    const gloomy = env.overcast > 0.8 && env.day < 0.6;
    const darkness = Math.max(env.glow, gloomy ? 0.4 : 0);
    for (const car of cars) car.distance = planeLength(car.x - eye[0], car.z - eye[2]);
    cars.sort(nearestFirst);

    this.nSpots = 0;
    near.length = 0;
    for (const car of cars) {
      if (darkness > 0.02 && car.distance < spotRange && this.nSpots < mostSpots) this.addSpot(car, darkness);
      const heard = car.kind !== playersTruck && car.distance < hearingRange;
      if (heard && near.length < mostHeard) near.push([car.distance, car.x, car.z]);
    }
    cars.length = 0;
  }

  private addSpot({ kind, x, y, z, yaw, strength }: CarLight, darkness: number): void {
    const { spotP, spotD } = this;
    const [forward, height] =
      ownValue(headlightMounts, kind) ?? (kind.startsWith("vcar") ? headlightMounts.vcar : headlightMounts.car);
    const sin = Math.sin(yaw);
    const cos = Math.cos(yaw);
    const at = 4 * this.nSpots++;
    spotP[at] = x + sin * (forward + 0.1);
    spotP[at + 1] = y + height;
    spotP[at + 2] = z + cos * (forward + 0.1);
    spotP[at + 3] = beamReach;
    spotD[at] = sin / beamLength;
    spotD[at + 1] = -beamDip / beamLength;
    spotD[at + 2] = cos / beamLength;
    spotD[at + 3] = 2.4 * strength * Math.min(1, 1.5 * darkness);
  }
}

function nearestFirst(a: CarLight, b: CarLight): number {
  return a.distance - b.distance;
}
