// How one person takes the farmer's coming near: noticing them, turning to look or looking away, waving and smiling.
import type { Expression } from "../../api/figures";
import type { Position } from "../../api/spots";
import type { TownPerson } from "../../api/town";
import { clamp, lerp } from "../../core/math";
import type { MutableVec3, Vec3 } from "../../core/vec";
import { vecLength, vecLerp, vecSub } from "../../core/vec";
import type { World } from "../../core/world/world";

export type NoticeKind = "like" | "watch" | "cold" | "plain";

/** Metres. */
export const greetRadius = 9;
const forgetBeyond = 13;
const senseWithin = 3.2;
const eyeHeight = 1.55;
/** Radians to either side. */
const fieldOfView = 1.9;

/** What one frame says about a person and the player. */
export interface Meeting {
  /** Real seconds: now, and since this person's last frame. */
  now: number;
  dt: number;
  distance: number;
  /** Of the player, from the way that the person faces. */
  bearing: number;
  talking: boolean;
  /** Standing, and not walking. */
  still: boolean;
}

/** Times are the game's real seconds. */
export class NoticeState {
  on = false;
  since = 0;
  /** Fixed at the moment of noticing. */
  kind: NoticeKind = "plain";
  body = 0;
  /** Seconds of waving left. */
  wave = 0;
  /** Each happens once a notice. */
  waved = false;
  greeted = false;
  smileTo = 0;
  /** The earliest times for noticing and for greeting again. */
  next = 0;
  greetAt = 0;
  /** Where a bubble of theirs hangs. */
  readonly anchor: MutableVec3 = [0, 0, 0];
  /** Where they stand. */
  readonly feet = { x: 0, y: 0, z: 0 };

  constructor(
    public head: number,
    public seen: number,
  ) {}

  /** `look` is asked only when the player could be noticed: their kind if they are in sight, else null. */
  notice({ now, distance, bearing, talking }: Meeting, look: () => NoticeKind | null): void {
    if (this.on) {
      if (talking || distance <= forgetBeyond) return;
      this.on = false;
      this.next = now + 20;
      return;
    }
    const inView =
      distance < greetRadius && now >= this.next && (distance < senseWithin || Math.abs(bearing) < fieldOfView);
    const kind = talking || inView ? look() : null;
    if (kind) Object.assign(this, { on: true, since: now, kind, waved: false, greeted: false });
  }

  react({ now, dt, distance, bearing, talking, still }: Meeting, idleTurn: number): void {
    const kind = this.on ? this.kind : null;
    const noticedFor = now - this.since;
    let head = idleTurn;
    let body = 0;
    if (talking) {
      body = still ? bearing : 0;
      head = clamp(bearing - body, -1, 1);
    } else if (kind === "like" || kind === "watch" || (kind === "plain" && (noticedFor < 4.5 || distance < 3))) {
      head = clamp(bearing, -1.15, 1.15);
    } else if (kind === "cold" && noticedFor < 6) {
      head = bearing >= 0 ? -0.85 : 0.85;
    }

    if (kind === "like" && still && !talking && !this.waved && noticedFor > 0.35 && distance < 8.5) {
      this.waved = true;
      this.wave = 1.9;
    }
    if (this.wave > 0) {
      this.wave -= dt;
      body = clamp(bearing, -1.25, 1.25);
      head = clamp(bearing - this.body, -1, 1);
    }
    if (kind === "like") this.smileTo = now + 6;
    this.head = lerp(this.head, head, Math.min(1, 5 * dt));
    this.body = lerp(this.body, body, Math.min(1, 4 * dt));
  }

  expression(now: number): Expression | null {
    if (now < this.smileTo) return "smile";
    return this.on && this.kind === "cold" ? "cross" : null;
  }
}

export function kindOf(
  { id, age, villain, rom, farmKid, relation = 0.3 }: TownPerson,
  spouseId: number | null,
): NoticeKind {
  if (villain) return "watch";
  const isFamily = id === spouseId || farmKid || rom?.stage === "partner" || rom?.stage === "dating";
  if (isFamily || relation >= (age < 18 ? 0.42 : 0.5)) return "like";
  return relation < 0.2 ? "cold" : "plain";
}

/** Whether no solid block stands between somebody's eyes and a point. */
export function sees(world: World, { x, y, z }: Position, point: Vec3): boolean {
  const eyes: Vec3 = [x, y + eyeHeight, z];
  const steps = Math.ceil(vecLength(vecSub(point, eyes)) / 0.45);
  for (let step = 1; step < steps; step++) if (world.solidAt(...vecLerp(eyes, point, step / steps))) return false;
  return true;
}
