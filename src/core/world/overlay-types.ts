// The records of the overlays that lie over the block grid: smooth roofs, industrial shapes, natural trees and
// the smooth ground. They stand apart from their functions so that the World can name them without knowing those.

import type { Bounds, CellPart, Face, Plane, Projection } from "./convex-types";

/** What roofs and industrial shapes keep alike: claimed cells, by cell index and by chunk. */
export interface CellOverlay<Cell, Plan> {
  cells: Map<number, Cell>;
  /** By key, in order of addition. */
  plans: Map<string, Plan>;
  /** Chunk index to the indices of its cells. A chunk without cells has no entry. */
  chunks: Map<number, Set<number>>;
  /** Chunk index to a counter that moves whenever the chunk must be drawn anew. */
  chunkRevs: Map<number, number>;
  /** Cells that were written from outside and are plain blocks since. */
  overrides: Set<number>;
  /** Moves with every change of the set as a whole. */
  revision: number;
}

interface RoofBase {
  /** Gable: the eaves' underside. Shed: the floor when solid. Cone and dome: the base. */
  y: number;
  /** The block of the roof surface. */
  roof: number;
  /** The lot that it belongs to, or "generated". */
  owner?: string;
}

/** How a gable looked when roofs were still plain blocks. */
export type LegacyRoofMode = "simple" | "pediment" | "pitch";

/** Two slopes over a building's inclusive cell bounds. */
export interface GableRoof extends RoofBase {
  kind: "gable";
  x0: number;
  z0: number;
  x1: number;
  z1: number;
  /** The block that fills the gable ends and the eaves; 0 leaves them open. */
  wall: number;
  /** The direction of the ridge. */
  axis: "x" | "z";
  /** Rise a cell across the ridge. */
  slope: number;
  /** Cells that the roof reaches beyond the walls. */
  overhang: number;
  legacyMode?: LegacyRoofMode;
}

/** One slope, ax x + az z + c, between the edges of a rectangle. */
export interface ShedRoof extends RoofBase {
  kind: "shed";
  x0: number;
  z0: number;
  x1: number;
  z1: number;
  ax: number;
  az: number;
  c: number;
  /** Filled from `y` up to the surface. */
  solid?: boolean;
  thickness?: number;
}

export interface RoundRoof extends RoofBase {
  kind: "cone" | "dome";
  cx: number;
  cz: number;
  radius: number;
  rise: number;
}

/** A roof as a builder or a save gives it. */
export type RoofSpec = GableRoof | ShedRoof | RoundRoof;

/** A roof as it is stored. */
export type RoofPlan = RoofSpec & { owner: string; key: string };

export interface RoofPart extends CellPart {
  /** Order of creation; of two coinciding faces the earlier is drawn. */
  sequence: number;
  /** Roof surface, rather than wall. */
  isRoof: boolean;
  /** The key of its plan. */
  owner: string;
  /** It fills its whole cell. */
  fullCube: boolean;
}

export interface RoofCell {
  x: number;
  y: number;
  z: number;
  /** The block that the grid must hold here for the cell to be live. */
  id: number;
  parts: RoofPart[];
  /** Keys of the plans that reach into it. */
  owners: Set<string>;
}

export interface SmoothRoofState extends CellOverlay<RoofCell, RoofPlan> {
  /** Above 0 while roof code writes blocks itself; such writes override nothing. */
  writing: number;
}

interface IndustrialBase {
  key: string;
  /** The axis, in world metres. */
  cx: number;
  cz: number;
  /** Indices of the cells and chunks that it claimed. */
  cells: Set<number>;
  chunks: Set<number>;
}

export interface CylinderPlan extends IndustrialBase {
  kind: "cylinder";
  /** First and last layer. */
  y0: number;
  y1: number;
  hollow: boolean;
  /** One radius and one block a layer. */
  radii: number[];
  materials: number[];
}

export interface MoundPlan extends IndustrialBase {
  kind: "mound";
  x0: number;
  z0: number;
  x1: number;
  z1: number;
  baseY: number;
  peak: number;
  id: number;
  /** Half axes and height of the elliptic cone. */
  rx: number;
  rz: number;
  height: number;
}

export type IndustrialPlan = CylinderPlan | MoundPlan;

export interface IndustrialPart extends CellPart {
  plan: IndustrialPlan;
}

