// Everything that the farmer's body remembers from one step to the next.
import type { MutableVec3 } from "../../core/vec";
import { bodyBlocked, type Collider } from "../../core/world/body-collision";
import type { World } from "../../core/world/world";

/** The spring that carries the eye smoothly over stairs. Its heights are those of the feet. */
export interface StairCamera {
  y: number;
  v: number;
  target: number;
}

export class BodyState {
  /** The centre of the feet. */
  pos: MutableVec3 = [0, 60, 0];
  vel: MutableVec3 = [0, 0, 0];
  /** 0 looks toward -z; growing yaw turns toward +x. */
  yaw = 0;
  pitch = 0;
  onGround = false;
  inWater = false;
  headInWater = false;

  health = 100;
  stamina = 100;
  breath = 100;
  dead = false;
  /** Already before the farm was saved, so the town knows of it and has sent its bill. */
  hasCollapsed = false;
  flying = false;

  /** Seconds left of a jump out of the water, during which the body moves as on land. */
  exitT = 0;
  crouching = false;
  /** The crouch as eased, 0 to 1. */
  crouchT = 0;
  skates = false;
  skating = false;
  /** This step went up or down a stair tread. */
  stepped = false;

  /** Stride phases; a foot falls at each multiple of pi. */
  walkPhase = 0;
  skatePh = 0;
  /** The eye's offset upward, its rate, and its offset to the right. */
  bob = 0;
  bobVel = 0;
  sway = 0;
  /** 1 on stairs, then fading; holds the walking bob back. */
  stairBobT = 0;
  stairCamera: StairCamera | null = null;
  /** Where the last step ended. If `pos` differs, somebody moved the body from outside. */
  readonly cameraPos: MutableVec3 = [0, 0, 0];

  colliders: readonly Collider[] | null = null;
  /** How fast stamina comes back, 1 when well fed. */
  staminaRecovery = 1;
  /** The settings: no head bob, and reduced motion. */
  noBob = false;
  steady = false;

  constructor(readonly world: World) {}

  collides(x: number, y: number, z: number): boolean {
    return bodyBlocked(this, x, y, z);
  }
}
