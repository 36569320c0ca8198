// What the makers and the movers of particles know of the frame.
import type { Vec3 } from "../../core/vec";

export interface ParticleFrame {
  dt: number;
  eye: Vec3;
  /** Particles are not lit by the sun; this darkens their colours by night. 0.08 to 0.98. */
  light: number;
  /** The wind as particles feel it, in m/s. */
  driftX: number;
  driftZ: number;
  /** How many times faster than usual smoke comes, 1 to 12. */
  pace: number;
  snowFall: boolean;
}

/** A random number from -0.5 to 0.5. */
export function jitter(): number {
  return Math.random() - 0.5;
}