export interface IndustrialCell {
  x: number;
  y: number;
  z: number;
  /** The block that it is drawn and hit as. */
  id: number;
  /** What the grid held when it was claimed (the material, or air), and must still hold for it to be live. */
  originalId: number;
  parts: IndustrialPart[];
  owners: Set<string>;
}

export type IndustrialShapeState = CellOverlay<IndustrialCell, IndustrialPlan>;

export type NaturalTreeKind = "oak" | "birch" | "pine" | "willow" | "alder" | "snag" | "fallen" | "stump" | "apple";

export interface NaturalTree {
  /** The root cell's coordinates joined by commas. */
  id: string;
  /** The root cell. */
  x: number;
  y: number;
  z: number;
  kind: NaturalTreeKind;
  cells: NaturalTreeCell[];
  /** Saved with the farm, because the generator does not make it again. */
  dynamic: boolean;
  /** An angle that bends the trunk and turns every ring. */
  phase: number;
  /** One above the highest cell. */
  top: number;
  height: number;
  /** No limb lies farther than this from the middle of the root cell, horizontally. */
  reach: number;
  /** The trunk cell of each level, counted from the root's; null until `trunkCellAt` is first asked. */
  trunk: (NaturalTreeCell | undefined)[] | null;
  /** The chunks that its limbs may reach into. */
  chunks: number[];
  /** The pieces for collision and aiming, while they are cached. */
  parts: SolidTreePiece[] | null;
}

export interface NaturalTreeCell {
  x: number;
  y: number;
  z: number;
  /** Its log block. */
  id: number;
  /** Its cell index. */
  k: number;
  tree: NaturalTree;
}

export interface TreeFace extends Face {
  cap: boolean;
  /** False for a cap that is hidden inside the next piece. */
  visible: boolean;
  /** A cap that shows bark rather than rings: the end of a twig. */
  bark: boolean;
}

/** A prism between two rings: a stretch of trunk or limb. */
export interface TreePiece {
  cell: NaturalTreeCell;
  /** The sides, then the caps of the first and the second ring. */
  faces: TreeFace[];
}

/** A piece with what collision and aiming need. */
export interface SolidTreePiece extends TreePiece {
  range: Bounds;
  planes: Plane[];
  /** Null until a body first comes within its range. */
  projections: Projection[] | null;
}

/** The live tree cells of a chunk in sum, for drawing. */
export interface TreeChunkDescriptor {
  cells: number;
  pieces: number;
  bounds: Bounds;
}

export interface NaturalTreeState {
  trees: Map<string, NaturalTree>;
  /** By cell index. */
  cells: Map<number, NaturalTreeCell>;
  /** Chunk index to the trees that touch it. A chunk without trees has no entry. */
  chunks: Map<number, Set<NaturalTree>>;
  /** Chunk index to a counter that moves whenever one of its trees changes. */
  chunkRevs: Map<number, number>;
  /** Kept by the drawing; an entry goes when its chunk's counter moves. */
  renderDescriptors: Map<number, TreeChunkDescriptor>;
  /** Cells whose log was written over. */
  overrides: Set<number>;
  /** The trees whose `parts` are cached, least recently used first. */
  partLRU: Set<NaturalTree>;
}

/** The ground as it was shaped; one entry a column. */
interface GroundColumns {
  /** The real-valued height; the surface stands at source + 1. */
  source: Float32Array;
  /** The y of the ground cell under the surface. */
  base: Int16Array;
  /** 0, or the road style 1 or 2. */
  road: Uint8Array;
}

export interface SurfaceBlueprint extends GroundColumns {
  /** The block at the base when the column was shaped. */
  material: Uint8Array;
}

/** The smooth ground as it is now. Its ground columns are the blueprint's own. */
export interface NaturalSurface extends GroundColumns {
  /** The y of the top water block standing on the base, or -1. */
  water: Int16Array;
  /** 1 where the column is smooth ground. */
  active: Uint8Array;
  /** The y of each column's lowest cell that isn't solid, the bottom layer aside: in a cave, or over the ground. */
  hollow: Int16Array;
  /** The height that the corners of an inactive column take. */
  fixed: Int16Array;
  /** Cached heights, (W + 1)(D + 1) of them; NaN until computed. */
  corners: Float32Array;
  /** 1 for each chunk whose columns a rebuild has to look at anew. */
  stale: Uint8Array;
  /** Moves when a column is deactivated or reshaped. */
  revision: number;
}
