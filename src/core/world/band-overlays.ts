// The overlays of a band. Their records are far too many and too deep to be sent to another thread, and the meshers
// ask little of them: which cells are live, whether a roof cell holds a cube, and where a trunk's tip is. So only that
// is sent, and the records that are made from it have no shape.

import { emptyCellOverlay } from "./cell-overlay";
import { industrialCellAt } from "./industrial-cells";
import type { NaturalTree, NaturalTreeCell, RoofPart } from "./overlay-types";
import { roofCellAt, roofCellHasCube } from "./roof-cells";
import { isLiveTreeCell, naturalTreeState } from "./trees";
import type { World } from "./world";

/** Live cells only, by their indices. */
export interface FlatOverlays {
  roofs: Int32Array;
  /** The roof cells that hold a full cube; these are not among `roofs`. */
  roofCubes: Int32Array;
  industrial: Int32Array;
  /** Tree after tree: its root's x and z, its top and its number of cells, then for each its index and 1 if trunk. */
  trees: Int32Array;
}

// biome-ignore format: table
const cubePart: RoofPart = {
  id: 0, x: 0, y: 0, z: 0, cuts: [], planes: null, projections: null, sequence: 0, isRoof: false, owner: "", fullCube: true,
};

// biome-ignore format: table
const shapelessTree: NaturalTree = {
  id: "", x: 0, y: 0, z: 0, kind: "oak", cells: [], dynamic: false, phase: 0, top: 0, height: 0, reach: 0,
  trunk: [], chunks: [], parts: null,
};

/** Of the chunks from `first` up to `end`. */
export function bandOverlays(world: World, first: number, end: number): FlatOverlays {
  const roofs: number[] = [];
  const roofCubes: number[] = [];
  for (const index of membersIn(world.smoothRoofs, first, end)) {
    const cell = roofCellAt(world, ...world.cellOf(index));
    if (cell) (roofCellHasCube(cell) ? roofCubes : roofs).push(index);
  }
  const industrial = [...membersIn(world.industrialShapes, first, end)].filter((index) =>
    industrialCellAt(world, ...world.cellOf(index)),
  );
  const trees: number[] = [];
  for (const tree of membersIn(world.naturalTrees, first, end)) {
    const live = tree.cells.filter((cell) => isLiveTreeCell(world, cell));
    trees.push(tree.x, tree.z, tree.top, live.length);
    for (const cell of live) trees.push(cell.k, Number(cell.trunk));
  }
  return {
    roofs: new Int32Array(roofs),
    roofCubes: new Int32Array(roofCubes),
    industrial: new Int32Array(industrial),
    trees: new Int32Array(trees),
  };
}

/** The world's blocks must be in place. */
export function restoreBandOverlays(world: World, { roofs, roofCubes, industrial, trees }: FlatOverlays): void {
  const owners = new Set<string>();
  const cellAt = (index: number) => {
    const [x, y, z] = world.cellOf(index);
    return { x, y, z, id: world.data[index], originalId: world.data[index], parts: [], owners };
  };
  world.smoothRoofs = { ...emptyCellOverlay(), writing: 0 };
  world.industrialShapes = emptyCellOverlay();
  for (const index of roofs) world.smoothRoofs.cells.set(index, cellAt(index));
  for (const index of roofCubes) world.smoothRoofs.cells.set(index, { ...cellAt(index), parts: [cubePart] });
  for (const index of industrial) world.industrialShapes.cells.set(index, cellAt(index));

  const { cells } = naturalTreeState(world);
  for (let at = 0; at < trees.length; ) {
    const tree = { ...shapelessTree, x: trees[at++], z: trees[at++], top: trees[at++] };
    for (let left = trees[at++]; left > 0; left--, at += 2) {
      cells.set(trees[at], treeCell(world, tree, trees[at], trees[at + 1] === 1));
    }
  }
}

function treeCell(world: World, tree: NaturalTree, k: number, trunk: boolean): NaturalTreeCell {
  const [x, y, z] = world.cellOf(k);
  return { x, y, z, id: world.data[k], k, tree, trunk, parent: null, children: tree.cells, radial: 0 };
}

function membersIn<Member>(
  overlay: { chunks: Map<number, Set<Member>> } | null,
  first: number,
  end: number,
): Set<Member> {
  const members = new Set<Member>();
  for (let chunk = first; chunk < end; chunk++)
    for (const member of overlay?.chunks.get(chunk) ?? []) members.add(member);
  return members;
}
