// The farmer: the body, what the keys ask of it, and what lies under the crosshair.
import type { BlockDef } from "../core/blocks/registry";
import type { MutableVec3, Vec3 } from "../core/vec";
import type { Collider } from "../core/world/body-collision";
import type { NaturalTree } from "../core/world/overlay-types";

/** The movement keys held now. */
export interface InputState {
  forward: boolean;
  back: boolean;
  left: boolean;
  right: boolean;
  jump: boolean;
  sprint: boolean;
  crouch: boolean;
  rotL: boolean;
  rotR: boolean;
}

/** Where a camera stands and looks. Yaw 0 looks toward -z; pitch is positive up. */
export interface CameraPose {
  eye: Vec3;
  yaw: number;
  pitch: number;
}

export interface RayHit {
  /** The cell that was hit. */
  x: number;
  y: number;
  z: number;
  id: number;
  block: BlockDef;
  /** Metres along the ray. */
  dist: number;
  /** The surface normal; all zero when the ray starts inside the block. */
  nx: number;
  ny: number;
  nz: number;
  /** For a smooth shape, its normal reduced to one axis: the side on which a block is placed. */
  gridNormal?: Vec3;
  industrial?: boolean;
  naturalSurface?: boolean;
  tree?: NaturalTree;
}

export interface PlayerApi {
  /** The centre of the feet. */
  pos: MutableVec3;
  vel: MutableVec3;
  yaw: number;
  pitch: number;
  onGround: boolean;
  inWater: boolean;
  headInWater: boolean;
  /** The three meters run from 0 to 100. */
  health: number;
  stamina: number;
  breath: number;
  dead: boolean;
  flying: boolean;
  readonly crouching: boolean;
  /** Radians; a step is half a turn. */
  readonly walkPhase: number;
  /** Set every frame by the winter gear. */
  skates: boolean;
  colliders: readonly Collider[] | null;
  /** The camera's point. The array is the body's own, and changes with the next call. */
  eye(): Vec3;
  /** The unit vector of the view. The array is the body's own, and changes with the next call. */
  dir(): Vec3;
  /** Whether a body with its feet at this point overlaps anything solid. */
  collides(x: number, y: number, z: number): boolean;
  raycast(maxDist?: number, includeLiquid?: boolean, meetsCrop?: CropFilter): RayHit | null;
}

/** Whether a ray stops in the cell of a crop's marker; where it does not, it goes on to what lies behind. */
export type CropFilter = (marker: RayHit) => boolean;
