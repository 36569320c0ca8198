// The rings and wakes on the water. The nearest of them are packed, four numbers each, for the water shader.

import type { RendererApi } from "../../api/renderer";
import { planeLength } from "../../core/geometry";
import { ownValue } from "../../core/json";
import { removeWhere } from "../../core/lists";
import type { Vec3 } from "../../core/vec";
import type { LakeBody } from "./lake-records";

interface Ripple {
  x: number;
  z: number;
  /** The game's real time when it was made. */
  t: number;
  size: number;
  amp: number;
}

// biome-ignore format: table
const ringStyles: Readonly<Record<string, readonly [size: number, amplitude: number]>> = {
  sip: [0.6, 0.55], dimple: [1, 0.7], boil: [2.6, 0.95], splash: [2, 0.9], swirl: [1.2, 0.6], plop: [0.8, 0.6],
  duck: [2.3, 0.8], dabble: [0.75, 0.5], drip: [0.5, 0.35], heron: [1.1, 0.7], loon: [1.9, 0.8], skim: [0.45, 0.45],
};

const mostRipples = 72;

/** Keeps the nearest of the entries that it is offered, nearest first. */
class NearestEntries {
  readonly floats: Float32Array;
  count = 0;
  private limit = 0;
  private readonly distances: Float64Array;

  constructor(readonly capacity: number) {
    this.floats = new Float32Array(4 * capacity);
    this.distances = new Float64Array(capacity);
  }

  begin(limit: number): void {
    this.count = 0;
    this.limit = Math.min(limit, this.capacity);
  }

  offer(distance: number, x: number, z: number, third: number, fourth: number): void {
    const { floats, distances } = this;
    let slot = this.count;
    while (slot > 0 && distances[slot - 1] > distance) slot--;
    if (slot >= this.limit) return;
    if (this.count < this.limit) this.count++;
    distances.copyWithin(slot + 1, slot, this.count - 1);
    floats.copyWithin(4 * slot + 4, 4 * slot, 4 * this.count - 4);
    distances[slot] = distance;
    floats[4 * slot] = x;
    floats[4 * slot + 1] = z;
    floats[4 * slot + 2] = third;
    floats[4 * slot + 3] = fourth;
  }
}

export class WaterRings {
  /** Oldest first. */
  readonly ripples: Ripple[] = [];
  /** x, z, age, and the size with the amplitude's tenths as its tens. */
  readonly packedRings = new NearestEntries(40);
  /** x, z, yaw, and the strength plus twice the size in eighths. */
  readonly packedWakes = new NearestEntries(16);
  private now = 0;

  add(x: number, z: number, t: number, style: string, scale: number): void {
    const [size, amp] = ownValue(ringStyles, style) ?? ringStyles.splash;
    if (this.ripples.length >= mostRipples) this.ripples.shift();
    this.ripples.push({ x, z, t, size: Math.min(9.5, size * scale), amp: Math.min(0.99, amp) });
  }

  pack(eye: Vec3, now: number, mostRings: number, swimmers: readonly LakeBody[]): void {
    const { packedRings, packedWakes } = this;
    this.now = now;
    removeWhere(this.ripples, this.hasFaded);
    packedRings.begin(mostRings);
    for (const { x, z, t, size, amp } of this.ripples) {
      const distance = planeLength(x - eye[0], z - eye[2]);
      if (distance < 90) packedRings.offer(distance, x, z, now - t, size + 10 * Math.floor(amp * 10));
    }
    packedWakes.begin(Math.ceil(mostRings * 0.4));
    for (const { x, z, yaw, wake, wsz } of swimmers) {
      const distance = planeLength(x - eye[0], z - eye[2]);
      if (wake <= 0.02 || distance >= 80) continue;
      packedWakes.offer(distance, x, z, yaw, Math.min(0.99, wake) + 2 * Math.floor(wsz * 8));
    }
  }

  /** The renderer's `lakeRipples`. */
  readonly upload: NonNullable<RendererApi["lakeRipples"]> = (gl, { u }) => {
    const { packedRings, packedWakes } = this;
    if (!u.uRippleN) return;
    gl.uniform1i(u.uRippleN, packedRings.count);
    if (packedRings.count > 0) gl.uniform4fv(u.uRipple, packedRings.floats);
    gl.uniform1i(u.uWakeN, packedWakes.count);
    if (packedWakes.count > 0) gl.uniform4fv(u.uWake, packedWakes.floats);
  };

  private readonly hasFaded = ({ t, size }: Ripple) => this.now - t >= 2.7 * size + 0.5;
}
