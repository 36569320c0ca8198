// The memory of the next valley's blocks. A page of it is only handed out when it is first written to, which takes longer
// than filling it. So whoever waits for something else claims a layer meanwhile.
import { worldDims } from "../../core/valley/dimensions";

/** Up to here most columns are ground or water. */
const groundLayers = 50;
const memoryPage = 4096;

const layerCells = worldDims.W * worldDims.D;
let grid: Uint8Array<ArrayBuffer> | null = null;
let claimed = 0;

/** Claims the next layer; false when the ground has its memory. */
export function claimLayer(): boolean {
  if (claimed === groundLayers) return false;
  grid ??= new Uint8Array(layerCells * worldDims.H);
  const end = ++claimed * layerCells;
  for (let cell = end - layerCells; cell < end; cell += memoryPage) grid[cell] = 0;
  return true;
}

/** Hands the grid over, all air. */
export function takeGrid(): Uint8Array<ArrayBuffer> | undefined {
  const taken = grid ?? undefined;
  grid = null;
  claimed = 0;
  return taken;
}
