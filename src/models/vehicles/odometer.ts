// How far each drawn vehicle has rolled, so that its wheels turn with the road. Nothing of it is saved.

interface Reading {
  x: number;
  z: number;
  metres: number;
  /** When it was last asked for, in milliseconds. */
  readAt: number;
}

/** A longer move between two frames is a jump to another place, not driving. */
const longestStepMetres = 8;
/** Keeps the phase small enough for the shader's floats. */
const wrapMetres = 10_000;
const callsBetweenSweeps = 4096;
const forgetAfterMs = 20_000;

const readings = new Map<string, Reading>();
let calls = 0;

/** Metres rolled along the model's heading, for the wheel phase. Backing winds it down. */
export function wheelOdometer(key: string, x: number, z: number, yaw: number): number {
  const now = performance.now();
  let reading = readings.get(key);
  if (!reading) {
    reading = { x, z, metres: 0, readAt: now };
    readings.set(key, reading);
  }
  const dx = x - reading.x;
  const dz = z - reading.z;
  if (dx * dx + dz * dz < longestStepMetres ** 2) {
    reading.metres = (reading.metres + dx * Math.sin(yaw) + dz * Math.cos(yaw)) % wrapMetres;
  }
  reading.x = x;
  reading.z = z;
  reading.readAt = now;
  if (++calls % callsBetweenSweeps === 0) forgetUnseen(now);
  return reading.metres;
}

function forgetUnseen(now: number): void {
  for (const [key, reading] of readings) {
    if (now - reading.readAt > forgetAfterMs) readings.delete(key);
  }
}
