// How far each drawn vehicle has rolled, so that its wheels turn with the road.

interface Reading {
  x: number;
  z: number;
  metres: number;
}

const readings = new Map<string, Reading>();

/** Metres rolled along the heading, for the wheel phase. */
export function wheelOdometer(key: string, x: number, z: number, yaw: number): number {
  const reading = readings.get(key) ?? { x, z, metres: 0 };
  readings.set(key, reading);
  const rolled = (x - reading.x) * Math.sin(yaw) + (z - reading.z) * Math.cos(yaw);
  if (Math.abs(rolled) < 8) reading.metres = (reading.metres + rolled) % 10000;
  reading.x = x;
  reading.z = z;
  return reading.metres;
}
