// Cuts distant terrain into square regions, so that the frustum can skip most of it.
import type { FarLand, FarMesh, IndexRun } from "../../api/renderer";
import { worldDims } from "../../core/valley/dimensions";

interface FarRegion extends IndexRun {
  /** Its edge in metres, and its cell in the grid of that size around the valley's middle. */
  size: number;
  cx: number;
  cz: number;
}

/** Regions are smaller within `innerReach` metres of the valley, where the triangles are. */
const farRegionSizes = { inner: 512, outer: 1024 };
const innerReach = 256;

const { W, D } = worldDims;

/** The same mesh with its triangles grouped by region, regions and triangles both in order of first appearance. */
export function splitFarRegions(mesh: FarMesh): FarLand {
  const { positions, indices } = mesh;
  const regionOf = assignRegions(mesh);
  const regions = [...new Set(regionOf)];
  let offset = 0;
  for (const region of regions) {
    region.offset = offset;
    offset += region.count;
    region.count = 0;
  }

  const grouped = new Uint32Array(indices.length);
  regionOf.forEach((region, triangle) => {
    for (let corner = triangle * 3; corner < triangle * 3 + 3; corner++) {
      grouped[region.offset + region.count++] = indices[corner];
      enclose(region, positions, indices[corner]);
    }
  });
  return { ...mesh, indices: grouped, regions };
}

/** One run over all of a mesh. */
export function wholeMeshRun({ positions, indices }: FarMesh): IndexRun {
  const run = emptyRun();
  run.count = indices.length;
  for (let vertex = 0; vertex < positions.length / 3; vertex++) enclose(run, positions, vertex);
  return run;
}

/** The region of each triangle, by its centroid, with the regions' indices counted. */
function assignRegions({ positions, indices }: FarMesh): FarRegion[] {
  const byCell = new Map<string, FarRegion>();
  const regionOf = new Array<FarRegion>(indices.length / 3);
  let region: FarRegion | undefined;
  for (let triangle = 0; triangle < regionOf.length; triangle++) {
    const a = indices[triangle * 3] * 3;
    const b = indices[triangle * 3 + 1] * 3;
    const c = indices[triangle * 3 + 2] * 3;
    const x = (positions[a] + positions[b] + positions[c]) / 3 - W / 2;
    const z = (positions[a + 2] + positions[b + 2] + positions[c + 2]) / 3 - D / 2;
    const inner = Math.abs(x) <= W / 2 + innerReach && Math.abs(z) <= D / 2 + innerReach;
    const size = inner ? farRegionSizes.inner : farRegionSizes.outer;
    const cx = Math.floor(x / size);
    const cz = Math.floor(z / size);
    // Nearly every triangle lies in the region of the one before it.
    if (region?.size !== size || region.cx !== cx || region.cz !== cz) {
      const key = `${size},${cx},${cz}`;
      region = byCell.get(key) ?? Object.assign(emptyRun(), { size, cx, cz });
      byCell.set(key, region);
    }
    region.count += 3;
    regionOf[triangle] = region;
  }
  return regionOf;
}

function emptyRun(): IndexRun {
  return {
    offset: 0,
    count: 0,
    x0: Infinity,
    minY: Infinity,
    z0: Infinity,
    x1: -Infinity,
    maxY: -Infinity,
    z1: -Infinity,
  };
}

/** Widens the box to whole metres: the frustum test then passes no fractions, which would each be allocated. */
function enclose(run: IndexRun, positions: Float32Array, vertex: number): void {
  const x = positions[vertex * 3];
  const y = positions[vertex * 3 + 1];
  const z = positions[vertex * 3 + 2];
  if (x < run.x0) run.x0 = Math.floor(x);
  if (x > run.x1) run.x1 = Math.ceil(x);
  if (y < run.minY) run.minY = Math.floor(y);
  if (y > run.maxY) run.maxY = Math.ceil(y);
  if (z < run.z0) run.z0 = Math.floor(z);
  if (z > run.z1) run.z1 = Math.ceil(z);
}
