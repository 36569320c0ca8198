// The 36 oval leaves that are painted on a leaf card: six sprays of six, in the card's own coordinates (0 to 1).

export interface SprayLeaf {
  x: number;
  y: number;
  angle: number;
  halfLength: number;
  halfWidth: number;
  /** From the dark green (0) to the light one (1). */
  tone: number;
}

// biome-ignore format: table
const leafSprayCentres = [
  { x: 0.3,   y: 0.265, angle: -0.34 },
  { x: 0.635, y: 0.235, angle: 0.31 },
  { x: 0.49,  y: 0.455, angle: -0.12 },
  { x: 0.265, y: 0.605, angle: 0.26 },
  { x: 0.675, y: 0.615, angle: -0.38 },
  { x: 0.465, y: 0.785, angle: 0.17 },
];

// biome-ignore format: table
const leafSprayLeaves = [
  { dx: -0.057, dy: -0.066, angle: -0.77, halfLength: 0.096, halfWidth: 0.057 },
  { dx: 0.062,  dy: -0.035, angle: 0.48,  halfLength: 0.104, halfWidth: 0.059 },
  { dx: -0.055, dy: 0.036,  angle: -0.43, halfLength: 0.099, halfWidth: 0.055 },
  { dx: 0.067,  dy: 0.057,  angle: 0.82,  halfLength: 0.092, halfWidth: 0.054 },
  { dx: 0.008,  dy: -0.1,   angle: -1.04, halfLength: 0.084, halfWidth: 0.048 },
  { dx: -0.012, dy: 0.097,  angle: 0.2,   halfLength: 0.091, halfWidth: 0.05 },
];

/** Every spray's first leaf, then its second and so on: low detail draws only the start and still fills the card. */
export const leafSprayTable: readonly SprayLeaf[] = leafSprayLeaves.flatMap((leaf, leafIndex) =>
  leafSprayCentres.map((spray, sprayIndex) => {
    const variation = ((7 * sprayIndex + 11 * leafIndex) % 13) / 12;
    const cos = Math.cos(spray.angle);
    const sin = Math.sin(spray.angle);
    return {
      x: spray.x + leaf.dx * cos - leaf.dy * sin,
      y: spray.y + leaf.dx * sin + leaf.dy * cos,
      angle: leaf.angle + spray.angle + (variation - 0.5) * 0.23,
      halfLength: leaf.halfLength * (0.91 + 0.16 * variation),
      halfWidth: leaf.halfWidth * (0.93 + 0.13 * (1 - variation)),
      tone: 0.28 + 0.1 * leafIndex + 0.2 * variation,
    };
  }),
);
