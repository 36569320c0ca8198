// The shape of a stairs block: two steps that rise toward -z.

/** The height at which one stands at `z` on the stairs block of the given cell. */
export function stairStepHeight(cellY: number, z: number, cellZ: number): number {
  return z >= cellZ + 0.5 ? cellY + 0.5 : cellY + 1;
}
